// Sets up, releases and closes the four character behaviour states alpha, beta, gamma and delta.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Allocates and fills the state data of a guarding character and adds its walker.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_alpha_enter{0x00057AC0};

/// Starts the closing animation that fits the pending message of a guarding character and clears the message.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_alpha_start_closing{0x00057B90};

/// Allocates and fills the state data of a character that walks between two points.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_beta_enter{0x00058480};

/// Starts the closing animation of an idle back-and-forth walker that was hit and clears its message.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_beta_start_closing{0x00058530};

/// Releases the body model and the state data of state beta.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_beta_exit{0x000585E0};

/// Allocates and fills the state data of a throwing character and adds its walker.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_gamma_enter{0x00058D50};

/// Starts the hit or defeat animation of a throwing character and clears its message.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_gamma_start_closing{0x00058E30};

/// Releases the body model, the walker and the state data of states alpha and gamma.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_alpha_gamma_exit{0x00058EB0};

/// Allocates and fills the state data of a character that reacts from a fixed spot and loads its three extra models.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_delta_enter{0x000598F0};

/// Releases the body model, the three extra models and the state data of state delta.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_delta_exit{0x00059E70};

}  // namespace title
