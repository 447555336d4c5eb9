// Behind the surface of a mirror lies nothing: first the mirrored scene fills the picture, then the surface is drawn
// unseen, into the depth only, so that the scene itself covers all but the mirror.
#include "title/effects/screen/level_mirror.h"

#include <algorithm>

#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_transform.h"
#include "title/files/resource_cache.h"
#include "title/maths/matrix_builders.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_traversal.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

/// The mirrored room is a copy that lies so far below the real one.
constexpr Number depth_of_copy{0x20443C, 2000};

constexpr Ptr<Ptr<RoomRecord>> first_mirror_surface_room{held<0x34F964>};  // holds the mirror surface
// Lowering moves all three points by the same amount, so apart from rounding this equals
// first_mirror_normal; only the point and the distance of the lowered plane differ from the real
// one.
constexpr Ptr<Vec3> first_mirror_lowered_normal{0x34F934};
constexpr Ptr<Vec4> first_mirror_lowered_point{0x34F948};  // of the lowered plane about which the scene is mirrored
constexpr Ptr<Ptr<RoomRecord>> second_mirror_surface_room{held<0x34F988>};  // holds the mirror surface
constexpr Ptr<Vec3> second_mirror_lowered_normal{0x34F96C};
constexpr Ptr<Vec4> second_mirror_lowered_point{0x34F9A0};

/// Shown only while the reflection is drawn; the mirror's camera hangs in it.
constexpr Text first_mirrored_room_name{0x20ACA8, "room1"};

// What the shared drawing code must know of one mirror. The members are addresses, not values, so
// the two constants below can exist before a level is loaded: the load and create functions fill
// the places, and each use reads what stands there at that moment.
struct Mirror {
    Ptr<Ptr<CameraNode>> camera;
    Ptr<Ptr<RoomRecord>> surface_room;
    Ptr<char> mirrored_room_name;
    Ptr<Vec3> lowered_normal;
    Ptr<Vec4> lowered_point;
};
constexpr Mirror object_mirror{first_mirror_camera, first_mirror_surface_room, first_mirrored_room_name,
                               first_mirror_lowered_normal, first_mirror_lowered_point};
constexpr Mirror point_mirror{second_mirror_camera, second_mirror_surface_room, second_mirrored_room_name,
                              second_mirror_lowered_normal, second_mirror_lowered_point};

// Create, release, load and draw of the point mirror all ask this same question, so its answer
// must not change between creating the camera and releasing it.
bool level_has_point_mirror() {
    constexpr Level cutscene_before_mirror{56};
    return level_is_in_hub() || *current_level == cutscene_before_mirror;
}

void create_camera(const Mirror& mirror, Ptr<char> name) {
    // Starting values, which place_camera replaces with those of the player's view before each
    // drawing. By the sum in reset_depth, the picture at depth z reaches z / 2.4 sideways and z /
    // 3.2 upwards, a ratio of 4 to 3.
    constexpr f32 x_scale = 2.4f, y_scale = 3.2f;
    *mirror.camera = camera_node_create(name);
    if (*mirror.camera) {
        camera_node_set_scale(*mirror.camera, x_scale, y_scale);
    }
}

// The pointer is cleared after the node is destroyed, so a second call does nothing and the draw
// functions see that there is no camera.
void release_camera(const Mirror& mirror) {
    if (*mirror.camera) {
        scene_frame_destroy(*mirror.camera);
        *mirror.camera = nullptr;
    }
}

/// The number of the first or last part of that name; -1 without one.
s32 find_part(Ptr<RoomRecord> room, Ptr<char> name, bool last) {
    s32 found = -1;
    // Without "last" the loop ends at the first match; with it, later matches overwrite earlier
    // ones. If parts 1 and 2 both have the name, the result is 1 or 2 respectively. A null room
    // ends the loop at once and leaves -1.
    for (u32 i = 0; room && i < room->instance_count && (last || found < 0); ++i) {
        if (text_equals(room->instances[i].name, name)) {
            found = static_cast<s32>(i);
        }
    }
    return found;
}

// Turns the -1 of find_part, or a missing room, into null, which the draw functions test. The
// frame is taken for a model instance without looking at its type, so the part names must belong
// to models.
Ptr<ModelInstance> surface_of(Ptr<RoomRecord> room, s32 part) {
    return room && part >= 0 ? room->instances[part].frame.as<ModelInstance>() : nullptr;
}

// Swapping the second and third point turns the normal round. Its length is the sine of the angle
// between the two edges, thus 1 for a right angle; the side tests hold for other lengths too,
// because the plane's distance is worked out with the same normal.
Vec3 normal_of(const Vec3& point, const Vec3& second, const Vec3& third) {
    return cross(normalised(second - point), normalised(third - point));
}

// Takes a place in the real room to the same place in the copy: a height of 150 becomes -1850.
Vec3 lowered(Vec3 point) {
    point.y = static_cast<f32>(point.y - depth_of_copy);
    return point;
}

/// A mirror leaves the colours behind it as they are; else the surface covers them.
void set_mirrors(const ModelPart& part, bool mirrors) {
    if (!part.materials) {
        return;
    }
    // The block belongs to the model's resource and not to one instance, so a change outlasts this
    // call and reaches whatever else draws with these materials.
    MaterialBlock& block = part.materials->block;
    // With shares of 0 and 1 the result is the colour already in the picture; with 1 and 0 it is
    // the surface's own.
    block.source_blend = mirrors ? 0 : 1;
    block.destination_blend = mirrors ? 1 : 0;
    // Needed in both cases: an unseen surface must still leave its depth, or what is drawn later
    // behind the mirror would cover the reflection.
    block.writes_depth = 1;
    block.depth_comparison = 0;
    // Switching back leaves this field as it is, so a part that has mirrored once keeps
    // colour_alone.
    if (mirrors) {
        block.colours = MaterialBlock::colour_alone;
    }
}

// Puts the mirror's camera into the copy of the room, at the place and with the lens of the
// player's view.
void place_camera(const Mirror& mirror, const Mat4& view_world) {
    const Ptr<CameraNode> view = *view_camera, camera = *mirror.camera;
    const Ptr<RoomRecord> mirrored = room_find_by_name(mirror.mirrored_room_name);
    // Done at the first drawing only, since the camera then has a parent. If the mirrored room is
    // not found, the camera stays unattached and is placed all the same.
    if (!camera->parent_link() && mirrored) {
        scene_frame_attach(mirrored->frame, camera, SceneLink::is_visitor);
    }
    // The reflection must have the same picture size as the player's view, or it would not line up
    // with the surface through which it is seen.
    camera_node_set_scale(camera, static_cast<f32>(camera_node_get_scale(view, 'x')),
                          static_cast<f32>(camera_node_get_scale(view, 'y')));
    camera->near_plane = view->near_plane;
    camera->unknown_264 = view->unknown_264;
    camera->fade_amount = view->fade_amount;
    Mat4 place = view_world;
    // Only the place is lowered; the direction of view stays that of the player. The reflection
    // itself comes from the mirror matrix, set in draw_mirrored_scene.
    place.translation() = lowered(place.translation());
    scene_frame_place(camera, place);
    // view_world is already interpolated for this picture, so the camera must not be blended a
    // second time from its last place.
    scene_frame_skip_blend(camera);
}

void show(Ptr<RoomRecord> room, bool visible) {
    if (room) {
        scene_frame_set_visible(room->frame, visible);
    }
}

// Draws the copy of the room as the mirror shows it. Camera and mirror plane are both lowered by
// the same depth, so they stand to each other as the player's view does to the real mirror.
void draw_mirrored_scene(const Mirror& mirror) {
    const Ptr<RoomRecord> mirrored = room_find_by_name(mirror.mirrored_room_name), surface = *mirror.surface_room;
    show(mirrored, true);
    // The room with the surface is hidden meanwhile, so the mirror does not stand in its own
    // reflection.
    show(surface, false);
    // Must be set before scene_is_mirrored is raised and the scene is drawn. The flag goes down
    // straight afterwards, so that the player's own view is not mirrored.
    mat4_set_mirror(*mirror_matrix, *mirror.lowered_normal, mirror.lowered_point->xyz());
    *scene_is_mirrored = 1;
    scene_traversal_draw(*mirror.camera);
    *scene_is_mirrored = 0;
    // Both rooms are set to fixed states, not to those they had before: afterwards the copy is
    // hidden and the surface room visible.
    show(mirrored, false);
    show(surface, true);
}

/// Makes the whole picture as deep as can be, without touching its colours.
void reset_depth(Ptr<CameraNode> view) {
    constexpr f32 share_of_far_plane = 0.99f;  // at a fixed distance, it would hide what lies beyond in large levels
    // The comparison must let everything through: the mirrored scene has left nearer depths, and
    // against those the far rectangle would lose and change nothing. As culling is off, the order
    // of the corners does not matter.
    material_block_apply({.source_blend = MaterialBlock::not_at_all,
                          .destination_blend = MaterialBlock::in_full,
                          .writes_depth = 1,
                          .depth_comparison = MaterialBlock::always_visible,
                          .culling = MaterialBlock::cull_nothing});
    // With both matrices at identity, the corners below are places relative to the camera.
    render_set_view_entry(view, identity);
    render_set_world(identity);
    render_use_whole_viewport();
    // The rectangle that just fills the picture at depth z. A far plane of 1000 with scales of 2.4
    // and 3.2 gives z = 990, x = 412.5 and y = 309.375.
    const f32 z = view->far_plane * share_of_far_plane, x = z / view->x_scale, y = z / view->y_scale;
    primitive_batch_begin(PrimitiveKind::triangles, 3);
    // Two triangles that share the diagonal from (-x, -y) to (x, y).
    for (const Vec3& corner : {Vec3{-x, -y, z}, {-x, y, z}, {x, y, z}, {-x, -y, z}, {x, y, z}, {x, -y, z}}) {
        level_mirror_emit_vertex(corner);
    }
    primitive_batch_end();
}

// The order matters: the mirrored scene fills the picture, its depth is wiped, and the surfaces
// then write theirs from the player's view. Both callers have set the surfaces' materials with
// set_mirrors before.
void draw_reflection(const Mirror& mirror, const Mat4& view_world, std::initializer_list<Ptr<ModelInstance>> surfaces) {
    const Ptr<CameraNode> view = *view_camera;
    place_camera(mirror, view_world);
    draw_mirrored_scene(mirror);
    reset_depth(view);

    // The scene is seen by the player again.
    *scene_camera = view;
    *scene_camera_world = view_world;
    // Takes the place of the identity view that reset_depth left behind; the surfaces would
    // otherwise land in the wrong place.
    render_set_view_entry(view, view_world);
    for (const Ptr<ModelInstance> surface : surfaces) {
        Mat4 place;
        scene_frame_interpolated_matrix(surface, place);
        // Calls the draw function of the surface's type directly, so that just these surfaces are
        // drawn and not the rooms around them.
        node_types[surface->type].draw.as<NodeDraw>()(surface, place, false);
    }
}

}  // namespace

GUEST_REGISTERS(sub_000EFA40, level_mirror_emit_vertex, ESI);
void level_mirror_emit_vertex(const Vec3& position) {
    // Must come first, as the next line writes through batch_vertex. That write replaces the whole
    // vertex, so all fields but the position take their default values.
    primitive_batch_next_vertex();
    **batch_vertex = {.position = position};
}

GUEST_FUNCTION(sub_000EFA70, object_mirror_create);
void object_mirror_create() {
    if (level_has_duel_scenery()) {
        create_camera(object_mirror, Text{0x20AF5C, "mirror camera 1"});
    }
}

GUEST_FUNCTION(sub_000F0430, point_mirror_create);
void point_mirror_create() {
    if (level_has_point_mirror()) {
        create_camera(point_mirror, Text{0x20AFA8, "mirror camera 2"});
    }
}

GUEST_FUNCTION(sub_000EFAB0, object_mirror_release);
void object_mirror_release() {
    if (level_has_duel_scenery()) {
        release_camera(object_mirror);
    }
}

GUEST_FUNCTION(sub_000F04B0, point_mirror_release);
void point_mirror_release() {
    if (level_has_point_mirror()) {
        release_camera(point_mirror);
    }
}

constexpr Array<s32, 2> first_mirror_surface_parts{0x34F95C};  // numbers of the room parts that mirror, -1: none
constexpr Ptr<Vec3> first_mirror_normal{0x34F928};
constexpr Ptr<Vec4> first_mirror_point{0x34F918};    // of the mirror whose plane three level objects give
constexpr Ptr<f32> first_mirror_distance{0x34F940};  // of the plane from the origin
constexpr Ptr<f32> first_mirror_lowered_distance{0x34F958};

GUEST_FUNCTION(sub_000EFAE0, object_mirror_load);
void object_mirror_load() {
    *first_mirror_surface_room = nullptr;
    // Done before the level is tested, so that a level without this mirror does not keep the part
    // numbers of an earlier one.
    first_mirror_surface_parts[0] = first_mirror_surface_parts[1] = -1;
    if (!level_has_duel_scenery()) {
        return;
    }
    const Ptr<RoomRecord> room = *first_mirror_surface_room = room_find_by_name(Text{0x20AC98, "mirror1"});
    first_mirror_surface_parts[0] = find_part(room, Text{0x20AF9C, "surface1"}, true);
    first_mirror_surface_parts[1] = find_part(room, Text{0x20AF74, "surface2"}, true);

    Vec3 points[3];
    for (Vec3* point = points;
         const Ptr<char> name : {Text{0x208B84, "plane1"}, Text{0x208B74, "plane2"}, Text{0x208B64, "plane3"}}) {
        const Ptr<NamedObject> object = named_object_find(name);
        if (!object) {
            // One number is enough to switch the mirror off, because object_mirror_draw needs both
            // surfaces. The plane's values are then left as they were and go unread.
            first_mirror_surface_parts[0] = -1;  // a mirror without a plane
            return;
        }
        *point++ = scene_frame_world(object->frame).translation();
    }
    const auto& [a, b, c] = points;
    // The same plane is kept twice: the real one tells on which side the viewer is, the lowered
    // one mirrors the scene. With a normal of (0, 1, 0) and a height of 10, the distances are 10
    // and -1990. Each normal must be stored before its distance, which reads it back.
    const Vec3 low = lowered(a);
    *first_mirror_normal = normal_of(a, b, c);
    *first_mirror_point = {a.x, a.y, a.z, 1};
    *first_mirror_distance = static_cast<f32>(dot(a, *first_mirror_normal));
    *first_mirror_lowered_normal = normal_of(low, lowered(b), lowered(c));
    *first_mirror_lowered_point = {low.x, low.y, low.z, 1};
    *first_mirror_lowered_distance = static_cast<f32>(dot(low, *first_mirror_lowered_normal));
}

constexpr Ptr<s32> second_mirror_surface_part{0x34F9B0};        // number of the room part that mirrors, -1: none
constexpr Array<const Vec3, 3> second_mirror_points{0x21AED0};  // its plane
constexpr Ptr<Vec4> second_mirror_point{0x34F978};              // of the mirror whose plane three fixed points give

GUEST_FUNCTION(sub_000F0510, point_mirror_load);
void point_mirror_load() {
    *second_mirror_surface_room = nullptr;
    *second_mirror_surface_part = -1;
    if (!level_has_point_mirror()) {
        return;
    }
    *second_mirror_surface_room = room_find_by_name(second_mirror_surface_room_name);
    *second_mirror_surface_part = find_part(*second_mirror_surface_room, second_mirror_part_name, false);

    // The normals below are built in the order a, c, b, which points them the opposite way from a,
    // b, c. point_mirror_draw relies on this: it draws the reflection for a viewer on the side
    // that the normal points away from.
    const Vec3 a = second_mirror_points[0], b = second_mirror_points[1], c = second_mirror_points[2];
    const Vec3 low = lowered(a);
    *second_mirror_normal = normal_of(a, c, b);
    *second_mirror_point = {a.x, a.y, a.z, 1};
    *second_mirror_distance = static_cast<f32>(dot(a, *second_mirror_normal));
    *second_mirror_lowered_normal = normal_of(low, lowered(c), lowered(b));
    *second_mirror_lowered_point = {low.x, low.y, low.z, 1};
    *second_mirror_lowered_distance = static_cast<f32>(dot(low, *second_mirror_lowered_normal));
}

GUEST_FUNCTION(sub_000EFE80, object_mirror_draw);
void object_mirror_draw() {
    if (!level_has_duel_scenery()) {
        return;
    }
    const Ptr<ModelInstance> first = surface_of(*first_mirror_surface_room, first_mirror_surface_parts[0]),
                             second = surface_of(*first_mirror_surface_room, first_mirror_surface_parts[1]);
    // Both surfaces and the camera are needed; if one is missing, nothing is drawn and no material
    // is touched.
    if (!*first_mirror_camera || !first || !second) {
        return;
    }
    for (const Ptr<ModelInstance> surface : {first, second}) {
        // A model that is not loaded is passed over, and its material is set in a later call.
        if (const ResourceUse<ModelResource> model(surface->file, true); model) {
            set_mirrors(model->parts[0], true);
        }
    }
    Mat4 view;
    scene_frame_interpolated_matrix(*view_camera, view);
    // The reflection is left out when the viewer is on the side to which the normal points. With a
    // normal of (0, 1, 0) and a distance of 10, a viewer at height 12 gets none, while one at 8,
    // or exactly at 10, does.
    if (!(dot(view.translation(), *first_mirror_normal) > *first_mirror_distance)) {
        draw_reflection(object_mirror, view, {first, second});
    }
}

GUEST_FUNCTION(sub_000F0870, point_mirror_draw);
void point_mirror_draw() {
    // The one part that goes on mirroring after this function; the others are switched back at its
    // end.
    constexpr u32 mirror_part = 3;
    if (!level_has_point_mirror()) {
        return;
    }
    const Ptr<ModelInstance> surface = surface_of(*second_mirror_surface_room, *second_mirror_surface_part);
    if (!*second_mirror_camera || !surface) {
        return;
    }
    // Held until the function returns, because the parts used in both loops lie inside the model.
    // Without a model the list is empty and neither loop does anything.
    const ResourceUse<ModelResource> model(surface->file);
    const auto parts = model ? items(model->parts, model->part_count) : std::span<ModelPart>();
    for (const ModelPart& part : parts) {
        set_mirrors(part, true);
    }
    Mat4 view;
    scene_frame_interpolated_matrix(*view_camera, view);
    // Unlike in object_mirror_draw, a viewer exactly on the plane gets no reflection.
    if (dot(view.translation(), *second_mirror_normal) < *second_mirror_distance) {
        draw_reflection(point_mirror, view, {surface});
    }
    // For the reflection every part left only its depth. Now all but part 3 cover what is behind
    // them again, so of five parts, 0, 1, 2 and 4 are switched back.
    for (u32 i = 0; i < parts.size(); ++i) {
        if (i != mirror_part) {
            set_mirrors(parts[i], false);
        }
    }
}

}  // namespace title
