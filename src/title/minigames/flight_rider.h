// Plays the flying hero's animations and switches between taking off, free flight and landing.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Seconds of blending into a new flight animation; 0 for a moment at the take-off.
inline constexpr Ptr<f32> flight_start_blend{0x214CF4};

inline constexpr Ptr<const f32> flight_repeat_blend{0x214CF0};  // seconds of blending into the repeating animation

inline constexpr Ptr<char> flight_animation_format{0x205050};  // takes 1 to 14

/// Starts the repeating animation of the current row when the one before it has ended.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_rider_continue_animation{
    0x0006ADF0};

/// Plays a row of the flight models once and names the row that follows it.
inline constexpr Original<void(Ptr<HeroController> controller, s32 play_row, s32 current_row)> flight_rider_play_row{
    0x0006AE70};

/// Flight state 5: loads one of seven animations at random and goes on to state 6.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_random_animation_start{
    0x0006B480};

/// Turns what the surface probe found into a bounce (flight state 8); true when the hero's move must be undone.
inline constexpr Original<bool(Ptr<FlightRecord> flight, u32 surface_flags)> flight_contact_apply{0x0006B680};

/// Flight state 3: starts the landing animation.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_landing_start{0x0006B950};

/// Flight state 1: goes on to free flight when the take-off animation has ended.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_take_off_update{
    0x0006B990};

/// Clears the flag that lets a full streak of hoops give a boost.
inline constexpr Original<void()> flight_boost_disable{0x0006B9F0};

/// Flight state 11: gives the hero back his feet once his walking models are loaded.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> flight_landing_finish{
    0x0006BA00};

}  // namespace title
