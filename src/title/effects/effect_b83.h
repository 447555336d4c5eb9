// Lets 75 flat arcs turn around a place.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds an idle effect with 75 random arcs and returns it.
inline constexpr Original<Ptr<EffectB83>(Ptr<char> name, u32 node_type, u32 size)> effect_b83_construct{0x00135190};

/// Create routine of the effect name table: builds and returns a B83 effect.
inline constexpr Original<Ptr<EffectB83>(Ptr<char> name)> effect_b83_create{0x00135350};

/// Destroy callback, shared with class B01: frees the material at +284 and the array at +384.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b83_destroy{0x00135370};

/// Draw callback: queues the effect, or when called back turns the arcs and draws them.
inline constexpr Original<void(Ptr<EffectB83> effect, const Mat4& matrix, bool draw_now)> effect_b83_draw{0x001353A0};

/// Registers the node type on first use and counts the use.
inline constexpr Original<void()> effect_b83_register{0x00135AF0};

/// Drops a use; the last one frees the node type.
inline constexpr Original<void()> effect_b83_unregister{0x00135B40};

}  // namespace title
