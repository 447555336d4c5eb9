// Characters who follow the hero through a door: they leave what they do, walk through behind him, and go on with it.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/objects/borrowed_objects.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_model.h"
#include "title/actors/character_model_names.h"
#include "title/actors/prop_object.h"
#include "title/hero/acting.h"
#include "title/hero/controller_setup.h"
#include "title/hero/walking/door_passage.h"
#include "title/lights/light_pool.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/turn_and_run_segment.h"
#include "title/navigation/turning_circle_route.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/rooms/door_link.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

static std::span<BorrowedObjectEntry> entries() {
    return borrowed_objects;
}

constexpr Ptr<Mat4> staged_walk_place{0x332020};  // the door to which the way points belong
constexpr Ptr<f32> staged_walk_time{0x332060};    // seconds since the start

GUEST_FUNCTION(sub_00062ED0, borrowed_objects_clear);
void borrowed_objects_clear() {
    *borrowing_state = 0;
    *staged_walk_is_running = false;
    std::ranges::fill(entries(), BorrowedObjectEntry{});
    *staged_walk_place = {};
    *staged_walk_time = 0;
}

/// Lets the object go on with what it did.
static void give_back(BorrowedObjectEntry& entry) {
    entry.object->behaviour_state = entry.parked_state;
    if (room_file_object(entry.object) && entry.parked_model) {
        multi_part_model_play_whole(entry.parked_model, PlayMode{entry.parked_play_mode}, entry.parked_rate, 0);
    }
    multi_part_model_release(entry.stand_model);
    multi_part_model_release(entry.walk_model);
    entry = {};
}

GUEST_FUNCTION(sub_000630F0, borrowed_objects_start);
void borrowed_objects_start(Ptr<ActorRecord> first, Ptr<ActorRecord> second, Ptr<ActorRecord> third) {
    for (BorrowedObjectEntry& entry : entries()) {
        if (entry.object) {
            give_back(entry);
        }
    }
    *staged_walk_place = *passed_door_place;
    if (const Ptr<SceneFrame> door = *offered_door_frame) {
        staged_walk_place->translation() = transform(door->centre.xyz(), scene_frame_world(door));
    }
    borrowed_object_take(0, first);
    borrowed_object_take(1, second);
    borrowed_object_take(2, third);
    *staged_walk_time = 0;
    *staged_walk_is_running = true;
}

constexpr Ptr<const Vec3> borrowed_second_point{0x212440};     // common second way point, relative to the door
constexpr Ptr<const Vec3> borrowed_third_point{0x21244C};      // common third way point, relative to the door
constexpr Array<const f32, 3> borrowed_start_times{0x204A70};  // start_time of each entry

/// First way point of each entry, relative to the door.
constexpr Array<const Vec3, 3> borrowed_first_points{0x2123F8};

/// Last way point of each entry, relative to the door.
constexpr Array<const Vec3, 3> borrowed_last_points{0x21241C};

GUEST_FUNCTION(sub_00062EF0, borrowed_object_take);
void borrowed_object_take(u32 index, Ptr<ActorRecord> object) {
    constexpr Ptr<char> nobody[] = {empty_text, level_root_name, sub_level_root_name};
    if (!object || std::ranges::any_of(nobody, [&](Ptr<char> name) { return text_equals(object->name, name); })) {
        return;
    }
    BorrowedObjectEntry& entry = borrowed_objects[index];
    entry.object = object;
    entry.parked_state = std::exchange(object->behaviour_state, Behaviour::borrowed);
    entry.walk_model = prop_object_load_model(object, walk_suffix);
    entry.stand_model = prop_object_load_model(object, stand_suffix);

    const Vec3 way[] = {borrowed_first_points[index], *borrowed_second_point, *borrowed_third_point,
                        borrowed_last_points[index]};
    std::ranges::transform(way, entry.way_points,
                           [](const Vec3& point) { return transform(point, *staged_walk_place); });
    entry.start_time = borrowed_start_times[index];
    entry.mode = BorrowedObjectEntry::preparing;

    const MultiPartModelDef& models = object->models;
    entry.parked_model = models.last_played;
    if (entry.parked_model) {
        entry.parked_play_mode = models.play_mode;
        entry.parked_frame = models.resume_frame;
        entry.parked_rate = models.rate;
    }
}

GUEST_FUNCTION(sub_00063B90, borrowed_objects_update);
void borrowed_objects_update() {
    constexpr u32 has_ended = 2;
    *staged_walk_time += *frame_duration;
    bool is_active = false;
    for (BorrowedObjectEntry& entry : entries()) {
        borrowed_object_update(entry);
        is_active |= entry.object && entry.mode < BorrowedObjectEntry::ended;
    }
    if (!is_active) {
        if (*staged_walk_is_running) {
            *borrowing_state = has_ended;
        }
        *staged_walk_is_running = false;
    }
}

// What follows stands in for code of the game that nobody knows.

namespace {

constexpr f32 rate = 24;  // frames a second

void play(Ptr<MultiPartModel> model) {
    multi_part_model_play_whole(model, PlayMode::loop, rate, hero_blend);
}

void stand_at(Ptr<ActorRecord> object, const Vec3& position, const Vec3& direction) {
    Mat4 place;
    actor_transform_build(place, {}, position, heading_of(direction), nullptr);
    scene_frame_move(object->frame, place);
}

/// Plans a route from one way point to the next, on which he leaves and arrives in the direction of the door.
void plan(BorrowedObjectEntry& entry, u32 from) {
    constexpr Number turn_radius{0x1FD058, 40};
    const auto on_ground = [](const Vec3& v) { return Vec2{v.x, v.z}; };
    const Vec2 through_door = normalised(on_ground(entry.way_points[2] - entry.way_points[1]));
    const Vec2 start = on_ground(entry.way_points[from]), end = on_ground(entry.way_points[from + 1]);
    TurningCircleRequest request{.start = start,
                                 .end = end,
                                 .start_direction = from == 0 ? normalised(end - start) : through_door,
                                 .end_direction = from == 0 ? through_door : normalised(end - start),
                                 .turn_radius = static_cast<f32>(turn_radius)};
    turning_circle_route_plan(entry.route, request);
    entry.route_parameter = 0;
}

/// Moves on along the route and tells whether it is at its end.
bool follow_route(BorrowedObjectEntry& entry) {
    const f64 length = entry.route.length;
    const f64 next = length > 0 ? entry.route_parameter + entry.pace * *frame_duration / length : 1;
    entry.route_parameter = static_cast<f32>(std::min(next, 1.0));
    PoseFrame pose{};
    turning_circle_route_evaluate(entry.route, entry.route_parameter, pose);
    stand_at(entry.object, {pose.position.x, staged_walk_place->translation().y, pose.position.y},
             {pose.direction.x, 0, pose.direction.y});
    return next >= 1;
}

/// Walks a step straight through the door and tells whether he is behind it.
bool pass_door(BorrowedObjectEntry& entry) {
    const Vec3 from = scene_frame_world(entry.object->frame).translation(), way = entry.way_points[2] - from;
    const f64 left = length(way), step = entry.pace * *frame_duration;
    stand_at(entry.object, left <= step ? entry.way_points[2] : from + way * static_cast<f32>(step / left),
             entry.way_points[2] - entry.way_points[1]);
    return left <= step;
}

/// He comes into the hero's room, whose lights shine on him.
void appear(BorrowedObjectEntry& entry) {
    const Ptr<ActorRecord> object = entry.object;
    scene_frame_change_parent(object->frame, scene_frame_parent((*hero_actor)->frame));
    play(entry.stand_model);
    stand_at(object, entry.way_points[0], entry.way_points[1] - entry.way_points[0]);
    scene_frame_skip_blend(object->frame);
    if (const Ptr<RoomRecord> room = room_file_object(object)) {
        light_pool_mark_room(room);
    }
}

void set_off(BorrowedObjectEntry& entry) {
    constexpr f32 usual_stride = 150;  // units in a whole cycle of the animation
    const CharacterModelSlot walk{.model = entry.walk_model, .rate = static_cast<u16>(rate)};
    entry.pace = named_object_number(entry.object, run_stride_property, usual_stride) / character_model_duration(walk);
    play(entry.walk_model);
    plan(entry, 0);
}

/// The object's former state and animation come back with it: a script that borrows others later would not find it.
void update(Ptr<BorrowedObjectEntry> entry) {
    using Entry = BorrowedObjectEntry;
    if (!entry->object) {
        return;
    }
    switch (entry->mode) {
        case Entry::preparing:
            if (!model_is_loading(entry->stand_model) && !model_is_loading(entry->walk_model)) {
                appear(*entry);
                entry->mode = Entry::waiting;
            }
            break;
        case Entry::waiting:
            if (*door_passage_step > 0 && *staged_walk_time > entry->start_time) {
                set_off(*entry);
                entry->mode = Entry::walking_to_door;
            }
            break;
        case Entry::walking_to_door:
            entry->mode = follow_route(*entry) ? Entry::passing_door : Entry::walking_to_door;
            break;
        case Entry::passing_door:
            if (pass_door(*entry)) {
                plan(*entry, 2);
                entry->mode = Entry::walking_off;
            }
            break;
        case Entry::walking_off:
            if (follow_route(*entry)) {
                play(entry->stand_model);
                entry->mode = room_file_object(entry->object) ? Entry::ended : Entry::ended_outside;
            }
            break;
        case Entry::ended:
        case Entry::ended_outside:
            entry->mode = Entry::given_back;
            break;
        case Entry::given_back:
            give_back(*entry);
            break;
        default:
            break;
    }
}
GUEST_SUBSTITUTE(sub_00063310, update);

}  // namespace

}  // namespace title
