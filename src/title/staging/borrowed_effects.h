// Plays effects of the level at other places and puts them back when they have finished.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the three slots of the collect effect ready.
inline constexpr Original<void()> collect_effect_init{0x000E12B0};

/// Plays the effect of a collected item at a place through the first idle of three slots; does nothing when none is
/// idle.
inline constexpr Original<void(const Vec3& position)> collect_effect_play{0x000E12E0};

/// Ends collect effects when their time is up and puts finished ones back under their own parents.
inline constexpr Original<void()> collect_effect_update{0x000E13C0};

/// Counts a user of the hero-placed effect; the first one clears its words.
inline constexpr Original<void()> hero_placed_effect_add_user{0x000E2260};

/// Drops a user of the hero-placed effect.
inline constexpr Original<void()> hero_placed_effect_remove_user{0x000E2280};

/// Moves the one hero-placed effect to a place in the hero's room and starts it.
inline constexpr Original<void(const Mat4& matrix)> hero_placed_effect_play{0x000E2290};

/// Makes the three slots of the follower effect ready.
inline constexpr Original<void()> follower_effect_init{0x000E4CC0};

/// Plays an effect at a place in the owner's room through the first idle of three slots; the flag sends start command 2
/// in place of 1.
inline constexpr Original<void(Ptr<SceneFrame> owner, const Vec3& position, bool second_start)> follower_effect_play{
    0x000E4CF0};

/// Puts finished follower effects back under their own parents.
inline constexpr Original<void()> follower_effect_update{0x000E4DE0};

/// Counts one more user of the alternating pair of effects and clears the pair for the first one.
inline constexpr Original<void()> effect_pair_add_user{0x000EA300};

/// Counts one user of the alternating pair of effects less.
inline constexpr Original<void()> effect_pair_remove_user{0x000EA330};

/// Gives the value to one of two effects, which take turns, and starts it at a place.
inline constexpr Original<void(const Mat4& matrix, f32 value)> effect_pair_play{0x000EA340};

}  // namespace title
