// Where the hero has to stand to use an object, and whether he nearly does.
#include "title/hero/touching/interaction_tests.h"

#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/level_object_slots.h"
#include "title/actors/prop_object.h"
#include "title/collision/oriented_box_overlap.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/touching/pickup.h"
#include "title/hero/touching/usable_places.h"
#include "title/level_files/object_type_file.h"
#include "title/levels/level_content.h"
#include "title/maths/matrix.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/rooms/entity_volumes.h"
#include "title/scene/scene_frame.h"
#include "title/sound/speech.h"
#include "title/spells/spell_cast.h"
#include "title/system/game_state.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;

// A cosine of 0.5 is an angle of 60 degrees between two unit vectors. It is the default limit of
// faces, and can_take_up compares with it directly.
constexpr f64 half_turned = 0.5;  // cosine

// The direction has to be a unit vector for least_cosine to stand for an angle. The limit itself
// still passes: with 0.8 the hero may be turned away by up to about 37 degrees, with the default
// by up to 60.
bool faces(const Mat4& world, const Vec3& direction, f64 least_cosine = half_turned) {
    return !(dot(world.axis(2), direction) < least_cosine);
}

/// Whether the level has what an object gives.
bool has_gift(Ptr<char> name) {
    // A missing root, a missing name and a name not found below the root all count as no gift.
    return *hero_target_root && name && named_object_find_part(*hero_target_root, name);
}

/// The hero before the back of a thing, as measured from the place where he should stand.
struct PlaceBehind {
    Mat4 placement;  // of the thing, moved aside to the hero's line
    Vec3 way;        // from the hero to his place
    // Signed parts of way on the thing's own x and z axes. While the hero is farther back than his
    // place, along is positive; once he is nearer to the thing than that, it is negative.
    f64 aside, along;

    PlaceBehind(Hero hero, const SceneFrame& thing, const Mat4& thing_world, f64 extra_distance)
        : placement(thing_world) {
        const Mat4& world = scene_frame_world(hero->frame);
        // Runs from centre to centre, so without extra distance the two boxes just touch when both
        // face the same way. Half depths of 30 and 20 with 40 extra give 90.
        const f64 distance = thing.half_extents.z + hero->volume.half_extents.z + extra_distance;
        // The origin of the hero's frame need not be the middle of his volume. Taking off the
        // volume's centre, turned like the thing, brings the middle of the volume behind the thing
        // and not the origin.
        Vec3 place = thing_world.translation() + rotate(thing.centre.xyz(), thing_world) -
                     rotate(hero->volume.centre, thing_world);
        // Levelled before the step back, so for an upright thing way has no height part that would
        // count against a reach.
        place.y = world.translation().y;
        place += rotate({0, 0, static_cast<f32>(-distance)}, thing_world);
        way = place - world.translation();
        aside = dot(way, thing_world.axis(0));
        along = dot(way, thing_world.axis(2));
        // Shifts the thing's matrix sideways and leaves its depth and height alone. If the hero
        // stands 5 units off his place toward the thing's x axis, aside is -5 and the matrix moves
        // 5 units toward him.
        placement.translation() -= thing_world.axis(0) * static_cast<f32>(aside);
    }
};

// Keeps the hero's whole width within that of the thing: half widths of 50 and 20 allow 30 to
// either side. For a thing narrower than the hero the limit is negative, so he fails wherever he
// stands.
bool is_within_width(Hero hero, const SceneFrame& thing, const PlaceBehind& place) {
    return !(std::fabs(place.aside) > thing.half_extents.x - hero->volume.half_extents.x);
}

}  // namespace

// Gives result a value on success only; after a refusal it still holds what it held before, so go
// by the returned value.
GUEST_FUNCTION(sub_00082FA0, hero_interaction_test_pickup_search);
bool hero_interaction_test_pickup_search(Ptr<ActorRecord> hero, Ptr<HeroController>, Ptr<SceneFrame> frame, u8 index,
                                         SearchCandidate& result) {
    constexpr Number least_cosine{0x1FAC2C, 0.8}, reach{0x1FB5B0, 16};

    // There is one lid_phase for all places, so while a lid moves no other place is offered.
    // update_search starts the lid and later sets is_searched.
    if ((search_place_flags[index] & is_searched) || *lid_phase != PlaceMotion::none) {
        return false;
    }
    const Mat4& thing_world = scene_frame_world(frame);
    const PlaceBehind place(hero, *frame, thing_world, 0);
    // The reach applies to the whole way, sideways part included: 10 aside and 12 along make 15.6
    // and pass, 12 and 12 make 17 and fail, however wide the thing is.
    if (!faces(scene_frame_world(hero->frame), thing_world.axis(2), least_cosine) ||
        !is_within_width(hero, *frame, place) || length(place.way) > reach) {
        return false;
    }
    result = {true, frame, index, {}, place.placement, {}};
    return true;
}

// The hero may come from any side here, since the direction runs from him to the object and the
// object's own facing plays no part.
GUEST_FUNCTION(sub_0007DA80, hero_interaction_test_reward);
bool hero_interaction_test_reward(Ptr<ActorRecord> hero, Ptr<HeroController>, Ptr<NamedObject> object,
                                  FacingPlacement& result) {
    constexpr Number reach_squared{0x1FABC0, 150};

    constexpr Text reward_distance_property{0x2058DC, "distance"};  // between the hero and an object that fills an item
    const Mat4& world = scene_frame_world(hero->frame);
    Vec3 middle = actor_position(hero);
    middle.y = world.translation().y;
    const Vec3& there = scene_frame_world(object->frame).translation();
    const Vec3 direction = normalised(Vec3{there.x - middle.x, 0, there.z - middle.z});

    Mat4 placement = identity;
    place_face(placement, direction);
    const f32 distance = hero->volume.half_extents.z + named_object_number(object, reward_distance_property, 0);
    placement.translation() = Vec3{there.x, middle.y, there.z} - direction * distance;
    // The limit is a square, so he may be about 12 units off. With a half depth of 20 and a
    // property of 30 he belongs 50 units from the object: from 60 he passes with 100, from 65 he
    // fails with 225.
    if (!faces(world, direction) || distance_squared(placement.translation(), world.translation()) > reach_squared) {
        return false;
    }
    result = {placement, true, object, {}};
    return true;
}

GUEST_FUNCTION(sub_00081BE0, hero_interaction_test_pickup_card);
bool hero_interaction_test_pickup_card(Ptr<ActorRecord> hero, Ptr<HeroController>, Ptr<NamedObject> object,
                                       InteractionCandidate& result) {
    constexpr f32 usual_distance = 80, card_distance = 75;

    constexpr Number card_reach_squared{0x205950, 2500};  // from the hero to his place at an object that gives a card
    const bool is_card_place = object->class_number == ObjectClass::card_place;
    // A paid place does not look at opened_property; it counts as closed whenever no speech is
    // running. The others stay closed until the property rises above 0.5, which give_prize brings
    // about by setting it to 1.
    const bool is_closed = object->class_number == ObjectClass::paid_card_place
                               ? !speech_is_active()
                               : !(named_object_number(object, opened_property, 0) > 0.5f);
    if (!is_closed) {
        return false;
    }
    const Mat4& world = scene_frame_world(hero->frame);
    Mat4 placement = scene_frame_world(object->frame);
    // One fixed spot behind the object's centre: unlike PlaceBehind, this neither uses the half
    // extents nor follows the hero sideways.
    placement.translation() =
        transform(object->centre, placement) - placement.axis(2) * (is_card_place ? card_distance : usual_distance);
    placement.translation().y = world.translation().y;
    // The limit is 50 units squared. A card_place must have its prize in the level beforehand; the
    // other classes are offered without that check, so choose_prize may come back with nothing for
    // them.
    if (distance_squared(placement.translation(), world.translation()) > card_reach_squared ||
        !faces(world, placement.axis(2)) || !*hero_target_root ||
        (is_card_place && !has_gift(named_object_text(object, prize_property)))) {
        return false;
    }
    result = {true, 0, {}, placement, object, {}};
    return true;
}

GUEST_FUNCTION(sub_00082700, hero_interaction_test_held_object);
bool hero_interaction_test_held_object(Ptr<ActorRecord> hero, Ptr<HeroController>, Ptr<NamedObject> object,
                                       InteractionCandidate& result) {
    constexpr Number reach_squared{0x1FABD4, 900};
    constexpr f32 distance = 50;

    if (named_object_number(object, taken_property, 0) == 1 ||
        !has_gift(named_object_text(object, held_object_property))) {
        return false;
    }
    const Mat4 &world = scene_frame_world(hero->frame), &object_world = scene_frame_world(object->frame);
    const Vec3& front = object_world.axis(2);
    Mat4 placement = object_world;
    // Unlike the places reached from behind, this one lies before the object's front, so the hero
    // has to look against that front. The upright axis is set first to keep him from leaning with
    // a tilted object.
    placement.axis(1) = {0, 1, 0};
    place_face(placement, -front);
    Vec3& place = placement.translation();
    place += Vec3{front.x, 0, front.z} * distance;
    place.y = world.translation().y;
    // Slides the place onto the hero's line, so the squared reach of 900 then measures little but
    // depth, up to 30 units. The sideways part has its own limit in side_reach_property and must
    // be taken before the shift removes it.
    const f64 aside = dot(place - world.translation(), placement.axis(0));
    place -= placement.axis(0) * static_cast<f32>(aside);
    if (distance_squared(place, world.translation()) > reach_squared ||
        std::fabs(aside) > named_object_number(object, side_reach_property, 0) || !faces(world, placement.axis(2))) {
        return false;
    }
    // The fraction is cut off and the low eight bits are kept: 2.9 becomes 2.
    const auto variant = static_cast<s32>(named_object_number(object, held_variant_property, 0));
    result = {true, static_cast<u8>(variant), {}, placement, object, {}};
    return true;
}

// What follows stands in for code of the game that nobody knows well enough.

/// Things without lights can always be pushed aside, those with lights only while these and the hero's spell shine.
static bool can_push_aside(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<SceneFrame> frame, u8 index,
                           SlideCandidate& result) {
    constexpr u8 has_lights = 1, has_slid = 2, lights_are_on = 4;
    constexpr Number distance{0x1FC8B0, 40}, reach{0x205698, 40};

    const u8 flags = sliding_place_flags[index];
    if ((flags & has_slid) || *slider_phase != PlaceMotion::none) {
        return false;
    }
    const bool is_lit = flags & lights_are_on && controller->cast_phase == CastPhase::recovering;
    // Flags of 0 pass at once. With has_lights alone the thing is refused, and with lights_are_on
    // it passes only while the hero's cast is recovering.
    if (flags & (has_lights | lights_are_on) && !is_lit) {
        return false;
    }
    const Mat4& thing_world = scene_frame_world(frame);
    const PlaceBehind place(hero, *frame, thing_world, distance);
    // His place is 40 units clear of the thing and along may be 40 either way, so he passes from
    // touching it up to a gap of 80. The sideways part is held by the width alone.
    if (!faces(scene_frame_world(hero->frame), thing_world.axis(2)) || !is_within_width(hero, *frame, place) ||
        std::fabs(place.along) > reach) {
        return false;
    }
    result = {true, {}, place.placement, frame, index, {}};
    return true;
}
GUEST_SUBSTITUTE(sub_00082B80, can_push_aside);

// Expresses the box in the volume's own space, where the volume is centred and unturned, so its
// half extents can be used as they are.
static bool overlaps_volume(const Mat4& placement, const Vec3& half_extents, Ptr<VolumeDef> volume) {
    return oriented_box_overlap_test(volume->half_extents, placement * rigid_inverse(volume_place(*volume)),
                                     half_extents);
}
GUEST_SUBSTITUTE(sub_00081800, overlaps_volume);

/// In some places the hero cannot take anything up.
static bool is_in_barred_volume(Hero hero) {
    // Twice the upright half depth serves as half extent in both x and z, so the tested body is
    // square in plan and wider than the hero himself.
    const auto width = upright_half_extents->z * 2;
    Mat4 body = scene_frame_world(hero->frame);
    body.translation() = actor_position(hero);
    // A volume that does not exist bars nothing.
    const auto overlaps = [&](Ptr<EntityVolume> volume) {
        return volume &&
               hero_interaction_test_volume_overlap(body, {width, upright_half_extents->y, width}, volume->definition);
    };
    // The two barriers count in one level only, the other two volumes in whichever level has them.
    return (*current_level == Level::cutting_lesson &&
            (overlaps(*first_carry_barrier) || overlaps(*second_carry_barrier))) ||
           overlaps(*level_volume) || overlaps(entity_volume_find(carry_volume_name));
}

static bool can_take_up(Ptr<ActorRecord> hero, Ptr<HeroController>, Ptr<NamedObject> object,
                        VolumeEntryCandidate& result) {
    constexpr Number action_object_reach_squared{0x205928, 22500};
    // The object must be an actor whose controller, if it has one, is a PropStateRecord, for its
    // state is read as such.
    const auto actor = object.as<ActorRecord>();
    const auto prop = actor->controller.as<PropStateRecord>();
    if (is_in_barred_volume(hero) || !prop || prop->state != PropStateRecord::can_be_taken_up || !prop->is_enabled ||
        object->frame->is(SceneFrame::hidden)) {
        return false;
    }
    const Mat4 &world = scene_frame_world(hero->frame), &object_world = scene_frame_world(object->frame);
    // Where the object would have to be for its grip to meet the hero as he stands now. The real
    // object may be up to 150 units from there, the root of 22500.
    const Mat4 object_place = rigid_inverse(prop->grip) * world;
    if (distance_squared(object_place.translation(), object_world.translation()) > action_object_reach_squared) {
        return false;
    }
    Mat4 root;
    // The direction goes to the root node of the current pose, which an animation can carry away
    // from the object's frame.
    pose_object_get_node_matrix(object->models.pose, 0, root);
    Vec3 way = transform(root.translation(), object_world) - actor_position(hero);
    way.y = 0;
    // The z part in the hero's own axes is the cosine to his facing. Unlike in faces, exactly 60
    // degrees is refused here.
    if (!(unrotate(normalised(way), world).z > half_turned)) {
        return false;
    }
    result = {actor, {}, world, object_place, true, {}};
    return true;
}
GUEST_SUBSTITUTE(sub_000818F0, can_take_up);

}  // namespace title
