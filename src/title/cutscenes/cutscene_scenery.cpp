// Shows, hides, switches and moves what stands around the actors of a cutscene.
#include "title/cutscenes/cutscene_scenery.h"

#include "guest/format.h"
#include "title/cutscenes/cutscene_episode_phase.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/effects/effect_list.h"
#include "title/effects/scenery/torch_flames.h"
#include "title/level_files/level_object_loader.h"
#include "title/maths/angles.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/scalar_math.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_pivot.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/commands/script_shadows.h"
#include "title/shadows/shadow_texture_pool.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

constexpr Text second_bare_actor_name{0x208AA4, "l28_2"};

/// Calls `visit` with the base name and each number from 0 to the last one behind it.
void visit_numbered(Ptr<char> format, Ptr<char> base_name, u32 last_number, auto visit) {
    // The last number is included: 3 gives 0, 1, 2 and 3. The count is cut to 16 bits, so a last
    // number of 65535 wraps to a count of 0 and nothing is visited.
    for (u32 i = 0, count = static_cast<u16>(last_number + 1); i < count; ++i) {
        visit(GuestText(format_message(format, {base_name, i})));
    }
}

/// Gives what the episode has staged its hooks and weights again after a move.
void hand_on_attachments() {
    if (*current_episode) {
        for (const Ptr<StagedFrame> staged : staged_frames(**current_episode)) {
            // Only entries with an attachment are touched; they get the one they already have, so
            // that it is applied to the new place in the tree.
            if (staged->attachment) {
                staged_frame_set_attachment(*staged, staged->attachment);
            }
        }
    }
}

void hang_below(Ptr<RoomRecord> room, Ptr<SceneFrame> frame) {
    constexpr u32 visits = SceneLink::is_visitor;
    // The frame has to leave its present parent before it gets a new one. A frame without a parent
    // is simply attached.
    if (const Ptr<ParentLink> link = frame->parent_link()) {
        scene_frame_unlink(frame, link->frame);
    }
    scene_frame_attach(room->frame, frame, visits);
}

Ptr<RoomInstance> find_part(Ptr<char> room_name, Ptr<char> part_name) {
    const Ptr<RoomRecord> room = room_find_by_name(room_name);
    // Null stands both for an unknown room and for an unknown part, so callers need a single test.
    return room ? room_find_instance(room, part_name) : nullptr;
}

/// A part of a sleeping room, say of one that a skipped cutscene has not come to, has no frame. The next one is shown
/// or hidden as the part notes.
void show_part(RoomInstance& part, bool show) {
    constexpr u16 hidden = SceneFrame::hidden;
    if (part.frame) {
        scene_frame_set_visible(part.frame, show);
    } else {
        part.frame_flags = static_cast<u16>(show ? part.frame_flags & ~hidden : part.frame_flags | hidden);
    }
}

bool has_rooms_below(Ptr<SceneFrame> root) {
    // The room table is searched by name alone, without regard to a root. Only for these roots may
    // its result stand in for a frame that the tree does not have; below an actor, say, it could
    // touch a part of the same name elsewhere.
    return root == level_root_frame() || root->is(SceneFrame::placement_root);
}

}  // namespace

GUEST_FUNCTION(sub_000CDD30, cutscene_scenery_move_view_to_room);
void cutscene_scenery_move_view_to_room(Ptr<char> room_name) {
    const Ptr<SceneFrame> view = *view_camera;
    const Ptr<RoomRecord> room = room_find_by_name(room_name);
    // An unknown name leaves the view, its home and the anchor as they were.
    if (!room) {
        return;
    }
    // Only the first move records the home. Going from room A to B and then to C still keeps A,
    // which is where cutscene_scenery_return_view has to bring the view. If no room is found for
    // the view, the home stays null and the next move tries again.
    if (!*view_home_frame) {
        const Ptr<RoomRecord> home = room_find_by_frame(view);
        *view_home_frame = home ? home->frame : nullptr;
    }
    *cutscene_anchor = room;
    const Ptr<ParentLink> link = view->parent_link();
    // The hook has to be read before hang_below, which unlinks the view from its present parent
    // and attaches it without one.
    const bool is_staged = link && link->hook;
    hang_below(room, view);
    if (is_staged) {
        hand_on_attachments();
    }
}

void cutscene_scenery_return_view() {
    const Ptr<SceneFrame> view = *view_camera;
    // A null home means that the view was not moved, so there is nothing to return from. The home
    // is not cleared here; while it stays set, cutscene_scenery_move_view_to_room does not record
    // another.
    if (*view_home_frame) {
        if (const Ptr<ParentLink> link = view->parent_link()) {
            scene_frame_unlink(view, link->frame);
        }
        scene_frame_attach(*view_home_frame, view, SceneLink::is_visitor);
    }
}

GUEST_FUNCTION(sub_000CDC90, cutscene_scenery_move_object_to_room);
void cutscene_scenery_move_object_to_room(Ptr<char> object_name, Ptr<char> room_name) {
    const Ptr<NamedObject> object = named_object_find(object_name);
    const Ptr<RoomRecord> room = room_find_by_name(room_name);
    // The object, its frame and the room must all exist; otherwise nothing is moved, not even in
    // part.
    if (object && object->frame && room) {
        hang_below(room, object->frame);
        // The object is filed after its frame hangs in the new room. The attachments come last,
        // since they are to be applied to the finished placement.
        room_file_object(object);
        hand_on_attachments();
    }
}

GUEST_FUNCTION(sub_000CDBD0, cutscene_scenery_show_frame);
void cutscene_scenery_show_frame(Ptr<SceneFrame> root, Ptr<char> name, bool show) {
    if (!root) {
        return;
    }
    // A frame in the tree takes precedence. Only if there is none is the room table asked, which
    // also knows the parts of sleeping rooms; show_part then notes the wish for the time when the
    // part gets its frame.
    if (const Ptr<SceneFrame> frame = scene_frame_find(root, name, 0)) {
        scene_frame_set_visible(frame, show);
    } else if (const Ptr<RoomInstance> part = has_rooms_below(root) ? room_table_find_instance(name) : nullptr) {
        show_part(*part, show);
    }
}

GUEST_FUNCTION(sub_000CDB40, cutscene_scenery_show_numbered_frames);
void cutscene_scenery_show_numbered_frames(Ptr<SceneFrame> root, Ptr<char> base_name, u32 last_number, bool show) {
    // The last number is included, so a set of 21 frames is named with 20. Numbers without a frame
    // or part are passed over.
    visit_numbered(numbered_name_format, base_name, last_number,
                   [&](Ptr<char> name) { cutscene_scenery_show_frame(root, name, show); });
}

GUEST_FUNCTION(sub_000CDDF0, cutscene_scenery_switch_numbered_objects);
void cutscene_scenery_switch_numbered_objects(Ptr<char> base_name, u32 last_number, bool on) {
    // As with the frames, the last number is included: 12 switches the thirteen objects from 0 to
    // 12.
    visit_numbered(numbered_name_format, base_name, last_number,
                   [&](Ptr<char> name) { named_object_switch(named_object_find(name), on); });
}

GUEST_FUNCTION(sub_000CDC00, cutscene_scenery_release_numbered_parts);
void cutscene_scenery_release_numbered_parts(Ptr<char> name, u32 last_number) {
    const auto release = [](Ptr<char> part) {
        // The search covers the whole room table, and a name that is not there is passed over, so
        // gaps in the numbering do no harm.
        if (const Ptr<RoomInstance> instance = room_table_find_instance(part)) {
            room_instance_release(instance);
        }
    };
    // The bare name goes first, then the numbered ones with an underscore: a last number of 2
    // releases up to four instances, name, name_0, name_1 and name_2.
    release(name);
    visit_numbered(Text{0x208ABC, "%s_%d"}, name, last_number, release);
}

GUEST_FUNCTION(sub_000CDE80, cutscene_scenery_show_part);
void cutscene_scenery_show_part(Ptr<char> room_name, Ptr<char> part_name, bool show) {
    // Unlike cutscene_scenery_show_frame this looks in one room only, so parts of the same name in
    // other rooms keep their state.
    if (const Ptr<RoomInstance> part = find_part(room_name, part_name)) {
        show_part(*part, show);
    }
}

GUEST_FUNCTION(sub_000CDEF0, cutscene_scenery_turn_part);
void cutscene_scenery_turn_part(Ptr<char> room_name, Ptr<char> part_name, f32 angle_x, f32 angle_y, f32 angle_z) {
    const Ptr<RoomInstance> found = find_part(room_name, part_name);
    const Ptr<SceneFrame> part = found ? found->frame : nullptr;
    // A part without a frame is not turned, and nothing is noted for later, in contrast to
    // show_part.
    if (!part) {
        return;
    }
    // Matrix and pivot are read before the part is changed, since both describe where it stands
    // now.
    const Mat4 world = scene_frame_world(part);
    const Vec3 pivot = scene_frame_pivot(part);
    const auto radians = [](f32 degrees) { return static_cast<f32>(degrees * radians_per_degree); };
    Mat4 turn = identity;
    mat4_set_euler_angles(turn, radians(angle_x), radians(angle_y), radians(angle_z));
    Mat4 placement = identity;
    // The pivot is moved to the origin, the turn is applied, and the pivot is moved back. With a
    // pivot of 2 on the x axis and a half turn about y, the offset goes from -2 to 2 and then to
    // 4; the point at 2 turns to -2 and lands on 2 again, so the pivot stays in place.
    placement.translation() -= pivot;
    placement = placement * turn;
    // The place of the part counts twice, here and in the product: the game's data are made for that.
    placement.translation() += pivot;
    placement.translation() += world.translation();
    scene_frame_set_local_matrix(part, placement * world);
}

GUEST_FUNCTION(sub_000CE110, cutscene_scenery_scale_bounds);
void cutscene_scenery_scale_bounds(Ptr<char> name) {
    constexpr Number factor{0x1FAC6C, 10};
    Ptr<SceneFrame> frame;
    // An object takes precedence over a frame of the same name, and its own extents grow along
    // with those of its frame. The factor multiplies the present values, so a second call scales
    // again: 2 becomes 20, then 200.
    if (const Ptr<NamedObject> object = named_object_find(name)) {
        object->half_extents *= factor;
        frame = object->frame;
    } else {
        frame = scene_frame_find(level_root_frame(), name, 0);
    }
    // Null if neither search found anything, or if the object has no frame.
    if (frame) {
        frame->half_extents.xyz() *= factor;
        // The radius has to grow with the extents so that both bounds of the frame keep describing
        // the same size.
        frame->radius *= factor;
    }
}

GUEST_FUNCTION(sub_000CE1D0, cutscene_scenery_switch_class_effects);
void cutscene_scenery_switch_class_effects(bool off) {
    constexpr u16 is_off = TorchFlames::is_off;
    // Changes the one bit and keeps the others; the cast is needed because the operators widen to
    // int.
    const auto set = [&](u16& flags) { flags = static_cast<u16>(off ? flags | is_off : flags & ~is_off); };
    const auto switch_flames = [&](Ptr<SceneFrame> frame) {
        // The type must be checked before the node is read as TorchFlames, since the walk passes
        // nodes of every kind.
        if (frame->type != *orange_flames_node_type) {
            return;
        }
        TorchFlames& flames = *frame.as<TorchFlames>();
        // A node without elements carries the mark itself; otherwise each element has its own and
        // the node's flags stay untouched.
        if (flames.element_count == 0) {
            set(flames.flame_flags);
        }
        for (TorchFlame& flame : items(flames.elements, flames.element_count)) {
            set(flame.flags);
        }
    };
    if (const Ptr<SceneFrame> world = level_root_frame()) {
        scene_frame_for_each_child(world, 0, switch_flames);
    }
}

/// Returns which entry a table of bytes, one for each cutscene from `first` to 43, gives the present cutscene.
static u32 case_of_cutscene(Ptr<const u8> cases, s32 first) {
    constexpr s32 last_cutscene = 43;
    const s32 cutscene = *current_cutscene;
    // Indexes relative to the first cutscene: with `first` 3, cutscene 10 takes byte 7 and
    // cutscene 43 takes byte 40, the last of 41. Cutscenes outside the range, -1 among them, give
    // ~0u and never read the table.
    return cutscene >= first && cutscene <= last_cutscene ? cases[cutscene - first] : ~0u;
}

/// 3: a resize to 256, a resize to 512, no change.
constexpr Ptr<const u32> shadow_texture_entries{0xCE2F0};
constexpr Ptr<const u8> shadow_texture_cases{0xCE2FC};             // 41; for cutscenes 3 to 43
constexpr Ptr<const u32> shadow_texture_restore_entries{0xCE354};  // 2: restore, no change
constexpr Ptr<const u8> shadow_texture_restore_cases{0xCE35C};     // 40; for cutscenes 4 to 43

GUEST_FUNCTION(sub_000CE2B0, cutscene_scenery_apply_render_texture);
void cutscene_scenery_apply_render_texture() {
    struct Setting {
        u32 edge, count;
    };
    // The order has to match shadow_texture_entries. The empty setting means no change and is
    // recognised below by its edge of 0.
    constexpr Setting settings[] = {{256, 0}, {512, 2}, {}};
    const Setting* setting = find_ranked(settings, shadow_texture_entries, case_of_cutscene(shadow_texture_cases, 3));
    if (setting && setting->edge) {
        shadow_texture_pool_resize(setting->edge, setting->count);
    }
}

GUEST_FUNCTION(sub_000CE330, cutscene_scenery_restore_render_texture);
void cutscene_scenery_restore_render_texture() {
    // Same order as shadow_texture_restore_entries: restore first, then no change.
    constexpr bool restores[] = {true, false};
    const bool* const found =
        find_ranked(restores, shadow_texture_restore_entries, case_of_cutscene(shadow_texture_restore_cases, 4));
    // The pointer tells whether an entry was found, the value behind it whether that entry
    // restores.
    if (found && *found) {
        shadow_texture_pool_restore();
    }
}

/// Whether an actor looks in the present cutscene as the level shows it.
static bool keeps_looks(Ptr<char> name) {
    // Seven characters; actor of cutscene 27 without worn frames.
    constexpr Text first_bare_actor_name{0x208AB0, "fisher"};
    const auto begins_with = [&](Ptr<char> text, u32 count) { return text_compare_start(name, text, count) == 0; };
    // In cutscene 27 the two names alone decide; the group is not considered there.
    if (*current_cutscene == 27) {
        return begins_with(first_bare_actor_name, 7) || begins_with(second_bare_actor_name, 8);
    }
    return cutscene_has_group() && begins_with(group_name, 5);
}

static void show_worn_frames(Ptr<NamedObject> actor, bool on) {
    constexpr Ptr<char> worn_frames[] = {worn_frame_1_name, Text{0x208A94, "worn2"}, Text{0x208A88, "worn3"},
                                         Text{0x208A80, "worn4"}, Text{0x208A78, "worn5"}};
    for (const Ptr<char> name : worn_frames) {
        // An actor need not have all five frames; missing ones are passed over.
        if (const Ptr<SceneFrame> frame = scene_frame_find(actor->frame, name, 0)) {
            // The flag says that a frame is left out, so `on` clears it.
            frame->set(SceneFrame::not_listed, !on);
        }
    }
}

GUEST_FUNCTION(sub_000CD740, cutscene_scenery_switch_actor_marks);
void cutscene_scenery_switch_actor_marks(bool on) {
    if (*current_episode) {
        for (const Ptr<StagedFrame> staged : staged_frames(**current_episode)) {
            // Staged frames without an object, such as a bare frame, have nothing worn. Actors
            // that keep their looks are left alone in both directions.
            if (staged->object && !keeps_looks(staged->object->name)) {
                show_worn_frames(staged->object, on);
            }
        }
    }
    // Switching on always reaches the effects. Switching off leaves them untouched in a cutscene
    // with a group, where some actors keep their looks.
    if (on || !cutscene_has_group()) {
        for (const Ptr<char> name : worn_effects) {
            if (const Ptr<NamedObject> effect = named_object_find(name)) {
                effect_object_set_off(effect->frame.as<EffectObject>(), !on);
            }
        }
    }
}

}  // namespace title
