// Loads the skeletons of models from their files.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loaded skeleton.
struct SkeletonData {
    bool is_stored;  // its bones lie in the data block of a compiled file and are not freed by themselves
    u32 node_count;  // at most 64
    Ptr<SkeletonNode> nodes;
    u8 order[64];  // node numbers, each behind its parent
};
static_assert(sizeof(SkeletonData) == 76);

/// Bone of a skeleton with its rest matrices.
struct SkeletonNode {
    char name[44];  // at most 31 characters come from the file
    s32 parent;     // -1: none
    Mat4 bind;      // place at rest in the model's space
    Mat4 inverse_bind;
    Mat4 local_bind;  // place at rest below the parent
};
static_assert(sizeof(SkeletonNode) == 240);

/// Skeleton while its text file is read.
struct SkeletonWork {
    u32 node_count;                 // nodes that the file has begun to describe
    Ptr<SkeletonWorkNode> nodes;    // room for as many as the file announces
    Ptr<Ptr<SkeletonData>> result;  // gets the finished skeleton
};
static_assert(sizeof(SkeletonWork) == 12);

/// Bone while its text file is read.
struct SkeletonWorkNode {
    char name[32];
    char parent_name[32];
    Mat4 bind;
    Mat4 inverse_bind;
    u8 unknown_192[80];
};
static_assert(sizeof(SkeletonWorkNode) == 272);

inline constexpr Ptr<char> node_parent_keyword{0x20DFAC};
inline constexpr Ptr<char> compiled_skeleton_ending{0x20F8B0};  // four characters, added to the name of the text file
inline constexpr Ptr<char> inverse_bind_keyword{0x20F8F4};
inline constexpr Ptr<char> bind_matrix_keyword{0x20F904};
inline constexpr Ptr<char> node_section_name{0x20F910};  // in skeleton and animation files

/// Opens a skeleton section: allocates the work record, which remembers where the finished skeleton goes, and returns
/// it.
inline constexpr Original<Ptr<SkeletonWork>(Ptr<Ptr<SkeletonData>> result)> skeleton_file_begin{0x00170680};

/// Allocates the work node array for the declared node count.
inline constexpr Original<void(Ptr<SkeletonWork> work, Ptr<Ptr<char>> tokens)> skeleton_file_read_node_count{
    0x001706B0};

/// Opens the next node section and returns its work node.
inline constexpr Original<Ptr<SkeletonWorkNode>(Ptr<SkeletonWork> work)> skeleton_file_begin_node{0x001706F0};

/// Copies the name of the node's parent into the work node.
inline constexpr Original<void(Ptr<SkeletonWorkNode> node, Ptr<Ptr<char>> tokens)> skeleton_file_read_node_parent{
    0x00170730};

/// Stores sixteen numbers, row by row, as the node's bind matrix.
inline constexpr Original<void(Ptr<SkeletonWorkNode> node, Ptr<Ptr<char>> tokens)> skeleton_file_read_bind_matrix{
    0x00170750};

/// Stores sixteen numbers, row by row, as the node's inverse bind matrix.
inline constexpr Original<void(Ptr<SkeletonWorkNode> node, Ptr<Ptr<char>> tokens)> skeleton_file_read_inverse_bind{
    0x001707A0};

/// Loads a skeleton from its chunked twin, else from its text file; returns 0 when neither opens.
inline constexpr Original<Ptr<SkeletonData>(Ptr<char> file_name)> skeleton_file_load{0x001707F0};

/// Frees a loaded skeleton, with its node array when it was built from text; the name is not used.
inline constexpr Original<void(Ptr<char> file_name, Ptr<SkeletonData> skeleton)> skeleton_file_release{0x001708F0};

/// Builds the finished skeleton with parent links, evaluation order and parent-relative matrices, and frees the work
/// records.
inline constexpr Original<void(Ptr<SkeletonWork> work)> skeleton_file_end{0x00172700};

}  // namespace title
