// Defines the compact form in which keyed transforms are kept in memory and reads arrays of them from data files.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

struct DataItemReader;

/// Two key numbers and the weight between them.
struct KeyBlend {
    u32 keys[2];
    f32 weights[2];  // of the two keys
};
static_assert(sizeof(KeyBlend) == 16);

/// Keyed transforms in compact form. Each component of a key is one of the different values that it has in the track.
struct PackedTransformTrack {
    enum Flag : u16 {
        holds_matrices = 0x1,  // each rotation has nine elements in place of three angles, and there is no scale
        scales_are_floats = 0x2,
        translations_are_floats = 0x4,
    };
    static constexpr s32 key_limit = 0xFFFF;

    u16 key_count;
    u16 index_width;        // bits of an entry of the index tables: 8 or 16
    u16 rotation_count;     // different values
    u16 scale_count;        // different values; 0 for a matrix track
    u16 translation_count;  // different values
    u16 flags;
    /// By which the 16-bit values are multiplied: 9 for the matrix or 3 for the scale, then 3 for the translation; none
    /// for what is stored as floats.
    Ptr<f32> steps;
    Ptr<u16> rotations;             // three angles, 65536 for a full turn, or nine signed elements
    Ptr<void> scales;               // three s16 or three f32 each
    Ptr<void> translations;         // three s16 or three f32 each
    Ptr<void> rotation_indices;     // u8 or u16 for each key; null: all keys have the first value
    Ptr<void> scale_indices;        // as rotation_indices
    Ptr<void> translation_indices;  // as rotation_indices
};
static_assert(sizeof(PackedTransformTrack) == 40);

/// Writes the transform of a track's key, of the last one for keys beyond it; the identity when there are none.
void packed_track_evaluate(Ptr<PackedTransformTrack> track, u32 key, Mat4& out);

/// Lets the first of two keys hold until the second one's time where a track cuts between them, as the camera of a
/// cutscene does: it comes much farther there than before and after, or turns much more.
void packed_track_hold_at_cut(Ptr<PackedTransformTrack> track, KeyBlend& keys);

/// Writes the weighted sum of the transforms of two keys.
void packed_track_blend(Ptr<PackedTransformTrack> track, const KeyBlend& keys, Mat4& out);

/// Reads an array of tracks from a data file; null when the file ends too early. Only the game knows in which order a
/// track's arrays lie there.
inline constexpr Original<Ptr<PackedTransformTrack>(Ptr<DataFileBuffer> file, u32 count)> packed_track_read_records{
    0x00185280};

/// The same for a reader that keeps count of what it takes.
Ptr<PackedTransformTrack> packed_track_take(DataItemReader& items, u32 count);

}  // namespace title
