// Loads keyed movement tracks from packed or text files.
#pragma once

#include "guest/guest.h"
#include "title/files/grammar_parser.h"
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
    Ptr<u8> visibility;  // one byte for each key, 1: the frame is shown; null: the track neither shows nor hides it
};
static_assert(sizeof(TrackResource) == 12);

/// Registers the track player type, the track files and their grammar on the first call; counts every call.
void transform_track_register();

/// Load and release track files. The compiled file is used when there is one; null when there is no file at all.
Ptr<TrackResource> transform_track_load(Ptr<char> name);
void transform_track_release(Ptr<char> name, Ptr<TrackResource> resource);

/// Creates the track that a section describes, stores it in the loader's slot and returns the job that gathers its
/// keys.
Ptr<TrackBuildJob> transform_track_section_open(Ptr<Ptr<TrackResource>> slot);

// Keywords. The number of keys comes first, and only keys below it count. Those of which the file does not speak are
// hidden.

void transform_track_set_key_count(Ptr<TrackBuildJob> job, s32 count);
void transform_track_set_key_matrix(Ptr<TrackBuildJob> job, s32 key, GrammarArguments numbers);
void transform_track_set_key_hidden(Ptr<TrackBuildJob> job, s32 key, s32 is_hidden);

inline constexpr Ptr<u32> track_use_count{0x373D0C};

inline constexpr Text track_extension{0x20DEF8, "trk"};
inline constexpr Text key_matrix_keyword{0x20DF98, "place"};  // key number and sixteen numbers of its matrix
inline constexpr Text key_count_keyword{0x20F8DC, "keys"};    // camera sequences give their length with it

}  // namespace title
