// How the hero moves through the air: steered by the player, thrown off a surface, or gliding on.
#include "title/minigames/flight_steering.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/maths/curve_path.h"
#include "title/maths/matrix.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/scalar_math.h"
#include "title/minigames/course_modes.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_movement.h"
#include "title/minigames/flight_rider.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/guide_chase.h"
#include "title/minigames/hoop_course.h"
#include "title/models/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/point_curve_advance.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

namespace {

constexpr s32 flying_row = 56;

/// He leans into his turns, the more the faster he is, but changes the bank only little by little.
void update_bank(FlightRecord& flight) {
    constexpr Ptr<const f32> greatest_speed{0x205010}, gain{0x205020};
    constexpr Ptr<const f32> greatest_change{0x1FABE4}, least_change{0x205008};
    const f32 speed = static_cast<f32>(std::min(std::max<f64>(flight.speed, *least_bank_speed), *greatest_speed));
    f32 bank = flight.yaw_rate * speed * *gain;
    if (bank - flight.last_bank > *greatest_change) {
        bank = flight.last_bank + *greatest_change;
    }
    if (bank - flight.last_bank < *least_change) {
        bank = flight.last_bank - *greatest_change;
    }
    flight.bank = flight.last_bank = bank;
}

void orient(Mat4& place, const FlightRecord& flight) {
    mat4_reset_rotation(place);
    mat4_rotate_y(place, flight.yaw);
    mat4_rotate_x(place, flight.pitch);
    mat4_rotate_z(place, flight.bank);
}

/// Moves him by his velocity and tells what he has met on the way; how near the ground is does not count here.
u32 drift(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Mat4& place) {
    constexpr f32 least_dive_speed = 1;
    constexpr Ptr<const f32> least_dive_pitch{0x1FB5EC};
    constexpr int further_steps = 3;
    const FlightRecord& flight = controller->flight;
    const auto step = [&] {
        place.translation() += flight.velocity;
        return flight_surface_probe(hero, controller, place) & ~u32{SurfaceFlags::near_ground};
    };
    u32 met = step();
    for (int i = 0; i < further_steps; ++i) {
        const bool dives =
            (met & SurfaceFlags::ground) && flight.speed > least_dive_speed && flight.pitch > *least_dive_pitch;
        if (!(met & SurfaceFlags::wall) && !dives) {
            met = step();
        }
    }
    return met;
}

/// Gives the hero back to the player when his animation has ended.
void end_drift(Ptr<ActorRecord> hero, FlightRecord& flight) {
    constexpr f32 blend = 0.2f;
    const Ptr<MultiPartModel> shown = flight_shown_model(hero);
    if (shown && multi_part_model_is_playing(shown)) {
        return;
    }
    flight.flags &= ~FlightRecord::animation_bits;
    flight.state = FlightRecord::flying;
    flight.velocity = {};
    if (flight.boost == FlightRecord::kept_boost) {
        flight.boost = 0;
        flight_set_streak_speed(flight);
        flight.unknown_128[0] = 0.8f;
    }
    flight.flags |= FlightRecord::second_animations;
    flight.animation = hero_models + flying_row;
    flight_play(flight_row(flying_row)->model, PlayMode::loop, blend);
}

void put(Ptr<ActorRecord> hero, FlightRecord& flight, Mat4& place) {
    if (*follows_hero_path) {
        flight_steering_follow_path(Ptr<FlightRecord>::of(flight), place);
    }
    scene_frame_place(hero->frame, place, true);
    if (*flight_companion) {
        scene_frame_place((*flight_companion)->frame, place, true);
    }
}

/// What both timed states do once he is turned.
void drift_on(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Mat4& place) {
    constexpr f32 kept_velocity = 0.9f;
    FlightRecord& flight = controller->flight;
    const u32 met = drift(hero, controller, place);
    flight.velocity *= kept_velocity;
    if (flight_contact_apply(Ptr<FlightRecord>::of(flight), met)) {
        place = scene_frame_world(hero->frame);
    }
    end_drift(hero, flight);
    put(hero, flight, place);
}

}  // namespace

GUEST_FUNCTION(sub_00070C60, flight_bounce_update);
void flight_bounce_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    Mat4 place = scene_frame_world(hero->frame);
    update_bank(controller->flight);
    orient(place, controller->flight);
    drift_on(hero, controller, place);
}

f32 path_search(Ptr<CurvePath> path, f32 parameter, const PathScore& score) {
    constexpr int passes = 7;
    constexpr s32 steps = 10;
    f32 step = *path_search_step;
    for (int i = 0; i < passes; ++i, step *= 0.5f) {
        f32 ahead = parameter, behind = parameter;
        Vec3 point_ahead{}, point_behind{};
        point_curve_advance(path, ahead, point_ahead, nullptr, step, steps);
        point_curve_advance(path, behind, point_behind, nullptr, -step, steps);
        parameter = std::max(score(point_ahead) < score(point_behind) ? ahead : behind, 0.0f);
    }
    return parameter;
}

// How the stick turns him, and how the path pulls at him, only the game's own code knows to the last number.

namespace {

/// Turning that dies away by itself and keeps within its limit.
void turn(f32& rate, f32 push, f32 limit) {
    constexpr f32 kept_rate = 0.9f, response = 0.1f;
    rate = std::clamp(rate * kept_rate + push * limit * response, -limit, limit);
}

void steer(FlightRecord& flight, const Vec2& stick) {
    turn(flight.yaw_rate, stick.x, *yaw_rate_limit);
    turn(flight.pitch_rate, stick.y, *pitch_rate_limit);
    flight.yaw += flight.yaw_rate;
    flight.pitch = std::clamp(flight.pitch + flight.pitch_rate, std::min(*lowest_pitch, *highest_pitch),
                              std::max(*lowest_pitch, *highest_pitch));
    update_bank(flight);
}

void fly(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr f32 acceleration = 0.05f;  // share of the missing speed in a frame
    const Ptr<InputControl> controls = (*active_pad)->controls;
    const Vec2 stick{controls[*move_horizontal_control].value, controls[*move_vertical_control].value};
    const bool speeds_up = controls[*action_control].value != 0;
    FlightRecord& flight = controller->flight;
    steer(flight, stick);
    flight.speed += ((speeds_up ? flight.streak_speed : 0) - flight.speed) * acceleration;

    Mat4 place = scene_frame_world(hero->frame);
    orient(place, flight);
    place.translation() += place.axis(2) * flight.speed;
    flight_circuit_hold_back(Ptr<FlightRecord>::of(flight), place);
    if (flight_contact_apply(Ptr<FlightRecord>::of(flight), flight_surface_probe(hero, controller, place))) {
        place = scene_frame_world(hero->frame);
    }
    put(hero, flight, place);
    flight_rider_continue_animation(hero, controller);
}
GUEST_SUBSTITUTE(sub_0006FCB0, fly);

void glide_on(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Ptr<const f32> acceleration{0x205494}, top_speed{0x1FBF9C};
    FlightRecord& flight = controller->flight;
    if (flight.speed < *top_speed) {
        flight.speed += *acceleration;
    }
    steer(flight, {});
    Mat4 place = scene_frame_world(hero->frame);
    orient(place, flight);
    place.translation() += place.axis(2) * flight.speed;
    drift_on(hero, controller, place);
}
GUEST_SUBSTITUTE(sub_00070F40, glide_on);

void follow_path(Ptr<FlightRecord> flight, Mat4& hero_matrix) {
    if (!*hero_path) {
        return;
    }
    const auto path = Ptr<CurvePath>::of((*hero_path)->path);
    flight->path_point = hero_matrix.translation();
    *hero_path_parameter = path_search(path, *hero_path_parameter,
                                       [&](const Vec3& point) { return distance_squared(point, flight->path_point); });
    Vec3 direction{0, 0, 1};
    f32 parameter = *hero_path_parameter;
    point_curve_advance(path, parameter, *hero_path_point, &direction, 0, 1);
    *path_marker = identity;
    path_marker->translation() = *hero_path_point;
    if (*turns_to_hero_path) {
        mat4_rotate_y(*path_marker, static_cast<f32>(math_arctangent_2(direction.x, direction.z)));
        mat4_rotate_x(*path_marker, static_cast<f32>(-math_arctangent_2(direction.y, 1)));
    }
    flight_movement_hold_to_path(flight, hero_matrix, direction, *hero_path_point, *path_radius);
}
GUEST_SUBSTITUTE(sub_0006D490, follow_path);

}  // namespace

}  // namespace title
