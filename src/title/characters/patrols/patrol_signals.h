// Lets patrols catch the hero, hear noises and choose what to say.
#pragma once

#include "guest/guest.h"
#include "title/characters/patrols/patrol.h"
#include "title/records.h"

namespace title {

/// Callback of a patrol's effect object: catches the hero when it is the thing that was touched.
void patrol_catch_on_contact(u32 unused, Ptr<ActorRecord> touched, Ptr<ActionRecord> action);

/// Catches the hero for a patrol that catches by reach, unless the hero cannot be caught now; returns its catch flag.
bool patrol_catch_within_reach(Ptr<ActionRecord> action);

/// Knocks the caught hero down at a frame of the animation in which he is caught, or at its end; true when it does.
/// Only the first patrol of a kind does.
bool patrol_knock_down(const Patrol& patrol, f64 frame, Ptr<b8> has_knocked_down);

/// Brings a caught hero down whom nobody has brought down for long: his patrol has fallen asleep or gone. Called in
/// every frame.
void patrol_release_forgotten_hero();

/// He is about to receive, use or throw something, which would be lost if he were caught: patrols stay at his heels
/// until that is done.
bool hero_has_hands_full();

/// Gives the hero back to the player after he was knocked down, and tells the scripts of the level.
void patrol_knock_down_finish();

/// Lets the patrol that started last hear a noise of the hero's, and look where it came from.
void patrol_alert(const Vec3& point, u32 at_hero, Ptr<ActionRecord> action);

/// Makes a patrol that catches by reach hear an effect and sets the place where it will look.
void patrol_alert_reach_kind(const Vec3& point, u32 at_hero, Ptr<ActionRecord> action);

/// Draw the index of one of the lines spoken when a chase begins, after a catch, and when a patrol goes to look.
u32 patrol_notice_pick_of_three();
u32 patrol_notice_pick_of_four();
u32 patrol_notice_pick_of_six();

inline constexpr Ptr<b8> hero_is_caught{0x33E93D};  // by a patrol of either kind

}  // namespace title
