// The table of the hero's states.
#include "title/hero/states.h"

#include <type_traits>

#include "title/actors/actor_record.h"
#include "title/actors/glance_table.h"
#include "title/camera/camera_manager.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/carrying/carry.h"
#include "title/hero/carrying/follower_throw.h"
#include "title/hero/carrying/held_object.h"
#include "title/hero/carrying/item.h"
#include "title/hero/carrying/object_lift.h"
#include "title/hero/carrying/thrown_object.h"
#include "title/hero/climbing/attachment.h"
#include "title/hero/climbing/back_to_wall.h"
#include "title/hero/climbing/ledge_hang.h"
#include "title/hero/climbing/vertical_ride.h"
#include "title/hero/controller.h"
#include "title/hero/hurt/caught.h"
#include "title/hero/hurt/hit_reaction.h"
#include "title/hero/hurt/hit_reaction_start.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hero/idle.h"
#include "title/hero/touching/grip_push.h"
#include "title/hero/touching/pickup.h"
#include "title/hero/touching/reward.h"
#include "title/hero/walking/airborne.h"
#include "title/hero/walking/animated_moves.h"
#include "title/hero/walking/dodge.h"
#include "title/hero/walking/door_passage.h"
#include "title/hero/walking/focus_stance.h"
#include "title/hero/walking/forced_move.h"
#include "title/hero/walking/launched_flight.h"
#include "title/hero/walking/locomotion.h"
#include "title/hero/walking/placement.h"
#include "title/hud/context_action.h"
#include "title/hud/quest_item_notice.h"
#include "title/input/active_pad.h"
#include "title/maths/matrix.h"
#include "title/minigames/flight_commands.h"
#include "title/minigames/flight_defaults.h"
#include "title/minigames/flight_driver.h"
#include "title/minigames/flight_session.h"
#include "title/models/animation/anim_play_record.h"
#include "title/rooms/door_link.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/music_cue.h"
#include "title/sound/music_track.h"
#include "title/spells/spell_cast_request.h"
#include "title/spells/spell_release.h"
#include "title/spells/unlock_spell.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;
using Controller = Ptr<HeroController>;

/// A routine of a state as the table has it, whether it has a C++ body or not.
template <auto& routine>
void enter(Hero hero, Controller controller) {
    routine(hero, controller);
}
template <auto& routine>
bool update(Hero hero, Controller controller) {
    routine(hero, controller);
    // False lets the rest of the hero's frame run after the routine. States that must be able to
    // end the frame need an update of their own, as update_pushing and update_door have.
    return false;
}

/// The same for a state in which the hero acts where he stands.
template <auto& routine>
bool update_standing(Hero hero, Controller controller) {
    routine(hero, controller);
    hero_placement_step(hero, controller);
    return false;
}

/// Quiet states: characters do not hear him.
template <auto& routine>
void enter_quietly(Hero hero, Controller controller) {
    routine(hero, controller);
    *hero_is_audible = false;
}
template <auto& routine>
bool update_quietly(Hero hero, Controller controller) {
    // Going through enter_quietly clears the audible flag again after the routine in each frame,
    // so a value that the routine itself has set does not last.
    enter_quietly<routine>(hero, controller);
    return false;
}

// Routines of single states, which follow below.
using Enter = void(Hero hero, Controller controller);
using Update = bool(Hero hero, Controller controller);
using Leave = void(HeroController& controller);
Enter enter_attached, enter_pushing, enter_airborne, enter_launched, enter_hit, enter_door, enter_flying,
    enter_taking_card, enter_throwing, enter_throwing_follower, enter_lifting, enter_retrieving;
Update update_on_foot, update_idling, update_attached, update_pushing, update_airborne, update_launched, update_door,
    update_flying, update_throwing, update_throwing_follower, update_lifting;
Leave leave_pushing, leave_flying, leave_carrying;

using Camera = HeroCameraGoal;

// Each row stands under the number of the running state; the number one below it is the request to
// start, which hero_state_run resolves. A row whose enter is null can't be started that way: its
// running state has to be written directly, as end_in_air does with collapsing. The first offset
// counts within the state's own record in state_data, the second within the controller, and both
// must point at a Ptr, because thing_at reads them without a type.
constexpr HeroStateRow rows[] = {
    {HeroState::on_foot, enter<hero_locomotion_enter>, update_on_foot},
    // He may hold on to nothing at all, so a request without a thing is as good.
    {HeroState::attached, enter_attached, update_attached, Camera::behind, offsetof(HeroAttachState, frame),
     HeroStateRow::no_thing, true},
    {HeroState::mounting, enter<hero_animated_move_ledge_enter>, update<hero_animated_move_ledge_update>,
     Camera::behind, offsetof(HeroMountState, frame), offsetof(HeroController, ledge_target.frame), true},
    {HeroState::forced_move, enter<hero_forced_move_enter_in_room>, update<hero_forced_move_update_in_room>},
    {HeroState::pushing, enter_pushing, update_pushing, Camera::behind, offsetof(GripMoveState, object),
     offsetof(HeroController, push_offer.object), false, leave_pushing},
    {HeroState::crossing, enter<hero_animated_move_edge_enter>, update<hero_animated_move_edge_update>, Camera::behind,
     offsetof(HeroGapJumpState, frame), offsetof(HeroController, edge_target.frame), true},
    {HeroState::airborne, enter_airborne, update_airborne},
    {HeroState::hanging, enter<hero_ledge_hang_enter>, update<hero_ledge_hang_update>, Camera::in_front,
     offsetof(HeroHangState, frame), offsetof(HeroController, ledge_hang.frame), true},
    {HeroState::at_wall, enter<hero_back_to_wall_enter>, update_quietly<hero_back_to_wall_update>, Camera::beside},
    {HeroState::aiming, enter_quietly<hero_focus_stance_enter>, update_quietly<hero_focus_stance_update>},
    {HeroState::dodging, enter<hero_dodge_enter>, update<hero_dodge_update>},
    {HeroState::releasing_spell, enter<spell_release_start>, update_standing<spell_release_update>},
    {HeroState::idling, enter<hero_idle_enter>, update_idling},
    {HeroState::hit, enter_hit, update<hero_hit_reaction_update>},
    {HeroState::queued_move, enter<hero_forced_move_enter_queued>, update<hero_forced_move_update_queued>},
    {HeroState::caught, nullptr, update_quietly<hero_caught_update>},
    {HeroState::door, enter_door, update_door},
    {HeroState::flying, enter_flying, update_flying, Camera::behind_flight, HeroStateRow::no_thing,
     HeroStateRow::no_thing, false, leave_flying},
    {HeroState::carrying, enter<hero_carry_enter>, update<hero_carry_update>, Camera::behind,
     offsetof(HeroCarryState, object), offsetof(HeroController, carry_offer.object), false, leave_carrying},
    {HeroState::riding, enter<hero_vertical_travel_enter>, update<hero_vertical_travel_update>, Camera::in_front,
     offsetof(HeroTravelState, course), offsetof(HeroController, travel_offer.course), true},
    {HeroState::taking_object, enter<hero_held_object_enter>, update<hero_held_object_update>, Camera::behind,
     offsetof(HeroHeldObjectState, source), offsetof(HeroController, held_object_offer.object)},
    {HeroState::taking_card, enter_taking_card, update<hero_pickup_card_update>, Camera::behind,
     offsetof(HeroCardState, source), offsetof(HeroController, card_offer.object)},
    {HeroState::searching, enter<hero_pickup_search_enter>, update<hero_pickup_search_update>, Camera::behind,
     offsetof(HeroSearchState, frame), offsetof(HeroController, search_offer.frame)},
    {HeroState::using_item, enter<hero_item_use_enter>, update_standing<hero_item_use_update>},
    {HeroState::sliding_object, enter<hero_animated_move_slide_enter>, update<hero_animated_move_slide_update>,
     Camera::behind, offsetof(HeroSlideState, frame), offsetof(HeroController, slide_offer.frame)},
    {HeroState::throwing, enter_throwing, update_throwing},
    {HeroState::throwing_follower, enter_throwing_follower, update_throwing_follower},
    {HeroState::unlocking, enter<hero_unlock_spell_enter>, update_standing<hero_unlock_spell_update>},
    {HeroState::reward, enter<hero_reward_enter>, update<hero_reward_update>, Camera::behind,
     offsetof(HeroRewardState, object), offsetof(HeroController, reward_offer.object)},
    {HeroState::launched, enter_launched, update_launched},
    {HeroState::collapsing, nullptr, update_standing<hero_knock_down_update_collapse>},
    {HeroState::knocked_down, nullptr, nullptr},
    {HeroState::lifting, enter_lifting, update_lifting, Camera::behind, offsetof(LiftCarryState, object),
     offsetof(HeroController, lift_offer.object)},
    {HeroState::retrieving, enter_retrieving, update<hero_item_retrieve_update>},
};

// Reads the pointer that lies offset bytes into the record, whatever it points to. The caller must
// rule out no_thing first: as an offset it is the greatest size_t and would lead far outside the
// record.
Ptr<void> thing_at(const void* record, std::size_t offset) {
    return *reinterpret_cast<const Ptr<void>*>(static_cast<const u8*>(record) + offset);
}

// Reads state_data as the record of this row's state, so the answer means something only while
// that state's record is still in there. A row that names no thing gives false, which keeps
// hero_state_run from ever giving up such a state.
bool has_thing(const HeroStateRow& row, const HeroController& controller) {
    return row.thing != HeroStateRow::no_thing && thing_at(controller.state_data, row.thing);
}

// A row without a requested thing may begin at any time. Otherwise the pointer in the controller
// must still be set: a request to hang whose ledge_hang.frame has become null is refused.
bool can_begin(const HeroStateRow& row, const HeroController& controller) {
    return row.requested_thing == HeroStateRow::no_thing || thing_at(&controller, row.requested_thing);
}

/// On the way to a thing he is between two places, and squeezed where he has to turn.
void straighten_up(Hero hero) {
    const Mat4& squeezed = scene_frame_world(hero->frame);
    // Leaving out the height of the forward axis stands him upright: a forward axis of (0.3, 0.9,
    // 0.4) becomes (0.3, 0, 0.4), and normalised it is (0.6, 0, 0.8).
    const Vec3 ahead{squeezed.axis(2).x, 0, squeezed.axis(2).z};
    // Building the placement anew from identity leaves the squeezed axes behind; only position and
    // heading are taken over.
    Mat4 place = identity;
    place.translation() = squeezed.translation();
    // When he faces straight up or down nothing is left of the forward axis, and normalising it
    // would divide by zero. He then keeps the heading of the identity matrix.
    if (length_squared(ahead) > 0) {
        place_face(place, normalised(ahead));
    }
    scene_frame_move(hero->frame, place);
}

/// A level has released what he was busy with, or was about to be.
void give_up(Hero hero, const HeroStateRow& row, HeroController& controller) {
    // Only the placement and the next state are written here. The routines of the row don't run
    // again, and the start state chosen below is taken up by the next hero_state_run.
    straighten_up(hero);
    if (row.is_off_ground) {
        controller.airborne_request = {.kind = AirborneRequest::running_jump, .strength = -1};
        controller.state = HeroState::start_airborne;  // on foot he would stay in the air
    } else {
        controller.state = HeroState::start_on_foot;
    }
}

/// How his last frame has left him. Some states begin without a thing, or never name one.
struct {
    // Null before the first run and after leave_last_state has closed the state; otherwise the row
    // whose turn it was in the last run, even if its update has asked for another state since.
    const HeroStateRow* state;
    // Tells a thing that has vanished from one that was never there. Without it, a hero attached
    // to nothing would be given up in his second frame, since his frame pointer is null from the
    // start.
    bool is_busy;  // with its thing
} last;

const HeroStateRow* find(s32 state) {
    const auto row = std::ranges::find(rows, state, [](const HeroStateRow& each) -> s32 { return each.state; });
    // Start states and unknown numbers have no row, and the null tells callers so.
    return row == std::end(rows) ? nullptr : row;
}

// Has to run before the next state's enter, because leave routines still read the old state's
// record in the scratch memory that the next state may fill. The state may have been changed by
// its own update or by other code between two frames; both show up here as a number that differs
// from the last row's.
void leave_last_state(HeroController& controller) {
    if (!last.state || controller.state == last.state->state) {
        return;
    }
    const bool needs_thing = last.state->thing != HeroStateRow::no_thing;
    // A leave routine that works on a thing is skipped once that thing is gone: a dropped object
    // that the level has released must not be touched. Flying names no thing, so leave_flying runs
    // however the flight ended.
    if (last.state->leave && (!needs_thing || (last.is_busy && has_thing(*last.state, controller)))) {
        last.state->leave(controller);
    }
    // Forgetting the row makes leave run once per stay, and keeps the busy flag of the old state
    // from being held against the next one.
    last = {};
}

}  // namespace

// First closes a state that has been left, then starts a requested one or checks that the running
// one still has its thing, then runs the update. A state's enter and its first update therefore
// happen in the same call. A number that fits no row, neither as it is nor plus one, gives false
// and changes nothing but the closing.
bool hero_state_run(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    leave_last_state(*controller);
    const HeroStateRow* row = find(controller->state);
    if (!row) {
        // Start states come directly before their running states: start_on_foot plus one finds the
        // row of on_foot.
        row = find(controller->state + 1);
        if (!row || !row->enter) {
            return false;
        }
        if (!can_begin(*row, *controller)) {
            give_up(hero, *row, *controller);
            return false;
        }
        row->enter(hero, controller);
        // Written after enter, so a state that enter has set is replaced. A start routine can't
        // send him on to another state; that has to wait for the update.
        controller->state = row->state;
    } else if (row == last.state && last.is_busy && !has_thing(*row, *controller)) {
        // Reached when the same state ran last time with a thing and its pointer has become null
        // since. The update is skipped, as it would work with what the level has released.
        give_up(hero, *row, *controller);
        return false;
    }
    const bool ends_frame = row->update && row->update(hero, controller);
    // Whether he is busy is asked after the update, because enter or update may have taken or let
    // go of the thing in this frame. The row is kept even if the update has asked for another
    // state, so that the next call can close it.
    last = {row, has_thing(*row, *controller)};
    return ends_frame;
}

bool hero_has_spent_item(const HeroController& controller) {
    // Only the start states count. Once hero_state_run has begun the use, the state has its
    // running number and this gives false.
    return controller.state == HeroState::start_throwing || controller.state == HeroState::start_throwing_follower ||
           controller.state == HeroState::start_using_item;
}

HeroCameraGoal hero_state_camera_goal(HeroState state) {
    const HeroStateRow* row = find(state);
    // Start states have no row, so until a requested state runs the answer is behind, even for
    // hanging.
    return row ? row->camera : HeroCameraGoal::behind;
}

namespace {

void end_look_around() {
    if (*camera_mode == CameraMode::look_around) {
        camera_manager_request_mode(CameraMode::follow);
    }
}

/// The hero stands at a door: the action button leads him through.
void offer_door(Controller controller) {
    if (!door_offer->is_offered) {
        context_action_withdraw(ContextAction::door);
        return;
    }
    hero_offer_action(ContextAction::door);
    // Callers run this after the state's own update, so the press replaces what that update has
    // asked for in the same frame. The exception is a throw or use whose item has already left the
    // bag.
    if (pad_control(action_control).press && !hero_has_spent_item(*controller)) {
        // The offer is stored in the controller because enter_door reads it only in the next
        // hero_state_run.
        controller->door_request = *door_offer;
        controller->state = HeroState::start_door;
    }
}

/// Whether the button would do something here that he cannot do while he idles.
bool has_offer(const HeroController& controller) {
    return controller.push_offer.is_found || controller.travel_offer.is_allowed ||
           controller.held_object_offer.is_found || controller.card_offer.is_found || controller.reward_offer.is_found;
}

bool update_on_foot(Hero hero, Controller controller) {
    constexpr auto slow_walk = HeroLocomotionState::walking_slowly;
    hero_locomotion_update(hero, controller);
    if (has_offer(*controller)) {
        // Reset after the locomotion step, so the waiting time starts over in each frame in which
        // one of these offers stands.
        controller->scratch<HeroLocomotionState>().idle_time = 0;  // he waits
    }
    // The state is read after the locomotion step, which may have asked for another one. The
    // table's mode is then switched off in the same frame instead of staying on into the next
    // state.
    const bool looks_around =
        controller->state == HeroState::on_foot && controller->scratch<HeroLocomotionState>().last_gait != slow_walk;
    if (looks_around) {
        hero_glance_update(hero, controller);
    }
    glance_table_set_mode(hero, looks_around);
    offer_door(controller);
    return false;
}

bool update_idling(Hero hero, Controller controller) {
    *hero_is_audible = false;
    hero_idle_update(hero, controller);
    hero_placement_step(hero, controller);
    offer_door(controller);
    return false;
}

/// He has caught a ledge in a jump, or on what he held on to: from now on he hangs there.
void hang_on(Hero hero, HeroController& controller, Ptr<SceneFrame> frame, const Mat4& place) {
    controller.state = HeroState::start_hanging;
    // The frame must not be null: the row of hanging asks for ledge_hang.frame, and hero_state_run
    // would otherwise give up and let him fall.
    controller.ledge_hang = {.kind = LedgeHang::hangs_already, .placement = place_on(place, frame), .frame = frame};
    hero_play(HeroModel::hanging, PlayMode::loop, 0);
    hero_put(hero, place);
}

void enter_attached(Hero hero, Controller controller) {
    spell_cast_end(hero, controller);
    hero_contact_attach_enter(hero, controller->scratch<HeroAttachState>(), controller->attach_request);
}

bool update_attached(Hero hero, Controller controller) {
    enum Result : u8 { ended = 1, hangs = 2 };
    auto& attach = controller->scratch<HeroAttachState>();
    // The step gets only the hero and this record, so what it needs from the controller is brought
    // up to date before each call.
    attach.first_hand_grip = controller->hand_grips[0];
    attach.second_hand_grip = controller->hand_grips[1];
    std::ranges::copy(controller->hand_nodes, attach.hand_nodes);
    attach.hanging_root = controller->hanging_root;

    // Any result but 1 and 2 leaves him attached for another frame.
    const u8 result = hero_contact_attach_step(hero, attach);
    if (result == ended) {
        controller->state = HeroState::start_on_foot;
    } else if (result == hangs) {
        // Copied out of the scratch record, so the matrix doesn't depend on it while hang_on
        // rewrites the controller.
        const Mat4 place = attach.hang_matrix;
        hang_on(hero, *controller, attach.hang_frame, place);
    }
    return false;
}

void enter_pushing(Hero hero, Controller controller) {
    // The object in the offer is known to be set here, since can_begin has checked it in the same
    // run. The step lengths come from the controller and not from the offer.
    GripRequest& request = controller->grip_request;
    request.placement = controller->push_offer.placement;
    request.object = controller->push_offer.object;
    request.push_step = controller->push_step;
    request.pull_step = controller->pull_step;
    hero_grip_push_enter(hero, controller->scratch<GripMoveState>(), request);
}

bool update_pushing(Hero hero, Controller controller) {
    const bool has_ended = hero_grip_push_update(hero, controller->scratch<GripMoveState>());
    if (has_ended) {
        controller->state = HeroState::start_on_foot;
    }
    // The frame in which he lets go ends here; the on-foot start follows with the next run.
    return has_ended;
}

void leave_pushing(HeroController& controller) {
    // Also reached when something else, such as a hit, has taken him out of pushing. It stops the
    // sound that the update would otherwise have had to end.
    hero_grip_push_sound(controller.scratch<GripMoveState>(), false);
}

void leave_carrying(HeroController& controller) {
    // However carrying ends, he lets go of the object, provided it still exists; leave_last_state
    // has checked that.
    hero_carry_drop(controller.scratch<HeroCarryState>());
}

/// What jump and flight need of the controller lies in their own record in each frame.
HeroAirborneState& prepare_body(HeroController& controller) {
    // Must come before each step of a jump or launched flight, since the step is given the record
    // and not the controller.
    auto& body = controller.scratch<HeroAirborneState>();
    body.colliders = controller.colliders;
    body.first_hand_grip = controller.hand_grips[0];
    body.second_hand_grip = controller.hand_grips[1];
    std::ranges::copy(controller.hand_nodes, body.hand_nodes);
    return body;
}

void enter_airborne(Hero hero, Controller controller) {
    spell_cast_end(hero, controller);
    hero_airborne_enter(hero, controller->scratch<HeroAirborneState>(), controller->airborne_request);
}

/// What comes after a jump or a flight.
void end_in_air(Hero hero, Controller controller, HeroAirborneState& body, u8 result) {
    // The step has already run as an argument of this call, so its result and the hang values in
    // body belong to the current frame.
    body.hanging_root = controller->hanging_root;
    if (result == HeroAirborneState::has_ended) {
        controller->state = HeroState::start_on_foot;
    } else if (result == HeroAirborneState::hangs) {
        const Mat4 place = body.hang_matrix;
        hang_on(hero, *controller, body.hang_frame, place);
    } else if (result == HeroAirborneState::collapses) {
        constexpr f64 rate = 24;
        hero_play_at(HeroModel::collapsing, PlayMode::once, rate);
        // The running state is set directly because collapsing has no enter. Its start number
        // would make hero_state_run return without doing anything, so the animation is started
        // here too.
        controller->state = HeroState::collapsing;
    }
}

bool update_airborne(Hero hero, Controller controller) {
    HeroAirborneState& body = prepare_body(*controller);
    end_in_air(hero, controller, body, hero_airborne_step(hero, body));
    return false;
}

void enter_launched(Hero hero, Controller controller) {
    hero_launched_flight_enter(hero, controller->scratch<LaunchFlightState>());
}

bool update_launched(Hero hero, Controller controller) {
    HeroAirborneState& body = prepare_body(*controller);
    // Two views of the same scratch memory: the step works through this one, and end_in_air reads
    // where he hangs through the other.
    LaunchFlightState& flight = controller->scratch<LaunchFlightState>();
    end_in_air(hero, controller, body, hero_launched_flight_step(hero, flight));
    return false;
}

void enter_hit(Hero hero, Controller controller) {
    end_look_around();
    hero_hit_reaction_enter(hero, controller);
}

void enter_door(Hero hero, Controller controller) {
    spell_cast_end(hero, controller);
    hero_door_passage_start(hero, controller->scratch<DoorPassage>(), controller->door_request);
}

bool update_door(Hero hero, Controller controller) {
    const bool has_passed = hero_door_passage_step(hero, controller->scratch<DoorPassage>());
    if (has_passed) {
        controller->state = HeroState::start_on_foot;
    }
    // Passing the door ends the frame, so nothing after it in this frame works with the place he
    // has just left.
    return has_passed;
}

constexpr Text flight_music{0x206198, "flight 2"};

void enter_flying(Hero hero, Controller) {
    flight_defaults_apply();
    flight_start(hero, 0);
    // While the flag is unset, the cue leads from the first track to the second after 60 to 120
    // seconds, and the flag is set. As long as it stays set, later flights begin with the second
    // track at once.
    if (*flight_music_plays) {
        music_cue_set_global(flight_music);
    } else {
        constexpr f32 shortest_time = 60, longest_time = 120;  // seconds
        music_cue_set_global(Text{0x20617C, "flight 1"}, flight_music, 1, shortest_time, longest_time);
        *flight_music_plays = 1;
    }
    end_look_around();
}

bool update_flying(Hero hero, Controller) {
    // Nothing here writes the state directly. He flies until a called routine or other code
    // changes it, and leave_flying then cleans up.
    flight_dismount_check(hero, 0);
    flight_driver_update();
    return false;
}

/// When a script has ended the flight, its music still plays, unless another one has begun.
void leave_flying(HeroController&) {
    const s32 track = music_track_find(flight_music);
    // The flight track can be in either place: second in the cue of a first flight, first when it
    // was set alone. Without the no_music test, a failed lookup could match an empty place in
    // another cue and clear that.
    if (*has_global_cue && track != no_music &&
        (global_cue->first_track == track || global_cue->second_track == track)) {
        music_cue_clear_global();
    }
    flight_silence();
}

void enter_taking_card(Hero hero, Controller controller) {
    constexpr s32 first_card = 20;
    quest_item_mark_found(first_card);
    hero_pickup_card_enter(hero, controller);
}

void enter_throwing(Hero hero, Controller controller) {
    spell_cast_end(hero, controller);
    // Set before the call, so the release routine already finds the running state. Most start
    // routines still see the start number, as hero_state_run writes the state after them.
    controller->state = HeroState::throwing;
    thrown_object_release_enter(hero, controller->thrown);
}

bool update_throwing(Hero hero, Controller controller) {
    if (thrown_object_release_step(hero, controller->thrown)) {
        controller->state = HeroState::start_on_foot;
    }
    // Runs in the last frame of the throw as well, after the step, so his placement is kept up
    // until the on-foot state takes over.
    hero_placement_step(hero, controller);
    return false;
}

void enter_throwing_follower(Hero hero, Controller controller) {
    spell_cast_end(hero, controller);
    controller->state = HeroState::throwing_follower;
    follower_throw_enter(hero, controller->follower_throw);
}

bool update_throwing_follower(Hero hero, Controller controller) {
    if (follower_throw_step(hero, controller->follower_throw)) {
        controller->state = HeroState::start_on_foot;
    }
    hero_placement_step(hero, controller);
    return false;
}

void enter_lifting(Hero hero, Controller controller) {
    hero_object_lift_enter(hero, controller->scratch<LiftCarryState>(), controller->lift_offer);
}

bool update_lifting(Hero hero, Controller controller) {
    // The step reports the end of the lift; until then his state stays as it is.
    if (hero_object_lift_step(hero, controller->scratch<LiftCarryState>())) {
        controller->state = HeroState::start_on_foot;
    }
    return false;
}

void enter_retrieving(Hero hero, Controller controller) {
    hero_item_retrieve_enter(hero, controller);
    // The update in this state's row is the plain one without a placement step, so only the frame
    // in which he starts gets one from here.
    hero_placement_step(hero, controller);
}

}  // namespace

}  // namespace title
