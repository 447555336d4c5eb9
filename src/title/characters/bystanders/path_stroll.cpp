// Characters who take a walk: along their path and back to their errands, with a look at the hero when he comes by.
#include "title/characters/bystanders/path_stroll.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/standing_animation.h"
#include "title/characters/action_steps.h"
#include "title/characters/hit_reaction.h"
#include "title/characters/path_join.h"
#include "title/hero/controller.h"
#include "title/maths/curve_path.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/objects/borrowed_objects.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_volume.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/special_levels/moving_platforms.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

using Data = PathStrollData;

// Asked for in each update, so a change of is_running alters the pace without restarting the
// action.
f32 speed_of(const ActionRecord& action) {
    return action_speed(action.is_running ? action.run_speed : action.walk_speed);
}

}  // namespace

// In these two states idle and recover wait for actor_is_animated to become false, so whoever
// restores an animation there must play it once and not in a loop. The caller that replaces it has
// to set another state itself.
bool path_stroll_waits_for_animation(const ActionRecord& action) {
    return action.state == ActionState::stroll_idling || action.state == ActionState::stroll_hit;
}

// Leaves the action in stroll_start; choosing a way onto the path is left to begin in the first
// update that finds a path. A start_point set between the two is therefore still taken into
// account.
GUEST_FUNCTION(sub_000ABB30, path_stroll_enter);
void path_stroll_enter(Ptr<ActorRecord>, Ptr<ActionRecord> action) {
    Data& data = action->data<Data>();
    action->state = ActionState::stroll_start;
    data.speed = action_speed(action->walk_speed);
    data.height_is_free = false;
    data.start_point = -1;
}

namespace {

bool has_path(const ActionRecord& action) {
    return action.path && action.path->point_count > 0;
}

void play_walk(const ActionRecord& action, f32 fade) {
    action_play(action, action.is_running ? CharacterModel::run : CharacterModel::walk, PlayMode::loop, fade);
}

/// A hero with his back to the wall is none of its business.
bool heeds_hero(Ptr<ActorRecord> character, const ActionRecord& action) {
    // Used while strolling and idling. join_step and face_hero ask path_join_meets_hero directly,
    // so on the way to the path a hero at the wall does stop the character.
    return hero_controller_get()->state != HeroState::at_wall && path_join_meets_hero(character, action);
}

// ---- What it does in its states ----

void join_step(Ptr<ActorRecord> character, ActionRecord& action) {
    // Tested before path_join_step, so the character makes no further step in the frame in which
    // it meets the hero.
    if (path_join_meets_hero(character, action)) {
        action_play(action, CharacterModel::stand, PlayMode::loop, 0.1f);
        action.state = ActionState::stroll_facing_hero;
        return;
    }
    const bool is_on_path = path_join_step(action);
    // This runs in each update of the joining state; comparing with the last played model keeps
    // the run from being started anew every frame.
    if (const Ptr<MultiPartModel> run = character_model(action, CharacterModel::run).model;
        action.is_running && character->models.last_played != run) {
        action_play(action, CharacterModel::run, PlayMode::loop, 0.2f);
    }
    if (is_on_path) {
        action.state = ActionState::strolling;
        // Starts the count towards the next idle animation on reaching the path, so time spent
        // joining doesn't count.
        action_begin_pause(action);
    }
}

void begin(Ptr<ActorRecord> character, ActionRecord& action) {
    constexpr Text body_volume{0x2056A0, "body"};
    constexpr Number route_radius{0x1FD058, 40};
    constexpr f32 walks_onto_path = 1;
    // 1: the character walks onto its path instead of beginning at its first point.
    constexpr Text join_path_property{0x206FB8, "join path"};
    Data& data = action.data<Data>();
    // The state remains stroll_start, so a path that is assigned later is picked up then.
    if (!has_path(action)) {
        return;
    }
    named_object_place(character);
    named_volume_copy(character, body_volume);
    // Zero means that no radius was given. It is then the diagonal of the character's footprint:
    // half extents of 3 and 4 have a length of 5, which gives 10. The height plays no part.
    if (action.turn_radius == 0) {
        const Vec3& size = character->half_extents;
        action.turn_radius = static_cast<f32>(2 * length(Vec2{size.x, size.z}));
    }
    action_begin_pause(action);
    play_walk(action, 0.2f);
    // Two ways to start: ground characters, and those whose property is 1, walk to the path from
    // where they stand; others are put on its first point and stroll at once.
    if (action.stands_on_ground || named_object_number(character, join_path_property, 0) == walks_onto_path) {
        data.asked_radius = path_join_start(character, action, data.start_point, route_radius);
        action.state = ActionState::stroll_joining;
        // Called directly so that joining already begins in this update and not one frame later.
        join_step(character, action);
        return;
    }
    action.position = action.path->points[0].xyz();
    data.path_parameter = data.route_parameter = 0;
    // Compares the route's radius with the character's own; the test guards against dividing by
    // zero, since a character without width still has a radius of 0 here.
    data.route_speed_factor = action.turn_radius != 0 ? data.route.radius / action.turn_radius : 1;
    action.state = ActionState::strolling;
}

void face_hero(Ptr<ActorRecord> character, ActionRecord& action) {
    if (!path_join_meets_hero(character, action)) {
        action_play(action, CharacterModel::walk, PlayMode::loop, 0);
        // Returns to joining and not to strolling, because the hero interrupted the way to the
        // path and the route may not be finished.
        action.state = ActionState::stroll_joining;
        character_model_release_body(character, action);
    }
}

/// Begins an idle animation when the hero comes by or a pause is due.
bool start_idling(Ptr<ActorRecord> character, ActionRecord& action) {
    constexpr f32 loading_time = 2;  // seconds in which the model of the idle animation can be loaded
    const Ptr<ActionRecord> record = Ptr<ActionRecord>::of(action);
    // The hero comes first and needs no pause to be due. If no standing animation can be started,
    // the result is false and stroll simply walks on.
    if (heeds_hero(character, action)) {
        return standing_animation_start(character, record, 0);
    }
    if (!action.plays_idle_animations) {
        return false;
    }
    // Asks for the idle model ahead of time: with a pause_end of 10 it is attached once pause_time
    // passes 8, and the animation may start once it passes 10. A model that is already there isn't
    // requested again.
    if (action.pause_time > action.pause_end - loading_time && !action.idle_model.model) {
        character_model_attach_variant(character, record);
    }
    return action.pause_time > action.pause_end && standing_animation_start(character, record, 0);
}

void stroll(Ptr<ActorRecord> character, ActionRecord& action) {
    if (!has_path(action)) {  // a hit ended its wait for one
        action.state = ActionState::stroll_start;
        return;
    }
    Data& data = action.data<Data>();
    const Ptr<ActionRecord> record = Ptr<ActionRecord>::of(action);
    action.pause_time += *frame_duration;
    if (start_idling(character, action)) {
        action.state = ActionState::stroll_idling;
        return;
    }
    // Ground characters follow the path through path_join_follow at the given speed; others are
    // moved by character_step_path, which works on path_parameter.
    if (action.stands_on_ground) {
        path_join_follow(action, data.speed);
    } else {
        character_step_path(character, record, data.path_parameter);
    }
    const bool can_arrive = action.stands_on_ground && !action.path->is_closed;
    // With 4 points, a parameter of 4 still counts as under way and 4.1 as past the end. An open
    // path on the ground can also end by the character's position.
    if (data.path_parameter > static_cast<f32>(action.path->point_count) ||
        (can_arrive && path_join_is_at_end(character, action))) {
        action_play(action, CharacterModel::stand, PlayMode::loop, 0.2f);
        // This state has no entry in steps, so the character remains standing; path_stroll_update
        // still places it and handles its messages.
        action.state = ActionState::stroll_at_end;
        character_model_release_body(character, *record);
    }
}

void idle(Ptr<ActorRecord> character, ActionRecord& action) {
    if (actor_is_animated(character)) {
        return;
    }
    if (heeds_hero(character, action)) {
        // The state stays stroll_idling, so when this stand has played once the hero is looked for
        // again. Played in a loop, it could keep the walk from resuming.
        action_play(action, CharacterModel::stand, PlayMode::once, 0);
    } else {
        play_walk(action, 0);
        action.state = ActionState::strolling;
        action_begin_pause(action);
    }
    character_model_release_body(character, action);
}

void recover(Ptr<ActorRecord> character, ActionRecord& action) {
    if (!actor_is_animated(character)) {
        const Data& data = action.data<Data>();
        // A hit may have come on the route to the path. With a route_parameter of 0.6 on a route
        // that has a length, the character still has to finish it; from 1 on it is on the path.
        const bool is_joining = action.stands_on_ground && data.route.length > 0 && data.route_parameter < 1;
        action.state = is_joining ? ActionState::stroll_joining : ActionState::strolling;
        play_walk(action, 0.2f);
        character_model_release_body(character, action);
        // Restarts the count only; pause_end keeps its value, unlike after the other returns to
        // walking, which call action_begin_pause.
        action.pause_time = 0;
    }
}

void be_defeated(Ptr<ActorRecord> character, ActionRecord& action) {
    // Must happen only once, so the state moves on at once and vanish does the waiting.
    action_play_defeat(character, 1);
    action.state = ActionState::stroll_vanishing;
}

void vanish(Ptr<ActorRecord> character, ActionRecord& action) {
    // The character stays visible while its message is held, and is then hidden for good by
    // stroll_over, whose step does nothing.
    if (!character->message.is_held) {
        scene_frame_set_visible(character->frame, false);
        action.state = ActionState::stroll_over;
    }
}

/// A moving part of the level carries the character along.
void be_held(Ptr<ActorRecord> character, ActionRecord& action) {
    if (!moving_platform_holds_character(character)) {
        // Restored before the play mode is chosen, as path_stroll_waits_for_animation looks at the
        // state: an interrupted idle is played once, a walk in a loop.
        action.state = action.state_before_hold;
        character_model_play({.model = action.model_before_hold, .rate = 30},
                             path_stroll_waits_for_animation(action) ? PlayMode::once : PlayMode::loop, 0);
    }
}

void start_hold(Ptr<ActorRecord> character, ActionRecord& action) {
    // Read before the stand is played below, which would otherwise be taken for the interrupted
    // model.
    const Ptr<MultiPartModel> shown = character->models.last_played;
    action.state_before_hold = action.state;
    action.state = ActionState::stroll_held;
    action.model_before_hold = shown;
    for (const BorrowedObjectEntry& entry : borrowed_objects) {
        // If the character was showing a model that belongs to a borrowed object, it resumes with
        // its own stand instead.
        if (entry.object == character && (entry.stand_model == shown || entry.walk_model == shown)) {
            action.model_before_hold = character_model(action, CharacterModel::stand).model;
        }
    }
    action_play(action, CharacterModel::stand, PlayMode::loop, 0);
}

constexpr StateStep<ActionState, Ptr<ActorRecord>, ActionRecord&> steps[] = {
    {0xABC9C, ActionState::stroll_start, begin},
    {0xAC1C1, ActionState::stroll_joining, join_step},
    {0xAC3FC, ActionState::stroll_facing_hero, face_hero},
    {0xAC463, ActionState::strolling, stroll},
    {0xAC716, ActionState::stroll_idling, idle},
    {0xAC80A, ActionState::stroll_hit, recover},
    {0xAC880, ActionState::stroll_defeated, be_defeated},
    {0xAC90E, ActionState::stroll_vanishing, vanish},
    {0xAC930, ActionState::stroll_over, [](Ptr<ActorRecord>, ActionRecord&) {}},
    {0xABC5B, ActionState::stroll_held, be_held},
};

void place(Ptr<ActorRecord> character, ActionRecord& action) {
    constexpr f32 greatest_step = 7.5f;  // by which its height changes in a frame
    const Vec3& centre = character->volume.centre;
    Mat4 world = identity;
    actor_transform_build(world, {centre.x, 0, centre.z}, action.position, action.heading, nullptr);
    if (action.stands_on_ground) {
        // A step of 0 goes with a height that may change freely; otherwise the ground can lift or
        // lower the character by at most 7.5 a frame.
        const f32 step = action.data<Data>().height_is_free ? 0 : greatest_step;
        actor_ground_align(character, world, action.position, action.lift, nullptr, step, 0);
    }
    scene_frame_move(character->frame, world);
}

}  // namespace

GUEST_FUNCTION(sub_000ABB60, path_stroll_update);
void path_stroll_update(Ptr<ActorRecord> character, Ptr<ActionRecord> record) {
    constexpr Ptr<const u32> stroll_state_entries{0xACA9C};
    ActionRecord& action = *record;
    action.data<Data>().speed = speed_of(action);
    // Without the test for stroll_held, start_hold would run again in each frame on the platform
    // and save stroll_held as the state to return to, so the character would never leave it.
    if (action.state != ActionState::stroll_held && action.state != ActionState::stroll_at_end &&
        action.stands_on_ground && moving_platform_holds_character(character)) {
        start_hold(character, action);
    }
    // The table is indexed from stroll_start, so the state is made relative to it. A state without
    // a row just skips the step.
    if (const auto* step = find_case(steps, stroll_state_entries, action.state - ActionState::stroll_start)) {
        step->take(character, action);
    }
    // Placed after the step, so the frame shows this update's position; the message comes last,
    // and a state it sets is acted on in the next update.
    place(character, action);
    if (character->message.is_pending) {
        hit_reaction_handle(character, record);
    }
}

}  // namespace title
