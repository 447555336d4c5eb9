// Draws every visible model with its lights, materials, moving textures and pose.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_models.h"
#include "title/system/released.h"

namespace title {

/// How the meshes that are drawn next are bent; like a ModelInstance, because typed objects write to it.
struct PoseWorkRecord : SceneFrame {
    u8 unknown_224[20];
    Ptr<Mat4> bones;         // gets a skinning matrix for each bone; null: the mesh does not bend
    Ptr<f32> morph_weights;  // gets a weight for each of up to 32 morph targets; null: none
    u8 unknown_252[68];
};
static_assert(sizeof(PoseWorkRecord) == 320);

/// Draws a model with its lights, materials and pose: first its opaque parts. When it has others, it comes again behind
/// everything that is farther away.
void model_renderer_draw(Ptr<ModelInstance> instance, const Mat4& world, bool is_sorted_pass);
void model_renderer_draw_unhooked(Ptr<ModelInstance> instance, const Mat4& world, bool is_sorted_pass);

/// Makes parts with a projected texture show it as seen from a camera.
void model_renderer_set_projection_stage(const Mat4& camera);

/// Turns the ramp of light and shade on parts that have one towards the light that shines on the model.
void model_renderer_set_ramp_stage(Ptr<ModelInstance> instance);

/// Bends the meshes that are drawn next, until it is called without objects.
void model_renderer_evaluate_pose(Ptr<PoseObject> pose, Ptr<TypedObject> morph_weights);

inline constexpr Ptr<PoseWorkRecord> pose_record{0x374BE0};

/// Scaled distance to the camera while a ramp part is drawn once more; else 0.
inline constexpr Ptr<f32> ramp_distance{0x36D928};

inline constexpr Ptr<f32> scroll_start_time{0x36D930};  // frame time at which scrolling textures stand at 0

inline constexpr Ptr<Ptr<PoseObject>> last_posed_object{held<0x374BD4>};  // whose pose the palette holds

inline constexpr Ptr<const u32> main_draw_count{0x31CE08};  // how often each part is drawn

}  // namespace title
