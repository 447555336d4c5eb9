// Reads the particle types of definition files and shares them between emitters.
#pragma once

#include "guest/guest.h"
#include "title/effects/particles/particle_definition.h"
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

/// Opens a particle-type section: creates the type for the enclosing record; null when there are 128.
Ptr<ParticleTypeRecord> particle_type_create(Ptr<ObjectTypeDef> owner);

/// Keyword: sets the type's name, made distinct when the table has it already.
void particle_type_set_name(Ptr<ParticleTypeRecord> type, Ptr<char> name);

/// Keywords: how many start values there are of a kind. Counts of sizes and rectangles come with
/// camera_sequence_set_length and camera_sequence_set_second_value.
void particle_type_set_offset_count(Ptr<ParticleTypeRecord> type, s32 count);
void particle_type_set_velocity_count(Ptr<ParticleTypeRecord> type, s32 count);
void particle_type_set_colour_count(Ptr<ParticleTypeRecord> type, s32 count);

/// Notes the type whose shape block the next build routine takes.
void particle_type_make_current(Ptr<ParticleTypeRecord> type);

/// Unregisters the type's particle definition and frees the type with its shape block.
void particle_type_destroy(Ptr<ParticleTypeRecord> type);

/// Frees all types with their shape blocks.
void particle_type_destroy_all();

/// Keywords: one start value, by its index. The first one makes the shape block for all counts.
void particle_type_set_offset(Ptr<ParticleTypeRecord> type, s32 index, Vec3 offset);
void particle_type_set_velocity(Ptr<ParticleTypeRecord> type, s32 index, Vec3 velocity);
void particle_type_set_colour(Ptr<ParticleTypeRecord> type, s32 index, Vec4 colour);
void particle_type_set_size(Ptr<ParticleTypeRecord> type, s32 index, Vec2 size);
void particle_type_set_rectangle(Ptr<ParticleTypeRecord> type, s32 index, Vec4 rectangle);

/// Build routine of the file types: hands the current type's shape block to the definition.
void particle_type_build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params);

/// Registers the type's particle definition for its first emitter and counts the use.
void particle_type_use(Ptr<ParticleTypeRecord> type);

/// Drops one use of a type and destroys the type with the last one.
void particle_type_drop(Ptr<ParticleTypeRecord> type);

/// Whether a shape block belongs to a type, and not to the definition that uses it.
bool particle_type_owns(Ptr<ParticleShapeBlock> shape);

/// Adds the particle-type section with its eleven keywords, and the emitter section, to a grammar section.
inline constexpr Original<void(Ptr<GrammarSection> parent)> particle_type_add_grammar{0x00179810};

inline constexpr Array<Ptr<ParticleTypeRecord>, 128> particle_types{0x36EBA0};
inline constexpr Ptr<s32> particle_type_count{0x36EDA0};

}  // namespace title
