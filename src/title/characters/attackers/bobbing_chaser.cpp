// A floating character that roams over the walk grid, chases the hero when he comes near, and hurts him by touch.
#include "title/characters/attackers/bobbing_chaser.h"

#include <algorithm>

#include "title/actors/action_record.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/hero_bearing.h"
#include "title/characters/action_steps.h"
#include "title/characters/attackers/guarding_character.h"
#include "title/characters/chase_steps.h"
#include "title/characters/hit_reaction.h"
#include "title/collision/collision_shape.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

// Takes the height at entry as the base around which the character floats. The first target lies
// 10 above it, so from a height of 100 it starts by rising to 110. Joining the grid here gives
// `action_tell_position` the index it needs in each update.
GUEST_FUNCTION(sub_000B1A70, bobbing_chaser_enter);
void bobbing_chaser_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Number first_rise{0x1FAC6C, 10};
    const f32 height = action->position.y;
    action->state = ActionState::bobbing_start;
    action_join_grid(character, *action);
    BobbingChaserData& data = action->data<BobbingChaserData>();
    data.running_time = static_cast<f32>(first_rise);
    data.start_height = data.base_height = height;
    data.height_mode = BobbingChaserData::floating;
    data.target_height = static_cast<f32>(height + first_rise);
}

namespace {

using Frame = ActionFrame;

BobbingChaserData& data_of(const Frame& frame) {
    return frame.action->data<BobbingChaserData>();
}

// Does not make the character stand still: it goes on roaming, but `notices_hero` stays false
// until the time is over. A random number of 0.5 gives 1.5 + 1 = 2.5 seconds.
void rest(ActionRecord& action) {
    constexpr Number least_rest{0x1FAC3C, 1.5};
    action_begin_wait(action, least_rest + 2 * random_f32());
}

// Roams if the grid offers a way, else takes a curve back to a free cell. If both fail, the state
// stays `bobbing_start` and the next update tries again with a new rest.
void start(const Frame& frame) {
    ActionRecord& action = *frame.action;
    action_halt(action);
    rest(action);
    if (action_roam(frame)) {
        action_play(action, CharacterModel::walk, PlayMode::loop);
        action.state = ActionState::bobbing_roaming;
    } else if (action_start_curve(frame)) {
        action_play(action, CharacterModel::walk, PlayMode::loop);
        action.state = ActionState::bobbing_returning;
    }
}

bool notices_hero(const Frame& frame) {
    const ActionRecord& action = *frame.action;
    // The order matters: `action_has_room` is false without a walker, so the grid is not read
    // through a null pointer in the test after it.
    return distance_squared(action.position, frame.hero) < guard_range_squared &&
           action_has_room(frame.character, action, action.position) &&
           nav_grid_is_open(action.walker->window.grid, frame.hero) && action.pause_time > action.pause_end;
}

// Keeps the hero's place and heading as they are at this moment. `face_hero` turns to this stored
// heading for 0.4 seconds, even if he moves on meanwhile.
void face_hero_from_now_on(const Frame& frame) {
    constexpr Number time{0x1FB5EC, 0.4}, raise{0x1FABD0, 50};
    ActionRecord& action = *frame.action;
    BobbingChaserData& data = data_of(frame);
    data.notice_position = action.position;
    data.noticed_hero = frame.hero;
    data.noticed_hero.y = static_cast<f32>(data.noticed_hero.y + raise);
    data.hero_heading = static_cast<f32>(hero_bearing_heading(frame.character));
    action.state = ActionState::bobbing_facing_hero;
    action_begin_wait(action, time);
    action_play(action, CharacterModel::notice, PlayMode::once);
}

// Two spheres of 50 touch when their centres are less than 100 apart; the hero's is centred on his
// foot. While he is held by an earlier hit, no new one is sent.
void touch_hero(const Frame& frame) {
    constexpr f32 radius = 50;
    ActorMessage& message = (*hero_actor)->message;
    if (!message.is_held && collision_shape_spheres_overlap(frame.hero, radius, frame.action->position, radius)) {
        // Replaces the whole message, so fields that are not named here go back to their defaults.
        message = {.place = frame.action->position, .source = frame.character, .is_pending = true};
    }
}

void roam(const Frame& frame) {
    ActionRecord& action = *frame.action;
    if (!actor_is_animated(frame.character)) {  // after a hit
        action_play(action, CharacterModel::walk, PlayMode::loop);
    }
    // There is no return after this, so the walker still takes its step and the touch is still
    // tested in the frame in which the hero is noticed.
    if (notices_hero(frame)) {
        face_hero_from_now_on(frame);
    }
    action.pause_time += *frame_duration;
    const u32 result = character_step_walker(frame.character, frame.action, action.walker, 0);
    // While there is way left, even when blocked, the walker's time begins anew, so the limit
    // given by `action_roam` does not add up over the whole way. On arrival a new way is drawn.
    if (result != WalkerRecord::out_of_time && result != WalkerRecord::arrived) {
        action_extend_time(action);
    } else {
        action_roam(frame);
    }
    touch_hero(frame);
}

void face_hero(const Frame& frame) {
    constexpr Number turn_step{0x1FABE4, 0.2}, negative_turn_step{0x205008, -0.2};
    ActionRecord& action = *frame.action;
    BobbingChaserData& data = data_of(frame);
    // `move_up_or_down` does nothing in this mode, so the height stays put.
    data.height_mode = BobbingChaserData::keeping_height;
    action_turn(action, data.hero_heading, turn_step, negative_turn_step);
    if (action.pause_time > action.pause_end) {
        // Closes whatever the steps of 0.2 have left of the turn, so the chase starts exactly at
        // the stored heading.
        action.heading = data.hero_heading;
        action.state = ActionState::bobbing_chase_start;
    }
    action.pause_time += *frame_duration;
}

// Going back to `bobbing_start` also means a new rest, in which the hero is not noticed.
void give_up(const Frame& frame) {
    ActionRecord& action = *frame.action;
    character_step_stop_animation(frame.character, frame.action);
    data_of(frame).running_time = 0;
    action.state = ActionState::bobbing_start;
    action.next_chase_time = *game_clock + 3;
}

void chase(const Frame& frame) {
    constexpr Number lunging_speed{0x1FB5F0, 0.75};  // share of its full speed
    ActionRecord& action = *frame.action;
    if (!actor_is_animated(frame.character)) {
        action_play(action, CharacterModel::strike, PlayMode::loop);
    }
    if (walker_motion_test_position(action.walker, action.position)) {
        // A lunge takes the hero in front, a model for it and at least 0.75 of the full speed. The
        // checks further down still run and can replace this state in the same frame.
        if (frame.noticed & AwarenessFlag::faced && character_model(action, CharacterModel::lunge).model &&
            action.walker->speed_factor >= lunging_speed) {
            action.state = ActionState::bobbing_lunge_start;
        }
        // The chase ends when the hero is busy, on another level, or not caught by `chase_end`.
        if (actor_is_busy(*hero_actor) || !(frame.noticed & AwarenessFlag::same_level) ||
            *game_clock > action.chase_end) {
            give_up(frame);
            return;
        }
    }
    switch (character_step_walker(frame.character, frame.action, action.walker, 0)) {
        case WalkerRecord::out_of_time:
        case WalkerRecord::arrived:
            action_look_around(action);
            // At the end of each way a new one is sought to where the hero is now; this does not
            // move `chase_end`.
            if (action_run_to_hero(frame, action_sight_range(action))) {
                action.state = ActionState::bobbing_chasing;
            } else {
                give_up(frame);
            }
            break;
        case WalkerRecord::blocked:
            action_turn_away(action, true);
            break;
    }
}

// The time limit is set once for the whole chase: begun at 100, it ends after 115. Without a way
// to the hero the character goes back to `bobbing_start`.
void start_chase(const Frame& frame) {
    constexpr Number longest_chase{0x1FAE78, 15};
    ActionRecord& action = *frame.action;
    action.chase_end = static_cast<f32>(*game_clock + longest_chase);
    action_halt(action);
    walker_rebuild_window(action.walker, 1);
    if (action_run_to_hero(frame, action_sight_range(action))) {
        // Set before `chase` runs, so that a change of state made in there is kept.
        action.state = ActionState::bobbing_chasing;
        chase(frame);
    } else {
        action.state = ActionState::bobbing_start;
    }
}

void turn(const Frame& frame) {
    // A turn begun by `chase` stores true and uses the full angle. The share of 0.5 lets the turn
    // end while twice the step is still left.
    if (action_turn_on_spot(*frame.action, frame.action->after_turn ? 1 : 0.5)) {
        frame.action->state = ActionState::bobbing_start;
    }
}

void end_lunge(const Frame& frame) {
    frame.action->state = ActionState::bobbing_start;
    rest(*frame.action);
}

void return_to_grid(const Frame& frame) {
    if (action_follow_curve(frame)) {
        frame.action->state = ActionState::bobbing_start;
    }
}

// The pause begun here counts from 0, not from the game clock as in `rest`. If no way is found,
// the state stays and the search is repeated in the next update.
void start_hurrying(const Frame& frame) {
    ActionRecord& action = *frame.action;
    action_halt(action);
    action_begin_pause(action);
    if (action_roam(frame, 2)) {
        action.state = ActionState::bobbing_hurrying;
    }
}

void hurry(const Frame& frame) {
    ActionRecord& action = *frame.action;
    action.pause_time += *frame_duration;
    // Arrival draws a new way at double speed. A blocked walker keeps its elapsed time, while
    // other results, running out of time among them, set it back.
    switch (character_step_walker(frame.character, frame.action, action.walker, 0)) {
        case WalkerRecord::arrived:
            action_roam(frame, 2);
            break;
        case WalkerRecord::blocked:
            break;
        default:
            action_extend_time(action);
    }
}

void nothing(const Frame&) {}

constexpr ActionStep steps[] = {
    {0xB1BD5, ActionState::bobbing_start, start},
    {0xB1D58, ActionState::bobbing_roaming, roam},
    {0xB1FC1, ActionState::bobbing_facing_hero, face_hero},
    {0xB2088, ActionState::bobbing_chase_start, start_chase},
    {0xB210A, ActionState::bobbing_chasing, chase},
    {0xB2320, ActionState::turning, turn},
    {0xB23C7, ActionState::bobbing_lunge_start, end_lunge},
    {0xB23FF, ActionState::bobbing_returning, return_to_grid},
    {0xB245E, ActionState::bobbing_hurry_start, start_hurrying},
    {0xB250C, ActionState::bobbing_hurrying, hurry},
    {0xB25D1, {}, nothing},  // all others
};

// Counts from `base_height`, not from the present height, so the floating cannot drift away. With
// a base of 100, a random number 0.25 above the middle gives 115.
void draw_target_height(BobbingChaserData& data) {
    constexpr Ptr<const f64> middle{0x204FA0};
    constexpr Number range{0x1FAC54, 60};
    data.target_height = static_cast<f32>(data.base_height + (random_f32() - *middle) * range);
}

void move_up_or_down(ActionRecord& action) {
    constexpr Number floating_step{0x2037E0, 0.6}, rising_step{0x204FAC, 2.5};
    BobbingChaserData& data = action.data<BobbingChaserData>();
    f32& height = action.position.y;
    if (data.height_mode == BobbingChaserData::rising_back) {
        if (data.base_height > height) {
            height = static_cast<f32>(height + rising_step);
            if (!(height > data.base_height)) {
                return;
            }
            // The step of 2.5 can overshoot: from 99 with a base of 100 it reaches 101.5, and is
            // set back to 100 before the floating begins.
            height = data.base_height;
            data.height_mode = BobbingChaserData::floating;
        }
        draw_target_height(data);
    } else if (data.height_mode == BobbingChaserData::floating) {
        const f64 target = data.target_height, step = floating_step;
        // Stops at the target instead of passing it: from 100 toward 100.5, a step of 0.6 gives
        // 100.5. The comparison below relies on this to match exactly.
        height = static_cast<f32>(height > target ? std::max(height - step, target) : std::min(height + step, target));
        if (height == data.target_height) {
            draw_target_height(data);
        }
    }
}

}  // namespace

GUEST_FUNCTION(sub_000B1B20, bobbing_chaser_update);
void bobbing_chaser_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Ptr<const u32> places{0xB2794};
    constexpr Array<const u8, 30> places_of_states{0xB27C0};
    const Frame frame{character, action, hero_awareness_flags(character, action->awareness, action->lunge_range),
                      actor_foot(*hero_actor)};
    data_of(frame).running_time += *frame_duration;
    // As an unsigned number, a state that lies before `bobbing_facing_hero` becomes a huge index
    // instead of a negative one.
    const u32 state = static_cast<u32>(action->state - ActionState::bobbing_facing_hero);
    if (const ActionStep* const step = find_case(steps, places, places_of_states, state)) {
        step->take(frame);
    }
    // The height is the character's own, so the ground is not asked. `move_up_or_down` runs later,
    // so its change shows at the next placing, while the others on the grid learn it at once.
    action_place(character, *action, ActionGround::none);
    if (character->message.is_pending) {
        hit_reaction_handle(character, action);
    }
    move_up_or_down(*action);
    action_tell_position(*action);
}

}  // namespace title
