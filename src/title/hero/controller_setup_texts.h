// The texts of the image that controller_setup reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> first_vessel_fill_property{0x200FC8};
inline constexpr Ptr<char> second_vessel_fill_property{0x200FD8};
inline constexpr Ptr<char> animation_folder{0x2048EC};       // put before the names of his models and animations
inline constexpr Ptr<char> run_stride_property{0x204A84};    // gait 3
inline constexpr Ptr<char> peek_node_name{0x205598};         // node of the hero's model
inline constexpr Ptr<char> cast_animation_format{0x205B70};  // of file names
inline constexpr Ptr<char> cast_animation_3_name{0x205B7C};
inline constexpr Ptr<char> cast_animation_2_name{0x205B8C};
inline constexpr Ptr<char> cast_animation_1_name{0x205BA0};
inline constexpr Ptr<char> barrier_3_volume_name{0x205BA8};  // volume of the level's root object
inline constexpr Ptr<char> barrier_2_volume_name{0x205BC0};  // volume of the level's root object
inline constexpr Ptr<char> barrier_1_volume_name{0x205BD8};  // volume of the level's root object
inline constexpr Ptr<char> no_hanging_room_name{0x205BF0};
inline constexpr Ptr<char> deadly_ground_name{0x205BFC};       // part of a room
inline constexpr Ptr<char> gait_3_property{0x205C08};          // of the hero: stick value
inline constexpr Ptr<char> gait_2_property{0x205C1C};          // of the hero: stick value
inline constexpr Ptr<char> landing_damage_property{0x205C30};  // of the hero
inline constexpr Ptr<char> effect_damage_property{0x205C40};   // of the hero
inline constexpr Ptr<char> swing_node_4_name{0x205C50};        // node of the hero's model
inline constexpr Ptr<char> swing_node_3_name{0x205C5C};        // node of the hero's model
inline constexpr Ptr<char> swing_node_2_name{0x205C68};        // node of the hero's model
inline constexpr Ptr<char> swing_node_1_name{0x205C74};        // node of the hero's model
inline constexpr Ptr<char> safe_fall_property{0x205C80};       // of the hero
inline constexpr Ptr<char> steepest_slope_property{0x205C8C};  // of the hero
inline constexpr Ptr<char> cast_spell_property{0x205C98};      // of the hero
inline constexpr Ptr<char> charge_gate_property{0x205CA8};     // of the hero
inline constexpr Ptr<char> second_shock_effect_name{0x205CBC};
inline constexpr Ptr<char> shock_effect_name{0x205CC8};

inline constexpr Ptr<char> charge_effect_name{0x205D38};
inline constexpr Ptr<char> thrown_suffix{0x205D4C};  // ends the name of the object that the hero throws
inline constexpr Ptr<char> gait_1_stride_property{0x205D58};
inline constexpr Ptr<char> gait_2_stride_property{0x205D64};
inline constexpr Ptr<char> stance_3_stride_property{0x205D6C};
inline constexpr Ptr<char> stance_2_stride_property{0x205D74};
inline constexpr Ptr<char> stance_1_stride_property{0x205D8C};
inline constexpr Ptr<char> standing_node_name{0x205E08};    // node of the hero's model
inline constexpr Ptr<char> second_hand_name{0x205E10};      // node of the hero's model
inline constexpr Ptr<char> mount_touch_property{0x205E30};  // animation frame in which his hand touches a ledge
inline constexpr Ptr<char> mount_distance_2_property{0x205E44};
inline constexpr Ptr<char> mount_distance_1_property{0x205E58};
inline constexpr Ptr<char> stop_frame_3_property{0x205E6C};
inline constexpr Ptr<char> stop_frame_2_property{0x205E7C};
inline constexpr Ptr<char> stop_frame_1_property{0x205E8C};

}  // namespace title
