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

/// Makes this object the opponent: allocates his controller, loads his fourteen models and finds his six slots, effects
/// and sounds.
inline constexpr Original<void(Ptr<ActorRecord> opponent)> beam_opponent_create{0x000BE7D0};

/// Puts both parts of a slot back to their places, whole and visible.
void beam_opponent_reset_slot(DuelProp& slot);

/// Breaks the missile of the slot that owns it, which stops the opponent when he is about to throw; nothing for other
/// objects.
void beam_opponent_break_missile(Ptr<NamedObject> part);

/// Lets the opponent react to a spell that struck him, posts the hit and stops what he was doing.
inline constexpr Original<void()> beam_opponent_take_hit{0x000BF4A0};

/// True when there is an opponent and he takes part in the duel.
bool beam_opponent_is_active();

/// Removes the two walkers of the opponent, releases his models and frees his controller.
void beam_opponent_release(Ptr<ActorRecord> opponent);

/// Starts the duel anew: hero and opponent at their places, slots whole, a full timed icon; the icon calls it again on
/// a restart.
void beam_opponent_reset();

/// Breaks the base of every slot that owns it, together with its missile when that is at rest.
void beam_opponent_break_base(Ptr<NamedObject> part);

/// Hides the missile of all six slots and lets it be renewed after a time.
void beam_opponent_renew_parts();

/// Lets the hero catch the beam when he presses the button in time; true while the catch holds.
bool beam_opponent_catch_beam(f32 time);

inline constexpr Text opponent_idle_object_name{0x206488, "orb"};  // switched off by a reset of the duel
inline constexpr Text first_thrown_part_name{0x2076BC, "rock"};    // the base of the slot with which a reset may begin

}  // namespace title
