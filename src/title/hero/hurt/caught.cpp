// The hero while somebody has caught him.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/hurt/caught.h"

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/effects/borrowed_effects.h"
#include "title/effects/commanded_effect.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/models/animation/anim_play_record.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

/// What holds him. Only the game knows which of his effects that is.
static Ptr<EffectObject> holding_effect() {
    return effect_object_of(named_object_find(second_shock_effect_name));
}

/// He stands still, in the effect that holds him, until he is let go. The spell that he charges ends: letting go of its
/// button would free him.
static void be_caught() {
    const Ptr<ActorRecord> hero = *hero_actor;
    spell_cast_end(hero, hero_controller_get());
    if (const Ptr<EffectObject> effect = holding_effect()) {
        effect_borrow_for(hero->frame, effect, scene_frame_world(hero->frame));
        effect_object_command(effect, EffectCommand::start, 1);
    }
    hero_play(HeroModel::standing, PlayMode::loop);
    hero_controller_get()->state = HeroState::caught;
}
GUEST_SUBSTITUTE(sub_0008BE40, be_caught);

static void stay_caught(Ptr<ActorRecord> hero, Ptr<HeroController>) {
    if (!actor_is_animated(hero)) {
        hero_play(HeroModel::standing, PlayMode::loop);
    }
}
GUEST_SUBSTITUTE(sub_0008BEF0, stay_caught);

/// The effect fades beside him.
static void be_let_go() {
    if (const Ptr<EffectObject> effect = holding_effect()) {
        const Mat4 place = scene_frame_world(effect);
        effect_object_command(effect, EffectCommand::stop, 1);
        effect_borrow(effect, place);
    }
    hero_play(HeroModel::standing, PlayMode::loop);
    hero_controller_get()->state = HeroState::start_on_foot;
}
GUEST_SUBSTITUTE(sub_0008BF40, be_let_go);

}  // namespace title
