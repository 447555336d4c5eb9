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

/// How the running cast is released: 0 uncharged, 1 to 3 by release_variant, 4 while casting is blocked.
inline constexpr Ptr<u8> cast_mark{0x338AE7};

inline constexpr Ptr<Spell> current_spell{0x33E0BC};        // that is cast or hits
inline constexpr Ptr<Ptr<f32>> first_spell_gate{0x33ED74};  // property of the hero; null until it was looked up

inline constexpr Ptr<char> spell_effect_6_name{0x2077B8};        // bound by case 0xC2853
inline constexpr Ptr<char> spell_effect_5_name{0x2077CC};        // bound by case 0xC283E
inline constexpr Ptr<char> spell_effect_4_name{0x2077E0};        // bound by case 0xC2829
inline constexpr Ptr<char> linked_spell_effect_name{0x2077F4};   // chained to the effect of spell_effect_3_name
inline constexpr Ptr<char> spell_effect_3_name{0x207808};        // bound by case 0xC27F7, for the cutting spell
inline constexpr Ptr<char> spell_effect_2_name{0x20781C};        // bound by case 0xC27E2
inline constexpr Ptr<char> spell_effect_1_name{0x207834};        // bound by case 0xC2758
inline constexpr Ptr<char> first_spell_gate_property{0x207848};  // of the hero; below 0.5 the spell does not start

/// Forgets the looked-up gate property, so that the next request looks it up again.
void spell_cast_request_reset();

/// Looks for the effect of a spell. Without one in the level the spell runs unseen. False: it does not run at all.
bool spell_cast_find_effect(u32 spell, Ptr<EffectObject>& effect);

/// Starts the spell that the request names; ends the running one when there is no request or that spell is recovering.
void spell_cast_request(Ptr<ActorRecord> hero, Ptr<HeroController> controller, const SpellCastRequest* request);

}  // namespace title
