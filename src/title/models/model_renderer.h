// Draws every visible model with its lights, materials, moving textures and pose.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/scene/scene_frame.h"

namespace title {

/// Scratch record in which a pose is handed to the renderer; shaped like a ModelInstance.
struct PoseWorkRecord : SceneFrame {
    u8 unknown_224[20];
    Ptr<Mat4> bones;         // gets a skinning matrix for each node; null: the mesh does not bend
    Ptr<f32> morph_weights;  // gets a weight for each of up to 32 morph targets; null: none
    u8 unknown_252[68];
};
static_assert(sizeof(PoseWorkRecord) == 320);

/// Scaled distance to the camera while a ramp part is drawn once more; else 0.
inline constexpr Ptr<f32> ramp_distance{0x36D928};

inline constexpr Ptr<bool> scroll_clock_is_fixed{0x36D92C};
inline constexpr Ptr<f32> scroll_start_time{0x36D930};  // frame time at which scrolling textures stand at 0
inline constexpr Ptr<f32> fixed_scroll_time{0x36D934};
inline constexpr Ptr<bool> models_are_hidden{0x36D93C};  // nothing in the title sets it

/// Number of the part that is drawn, for the handler of the model's parts.
inline constexpr Ptr<u32> drawn_part{0x374660};

inline constexpr Ptr<Ptr<PoseObject>> last_posed_object{0x374BD4};  // whose pose the palette holds
inline constexpr Ptr<f32> drawn_morph_weights{0x374DC0};            // 32 entries
inline constexpr Ptr<f32> last_pose_time{0x374E40};                 // frame time of that pose

inline constexpr Ptr<const f32> ramp_distance_scale{0x31CE04};
inline constexpr Ptr<const u32> main_draw_count{0x31CE08};  // how often each part is drawn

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
