// The hero casts the spell that opens locks.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/spells/unlock_spell.h"

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/spells/cutting_spell_star.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/models/animation/anim_play_record.h"
#include "title/objects/named_objects.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

void start_cast(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    auto& unlock = controller->scratch<HeroUnlockState>();
    unlock = {};
    spell_cast_end(hero, controller);
    if (controller->unlock_spell_request == Spell::unlock) {
        unlock.effect = effect_part_find(hero, unlock_spell_suffix);
    }
    if (unlock.effect) {
        if (unlock.effect->type == *cutting_spell_star_node_type) {
            cutting_spell_star_set_target(unlock.effect, 0);
        }
        effect_object_command(unlock.effect, EffectCommand::start, 1);
    }
    *current_spell = Spell::unlock;
    hero_play(HeroModel::throwing, PlayMode::once);
}
GUEST_SUBSTITUTE(sub_00090590, start_cast);

void launch(Ptr<ActorRecord> hero, HeroUnlockState& unlock) {
    unlock.is_launched = true;
    if (unlock.effect) {
        effect_spawn_set_aiming_entity(hero);
        effect_object_launch_with_strength(unlock.effect, nullptr, 0);
        effect_object_command(unlock.effect, EffectCommand::stop, 1);
    }
}

/// Once the spell is off, he need not wait for the end of his animation.
void cast(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number launch_frame{0x1FB5B0, 16};
    auto& unlock = controller->scratch<HeroUnlockState>();
    if (!unlock.is_launched && actor_animation_frame(hero) > launch_frame) {
        launch(hero, unlock);
    }
    if (!actor_is_animated(hero) || (unlock.is_launched && stick_is_pushed())) {
        controller->state = HeroState::start_on_foot;
    }
}
GUEST_SUBSTITUTE(sub_000906A0, cast);

}  // namespace

}  // namespace title
