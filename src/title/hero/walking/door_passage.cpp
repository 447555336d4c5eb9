// Takes the hero through a door in titles that lack the game's own way to do so.
//
// He steps before the door while it opens and walks on into the next room; then the door shuts behind him. The camera
// looks at the door from his side, and once he is in the doorway, from the other one.
#include "title/hero/walking/door_passage.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/camera/camera_colliders.h"
#include "title/camera/camera_manager.h"
#include "title/camera/follow_camera.h"
#include "title/camera/follow_camera_placement.h"
#include "title/files/resource_loader.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/attached_effects.h"
#include "title/hero/controller.h"
#include "title/hero/walking/ground_probe.h"
#include "title/hud/context_action.h"
#include "title/hud/inventory_hud.h"
#include "title/lights/light_pool.h"
#include "title/maths/matrix.h"
#include "title/maths/matrix_builders.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/model_mesh.h"
#include "title/objects/borrowed_objects.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/door_link.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_pass.h"
#include "title/script/event_types.h"
#include "title/script/script_context.h"
#include "title/shadows/shadow_record.h"
#include "title/system/current_play.h"
#include "title/system/extras.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

enum Phase : u8 { begins, goes_to_door, waits, goes_in, goes_on, lets_others_pass, ends };

constexpr f32 before_door = 70;   // where he waits for the door to open
constexpr f32 behind_door = 325;  // far enough for the camera to stand behind him

constexpr HeroModel opening_door = HeroModel::searching;  // he reaches out; which animation the game has is not known

void play(HeroModel model, PlayMode mode = PlayMode::loop) {
    hero_play_at(model, mode, hero_models[model].rate * door_speed());
}

void begin(DoorPassage& passage, Phase phase) {
    passage.phase = phase;
    passage.time = 0;
}

// The way

/// Keeps him on the ground: the next room can lie higher or lower.
void stand_on_ground(Ptr<ActorRecord> hero, Mat4& place) {
    const f32 feet = actor_position(hero).y - hero->volume.half_extents.y;
    Mat4 below = place;
    below.translation().y = feet;
    f32 ground;
    if (hero_ground_probe_height(below, hero->volume.half_extents, hero_controller_get()->colliders, ground)) {
        place.translation().y += ground - feet;
    }
}

/// Leads the hero along the line through the door, and turns him to it; true once he is as far as that beyond the door.
bool walk(Ptr<ActorRecord> hero, f32 beyond) {
    constexpr f64 least_speed = 100;  // for a hero without animations
    constexpr u32 walking = 1;        // in gait_strides
    constexpr f32 turn = 0.2f;        // share of what he has left to turn
    const f64 stride = hero_controller_get()->gait_strides[walking];
    const f64 speed = std::max(stride * hero_models[HeroModel::walking].rate, least_speed) * door_speed();
    const f64 step = speed * *frame_duration;

    Mat4 place = scene_frame_world(hero->frame);
    Vec3 way = transform({0, 0, beyond}, *passed_door_place) - place.translation();
    way.y = 0;
    const f64 left = length(way);
    place.translation() += left > step ? way * static_cast<f32>(step / left) : way;
    place_face(place, normalised(interpolate(place.axis(2), passed_door_place->axis(2), turn)));
    stand_on_ground(hero, place);
    scene_frame_place(hero->frame, place);
    return left <= step;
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

// The rooms

/// The door's model in either room; one of them can be unloaded.
Ptr<SceneFrame> model_of(const PortalLink& door) {
    const Ptr<SceneFrame> in_a = door.room_a->instances[door.instance_a].frame;
    return in_a ? in_a : door.room_b->instances[door.instance_b].frame;
}

Ptr<RoomRecord> room_behind(const PortalLink& door, Ptr<RoomRecord> room) {
    return door.room_a == room ? door.room_b : door.room_a;
}

/// Rooms that need the memory of the one that he leaves: those whose names the game looks for.
bool is_large(const RoomRecord& room) {
    return text_equals(room.frame->name, stairs_room_name) || text_equals(room.frame->name, inventory_room_name);
}

/// Loads the room behind the door, unless it is there already.
void prepare_rooms(Ptr<RoomRecord> here, Ptr<RoomRecord> there) {
    if (is_large(*there)) {
        for (const Ptr<RoomRecord> room : level_rooms.first(*room_count)) {
            if (room != here && room != there) {
                room_deactivate(room);
            }
        }
    }
    if (!there->is_active) {
        room_load_for_door(there);
    }
    if (is_large(*there)) {
        room_unload_for_door(here);
    }
    light_pool_mark_room(here);
    light_pool_mark_room(there);
}

/// When the loader has nothing left to do, there is nothing to wait for either.
bool is_loaded(const RoomRecord& room) {
    return *resource_queue_count == 0 || room_frame_tree_is_loaded(room.frame);
}

void change_room(Ptr<ActorRecord> hero, Ptr<RoomRecord> there) {
    if (!there->is_active) {
        room_activate_for_door(there);
    }
    scene_frame_change_parent(hero->frame, there->frame);
}

// The end

void shut(PortalLink& door) {
    if (door.state == PortalLink::opens || door.state == PortalLink::open) {
        door.state = door.twin->state = PortalLink::closes;
    }
}

void hand_back(Ptr<ActorRecord> hero) {
    carried_effects_set_off(hero, false);
    camera_manager_request_mode(CameraMode::follow);
}

void give_up(Ptr<ActorRecord> hero, PortalLink& door) {
    shut(door);
    const Ptr<RoomRecord> here = room_find_by_frame(hero->frame);
    if (here && is_large(*room_behind(door, here))) {
        room_activate_for_door(here);
        room_table_force_update();  // for the rooms that had made way
    }
    hand_back(hero);
}

/// Scripts that wait for him act before anybody sees him arrive. The door is shut by then, as it would be in the way of
/// the camera behind him.
void arrive(Ptr<ActorRecord> hero, PortalLink& door) {
    shut(door);
    door.opening = door.twin->opening = 0;
    hand_back(hero);
    camera_manager_update();
    follow_camera_place();
    *door_passage_step = 3;
    const Ptr<RoomRecord> here = room_find_by_frame(hero->frame), left = room_behind(door, here);
    post_to_bindings(*door_passage_event, [&](const EventBinding& binding) {
        return binding.watched == left.address && binding.second_room == here;
    });
    event_pass_run();
    script_context_update_all();
    if (is_large(*here)) {
        room_force_deactivate(left);
    }
}

// The view

/// Lets the camera look at the door from the side on which the hero is.
void look_at_door(Ptr<ActorRecord> hero, Ptr<DoorPassage> passage) {
    hero_door_passage_measure(hero, *passage);
    follow_camera_hang_view();
    camera_manager_request_mode(CameraMode::held_by_door);
    camera_manager_update();
    hero_door_passage_place_camera();
    scene_frame_skip_blend(*view_camera);
}

/// Across the doorway from the hinges, so that the open door does not hide the hero.
void measure(Ptr<ActorRecord>, Ptr<DoorPassage> passage) {
    constexpr f32 aside = 0.35f, down = -0.2f;
    const auto seen_from_door = [](const Vec3& point) { return untransform(point, *passed_door_place); };
    const Ptr<SceneFrame> door = model_of(*passage->door);
    const Vec3 hinge = door ? transform({0, door->centre.y - door->half_extents.y, 0}, scene_frame_world(door))
                            : passed_door_place->translation();
    const bool is_before = passage->phase == begins;  // he can stand so near that his place does not tell
    const Vec3 view{seen_from_door(hinge).x > 0 ? aside : -aside, down, is_before ? 1.0f : -1.0f};
    passage->camera_direction = normalised(rotate(view, *passed_door_place));
}
GUEST_SUBSTITUTE(sub_000D7480, measure);

/// The colliders around a door, without itself.
Ptr<const GatherBuffer> walls_around(const PortalLink& door, const Vec3& point, f32 reach) {
    GatherBuffer& colliders = hero_controller_get()->colliders;
    collider_gather(point, reach, colliders, *hero_actor);
    const auto is_door = [&](const GatherEntry& entry) {
        return entry.frame && (entry.frame == door.room_a->instances[door.instance_a].frame ||
                               entry.frame == door.room_b->instances[door.instance_b].frame);
    };
    GatherEntry* const end = colliders.entries + colliders.count;
    colliders.count = static_cast<u32>(std::remove_if(colliders.entries, end, is_door) - colliders.entries);
    return Ptr<const GatherBuffer>::of(colliders);
}

/// As far from the door as walls allow.
void place_camera() {
    constexpr f32 farthest = 480, from_wall = 30, eye_height = 110;
    const Ptr<HeroController> controller = hero_controller_get();
    if (controller->state != HeroState::door) {
        return;
    }
    const DoorPassage& passage = controller->scratch<DoorPassage>();
    const Vec3 door = passed_door_place->translation() + Vec3{0, eye_height, 0};
    const Vec3 farthest_place = door - passage.camera_direction * farthest;
    SegmentHit wall;
    const bool is_near = line_hits(door, farthest_place, *walls_around(*passage.door, door, farthest), wall);
    Mat4 view = identity;
    view.translation() = is_near ? wall.point + passage.camera_direction * from_wall : farthest_place;
    mat4_set_look_at_rolled(view, view.translation(), door, 0);
    scene_frame_place(*view_camera, view);
}
GUEST_SUBSTITUTE(sub_000D76B0, place_camera);

}  // namespace

constexpr Ptr<u8> door_passage_mark{0x340410};  // set when the hero starts through a door; who reads it is not known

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
    context_action_offer(ContextAction::none);

    // The door's z axis leads through it, on either side.
    const Vec3 middle = door_threshold(frame);
    Vec3 through = scene_frame_world(frame).axis(2);
    const bool comes_from_front = dot(through, middle - scene_frame_world(hero->frame).translation()) > 0;
    through.y = 0;
    *passed_door_place = identity;
    passed_door_place->translation() = middle;
    place_face(*passed_door_place, normalised(comes_from_front ? through : -through));

    door_link_open(door->room_a, door->room_b, comes_from_front ? wide_open : -wide_open);
    const Ptr<RoomRecord> here = *current_room;
    prepare_rooms(here, room_behind(*door, here));
    *offered_door_frame = model_of(*door);
    play(HeroModel::walking);
}
GUEST_SUBSTITUTE(sub_000D7040, start);

/// Runs the phase that he is in; true once he is through.
static bool go_on_through(Ptr<ActorRecord> hero, Ptr<DoorPassage> passage) {
    constexpr f32 open_enough = 1.3f;     // he needs some time to get there
    constexpr f32 out_of_its_way = 0.5f;  // seconds
    PortalLink& door = *passage->door;
    switch (passage->phase) {
        case begins:
            carried_effects_set_off(hero, true);
            look_at_door(hero, passage);
            begin(*passage, goes_to_door);
            break;
        case goes_to_door:
            if (walk(hero, -before_door)) {
                play(opening_door, PlayMode::once);
                begin(*passage, waits);
            }
            break;
        case waits:
            if (door.opening > open_enough && is_loaded(*room_behind(door, room_find_by_frame(hero->frame)))) {
                play(HeroModel::walking);
                begin(*passage, goes_in);
            }
            break;
        case goes_in:
            if (walk(hero, 0)) {
                change_room(hero, room_behind(door, room_find_by_frame(hero->frame)));
                look_at_door(hero, passage);
                *door_passage_step = 2;
                begin(*passage, goes_on);
            }
            break;
        case goes_on:
            if (passage->time > out_of_its_way && !*staged_walk_is_running) {
                shut(door);
            }
            if (walk(hero, behind_door)) {
                play(HeroModel::standing);
                begin(*passage, *staged_walk_is_running ? lets_others_pass : ends);
            }
            break;
        case lets_others_pass:
            if (!*staged_walk_is_running) {
                begin(*passage, ends);
            }
            break;
        case ends:
            arrive(hero, door);
            return true;
    }
    return false;
}

static bool step(Ptr<ActorRecord> hero, Ptr<DoorPassage> passage) {
    if (!passage->door) {
        return true;
    }
    PortalLink& door = *passage->door;
    if (door.state == PortalLink::opens || door.state == PortalLink::closes) {
        shadow_instance_free_buffers(model_of(door));  // its shadow turns with it
    }
    if (has_been_taken_away(hero) || is_refused(*passage)) {
        give_up(hero, door);
        return true;
    }
    passage->time += *frame_duration;
    return go_on_through(hero, passage);
}
GUEST_SUBSTITUTE(sub_000D86D0, step);

}  // namespace title
