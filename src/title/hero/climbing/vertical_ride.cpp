// Lets the hero get onto a vertical course, ride up and down on it, and step off.
#include "title/hero/climbing/vertical_ride.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/camera/follow_camera.h"
#include "title/effects/screen/screen_fade.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/part_table.h"
#include "title/hero/walking/ground_probe.h"
#include "title/input/active_pad.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/matrix.h"
#include "title/models/animation/anim_play_record.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/value_reading.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/hero_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;
using Controller = Ptr<HeroController>;
using Travel = HeroTravelState;

// Computes the two poses in which the hero can get onto a course, one on top and one beside its
// lower end, and then runs the ride as phases in the controller's scratch area. Standing is the
// centre of these: the stick starts a step, which comes back to standing, or a glide off one of
// the ends. Glides lead from glide_start to stand_pose by the progress of the animation. A step
// begun far from both ends also starts a transfer, which fades the screen and sets him near the
// other end; its progress is kept in transfer_step, outside the phases.
void measure_course(Ptr<SceneFrame> course, const Mat4& world, TravelPose& pose) {
    const f32 middle = course->centre.y + world.translation().y;
    pose.upper_end = middle + course->half_extents.y;
    pose.lower_end = middle - course->half_extents.y;
    pose.course = course;
}

// Height is left out because both pose tests limit it separately, by a bound of their own.
f64 horizontal_distance_squared(const Vec3& a, const Vec3& b) {
    return distance_squared(Vec2{a.x, a.z}, Vec2{b.x, b.z});
}

// The cosine of 60 degrees: he may be turned away from the wanted direction by up to that much.
constexpr f64 least_cosine = 0.5;

}  // namespace

// Pose, kind and ends are filled in even when the answer is false, and entering the ride relies on
// the pose. Only is_allowed depends on the tests, and it is not cleared here, so the caller must
// pass it in as false.
GUEST_FUNCTION(sub_0008E400, hero_vertical_travel_pose_on_top);
bool hero_vertical_travel_pose_on_top(Ptr<ActorRecord> hero, Ptr<HeroController>, Ptr<SceneFrame> course,
                                      TravelPose& pose) {
    constexpr Number side_distance{0x1FD058, 40};
    // The second limit is a squared distance and allows about 63 units sideways.
    constexpr Number height_reach{0x205B4C, 60}, reach_squared{0x204530, 4000};

    constexpr Number course_top_drop{0x205EDC, 100};  // of the pose on top of a course below its upper end
    const Mat4& world = scene_frame_world(course);
    measure_course(course, world, pose);
    // A quarter turn about the vertical: his axis 2 points along the course's x axis, and he is
    // placed 40 units to its negative side, so he looks towards its middle.
    Mat4 place{{{0, 0, -1, 0}, {0, 1, 0, 0}, {1, 0, 0, 0}, {0, 0, 0, 1}}};
    place.translation() = {course->centre.x - side_distance,
                           course->centre.y + course->half_extents.y - course_top_drop, course->centre.z};
    pose.pose = place * world;
    pose.kind = TravelPose::on_top;

    const Mat4& hero_world = scene_frame_world(hero->frame);
    const Vec3 &target = pose.pose.translation(), &present = hero_world.translation();
    if (std::fabs(present.y - target.y) > height_reach ||
        horizontal_distance_squared(target, present) > reach_squared ||
        dot(pose.pose.axis(2), hero_world.axis(2)) < least_cosine) {
        return false;
    }
    pose.is_allowed = true;
    return true;
}

GUEST_FUNCTION(sub_0008E630, hero_vertical_travel_pose_beside);
bool hero_vertical_travel_pose_beside(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<SceneFrame> course,
                                      TravelPose& pose) {
    constexpr Number side_distance{0x1FB5C4, 20}, lift{0x1FAE78, 15};
    constexpr Number stand_off{0x1FAC6C, 10}, height_reach{0x1FBF9C, 20};
    constexpr f64 depth = 5;

    constexpr Number course_side_reach_squared{0x205EE0, 2500};  // from the pose beside a course
    const Mat4& world = scene_frame_world(course);
    measure_course(course, world, pose);
    Mat4 place = world;
    place.axis(0) = world.axis(2);
    place.axis(2) = -world.axis(0);
    const Vec4& centre = course->centre;
    // Sets the bottom of his volume 15 above the lower end of the course. With that end at 0, half
    // height 90 and centre 20, this gives 0 + 90 - 20 + 15 = 85.
    const f64 height = centre.y - course->half_extents.y + hero->volume.half_extents.y - hero->volume.centre.y + lift;
    // The offset is given along the axes swapped above: its first part runs along the course's z
    // axis, and its last, negative part ends up 20 units to the positive x side of the centre.
    place.translation() += rotate({centre.z + depth, height, -centre.x - side_distance}, place);

    Mat4 start = place;  // from where the turn onto the course begins
    const Vec3& turn = controller->course_turn_offset;
    start.translation() += rotate({turn.x, -turn.y, turn.z}, start);
    const Vec3 stand = transform({0, 0, stand_off}, start);

    // The pose to ride in faces the opposite way, since he turns his back to the course. His
    // present direction is therefore compared with start and not with this pose.
    Mat4 turned = place;
    place_face(turned, -turned.axis(2));
    turned.translation() -= rotate(controller->course_turn_start, turned);
    pose.pose = turned;

    const Mat4& hero_world = scene_frame_world(hero->frame);
    const Vec3& present = hero_world.translation();
    if (dot(hero_world.axis(2), start.axis(2)) < least_cosine ||
        horizontal_distance_squared(present, stand) > course_side_reach_squared ||
        std::fabs(present.y - stand.y) > height_reach) {
        return false;
    }
    pose.kind = TravelPose::beside;
    pose.is_allowed = true;
    return true;
}

/// He turns his back to the course. His root stays where it is while frame and animation change.
static void turn_onto_course(Hero hero, Travel& travel) {
    Mat4 place = scene_frame_world(hero->frame);
    // Must be read before the new animation is played, as the node's place depends on the
    // animation.
    const Vec3 root = transform(hero_node_place(hero, 0), place);
    place_face(place, -place.axis(2));
    hero_play(HeroModel::riding, PlayMode::once_backward, 0);
    // If his root was at x 100 and the new turn and animation put it at 104, his frame goes back
    // by 4.
    place.translation() -= transform(hero_node_place(hero, 0), place) - root;

    travel.glide_start = place;
    travel.glide_difference = place_difference(place, travel.stand_pose);
    hero_put(hero, place);
    travel.phase = Travel::gliding_on;
}

GUEST_FUNCTION(sub_0008E940, hero_vertical_travel_enter);
void hero_vertical_travel_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    const TravelPose& offer = controller->travel_offer;
    auto& travel = controller->scratch<HeroTravelState>();

    spell_cast_end(hero, controller);
    hero_part_table_add(HeroPart::on_ride);
    // Both poses are worked out again and the answers ignored, since he is near one end at most;
    // the transfer needs the places at both ends.
    TravelPose beside{}, on_top{};
    hero_vertical_travel_pose_beside(hero, controller, offer.course, beside);
    hero_vertical_travel_pose_on_top(hero, controller, offer.course, on_top);
    travel.upper_pose = on_top.pose;
    travel.lower_pose = beside.pose;
    travel.course = offer.course;
    travel.upper_end = offer.upper_end;
    // Kinds above on_top get the ends and the course, but no stand_pose, phase or animation here.
    if (offer.kind > TravelPose::on_top) {
        return;
    }
    travel.stand_pose = offer.pose;
    travel.ride_is_reversed = false;
    if (offer.kind == TravelPose::beside) {
        turn_onto_course(hero, travel);
        return;
    }
    // Read before the frame is moved to stand_pose, or the glide would have no way to go.
    travel.glide_start = scene_frame_world(hero->frame);
    scene_frame_move(hero->frame, travel.stand_pose);
    hero_play(HeroModel::ride_start, PlayMode::once);
    travel.phase = Travel::gliding_on_from_top;
}

/// Where a transfer takes the hero; 100 units below or above the placement.
constexpr Ptr<Mat4> transfer_target{0x338AF0};

GUEST_FUNCTION(sub_0008EBE0, hero_vertical_travel_start_transfer);
void hero_vertical_travel_start_transfer(Ptr<ActorRecord> hero, Ptr<HeroController> controller, s32 direction) {
    constexpr Number margin{0x1FABA8, 200}, distance{0x1FABB8, 100};
    auto& travel = controller->scratch<HeroTravelState>();
    travel.transfer_direction = Travel::Direction(direction);

    const f32 height = scene_frame_world(hero->frame).translation().y;
    // Close to an end the step remains an ordinary one. With the poses at heights 0 and 1000, a
    // transfer starts only between 200 and 800; if they are no more than 400 apart, it never does.
    const bool is_between =
        height < travel.upper_pose.translation().y - margin && height > travel.lower_pose.translation().y + margin;
    if (!is_between || (direction != 1 && direction != -1)) {
        return;
    }
    *transfer_target = direction == 1 ? travel.upper_pose : travel.lower_pose;
    // Up leads to 100 below the upper pose, down to 100 above the lower one, so that he arrives on
    // the course and not at its end.
    transfer_target->translation().y -= direction * distance;
    *transfer_step = TransferStep::start;
}

/// Tells the level that the hero leaves one end of the course for the other.
static void post_transfer(const Travel& travel) {
    const u32 event = travel.transfer_direction == Travel::up ? *ride_forward_event : *ride_back_event;
    post_to_bindings(event, [&](const EventBinding& binding) {
        // Only bindings that name this course are meant; one without a name does not match.
        const Ptr<char> name = value_text(binding.first_parameter);
        return name && text_equals(name, travel.course->name);
    });
}

constexpr f32 fade_time = 1;  // seconds

GUEST_FUNCTION(sub_0008ECF0, hero_vertical_travel_update_transfer);
void hero_vertical_travel_update_transfer(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    auto& travel = controller->scratch<HeroTravelState>();
    if (*transfer_step == TransferStep::start) {
        screen_fade_start_to_black(fade_time);
        *transfer_step = TransferStep::fading;
        post_transfer(travel);
    } else if (*transfer_step == TransferStep::fading && screen_fade_await_black(fade_time)) {
        // He is moved only once the screen is black, so the jump is not seen. Whatever phase the
        // step had reached is replaced by standing, and the camera is placed anew after him.
        travel.ride_pose = *transfer_target;
        hero_put(hero, travel.ride_pose);
        travel.phase = Travel::standing;
        screen_fade_start_to_picture(fade_time);
        *transfer_step = TransferStep::none;
        follow_camera_place();
    }
}

void hero_vertical_travel_cancel_transfer(HeroState state) {
    if (*transfer_step == TransferStep::none || state == HeroState::riding || state == HeroState::held) {
        return;
    }
    // Before the fading step the screen has not been darkened, so there is nothing to bring back.
    // When he is knocked down the transfer ends too, but the picture is not faded in here.
    if (*transfer_step == TransferStep::fading && state != HeroState::knocked_down) {
        screen_fade_start_to_picture(fade_time);
    }
    *transfer_step = TransferStep::none;
}

namespace {

void glide_on(Hero hero, Travel& travel) {
    const HeroModelSlot& model = hero_models[HeroModel::riding];
    // The animation runs backward, so its share falls while he glides on. With frames 0 to 9,
    // frame 9 gives a share of 0.9 and a glide of 0.1, and frame 0 gives the full glide.
    const f64 share = (actor_animation_frame(hero) - model.first_frame) / (model.last_frame - model.first_frame + 1.0);
    const f64 glided = std::min(1 - share, 1.0);
    scene_frame_move(hero->frame, place_between(travel.glide_start, travel.stand_pose, glided));
    if (!actor_is_animated(hero)) {
        travel.phase = Travel::standing;
        scene_frame_move(hero->frame, travel.stand_pose);
    }
}

/// One step up or down: his animation does a part of the way, his frame the rest.
void start_ride_step(Hero hero, Controller controller, Travel& travel, s32 direction) {
    constexpr Number step{0x1FABD0, 50};
    travel.ride_pose = scene_frame_world(hero->frame);
    // A step is 50 units in all. If the animation covers 20 of them, his frame moves by 30,
    // upwards or downwards by the direction.
    travel.ride_height = static_cast<f32>(direction * (step - controller->course_step_height));
    travel.ride_is_reversed = direction == 1;
    hero_play(HeroModel::ride_step, direction == 1 ? PlayMode::once_backward : PlayMode::once);
    travel.phase = Travel::riding;
    // Tried with each step; it does nothing near the ends, and the step then runs as usual.
    hero_vertical_travel_start_transfer(hero, controller, direction);
}

void ride(Hero hero, Travel& travel) {
    const f64 share = hero_animation_share(hero, HeroModel::ride_step);
    Mat4 place = travel.ride_pose;
    // On the way up the animation runs backward, so its share is turned round: with a height of 30
    // and a share of 0.25 he is 22.5 up.
    place.translation().y += static_cast<f32>(travel.ride_height * (travel.ride_is_reversed ? 1 - share : share));
    scene_frame_move(hero->frame, place);
    if (!actor_is_animated(hero)) {
        travel.phase = Travel::standing;
    }
}

/// Whether the ground is nearer than his next step down.
bool has_ground_below(Hero hero, const HeroController& controller, const Vec3& root) {
    constexpr Number step{0x1FABD0, 50};
    // Measured from his root: with half height 90 the line goes down 140 units.
    const f32 reach = static_cast<f32>(hero->volume.half_extents.y + step);
    SegmentHit ground{};
    return line_hits(root, root - Vec3{0, reach, 0}, controller.colliders, ground);
}

/// His animation leads from the pose on top of the course onto it. He may be a little higher or lower as yet.
void start_glide_off_top(Hero hero, Travel& travel) {
    hero_play(HeroModel::ride_end, PlayMode::once);
    travel.glide_start = travel.stand_pose = scene_frame_world(hero->frame);
    // Only the translation comes from the upper pose, so he keeps the way he faces.
    travel.stand_pose.translation() = travel.upper_pose.translation();
    travel.phase = Travel::ending_above;
}

/// Reads the stick: he rides on, or leaves the course where it ends.
void stand(Hero hero, Controller controller, Travel& travel) {
    constexpr f32 least_push = 0.5f;
    const f32 stick = pad_control(move_vertical_control).value;
    // During a transfer the stick is ignored, so no new step can begin until he has been set down
    // at the other end.
    if (*transfer_step != TransferStep::none || std::fabs(stick) <= least_push) {
        return;
    }
    const Vec3 root = transform(hero_node_place(hero, 0), scene_frame_world(hero->frame));
    if (stick > 0 && root.y > travel.upper_end) {
        start_glide_off_top(hero, travel);
    } else if (stick < 0 && has_ground_below(hero, *controller, root)) {
        // Only the phase is set, as the switch in travel_on has already chosen its case; the glide
        // begins with the next update.
        travel.phase = Travel::gliding_off;
    } else {
        start_ride_step(hero, controller, travel, stick > 0 ? 1 : -1);
    }
}

/// The turn onto the course runs back, while he comes to the height at which he stands on the ground.
void start_glide_off(Hero hero, Controller controller, Travel& travel) {
    constexpr Number depth{0x1FABD0, 50};
    const VolumeDef& body = hero->volume;
    hero_play(HeroModel::riding, PlayMode::once);
    travel.glide_start = travel.stand_pose = scene_frame_world(hero->frame);
    Mat4 feet = travel.glide_start;
    feet.translation() += rotate(body.centre, feet);
    feet.translation().y -= body.half_extents.y;
    f32 ground = 0;
    // Without ground in reach, stand_pose remains his present place and he gets off at the height
    // where he is.
    if (hero_ground_probe_height(feet, {body.half_extents.x, depth, body.half_extents.z}, controller->colliders,
                                 ground)) {
        travel.stand_pose.translation().y = ground + body.half_extents.y - body.centre.y;
    }
    travel.phase = Travel::ending_below;
}

void glide_off(Hero hero, HeroController& controller, Travel& travel) {
    Mat4 place = place_between(travel.glide_start, travel.stand_pose, hero_animation_share(hero, HeroModel::riding));
    scene_frame_move(hero->frame, place);
    if (!actor_is_animated(hero)) {
        place = travel.stand_pose;
        hero_stand_turned(hero, place, transform(hero_node_place(hero, 0), place), true);
        controller.state = HeroState::start_on_foot;
    }
}

void glide_off_top(Hero hero, HeroController& controller, const Travel& travel) {
    const f64 share = hero_animation_share(hero, HeroModel::ride_end);
    scene_frame_move(hero->frame, place_between(travel.glide_start, travel.stand_pose, share));
    if (!actor_is_animated(hero)) {
        Mat4 top = travel.stand_pose;
        // The exit offset is added in the same update in which the standing animation replaces the
        // one that led him off.
        top.translation() += rotate(controller.course_exit_offset, top);
        hero_play(HeroModel::standing, PlayMode::loop, 0);
        hero_put(hero, top);
        controller.state = HeroState::start_on_foot;
    }
}

/// From where he stood on top he quickly comes to his place on the course.
void glide_on_from_top(Hero hero, Travel& travel) {
    constexpr Number speed{0x204FAC, 2.5};
    // A share of 0.2 already brings him half the way and 0.4 all of it; the limit keeps him there
    // for the rest.
    const f64 share = std::min(hero_animation_share(hero, HeroModel::ride_end) * speed, 1.0);
    scene_frame_move(hero->frame, place_between(travel.glide_start, travel.stand_pose, share));
    if (!actor_is_animated(hero)) {
        travel.phase = Travel::standing;
    }
}

void travel_on(Hero hero, Controller controller) {
    auto& travel = controller->scratch<HeroTravelState>();
    // Runs before the switch, so that a transfer that ends now has set the phase to standing when
    // the case is chosen.
    hero_vertical_travel_update_transfer(hero, controller);
    switch (travel.phase) {
        case Travel::gliding_on:
            glide_on(hero, travel);
            break;
        case Travel::riding:
            ride(hero, travel);
            // A step that has just ended goes straight on to reading the stick, so steps follow
            // each other without an idle update while it is held.
            if (travel.phase != Travel::standing) {
                break;
            }
            [[fallthrough]];
        case Travel::standing:
            stand(hero, controller, travel);
            break;
        case Travel::gliding_off:
            start_glide_off(hero, controller, travel);
            [[fallthrough]];
        case Travel::ending_below:
            glide_off(hero, *controller, travel);
            break;
        case Travel::ending_above:
            glide_off_top(hero, *controller, travel);
            break;
        case Travel::gliding_on_from_top:
            glide_on_from_top(hero, travel);
            break;
    }
}
GUEST_SUBSTITUTE(sub_0008EE40, travel_on);

}  // namespace

}  // namespace title
