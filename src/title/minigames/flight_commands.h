// Lets level scripts tune the flight, and lets the player end it himself.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Keeps the player from ending the flight himself.
void flight_dismount_forbid(Ptr<ActorRecord> hero);

/// Lifts the flying hero by a fixed height and, in the first day, starts his flight state anew.
void flight_lift_hero(Ptr<ActorRecord> hero);

/// Adds a path point at which no hoop is placed; ignored when the list holds 128.
void flight_skip_list_append(s32 value);

/// Sets the speed and lead ranges of the guide chase.
void flight_set_guide_ranges(f32 low_speed, f32 high_speed, f32 near_lead, f32 far_lead);

/// Sets three of the four numbers that give the swarm its speed at a distance.
void flight_set_swarm_speeds(f32 near_speed, f32 far_speed, f32 unused, f32 far_distance);

/// Sets the flight speed, its gain with each hoop in a row and two further numbers.
void flight_set_speeds(f32 base_speed, f32 streak_factor, f32 third, f32 fourth);

/// Sets the limit of the hero's turning rate and a number that goes with it.
void flight_set_yaw_limits(f32 first, f32 rate_limit);

/// Lets the hero turn in the next level as if no script had changed that.
void flight_commands_forget_level();

/// Sets the limits of the hero's climbing and diving; the last one is stored negated.
void flight_set_pitch_limits(f32 first, f32 rate_limit, f32 upper, f32 lower);

/// Sets the difficulty, held between 0 and 2.
void flight_set_difficulty(s32 value);

/// Sets the score panel's gauge from a part of a whole.
void flight_set_panel_gauge(f32 part, f32 whole);

/// Ends the effect that trails the flying hero, if there is one.
void flight_trail_end();

/// Puts the hero into free flight with its animations.
void flight_set_free_flight();

/// Shows or hides the ten gates of the gate course.
void flight_gates_show(bool show);

/// Switches the event binding of that name on.
void flight_event_enable(Ptr<ActorRecord> unused, Ptr<char> name);

/// Ends the flight when the player presses the button of action 32 while the hero flies slowly near the ground.
void flight_dismount_check(Ptr<ActorRecord> hero, s32 dismount);

/// Starts the course's counters anew and begins the countdown of the checkpoint's event.
void flight_course_restart(s32 checkpoint);

/// Gives all flight values their defaults and lets the flight music start again.
void flight_defaults_restore();

inline constexpr Ptr<f32> chase_low_speed{0x2124F8};   // of the guide chase, at chase_far_lead
inline constexpr Ptr<f32> chase_high_speed{0x2124FC};  // at chase_near_lead
inline constexpr Ptr<f32> chase_near_lead{0x212500};   // lead of the guide over the hero
inline constexpr Ptr<f32> chase_far_lead{0x212504};
inline constexpr Ptr<f32> swarm_near_speed{0x212508};       // distance in a frame at swarm_near_distance
inline constexpr Ptr<f32> swarm_far_speed{0x21250C};        // at swarm_far_distance
inline constexpr Ptr<f32> swarm_near_distance{0x212510};    // up to which the swarm flies at swarm_near_speed
inline constexpr Ptr<f32> swarm_far_distance{0x212514};     // at which the swarm flies at swarm_far_speed
inline constexpr Ptr<s32> kept_course_counter_2{0x336088};  // given back to course_counter_2 by a reset
inline constexpr Ptr<s32> kept_course_counter_1{0x33608C};  // given back to course_counter_1 by a reset
inline constexpr Ptr<s32> flight_music_plays{0x3360BC};
inline constexpr Ptr<s32> skipped_point_count{0x3360CC};  // at most skipped_point_limit

}  // namespace title
