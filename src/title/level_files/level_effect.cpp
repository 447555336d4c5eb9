// Particles and animated sprites that stand where a level places them, each set in motion by the properties of its
// object.
#include "title/level_files/level_effect.h"

#include <algorithm>
#include <cstdio>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/behaviour_state.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/element_array_node.h"
#include "title/effects/particles/particle_definition.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/particles/trail_particles.h"
#include "title/level_files/level_object_creators.h"
#include "title/maths/scalar_math.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/animated_value.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/typed_object.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Builds an effect by copying a placed object, giving it a node to draw with and a handler that
// moves the node's elements, either a particle emitter or an animated value. The object's
// properties choose the handler and then override its settings. The node has to be in the object
// before the handler is attached, and the handler before it is configured. Creation ends by
// freeing the element buffer, with an exception for some particle kinds on panels, and the restart
// functions allocate it again and start the particles anew. Freeing and restarting find the
// emitter through the node, so object and node must name the same handler.
constexpr u32 draw_flags = SpriteFlag::turned | SpriteFlag::in_world;

/// The node that shows the effect. Panels hold their sprites in the same places as element arrays.
Ptr<ElementArrayNode> node_of(Ptr<LevelEffectObject> object) {
    return object->frame.as<ElementArrayNode>();
}

// Rounds down, so a count of 12.7 gives 12, and an object without the property gets 0 elements.
u32 element_count(Ptr<NamedObject> object) {
    return static_cast<u32>(math_floor_to_int(named_object_number(object, effect_count_property, 0)));
}

// Only an exact 2 selects particles; a missing kind reads as 0 and gives an animated value.
bool shows_particles(Ptr<NamedObject> object) {
    constexpr f32 particle_kind = 2;
    return named_object_number(object, effect_kind_property, 0) == particle_kind;
}

// Stores the handler in two places that must agree: configuring and releasing read it from the
// object, emitter_of reads it from the node. The object's frame must already be set.
void set_handler(Ptr<LevelEffectObject> object, Ptr<TypedObject> handler) {
    object->handler = handler;
    element_array_node_set_handler(node_of(object), handler);
}

// Creates the value with only its element count filled in and attaches it before configuring,
// because configuring works on the object's handler. The last call goes through address
// 0x000649F0, for which configure_value below is registered.
void show_animated_value(Ptr<LevelEffectObject> object, u32 count) {
    const GuestLocal<AnimatedValueSettings> settings;
    settings->element_count = count;
    set_handler(object, animated_value_create(settings.ptr()));
    level_effect_configure_value(object);
}

// The stride is the size of one element, a Particle or a Sprite. It also matters later, when
// restarting uses it to tell plain sprites from particles.
Ptr<MeshPanelNode> create_panel(Ptr<NamedObject> source, Ptr<char> name, u32 sprite_count, u32 stride) {
    const GuestLocal<ParticleNodeDesc> description;
    if (const Ptr<char> texture = named_object_text(source, Text{0x204BE4, "textures"})) {
        // The fixed format keeps a percent sign in a texture name from being read as a format, and
        // the size cuts a long name to fit with its final zero.
        std::snprintf(description->name, sizeof(description->name), "%s", texture.get());
    }
    // Ordinary transparency: with an alpha of 0.25, a quarter of the sprite's colour is added to
    // three quarters of what is already behind it.
    description->material = {
        .colours = MaterialBlock::texture_by_colour,
        .alphas = MaterialBlock::texture_by_colour,
        .clamping = {MaterialBlock::clamped, MaterialBlock::clamped, MaterialBlock::clamped, MaterialBlock::clamped},
        .source_blend = MaterialBlock::by_alpha,
        .destination_blend = MaterialBlock::by_rest_of_alpha,
    };
    description->sprite_count = sprite_count;
    description->stride = stride;
    description->draw_flags = draw_flags;
    return mesh_panel_create(name, description);
}

constexpr Text level_effect_node_name{0x204B9C, "effect"};  // of panels and element arrays

// Unlike create_panel, this takes no texture or material from the object; only the count, the
// stride and the flags are given.
Ptr<ElementArrayNode> create_elements(u32 count, u32 stride) {
    const GuestLocal<ElementArrayDefinition> definition({count, nullptr, stride, draw_flags});
    return element_array_node_create(level_effect_node_name, definition);
}

}  // namespace

// Works with three times the count in the properties: a count of 10 gives a panel of 30 sprites,
// and the emitter or animated value is told 30 too. Panel and handler must get the same number,
// since they share one buffer. Returns null when the object cannot be copied.
GUEST_FUNCTION(sub_00064C70, level_effect_create_panel);
Ptr<LevelEffectObject> level_effect_create_panel(Ptr<NamedObject> source, Ptr<NamedObject> parent) {
    const auto object = level_object_copy<LevelEffectObject>(source, NamedObject::level_effect);
    if (!object) {
        return nullptr;
    }
    const u32 count = 3 * element_count(object);
    if (shows_particles(object)) {
        const Ptr<MeshPanelNode> panel = create_panel(object, source->name, count, sizeof(Particle));
        object->frame = panel;
        const Ptr<char> kind = named_object_text(object, emitter_property);
        // An object without an emitter name, or with one of the two names that stand for none,
        // keeps its panel but has no emitter spawned for it.
        if (kind && !text_equals(kind, unspawned_emitter_1_name) &&
            !text_equals(kind, Text{0x204BA4, "no emitter 2"})) {
            const Ptr<ParticleEmitter> emitter =
                particle_emitter_spawn(kind, count, panel, panel->sprites.as<Particle>());
            // The result is attached even when it is null; only the steps that need a real emitter
            // are guarded.
            set_handler(object, emitter);
            if (emitter) {
                level_effect_configure_emitter(object);
                particle_emitter_set_control(emitter, parent.address);
            }
        }
    } else {
        object->frame = create_panel(object, level_effect_node_name, count, sizeof(Sprite));
        show_animated_value(object, count);
    }
    behaviour_state_set(object.as<ActorRecord>(), Behaviour::level_effect);
    // Comes last because it looks up the emitter through the node's handler to spare the kept
    // kinds, which go on with the buffer they have.
    level_effect_free_particles(object);
    return object;
}

// Differs from the panel variant in that the count is used as it stands, there is no parent to
// hand to the emitter, and the buffer is freed at the end whatever the particle kind.
GUEST_FUNCTION(sub_00064EE0, level_effect_create_elements);
Ptr<LevelEffectObject> level_effect_create_elements(Ptr<NamedObject> source) {
    const auto object = level_object_copy<LevelEffectObject>(source, NamedObject::level_effect);
    if (!object) {
        return nullptr;
    }
    const u32 count = element_count(object);
    if (shows_particles(object)) {
        const Ptr<ElementArrayNode> node = create_elements(count, sizeof(Particle));
        object->frame = node;
        // Elements may be taken from the node only if it really is an element array. Otherwise the
        // emitter is spawned with 0 particles and no buffer, so that count and pointer still
        // match.
        const bool has_elements = node && node->type == *element_array_node_type;
        if (const Ptr<char> kind = named_object_text(object, emitter_property)) {
            set_handler(object, particle_emitter_spawn(kind, has_elements ? count : 0, node,
                                                       has_elements ? node->elements.as<Particle>() : nullptr));
        }
        if (object->handler) {
            level_effect_configure_emitter(object);
        }
    } else {
        object->frame = create_elements(count, sizeof(Sprite));
        show_animated_value(object, count);
    }
    behaviour_state_set(object.as<ActorRecord>(), Behaviour::level_effect);
    // Even the kept kinds lose their buffer here, so only level_effect_restart_particles_always
    // gives it back to them; the other restart function passes them over.
    level_effect_free_particles_always(object);
    return object;
}

// Destroys the handler only. The node is left alone and the object's pointer is not cleared, so
// the handler must not be used through this object afterwards.
GUEST_FUNCTION(sub_000649D0, level_effect_release);
void level_effect_release(Ptr<LevelEffectObject> object) {
    if (object->handler) {
        typed_object_destroy(object->handler);
    }
}

// Its settings

namespace {

/// Reads one of the properties that each of the four behaviours has.
Ptr<f32> behaviour_property(Ptr<NamedObject> object, Ptr<char> format, u32 behaviour) {
    char name[64];
    // Numbering starts at 0, so "pull%d" becomes "pull0" for the first behaviour. The result is a
    // pointer so that a missing property can be told from one whose value is 0.
    std::snprintf(name, sizeof(name), format.get(), behaviour);
    return named_object_get_property(object, GuestText(name)).as<f32>();
}

// Without the pull property the behaviour is left untouched, even if px, py or pz is given. With
// it, each missing axis keeps its present value: if the acceleration is (0, 0, 2) and only py1 is
// given as -9, behaviour 1 gets (0, -9, 2).
void configure_behaviour(Ptr<NamedObject> object, Ptr<ParticleParams> params, u32 index) {
    constexpr Text pull_property_format{0x204C10, "pull%d"};  // its presence alone gives the emitter that behaviour
    if (!behaviour_property(object, pull_property_format, index)) {
        return;
    }
    const auto number = [&](Ptr<char> format, f32 otherwise) {
        const Ptr<f32> value = behaviour_property(object, format, index);
        return value ? *value : otherwise;
    };
    const Vec3 pull = params->behaviours[index].acceleration;
    particle_params_set_acceleration(params, index, number(Text{0x204C08, "px%d"}, pull.x),
                                     number(Text{0x204C00, "py%d"}, pull.y), number(Text{0x204BF8, "pz%d"}, pull.z));
}

}  // namespace

// Changes the emitter's own parameters in place, so what the object does not mention stays as the
// emitter had it. Does nothing without a handler. The handler's type is not tested, so call it
// only for effects that show particles.
GUEST_FUNCTION(sub_00065060, level_effect_configure_emitter);
void level_effect_configure_emitter(Ptr<LevelEffectObject> object) {
    const auto emitter = object->handler.as<ParticleEmitter>();
    if (!emitter) {
        return;
    }
    const auto params = Ptr<ParticleParams>::of(emitter->params);
    const auto number = [&](Ptr<char> property, f32 otherwise) {
        return named_object_number(object, property, otherwise);
    };
    // For setters of a single value, which are skipped when the property is missing. Setters that
    // take several values at once use number instead and are given the present value for each one
    // missing.
    const auto set = [&](Ptr<char> property, Ptr<ParticleParams> (*setter)(Ptr<ParticleParams>, f32)) {
        if (const auto value = named_object_get_property(object, property).as<f32>()) {
            setter(params, *value);
        }
    };
    set(Text{0x204C58, "number 1"}, particle_params_set_parameter_1);
    set(Text{0x204C4C, "spin"}, particle_params_set_spin);
    // The parameters hold the least speed and a range, while the setter takes least and greatest.
    // The greatest is worked out from the old least speed before that changes: with least 2 and
    // range 3, a "low speed" of 4 alone passes 4 and 5, so the upper end stays at 5.
    const f32 greatest_speed = number(greatest_speed_property, params->least_speed + params->speed_range);
    particle_params_set_speed_range(params, number(Text{0x204C34, "low speed"}, params->least_speed), greatest_speed);
    const f32(&colours)[4] = params->colour_rates;
    particle_params_set_colour_rates(params, number(red_rate_property, colours[0]),
                                     number(Text{0x204C2C, "dg"}, colours[1]), number(Text{0x204C28, "db"}, colours[2]),
                                     number(Text{0x204C24, "da"}, colours[3]));
    particle_params_set_size_rates(params, number(width_rate_property, params->size_rates[0]),
                                   number(Text{0x204C1C, "dh"}, params->size_rates[1]));
    set(Text{0x204C18, "n3"}, particle_params_set_parameter_3);
    for (u32 i = 0; i < std::size(params->behaviours); ++i) {
        configure_behaviour(object, params, i);
    }
    set(emission_rate_property, particle_params_set_emission_rate);
}

/// The settings follow one another in the order of their properties, and the first one says how long the animation is.
static void configure_value(Ptr<LevelEffectObject> object) {
    // Most properties fill one slot and default to 0, so only value9 has to state its own count
    // and default.
    struct Setting {
        Ptr<char> property;
        u32 count = 1;
        f32 otherwise = 0;
    };
    // The order decides the slot: value1 to value8 fill slots 0 to 7, value9 fills 8 to 19, and
    // value10 to value14 fill 20 to 24. Moving an entry or changing a count shifts everything
    // after it.
    constexpr Setting properties[] = {
        {Text{0x204B90, "value1"}},  {Text{0x204B84, "value2"}},  {Text{0x204B70, "value3"}},
        {Text{0x204B58, "value4"}},  {Text{0x204B48, "value5"}},  {Text{0x204B34, "value6"}},
        {Text{0x204B2C, "value7"}},  {Text{0x204B20, "value8"}},  {Text{0x204B14, "value9"}, 12, 1},
        {Text{0x204B0C, "value10"}}, {Text{0x204B04, "value11"}}, {Text{0x204AF8, "value12"}},
        {Text{0x204AF0, "value13"}}, {Text{0x204AE8, "value14"}},
    };
    constexpr f32 rate = 24;
    if (!object->handler) {
        return;
    }
    const GuestLocal<AnimatedValueSettings> settings;
    f32* value = settings->values;
    // The slot pointer moves on even when a property is missing, which keeps later values in
    // place. Without value9, its twelve slots all become 1; if it is present, it must hold twelve
    // floats, because all of them are read.
    for (const auto& [property, count, otherwise] : properties) {
        const auto numbers = named_object_get_property(object, property).as<f32>();
        for (u32 i = 0; i < count; ++i) {
            *value++ = numbers ? numbers[i] : otherwise;
        }
    }
    animated_value_configure(object->handler, settings.ptr());
    // A length of 0, which a missing value1 also gives, becomes last frame 1. Other lengths lose
    // their fraction, so 47.9 gives 47, and they must fit into 16 bits.
    const u16 last_frame = settings->values[0] == 0 ? u16{1} : static_cast<u16>(settings->values[0]);
    anim_play_current_start(object->handler, PlayMode::once, 0, last_frame, rate);
}
GUEST_SUBSTITUTE(sub_000649F0, configure_value);

// While its room sleeps, an effect has no particles.

namespace {

/// The emitter of an effect that shows particles, else null.
Ptr<ParticleEmitter> emitter_of(Ptr<LevelEffectObject> object) {
    const Ptr<ElementArrayNode> node = node_of(object);
    const Ptr<TypedObject> handler = node ? node->handler : nullptr;
    // The type test is needed because the same field holds an AnimatedValue for effects that show
    // sprites.
    return handler && handler->type == *particle_emitter_type ? handler.as<ParticleEmitter>() : nullptr;
}

/// Some kinds of particles go on while their room sleeps.
bool keeps_particles(Ptr<LevelEffectObject> object) {
    const Ptr<ParticleEmitter> emitter = emitter_of(object);
    // The name compared is that of the emitter's definition, not the object's property. Effects
    // without an emitter are never kept, so animated sprites are always freed and renewed.
    return emitter && std::ranges::any_of(std::initializer_list{kept_particle_1_name, trail_particle_name,
                                                                Text{0x204ACC, "kept 3"}, Text{0x204AC4, "kept 4"}},
                                          [&](Ptr<char> name) { return text_equals(emitter->definition->name, name); });
}

}  // namespace

GUEST_FUNCTION(sub_00064790, level_effect_free_particles);
void level_effect_free_particles(Ptr<LevelEffectObject> object) {
    if (!keeps_particles(object)) {
        level_effect_free_particles_always(object);
    }
}

// Serves both kinds of node, since they keep their elements in the same place. An object without a
// node is passed over.
GUEST_FUNCTION(sub_00064930, level_effect_free_particles_always);
void level_effect_free_particles_always(Ptr<LevelEffectObject> object) {
    if (object->frame) {
        mesh_panel_free_vertices(object->frame.as<MeshPanelNode>());
    }
}

// Kept kinds are skipped so that particles still in flight are not started over.
GUEST_FUNCTION(sub_00064820, level_effect_restart_particles);
void level_effect_restart_particles(Ptr<LevelEffectObject> object) {
    if (!keeps_particles(object)) {
        level_effect_restart_particles_always(object);
    }
}

// Allocates the buffer first, then points the emitter at it and starts every particle. Animated
// sprites need only the buffer, so for them it stops after the allocation.
GUEST_FUNCTION(sub_00064940, level_effect_restart_particles_always);
void level_effect_restart_particles_always(Ptr<LevelEffectObject> object) {
    const Ptr<ElementArrayNode> node = node_of(object);
    if (!node) {
        return;
    }
    element_array_node_allocate(node);
    // A stride equal to a Sprite's means that the elements are not particles and must not be
    // started as such.
    const Ptr<ParticleEmitter> emitter = node->stride != sizeof(Sprite) ? emitter_of(object) : nullptr;
    if (!emitter) {
        return;
    }
    // The emitter still holds the address from before the buffer was freed, so it must be given
    // the new one before the loop walks its particles.
    emitter->particles = node->elements.as<Particle>();
    for (Particle& particle : items(emitter->particles, emitter->particle_count)) {
        particle_emitter_start_particle(Ptr<Particle>::of(particle), emitter->definition->shape, emitter->params);
        // Has to follow the start call, so that nothing the start writes can replace the zero
        // width.
        particle.half_width = 0;
    }
}

}  // namespace title
