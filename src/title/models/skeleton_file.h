// Loads the skeletons of models from their files.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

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
