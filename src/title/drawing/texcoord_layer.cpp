// Direct3D makes texture coordinates of what a layer says: where they come from, and the matrix that they go through.
#include "title/drawing/texcoord_layer.h"

#include <algorithm>

#include "hle/d3d8_calls.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_state.h"
#include "title/drawing/render_transform.h"
#include "title/system/heap.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

constexpr u32 stage_count = 4;

// Modes of a layer that its matrix depends on
constexpr u32 by_place = 3;  // seen from the world instead of from the camera
constexpr u32 last_mode_with_matrix = 6;

/// By mode: one number for layers that undo the camera's turn first, another for those that do not.
constexpr Ptr<const u8> matrix_rules{0x167780};

void set_coordinates(u32 stage, u32 source, u32 transform_flags) {
    render_set_stage_state(hle::stage_coordinates, stage, source | stage);
    render_set_stage_state(hle::stage_transform_flags, stage, transform_flags);
}

constexpr Array<const u32, 4> stage_transforms{0x21CDC8};  // hle::TransformType of each stage

void set_matrix(u32 stage, const Mat4& matrix) {
    hle::d3d_set_transform(stage_transforms[stage], matrix);
    *transforms_in_force = true;
}

/// Lets plain coordinates go from 0 to the texture's size when the stage needs that; false when it does not.
bool scale_to_texels(u32 stage) {
    constexpr u32 two_coordinates = 2;
    Mat4 texels;
    if (!render_get_stage_texel_scale(texels, stage)) {
        return false;
    }
    render_set_stage_state(hle::stage_transform_flags, stage, two_coordinates);
    set_matrix(stage, texels);
    return true;
}

void apply_matrix(u32 stage, const TexCoordLayer& layer) {
    constexpr u32 three_coordinates_projected = 0x103;
    render_set_stage_state(hle::stage_transform_flags, stage, three_coordinates_projected);
    *transforms_in_force = true;
    if (layer.mode > last_mode_with_matrix) {
        return;
    }
    if (matrix_rules[layer.mode] != matrix_rules[by_place]) {
        set_matrix(stage, layer.matrix);
        return;
    }
    Mat4 matrix = *camera_matrix;
    if (layer.mode != by_place) {
        matrix = identity;
        for (int i = 0; i < 3; ++i) {
            matrix.axis(i) = camera_matrix->axis(i);
        }
    }
    matrix = matrix * layer.matrix;
    Mat4 texels;
    set_matrix(stage, render_get_stage_texel_scale(texels, stage) ? matrix * texels : matrix);
}

}  // namespace

constexpr Array<const u32, 8> texcoord_sources{0x21CDA8};  // by layer mode, for hle::stage_coordinates

GUEST_FUNCTION(sub_001673B0, texcoord_layers_apply);
void texcoord_layers_apply(u32 count, Ptr<Ptr<TexCoordLayer>> layers) {
    const TitleLockScope lock(render_lock);
    count = std::min(count, stage_count);
    for (u32 stage = 0; stage < count; ++stage) {
        const Ptr<TexCoordLayer> layer = layers[stage];
        if (!layer) {
            set_coordinates(stage, 0, 0);
            continue;
        }
        render_set_stage_state(hle::stage_coordinates, stage, texcoord_sources[layer->mode] | stage);
        if (!layer->has_no_matrix) {
            apply_matrix(stage, *layer);
        } else if (!scale_to_texels(stage)) {
            render_set_stage_state(hle::stage_transform_flags, stage, 0);
        }
    }
    for (u32 stage = count; stage < stage_count; ++stage) {
        if (!scale_to_texels(stage)) {
            set_coordinates(stage, 0, 0);
        }
    }
}

GUEST_FUNCTION(sub_00167790, texcoord_layers_undo);
void texcoord_layers_undo() {
    if (!*transforms_in_force) {
        return;
    }
    const TitleLockScope lock(render_lock);
    for (u32 stage = 0; stage < stage_count; ++stage) {
        set_coordinates(stage, 0, 0);
    }
    *transforms_in_force = false;
}

GUEST_FUNCTION(sub_00167360, texcoord_layers_forget);
void texcoord_layers_forget() {
    *transforms_in_force = false;
}

GUEST_FUNCTION(sub_00167370, texcoord_layer_create);
Ptr<TexCoordLayer> texcoord_layer_create(u32 mode) {
    const Ptr<TexCoordLayer> layer = heap_new<TexCoordLayer>();
    if (layer) {
        layer->mode = mode;
        layer->has_no_matrix = 1;
    }
    return layer;
}

GUEST_FUNCTION(sub_00167390, texcoord_layer_set_matrix);
void texcoord_layer_set_matrix(Ptr<TexCoordLayer> layer, const Mat4& matrix) {
    layer->matrix = matrix;
    layer->has_no_matrix = 0;
}

}  // namespace title
