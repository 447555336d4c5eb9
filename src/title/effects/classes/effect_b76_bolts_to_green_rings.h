// Draws branching bolts from a glow towards every running ring effect of class B38.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Piece of such a bolt.
struct B76Segment {
    Vec3 begin;  // from the origin of the bolt
    Vec3 end;
    Ptr<B76Segment> next;    // null: none
    Ptr<B76Segment> branch;  // null: none
    s32 is_used;
};
static_assert(sizeof(B76Segment) == 36);

/// Branching bolt of class B76.
struct B76Bolt {
    s32 is_live;
    Vec3 origin;              // in the world
    B76Segment segments[10];  // the first one begins the tree
    Vec3 sides[10];           // of the segments: across them, in their plane with the vertical
    f32 timer;                // below 0 the bolt is renewed
    f32 intensity;            // factor of the segment lengths
    Ptr<EffectB38> target;    // whose fade colours the bolt
};
static_assert(sizeof(B76Bolt) == 508);

/// Effect of class B76. Draws branching bolts from a glow towards every running ring effect of class B38.
struct EffectB76 : MaterialEffect {
    Ptr<EffectLight> light;  // owned
    s32 bolt_count;          // 25
    Ptr<B76Bolt> bolts;      // owned
    f32 shortest_segment;    // length at intensity 1
    f32 longest_segment;     // length at intensity 1
    EffectSprite glow;       // at its place
    u8 unknown_516[12];
};
static_assert(sizeof(EffectB76) == 528);

inline constexpr Ptr<Vec3> bolt_aim{0x3548E4};  // from the effect to the target of the bolt that is being made
inline constexpr Ptr<u32> effect_b76_node_type{0x3548F0};
inline constexpr Ptr<u32> effect_b76_users{0x3548F4};

inline constexpr Ptr<const f32> free_bolt_jitter{0x20C1AC};    // range of the random turn of a free segment; radians
inline constexpr Ptr<const f32> effect_light_reach{0x20C1D4};  // of the lights of many effect classes at full strength

/// Gives a segment its random direction and end, then grows its branch and the rest of the chain.
inline constexpr Original<void(Ptr<B76Bolt> bolt, Ptr<B76Segment> segment, f32 yaw, f32 pitch, u32 depth, f32 shortest,
                               f32 longest, bool aimed)>
    effect_b76_bolt_grow{0x0012F460};

/// Makes a bolt anew as a tree of at most ten segments, towards its target or free.
inline constexpr Original<void(bool has_target, Ptr<B76Bolt> bolt, Ptr<EffectB76> effect, f32 yaw, f32 pitch,
                               f32 distance),
                          Registers<EAX, ESI>>
    effect_b76_bolt_generate{0x0012F700};

/// Draws the segments of a bolt as crossed ribbons, as bright as its target effect.
inline constexpr Original<void(Ptr<B76Bolt> bolt)> effect_b76_bolt_draw{0x0012F920};

/// Update callback: switches the light off while the effect is off or hidden.
inline constexpr Original<void(Ptr<EffectB76> effect)> effect_b76_update{0x0012FEF0};

/// Builds an effect with 25 bolts, a glow and a light and returns it.
inline constexpr Original<Ptr<EffectB76>(Ptr<char> name, u32 node_type, u32 size)> effect_b76_construct{0x0012FF30};

/// Create routine of the effect name table: builds and returns a B76 effect.
inline constexpr Original<Ptr<EffectB76>(Ptr<char> name)> effect_b76_create{0x00130100};

/// Destroy callback: frees the bolts, the materials and the light.
inline constexpr Original<void(Ptr<EffectB76> effect)> effect_b76_destroy{0x00130120};

/// Draw callback: queues the effect, or when called back renews and draws the bolts towards the running B38 effects,
/// with glow and light.
inline constexpr Original<void(Ptr<EffectB76> effect, const Mat4& matrix, bool draw_now)> effect_b76_draw{0x00130170};

}  // namespace title
