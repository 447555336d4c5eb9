// Lets ribbons of light wind upwards round a place once and darken.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/effect_b38_green_rings.h"
#include "title/effects/effect_family_b.h"
#include "title/records.h"

namespace title {

/// Effect of class B34. Lets ribbons of light wind upwards round a place once and darken.
struct EffectB34 : EffectB38 {};
static_assert(sizeof(EffectB34) == 416);

inline constexpr Ptr<u32> effect_b34_node_type{0x353948};
inline constexpr Ptr<u32> effect_b34_users{0x35394C};

/// Command 1 starts the ribbons at the given rate; other commands do nothing; B37 uses it too.
inline constexpr Original<void(Ptr<EffectObject> effect, EffectCommand command, f32 value)> effect_b34_command{
    0x001161D0};

/// Builds an idle B34 effect with its 75 random ribbons and returns it.
inline constexpr Original<Ptr<EffectB34>(Ptr<char> name, u32 node_type, u32 size)> effect_b34_construct{0x00116210};

/// Creates a B34 effect, ribbons that wind upwards round a place and darken.
inline constexpr Original<Ptr<EffectB34>(Ptr<char> name)> effect_b34_create{0x001163C0};

/// Draw callback: queues the effect, or when called back turns the ribbons and draws them; B37 uses it too.
inline constexpr Original<void(Ptr<EffectObject> effect, const Mat4& matrix, bool draw_now)> effect_b34_draw{
    0x001163E0};

}  // namespace title
