// Lets level scripts tune the flight, and lets the player end it himself.
#include "title/minigames/flight_commands.h"

#include <algorithm>
#include <optional>

#include "title/actors/actor_record.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/hero/controller.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_defaults.h"
#include "title/minigames/flight_driver.h"
#include "title/minigames/flight_rider.h"
#include "title/minigames/flight_score_panel.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/flight_steering.h"
#include "title/minigames/guide_chase.h"
#include "title/minigames/hoop_course.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/sound/music_cue.h"
#include "title/spells/spell_buttons.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

/// Null while there is no hero.
Ptr<HeroController> find_hero_controller() {
    // A hero without a controller gives null too, so callers need just one test.
    const Ptr<NamedObject> hero = named_object_find(hero_object_name);
    return hero ? hero.as<ActorRecord>()->controller.as<HeroController>() : nullptr;
}

}  // namespace

// Clears the flag without which flight_dismount_check ignores the button. Without a hero or
// controller nothing happens.
GUEST_FUNCTION(sub_0006C2D0, flight_dismount_forbid);
void flight_dismount_forbid(Ptr<ActorRecord> hero) {
    if (hero && hero->controller) {
        hero->controller.as<HeroController>()->flight.flags &= ~FlightRecord::may_get_off;
    }
}

GUEST_FUNCTION(sub_0006C2F0, flight_lift_hero);
void flight_lift_hero(Ptr<ActorRecord> hero) {
    constexpr Number height{0x1FAC10, 50};
    const auto controller = hero ? hero->controller.as<HeroController>() : nullptr;
    // Only a hero in the flying state is lifted; in other states his place must stay as it is.
    if (!controller || controller->state != HeroState::flying) {
        return;
    }
    // A copy of the world matrix, so the frame itself changes only through scene_frame_move.
    Mat4 place = scene_frame_world(hero->frame);
    place.translation().y += height;
    scene_frame_move(hero->frame, place);
    scene_frame_skip_blend(hero->frame);
    if (*current_level == Level::day_1) {
        flight_reset_hero(hero, controller);
        flight_rider_play_row(controller, FlightRow::hovering_start, FlightRow::hovering);
    }
}

GUEST_FUNCTION(sub_0006D320, flight_skip_list_append);
void flight_skip_list_append(s32 value) {
    // Tested before the write, so the count never passes the limit: with 127 entries the value
    // goes to index 127, and the next one is dropped.
    if (*skipped_point_count < static_cast<s32>(skipped_point_limit)) {
        skipped_points[(*skipped_point_count)++] = value;
    }
}

/// The chase divides by the width of a range. In one without width only the higher speed counts.
static void widen_range(f32& near, f32& far, f32& near_speed, f32& far_speed) {
    // Works in place on the stored values. A range from 500 to 500 with speeds 10 and 20 becomes
    // 500 to 501 with 20 at both ends; ranges of any other width stay untouched.
    if (near == far) {
        far = near + 1;
        near_speed = far_speed = std::max(near_speed, far_speed);
    }
}

GUEST_FUNCTION(sub_0006D340, flight_set_guide_ranges);
void flight_set_guide_ranges(f32 low_speed, f32 high_speed, f32 near_lead, f32 far_lead) {
    *chase_low_speed = low_speed;
    *chase_high_speed = high_speed;
    *chase_near_lead = near_lead;
    *chase_far_lead = far_lead;
    // Must follow the four writes, since it corrects what they stored. The low speed belongs to
    // the far lead, but the order of the speeds doesn't matter here: both receive the higher one.
    widen_range(*chase_near_lead, *chase_far_lead, *chase_low_speed, *chase_high_speed);
}

GUEST_FUNCTION(sub_0006D380, flight_set_swarm_speeds);
void flight_set_swarm_speeds(f32 near_speed, f32 far_speed, f32, f32 far_distance) {
    *swarm_near_speed = near_speed;
    *swarm_far_speed = far_speed;
    *swarm_far_distance = far_distance;
    // The near distance is not among the arguments. The range is therefore checked against the
    // value already stored, and a far distance equal to it gets widened.
    widen_range(*swarm_near_distance, *swarm_far_distance, *swarm_near_speed, *swarm_far_speed);
}

GUEST_FUNCTION(sub_0006DAA0, flight_set_speeds);
void flight_set_speeds(f32 base_speed, f32 streak_factor, f32 third, f32 fourth) {
    *base_flight_speed = base_speed;
    *streak_speed_gain = streak_factor;
    *flight_value_3 = third;
    *flight_value_4 = fourth;
}

/// What the image has, once a script of this level has chosen another. No flight brings it back, as it does the limit.
static std::optional<f32> usual_yaw_push;

GUEST_FUNCTION(sub_0006DAE0, flight_set_yaw_limits);
void flight_set_yaw_limits(f32 first, f32 rate_limit) {
    // Must come before the new value is written. Only the first call in a level saves: if the
    // image has 3 and scripts set 5 and then 7, 3 stays saved.
    usual_yaw_push = usual_yaw_push.value_or(*yaw_push);
    *yaw_push = first;
    *yaw_rate_limit = rate_limit;
}

// Belongs between two levels. If no script has set the yaw push, value_or writes back the present
// value and nothing changes.
void flight_commands_forget_level() {
    *flight_music_plays = 0;  // the next level's first flight has the music of a first one
    *restart_countdown = 0;   // or that flight would have an event of a course which the player has left
    *yaw_push = usual_yaw_push.value_or(*yaw_push);
    // Emptied after the value is given back, so that the next level's first flight_set_yaw_limits
    // saves afresh.
    usual_yaw_push.reset();
}

// The lower limit comes in as a positive size: 30 is stored as -30. Subtracting from 0 also keeps
// a limit of 0 at plain 0, where a minus sign would give -0.
GUEST_FUNCTION(sub_0006DB00, flight_set_pitch_limits);
void flight_set_pitch_limits(f32 first, f32 rate_limit, f32 upper, f32 lower) {
    *pitch_push = first;
    *pitch_rate_limit = rate_limit;
    *highest_pitch = upper;
    *lowest_pitch = 0 - lower;
}

// A value of 7 becomes 2 and -1 becomes 0. flight_course_show_hoop also passes this number on as
// the colour of a hoop's shells.
GUEST_FUNCTION(sub_0006DB40, flight_set_difficulty);
void flight_set_difficulty(s32 value) {
    *flight_difficulty = std::clamp(value, 0, 2);
}

GUEST_FUNCTION(sub_0006DB60, flight_set_panel_gauge);
void flight_set_panel_gauge(f32 part, f32 whole) {
    // A whole of 0 leaves the gauge as it was, which avoids the division.
    if (whole != 0) {
        // Taken off the share of the flight's time that has passed.
        constexpr Number flight_panel_time_base{0x2053D0, 0.1};
        // Comes to 1.1 minus the share: 30 of 60 gives 0.6, 60 of 60 gives 0.1, and 0 of 60 gives
        // 1.1, which is above 1.
        flight_score_panel_set_gauge(static_cast<f32>(1 - (f64{part} / whole - flight_panel_time_base)));
    }
}

// The trail pointer stays set, so a further call sends the stop command again.
GUEST_FUNCTION(sub_0006DB90, flight_trail_end);
void flight_trail_end() {
    if (*hero_trail) {
        effect_object_command((*hero_trail)->frame.as<EffectObject>(), EffectCommand::stop, 1);
    }
}

// Does not ask for the flying hero state, as flight_lift_hero does; having a controller is enough.
GUEST_FUNCTION(sub_0006DF20, flight_set_free_flight);
void flight_set_free_flight() {
    if (const Ptr<HeroController> controller = find_hero_controller()) {
        controller->flight.state = FlightRecord::flying;
        flight_rider_play_row(controller, FlightRow::flying_ahead_start, FlightRow::flying_ahead);
    }
}

GUEST_FUNCTION(sub_0006DF50, flight_gates_show);
void flight_gates_show(bool show) {
    for (const Ptr<NamedObject> gate : course_gates) {
        // Slots may be empty, and a gate may lack a frame; both are passed over.
        if (gate && gate->frame) {
            scene_frame_set_visible(gate->frame, show);
        }
    }
}

GUEST_FUNCTION(sub_0006DF90, flight_event_enable);
void flight_event_enable(Ptr<ActorRecord>, Ptr<char> name) {
    // Looked up by name alone, with no object given; an unknown name changes nothing.
    if (const Ptr<EventBinding> binding = named_object_find_binding(nullptr, name)) {
        binding->is_active = 1;
    }
}

// Needs a hero with a controller, as neither is tested. The can_get_off bit is worked out anew in
// each call, so it holds only for the latest one.
GUEST_FUNCTION(sub_00071490, flight_dismount_check);
void flight_dismount_check(Ptr<ActorRecord> hero, s32 dismount) {
    constexpr Number greatest_speed{0x1FAC38, 0.1};
    FlightRecord& flight = hero->controller.as<HeroController>()->flight;
    flight.contacts &= ~FlightRecord::can_get_off;
    // Three things must hold together: permission, nearness to the ground and a speed below 0.1.
    if (!(flight.flags & FlightRecord::may_get_off) || !(flight.contacts & FlightRecord::is_near_ground) ||
        !(flight.speed < greatest_speed)) {
        return;
    }
    flight.contacts |= FlightRecord::can_get_off;
    u32 action = 0, control = 0, slot = 0;
    // The call fills all three variables, but only the action decides: another spell's button
    // doesn't end the flight.
    if (hero_spell_button_pressed(action, control, slot) && action == Item::flight) {
        // Permission is withdrawn first, so a further press can't end the same flight twice.
        flight.flags &= ~FlightRecord::may_get_off;
        flight_end(hero, dismount);
        music_cue_clear_global();
    }
}

GUEST_FUNCTION(sub_00071550, flight_course_restart);
void flight_course_restart(s32 checkpoint) {
    constexpr s32 countdown = 400, restart_number = 100;
    constexpr Number speed{0x1FBF9C, 20};
    const Ptr<HeroController> controller = find_hero_controller();
    // Leaves before the first write, so without a hero even the course counters keep their values.
    if (!controller) {
        return;
    }
    FlightRecord& flight = controller->flight;
    flight.speed = speed;
    *kept_course_counter_1 = *course_counter_1;
    *kept_course_counter_2 = *course_counter_2;
    *restart_countdown = countdown;
    *course_checkpoint = checkpoint;
    *bonus_hit_count = 0;
    *flight_number_100 = restart_number;
    *flight_counter_1 = 0;
    *hoop_streak = 0;
    *camera_blend = *camera_blend_target = 1;
    // Checkpoint 0 keeps the flight state and animation bits as they are; any other number puts
    // the hero straight into flight. Speed and velocity are reset either way.
    if (checkpoint) {
        flight.flags &= ~FlightRecord::animation_bits;
        flight.state = FlightRecord::flying;
        *flight_was_restarted = 1;
    }
    flight.velocity = {};
}

// The music flag is cleared separately, just as flight_commands_forget_level does between levels.
GUEST_FUNCTION(sub_00071610, flight_defaults_restore);
void flight_defaults_restore() {
    flight_defaults_apply();
    *flight_music_plays = 0;
}

}  // namespace title
