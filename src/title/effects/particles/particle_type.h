// Reads the particle types of definition files and shares them between emitters.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Particle type read from a definition file.
struct ParticleTypeRecord {
    Ptr<ParticleShapeBlock> shape;  // null before the file's first start offset
    u8 unknown_4[80];
    char name[64];  // also of its ParticleDef
    u8 unknown_148[4];
    s32 offset_count;  // as in the shape block, also below
    s32 velocity_count;
    s32 colour_count;
    s32 size_count;
    s32 rectangle_count;
    s32 use_count;             // emitters of this type
    Ptr<ObjectTypeDef> owner;  // whose file describes the type
};
static_assert(sizeof(ParticleTypeRecord) == 180);

inline constexpr Ptr<Ptr<ParticleTypeRecord>> particle_types{0x36EBA0};  // 128 entries
inline constexpr Ptr<s32> particle_type_count{0x36EDA0};

/// Whose shape the next definition takes; null: none.
inline constexpr Ptr<Ptr<ParticleTypeRecord>> current_particle_type{0x36EDA4};

/// 11 entries; of the particle type section; their order is not known.
inline constexpr Ptr<const Ptr<char>> particle_type_keywords{0x31CF38};

/// Opens a particle-type section: creates the type's record for the enclosing record and adds it to the type table.
inline constexpr Original<Ptr<ParticleTypeRecord>(Ptr<ObjectTypeDef> owner)> particle_type_create{0x00179370};

/// Keyword: sets the type's name, made distinct when the table has it already.
inline constexpr Original<void(Ptr<ParticleTypeRecord> type, Ptr<Ptr<char>> arguments)> particle_type_set_name{
    0x001793A0};

/// Keyword: sets the element count of array 1 (start offsets).
inline constexpr Original<void(Ptr<ParticleTypeRecord> type, Ptr<Ptr<char>> arguments)> particle_type_set_offset_count{
    0x00179460};

/// Keyword: sets the element count of array 2 (start directions).
inline constexpr Original<void(Ptr<ParticleTypeRecord> type, Ptr<Ptr<char>> arguments)>
    particle_type_set_velocity_count{0x00179480};

/// Keyword: sets the element count of array 3 (colours).
inline constexpr Original<void(Ptr<ParticleTypeRecord> type, Ptr<Ptr<char>> arguments)> particle_type_set_colour_count{
    0x001794A0};

/// Keyword: sets one element of array 5 (four numbers).
inline constexpr Original<void(Ptr<ParticleTypeRecord> type, Ptr<Ptr<char>> arguments)> particle_type_set_rectangle{
    0x001794C0};

/// Notes the type whose shape block the next build routine takes.
inline constexpr Original<void(Ptr<ParticleTypeRecord> type)> particle_type_make_current{0x00179530};

/// Unregisters the type's particle definition and frees the type with its shape block.
inline constexpr Original<void(Ptr<ParticleTypeRecord> type)> particle_type_destroy{0x00179540};

/// Frees every type record with its shape block and empties the type table.
inline constexpr Original<void()> particle_type_destroy_all{0x001795A0};

/// Keyword: sets one element of array 1, creating the shape block when there is none.
inline constexpr Original<void(Ptr<ParticleTypeRecord> type, Ptr<Ptr<char>> arguments)> particle_type_set_offset{
    0x001795F0};

/// Keyword: sets one element of array 2 (three numbers).
inline constexpr Original<void(Ptr<ParticleTypeRecord> type, Ptr<Ptr<char>> arguments)> particle_type_set_velocity{
    0x00179680};

/// Keyword: sets one element of array 3 (four numbers).
inline constexpr Original<void(Ptr<ParticleTypeRecord> type, Ptr<Ptr<char>> arguments)> particle_type_set_colour{
    0x001796E0};

/// Keyword: sets the half width and half height with which particles begin.
inline constexpr Original<void(Ptr<ParticleTypeRecord> type, Ptr<Ptr<char>> arguments)> particle_type_set_size{
    0x00179750};

/// Build routine of the file types: hands the current type's shape block to the definition.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    particle_type_build{0x00179790};

/// Registers the type's particle definition for its first emitter and counts the use.
inline constexpr Original<void(Ptr<ParticleTypeRecord> type)> particle_type_use{0x001797B0};

/// Drops one use of a type and destroys the type with the last one.
inline constexpr Original<void(Ptr<ParticleTypeRecord> type)> particle_type_drop{0x001797F0};

/// Adds the particle-type section with its eleven keywords, and the emitter section, to a grammar section.
inline constexpr Original<void(Ptr<GrammarSection> parent)> particle_type_add_grammar{0x00179810};

}  // namespace title
