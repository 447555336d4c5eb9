// Reads the emitters of particle definition files and starts them.
#pragma once

#include "guest/guest.h"
#include "title/effects/particles/particle_definition.h"
#include "title/records.h"

namespace title {

/// Emitter read from a definition file or made by a level object.
struct ParticleEmitterRecord {
    char texture_name[128];  // of the panel
    char name[64];           // by which level objects ask for the emitter
    s32 particle_count;
    f32 least_speed;
    f32 greatest_speed;
    b8 has_turned_sprites;  // each particle is turned by its place in the array
    u8 unknown_205[3];
    f32 parameter_3;
    f32 size_rates[2];
    f32 colour_rates[4];
    f32 parameter_1;
    f32 emission_rate;  // particles in a second
    f32 spin;
    Ptr<MeshPanelNode> panel;  // that shows the particles
    Ptr<ParticleTypeRecord> type;
    Ptr<ParticleEmitter> emitter;  // null while it does not run
    ParticleBehaviour behaviours[4];
    u32 choices[3];  // for the panel's material: indices in panel_choice_names
    b8 switches[2];  // the same
    u8 unknown_466[2];
    u32 presets[2];  // the same, from panel_preset_values
    b8 has_switch_value;
    u8 unknown_477[3];
    f32 switch_value;
    f32 parameter_5;
};
static_assert(sizeof(ParticleEmitterRecord) == 488);

/// Returns a new copy of an emitter record.
Ptr<ParticleEmitterRecord> particle_emitter_record_clone(Ptr<ParticleEmitterRecord> source);

/// Returns the definition set to which the record's particle type belongs.
Ptr<ObjectTypeDef> particle_emitter_record_get_definition(Ptr<ParticleEmitterRecord> record);

/// Opens an emitter section: creates the emitter's record for its particle type and hands it to the creation hook.
Ptr<ParticleEmitterRecord> particle_emitter_record_create(Ptr<ParticleTypeRecord> type);

/// Creates the panel node that shows the emitter's particles and stores it in the record and in the caller's word.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<MeshPanelNode>> panel_slot)>
    particle_emitter_record_create_panel{0x001788A0};

/// Destroys the record's emitter, if any, and drops its use of the particle type.
void particle_emitter_record_release(Ptr<ParticleEmitterRecord> record);

// Keywords of the emitter section, each for the field of its name.

void particle_emitter_record_set_texture(Ptr<ParticleEmitterRecord> record, Ptr<char> name);
void particle_emitter_record_set_name(Ptr<ParticleEmitterRecord> record, Ptr<char> name);
void particle_emitter_record_set_count(Ptr<ParticleEmitterRecord> record, s32 count);
void particle_emitter_record_set_speeds(Ptr<ParticleEmitterRecord> record, f32 least, f32 greatest);
void particle_emitter_record_set_format(Ptr<ParticleEmitterRecord> record, s32 has_turned_sprites);
void particle_emitter_record_set_parameter_3(Ptr<ParticleEmitterRecord> record, f32 value);
void particle_emitter_record_set_size_rates(Ptr<ParticleEmitterRecord> record, f32 width, f32 height);
void particle_emitter_record_set_colour_rates(Ptr<ParticleEmitterRecord> record, Vec4 rates);
void particle_emitter_record_set_parameter_1(Ptr<ParticleEmitterRecord> record, f32 value);
void particle_emitter_record_set_emission(Ptr<ParticleEmitterRecord> record, f32 rate);
void particle_emitter_record_set_spin(Ptr<ParticleEmitterRecord> record, f32 spin);
void particle_emitter_record_set_slot(Ptr<ParticleEmitterRecord> record, s32 slot, s32 kind, Vec3 acceleration,
                                      Vec4 values);
void particle_emitter_record_set_choice_1(Ptr<ParticleEmitterRecord> record, Ptr<char> name);
void particle_emitter_record_set_choice_2(Ptr<ParticleEmitterRecord> record, Ptr<char> name);
void particle_emitter_record_set_choice_3(Ptr<ParticleEmitterRecord> record, Ptr<char> name);
void particle_emitter_record_set_switch_1(Ptr<ParticleEmitterRecord> record, s32 on);
void particle_emitter_record_set_switch_2(Ptr<ParticleEmitterRecord> record, s32 on);
void particle_emitter_record_set_preset_1(Ptr<ParticleEmitterRecord> record, Ptr<char> name);
void particle_emitter_record_set_preset_2(Ptr<ParticleEmitterRecord> record, Ptr<char> name);
void particle_emitter_record_set_switch_3(Ptr<ParticleEmitterRecord> record, s32 on, f32 value);
void particle_emitter_record_set_parameter_5(Ptr<ParticleEmitterRecord> record, f32 value);

/// Spawns the emitter that a record describes into its panel and fills its parameters.
void particle_emitter_record_build(Ptr<ParticleEmitterRecord> record);

/// Adds the emitter section with its twenty-two keywords to a grammar section.
inline constexpr Original<void(Ptr<GrammarSection> parent)> particle_emitter_record_add_grammar{0x001791A0};

/// Called with each new record; null: none.
inline constexpr Ptr<Callback<void(Ptr<ParticleEmitterRecord> record)>> emitter_record_created{0x36EB94};

}  // namespace title
