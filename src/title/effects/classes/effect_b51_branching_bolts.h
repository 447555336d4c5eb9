// Lets branching bolts reach for a character, with a glow at both ends and a light.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Effect of class B51. Lets branching bolts reach for a character, with a glow at both ends and a light.
struct EffectB51 : MaterialEffect {
    Ptr<EffectLight> light;    // hangs on the effect; owned
    s32 bolt_count;            // 25
    Ptr<EffectB51Bolt> bolts;  // owned
    f32 shortest_segment;      // length at intensity 1
    f32 longest_segment;       // length at intensity 1
    EffectSprite glow;         // at its place
    EffectSprite target_glow;  // at the target of the bolts
    u8 unknown_632[8];
};
static_assert(sizeof(EffectB51) == 640);

/// Piece of such a bolt.
struct EffectB51Segment {
    Vec3 begin;  // from the origin of the bolt
    Vec3 end;
    Ptr<EffectB51Segment> next;    // null: none
    Ptr<EffectB51Segment> branch;  // null: none
    s32 is_used;
};
static_assert(sizeof(EffectB51Segment) == 36);

/// Branching bolt of class B51.
struct EffectB51Bolt {
    s32 is_live;
    Vec3 origin;                    // in the world
    EffectB51Segment segments[10];  // the first one begins the tree
    Vec3 sides[10];                 // of the segments: level, across them
    f32 timer;                      // below 0 the bolt is renewed
    f32 intensity;                  // factor of the segment lengths
};
static_assert(sizeof(EffectB51Bolt) == 504);

inline constexpr Ptr<u32> effect_b51_node_type{0x3544D0};
inline constexpr Ptr<Vec3> effect_b51_aim{0x3544D4};  // from the effect to the target of the bolt that is being made
inline constexpr Ptr<u32> effect_b51_users{0x3544E0};

/// Object towards which the bolts go when the opponent is no target.
inline constexpr Ptr<char> second_bolt_target_name{0x20C61C};

/// Gives a segment its random direction and end, then grows its branch and the rest of the bolt while free segments
/// last.
inline constexpr Original<void(Ptr<EffectB51Bolt> bolt, Ptr<EffectB51Segment> segment, f32 yaw, f32 pitch, u32 depth,
                               f32 shortest, f32 longest, bool aimed)>
    effect_b51_bolt_grow{0x0011E3F0};

/// Makes a bolt anew as a tree of at most ten segments, towards the target or free.
inline constexpr Original<void(bool has_target, Ptr<EffectB51Bolt> bolt, Ptr<EffectB51> effect, f32 yaw, f32 pitch,
                               f32 distance),
                          Registers<EAX, ESI>>
    effect_b51_bolt_generate{0x0011E690};

/// Draws the segments of a bolt as crossed bluish ribbons.
inline constexpr Original<void(Ptr<EffectB51Bolt> bolt)> effect_b51_bolt_draw{0x0011E8B0};

/// Command 1 starts the bolts and lights the rooms at the given rate; commands 2 to 4 stop a running effect.
inline constexpr Original<void(Ptr<EffectB51> effect, EffectCommand command, f32 value)> effect_b51_command{0x0011EDE0};

/// Switches the light by the visibility of the effect, runs the fade, and makes a stopped effect idle once no bolt is
/// left.
inline constexpr Original<void(Ptr<EffectB51> effect)> effect_b51_update{0x0011EE70};

/// Builds an idle B51 effect with 25 empty bolts, two glows and a light that hangs on it, and returns it.
inline constexpr Original<Ptr<EffectB51>(Ptr<char> name, u32 node_type, u32 size)> effect_b51_construct{0x0011EF80};

/// Creates a B51 effect, branching bolts that reach for a named target, with glows and a light.
inline constexpr Original<Ptr<EffectB51>(Ptr<char> name)> effect_b51_create{0x0011F160};

/// Destroy callback: frees the bolts and the materials and destroys the light.
inline constexpr Original<void(Ptr<EffectB51> effect)> effect_b51_destroy{0x0011F180};

/// Draw callback: queues the effect, or when called back finds the target, renews and draws the bolts, draws the glows
/// and sets the light.
inline constexpr Original<void(Ptr<EffectB51> effect, const Mat4& matrix, bool draw_now)> effect_b51_draw{0x0011F1E0};

}  // namespace title
