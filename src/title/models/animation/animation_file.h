// Loads the animations of skeletons from their files.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// Loaded animation with one track per bone.
struct AnimationData {
    static constexpr u32 track_limit = 64;
    enum Flag : u8 {
        is_stored = 0x1,   // its tracks lie in the data block of a compiled file
        is_partial = 0x2,  // some nodes have no track: it can only lie on top of other animations
    };

    u8 flags;
    u16 track_count;  // one for each node of its file
    Ptr<PackedTransformTrack> stored_tracks;
    Ptr<Ptr<PackedTransformTrack>> tracks;  // `track_limit` of them; null where a node has none
    ListHead cached_poses;                  // PoseCacheEntry records that any skeleton can share
    u8 unknown_16[8];

    /// Keys of every track; 0 when there are no tracks.
    u32 key_count() const;
};
static_assert(sizeof(AnimationData) == 24);

/// Animation while its text file is read.
struct AnimationWork {
    u32 track_count;  // nodes that the file has described
    u32 key_count;
    b8 is_rigid;     // the node's keys turn and move without shear; stays set for the next nodes
    b8 is_skipped;   // the node gets no track
    Ptr<Mat4> keys;  // of the current node
    Ptr<PackedTransformTrack> tracks[AnimationData::track_limit];
    Ptr<Ptr<AnimationData>> result;  // gets the finished animation
};
static_assert(sizeof(AnimationWork) == 276);

/// Loads an animation from its compiled file, or else from the text file that is named; null when there is none.
Ptr<AnimationData> animation_file_load(Ptr<char> file_name);
void animation_file_release(Ptr<char> file_name, Ptr<AnimationData> animation);

// Handlers of the text file, whose sections below the first one share its work record.

Ptr<AnimationWork> animation_file_begin(Ptr<Ptr<AnimationData>> result);
void animation_file_read_key_count(Ptr<AnimationWork> work, s32 count);
Ptr<AnimationWork> animation_file_begin_node(Ptr<AnimationWork> work);
void animation_file_read_rigid(Ptr<AnimationWork> work, s32 is_rigid);
void animation_file_read_skip(Ptr<AnimationWork> work);
void animation_file_read_key_matrix(Ptr<AnimationWork> work, s32 key, Mat4 matrix);

/// Makes the track of the node that was described.
void animation_file_end_node(Ptr<AnimationWork> work);

/// Makes the animation of all tracks.
void animation_file_end(Ptr<AnimationWork> work);

}  // namespace title
