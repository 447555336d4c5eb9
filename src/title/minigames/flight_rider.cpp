// The animations of the flying hero. In the gate course a companion flies in his place, with animations of its own.
#include "title/minigames/flight_rider.h"

#include "guest/format.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/files/file_path.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/maths/random_numbers.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_movement.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/hoop_course.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/hero_state.h"

namespace title {

// The companion's table begins with the take-off, while the hero's holds other rows before it. Row
// taking_off + 2 is therefore entry 2 for the companion. With a companion, a row below taking_off
// would lie before the table.
Ptr<HeroModelSlot> flight_row(s32 row) {
    return *uses_companion ? companion_models + (row - FlightRow::taking_off) : hero_models + row;
}

// Gives null when a companion is in use but not there, so callers must test the result.
Ptr<MultiPartModel> flight_shown_model(Ptr<ActorRecord> hero) {
    const Ptr<ActorRecord> rider = *uses_companion ? *flight_companion : hero;
    return rider ? rider->models.last_played : nullptr;
}

// Flag and state belong together here: both the start request and the end of the take-off come
// through this, and flight_landing_start takes the flag away again.
void flight_fly_freely(FlightRecord& flight) {
    flight.flags |= FlightRecord::flies_freely;
    flight.state = FlightRecord::flying;
}

void flight_move(Ptr<ActorRecord> hero, const Mat4& place) {
    scene_frame_move(hero->frame, place);
    // The companion is moved along whenever there is one, even if he is not in use, so the two
    // never part.
    if (*flight_companion) {
        scene_frame_move((*flight_companion)->frame, place);
    }
}

void flight_play(Ptr<MultiPartModel> model, PlayMode mode, f32 blend) {
    constexpr f32 rate = 24;
    // A row may have no model; nothing is played then, and callers need not test for it.
    if (model) {
        multi_part_model_play_whole(model, mode, rate, blend);
    }
}

// Meant to be called every frame. It does nothing until the model is ready, then starts the loop
// once and notes that in has_started. The animation starts again only after has_started has been
// set back to 0.
void flight_start_animation(s32& has_started, Ptr<MultiPartModel> model) {
    constexpr f32 blend = 0.2f;
    if (!has_started && model && multi_part_model_is_ready(model)) {
        has_started = 1;
        flight_play(model, PlayMode::loop, blend);
    }
}

// Plays one row once and notes another for flight_rider_continue_animation to repeat. What is kept
// is the slot and not its model, so the model is looked up when its turn comes.
GUEST_FUNCTION(sub_0006AE70, flight_rider_play_row);
void flight_rider_play_row(Ptr<HeroController> controller, s32 play_row, s32 current_row) {
    controller->flight.animation = flight_row(current_row);
    flight_play(flight_row(play_row)->model, PlayMode::once, *flight_start_blend);
}

constexpr Ptr<const f32> flight_repeat_blend{0x214CF0};  // seconds of blending into the repeating animation

GUEST_FUNCTION(sub_0006ADF0, flight_rider_continue_animation);
void flight_rider_continue_animation(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    const Ptr<MultiPartModel> shown = flight_shown_model(hero);
    const Ptr<HeroModelSlot> next = controller->flight.animation;
    // Waits for the end of the animation shown, so that a take-off or a bounce is seen in full
    // before the noted row repeats.
    if (shown && next && !multi_part_model_is_playing(shown)) {
        flight_play(next->model, PlayMode::loop, *flight_repeat_blend);
    }
}

GUEST_FUNCTION(sub_0006B950, flight_landing_start);
void flight_landing_start(Ptr<ActorRecord>, Ptr<HeroController> controller) {
    controller->flight.flags &= ~FlightRecord::flies_freely;
    controller->flight.state = FlightRecord::touching_down;
    // Taken straight from the hero's table and not through flight_row, as flight_landing_update
    // waits for the hero's own animation to end.
    flight_play(hero_models[FlightRow::landing].model, PlayMode::once, 0);
}

GUEST_FUNCTION(sub_0006B990, flight_take_off_update);
void flight_take_off_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    // Called each frame while taking off; the state changes only when the hero's animation has
    // ended.
    if (!actor_is_animated(hero)) {
        flight_fly_freely(controller->flight);
        flight_play(hero_models[FlightRow::hovering].model, PlayMode::loop, 0);
    }
}

GUEST_FUNCTION(sub_0006B9F0, flight_boost_disable);
void flight_boost_disable() {
    *boost_is_enabled = 0;
}

GUEST_FUNCTION(sub_0006BA00, flight_landing_finish);
void flight_landing_finish(Ptr<ActorRecord>, Ptr<HeroController> controller) {
    // Until the models have settled the flight stays in its finishing state and this is asked
    // again. Then the controller's own state changes, not that of the flight.
    if (hero_animations_settled(models_on_foot)) {
        controller->state = HeroState::start_on_foot;
    }
}

GUEST_FUNCTION(sub_0006B480, flight_random_animation_start);
void flight_random_animation_start(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr u32 set_size = 7;
    FlightRecord& flight = controller->flight;
    const bool is_second_set = flight.flags & FlightRecord::second_animations;
    // Gives 1 to 7, or 8 to 14 for the second set. A random 23 leaves 2 after division by 7, so it
    // becomes number 3 or number 10.
    const u32 number = random_u32() % set_size + (is_second_set ? set_size : 0) + 1;
    // The last animation is let go before another takes its place, so the flight holds one at a
    // time.
    multi_part_model_release(flight.random_model);
    const FileFolder folder(animation_folder);
    const GuestText name(format_text(Text{0x205050, "flight_idle_%d"}, Arguments{&number}));
    flight.random_model = multi_part_model_create_for_object(hero, name);
    // Tells the hovering state that the model has yet to start: it waits until the model is ready,
    // plays it once and sets this to 1.
    flight.random_model_plays = 0;
    flight.playing_random_model = flight.random_model;
    flight.state = FlightRecord::hovering;
}

// Turns the SurfaceFlags of a move into contacts and, where needed, a bounce. True means that the
// hero is to stay where he was.
GUEST_FUNCTION(sub_0006B680, flight_contact_apply);
bool flight_contact_apply(FlightRecord& flight, u32 surface_flags) {
    constexpr f32 least_speed = 1;
    constexpr Number least_pitch{0x1FB5EC, 0.4};
    // Notes the reason and asks for a bounce; start_bounce reads these contacts to shape it and
    // then clears them.
    const auto bounce = [&](FlightRecord::Contact contact) {
        flight.contacts |= contact;
        flight.flags &= ~FlightRecord::drifts;
        flight.state = FlightRecord::drift_start;
    };
    // Worked out anew on each call, unlike the contacts of a bounce, which stay until the bounce
    // starts.
    flight.contacts &= ~FlightRecord::is_near_ground;
    if (surface_flags & SurfaceFlag::near_ground) {
        flight.contacts |= FlightRecord::is_near_ground;
    }
    // Touching the ground slowly or at a shallow angle is no bounce: a speed of 3 with a pitch of
    // 0.5 bounces, with 0.3 it does not.
    if ((surface_flags & SurfaceFlag::ground) && flight.speed > least_speed && flight.pitch > least_pitch) {
        bounce(FlightRecord::dives_into_ground);
    }
    if (surface_flags & SurfaceFlag::wall) {
        bounce(FlightRecord::touches_surface);
        // Undo counts only together with a wall: flags of 0x2 and 0x8 give true, 0x8 alone gives
        // false. A dive noted above stays noted, so one bounce can have both reasons.
        if (surface_flags & SurfaceFlag::undo) {
            flight.contacts |= FlightRecord::move_was_undone;
            return true;
        }
    }
    return false;
}

}  // namespace title
