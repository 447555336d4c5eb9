// The texts of the image that named_object_switches reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// Parts of the hero and his companion that show only as a ripple
inline constexpr Ptr<char> veiled_part_1_name{0x20B044};
// The numbers count the entries of veiled_parts in hero_veil.cpp from 1, so part 3 is its index 2.
// Part 2, at 0x2087E4, has no constant here.
inline constexpr Ptr<char> veiled_part_3_name{0x20B03C};
inline constexpr Ptr<char> veiled_part_4_name{0x20B034};
inline constexpr Ptr<char> veiled_part_5_name{0x20B02C};
inline constexpr Ptr<char> veiled_part_6_name{0x20B024};
inline constexpr Ptr<char> veiled_part_7_name{0x20B01C};
inline constexpr Ptr<char> veiled_part_8_name{0x205094};
// Part 9, at 0x205084, is left out too; the numbers keep the place in the list and do not close
// the gap.
inline constexpr Ptr<char> veiled_part_10_name{0x205078};

// Nodes and objects of the two sets of which levels 29, 30, 66 and 67 show one
inline constexpr Ptr<char> set_0_node_1_name{0x20B0B8};
// Set 0 holds the same addresses as sets[0] in duel_scenery.cpp, where nodes are called frames. A
// change to one has to be made in the other.
inline constexpr Ptr<char> set_0_node_2_name{0x20ACC0};
inline constexpr Ptr<char> set_0_object_1_name{0x20B0AC};
inline constexpr Ptr<char> set_0_object_2_name{0x20B0A0};
inline constexpr Ptr<char> set_0_object_3_name{0x20B094};
inline constexpr Ptr<char> set_0_object_4_name{0x20B088};
inline constexpr Ptr<char> set_0_object_5_name{0x20B07C};
inline constexpr Ptr<char> set_0_object_6_name{0x20B070};
// Objects 7 and 8 lie apart from their neighbours in the image; the numbering follows the table,
// not the addresses.
inline constexpr Ptr<char> set_0_object_7_name{0x20AD90};
inline constexpr Ptr<char> set_0_object_8_name{0x20AD7C};
inline constexpr Ptr<char> set_0_object_9_name{0x20B060};
inline constexpr Ptr<char> set_0_object_10_name{0x20B04C};
inline constexpr Ptr<char> set_1_node_1_name{0x20B140};
inline constexpr Ptr<char> set_1_node_2_name{0x20B124};
// Counted from 1 as well: this is sets[1].objects[0].
inline constexpr Ptr<char> set_1_object_1_name{0x20B11C};
inline constexpr Ptr<char> set_1_object_2_name{0x20B114};
inline constexpr Ptr<char> set_1_object_3_name{0x20B10C};
inline constexpr Ptr<char> set_1_object_4_name{0x20B104};
inline constexpr Ptr<char> set_1_object_5_name{0x20B0FC};
inline constexpr Ptr<char> set_1_object_6_name{0x20B0F4};
inline constexpr Ptr<char> set_1_object_7_name{0x20ADB4};
inline constexpr Ptr<char> set_1_object_8_name{0x20ADA4};
inline constexpr Ptr<char> set_1_object_9_name{0x20B0E4};
inline constexpr Ptr<char> set_1_object_10_name{0x20B0D0};

}  // namespace title
