// Draws a streak that grows along a curved path and then fades out.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B20. Draws a streak that grows along a curved path and then fades out.
struct EffectB20 : MaterialEffect {
    u8 unknown_380[4];
};
static_assert(sizeof(EffectB20) == 384);

/// 30 entries; in the space of each B20 effect; made when the class is registered.
inline constexpr Ptr<Vec3> streak_path{0x353770};

inline constexpr Ptr<u32> effect_b20_node_type{0x3538D8};
inline constexpr Ptr<u32> effect_b20_users{0x3538DC};

inline constexpr Ptr<const f32> streak_path_step{0x20C318};  // share of the way between two key points

/// 4 entries; streak_path leads straight from one to the next.
inline constexpr Ptr<const Vec3> streak_key_points{0x21AF78};

inline constexpr Ptr<char> ribbon_texture_name{0x20C2FC};  // of the classes B20, B21 and B22

/// Builds an idle B20 effect with its material and returns it.
inline constexpr Original<Ptr<EffectB20>(Ptr<char> name, u32 node_type, u32 size)> effect_b20_construct{0x0010A980};

/// Creates a B20 effect, a streak that grows along a curved path and fades.
inline constexpr Original<Ptr<EffectB20>(Ptr<char> name)> effect_b20_create{0x0010A9E0};

/// Draw callback: queues the effect, or when called back draws the reached part of the path as two crossing ribbons.
inline constexpr Original<void(Ptr<EffectB20> effect, const Mat4& matrix, bool draw_now)> effect_b20_draw{0x0010AA00};

/// Registers effect class B20 on first use, builds the shared path of thirty points and counts the use.
inline constexpr Original<void()> effect_b20_register{0x0010B300};

/// Drops a use of effect class B20 and frees its node type with the last one.
inline constexpr Original<void()> effect_b20_unregister{0x0010B4B0};

}  // namespace title
