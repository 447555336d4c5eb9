// Holds every object placed in the world, its parent and its place now and a tick ago.
//
// A frame is an object's place, a tick one step of the game. A frame has a world matrix for the current tick and one
// for the tick before, so that drawing can blend between them. Both follow from its place below its parent: moving a
// frame only marks it and all below it as stale, and the next look at their world matrices works them out. What needs
// both matrices "as of now" compares stamps: a matrix pair that was last changed in an earlier tick has stood still
// since.
#pragma once

#include "guest/guest.h"
#include "title/scene/node_type.h"
#include "title/system/frame_clock.h"
#include "title/system/linked_list.h"

namespace title {

struct SceneLink;
struct ParentLink;
struct TypedObject;

struct SceneFrame {
    enum Flag : u16 {
        hidden = 0x1,
        stale = 0x2,           // the world matrices are out of date
        culled_by_box = 0x4,   // drawn only when its bounding box is in view
        placement_root = 0x8,  // where a move through portals hangs what it moves
        portals_closed = 0x10,
        ignores_hook = 0x40,
        casts_shadow = 0x80,
        not_listed = 0x200,  // kept out of the draw lists
        has_bounds = 0x400,
        culled_by_sphere = 0x800,  // a model that is drawn only when its sphere is in view, as its pose moves it
    };

    u16 flags;
    u16 movement_marks;       // bit 0: the hero cannot mount its top in some rooms; bit 2: no running jump starts here
    u32 visit_mark;           // the search that saw this frame last
    u32 stamp;                // the tick in which `current` last changed
    Ptr<SceneLink> links[5];  // the first link of each SceneLink::Kind
    u32 type;                 // handle of its NodeType
    f32 radius;               // of a sphere around the bounds
    Ptr<char> name;
    u32 current;  // index of the newest world matrix
    u32 extra[4];
    Mat4 worlds[2];
    Vec4 centre;  // of the bounds, in the frame's own space
    Vec4 half_extents;

    bool is(Flag flag) const { return flags & flag; }
    void set(Flag flag, bool on) { flags = static_cast<u16>(on ? flags | flag : flags & ~flag); }

    // The place in the world, now and a tick ago, as the last look at it left them.
    const Mat4& world() const { return worlds[current & 1]; }
    const Mat4& previous_world() const {
        const bool has_changed = stamp == *frame_stamp;
        return worlds[(current ^ u32{has_changed}) & 1];
    }

    /// The link to its parent; null without one.
    Ptr<ParentLink> parent_link() const { return links[1].as<ParentLink>(); }
};
static_assert(sizeof(SceneFrame) == 224 && offsetof(SceneFrame, worlds) == 64);

/// One end of a link between two frames, kept in a list of the frame there.
struct SceneLink {
    enum Kind : u16 {
        to_child = 0,
        to_parent = 1,
        to_neighbour = 2,
        to_light = 3,         // which shines on this frame and all below it
        to_shadow_light = 4,  // which lets this frame cast a shadow
    };
    enum Flag : u16 {
        is_identity = 0x1,  // the child lies exactly where its parent lies
        is_visitor = 0x8,   // the child moves from sector to sector
        hidden = 0x10,
    };

    Ptr<SceneFrame> frame;  // at the other end
    u16 kind;
    u16 flags;
    Ptr<SceneLink> partner;  // the other end of the link
    Ptr<SceneLink> next;
};
static_assert(sizeof(SceneLink) == 16);

/// For searches among what belongs to a frame: leaves out who only visits it, and what is hidden.
inline constexpr u32 own_parts_only = SceneLink::is_visitor | SceneLink::hidden;

/// The child's end of its link to the parent.
struct ParentLink : SceneLink {
    Ptr<TypedObject> hook;  // may place the child in its own way
    u32 stamp;              // the tick in which `current` last changed
    u32 current;
    u32 unknown_28;
    Mat4 locals[2];  // the child's place below its parent
};
static_assert(sizeof(ParentLink) == 160);

/// Creates a frame of a type at the origin, with a copy of the name; the type's own fields follow the common ones and
/// are zero. Null when there is no memory.
Ptr<SceneFrame> scene_frame_create(Ptr<char> name, u32 node_type, u32 size);

/// Hangs the child under the parent and keeps its place in the world.
void scene_frame_attach(Ptr<SceneFrame> parent, Ptr<SceneFrame> child, u32 flags);

/// Hangs the child under the parent and takes its old world matrix as its place there.
void scene_frame_attach_as_local(Ptr<SceneFrame> parent, Ptr<SceneFrame> child, u32 flags);

/// Removes every link between two frames.
void scene_frame_unlink(Ptr<SceneFrame> frame, Ptr<SceneFrame> other);

/// The frame's world matrix, brought up to date.
const Mat4& scene_frame_world(Ptr<SceneFrame> frame);
Ptr<Mat4> scene_frame_get_world_matrix(Ptr<SceneFrame> frame, Ptr<Mat4>& out);
void scene_frame_copy_world_matrix(Ptr<SceneFrame> frame, Mat4& out);

/// Brings the world matrices of a stale frame up to date, its parents first.
void scene_frame_sync(Ptr<SceneFrame> frame);

/// Lets the frame stand at its new place at once, without gliding there from its old one.
void scene_frame_skip_blend(Ptr<SceneFrame> frame);

/// Whether the frame has come farther in this tick than anything moves, or turned round. Then it was put there: nobody
/// may see or hear it on the way.
bool scene_frame_has_jumped(const SceneFrame& frame);

/// Marks the frames with a transform hook, and all below them, stale; run every frame.
void scene_frame_invalidate_hooked();

/// Shows or hides the frame with all that hangs below it, or with its model children only.
void scene_frame_set_visible(Ptr<SceneFrame> frame, bool visible);
void scene_frame_hide_models(Ptr<SceneFrame> frame);
void scene_frame_show_models(Ptr<SceneFrame> frame);

/// Joins two frames by a link and returns the end at b. Ends to a parent get the local matrices, or the identity.
Ptr<SceneLink> scene_frame_link_create(Ptr<SceneFrame> a, Ptr<SceneFrame> b, u16 kind_a, u16 flags_a, u16 kind_b,
                                       u16 flags_b, const Mat4* local, const Mat4* previous_local);

/// Joins two frames by a link of the same kind on both sides, without placing either.
void scene_frame_link_add(Ptr<SceneFrame> a, Ptr<SceneFrame> b, u32 kind);

void scene_frame_get_extra_words(Ptr<SceneFrame> frame, Ptr<void> out);

/// Calls a function with each child whose link has none of the flags.
template <class Function>
void scene_frame_for_each_child(Ptr<SceneFrame> frame, u32 left_out, const Function& function) {
    for (Ptr<SceneLink> link = frame->links[SceneLink::to_child]; link; link = link->next) {
        if (!(link->flags & left_out)) {
            function(link->frame);
        }
    }
}

/// Begins the new matrix of this frame in a pair: the one of an earlier frame becomes the previous one.
template <class Pair>
void begin_new_matrix(Pair& pair) {
    if (pair.stamp != *frame_stamp) {
        pair.current ^= 1;
        pair.stamp = *frame_stamp;
    }
}

/// The frames whose parent link has a transform hook.
inline constexpr Ptr<ListHead> hooked_frames{0x36D7E8};

}  // namespace title
