// Scatters six tumbling pieces that circle a place, sink and fade.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B24. Scatters six tumbling pieces that circle a place, sink and fade.
struct EffectB24 : AnchoredEffect {
    Ptr<EffectB24Piece> pieces;  // owned
    s32 burst_is_requested;      // the next draw asks for the burst of particles
    u8 unknown_408[8];
};
static_assert(sizeof(EffectB24) == 416);

/// Tumbling piece of class B24.
struct EffectB24Piece {
    f32 angle;       // on its circle; radians
    f32 radius;      // of its circle
    f32 turn_speed;  // radians in a second, of all its angles; either way
    Vec3 turns;      // of the piece about x, y and z; radians
    f32 height;      // above the anchor; falls from 0
    f32 size;
    f32 fall_speed;  // in units of 100 in a second
};
static_assert(sizeof(EffectB24Piece) == 36);

inline constexpr Ptr<u32> effect_b24_node_type{0x3538F8};
inline constexpr Ptr<u32> effect_b24_users{0x3538FC};

/// Texture coordinate where the floor of the strip ends.
inline constexpr Ptr<const f32> strip_floor_end_texture{0x20C32C};

/// Texture coordinate where the floor of the strip begins.
inline constexpr Ptr<const f32> strip_floor_begin_texture{0x20C330};

/// Where the floor of the strip begins, in its length from -0.5 to 0.5.
inline constexpr Ptr<const f32> strip_floor_begin{0x20C334};

inline constexpr Ptr<char> tumbling_piece_texture_name{0x20C338};

/// Gives the six pieces new random orbits, turns, sizes and fall speeds.
inline constexpr Original<void(Ptr<EffectB24> effect)> effect_b24_scatter_pieces{0x0010D970};

/// Adds the 18 vertices of one white three-panel strip to the open batch.
inline constexpr Original<void(f32 size, f32 alpha)> effect_b24_emit_strip{0x0010DA50};

/// Command 1 starts a new burst of pieces at the given rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB24> effect, EffectCommand command, f32 value)> effect_b24_command{0x0010E190};

/// Builds an idle B24 effect with its six pieces and returns it.
inline constexpr Original<Ptr<EffectB24>(Ptr<char> name, u32 node_type, u32 size)> effect_b24_construct{0x0010E1F0};

/// Creates a B24 effect, a burst of six tumbling pieces that circle, sink and fade.
inline constexpr Original<Ptr<EffectB24>(Ptr<char> name)> effect_b24_create{0x0010E290};

/// Draw callback: queues the effect, or when called back moves and draws the pieces; the first draw of a run also
/// requests a particle burst.
inline constexpr Original<void(Ptr<EffectB24> effect, const Mat4& matrix, bool draw_now)> effect_b24_draw{0x0010E2B0};

}  // namespace title
