// The texts of the image that level_effect reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Emitters of this name keep their particles while the level is left, as the next three.
inline constexpr Ptr<char> kept_particle_4_name{0x204AC4};

inline constexpr Ptr<char> kept_particle_3_name{0x204ACC};
inline constexpr Ptr<char> kept_particle_1_name{0x204AE0};

/// One of the fourteen settings of an animated value; what each means is not known.
inline constexpr Ptr<char> animated_value_14_property{0x204AE8};

inline constexpr Ptr<char> animated_value_13_property{0x204AF0};
inline constexpr Ptr<char> animated_value_12_property{0x204AF8};
inline constexpr Ptr<char> animated_value_11_property{0x204B04};
inline constexpr Ptr<char> animated_value_10_property{0x204B0C};
inline constexpr Ptr<char> animated_value_9_property{0x204B14};  // twelve numbers, 1 without the property
inline constexpr Ptr<char> animated_value_8_property{0x204B20};
inline constexpr Ptr<char> animated_value_7_property{0x204B2C};
inline constexpr Ptr<char> animated_value_6_property{0x204B34};
inline constexpr Ptr<char> animated_value_5_property{0x204B48};
inline constexpr Ptr<char> animated_value_4_property{0x204B58};
inline constexpr Ptr<char> animated_value_3_property{0x204B70};
inline constexpr Ptr<char> animated_value_2_property{0x204B84};
inline constexpr Ptr<char> animated_value_1_property{0x204B90};
inline constexpr Ptr<char> level_effect_node_name{0x204B9C};    // of panels and element arrays
inline constexpr Ptr<char> unspawned_emitter_2_name{0x204BA4};  // a level effect with this emitter name gets none
inline constexpr Ptr<char> unspawned_emitter_1_name{0x204BB4};  // likewise
inline constexpr Ptr<char> emitter_property{0x204BC0};          // name of the particle kind
inline constexpr Ptr<char> effect_kind_property{0x204BCC};      // 2: a particle emitter, else an animated value
inline constexpr Ptr<char> effect_count_property{0x204BD4};     // of particles or elements
inline constexpr Ptr<char> emission_rate_property{0x204BF0};

/// Takes the number of a particle behaviour, 0 to 3, as the next three.
inline constexpr Ptr<char> pull_z_property_format{0x204BF8};

inline constexpr Ptr<char> pull_y_property_format{0x204C00};
inline constexpr Ptr<char> pull_x_property_format{0x204C08};
inline constexpr Ptr<char> pull_property_format{0x204C10};       // its presence alone gives the emitter that behaviour
inline constexpr Ptr<char> emitter_number_3_property{0x204C18};  // what particle_params_set_parameter_3 gets
inline constexpr Ptr<char> height_rate_property{0x204C1C};
inline constexpr Ptr<char> width_rate_property{0x204C20};
inline constexpr Ptr<char> alpha_rate_property{0x204C24};
inline constexpr Ptr<char> blue_rate_property{0x204C28};
inline constexpr Ptr<char> green_rate_property{0x204C2C};
inline constexpr Ptr<char> red_rate_property{0x204C30};
inline constexpr Ptr<char> least_speed_property{0x204C34};
inline constexpr Ptr<char> greatest_speed_property{0x204C40};
inline constexpr Ptr<char> particle_spin_property{0x204C4C};
inline constexpr Ptr<char> emitter_number_1_property{0x204C58};  // what particle_params_set_parameter_1 gets

}  // namespace title
