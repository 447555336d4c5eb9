// Loads the animations of skeletons from their files.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// Loaded animation with one track per bone.
struct AnimationData {
    /// Bit 0: lies in the data block of a compiled file; bit 1: a node has no track, so the animation takes no part in
    /// blending.
    u8 flags;
    u16 track_count;                        // one for each node of its file
    Ptr<void> stored_tracks;                // track records of a compiled file, 40 bytes apart
    Ptr<Ptr<PackedTransformTrack>> tracks;  // null where a node has none
    ListHead cached_poses;                  // PoseCacheEntry records that any skeleton can share
    u8 unknown_16[8];
};
static_assert(sizeof(AnimationData) == 24);

/// Animation while its text file is read.
struct AnimationWork {
    u32 track_count;  // nodes that the file has described
    u32 key_count;
    /// The node's keys turn and move without scale or shear; stays set for the next nodes.
    bool is_rigid;
    bool is_skipped;                       // the node gets no track
    Ptr<Mat4> keys;                        // of the current node, one for each key
    Ptr<PackedTransformTrack> tracks[64];  // in the file's order; null where a node was skipped
    Ptr<Ptr<AnimationData>> result;        // gets the finished animation
};
static_assert(sizeof(AnimationWork) == 276);

inline constexpr Ptr<char> skip_track_keyword{0x2091E0};         // the node gets no track
inline constexpr Ptr<char> compiled_animation_ending{0x20F8B8};  // four characters, added to the name of the text file
inline constexpr Ptr<char> key_section_name{0x20F8C4};
inline constexpr Ptr<char> rigid_keyword{0x20F8D0};  // 1: the node's keys have no scale or shear
inline constexpr Ptr<char> animation_section_name{0x20F8E4};

/// Opens an animation section: allocates the work record, which remembers where the finished animation goes, and
/// returns it.
inline constexpr Original<Ptr<AnimationWork>(Ptr<Ptr<AnimationData>> result)> animation_file_begin{0x00170920};

/// Builds the finished animation from the node tracks, marks missing tracks and frees the work record.
inline constexpr Original<void(Ptr<AnimationWork> work)> animation_file_end{0x00170950};

/// Stores the key count, allocates the key matrices and clears the rigid flag.
inline constexpr Original<void(Ptr<AnimationWork> work, Ptr<Ptr<char>> tokens)> animation_file_read_key_count{
    0x00170A00};

/// Opens a node section: clears the skip flag and returns the work record.
inline constexpr Original<Ptr<AnimationWork>(Ptr<AnimationWork> work)> animation_file_begin_node{0x00170A40};

/// Builds the node's track from its key matrices unless the node is skipped, and moves on to the next track slot.
inline constexpr Original<void(Ptr<AnimationWork> work)> animation_file_end_node{0x00170A50};

/// Sets or clears the rigid flag for the numbers 1 and 0; other numbers leave it.
inline constexpr Original<void(Ptr<AnimationWork> work, Ptr<Ptr<char>> tokens)> animation_file_read_rigid{0x00170B50};

/// Marks the current node as having no track.
inline constexpr Original<void(Ptr<AnimationWork> work, Ptr<Ptr<char>> tokens)> animation_file_read_skip{0x00170B80};

/// Stores sixteen numbers, row by row, as the key matrix of the given index.
inline constexpr Original<void(Ptr<AnimationWork> work, Ptr<Ptr<char>> tokens)> animation_file_read_key_matrix{
    0x00170B90};

/// Loads an animation from its chunked twin, else from its text file; returns 0 when neither opens.
inline constexpr Original<Ptr<AnimationData>(Ptr<char> file_name)> animation_file_load{0x00170C00};

/// Detaches the animation's cached poses under the pose cache lock, then frees the animation; the name is not used.
inline constexpr Original<void(Ptr<char> file_name, Ptr<AnimationData> animation)> animation_file_release{0x00170D70};

}  // namespace title
