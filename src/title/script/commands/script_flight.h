// Lets scripts set up, tune and end the flight minigame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Starts the flight of the object in the given mode.
inline constexpr Original<void(Ptr<NamedObject> object, s32 mode), ScriptCommand> script_flight_start{0x0004B360};

/// Ends the flight and puts the hero back on foot.
inline constexpr Original<void(Ptr<NamedObject> object, s32 value), ScriptCommand> script_flight_end{0x0004B390};

/// Writes the flight module float at 0x335FE4.
inline constexpr Original<void(f32& result), ScriptCommand> script_flight_get_value_147{0x0004B3B0};

/// Aligns the object with the flying hero.
inline constexpr Original<void(Ptr<NamedObject> object), ScriptCommand> script_flight_align_to_hero{0x0004B3D0};

/// Writes the number of hoops passed.
inline constexpr Original<void(f32& result), ScriptCommand> script_flight_get_score{0x0004B3F0};

/// Only calls the empty title routine; no effect.
inline constexpr Original<void(Ptr<NamedObject> object, s32 value), ScriptCommand> script_flight_ignore_value{
    0x0004B410};

/// Clears the flag that lets a full streak give a boost.
inline constexpr Original<void(Ptr<NamedObject> object, s32 value), ScriptCommand> script_flight_disable_boost{
    0x0004B430};

/// Sets up flight course type 4 with the number as its flag.
inline constexpr Original<void(s32 flag), ScriptCommand> script_flight_course_4_set_up{0x0004B450};

/// Shows (non-zero) or hides the ten gate objects of the course.
inline constexpr Original<void(bool are_shown), ScriptCommand> script_flight_gates_show{0x0004B470};

/// Starts the hoop course of that name.
inline constexpr Original<void(Ptr<char> name), ScriptCommand> script_flight_hoop_course_start{0x0004B4B0};

/// Sets up flight course type 1.
inline constexpr Original<void(), ScriptCommand> script_flight_course_1_set_up{0x0004B4D0};

/// Sets up flight course type 2, the gate course.
inline constexpr Original<void(), ScriptCommand> script_flight_course_2_set_up{0x0004B4E0};

/// Commands #156, #158: tears the flight course down.
inline constexpr Original<void(), ScriptCommand> script_flight_course_tear_down{0x0004B4F0};

/// Sets up flight course type 3 for two named objects.
inline constexpr Original<void(Ptr<char> first, Ptr<char> second), ScriptCommand> script_flight_course_3_set_up{
    0x0004B500};

/// Stores the four flight parameters at 0x2124F8 to 0x212504.
inline constexpr Original<void(f32 a, f32 b, f32 c, f32 d), ScriptCommand> script_flight_set_parameters_159{0x0004B520};

/// Stores the flight parameters at 0x212508, 0x21250C and 0x212514; the third number is not used.
inline constexpr Original<void(f32 a, f32 b, f32 unused, f32 c), ScriptCommand> script_flight_set_parameters_160{
    0x0004B550};

/// Stores the flight speed and three further parameters.
inline constexpr Original<void(f32 speed, f32 a, f32 b, f32 c), ScriptCommand> script_flight_set_speeds{0x0004B580};

/// Stores the largest scale of the current hoop.
inline constexpr Original<void(f32 scale), ScriptCommand> script_flight_set_hoop_scale{0x0004B5B0};

/// Gives the flying object flight mode 2 and its animations.
inline constexpr Original<void(), ScriptCommand> script_flight_set_hero_mode_2{0x0004B5D0};

/// Resets the course counters of the flying object.
inline constexpr Original<void(s32 value), ScriptCommand> script_flight_restart{0x0004B5E0};

/// Stores the whole number at 0x2124E4 (default 5).
inline constexpr Original<void(s32 value), ScriptCommand> script_flight_set_parameter_165{0x0004B600};

/// Stores the flight parameter at 0x2124E8.
inline constexpr Original<void(f32 value), ScriptCommand> script_flight_set_parameter_166{0x0004B620};

/// Stores the flight parameter at 0x2124EC.
inline constexpr Original<void(f32 value), ScriptCommand> script_flight_set_parameter_167{0x0004B640};

/// Stores the flight parameter at 0x2124F0.
inline constexpr Original<void(f32 value), ScriptCommand> script_flight_set_parameter_168{0x0004B660};

/// Stores the number of hits after which the bonus event is raised.
inline constexpr Original<void(s32 hits), ScriptCommand> script_flight_set_bonus_hits{0x0004B680};

/// Appends a number to the course list while it holds fewer than 128.
inline constexpr Original<void(s32 number), ScriptCommand> script_flight_course_append{0x0004B6A0};

/// Stores the difficulty, clamped to 0 to 2.
inline constexpr Original<void(s32 difficulty), ScriptCommand> script_flight_set_difficulty{0x0004B6C0};

/// Sets the time shown on the flight score panel.
inline constexpr Original<void(f32 time, f32 whole), ScriptCommand> script_flight_set_panel_time{0x0004B6E0};

/// Gives all flight parameters their default values.
inline constexpr Original<void(), ScriptCommand> script_flight_reset_defaults{0x0004B700};

/// Commands #173, #175: sends effect command 4 to the course's effect object.
inline constexpr Original<void(), ScriptCommand> script_flight_effect_end{0x0004B710};

/// Stores the speed of the moving course object.
inline constexpr Original<void(f32 speed), ScriptCommand> script_flight_set_mode_speed{0x0004B720};

/// Activates the course objects once.
inline constexpr Original<void(), ScriptCommand> script_flight_course_place_objects{0x0004B740};

/// Stores the two flight parameters at 0x21248C and 0x212490.
inline constexpr Original<void(f32 yaw, f32 yaw_rate), ScriptCommand> script_flight_set_parameters_178{0x0004B750};

/// Stores the flight parameters at 0x212494 to 0x2124A4, the fourth negated.
inline constexpr Original<void(f32 pitch, f32 pitch_rate, f32 highest, f32 lowest), ScriptCommand>
    script_flight_set_parameters_179{0x0004B770};

}  // namespace title
