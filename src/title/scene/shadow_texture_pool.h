// Keeps the textures that the shadows are drawn into.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> shadow_texture_edge{0x21B0FC};  // texels
inline constexpr Ptr<u32> shadow_texture_count{0x21B100};
inline constexpr Ptr<u32> shadow_texture_format{0x21B104};       // nv2a::FormatCode
inline constexpr Ptr<u32> saved_shadow_texture_edge{0x21B108};   // comes back when a cutscene ends
inline constexpr Ptr<u32> saved_shadow_texture_count{0x21B10C};  // from before the cutscene

/// 16 entries; cleared when the textures are made; presumably which of them are lent.
inline constexpr Ptr<u32> shadow_texture_marks{0x355B30};

inline constexpr Ptr<Ptr<TextureRecord>> first_shadow_texture{0x355B70};  // always 256 x 256
inline constexpr Ptr<u32> saved_shadow_limit{0x355B74};                   // shadow_limit before the textures were made
inline constexpr Ptr<u32> shadow_textures_exist{0x355B78};
inline constexpr Ptr<Ptr<TextureRecord>> shadow_textures{0x355B80};  // 16 entries; all but the first

/// Callback of the shadow renderer that supplies a new shadow with a texture of the pool.
inline constexpr Original<Ptr<TextureRecord>(Ptr<ShadowInstance> shadow)> shadow_texture_pool_take{0x0013B390};

/// Callback of the shadow renderer that takes a released shadow's texture back into the pool.
inline constexpr Original<void(Ptr<ShadowInstance> shadow)> shadow_texture_pool_return{0x0013B420};

/// Creates the pool's textures and installs its callbacks, or removes and releases them.
inline constexpr Original<void(bool create)> shadow_texture_pool_set{0x0013B460};

/// Creates the pool with its default size at level set-up.
inline constexpr Original<void()> shadow_texture_pool_create{0x0013B5E0};

/// Releases the pool at level tear-down.
inline constexpr Original<void()> shadow_texture_pool_release{0x0013B610};

/// Rebuilds the pool with another texture size and number and keeps the old ones for later.
inline constexpr Original<void(u32 edge, u32 count)> shadow_texture_pool_resize{0x0013B620};

/// Rebuilds the pool with the texture size and number it had before the last resize.
inline constexpr Original<void()> shadow_texture_pool_restore{0x0013B660};

}  // namespace title
