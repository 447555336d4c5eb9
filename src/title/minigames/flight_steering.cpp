// How the hero moves through the air: steered by the player, thrown off a surface, or gliding on.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/minigames/flight_steering.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/maths/curve_path.h"
#include "title/maths/matrix.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/planar_maths.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/minigames/course_modes.h"
#include "title/minigames/flight_course.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_movement.h"
#include "title/minigames/flight_rider.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/hoop_course.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/point_curve_advance.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"

namespace title {

namespace {

/// He leans into his turns, the more the faster he is, but changes the bank only little by little.
void update_bank(FlightRecord& flight) {
    constexpr Number greatest_speed{0x205010, 25}, gain{0x205020, -20};
    constexpr Number greatest_change{0x1FABE4, 0.2}, least_change{0x205008, -0.2};
    const f32 speed = static_cast<f32>(std::min(std::max<f64>(flight.speed, least_bank_speed), f64{greatest_speed}));
    f32 bank = flight.yaw_rate * speed * gain;
    if (bank - flight.last_bank > greatest_change) {
        bank = flight.last_bank + greatest_change;
    }
    if (bank - flight.last_bank < least_change) {
        bank = flight.last_bank - greatest_change;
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
    constexpr Number least_dive_pitch{0x1FB5EC, 0.4};
    constexpr int further_steps = 3;
    const FlightRecord& flight = controller->flight;
    const auto step = [&] {
        place.translation() += flight.velocity;
        return flight_surface_probe(hero, controller, place) & ~u32{SurfaceFlag::near_ground};
    };
    u32 met = step();
    for (int i = 0; i < further_steps; ++i) {
        const bool dives =
            (met & SurfaceFlag::ground) && flight.speed > least_dive_speed && flight.pitch > least_dive_pitch;
        if (!(met & SurfaceFlag::wall) && !dives) {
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
        flight.boost = FlightRecord::no_boost;
        flight_set_streak_speed(flight);
        flight.unknown_128[0] = flight_start_value_128;
    }
    flight.flags |= FlightRecord::second_animations;
    flight.animation = hero_models + FlightRow::flying_fast;
    flight_play(flight_row(FlightRow::flying_fast)->model, PlayMode::loop, blend);
}

void put(Ptr<ActorRecord> hero, FlightRecord& flight, Mat4& place) {
    if (*follows_hero_path) {
        flight_steering_follow_path(flight, place);
    }
    flight_move(hero, place);
}

/// What both timed states do once he is turned.
void drift_on(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Mat4& place) {
    constexpr f32 kept_velocity = 0.9f;
    FlightRecord& flight = controller->flight;
    const u32 met = drift(hero, controller, place);
    flight.velocity *= kept_velocity;
    if (flight_contact_apply(flight, met)) {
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
    // First step of a search along a path, halved in each of seven passes.
    constexpr Number path_search_step{0x203D50, 1000};
    constexpr int passes = 7;
    constexpr s32 steps = 10;
    f32 step = path_search_step;
    for (int i = 0; i < passes; ++i, step *= 0.5f) {
        f32 ahead = parameter, behind = parameter;
        Vec3 point_ahead{}, point_behind{};
        point_curve_advance(path, ahead, point_ahead, nullptr, step, steps);
        point_curve_advance(path, behind, point_behind, nullptr, -step, steps);
        parameter = std::max(score(point_ahead) < score(point_behind) ? ahead : behind, 0.0f);
    }
    return parameter;
}

// What follows stands in for code of the game that nobody knows: how the stick turns him, when he shows what, and how
// the path pulls at him.

namespace {

constexpr Number turn_damping{0x205464, 0.15};  // share of a rate that is lost in a frame

f32 next_rate(f32 rate, f64 push, f32 limit) {
    return static_cast<f32>(std::clamp<f64>(rate - rate * turn_damping + push, -limit, limit));
}

void turn(FlightRecord& flight, f64 yaw, f64 pitch) {
    flight.yaw_rate = next_rate(flight.yaw_rate, yaw, *yaw_rate_limit);
    flight.pitch_rate = next_rate(flight.pitch_rate, pitch, *pitch_rate_limit);
    flight.yaw += flight.yaw_rate;
    flight.pitch = std::clamp(flight.pitch + flight.pitch_rate, std::min(*lowest_pitch, *highest_pitch),
                              std::max(*lowest_pitch, *highest_pitch));
    update_bank(flight);
}

// What he shows

/// The animation that leads into a pose, and the one that repeats while it lasts.
struct Pose {
    s32 lead_in;
    s32 loop;
};

constexpr Pose hovers{78, 55}, stops{76, 55}, flies{53, 54}, turns_left{66, 67}, turns_right{68, 69}, climbs{72, 73},
    dives{74, 75}, flies_fast{81, 82}, flies_low{84, 85}, rises{86, 54}, shoots_ahead{88, 82};

bool shows(const FlightRecord& flight, s32 row) {
    return flight.animation == flight_row(row);
}

Pose wanted_pose(const FlightRecord& flight, const Vec2& stick, f32 wanted_speed) {
    constexpr f32 least_push = 0.5f;
    if (wanted_speed == 0) {
        return shows(flight, flies.loop) ? stops : hovers;
    }
    if (std::abs(stick.x) > least_push) {
        return stick.x < 0 ? turns_left : turns_right;
    }
    if (std::abs(stick.y) > least_push) {
        return stick.y < 0 ? climbs : dives;
    }
    if (flight.contacts & FlightRecord::is_near_ground) {
        return flies_low;
    }
    if (*hoop_streak > 0 && flight.speed > *base_flight_speed) {
        return flies_fast;
    }
    return shows(flight, flies_low.loop) ? rises : flies;
}

/// A start of the flight or a timed state leaves him in an animation that does for straight flight.
void pose(Ptr<HeroController> controller, const Pose& wanted) {
    constexpr s32 started_rows[] = {FlightRow::flying_ahead, FlightRow::flying_fast};
    const FlightRecord& flight = controller->flight;
    const bool flies_straight =
        wanted.loop == flies.loop && std::ranges::any_of(started_rows, [&](s32 row) { return shows(flight, row); });
    if (!flies_straight && !shows(flight, wanted.loop) && flight_row(wanted.loop)->model) {
        flight_rider_play_row(controller, wanted.lead_in, wanted.loop);
    }
}

// What he does

/// A full streak of hoops shoots him ahead, and has to be flown anew for the next time.
void start_boost(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    FlightRecord& flight = controller->flight;
    event_post(*flight_boost_event, hero, hero.address);
    flight.boost = FlightRecord::kept_boost;
    *hoop_streak = 0;
    if (flight_row(shoots_ahead.lead_in)->model) {
        flight_rider_play_row(controller, shoots_ahead.lead_in, shoots_ahead.loop);
        flight.state = FlightRecord::gliding_on;
    }
}

/// The wind is heard from when he sets off until he hovers again.
void sound_wind(f32 wanted_speed) {
    constexpr u32 wind = 1;
    const Ptr<ObjectSound> sound = flight_sounds[wind];
    const s32 is_on = wanted_speed != 0;
    if (sound && *flight_sound_is_on != is_on) {
        if (is_on) {
            object_sound_attach(sound);
        } else {
            object_sound_detach(sound);
        }
        *flight_sound_is_on = is_on;
    }
}

/// Flies in two steps, so that he does not get through what is thin, and notes what holds him back.
u32 move_on(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Mat4& place) {
    constexpr Number bobbing_speed{0x1FAC38, 0.1};
    FlightRecord& flight = controller->flight;
    const Vec3 half_way = place.axis(2) * (flight.speed / 2);
    if (flight.speed < bobbing_speed) {
        flight_bob_step(flight, place);
    }
    u32 met = 0;
    for (int i = 0; i < 2 && !(met & SurfaceFlag::wall); ++i) {
        place.translation() += half_way;
        met = flight_surface_probe(hero, controller, place);
    }
    return met;
}

/// Who is left alone for a while begins to pass the time.
void wait_for_player(FlightRecord& flight, bool is_steered) {
    constexpr u32 patience = 240, chances = 0x7F;  // frames
    flight.idle_frames = is_steered ? 0 : flight.idle_frames + 1;
    if (flight.idle_frames > patience && (random_u32() & chances) == 0 && flight.state == FlightRecord::flying) {
        flight.idle_frames = 0;
        flight.state = FlightRecord::hover_start;
    }
}

/// In the swarm course the guide's lead makes the speed, else the player. Nobody stands still there, or gets through it
/// at once.
f32 wanted_speed(const FlightRecord& flight, bool speeds_up) {
    if (*course_type == CourseType::swarm) {
        return std::clamp(*guide_speed, *base_flight_speed / 2, *base_flight_speed * 2);
    }
    return speeds_up ? flight.streak_speed : 0;
}

void fly(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr f32 acceleration = 0.05f;  // share of the missing speed in a frame
    const Ptr<InputControl> controls = (*active_pad)->controls;
    const Vec2 stick{controls[*move_horizontal_control].value, controls[*move_vertical_control].value};
    FlightRecord& flight = controller->flight;
    const f32 speed = wanted_speed(flight, controls[*action_control].value != 0);
    if (*flight_was_restarted) {
        flight.animation = nullptr;  // he begins his pose anew
    }
    *flight_was_restarted = *flight_number_100 = *circuit_state = 0;

    turn(flight, stick.x * *yaw_push, stick.y * *pitch_push);
    flight.speed += (speed - flight.speed) * acceleration;
    *flight_value_147 = flight.speed;
    sound_wind(speed);

    Mat4 place = scene_frame_world(hero->frame);
    orient(place, flight);
    flight_circuit_hold_back(flight, place);
    const u32 met = move_on(hero, controller, place);
    pose(controller, wanted_pose(flight, stick, speed));
    if (flight.boost == FlightRecord::streak_boost) {
        start_boost(hero, controller);
    }
    wait_for_player(flight, speed != 0 || stick.x != 0 || stick.y != 0);
    if (flight_contact_apply(flight, met)) {
        place = scene_frame_world(hero->frame);
    }
    put(hero, flight, place);
    flight_rider_continue_animation(hero, controller);
}
GUEST_SUBSTITUTE(sub_0006FCB0, fly);

/// Without a hand on the stick he comes back between his limits, and levels out.
f64 levelling(f32 pitch) {
    constexpr Number high{0x1FABBC, 0.05}, low{0x1FAC34, 0.03}, lift{0x205480, 0.001};
    constexpr Number pitch_pull{0x205490, -0.001};  // pull on the pitch in a frame
    if (pitch < *lowest_pitch) {
        constexpr Number pitch_lower_pull{0x205478, 0.05};  // share of the way back to the lowest pitch in a frame
        return (*lowest_pitch - pitch) * pitch_lower_pull;
    }
    if (pitch > *highest_pitch) {
        constexpr Number pitch_upper_pull{0x20547C, 0.05};  // share of the way back to the highest pitch in a frame
        return (*highest_pitch - pitch) * pitch_upper_pull;
    }
    return pitch > high ? f64{pitch_pull} : pitch < low ? f64{lift} : 0;
}

/// A hoop close to him draws him into its middle.
void draw_to_hoop(FlightRecord& flight, const Vec3& place) {
    constexpr Number reach{0x1FAB38, 300}, pull{0x1FAC38, 0.1};
    if (*course_is_idle || !*course_entries) {
        return;
    }
    const Vec3 way = (*course_entries)[*current_hoop].placement.translation() - place;
    if (length(way) < reach) {
        flight.velocity += normalised(way) * pull;
    }
}

void glide_on(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number acceleration{0x205494, 1.2}, top_speed{0x1FBF9C, 20};
    FlightRecord& flight = controller->flight;
    Mat4 place = scene_frame_world(hero->frame);
    const Vec3 way = place.axis(2) * flight.speed;
    if (flight.speed < top_speed) {
        flight.speed += acceleration;
    }
    turn(flight, 0, levelling(flight.pitch));
    orient(place, flight);
    draw_to_hoop(flight, place.translation());
    place.translation() += way;
    drift_on(hero, controller, place);
}
GUEST_SUBSTITUTE(sub_00070F40, glide_on);

constexpr Ptr<Vec3> hero_path_point{0x332640};  // place on hero_path next to the hero

/// Lets him look along the path, and a little across it when he is beside it.
void turn_to_path(FlightRecord& flight, const Vec3& place, const Vec3& direction) {
    constexpr f64 share = 0.02;  // of his turn, in a frame
    constexpr f64 greatest_turn = 1;
    constexpr Number path_offset_gain{0x205044, 0.01};  // turns the way off the path into a pull
    const f64 off_path = dot(place - *hero_path_point, cross({0, 1, 0}, direction));
    const f64 wanted = math_arctangent_2(direction.x, direction.z) -
                       std::clamp(off_path * path_offset_gain, -greatest_turn, greatest_turn);
    flight.yaw += static_cast<f32>(planar_angle_difference(flight.yaw, static_cast<f32>(wanted)) * share);
}

constexpr Ptr<Mat4> path_marker{0x3326B0};  // stands at path_point and looks along the path
constexpr Ptr<f32> path_radius{0x2124BC};   // distance from the path beyond which the hero is pulled back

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
        turn_to_path(*flight, hero_matrix.translation(), direction);
    }
    flight_movement_hold_to_path(flight, hero_matrix, direction, *hero_path_point, *path_radius);
}
GUEST_SUBSTITUTE(sub_0006D490, follow_path);

}  // namespace

}  // namespace title
