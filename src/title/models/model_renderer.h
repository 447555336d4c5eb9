// Draws every visible model with its lights, materials, moving textures and pose.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Derives the projection texture stage's matrix from the given view matrix.
inline constexpr Original<void(const Mat4& view)> model_renderer_set_projection_stage{0x0016F7E0};

/// Points the lighting-ramp texture stage along the instance's main light.
inline constexpr Original<void(Ptr<ModelInstance> instance)> model_renderer_set_ramp_stage{0x0016F890};

/// Cull test: true when the instance's sphere lies inside all planes of at least one group.
inline constexpr Original<bool(Ptr<ModelInstance> instance, const Mat4& world, u32 group_count, Ptr<u32> plane_counts,
                               Ptr<Vec4> planes)>
    model_renderer_is_visible{0x0016F9B0};

/// Draws one model instance in the direct or the sorted pass.
inline constexpr Original<void(Ptr<ModelInstance> instance, const Mat4& world, bool sorted_pass)> model_renderer_draw{
    0x0016FAC0};

/// Fills the skinning palette and morph weights for the next mesh draws, or clears them when both objects are 0.
inline constexpr Original<void(Ptr<PoseObject> pose, Ptr<TypedObject> morph_weights)> model_renderer_evaluate_pose{
    0x0018F9C0};

}  // namespace title
