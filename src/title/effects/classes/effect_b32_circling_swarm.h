// Lets a swarm of a hundred small pieces circle a place and drift apart.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B32. Lets a swarm of a hundred small pieces circle a place and drift apart.
struct EffectB32 : AnchoredEffect {
    Ptr<EffectB32Piece> pieces;  // each is drawn at both ends of its orbit; owned
    u8 unknown_404[12];
};
static_assert(sizeof(EffectB32) == 416);

/// Tumbling piece of class B32.
struct EffectB32Piece {
    f32 angle;   // on its orbit; radians
    f32 radius;  // of its orbit
    Vec3 turns;  // of the piece about x, y and z; radians
    f32 height;  // above the anchor
    f32 size;
    f32 turn_speed;  // radians in a second, of all its angles; either way
};
static_assert(sizeof(EffectB32Piece) == 32);

inline constexpr Ptr<u32> effect_b32_node_type{0x353938};
inline constexpr Ptr<u32> effect_b32_users{0x35393C};

inline constexpr Ptr<char> swarm_piece_texture_name{0x20C414};

/// Gives the hundred pieces new random orbits, turns, heights and sizes.
inline constexpr Original<void(Ptr<EffectB32> effect)> effect_b32_scatter_pieces{0x00112B30};

/// Adds the 18 vertices of one pale green three-panel strip to the open batch.
inline constexpr Original<void(f32 size, f32 alpha)> effect_b32_emit_strip{0x00112C10};

/// Command 1 starts the swarm with new random pieces, command 2 lets it widen and fade; both at the given rate.
inline constexpr Original<void(Ptr<EffectB32> effect, EffectCommand command, f32 value)> effect_b32_command{0x00113350};

/// Runs the progress of the start or the stop and makes a stopped effect idle at its end.
inline constexpr Original<void(Ptr<EffectB32> effect)> effect_b32_update{0x001133C0};

/// Builds an idle B32 effect with its hundred pieces and returns it.
inline constexpr Original<Ptr<EffectB32>(Ptr<char> name, u32 node_type, u32 size)> effect_b32_construct{0x00113450};

/// Creates a B32 effect, a swarm of small pieces that circle a place.
inline constexpr Original<Ptr<EffectB32>(Ptr<char> name)> effect_b32_create{0x001134E0};

/// Draw callback: queues the effect, or when called back moves the pieces and draws each of them twice.
inline constexpr Original<void(Ptr<EffectB32> effect, const Mat4& matrix, bool draw_now)> effect_b32_draw{0x00113500};

}  // namespace title
