// Trees of frames are measured and drawn link by link; only models count.
#include "title/models/frame_tree_walk.h"

#include "title/drawing/material_block.h"
#include "title/files/file_stream.h"
#include "title/files/resource_cache.h"
#include "title/maths/bounding_box.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/system/heap.h"

namespace title {

// Measures and draws trees of frames by recursion, and gives a single model materials of its own
// so that it can fade. A hidden frame adds no box and is not drawn itself, yet both walks still go
// on to its children. For fading, the materials have to be copied first: this hangs the copies on
// the instance and notes their count, which setting the opacity then relies on.
GUEST_FUNCTION(sub_0013F550, frame_tree_walk_get_bounds);
void frame_tree_walk_get_bounds(Ptr<SceneFrame> frame, Vec3& mins, Vec3& maxs, Ptr<SceneFrame> reference) {
    if (frame->type == *model_node_type && !frame->is(SceneFrame::hidden)) {
        const Mat4 world = scene_frame_world(frame);
        // Going through the inverse of the reference's matrix expresses the box along the
        // reference's axes; without a reference it lies along the world's.
        const Mat4 place = reference ? world * rigid_inverse(scene_frame_world(reference)) : world;
        // The box starts from the caller's values, so it grows over the whole tree, and the caller
        // has to set both corners before the first call.
        BoundingBox box{mins, maxs};
        box.add(frame->centre.xyz(), frame->half_extents.xyz(), place);
        mins = box.low;
        maxs = box.high;
    }
    scene_frame_for_each_child(frame, own_parts_only, [&](Ptr<SceneFrame> child) {
        frame_tree_walk_get_bounds(child, mins, maxs, reference);
    });
}

GUEST_FUNCTION(sub_0013F6F0, frame_tree_walk_draw);
void frame_tree_walk_draw(Ptr<SceneFrame> frame) {
    // A frame type may have no draw handler; such a frame is passed over, but its children are
    // still visited.
    const AnyCallback draw = node_types[frame->type].draw;
    if (draw && !frame->is(SceneFrame::hidden)) {
        Mat4 place;
        scene_frame_interpolated_matrix(frame, place);
        draw.as<NodeDraw>()(frame, place, false);
    }
    constexpr u32 left_out = 0x1;
    scene_frame_for_each_child(frame, left_out, frame_tree_walk_draw);
}

/// The part's own material, blended with what lies behind it by its constant alpha.
static ModelMaterial fading_material(const ModelPart& part, u32 variant) {
    constexpr u32 constant_alpha = 10, inverse_constant_alpha = 11;
    ModelMaterial material{};
    if (part.material_count) {
        // A variant beyond the list falls back to the last material: variant 5 of 3 materials
        // takes index 2. A part without materials keeps the zeroed one.
        material = part.materials[std::min(variant, part.material_count - 1)];
    }
    material.block.alphas = MaterialBlock::colour_alone;
    // With a constant alpha of 0.25 the part gives a quarter of the colour and the background
    // three quarters.
    material.block.source_blend = constant_alpha;
    material.block.destination_blend = inverse_constant_alpha;
    material.block.culling = MaterialBlock::cull_nothing;
    return material;
}

GUEST_FUNCTION(sub_0013F810, frame_tree_walk_copy_materials);
void frame_tree_walk_copy_materials(Ptr<SceneFrame> frame, Ptr<Ptr<ModelMaterial>> list) {
    *list = nullptr;
    if (frame->type != *model_node_type) {
        return;
    }
    const Ptr<ModelInstance> instance = frame.as<ModelInstance>();
    const ResourceUse<ModelResource> model(instance->file, true);
    const Ptr<ModelMaterial> copies = model ? heap_new<ModelMaterial>(model->part_count) : nullptr;
    if (copies) {
        for (u32 i = 0; i < model->part_count; ++i) {
            copies[i] = fading_material(model->parts[i], instance->material_variant);
        }
        // Reached only when the allocation worked. The instance and the caller's list then point
        // to the same array, so the caller must not free it while the instance still uses it.
        instance->override_count = model->part_count;
        instance->overrides = *list = copies;
    }
}

GUEST_FUNCTION(sub_0013F900, frame_tree_walk_set_opacity);
void frame_tree_walk_set_opacity(Ptr<SceneFrame> frame, Ptr<Ptr<ModelMaterial>> list, f32 opacity) {
    if (frame->type == *model_node_type) {
        // The length comes from the instance and not from the list, so the frame must be the one
        // that the list was made for.
        for (ModelMaterial& material : items(*list, frame.as<ModelInstance>()->override_count)) {
            material.block.constant_alpha = opacity;
        }
    }
}

}  // namespace title
