// Lets the player look around through the hero's eyes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<b8> casting_part_was_shown{0x320840};  // when the hero began to look around

/// Parent of the hero's frame, which carries the view meanwhile.
inline constexpr Ptr<Ptr<SceneFrame>> look_hero_parent{held<0x320844>};

inline constexpr Ptr<f32> look_pitch{0x320848};                          // radians
inline constexpr Ptr<f32> look_yaw{0x32084C};                            // radians
inline constexpr Ptr<Ptr<SceneFrame>> look_view_parent{held<0x320850>};  // parent of the view before
inline constexpr Ptr<Mat4> look_head_matrix{0x320860};                   // scratch

inline constexpr Ptr<const f32> eye_height{0x1FADA8};  // of the hero, in half heights
inline constexpr Ptr<const f32> look_ease{0x1FAF2C};   // share of the way to the stick's angle in a frame

inline constexpr Ptr<char> hidden_part_5_name{0x1FAD80};  // part of the hero's model, hidden while he looks around
inline constexpr Ptr<char> hidden_part_4_name{0x1FAD88};  // likewise
inline constexpr Ptr<char> hidden_part_3_name{0x1FAD90};  // likewise
inline constexpr Ptr<char> hidden_part_2_name{0x1FAD98};  // likewise

/// Puts the view at the hero's eyes and hides his model and the effects on it.
void look_around_camera_enter();

/// Hangs the view back where it was and shows the hero again.
void look_around_camera_exit();

/// Turns the view with the stick and returns to the follow camera when the look control is released.
void look_around_camera_update();

}  // namespace title
