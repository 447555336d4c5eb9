// A text file gives the matrix of each key; a compiled one beside it holds the track as it is kept in memory.
#include "title/models/animation/transform_track.h"

#include <algorithm>
#include <cstdio>
#include <string>
#include <utility>

#include "title/files/data_file_buffer.h"
#include "title/files/file_path.h"
#include "title/files/grammar_keyword.h"
#include "title/files/resource_cache.h"
#include "title/models/animation/packed_track.h"
#include "title/models/animation/packed_track_builder.h"
#include "title/models/animation/track_player.h"
#include "title/system/heap.h"

namespace title {

namespace {

// The items are taken in the order in which the file stores them: record, visibility, track.
// Visibility is the only one that may be absent, and nothing is freed here on failure.
Ptr<TrackResource> take_resource(DataItemReader& items) {
    const auto resource = items.take_needed<TrackResource>();
    const DataItem visibility = items.take();
    const auto track = packed_track_take(items, 1);
    if (!resource || !track) {
        return nullptr;
    }
    // The three fields are set anew, since pointers and ownership hold only for this load and not
    // for what the file contained.
    resource->is_stored = 1;
    resource->track = track;
    // The number of bytes can be checked only now, because the key count comes with the track,
    // which lies behind them.
    resource->visibility = visibility.records<u8>(track->key_count);
    return resource;
}

// For a damaged file it frees every block that was taken and returns null, after which
// transform_track_load tries the text file.
Ptr<TrackResource> load_compiled(Ptr<char> file_name) {
    DataItemReader items{data_file_buffer_open(file_name), {}};
    if (!items.buffer) {
        return nullptr;
    }
    const Ptr<TrackResource> resource = take_resource(items);
    data_file_buffer_close(items.buffer);
    if (!resource) {
        std::fprintf(stderr, "[MODEL] %s is damaged\n", file_name.get());
        std::ranges::for_each(items.blocks, heap_free);
    }
    return resource;
}

}  // namespace

// Holds the grammar that transform_track_register defines; text files can be parsed only after
// that.
constexpr Ptr<Ptr<GrammarSection>> track_section{0x373D08};

GUEST_FUNCTION(sub_001821E0, transform_track_register);
void transform_track_register() {
    constexpr Text key_hidden_keyword{0x20FE60, "hide"};  // key number, and whether the frame is hidden
    // The count goes up even when nothing is left to do. Only the call that finds 0 registers, so
    // type, extension and grammar are set up once.
    if ((*track_use_count)++ != 0) {
        return;
    }
    *track_player_type = typed_object_register_type({.place_frame = track_player_update,
                                                     .last_frame = track_player_last_key,
                                                     .release_member = track_player_release_member});
    resource_type_register(track_extension, transform_track_load, transform_track_release);
    *track_section = grammar_section_define(nullptr, Text{0x20FE68, "track"}, transform_track_section_open,
                                            packed_track_complete_job,
                                            {{key_count_keyword, transform_track_set_key_count},
                                             {key_matrix_keyword, transform_track_set_key_matrix},
                                             {key_hidden_keyword, transform_track_set_key_hidden}});
}

GUEST_FUNCTION(sub_00181870, transform_track_load);
Ptr<TrackResource> transform_track_load(Ptr<char> name) {
    // The ending is added behind the existing one: "walk.trk" leads to "walk.trk.trc".
    const GuestText compiled_name(std::string(name.get()) + Text{0x20FE58, ".trc"}.get());
    const GuestLocal<Ptr<TrackResource>> resource;
    if (file_path_exists(compiled_name)) {
        *resource = load_compiled(compiled_name);
    }
    // Reached without a compiled file and also when that was damaged. The section writes its
    // result through the pointer to the local slot.
    if (!*resource && file_path_exists(name)) {
        grammar_parse_section(name, *track_section, resource.ptr());
    }
    return *resource;
}

GUEST_FUNCTION(sub_00181990, transform_track_release);
void transform_track_release(Ptr<char>, Ptr<TrackResource> resource) {
    // In a stored resource both pointers lead into the data block, so they must not be freed one
    // by one.
    if (resource && !resource->is_stored) {
        heap_free(resource->track);
        heap_free(resource->visibility);
    }
    heap_free(resource);
}

GUEST_FUNCTION(sub_00181650, transform_track_section_open);
Ptr<TrackBuildJob> transform_track_section_open(Ptr<Ptr<TrackResource>> slot) {
    // The resource lasts as long as the track is loaded, while the job lives only during parsing
    // and comes from the temporary heap. If only the job fails, the resource still goes into the
    // slot without a track, which the players test for.
    const auto resource = heap_new<TrackResource>();
    const auto job = resource ? heap_new_temporary<TrackBuildJob>() : nullptr;
    if (job) {
        job->resource = resource;
    }
    // Puts the new resource, or null if there was no memory, into the slot before the one of an
    // earlier section is released.
    transform_track_release(nullptr, std::exchange(*slot, resource));  // of several, the last one counts
    return job;
}

GRAMMAR_KEYWORD(sub_00181780, transform_track_set_key_count);
void transform_track_set_key_count(Ptr<TrackBuildJob> job, s32 count) {
    // A second count in the same section throws away the keys and visibility gathered so far.
    heap_free(job->keys);
    heap_free(job->resource->visibility);
    const u32 key_count = static_cast<u32>(std::clamp(count, 0, PackedTransformTrack::key_limit));
    job->keys = heap_new_temporary<Mat4>(key_count);
    job->resource->visibility = heap_new<u8>(key_count);
    // The count stays 0 unless both arrays exist. The two keywords below test only this number, so
    // they never write through a null pointer.
    job->key_count = job->keys && job->resource->visibility ? key_count : 0;
}

GRAMMAR_KEYWORD(sub_001817D0, transform_track_set_key_matrix);
void transform_track_set_key_matrix(Ptr<TrackBuildJob> job, s32 key, GrammarArguments numbers) {
    // The conversion lets one comparison catch both ends: key -1 becomes 4294967295 and fails like
    // a key that is too large.
    if (static_cast<u32>(key) < job->key_count) {
        // A key takes sixteen numbers in a row, so key 2 begins at element 32.
        const Ptr<f32> elements = job->keys.as<f32>() + 16 * key;
        // Ends at the first number that is missing; the elements after it keep what they held.
        for (u32 i = 0; i < 16 && numbers[i]; ++i) {
            elements[i] = grammar_read_number(numbers[i]);
        }
    }
}

GRAMMAR_KEYWORD(sub_00181830, transform_track_set_key_hidden);
void transform_track_set_key_hidden(Ptr<TrackBuildJob> job, s32 key, s32 is_hidden) {
    if (static_cast<u32>(key) < job->key_count) {
        // The file says whether the frame is hidden, but the byte says whether it is shown, so 0
        // becomes 1 and anything else becomes 0.
        job->resource->visibility[key] = is_hidden == 0;
    }
}

}  // namespace title
