// Throws ten tumbling brown boxes apart, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Effect of class B13. Throws ten tumbling brown boxes apart, once for each start.
struct EffectB13 : PhasedEffect {
    s32 anchor_is_wanted;     // the next draw takes the anchor
    Vec3 anchor;              // in the world, from where the boxes fly
    EffectMaterial material;  // without textures
    s32 box_count;            // 10
    Ptr<EffectB13Box> boxes;  // owned
    u8 unknown_404[12];
};
static_assert(sizeof(EffectB13) == 416);

/// Tumbling box of class B13, drawn on both sides of the anchor.
struct EffectB13Box {
    f32 angle;        // around the vertical line through the anchor; radians
    f32 distance;     // from that line
    f32 angle_speed;  // always 0
    Vec3 spin;        // radians about three axes
    f32 height;       // above the anchor
    f32 rise_speed;   // added to the height in each frame drawn
    f32 size;
    f32 distance_speed;  // in a second
};
static_assert(sizeof(EffectB13Box) == 40);

inline constexpr Ptr<u32> effect_b13_node_type{0x353730};
inline constexpr Ptr<u32> effect_b13_users{0x353734};

/// Gives all boxes new random places, speeds, turns and sizes.
inline constexpr Original<void(Ptr<EffectB13> effect)> effect_b13_scatter_boxes{0x00105220};

/// Adds the 36 vertices of one dark brown box to the open batch.
inline constexpr Original<void(f32 size, f32 alpha)> effect_b13_emit_box{0x00105300};

/// Command 1 starts a new burst of boxes at the given rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB13> effect, EffectCommand command, f32 value)> effect_b13_command{0x001060C0};

/// Builds an idle B13 effect with its ten boxes and returns it.
inline constexpr Original<Ptr<EffectB13>(Ptr<char> name, u32 node_type, u32 size)> effect_b13_construct{0x00106100};

/// Creates a B13 effect, a one-time burst of tumbling boxes.
inline constexpr Original<Ptr<EffectB13>(Ptr<char> name)> effect_b13_create{0x00106190};

/// Destroy callback: frees the array at +400 and the material at +300; B24, B32, B47 and B48 use it too.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b13_destroy{0x001061B0};

/// Draw callback: queues the effect, or when called back moves the boxes and draws each of them twice.
inline constexpr Original<void(Ptr<EffectB13> effect, const Mat4& matrix, bool draw_now)> effect_b13_draw{0x001061E0};

/// Registers effect class B13 on first use and counts the use.
inline constexpr Original<void()> effect_b13_register{0x001064E0};

/// Drops a use of effect class B13 and frees its node type with the last one.
inline constexpr Original<void()> effect_b13_unregister{0x00106530};

}  // namespace title
