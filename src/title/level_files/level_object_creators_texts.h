// The texts of the image that level_object_creators reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> light_mask_property{0x1FBEB0};  // lights that do not reach the model
inline constexpr Ptr<char> object_model_extension{0x1FBEC4};
inline constexpr Ptr<char> cover_property{0x1FBEE4};  // area objects with it are made known to the world services
inline constexpr Ptr<char> area_frame_name{0x1FBEF0};
inline constexpr Ptr<char> light_exclusion_property{0x1FBEF8};
inline constexpr Ptr<char> light_frame_name{0x1FBF04};
inline constexpr Ptr<char> light_word_8_property{0x1FBF14};  // last word of the light's parameters
inline constexpr Ptr<char> light_word_7_property{0x1FBF20};  // last but one word of the light's parameters
inline constexpr Ptr<char> light_strength_property{0x1FBF2C};
inline constexpr Ptr<char> light_fall_off_property{0x1FBF38};
inline constexpr Ptr<char> light_kind_property{0x1FBF44};  // 0 to 4
inline constexpr Ptr<char> point_size_property{0x1FBF50};  // of a coloured point; also the value of the growing glow
inline constexpr Ptr<char> growing_glow_name{0x1FBF58};
inline constexpr Ptr<char> coloured_shells_second_name{0x1FBF60};
inline constexpr Ptr<char> coloured_shells_name{0x1FBF78};
inline constexpr Ptr<char> curtain_height_property{0x1FBF88};  // second value of the light curtains
inline constexpr Ptr<char> light_curtains_name{0x1FBF90};
inline constexpr Ptr<char> particle_ball_name{0x1FBFA0};
inline constexpr Ptr<char> disc_value_6_property{0x1FBFAC};  // sixth value of the particle vent
inline constexpr Ptr<char> disc_value_5_property{0x1FBFB4};  // fifth value of the particle vent
inline constexpr Ptr<char> disc_count_property{0x1FBFBC};    // whole number for the particle vent
inline constexpr Ptr<char> radius_property{0x1FBFC8};        // of the particle vent and the light curtains
inline constexpr Ptr<char> disc_height_property{0x1FBFD8};   // half of it is the first value of the particle vent
inline constexpr Ptr<char> particle_vent_name{0x1FBFE4};
inline constexpr Ptr<char> effect_class_property{0x1FBFF0};
inline constexpr Ptr<char> effect_model_property{0x1FBFFC};  // such an effect carries a model

}  // namespace title
