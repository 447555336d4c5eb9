// The registry of particle kinds, and the parameters that each kind gives to its emitters.
#include "title/effects/particles/particle_definition.h"

#include <algorithm>
#include <numeric>
#include <string_view>

#include "title/system/heap.h"

namespace title {

// Particle kinds live in a growing array of pointers, in which null marks a free place, and are
// found by name. particle_def_register has to come before the handler setters, which go through
// the same lookup and ignore unknown names. The other functions serve the build routines of the
// kinds: one makes the block that holds the start values, the rest write single parameters and
// keep the flags in step with them.
GUEST_FUNCTION(sub_0017D4E0, particle_shape_block_create);
Ptr<ParticleShapeBlock> particle_shape_block_create(u32 offset_count, u32 velocity_count, u32 colour_count,
                                                    u32 size_count, u32 rectangle_count) {
    // The sum is made in 64 bits so that large counts cannot wrap to a small size; anything too
    // big is cut to the largest 32-bit request instead. Counts of 50, 50, 4, 4 and 1 need 100
    // Vec3, 5 Vec4 and 4 Vec2, which is 1200 + 80 + 32 = 1312 bytes behind the header.
    const u64 size = sizeof(ParticleShapeBlock) + sizeof(Vec3) * (u64{offset_count} + velocity_count) +
                     sizeof(Vec4) * (u64{colour_count} + rectangle_count) + sizeof(Vec2) * u64{size_count};
    const Ptr<u8> memory = heap_new<u8>(static_cast<u32>(std::min<u64>(size, 0xFFFFFFFF)));
    if (!memory) {
        return nullptr;
    }
    const Ptr<ParticleShapeBlock> block = memory.as<ParticleShapeBlock>();
    Ptr<u8> place = (block + 1).as<u8>();
    // Each array begins where the one before it ended, so the whole block is a single allocation.
    // A count of 0 gives a null array and takes no room. The order of the calls below sets the
    // layout, and the values are left for the caller to fill.
    const auto add_array = [&]<class T>(s32& count, Ptr<T>& array, u32 wanted) {
        count = static_cast<s32>(wanted);
        array = wanted ? place.as<T>() : nullptr;
        place += std::ptrdiff_t{wanted} * sizeof(T);
    };
    add_array(block->offset_count, block->offsets, offset_count);
    add_array(block->velocity_count, block->velocities, velocity_count);
    add_array(block->colour_count, block->colours, colour_count);
    add_array(block->size_count, block->sizes, size_count);
    add_array(block->rectangle_count, block->rectangles, rectangle_count);
    return block;
}

GUEST_FUNCTION(sub_0017D590, particle_params_clear_slots);
void particle_params_clear_slots(Ptr<ParticleParams> params) {
    // Only kind and mark are reset; the other values of a slot stay until a setter overwrites
    // them.
    for (ParticleBehaviour& behaviour : params->behaviours) {
        behaviour.kind = 0;
        behaviour.mark = 0;
    }
}

GUEST_FUNCTION(sub_0017D5C0, particle_params_set_parameter_1);
Ptr<ParticleParams> particle_params_set_parameter_1(Ptr<ParticleParams> params, f32 value) {
    params->parameter_1 = value;
    return params;
}

GUEST_FUNCTION(sub_0017D5B0, particle_params_set_spin);
Ptr<ParticleParams> particle_params_set_spin(Ptr<ParticleParams> params, f32 value) {
    params->spin = value;
    return params;
}

GUEST_FUNCTION(sub_0017D5D0, particle_params_set_speed_range);
Ptr<ParticleParams> particle_params_set_speed_range(Ptr<ParticleParams> params, f32 low, f32 high) {
    params->least_speed = low;
    // Kept as a start and a width: 200 to 500 is stored as 200 and 300.
    params->speed_range = high - low;
    return params;
}

GUEST_FUNCTION(sub_0017D5F0, particle_params_set_colour_rates);
void particle_params_set_colour_rates(Ptr<ParticleParams> params, f32 red, f32 green, f32 blue, f32 alpha) {
    const f32 rates[] = {red, green, blue, alpha};
    u32 flags = 0;
    // Bit i tells that channel i rises, and the change flag that at least one rate is not 0. Rates
    // of 0.5, 0, 0 and -1 set bit 0 and the change flag; the falling alpha adds no bit of its own.
    for (u32 i = 0; i < std::size(rates); ++i) {
        params->colour_rates[i] = rates[i];
        flags |= rates[i] > 0 ? 1u << i : 0;
        flags |= rates[i] != 0 ? u32{ParticleParams::colours_change} : 0;
    }
    constexpr u32 own_flags = ParticleParams::colours_grow | ParticleParams::colours_change;
    // Replaces just the colour flags, so the size flag survives whichever setter runs first.
    params->flags = (params->flags & ~own_flags) | flags;
}

GUEST_FUNCTION(sub_0017D680, particle_params_set_size_rates);
void particle_params_set_size_rates(Ptr<ParticleParams> params, f32 width, f32 height) {
    params->size_rates[0] = width;
    params->size_rates[1] = height;
    // Cleared first, so that setting both rates to 0 turns the change off again. Negative rates
    // count as change too.
    params->flags &= ~ParticleParams::sizes_change;
    params->flags |= width != 0 || height != 0 ? u32{ParticleParams::sizes_change} : 0;
}

GUEST_FUNCTION(sub_0017D6D0, particle_params_set_parameter_3);
Ptr<ParticleParams> particle_params_set_parameter_3(Ptr<ParticleParams> params, f32 value) {
    params->parameter_3 = value;
    return params;
}

GUEST_FUNCTION(sub_0017D900, particle_params_set_emission_rate);
Ptr<ParticleParams> particle_params_set_emission_rate(Ptr<ParticleParams> params, f32 rate) {
    params->emission_rate = rate;
    return params;
}

GUEST_FUNCTION(sub_0017D920, particle_params_set_switch);
Ptr<ParticleParams> particle_params_set_switch(Ptr<ParticleParams> params, bool on, f32 value) {
    params->has_switch_value = on;
    params->switch_value = value;
    return params;
}

GUEST_FUNCTION(sub_0017D940, particle_params_set_parameter_5);
Ptr<ParticleParams> particle_params_set_parameter_5(Ptr<ParticleParams> params, f32 value) {
    params->parameter_5 = value;
    return params;
}

GUEST_FUNCTION(sub_0017D6E0, particle_params_set_acceleration);
void particle_params_set_acceleration(Ptr<ParticleParams> params, u32 slot, f32 x, f32 y, f32 z) {
    // A slot beyond the array is ignored without notice. The mark is left alone, as it is for
    // kinds 2 and 3 below.
    if (slot < std::size(params->behaviours)) {
        params->behaviours[slot].kind = 1;
        params->behaviours[slot].acceleration = {x, y, z};
    }
}

void particle_params_set_slot_values(Ptr<ParticleParams> params, u32 slot, s32 kind, const f32 (&values)[4]) {
    constexpr s32 first_marked_kind = 4;
    if (slot >= std::size(params->behaviours)) {
        return;
    }
    ParticleBehaviour& behaviour = params->behaviours[slot];
    behaviour.kind = kind;
    std::ranges::copy(values, behaviour.values);
    // Kinds from 4 on also start with a cleared mark; for lower kinds it keeps its old value.
    if (kind >= first_marked_kind) {
        behaviour.mark = 0;
    }
}

/// The title has a function of its own for each kind.
template <s32 kind>
static void set_slot(Ptr<ParticleParams> params, u32 slot, f32 a, f32 b, f32 c, f32 d) {
    particle_params_set_slot_values(params, slot, kind, {a, b, c, d});
}
GUEST_FUNCTION(sub_0017D720, set_slot<2>);
GUEST_FUNCTION(sub_0017D770, set_slot<3>);
GUEST_FUNCTION(sub_0017D7C0, set_slot<4>);
GUEST_FUNCTION(sub_0017D810, set_slot<5>);
GUEST_FUNCTION(sub_0017D860, set_slot<6>);
GUEST_FUNCTION(sub_0017D8B0, set_slot<7>);

// The registry

static std::span<Ptr<ParticleDef>> all_places() {
    // Covers the whole capacity, not just the places in use, so entries may be null and callers
    // have to check.
    return items(*particle_definitions, *particle_definition_capacity);
}

/// As much of a name as a definition holds.
static std::string_view registered_name(Ptr<char> name) {
    // Registering and searching both cut the name here, so a long name still finds its definition,
    // and two names that differ only beyond the cut count as the same.
    return std::string_view(name.get()).substr(0, sizeof(ParticleDef::name) - 1);
}

// A plain sum of signed bytes, in which order plays no part: "ab" and "ba" both give 97 + 98 =
// 195. That is why find_place compares the name as well.
static s32 hash_of(std::string_view name) {
    return std::accumulate(name.begin(), name.end(), 0, [](s32 sum, char c) { return sum + static_cast<s8>(c); });
}

/// The place of the first definition with a name; null when there is none.
static Ptr<ParticleDef>* find_place(Ptr<char> name) {
    const std::string_view wanted = registered_name(name);
    const s32 hash = hash_of(wanted);
    const auto places = all_places();
    const auto found = std::ranges::find_if(places, [&](Ptr<ParticleDef> definition) {
        // The null check has to come first. The hash then rules out most other definitions before
        // the text is compared.
        return definition && definition->name_hash == hash && definition->name == wanted;
    });
    return found == places.end() ? nullptr : &*found;
}

/// A place without a definition; null when there is no memory.
static Ptr<ParticleDef>* free_place() {
    // A full array grows by ten: from 10 places to 20, with place 10 returned. The first
    // registration starts from capacity 0 and gets place 0 of 10. Nothing here clears the added
    // entries, so they have to come as null from heap_new.
    constexpr u32 growth = 10;
    const auto places = all_places();
    if (const auto found = std::ranges::find(places, nullptr); found != places.end()) {
        return &*found;
    }
    const u32 capacity = *particle_definition_capacity;
    const auto larger = heap_new<Ptr<ParticleDef>>(capacity + growth);
    if (!larger) {
        return nullptr;
    }
    std::ranges::copy(places, larger.get());
    heap_free(*particle_definitions);
    *particle_definitions = larger;
    *particle_definition_capacity = capacity + growth;
    // The pointer leads into the array itself and holds only until the array next grows or is
    // freed.
    return &larger[capacity];
}

GUEST_FUNCTION(sub_0017D960, particle_def_register);
// Does not look for an existing definition of the same name: a second one takes a place of its
// own, and lookups return whichever stands first in the array. Returns null without memory.
Ptr<ParticleDef> particle_def_register(Ptr<char> name, AnyCallback build) {
    Ptr<ParticleDef>* const place = free_place();
    // The place is filled only at the end, so if this allocation fails it stays null and can be
    // used by the next registration.
    const Ptr<ParticleDef> definition = place ? heap_new<ParticleDef>() : nullptr;
    if (!definition) {
        return nullptr;
    }
    const std::string_view own_name = registered_name(name);
    // Copying writes no terminator; the byte behind the name has to be zero already in the new
    // definition.
    own_name.copy(definition->name, own_name.size());
    definition->name_hash = hash_of(own_name);
    definition->build = build.as<void(Ptr<Ptr<ParticleShapeBlock>>, Ptr<ParticleParams>)>();
    return *place = definition;
}

GUEST_FUNCTION(sub_0017DA90, particle_def_unregister);
// Frees the first definition of that name, so emitters that still point to it have to be gone by
// then. Its place becomes null and is reused by a later registration.
void particle_def_unregister(Ptr<char> name) {
    if (Ptr<ParticleDef>* const place = find_place(name)) {
        heap_free(*place);
        *place = nullptr;
    }
    // Once the last definition is gone the array goes too, and capacity 0 makes the next
    // registration allocate a new one.
    if (std::ranges::none_of(all_places(), [](Ptr<ParticleDef> definition) { return definition != nullptr; })) {
        heap_free(*particle_definitions);
        *particle_definitions = nullptr;
        *particle_definition_capacity = 0;
    }
}

GUEST_FUNCTION(sub_0017DB90, particle_def_find);
// The definition still belongs to the registry, and the pointer is valid until the name is
// unregistered.
Ptr<ParticleDef> particle_def_find(Ptr<char> name) {
    const Ptr<ParticleDef>* const place = find_place(name);
    return place ? *place : nullptr;
}

/// Sets one of a definition's handlers; an unknown name changes nothing.
template <auto member>
static void set_handler(Ptr<char> name, AnyCallback handler) {
    // The template argument picks the field at compile time. Only the address is taken over, so
    // the compiler does not check that a handler has the signature its field expects.
    if (const Ptr<ParticleDef> definition = particle_def_find(name)) {
        (definition.get()->*member).address = handler.address;
    }
}

GUEST_FUNCTION(sub_0017DC20, particle_def_set_spawn_handler);
void particle_def_set_spawn_handler(Ptr<char> name, AnyCallback handler) {
    set_handler<&ParticleDef::spawn>(name, handler);
}

GUEST_FUNCTION(sub_0017DC40, particle_def_set_release_handler);
void particle_def_set_release_handler(Ptr<char> name, AnyCallback handler) {
    set_handler<&ParticleDef::release>(name, handler);
}

GUEST_FUNCTION(sub_0017DC60, particle_def_set_update_handler);
void particle_def_set_update_handler(Ptr<char> name, AnyCallback handler) {
    set_handler<&ParticleDef::update>(name, handler);
}

GUEST_FUNCTION(sub_0017DC80, particle_def_set_control_setter);
void particle_def_set_control_setter(Ptr<char> name, AnyCallback handler) {
    set_handler<&ParticleDef::set_control>(name, handler);
}

GUEST_FUNCTION(sub_0017DCA0, particle_def_set_control_getter);
void particle_def_set_control_getter(Ptr<char> name, AnyCallback handler) {
    set_handler<&ParticleDef::get_control>(name, handler);
}

}  // namespace title
