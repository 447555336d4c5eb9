// The texts of the image that action_record reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> run_step_property{0x2064C0};      // two frames: where the run animation moves a character
inline constexpr Ptr<char> walk_step_2_property{0x2064CC};   // two further frames; only read with walk_step_property
inline constexpr Ptr<char> walk_step_property{0x2064D8};     // two frames: where the walk animation moves a character
inline constexpr Ptr<char> run_step_2_property{0x206E8C};    // two further frames; only read with run_step_property
inline constexpr Ptr<char> turning_node_property{0x206E98};  // node of the model that turns to the hero
inline constexpr Ptr<char> lunge_range_property{0x206EA0};
inline constexpr Ptr<char> third_pause_property{0x206EB4};   // two numbers, else 3 and 5; nothing is known to read them
inline constexpr Ptr<char> second_pause_property{0x206ECC};  // two numbers, else 3 and 5; nothing is known to read them
inline constexpr Ptr<char> pause_property{0x206EE0};         // shortest and longest pause, else 10 seconds
inline constexpr Ptr<char> turn_radius_property{0x206EEC};
inline constexpr Ptr<char> tilt_property{0x206EFC};           // how far the character may lean over in a frame
inline constexpr Ptr<char> lift_property{0x206F0C};           // height above the ground or name of an object
inline constexpr Ptr<char> second_object_property{0x206F18};  // names an object; nothing is known to use it
inline constexpr Ptr<char> first_object_property{0x206F24};   // names an object; nothing is known to use it
inline constexpr Ptr<char> path_height_property{0x206F30};    // 1: the character keeps the height of its path

/// First and last frame of an animation in which the character moves.
inline constexpr Ptr<char> moving_frames_property{0x206F40};

inline constexpr Ptr<char> escape_mode_property{0x206F5C};
inline constexpr Ptr<char> walk_speed_property{0x206F6C};
inline constexpr Ptr<char> run_speed_property{0x206F78};

/// Its half sizes are the ranges in which the character notices the hero.
inline constexpr Ptr<char> awareness_volume{0x206F84};

inline constexpr Ptr<char> strike_property{0x206F94};  // name of the volume that hits the hero

}  // namespace title
