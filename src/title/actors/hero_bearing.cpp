// Where the hero is, as a character sees it.
#include "title/actors/hero_bearing.h"

#include <cmath>

#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/maths/scalar_math.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {

// The result is a reference, so copy it if the place must outlast the hero's next move.
const Vec3& hero_position() {
    return scene_frame_world((*hero_actor)->frame).translation();
}

// The angle is measured in the world, not from the character's facing as in
// node_turn_angle_to_hero. Height is removed first, so a hero on a ledge gives the same heading as
// one below it.
GUEST_FUNCTION(sub_000AA7E0, hero_bearing_heading);
f64 hero_bearing_heading(Ptr<ActorRecord> character) {
    Vec3 to_hero = actor_position(*hero_actor) - actor_position(character);
    to_hero.y = 0;
    normalise(to_hero);
    return actor_heading_from_direction(to_hero.x, to_hero.z);
}

GUEST_RETURNING(sub_000AB820, hero_bearing_point, 0);
void hero_bearing_point(Vec3& out) {
    const Ptr<ActorRecord> hero = *hero_actor;
    out = transform({hero->volume.centre.x, 0, hero->volume.centre.z}, scene_frame_world(hero->frame));
}

GUEST_FUNCTION(sub_000AACE0, hero_bearing_touches);
bool hero_bearing_touches(Ptr<ActorRecord> character) {
    const Ptr<ActorRecord> hero = *hero_actor;
    const Vec3 apart = actor_position(character) - actor_position(hero);
    const Vec3 &own = character->volume.half_extents, &other = hero->volume.half_extents;
    // Bodies whose heights do not overlap cannot touch, however close they are from above.
    if (std::fabs(apart.y) > f64{own.y} + other.y) {
        return false;
    }
    const f64 reach = math_square_root(own.x) + math_square_root(other.x);
    // Only the horizontal distance counts here, and a distance equal to the reach is still a
    // touch.
    return !(length(Vec2{apart.x, apart.z}) > reach);
}

}  // namespace title
