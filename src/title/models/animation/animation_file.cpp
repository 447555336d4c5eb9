// A text file gives the matrix of each bone and key; a compiled one beside it holds the finished tracks.
#include "title/models/animation/animation_file.h"

#include <algorithm>
#include <cstdio>
#include <string>
#include <utility>

#include "title/files/data_file_buffer.h"
#include "title/files/file_path.h"
#include "title/files/grammar_keyword.h"
#include "title/models/animation/packed_track.h"
#include "title/models/animation/packed_track_builder.h"
#include "title/models/animation/pose_blend.h"
#include "title/models/model_system.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Turns the name of an animation file into an AnimationData, whose table holds one track pointer
// per node. Loading tries the compiled file first and parses the text only when that yields
// nothing. The text handlers share one AnimationWork: key matrices gather in it, the end of each
// node packs them into a track, and the end of the animation hands all tracks to the result and
// frees the record. Release has to know which way an animation came, because stored tracks lie
// inside a file's data while built ones are blocks of their own.
Ptr<Ptr<PackedTransformTrack>> create_track_table() {
    return heap_new<Ptr<PackedTransformTrack>>(AnimationData::track_limit);
}

Ptr<AnimationData> take_animation(DataItemReader& items) {
    const auto animation = items.take_needed<AnimationData>();
    // The count comes from the file and later indexes a table of `track_limit` entries, so a
    // larger one is refused before anything is written.
    if (!animation || animation->track_count > AnimationData::track_limit) {
        return nullptr;
    }
    items.take();  // a table of as many pointers, which mean nothing in a file
    animation->stored_tracks = packed_track_take(items, animation->track_count);
    animation->tracks = animation->stored_tracks ? create_track_table() : nullptr;
    if (!animation->tracks) {
        return nullptr;
    }
    // Tells animation_file_release not to free the tracks one by one.
    animation->flags |= AnimationData::is_stored;
    animation->cached_poses = {};
    for (u32 i = 0; i < animation->track_count; ++i) {
        const Ptr<PackedTransformTrack> track = animation->stored_tracks + i;
        // Null is the mark for a node without a track. The reader in packed_track.cpp sets the key
        // count of a damaged track to 0, so such a track drops out here while the others are kept.
        animation->tracks[i] = track->key_count ? track : nullptr;
    }
    return animation;
}

Ptr<AnimationData> load_compiled(Ptr<char> file_name) {
    DataItemReader items{data_file_buffer_open(file_name), {}};
    if (!items.buffer) {
        return nullptr;
    }
    constexpr u32 holds_animation = 1;  // the game's reader of tracks looks for this
    data_file_buffer_set_mode(items.buffer, holds_animation);
    const Ptr<AnimationData> animation = take_animation(items);
    data_file_buffer_set_mode(items.buffer, 0);
    data_file_buffer_close(items.buffer);
    if (!animation) {
        std::fprintf(stderr, "[MODEL] %s is damaged\n", file_name.get());
        // take_animation cannot fail once it has the table of tracks, so only the blocks that the
        // reader collected are left to free.
        std::ranges::for_each(items.blocks, heap_free);
    }
    return animation;
}

}  // namespace

u32 AnimationData::key_count() const {
    const auto all_tracks = items(tracks, track_count);
    // Skipped nodes are null and are passed over; the first real track speaks for all. A null
    // followed by a track of 30 keys gives 30.
    const auto track = std::ranges::find_if(all_tracks, [](auto each) { return static_cast<bool>(each); });
    return track == all_tracks.end() ? 0 : (*track)->key_count;
}

GUEST_FUNCTION(sub_00170C00, animation_file_load);
Ptr<AnimationData> animation_file_load(Ptr<char> file_name) {
    // The ending is added to the whole name, not put in place of the old one: "walk.txt" becomes
    // "walk.txt.anc".
    const GuestText compiled_name(std::string(file_name.get()) + Text{0x20F8B8, ".anc"}.get());
    const GuestLocal<Ptr<AnimationData>> animation;
    if (file_path_exists(compiled_name)) {
        *animation = load_compiled(compiled_name);
    }
    // A compiled file that exists but could not be taken leaves null as well, so the text file
    // also serves as the fallback for a damaged one.
    if (!*animation && file_path_exists(file_name)) {
        grammar_parse_section(file_name, *animation_section, animation.ptr());
    }
    return *animation;
}

GUEST_FUNCTION(sub_00170D70, animation_file_release);
void animation_file_release(Ptr<char>, Ptr<AnimationData> animation) {
    if (!animation) {
        return;
    }
    // Has to run while the animation and its list of cached poses still exist.
    pose_blend_forget_keys(*animation);
    if (!(animation->flags & AnimationData::is_stored)) {
        std::ranges::for_each(items(animation->tracks, animation->track_count), heap_free);
    }
    heap_free(animation->tracks);
    heap_free(animation);
}

GUEST_FUNCTION(sub_00170920, animation_file_begin);
Ptr<AnimationWork> animation_file_begin(Ptr<Ptr<AnimationData>> result) {
    const auto work = heap_new_temporary<AnimationWork>();
    if (work) {
        work->result = result;
    }
    return work;
}

GRAMMAR_KEYWORD(sub_00170A00, animation_file_read_key_count);
void animation_file_read_key_count(Ptr<AnimationWork> work, s32 count) {
    heap_free(work->keys);
    // A track stores its key count in 16 bits: 70000 becomes 65535, and a negative count becomes
    // 0. If the allocation then fails, the count drops to 0 and animation_file_read_key_matrix
    // ignores the keys that follow.
    const u32 key_count = static_cast<u32>(std::clamp(count, 0, PackedTransformTrack::key_limit));
    work->keys = heap_new_temporary<Mat4>(key_count);
    work->key_count = work->keys ? key_count : 0;
    work->is_rigid = false;
}

GUEST_FUNCTION(sub_00170A40, animation_file_begin_node);
Ptr<AnimationWork> animation_file_begin_node(Ptr<AnimationWork> work) {
    if (work) {
        // Only the skip mark is reset. Matrices, key count and rigidity carry over from the node
        // before until a handler changes them.
        work->is_skipped = false;
    }
    return work;
}

GRAMMAR_KEYWORD(sub_00170B50, animation_file_read_rigid);
void animation_file_read_rigid(Ptr<AnimationWork> work, s32 is_rigid) {
    if (is_rigid == 0 || is_rigid == 1) {
        work->is_rigid = is_rigid;
    }
}

GRAMMAR_KEYWORD(sub_00170B80, animation_file_read_skip);
void animation_file_read_skip(Ptr<AnimationWork> work) {
    work->is_skipped = true;
}

GRAMMAR_KEYWORD(sub_00170B90, animation_file_read_key_matrix);
void animation_file_read_key_matrix(Ptr<AnimationWork> work, s32 key, Mat4 matrix) {
    // The cast turns a negative key into a huge one, so a single comparison refuses both ends of
    // the range.
    if (static_cast<u32>(key) < work->key_count) {
        work->keys[key] = matrix;
    }
}

GUEST_FUNCTION(sub_00170A50, animation_file_end_node);
void animation_file_end_node(Ptr<AnimationWork> work) {
    if (!work || work->track_count == AnimationData::track_limit) {
        return;
    }
    if (!work->is_skipped) {
        // A 0 in the file does not force a matrix track, since the keys are still tested for
        // shear. A 1 settles it without the test.
        work->is_rigid = work->is_rigid || packed_track_is_rigid(items(work->keys, work->key_count));
        work->tracks[work->track_count] = packed_track_build(work->key_count, work->keys, work->is_rigid);
    }
    // Skipped nodes count too, so that a track's index stays the number of its node in the file.
    ++work->track_count;
}

GUEST_FUNCTION(sub_00170950, animation_file_end);
void animation_file_end(Ptr<AnimationWork> work) {
    if (!work) {
        return;
    }
    const std::span tracks = std::span(work->tracks).first(work->track_count);
    const auto animation = heap_new<AnimationData>();
    const auto table = animation ? create_track_table() : nullptr;
    if (table) {
        // A null comes from a skipped node or from a track that got no memory; either makes the
        // animation partial.
        const bool is_partial = std::ranges::count(tracks, nullptr) != 0;
        animation->flags = is_partial ? AnimationData::is_partial : 0;
        animation->track_count = static_cast<u16>(tracks.size());
        animation->tracks = table;
        std::ranges::copy(tracks, table.get());
        // The tracks now belong to the new animation. Release accepts the null that is exchanged
        // when no animation came before.
        animation_file_release(nullptr, std::exchange(*work->result, animation));  // of several, the last one counts
    } else {
        // Without a table nobody takes over the tracks, so they are freed here and the result
        // keeps what it had.
        std::ranges::for_each(tracks, heap_free);
        heap_free(animation);
    }
    heap_free(work->keys);
    heap_free(work);
}

}  // namespace title
