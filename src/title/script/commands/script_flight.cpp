// The flight reads its settings anew in every frame, so scripts can change them while it runs.
#include "title/script/commands/script_flight.h"

#include "title/minigames/course_modes.h"
#include "title/minigames/flight_commands.h"
#include "title/minigames/flight_course.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_defaults.h"
#include "title/minigames/flight_rider.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/flight_steering.h"
#include "title/minigames/hoop_course.h"
#include "title/objects/named_objects.h"
#include "title/script/script_command.h"

namespace title {

// Script commands that start, tune and end the flight minigame. Almost every command is a thin
// adapter: it takes operands already read by the script machine and passes them to one flight or
// course function, or writes one variable that the flight shares. The commands keep no state of
// their own, so whatever a script sets lives in the minigame's code. Results go back to the script
// as floats through a reference, even where the source is a whole number.
SCRIPT_COMMAND(sub_0004B360, script_flight_start);
void script_flight_start(Commanded hero, s32 mode) {
    flight_start(hero, mode);
    // Follows the start with the same hero, so a flight begun by a script also begins with
    // dismounting forbidden.
    flight_dismount_forbid(hero);
}

SCRIPT_COMMAND(sub_0004B390, script_flight_end);
void script_flight_end(Commanded hero, s32 dismount) {
    flight_end(hero, dismount);
}

// Only copies the present value out; the script gets a snapshot and has to call again to see a
// later one.
SCRIPT_COMMAND(sub_0004B3B0, script_flight_get_value_147);
void script_flight_get_value_147(f32& result) {
    result = *flight_value_147;
}

SCRIPT_COMMAND(sub_0004B3D0, script_flight_align_to_hero);
void script_flight_align_to_hero(Commanded hero) {
    flight_lift_hero(hero);
}

// The score is kept as a whole number and converted here, because script results are floats.
SCRIPT_COMMAND(sub_0004B3F0, script_flight_get_score);
void script_flight_get_score(f32& result) {
    result = static_cast<f32>(*hoop_score);
}

// The empty body leaves no effect, but the parameter list still fixes which operands the command
// takes: an object, which may be none, and a number.
SCRIPT_COMMAND(sub_0004B410, script_flight_ignore_value);
void script_flight_ignore_value(OrNone<NamedObject>, s32) {}

// Both operands are ignored, so the boost goes off whatever number is passed; 0 does not switch it
// on again.
SCRIPT_COMMAND(sub_0004B430, script_flight_disable_boost);
void script_flight_disable_boost(OrNone<NamedObject>, s32) {
    flight_boost_disable();
}

// Courses

SCRIPT_COMMAND(sub_0004B4D0, script_flight_guided_course_set_up);
void script_flight_guided_course_set_up() {
    guided_course_set_up();
}

SCRIPT_COMMAND(sub_0004B4E0, script_flight_gate_course_set_up);
void script_flight_gate_course_set_up() {
    gate_course_set_up();
}

SCRIPT_COMMAND(sub_0004B500, script_flight_swarm_course_set_up);
void script_flight_swarm_course_set_up(Ptr<char> guide, Ptr<char> path) {
    swarm_course_set_up(guide, path);
}

SCRIPT_COMMAND(sub_0004B450, script_flight_chase_course_set_up);
void script_flight_chase_course_set_up(s32 variant) {
    chase_course_set_up(variant);
}

SCRIPT_COMMAND(sub_0004B4B0, script_flight_hoop_course_start);
void script_flight_hoop_course_start(Ptr<char> name) {
    hoop_course_start(name);
}

SCRIPT_COMMAND(sub_0004B4F0, script_flight_course_tear_down);
void script_flight_course_tear_down() {
    flight_course_tear_down();
}

SCRIPT_COMMAND(sub_0004B470, script_flight_gates_show);
void script_flight_gates_show(bool are_shown) {
    flight_gates_show(are_shown);
}

// The point goes to the list of points to skip, not to the course, so each call takes something
// away from the course rather than making it longer.
SCRIPT_COMMAND(sub_0004B6A0, script_flight_course_append);
void script_flight_course_append(s32 point) {
    flight_skip_list_append(point);
}

// Places nothing itself: the whole effect comes from flight_course_stop.
SCRIPT_COMMAND(sub_0004B740, script_flight_course_place_objects);
void script_flight_course_place_objects() {
    flight_course_stop();
}

SCRIPT_COMMAND(sub_0004B5E0, script_flight_restart);
void script_flight_restart(s32 checkpoint) {
    flight_course_restart(checkpoint);
}

SCRIPT_COMMAND(sub_0004B5D0, script_flight_set_free_flight);
void script_flight_set_free_flight() {
    flight_set_free_flight();
}

SCRIPT_COMMAND(sub_0004B710, script_flight_effect_end);
void script_flight_effect_end() {
    flight_trail_end();
}

// Settings

SCRIPT_COMMAND(sub_0004B700, script_flight_reset_defaults);
void script_flight_reset_defaults() {
    flight_defaults_restore();
}

SCRIPT_COMMAND(sub_0004B520, script_flight_set_guide_ranges);
void script_flight_set_guide_ranges(f32 low_speed, f32 high_speed, f32 near_lead, f32 far_lead) {
    flight_set_guide_ranges(low_speed, high_speed, near_lead, far_lead);
}

// The third number is handed on like the others, so a script has to pass four operands and the
// distance has to stay the fourth.
SCRIPT_COMMAND(sub_0004B550, script_flight_set_swarm_speeds);
void script_flight_set_swarm_speeds(f32 near_speed, f32 far_speed, f32 unused, f32 far_distance) {
    flight_set_swarm_speeds(near_speed, far_speed, unused, far_distance);
}

SCRIPT_COMMAND(sub_0004B580, script_flight_set_speeds);
void script_flight_set_speeds(f32 speed, f32 streak_gain, f32 third, f32 fourth) {
    flight_set_speeds(speed, streak_gain, third, fourth);
}

// Writes straight to the shared variable without a range check, so the flight gets exactly the
// number that the script gave.
SCRIPT_COMMAND(sub_0004B5B0, script_flight_set_hoop_scale);
void script_flight_set_hoop_scale(f32 scale) {
    *hoop_scale = scale;
}

// Takes a whole number, unlike its three neighbours 166 to 168, which take floats. The type has to
// match the variable it is stored in.
SCRIPT_COMMAND(sub_0004B600, script_flight_set_parameter_165);
void script_flight_set_parameter_165(s32 value) {
    *flight_number_165 = value;
}

SCRIPT_COMMAND(sub_0004B620, script_flight_set_parameter_166);
void script_flight_set_parameter_166(f32 value) {
    *flight_value_166 = value;
}

SCRIPT_COMMAND(sub_0004B640, script_flight_set_parameter_167);
void script_flight_set_parameter_167(f32 value) {
    *flight_value_167 = value;
}

SCRIPT_COMMAND(sub_0004B660, script_flight_set_parameter_168);
void script_flight_set_parameter_168(f32 value) {
    *flight_value_168 = value;
}

// Stores the count as given; hits already made are neither looked at nor reset here.
SCRIPT_COMMAND(sub_0004B680, script_flight_set_bonus_hits);
void script_flight_set_bonus_hits(s32 hits) {
    *bonus_hits = hits;
}

// The range 0 to 2 is not enforced in this command; the number goes on unchanged.
SCRIPT_COMMAND(sub_0004B6C0, script_flight_set_difficulty);
void script_flight_set_difficulty(s32 difficulty) {
    flight_set_difficulty(difficulty);
}

SCRIPT_COMMAND(sub_0004B6E0, script_flight_set_panel_time);
void script_flight_set_panel_time(f32 time, f32 whole) {
    flight_set_panel_gauge(time, whole);
}

// What changes is course_object_speed, not a mode and not the hero's own speed, which
// script_flight_set_speeds passes on.
SCRIPT_COMMAND(sub_0004B720, script_flight_set_mode_speed);
void script_flight_set_mode_speed(f32 speed) {
    *course_object_speed = speed;
}

SCRIPT_COMMAND(sub_0004B750, script_flight_set_yaw_limits);
void script_flight_set_yaw_limits(f32 yaw, f32 yaw_rate) {
    flight_set_yaw_limits(yaw, yaw_rate);
}

// All four limits are replaced together, so a script that wants to change one has to repeat the
// other three. The highest value comes before the lowest.
SCRIPT_COMMAND(sub_0004B770, script_flight_set_pitch_limits);
void script_flight_set_pitch_limits(f32 pitch, f32 pitch_rate, f32 highest, f32 lowest) {
    flight_set_pitch_limits(pitch, pitch_rate, highest, lowest);
}

}  // namespace title
