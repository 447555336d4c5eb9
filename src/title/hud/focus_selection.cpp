// Picks the object that the hero aims at: the nearest one before him, then the next with each call.
#include "title/hud/focus_selection.h"

#include <algorithm>
#include <cmath>

#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/hero_bearing.h"
#include "title/hud/focus_target.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/list_records.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

/// Calls the function for the objects near the hero until it returns true.
template <class Function>
void find_object(const RoomRecord& room, Function&& is_found) {
    // The lists are walked in this order and the return leaves both loops, so an early stop passes
    // over the objects of the later lists.
    for (const ListHead& list : {room.updated_objects, room.class_4_objects, room.hidden_objects, room.idle_objects}) {
        for (const Ptr<NamedObject> object : records<NamedObject>(list)) {
            if (object && is_found(object)) {
                return;
            }
        }
    }
}

// The null test has to stand first, because the second one reads through the frame.
bool is_switched_off(Ptr<NamedObject> object) {
    return !object->frame || object->frame->is(SceneFrame::hidden);
}

bool is_usable(Ptr<NamedObject> object) {
    return !(object->flags & (NamedObject::switched_off | NamedObject::no_focus_target)) && !is_switched_off(object);
}

/// Where the hero stood when he last moved far enough for a new search.
constexpr Ptr<Vec3> focus_search_point{0x359F84};

/// Whether he has moved away from where the candidates were searched last.
bool hero_has_moved() {
    // Squared, so he must move more than 2 units: a step of (1, 1, 1) gives 3 and is too short,
    // one of (2, 1, 0) gives 5 and is enough.
    constexpr f64 least_distance_squared = 4;
    Vec3 place{};
    hero_bearing_point(place);
    // The stored point moves only when this test passes, so that small steps add up against the
    // same place until they count.
    if (!(distance_squared(place, *focus_search_point) > least_distance_squared)) {
        return false;
    }
    *focus_search_point = place;
    return true;
}

constexpr Array<FocusCandidate, 40> focus_candidates{held<0x357AF8>};  // nearest first

void search_candidates(const RoomRecord& room) {
    constexpr f64 usual_interval = 5;
    constexpr Number short_interval{0x1FABD0, 50};
    *focus_rebuild_time =
        static_cast<f32>(*game_clock + (*focus_rebuilds_quickly ? f64{short_interval} : usual_interval));
    *focus_cursor = 0;
    *focus_candidate_count = 0;
    // Emptied rows let choose_object see from a null first row that the search found nothing.
    std::ranges::fill(focus_candidates, FocusCandidate{});
    find_object(room, [](Ptr<NamedObject> object) {
        f32 score;
        if (!is_switched_off(object) && focus_selection_test(object, score, 0)) {
            focus_candidates[(*focus_candidate_count)++] = {object, score};
        }
        // Ends the walk once all 40 rows are filled, before another object could be written past
        // the array.
        return *focus_candidate_count == focus_candidates.size();
    });
    // The walk fills the rows in list order; only this sort makes row 0 the nearest.
    focus_selection_sort();
}

/// The candidate behind the present one; null when it can no longer be aimed at.
Ptr<NamedObject> next_candidate() {
    // Also keeps the remainder below from dividing by 0.
    if (*focus_candidate_count <= 0) {
        return nullptr;
    }
    *focus_cursor = (*focus_cursor + 1) % *focus_candidate_count;
    // The cursor wraps round: with 3 candidates it goes 0, 1, 2 and back to 0.
    const Ptr<NamedObject> object = focus_candidates[*focus_cursor].object;
    // The list may be some time old, so the object can have been hidden or switched off since.
    // Setting the rebuild time to now makes the next call search again as soon as the clock has
    // moved on.
    if (object && !is_usable(object)) {
        *focus_rebuild_time = *game_clock;
        return nullptr;
    }
    return object;
}

// Takes the first match in list order, which need not be the nearest, and leaves the candidate
// rows and the cursor alone.
Ptr<NamedObject> first_fitting_object(const RoomRecord& room) {
    Ptr<NamedObject> found;
    find_object(room, [&](Ptr<NamedObject> object) {
        f32 score;
        if (focus_selection_test(object, score, 0)) {
            found = object;
        }
        return static_cast<bool>(found);
    });
    return found;
}

// Searches anew when the hero has moved or the list has expired, and otherwise steps through the
// list it has. If that gives nothing, the room is walked once more for any object that fits.
Ptr<NamedObject> choose_object() {
    const Ptr<RoomRecord> room = *hero_actor ? room_find_by_frame((*hero_actor)->frame) : nullptr;
    if (!room) {
        return nullptr;
    }
    // Must come before the search, since each sight test reads the colliders gathered here.
    if (*focus_needs_sight) {
        focus_selection_gather();
    }
    const bool has_moved = hero_has_moved();
    if (has_moved || *game_clock > *focus_rebuild_time) {
        search_candidates(*room);
        // The search left the cursor at 0, which is this row, so a further call from the same
        // place goes on to row 1.
        if (focus_candidates[0].object) {
            return focus_candidates[0].object;
        }
    }
    const Ptr<NamedObject> next = next_candidate();
    return next ? next : first_fitting_object(*room);
}

bool is_any_of(Ptr<char> name, std::initializer_list<Ptr<char>> names) {
    return std::ranges::any_of(names, [&](Ptr<char> other) { return text_equals(name, other); });
}

/// The node of the object's model over which the marker stands; -1: none.
s32 marker_node_of(Ptr<NamedObject> object) {
    if (!object || object->flags & NamedObject::no_focus_target) {
        return -1;
    }
    // The name decides the node: the first group has the marker over its head, the second over its
    // body. Any other name leaves this null, which gives -1 below.
    const Ptr<char> node_name =
        is_any_of(object->name, {Text{0x20EB0C, "target 1.1"}, Text{0x20EAEC, "target 1.2"}, focus_node_1_object_3,
                                 focus_node_1_object_4, Text{0x20EA80, "target 1.5"}, Text{0x20EA50, "target 1.6"}})
            ? Text{0x20EA30, "head"}
        : is_any_of(object->name, {Text{0x1FAE08, "s215"}, focus_node_2_object_2, Text{0x1FADB8, "target 2.3"}})
            ? Text{0x20EA38, "body"}
            : Ptr<char>{};
    return node_name && object->models.pose ? pose_object_find_node(object->models.pose, node_name) : -1;
}

bool is_class_that_can_be_aimed_at(Ptr<NamedObject> object) {
    switch (u32{object->class_number}) {
        case 25:
        case 48:
        case ObjectClass::unclimbable:
        case 80:
        case ObjectClass::bounce_trap:
        case 96:
        case ObjectClass::hurled:
        case ObjectClass::easy_hopper:
            return true;
        case ObjectClass::answering_prop:
            // Only the object with this name is tied to the level; others of its class can be
            // aimed at anywhere.
            return *current_level == Level::day_4 || !text_equals(object->name, Text{0x208B2C, "level 19 object"});
        case ObjectClass::lure:
            return !text_equals(object->name, never_focused_object_name);
        default:
            return false;
    }
}

Mat4 world_of(Ptr<NamedObject> object) {
    Mat4 world;
    scene_frame_copy_world_matrix(object->frame, world);
    return world;
}

// Drops the height, so that distances between such points are measured along the ground.
Vec3 on_ground(const Vec3& point) {
    return {point.x, 0, point.z};
}

// Compares the height difference, times the factor, with the distance along the ground. At a
// factor of 0.6, an object 100 units higher or lower must be at least 60 units away.
bool is_at_fitting_height(const Vec3& hero, const Vec3& object) {
    const f64 height = std::abs(f64{object.y} - hero.y);
    return !(*focus_height_factor * height > std::sqrt(distance_squared(on_ground(hero), on_ground(object))));
}

bool is_before_hero(Ptr<NamedObject> object, const Mat4& hero_world, const Mat4& world) {
    // If the facing row has length 1, this allows about 72 degrees to either side of straight
    // ahead.
    constexpr Number least_cosine{0x204A38, 0.3};
    const Vec3 hero_point = transform(on_ground((*hero_actor)->volume.centre), hero_world);
    const Vec3 way = transform(on_ground(object->volume.centre), world) - hero_point;
    const Vec4& facing = hero_world.rows[2];
    // What stands where he stands has no direction, and is not before him.
    return dot(Vec3{facing.x, facing.y, facing.z}, way * static_cast<f32>(1 / length(way))) >= least_cosine;
}

/// From where the hero looks at his targets.
Vec3 hero_eye() {
    constexpr Number height{0x1FABD0, 50};
    Vec3 eye = actor_position(*hero_actor);
    eye.y = static_cast<f32>(eye.y + height);
    return eye;
}

}  // namespace

GUEST_FUNCTION(sub_00153200, focus_selection_next);
void focus_selection_next() {
    constexpr f32 hold_time = 0.5f;
    *focus_selection_time = *focus_hold_time = *game_clock + hold_time;
    // May be null, in which case the stores below leave the hero without a target.
    const Ptr<NamedObject> object = choose_object();
    *focus_object = *selected_focus_object = object;
    *focus_marker_node = marker_node_of(object);
}

// Runs the cheaper checks first and the sight test last. Callers must go by the return value: a
// failed test leaves the score at 10000, yet an object that fits at 200 units scores 40000.
GUEST_FUNCTION(sub_00152E00, focus_selection_test);
bool focus_selection_test(Ptr<NamedObject> object, f32& score, u8) {
    constexpr Number worst_score{0x1FBE6C, 10000};
    constexpr Number focus_height_test_distance{0x20EA2C, 40000};  // squared; nearer objects may lie at any height
    score = static_cast<f32>(worst_score);
    // is_usable comes first because it ensures that the object has a frame, from which its world
    // matrix is read below. The kind is checked before the cast to an actor.
    if (!is_usable(object) || !is_class_that_can_be_aimed_at(object) ||
        (object->kind == NamedObject::actor && actor_is_busy(object.as<ActorRecord>()))) {
        return false;
    }
    const Mat4 hero_world = world_of(*hero_actor), world = world_of(object);
    const f64 distance = distance_squared(hero_world.rows[3], world.rows[3]);
    if (!focus_selection_is_in_range(object, hero_world, world)) {
        return false;
    }
    // The limit is 200 units squared, so an object 150 units off skips the height check.
    if (!*focus_ignores_height && distance > focus_height_test_distance &&
        !is_at_fitting_height(actor_position(*hero_actor), transform(object->volume.centre, world))) {
        return false;
    }
    // With sight needed, focus_selection_gather must have run beforehand for the hero's present
    // place.
    if (!is_before_hero(object, hero_world, world) || (*focus_needs_sight && !focus_selection_is_in_sight(object))) {
        return false;
    }
    score = static_cast<f32>(distance);
    return true;
}

// Goes by the file name of the object's definition and measures along the ground. The ranges are
// 1000, 800 and 600 units, so at 700 units a middle type is in range and an unlisted type is not.
GUEST_FUNCTION(sub_00152CD0, focus_selection_is_in_range);
bool focus_selection_is_in_range(Ptr<NamedObject> object, const Mat4& from, const Mat4& to) {
    // Squared distance within which an object of the first three types can be in focus.
    constexpr Number focus_range_1{0x20E98C, 1000000};
    constexpr Number focus_range_2{0x20E990, 640000};  // squared; of the other three types
    constexpr Number focus_range_3{0x20E994, 360000};  // squared; of all others
    const Ptr<char> type = object->definition->file_name;
    const Ptr<const f32> range =
        is_any_of(type, {Text{0x20EA14, "far type 1"}, Text{0x20E9FC, "far type 2"}, Text{0x20E9E4, "far type 3"}})
            ? focus_range_1
        : is_any_of(type,
                    {Text{0x20E9D0, "middle type 1"}, Text{0x20E9B4, "middle type 2"}, Text{0x20E998, "middle type 3"}})
            ? focus_range_2
            : focus_range_3;
    return distance_squared(on_ground(from.translation()), on_ground(to.translation())) < *range;
}

constexpr Ptr<GatherBuffer> focus_colliders{held<0x357C48>};  // around the hero, for the sight test

GUEST_REGISTERS(sub_00152BD0, focus_selection_is_in_sight, ESI);
bool focus_selection_is_in_sight(Ptr<NamedObject> object) {
    // With no colliders gathered there is nothing to block the line.
    if (!focus_colliders->count) {
        return true;
    }
    GuestLocal<SegmentHit> hit;
    const Vec3 target = transform(object->volume.centre, world_of(object));
    // The line ends inside the object and may strike its own collider first; such a hit counts as
    // seeing it.
    return !collider_segment_test(hero_eye(), target, *focus_colliders, *hit, 0) || hit->object == object;
}

// Fills the shared buffer that focus_selection_is_in_sight reads but doesn't refill. The radius of
// 2000 is twice the longest focus range.
GUEST_FUNCTION(sub_00152B50, focus_selection_gather);
void focus_selection_gather() {
    constexpr f32 radius = 2000;
    collider_gather(hero_eye(), radius, *focus_colliders, *hero_actor);
}

GUEST_FUNCTION(sub_001529A0, focus_selection_sort);
void focus_selection_sort() {
    // Only filled rows may be sorted: an empty one has score 0 and would move ahead of the real
    // candidates.
    const s32 count = std::clamp(*focus_candidate_count, 0, focus_candidates.size());
    // Being stable, the sort keeps objects at equal distance in the order in which they were
    // found.
    std::ranges::stable_sort(focus_candidates.first(count), {}, &FocusCandidate::score);
}

}  // namespace title
