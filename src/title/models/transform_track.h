// Loads keyed movement tracks from packed or text files.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Key matrices gathered while a track's text definition is read.
struct TrackBuildJob {
    Ptr<TrackResource> resource;  // gets the finished track
    u32 key_count;
    Ptr<Mat4> keys;  // on the temporary heap
};
static_assert(sizeof(TrackBuildJob) == 12);

/// Loaded transform track with its visibility bytes.
struct TrackResource {
    /// 1: read from the packed file, whose data block holds track and visibility; 0: built from text, owns both.
    u16 is_stored;
    Ptr<PackedTransformTrack> track;
    Ptr<u8> visibility;  // one byte for each key, 1: the frame is shown
};
static_assert(sizeof(TrackResource) == 12);

inline constexpr Ptr<Ptr<GrammarSection>> track_section{0x373D08};
inline constexpr Ptr<u32> track_use_count{0x373D0C};

inline constexpr Ptr<char> track_extension{0x20DEF8};
inline constexpr Ptr<char> key_matrix_keyword{0x20DF98};     // key number and sixteen numbers of its matrix
inline constexpr Ptr<char> key_count_keyword{0x20F8DC};      // camera sequences give their length with it
inline constexpr Ptr<char> compiled_track_ending{0x20FE58};  // put behind a track's name
inline constexpr Ptr<char> key_hidden_keyword{0x20FE60};     // key number, and whether the frame is hidden
inline constexpr Ptr<char> track_section_name{0x20FE68};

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
