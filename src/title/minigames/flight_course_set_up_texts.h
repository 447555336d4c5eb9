// The texts of the image that flight_course_set_up reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> gate_guide_effect_suffix{0x205128};  // of the guide of the gate course
inline constexpr Ptr<char> gate_guide_name{0x205134};           // guide of the gate course
inline constexpr Ptr<char> guided_course_hoop_prefix{0x20513C};
inline constexpr Ptr<char> guide_trick_model_name{0x205148};  // the guided course
inline constexpr Ptr<char> guide_fly_model_name{0x205150};    // the guided course
inline constexpr Ptr<char> guided_course_model_folder{0x205160};
inline constexpr Ptr<char> guided_course_path_name{0x205178};
inline constexpr Ptr<char> guided_course_guide_name{0x205188};
inline constexpr Ptr<char> chased_fourth_model_name{0x205198};  // the chase course, as the next seven
inline constexpr Ptr<char> chased_slow_model_name{0x2051A4};
inline constexpr Ptr<char> chased_trick_model_name{0x2051B0};

/// Also the model of the guide and the gates of the gate course.
inline constexpr Ptr<char> chased_fly_model_name{0x2051BC};

inline constexpr Ptr<char> chase_course_model_folder{0x2051C8};
inline constexpr Ptr<char> chase_course_path_name{0x2051DC};
inline constexpr Ptr<char> chase_course_second_path_name{0x2051F0};
inline constexpr Ptr<char> chase_course_guide_name{0x205204};
inline constexpr Ptr<char> companion_model_folder{0x205220};  // with the flight models of flight_companion
inline constexpr Ptr<char> second_flyer_name{0x205238};
inline constexpr Ptr<char> gate_course_hoop_prefix{0x205248};
inline constexpr Ptr<char> gate_model_folder_3{0x205254};
inline constexpr Ptr<char> gate_model_folder_2{0x205270};
inline constexpr Ptr<char> gate_model_folder_1{0x20528C};

/// Names of the gates of the gate course; which gate has which is not known.
inline constexpr Ptr<char> gate_name_format_4{0x2052A8};

inline constexpr Ptr<char> gate_name_format_3{0x2052B4};
inline constexpr Ptr<char> gate_name_format_2{0x2052C0};
inline constexpr Ptr<char> gate_name_format_1{0x2052D0};
inline constexpr Ptr<char> gate_course_model_folder{0x2052E4};
inline constexpr Ptr<char> gate_course_prop_name{0x205300};
inline constexpr Ptr<char> gate_path_4_name{0x20530C};
inline constexpr Ptr<char> gate_path_3_name{0x205324};
inline constexpr Ptr<char> gate_path_2_name{0x20533C};
inline constexpr Ptr<char> gate_path_1_name{0x205354};  // also the path of the guide
inline constexpr Ptr<char> swarm_model_folder{0x205380};
inline constexpr Ptr<char> swarm_name_format{0x205398};  // takes 1 to 45
inline constexpr Ptr<char> swarm_course_model_folder{0x2053A4};
inline constexpr Ptr<char> swarm_effect_suffix{0x2053BC};  // objects of the guide and the swarm with their effects
inline constexpr Ptr<char> hero_track_name{0x2053C0};      // path along which the hero's progress is measured

}  // namespace title
