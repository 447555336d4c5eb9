// Runs a radiant light that brightens the rooms, with its rays and a second effect of fluttering motes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives a ray a new random direction, speed, length and colour and keeps its phase.
inline constexpr Original<void(Ptr<EffectB53Ray> ray, Ptr<EffectB53> effect)> effect_b53_seed_ray{0x0011FFB0};

/// Commands 1, 2 and 4 fade the effect in, let it run, or fade it out at the given rate; 1 also lights the rooms, 2 and
/// 4 switch the main light of the level on and off.
inline constexpr Original<void(Ptr<EffectB53> effect, u32 command, f32 value)> effect_b53_command{0x001200C0};

/// Reset handler: makes the effect idle, seeds all rays and clears the ages and clocks of puffs and sparks.
inline constexpr Original<void(Ptr<EffectB53> effect)> effect_b53_reset{0x00120190};

/// Shows the light while the effect shows, runs the fade, moves the rays, and ends a fade-out once all sprites are
/// gone.
inline constexpr Original<void(Ptr<EffectB53> effect)> effect_b53_update{0x00120240};

/// Builds a B53 effect with all its layers, a light and a companion effect and returns it; B79 builds on it with a
/// larger size.
inline constexpr Original<Ptr<EffectB53>(Ptr<char> name, u32 node_type, u32 size)> effect_b53_construct{0x001204D0};

/// Creates a B53 effect, a radiant light with rays, a halo, puffs, sparks and fluttering motes.
inline constexpr Original<Ptr<EffectB53>(Ptr<char> name)> effect_b53_create{0x00120840};

/// Destroy callback: destroys the companion and the light and frees rays, sprites and materials.
inline constexpr Original<void(Ptr<EffectB53> effect)> effect_b53_destroy{0x00120860};

/// Registers effect class B53 on first use and counts the use.
inline constexpr Original<void()> effect_b53_register{0x00121880};

/// Drops a use of effect class B53 and frees its node type with the last one.
inline constexpr Original<void()> effect_b53_unregister{0x001218D0};

}  // namespace title
