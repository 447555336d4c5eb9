// Characters who follow the hero through a door: they leave what they do, walk through behind him, and go on with it.
#include "title/objects/borrowed_objects.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_model_names.h"
#include "title/actors/prop_object.h"
#include "title/hero/acting.h"
#include "title/hero/walking/door_passage.h"
#include "title/models/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/rooms/door_link.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/shared_values.h"
#include "title/system/text_compare.h"

namespace title {

static std::span<BorrowedObjectEntry> entries() {
    return items(borrowed_objects, 3);
}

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
        multi_part_model_play(entry.parked_model, PlayMode{entry.parked_play_mode}, 0, last_animation_frame,
                              entry.parked_rate, 0);
    }
    for (const Ptr<MultiPartModel> model : {entry.stand_model, entry.walk_model}) {
        if (model) {
            multi_part_model_release(model);
        }
    }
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

GUEST_FUNCTION(sub_00062EF0, borrowed_object_take);
void borrowed_object_take(u32 index, Ptr<ActorRecord> object) {
    constexpr Ptr<char> nobody[] = {no_prefix, level_root_name, sub_level_root_name};
    if (!object || std::ranges::any_of(nobody, [&](Ptr<char> name) { return text_compare(object->name, name) == 0; })) {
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
        borrowed_object_update(Ptr<BorrowedObjectEntry>::of(entry));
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

void play(Ptr<MultiPartModel> model) {
    constexpr f32 rate = 24;
    multi_part_model_play(model, PlayMode::loop, 0, last_animation_frame, rate, hero_blend);
}

void stand_at(Ptr<ActorRecord> object, const Vec3& position, const Vec3& direction) {
    Mat4 place;
    actor_transform_build(place, {}, position, static_cast<f32>(actor_heading_from_direction(direction.x, direction.z)),
                          nullptr);
    scene_frame_place(object->frame, place, true);
}

/// Walks a step towards a point and tells whether it is there.
bool walk_to(Ptr<ActorRecord> object, const Vec3& target) {
    constexpr f32 pace = 150;  // units a second
    const Vec3 from = scene_frame_world(object->frame).translation(), way = target - from;
    const f64 left = length(way), step = pace * *frame_duration;
    if (left <= step) {
        stand_at(object, target, left > 0 ? way : scene_frame_world(object->frame).axis(2));
        return true;
    }
    stand_at(object, from + way * static_cast<f32>(step / left), way);
    return false;
}

void update(Ptr<BorrowedObjectEntry> entry) {
    const Ptr<ActorRecord> object = entry->object;
    if (!object) {
        return;
    }
    const auto go_on = [&] { ++entry->mode; };
    switch (entry->mode) {
        case BorrowedObjectEntry::preparing:
            if (!model_is_loading(entry->stand_model) && !model_is_loading(entry->walk_model)) {
                play(entry->stand_model);
                stand_at(object, entry->way_points[0], entry->way_points[1] - entry->way_points[0]);
                scene_frame_skip_blend(object->frame);
                go_on();
            }
            break;
        case BorrowedObjectEntry::waiting:
            if (*door_passage_step > 0 && *staged_walk_time > entry->start_time) {
                play(entry->walk_model);
                go_on();
            }
            break;
        case BorrowedObjectEntry::walking_to_door:
        case BorrowedObjectEntry::passing_door:
        case BorrowedObjectEntry::walking_off:
            if (walk_to(object, entry->way_points[entry->mode - BorrowedObjectEntry::waiting])) {
                go_on();
            }
            break;
        case BorrowedObjectEntry::ended:
            play(entry->stand_model);
            entry->mode = BorrowedObjectEntry::given_back;
            break;
        case BorrowedObjectEntry::given_back:
            give_back(*entry);
            break;
        default:
            break;
    }
}
GUEST_SUBSTITUTE(sub_00063310, update);

}  // namespace

}  // namespace title
