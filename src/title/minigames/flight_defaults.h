// Gives the flight its default values and counts down to the event of a restart.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<f32> gate_bank_gain{0x2124D8};     // set with guide_bank_gain; its use is not known
inline constexpr Ptr<f32> gate_speed{0x2124DC};         // set with guide_speed; its use is not known
inline constexpr Ptr<s32> flight_number_165{0x2124E4};  // set by command 165
inline constexpr Ptr<f32> flight_value_166{0x2124E8};   // set by command 166
inline constexpr Ptr<f32> flight_value_167{0x2124EC};   // set by command 167
inline constexpr Ptr<f32> flight_value_168{0x2124F0};   // set by command 168
inline constexpr Ptr<s32> bonus_hits{0x2124F4};         // hoops after which each hit raises the bonus event
inline constexpr Ptr<u32> flight_word_0{0x3360C0};      // cleared with the defaults; its use is not known

/// Initial course_object_speed and greatest speed of the guide chase.
inline constexpr Ptr<const f32> start_guide_speed{0x205374};

/// Gives all flight values their defaults and lets go of the last course.
void flight_defaults_apply();

/// Counts the frames after a course restart and then enables the checkpoint's event.
void flight_restart_countdown_step(Ptr<ActorRecord> object);

}  // namespace title
