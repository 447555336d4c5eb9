// The wall before the hero, and the ledge above it.
#include "title/hero/climbing/wall_contact.h"

#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/climbing/wall_placement.h"
#include "title/hero/controller.h"
#include "title/hero/walking/airborne.h"
#include "title/hero/walking/ground_probe.h"
#include "title/hero/walking/locomotion.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/maths/matrix.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_pass.h"
#include "title/system/game_state.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;

// Tests whether the hero has a wall before him and leaves offers in the controller for mounting
// its ledge or standing at it. hero_wall_contact_update runs the chain: the probe fills a
// ForwardContact, can_be_climbed filters by the object touched, look_for_ledge tries both mounting
// modes and look_for_wall_place asks for a place with his back to the wall. The stick's push
// travels in the contact and decides later steps. Offers are written on success and not cleared
// here. The frame count for slippery objects lives in the scratch area, so the locomotion state
// must own it.
ForwardContact::Stick classify_stick() {
    constexpr Number full_push{0x1FB4F0, 0.95};
    const Vec2 stick{pad_control(move_horizontal_control).value, pad_control(move_vertical_control).value};
    if (!stick_is_pushed()) {
        return ForwardContact::at_rest;
    }
    return length(stick) < full_push ? ForwardContact::pushed_partly : ForwardContact::pushed_fully;
}

/// Where the stick points, as seen from the hero; ahead while it is at rest.
Vec3 probe_direction(const Mat4& world) {
    if (!stick_is_pushed()) {
        return {0, 0, 1};
    }
    // Stays in the hero's own space, because the caller adds it to his volume centre before it
    // transforms both ends to the world.
    Vec3 direction = unrotate(stick_direction(), world);
    direction.y = 0;
    return normalised(direction);
}

}  // namespace

GUEST_FUNCTION(sub_0007EFA0, hero_wall_contact_probe);
bool hero_wall_contact_probe(Ptr<ActorRecord> hero, Ptr<HeroController> controller, ForwardContact& contact) {
    constexpr Number second_height{0x2037E0, 0.6};
    constexpr f32 reach = 3;  // half depths of his body

    const Mat4& world = scene_frame_world(hero->frame);
    const Vec3 &centre = hero->volume.centre, &body = hero->volume.half_extents;
    // A half depth of 10 gives a segment of 30 from the centre, 20 of it beyond the front of his
    // body.
    const Vec3 way = probe_direction(world) * (body.z * reach);
    contact.stick = classify_stick();
    // The first try is at centre height, the second higher: a half height of 40 lifts it by 24.
    for (const f32 lift : {0.0f, static_cast<f32>(body.y * second_height)}) {
        const Vec3 start = centre + Vec3{0, lift, 0};
        SegmentHit hit{};
        if (collider_segment_test(transform(start, world), transform(start + way, world), controller->colliders, hit,
                                  1)) {
            // Copies the hit part alone, so the stick value set above survives. Taking the lift
            // off again gives the ledge search a point at centre height, whichever segment hit.
            static_cast<SegmentHit&>(contact) = hit;
            contact.point.y -= lift;
            return true;
        }
    }
    return false;
}

namespace {

/// The hero's place at a wall: upright, with his face to it.
Mat4 face_wall(const Vec3& away, const Vec3& middle, const Vec3& centre) {
    Mat4 place = identity;
    // The caller passes the normal scaled by the mount distance. Normalising drops the length, but
    // a negative distance would turn him round.
    const Vec3 towards = normalised(-away);
    place.axis(1) = {0, 1, 0};
    place_face(place, normalised(Vec3{towards.x, 0, towards.z}));
    // Puts the centre of his volume, not his root, at middle.
    place.translation() = middle - rotate(centre, place);
    return place;
}

/// Whether there is ground behind the wall's edge, on which the hero may climb.
bool has_top(const HeroController& controller, const Mat4& at_wall, u32 mode) {
    constexpr Number half_height{0x1FBF9C, 20};
    constexpr f32 depth = 20;
    constexpr u16 cannot_be_mounted = 1;  // movement mark

    // The place faces the wall, so its z axis leads from the hand point 20 units in over the
    // ledge. The vertical segment there runs from 20 above to 20 below, and a top outside that
    // span is not found.
    const Vec3 top =
        at_wall.translation() + rotate(controller.mount_hand_offsets[mode], at_wall) + at_wall.axis(2) * depth;
    const Vec3 lift{0, static_cast<f32>(half_height), 0};
    SegmentHit hit{};
    return line_hits(top + lift, top - lift, controller.colliders, hit) &&
           !(hit.frame && (hit.frame->movement_marks & cannot_be_mounted) && *marked_tops_are_closed);
}

/// Whether his body is free in a place.
bool fits(Hero hero, const HeroController& controller, const Mat4& place) {
    constexpr Number height_share{0x1FB4F0, 0.95};
    const Vec3& half_extents = hero->volume.half_extents;
    Mat4 middle = identity;
    middle.translation() = place.translation() + rotate(hero->volume.centre, place);
    // A half height of 40 becomes 38: with his underside set exactly on the ground, the box still
    // ends 2 units above it.
    return body_has_room(middle, {half_extents.x, static_cast<f32>(half_extents.y * height_share), half_extents.z},
                         controller.colliders, passable_surface, *steepest_ground, hero);
}

}  // namespace

// Builds the place at the wall, moves it by the offset of the mounting animation and takes its
// final height from the ground found there. Each refusal returns before target is written.
GUEST_FUNCTION(sub_0007F610, hero_wall_contact_find_ledge);
bool hero_wall_contact_find_ledge(Ptr<ActorRecord> hero, Ptr<HeroController> controller, u32 mode,
                                  const Vec3& contact_point, const Vec3& wall_normal, LedgeTarget& target) {
    constexpr u32 mounting_models = 0x8000;
    constexpr Number reach_squared{0x1FABD4, 900};

    // Greatest dot product of the wall's normal and the hero's direction.
    constexpr Number wall_facing_limit{0x205904, -0.7};
    const Vec3 away = normalised(wall_normal);
    const Mat4& world = scene_frame_world(hero->frame);
    // Facing the wall squarely gives -1. Turned away by 60 degrees he gets -0.5, which is above
    // -0.7, and is refused.
    if (!hero_animations_ready(mounting_models, true) || dot(away, world.axis(2)) > wall_facing_limit) {
        return false;
    }
    const Vec3& centre = hero->volume.centre;
    const Vec3 stand_off = away * controller->mount_distances[mode];
    const Mat4 at_wall = face_wall(stand_off, contact_point + stand_off, centre);
    const Vec3 &there = at_wall.translation(), &here = world.translation();
    // Compares x and z alone, so height does not count; 900 is a reach of 30 units.
    if (distance_squared(Vec2{there.x, there.z}, Vec2{here.x, here.z}) > reach_squared ||
        !has_top(*controller, at_wall, mode)) {
        return false;
    }
    Mat4 place = at_wall;
    place.translation() += rotate(controller->mount_offsets[mode], at_wall);

    const Vec3& body = hero->volume.half_extents;
    Mat4 feet = place;
    feet.translation() += rotate(centre, place) - Vec3{0, body.y, 0};
    f32 height = 0;
    Ptr<SceneFrame> ground;
    if (!hero_ground_probe_height(feet, {body.x, body.y * 0.5f, body.z}, controller->colliders, height, 0, &ground,
                                  nullptr) ||
        !ground) {
        return false;
    }
    // Rests his underside on the ground: ground at 100, half height 40 and a centre 5 above the
    // root give a root at 135 and a centre at 140.
    place.translation().y = height + body.y - centre.y;
    if (!fits(hero, *controller, place)) {
        return false;
    }
    target = {true, mode, {}, place, ground, {}, scene_frame_world(ground)};
    return true;
}

namespace {

/// Some objects cannot be climbed, or only after he has pressed against them for a while.
bool can_be_climbed(Ptr<NamedObject> object, u8& wall_frames) {
    constexpr u8 patience = 10;  // frames
    if (!object) {
        return true;
    }
    if (object->class_number == ObjectClass::slippery) {
        // Ten calls refuse and the eleventh passes. The count then stays at 10 until he loses the
        // wall or touches an object of another class.
        if (wall_frames < patience) {
            ++wall_frames;
            return false;
        }
        return true;
    }
    wall_frames = 0;
    if (object->class_number == ObjectClass::socket) {
        return !(named_object_number(object, active_property, 0) < 0.5f);
    }
    return object->class_number != ObjectClass::unclimbable;
}

void look_for_ledge(Hero hero, Ptr<HeroController> controller, const ForwardContact& contact, const Vec3& normal) {
    if (level_is_beam_duel() || contact.stick != ForwardContact::pushed_fully) {
        return;
    }
    // Mode 1 is tried even after mode 0 has succeeded, and its target replaces the first when both
    // fit.
    for (const u32 mode : {0, 1}) {
        LedgeTarget target{};
        if (hero_wall_contact_find_ledge(hero, controller, mode, contact.point, normal, target)) {
            controller->ledge_target = target;
        }
    }
}

/// In some places he can stand with his back to the wall.
void look_for_wall_place(Hero hero, Ptr<HeroController> controller, const ForwardContact& contact) {
    constexpr Number reach_squared{0x1FABC0, 150};
    const Mat4 world = scene_frame_world(hero->frame);
    WallPlacement place{};
    // The limit is about 12.2 units from his present root to the place, height included.
    if (hero_wall_placement_probe(hero, controller, place, 1, world) &&
        distance_squared(world.translation(), place.placement.translation()) < reach_squared) {
        controller->wall_placement = place;
        controller->wall_is_pressed = contact.stick == ForwardContact::pushed_fully;
    }
}

}  // namespace

GUEST_FUNCTION(sub_00083990, hero_wall_contact_update);
void hero_wall_contact_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    u8& wall_frames = controller->scratch<HeroLocomotionState>().wall_frames;
    ForwardContact contact{};
    if (!hero_wall_contact_probe(hero, controller, contact)) {
        wall_frames = 0;
        return;
    }
    if (!contact.frame) {
        return;
    }
    if (can_be_climbed(contact.object, wall_frames)) {
        Vec3 normal;
        triangle_normal(contact.triangle, normal);
        look_for_ledge(hero, controller, contact, normal);
    }
    // Does not depend on can_be_climbed: an object that he cannot climb may still give him a place
    // to stand.
    if (*second_ledge_test) {
        look_for_wall_place(hero, controller, contact);
    }
}

}  // namespace title
