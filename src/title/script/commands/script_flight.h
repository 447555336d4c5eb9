// Lets scripts set up, tune and end the flight minigame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Starts the flight of the object in the given mode.
void script_flight_start(Commanded hero, s32 mode);

/// Ends the flight and puts the hero back on foot.
void script_flight_end(Commanded hero, s32 dismount);

/// Writes a number of the flight whose meaning is not known.
void script_flight_get_value_147(f32& result);

/// Lifts the flying hero by a fixed height.
void script_flight_align_to_hero(Commanded hero);

/// Writes the score: the hoops passed.
void script_flight_get_score(f32& result);

/// Has lost its effect.
void script_flight_ignore_value(OrNone<NamedObject>, s32);

/// Lets a full streak give no boost any more.
void script_flight_disable_boost(OrNone<NamedObject>, s32);

/// Sets up the chase course with one of two paths.
void script_flight_chase_course_set_up(s32 variant);

/// Shows or hides the ten gates of the course.
void script_flight_gates_show(bool are_shown);

/// Starts the hoop course of that name.
void script_flight_hoop_course_start(Ptr<char> name);

/// Sets up the guided course.
void script_flight_guided_course_set_up();

/// Sets up the gate course.
void script_flight_gate_course_set_up();

/// Takes the course down.
void script_flight_course_tear_down();

/// Sets up the swarm course behind a guide.
void script_flight_swarm_course_set_up(Ptr<char> guide, Ptr<char> path);

/// Sets between which speeds and leads the guide flies ahead.
void script_flight_set_guide_ranges(f32 low_speed, f32 high_speed, f32 near_lead, f32 far_lead);

/// Sets how fast the swarm follows from near and far.
void script_flight_set_swarm_speeds(f32 near_speed, f32 far_speed, f32 unused, f32 far_distance);

/// Sets the flight speed, its gain with each hoop in a row, and two numbers whose meaning is not known.
void script_flight_set_speeds(f32 speed, f32 streak_gain, f32 third, f32 fourth);

/// Sets how large the next hoop grows.
void script_flight_set_hoop_scale(f32 scale);

/// Lets the hero fly where he likes.
void script_flight_set_free_flight();

/// Begins the course again at a checkpoint.
void script_flight_restart(s32 checkpoint);

// Settings of the flight whose meaning is not known.

void script_flight_set_parameter_165(s32 value);

void script_flight_set_parameter_166(f32 value);

void script_flight_set_parameter_167(f32 value);

void script_flight_set_parameter_168(f32 value);

/// Sets how many hits bring the bonus.
void script_flight_set_bonus_hits(s32 hits);

/// Leaves out the hoop at a point of the path.
void script_flight_course_append(s32 point);

/// Sets the difficulty, 0 to 2.
void script_flight_set_difficulty(s32 difficulty);

/// Sets the gauge of the score panel from the time left of the whole.
void script_flight_set_panel_time(f32 time, f32 whole);

/// Gives all flight parameters their default values.
void script_flight_reset_defaults();

/// Ends the effect that trails the hero.
void script_flight_effect_end();

/// Sets the speed of what moves along the course.
void script_flight_set_mode_speed(f32 speed);

/// Switches the objects of the course on again, once.
void script_flight_course_place_objects();

/// Sets how fast the hero turns.
void script_flight_set_yaw_limits(f32 yaw, f32 yaw_rate);

/// Sets how fast and how far the hero climbs and dives.
void script_flight_set_pitch_limits(f32 pitch, f32 pitch_rate, f32 highest, f32 lowest);

}  // namespace title
