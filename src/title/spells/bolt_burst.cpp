// The bolts of the forty slots burst in their own colours.
#include "title/spells/bolt_burst.h"

#include "guest/substitute.h"
#include "title/effects/borrowed_effects.h"
#include "title/effects/particles/particle_burst.h"
#include "title/effects/particles/particle_definition.h"
#include "title/effects/particles/particle_panel.h"
#include "title/scene/scene_frame.h"

namespace title {

// Plays particle bursts from a shared pool of five emitters, which is built for the first user and
// destroyed with the last. Init registers the particle kind and then makes a panel and an emitter
// for each slot. Start hands a new burst to the slot with the lowest number and stamps that slot
// with the next number, so the pool is reused without waiting for a burst to finish.
constexpr Array<BoltBurstSlot, 5> bolt_bursts{held<0x348D98>};

static std::span<BoltBurstSlot> all_bursts() {
    return bolt_bursts;
}

/// The game's own start values differ a little.
static void build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    constexpr f32 size_rate = -270;
    constexpr Ptr<const f32> sizes[]{Number{0x1FAC54, 60}, Number{0x1FABB8, 100}, Number{0x201308, 130},
                                     Number{0x1FB604, 180}};
    burst_kind_fill(shape_slot, params, sizes, size_rate);
}
GUEST_SUBSTITUTE(sub_000E70E0, build);

constexpr Ptr<u32> bolt_burst_users{0x348DE8};
constexpr Text bolt_burst_particle_name{0x20A940, "burst"};  // of the kind of particles
constexpr Ptr<u32> next_bolt_burst{0x348DEC};                // number of the next burst

GUEST_FUNCTION(sub_000E73E0, bolt_burst_init);
void bolt_burst_init() {
    if ((*bolt_burst_users)++ > 0) {
        return;
    }
    // The kind is registered first because the panels below are created by its name.
    burst_kind_register(bolt_burst_particle_name, bolt_burst_build);
    for (BoltBurstSlot& burst : all_bursts()) {
        burst.panel = burst_panel_create(bolt_burst_particle_name, burst_texture_name, burst.emitter);
        burst.last_use = 1;
        burst.is_attached = 0;
    }
    *next_bolt_burst = 1;
}

GUEST_FUNCTION(sub_000E75E0, bolt_burst_shutdown);
void bolt_burst_shutdown() {
    if (--*bolt_burst_users != 0) {
        return;
    }
    // Panels go before the kind they were created from, the reverse of init. Clearing the pointers
    // makes bolt_burst_start skip these slots.
    for (BoltBurstSlot& burst : all_bursts()) {
        particle_panel_destroy(burst.panel);
        burst.panel = nullptr;
        burst.emitter = nullptr;
    }
    particle_def_unregister(bolt_burst_particle_name);
}

GUEST_FUNCTION(sub_000E7630, bolt_burst_start);
void bolt_burst_start(const Vec3& position) {
    BoltBurstSlot* oldest = &all_bursts().front();
    for (BoltBurstSlot& burst : all_bursts()) {
        // A tie goes to the later slot: after init all five hold 1, so the first burst takes the
        // fifth.
        if (burst.last_use <= oldest->last_use) {
            oldest = &burst;
        }
    }
    const Ptr<SceneFrame> parent = hero_surroundings();
    // Without surroundings, a panel or an emitter nothing plays, and no number is used up.
    if (parent && oldest->panel && oldest->emitter) {
        burst_panel_fire(oldest->panel, oldest->emitter, parent, position);
        oldest->is_attached = 1;
        oldest->last_use = (*next_bolt_burst)++;
    }
}

}  // namespace title
