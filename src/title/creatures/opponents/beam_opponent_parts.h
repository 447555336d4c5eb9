// Creates, resets and releases the opponent of the beam duel, and makes him and the breakable things around him react
// to hits.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns how long the hero has held the caught beam, or -1.0 when there is no opponent.
f64 beam_opponent_get_hold_time();

/// Shows or hides the model frames of a tree: the frame itself and all below it.
void beam_opponent_show_frame_tree(Ptr<SceneFrame> frame, bool visible);

/// Lets the model frames of a tree fade out, all but two.
void beam_opponent_fade_frame_tree(Ptr<SceneFrame> frame, Ptr<SceneFrame> kept_1, Ptr<SceneFrame> kept_2, f32 rate);

/// Makes this object the opponent, with his models and sounds and the six things that he throws.
inline constexpr Original<void(Ptr<ActorRecord> opponent)> beam_opponent_create{0x000BE7D0};

/// Puts a thing back to its place, whole and visible.
void beam_opponent_reset_slot(DuelProp& slot);

/// Breaks what flies, if it is one of the things that are thrown. The opponent stops when he was about to throw it.
void beam_opponent_break_missile(Ptr<NamedObject> part);

/// Lets the opponent react to a spell that struck him, posts the hit and stops what he was doing.
inline constexpr Original<void()> beam_opponent_take_hit{0x000BF4A0};

/// True when there is an opponent and he takes part in the duel.
bool beam_opponent_is_active();

/// Removes the two walkers of the opponent, releases his models and frees his controller.
void beam_opponent_release(Ptr<ActorRecord> opponent);

/// Starts the duel anew, with hero and opponent at their places, all things whole, and a full timed icon, which calls
/// this for a restart.
void beam_opponent_reset();

/// Breaks what a thing to be thrown lies on, together with that when it is at rest.
void beam_opponent_break_base(Ptr<NamedObject> part);

/// Hides the six things for a time, after which they are whole again.
void beam_opponent_renew_parts();

/// Lets the hero catch the beam when he presses the button in time; true while the catch holds.
bool beam_opponent_catch_beam(f32 time);

inline constexpr Text opponent_idle_object_name{0x206488, "orb"};  // switched off by a reset of the duel
inline constexpr Text first_thrown_part_name{0x2076BC, "rock"};    // the base of the slot with which a reset may begin

}  // namespace title
