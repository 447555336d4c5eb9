// Lets the hero step out of objects and characters that overlap him before they become solid again.
#include "title/hero/touching/contact_registry.h"

#include <algorithm>
#include <cmath>

#include "title/actors/actor_record.h"
#include "title/hero/controller.h"
#include "title/objects/named_objects.h"
#include "title/objects/shown_as.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {

namespace {

/// Compares the upright cylinders around both; the hero's can be widened.
bool overlaps_hero(Ptr<ActorRecord> object, f32 margin) {
    const Ptr<ActorRecord> hero = *hero_actor;
    const Vec3 between = actor_position(object) - actor_position(hero);
    const Vec3 &size = object->volume.half_extents, &hero_size = hero->volume.half_extents;
    // The z half extent serves as the radius and y as half the height. The margin widens only the
    // radius: radii of 30 and 20 with margin 1 reach 51, so the squares are compared with 2601.
    // Cylinders that just touch count as overlapping.
    const f64 reach = f64{size.z} + hero_size.z + margin;
    return std::fabs(between.y) <= f64{size.y} + hero_size.y &&
           f64{between.x} * between.x + f64{between.z} * between.z <= reach * reach;
}

}  // namespace

GUEST_FUNCTION(sub_00090A60, hero_contact_registry_add);
void hero_contact_registry_add(Ptr<ActorRecord> object, bool test_distance) {
    if (test_distance && !overlaps_hero(object, 0)) {
        return;
    }
    Ptr<ActorRecord>* free = nullptr;
    // The loop runs through the whole array even after it has met a free slot, since the object
    // may be registered further on. A duplicate leaves everything unchanged; otherwise the last
    // free slot is taken.
    for (Ptr<ActorRecord>& slot : touching_objects) {
        if (slot == object) {
            return;
        }
        if (!slot) {
            free = &slot;
        }
    }
    // With all slots taken the object is not registered and stays solid, because nothing would
    // make it solid again later.
    if (free) {
        *free = object;
        object->shown = ShownAs::passable;
    }
}

GUEST_FUNCTION(sub_00090900, hero_contact_registry_update);
void hero_contact_registry_update(Ptr<ActorRecord>, Ptr<HeroController>) {
    // Wider than the 0 used on registering, so that an object at the very edge does not flip
    // between solid and passable.
    constexpr f32 margin = 1;

    for (Ptr<ActorRecord>& slot : touching_objects) {
        // An object that is not placed keeps its slot and is looked at again on the next call.
        if (!slot || !(slot->flags & NamedObject::placed)) {
            continue;
        }
        if (!slot->frame || slot->frame->is(SceneFrame::hidden)) {
            // Forgotten without a change to how it is shown; only an object he has stepped out of
            // becomes a body again.
            slot = nullptr;
        } else if (!overlaps_hero(slot, margin)) {
            slot->shown = ShownAs::body;
            slot = nullptr;
        }
    }
}

}  // namespace title
