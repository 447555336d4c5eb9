// Plays the flying hero's animations and switches between taking off, free flight and landing.
#pragma once

#include "guest/guest.h"
#include "title/models/animation/anim_play_record.h"
#include "title/records.h"

namespace title {

namespace FlightRows {
/// Rows of hero_models that code names. The companion has the same ones.
enum FlightRow : s32 {
    taking_off = 50,
    landing = 51,
    flying_ahead = 52,  // in the chase, and when a script sets him free
    hovering = 55,
    flying_fast = 56,  // from the beginning, and after a bounce
    flying_ahead_start = 57,
    bouncing = 59,
    hovering_start = 78,
};
}  // namespace FlightRows
using FlightRows::FlightRow;

/// What hero_animations_select keeps for a hero in the air, and for one on foot.
constexpr u32 models_in_flight = 0x1C005, models_on_foot = 0x1C003;

/// A row of the flight models: those of the companion while he flies in the hero's place.
Ptr<HeroModelSlot> flight_row(s32 row);

/// From now on the player steers the hero.
void flight_fly_freely(FlightRecord& flight);

/// Moves the hero, and the companion with him.
void flight_move(Ptr<ActorRecord> hero, const Mat4& place);

/// The model whose animation the player sees; null without one.
Ptr<MultiPartModel> flight_shown_model(Ptr<ActorRecord> hero);

/// Plays a whole animation; nothing for null.
void flight_play(Ptr<MultiPartModel> model, PlayMode mode, f32 blend);

/// Lets one who flies beside the hero play his animation as soon as it is loaded.
void flight_start_animation(s32& has_started, Ptr<MultiPartModel> model);

/// Starts the repeating animation of the current row when the one before it has ended.
void flight_rider_continue_animation(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Plays a row of the flight models once and names the row that follows it.
void flight_rider_play_row(Ptr<HeroController> controller, s32 play_row, s32 current_row);

/// Loads one of seven animations at random, to be played when it is there.
void flight_random_animation_start(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Turns what the surface probe found into a bounce; true when the hero's move must be undone.
bool flight_contact_apply(FlightRecord& flight, u32 surface_flags);

/// Starts the landing animation.
void flight_landing_start(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Goes on to free flight when the take-off animation has ended.
void flight_take_off_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Clears the flag that lets a full streak of hoops give a boost.
void flight_boost_disable();

/// Gives the hero back his feet once his walking models are loaded.
void flight_landing_finish(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Seconds of blending into a new flight animation; 0 for a moment at the take-off.
inline constexpr Ptr<f32> flight_start_blend{0x214CF4};

}  // namespace title
