// A track's block holds, one after the other: the record, the different rotations, scales and translations, the index
// tables, and the steps by which 16-bit values are multiplied.
#include "title/models/animation/packed_track_builder.h"

#include <algorithm>
#include <array>
#include <span>
#include <vector>

#include "title/maths/scalar_math.h"
#include "title/models/animation/packed_track.h"
#include "title/models/animation/transform_track.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Packs the key matrices of a node into one heap block that starts with the PackedTransformTrack
// record. The keys are gone through twice: the first pass finds the greatest magnitude of each
// number, from which the steps or the choice of floats follow, and only then can the second pass
// quantise the keys and collect their different values. Packing lays the arrays out behind the
// record and points it at them, so freeing the record frees the whole track. Flags, order of steps
// and index width have to agree with what packed_track_evaluate reads.
constexpr Number greatest_shear{0x1FABC8, 0.01};
constexpr Number step_of_greatest{0x20D404, 0.00003051851};  // 1 / the greatest 16-bit value

// Leaves room for the record of 40 bytes and is a multiple of `values_alignment`, so the first
// array needs no padding.
constexpr u32 values_offset = 64;
constexpr u32 values_alignment = 32;

template <class Number, std::size_t count>
using Numbers = std::array<Number, count>;

constexpr u32 align(u32 offset, u32 alignment) {
    return (offset + alignment - 1) / alignment * alignment;
}

/// The greatest magnitudes of each number in a track; multiplied by `step_of_greatest`, they are the steps.
struct Steps {
    Numbers<f32, 9> matrix{};
    Numbers<f32, 3> scale{};
    Numbers<f32, 3> translation{};
};

/// The different values of a component, and which of them each key has.
struct Component {
    std::vector<u8> values;
    std::vector<u16> keys;
    u32 count = 0;

    template <class Value>
    void add(const Value& value) {
        // Taken anew in each call, because inserting can move the bytes. All values of one
        // component must have the same type, or `count` would no longer fit them.
        const auto known = reinterpret_cast<const Value*>(values.data());
        const u32 index = static_cast<u32>(std::find(known, known + count, value) - known);
        // A search without a match ends at `count`, which is also the index that the new value
        // gets. Adding A, B and A gives the keys 0, 1, 0 and a count of 2.
        if (index == count) {
            const auto bytes = reinterpret_cast<const u8*>(&value);
            values.insert(values.end(), bytes, bytes + sizeof(Value));
            ++count;
        }
        // The index fits because packed_track_build allows at most 65535 keys, so it ends at
        // 65534.
        keys.push_back(static_cast<u16>(index));
    }
};

template <std::size_t count>
void widen(Numbers<f32, count>& greatest, const Numbers<f32, count>& numbers) {
    for (std::size_t i = 0; i < count; ++i) {
        // The sign is dropped, as one step serves both directions: -5 and 3 give 5.
        const f32 magnitude = std::fabs(numbers[i]);
        greatest[i] = magnitude > greatest[i] ? magnitude : greatest[i];
    }
}

bool is_any_above(const Numbers<f32, 3>& numbers, f32 limit) {
    return std::ranges::any_of(numbers, [&](f32 number) { return number > limit; });
}

/// The nearest 16-bit multiples of the steps. A number that is 0 in all keys has no step.
template <std::size_t count>
Numbers<s16, count> quantise(const Numbers<f32, count>& numbers, const Numbers<f32, count>& steps) {
    Numbers<s16, count> result{};
    for (std::size_t i = 0; i < count; ++i) {
        // A step of 0 would mean dividing 0 by 0; the result keeps its 0 instead.
        if (steps[i] != 0) {
            // With a greatest magnitude of 2 the step is about 0.000061, so 2 becomes 32767 and -2
            // becomes -32767.
            result[i] = static_cast<s16>(math_round_to_int(static_cast<f32>(f64{numbers[i]} / steps[i])));
        }
    }
    return result;
}

Numbers<f32, 3> numbers_of(const Vec3& vector) {
    return {vector.x, vector.y, vector.z};
}

Numbers<f32, 3> scale_of(const Mat4& key) {
    const auto length_of = [&](int row) { return static_cast<f32>(length(key.axis(row))); };
    return {length_of(0), length_of(1), length_of(2)};
}

Numbers<f32, 9> rotation_and_scale_of(const Mat4& key) {
    const Vec3 &x = key.axis(0), &y = key.axis(1), &z = key.axis(2);
    return {x.x, x.y, x.z, y.x, y.y, y.z, z.x, z.y, z.z};
}

/// Below it a key looks straight up or down and its last angle is 0.
constexpr Ptr<const f64> least_pitch_cosine{0x20FEB0};

/// The angles from which mat4_set_euler_angles makes the key's rotation, in 65536ths of a turn.
Numbers<u16, 3> angles_of(const Mat4& key) {
    // Scale is taken out first, as it is stored apart and would distort the cosine below.
    const Vec3 x = normalised(key.axis(0)), y = normalised(key.axis(1)), z = normalised(key.axis(2));
    const auto angle = [](f64 opposite, f64 adjacent) {
        constexpr Number track_units_in_radian{0x20FEB8, 10430.378000000001};  // the inverse of track_angle_unit
        const f32 units = static_cast<f32>(std::atan2(opposite, adjacent) * track_units_in_radian);
        // The cast wraps negative angles into a full turn: -16384, a quarter turn back, becomes
        // 49152, three quarters forward.
        return static_cast<u16>(math_round_to_int(units));
    };
    // For a rotation this is the cosine of the middle angle, whose sine is z.x. Being a root it is
    // not negative, which keeps the middle angle within a quarter turn either way.
    const f64 cosine_y = std::sqrt(f64{x.x} * x.x + f64{y.x} * y.x);
    if (cosine_y > *least_pitch_cosine) {
        return {angle(-z.y, z.z), angle(z.x, cosine_y), angle(-y.x, x.x)};
    }
    // Here x.x and y.x are both close to 0 and no longer tell an angle. The first angle takes over
    // the whole remaining turn, read from the y axis.
    return {angle(y.z, y.y), angle(z.x, cosine_y), 0};
}

constexpr Number greatest_packed_scale{0x20FEA8, 16};       // above it all scales of a track are kept as floats
constexpr Number greatest_packed_distance{0x20FEBC, 1000};  // above it all translations of a track are kept as floats

struct TrackBuilder {
    u16 flags;
    Steps steps;
    Component rotations, scales, translations;

    bool is(PackedTransformTrack::Flag flag) const { return flags & flag; }

    void measure(const Mat4& key) {
        // Only one of the two groups is widened. The other stays at 0, so a matrix track cannot
        // exceed the scale limit in choose_steps.
        if (is(PackedTransformTrack::holds_matrices)) {
            widen(steps.matrix, rotation_and_scale_of(key));
        } else {
            widen(steps.scale, scale_of(key));
        }
        widen(steps.translation, numbers_of(key.translation()));
    }

    void choose_steps() {
        // The limits have to be compared before the shrinking below, while `steps` still holds the
        // greatest magnitudes.
        if (is_any_above(steps.scale, greatest_packed_scale)) {
            flags |= PackedTransformTrack::scales_are_floats;
        }
        if (is_any_above(steps.translation, greatest_packed_distance)) {
            flags |= PackedTransformTrack::translations_are_floats;
        }
        // A greatest translation of 1000 gives a step of about 0.03, the coarsest that 16-bit
        // translations get. Steps of components kept as floats are shrunk too but not used.
        const auto shrink = [](f32& greatest) { greatest *= step_of_greatest; };
        std::ranges::for_each(steps.matrix, shrink);
        std::ranges::for_each(steps.scale, shrink);
        std::ranges::for_each(steps.translation, shrink);
    }

    void add(const Mat4& key) {
        const auto add_vector = [](Component& component, const Numbers<f32, 3>& vector, bool as_floats,
                                   const Numbers<f32, 3>& vector_steps) {
            if (as_floats) {
                component.add(vector);
            } else {
                // Quantising comes before the search for known values, so keys that differ by less
                // than a step can share one value.
                component.add(quantise(vector, vector_steps));
            }
        };
        if (is(PackedTransformTrack::holds_matrices)) {
            rotations.add(quantise(rotation_and_scale_of(key), steps.matrix));
        } else {
            rotations.add(angles_of(key));
            add_vector(scales, scale_of(key), is(PackedTransformTrack::scales_are_floats), steps.scale);
        }
        add_vector(translations, numbers_of(key.translation()), is(PackedTransformTrack::translations_are_floats),
                   steps.translation);
    }

    /// The steps in the order in which they are read.
    std::vector<f32> steps_in_use() const {
        std::vector<f32> all;
        // Must match the cursor in packed_track_evaluate. A rigid track with float scales and
        // 16-bit translations gets just the three translation steps.
        if (is(PackedTransformTrack::holds_matrices)) {
            all.assign(steps.matrix.begin(), steps.matrix.end());
        } else if (!is(PackedTransformTrack::scales_are_floats)) {
            all.assign(steps.scale.begin(), steps.scale.end());
        }
        if (!is(PackedTransformTrack::translations_are_floats)) {
            all.insert(all.end(), steps.translation.begin(), steps.translation.end());
        }
        return all;
    }

    Ptr<PackedTransformTrack> pack(u32 key_count) const;
};

/// Puts arrays behind each other into a track's block.
struct BlockWriter {
    std::vector<u8> bytes;

    /// Returns the place of the array in the block.
    template <class Array>
    u32 add(const Array& array, u32 alignment) {
        const u32 offset = align(static_cast<u32>(bytes.size()), alignment);
        const auto begin = reinterpret_cast<const u8*>(array.data());
        // Fills the gap up to the aligned place with zeros. At 70 bytes and an alignment of 32 the
        // array starts at 96.
        bytes.resize(offset);
        bytes.insert(bytes.end(), begin, begin + array.size() * sizeof(array[0]));
        return offset;
    }

    /// Returns 0 for a component with one value: it needs no table.
    u32 add_indices(const Component& component, u32 index_width) {
        // Offset 0 is the record's own place, so it cannot be that of an array. pack turns it into
        // null, for which value_of_key returns the first value.
        if (component.count <= 1) {
            return 0;
        }
        if (index_width == 16) {
            return add(component.keys, 1);
        }
        // Narrowing loses nothing, since a width of 8 is chosen only when no component has more
        // than 255 values.
        return add(std::vector<u8>(component.keys.begin(), component.keys.end()), 1);
    }
};

Ptr<PackedTransformTrack> TrackBuilder::pack(u32 key_count) const {
    const u32 greatest_count = std::max({rotations.count, scales.count, translations.count});
    // The component with the most values sets the width for all three tables: 255 values still
    // take 8 bits, 256 take 16.
    const u32 index_width = greatest_count > 255 ? 16 : 8;

    BlockWriter block{std::vector<u8>(values_offset)};
    const u32 rotation_place = block.add(rotations.values, values_alignment);
    const u32 scale_place = block.add(scales.values, values_alignment);
    const u32 translation_place = block.add(translations.values, values_alignment);
    // The tables follow without padding of their own. From this aligned start 16-bit tables stay
    // at even places, as each of them has an even size.
    block.bytes.resize(align(static_cast<u32>(block.bytes.size()), values_alignment));
    const u32 rotation_table = block.add_indices(rotations, index_width);
    const u32 scale_table = block.add_indices(scales, index_width);
    const u32 translation_table = block.add_indices(translations, index_width);
    // May be empty when everything is kept as floats. The pointer then marks the end of the block,
    // and evaluation does not read from it.
    const u32 steps_place = block.add(steps_in_use(), alignof(f32));

    const Ptr<u8> memory = heap_new<u8>(static_cast<u32>(block.bytes.size()));
    if (!memory) {
        return nullptr;
    }
    // Copied before any pointer is made, because the arrays' places are only offsets until the
    // block has its final address.
    std::ranges::copy(block.bytes, memory.get());
    const auto at = [&](u32 place) -> Ptr<void> { return place ? memory + place : nullptr; };
    const auto track = memory.as<PackedTransformTrack>();
    *track = {.key_count = static_cast<u16>(key_count),
              .index_width = static_cast<u16>(index_width),
              .rotation_count = static_cast<u16>(rotations.count),
              .scale_count = static_cast<u16>(scales.count),
              .translation_count = static_cast<u16>(translations.count),
              .flags = flags,
              .steps = at(steps_place).as<f32>(),
              .rotations = at(rotation_place).as<u16>(),
              .scales = is(PackedTransformTrack::holds_matrices) ? nullptr : at(scale_place),
              .translations = at(translation_place),
              .rotation_indices = at(rotation_table),
              .scale_indices = at(scale_table),
              .translation_indices = at(translation_table)};
    return track;
}

bool has_shear(const Mat4& key) {
    const auto are_slanted = [&](int a, int b) {
        // The axes are not normalised, so scale makes the test stricter: a cosine of 0.005 between
        // two axes of length 2 gives 2 * 2 * 0.005 = 0.02, which is above the limit.
        return std::fabs(static_cast<f32>(dot(key.axis(a), key.axis(b)))) > greatest_shear;
    };
    return are_slanted(0, 1) || are_slanted(1, 2) || are_slanted(2, 0);
}

}  // namespace

bool packed_track_is_rigid(std::span<const Mat4> keys) {
    // Without keys the answer is true.
    return std::ranges::none_of(keys, has_shear);
}

GUEST_FUNCTION(sub_00185680, packed_track_build);
Ptr<PackedTransformTrack> packed_track_build(u32 key_count, Ptr<Mat4> matrices, bool rigid) {
    // Counts and indices of a track have 16 bits, so keys beyond 65535 are left out.
    key_count = std::min<u32>(key_count, PackedTransformTrack::key_limit);
    const std::span<const Mat4> keys(matrices.get(), key_count);
    // Only the choice between angles and matrices is made here; choose_steps adds the float flags
    // once the keys are measured.
    TrackBuilder builder{.flags = rigid ? u16{0} : u16{PackedTransformTrack::holds_matrices}};
    std::ranges::for_each(keys, [&](const Mat4& key) { builder.measure(key); });
    builder.choose_steps();
    std::ranges::for_each(keys, [&](const Mat4& key) { builder.add(key); });
    // Zero keys still give a record, with a key count of 0; null means that there was no memory.
    return builder.pack(key_count);
}

GUEST_FUNCTION(sub_00181690, packed_track_complete_job);
// Consumes the job: its keys and the job itself are freed, while the resource stays and receives
// the track.
void packed_track_complete_job(Ptr<TrackBuildJob> job) {
    if (!job) {
        return;
    }
    const bool rigid = packed_track_is_rigid(items(job->keys, job->key_count));
    // The track keeps copies and no pointer to the keys, which can therefore be freed next. If
    // memory runs out the resource gets null.
    job->resource->track = packed_track_build(job->key_count, job->keys, rigid);
    heap_free(job->keys);
    heap_free(job);
}

}  // namespace title
