// Lets patrols catch the hero, hear noises and choose what to say.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<bool> hero_is_caught{0x33E93D};  // by a patrol of either kind

inline constexpr Ptr<char> caught_track_name{0x206850};        // music that plays once when the hero is caught
inline constexpr Ptr<char> launch_text_key_special{0x206D18};  // of the caption

/// Callback of a patrol's effect object: catches the hero when it is the thing that was touched.
inline constexpr Original<void(u32 unused, Ptr<ActorRecord> touched, Ptr<ActionRecord> action)> patrol_catch_on_contact{
    0x000A6010};

/// Callback at the end of the hero's knock-down: gives the hero back to the player and tells the level script.
inline constexpr Original<void()> patrol_knock_down_finish{0x000A6100};

/// Draws the index of one of three spoken lines.
inline constexpr Original<u32()> patrol_notice_pick_of_three{0x000A6CF0};

/// Lets a patrol that catches by touch play its casting animation, start its effect object and speak a line.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> patrol_effect_start{0x000A6D00};

/// Callback of the hero's effect objects: lets the patrol that started last hear the noise and sets the place to look
/// at.
inline constexpr Original<void(const Vec3& point, u32 at_hero, Ptr<ActionRecord> action)> patrol_alert{0x000A6E50};

/// Catches the hero for a patrol that catches by reach, unless the hero cannot be caught now; returns its catch flag.
inline constexpr Original<bool(Ptr<ActionRecord> action)> patrol_catch_within_reach{0x000A8970};

/// Draws the index of one of the four lines spoken after a catch.
inline constexpr Original<u32()> patrol_notice_pick_of_four{0x000A8E60};

/// Draws the index of one of the six lines spoken when a patrol goes to look.
inline constexpr Original<u32()> patrol_notice_pick_of_six{0x000A8E70};

/// Makes a patrol that catches by reach hear an effect and sets the place where it will look.
inline constexpr Original<void(const Vec3& point, u32 at_hero, Ptr<ActionRecord> action)> patrol_alert_reach_kind{
    0x000A8E80};

}  // namespace title
