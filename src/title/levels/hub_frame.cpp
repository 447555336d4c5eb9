// Chooses which floors of the hub's tall room are loaded, and keeps the sky around the camera.
#include "title/levels/hub_frame.h"

#include "title/levels/hub_rooms.h"
#include "title/models/model_instance.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/shared_values.h"
#include "title/system/text_compare.h"

namespace title {

// Shows the rooms around the hero's height in a tall room and moves a sky model along with the
// camera. Both updates compare with a shared value from an earlier call, the band number or the
// shown flag, so rooms are switched and the model is resumed or suspended only on a change. The
// sky's place is set on each call while it is shown.
static constexpr s32 floor_count = 8;

// Hides all the floors first, so one that the new band doesn't list stays hidden. Band 2 reads
// entries 16 to 23 of the table.
static void show_floors_around(s32 floor) {
    const auto floors = items(hub_floor_rooms, floor_count);
    for (const Ptr<RoomRecord> room : floors) {
        if (room) {
            room->is_visible = false;
        }
    }
    for (s32 i = 0; i < floor_count; ++i) {
        const s32 shown = hub_floor_bands[floor * floor_count + i];
        // The position in the row, not the floor's number, becomes the order.
        if (shown >= 0 && shown < floor_count && floors[shown]) {
            floors[shown]->is_visible = true;
            floors[shown]->order = static_cast<u32>(i);
        }
    }
}

GUEST_FUNCTION(sub_00145720, hub_frame_update_floor_band)
void hub_frame_update_floor_band() {
    // The clamp below never gives -1, so the first update back in this room sets the floors again.
    if (*current_room != *hub_floors_room) {
        *hub_floor_band = -1;
        return;
    }
    constexpr s32 first_floor = 301, floor_height = 400;
    const f32 height = scene_frame_world(hero_actor->as<NamedObject>()->frame).translation().y;
    // A height of 1150 gives (1150 - 301) / 400 = 2; below 301 it is floor 0, from 3101 up floor
    // 7.
    const s32 floor = std::clamp((static_cast<s32>(height) - first_floor) / floor_height, 0, floor_count - 1);
    if (floor != *hub_floor_band) {
        show_floors_around(floor);
        *hub_floor_band = floor;
    }
}

static void place_sky_around_camera(Ptr<ModelInstance> sky) {
    const auto parent_of = [](Ptr<SceneFrame> frame) -> Ptr<SceneFrame> {
        const Ptr<ParentLink> link = frame->parent_link();
        return link ? link->frame : nullptr;
    };
    const Ptr<SceneFrame> camera = view_camera->as<SceneFrame>();
    const Ptr<SceneFrame> parent = parent_of(sky), room = parent_of(camera);
    // The sky moves into the room that holds the camera, and is relinked only when that room
    // changes.
    if (parent != room) {
        if (parent) {
            scene_frame_unlink(sky, parent);
        }
        if (room) {
            scene_frame_attach(room, sky, SceneLink::is_visitor);
        }
    }
    Vec3 pivot;
    std::memcpy(&pivot, sky->extra, sizeof(pivot));
    Mat4 world = scene_frame_world(sky);
    // Puts the pivot, not the model's origin, at the camera; the sky keeps its rotation.
    world.translation() = scene_frame_world(camera).translation() - pivot;
    scene_frame_place(sky, world, false);
}

GUEST_FUNCTION(sub_00145B50, hub_frame_update_sky_model)
void hub_frame_update_sky_model() {
    const Ptr<ModelInstance> sky = *hub_sky_model;
    const Ptr<char> sub_level_name = Ptr<char>::of(level_slots[1].name[0]);
    // The second slot's name counts only while two slots are filled.
    if (*level_slot_count >= 2 && sky && text_compare(sub_level_name, sub_level_root_name) == 0) {
        if (!*hub_sky_model_is_shown) {
            model_instance_resume(sky, *game_state != GameStates::loading);
            *hub_sky_model_is_shown = true;
        }
        scene_frame_update_bounds(sky);
        place_sky_around_camera(sky);
    } else if (*hub_sky_model_is_shown) {
        model_instance_suspend(sky);
        *hub_sky_model_is_shown = false;
    }
}

GUEST_FUNCTION(sub_00145E30, hub_frame_release)
void hub_frame_release() {
    if (*hub_sky_model) {
        scene_frame_destroy(*hub_sky_model);
        *hub_sky_model = nullptr;
        *hub_sky_model_is_shown = false;
    }
    *hub_is_set_up = false;
}

}  // namespace title
