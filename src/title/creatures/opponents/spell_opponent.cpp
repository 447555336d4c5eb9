// The opponent who moves between his spots, swaps two objects whenever he is hit, and casts spells at the hero.
#include "title/creatures/opponents/spell_opponent.h"

#include <limits>

#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/actor_transform.h"
#include "title/actors/hero_bearing.h"
#include "title/effects/commanded_effect.h"
#include "title/hud/timed_icon.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/curve_follower.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_movement.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/spells/bolt_slots.h"
#include "title/spells/cutting_spell_effect.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/launched_spells.h"
#include "title/spells/spell_cast_request.h"
#include "title/spells/unlock_spell_effect.h"
#include "title/system/case_table.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/log_once.h"

namespace title {

using Control = OpponentControl;

// The models and the walker are reached through the control block, so they are let go before it is
// freed. A second call finds no controller and merely clears the global pointer again.
GUEST_FUNCTION(sub_0009DC00, spell_opponent_release);
void spell_opponent_release(Ptr<ActorRecord> actor) {
    if (const auto control = actor->controller.as<Control>()) {
        for (const Ptr<MultiPartModel> model : control->models) {
            multi_part_model_release(model);
        }
        walker_table_remove(*level_walkers, control->walker);
        heap_free(control);
        actor->controller = nullptr;
    }
    *spell_opponent = nullptr;
}

namespace {

constexpr f32 blend = 0.2f;  // seconds

void play(Ptr<MultiPartModel> model, PlayMode mode, f32 rate) {
    multi_part_model_play_whole(model, mode, rate, blend);
}

// A null object is ignored, so callers can pass an optional effect or the result of a search for a
// part without a check of their own.
void command(Ptr<NamedObject> object, EffectCommand command) {
    if (object) {
        effect_object_command(object->frame.as<EffectObject>(), command, 1);
    }
}

void sound(Ptr<ActorRecord> actor, Ptr<char> suffix) {
    // An actor without a part of this suffix stays silent.
    if (const Ptr<NamedObject> part = named_object_find_part(actor, suffix)) {
        object_sound_attach(part.as<ObjectSound>());
    }
}

}  // namespace

// Runs the exchange of the two objects. Besides real hits, the swap animations call it at their
// swap frame, so each exchange raises the round and queues work for handle_hits.
GUEST_FUNCTION(sub_0009DCC0, spell_opponent_count_hit);
void spell_opponent_count_hit(Ptr<ActorRecord>, Control& control) {
    // In round 0 nothing is changed, neither the objects nor the count of pending hits.
    if (*opponent_round == 0) {
        log_once("[OPPONENTS] a hit does not count: the fight with the spell opponent has not begun");
        return;
    }
    ++*opponent_round;
    timed_icon->pinned = true;

    // current_object counts from 1, the array from 0. With current_object at 1, index 1 is brought
    // in and current_object becomes 2; the next call picks index 0 and sets it back to 1.
    const int swapped = control.current_object == 2 ? 0 : 1;
    if (const Ptr<NamedObject> object = control.alternating_objects[swapped]) {
        named_object_switch_on(object);
        named_object_hide(object);
        command(named_object_find_part(object, Text{0x206454, "_swap"}), EffectCommand::start);
    }
    control.object_counts[swapped] = 0;
    control.current_object = static_cast<u8>(swapped + 1);
    // handle_hits works off this count. While has_hits is set, the update calls it in place of the
    // idle timer.
    ++control.pending_hits;
    control.has_hits = true;
}

// The first hidden object in array order wins; empty entries are skipped, and null means that none
// is hidden.
GUEST_FUNCTION(sub_0009DDB0, spell_opponent_find_hidden_child);
Ptr<ActorRecord> spell_opponent_find_hidden_child(Ptr<Control> control) {
    for (const Ptr<NamedObject> object : control->hiding_objects) {
        if (object && object->frame->is(SceneFrame::hidden)) {
            return object.as<ActorRecord>();
        }
    }
    return nullptr;
}

// Looks up the model played last and lets its table row judge the current frame. A model without a
// row gives false, which move takes to mean that he stands still.
GUEST_FUNCTION(sub_0009DE00, spell_opponent_animation_test);
bool spell_opponent_animation_test(Ptr<ActorRecord> actor, u32 value) {
    for (const OpponentAnimationTest& entry : opponent_animation_tests) {
        if (entry.model == actor->models.last_played) {
            return entry.test(static_cast<f32>(actor_animation_frame(actor)), value);
        }
    }
    return false;
}

// Leads him back onto the walking grid along a curve that begins at his present position and
// facing. return_to_grid follows the curve in later frames. find_way falls back on this when it
// gets no path.
GUEST_FUNCTION(sub_0009DE50, spell_opponent_start_move);
void spell_opponent_start_move(Ptr<ActorRecord> actor, Ptr<Control> control) {
    Vec3 direction = scene_frame_world(actor->frame).axis(2);
    curve_follower_start_to_grid(control->grid, control->curve, control->position, direction, control->speed, 0,
                                 control->turn_radius, 0);
    play(control->models[Control::walk], PlayMode::loop, control->speed);
    control->state = Control::returning;
}

GUEST_FUNCTION(sub_0009DED0, spell_opponent_target_distance);
f64 spell_opponent_target_distance(Ptr<Control> control) {
    // This is a reference, so dropping the target clears it in the control block too. find_way
    // relies on that: it measures first and reads move_target afterwards.
    Ptr<NamedObject>& target = control->move_target;
    if (target && (target == *hero_actor || target->frame->is(SceneFrame::hidden))) {
        target = nullptr;
    }
    // Without a target the distance is the largest f32, so the arrival tests cannot succeed
    // through it.
    return target ? distance(control->position, scene_frame_world(target->frame).translation())
                  : std::numeric_limits<f32>::max();
}

/// Sends the selected spell off from a hand.
static void launch(Ptr<SceneFrame> hand) {
    // The slot and launch functions share one argument list; the cutting spell takes a shorter one
    // and is called directly. For a spell not listed below, nothing leaves the hand.
    const auto launch_with = [&](const auto& function) { function(hand, nullptr, 0, 1, nullptr, 0, 1); };
    switch (*current_spell) {
        case Spell::knock_back:
            return launch_with(knock_back_slot_launch);
        case Spell::cutting:
            return cutting_spell_effect_cast(hand, nullptr);
        case Spell::bounce:
            return launch_with(launched_spell_launch);
        case Spell::fire:
            return launch_with(fire_slot_launch);
        case Spell::unlock:
            return launch_with(unlock_spell_effect_launch);
        default:
            return;
    }
}

constexpr Ptr<const u32> cast_start_entries{0x9E078};  // 4: code address for each cast step

GUEST_FUNCTION(sub_0009DF40, spell_opponent_cast);
void spell_opponent_cast(Ptr<ActorRecord> actor, Control& control) {
    // The entries are indices into cast_starts. If no entry is found for the cast step, the
    // function returns before it touches the aim or the focus.
    constexpr int hands[] = {1, 0, 0, 0};       // the first case, and any other
    constexpr Number aim_height{0x205010, 25};  // above the hero's feet
    const int* const hand = find_ranked(hands, cast_start_entries, static_cast<u32>(control.cast_step));
    if (!hand) {
        return;
    }
    *aim_point = hero_position();
    aim_point->y = static_cast<f32>(aim_point->y + aim_height);

    // The hero becomes the focus just for the launch, and the earlier focus is put back
    // afterwards. The launch must therefore stay between the two assignments.
    const Ptr<NamedObject> focus = *focus_object;
    *focus_object = *hero_actor;
    effect_spawn_set_aiming_entity(actor);
    launch(control.cast_starts[*hand]);
    *focus_object = focus;
    *aim_point_owner = nullptr;
}

namespace {

/// What follows a step: the next row of the table at once, or the placement of the opponent, or neither.
enum class Then { next_step, placement, nothing };

// One row of the state table: take does the work of one frame for its state and tells by its
// result how the update goes on.
struct Step {
    u32 place;
    Control::State state;
    Then (*take)(Ptr<ActorRecord> actor, Control& control);
};

Then start(Ptr<ActorRecord>, Control& control) {
    // Unlike play, this passes a blend time of 0, so the animation begins without a transition.
    multi_part_model_play_whole(control.models[Control::start], PlayMode::once, 30, 0);
    control.state = Control::starting;
    return Then::next_step;
}

// Holds him in place until the start animation ends, then lets start_idling run in the same frame.
Then wait_for_start(Ptr<ActorRecord> actor, Control&) {
    return actor_is_animated(actor) ? Then::placement : Then::next_step;
}

// Clearing opponent_idle_is_over is what lets run_idle_timer count again; once the timer has
// fired, it stays blocked until he comes through here.
Then start_idling(Ptr<ActorRecord>, Control& control) {
    play(control.models[Control::idle], PlayMode::loop, 24);
    control.state = Control::idling;
    *opponent_idle_is_over = false;
    control.idle_action_step = 0;
    return Then::next_step;
}

constexpr Ptr<b8> opponent_effect_is_on{0x2180E0};  // the effect of the idle action has been started

Then idle(Ptr<ActorRecord> actor, Control& control) {
    constexpr Number effect_frame{0x205010, 25};
    const Ptr<Control> self = Ptr<Control>::of(control);
    // A hidden idle object means that the idle action may begin. Showing it closes this branch, so
    // the animation is not started anew in each frame; start_swap hides the object again.
    if (control.idle_object && control.idle_object->frame->is(SceneFrame::hidden)) {
        if (spell_opponent_wants_idle_action(self)) {
            spell_opponent_run_idle_action(self);
        } else {
            control.idle_action_step = 0;
            if (*opponent_round != 0) {
                named_object_show(control.idle_object);
                play(control.models[Control::idle_action], PlayMode::once, 30);
            }
        }
    }
    const bool acts = actor->models.last_played == control.models[Control::idle_action];
    // The flag keeps the effect from being started again in the later frames of the animation. It
    // stays set until start_swap stops the effect.
    if (acts && !*opponent_effect_is_on && actor_animation_frame(actor) > effect_frame) {
        command(control.effect, EffectCommand::start);
        *opponent_effect_is_on = true;
    }
    // When the idle action has played out, he falls back into the idle loop.
    if (!actor_is_animated(actor)) {
        play(control.models[Control::idle], PlayMode::loop, 30);
    }
    return Then::placement;
}

constexpr Ptr<b8> opponent_first_sound_played{0x33E26F};

// Ends whatever idling had begun, its object and its effect, and clears both flags: one so that
// the effect can start at the next idle action, the other so that swap can play its middle sound.
Then start_swap(Ptr<ActorRecord> actor, Control& control) {
    sound(actor, Text{0x2065E4, "_begin"});
    play(control.models[Control::swap], PlayMode::once, 24);
    control.state = Control::swapping;
    if (control.idle_object) {
        named_object_hide(control.idle_object);
    }
    command(control.effect, EffectCommand::stop);
    *opponent_effect_is_on = false;
    *opponent_first_sound_played = false;
    return Then::next_step;
}

Then swap(Ptr<ActorRecord> actor, Control& control) {
    constexpr Number second_sound_frame{0x206384, 24};
    const f64 frame = actor_animation_frame(actor);
    // The frame stays above the limit for the rest of the animation, so the flag is needed to
    // sound this once per swap.
    if (frame > second_sound_frame && !*opponent_first_sound_played) {
        sound(actor, Text{0x2065D4, "_mid"});
        *opponent_first_sound_played = true;
    }
    // Until the swap frame has been passed he is just placed. Beyond it the state changes, so the
    // exchange below happens once for each animation.
    if (!(frame > opponent_swap_frame)) {
        return Then::placement;
    }
    sound(actor, Text{0x2065C4, "_end"});
    spell_opponent_count_hit(actor, control);
    control.state = Control::swapped;
    return Then::next_step;
}

// Lets the rest of the swap animation play out. The new state is taken up in the next frame,
// because placement ends the run through the table.
Then end_swap(Ptr<ActorRecord> actor, Control& control) {
    if (!actor_is_animated(actor)) {
        control.state = Control::beginning;
    }
    return Then::placement;
}

Then start_pause(Ptr<ActorRecord> actor, Control& control) {
    // An animation still under way, such as a swap cut short by arrival, is allowed to finish
    // before the pause begins.
    if (actor_is_animated(actor)) {
        return Then::placement;
    }
    play(control.models[Control::pause], PlayMode::loop, 30);
    control.state = Control::pausing;
    control.pause_time = 0;
    control.pause_length = 5;
    return Then::next_step;
}

Then pause(Ptr<ActorRecord>, Control& control) {
    control.pause_time += *frame_duration;
    // The time must exceed the length. With frames of 0.5 and a length of 5, the tenth step
    // reaches exactly 5 and still waits; the eleventh ends the pause.
    if (!(control.pause_time > control.pause_length)) {
        return Then::placement;
    }
    play(control.models[Control::end_of_pause], PlayMode::once, 24);
    control.state = Control::ending_pause;
    return Then::next_step;
}

Then end_pause(Ptr<ActorRecord> actor, Control& control) {
    if (!actor_is_animated(actor)) {
        control.state = Control::starting_to_idle;
    }
    return Then::placement;
}

/// Finds the way to his target; what follows when he does not set off.
Then find_way(Ptr<ActorRecord> actor, Control& control, bool& is_found) {
    constexpr f32 search_radius = 3000;
    // The walker is brought to his present position, and its window rebuilt, before the path
    // search that uses it.
    walker_set_window_centre(control.walker, control.position);
    walker_set_grid_position(control.walker, control.position);
    walker_rebuild_window(control.walker, 1);
    const Ptr<Control> self = Ptr<Control>::of(control);
    is_found = false;
    // Near enough already: he starts over at the beginning, and the result nothing leaves him
    // unplaced for this frame.
    if (spell_opponent_target_distance(self) < control.arrival_distance) {
        control.state = Control::beginning;
        return Then::nothing;
    }
    // If the distance check has just dropped the target, his own position serves as the goal.
    const Vec3 goal =
        control.move_target ? scene_frame_world(control.move_target->frame).translation() : control.position;
    // No path: the fallback has already set the state to returning, and is_found stays false so
    // that the caller does not overwrite it.
    if (walker_path_near_point(control.walker, goal, search_radius) != PathResult::found) {
        spell_opponent_start_move(actor, self);
        return Then::placement;
    }
    walker_motion_set_heading(control.walker, control.speed, *frame_duration, control.turn_radius,
                              std::numeric_limits<f32>::max(), nullptr);
    is_found = true;
    return Then::next_step;
}

Then start_walk(Ptr<ActorRecord> actor, Control& control) {
    bool is_found;
    const Then then = find_way(actor, control, is_found);
    // The state changes only when a path was found, since find_way has chosen another state
    // otherwise. The next row then takes the first step of the walk in this same frame.
    if (is_found) {
        control.state = Control::walking;
        play(control.models[Control::walk], PlayMode::loop, 24);
    }
    return then;
}

/// Moves him in those parts of an animation in which his feet move.
u32 move(Ptr<ActorRecord> actor, Control& control) {
    // While his feet rest, the walker is not updated and the answer is moving, so that standing
    // still is not mistaken for arrival.
    return spell_opponent_animation_test(actor, 0)
               ? walker_movement_update(control.walker, control.position, control.heading, 0)
               : u32{WalkerRecord::moving};
}

Then walk(Ptr<ActorRecord> actor, Control& control) {
    // The move comes first, because it changes the position from which the distance to the target
    // is then measured.
    const bool has_arrived = move(actor, control) == WalkerRecord::arrived;
    if (spell_opponent_target_distance(Ptr<Control>::of(control)) < control.arrival_distance || has_arrived) {
        control.state = Control::beginning;
    }
    return Then::placement;
}

Then start_swap_on_the_way(Ptr<ActorRecord> actor, Control& control) {
    bool is_found;
    const Then then = find_way(actor, control, is_found);
    if (is_found) {
        control.state = Control::swapping_on_the_way;
        // If this animation was already the last one played, it is not restarted, so its frame
        // does not jump back.
        if (actor->models.last_played != control.models[Control::swap_on_the_way]) {
            play(control.models[Control::swap_on_the_way], PlayMode::once, 24);
        }
    }
    return then;
}

Then swap_on_the_way(Ptr<ActorRecord> actor, Control& control) {
    constexpr Number swap_frame{0x205010, 25};
    control.move_result = static_cast<s32>(move(actor, control));
    // Arrival is tested before the swap frame, so a walk that ends early leads to the pause with
    // no exchange of objects.
    if (control.move_result == WalkerRecord::arrived) {
        control.state = Control::starting_pause;
        return Then::nothing;
    }
    if (actor_animation_frame(actor) > swap_frame) {
        spell_opponent_count_hit(actor, control);
        // Leaving the state at once keeps the exchange from being counted again in the next frame,
        // when start_walk looks for a new way.
        control.state = Control::starting_to_walk;
    }
    return Then::placement;
}

// While the animation runs he keeps moving, and arrival leads straight to a swap on the way. Once
// it has ended, the result of the last move decides: beginning again if he had arrived, otherwise
// the walking loop.
Then walk_on(Ptr<ActorRecord> actor, Control& control) {
    if (actor_is_animated(actor)) {
        control.move_result = static_cast<s32>(move(actor, control));
        if (control.move_result == WalkerRecord::arrived) {
            control.state = Control::starting_swap_on_the_way;
        }
    } else if (control.move_result == WalkerRecord::arrived) {
        control.state = Control::beginning;
    } else {
        play(control.models[Control::walk], PlayMode::loop, 24);
        control.state = Control::walking;
    }
    return Then::placement;
}

Then return_to_grid(Ptr<ActorRecord>, Control& control) {
    // The curve started by spell_opponent_start_move has been followed to its end.
    if (curve_follower_step(control.curve, control.position, control.heading)) {
        control.state = Control::beginning;
    }
    return Then::placement;
}

Then cast(Ptr<ActorRecord> actor, Control& control) {
    // The range check comes before cast_step is used as an index into cast_frames; outside 0 to 3
    // the animation plays with no spell.
    const bool has_spell = control.cast_step >= 0 && control.cast_step < 4;
    // The spell leaves once, in the first frame past its cast frame; the flag blocks the later
    // ones until the animation ends.
    if (has_spell && !*opponent_has_cast && actor_animation_frame(actor) > control.cast_frames[control.cast_step]) {
        spell_opponent_cast(actor, control);
        *opponent_has_cast = true;
    }
    if (!actor_is_animated(actor)) {
        *opponent_has_cast = false;
        // A walk is not simply resumed: he goes to starting_swap_on_the_way, which searches for
        // his way again. Other states are taken up as stored.
        control.state = control.state_after_cast == Control::walking ? s32{Control::starting_swap_on_the_way}
                                                                     : control.state_after_cast;
    }
    return Then::placement;
}

// The order of the rows matters: after next_step the update goes on to the row below, whatever the
// state says. Thus start_pause runs into pause and pause into end_pause. A row that can return
// next_step needs its successor directly beneath it, and the last row must not return it, as
// nothing stops the loop at the end of the array.
constexpr Step steps[] = {
    {0x9ED8A, Control::beginning, start},
    {0x9EDB0, Control::starting, wait_for_start},
    {0x9EDC7, Control::starting_to_idle, start_idling},
    {0x9EDFD, Control::idling, idle},

    {0x9EEDF, Control::starting_swap, start_swap},
    {0x9EF57, Control::swapping, swap},
    {0x9EFF3, Control::swapped, end_swap},

    {0x9F009, Control::starting_pause, start_pause},
    {0x9F063, Control::pausing, pause},
    {0x9F0B1, Control::ending_pause, end_pause},

    {0x9F0D7, Control::starting_to_walk, start_walk},
    {0x9F18D, Control::walking, walk},

    {0x9F1EC, Control::starting_swap_on_the_way, start_swap_on_the_way},
    {0x9F288, Control::swapping_on_the_way, swap_on_the_way},

    {0x9F31A, Control::walking_on, walk_on},
    {0x9F3BE, Control::returning, return_to_grid},
    {0x9F3EC, Control::casting, cast},
};

/// Only while he swaps his objects does a hit make him reel, and lose his spell.
void take_message(Ptr<ActorRecord> actor, Control& control) {
    const ActorMessage& message = actor->message;
    if (!message.is_pending) {
        return;
    }
    const Ptr<MultiPartModel> model = actor->models.last_played;
    // The test looks at the animation, not at the state, because a swap animation can still be
    // playing after the state has moved on, for example to swapped.
    const bool swaps = model == control.models[Control::swap] || model == control.models[Control::swap_on_the_way];
    const bool is_open = control.state != Control::casting && control.state != Control::pausing &&
                         control.state != Control::ending_pause;
    if (swaps && message.kind == ActorMessage::hit && is_open) {
        play(control.models[Control::hit], PlayMode::once, 24);
        // The casting state also serves the reeling: it waits for the animation to end and then
        // goes to state_after_cast.
        control.state = Control::casting;
    }
    // The message is cleared whether or not it had an effect, so a hit at the wrong moment is
    // lost, not kept for later.
    actor->message = {};
}

/// Lets him swap his objects when he has idled for long enough.
void run_idle_timer(Control& control) {
    // The timer runs in rounds 1 to 3, and after it has fired it rests until start_idling clears
    // the flag.
    if (*opponent_round < 1 || *opponent_round > 3 || *opponent_idle_is_over) {
        return;
    }
    control.idle_time += *frame_duration;
    // While he is walking on, time still adds up, but the change waits until he has left that
    // state.
    if (control.state != Control::walking_on && control.idle_time > control.idle_limit) {
        // On the way he is sent into the pause; in the remaining states he begins the swap.
        const bool walks = control.state == Control::starting_swap_on_the_way || control.state == Control::walking;
        control.state = walks ? Control::starting_pause : Control::starting_swap;
        control.idle_time = 0;
        *opponent_idle_is_over = true;
    }
}

void handle_hits(Control& control) {
    const Ptr<Control> self = Ptr<Control>::of(control);
    // The object brought in last: current_object 1 stands for index 0, and 2 for index 1.
    const int current = control.current_object == 1 ? 0 : 1;
    const auto handle = [&](int which) {
        spell_opponent_handle_hit(control.alternating_objects[which].as<ActorRecord>(), self);
    };
    switch (control.pending_hits) {
        case 0:
            // With nothing left to handle, the idle timer takes over again from zero at the next
            // update.
            control.has_hits = false;
            control.idle_time = 0;
            break;
        case 1:
            handle(current);
            break;
        case 2:
            // Two pending hits are handled in the order in which they came. With current_object at
            // 2, index 0 was brought in first and index 1 after it.
            handle(1 - current);
            handle(current);
            break;
    }
}

constexpr Ptr<b8> opponent_skips_blend{0x33E26D};  // asks to place it at once, without gliding

void place(Ptr<ActorRecord> actor, Control& control) {
    const Vec3& centre = actor->volume.centre;
    Mat4 matrix;
    actor_transform_build(matrix, {centre.x, 0, centre.z}, control.position, control.heading, &control.up);
    actor_ground_align(actor, matrix, control.position);
    scene_frame_place(actor->frame, matrix);
    // The request holds for a single placement and is then withdrawn.
    if (*opponent_skips_blend) {
        scene_frame_skip_blend(actor->frame);
        *opponent_skips_blend = false;
    }
    // His obstacle in the grid moves along with him. A negative index or a missing grid means that
    // there is none to move.
    if (control.obstacle_index >= 0 && control.grid) {
        control.grid->obstacles[control.obstacle_index].position = control.position;
    }
}

}  // namespace

constexpr Ptr<const u32> opponent_state_entries{0x9F52C};  // 17: code address for each state

// Messages and hits or the idle timer come before the state is looked up, so a state they set is
// acted on in this same frame.
GUEST_FUNCTION(sub_0009EBD0, spell_opponent_update);
void spell_opponent_update(Ptr<ActorRecord> actor) {
    const auto record = actor->controller.as<Control>();
    if (!record) {
        return;
    }
    Control& control = *record;
    take_message(actor, control);
    if (control.has_hits) {
        handle_hits(control);
    } else {
        run_idle_timer(control);
    }

    Then then = Then::placement;
    // The state picks just the first row; from there the loop moves down the table. If no row is
    // found, he is still placed, as placement is the starting value.
    for (const Step* step = find_case(steps, opponent_state_entries, static_cast<u32>(control.state)); step; ++step) {
        then = step->take(actor, control);
        if (then != Then::next_step) {
            break;
        }
    }
    // After nothing he keeps the frame placement he had, even if his position has changed.
    if (then == Then::placement) {
        place(actor, control);
    }
}

}  // namespace title
