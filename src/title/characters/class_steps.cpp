// How characters of several classes hit the hero, and what becomes of some that he hits.
#include "title/characters/class_steps.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/hero_request.h"
#include "title/actors/prop_object.h"
#include "title/characters/action_steps.h"
#include "title/hero/controller.h"
#include "title/models/animation/anim_play_record.h"
#include "title/objects/shown_as.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

// Lets a character hurt a hero within reach and run from him, and swaps a character for a prop and
// back. For the swap, the caller keeps the prop and a time between frames and hands both over by
// reference, because the return takes several calls. First the prop has to be done with; then the
// character takes its place and, if it was thrown, lies stunned until the time has come; last it
// gets up. A null prop means that the character itself is back in the scene.
bool character_hit_hero(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr f32 reach = 45;
    Vec3 hero{};
    hero_bearing_point(hero);
    if (distance(actor_foot(character), hero) >= reach || actor_is_busy(*hero_actor)) {
        return false;
    }
    hero_request_post(action->position, *hero_actor, character.address);
    const bool has_way = action->walker && action_run_away({character, action, 0, hero});
    // The hero is hurt either way; the state depends on whether a way to flee was found at once.
    action->state = has_way ? ActionState::chase_walking : ActionState::chase_walk_start;
    action_play(*action, CharacterModel::walk, PlayMode::loop);
    return true;
}

Ptr<ActorRecord> character_become_prop(Ptr<ActorRecord> character) {
    scene_frame_skip_blend(character->frame);
    character->shown = ShownAs::nothing;
    const Ptr<ActorRecord> prop = prop_object_bring_out(character);
    if (prop) {
        // Hidden just when a prop stands in for it; without one the frame stays visible.
        scene_frame_set_visible(character->frame, false);
    }
    return prop;
}

static bool is_prop_over(Ptr<ActorRecord> prop, f32 time) {
    const HeroState hero = hero_controller_get()->state;
    // Comes first, so a prop in the hero's hands is kept even after its time has run out.
    if (hero == HeroState::start_carrying || hero == HeroState::carrying) {
        return false;
    }
    const u8 state = prop_object_get_state(prop);
    // A lying prop is done when its animation stops, whatever the time. In states other than these
    // two it stays.
    return state == PropStateRecord::lying ? !actor_is_animated(prop)
                                           : state == PropStateRecord::can_be_taken_up && *game_clock > time;
}

/// The prop may have come into another room.
static void take_place(Ptr<ActorRecord> character, ActionRecord& action, Ptr<ActorRecord> prop) {
    // The parent changes before the position is set, so that the move takes place under the new
    // one.
    scene_frame_change_parent(character->frame, scene_frame_parent(prop->frame));
    action.position = scene_frame_world(prop->frame).translation();
    scene_frame_move(character->frame, action.position);
    scene_frame_skip_blend(character->frame);
}

static void appear(Ptr<ActorRecord> character) {
    scene_frame_set_visible(character->frame, true);
    character->shown = ShownAs::body;
}

/// The character lies where the prop lay. It was hit hard if that had been thrown.
static void replace_prop(Ptr<ActorRecord> character, ActionRecord& action, Ptr<ActorRecord>& prop, f32& time) {
    constexpr f32 rate = 24;
    // The state and the place are read from the prop before it is put away.
    const bool was_thrown = prop_object_get_state(prop) == PropStateRecord::lying;
    take_place(character, action, prop);
    prop_object_put_away(prop);
    prop = nullptr;
    appear(character);
    if (was_thrown) {
        character_model_play(character_model(action, CharacterModel::stun), PlayMode::loop, 0, rate);
        // At clock 20 the time becomes 21, and the caller's test holds the character in its stun
        // until then.
        time = *game_clock + 1;
    }
}

bool character_return_from_prop(Ptr<ActorRecord> character, ActionRecord& action, Ptr<ActorRecord>& prop, f32& time) {
    if (prop && is_prop_over(prop, time)) {
        replace_prop(character, action, prop, time);
    }
    // Reached in the same call that replaced the prop. One that was not thrown had outlived its
    // time, so the character gets up at once; after a throw the new time makes it wait.
    if (prop || *game_clock < time) {
        return false;
    }
    appear(character);
    character_model_play(character_model(action, CharacterModel::recover), PlayMode::once, 0.1f);
    return true;
}

}  // namespace title
