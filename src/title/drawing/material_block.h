// Applies one record that says how the next thing is drawn: textures, blending, depth, alpha test and culling.
#pragma once

#include "guest/guest.h"

namespace title {

struct TextureRecord;

/// How the next thing is drawn.
struct MaterialBlock {
    // The usual values of the fields below; the image tells what all others mean.
    enum Colouring : u32 { colour_alone = 0, texture_alone = 1, texture_by_colour = 2 };
    enum Clamping : u32 { repeated = 0, clamped_across = 1, clamped_down = 2, clamped = 3 };
    /// How much counts of what is drawn, and of what lies behind it.
    enum Blend : u32 {
        not_at_all = 0,
        in_full = 1,
        by_rest_of_colour = 3,
        by_alpha = 4,
        by_rest_of_alpha = 5,
        by_constant_alpha = 10,
    };
    enum DepthComparison : u32 { always_visible = 6 };
    enum Culling : u32 { cull_normal = 0, cull_reversed = 1, cull_nothing = 2 };

    u32 colours;  // a Colouring, 0 to 24
    u32 alphas;   // the same for the alpha value
    Ptr<TextureRecord> textures[4];
    u32 clamping[4];  // of each texture
    u32 source_blend;
    u32 destination_blend;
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
