// The box of an object holds the boxes of all its models, as seen from its own frame.
#include "title/objects/named_object_bounds.h"

#include "title/files/resource_cache.h"
#include "title/maths/bounding_box.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/objects/named_objects.h"
#include "title/objects/named_volume.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_link.h"

namespace title {

namespace {

// A posed model that is culled by its sphere may have been carried away from its frame by its
// first bone. The matrix of bone 0 is therefore applied first and the world matrix after it.
Mat4 place_of_model(Ptr<ModelInstance> model) {
    const Mat4& world = scene_frame_world(model);
    if (!model->is(SceneFrame::culled_by_sphere) || !model->pose) {
        return world;
    }
    GuestLocal<Mat4> root;
    pose_object_get_skinning_matrix(model->pose, 0, *root);
    return *root * world;
}

// A model whose file cannot be used leaves the box as it was.
void grow_by_model(Ptr<ModelInstance> instance, Vec3& minimum, Vec3& maximum, const Mat4& reference) {
    const ResourceUse<ModelResource> model(instance->file);
    if (!model) {
        return;
    }
    // Leads from the model to the world and from there into the reference frame. The inverse is
    // the rigid one, so the reference should only turn and shift, not scale.
    const Mat4 place = place_of_model(instance) * rigid_inverse(reference);
    BoundingBox box{minimum, maximum};
    box.add(model->centre, model->half_extents, place);
    minimum = box.low;
    maximum = box.high;
}

}  // namespace

// An object without a frame keeps its old box.
GUEST_FUNCTION(sub_00024C60, named_object_measure);
void named_object_measure(Ptr<NamedObject> object) {
    constexpr Number bounds_start_minimum{0x1FBE6C, 10000};
    constexpr Number bounds_start_maximum{0x1FBE68, -10000};  // below every coordinate of a model
    const Ptr<SceneFrame> frame = object->frame;
    if (!frame) {
        return;
    }
    scene_link_mark_stale(frame);
    scene_frame_update_bounds(frame);
    // Taken as a copy, so that the reference stays the same while the world matrices of the
    // children are worked out.
    const Mat4 world = scene_frame_world(frame);
    const f32 far_away = bounds_start_minimum, far_below = bounds_start_maximum;
    // The box starts inside out, so that the first model replaces both corners. If it reaches from
    // -2 to 6 along x, centre.x becomes 2 and half_extents.x 4.
    Vec3 minimum{far_away, far_away, far_away}, maximum{far_below, far_below, far_below};
    named_object_grow_bounds(frame, minimum, maximum, world);
    object->centre = (minimum + maximum) * 0.5f;
    object->half_extents = (maximum - minimum) * 0.5f;
    // Spell fog and objects that are not shown get the new box but no new volume.
    if (object->class_number != ObjectClass::spell_fog && object->shown) {
        named_volume_copy(object, Text{0x1FBE58, "extents"});  // its definition may know better than the model
    }
}

GUEST_FUNCTION(sub_00024A70, named_object_grow_bounds);
void named_object_grow_bounds(Ptr<SceneFrame> frame, Vec3& minimum, Vec3& maximum, const Mat4& reference) {
    if (!node_types[frame->type].bounds) {
        // A node type without bounds throws away what was gathered so far and shrinks the box to
        // the origin. Its children are still visited and widen the box from there.
        minimum = maximum = {};
    } else if (frame->type == *model_node_type) {
        grow_by_model(frame.as<ModelInstance>(), minimum, maximum, reference);
    }
    scene_frame_for_each_child(frame, SceneLink::is_visitor, [&](Ptr<SceneFrame> child) {
        named_object_grow_bounds(child, minimum, maximum, reference);
    });
}

// Frames that are not models take no mask themselves but pass it on, so models below a plain frame
// are reached too.
GUEST_FUNCTION(sub_00024D40, named_object_set_light_mask);
void named_object_set_light_mask(Ptr<SceneFrame> frame, u32 mask) {
    if (frame->type == *model_node_type) {
        model_instance_set_light_mask(frame.as<ModelInstance>(), mask);
    }
    scene_frame_for_each_child(frame, own_parts_only,
                               [&](Ptr<SceneFrame> child) { named_object_set_light_mask(child, mask); });
}

}  // namespace title
