// Finds where the hero can put the object that he carries.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/carrying/carry_goals.h"

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/carrying/carry.h"
#include "title/hero/controller.h"
#include "title/hud/context_action.h"
#include "title/maths/matrix.h"
#include "title/objects/level_box_list.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"

namespace title {

namespace {

/// Stands upright at a point and looks along a horizontal direction.
Mat4 facing(const Vec3& direction, const Vec3& point) {
    Mat4 place = identity;
    place_face(place, direction);
    place.translation() = point;
    return place;
}

/// Where the object will stand in a socket, turned as the hero who faces it; false when he stands or looks elsewhere.
bool find_place(Ptr<ActorRecord> hero, Ptr<NamedObject> socket, Mat4& place) {
    // The hero must be within 50 units of a point that lies 100 units before the socket's centre
    // on the line to him, which means 50 to 150 units from the centre. At 130 units he is 30 off,
    // and 900 passes; at 40 he is 60 off, and 3600 fails. A cosine of 0.5 lets him look up to 60
    // degrees past it.
    constexpr Number reach_squared{0x204400, 2500};
    constexpr f32 distance = 100;
    constexpr f64 least_cosine = 0.5;

    const Mat4& world = scene_frame_world(hero->frame);
    const Vec3 point = transform(socket->centre, scene_frame_world(socket->frame));
    Vec3 direction = point - actor_position(hero);
    direction.y = 0;
    normalise(direction);
    if (dot(direction, world.axis(2)) < least_cosine) {
        return false;
    }
    const Vec3 stand = point - direction * distance;
    const Vec2 apart{stand.x - world.translation().x, stand.z - world.translation().z};
    if (dot(apart, apart) > reach_squared) {
        return false;
    }
    // Half the height comes off because the place is at the bottom of the socket's box, not at its
    // centre.
    place = facing(direction, point - Vec3{0, socket->half_extents.y, 0});
    return true;
}

}  // namespace

// Takes the first socket that fits in the order of the colliders, even if a later one is nearer.
// The scratch matrices change only on success, so after nullptr they still hold what was there
// before.
static Ptr<NamedObject> find_socket(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr f32 is_filled = 0.5f;

    for (u32 i = 0; i < controller->colliders.count; ++i) {
        const Ptr<NamedObject> object = controller->colliders.entries[i].owner;
        if (!object || object->class_number != ObjectClass::socket ||
            named_object_number(object, active_property, 0) > is_filled) {
            continue;
        }
        auto& carry = controller->scratch<HeroCarryState>();
        if (Mat4 place; find_place(hero, object, place)) {
            carry.end_pose = place;
            carry.start_pose = scene_frame_world(hero->frame);
            for (int row = 0; row < 4; ++row) {
                // Adding a share of this to start_pose gives a pose in between: from x 10 to x 30,
                // half of it leads to 20.
                carry.pose_difference.rows[row] = carry.end_pose.rows[row] - carry.start_pose.rows[row];
            }
            return object;
        }
    }
    return nullptr;
}
GUEST_SUBSTITUTE(sub_0008D420, find_socket);

GUEST_FUNCTION(sub_0008D7B0, hero_carry_goals_find_set_down);
bool hero_carry_goals_find_set_down(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<ActorRecord> object,
                                    Vec3& goal) {
    constexpr Number height{0x1FBF9C, 20}, least_cosine{0x203D58, 0.70710677};
    constexpr Number least_distance{0x1FABB8, 100}, greatest_distance{0x1FABC0, 150};

    const Mat4& world = scene_frame_world(hero->frame);
    // The hero's node is placed through the object's frame; walking gives both frames the same
    // matrix.
    const Vec3 hands = transform(hero_node_place(hero, 0), scene_frame_world(object->frame));
    for (const Ptr<RoomInstance> place : set_down_places.first(*set_down_place_count)) {
        if (!place || !place->frame) {
            continue;
        }
        Vec3 point = transform(place->frame->centre.xyz(), scene_frame_world(place->frame));
        point.y += height;
        Vec3 direction = point - hands;
        direction.y = 0;
        const f64 way = normalise(direction);
        // The way is horizontal, since the height was dropped before normalise returned the
        // length. A place 120 units away and 30 degrees aside passes with a cosine of 0.87; at 50
        // degrees it fails with 0.64.
        if (way > least_distance && way < greatest_distance && dot(direction, world.axis(2)) > least_cosine) {
            // Only turns the hero where he stands; the raised point for the object goes out
            // through goal. Neither is written when no place fits.
            controller->scratch<HeroCarryState>().end_pose = facing(direction, world.translation());
            goal = point;
            hero_offer_action(ContextAction::set_down);
            return true;
        }
    }
    return false;
}

}  // namespace title
