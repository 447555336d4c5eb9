// Where the quake creature goes, and the zone in which the ground shakes under the hero.
#include "title/creatures/opponents/quake_creature_targets.h"

#include <iterator>
#include <limits>

#include "title/actors/actor_record.h"
#include "title/actors/hero_bearing.h"
#include "title/creatures/opponents/quake_creature.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/random_numbers.h"
#include "title/objects/named_objects.h"
#include "title/objects/timed_object_list.h"
#include "title/scene/scene_frame.h"

namespace title {

GUEST_FUNCTION(sub_000B9F80, quake_creature_end_effect_timer);
void quake_creature_end_effect_timer(Ptr<NamedObject> object) {
    if (const Ptr<EffectTimer> timer = timed_object_find_effect_timer(object)) {
        timer->time_left = 0;
        // Stepping the timer right away, with no time left on it, lets it expire within this call.
        timed_object_step_effect_timer(timer);
    }
}

GUEST_FUNCTION(sub_000B9FA0, quake_creature_zone_holds_hero);
bool quake_creature_zone_holds_hero() {
    const Ptr<VolumeDef> zone = *quake_zone;
    // Without a zone the answer is false and quake_is_on keeps its value.
    if (!zone) {
        return false;
    }
    const Vec3& hero = hero_position();
    const Vec3 low = zone->centre - zone->half_extents, high = zone->centre + zone->half_extents;
    // The comparisons are strict, so a hero exactly on a face of the box counts as outside.
    const bool is_inside =
        low.x < hero.x && hero.x < high.x && low.y < hero.y && hero.y < high.y && low.z < hero.z && hero.z < high.z;
    // Asking has a side effect: a call that finds the hero outside an existing zone clears
    // quake_is_on.
    if (!is_inside) {
        *quake_is_on = false;
    }
    return is_inside;
}

GUEST_FUNCTION(sub_000BA180, quake_creature_add_candidate);
void quake_creature_add_candidate(Ptr<QuakeCreatureRecord> record, Ptr<NamedObject> candidate) {
    // added_place_count doubles as the index of the last place filled: with a count of 0 the
    // candidate goes to places[1], and places[0] is left alone. A candidate that finds no room is
    // dropped silently.
    if (record->added_place_count + 1u < std::size(record->places)) {
        record->places[++record->added_place_count] = candidate;
    }
}

GUEST_FUNCTION(sub_000BA1B0, quake_creature_choose_point);
void quake_creature_choose_point(Ptr<QuakeCreatureRecord> record) {
    constexpr Number farthest{0x203D4C, 1e10};
    f64 least = farthest;
    for (Vec3& station : record->stations) {
        const f64 away = distance(record->action.position, station);
        // Of two equally near stations the earlier one wins. The choice points into the record
        // itself, so it lasts no longer than the record.
        if (away < least) {
            least = away;
            record->chosen_station = Ptr<Vec3>::of(station);
        }
    }
}

GUEST_FUNCTION(sub_000BA220, quake_creature_draw_wait);
f64 quake_creature_draw_wait(Ptr<QuakeCreatureRecord> record) {
    // A random number of 0.5 gives 0.5 * 5 + 1 = 3.5 seconds.
    record->stamp_wait = static_cast<f32>(random_f32() * 5 + 1);
    return record->stamp_wait;
}

GUEST_FUNCTION(sub_000BA780, quake_creature_nearest_candidate);
u8 quake_creature_nearest_candidate(Ptr<ActorRecord> target, Ptr<QuakeCreatureRecord> record) {
    constexpr u8 compared = 3;
    const Vec3 place = scene_frame_world(target->frame).translation();
    // 0 is also the answer when the compared places are empty, so it does not prove that places[0]
    // is filled.
    u8 nearest = 0;
    f64 least = std::numeric_limits<f64>::infinity();
    for (u8 i = 0; i < compared; ++i) {
        const Ptr<NamedObject> candidate = record->places[i];
        if (!candidate) {
            continue;
        }
        const f64 away = distance(place, scene_frame_world(candidate->frame).translation());
        if (away < least) {
            least = away;
            nearest = i;
        }
    }
    return nearest;
}

GUEST_FUNCTION(sub_000BA840, quake_creature_choose_candidate);
void quake_creature_choose_candidate(Ptr<ActorRecord> target, Ptr<QuakeCreatureRecord> record) {
    // With no added place, places[0] is taken without measuring, null or not.
    const u8 nearest = record->added_place_count ? quake_creature_nearest_candidate(target, record) : u8{0};
    record->chosen_place = record->places[nearest];
}

}  // namespace title
