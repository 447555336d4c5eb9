// The bursts are made with the level, so that none has to be made when something hits.
#include "title/effects/particles/particle_burst.h"

#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_material.h"
#include "title/effects/particles/particle_controls.h"
#include "title/effects/particles/particle_definition.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/particles/particle_panel.h"
#include "title/effects/rings/yellow_spark_ring.h"
#include "title/maths/random_numbers.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/typed_object.h"
#include "title/spells/bolt_burst.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Five bursts in guest memory are reused in turn. particle_burst_init registers their kind and
// makes stopped panels; particle_burst_request only notes place and colours in the slot with the
// lowest stamp and arms it; particle_burst_update colours, moves and fires the armed ones once the
// view has a room. Firing sets a trigger that particle_control_fire, the kind's update handler,
// turns into a brief emission. A use count decides when all of this is made and destroyed.
static std::span<ParticleBurst> all_bursts() {
    return particle_bursts;
}

// ---- What kinds of bursts share ----

void burst_kind_register(Ptr<char> kind, AnyCallback build) {
    // Registration comes first: the handler setters look the kind up by name and do nothing when
    // it is unknown.
    particle_def_register(kind, build);
    particle_def_set_spawn_handler(kind, particle_burst_start_emitter);
    particle_def_set_release_handler(kind, particle_control_release);
    particle_def_set_update_handler(kind, particle_control_fire);
    particle_def_set_control_setter(kind, particle_control_set);
    particle_def_set_control_getter(kind, particle_control_get);
}

// Puts the new block into the shape slot even when it is null, in which case the parameters stay
// untouched. The sizes are read through their pointers once, here, so later changes to them do not
// reach a kind that is already built.
void burst_kind_fill(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params,
                     const Ptr<const f32> (&sizes)[4], f32 size_rate) {
    constexpr u32 way_count = 50, colour_count = 4, size_count = 4;
    constexpr Number rise_spread{0x1FABE4, 0.2}, disc_radius{0x1FC8B0, 40}, disc_depth{0x1FAC6C, 10},
        outward_speed{0x1FB5FC, 0.3};
    const Ptr<ParticleShapeBlock> shape =
        particle_shape_block_create(way_count, way_count, colour_count, size_count, 1);
    *shape_slot = shape;
    if (!shape) {
        return;
    }
    const auto side = [] { return 2 * random_f32() - 1; };
    for (u32 i = 0; i < way_count; ++i) {
        // With y at 0 the direction lies flat and has length 1, so after scaling each particle has
        // the same sideways speed, and only its rise differs: with a spread of 0.2, random numbers
        // from 0 to 1 give 0.5 to 0.7.
        const Vec3 outwards = normalised(Vec3{side(), 0, side()});
        const f64 rise = random_f32() * rise_spread + 0.5;
        shape->velocities[i] = {outwards.x * outward_speed, rise, outwards.z * outward_speed};
        // x and z draw separate random numbers, so a particle need not start on the line along
        // which it flies. With a radius of 40 it starts at most 40 from the axis, and all start at
        // the same depth below the centre.
        shape->offsets[i] = {outwards.x * random_f32() * disc_radius, -disc_depth,
                             outwards.z * random_f32() * disc_radius};
    }

    constexpr Number warmth{0x1FAC2C, 0.8}, warmth_spread{0x1FABE4, 0.2}, blue{0x201130, 0.9},
        blue_spread{0x1FAC38, 0.1};
    // Red and green fall between 0.8 and 1 and blue between 0.9 and 1 with the listed values. For
    // the bursts of this file set_colours replaces these three channels before each firing, and
    // only the alpha of 1 lasts.
    for (Vec4& colour : items(shape->colours, colour_count)) {
        const auto warm = [&] { return random_f32() * warmth_spread + warmth; };
        colour = {warm(), warm(), random_f32() * blue_spread + blue, 1};
    }
    for (u32 i = 0; i < size_count; ++i) {
        const f32 size = static_cast<f32>(*sizes[i]);
        shape->sizes[i] = {size, size};
    }
    *shape->rectangles = {0, 0, 1, 1};

    constexpr f32 gravity = -900;
    // Must precede particle_params_set_acceleration, since it resets the kind of every behaviour
    // slot, slot 0 with the gravity included.
    particle_params_clear_slots(params);
    particle_params_set_parameter_1(params, 0);
    particle_params_set_spin(params, 0);
    particle_params_set_speed_range(params, 200, 500);
    particle_params_set_colour_rates(params, 0, 0, 0, 0);
    particle_params_set_size_rates(params, size_rate, size_rate);
    particle_params_set_acceleration(params, 0, 0, gravity, 0);
}

Ptr<MeshPanelNode> burst_panel_create(Ptr<char> kind, Ptr<char> texture, Ptr<ParticleEmitter>& emitter) {
    const Ptr<MeshPanelNode> panel =
        particle_panel_create(Text{0x20A924, "burst"}, kind, texture, burst_particle_count, true);
    emitter = particle_panel_emitter(panel);
    if (emitter) {
        // Keeps the emitter idle until burst_panel_fire starts it again.
        particle_emitter_stop(emitter);
    }
    return panel;
}

void burst_panel_fire(Ptr<MeshPanelNode> panel, Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> parent,
                      const Vec3& position) {
    // The panel may still hang where it last went off, perhaps in another room, so it leaves that
    // parent before it joins the new one.
    if (const Ptr<ParentLink> link = panel->parent_link()) {
        scene_frame_unlink(link->frame, panel);
    }
    scene_frame_attach(parent, panel, SceneLink::is_visitor);
    Mat4 place = identity;
    place.translation() = position;
    scene_frame_place(panel, place);
    scene_frame_skip_blend(panel);

    // The particles still hold what the previous burst left in them; a half width of 0 keeps those
    // remains from showing at the new place.
    for (Particle& particle : items(emitter->particles, emitter->particle_count)) {
        particle.half_width = 0;
    }
    particle_emitter_start(emitter);
    // There is no control record if its allocation failed in particle_burst_start_emitter; the
    // emitter then runs but its rate stays 0.
    if (const Ptr<ParticleTrigger> control{emitter->control}) {
        control->trigger = 1;
    }
}

// ---- Bursts for everybody ----

GUEST_FUNCTION(sub_000EEC70, particle_burst_build);
void particle_burst_build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    constexpr f32 size_rate = -35;
    constexpr Number first_burst_size{0x2060A0, 3.5};
    constexpr Number second_burst_size{0x20AF30, 5};  // one of four sizes of the particles
    constexpr Number fourth_burst_size{0x20A850, 8};  // one of four sizes of the particles
    burst_kind_fill(shape_slot, params, {first_burst_size, second_burst_size, spark_ring_radius, fourth_burst_size},
                    size_rate);
}

GUEST_FUNCTION(sub_000EEF10, particle_burst_start_emitter);
void particle_burst_start_emitter(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame>) {
    // At rate 0 the started emitter gives off nothing until particle_control_fire finds a trigger.
    particle_params_set_emission_rate(Ptr<ParticleParams>::of(emitter->params), 0);
    particle_emitter_start(emitter);
    // The emitter owns this record through a plain address, 0 when there is no memory;
    // particle_control_release frees it.
    emitter->control = heap_new<ParticleTrigger>().address;
}

constexpr Ptr<s32> particle_burst_users{0x34EDC8};  // the bursts exist while there are any

GUEST_FUNCTION(sub_000EEF50, particle_burst_init);
s32 particle_burst_init() {
    // Only the first user makes the kind and the panels; later calls just raise the count, and the
    // new count is returned.
    if (*particle_burst_users == 0) {
        burst_kind_register(particle_burst_definition_name, particle_burst_build);
        for (ParticleBurst& burst : all_bursts()) {
            burst.panel = burst_panel_create(particle_burst_definition_name, glow_texture_name, burst.emitter);
            burst.stamp = 1;
            burst.is_attached = burst.is_armed = false;
        }
        *particle_burst_stamp = 1;
    }
    return ++*particle_burst_users;
}

GUEST_FUNCTION(sub_000EF140, particle_burst_shutdown);
void particle_burst_shutdown() {
    // Each call has to match an earlier particle_burst_init. A surplus call would take the count
    // to -1, and the next init would then make nothing.
    if (--*particle_burst_users != 0) {
        return;
    }
    // The panels go before the kind is unregistered, because their emitters point to its
    // definition, which unregistering frees. The null pointers make particle_burst_update skip
    // these slots.
    for (ParticleBurst& burst : all_bursts()) {
        particle_panel_destroy(burst.panel);
        burst.panel = nullptr;
        burst.emitter = nullptr;
    }
    particle_def_unregister(particle_burst_definition_name);
}

GUEST_FUNCTION(sub_000EF190, particle_burst_request);
// Copies its arguments, so they need not outlive the call, and fires nothing itself. A slot that
// is still armed can be taken as well, and its earlier request is then lost.
void particle_burst_request(const Vec3& position, const Vec4& start_colour, const Vec4& end_colour) {
    ParticleBurst* oldest = &all_bursts().front();
    for (ParticleBurst& burst : all_bursts()) {
        if (burst.stamp <= oldest->stamp) {
            oldest = &burst;
        }
    }
    oldest->is_armed = true;
    oldest->position = position;
    oldest->first_colour = start_colour;
    oldest->last_colour = end_colour;
    oldest->stamp = (*particle_burst_stamp)++;
}

/// All bursts take their colours from their kind, which is why each sets them anew.
static void set_colours(const ParticleBurst& burst) {
    const Ptr<ParticleShapeBlock> shape = burst.emitter->definition->shape;
    if (!shape) {
        return;
    }
    // The shares start at 0 and rise by one part of the count: four colours get 0, 0.25, 0.5 and
    // 0.75, so the first is exactly the start colour and the last stops short of the end colour.
    f32 share = 0;
    for (Vec4& colour : items(shape->colours, static_cast<u32>(shape->colour_count))) {
        colour.xyz() = interpolate(burst.first_colour.xyz(), burst.last_colour.xyz(), share);
        share += 1.0f / static_cast<f32>(shape->colour_count);
    }
}

GUEST_FUNCTION(sub_000EF270, particle_burst_update);
void particle_burst_update() {
    // Without a camera or a room for it, armed bursts stay armed and go off in a later update.
    const Ptr<RoomRecord> room = *view_camera ? room_find_by_frame(*view_camera) : nullptr;
    if (!room) {
        return;
    }
    for (ParticleBurst& burst : all_bursts()) {
        if (burst.is_armed && burst.panel && burst.emitter) {
            set_colours(burst);
            burst_panel_fire(burst.panel, burst.emitter, room->frame, burst.position);
            burst.is_attached = true;
            burst.is_armed = false;
        }
    }
}

}  // namespace title
