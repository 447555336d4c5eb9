// Particle types: the start values that a definition file gives, shared by all emitters of the type.
#include "title/effects/particles/particle_type.h"

#include <algorithm>
#include <cstdio>
#include <string>

#include "guest/substitute.h"
#include "title/cutscenes/camera_sequence.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/particles/particle_emitter_record.h"
#include "title/files/grammar_keyword.h"
#include "title/system/heap.h"

namespace title {

// Keeps the table of particle types and lends each type's block of start values to the particle
// definition registered under its name. While a file is read, the keywords set the name and the
// counts, then the indexed values, the first of which allocates the block. Later the first use
// registers the definition, and particle_type_make_current must name the type before
// particle_type_build runs, as the build routine is not told which type it serves. The last drop
// unregisters the definition and frees type and block.
static std::span<Ptr<ParticleTypeRecord>> all_types() {
    return particle_types.first(static_cast<u32>(*particle_type_count));
}

GUEST_FUNCTION(sub_00179370, particle_type_create);
Ptr<ParticleTypeRecord> particle_type_create(Ptr<ObjectTypeDef> owner) {
    if (*particle_type_count >= particle_types.size()) {
        std::fprintf(stderr, "[PARTICLES] there are %d types already; one more is ignored\n", particle_types.size());
        return nullptr;
    }
    const Ptr<ParticleTypeRecord> type = heap_new<ParticleTypeRecord>();
    if (type) {
        type->owner = owner;
        particle_types[(*particle_type_count)++] = type;
    }
    return type;
}

static void free_type(Ptr<ParticleTypeRecord> type) {
    heap_free(type->shape);
    heap_free(type);
}

// The type stays in the table while its definition is unregistered, so particle_type_owns still
// claims the block during that call. Then the table is closed up in order: removing B from A, B, C
// leaves A, C and a count of 2. A type that is not in the table leaves the count as it was. The
// pointer is invalid afterwards.
GUEST_FUNCTION(sub_00179540, particle_type_destroy);
void particle_type_destroy(Ptr<ParticleTypeRecord> type) {
    particle_def_unregister(Ptr<char>::of(*type->name));
    const auto types = all_types();
    *particle_type_count -= static_cast<s32>(std::ranges::remove(types, type).size());
    free_type(type);
}

// Ignores use counts, so no record may drop its type after this. The definitions stay registered;
// their pointers to the blocks are cleared before the blocks are freed, or they would dangle. A
// definition that holds a different block keeps it.
GUEST_FUNCTION(sub_001795A0, particle_type_destroy_all);
void particle_type_destroy_all() {
    for (const Ptr<ParticleTypeRecord> type : all_types()) {
        const Ptr<ParticleDef> definition = particle_def_find(Ptr<char>::of(*type->name));
        if (definition && definition->shape == type->shape) {
            definition->shape = nullptr;
        }
        free_type(type);
    }
    *particle_type_count = 0;
}

bool particle_type_owns(Ptr<ParticleShapeBlock> shape) {
    return std::ranges::any_of(all_types(), [&](Ptr<ParticleTypeRecord> type) { return type->shape == shape; });
}

// The definition is registered under the name the type has at its first use, so the name must be
// set before. With three emitters, the first call registers, the other two only count, and the
// third drop destroys the type.
GUEST_FUNCTION(sub_001797B0, particle_type_use);
void particle_type_use(Ptr<ParticleTypeRecord> type) {
    if (type->use_count++ == 0) {
        const auto name = Ptr<char>::of(*type->name);
        particle_def_register(name, particle_type_build);
        particle_def_set_spawn_handler(name, particle_emitter_handle_spawn);
        particle_def_set_release_handler(name, particle_emitter_handle_release);
    }
}

// Must be paired with an earlier particle_type_use. The caller may not touch the type after the
// last drop, because it has been freed.
GUEST_FUNCTION(sub_001797F0, particle_type_drop);
void particle_type_drop(Ptr<ParticleTypeRecord> type) {
    if (--type->use_count == 0) {
        particle_type_destroy(type);
    }
}

/// Whose shape the next definition takes; null: none.
constexpr Ptr<Ptr<ParticleTypeRecord>> current_particle_type{0x36EDA4};

GUEST_FUNCTION(sub_00179530, particle_type_make_current);
void particle_type_make_current(Ptr<ParticleTypeRecord> type) {
    *current_particle_type = type;
}

GUEST_FUNCTION(sub_00179790, particle_type_build);
void particle_type_build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams>) {
    // The exchange clears the current type, so one particle_type_make_current serves a single
    // build. A build without a current type leaves the slot untouched.
    if (const Ptr<ParticleTypeRecord> type = std::exchange(*current_particle_type, nullptr)) {
        *shape_slot = type->shape;
    }
}

// Keywords

GRAMMAR_KEYWORD(sub_001793A0, particle_type_set_name);
void particle_type_set_name(Ptr<ParticleTypeRecord> type, Ptr<char> name) {
    // Names must differ within the part that a ParticleDef can hold, because definitions are
    // looked up by name; a difference beyond that part does not count.
    constexpr std::size_t distinct_length = sizeof(ParticleDef::name) - 1, longest = sizeof(type->name) - 1;
    const std::string wanted(name.get());
    std::string own = wanted.substr(0, longest);
    const auto is_taken = [&](Ptr<ParticleTypeRecord> other) {
        // The type itself is skipped, so setting the same name again does not number it. The
        // candidate is captured by reference, so each round tests the newest one.
        return other != type && own.compare(0, distinct_length, other->name, 0, distinct_length) == 0;
    };
    // If "smoke" and "smoke2" are taken, 2 gives "smoke2", which is taken too, and 3 gives
    // "smoke3". The wanted name is shortened to make room for the number, which thus always lies
    // within the compared part.
    for (int number = 2; std::ranges::any_of(all_types(), is_taken); ++number) {
        const std::string ending = std::to_string(number);
        own = wanted.substr(0, distinct_length - ending.size()) + ending;
    }
    std::strcpy(type->name, own.c_str());
}

GRAMMAR_KEYWORD(sub_00179460, particle_type_set_offset_count);
void particle_type_set_offset_count(Ptr<ParticleTypeRecord> type, s32 count) {
    type->offset_count = count;
}

GRAMMAR_KEYWORD(sub_00179480, particle_type_set_velocity_count);
void particle_type_set_velocity_count(Ptr<ParticleTypeRecord> type, s32 count) {
    type->velocity_count = count;
}

GRAMMAR_KEYWORD(sub_001794A0, particle_type_set_colour_count);
void particle_type_set_colour_count(Ptr<ParticleTypeRecord> type, s32 count) {
    type->colour_count = count;
}

/// Sets an element of one of the type's arrays, for which all counts are known by then.
template <class T>
static void set_element(Ptr<ParticleTypeRecord> type, Ptr<T> ParticleShapeBlock::*array, s32 ParticleShapeBlock::*count,
                        s32 index, const T& value) {
    // A negative count from the file becomes 0 instead of a huge unsigned number.
    const auto room = [](s32 wanted) { return static_cast<u32>(std::max(wanted, 0)); };
    // Whichever array gets the first value, the block is sized for all five here. A count keyword
    // that comes later changes the type's field but not the block.
    if (!type->shape) {
        type->shape =
            particle_shape_block_create(room(type->offset_count), room(type->velocity_count), room(type->colour_count),
                                        room(type->size_count), room(type->rectangle_count));
    }
    // The limit is the block's own count, not the type's. With four colours, indices 0 to 3 are
    // stored and 4 or -1 is dropped without a message. If the block could not be made, the value
    // is dropped and the next one tries again.
    if (type->shape && index >= 0 && index < type->shape.get()->*count) {
        (type->shape.get()->*array)[index] = value;
    }
}

GRAMMAR_KEYWORD(sub_001795F0, particle_type_set_offset);
void particle_type_set_offset(Ptr<ParticleTypeRecord> type, s32 index, Vec3 offset) {
    set_element(type, &ParticleShapeBlock::offsets, &ParticleShapeBlock::offset_count, index, offset);
}

GRAMMAR_KEYWORD(sub_00179680, particle_type_set_velocity);
void particle_type_set_velocity(Ptr<ParticleTypeRecord> type, s32 index, Vec3 velocity) {
    set_element(type, &ParticleShapeBlock::velocities, &ParticleShapeBlock::velocity_count, index, velocity);
}

GRAMMAR_KEYWORD(sub_001796E0, particle_type_set_colour);
void particle_type_set_colour(Ptr<ParticleTypeRecord> type, s32 index, Vec4 colour) {
    set_element(type, &ParticleShapeBlock::colours, &ParticleShapeBlock::colour_count, index, colour);
}

GRAMMAR_KEYWORD(sub_00179750, particle_type_set_size);
void particle_type_set_size(Ptr<ParticleTypeRecord> type, s32 index, Vec2 size) {
    set_element(type, &ParticleShapeBlock::sizes, &ParticleShapeBlock::size_count, index, size);
}

GRAMMAR_KEYWORD(sub_001794C0, particle_type_set_rectangle);
void particle_type_set_rectangle(Ptr<ParticleTypeRecord> type, s32 index, Vec4 rectangle) {
    set_element(type, &ParticleShapeBlock::rectangles, &ParticleShapeBlock::rectangle_count, index, rectangle);
}

/// Of the particle type section; their order is not known.
constexpr Array<const Ptr<char>, 11> particle_type_keywords{0x31CF38};

/// The game knows in which order its keywords stand.
static void add_grammar(Ptr<GrammarSection> parent) {
    // Entry i is paired with entry i of particle_type_keywords, so both must keep the same order
    // and length. The two camera sequence setters write the counts of sizes and rectangles, which
    // ties those fields to their present offsets.
    const AnyCallback handlers[] = {
        particle_type_set_name,         particle_type_set_offset_count, particle_type_set_velocity_count,
        particle_type_set_colour_count, camera_sequence_set_length,     camera_sequence_set_second_value,
        particle_type_set_offset,       particle_type_set_velocity,     particle_type_set_colour,
        particle_type_set_size,         particle_type_set_rectangle,
    };
    const auto section = grammar_section_add(parent, GuestText("particles"), particle_type_create, nullptr);
    for (u32 i = 0; i < std::size(handlers); ++i) {
        grammar_keyword_add(section, particle_type_keywords[i], handlers[i]);
    }
    // Nested in the particles section, so that an emitter section opens with the enclosing type as
    // its parent.
    particle_emitter_record_add_grammar(section);
}
GUEST_SUBSTITUTE(sub_00179810, add_grammar);

}  // namespace title
