// Reads the emitters of particle definition files and starts them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns a new copy of an emitter record.
inline constexpr Original<Ptr<ParticleEmitterRecord>(Ptr<ParticleEmitterRecord> source)> particle_emitter_record_clone{
    0x00178810};

/// Returns the definition set to which the record's particle type belongs.
inline constexpr Original<Ptr<void>(Ptr<ParticleEmitterRecord> record)> particle_emitter_record_get_definition{
    0x00178840};

/// Opens an emitter section: creates the emitter's record for its particle type and hands it to the creation hook.
inline constexpr Original<Ptr<ParticleEmitterRecord>(Ptr<ParticleTypeRecord> type)> particle_emitter_record_create{
    0x00178860};

/// Creates the panel node that shows the emitter's particles and stores it in the record and in the caller's word.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<MeshPanelNode>> panel_slot)>
    particle_emitter_record_create_panel{0x001788A0};

/// Destroys the record's emitter, if any, and drops its use of the particle type.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record)> particle_emitter_record_release{0x001789F0};

/// Keyword: sets the text at +0, the texture name of the panel.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_texture{0x00178A30};

/// Keyword: sets the text at +128, the name by which level objects choose the emitter.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_name{0x00178A50};

/// Keyword: sets the number of particles.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_count{0x00178A70};

/// Keyword: sets the lower and upper start speed.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_speeds{0x00178A90};

/// Keyword: sets the switch at +204 that chooses the panel's format word.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_format{0x00178AC0};

/// Keyword: sets parameter 3.
inline constexpr Original<void(Ptr<ParticleEmitterRecord> record, Ptr<Ptr<char>> arguments)>
    particle_emitter_record_set_parameter_3{0x00178AE0};

/// Keyword: sets the pair of values at +212 and +216.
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
