// The particles are all there is to it: the effect itself draws nothing.
#include "title/effects/scenery/particle_fountain.h"

#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_class_registry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/particles/particle_definition.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/maths/random_numbers.h"
#include "title/scene/typed_object.h"
#include "title/system/heap.h"

namespace title {

// Runs a particle emitter on behalf of an effect that owns the particle records. Registering the
// class also registers the particle definition, whose build routine supplies the start values and
// parameters of the particles. Registration has to come before construction, because the emitter
// is spawned by the name of that definition. The effect then lends its records to the emitter, and
// destruction ends the emitter before it frees them.
constexpr Ptr<u32> particle_fountain_users{0x35154C};

static const EffectClass& fountain_class() {
    // The same static record serves registering and unregistering; the lambda in it adds the
    // particle definition under the name that the emitter asks for.
    static const EffectClass effect_class{
        particle_fountain_node_type, particle_fountain_users, nullptr, particle_fountain_destroy, no_base, [] {
            particle_def_register(fountain_name, particle_fountain_build);
        }};
    return effect_class;
}

GUEST_FUNCTION(sub_000F61F0, particle_fountain_register);
void particle_fountain_register() {
    effect_class_register(fountain_class());
}

GUEST_FUNCTION(sub_000F6240, particle_fountain_unregister);
void particle_fountain_unregister() {
    // The count must be tested before the class gives up its use below: 1 here means that this is
    // the last use, and only then may the definition go.
    if (*particle_fountain_users == 1) {
        particle_def_unregister(fountain_name);
    }
    effect_class_unregister(fountain_class());
}

GUEST_FUNCTION(sub_000F60F0, particle_fountain_construct);
Ptr<ParticleFountain> particle_fountain_construct(Ptr<char> name) {
    constexpr s32 particle_count = 100;
    const auto effect = effect_create<ParticleFountain>(name, particle_fountain_node_type);
    if (!effect) {
        return nullptr;
    }
    effect_material_init(effect->material, puff_texture_name, BlendMode::blend,
                         MaterialFlag::usual | MaterialFlag::one_sided);
    // The records must exist before the emitter is spawned, since it receives the pointer to them.
    effect->particle_count = effect_records_create(effect->particles, particle_count);
    effect->sprite_list = buffer_record_create(particle_count);
    effect->emitter = particle_emitter_spawn(fountain_name, particle_count, effect, effect->particles);
    // Without an emitter the effect is still valid and is returned, but no particles are started.
    if (effect->emitter) {
        particle_emitter_start(effect->emitter);
    }
    return effect;
}

GUEST_FUNCTION(sub_000F6190, particle_fountain_create);
Ptr<ParticleFountain> particle_fountain_create(Ptr<char> name) {
    return particle_fountain_construct(name);
}

// The emitter borrows the particles, so it has to go before they are freed. The effect leaves its
// list last, after its fields have been read.
GUEST_FUNCTION(sub_000F61B0, particle_fountain_destroy);
void particle_fountain_destroy(Ptr<ParticleFountain> effect) {
    if (effect->emitter) {
        typed_object_destroy(effect->emitter);
    }
    heap_free(effect->particles);
    buffer_record_destroy(effect->sprite_list);
    effect_material_release(effect->material);
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_000F5F30, particle_fountain_build);
void particle_fountain_build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    constexpr u32 way_count = 5;
    constexpr Number spread{0x1FAC6C, 10}, slant{0x1FABE4, 0.2}, faint{0x1FAC38, 0.1};
    // Values centred on zero: a draw of 0.75 with a range of 10 gives 2.5, and a draw of 0.25
    // gives -2.5.
    const auto random = [](Ptr<const f32> range) { return static_cast<f32>((random_f32() - 0.5) * *range); };
    // Room for five offsets and five directions, but one colour, one size and one texture
    // rectangle. If this fails, the slot holds null and the parameters are still set.
    const Ptr<ParticleShapeBlock> shape = *shape_slot = particle_shape_block_create(way_count, way_count, 1, 1, 1);
    if (shape) {
        for (Vec3& offset : items(shape->offsets, way_count)) {
            offset.x = random(spread);
            offset.y = random(spread);
            offset.z = random(spread);
        }
        for (Vec3& direction : items(shape->velocities, way_count)) {
            direction.x = random(slant);
            direction.y = random(slant);
            // With z at 1 and small random x and y, the five directions form a narrow cone around
            // the z axis; normalising leaves the speed to the range set below.
            direction.z = 1;
            normalise(direction);
        }
        *shape->colours = {1, 1, 1, faint};
        *shape->sizes = {faint, faint};
        *shape->rectangles = {0, 0, 1, 1};
    }
    particle_params_clear_slots(params);
    particle_params_set_spin(params, 0);
    particle_params_set_parameter_1(params, 0);
    particle_params_set_speed_range(params, 5, 10);
    // Alpha starts at 0.1 and loses 0.1 per unit of time, so a particle has faded out after one
    // unit; by then its size has grown from 0.1 to 2.1.
    particle_params_set_colour_rates(params, 0, 0, 0, -0.1f);
    particle_params_set_size_rates(params, 2, 2);
    particle_params_set_emission_rate(params, 12);
    particle_params_set_acceleration(params, 0, 0, 1, 0);
}

}  // namespace title
