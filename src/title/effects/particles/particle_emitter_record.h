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
    bool has_turned_sprites;  // each particle is turned by its place in the array
    u8 unknown_205[7];
    f32 size_rates[2];
    f32 colour_rates[4];
    u8 unknown_236[4];
    f32 emission_rate;  // particles in a second
    f32 spin;
    Ptr<MeshPanelNode> panel;  // that shows the particles
    Ptr<ParticleTypeRecord> type;
    Ptr<ParticleEmitter> emitter;  // null while it does not run
    ParticleBehaviour behaviours[4];
    u8 unknown_452[36];
};
static_assert(sizeof(ParticleEmitterRecord) == 488);

/// Called with each new record; null: none.
inline constexpr Ptr<Callback<void(Ptr<ParticleEmitterRecord> record)>> emitter_record_created{0x36EB94};

/// 22 entries; of the emitter section; their order is not known.
inline constexpr Ptr<const Ptr<char>> emitter_keywords{0x31CE60};

/// 12 entries; an emitter's drawing choices are indices of this list.
inline constexpr Ptr<const Ptr<char>> panel_choice_names{0x31CEB8};

inline constexpr Ptr<const Ptr<char>> panel_preset_names{0x31CF0C};  // 5 entries
inline constexpr Ptr<const u32> panel_preset_values{0x31CF20};       // 5 entries; one for each of panel_preset_names

/// Returns a new copy of an emitter record.
inline constexpr Original<Ptr<ParticleEmitterRecord>(Ptr<ParticleEmitterRecord> source)> particle_emitter_record_clone{
    0x00178810};

/// Returns the definition set to which the record's particle type belongs.
inline constexpr Original<Ptr<ObjectTypeDef>(Ptr<ParticleEmitterRecord> record)> particle_emitter_record_get_definition{
    0x00178840};

/// Opens an emitter section: creates the emitter's record for its particle type and hands it to the creation hook.
inline constexpr Original<Ptr<ParticleEmitterRecord>(Ptr<ParticleTypeRecord> type)> particle_emitter_record_create{
    0x00178860};

/// Creates the panel node that shows the emitter's particles and stores it in the record and in the caller's word.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<MeshPanelNode>> panel_slot)>
    particle_emitter_record_create_panel{0x001788A0};

/// Destroys the record's emitter, if any, and drops its use of the particle type.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record)> particle_emitter_record_release{0x001789F0};

/// Keyword: sets the text texture_name, the texture name of the panel.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_texture{0x00178A30};

/// Keyword: sets the text name, the name by which level objects choose the emitter.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_name{0x00178A50};

/// Keyword: sets the number of particles.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_count{0x00178A70};

/// Keyword: sets the lower and upper start speed.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_speeds{0x00178A90};

/// Keyword: sets the switch has_turned_sprites that chooses the panel's format word.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_format{0x00178AC0};

/// Keyword: sets parameter 3.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_parameter_3{0x00178AE0};

/// Keyword: sets the pair size_rates.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_size_rates{0x00178B00};

/// Keyword: sets the four values at +220 to +232.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_colour_rates{0x00178B30};

/// Keyword: sets parameter 1.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_parameter_1{0x00178B80};

/// Keyword: sets parameter 4, the emission rate.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_emission{0x00178BA0};

/// Keyword: sets parameter 2.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_parameter_2{0x00178BC0};

/// Keyword: sets kind and seven values of one of the four behaviour slots; other slot numbers are ignored.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_slot{0x00178BE0};

/// Keyword: sets +452 to the index of the name in the title's 12-name list.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_choice_1{0x00178C90};

/// Keyword: sets +456 to the index of the name in the title's 12-name list.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_choice_2{0x00178D00};

/// Keyword: sets +460 to the index of the name in the title's 12-name list.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_choice_3{0x00178D70};

/// Keyword: sets the drawing switch at +464.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_switch_1{0x00178DE0};

/// Keyword: sets the drawing switch at +465.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_switch_2{0x00178E00};

/// Keyword: sets +468 to the value that belongs to the name in the title's 5-name list.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_preset_1{0x00178E20};

/// Keyword: sets +472 like +468 and then corrects the pair +452 and +472 when +452 holds 10.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_preset_2{0x00178EA0};

/// Keyword: sets the switch at +476 and its value at +480.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_switch_3{0x00178F30};

/// Keyword: sets parameter 5.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_parameter_5{0x00178F70};

/// Spawns the emitter that a record describes into its panel and fills its parameters.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record)> particle_emitter_record_build{0x00178F90};

/// Adds the emitter section with its twenty-two keywords to a grammar section.
inline constexpr Original<void(Ptr<GrammarSection> parent)> particle_emitter_record_add_grammar{0x001791A0};

}  // namespace title
