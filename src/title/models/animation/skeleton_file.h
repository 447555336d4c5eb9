// Loads the skeletons of models from their files.
#pragma once

#include "guest/guest.h"
#include "title/files/grammar_parser.h"
#include "title/records.h"

namespace title {

/// Loaded skeleton.
struct SkeletonData {
    static constexpr u32 node_limit = 64;

    b8 is_stored;  // its bones lie in the data block of a compiled file and are not freed by themselves
    u32 node_count;
    Ptr<SkeletonNode> nodes;
    u8 order[node_limit];  // node numbers, each behind its parent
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

/// Loads a skeleton from its compiled file, or else from the text file that is named; null when there is none.
Ptr<SkeletonData> skeleton_file_load(Ptr<char> file_name);
void skeleton_file_release(Ptr<char> file_name, Ptr<SkeletonData> skeleton);

// Handlers of the text file. A section without its work record, and a bone beyond the announced ones, is passed over.

Ptr<SkeletonWork> skeleton_file_begin(Ptr<Ptr<SkeletonData>> result);
void skeleton_file_read_node_count(Ptr<SkeletonWork> work, s32 count);
Ptr<SkeletonWorkNode> skeleton_file_begin_node(Ptr<SkeletonWork> work);
void skeleton_file_read_node_parent(Ptr<SkeletonWorkNode> node, GrammarArguments arguments);
void skeleton_file_read_bind_matrix(Ptr<SkeletonWorkNode> node, Mat4 matrix);
void skeleton_file_read_inverse_bind(Ptr<SkeletonWorkNode> node, Mat4 matrix);

/// Makes the skeleton of what the section described.
void skeleton_file_end(Ptr<SkeletonWork> work);

inline constexpr Text skeleton_section_name{0x20DF4C, "skeleton"};  // in object definitions: the object has a skeleton
inline constexpr Text node_parent_keyword{0x20DFAC, "parent"};

}  // namespace title
