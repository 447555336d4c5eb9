// Takes the hero through a door in titles that lack the game's own way to do so.
//
// He steps before the door while it opens, walks on into the next room, and the door shuts behind him. The camera stays
// where it is until he is through.
#include "title/hero/walking/door_passage.h"

#include "guest/substitute.h"
#include "hle/traces/animation_hook.h"
#include "title/actors/actor_record.h"
#include "title/camera/camera_manager.h"
#include "title/camera/follow_camera.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/models/anim_play_record.h"
#include "title/models/model_mesh.h"
#include "title/objects/borrowed_objects.h"
#include "title/rooms/door_link.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/game_state.h"

namespace title {

namespace {

enum Phase : u8 { goes_to_door, waits, goes_in, goes_on, door_shuts };

constexpr f32 before_door = 70;   // where he waits for the door to open
constexpr f32 behind_door = 325;  // far enough for the camera to stand behind him

void play(HeroModel model) {
    hero_play_at(model, PlayMode::loop, hero_models[model].rate * hle::door_speed());
}

/// Leads the hero along the line through the door, and turns him to it; true once he is as far as that beyond the door.
bool walk(Ptr<ActorRecord> hero, f32 beyond) {
    constexpr f64 least_speed = 100;  // for a hero without animations
    constexpr u32 walking = 1;        // in gait_strides
    constexpr f32 turn = 0.2f;        // share of what he has left to turn
    const f64 stride = hero_controller_get()->gait_strides[walking];
    const f64 speed = std::max(stride * hero_models[HeroModel::walking].rate, least_speed) * hle::door_speed();
    const f64 step = speed * *frame_duration;

    Mat4 place = scene_frame_world(hero->frame);
    Vec3 way = transform({0, 0, beyond}, *passed_door_place) - place.translation();
    way.y = 0;
    const f64 left = length(way);
    place.translation() += left > step ? way * static_cast<f32>(step / left) : way;
    place_face(place, normalised(interpolate(place.axis(2), passed_door_place->axis(2), turn)));
    scene_frame_place(hero->frame, place, false);
    return left <= step;
}

Ptr<RoomRecord> room_behind(const PortalLink& door, Ptr<RoomRecord> room) {
    return door.room_a == room ? door.room_b : door.room_a;
}

/// The door shuts at once: nobody looks, as the view changes to the other room.
void shut(PortalLink& door) {
    for (const Ptr<PortalLink> side : {Ptr<PortalLink>::of(door), door.twin}) {
        side->state = PortalLink::closes;
        side->opening = 0;
    }
}

/// A script can shut the door in the hero's face.
bool is_refused(const DoorPassage& passage) {
    const PortalLink::State state = passage.door->state;
    return passage.phase <= waits && state != PortalLink::opens && state != PortalLink::open;
}

/// A script that holds the hero on his way can put him elsewhere.
bool has_been_taken_away(Ptr<ActorRecord> hero) {
    constexpr f64 longest_way = behind_door + 100;
    return distance(scene_frame_world(hero->frame).translation(), passed_door_place->translation()) > longest_way;
}

void arrive(Ptr<ActorRecord> hero, const PortalLink& door) {
    camera_manager_request_mode(CameraMode::follow);
    camera_manager_update();
    follow_camera_place(false);
    *door_passage_step = 3;
    const Ptr<RoomRecord> here = room_find_by_frame(hero->frame);
    post_to_bindings(*door_passage_event, [&](const EventBinding& binding) {
        return binding.watched == room_behind(door, here).address && binding.second_room == here;
    });
}

}  // namespace

static void start(Ptr<ActorRecord> hero, Ptr<DoorPassage> passage, Ptr<DoorOffer> offer) {
    constexpr f32 wide_open = 1.65f;  // radians
    *passage = {};
    const Ptr<PortalLink> door = offer->door;
    const Ptr<SceneFrame> frame = door ? door_link_frame(*door) : nullptr;
    if (!frame) {
        return;
    }
    passage->door = door;
    *door_passage_mark = 1;
    *door_passage_step = 1;

    // The door's z axis leads through it, on either side.
    const Vec3 middle = door_threshold(frame);
    Vec3 through = scene_frame_world(frame).axis(2);
    const bool comes_from_front = dot(through, middle - scene_frame_world(hero->frame).translation()) > 0;
    through.y = 0;
    *passed_door_place = identity;
    passed_door_place->translation() = middle;
    place_face(*passed_door_place, normalised(comes_from_front ? through : -through));

    door_link_open(door->room_a, door->room_b, comes_from_front ? wide_open : -wide_open);
    camera_manager_request_mode(CameraMode::held_by_door);
    play(HeroModel::walking);
}
GUEST_SUBSTITUTE(sub_000D7040, start);

static bool step(Ptr<ActorRecord> hero, Ptr<DoorPassage> passage) {
    constexpr f32 open_enough = 1.3f;  // he needs some time to get there
    if (!passage->door) {
        return true;
    }
    PortalLink& door = *passage->door;
    if (has_been_taken_away(hero)) {
        shut(door);
        camera_manager_request_mode(CameraMode::follow);
        return true;
    }
    if (is_refused(*passage)) {
        camera_manager_request_mode(CameraMode::follow);
        return true;
    }
    switch (passage->phase) {
        case goes_to_door:
            if (walk(hero, -before_door)) {
                play(HeroModel::standing);
                passage->phase = waits;
            }
            break;
        case waits:
            if (door.opening > open_enough) {
                play(HeroModel::walking);
                passage->phase = goes_in;
            }
            break;
        case goes_in:
            if (walk(hero, 0)) {
                scene_frame_change_parent(hero->frame, room_behind(door, room_find_by_frame(hero->frame))->frame);
                *door_passage_step = 2;
                passage->phase = goes_on;
            }
            break;
        case goes_on:
            if (walk(hero, behind_door)) {
                play(HeroModel::standing);
                if (!*staged_walk_is_running) {
                    shut(door);
                }
                passage->phase = door_shuts;
            }
            break;
        case door_shuts:
            if (door.state != PortalLink::closes) {
                arrive(hero, door);
                return true;
            }
            break;
    }
    return false;
}
GUEST_SUBSTITUTE(sub_000D86D0, step);

}  // namespace title
