// Gives the flight its default values and counts down to the event of a restart.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives all flight values their defaults and lets go of the last course.
void flight_defaults_apply();

/// Counts the frames after a course restart and then enables the checkpoint's event.
void flight_restart_countdown_step(Ptr<ActorRecord> object);

inline constexpr Ptr<f32> gate_speed{0x2124DC};         // set with guide_speed; its use is not known
inline constexpr Ptr<s32> flight_number_165{0x2124E4};  // set by command 165
inline constexpr Ptr<f32> flight_value_166{0x2124E8};   // set by command 166
inline constexpr Ptr<f32> flight_value_167{0x2124EC};   // set by command 167
inline constexpr Ptr<f32> flight_value_168{0x2124F0};   // set by command 168
inline constexpr Ptr<s32> bonus_hits{0x2124F4};         // hoops after which each hit raises the bonus event

/// Initial course_object_speed and greatest speed of the guide chase.
inline constexpr Number start_guide_speed{0x205374, 600};

}  // namespace title
