// Emitters as definition files describe them.
#include "title/effects/particles/particle_emitter_record.h"

#include <algorithm>
#include <string_view>

#include "guest/substitute.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/particles/particle_type.h"
#include "title/files/grammar_keyword.h"
#include "title/scene/mesh_panel.h"
#include "title/system/empty_handler.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

// Collects an emitter's settings from the keywords of a definition file in a record, and turns
// that record into a panel and a running emitter. The keyword handlers only store values.
// create_panel then uses the drawing settings to make a panel whose sprites have the layout of
// Particle, and particle_emitter_record_build spawns an emitter on those sprites and writes the
// record's settings over its parameters. The panel has to exist before the build, which otherwise
// gives the emitter particles of its own and connects it to no panel.
// particle_emitter_record_release destroys the emitter and drops the use of the type that the
// build took.
GUEST_FUNCTION(sub_00178860, particle_emitter_record_create);
Ptr<ParticleEmitterRecord> particle_emitter_record_create(Ptr<ParticleTypeRecord> type) {
    // A null type gives a null record, so records made here have a type, on which build and
    // release depend.
    const Ptr<ParticleEmitterRecord> record = type ? heap_new<ParticleEmitterRecord>() : nullptr;
    if (record) {
        record->type = type;
        // An optional hook, called after the type is set so that it can already read it.
        if (*emitter_record_created) {
            (*emitter_record_created)(record);
        }
    }
    return record;
}

GUEST_FUNCTION(sub_00178810, particle_emitter_record_clone);
// Copies the whole record, with its type, panel and emitter pointers. Both records therefore refer
// to the same panel and emitter until one of them gets its own.
Ptr<ParticleEmitterRecord> particle_emitter_record_clone(Ptr<ParticleEmitterRecord> source) {
    const Ptr<ParticleEmitterRecord> record = heap_new<ParticleEmitterRecord>();
    if (record) {
        *record = *source;
    }
    return record;
}

GUEST_FUNCTION(sub_00178840, particle_emitter_record_get_definition);
// Goes through the type without a check, so the record must have one.
Ptr<ObjectTypeDef> particle_emitter_record_get_definition(Ptr<ParticleEmitterRecord> record) {
    return record->type->owner;
}

/// Only the game knows which choice and preset goes where in the panel's material.
static void create_panel(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<MeshPanelNode>> panel_slot) {
    const GuestLocal<ParticleNodeDesc> description;
    std::ranges::copy(record->texture_name, description->name);
    // The first two choices become the blend factors and the third the depth comparison; the
    // switches control the alpha test and depth writing. Keywords read after this change only the
    // record, not a panel already made.
    description->material = {
        .colours = record->presets[0],
        .alphas = record->presets[1],
        .clamping = {MaterialBlock::clamped, MaterialBlock::clamped, MaterialBlock::clamped, MaterialBlock::clamped},
        .source_blend = record->choices[0],
        .destination_blend = record->choices[1],
        .has_alpha_test = record->switches[0],
        .writes_depth = record->switches[1],
        .depth_comparison = record->choices[2],
    };
    description->sprite_count = static_cast<u32>(record->particle_count);
    // The distance from one sprite to the next is a whole Particle, 80 bytes. Drawing and movement
    // can thus share one array, with velocity, colour and spin lying behind the sprite's own
    // fields.
    description->stride = sizeof(Particle);
    // With in_world set, emit moves each new particle into world space through the panel's matrix.
    description->draw_flags = SpriteFlag::in_world | (record->has_turned_sprites ? u32{SpriteFlag::turned} : 0);
    // The caller's slot and the record get the same panel; the build finds it through the record.
    record->panel = *panel_slot = mesh_panel_create(Ptr<char>::of(*record->texture_name), description);
}
GUEST_SUBSTITUTE(sub_001788A0, create_panel);

GUEST_FUNCTION(sub_00178F90, particle_emitter_record_build);
void particle_emitter_record_build(Ptr<ParticleEmitterRecord> record) {
    const Ptr<ParticleTypeRecord> type = record->type;
    const Ptr<MeshPanelNode> panel = record->panel;
    // Taken before the spawn and kept even if that fails, because the release drops one use
    // whether or not there is an emitter.
    particle_type_use(type);
    // Has to come before the spawn, which may call the definition's build handler, and that gets
    // only a shape slot and parameters, nothing that names the type.
    particle_type_make_current(type);
    // Without a panel this is null, and the spawn allocates an array that the emitter owns.
    const Ptr<Particle> particles = panel ? panel->sprites.as<Particle>() : nullptr;
    record->emitter =
        particle_emitter_spawn(Ptr<char>::of(*type->name), static_cast<u32>(record->particle_count), panel, particles);
    if (panel) {
        // Stored even when the spawn failed, so that the panel does not keep an earlier handler.
        panel->handler = record->emitter;
    }
    if (!record->emitter) {
        return;
    }

    // These are the emitter's own parameters, so records of one type can differ without changing
    // the definition. The spawn handler has already run, but particles are emitted only in an
    // update, so emitted ones start with the values set here.
    const auto params = Ptr<ParticleParams>::of(record->emitter->params);
    const auto& [red, green, blue, alpha] = record->colour_rates;
    particle_params_set_parameter_1(params, record->parameter_1);
    particle_params_set_emission_rate(params, record->emission_rate);
    particle_params_set_spin(params, record->spin);
    // Takes both limits, while the parameters hold the least speed and the range: 2 and 5 become 2
    // and 3.
    particle_params_set_speed_range(params, record->least_speed, record->greatest_speed);
    particle_params_set_colour_rates(params, red, green, blue, alpha);
    particle_params_set_size_rates(params, record->size_rates[0], record->size_rates[1]);
    particle_params_set_parameter_3(params, record->parameter_3);
    particle_params_set_switch(params, record->has_switch_value, record->switch_value);
    particle_params_set_parameter_5(params, record->parameter_5);

    constexpr s32 last_kind = 7;
    // Kind 0, or one above 7, leaves the slot as the definition filled it, so a record can replace
    // an inherited influence but not remove it.
    for (u32 slot = 0; slot < std::size(record->behaviours); ++slot) {
        const ParticleBehaviour& behaviour = record->behaviours[slot];
        const Vec3& acceleration = behaviour.acceleration;
        if (behaviour.kind == 1) {
            particle_params_set_acceleration(params, slot, acceleration.x, acceleration.y, acceleration.z);
        } else if (behaviour.kind > 1 && behaviour.kind <= last_kind) {
            particle_params_set_slot_values(params, slot, behaviour.kind, behaviour.values);
        }
    }
}

GUEST_FUNCTION(sub_001789F0, particle_emitter_record_release);
void particle_emitter_record_release(Ptr<ParticleEmitterRecord> record) {
    if (record->emitter) {
        // The emitter type's release handler, particle_emitter_release, still reads the definition
        // and asks whether a particle type owns the shape, so this comes before the type is
        // dropped.
        typed_object_destroy(record->emitter);
        // Marks the record as having no emitter, so that a later release does not destroy the same
        // one again.
        record->emitter = nullptr;
    }
    particle_type_drop(record->type);
}

// Keywords

template <std::size_t size>
static void copy_text(char (&out)[size], Ptr<char> text) {
    // The copy returns how many characters it took, which is where the end mark goes. With a size
    // of 4, "smoke" becomes "smo" and the mark lands at index 3; an empty text puts it at index 0.
    out[std::string_view(text.get()).copy(out, size - 1)] = '\0';
}

GRAMMAR_KEYWORD(sub_00178A30, particle_emitter_record_set_texture);
void particle_emitter_record_set_texture(Ptr<ParticleEmitterRecord> record, Ptr<char> name) {
    copy_text(record->texture_name, name);
}

GRAMMAR_KEYWORD(sub_00178A50, particle_emitter_record_set_name);
void particle_emitter_record_set_name(Ptr<ParticleEmitterRecord> record, Ptr<char> name) {
    copy_text(record->name, name);
}

GRAMMAR_KEYWORD(sub_00178A70, particle_emitter_record_set_count);
void particle_emitter_record_set_count(Ptr<ParticleEmitterRecord> record, s32 count) {
    // Sets the number of sprites in the panel as well as the emitter's places, so it must not
    // change between create_panel and the build. With 0 the spawn returns no emitter.
    record->particle_count = count;
}

GRAMMAR_KEYWORD(sub_00178A90, particle_emitter_record_set_speeds);
void particle_emitter_record_set_speeds(Ptr<ParticleEmitterRecord> record, f32 least, f32 greatest) {
    // Kept as two limits here; the range between them is formed only when the build passes them
    // on.
    record->least_speed = least;
    record->greatest_speed = greatest;
}

GRAMMAR_KEYWORD(sub_00178AC0, particle_emitter_record_set_format);
void particle_emitter_record_set_format(Ptr<ParticleEmitterRecord> record, s32 has_turned_sprites) {
    // Any value but 0 counts as on. It has its effect in create_panel, as a draw flag.
    record->has_turned_sprites = has_turned_sprites != 0;
}

GRAMMAR_KEYWORD(sub_00178AE0, particle_emitter_record_set_parameter_3);
void particle_emitter_record_set_parameter_3(Ptr<ParticleEmitterRecord> record, f32 value) {
    record->parameter_3 = value;
}

GRAMMAR_KEYWORD(sub_00178B00, particle_emitter_record_set_size_rates);
void particle_emitter_record_set_size_rates(Ptr<ParticleEmitterRecord> record, f32 width, f32 height) {
    // A negative width rate limits a particle's life: a half width of 0.5 with a rate of -0.25 is
    // used up after 2 seconds. The height does not end a particle.
    record->size_rates[0] = width;
    record->size_rates[1] = height;
}

GRAMMAR_KEYWORD(sub_00178B30, particle_emitter_record_set_colour_rates);
void particle_emitter_record_set_colour_rates(Ptr<ParticleEmitterRecord> record, Vec4 rates) {
    // A negative alpha rate ends particles too: from alpha 1, a rate of -0.5 frees them after 2
    // seconds.
    std::ranges::copy(std::array{rates.x, rates.y, rates.z, rates.w}, record->colour_rates);
}

GRAMMAR_KEYWORD(sub_00178B80, particle_emitter_record_set_parameter_1);
void particle_emitter_record_set_parameter_1(Ptr<ParticleEmitterRecord> record, f32 value) {
    record->parameter_1 = value;
}

GRAMMAR_KEYWORD(sub_00178BA0, particle_emitter_record_set_emission);
void particle_emitter_record_set_emission(Ptr<ParticleEmitterRecord> record, f32 rate) {
    // The particle count limits what this rate can reach: 20 in a second that live 2 seconds each
    // need 40 places, and particles that find none are dropped.
    record->emission_rate = rate;
}

GRAMMAR_KEYWORD(sub_00178BC0, particle_emitter_record_set_spin);
void particle_emitter_record_set_spin(Ptr<ParticleEmitterRecord> record, f32 spin) {
    // In radians for each second, as move_particles converts it: about 3.14 makes half a turn in a
    // second.
    record->spin = spin;
}

GRAMMAR_KEYWORD(sub_00178BE0, particle_emitter_record_set_slot);
void particle_emitter_record_set_slot(Ptr<ParticleEmitterRecord> record, s32 slot, s32 kind, Vec3 acceleration,
                                      Vec4 values) {
    // The slot comes from the file and is signed, so both ends are checked; a slot outside 0 to 3
    // is ignored.
    if (slot >= 0 && slot < static_cast<s32>(std::size(record->behaviours))) {
        ParticleBehaviour& behaviour = record->behaviours[slot];
        // Kind, acceleration and values are stored without regard to each other. The build later
        // passes on the acceleration for kind 1 or the values for kinds 2 to 7.
        behaviour.kind = kind;
        behaviour.acceleration = acceleration;
        std::ranges::copy(std::array{values.w, values.x, values.y, values.z}, behaviour.values);
    }
}

/// Where a text stands in a list of the image; the list's size when it does not.
static u32 find_name(Ptr<const Ptr<char>> names, u32 count, Ptr<char> wanted) {
    // The first match wins when a text stands in the list twice. Callers must compare the result
    // with the count before they use it as an index.
    u32 index = 0;
    while (index < count && !text_equals(names[index], wanted)) {
        ++index;
    }
    return index;
}

/// An emitter's drawing choices are indices of this list.
constexpr Array<const Ptr<char>, 12> panel_choice_names{0x31CEB8};

static void set_choice(u32& choice, Ptr<char> name) {
    constexpr u32 choice_count = 12;
    // An unknown name leaves the choice as it was, so an earlier or initial value stays in force.
    if (const u32 index = find_name(panel_choice_names, choice_count, name); index < choice_count) {
        choice = index;
    }
}

constexpr Array<const Ptr<char>, 5> panel_preset_names{0x31CF0C};
constexpr Array<const u32, 5> panel_preset_values{0x31CF20};  // one for each of panel_preset_names

static void set_preset(u32& preset, Ptr<char> name) {
    constexpr u32 preset_count = 5;
    if (const u32 index = find_name(panel_preset_names, preset_count, name); index < preset_count) {
        // Unlike a choice, which is the index itself, a preset stores the value that stands at the
        // same index in the second list.
        preset = panel_preset_values[index];
    }
}

GRAMMAR_KEYWORD(sub_00178C90, particle_emitter_record_set_choice_1);
void particle_emitter_record_set_choice_1(Ptr<ParticleEmitterRecord> record, Ptr<char> name) {
    set_choice(record->choices[0], name);
}

GRAMMAR_KEYWORD(sub_00178D00, particle_emitter_record_set_choice_2);
void particle_emitter_record_set_choice_2(Ptr<ParticleEmitterRecord> record, Ptr<char> name) {
    set_choice(record->choices[1], name);
}

GRAMMAR_KEYWORD(sub_00178D70, particle_emitter_record_set_choice_3);
void particle_emitter_record_set_choice_3(Ptr<ParticleEmitterRecord> record, Ptr<char> name) {
    set_choice(record->choices[2], name);
}

GRAMMAR_KEYWORD(sub_00178DE0, particle_emitter_record_set_switch_1);
void particle_emitter_record_set_switch_1(Ptr<ParticleEmitterRecord> record, s32 on) {
    record->switches[0] = on != 0;
}

GRAMMAR_KEYWORD(sub_00178E00, particle_emitter_record_set_switch_2);
void particle_emitter_record_set_switch_2(Ptr<ParticleEmitterRecord> record, s32 on) {
    record->switches[1] = on != 0;
}

GRAMMAR_KEYWORD(sub_00178E20, particle_emitter_record_set_preset_1);
void particle_emitter_record_set_preset_1(Ptr<ParticleEmitterRecord> record, Ptr<char> name) {
    set_preset(record->presets[0], name);
}

GRAMMAR_KEYWORD(sub_00178EA0, particle_emitter_record_set_preset_2);
void particle_emitter_record_set_preset_2(Ptr<ParticleEmitterRecord> record, Ptr<char> name) {
    constexpr u32 replaced_choice = 10;
    set_preset(record->presets[1], name);
    // Depends on the order of the keywords: the first choice must already be read. If it is 10, it
    // becomes 4 and the preset just stored is replaced by 2, whatever the name was; a 10 that is
    // set afterwards stays.
    if (record->choices[0] == replaced_choice) {
        record->choices[0] = 4;
        record->presets[1] = 2;
    }
}

GRAMMAR_KEYWORD(sub_00178F30, particle_emitter_record_set_switch_3);
void particle_emitter_record_set_switch_3(Ptr<ParticleEmitterRecord> record, s32 on, f32 value) {
    // The value is kept even when the switch is off, and the build hands both on together.
    record->has_switch_value = on != 0;
    record->switch_value = value;
}

GRAMMAR_KEYWORD(sub_00178F70, particle_emitter_record_set_parameter_5);
void particle_emitter_record_set_parameter_5(Ptr<ParticleEmitterRecord> record, f32 value) {
    record->parameter_5 = value;
}

/// Of the emitter section; their order is not known.
constexpr Array<const Ptr<char>, 22> emitter_keywords{0x31CE60};

/// The game knows in which order its keywords stand.
static void add_grammar(Ptr<GrammarSection> parent) {
    // Handlers and keywords are matched by position alone, so moving, adding or removing an entry
    // here gives other keywords to all handlers behind it.
    const AnyCallback handlers[] = {
        empty_handler,
        particle_emitter_record_set_texture,
        particle_emitter_record_set_name,
        particle_emitter_record_set_count,
        particle_emitter_record_set_speeds,
        particle_emitter_record_set_format,
        particle_emitter_record_set_parameter_3,
        particle_emitter_record_set_size_rates,
        particle_emitter_record_set_colour_rates,
        particle_emitter_record_set_parameter_1,
        particle_emitter_record_set_emission,
        particle_emitter_record_set_spin,
        particle_emitter_record_set_slot,
        particle_emitter_record_set_choice_1,
        particle_emitter_record_set_choice_2,
        particle_emitter_record_set_choice_3,
        particle_emitter_record_set_switch_1,
        particle_emitter_record_set_switch_2,
        particle_emitter_record_set_preset_1,
        particle_emitter_record_set_preset_2,
        particle_emitter_record_set_switch_3,
        particle_emitter_record_set_parameter_5,
    };
    // The create routine makes the record that the keyword handlers take as their first argument.
    const auto section = grammar_section_add(parent, GuestText("emitter"), particle_emitter_record_create, nullptr);
    // The bound is the number of handlers, 22, which must not exceed the length of
    // emitter_keywords, as the same index reads both lists.
    for (u32 i = 0; i < std::size(handlers); ++i) {
        grammar_keyword_add(section, emitter_keywords[i], handlers[i]);
    }
}
GUEST_SUBSTITUTE(sub_001791A0, add_grammar);

}  // namespace title
