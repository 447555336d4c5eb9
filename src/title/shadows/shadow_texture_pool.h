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

inline constexpr Ptr<u32> shadow_texture_marks{0x355B30};  // 16 entries; the textures that are lent, the first first

inline constexpr Ptr<Ptr<TextureRecord>> first_shadow_texture{0x355B70};  // always 256 x 256
inline constexpr Ptr<u32> saved_shadow_limit{0x355B74};                   // shadow_limit before the textures were made
inline constexpr Ptr<u32> shadow_textures_exist{0x355B78};
inline constexpr Ptr<Ptr<TextureRecord>> shadow_textures{0x355B80};  // 15 entries; all but the first

/// 256 x 256; what the light spell throws on the ground, which is drawn like a shadow.
inline constexpr Ptr<Ptr<TextureRecord>> light_spell_picture{0x34BD20};

/// Makes the textures that shadows share, or gives them back with all shadows.
void shadow_texture_pool_set(bool create);

/// The same at the beginning and end of a level, with the usual size and number.
void shadow_texture_pool_create();
void shadow_texture_pool_release();

/// Makes textures of another size and number, for a cutscene, and those from before again.
void shadow_texture_pool_resize(u32 edge, u32 count);
void shadow_texture_pool_restore();

// Callbacks of the shadow renderer

/// Lends a shadow a texture; null when all are lent.
Ptr<TextureRecord> shadow_texture_pool_take(Ptr<ShadowInstance> shadow);
void shadow_texture_pool_return(Ptr<ShadowInstance> shadow);

}  // namespace title
