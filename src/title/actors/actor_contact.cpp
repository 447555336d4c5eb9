// Tells whether actors touch each other. For this an actor is an upright cylinder.
#include "title/actors/actor_contact.h"

#include <algorithm>
#include <cmath>

#include "title/actors/actor_record.h"
#include "title/navigation/nav_grid.h"
#include "title/scene/scene_frame.h"

namespace title {

// The height test compares the distance of the middles with the sum of the half heights. On the
// ground, squares are compared, which saves a root. With half depths of 20 and 25 the reach is 55,
// so actors 33 apart in x and 44 in z just touch.
GUEST_FUNCTION(sub_0009FF50, actor_contact_test);
bool actor_contact_test(Ptr<ActorRecord> a, Ptr<ActorRecord> b) {
    constexpr Number margin{0x1FAC6C, 10};
    const Vec3 apart = actor_position(a) - actor_position(b);
    const Vec3 &size_a = a->volume.half_extents, &size_b = b->volume.half_extents;
    const f64 reach = size_a.z + size_b.z + margin;
    return std::fabs(apart.y) <= size_a.y + size_b.y && apart.x * apart.x + apart.z * apart.z <= reach * reach;
}

static f32 radius(Ptr<ActorRecord> actor) {
    return std::max(actor->volume.half_extents.x, actor->volume.half_extents.z);
}

/// A thing that blocks cells has its matrix where actors have their position. The cells lead round it.
static bool is_thing(const GridObstacle& obstacle) {
    return obstacle.value == 0 && obstacle.object->kind != NamedObject::actor && obstacle.carved_at.rows[3].w == 1;
}

// The first entry in grid order that touches wins, not the nearest. An actor that is not itself in
// the grid gets false. Without contact, push_direction keeps its old value, while hit is null.
GUEST_FUNCTION(sub_000A22A0, actor_contact_find_occupant);
bool actor_contact_find_occupant(Ptr<ActorRecord> actor, Ptr<NavGrid> grid, const Vec3& point, Vec3* push_direction,
                                 Ptr<ActorRecord>* hit) {
    constexpr u8 no_contact = 255;
    if (hit) {
        *hit = nullptr;
    }
    if (!grid) {
        return false;
    }
    const Ptr<GridObstacle> begin = grid->obstacles, end = begin + grid->obstacle_count;
    Ptr<GridObstacle> own = begin;
    while (own != end && own->object != actor) {
        ++own;
    }
    if (own == end) {
        return false;
    }

    own->last_contact = no_contact;
    for (Ptr<GridObstacle> other = begin; other != end; ++other) {
        const Ptr<ActorRecord> object = other->object.as<ActorRecord>();
        // An occupant needs a frame here, since its hidden flag is read through it.
        if (object == actor || !object || object->frame->is(SceneFrame::hidden)) {
            continue;
        }
        // Height is left out, so occupants above or below the point count too.
        const Vec3 apart{point.x - other->position.x, 0, point.z - other->position.z};
        const f32 reach = radius(actor) + radius(object);
        if (reach * reach > length_squared(apart) && !is_thing(*other)) {
            // Points from the occupant to the tested point, the way that leads out of the contact.
            if (push_direction) {
                *push_direction = normalised(apart);
            }
            if (hit) {
                *hit = object;
            }
            // Capped at 254, because 255 means no contact: entry 300 is stored as 254.
            own->last_contact = static_cast<u8>(std::min<std::ptrdiff_t>(other - begin, no_contact - 1));
            return true;
        }
    }
    return false;
}

}  // namespace title
