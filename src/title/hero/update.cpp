// The hero's frame.
#include "title/hero/update.h"

#include <algorithm>
#include <cmath>

#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/level_object_slots.h"
#include "title/camera/camera_shake.h"
#include "title/camera/shot_camera.h"
#include "title/creatures/opponents/quake_creature.h"
#include "title/cutscenes/cutscene_episode_driver.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/screen/screen_tint.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/body_size.h"
#include "title/hero/carrying/carry.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hero/carrying/thrown_object.h"
#include "title/hero/climbing/hang_placement.h"
#include "title/hero/climbing/vertical_ride.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/hold.h"
#include "title/hero/hurt/health.h"
#include "title/hero/states.h"
#include "title/hero/swing_nodes.h"
#include "title/hero/touching/contact_registry.h"
#include "title/hero/touching/notice.h"
#include "title/hero/touching/pickup.h"
#include "title/hero/touching/usable_places.h"
#include "title/hero/walking/edge_probe.h"
#include "title/hero/walking/placement.h"
#include "title/hud/bean_counter.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/level_files/level_object_loader.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/menus/pause_menu.h"
#include "title/models/animation/anim_play_record.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/progress/spell_button_content.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/script/script_context.h"
#include "title/spells/spell_cast.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;
using Controller = Ptr<HeroController>;

/// How his last frame has left him.
struct {
    // Read through busy_state, so while he is held this is the kept state and not held itself.
    HeroState state;
    // World position at the end of the frame, after his own move, so that the next frame can
    // measure how far he has been moved in between.
    Vec3 place;
} last_frame;

HeroState& busy_state(HeroController& controller);
void stay_where_he_is_put(Hero hero, HeroController& controller);
void run_frame(Hero hero, Controller controller);
void run_services(Hero hero, Controller controller);
void hold_when_possible(const HeroController& controller);
void stay_held(Hero hero, Controller controller);
void clear_offers(HeroController& controller);
void take_offers(HeroController& controller);

}  // namespace

void hero_update_unhooked(Ptr<ActorRecord> hero) {
    const Ptr<HeroController> controller = hero->controller.as<HeroController>();
    if (controller) {
        // Must come before run_frame, since it compares his place with the one that the previous
        // frame left in last_frame.
        stay_where_he_is_put(hero, *controller);
        run_frame(hero, controller);
        last_frame = {busy_state(*controller), scene_frame_world(hero->frame).translation()};
    }
}

namespace {

/// What he is doing, or will go on with when he is no longer held.
HeroState& busy_state(HeroController& controller) {
    // Returns a reference, so a caller that assigns to it while he is held changes the state he
    // goes on with later and leaves the hold itself alone.
    return controller.state == HeroState::held ? kept_controller->state : controller.state;
}

/// Scripts and cutscenes can put him anywhere, whatever he does. What leads him from a place that it remembers, or
/// fixes him there, would take him back.
void stay_where_he_is_put(Hero hero, HeroController& controller) {
    constexpr f32 farthest_step = 200;  // that he or what he stands on makes between two frames
    // The value directly before each of these in HeroState counts as well, through state + 1
    // below. The test therefore relies on each start state standing just before its running state
    // in the enumeration.
    constexpr HeroState bound_states[] = {HeroState::mounting, HeroState::pushing,        HeroState::crossing,
                                          HeroState::hanging,  HeroState::at_wall,        HeroState::dodging,
                                          HeroState::hit,      HeroState::sliding_object, HeroState::riding};
    HeroState& state = busy_state(controller);
    const bool goes_on = state == last_frame.state;
    // Only a jump within an unchanged state matters. A shift of 150 units passes as his own
    // movement, one of 250 goes on to the reset; a state that was changed between the frames is
    // left as it is.
    if (!goes_on || distance(scene_frame_world(hero->frame).translation(), last_frame.place) <= farthest_step) {
        return;
    }
    // What he stood on is dropped after any such jump, even when his state is not one of the bound
    // ones.
    hero_support_forget();
    const auto is_begun_or_asked_for = [&](HeroState each) { return state == each || state + 1 == each; };
    if (std::ranges::any_of(bound_states, is_begun_or_asked_for)) {
        state = HeroState::start_on_foot;
    }
}

void run_frame(Hero hero, Controller controller) {
    // Comes first because a hit taken in here can set start_hit, which the test for looking around
    // needs to see.
    run_services(hero, controller);
    // While the player looks around, he only gets a placement step. A hit that has just begun lets
    // the rest of the frame run, so that its state routine is reached.
    if (*camera_mode == CameraMode::look_around) {
        hero_placement_step(hero, controller);
        if (controller->state != HeroState::start_hit) {
            return;
        }
    }
    hero_places_update(hero, controller);
    thrown_object_update(hero, controller->thrown);
    // Copied now because clear_offers, further down, forgets the support before the idling routine
    // runs.
    if (controller->state == HeroState::start_idling) {
        controller->idle_support_matrix = *hero_support_world;
        controller->idle_support = *hero_support;
    }
    // Tested before the check for held, so that a hold begun here can already apply in this frame.
    hold_when_possible(*controller);
    if (controller->state == HeroState::held) {
        stay_held(hero, controller);
        return;
    }
    // Offers last for one frame: they are cleared here, found again by the state routine and used
    // by take_offers. A held hero returns above, so his are neither cleared nor taken.
    clear_offers(*controller);
    hero_body_size_update(hero, controller);
    *hero_is_audible = true;
    // An offer is taken only if both calls return false; the second is not made when the first
    // returns true. A state chosen by take_offers first runs in the next frame, as this frame's
    // routine is already over.
    if (!hero_state_run(hero, controller) && !hero_has_spent_item(*controller)) {
        take_offers(*controller);
    }
}

/// For a moment after a menu has closed, its button does nothing in the game.
void ignore_action_button() {
    *action_is_taken = false;
    // The frame in which the time runs out is still blanked: with 0.01 s left and a frame of 0.02
    // s the timer goes to -0.01 and the input is cleared once more.
    if (*icon_pause_time > 0) {
        *icon_pause_time -= *frame_duration;
        // Both have to be cleared, because take_offers counts the button as down if either is set.
        pad_control(action_control).value = 0;
        pad_control(action_control).press = 0;
    }
}

// Copies the fills into the saved progress in each frame. A null pointer leaves the saved value
// alone, and the cast drops any fraction, so 1.9 is kept as 1.
void keep_vessels(const HeroController& controller) {
    if (controller.second_vessel_fill) {
        player_progress->second_vessel_fill = static_cast<u8>(*controller.second_vessel_fill);
    }
    if (controller.first_vessel_fill) {
        player_progress->first_vessel_fill = static_cast<u8>(*controller.first_vessel_fill);
    }
}

/// In one level the hero rides on what he has stepped onto, and a script runs meanwhile.
void start_ride(HeroController& controller) {
    constexpr f32 delay = 0.5f;
    const Ptr<NamedObject> support = *hero_support_object;
    // Without the null test, no support and no trigger would count as a match. The support is the
    // one left by the previous frame, since clear_offers has not run yet. Clearing the trigger
    // below keeps the ride from starting again in the next frame.
    if (!support || *current_level != Level::light_lesson || *ferry_trigger != support) {
        return;
    }
    *ferry_trigger = nullptr;
    script_context_start(*root_object, named_object_find_script(*root_object, Text{0x2061B8, "ride"}));
    controller.state = HeroState::start_attached;
    // The whole request is replaced, so the point that it already holds is passed back in to
    // survive.
    controller.attach_request = {false, support->frame, controller.attach_request.point, delay};
}

constexpr Ptr<f32> hero_jolt_angle{0x33E0D4};  // random, radians; drawn when a quake begins to jolt the hero

/// A quake throws him to and fro.
void jolt() {
    constexpr f32 strength = 5;
    // Both conditions must hold, and the shake must end later than the present time. Only the flag
    // is reset here; hero_jolt keeps its last value, so it counts only while the flag is set.
    if (!*quake_is_on || !(*shake_end > *game_clock)) {
        *hero_is_jolted = false;
        return;
    }
    // The angle is drawn once and then stays the same until the jolting stops, unlike the jolt
    // vector, which is new in each frame.
    if (!*hero_is_jolted) {
        *hero_jolt_angle = static_cast<f32>(random_f32() * full_turn);
        *hero_is_jolted = true;
    }
    // Taking away a half lets each component point either way. The vector is flat and normalised,
    // so its length comes from the separate random factor alone.
    const f64 x = random_f32() - 0.5, z = random_f32() - 0.5;
    *hero_jolt = normalised(Vec3{x, 0, z}) * static_cast<f32>(random_f32() * strength);
}

/// Drinks from the first vessel before the drain has taken all of his health.
void drink_against_drain(HeroController& controller) {
    constexpr Number tolerance{0x1FAC38, 0.1};
    constexpr f32 empty = 1, full = 2;
    const bool is_free = controller.state == HeroState::aiming || controller.state == HeroState::on_foot;
    // The pointer is tested before it is read. Full means within 0.1 of 2: a fill of 1.95 is
    // enough, 1.85 is not.
    if (!is_free || *current_level != Level::staged_encounter || !controller.first_vessel_fill ||
        !(std::fabs(*controller.first_vessel_fill - full) < tolerance)) {
        return;
    }
    // The full vessel is exchanged for the plain one, and its fill is set to match.
    item_use_up(Item::full_first_vessel);
    item_award_unhooked(Item::first_vessel);
    *controller.first_vessel_fill = empty;
    // The full vessel may lie on several of the three buttons, so all are looked at and each one
    // that holds it is cleared.
    for (u32 button = 0; button < 3; ++button) {
        if (player_progress->spell_buttons[button] == Item::full_first_vessel) {
            spell_button_clear(button);
        }
    }
    *drain_time = 1;
    // The drink replaces his present state, which is why it is allowed only while he is aiming or
    // on foot.
    controller.state = HeroState::start_using_item;
    controller.used_item = Item::full_first_vessel;
}

void drain_health(HeroController& controller) {
    constexpr Number health_drain{0x2061B4, -0.02};  // change of the hero's health in a second while drain_time runs
    *drain_time -= *frame_duration;
    // The resting value of -1 lies below this limit and ends here. A timer that has just run out,
    // say from 0.01 to -0.02, still passes, so the end below is reached once.
    if (!(*drain_time > -0.5f)) {
        return;
    }
    // Comes before the test for the end: a drink sets the timer back to 1, and the drain then goes
    // on for another second.
    drink_against_drain(controller);
    // Scaled by the frame's length, so a full second costs 0.02 whatever the frame rate.
    hero_health_change(static_cast<f32>(*frame_duration * health_drain));
    if (*drain_time < 0) {
        screen_tint_stop();
        *drain_time = -1;
    }
}

/// With his back to a wall, a hit may throw the hero off the ground before it: he then hangs from its edge.
void fall_over_edge(Hero hero, HeroController& controller) {
    constexpr f32 clearance = 25, reach = 20, height = 20;
    const Mat4 world = scene_frame_world(hero->frame);
    Mat4 feet = world;
    // Keeps his heading and only moves the origin down by half his height, for the probe to start
    // from.
    feet.translation() = actor_position(hero) - Vec3{0, hero->volume.half_extents.y, 0};
    LedgeEdge edge{};
    // take_hit runs before gather_colliders, so the probe does not yet see the colliders gathered
    // in this frame.
    const bool is_found =
        hero_edge_probe_find(feet, hero->volume.half_extents, controller.colliders, clearance, reach, height, edge);
    controller.wall_placement.placement = world;
    LedgeHang hang{};
    // The hang test is made only with an edge that was found. If either fails, his state stays
    // at_wall and only the wall placement has been changed.
    if (is_found && hero_hang_placement_test(hero, Ptr<HeroController>::of(controller), edge, world, hang, true)) {
        controller.ledge_hang = hang;
        controller.ledge_hang.can_shift_to_wall = true;
        controller.state = HeroState::start_hanging;
    }
}

/// Somebody has hit the hero. Where he cannot reel, he only loses health and is safe for a while.
void take_hit(Hero hero, Controller controller) {
    constexpr f32 safe_time = 2;  // seconds
    if (!hero->message.is_pending) {
        return;
    }
    // Ends the spell for both kinds of hit, before the state is looked at.
    spell_cast_end(hero, controller);
    // In these states he reels. No health is taken and no safe time is started here; only the
    // state is changed.
    switch (controller->state) {
        case HeroState::start_on_foot:
        case HeroState::on_foot:
        case HeroState::aiming:
        case HeroState::releasing_spell:
        case HeroState::idling:
            controller->state = HeroState::start_hit;
            break;
        default:
            // The change is added to his health, so the damage is passed as a negative number.
            hero_health_change(-hero->message.damage);
            // The scratch space is read as a HeroCarryState, which is only valid in this state, so
            // the test has to come first.
            if (controller->state == HeroState::carrying) {
                controller->scratch<HeroCarryState>().hold_time = 0;
            }
            actor_hold_start(hero->message, safe_time, 1, 0);
            if (controller->state == HeroState::at_wall) {
                fall_over_edge(hero, *controller);
            }
    }
    // Cleared last, because the damage and the hold above still read the message. While it stayed
    // set, the same hit would count again in the next frame.
    hero->message.is_pending = false;
}

void gather_colliders(Hero hero, HeroController& controller) {
    // With a half height of 30 units, for example, obstacles are gathered with a reach of 120.
    constexpr f32 reach = 4;  // half heights of his body
    collider_gather(scene_frame_world(hero->frame).translation(), hero->volume.half_extents.y * reach,
                    controller.colliders, hero);
}

/// What runs in each frame, whatever the hero does.
void run_services(Hero hero, Controller controller) {
    // Goes first, so that the services after it already find the button blanked.
    ignore_action_button();
    keep_vessels(*controller);
    // Neither notice call is made while a shot camera or a cutscene runs.
    if (!shot_camera_is_running() && !*cutscene_is_running) {
        hero_notice_outlast_speech(*controller);
        hero_notice_update(controller);
    }
    start_ride(*controller);
    thrown_object_timer_step();
    follower_slot_update();
    jolt();
    hero_swing_nodes_update(hero, controller);
    drain_health(*controller);
    hero_contact_registry_update(hero, controller);
    if (controller->state != HeroState::start_flying && controller->state != HeroState::flying) {
        hero_animations_update();
    }
    spell_cast_update(hero, controller);
    // Follows the spell update, so a hit can end a cast that was still carried on in this frame;
    // the call after it gets the state that the hit has chosen.
    take_hit(hero, controller);
    hero_vertical_travel_cancel_transfer(controller->state);
    // Comes last among the services and uses the place where he stands before his state moves him.
    gather_colliders(hero, *controller);
}

void hold_when_possible(const HeroController& controller) {
    constexpr f64 rate = 24;
    // The request is not cleared here. One that arrives while he is unlocking or releasing a spell
    // is tested again in the next frame and takes effect once that state is over.
    if (*hold_is_requested && controller.state != HeroState::unlocking &&
        controller.state != HeroState::releasing_spell) {
        hero_play_at(HeroModel::standing, PlayMode::loop, rate);
        hero_hold_start();
    }
}

/// A script or a camera shot needs the hero still.
void stay_held(Hero hero, Controller controller) {
    constexpr u8 keeps_casting = 1;
    const bool shows_kept_model = hero->models.last_played == *kept_model && !(hero->flags & NamedObject::switched_off);
    // A cast goes on during the hold if the kept model is still the last one played and he is not
    // switched off, or if its flag says so.
    if (!shows_kept_model && !(controller->cast_flags & keeps_casting)) {
        spell_cast_end(hero, controller);
    }
    // No state routine runs during a hold, so this step is made here.
    hero_placement_step(hero, controller, false);
}

// Only the flags are reset; the other fields keep their old contents, so an offer may be read only
// after its flag has been set again.
void clear_offers(HeroController& controller) {
    hero_support_forget();
    controller.ledge_target.is_found = false;
    controller.push_offer.is_found = false;
    controller.wall_placement.is_found = false;
    controller.carry_offer.is_found = false;
    controller.travel_offer.is_allowed = false;
    controller.held_object_offer.is_found = false;
    controller.door_request.is_offered = false;
    controller.card_offer.is_found = false;
    controller.slide_offer.is_found = false;
    controller.search_offer.is_found = false;
    controller.reward_offer.is_found = false;
    controller.has_lift_offer = false;
}

/// Some objects open only for ten beans.
void open_card_object(HeroController& controller) {
    constexpr Number counter_time{0x2017E8, 4};

    const Ptr<NamedObject> object = controller.card_offer.object;
    const auto run = [&](Ptr<char> script) { script_context_start(object, named_object_find_script(object, script)); };
    // Objects of any other class cost nothing and go straight to the taking.
    if (object->class_number != ObjectClass::paid_card_place) {
        controller.state = HeroState::start_taking_card;
    } else if (player_progress->bean_count < card_place_price) {
        // His state and his beans stay as they are, and only the object's script answers. A count
        // equal to the price is enough and leaves 0.
        run(Text{0x206160, "too few"});
    } else {
        // The count cannot fall below zero, as the branch above has caught smaller ones. The
        // counter is refreshed only after this.
        player_progress->bean_count -= card_place_price;
        controller.state = HeroState::start_taking_card;
        run(Text{0x206170, "paid"});
        bean_counter_refresh();
        *bean_counter_time = counter_time;
    }
}

/// Shows an action to the player while it is possible, and tells whether he wants it.
bool offer(ContextAction action, bool is_possible, bool is_wanted) {
    // The action is shown whenever it is possible, pressed or not, and withdrawn as soon as it is
    // not, so this has to be called in both cases.
    if (is_possible) {
        hero_offer_action(action);
    } else {
        context_action_withdraw(action);
    }
    return is_possible && is_wanted;
}

/// The states have found out what the hero could do here: some of it happens by itself, most waits for the button.
void take_offers(HeroController& controller) {
    const InputControl& button = pad_control(action_control);
    // is_pressed is the press itself; is_down also holds while the button is kept down. Searching
    // asks for the press, the other actions accept a button already down.
    const bool is_pressed = button.press, is_down = is_pressed || button.value != 0;

    // Without a guarded room this is false. It blocks only the ledge; the other offers still
    // stand.
    const bool is_guarded = *guarded_room && *current_room == *guarded_room;
    // Needs no button and comes first: a ledge in reach wins over everything below.
    if (controller.ledge_target.is_found && !is_guarded) {
        controller.state = HeroState::start_mounting;
        return;
    }
    if (offer(ContextAction::push, controller.push_offer.is_found, is_down)) {
        controller.state = HeroState::start_pushing;
        return;
    }
    // There is no return from here on, so a later choice overwrites an earlier one: with wall and
    // ride both possible and the button down, he ends in start_riding.
    if (controller.wall_placement.is_found && (controller.wall_is_pressed || is_down)) {
        controller.state = HeroState::start_at_wall;
    }
    if (offer(ContextAction::ride, controller.travel_offer.is_allowed, is_down)) {
        controller.state = HeroState::start_riding;
    }
    const bool can_take = controller.held_object_offer.is_found, can_search = controller.search_offer.is_found;
    const bool can_open = controller.card_offer.is_found;
    // Three offers share one action. If several are found at once, the last one that sets the
    // state wins, so searching replaces taking. Opening with too few beans sets none and leaves
    // the earlier choice.
    if (offer(ContextAction::search, can_take || can_search || can_open, is_pressed)) {
        if (can_take) {
            controller.state = HeroState::start_taking_object;
        }
        if (can_search) {
            controller.state = HeroState::start_searching;
        }
        if (can_open) {
            open_card_object(controller);
        }
    }
    // Stands last, so a wanted reward replaces whatever was chosen since the wall.
    if (offer(ContextAction::reward, controller.reward_offer.is_found, is_down)) {
        controller.state = HeroState::start_reward;
    }
}

}  // namespace

}  // namespace title
