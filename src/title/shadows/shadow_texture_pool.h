// Keeps the textures that the shadows are drawn into.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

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

inline constexpr Ptr<u32> shadow_texture_edge{0x21B0FC};  // texels
inline constexpr Ptr<u32> shadow_texture_count{0x21B100};

inline constexpr Ptr<Ptr<TextureRecord>> first_shadow_texture{0x355B70};  // always 256 x 256

/// 256 x 256; what the light spell throws on the ground, which is drawn like a shadow.
inline constexpr Ptr<Ptr<TextureRecord>> light_spell_picture{0x34BD20};

}  // namespace title
