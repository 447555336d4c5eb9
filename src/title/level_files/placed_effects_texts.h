// The texts of the image that placed_effects reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Bit 0 of a sprite's flags, for effects of their own.
inline constexpr Ptr<char> single_sprite_flag_property{0x1FC008};

inline constexpr Ptr<char> launcher_value_5_property{0x1FC014};  // word 260 of the effect launcher
inline constexpr Ptr<char> launcher_mode_property{0x1FC01C};     // whole number in word 256 of the effect launcher
inline constexpr Ptr<char> launcher_value_2_property{0x1FC024};

/// Fires the effects of invisible launchers.
inline constexpr Ptr<char> launcher_class_name{0x1FC02C};

inline constexpr Ptr<char> sprite_second_flag_property{0x1FC03C};  // bit 0 of a sprite's second flag byte
inline constexpr Ptr<char> sprite_flag_0_property{0x1FC048};
inline constexpr Ptr<char> sprite_size_property{0x1FC054};
inline constexpr Ptr<char> flicker_class_name{0x1FC05C};       // the small flames, flickering sprites at points
inline constexpr Ptr<char> flag_2_property{0x1FC068};          // of a marked point
inline constexpr Ptr<char> flag_1_property{0x1FC070};          // of a marked point; bit 3 of a sprite
inline constexpr Ptr<char> flag_0_property{0x1FC080};          // of a marked point; bit 2 of a sprite
inline constexpr Ptr<char> point_rotation_property{0x1FC08C};  // three angles in degrees

/// Keeps the light sources of a level.
inline constexpr Ptr<char> marked_points_class_name{0x1FC0B0};

inline constexpr Ptr<char> own_effect_property{0x1FC0C0};     // above 0 the placement gets an object of its own
inline constexpr Ptr<char> sprite_class_3_name{0x1FC0C8};     // third variant of the torch flames
inline constexpr Ptr<char> sprite_class_2_name{0x1FC0D8};     // second variant of the torch flames
inline constexpr Ptr<char> third_sprite_suffix{0x1FC1A8};     // turns a sprite of level 20 into the third variant
inline constexpr Ptr<char> level_20_sprite_prefix{0x1FC1AC};  // six characters
inline constexpr Ptr<char> sprite_class_name{0x1FC1B4};       // first variant of the torch flames
inline constexpr Ptr<char> placed_class_property{0x1FC1C0};

}  // namespace title
