// Lights the rooms of a level in a colour that scripts can change gently.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command handler: 1 attaches the light to every room and lets it grow at the given rate; others do nothing.
inline constexpr Original<void(Ptr<EffectB82> effect, u32 command, f32 value)> effect_b82_command{0x00134C80};

/// Update callback: shows the light while the effect shows and moves its fade on.
inline constexpr Original<void(Ptr<EffectB82> effect)> effect_b82_update{0x00134CE0};

/// Builds an idle effect with a light in the first preset colour and returns it.
inline constexpr Original<Ptr<EffectB82>(Ptr<char> name, u32 node_type, u32 size)> effect_b82_construct{0x00134DC0};

/// Create routine of the effect name table: builds and returns a B82 effect.
inline constexpr Original<Ptr<EffectB82>(Ptr<char> name)> effect_b82_create{0x00134F30};

/// Destroy callback: frees the light.
inline constexpr Original<void(Ptr<EffectB82> effect)> effect_b82_destroy{0x00134F50};

/// Starts the change of the light to another preset colour.
inline constexpr Original<void(Ptr<EffectB82> effect, s32 preset)> effect_b82_select_preset{0x00134F80};

/// Draw callback: queues the effect, or when called back gives the light its blended colour and strength; draws
/// nothing.
inline constexpr Original<void(Ptr<EffectB82> effect, const Mat4& matrix, bool draw_now)> effect_b82_draw{0x00134FD0};

/// Registers the node type on first use and counts the use.
inline constexpr Original<void()> effect_b82_register{0x00135120};

/// Drops a use; the last one frees the node type.
inline constexpr Original<void()> effect_b82_unregister{0x00135170};

}  // namespace title
