// The texts of the image that wavering_band reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> wavering_band_texture_name{0x20C744};
inline constexpr Ptr<char> duel_third_name{0x20C770};  // character that glows in cutscene 36

/// Each: glowing node of the hero and others.
inline constexpr Ptr<char> glow_node_11{0x20C77C};
inline constexpr Ptr<char> glow_node_10{0x20C784};
inline constexpr Ptr<char> glow_node_9{0x20C78C};
inline constexpr Ptr<char> glow_node_8{0x20C798};
inline constexpr Ptr<char> glow_node_7{0x20C7A4};
inline constexpr Ptr<char> glow_node_6{0x20C7B0};
inline constexpr Ptr<char> glow_node_5{0x20C7B8};
inline constexpr Ptr<char> glow_node_4{0x20C7C0};
inline constexpr Ptr<char> glow_node_3{0x20C7C8};

/// Each: glowing node of the opponent in the mirror.
inline constexpr Ptr<char> mirrored_glow_node_11{0x20C7D0};
inline constexpr Ptr<char> mirrored_glow_node_10{0x20C7D8};
inline constexpr Ptr<char> mirrored_glow_node_9{0x20C7E0};
inline constexpr Ptr<char> mirrored_glow_node_8{0x20C7E8};
inline constexpr Ptr<char> mirrored_glow_node_7{0x20C7F4};
inline constexpr Ptr<char> mirrored_glow_node_6{0x20C800};
inline constexpr Ptr<char> mirrored_glow_node_5{0x20C80C};
inline constexpr Ptr<char> mirrored_glow_node_4{0x20C818};
inline constexpr Ptr<char> mirrored_glow_node_3{0x20C824};

/// Node to which the band leads on a target that is not the hero.
inline constexpr Ptr<char> band_node_name{0x20C838};

}  // namespace title
