// Chooses which floors of the hub's tall room are loaded, and keeps the sky around the camera.
#include "title/special_levels/hub_frame.h"

#include "guest/substitute.h"
#include "title/models/frame_tree_walk.h"
#include "title/models/model_instance.h"
#include "title/models/multi_part_model.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/special_levels/following_backdrop.h"
#include "title/special_levels/hub_rooms.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/list_records.h"
#include "title/system/text_compare.h"

namespace title {

// Does the hub's frame-by-frame work: it picks the visible floor rooms, moves the sky with the
// view and swaps distant objects for a picture. hub_floor_band and hub_sky_model_is_shown keep the
// last result, so rooms and sky are switched only on a change. Hiding and drawing are a pair that
// shares hub_hidden_objects and its count: hide_facing_objects collects, and draw_facing_objects
// must follow it, since it makes the collected objects visible again.
static constexpr s32 floor_count = 8;

/// A row of eight for each floor: the floor rooms to show, nearest first; -1: none.
constexpr Array<const s32, 64> hub_floor_bands{0x21B7F0};

// Reads one row of the table, entries 16 to 23 for floor 2. All floors are hidden first, or a room
// missing from the row would stay visible from the floor before.
static void show_floors_around(s32 floor) {
    const auto floors = hub_floor_rooms.first(floor_count);
    for (const Ptr<RoomRecord> room : floors) {
        if (room) {
            room->is_visible = false;
        }
    }
    for (s32 i = 0; i < floor_count; ++i) {
        const s32 shown = hub_floor_bands[floor * floor_count + i];
        if (shown >= 0 && shown < floor_count && floors[shown]) {
            floors[shown]->is_visible = true;
            floors[shown]->order = static_cast<u32>(i);
        }
    }
}

GUEST_FUNCTION(sub_00145720, hub_frame_update_floor_band);
void hub_frame_update_floor_band() {
    // The -1 written here makes the next entry count as a change, so the floors are then set
    // again.
    if (*current_room != *hub_floors_room) {
        *hub_floor_band = -1;
        return;
    }
    constexpr s32 first_floor = 301, floor_height = 400;
    const f32 height = scene_frame_world(hero_actor->as<NamedObject>()->frame).translation().y;
    // Counts whole steps of 400 above 301: height 1200 gives 899 / 400 = 2. A height of 5000 gives
    // 11 and is held at 7, so the table has a row for the result.
    const s32 floor = std::clamp((static_cast<s32>(height) - first_floor) / floor_height, 0, floor_count - 1);
    if (floor != *hub_floor_band) {
        show_floors_around(floor);
        *hub_floor_band = floor;
    }
}

GUEST_FUNCTION(sub_00145B50, hub_frame_update_sky_model);
void hub_frame_update_sky_model() {
    const Ptr<ModelInstance> sky = *hub_sky_model;
    const Ptr<char> sub_level_name = Ptr<char>::of(level_slots[1].name[0]);
    if (*level_slot_count >= 2 && sky && text_equals(sub_level_name, sub_level_root_name)) {
        if (!*hub_sky_model_is_shown) {
            model_instance_resume(sky, *game_state != GameState::loading);
            *hub_sky_model_is_shown = true;
        }
        scene_frame_update_bounds(sky);
        backdrop_keep_around_view(sky);
    } else if (*hub_sky_model_is_shown) {
        model_instance_suspend(sky);
        *hub_sky_model_is_shown = false;
    }
}

GUEST_FUNCTION(sub_00145E30, hub_frame_release);
void hub_frame_release() {
    if (*hub_sky_model) {
        // The pointer becomes null afterwards, so that neither an update nor a second release
        // touches the destroyed model.
        scene_frame_destroy(*hub_sky_model);
        *hub_sky_model = nullptr;
        *hub_sky_model_is_shown = false;
    }
    *hub_is_set_up = false;
}

static Vec3 way_from_camera(Ptr<SceneFrame> frame) {
    return scene_frame_world(frame).translation() - scene_frame_world(view_camera->as<SceneFrame>()).translation();
}

static const Vec3& view_direction() {
    return scene_frame_world(view_camera->as<SceneFrame>()).axis(2);
}

f64 hub_frame_facing(Ptr<SceneFrame> frame) {
    return dot(normalised(way_from_camera(frame)), view_direction());
}

namespace {

bool has_stand_in_model(const NamedObject& object) {
    constexpr Ptr<char> names[] = {Text{0x20D8F4, "facing 1"}, Text{0x20D8E8, "facing 2"}, Text{0x20D8D8, "facing 3"},
                                   Text{0x20D8C8, "facing 4"}, Text{0x20D8BC, "facing 5"}};
    const Ptr<MultiPartEntry> skeleton = object.models.entry_count ? object.models.entries : nullptr;
    return skeleton && std::ranges::any_of(names, [=](auto name) { return text_equals(skeleton->name, name); });
}

// Measures the depth along the view, not the plain distance: an object 2000 away and 30 degrees
// off the view is 1732 ahead and passes the limit of 1600, one 45 degrees off is 1414 ahead and
// stays.
void hide_if_ahead(Ptr<NamedObject> object) {
    constexpr Number least_distance{0x20A05C, 1600};
    constexpr f64 least_cosine = 0.5;
    // An object that is already hidden is left out, or draw_facing_objects would reveal it. With a
    // full list the object stays visible, since nothing would show it again.
    if (!object->models.pose || !object->frame || object->frame->is(SceneFrame::hidden) ||
        *hub_hidden_object_count == u32{hub_hidden_objects.size()}) {
        return;
    }
    const f64 ahead = dot(way_from_camera(object->frame), view_direction());
    if (ahead > least_distance && hub_frame_facing(object->frame) > least_cosine) {
        scene_frame_set_visible(object->frame, false);
        hub_hidden_objects[(*hub_hidden_object_count)++] = object;
    }
}

void hide_facing_objects() {
    *hub_hidden_object_count = 0;
    const Ptr<RoomRecord> room = *hub_entry_room;
    if (!room || *current_room != room) {
        return;
    }
    for (const ListHead* list :
         {&room->updated_objects, &room->class_4_objects, &room->hidden_objects, &room->idle_objects}) {
        for (const Ptr<NamedObject> object : records<NamedObject>(*list)) {
            if (list != &room->updated_objects || has_stand_in_model(*object)) {
                hide_if_ahead(object);
            }
        }
    }
}
GUEST_SUBSTITUTE(sub_00145960, hide_facing_objects);

/// The picture is as large as the object that it stands for.
void draw_stand_in(Ptr<SceneFrame> picture, const NamedObject& object) {
    const f32 size = static_cast<f32>(object.half_extents.y * hub_stand_in_scale);
    // Only the three axes are scaled, so the picture grows in place: half a height of 50 at scale
    // 1 makes each axis 50 times as long.
    Mat4 place = scene_frame_world(object.frame);
    for (const int axis : {0, 1, 2}) {
        place.axis(axis) *= size;
    }
    scene_frame_place(picture, place);
    // The one picture may be drawn at several places in a frame, so it must not blend over from
    // the object before.
    scene_frame_skip_blend(picture);
    frame_tree_walk_draw(picture);
}

void draw_facing_objects() {
    const Ptr<SceneFrame> picture = *hub_stand_in ? (*hub_stand_in)->frame : nullptr;
    if (picture) {
        scene_frame_set_visible(picture, true);
    }
    for (const Ptr<NamedObject> object : hub_hidden_objects.first(*hub_hidden_object_count)) {
        if (picture && hub_frame_facing(object->frame) > hub_stand_in_facing) {
            draw_stand_in(picture, *object);
        }
        scene_frame_set_visible(object->frame, true);
    }
    if (picture) {
        scene_frame_set_visible(picture, false);
    }
}
GUEST_SUBSTITUTE(sub_00145CB0, draw_facing_objects);

}  // namespace

}  // namespace title
