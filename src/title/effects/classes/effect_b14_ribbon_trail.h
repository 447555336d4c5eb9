// Draws a trail of three ribbons behind whatever the effect hangs on.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Point of a ribbon trail; B64 uses it too.
struct TrailPoint {
    s32 is_used;
    Vec3 position;  // in the world
    s32 older;      // the point before it in the trail; -1: none
    f32 life;       // 1 at first; below 0 the point is gone
    Vec3 side;      // in which the ribbons lie next to each other
    Vec3 up;        // points down: 0, -1, 0
};
static_assert(sizeof(TrailPoint) == 48);

/// Effect of class B14. Draws a trail of three ribbons behind whatever the effect hangs on.
struct EffectB14 : MaterialEffect {
    TrailPoint points[100];
    s32 newest_point;  // -1: none
    f32 start_delay;   // seconds until the trail begins
    u8 unknown_5188[12];
};
static_assert(sizeof(EffectB14) == 5200);

inline constexpr Ptr<u32> effect_b14_node_type{0x353738};
inline constexpr Ptr<u32> effect_b14_users{0x35373C};

/// At its end, to one side; the third ribbon lies as far on the other side.
inline constexpr Ptr<const f32> first_ribbon_offset{0x206298};

inline constexpr Ptr<char> trail_texture_name{0x20C268};

/// Command 1 starts an empty trail after a short delay, command 4 lets the trail run out.
inline constexpr Original<void(Ptr<EffectB14> effect, EffectCommand command, f32 value)> effect_b14_command{0x00106550};

/// Runs the phase and makes a stopped effect idle at its end.
inline constexpr Original<void(Ptr<EffectB14> effect)> effect_b14_update{0x001065F0};

/// Builds an idle B14 effect with an empty pool of 100 trail points and returns it.
inline constexpr Original<Ptr<EffectB14>(Ptr<char> name, u32 node_type, u32 size)> effect_b14_construct{0x00106680};

/// Creates a B14 effect, a trail of three ribbons behind its frame.
inline constexpr Original<Ptr<EffectB14>(Ptr<char> name)> effect_b14_create{0x00106720};

/// Works out the direction in which the ribbons spread at a new trail point; an oldest point takes it over.
inline constexpr Original<void(Ptr<TrailPoint> point, Ptr<TrailPoint> older)> effect_b14_orient_point{0x00106740};

/// Adds the two vertices of a trail point to the open batch of one of the three ribbons.
inline constexpr Original<void(Ptr<TrailPoint> point, f32 texture_v, s32 ribbon, f32 alpha)> effect_b14_emit_point{
    0x001067F0};

/// Draw callback: drops and ages trail points, queues the effect, and draws the ribbons when the deferred queue calls
/// it.
inline constexpr Original<void(Ptr<EffectB14> effect, const Mat4& matrix, bool draw_now)> effect_b14_draw{0x001069C0};

}  // namespace title
