// What the flight is like until a level script tunes it.
#include "title/minigames/flight_defaults.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/actors/node_turn.h"
#include "title/minigames/course_modes.h"
#include "title/minigames/flight_commands.h"
#include "title/minigames/flight_course.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_driver.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/flight_steering.h"
#include "title/minigames/guide_chase.h"
#include "title/minigames/hoop_course.h"
#include "title/objects/named_objects.h"
#include "title/script/event_types.h"
#include "title/system/current_play.h"

namespace title {

namespace {

// Puts the shared globals of flight, hoops and guide back to values that hold until a script or a
// course set-up changes them, and lets go of what an earlier course had loaded. The three reset
// steps mostly assign numbers, while the last gives back models and memory. Apart from that, a
// countdown step switches on one of four events when a restart delay runs out.
constexpr Number far{0x1FAFDC, 5000};

void reset_steering() {
    constexpr Number steepest_climb{0x20458C, 0.8}, usual_value_166{0x1FABB8, 100}, usual_value_167{0x204400, 2500},
        usual_rate_limit{0x1FABE4, 0.2}, usual_push{0x1FABC8, 0.01};
    *yaw_rate_limit = *pitch_rate_limit = usual_rate_limit;
    *pitch_push = usual_push;
    *highest_pitch = steepest_climb;
    *lowest_pitch = negative_node_turn_limit;
    *camera_blend = *camera_blend_target = 1;
    *flight_is_swarm_chase = *flight_is_requested = 0;
    *flight_was_restarted = 0;
    *follows_hero_path = *turns_to_hero_path = 0;
    *flight_number_100 = 0;
    *flight_value_147 = 0;
    *flight_value_166 = usual_value_166;
    *flight_value_167 = usual_value_167;
    *flight_value_168 = far;
    *flight_number_165 = 5;
    *hero_path_parameter = *hero_track_parameter = 0;
}

// Hoops are counted from 1, so current_hoop 0 means none is chosen yet, while next_placed_hoop
// starts at 1. The gate and swarm set-ups later raise wanted_hoop_count from 3 to 5.
void reset_hoops() {
    *flight_difficulty = 0;
    *course_clock = 0;
    *current_hoop = 0;
    *dropped_hoop_count = *placed_hoop_count = 0;
    *next_placed_hoop = 1;
    *boost_is_enabled = 0;
    *course_is_idle = 1;
    *wanted_hoop_count = 3;
    *hoop_path_parameter = *next_hoop_distance = 0;
    *score_panel_mode = ScorePanelMode::last_score;
    *hoop_scale = 1;
    *bonus_hits = 20;
    *bonus_hit_count = 0;
    *course_checkpoint = 0;
}

constexpr Ptr<f32> gate_bank_gain{0x2124D8};  // set with guide_bank_gain; its use is not known
constexpr Ptr<u32> flight_word_0{0x3360C0};   // cleared with the defaults; its use is not known

void reset_guide() {
    constexpr Number low_speed{0x1FABCC, 400}, near{0x1FAB38, 300}, usual_guide_speed{0x204E88, 340},
        usual_far_speed{0x1FAC64, 12};
    *guide_bank_gain = *gate_bank_gain = 3;
    *course_object_speed = start_guide_speed;
    *flight_fade_runs = 0;
    *course_type = CourseType::none;
    *guide_animation_phase = *guide_animation_wait = 0;
    *guide_path_parameter = *guide_last_yaw = *guide_last_bank = 0;
    *guide_speed = *gate_speed = usual_guide_speed;
    *guide_speed_blend = start_speed_blend;
    *gate_course_number_1 = *gate_course_number_2 = 0;
    *gate_course_value_1 = *gate_course_value_2 = *gate_course_value_3 = 0;
    // Clears twelve numbers in a row by address, from 0x336064 up to 0x336090, just short of
    // gate_course_vector at 0x336094. That takes in gate_course_numbers and both course counters,
    // so their places in memory matter here.
    std::ranges::fill(items(flight_counter_1, 12), 0);  // all counters up to bonus_hit_count
    *flight_shows_hud = 0;
    *flight_word_0 = 0;
    flight_course_silence_guide();
    *guide_is_near = 0;
    *chase_low_speed = low_speed;
    *chase_high_speed = start_guide_speed;
    *chase_near_lead = *swarm_near_distance = near;
    *chase_far_lead = *swarm_far_distance = far;
    *swarm_near_speed = 6;
    *swarm_far_speed = usual_far_speed;
}

// Models go first, because the list of the swarm's models lies in memory that the second call
// frees. The object pointers are merely set to null; unlike the tear-down, this switches no object
// off.
void forget_course() {
    flight_course_release_models();
    flight_course_free_swarm();
    *uses_companion = 0;
    *flight_companion = nullptr;
    *hero_trail = *guide_trail = *flight_guide = *gate_course_prop = nullptr;
    std::ranges::fill(course_gates, nullptr);
}

}  // namespace

GUEST_FUNCTION(sub_0006DBB0, flight_defaults_apply);
void flight_defaults_apply() {
    reset_steering();
    reset_hoops();
    reset_guide();
    forget_course();
}

// Acts once, on the call that brings the countdown from 1 to 0; at 0 or below it changes nothing.
// With a countdown of 3 and checkpoint 2, two calls just count and the third enables
// event_type_54_name.
GUEST_FUNCTION(sub_00071620, flight_restart_countdown_step);
void flight_restart_countdown_step(Ptr<ActorRecord> object) {
    constexpr Ptr<char> events[] = {flight_bonus_event_name, event_type_53_name, event_type_54_name,
                                    event_type_55_name};
    if (*restart_countdown < 1) {
        return;
    }
    // As an unsigned number a negative checkpoint becomes very large, so one comparison shuts out
    // both ends: -1 turns into 4294967295, which is not below 4. The countdown still runs, but no
    // event is enabled.
    const auto checkpoint = static_cast<u32>(*course_checkpoint);
    if (--*restart_countdown == 0 && checkpoint < std::size(events)) {
        flight_event_enable(object, events[checkpoint]);
    }
}

}  // namespace title
