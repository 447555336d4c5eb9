// Plays the flying hero's animations and switches between taking off, free flight and landing.
#pragma once

#include "guest/guest.h"
#include "title/models/animation/anim_play_record.h"
#include "title/records.h"

namespace title {

/// A row of the flight models: those of the companion while he flies in the hero's place.
Ptr<HeroModelSlot> flight_row(s32 row);

/// The model whose animation the player sees; null without one.
Ptr<MultiPartModel> flight_shown_model(Ptr<ActorRecord> hero);

/// Plays a whole animation; nothing for null.
void flight_play(Ptr<MultiPartModel> model, PlayMode mode, f32 blend);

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
