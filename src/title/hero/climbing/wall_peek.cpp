// The hero peeks round the end of the wall at his back, and casts spells from there.
#include "title/hero/climbing/wall_peek.h"

#include "title/actors/actor_record.h"
#include "title/effects/effect_list.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/climbing/back_to_wall.h"
#include "title/hero/controller.h"
#include "title/input/active_pad.h"
#include "title/maths/matrix.h"
#include "title/models/animation/anim_play_record.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/spells/spell_buttons.h"
#include "title/spells/spell_cast.h"
#include "title/spells/spell_cast_request.h"
#include "title/spells/spell_release.h"
#include "title/system/game_state.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;
using Wall = HeroWallState;

// Runs the hero's peek round a wall's end as a chain of phases kept in HeroWallState.
// hero_wall_peek_start fixes the side and the controls and plays the lean; hero_wall_peek_update
// then moves on by one phase at most in each call. From watching he either draws back and
// straightens, or goes through the three spell phases and returns to watching. The side chosen at
// the start selects the models, the trigger and the sign of the stick test throughout.
struct PeekModels {
    HeroModel lean, watch, cast;
};

const PeekModels& models_of(const Wall& wall) {
    static constexpr PeekModels first{HeroModel::peeking, HeroModel::watching, HeroModel::casting_round_wall};
    static constexpr PeekModels second{HeroModel::second_peeking, HeroModel::second_watching,
                                       HeroModel::second_casting_round_wall};
    return wall.peek_side == Wall::second_side ? second : first;
}

bool trigger_is_held(const Wall& wall) {
    return pad_control(wall.peek_side == Wall::second_side ? wall_aim_control_2 : wall_aim_control_1).value != 0;
}

/// He leans out for as long as the player holds the stick, or the trigger with which he came.
bool stays_out(Hero hero, const Wall& wall) {
    constexpr f32 least_push = 0.5f;
    // Having come with the trigger, he stays by the trigger alone; the stick is not read.
    if (wall.uses_second_controls) {
        return trigger_is_held(wall);
    }
    // Sideways push in his own space. The first side lies towards negative x, so there a value of
    // -0.8 counts as 0.8 and keeps him out.
    const f32 aside = unrotate(stick_direction(), scene_frame_world(hero->frame)).x;
    return (wall.peek_side == Wall::second_side ? aside : -aside) > least_push;
}

/// The light spell needs no aim: it waits until he is on his feet again.
bool starts_spell(HeroController& controller) {
    u32 spell = 0, control = 0, slot = 0;
    Ptr<EffectObject> effect;
    // The controller is changed after these tests have passed, so a refused button leaves the cast
    // idle.
    if (controller.cast_phase != CastPhase::idle || *casting_is_blocked ||
        !hero_spell_button_pressed(spell, control, slot) || spell == Spell::light ||
        !spell_cast_find_effect(spell, effect)) {
        return false;
    }
    controller.spell = Spell(spell);
    controller.cast_effect = effect;
    return true;
}

void watch(Hero hero, HeroController& controller, Wall& wall) {
    // Tested before the spell button: if he lets go and presses a spell in the same frame, he
    // draws back.
    if (!stays_out(hero, wall)) {
        wall.phase = Wall::drawing_back;
    } else if (starts_spell(controller)) {
        hero_play(models_of(wall).cast, PlayMode::once);
        wall.phase = Wall::starting_spell;
    }
}

/// The spell flies where the player looks, not where the hero's body faces.
void launch_spell(Hero hero, const HeroController& controller) {
    const Mat4& view = scene_frame_world((*view_camera).as<SceneFrame>());
    // The aim is given in the hero's space and flattened, so looking up or down does not tilt the
    // flight.
    Vec3 ahead = unrotate(view.axis(2), scene_frame_world(hero->frame));
    ahead.y = 0;
    Mat4 aim = identity;
    place_face(aim, normalised(ahead));
    *current_spell = controller.spell;
    *cast_mark = 0;
    spell_release_launch(controller.spell, controller.cast_effect, &aim);
}

void end_spell(HeroController& controller, Wall& wall) {
    hero_play(models_of(wall).watch, PlayMode::loop);
    // The effects are faded while the controller still holds the cast effect; clearing it first
    // would lose the reference.
    spell_cast_fade_effects(controller);
    controller.cast_effect = nullptr;
    wall.phase = Wall::watching;
}

}  // namespace

void hero_wall_peek_start(Ptr<ActorRecord> hero, HeroWallState& wall) {
    // Zero counts as the first side. The side must be set before trigger_is_held and models_of,
    // which both read it.
    const bool is_second = dot(wall.move_direction, scene_frame_world(hero->frame).axis(0)) > 0;
    wall.peek_side = is_second ? Wall::second_side : Wall::first_side;
    wall.uses_second_controls = trigger_is_held(wall);
    wall.phase = Wall::leaning_out;
    hero_play(models_of(wall).lean, PlayMode::once);
}

bool hero_wall_peek_update(Ptr<ActorRecord> hero, HeroController& controller) {
    auto& wall = controller.scratch<HeroWallState>();
    switch (wall.phase) {
        case Wall::leaning_out:
            if (!actor_is_animated(hero)) {
                hero_play(models_of(wall).watch, PlayMode::loop);
                wall.phase = Wall::watching;
            }
            return true;
        case Wall::watching:
            watch(hero, controller, wall);
            return true;
        case Wall::drawing_back:
            // Plays the lean backward and leaves this phase at once, so that the animation is
            // started a single time.
            hero_play(models_of(wall).lean, PlayMode::once_backward);
            wall.phase = Wall::straightening;
            return true;
        case Wall::starting_spell:
            spell_cast_start_effects(controller, false);
            wall.phase = Wall::casting;
            return true;
        case Wall::casting:
            // The end of the animation also launches the spell, so it leaves even if no update saw
            // a frame past the launch frame. The comparison is strict: with a launch frame of 12,
            // frame 12 still waits.
            if (!actor_is_animated(hero) ||
                actor_animation_frame(hero) > spell_timings[controller.spell].launch_frame) {
                launch_spell(hero, controller);
                wall.phase = Wall::ending_spell;
            }
            return true;
        case Wall::ending_spell:
            if (!actor_is_animated(hero)) {
                end_spell(controller, wall);
            }
            return true;
        default:
            // Reached while he straightens: the result turns false when the backward lean has
            // ended, which tells the caller that the peek is over.
            return actor_is_animated(hero);
    }
}

}  // namespace title
