// Loads keyed movement tracks from packed or text files.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Opens a track section of a text file: creates the resource, stores it in the caller's slot and returns the build
/// job.
inline constexpr Original<Ptr<TrackBuildJob>(Ptr<Ptr<TrackResource>> slot)> transform_track_section_open{0x00181650};

/// Keyword: sets the number of keys and allocates the key matrices and the visibility bytes.
inline constexpr Original<void(Ptr<TrackBuildJob> job, Ptr<Ptr<char>> arguments)> transform_track_set_key_count{
    0x00181780};

/// Keyword: stores the sixteen numbers of one key's matrix.
inline constexpr Original<void(Ptr<TrackBuildJob> job, Ptr<Ptr<char>> arguments)> transform_track_set_key_matrix{
    0x001817D0};

/// Keyword: marks one key as shown when the number is 0 and as hidden otherwise.
inline constexpr Original<void(Ptr<TrackBuildJob> job, Ptr<Ptr<char>> arguments)> transform_track_set_key_hidden{
    0x00181830};

/// Resource loader: reads the packed form of a track file when it exists, else the text form; returns 0 when neither
/// does.
inline constexpr Original<Ptr<TrackResource>(Ptr<char> name)> transform_track_load{0x00181870};

/// Resource release: frees the loaded track; the name is not used.
inline constexpr Original<void(Ptr<char> name, Ptr<TrackResource> resource)> transform_track_release{0x00181990};

/// Registers the track player type, the track file kind and its text grammar on the first call and counts every call.
inline constexpr Original<void()> transform_track_register{0x001821E0};

}  // namespace title
