// The chase of the guide. Which distances the game compares in places is not known; the swarm then behaves in a way of
// our own.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/minigames/guide_chase.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/camera/follow_camera.h"
#include "title/effects/screen/screen_fade.h"
#include "title/hero/controller.h"
#include "title/hero/hurt/health.h"
#include "title/hud/chase_bar.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/curve_path.h"
#include "title/maths/matrix.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/minigames/course_modes.h"
#include "title/minigames/flight_commands.h"
#include "title/minigames/flight_course.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_rider.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/flight_steering.h"
#include "title/minigames/hoop_course.h"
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
#include "title/sound/object_sound.h"

namespace title {

namespace {

constexpr u32 swarm_size = 45;
constexpr u32 circling_members = 15;

Ptr<CurvePath> curve_of(Ptr<TypePath> path) {
    return Ptr<CurvePath>::of(path->path);
}

/// A point of a path and the direction of the path there.
struct PathPlace {
    Vec3 point{};
    Vec3 direction{0, 0, 1};

    PathPlace(Ptr<TypePath> path, f32 parameter) {
        point_curve_advance(curve_of(path), parameter, point, &direction, 0, 1);
    }
};

/// Finds the hero on his track, and for the guide the place that lies as far along as the lead wants it.
void move_guide(Ptr<FlightRecord>, const Mat4& hero_matrix) {
    constexpr Number ignored_retreat{0x1FBF9C, 20};
    if (!*hero_track || !*guide_path) {
        return;
    }
    const Vec3& hero = hero_matrix.translation();
    *hero_track_parameter = path_search(curve_of(*hero_track), *hero_track_parameter,
                                        [&](const Vec3& point) { return distance_squared(point, hero); });
    const PathPlace goal(*hero_track, *hero_track_parameter + *guide_lead);
    const f64 wanted = dot(goal.point, goal.direction);
    const f32 before = *guide_path_parameter;
    const f32 found = path_search(curve_of(*guide_path), before,
                                  [&](const Vec3& point) { return std::abs(dot(point, goal.direction) - wanted); });
    *guide_path_parameter = found < before && before - found < ignored_retreat ? before : found;
}
GUEST_SUBSTITUTE(sub_0006D810, move_guide);

void approach_lead() {
    constexpr Number step{0x204C64, 0.001}, reached{0x205464, 0.15};
    if (*guide_lead < *guide_lead_goal) {
        *guide_lead += step;
    }
    if (*guide_lead > *guide_lead_goal) {
        *guide_lead -= step;
    }
    if (*guide_lead_goal < reached) {
        event_post(*guide_reached_event, *flight_guide, flight_guide->address);
    }
}

bool is_skipped(s32 path_point) {
    const auto points = items(skipped_points, skipped_point_limit);
    return std::find(points.begin(), std::ranges::find(points, -1), path_point) != std::ranges::find(points, -1);
}

/// Leaves the next hoop where the guide has been.
void drop_hoop(const Mat4& place, Ptr<SceneFrame> room) {
    constexpr Number start_scale{0x1FAC38, 0.1};
    const s32 index = *next_placed_hoop;
    CourseEntry& hoop = (*course_entries)[index];
    hoop.placement = place;
    hoop_face_back(hoop.placement);
    hoop.scale = start_scale;
    hoop.colour = 0;
    hoop.flags &= ~CourseEntry::other_kinds;
    ++*dropped_hoop_count;
    flight_course_show_hoop(index);
    if (hoop.object) {
        Mat4 scaled = hoop.placement;
        mat4_scale_rotation(scaled, scaled, hoop.scale);
        scene_frame_move(hoop.object->frame, scaled);
        scene_frame_skip_blend(hoop.object->frame);
        scene_frame_change_parent(hoop.object->frame, room);
        room_file_object(hoop.object);
    }
    if (*placed_hoop_count == 0) {
        flight_course_aim_at_hoop(index);
        *current_hoop = index;
    }
    *next_placed_hoop = hoop_course_next(index);
    if (*placed_hoop_count == *wanted_hoop_count) {
        *current_hoop = hoop_course_next(*current_hoop);
        flight_course_aim_at_hoop(*current_hoop);
    } else {
        ++*placed_hoop_count;
    }
}

// The swarm

/// One of the swarm, with its entries in all arrays.
struct Member {
    u32 index;
    Ptr<NamedObject> object;
    SwarmMode& mode;
    s32& timer;
    f32& angle;
    Vec3& velocity;
    Vec3& offset;  // from the hero, while it hangs on him

    explicit Member(u32 i)
        : index(i),
          object((*swarm_objects)[i]),
          mode((*swarm_modes)[i]),
          timer((*swarm_timers)[i]),
          angle((*swarm_angles)[i]),
          velocity((*swarm_velocities)[i]),
          offset((*swarm_offsets)[i]) {}
};

void hang_on(Member& member, const Mat4& hero, Mat4& place) {
    constexpr u32 rest_spread = 0x7F;
    constexpr s32 least_rest = 150;  // frames
    const Vec3 offset = rotate(member.offset, hero);
    place.translation() = hero.translation() + offset;
    face_along(place, -normalised(offset));
    if (member.timer-- < 0) {
        member.mode = SwarmMode::flies_freely;
        member.timer = static_cast<s32>(random_u32() & rest_spread) + least_rest;
    }
}

/// The farther from the hero, the faster; and fastest when its place on the circle is far away.
f32 speed_at(f64 hero_distance, f64 way) {
    constexpr f32 hurried = 6;
    constexpr Number swarm_hurry_distance{0x205458, 1000};  // beyond it a member of the swarm flies at another speed
    const f32 range = *swarm_far_distance - *swarm_near_distance;
    if (way > swarm_hurry_distance) {
        return hurried;
    }
    if (!(hero_distance > *swarm_near_distance)) {
        return *swarm_near_speed;
    }
    if (range == 0) {
        return std::max(*swarm_near_speed, *swarm_far_speed);
    }
    const f64 share = std::min((hero_distance - *swarm_near_distance) / range, 1.0);
    return static_cast<f32>(*swarm_near_speed + (*swarm_far_speed - *swarm_near_speed) * share);
}

void latch_on(Member& member, const Mat4& hero, const Vec3& place) {
    constexpr f32 damage = 0.095f;
    constexpr s32 hold_time = 30;  // frames
    hero_health_change(-damage);
    member.timer = hold_time;
    member.mode = SwarmMode::hangs_on_hero;
    member.offset = unrotate(place - hero.translation(), hero);
}

/// Most members slow down beside a slow hero, so that he can shake them off.
f32 speed_of(const Member& member, f64 hero_distance, f64 way, f32 hero_speed) {
    constexpr Number slow_share{0x1FB5F4, 0.25}, usual_share{0x1FB5F0, 0.75}, slow_hero{0x1FAC6C, 10},
        beside_hero{0x204454, 1000};
    const f32 speed = speed_at(hero_distance, way);
    if (member.index < circling_members) {
        return speed;
    }
    return speed * (hero_speed < slow_hero && hero_distance < beside_hero ? f64{slow_share} : f64{usual_share});
}

/// Lets a member that is close to the hero latch on once its time has come. The first ones only circle around him.
bool close_in(Member& member, const Mat4& hero, const Vec3& place, f64 hero_distance) {
    constexpr s32 retry_time = 10;                        // frames
    constexpr Number swarm_close_margin{0x205460, 50};    // taken off the distance before it is compared
    constexpr Number swarm_latch_distance{0x20545C, 60};  // from the hero, within which a member latches on
    if (!(hero_distance - swarm_close_margin < *swarm_near_distance)) {
        return false;
    }
    if (member.timer < 1 && hero_distance < swarm_latch_distance) {
        latch_on(member, hero, place);
        return true;
    }
    --member.timer;
    member.mode = SwarmMode::comes_nearer;
    if (member.index < circling_members) {
        member.timer = retry_time;
    }
    return false;
}

void fly_at_hero(Member& member, const Mat4& hero, const Mat4& hero_turn, f32 hero_speed, Mat4& place) {
    constexpr Number angle_step{0x1FAC38, 0.1}, circle{0x201130, 0.9};
    constexpr f32 drag = 0.08f;

    member.angle += member.index % 2 ? f64{angle_step} : -angle_step;
    const Vec3 circling{static_cast<f32>(math_sine(member.angle) * circle),
                        static_cast<f32>(math_cosine(member.angle) * circle), 0};
    const Vec3 way = hero.translation() + rotate(circling, hero_turn) - place.translation();
    const f64 hero_distance = distance(hero.translation(), place.translation());
    if (close_in(member, hero, place.translation(), hero_distance)) {
        return;
    }
    member.velocity += normalised(way) * speed_of(member, hero_distance, length(way), hero_speed);
    member.velocity -= member.velocity * drag;
    place.translation() += member.velocity;
    face_along(place, normalised(way));
}

void move_swarm(Ptr<ActorRecord> hero, const FlightRecord& flight) {
    const Mat4 hero_place = scene_frame_world(hero->frame);
    const Ptr<SceneFrame> hero_room = scene_frame_parent(hero->frame);
    Mat4 hero_turn = identity;
    mat4_rotate_y(hero_turn, flight.yaw);
    mat4_rotate_x(hero_turn, flight.pitch);
    for (u32 i = 0; i < swarm_size; ++i) {
        Member member(i);
        if (!member.object) {
            continue;
        }
        const Ptr<SceneFrame> frame = member.object->frame;
        flight_start_animation((*swarm_animation_flags)[i], (*swarm_models)[i]);
        Mat4 place = scene_frame_world(frame);
        if (member.mode == SwarmMode::hangs_on_hero) {
            hang_on(member, hero_place, place);
        } else {
            fly_at_hero(member, hero_place, hero_turn, flight.speed, place);
        }
        if (scene_frame_parent(frame) != hero_room) {
            scene_frame_change_parent(frame, hero_room);
            room_file_object(member.object);
        }
        scene_frame_move(frame, place);
    }
}

}  // namespace

void flight_put_back(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    flight_move(hero, *restart_place);
    room_file_object(hero);
    flight_reset_hero(hero, controller);
    flight_fly_freely(controller->flight);
    follow_camera_place();
}

// The restart

namespace {

/// The ninth letter of the hero's room; the level names its rooms and checkpoints by it.
char checkpoint_letter(Ptr<SceneFrame> room) {
    constexpr std::size_t place = 8;
    const std::string_view name = room && room->name ? room->name.get() : "";
    return name.size() > place ? name[place] : '\0';
}

void restart_swarm() {
    constexpr u32 longest_wait = 0x7F;  // frames
    for (u32 i = 0; i < swarm_size; ++i) {
        Member member(i);
        if (member.object) {
            scene_frame_change_parent(member.object->frame, *restart_room);
            (*swarm_animation_flags)[i] = 0;
            member.timer = static_cast<s32>(random_u32() & longest_wait);
            member.mode = SwarmMode::flies_freely;
            scene_frame_place(member.object->frame, *restart_place);
        }
    }
}

/// Place of the guide on its path after a restart, by checkpoint.
constexpr Array<const f32, 7> checkpoint_parameters{0x212460};

void restart(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number restart_speed{0x1FABD0, 50};
    constexpr f32 fade_time = 0.1f;
    constexpr Text checkpoint_name_format{0x205448, "restart %c"};  // takes the ninth letter of the room name
    constexpr int first_letter = '1', last_letter = '7';
    screen_fade_start_to_picture(fade_time);
    flight_course_reset();
    *restart_room = scene_frame_parent(hero->frame);
    const u32 letter = static_cast<u8>(checkpoint_letter(*restart_room));
    if (letter >= first_letter && letter <= last_letter) {
        *guide_path_parameter = checkpoint_parameters[letter - first_letter];
    }
    if (const auto place = named_object_find(GuestText(format_text(checkpoint_name_format, Arguments{&letter})))) {
        *restart_place = scene_frame_world(place->frame);
    }
    restart_swarm();
    flight_put_back(hero, controller);
    hero_health_change(1);
    controller->flight.speed = restart_speed;
}

/// A hero without health begins again at the last checkpoint, behind a black screen.
void watch_health(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr f32 fade_time = 0.1f, least_health = 1;
    if (hero_health_get() >= least_health) {
        return;
    }
    if (!std::exchange(*flight_fade_runs, 1)) {
        screen_fade_start_to_black(fade_time);
    } else if (screen_fade_await_black(fade_time)) {
        restart(hero, controller);
    }
}

// What the player sees and hears of the lead

/// The hero flies the slower, the nearer he is to the guide's lead and the farther he is beside its line.
void set_speed(f64 lead, f64 aside) {
    const f32 range = *chase_far_lead - *chase_near_lead;
    const f64 share = range == 0 ? 1 : 1 - (lead - *chase_near_lead) / range;
    const f64 speed = *chase_low_speed + (*chase_high_speed - *chase_low_speed) * share;
    *guide_speed = static_cast<f32>(std::max(speed - aside, 0.0));
}

void tell_distance(f64 way) {
    constexpr Number near_distance{0x1FABD8, 300}, far_distance{0x1FB5F8, 150};
    constexpr Number silent_distance{0x1FABD4, 900}, gain_per_unit{0x1FABC8, 0.01};
    constexpr Number least_lead{0x1FAC38, 0.1}, scale_end{0x1FAFDC, 5000};
    constexpr Number icon_lead_scale{0x205440, 100};  // turns the lead of the guide into a place on the chase bar
    if (way < near_distance) {
        *guide_is_near = 1;
    } else if (way > far_distance) {
        *guide_is_near = 0;
    }
    if (*guide_sound) {
        const f64 gain = std::max((silent_distance - way) * gain_per_unit, 0.0);
        (*guide_sound)->sound.gain = static_cast<f32>(gain * gain);
    }
    const f64 end = scale_end, lead = (*guide_lead - least_lead) * icon_lead_scale;
    chase_bar_set_position(static_cast<f32>(end - std::min(lead + way, end)),
                           static_cast<f32>(end - std::min(lead, end)));
}

void run_chase(Ptr<NamedObject> guide, Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    if (!*guide_path || !*hero_track || !*course_entries || !*swarm_objects) {
        return;
    }
    const Mat4 guide_before = scene_frame_world(guide->frame), hero_place = scene_frame_world(hero->frame);
    flight_course_run_hoops(hero, controller);
    approach_lead();
    const s32 point_before = static_cast<s32>(*guide_path_parameter);
    guide_chase_move_guide(controller->flight, hero_place);
    const s32 point = static_cast<s32>(*guide_path_parameter);
    if (point != point_before && !is_skipped(point)) {
        drop_hoop(guide_before, scene_frame_parent(guide->frame));
    }
    flight_start_animation(*guide_animation_phase, *guide_fly_model);
    const Vec3 direction = guide_move(guide, 0);
    move_swarm(hero, controller->flight);
    const Vec3 way = scene_frame_world(guide->frame).translation() - hero_place.translation();
    const f64 lead = dot(way, direction);
    set_speed(lead, std::sqrt(std::max(length_squared(way) - lead * lead, 0.0)));
    watch_health(hero, controller);
    tell_distance(length(way));
}
GUEST_SUBSTITUTE(sub_0006ED40, run_chase);

}  // namespace

}  // namespace title
