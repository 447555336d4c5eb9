// Works out where frames are, and links them.
#include "title/scene/scene_frame.h"

#include <cstdio>
#include <cstring>

#include "title/maths/matrix.h"
#include "title/scene/scene_link.h"
#include "title/scene/typed_object.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"

namespace title {

namespace {

// Keeps a graph of frames joined by two-ended links and works out world matrices only when
// somebody asks for them. Attaching stores the child's place below its parent for this tick and
// the last and marks the child stale; a later sync climbs to the parents first and multiplies the
// places on the way back. Frames and parent links each hold a pair of matrices with an index and a
// stamp, and the tick counter decides which of the two is the previous one. Code that reads a
// world matrix directly must therefore sync the frame first.
const Mat4& previous_local(const ParentLink& link) {
    const bool has_changed = link.stamp == *frame_stamp;
    // With current at 1, a change in this tick selects 1 ^ 1 = 0, the older matrix; without one
    // both ticks share matrix 1.
    return link.locals[(link.current ^ u32{has_changed}) & 1];
}

bool hangs_on(Ptr<SceneFrame> frame, Ptr<SceneFrame> other) {
    while (frame && frame != other) {
        // Climbs from parent to parent. A frame counts as hanging on itself, so attaching it to
        // itself is refused too.
        const Ptr<ParentLink> link = frame->parent_link();
        frame = link ? link->frame : nullptr;
    }
    return frame == other;
}

/// A frame never hangs on itself, whatever a level's file says: nobody would find an end on the way to its place.
void attach(Ptr<SceneFrame> parent, Ptr<SceneFrame> child, u32 flags, const Mat4& local, const Mat4& previous) {
    if (hangs_on(parent, child)) {
        std::fprintf(stderr, "[SCENE] %s would hang on itself: left where it is\n",
                     child->name ? child->name.get() : "?");
        return;
    }
    const u16 link_flags = static_cast<u16>(flags);
    // An older parent link is not removed here. The new one goes to the front of the list, where
    // parent_link() finds it.
    scene_frame_link_create(parent, child, SceneLink::to_child, link_flags, SceneLink::to_parent, link_flags, &local,
                            &previous);
    child->set(SceneFrame::stale, true);
    scene_link_mark_stale(child);
}

}  // namespace

GUEST_FUNCTION(sub_0016B350, scene_frame_create);
Ptr<SceneFrame> scene_frame_create(Ptr<char> name, u32 node_type, u32 size) {
    size = std::clamp(size, static_cast<u32>(sizeof(SceneFrame)), guest::ram_size);  // no heap holds that much
    const u32 name_size = name ? static_cast<u32>(std::strlen(name.get())) + 1 : 0;
    // One block holds the common fields, the type's own fields and the name, so the name lives as
    // long as the frame. A portal node of 240 bytes named "door" takes 245, with the name at
    // offset 240.
    const Ptr<SceneFrame> frame = heap_allocate(size + name_size).as<SceneFrame>();
    if (!frame) {
        return nullptr;
    }
    if (name) {
        frame->name = frame.as<char>() + size;
        std::memcpy(frame->name.get(), name.get(), name_size);
    }
    frame->type = node_type;
    // Both matrices are set, so the previous place is valid from the start. The frame is not
    // stale, and without a parent it simply keeps them.
    frame->worlds[0] = frame->worlds[1] = identity;
    frame->centre = frame->half_extents = {0, 0, 0, 1};
    return frame;
}

GUEST_FUNCTION(sub_0016ACB0, scene_frame_sync);
void scene_frame_sync(Ptr<SceneFrame> frame) {
    if (!frame->is(SceneFrame::stale)) {
        return;
    }
    frame->set(SceneFrame::stale, false);  // already now: frames can hang below each other in a circle
    if (const Ptr<ParentLink> link = frame->parent_link()) {
        // Must come before anything is written: the first change in a tick switches to the other
        // matrix, while later ones in the same tick stay on it.
        begin_new_matrix(*frame);
        const Ptr<SceneFrame> parent = link->frame;
        scene_frame_sync(parent);
        // The hook is asked first; if it is missing, ignored or declines, the place follows from
        // the parent as usual.
        const bool is_placed =
            link->hook && !frame->is(SceneFrame::ignores_hook) && typed_object_place_frame(link->hook, frame);
        if (!is_placed) {
            const bool is_at_parent = link->flags & SceneLink::is_identity;
            const auto place = [&](const Mat4& local, const Mat4& world) {
                return is_at_parent ? world : local * world;
            };
            const u32 current = frame->current & 1;
            frame->worlds[current] = place(link->locals[link->current & 1], parent->world());
            // The previous place uses the parent's previous matrix, so a child that stands still
            // on a moving parent glides with it. With a local x of 3 and a parent going from 10 to
            // 12, the child goes from 13 to 15.
            frame->worlds[current ^ 1] = place(previous_local(*link), parent->previous_world());
        }
        frame->set(SceneFrame::stale, false);  // the hook may have marked it again
    }
}

const Mat4& scene_frame_world(Ptr<SceneFrame> frame) {
    scene_frame_sync(frame);
    return frame->world();
}

GUEST_FUNCTION(sub_0016AF20, scene_frame_get_world_matrix);
Ptr<Mat4> scene_frame_get_world_matrix(Ptr<SceneFrame> frame, Ptr<Mat4>& out) {
    scene_frame_sync(frame);
    // This points into the frame and is no copy: once the frame changes in a later tick, the same
    // address holds the previous matrix.
    return out = Ptr<Mat4>::of(frame->worlds[frame->current & 1]);
}

GUEST_FUNCTION(sub_0016AEE0, scene_frame_copy_world_matrix);
void scene_frame_copy_world_matrix(Ptr<SceneFrame> frame, Mat4& out) {
    // Without a frame, out keeps what it held.
    if (frame) {
        out = scene_frame_world(frame);
    }
}

GUEST_FUNCTION(sub_0016AE70, scene_frame_skip_blend);
void scene_frame_skip_blend(Ptr<SceneFrame> frame) {
    if (const Ptr<ParentLink> link = frame->parent_link()) {
        const u32 current = link->current & 1;
        // With both local places equal, only movement of the parent is still blended. World
        // matrices that are already worked out stay as they are until the next sync of a stale
        // frame.
        link->locals[current ^ 1] = link->locals[current];
    }
}

bool scene_frame_has_jumped(const SceneFrame& frame) {
    constexpr f32 farthest_step = 200;
    const Mat4 &now = frame.world(), &before = frame.previous_world();
    // A negative product means that the axis has turned by more than 90 degrees within the tick. A
    // frame that stood still compares a matrix with itself and never counts as having jumped.
    const auto is_turned_round = [&](int axis) { return dot(now.axis(axis), before.axis(axis)) < 0; };
    return distance(now.translation(), before.translation()) > farthest_step || is_turned_round(0) ||
           is_turned_round(1) || is_turned_round(2);
}

GUEST_FUNCTION(sub_0016AFB0, scene_frame_get_extra_words);
void scene_frame_get_extra_words(Ptr<SceneFrame> frame, Ptr<void> out) {
    std::memcpy(out.get(), frame->extra, sizeof(frame->extra));
}

GUEST_FUNCTION(sub_0016B480, scene_frame_attach);
void scene_frame_attach(Ptr<SceneFrame> parent, Ptr<SceneFrame> child, u32 flags) {
    scene_frame_sync(child);
    scene_frame_sync(parent);
    Mat4 local, previous;
    // Chosen so that local * parent world gives the child's world again: a child at x 15 below a
    // parent at x 10 gets 5. The previous pair is treated alike, so that attaching causes no
    // visible glide.
    local = child->world() * rigid_inverse(parent->world());
    previous = child->previous_world() * rigid_inverse(parent->previous_world());
    attach(parent, child, flags, local, previous);
}

GUEST_FUNCTION(sub_0016B540, scene_frame_attach_as_local);
void scene_frame_attach_as_local(Ptr<SceneFrame> parent, Ptr<SceneFrame> child, u32 flags) {
    scene_frame_sync(child);
    scene_frame_sync(parent);
    // The world matrix is taken over unchanged as the local one, so a child at x 5 lands at x 15
    // below a parent at x 10.
    attach(parent, child, flags, child->world(), child->previous_world());
}

GUEST_FUNCTION(sub_0016B420, scene_frame_unlink);
void scene_frame_unlink(Ptr<SceneFrame> frame, Ptr<SceneFrame> other) {
    // Both are brought up to date while the link still exists; without a parent link, a sync would
    // only clear the mark and leave old matrices standing.
    scene_frame_sync(frame);
    scene_frame_sync(other);
    for (const Ptr<SceneLink>& first : frame->links) {
        for (Ptr<SceneLink> link = first; link;) {
            // Read before the removal, after which the link must not be used.
            const Ptr<SceneLink> next = link->next;
            if (link->frame == other) {
                scene_link_remove(frame, link);
            }
            link = next;
        }
    }
}

/// Fills one end of a link and puts it first in its frame's list.
static void open_link_end(Ptr<SceneFrame> owner, Ptr<SceneLink> link, Ptr<SceneFrame> other, u16 kind, u16 flags,
                          const Mat4* local, const Mat4* previous_local) {
    // Only this kind of end has room for the matrices; the others are 16 bytes long.
    if (kind == SceneLink::to_parent) {
        const Ptr<ParentLink> place = link.as<ParentLink>();
        // Stamped as changed in this tick, so locals[1] serves as the previous place until the
        // tick is over. Without a given previous place it equals locals[0], and nothing glides.
        place->stamp = *frame_stamp;
        place->locals[0] = local ? *local : identity;
        place->locals[1] = local && previous_local ? *previous_local : place->locals[0];
        const f32* const entries = &place->locals[0].rows[0].x;
        // The comparison is exact, so a matrix that is off by a rounding error is multiplied as
        // usual.
        if (std::equal(entries, entries + 16, &identity.rows[0].x)) {
            flags |= SceneLink::is_identity;
        }
    }
    link->flags = flags;
    link->kind = kind;
    link->frame = other;
    // New links go to the front, so searches that stop at the first match find the newest.
    link->next = owner->links[kind];
    owner->links[kind] = link;
}

GUEST_FUNCTION(sub_0016A9B0, scene_frame_link_create);
Ptr<SceneLink> scene_frame_link_create(Ptr<SceneFrame> a, Ptr<SceneFrame> b, u16 kind_a, u16 flags_a, u16 kind_b,
                                       u16 flags_b, const Mat4* local, const Mat4* previous_local) {
    if (!a || !b || kind_a >= std::size(a->links) || kind_b >= std::size(b->links)) {
        return nullptr;
    }
    const auto size_of = [](u16 kind) -> u32 {
        return kind == SceneLink::to_parent ? sizeof(ParentLink) : sizeof(SceneLink);
    };
    // Both ends share one block, 16 + 160 bytes for a parent and its child, so neither can be
    // freed alone.
    const Ptr<void> block = heap_allocate(size_of(kind_a) + size_of(kind_b));
    if (!block) {
        return nullptr;
    }
    const Ptr<SceneLink> at_a = block.as<SceneLink>();
    const Ptr<SceneLink> at_b = (block.as<u8>() + size_of(kind_a)).as<SceneLink>();
    open_link_end(a, at_a, b, kind_a, flags_a, local, previous_local);
    open_link_end(b, at_b, a, kind_b, flags_b, local, previous_local);
    at_a->partner = at_b;
    at_b->partner = at_a;
    return at_b;
}

GUEST_FUNCTION(sub_0016ABC0, scene_frame_link_add);
void scene_frame_link_add(Ptr<SceneFrame> a, Ptr<SceneFrame> b, u32 kind) {
    const u16 both = static_cast<u16>(kind);
    // Only the end at b is hidden: searches that leave out hidden links can go from a to b but not
    // back.
    scene_frame_link_create(a, b, both, 0, both, SceneLink::hidden, nullptr, nullptr);
}

GUEST_FUNCTION(sub_0016AC60, scene_frame_invalidate_hooked);
void scene_frame_invalidate_hooked() {
    for (const Ptr<SceneFrame> frame : records<SceneFrame>(*hooked_frames)) {
        // A hook can give another place although nobody moved the frame, and only a stale frame
        // asks its hook again.
        frame->set(SceneFrame::stale, true);
        scene_link_mark_stale(frame);
    }
}

GUEST_FUNCTION(sub_0016B1A0, scene_frame_set_visible);
void scene_frame_set_visible(Ptr<SceneFrame> frame, bool visible) {
    if (!frame) {
        return;  // cutscenes show and hide what a level may lack
    }
    frame->set(SceneFrame::hidden, !visible);
    for (Ptr<SceneLink> link = frame->links[SceneLink::to_child]; link; link = link->next) {
        // Only the links to direct children change; the flags of the children themselves stay.
        // Showing clears the mark on all these links, including those that were hidden one by one
        // before.
        link->flags = static_cast<u16>(visible ? link->flags & ~SceneLink::hidden : link->flags | SceneLink::hidden);
    }
}

static void set_models_visible(Ptr<SceneFrame> frame, bool visible) {
    frame->set(SceneFrame::hidden, !visible);
    // No link is left out, since a model behind a hidden link must be reachable to be shown again.
    // Children of other types keep their state.
    scene_frame_for_each_child(frame, 0, [&](Ptr<SceneFrame> child) {
        if (child->type == *model_node_type) {
            scene_frame_set_visible(child, visible);
        }
    });
}

GUEST_FUNCTION(sub_0016B2B0, scene_frame_hide_models);
void scene_frame_hide_models(Ptr<SceneFrame> frame) {
    set_models_visible(frame, false);
}

GUEST_FUNCTION(sub_0016B300, scene_frame_show_models);
void scene_frame_show_models(Ptr<SceneFrame> frame) {
    set_models_visible(frame, true);
}

}  // namespace title
