// Sends out white rings one after another that stay where they began.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Growing ring of class B55.
struct EffectB55Ring {
    s32 is_live;
    f32 age;      // 0 to 1
    Vec3 centre;  // in the world
    f32 size;     // factor of its radius
    f32 half_width;
};
static_assert(sizeof(EffectB55Ring) == 28);

/// Effect of class B55. Sends out white rings one after another that stay where they began.
struct EffectB55 : MaterialEffect {
    EffectB55Ring rings[100];
    f32 emission_timer;  // seconds since a ring appeared
    f32 emission_rate;   // rings in a second
    u8 unknown_3188[12];
};
static_assert(sizeof(EffectB55) == 3200);

inline constexpr Ptr<u32> effect_b55_node_type{0x3544FC};
inline constexpr Ptr<u32> effect_b55_users{0x354500};
inline constexpr Ptr<s32> next_ring_size{0x354504};  // index in ring_sizes, 0 to 5

/// 5 entries; of rings one after another, in units of 10; the class takes a sixth one too, which is the first number of
/// ribbon_colours.
inline constexpr Ptr<const f32> ring_sizes{0x21B014};

/// Adds one segment of a ring, a flat and a raised band, to the open batch as twelve vertices; the corners are
/// overwritten.
inline constexpr Original<void(Vec3& corner_0, Vec3& corner_1, Vec3& corner_2, Vec3& corner_3, u32 start_colour,
                               u32 end_colour, f32 u_start, f32 u_end, f32 lift)>
    effect_b55_emit_segment{0x00121EB0};

/// Adds one whole ring, sized and faded by its age, to the open batch.
inline constexpr Original<void(f32 radius, f32 half_width, u32 segment_count, f32 age)> effect_b55_emit_ring{
    0x001223A0};

/// Returns how many rings are live.
inline constexpr Original<u32(Ptr<EffectB55> effect)> effect_b55_count_rings{0x001225B0};

/// Starts a ring at the place of the matrix in the first free record; does nothing when a hundred are live.
inline constexpr Original<void(Ptr<EffectB55> effect, const Mat4& matrix, f32 size, f32 half_width)>
    effect_b55_start_ring{0x00122600};

/// Command 1 clears all rings and starts sending out new ones, commands 2 and 4 stop that; the rate is scaled.
inline constexpr Original<void(Ptr<EffectB55> effect, EffectCommand command, f32 value)> effect_b55_command{0x00122680};

/// Runs the progress and makes a stopped effect idle once no ring is left.
inline constexpr Original<void(Ptr<EffectB55> effect)> effect_b55_update{0x00122720};

/// Builds an idle B55 effect with a hundred free rings and returns it.
inline constexpr Original<Ptr<EffectB55>(Ptr<char> name, u32 node_type, u32 size)> effect_b55_construct{0x001227D0};

/// Creates a B55 effect, which lets white rings grow one after another.
inline constexpr Original<Ptr<EffectB55>(Ptr<char> name)> effect_b55_create{0x00122870};

/// Draw callback: queues the effect, or when called back starts a ring when one is due, draws all live rings and ages
/// them.
inline constexpr Original<void(Ptr<EffectB55> effect, const Mat4& matrix, bool draw_now)> effect_b55_draw{0x00122890};

}  // namespace title
