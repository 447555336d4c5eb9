// Places a model file in the scene as an object that can be suspended, resumed, lit and posed.
#pragma once

#include "guest/guest.h"
#include "title/scene/scene_frame.h"

namespace title {

struct LightNode;
struct ModelMaterial;
struct PoseObject;
struct ResourceRecord;

struct ModelInstance : SceneFrame {
    static constexpr u16 suspended = 0x4000;  // a flag: the instance does not demand its file

    Ptr<ResourceRecord> file;  // null: the instance is never drawn
    Ptr<PoseObject> pose;      // the skeleton that bends it
    Ptr<TypedObject> morph_weights;
    Ptr<TypedObject> draw_handler;  // called before each draw
    Ptr<TypedObject> part_handler;  // moves the textures of each part
    u32 unknown_244[2];
    u16 material_variant;  // which material of each part is used
    u16 light_count;
    Ptr<LightNode> lights[9];  // that lit it last
    u32 excluded_lights;       // a mask
    u32 override_count;
    Ptr<ModelMaterial> overrides;  // used instead of the model's own materials
    Ptr<SceneFrame> ramp_light;    // null: the first light that shines in one direction
    u32 unknown_308[3];
};
static_assert(sizeof(ModelInstance) == 320);

enum class ModelLoading : u32 { none = 0, now = 1, queued = 2, suspended = 3 };

/// Returns a new reference to a file, as its user wants it loaded.
Ptr<ResourceRecord> model_file_acquire(Ptr<char> file_name, ModelLoading loading);

/// Makes a scene frame that shows a model file.
Ptr<ModelInstance> model_instance_create(Ptr<char> name, Ptr<char> file_name, ModelLoading loading);

/// Callbacks of the model node type. The box is widened only when the model is loaded.
void model_instance_destroy(Ptr<SceneFrame> instance);
bool model_instance_grow_bounds(Ptr<SceneFrame> instance, Vec3& minimum, Vec3& maximum);

/// Give up the instance's need of its file, which is unloaded when no other instance needs it: at once, or after so
/// many ticks.
void model_instance_suspend(Ptr<ModelInstance> instance);
void model_instance_suspend_later(Ptr<ModelInstance> instance, u8 delay);

/// Takes a suspension back and loads the file if it is gone, at once or on the loader thread.
void model_instance_resume(Ptr<ModelInstance> instance, bool queued);

// These return what they are given.

Ptr<PoseObject> model_instance_set_pose(Ptr<ModelInstance> instance, Ptr<PoseObject> pose);
Ptr<TypedObject> model_instance_set_morph_weights(Ptr<ModelInstance> instance, Ptr<TypedObject> morph_weights);
Ptr<TypedObject> model_instance_set_draw_handler(Ptr<ModelInstance> instance, Ptr<TypedObject> handler);
u32 model_instance_set_light_mask(Ptr<ModelInstance> instance, u32 excluded_lights);

}  // namespace title
