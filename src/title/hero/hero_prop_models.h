// Loads and drops the hero's 150 animation models by feature and level, and sets the hero's values anew whenever he
// enters another room.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the feature masks of all loaded rows, combined.
inline constexpr Original<u32()> hero_prop_models_get_mask{0x00096A60};

/// Empties all 150 slots without releasing a model and forgets the current room.
inline constexpr Original<void()> hero_prop_models_clear{0x00096A90};

/// Releases every loaded model and empties the slots.
inline constexpr Original<void()> hero_prop_models_release{0x00096AB0};

/// Loads the models that the mask asks for in this level and releases those it does not name.
inline constexpr Original<void(Ptr<ActorRecord> owner, u32 feature_mask)> hero_prop_models_select{0x00096AE0};

/// True when every matching model is ready; a row without a model passes only with allow_missing.
inline constexpr Original<bool(u32 feature_mask, bool allow_missing)> hero_prop_models_ready{0x00096B90};

/// Completes models that became ready and, when the hero has entered another room, selects its models, flags and camera
/// values.
inline constexpr Original<void()> hero_prop_models_update{0x00096BE0};

/// Repeats the update until all loaded models of the mask are ready.
inline constexpr Original<void(u32 feature_mask)> hero_prop_models_wait{0x00096FC0};

}  // namespace title
