// The one way by which the rest of the game starts or ends a spell of the hero.
#pragma once

#include "guest/guest.h"
#include "title/progress/progress_block.h"
#include "title/records.h"

namespace title {

/// Spell that is to start, or its end.
struct SpellCastRequest {
    u8 spell;    // 1 to 12; others start nothing
    u8 control;  // index in the pad's controls of the button that was pressed
    u8 flags;    // bit 0: letting go of the button does not end the aiming
};
static_assert(sizeof(SpellCastRequest) == 3);

/// Forgets the looked-up gate property, so that the next request looks it up again.
void spell_cast_request_reset();

/// Looks for the effect of a spell. Without one in the level the spell runs unseen. False: it does not run at all.
bool spell_cast_find_effect(u32 spell, Ptr<EffectObject>& effect);

/// Ends the spell that the hero casts, if any: its effect fades, and who was releasing it stands again.
void spell_cast_end(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Starts the spell that the request names; ends the running one when there is no request or that spell is recovering.
void spell_cast_request(Ptr<ActorRecord> hero, Ptr<HeroController> controller, const SpellCastRequest* request);
void spell_cast_request_unhooked(Ptr<ActorRecord> hero, Ptr<HeroController> controller,
                                 const SpellCastRequest* request);

/// How the running cast is released: 0 uncharged, 1 to 3 by release_variant, 4 while casting is blocked.
inline constexpr Ptr<u8> cast_mark{0x338AE7};

inline constexpr Ptr<Spell> current_spell{0x33E0BC};        // that is cast or hits
inline constexpr Ptr<Ptr<f32>> first_spell_gate{0x33ED74};  // property of the hero; null until it was looked up

inline constexpr Text spell_effect_1_name{0x207834, "spell effect 1"};  // bound by case 0xC2758

}  // namespace title
