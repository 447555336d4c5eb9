// What all controllers of launched effects share: an effect leaves its home in the scene, flies, and comes back.
#pragma once

#include "title/effects/effect_family_b.h"
#include "title/spells/effect_spawn.h"

namespace title {

namespace FlightStates {
enum FlightState : u32 { ready = 1, flying = 2, ending = 3 };
}  // namespace FlightStates

inline constexpr f32 launch_range = 500;  // how far effects fly without a target

/// Takes the slot's effect from its home and starts it where it was launched. The value is the rate of the start.
void effect_flight_begin(EffectControllerSlot& slot, f32 rate, const f32* height = nullptr);

/// Moves the effect on by a frame; writes where it was and where it is now.
void effect_flight_move(EffectControllerSlot& slot, Vec3& from, Vec3& to);

/// Whether the effect has met a wall on its way, which the slot's hit routine is told.
bool effect_flight_has_hit(EffectControllerSlot& slot, const Vec3& from, const Vec3& to);

/// Whether a spell has struck anything on its way, which then reacts to it.
bool effect_flight_strikes(EffectControllerSlot& slot, const Vec3& from, const Vec3& to);

/// Whether the effect is too far from its start.
bool effect_flight_is_too_far(const EffectControllerSlot& slot, const Vec3& place);

void effect_flight_end(EffectControllerSlot& slot, EffectCommand command, f32 rate);

/// Brings an effect that has ended home, and makes the slot ready; false while it still ends.
bool effect_flight_return(EffectControllerSlot& slot);

}  // namespace title
