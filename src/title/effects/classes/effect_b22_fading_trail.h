// Draws a fading trail behind whatever the effect hangs on.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B22. Draws a fading trail behind whatever the effect hangs on; the Part also tells what all effect
/// classes share.
struct EffectB22 : MaterialEffect {
    Ptr<Vec3> points;  // where the effect was in each drawn frame since the start, up to 50; owned
    s32 point_count;
    u8 unknown_388[12];
};
static_assert(sizeof(EffectB22) == 400);

inline constexpr Ptr<u32> effect_b22_node_type{0x3538E8};
inline constexpr Ptr<u32> effect_b22_users{0x3538EC};

/// Command 1 starts an empty trail that fades at the given rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB22> effect, EffectCommand command, f32 value)> effect_b22_command{0x0010C3F0};

/// Builds an idle B22 effect with room for fifty trail points and returns it.
inline constexpr Original<Ptr<EffectB22>(Ptr<char> name, u32 node_type, u32 size)> effect_b22_construct{0x0010C440};

/// Creates a B22 effect, a fading trail behind its frame.
inline constexpr Original<Ptr<EffectB22>(Ptr<char> name)> effect_b22_create{0x0010C4C0};

/// Draw callback: queues the effect, or when called back records the present place and draws the trail as two crossing
/// ribbons.
inline constexpr Original<void(Ptr<EffectB22> effect, const Mat4& matrix, bool draw_now)> effect_b22_draw{0x0010C510};

}  // namespace title
