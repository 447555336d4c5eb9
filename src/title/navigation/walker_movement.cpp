// Moves walkers, and holds them back where somebody stands in their way.
#include "title/navigation/walker_movement.h"

#include <cmath>

#include "title/actors/actor_contact.h"
#include "title/actors/actor_record.h"
#include "title/navigation/walker_record.h"
#include "title/system/game_state.h"
#include "title/system/shared_values.h"

namespace title {

/// Whether a walker would touch the hero at a point.
static bool meets_hero(const WalkerRecord& walker, const Vec3& point) {
    const Ptr<ActorRecord> hero = *hero_actor;
    const Vec3 &size = walker.window.owner->volume.half_extents, &hero_size = hero->volume.half_extents;
    const Vec3 middle{point.x, point.y + size.y, point.z};
    const Vec3 apart = actor_position(hero) - middle;
    const f32 reach = size.z + hero_size.z;
    return std::fabs(apart.y) < size.y + hero_size.y && apart.x * apart.x + apart.z * apart.z <= reach * reach;
}

GUEST_FUNCTION(sub_000A5230, walker_movement_update)
u32 walker_movement_update(Ptr<WalkerRecord> walker, Vec3& position, f32& heading, u8 mode) {
    if (!walker) {
        return WalkerRecord::arrived;
    }
    const Vec3 old_position = position;
    const f32 old_heading = heading;
    const u32 state = (mode ? walker_movement_step_plain : walker_movement_step)(walker, position, heading);

    const bool meets_actor = walker->checks & WalkerRecord::stops_at_actors &&
                             actor_contact_find_occupant(walker->window.owner.as<ActorRecord>(), walker->window.grid,
                                                         position, &walker->push_direction, &walker->blocker);
    if (!meets_actor && (mode || !(walker->checks & WalkerRecord::stops_at_hero) || !meets_hero(*walker, position))) {
        return state;
    }

    position = old_position;
    heading = old_heading;
    walker->target_index = 0;
    walker->state = WalkerRecord::blocked;
    if (meets_actor) {
        walker->speed_factor = static_cast<f32>(*shared_number_1FABC8);
    } else {
        const Vec3 away = position - actor_position(*hero_actor);
        walker->push_direction = normalised(Vec3{away.x, 0, away.z});
        walker->blocker = *hero_actor;
    }
    return WalkerRecord::blocked;
}

}  // namespace title
