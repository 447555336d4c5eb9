// List objects hang under the objects that they belong to, and darken the ground below them.
#include "title/objects/ground_shades.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "guest/substitute.h"
#include "title/collision/collision_query.h"
#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_state.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/models/frame_tree_walk.h"
#include "title/models/model_collision_query.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_traversal.h"
#include "title/system/heap.h"

namespace title {

// Darkens the ground below objects with a spot texture laid over nearby surfaces. The draw
// callback only queues a shade along with its room; draw_all later takes the whole queue, rebuilds
// the geometry of shades that have moved, and draws them with one material. A shade whose built
// position is set to nowhere counts as moved, which is how creation, a reset and a newly loaded
// room ask for a rebuild. ground_shade_init must run before shades are created, as it registers
// their node type.
static constexpr Number nowhere{0x1FBE6C, 10000};

constexpr Ptr<s32> ground_shade_users{0x3477FC};

GUEST_FUNCTION(sub_000E6250, ground_shade_init);
void ground_shade_init() {
    if ((*ground_shade_users)++ == 0) {
        *ground_shade_node_type = node_type_register({.draw = ground_shade_queue, .destroy = ground_shade_destroy});
        *ground_shade_texture = resource_acquire(Text{0x20A87C, "spot.tga"});
        *ground_shade_queue_count = 0;
        *ground_shade_room_count = 0;
    }
}

GUEST_FUNCTION(sub_000E62B0, ground_shade_shutdown);
void ground_shade_shutdown() {
    // Texture and node type are shared by all users, so only the last one to leave gives them up.
    if (--*ground_shade_users == 0) {
        resource_release(*ground_shade_texture);
        node_type_release(*ground_shade_node_type);
    }
}

GUEST_FUNCTION(sub_000E5530, ground_shade_create);
Ptr<GroundShade> ground_shade_create(Ptr<char> name) {
    const auto object = scene_frame_create(name, *ground_shade_node_type, sizeof(GroundShade)).as<GroundShade>();
    if (object) {
        // Far from where objects stand, so the first draw finds that the shade has moved and
        // builds it.
        object->built_x = object->built_z = nowhere;
    }
    *ground_shade_queue_count = 0;
    *ground_shade_room_count = 0;
    return object;
}

GUEST_FUNCTION(sub_000E5590, ground_shade_destroy);
void ground_shade_destroy(Ptr<GroundShade> object) {
    // The first array tells whether there is geometry at all. Clearing the pointers makes a second
    // call harmless, but the counts stay as they are, so callers that keep the object must set
    // them to 0.
    if (object->elements[0]) {
        for (Ptr<void>& elements : object->elements) {
            heap_free(elements);
            elements = nullptr;
        }
    }
}

constexpr Array<Ptr<GroundShade>, 300> queued_ground_shades{held<0x347340>};  // to be drawn in this frame

GUEST_FUNCTION(sub_000E55D0, ground_shade_queue);
void ground_shade_queue(Ptr<GroundShade> object, const Mat4&, bool) {
    // A full queue of 300 drops further shades for this frame.
    if (*ground_shade_queue_count != queued_ground_shades.size()) {
        // Looked up anew each time, since forget_new_rooms compares it with the rooms just loaded.
        object->room = room_find_by_frame(object);
        queued_ground_shades[(*ground_shade_queue_count)++] = object;
    }
}

GUEST_FUNCTION(sub_000E6150, ground_shade_add_room);
void ground_shade_add_room(Ptr<RoomRecord> room) {
    const auto rooms = ground_shade_rooms.first(*ground_shade_room_count);
    // Reuses a slot that forget_new_rooms has emptied before the list grows: with three slots in
    // use and the second null, the room goes there and the count stays 3.
    const auto free = std::ranges::find(rooms, nullptr);  // its room has been dealt with
    if (free != rooms.end()) {
        *free = room;
    } else if (*ground_shade_room_count < u32{ground_shade_rooms.size()}) {
        // With all 100 slots taken, the room is not noted.
        ground_shade_rooms[(*ground_shade_room_count)++] = room;
    }
}

GUEST_FUNCTION(sub_000E6170, ground_shade_reset_tree);
void ground_shade_reset_tree(Ptr<SceneFrame> frame) {
    if (frame->type == *ground_shade_node_type) {
        const auto object = frame.as<GroundShade>();
        ground_shade_destroy(object);
        object->built_x = object->built_z = nowhere;
        // The arrays were just freed, so the counts must say that nothing is left to draw until
        // the next build.
        std::ranges::fill(object->element_counts, u16{0});
    }
    scene_frame_for_each_child(frame, 0, ground_shade_reset_tree);
}

GUEST_FUNCTION(sub_000E6240, ground_shade_reset_room);
void ground_shade_reset_room(Ptr<RoomRecord> room) {
    ground_shade_reset_tree(room->frame);
}

GUEST_FUNCTION(sub_000E6200, ground_shade_find);
Ptr<GroundShade> ground_shade_find(Ptr<SceneFrame> frame) {
    if (frame->type == *ground_shade_node_type) {
        return frame.as<GroundShade>();
    }
    // Depth first: everything below one child is searched before the next child.
    for (Ptr<SceneLink> link = frame->links[SceneLink::to_child]; link; link = link->next) {
        if (const Ptr<GroundShade> found = ground_shade_find(link->frame)) {
            return found;
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_0013B930, ground_shade_detach);
void ground_shade_detach(Ptr<NamedObject> object) {
    Ptr<SceneLink> link = object->frame ? object->frame->links[SceneLink::to_child] : nullptr;
    while (link) {
        const Ptr<SceneFrame> child = link->frame;
        // Moves on before the child is destroyed, because its link may go with it.
        link = link->next;
        if (child->type == *ground_shade_node_type) {
            scene_frame_destroy(child);
        }
    }
}

GUEST_FUNCTION(sub_0013B9E0, ground_shade_detach_entry);
void ground_shade_detach_entry(Ptr<NamedObject> object) {
    ground_shade_detach(object);
}

/// Which classes have such an object is known to the game alone; here, it lies below what can be picked up.
static void attach(Ptr<NamedObject> object) {
    if (object->class_number != ObjectClass::collectible || !object->frame) {
        return;
    }
    if (const Ptr<GroundShade> below = ground_shade_create(object->name)) {
        // Hung directly under the object's frame, which is where ground_shade_detach looks for it.
        scene_frame_attach_as_local(object->frame, below, 0);
    }
}
GUEST_SUBSTITUTE(sub_0013B990, attach);

// ---- The models around an object ----

static bool is_see_through(Ptr<ModelResource> model) {
    // One part that does not blend with what lies behind it, or has no materials, makes the model
    // count as solid. A model without parts counts as see-through, since the test then holds for
    // an empty list.
    return std::ranges::all_of(items(model->parts, model->part_count), [](const ModelPart& part) {
        return part.materials && part.materials->block.destination_blend != 0;
    });
}

static bool is_near(Ptr<SceneFrame> model, const Vec3& point, f32 extra) {
    const Vec3 centre = transform(model->centre.xyz(), scene_frame_world(model));
    const f32 dx = point.x - centre.x, dz = point.z - centre.z;
    const Vec4& half = model->half_extents;
    // Compares squares, so extra is a squared length too. With half extents 3 and 4 and extra 25
    // the limit is 50: a distance of 7 (49) is near, 7.1 (50.41) is not.
    return dx * dx + dz * dz < half.x * half.x + half.z * half.z + extra;
}

template <class Add>
static void gather_models(Ptr<SceneFrame> frame, const Vec3& point, f32 extra, const Add& add) {
    if (frame->type == *model_node_type) {
        const auto instance = frame.as<ModelInstance>();
        const ResourceUse<ModelResource> model(instance->file);
        // The resource is checked first because the next test reads its parts.
        if (model && !is_see_through(model) && is_near(instance, point, extra)) {
            add(instance);
        }
    }
    scene_frame_for_each_child(frame, SceneLink::is_visitor,
                               [&](Ptr<SceneFrame> child) { gather_models(child, point, extra, add); });
}

GUEST_FUNCTION(sub_000E5610, ground_shade_gather_models);
u32 ground_shade_gather_models(Ptr<SceneFrame> frame, Ptr<Ptr<ModelInstance>> models, u32 count, const Vec3& point,
                               f32 extra) {
    constexpr u32 limit = 1000;  // the game's own drawing has room for a few more
    gather_models(frame, point, extra, [&](Ptr<ModelInstance> model) {
        // The count passed in is included, so a call that starts with 998 adds at most two models.
        // The walk goes on after that without storing more.
        if (count < limit) {
            models[count++] = model;
        }
    });
    return count;
}

// ---- For images without the game's own code, which alone knows how it makes the triangles ----

/// The triangles around a point, which have their place in the texture as if it lay on them from above.
static std::vector<BatchVertex> lay_on_ground(Ptr<RoomRecord> room, const Vec3& point, f32 radius, f32 depth) {
    constexpr f32 least_slope = 0.5f;  // cosine
    Mat4 box = identity;
    // Centred half the depth lower, so the box reaches from the point downwards: with the point at
    // height 10 and depth 6, it spans heights 4 to 10.
    box.translation() = point - Vec3{0, depth / 2, 0};
    // The hits gather in a shared list between begin and end, so they have to be read before the
    // query ends.
    collision_query_begin();
    gather_models(room->frame, point, radius * radius, [&](Ptr<ModelInstance> model) {
        model_collision_query_box(model, box, {radius, depth / 2, radius}, scene_frame_world(model));
    });
    std::vector<BatchVertex> vertices;
    for (const CollisionHit& hit : items(*collision_hits, *collision_hit_count)) {
        const Vec3 &a = hit.corners[0].xyz(), &b = hit.corners[1].xyz(), &c = hit.corners[2].xyz();
        // Leaves out walls: a cosine of 0.5 allows slopes of up to 60 degrees. The absolute value
        // makes the winding of the triangle irrelevant.
        if (std::fabs(normalised(cross(b - a, c - a)).y) < least_slope) {
            continue;
        }
        for (const Vec3& corner : {a, b, c}) {
            // Scales the offset so that the radius spans half the texture. With radius 4, a corner
            // 4 to the side gives 0.5 and lands on the edge at 1, while the point itself lands at
            // 0.5. Corners further out fall outside 0 to 1, where draw_all clamps the texture.
            const Vec3 place = (corner - point) * (0.5f / radius);
            vertices.push_back({.position = corner, .colour = 0xFFFFFFFF, .texture = {place.x + 0.5f, place.z + 0.5f}});
        }
    }
    collision_query_end();
    return vertices;
}

/// Lays the spot on the ground below the object that the ground shade hangs on.
static void build_geometry(Ptr<GroundShade> object) {
    // Lower corner with which the search for an object's bounds begins.
    constexpr Number ground_shade_bounds_first{0x20A878, 100000};
    // Upper corner with which the search for an object's bounds begins.
    constexpr Number ground_shade_bounds_last{0x20A874, -100000};
    // 65535, the largest u16 that holds whole triangles, here 21845 of them.
    constexpr u16 vertex_limit = 0xFFFF / 3 * 3;
    constexpr f32 reach = 3;  // down to so many times the size of the object
    // Old geometry goes first, so each early return below leaves an empty shade and not an
    // outdated one.
    ground_shade_destroy(object);
    object->element_counts[0] = 0;
    // Starts inside out, so that any real corner replaces these values. If no bounds are found,
    // low stays above high and the check below ends the build.
    Vec3 low{ground_shade_bounds_first, ground_shade_bounds_first, ground_shade_bounds_first},
        high{ground_shade_bounds_last, ground_shade_bounds_last, ground_shade_bounds_last};
    const Ptr<RoomRecord> room = room_find_by_frame(object);
    if (object->parent_link()) {
        // Measures the object above the shade, not the shade itself.
        frame_tree_walk_get_bounds(object->parent_link()->frame, low, high, nullptr);
    }
    if (!room || !(low.y < high.y)) {
        return;
    }
    object->world_centre = (low + high) * 0.5f;
    // Half the diagonal of the bounds: a size of 4 by 4 by 2 gives radius 3, and the search then
    // goes 9 down from the centre.
    const f32 radius = length(high - object->world_centre);
    const std::vector<BatchVertex> vertices = lay_on_ground(room, object->world_centre, radius, reach * radius);
    // Limited before the cast, which would otherwise wrap a larger number.
    const auto count = static_cast<u16>(std::min<std::size_t>(vertices.size(), vertex_limit));
    const auto elements = count ? heap_new<BatchVertex>(count) : nullptr;
    // Without memory or surfaces the shade stays empty, with count 0.
    if (elements) {
        std::copy_n(vertices.begin(), count, elements.get());
        object->elements[0] = elements;
        object->element_counts[0] = count;
    }
}
GUEST_SUBSTITUTE(sub_000E5980, build_geometry);

static void draw_geometry(Ptr<GroundShade> object) {
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (const BatchVertex& vertex : items(object->elements[0].as<BatchVertex>(), object->element_counts[0])) {
        run.add(vertex);
    }
}
GUEST_SUBSTITUTE(sub_000E5C80, draw_geometry);

/// Objects of rooms that have been switched on since are built anew, once the ground below them is loaded.
static void forget_new_rooms(std::span<Ptr<GroundShade>> queue) {
    for (Ptr<RoomRecord>& room : ground_shade_rooms.first(*ground_shade_room_count)) {
        // A room that is still loading keeps its slot and is checked again at the next draw.
        if (!room || !room_is_ready(room)) {
            continue;
        }
        for (const Ptr<GroundShade> object : queue) {
            if (object->room == room) {
                object->built_x = object->built_z = nowhere;
            }
        }
        // Frees the slot for ground_shade_add_room.
        room = nullptr;
    }
}

static void draw_all() {
    constexpr u32 bias = 1;
    constexpr Number least_move{0x204C64, 0.001};
    const auto queue = queued_ground_shades.first(static_cast<u32>(*ground_shade_queue_count));
    *ground_shade_queue_count = 0;
    // Has to precede the loop below, which reads the built positions that this resets.
    forget_new_rooms(queue);
    const ResourceUse<TextureRecord> texture(*ground_shade_texture);
    if (queue.empty() || !texture) {
        return;
    }
    render_reset_draw_state();
    render_set_view(*scene_camera, *scene_camera_world);
    // The vertices were built in world coordinates, so no object matrix may be applied.
    render_set_world(identity);
    // The texture adds no colour of its own and only dims what is there: an alpha of 0.25 leaves
    // 75 percent of the ground's brightness.
    material_block_apply({.colours = MaterialBlock::texture_alone,
                          .alphas = MaterialBlock::texture_alone,
                          .textures = {texture},
                          .clamping = {MaterialBlock::clamped},
                          .source_blend = MaterialBlock::not_at_all,
                          .destination_blend = MaterialBlock::by_rest_of_alpha});
    render_set_depth_bias(bias);
    for (const Ptr<GroundShade> object : queue) {
        const Vec3 place = scene_frame_world(object).translation();
        // Height is not compared, so an object that moves straight up or down keeps its geometry.
        const bool has_moved =
            std::fabs(place.x - object->built_x) > least_move || std::fabs(place.z - object->built_z) > least_move;
        // A hidden shade keeps its old built position, so a move made meanwhile is noticed once it
        // shows again.
        if (has_moved && !object->is(SceneFrame::hidden)) {
            build_geometry(object);
            // Noted even if nothing could be built, so an empty shade is not tried again in every
            // frame.
            object->built_x = place.x;
            object->built_z = place.z;
        }
        draw_geometry(object);
    }
    // The bias is render state and would otherwise carry over to later drawing.
    render_clear_depth_bias();
}
GUEST_SUBSTITUTE(sub_000E5750, draw_all);

}  // namespace title
