// A text file names each bone's parent and gives two matrices; a compiled one beside it holds the finished skeleton.
#include "title/models/animation/skeleton_file.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <string>
#include <utility>

#include "title/files/data_file_buffer.h"
#include "title/files/file_path.h"
#include "title/files/grammar_keyword.h"
#include "title/models/model_system.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

/// Whether a stored skeleton can be used without looking at its numbers again.
bool is_sound(const SkeletonData& skeleton) {
    // The count is made signed so that it compares directly with parent numbers, of which -1 means
    // none.
    const auto count = static_cast<s32>(skeleton.node_count);
    // Each bit stands for one node number. The 64 bits suffice because take_skeleton turns away
    // larger counts before it calls this.
    u64 listed = 0;
    for (s32 i = 0; i < count; ++i) {
        const u8 node = skeleton.order[i];
        // The range test comes first because a shift by 64 or more would be undefined. As no
        // number may repeat, the list of count entries names each node exactly once.
        if (node >= count || (listed >> node & 1)) {
            return false;
        }
        const s32 parent = skeleton.nodes[node].parent;
        // A parent must already be listed when its child comes. This also rules out loops and
        // bones that are their own parent, since a node's bit is set only after its own test.
        if (parent < -1 || parent >= count || (parent >= 0 && !(listed >> parent & 1))) {
            return false;
        }
        listed |= u64{1} << node;
    }
    // Each name needs its closing zero within the 44 bytes, or a text comparison would run on into
    // the parent number and the matrices.
    return std::ranges::all_of(items(skeleton.nodes, skeleton.node_count),
                               [](const SkeletonNode& node) { return std::memchr(node.name, 0, sizeof(node.name)); });
}

// Takes the header first and then as many bones as it announces, so the count is tested before it
// sizes the second item. On failure nothing is freed here; load_compiled does that.
Ptr<SkeletonData> take_skeleton(DataItemReader& items) {
    const auto skeleton = items.take_needed<SkeletonData>();
    if (!skeleton || skeleton->node_count > SkeletonData::node_limit) {
        return nullptr;
    }
    skeleton->nodes = items.take_needed<SkeletonNode>(skeleton->node_count);
    // Set here whatever the file holds, because skeleton_file_release goes by it to leave the
    // bones to their data block.
    skeleton->is_stored = true;
    return skeleton->nodes && is_sound(*skeleton) ? skeleton : nullptr;
}

// Gives null for a damaged file just as for one that does not open, so that skeleton_file_load
// goes on to the text file.
Ptr<SkeletonData> load_compiled(Ptr<char> file_name) {
    DataItemReader items{data_file_buffer_open(file_name), {}};
    if (!items.buffer) {
        return nullptr;
    }
    const Ptr<SkeletonData> skeleton = take_skeleton(items);
    data_file_buffer_close(items.buffer);
    if (!skeleton) {
        std::fprintf(stderr, "[MODEL] %s is damaged\n", file_name.get());
        // The blocks taken so far belong to nobody when the skeleton is refused, so they are given
        // back one by one.
        std::ranges::for_each(items.blocks, heap_free);
    }
    return skeleton;
}

// The first bone with the wanted name wins. A bone that names itself finds no parent unless
// another bone has the same name.
s32 find_parent(const SkeletonWork& work, u32 node) {
    const auto name = Ptr<char>::of(work.nodes[node].parent_name[0]);
    for (u32 i = 0; i < work.node_count; ++i) {
        if (i != node && text_equals(work.nodes[i].name, name)) {
            return static_cast<s32>(i);
        }
    }
    return -1;
}

// Climbs from the node to its root, and a node counts as below itself. The climb ends only because
// the links form no loop, which build ensures by asking here before it sets each one.
bool is_below(const SkeletonData& skeleton, s32 node, s32 ancestor) {
    while (node >= 0 && node != ancestor) {
        node = skeleton.nodes[node].parent;
    }
    return node >= 0;
}

/// Lists every node behind its parent.
void put_in_order(SkeletonData& skeleton) {
    // A node whose parent is not listed yet sends the scan up to that parent, and the outer loop
    // starts again for those left behind. With parents 2, -1, 1 the scan goes 0, 2, 1, lists 1 and
    // 2, and on the next pass lists 0: the order is 1, 2, 0. A loop among the parents would keep
    // it from ending.
    u64 listed = 0;
    for (u32 count = 0; count < skeleton.node_count;) {
        for (u32 node = 0; node < skeleton.node_count;) {
            const s32 parent = skeleton.nodes[node].parent;
            if (listed >> node & 1) {
                ++node;
            } else if (parent >= 0 && !(listed >> parent & 1)) {
                node = static_cast<u32>(parent);
            } else {
                listed |= u64{1} << node;
                skeleton.order[count++] = static_cast<u8>(node++);
            }
        }
    }
}

// Copies what it needs out of the work record, so that the caller can free that afterwards. Null
// when memory runs out.
Ptr<SkeletonData> build(const SkeletonWork& work) {
    const auto skeleton = heap_new<SkeletonData>();
    const auto nodes = skeleton ? heap_new<SkeletonNode>(work.node_count) : nullptr;
    if (!nodes) {
        heap_free(skeleton);
        return nullptr;
    }
    skeleton->nodes = nodes;
    skeleton->node_count = work.node_count;
    // All parents are cleared before any is set, because is_below may climb through bones that the
    // next loop has not reached. A zero there would mean bone 0.
    for (SkeletonNode& node : items(nodes, work.node_count)) {
        node.parent = -1;
    }
    for (u32 i = 0; i < work.node_count; ++i) {
        const SkeletonWorkNode& source = work.nodes[i];
        SkeletonNode& node = nodes[i];
        std::memcpy(node.name, source.name, sizeof(source.name));
        // For a bone without a parent both places are the same; a parent found below replaces the
        // local one.
        node.bind = node.local_bind = source.bind;
        node.inverse_bind = source.inverse_bind;
        const s32 parent = find_parent(work, i);
        // A link that would close a loop is dropped and the bone stays a root. If bones 0 and 1
        // name each other, 0 gets parent 1, and then 1 finds 0 already below it and keeps -1.
        if (parent >= 0 && !is_below(*skeleton, parent, static_cast<s32>(i))) {
            node.parent = parent;
            // A local place times the parent's place gives the model place, so the parent's
            // inverse takes it out again. It is read from the work record because a parent with a
            // higher number is not copied yet.
            node.local_bind = source.bind * work.nodes[parent].inverse_bind;
        }
    }
    put_in_order(*skeleton);
    return skeleton;
}

}  // namespace

GUEST_FUNCTION(sub_001707F0, skeleton_file_load);
Ptr<SkeletonData> skeleton_file_load(Ptr<char> file_name) {
    // The ending is added to the whole name and does not replace the one it has.
    const GuestText compiled_name(std::string(file_name.get()) + Text{0x20F8B0, ".skc"}.get());
    const GuestLocal<Ptr<SkeletonData>> skeleton;
    if (file_path_exists(compiled_name)) {
        *skeleton = load_compiled(compiled_name);
    }
    if (!*skeleton && file_path_exists(file_name)) {
        grammar_parse_section(file_name, *skeleton_section, skeleton.ptr());
    }
    return *skeleton;
}

GUEST_FUNCTION(sub_001708F0, skeleton_file_release);
void skeleton_file_release(Ptr<char>, Ptr<SkeletonData> skeleton) {
    // Only a skeleton built from text has its bones in a block of their own.
    if (skeleton && !skeleton->is_stored) {
        heap_free(skeleton->nodes);
    }
    heap_free(skeleton);
}

GUEST_FUNCTION(sub_00170680, skeleton_file_begin);
Ptr<SkeletonWork> skeleton_file_begin(Ptr<Ptr<SkeletonData>> result) {
    const auto work = heap_new_temporary<SkeletonWork>();
    if (work) {
        work->result = result;
    }
    return work;
}

GRAMMAR_KEYWORD(sub_001706B0, skeleton_file_read_node_count);
void skeleton_file_read_node_count(Ptr<SkeletonWork> work, s32 count) {
    // A repeated count starts over and drops the bones read so far. The limit keeps node numbers
    // within the 64 bits of the order masks: -5 gives 0 and 100 gives 64.
    heap_free(work->nodes);
    work->nodes =
        heap_new_temporary<SkeletonWorkNode>(static_cast<u32>(std::clamp<s32>(count, 0, SkeletonData::node_limit)));
    work->node_count = 0;
}

GUEST_FUNCTION(sub_001706F0, skeleton_file_begin_node);
Ptr<SkeletonWorkNode> skeleton_file_begin_node(Ptr<SkeletonWork> work) {
    // The announced count is not kept, so the size of the block tells whether one more bone fits.
    // After three bones it must hold 4 * 272 = 1088 bytes.
    if (!work || !heap_has_room(work->nodes, (work->node_count + 1) * sizeof(SkeletonWorkNode))) {
        return nullptr;
    }
    return work->nodes + work->node_count++;
}

GRAMMAR_KEYWORD(sub_00170730, skeleton_file_read_node_parent);
void skeleton_file_read_node_parent(Ptr<SkeletonWorkNode> node, GrammarArguments arguments) {
    // Only the name is kept, as the parent may be described further down; build looks it up once
    // all bones are known.
    grammar_copy_name(Ptr<char>::of(node->parent_name[0]), arguments);
}

GRAMMAR_KEYWORD(sub_00170750, skeleton_file_read_bind_matrix);
void skeleton_file_read_bind_matrix(Ptr<SkeletonWorkNode> node, Mat4 matrix) {
    node->bind = matrix;
}

GRAMMAR_KEYWORD(sub_001707A0, skeleton_file_read_inverse_bind);
void skeleton_file_read_inverse_bind(Ptr<SkeletonWorkNode> node, Mat4 matrix) {
    node->inverse_bind = matrix;
}

GUEST_FUNCTION(sub_00172700, skeleton_file_end);
void skeleton_file_end(Ptr<SkeletonWork> work) {
    if (work) {
        // The new skeleton is in place before the former one is released. If build fails, the
        // result becomes null and the former one is gone too.
        skeleton_file_release(nullptr, std::exchange(*work->result, build(*work)));  // of several, the last one counts
        heap_free(work->nodes);
        heap_free(work);
    }
}

}  // namespace title
