// Lets ten small winged motes flutter in a box around another effect.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

struct WingedMotes : EffectObject {
    EffectMaterial material;
    s32 mote_count;         // 10
    Ptr<WingedMote> motes;  // owned
    s32 has_last_position;
    Vec3 last_position;       // its own place when the motes moved last
    Vec3 box_half_extents;    // of the box in which the motes fly
    f32 mote_size;            // length of a wing
    f32 opacity;              // 0 to 1
    s32 update_is_requested;  // the next draw moves the motes
};
static_assert(sizeof(WingedMotes) == 384);

struct WingedMote {
    Vec3 heading;    // smoothed; added to the position in each update
    Vec3 direction;  // of its present leg; unit length
    f32 leg_length;
    f32 leg_travelled;
    Vec3 position;   // from the centre of the box
    f32 wing_phase;  // 0 to 1
};
static_assert(sizeof(WingedMote) == 48);

/// Destroy callback: frees the motes and the material.
void winged_motes_destroy(Ptr<WingedMotes> effect);

/// Asks the next draw to move the motes on.
void winged_motes_request_update(Ptr<WingedMotes> effect);

/// Draw callback: queues the effect, or when called back moves the motes if asked to and draws their beating wings.
void winged_motes_draw(Ptr<WingedMotes> effect, const Mat4& matrix, bool draw_now);

/// Places all motes anew at random points of the box with new courses.
void winged_motes_scatter(Ptr<WingedMotes> effect);

/// Sets how strongly all motes show, from 0 to 1.
void winged_motes_set_opacity(Ptr<WingedMotes> effect, f32 opacity);

/// Builds an effect with its material and ten scattered motes and returns it.
Ptr<WingedMotes> winged_motes_construct(Ptr<char> name);

/// Create routine of the effect name table: builds and returns the effect.
Ptr<WingedMotes> winged_motes_create(Ptr<char> name);

inline constexpr Ptr<u32> winged_motes_node_type{0x3515C8};

}  // namespace title
