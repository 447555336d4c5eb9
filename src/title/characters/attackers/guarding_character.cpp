// A guard that waits at home, steps out when the hero comes near, and chases and grabs him.
#include "title/characters/attackers/guarding_character.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/hero_bearing.h"
#include "title/characters/character_action.h"
#include "title/characters/character_states.h"
#include "title/characters/patrols/path_guard_action.h"
#include "title/hud/focus_target.h"
#include "title/maths/curve_path.h"
#include "title/maths/matrix.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/shown_as.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

// Drives a guard through phases: it waits at home, steps out, leaves its rounds and chases to the
// path guard action, and glides back when its path is done. Enter makes the record and the walker;
// each update then runs the step of the present phase, once the models are loaded. The steps share
// the action's state and position and three game times: wait_end keeps the guard at home,
// chase_time holds off the next chase and chase_end limits the running one. Hits arrive through
// guarding_character_take_message, which starts an animation and switches the phase, and later
// updates wait for that animation to end.
GUEST_FUNCTION(sub_00057AC0, guarding_character_enter);
void guarding_character_enter(Ptr<ActorRecord> character) {
    *guard_hit_damage = named_object_number(character, damage_property, 0);
    const auto guard = character_state_begin<GuardingCharacter>(character, character->state_path);
    if (!guard) {
        return;
    }
    constexpr s32 window_size = 21;
    guard->grid = character->state_grid;
    // The walker may be null; start_chase then refuses to set off.
    guard->action.walker = walker_table_add(*level_walkers, window_size, guard->grid, character);
    if (guard->action.walker) {
        guard->action.walker->checks = WalkerRecord::stops_at_actors;
    }
    guard->action.stands_on_ground = false;
    guard->action.plays_idle_animations = false;
    guard->wait_end = *game_clock + 1;
    // Not in the future, so a noticing that the action begins by itself is not mistaken for one
    // that start_chase has timed.
    guard->chase_end = *game_clock;
}

GUEST_FUNCTION(sub_00057B90, guarding_character_take_message);
void guarding_character_take_message(Ptr<ActorRecord> character) {
    GuardingCharacter& guard = *character->controller.as<GuardingCharacter>();
    const ActorMessage& message = character->message;
    const bool is_double =
        message.kind == ActorMessage::first_double_hit || message.kind == ActorMessage::second_double_hit;
    // In the other phases a hit has no effect, and its message is dropped below.
    if (guard.phase == GuardingCharacter::acting_start || guard.phase == GuardingCharacter::acting) {
        // A double hit defeats the guard only with a nonzero variant; with zero it counts as a
        // plain hit.
        if (is_double && message.variant) {
            character_state_play(guard.action, CharacterModel::defeat, 0.2f);
            guard.phase = GuardingCharacter::defeated;
        } else if (is_double || message.kind == ActorMessage::hit) {
            character_state_play(guard.action, CharacterModel::hit, 0.2f);
            guard.phase = GuardingCharacter::hit;
        }
    }
    // Comes last because message refers to this same record, and clearing it earlier would wipe
    // the kind and variant.
    character->message = {};
}

namespace {

using Guard = GuardingCharacter;

constexpr f32 blend = 0.2f;  // seconds

/// What it does in a phase, with a model, and the phase that follows.
struct Step {
    u32 place;
    Guard::Phase phase;
    void (*take)(Ptr<ActorRecord> character, Guard& guard, const Step& step);
    // Kept in the row so that one function can serve several phases: stay_home uses the model and
    // next phase of whichever step called it.
    CharacterModel model{};
    Guard::Phase next{};
};

void play(const Guard& guard, CharacterModel model, PlayMode mode = PlayMode::loop, f32 seconds = blend) {
    character_model_play(character_model(guard.action, model), mode, seconds);
}

/// The character can be seen as a threat only while the hero is free.
void mark_threat(Ptr<ActorRecord> character) {
    character->shown = actor_is_busy(*hero_actor) ? ShownAs::nothing : ShownAs::body;
}

void grab(Ptr<ActorRecord> character, const Vec3& place) {
    // The hero's whole message is replaced, so this is done only while he is free.
    if (!actor_is_busy(*hero_actor) && hero_bearing_touches(character)) {
        (*hero_actor)->message = {.place = place, .source = character, .is_pending = true};
    }
}

void stay_home(Ptr<ActorRecord> character, Guard& guard, const Step& step) {
    play(guard, step.model);
    scene_frame_move(character->frame, guard.action.position);
    // Puts it back at the start of its path. Left above the point count, the value would make act
    // end the next round as soon as the guard walks.
    guard.action.data<PathGuardData>().path_parameter = 0;
    guard.phase = step.next;
}

void begin(Ptr<ActorRecord> character, Guard& guard, const Step& step) {
    guard.action.kind = ActionKind::path_guard;
    character_action_begin(character, guard.action);
    guard.action.hit_class = HitClass::guarding;
    // Home is wherever it stands at its first step, kept as a matrix for the glide and as a point
    // for distances.
    guard.home = scene_frame_world(character->frame);
    guard.home_position = guard.home.translation();
    stay_home(character, guard, step);
}

void wait_at_home(Ptr<ActorRecord>, Guard& guard, const Step& step) {
    Vec3 hero{};
    hero_bearing_point(hero);
    // The range is 400 units, as 400 squared is 160000. The hero may already be near, but the
    // guard still waits out wait_end.
    if (*game_clock >= guard.wait_end && distance_squared(guard.action.position, hero) < guard_range_squared) {
        play(guard, step.model);
        guard.phase = step.next;
    }
}

void step_out(Ptr<ActorRecord> character, Guard& guard, const Step& step) {
    constexpr f32 pace = 3;  // units a frame
    constexpr Number way_squared{0x204400, 2500};
    mark_threat(character);
    Vec3& position = guard.action.position;
    // Normalising keeps the pace at 3 units whatever the length of the axis; a weighted sum of two
    // rotations, as in glide_home, can have shorter ones. The pace counts calls, not seconds.
    position += normalised(scene_frame_world(character->frame).axis(2)) * pace;
    scene_frame_move(character->frame, position);
    // The way is 50 units: after 16 steps it has gone 48 (2304) and goes on, after 17 it has gone
    // 51 (2601) and starts to act.
    if (!(distance_squared(position, guard.home_position) < way_squared)) {
        guard.phase = step.next;
        play(guard, step.model);
        // Leaves two seconds of rounds before start_chase may set off.
        guard.chase_time = *game_clock + 2;
    }
    grab(character, position);
}

void glide_home(Ptr<ActorRecord> character, Guard& guard, const Step& step) {
    constexpr Number step_length{0x1FABBC, 0.05};
    mark_threat(character);
    f32& t = guard.glide_parameter;
    t = static_cast<f32>(t + step_length);
    // At 0.05 a call the glide takes about 20 calls, whatever the distance.
    if (!(t >= 1)) {
        Mat4 place;
        // At t = 0.25 the place is a quarter home and three quarters glide start. Only the frame
        // moves here; action.position keeps its old value until the glide ends.
        mat4_weighted_sum(place, guard.home, t, guard.glide_start, 1 - t);
        scene_frame_move(character->frame, place);
        grab(character, place.translation());
        return;
    }
    t = 1;
    // At clock 100 with a random value of 0.5 it stays at home until 101.5.
    guard.wait_end = static_cast<f32>(*game_clock + 2 * random_f32() + 0.5);
    // Has to be set before stay_home, which moves the frame to this position.
    guard.action.position = guard.home_position;
    stay_home(character, guard, step);
}

/// Whether it is after the hero: it would stand and stare if it began with that anew in each frame.
bool is_after_hero(const Guard& guard) {
    switch (guard.action.state) {
        case ActionState::guard_noticing:
            return *game_clock < guard.chase_end;  // else it has yet to set itself a time
        case ActionState::guard_chase_start:
        case ActionState::guard_chasing:
        case ActionState::guard_strike_start:
        case ActionState::guard_striking:
        case ActionState::guard_lunge_start:
        case ActionState::guard_lunging:
        case ActionState::turning:
            return true;
        default:
            return false;
    }
}

/// Sets off after the hero when he can be reached.
bool start_chase(Guard& guard) {
    const Ptr<WalkerRecord> walker = guard.action.walker;
    Vec3 hero{};
    hero_bearing_point(hero);
    // The cheap tests come first, and the walker has to be tested before its window is used for
    // the grid. A hero on a closed spot of the grid is not chased.
    if (!walker || is_after_hero(guard) || !(*game_clock >= guard.chase_time) || actor_is_busy(*hero_actor) ||
        !nav_grid_is_open(walker->window.grid, hero)) {
        return false;
    }
    // The window is centred on the path and not on the guard, so the search covers the
    // surroundings of its round. Centre and position are set before the rebuild, and the search
    // comes last.
    walker_set_window_centre(walker, guard.action.data<PathGuardData>().path_position);
    walker_set_grid_position(walker, guard.action.position);
    walker_rebuild_window(walker, 1);
    constexpr Number default_range{0x1FABA8, 200};
    const f32 range = guard.action.awareness ? guard.action.awareness->front_range : f64{default_range};
    if (walker_path_near_point(walker, hero, range) == PathResult::found) {
        play(guard, CharacterModel::notice, PlayMode::once);
        guard.action.state = ActionState::guard_noticing;
        // At clock 100 with a random value of 0.5 the chase may last until 105.
        guard.chase_end = static_cast<f32>(*game_clock + random_f32() * 4 + 3);
    }
    // True says that a search was made, not that a path was found. Without a path the state stays
    // as it was, and the next call may search again.
    return true;
}

/// Lets it go its rounds, and tells whether it loses the hero whom it chases. Until the next chase is due it has no
/// eyes for him: it would start at him again and again, and turn back each time.
bool go_rounds(Ptr<ActorRecord> character, Guard& guard) {
    const ActionState& state = guard.action.state;
    // Taken before the update, because state is a reference and may read differently after it.
    const bool chases = state == ActionState::guard_chase_start || state == ActionState::guard_chasing;
    const bool rests = *game_clock < guard.chase_time && !is_after_hero(guard);
    const GuestLocal<AwarenessSettings> unaware;
    const Ptr<AwarenessSettings> own = guard.action.awareness;
    guard.action.awareness = rests ? unaware.ptr() : own;
    character_action_update(character, guard.action);
    guard.action.awareness = own;
    return chases && state == ActionState::guard_return_start;
}

void act(Ptr<ActorRecord> character, Guard& guard, const Step& step) {
    constexpr Number rest{0x1FB4D4, 15};  // seconds without a chase
    const bool has_lost_hero = go_rounds(character, guard);
    mark_threat(character);

    ActionState& state = guard.action.state;
    const Ptr<CurvePath> path = guard.action.path;
    // With a path of 8 points, a parameter of 8.1 ends the round. Only a walking guard goes home,
    // so a chase is not cut short here.
    if (state == ActionState::guard_walking && path &&
        guard.action.data<PathGuardData>().path_parameter > static_cast<f32>(path->point_count)) {
        play(guard, step.model);
        guard.phase = step.next;
        guard.glide_parameter = 0;
        guard.glide_start = scene_frame_world(character->frame);
        return;
    }
    // When the hero was just lost, start_chase is not even called; it could otherwise set off
    // again at once, before the rest below is set.
    if (has_lost_hero || !start_chase(guard)) {
        if (state == ActionState::guard_chasing && *game_clock > guard.chase_end) {
            state = ActionState::guard_return_start;
        }
        if (state == ActionState::guard_return_start) {
            // Set anew in each call that finds it in this state, so the 15 seconds count from the
            // last of them: at clock 100 the next chase is due at 115.
            guard.chase_time = static_cast<f32>(*game_clock + rest);
        }
    }
    // A touch ends a running chase, and also puts off the next one when the guard was only
    // walking.
    if (!actor_is_busy(*hero_actor) && hero_bearing_touches(character)) {
        if (state == ActionState::guard_chase_start || state == ActionState::guard_chasing) {
            state = ActionState::guard_return_start;
        }
        guard.chase_time = static_cast<f32>(*game_clock + rest);
    }
}

void start_acting(Ptr<ActorRecord> character, Guard& guard, const Step& step) {
    // Set before act, which may already move on to gliding home; setting it afterwards would undo
    // that.
    guard.phase = Guard::acting;
    guard.start_health = guard.health ? *guard.health : 0;
    character->message.is_held = false;
    act(character, guard, step);
}

/// Whether the end of an animation would end what it does. A hit has taken that animation away.
bool waits_for_animation(ActionState state) {
    return state == ActionState::guard_noticing || state == ActionState::guard_striking ||
           state == ActionState::guard_lunging;
}

void recover(Ptr<ActorRecord> character, Guard& guard, const Step& step) {
    if (actor_is_animated(character)) {
        return;
    }
    character->message = {};
    guard.phase = step.next;
    ActionState& state = guard.action.state;
    if (waits_for_animation(state)) {
        // The hit replaced the animation whose end this state waits for, so it goes straight on to
        // the chase instead of being stuck.
        state = ActionState::guard_chase_start;
    } else {
        // Other states carry on where they were and only need their looped animation back.
        play(guard, state == ActionState::guard_chasing ? CharacterModel::run : step.model, PlayMode::loop, 0.1f);
    }
}

void fall(Ptr<ActorRecord> character, Guard& guard, const Step& step) {
    if (!actor_is_animated(character)) {
        character->message = {};
        guard.phase = step.next;
    }
}

void vanish(Ptr<ActorRecord> character, Guard&, const Step&) {
    // The phase stays at gone, so both calls are repeated if the guard is updated again.
    focus_target_drop(character);
    named_object_switch_off(character);
}

// No row leads to hit or defeated; only guarding_character_take_message sets those. The two acting
// rows must agree in model and next phase, because start_acting hands its own row to act.
constexpr Step steps[] = {
    {0x57C99, Guard::beginning, begin, CharacterModel::stand, Guard::waiting},
    {0x57D21, Guard::waiting, wait_at_home, CharacterModel::recover, Guard::stepping_out},
    {0x57D92, Guard::stepping_out, step_out, CharacterModel::walk, Guard::acting_start},
    {0x57F34, Guard::gliding_home, glide_home, CharacterModel::stand, Guard::waiting},

    {0x58210, Guard::acting_start, start_acting, CharacterModel::recover, Guard::gliding_home},
    {0x5822B, Guard::acting, act, CharacterModel::recover, Guard::gliding_home},

    {0x58122, Guard::hit, recover, CharacterModel::walk, Guard::acting},
    {0x581C9, Guard::defeated, fall, {}, Guard::gone},
    {0x581FA, Guard::gone, vanish},
};

}  // namespace

GUEST_FUNCTION(sub_00057C50, guarding_character_update);
void guarding_character_update(Ptr<ActorRecord> character) {
    constexpr Ptr<const u32> steps_of_phases{0x5845C};
    const Ptr<Guard> guard = character->controller.as<Guard>();
    // No phase runs before the models are loaded, so even the home place is taken only then.
    if (!guard || !character_model_all_loaded(character, guard->action)) {
        return;
    }
    if (const Step* step = find_case(steps, steps_of_phases, static_cast<u32>(guard->phase))) {
        step->take(character, *guard, *step);
    }
}

}  // namespace title
