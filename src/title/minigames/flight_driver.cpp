// One frame of the flight: camera, hoops, the rules of the course, and then the hero.
#include "title/minigames/flight_driver.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/camera/camera_manager.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hud/chase_bar.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/random_numbers.h"
#include "title/minigames/course_modes.h"
#include "title/minigames/flight_course.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_defaults.h"
#include "title/minigames/flight_movement.h"
#include "title/minigames/flight_rider.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/flight_steering.h"
#include "title/minigames/guide_chase.h"
#include "title/minigames/hoop_course.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

// With a companion in use, each frame closes a tenth of the gap to the target, so a blend of 1
// with a target of 2 goes to 1.1 and then 1.19. Both zooms take the same value. Without a
// companion nothing here changes.
void blend_camera() {
    constexpr Number share{0x1FAC38, 0.1};
    if (*uses_companion) {
        *camera_blend += (*camera_blend_target - *camera_blend) * share;
        *camera_zoom_x = *camera_zoom_y = *camera_blend;
    }
}

/// Where the level lacks a path, nobody flies along it, and the hero flies as he likes.
void run_course(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    const Ptr<NamedObject> guide = *flight_guide;
    // These two are cleared before the return below, so they are off even on a level that has no
    // guide either.
    if (!*hero_path) {
        *follows_hero_path = *turns_to_hero_path = 0;
    }
    // Every course mode needs the guide and his path. Without them no rules run, and the hero's
    // own state is still handled by run_state.
    if (!guide || !*guide_path) {
        return;
    }
    switch (*course_type) {
        case CourseType::guided:
            return guided_course_update(guide, hero, controller);
        case CourseType::gates:
            return gate_course_update(guide, hero, controller);
        case CourseType::swarm:
            if (*hero_track) {
                swarm_course_update(guide, hero, controller);
            }
            return;
        case CourseType::chase:
            return chase_course_update(guide, hero, controller);
        default:
            return;
    }
}

void run_state(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr u32 needed_on_foot = 2;
    // The state is read once per frame, so one that a handler sets waits for the next frame. For
    // example, hover_start loads an animation and sets hovering, whose own handler first runs a
    // frame later. A state without a case does nothing.
    switch (controller->flight.state) {
        case FlightRecord::reset:
            flight_reset_hero(hero, controller);
            // The take-off plays once, and the hovering row is noted as the one to repeat after
            // it.
            return flight_rider_play_row(controller, FlightRow::taking_off, FlightRow::hovering);
        case FlightRecord::taking_off:
            return flight_take_off_update(hero, controller);
        case FlightRecord::flying:
            return flight_free_update(hero, controller);
        case FlightRecord::landing:
            // This sets touching_down, so the case runs for a single frame. The models on foot are
            // asked for now because flight_landing_finish later waits for them to settle.
            flight_landing_start(hero, controller);
            hero_animations_select(hero, models_on_foot);
            return progress_block_refresh_spell_props();
        case FlightRecord::touching_down:
            return flight_landing_update(hero, controller);
        case FlightRecord::hover_start:
            return flight_random_animation_start(hero, controller);
        case FlightRecord::hovering:
            return flight_random_animation_update(hero, controller);
        case FlightRecord::drifting_off:
            return flight_bounce_update(hero, controller);
        case FlightRecord::drift_start:
            return flight_bounce_start(hero, controller);
        case FlightRecord::waiting_for_models:
            // Asked again each frame; the hero stays in this state until the models have settled.
            if (hero_animations_settled(needed_on_foot)) {
                controller->state = HeroState::start_on_foot;
            }
            return;
        case FlightRecord::gliding_on:
            return flight_glide_on_update(hero, controller);
        case FlightRecord::finishing:
            return flight_landing_finish(hero, controller);
    }
}

}  // namespace

// The order matters: a start request comes first, then the hoops, then the course, and the hero's
// state last. A state set by any of the earlier steps is thus handled in the same frame. The hero
// must exist and carry a HeroController.
GUEST_FUNCTION(sub_00072130, flight_driver_update);
void flight_driver_update() {
    const Ptr<ActorRecord> hero = *hero_actor;
    const auto controller = hero->controller.as<HeroController>();
    blend_camera();
    if (*flight_is_requested) {
        *flight_is_requested = 0;
        flight_reset_hero(hero, controller);
        // Comes after the reset so that the flight begins in the flying state, whatever state the
        // reset leaves behind.
        flight_fly_freely(controller->flight);
    }
    if (*course_is_idle == 0) {
        hoop_course_update(hero, controller);
    }
    run_course(hero, controller);
    run_state(hero, controller);
}

// The rules of the gate course are not known. Here ten rivals race the hero along the paths, and the hoops of the
// level come one after the other. When one of them is at the end before him, the race begins again.

namespace {

// Acts when the current hoop is switched off, which means that it is either not yet shown or done
// with. A hoop that is still switched on stays the current one.
void show_next_hoop() {
    const Ptr<NamedObject> hoop = (*course_entries)[*current_hoop].object;
    if (!hoop || !(hoop->flags & NamedObject::switched_off)) {
        return;
    }
    // The first hoop is shown without moving on, as the count is still 0. With hoop 0 current, the
    // first call shows hoop 0 and makes the count 1; once that hoop is off again, the next call
    // shows the one that hoop_course_next gives for 0.
    if ((*placed_hoop_count)++ > 0) {
        *current_hoop = hoop_course_next(*current_hoop);
    }
    flight_course_show_hoop(*current_hoop);
    flight_course_aim_at_hoop(*current_hoop);
}

/// How much of a path lies behind a place on it, 0 to 1.
f64 covered_share(Ptr<TypePath> path, f32 parameter) {
    const u32 points = path ? path->path.point_count : 0;
    // The parameter counts in points and the last point is points - 1, so 3 on a path of 5 points
    // gives 3 / 4 = 0.75. Fewer than two points give 0, which also avoids a division by zero.
    return points > 1 ? std::clamp(parameter / (points - 1.0), 0.0, 1.0) : 0;
}

/// Moves a rival and tells how much of his path he has covered. At each point of it he flies at another speed.
f64 move_rival(u32 index) {
    constexpr f32 least_speed = 0.7f, speed_spread = 0.3f;  // of the hero's
    const Ptr<TypePath> paths[] = {*gate_path_2, *gate_path_3, *gate_path_4};
    const Ptr<NamedObject> rival = course_gates[index];
    // The rivals share three paths in turn: 0, 3 and 6 fly along the first, 1, 4 and 7 along the
    // second.
    const Ptr<TypePath> path = paths[index % std::size(paths)];
    if (!rival || !path) {
        return 0;
    }
    flight_start_animation(gate_numbers[index], gate_models[index]);
    // References into the course's tables, so that place and speed last from one frame to the
    // next.
    f32 &parameter = gate_values_1[index], &speed = gate_values_2[index];
    // Must be taken before the move, as the test below compares it with the point reached
    // afterwards.
    const f32 point = std::floor(parameter);
    Mat4 place = identity;
    guide_fly_along(path, parameter, speed, place);
    // A speed of 0 means that none has been drawn yet. With a base speed of 10 and a random number
    // of 0.5 the new one is 10 * (0.7 + 0.15) = 8.5, and it counts from the next frame on.
    if (speed == 0 || std::floor(parameter) != point) {
        speed = *base_flight_speed * (least_speed + random_f32() * speed_spread);
    }
    scene_frame_move(rival->frame, place);
    return covered_share(path, parameter);
}

/// The icons show how far the hero is, and how far the first of the others.
void show_race(f64 hero_share, f64 first_share) {
    // Shares from 0 to 1 become places on the bar, so half a path stands at 2500.
    constexpr Number scale_end{0x1FAFDC, 5000};
    if (!*chase_bar_is_visible) {
        chase_bar_show(0);
    }
    chase_bar_set_position(static_cast<f32>(hero_share * scale_end), static_cast<f32>(first_share * scale_end));
}

void judge_race(Ptr<ActorRecord> hero, Ptr<HeroController> controller, f64 hero_share, f64 first_share) {
    // The race is lost when a rival has reached the end and the hero has not. If both arrive in
    // the same frame, the hero keeps his race.
    if (first_share < 1 || hero_share >= 1) {
        return;
    }
    event_post(*flight_target_lost_event, hero, hero.address);
    flight_course_reset();
    flight_put_back(hero, controller);
}

void run_gate_course(Ptr<NamedObject> guide, Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    flight_restart_countdown_step(hero);
    if (*course_entries) {
        // Comes before the hoops are run, so that a hoop shown now already counts in this frame.
        show_next_hoop();
        flight_course_run_hoops(hero, controller);
    }
    flight_start_animation(*guide_animation_phase, *gate_guide_model);
    if (*guide_path) {
        guide_move(guide, *base_flight_speed);
    }
    f64 first_share = 0;
    for (int i = 0; i < course_gates.size(); ++i) {
        // All rivals move before anyone is judged. A missing rival or path adds 0, so it can never
        // win.
        first_share = std::max(first_share, move_rival(i));
    }
    // Shares are compared because paths may differ in their number of points: 4.5 of 10 points and
    // 10 of 21 are both one half.
    const f64 hero_share = covered_share(*hero_path, *hero_path_parameter);
    show_race(hero_share, first_share);
    // Comes last, because it may reset the course from which the shares above were taken.
    judge_race(hero, controller, hero_share, first_share);
}
// The address is the one that gate_course_update names in the header, and run_course calls the
// gate course by that name.
GUEST_SUBSTITUTE(sub_000716A0, run_gate_course);

}  // namespace

}  // namespace title
