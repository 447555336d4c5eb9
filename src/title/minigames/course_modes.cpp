// The guide that the hero chases. It flies on a path of its own, at a speed that keeps it ahead of him.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/minigames/course_modes.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/camera/follow_camera.h"
#include "title/effects/screen/screen_fade.h"
#include "title/hero/controller.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/curve_path.h"
#include "title/maths/matrix.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_rider.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/flight_steering.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/point_curve_advance.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"

namespace title {

namespace {

constexpr s32 path_steps = 10;

/// Also tells the direction of the path there.
Vec3 point_on_path(Ptr<TypePath> path, f32& parameter, f32 speed, Vec3& direction) {
    Vec3 position{};
    // The parameter is handed on by reference, so a caller that only wants to look ahead must pass
    // a copy, as watch_for_stuck_hero does.
    point_curve_advance(Ptr<CurvePath>::of(path->path), parameter, position, &direction, speed, path_steps);
    return position;
}

/// The bank with which the guide flies its turn, which changes only little by little.
f32 bank_in_turn(f32 yaw) {
    constexpr Number greatest_speed{0x205010, 25};
    constexpr Number greatest_change{0x1FABE4, 0.2}, least_change{0x205008, -0.2};
    constexpr Number bank_speed_factor{0x205014, 0.5};  // turns the speed of a guide into a factor of its bank
    // Half the guide's speed, held between 5 and 25: a speed of 30 counts as 15, 4 as 5 and 200 as
    // 25. The lower bound lets even a slow guide lean into its turn.
    const f32 speed = static_cast<f32>(
        std::min(std::max(*guide_speed * bank_speed_factor, f64{least_bank_speed}), f64{greatest_speed}));
    // The bank comes from the yaw turned since the last call, so this may run just once for each
    // step of the guide. A second call with the same yaw would see no turn and start to level the
    // guide.
    const f32 wanted = (*guide_last_yaw - yaw) * *guide_bank_gain * speed;
    const f32 change = wanted - *guide_last_bank;
    f32 bank = wanted;
    // One call changes the bank by at most 0.2: from 0.1, a wanted bank of 0.5 gives 0.3, and
    // later calls bring the rest while the turn lasts.
    if (change > greatest_change) {
        bank = *guide_last_bank + greatest_change;
    } else if (change < least_change) {
        bank = *guide_last_bank - greatest_change;
    }
    *guide_last_yaw = yaw;
    *guide_last_bank = bank;
    return bank;
}

}  // namespace

Vec3 guide_fly_along(Ptr<TypePath> path, f32& parameter, f32 speed, Mat4& place) {
    // Straight along +z, which face_along turns into yaw 0 and pitch 0.
    Vec3 direction{0, 0, 1};
    place.translation() = point_on_path(path, parameter, speed, direction);
    face_along(place, direction);
    return direction;
}

// Yaw is 0 along +z and a quarter turn along +x. The translation has to survive the reset of the
// rotation, since guide_fly_along and guide_move write the new position before they call this.
f32 face_along(Mat4& place, const Vec3& direction) {
    const f32 yaw = static_cast<f32>(math_arctangent_2(direction.x, direction.z));
    mat4_reset_rotation(place);
    mat4_rotate_y(place, yaw);
    // The height is set against a fixed 1, not against the length across the ground, so y = 1
    // pitches by an eighth of a turn.
    mat4_rotate_x(place, static_cast<f32>(-math_arctangent_2(direction.y, 1)));
    return yaw;
}

Vec3 guide_move(Ptr<NamedObject> guide, f32 speed) {
    // Read before the move, because scene_frame_move can leave the guide under another parent; the
    // guide must then be filed in its new room.
    const Ptr<SceneFrame> room = scene_frame_parent(guide->frame);
    Mat4 place = scene_frame_world(guide->frame);
    Vec3 direction{0, 0, 1};
    place.translation() = point_on_path(*guide_path, *guide_path_parameter, speed, direction);
    // As an argument, face_along has finished its reset of the rotation before the bank is added,
    // and the yaw it returns feeds that bank.
    mat4_rotate_z(place, bank_in_turn(face_along(place, direction)));
    scene_frame_move(guide->frame, place);
    if (scene_frame_parent(guide->frame) != room) {
        room_file_object(guide);
    }
    return direction;
}

// The animations of the guides are known to the last frame, their speeds only roughly.

namespace {

// Both does_trick and flies_slowly lead back to flies; the trick countdown stands still during
// either.
enum Phase : s32 { not_started = 0, flies = 1, does_trick = 2, flies_slowly = 3 };

// With {60, 40, 0x3F} the first trick comes after 60 to 187 frames, as animate adds its own random
// 0 to 127, and later waits last 40 to 103. The spread must be one less than a power of two to
// work as a mask.
struct Waits {
    s32 first;   // least frames until a trick
    s32 later;   // the same after the first one
    u32 spread;  // mask of the random frames that come on top of `later`
};

void play(Ptr<MultiPartModel> model, PlayMode mode, Phase next) {
    constexpr f32 blend = 0.2f;
    flight_play(model, mode, blend);
    *guide_animation_phase = next;
}

void wait_for_trick(const Waits& waits) {
    // Fires just on the step from 1 to 0, so the new wait has to be set above 0 here.
    if (--*guide_animation_wait == 0) {
        play(*guide_trick_model, PlayMode::once, does_trick);
        *guide_animation_wait = static_cast<s32>(random_u32() & waits.spread) + waits.later;
    }
}

void animate(const Waits& waits, bool slows_down) {
    constexpr u32 first_spread = 0x7F;
    constexpr Number slow_speed{0x1FABA8, 200}, fast_speed{0x205018, 1000};
    switch (*guide_animation_phase) {
        case not_started:
            if (*guide_fly_model && multi_part_model_is_ready(*guide_fly_model)) {
                play(*guide_fly_model, PlayMode::loop, flies);
                *guide_animation_wait = static_cast<s32>(random_u32() & first_spread) + waits.first;
                return;
            }
            // While the fly model is not ready, the flying case runs as well: the countdown moves
            // on and the slow model may already start.
            [[fallthrough]];
        case flies:
            // The slow model starts below a speed of 200 and gives way above 1000. The wide gap
            // keeps the models from swapping back and forth: at 500 the guide keeps whichever it
            // has.
            if (slows_down && *guide_speed < slow_speed && *guide_slow_model &&
                multi_part_model_is_ready(*guide_slow_model)) {
                return play(*guide_slow_model, PlayMode::loop, flies_slowly);
            }
            return wait_for_trick(waits);
        case does_trick:
            // A null trick model counts as finished, so the phase can't get stuck here.
            if (!(*guide_trick_model && multi_part_model_is_playing(*guide_trick_model))) {
                play(*guide_fly_model, PlayMode::loop, flies);
            }
            return;
        case flies_slowly:
            if (*guide_speed > fast_speed) {
                play(*guide_fly_model, PlayMode::loop, flies);
            }
            return;
        default:
            return;
    }
}

// Mixes a speed equal to the hero's distance with the course's own speed. At distance 100, course
// speed 300 and blend 0.5 the guide gets 200; once the blend is 1, the distance no longer counts.
void set_speed(f64 hero_distance) {
    constexpr Number rise{0x1FB4F4, 0.02};
    constexpr f32 catch_up = 2;  // times the usual speed, when the hero has overtaken it
    // Speed of the chased object for each unit between it and the hero.
    constexpr Number guided_course_speed_factor{0x20543C, 1};
    *guide_speed_blend = std::min(static_cast<f32>(*guide_speed_blend + rise), 1.0f);
    const f32 near_speed = static_cast<f32>(hero_distance * guided_course_speed_factor);
    *guide_speed = near_speed + (*course_object_speed - near_speed) * *guide_speed_blend;
    // Guide and hero have separate paths, so this comparison relies on the parameters of both
    // running alike.
    if (*guide_path_parameter < *hero_path_parameter) {
        *guide_speed = *course_object_speed * catch_up;
    }
}

/// Where the hero's path leads him in a moment.
Mat4 place_on_hero_path(f32& parameter, f32 speed) {
    Mat4 place = identity;
    guide_fly_along(*hero_path, parameter, speed, place);
    return place;
}

// Counts frames below a speed of 64; a faster frame merely pauses the count. From the 211th slow
// frame on, the hero is put back if he is more than 200 from the point ahead on his path.
void watch_for_stuck_hero(Ptr<ActorRecord> hero, const FlightRecord& flight) {
    constexpr Number least_speed{0x1FB5AC, 64}, greatest_distance{0x1FABA8, 200};
    constexpr s32 patience = 210;  // frames
    if (!(flight.speed < least_speed) || ++*stuck_frame_count <= patience) {
        return;
    }
    // A copy, so that looking ahead doesn't advance the hero's real progress.
    f32 parameter = *hero_path_parameter;
    const Vec3 ahead = place_on_hero_path(parameter, *base_flight_speed).translation();
    if (distance(ahead, scene_frame_world(hero->frame).translation()) > greatest_distance) {
        *hero_is_put_back = 1;
    }
}

/// Behind a black screen.
void put_hero_back(Ptr<ActorRecord> hero) {
    // Runs once a frame until done: the first call starts the fade, later ones wait for black, and
    // the last moves the hero and clears all three states.
    constexpr f32 fade_time = 0.5f;  // seconds
    if (!*flight_fade_runs) {
        screen_fade_start_to_black(fade_time);
        *flight_fade_runs = 1;
    } else if (screen_fade_await_black(fade_time)) {
        screen_fade_start_to_picture(fade_time);
        // Here the real parameter goes in, so his progress moves with him. The camera is placed
        // afterwards because it needs his new position.
        scene_frame_move(hero->frame, place_on_hero_path(*hero_path_parameter, *base_flight_speed));
        follow_camera_place();
        *hero_is_put_back = *flight_fade_runs = *stuck_frame_count = 0;
    }
}

// Has the address of guided_course_update. The guide moves at the speed that set_speed found in
// the frame before.
void run_course_1(Ptr<NamedObject> guide, Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Waits waits{240, 240, 0x7F};
    constexpr Number greatest_distance{0x1FAB38, 300};
    if (!*guide_path || !*hero_path) {
        return;
    }
    *follows_hero_path = *turns_to_hero_path = 1;
    animate(waits, false);
    guide_move(guide, *guide_speed);
    const f64 hero_distance =
        distance(scene_frame_world(guide->frame).translation(), scene_frame_world(hero->frame).translation());
    if (hero_distance > greatest_distance) {
        event_post(*flight_target_lost_event, guide, hero.address);
        // Leaves at once, so that no speed or rescue is worked out for a course already torn down.
        return flight_course_tear_down();
    }
    set_speed(hero_distance);
    if (*hero_is_put_back) {
        put_hero_back(hero);
    } else {
        watch_for_stuck_hero(hero, controller->flight);
    }
}
GUEST_SUBSTITUTE(sub_0006E890, run_course_1);

// Has the address of chase_course_update. Needs no hero path, as it neither compares progress nor
// puts the hero back.
void run_course_4(Ptr<NamedObject> guide, Ptr<ActorRecord> hero, Ptr<HeroController>) {
    constexpr Number chase_course_lead{0x205004, 500};  // lead over the hero that the chase course keeps
    constexpr Waits waits{60, 40, 0x3F};
    constexpr Number response{0x204C64, 0.001};
    if (!*guide_path) {
        return;
    }
    animate(waits, true);
    const Vec3 direction = guide_move(guide, *guide_speed);
    // Only the part of the gap along the guide's direction counts as lead. With a direction of
    // length 1, a lead of 300 adds 0.2 to the speed and one of 700 takes 0.2 away; the floor of 0
    // keeps the guide from flying backwards.
    const Vec3 way = scene_frame_world(guide->frame).translation() - scene_frame_world(hero->frame).translation();
    *guide_speed += static_cast<f32>((chase_course_lead - dot(way, direction)) * response);
    *guide_speed = std::max(*guide_speed, 0.0f);
}
GUEST_SUBSTITUTE(sub_0006A390, run_course_4);

}  // namespace

}  // namespace title
