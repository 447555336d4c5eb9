// Lets the hero grip a level object and push or pull it step by step.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns flags: 1 stick pulled back, 2 stick pushed away, 4 let-go button held.
inline constexpr Original<u8(Ptr<ActorRecord> hero)> hero_grip_push_read_stick{0x0009A9C0};

/// Starts hero state 10: grips the requested object, keeps both placements and sets the part mask of the grip.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<GripMoveState> grip, Ptr<void> request)> hero_grip_push_enter{
    0x0009AAB0};

/// True when the gripped object can move to the probe's target without a block and over even ground.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<GripMoveState> grip, const GripProbe& probe)>
    hero_grip_push_probe_test{0x0009AB90};

/// Builds the probe for a step forward; true when the step is possible.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<GripMoveState> grip, GripProbe& probe)>
    hero_grip_push_probe_forward{0x0009AE60};

/// Builds the probe for a step back; true when the step is possible.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<GripMoveState> grip, GripProbe& probe)>
    hero_grip_push_probe_backward{0x0009AF30};

/// Accepts the probe and plays the start animation of a step.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<GripMoveState> grip, const GripProbe& probe)>
    hero_grip_push_step_start{0x0009B000};

/// Accepts the probe and goes straight on into the next moving step.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<GripMoveState> grip, const GripProbe& probe)>
    hero_grip_push_step_continue{0x0009B060};

/// Steps the push mode for one frame; true when the hero has let go.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<GripMoveState> grip)> hero_grip_push_update{0x0009B0C0};

}  // namespace title
