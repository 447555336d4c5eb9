// Defines the compact form in which keyed transforms are kept in memory and reads arrays of them from data files.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Reads an array of 40-byte track headers from a data file and points each one that has keys at the items that follow;
/// returns the array.
inline constexpr Original<Ptr<PackedTransformTrack>(Ptr<DataFileBuffer> file, u32 count)> packed_track_read_records{
    0x00185280};

/// Writes the transform of one key of a track.
inline constexpr Original<void(Ptr<PackedTransformTrack> track, u32 key, Mat4& out)> packed_track_evaluate{0x00185320};

/// Writes the weighted sum of the transforms of two keys of a track.
inline constexpr Original<void(Ptr<PackedTransformTrack> track, const KeyBlend& keys, Mat4& out)> packed_track_blend{
    0x00185620};

}  // namespace title
