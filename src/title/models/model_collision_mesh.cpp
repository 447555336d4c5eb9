// Gathers the triangles of all parts over vertices that they share.
#include "title/models/model_collision_mesh.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstdio>
#include <map>
#include <vector>

#include "title/collision/collision_tree_build.h"
#include "title/maths/bounding_box.h"
#include "title/models/model_definition.h"
#include "title/system/heap.h"

namespace title {

namespace {

/// Triangles whose vertices have one number for each place.
class SharedMesh {
  public:
    // Numbers all positions of the part first, then rewrites its triangles with those numbers. If
    // the third position of a second part equals vertex 0 of the first, its index 2 becomes 0, and
    // the two parts are joined there.
    void add(const PartDef& part) {
        const std::span<Vec3> positions = part.mesh->all_positions();
        std::vector<u32> numbers;
        numbers.reserve(positions.size());
        for (const Vec3& position : positions) {
            numbers.push_back(number_of(position));
        }
        const std::span<u16> indices = part.mesh->all_indices();
        // One or two indices left over at the end are ignored: 8 indices give the triangles at 0
        // and 3, as 6 + 3 exceeds 8.
        for (u32 i = 0; i + 3 <= indices.size(); i += 3) {
            const auto corners = indices.subspan(i, 3);
            // A triangle that names a position the part does not have is dropped, since there is
            // no number to look up for it.
            if (std::ranges::max(corners) < numbers.size()) {
                const auto number = [&](u32 corner) { return static_cast<u16>(numbers[corners[corner]]); };
                triangles_.push_back({{number(0), number(1), number(2)}, part.surface});
            }
        }
    }

    Ptr<CollisionTree> build_tree() const {
        if (triangles_.empty()) {
            return nullptr;
        }
        // Counts places after merging, so a model may have more vertices than this in its parts
        // and still pass.
        if (vertices_.size() > CollisionTree::vertex_limit) {
            std::fprintf(stderr, "[MODEL] a model is too large to bump into\n");
            return nullptr;
        }
        const auto triangles = copy_to_guest(triangles_);
        const auto vertices = copy_to_guest(vertices_);
        Ptr<CollisionTree> tree;
        if (triangles && vertices) {
            tree = collision_tree_build(static_cast<u32>(triangles_.size()), triangles,
                                        static_cast<u32>(vertices_.size()), vertices);
        }
        // The copies serve only as input and are freed whether or not the build worked, so the
        // tree must not point into them.
        heap_free(triangles);
        heap_free(vertices);
        return tree;
    }

  private:
    u32 number_of(const Vec3& position) {
        // Taken before the insertion, this is the index that push_back gives the vertex below,
        // which keeps the map and the list in step.
        const u32 next = static_cast<u32>(vertices_.size());
        // NaN differs from itself, so a position that contains one fails this test and gets a new
        // vertex each time instead of being merged.
        const bool is_number = position.x == position.x && position.y == position.y && position.z == position.z;
        if (is_number) {
            const Vec3 key = position + Vec3{};  // turns -0 into 0
            // Places are compared bit by bit, so vertices that are only very close stay apart. For
            // a known place try_emplace keeps the old number.
            const auto [found, is_new] = numbers_.try_emplace(std::bit_cast<std::array<u32, 3>>(key), next);
            if (!is_new) {
                return found->second;
            }
        }
        vertices_.push_back({position, 0});
        return next;
    }

    template <class T>
    static Ptr<T> copy_to_guest(const std::vector<T>& items) {
        const Ptr<T> copy = heap_new_temporary<T>(static_cast<u32>(items.size()));
        if (copy) {
            std::copy(items.begin(), items.end(), copy.get());
        }
        return copy;
    }

    std::vector<CollisionTriangle> triangles_;
    std::vector<CollisionSourceVertex> vertices_;
    std::map<std::array<u32, 3>, u32> numbers_;
};

}  // namespace

GUEST_FUNCTION(sub_0016CD60, model_collision_mesh_measure_bounds);
void model_collision_mesh_measure_bounds(Ptr<ModelDef> model) {
    BoundingBox box;
    for (const PartDef& part : model->all_parts()) {
        for (const Vec3& position : part.mesh->all_positions()) {
            box.add(position);
        }
    }
    model->centre = box.centre();
    model->half_extents = box.half_extents();
    model->radius = 0;
    // Needs a second pass because the centre is known only after the first. The radius reaches to
    // the farthest vertex, not to the box's corner: with vertices at 1 and -1 on each axis it is
    // 1, not 1.73.
    for (const PartDef& part : model->all_parts()) {
        for (const Vec3& position : part.mesh->all_positions()) {
            const f64 distance = ::distance(position, model->centre);
            if (distance > model->radius) {
                model->radius = static_cast<f32>(distance);
            }
        }
    }
}

GUEST_FUNCTION(sub_0016CF70, model_collision_mesh_build);
Ptr<CollisionTree> model_collision_mesh_build(Ptr<ModelDef> model) {
    const std::span<PartDef> parts = model->all_parts();
    const auto is_left_out = [](const PartDef& part) { return (part.collision & PartDef::no_collision) != 0; };
    const auto is_forced = [](const PartDef& part) { return (part.collision & PartDef::forced_collision) != 0; };
    // This also holds for a model without parts. Both tests only add flags, so one that the model
    // already carries stays set.
    if (std::ranges::all_of(parts, is_left_out)) {
        model->flags |= ModelDef::no_collision;
    }
    if (std::ranges::any_of(parts, is_forced)) {
        model->flags |= ModelDef::forced_collision;
    }
    // Forced collision outweighs the ban, for the whole model here and for single parts below. If
    // only the model is forced and all its parts are left out, the mesh stays empty and the result
    // is still null.
    if ((model->flags & ModelDef::no_collision) && !(model->flags & ModelDef::forced_collision)) {
        return nullptr;
    }
    SharedMesh mesh;
    for (const PartDef& part : parts) {
        if (!is_left_out(part) || is_forced(part)) {
            mesh.add(part);
        }
    }
    const Ptr<CollisionTree> tree = mesh.build_tree();
    // Follows the tree itself, so it is also false when the mesh had no usable triangle, had too
    // many vertices or could not be allocated.
    model->has_collision = tree != nullptr;
    return tree;
}

}  // namespace title
