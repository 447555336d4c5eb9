// Leads the questions about a model instance to its model's collision tree.
#include "title/models/model_collision_query.h"

#include "title/collision/collision_query.h"
#include "title/collision/collision_segment.h"
#include "title/collision/collision_tree.h"
#include "title/collision/collision_volume.h"
#include "title/files/resource_cache.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"

namespace title {

/// Asks the tree; false when there is none. The model stays loaded meanwhile.
template <class Question>
static bool ask(const ModelInstance& instance, const Question& question) {
    // Holds the model until the function returns, so the tree stays valid while the question runs.
    // A model that is not available and one without a tree both give false, without calling the
    // question.
    const ResourceUse<ModelResource> model(instance.file);
    return model && model->collision && question(model->collision);
}

// The excluded surfaces are shared state that the walk does not get as an argument, so they are
// written before it starts. They keep their value after the call, even when the model has no tree.
GUEST_FUNCTION(sub_0001BA70, model_collision_query_filtered_box);
bool model_collision_query_filtered_box(Ptr<ModelInstance> instance, const Mat4& box, const Vec3& half_extents,
                                        const Mat4& model_matrix, u32 excluded_surfaces) {
    *query_excluded_surfaces = excluded_surfaces;
    return ask(*instance, [&](Ptr<CollisionTree> tree) {
        return collision_volume_start_filtered_box(box, half_extents, tree, model_matrix);
    });
}

// Unlike the filtered query, this one leaves the excluded surfaces as they are.
GUEST_FUNCTION(sub_00170160, model_collision_query_box);
bool model_collision_query_box(Ptr<ModelInstance> instance, const Mat4& box, const Vec3& half_extents,
                               const Mat4& model_matrix) {
    return ask(*instance, [&](Ptr<CollisionTree> tree) {
        return collision_volume_start_box(box, half_extents, tree, model_matrix);
    });
}

GUEST_FUNCTION(sub_00170100, model_collision_query_sphere);
bool model_collision_query_sphere(Ptr<ModelInstance> instance, const Mat4& sphere, const Vec3& prune_extents,
                                  f32 radius, const Mat4& hit_matrix) {
    return ask(*instance, [&](Ptr<CollisionTree> tree) {
        return collision_volume_start_sphere(sphere, prune_extents, tree, radius, hit_matrix);
    });
}

// No matrix is passed, unlike for boxes and spheres, so the segment must already be given in the
// space of the tree's vertices. The end is handed on as a changeable reference, so callers should
// not count on it staying the same.
GUEST_FUNCTION(sub_0001BE30, model_collision_query_nearest_hit);
bool model_collision_query_nearest_hit(Ptr<ModelInstance> instance, const Vec3& start, Vec3& end, Vec3& hit_point,
                                       Vec3* normal, CollisionHit* hit) {
    return ask(*instance, [&](Ptr<CollisionTree> tree) {
        return collision_segment_walk_nearest(start, end, tree, tree->root, hit_point, normal, hit);
    });
}

// Here the caller's end is constant and the result goes to hit_end instead. Without a tree nothing
// is written to hit_end, so look at the return value first.
GUEST_FUNCTION(sub_001701B0, model_collision_query_segment);
bool model_collision_query_segment(Ptr<ModelInstance> instance, const Vec3& start, const Vec3& end, Vec3& hit_end,
                                   Vec3* normal, CollisionHit* hit) {
    return ask(*instance, [&](Ptr<CollisionTree> tree) {
        return collision_segment_start_all(start, end, tree, hit_end, normal, hit);
    });
}

}  // namespace title
