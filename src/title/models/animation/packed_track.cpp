// The other way round than packed_track_builder.cpp: from compact keys to matrices, for every animated bone and frame.
#include "title/models/animation/packed_track.h"

#include <algorithm>
#include <cstdio>

#include "guest/substitute.h"
#include "title/files/data_file_buffer.h"
#include "title/files/resource_loader.h"
#include "title/maths/matrix.h"
#include "title/maths/matrix_builders.h"

namespace title {

namespace {

// Turns compact keys back into matrices and checks tracks that come from data files. Evaluation
// finds each component through its index table and multiplies 16-bit values by steps, which it
// reads through one cursor that the read functions move on. This is why matrix or scale must be
// read before the translation. Blending evaluates two keys and mixes them, and
// packed_track_hold_at_cut may replace the second key beforehand. Sizes and indices are checked
// once, when a track is taken from a file, because evaluation relies on them.
constexpr u32 matrix_elements = 9;

/// Which of a component's values a key has.
u32 value_of_key(Ptr<void> indices, u32 index_width, u32 key) {
    if (!indices) {
        return 0;
    }
    return index_width == 8 ? indices.as<u8>()[key] : indices.as<u16>()[key];
}

/// Reads a vector. One of 16-bit values takes its steps.
Vec3 read_vector(Ptr<void> values, u32 index, bool are_floats, const f32*& steps) {
    // Floats have no entries among the steps, so the cursor must stay where it is for the
    // component that follows.
    if (are_floats) {
        return values.as<Vec3>()[index];
    }
    const s16* const value = (values.as<s16>() + 3 * index).get();
    const Vec3 vector{value[0] * steps[0], value[1] * steps[1], value[2] * steps[2]};
    steps += 3;
    return vector;
}

void read_matrix(const s16* elements, Mat4& out, const f32*& steps) {
    // Each of the nine elements has its own step. Afterwards the cursor stands at the steps of the
    // translation.
    for (int row = 0; row < 3; ++row, elements += 3, steps += 3) {
        out.axis(row) = {elements[0] * steps[0], elements[1] * steps[1], elements[2] * steps[2]};
    }
}

void read_angles(const u16* angles, Mat4& out) {
    constexpr Number track_angle_unit{0x20FEAC, 0.0000958738};  // radians; 65536 units are a full turn
    // An angle of 16384 gives 16384 * 0.0000958738 = 1.5708 radians, a quarter turn.
    const f32 unit = track_angle_unit;
    mat4_set_euler_angles(out, angles[0] * unit, angles[1] * unit, angles[2] * unit);
}

bool are_indices_sound(const DataItem& indices, const PackedTransformTrack& track, u32 value_count) {
    if (!indices.data) {
        // Without a table each key reads value 0, so at least one value has to exist.
        return value_count > 0;
    }
    // 300 keys with 16-bit indices need 300 * 16 / 8 = 600 bytes.
    if (u64{track.key_count} * track.index_width / 8 > indices.size) {
        return false;
    }
    for (u32 key = 0; key < track.key_count; ++key) {
        if (value_of_key(indices.data, track.index_width, key) >= value_count) {
            return false;
        }
    }
    return true;
}

/// Points a track at its arrays; false when they cannot be its own.
bool take_arrays(DataItemReader& items, PackedTransformTrack& track) {
    // Each call moves the reader on, even for an array that the track lacks, so the calls must
    // keep the order of the record's fields.
    const DataItem steps = items.take(), rotations = items.take(), scales = items.take(), translations = items.take();
    const DataItem rotation_indices = items.take(), scale_indices = items.take(), translation_indices = items.take();
    track.steps = steps.data.as<f32>();
    track.rotations = rotations.data.as<u16>();
    track.scales = scales.data;
    track.translations = translations.data;
    track.rotation_indices = rotation_indices.data;
    track.scale_indices = scale_indices.data;
    track.translation_indices = translation_indices.data;

    const bool has_matrices = track.flags & PackedTransformTrack::holds_matrices;
    const bool has_scale_steps = !has_matrices && !(track.flags & PackedTransformTrack::scales_are_floats);
    const bool has_translation_steps = !(track.flags & PackedTransformTrack::translations_are_floats);
    // A matrix track with 16-bit translations needs 9 + 3 = 12 steps; a track whose scales and
    // translations are both floats needs none.
    const u32 step_count = (has_matrices ? matrix_elements : 0) + 3 * has_scale_steps + 3 * has_translation_steps;
    const auto has_vectors = [](const DataItem& values, u32 count, bool are_quantised) {
        return count * (are_quantised ? 3 * sizeof(s16) : sizeof(Vec3)) <= values.size;
    };
    // The width is tested before the tables are read, since value_of_key takes any width but 8 for
    // 16. Scales of a matrix track go unchecked because evaluation does not read them.
    return (track.index_width == 8 || track.index_width == 16) && step_count * sizeof(f32) <= steps.size &&
           track.rotation_count * (has_matrices ? matrix_elements : 3) * sizeof(s16) <= rotations.size &&
           has_vectors(translations, track.translation_count, has_translation_steps) &&
           are_indices_sound(rotation_indices, track, track.rotation_count) &&
           are_indices_sound(translation_indices, track, track.translation_count) &&
           (has_matrices || (has_vectors(scales, track.scale_count, has_scale_steps) &&
                             are_indices_sound(scale_indices, track, track.scale_count)));
}

}  // namespace

GUEST_FUNCTION(sub_00185320, packed_track_evaluate);
void packed_track_evaluate(Ptr<PackedTransformTrack> track_record, u32 key, Mat4& out) {
    const PackedTransformTrack& track = *track_record;
    // Gives a track without keys its result, and the others the fourth column, which the reads
    // below do not write.
    out = identity;
    if (track.key_count == 0) {
        return;
    }
    // The test for 0 keys above keeps the subtraction from wrapping. Thanks to the limit, callers
    // may ask for the key after the last one.
    key = std::min(key, track.key_count - 1u);
    const auto value_in = [&](Ptr<void> indices) { return value_of_key(indices, track.index_width, key); };
    const f32* steps = track.steps.get();
    const u32 rotation = value_in(track.rotation_indices);
    if (track.flags & PackedTransformTrack::holds_matrices) {
        read_matrix((track.rotations.as<s16>() + matrix_elements * rotation).get(), out, steps);
    } else {
        read_angles((track.rotations + 3 * rotation).get(), out);
        const Vec3 scale = read_vector(track.scales, value_in(track.scale_indices),
                                       track.flags & PackedTransformTrack::scales_are_floats, steps);
        // The angles fill the rows with a pure rotation, so the scale has to come after them. In a
        // matrix track the elements already contain it.
        out.axis(0) *= scale.x;
        out.axis(1) *= scale.y;
        out.axis(2) *= scale.z;
    }
    out.translation() = read_vector(track.translations, value_in(track.translation_indices),
                                    track.flags & PackedTransformTrack::translations_are_floats, steps);
}

/// How far a track brings what it moves from a key to the next one. A turn by 60 degrees counts as much as a metre.
static f32 way_from(Ptr<PackedTransformTrack> track, u32 key) {
    constexpr f32 reach = 100;
    Mat4 from, to;
    packed_track_evaluate(track, key, from);
    packed_track_evaluate(track, key + 1, to);
    const auto turned = [&](int axis) { return distance(from.axis(axis), to.axis(axis)); };
    // In a turn by 60 degrees the tip of an axis of length 1 moves by 2 * sin(30°) = 1, which
    // `reach` turns into 100. The greatest of the three counts, since an axis that is turned about
    // does not move itself.
    return distance(from.translation(), to.translation()) + reach * std::max({turned(0), turned(1), turned(2)});
}

static bool cuts(Ptr<PackedTransformTrack> track, u32 key, u32 next) {
    constexpr f32 shortest_cut = 100, times_farther = 5;
    // A cut is judged against the steps before and after it, so both must exist. With 10 keys only
    // the steps from key 1 to key 7 qualify, and a jump from the last key back to the first does
    // not.
    if (key == 0 || next != key + 1 || next + 1 >= track->key_count) {
        return false;
    }
    const f32 way = way_from(track, key);
    // A way of 300 between ways of 20 and 50 is a cut, as 5 * 50 = 250. With 70 in place of 50 the
    // limit is 350 and the keys are blended as usual.
    return way > shortest_cut && way > times_farther * std::max(way_from(track, key - 1), way_from(track, next));
}

void packed_track_hold_at_cut(Ptr<PackedTransformTrack> track, KeyBlend& keys) {
    if (cuts(track, keys.keys[0], keys.keys[1])) {
        // Both weights now fall on the same key, so the blend returns it unchanged as long as they
        // add up to 1.
        keys.keys[1] = keys.keys[0];
    }
}

GUEST_FUNCTION(sub_00185620, packed_track_blend);
void packed_track_blend(Ptr<PackedTransformTrack> track, const KeyBlend& blend, Mat4& out) {
    Mat4 first, second;
    packed_track_evaluate(track, blend.keys[0], first);
    packed_track_evaluate(track, blend.keys[1], second);
    mat4_weighted_sum(out, first, blend.weights[0], second, blend.weights[1]);
}

Ptr<PackedTransformTrack> packed_track_take(DataItemReader& items, u32 count) {
    if (items.is_lost) {
        return nullptr;
    }
    const Ptr<u8> data_before = items.buffer->data;
    const auto tracks = packed_track_read_records(items.buffer, count);
    // A data pointer that changed during the call means a new block. It is noted so that the
    // caller can free it if loading fails later.
    if (items.buffer->data && items.buffer->data != data_before) {
        items.blocks.push_back(items.buffer->data);
    }
    items.is_lost = !tracks;
    return tracks;
}

/// Reads the arrays in the order of their fields; those that a track lacks are empty. A damaged track has no keys.
static Ptr<PackedTransformTrack> read_in_field_order(Ptr<DataFileBuffer> file, u32 count) {
    DataItemReader items{file, {}};
    const auto tracks = items.take_needed<PackedTransformTrack>(count);
    for (u32 i = 0; tracks && i < count; ++i) {
        // For a track without keys nothing is taken from the file, so the reader already stands at
        // the arrays of the next track.
        if (tracks[i].key_count && !take_arrays(items, tracks[i])) {
            std::fprintf(stderr, "[MODEL] %s: a movement track is damaged\n", resource_name_being_read().c_str());
            // Evaluation then returns the identity before it follows any of the pointers that
            // take_arrays has set.
            tracks[i].key_count = 0;
        }
    }
    // One damaged track only loses its keys, but a file that ended too early makes the whole array
    // unusable.
    return items.is_lost ? nullptr : tracks;
}
GUEST_SUBSTITUTE(sub_00185280, read_in_field_order);

}  // namespace title
