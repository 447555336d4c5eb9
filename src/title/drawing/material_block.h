// Applies one record that says how the next thing is drawn: textures, blending, depth, alpha test and culling.
#pragma once

#include "guest/guest.h"

namespace title {

struct TextureRecord;

/// How the next thing is drawn.
struct MaterialBlock {
    enum Culling : u32 { cull_normal = 0, cull_reversed = 1, cull_nothing = 2 };

    u32 colours;  // how textures and light make the colour, 0 to 24
    u32 alphas;   // the same for the alpha value
    Ptr<TextureRecord> textures[4];
    u32 clamping[4];  // of each texture: 1 across, 2 down
    u32 source_blend;
    u32 destination_blend;  // 0: the thing is not blended with what lies behind it
    u32 has_alpha_test;
    Vec3 shine;  // specular colour
    f32 shine_power;
    u32 writes_depth;
    u32 depth_comparison;
    u32 culling;
    f32 constant_alpha;
};
static_assert(sizeof(MaterialBlock) == 84);

/// Makes this the way in which everything is drawn next. What has a number that does not exist stays as it was.
void material_block_apply(const MaterialBlock& block);

}  // namespace title
