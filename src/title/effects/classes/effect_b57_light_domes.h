// Shows five pulsing domes of light, one below the other.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B57. Shows five pulsing domes of light, one below the other.
struct EffectB57 : MaterialEffect {
    f32 phase;  // of the pulse, 0 to 1
};
static_assert(sizeof(EffectB57) == 384);

inline constexpr Ptr<u32> effect_b57_node_type{0x354510};
inline constexpr Ptr<u32> effect_b57_users{0x354514};

inline constexpr Ptr<const f32> dome_latitude_step{0x20C66C};  // radians between two of the eight circles of a dome

inline constexpr Ptr<char> dome_texture_name{0x20C654};

/// Command 1 lets the domes grow in at the given rate, commands 2 and 4 let them fade out at a scaled rate.
inline constexpr Original<void(Ptr<EffectB57> effect, EffectCommand command, f32 value)> effect_b57_command{0x00122BD0};

/// Runs the progress and makes a stopped effect idle at its end.
inline constexpr Original<void(Ptr<EffectB57> effect)> effect_b57_update{0x00122C50};

/// Builds an idle B57 effect with its material and returns it.
inline constexpr Original<Ptr<EffectB57>(Ptr<char> name, u32 node_type, u32 size)> effect_b57_construct{0x00122CF0};

/// Creates a B57 effect, five pulsing domes of light, one below the other.
inline constexpr Original<Ptr<EffectB57>(Ptr<char> name)> effect_b57_create{0x00122D60};

/// Draw callback: queues the effect, or when called back lets the domes pulse and draws them.
inline constexpr Original<void(Ptr<EffectB57> effect, const Mat4& matrix, bool draw_now)> effect_b57_draw{0x00122D80};

}  // namespace title
