// The more an emitter moves, the more particles it leaves behind. In which numbers, only the game knows; other titles
// get those below.
#include "title/effects/particles/spread_particles.h"

#include "guest/substitute.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_list.h"
#include "title/effects/element_array_node.h"
#include "title/effects/particles/particle_controls.h"
#include "title/effects/particles/particle_definition.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/scene/scene_frame.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Runs a kind of particles whose emission follows the distance its emitter travels. Registration
// ties the handlers to the kind's name; the build routine then fills the start values shared
// through the definition, and spread_particle_start gives each emitter a SpreadControl. On every
// update follow_emitter compares the emitter's place with the one kept there, sets the rate from
// the difference and stores the new place for the next call.
constexpr f32 particles_for_each_unit = 1.0f / 30;  // of its way

/// What each emitter keeps for itself.
struct SpreadControl {
    u32 value;
    Vec3 last_place;
};
static_assert(sizeof(SpreadControl) == 16);

void fill_parameters(Ptr<Ptr<ParticleShapeBlock>> shape, Ptr<ParticleParams> params) {
    constexpr u32 direction_count = 16;
    constexpr f32 full_turn = 6.2831853f;
    *shape = particle_shape_block_create(0, direction_count, 1, 1, 1);
    if (!*shape) {
        return;
    }
    for (u32 i = 0; i < direction_count; ++i) {
        // Spreads the ways evenly round a circle in the first and third components, with a random
        // second one. For i = 4 the angle is a quarter turn, about 1.571, which gives roughly {1,
        // random, 0}.
        const f32 angle = full_turn * static_cast<f32>(i) / direction_count;
        (*shape)->velocities[i] = {static_cast<f32>(math_sine(angle)), random_f32(),
                                   static_cast<f32>(math_cosine(angle))};
    }
    *(*shape)->colours = {1, 1, 1, 1};
    *(*shape)->sizes = {1, 1};
    *(*shape)->rectangles = {0, 0, 1, 1};
    particle_params_clear_slots(params);
    particle_params_set_speed_range(params, 5, 10);
    particle_params_set_colour_rates(params, 0, 0, 0, -1);
    particle_params_set_size_rates(params, 0, 0);
    // Only a start value: follow_emitter replaces it at each update of an emitter that has a
    // control record.
    particle_params_set_emission_rate(params, particles_for_each_unit);
}

/// Called 60 times a second.
void follow_emitter(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame>, const Mat4& world) {
    constexpr f32 calls_in_second = 60;
    if (const Ptr<SpreadControl> control{emitter->control}) {
        // A zero vector stands for no place yet. The first call then gives a rate of 0, not a
        // burst for the distance from the origin.
        const bool has_place = length_squared(control->last_place) != 0;  // not before the first call
        const f32 way = has_place ? static_cast<f32>(distance(control->last_place, world.translation())) : 0;
        // Distance per call times 60 is distance per second. Moving 2 units in a call is 120 a
        // second, hence 4 particles a second; an emitter at rest emits none.
        particle_params_set_emission_rate(Ptr<ParticleParams>::of(emitter->params),
                                          particles_for_each_unit * way * calls_in_second);
        control->last_place = world.translation();
    }
    // So that no two clouds are alike, one of the ways is drawn anew in each frame.
    if (const Ptr<ParticleShapeBlock> shape = emitter->definition->shape) {
        // The block belongs to the definition, so the new way affects all emitters that share it.
        // The remainder needs at least one velocity; with 16 it picks an index from 0 to 15.
        shape->velocities[random_u32() % static_cast<u32>(shape->velocity_count)] = {2 * random_f32() - 1, random_f32(),
                                                                                     2 * random_f32() - 1};
    }
}

}  // namespace

GUEST_SUBSTITUTE(sub_0013F1A0, fill_parameters);
GUEST_SUBSTITUTE(sub_0013F3F0, follow_emitter);

GUEST_FUNCTION(sub_0013F4E0, spread_particles_create);
void spread_particles_create() {
    particle_def_register(spread_particle_name, spread_particle_build);
    particle_def_set_spawn_handler(spread_particle_name, spread_particle_start);
    particle_def_set_release_handler(spread_particle_name, particle_control_release);
    particle_def_set_update_handler(spread_particle_name, spread_particle_update);
    particle_def_set_control_setter(spread_particle_name, particle_control_set);
    particle_def_set_control_getter(spread_particle_name, particle_control_get);
}

GUEST_FUNCTION(sub_0013F540, spread_particles_release);
void spread_particles_release() {
    particle_def_unregister(spread_particle_name);
}

GUEST_FUNCTION(sub_0013F3A0, spread_particle_start);
void spread_particle_start(Ptr<ParticleEmitter> emitter, Ptr<ElementArrayNode> owner) {
    particle_emitter_start(emitter);
    // Kept as a plain address, which follow_emitter turns back into a pointer and tests before
    // use.
    emitter->control = heap_new<SpreadControl>().address;
    owner->draw_flags &= ~u32{SpriteFlag::turned};
}

}  // namespace title
