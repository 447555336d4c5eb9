// The cutting spell tells how near its prey is.
#include "title/spells/proximity_meter.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/actors/hero_bearing.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/list_records.h"

namespace title {

// Sums up how near the prey in the rooms around the hero is, caps the sum at 1 and reports when it
// crosses one half. The update first saves the old level, then measures the hero's room and its
// neighbours, and compares the two levels to set the marks for rising and falling. Two named
// effects are switched at a crossing. The radii are set in the init function, which must therefore
// run before the first update.
constexpr Ptr<f32> last_proximity{0x3470DC};                // at the start of the frame
constexpr Ptr<f32> proximity_meter_inner_radius{0x3470E4};  // an object this near fills the meter
constexpr Ptr<f32> proximity_meter_outer_radius{0x3470E8};  // objects beyond do not count
constexpr Ptr<f32> proximity_meter_users{0x3470F0};         // a count kept as a float

GUEST_FUNCTION(sub_000E4510, proximity_meter_init);
void proximity_meter_init() {
    constexpr Number usual_inner_radius{0x1FAB38, 300}, usual_outer_radius{0x1FABCC, 400};
    *proximity_level = *last_proximity = 0;
    *proximity_has_fallen = true;
    *proximity_has_risen = false;
    *proximity_meter_inner_radius = static_cast<f32>(usual_inner_radius);
    *proximity_meter_outer_radius = static_cast<f32>(usual_outer_radius);
    *proximity_is_high = 0;
    *proximity_meter_users += 1;
}

GUEST_FUNCTION(sub_000E4580, proximity_meter_shutdown);
void proximity_meter_shutdown() {
    *proximity_meter_users -= 1;
}

namespace {

bool is_prey(const NamedObject& object) {
    constexpr u8 classes[] = {80, 107, 25};
    constexpr s32 behaviours[] = {36, 33, 54};
    // Things that are switched off, hidden or without a frame do not count. The test for the frame
    // also protects measure, which reads the frame's place straight afterwards.
    if ((object.flags & NamedObject::switched_off) || !object.frame || object.frame->is(SceneFrame::hidden)) {
        return false;
    }
    // Either a listed class or a listed behaviour is enough.
    return std::ranges::count(classes, u8{object.class_number}) ||
           std::ranges::count(behaviours, object.behaviour_state);
}

/// What a thing at some distance adds: 1 when it is near, and nothing when it is far.
f64 nearness(f64 distance) {
    const f64 inner = *proximity_meter_inner_radius, outer = *proximity_meter_outer_radius;
    // With radii of 300 and 400, a distance of 299 gives 1, 350 gives 0.5, 375 gives 0.25 and 400
    // gives 0. Equal radii cause no division by zero, since no distance then lies between them.
    return distance < inner ? 1 : distance < outer ? 1 - (distance - inner) / (outer - inner) : 0;
}

// Adds up the prey in four lists of one room. The sum is not capped here, so several things at
// middling distance can count as much as one that is close.
f64 measure(const RoomRecord& room, const Vec3& place) {
    f64 sum = 0;
    for (const ListHead& list : {room.updated_objects, room.class_4_objects, room.hidden_objects, room.idle_objects}) {
        for (const Ptr<NamedObject> object : records<NamedObject>(list)) {
            if (object && is_prey(*object)) {
                sum += nearness(distance(scene_frame_world(object->frame).translation(), place));
            }
        }
    }
    return sum;
}

void switch_effects(bool is_high) {
    for (const Ptr<char> name : {Text{0x20A7A8, "near effect 1"}, Text{0x20A790, "near effect 2"}}) {
        if (const Ptr<NamedObject> object = named_object_find(name); object && object->frame) {
            // The state picks which parameter is written, 0 when high and 1 when low; the value
            // written is 0 both times. An effect that the level lacks is skipped.
            effect_object_set_parameter(object->frame.as<EffectObject>(), is_high ? 0 : 1, 0);
        }
    }
    *proximity_is_high = is_high;
}

}  // namespace

GUEST_FUNCTION(sub_000E45A0, proximity_meter_update);
void proximity_meter_update() {
    constexpr f32 threshold = 0.5f;
    *last_proximity = *proximity_level;
    // Without a hero, or a room for him, nothing is measured and the level stays as it was.
    const Ptr<RoomRecord> room = *hero_actor ? room_find_by_frame((*hero_actor)->frame) : nullptr;
    if (!room) {
        return;
    }
    const Vec3 place = hero_position();
    // Prey in the hero's own room thus counts twice. At 370 away it gives 0.3 + 0.3 = 0.6 and
    // passes the threshold, while in a neighbouring room it gives 0.3 and does not.
    f64 level = measure(*room, place);  // once more below, since a room leads the list of its neighbours
    for (const RoomNeighbour& neighbour : items(Ptr<RoomNeighbour>::of(room->neighbours[0]), room->neighbour_count)) {
        level += measure(*neighbour.room, place);
    }
    *proximity_level = static_cast<f32>(std::min(level, 1.0));

    // Exactly 0.5 still counts as low: going from 0.4 to 0.6 is a rise, and from 0.6 to 0.5 a
    // fall.
    const bool was_high = *last_proximity > threshold, is_high = *proximity_level > threshold;
    *proximity_has_risen = is_high && !was_high;
    *proximity_has_fallen = was_high && !is_high;
    // The effects are written to at a crossing and not in frames where the level stays on one
    // side.
    if (is_high != was_high) {
        switch_effects(is_high);
    }
}

}  // namespace title
