// Lets ten small winged motes flutter in a box around another effect.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Effect of class A05. Lets ten small winged motes flutter in a box around another effect.
struct EffectA05 : EffectObject {
    EffectMaterial material;
    s32 mote_count;            // 10
    Ptr<EffectA05Mote> motes;  // owned
    s32 has_last_position;
    Vec3 last_position;       // its own place when the motes moved last
    Vec3 box_half_extents;    // of the box in which the motes fly
    f32 mote_size;            // length of a wing
    f32 opacity;              // 0 to 1
    s32 update_is_requested;  // the next draw moves the motes
};
static_assert(sizeof(EffectA05) == 384);

/// Winged mote of class A05.
struct EffectA05Mote {
    Vec3 heading;    // smoothed; added to the position in each update
    Vec3 direction;  // of its present leg; unit length
    f32 leg_length;
    f32 leg_travelled;
    Vec3 position;   // from the centre of the box
    f32 wing_phase;  // 0 to 1
};
static_assert(sizeof(EffectA05Mote) == 48);

inline constexpr Ptr<u32> effect_a05_node_type{0x3515C8};
inline constexpr Ptr<u32> effect_a05_users{0x3515CC};

inline constexpr Ptr<char> mote_texture_name{0x20C018};

/// Destroy callback: frees the motes and the material.
inline constexpr Original<void(Ptr<EffectA05> effect)> effect_a05_destroy{0x000F70A0};

/// Asks the next draw to move the motes on.
inline constexpr Original<void(Ptr<EffectA05> effect)> effect_a05_request_update{0x000F70D0};

/// Draw callback: queues the effect, or when called back moves the motes if asked to and draws their beating wings.
inline constexpr Original<void(Ptr<EffectA05> effect, const Mat4& matrix, bool draw_now)> effect_a05_draw{0x000F70E0};

/// Places all motes anew at random points of the box with new courses.
inline constexpr Original<void(Ptr<EffectA05> effect)> effect_a05_scatter_motes{0x000F8130};

/// Sets how strongly all motes show, from 0 to 1.
inline constexpr Original<void(Ptr<EffectA05> effect, f32 opacity)> effect_a05_set_opacity{0x000F8320};

/// Builds an effect with its material and ten scattered motes and returns it.
inline constexpr Original<Ptr<EffectA05>(Ptr<char> name)> effect_a05_construct{0x000F83B0};

/// Create routine of the effect name table: builds and returns an A05 effect.
inline constexpr Original<Ptr<EffectA05>(Ptr<char> name)> effect_a05_create{0x000F8460};

}  // namespace title
