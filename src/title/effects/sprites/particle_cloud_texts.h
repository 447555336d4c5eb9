// The texts of the image that particle_clouds reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// Names of the kinds of particles
inline constexpr Text particle_kind_1_name{0x20C43C, "kind 1"};
// particle_cloud_kinds.h defines the same fourteen constants in this namespace, so a source file
// can include just one of the two headers: a second definition in one translation unit does not
// compile. Since they are inline, both headers must also keep address and text equal for each
// kind.
inline constexpr Text particle_kind_2_name{0x20C448, "kind 2"};
inline constexpr Text particle_kind_3_name{0x20C45C, "kind 3"};
inline constexpr Text particle_kind_4_name{0x20C474, "kind 4"};
inline constexpr Text particle_kind_5_name{0x20C488, "kind 5"};
inline constexpr Text particle_kind_6_name{0x20C498, "kind 6"};
inline constexpr Text particle_kind_7_name{0x20C4A4, "kind 7"};
inline constexpr Text particle_kind_8_name{0x20C4B4, "kind 8"};
inline constexpr Text particle_kind_9_name{0x20C4C4, "kind 9"};
inline constexpr Text particle_kind_10_name{0x20C4D4, "kind 10"};
inline constexpr Text particle_kind_11_name{0x20C4E4, "kind 11"};
inline constexpr Text particle_kind_12_name{0x20C4F4, "kind 12"};
inline constexpr Text particle_kind_13_name{0x20C500, "kind 13"};
inline constexpr Text particle_kind_14_name{0x20C510, "kind 14"};

}  // namespace title
