// The hero casts the spell that opens locks.
#include "title/spells/unlock_spell.h"

#include "title/actors/actor_record.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/models/anim_play_record.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/hero_state.h"

#include "guest/substitute.h"

namespace title {

static Ptr<EffectObject> spell_effect(Ptr<ActorRecord> hero) {
    const Ptr<NamedObject> part = named_object_find_part(hero, unlock_spell_suffix);
    return part ? part->frame.as<EffectObject>() : nullptr;
}

static void start_cast(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    spell_cast_request(hero, controller, nullptr);
    if (const Ptr<EffectObject> effect = spell_effect(hero)) {
        effect_object_command(effect, EffectCommand::start, 1);
    }
    controller->cast_is_launched = false;
    hero_play(HeroModel::throwing, PlayMode::once);
}
GUEST_SUBSTITUTE(sub_00090590, start_cast);

static void cast(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Ptr<const f32> launch_frame{0x1FB5B0};
    const Ptr<EffectObject> effect = spell_effect(hero);
    if (!controller->cast_is_launched && hero_animation_frame(hero) > *launch_frame && effect) {
        controller->cast_is_launched = true;
        effect_spawn_set_aiming_entity(hero);
        effect_object_launch_with_strength(effect, nullptr, 0, nullptr, 0);
    }
    if (!hero_is_animated(hero)) {
        controller->state = HeroState::start_on_foot;
    }
}
GUEST_SUBSTITUTE(sub_000906A0, cast);

}  // namespace title
