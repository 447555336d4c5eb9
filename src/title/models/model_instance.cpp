// Makes model instances and passes their demand for model files on.
#include "title/models/model_instance.h"

#include "title/files/resource_loader.h"
#include "title/maths/bounding_box.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/model_loader.h"
#include "title/scene/scene_models.h"

namespace title {

// Connects model instances in the scene to the resource loader, which holds their files. An
// instance takes one reference to its file when it is made, and its suspended flag records whether
// that reference demands the file or is idle. Suspending and resuming change the flag together
// with the loader's demand, and destruction reads it to give back the right kind of reference. The
// remaining functions store what the instance is posed, lit and drawn with, or use the loaded
// model and its pose to work out where it lies.
Ptr<ResourceRecord> model_file_acquire(Ptr<char> file_name, ModelLoading loading) {
    switch (loading) {
        case ModelLoading::now:
            return resource_acquire(file_name);
        case ModelLoading::queued:
            return resource_acquire(file_name, true);
        case ModelLoading::suspended:
            return resource_acquire_idle(file_name);
        default:
            return nullptr;
    }
}

GUEST_FUNCTION(sub_0016F6D0, model_instance_create);
// The frame is made with the size of a ModelInstance, so the same block can be used as one. When
// that fails, no file is acquired and null is returned, which leaves no reference behind.
Ptr<ModelInstance> model_instance_create(Ptr<char> name, Ptr<char> file_name, ModelLoading loading) {
    const auto instance = scene_frame_create(name, *model_node_type, sizeof(ModelInstance)).as<ModelInstance>();
    if (instance) {
        // With ModelLoading::none the file stays null.
        instance->file = model_file_acquire(file_name, loading);
        instance->flags |= loading == ModelLoading::suspended ? ModelInstance::suspended : 0;
    }
    return instance;
}

GUEST_FUNCTION(sub_0016F750, model_instance_destroy);
void model_instance_destroy(Ptr<SceneFrame> frame) {
    const Ptr<ModelInstance> instance = frame.as<ModelInstance>();
    // The flag must agree with how the reference is held, since an idle reference and a demanding
    // one are given back by different calls.
    if (instance->flags & ModelInstance::suspended) {
        resource_release_idle(instance->file);
    } else {
        resource_release(instance->file);
    }
}

GUEST_FUNCTION(sub_0016FFE0, model_instance_grow_bounds);
bool model_instance_grow_bounds(Ptr<SceneFrame> frame, Vec3& minimum, Vec3& maximum) {
    const Ptr<ResourceRecord> file = frame.as<ModelInstance>()->file;
    const ResourceUse<ModelResource> model(file);
    if (!model) {
        return false;
    }
    // The model's box is added without the frame's own transform. With a centre x of 1 and a half
    // extent of 2, it reaches from -1 to 3.
    BoundingBox box{minimum, maximum};
    box.add({model->centre - model->half_extents, model->centre + model->half_extents});
    minimum = box.low;
    maximum = box.high;
    return true;
}

GUEST_FUNCTION(sub_0016F780, model_instance_suspend);
void model_instance_suspend(Ptr<ModelInstance> instance) {
    resource_drop_demand(instance->file);
    instance->flags |= ModelInstance::suspended;
}

GUEST_FUNCTION(sub_0016F7A0, model_instance_suspend_later);
void model_instance_suspend_later(Ptr<ModelInstance> instance, u8 delay) {
    resource_drop_demand_later(instance->file, delay);
    // Set at once, although the demand ends later; destroying the instance during the delay
    // therefore releases the file as idle.
    instance->flags |= ModelInstance::suspended;
}

GUEST_FUNCTION(sub_0016F7C0, model_instance_resume);
void model_instance_resume(Ptr<ModelInstance> instance, bool queued) {
    resource_demand(instance->file, queued);
    instance->flags &= static_cast<u16>(~ModelInstance::suspended);
}

GUEST_FUNCTION(sub_001700C0, model_instance_set_pose);
Ptr<PoseObject> model_instance_set_pose(Ptr<ModelInstance> instance, Ptr<PoseObject> pose) {
    return instance->pose = pose;
}

GUEST_FUNCTION(sub_001700D0, model_instance_set_morph_weights);
Ptr<TypedObject> model_instance_set_morph_weights(Ptr<ModelInstance> instance, Ptr<TypedObject> morph_weights) {
    return instance->morph_weights = morph_weights;
}

GUEST_FUNCTION(sub_001700E0, model_instance_set_draw_handler);
Ptr<TypedObject> model_instance_set_draw_handler(Ptr<ModelInstance> instance, Ptr<TypedObject> handler) {
    return instance->draw_handler = handler;
}

GUEST_FUNCTION(sub_001700F0, model_instance_set_light_mask);
u32 model_instance_set_light_mask(Ptr<ModelInstance> instance, u32 excluded_lights) {
    return instance->excluded_lights = excluded_lights;
}

Mat4 model_body_place(Ptr<SceneFrame> frame, const Mat4& world) {
    const auto model = frame.as<ModelInstance>();
    // The type is tested first, because pose is a field of model instances and means nothing in
    // another frame.
    if (frame->type != *model_node_type || !frame->is(SceneFrame::culled_by_sphere) || !model->pose) {
        return world;
    }
    Mat4 body;
    pose_object_get_skinning_matrix(model->pose, 0, body);
    // The matrix for index 0 of the pose comes before the world matrix, so the result follows the
    // animated body and not just the frame.
    return body * world;
}

}  // namespace title
