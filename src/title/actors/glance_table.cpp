// Who looks at what. The table holds an entry for each object that has turned its head.
#include "title/actors/glance_table.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/actors/node_turn.h"
#include "title/collision/collision_geometry.h"
#include "title/maths/angles.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/released.h"

namespace title {

// The entries must have been freed before, as glance_table_release does, because this drops the
// table's pointer to them.
GUEST_FUNCTION(sub_00073BB0, glance_table_reset);
void glance_table_reset() {
    *glance_count = 0;
    *glances = nullptr;
}

// The span is built from the current pointer and count. Ask for it again after an entry was added
// or removed, since an older span keeps the old address and length.
static std::span<Ptr<GlanceEntry>> entries() {
    return items(*glances, *glance_count);
}

static const Holder glancing{[] {
    // Going backwards keeps the indices valid: when entry 2 is removed, old entry 3 moves to place
    // 2, but it has already been checked. The signed index lets an empty table start at -1 and end
    // at once.
    for (s32 i = static_cast<s32>(*glance_count) - 1; i >= 0; --i) {
        forget_released(*(*glances)[i]);
        // Only a missing object costs the entry its place. One that has merely lost its target
        // stays, so that the update can turn the head back first.
        if (!(*glances)[i]->object) {
            glance_table_remove_at(i);
        }
    }
    forget_released_in_block(*glances);
}};

GUEST_FUNCTION(sub_00073C70, glance_table_release);
void glance_table_release() {
    // The entries go first because their addresses are read from the table, which is freed after
    // them.
    for (const Ptr<GlanceEntry> entry : entries()) {
        heap_free(entry);
    }
    heap_free(*glances);
    glance_table_reset();
}

/// What looks at nothing any more turns its head back.
static void release_head(Ptr<NamedObject> object) {
    if (const Ptr<PoseObject> pose = object->models.pose) {
        pose_object_clear_node_overrides(pose);
    }
}

GUEST_FUNCTION(sub_00074440, glance_table_release_level);
void glance_table_release_level(Ptr<LevelSlot> level) {
    const auto is_of_level = [&](Ptr<NamedObject> object) {
        // The end index is not part of the level: with 40 and 60, object 59 belongs to it and
        // object 60 does not.
        return object->table_index >= level->first_object && object->table_index < level->end_object;
    };
    // The index advances only past entries that stay, since a removal moves the next entry into
    // the same place.
    for (u32 i = 0; i < *glance_count;) {
        const Ptr<GlanceEntry> entry = (*glances)[i];
        if (is_of_level(entry->object)) {
            release_head(entry->object);
        } else if (!entry->target || !is_of_level(entry->target)) {
            ++i;
            continue;
        }
        glance_table_remove_at(static_cast<s32>(i));
    }
}

GUEST_FUNCTION(sub_00073CC0, glance_table_find);
Ptr<GlanceEntry> glance_table_find(Ptr<NamedObject> object, u8 create) {
    const auto found = std::ranges::find(entries(), object, [](Ptr<GlanceEntry> entry) { return entry->object; });
    // Only a value of exactly 1 creates an entry; other values just search.
    if (found != entries().end() || create != 1) {
        return found != entries().end() ? *found : nullptr;
    }
    // The table grows by one pointer at a time. Pointers take 4 bytes here, so going from 3
    // entries to 4 asks for 16 bytes.
    const u32 size = (*glance_count + 1) * sizeof(Ptr<GlanceEntry>);
    const auto grown = heap_resize(*glances, size).as<Ptr<GlanceEntry>>();
    // Leaving here keeps the old table pointer and count as they were.
    if (!grown) {
        return nullptr;
    }
    *glances = grown;
    const auto entry = heap_new<GlanceEntry>();
    // The count rises only once the entry exists. If its allocation fails, the table has a spare
    // place, and the next call works out the size from the unchanged count again.
    if (entry) {
        entry->object = object;
        // Marked this way, the nodes are looked up by find_head during an update, when the model
        // is there.
        std::ranges::fill(entry->nodes, GlanceEntry::not_looked_up);
        grown[(*glance_count)++] = entry;
    }
    return entry;
}

GUEST_FUNCTION(sub_00073D90, glance_table_set_target);
void glance_table_set_target(Ptr<NamedObject> object, Ptr<NamedObject> target, s32 target_node) {
    // An entry that the object already has keeps its earlier target in this case.
    if (target && target == *hero_actor && target->frame->is(SceneFrame::hidden)) {
        return;
    }
    if (const auto entry = glance_table_find(object, 1)) {
        entry->target = target;
        entry->target_node = target_node;
        // This also switches the turning on again if glance_table_set_mode had switched it off.
        entry->mode = 1;
    }
}

GUEST_FUNCTION(sub_00073DD0, glance_table_set_mode);
void glance_table_set_mode(Ptr<NamedObject> object, u8 mode) {
    // No entry is made merely to store a mode. Clearing bit 0 does not remove the entry; turn_head
    // then brings the head back step by step.
    if (const auto entry = glance_table_find(object, 0)) {
        entry->mode = mode;
    }
}

GUEST_FUNCTION(sub_00073D50, glance_table_remove);
void glance_table_remove(Ptr<NamedObject> object) {
    if (const auto entry = glance_table_find(object, 0)) {
        release_head(object);
        glance_table_remove_at(static_cast<s32>(std::ranges::find(entries(), entry) - entries().begin()));
    }
}

// The index must lie within the table. Removing index 1 from a, b, c, d leaves a, c, d and a count
// of 3. The count drops last, because the copy still needs the old end. The entry is freed, so
// callers must not use it afterwards.
GUEST_FUNCTION(sub_00073BC0, glance_table_remove_at);
void glance_table_remove_at(s32 index) {
    const auto gap = entries().begin() + index;
    heap_free(*gap);
    std::copy(gap + 1, entries().end(), gap);
    --*glance_count;
}

// The glance table is left alone, so an entry of this object stays in it.
GUEST_FUNCTION(sub_0007D2A0, object_pose_release_overrides);
void object_pose_release_overrides(Ptr<NamedObject> object) {
    if (const Ptr<PoseObject> pose = object->models.pose) {
        pose_object_clear_node_overrides(pose);
        pose_object_set_top_animation(pose, nullptr);
    }
}

namespace {

bool find_head(GlanceEntry& entry) {
    constexpr Text other_head_name{0x205548, "head 2"};
    const NamedObject& object = *entry.object;
    const Ptr<char> name = object.class_number == ObjectClass::other_head ? other_head_name : head_name;
    for (s32& node : entry.nodes) {
        // Nodes found once are kept for later frames. Without a model the slots stay at -1,
        // find_head returns false and the update skips turn_head, which needs the model.
        if (node == GlanceEntry::not_looked_up && object.models.pose) {
            node = pose_object_find_node(object.models.pose, name);
        }
    }
    return std::ranges::count(entry.nodes, GlanceEntry::not_looked_up) == 0;
}

/// In the model's space, when no node is asked for its middle.
Vec3 place_in(const NamedObject& object, s32 node) {
    // Node -1 stands for the object as a whole, for which the centre of its volume serves, as it
    // does for an object without a model.
    if (node < 0 || !object.models.pose) {
        return object.volume.centre;
    }
    Mat4 place;
    pose_object_get_node_matrix(object.models.pose, node, place);
    return place.translation();
}

/// The turn of the head that would face the target.
f64 angle_to_target(const GlanceEntry& entry) {
    const Vec3 target = transform(place_in(*entry.target, entry.target_node), scene_frame_world(entry.target->frame));
    // The target goes through the world into the looking object's own space, so the angle is
    // measured from where its body faces.
    const Vec3 seen = untransform(target, scene_frame_world(entry.object->frame));
    const Vec3 way = seen - place_in(*entry.object, entry.nodes[0]);
    const f64 heading = actor_heading_from_direction(way.x, way.z);
    // A heading of 270 degrees becomes -90, and the clamp in turn_head then picks the nearer side.
    // Left at 270, it would be clamped to the opposite one.
    return heading > half_turn ? heading - full_turn : heading;
}

bool has_target(const GlanceEntry& entry) {
    return entry.target && entry.target->frame && !(entry.target->flags & NamedObject::frozen);
}

/// Turns the head a step towards its target, or back without one and while the entry is switched off.
void turn_head(GlanceEntry& entry) {
    constexpr f64 step = 0.05;  // radians in a frame
    constexpr Number limit{0x20458C, 0.8};

    const bool looks = (entry.mode & 1) && has_target(entry);
    const f64 wanted = looks ? std::clamp(angle_to_target(entry), f64{negative_node_turn_limit}, f64{limit}) : 0;
    // A straight head with nothing to look at needs no new override.
    if (!looks && entry.angle == 0) {
        return;
    }
    // The angle moves by at most 0.05 and lands exactly on the wanted value, so 0 to 0.8 takes
    // about 16 frames. The tests for an angle of 0 rely on that exact landing on the way back.
    entry.angle = static_cast<f32>(std::clamp(wanted, entry.angle - step, entry.angle + step));
    Mat4 turn = identity;
    collision_geometry_turn_matrix(turn, {0, 1, 0, entry.angle}, nullptr);
    for (const s32 node : entry.nodes) {
        pose_object_set_node_override(entry.object->models.pose, node, turn);
    }
}

void update() {
    for (const Ptr<GlanceEntry> entry : entries()) {
        if (entry->angle == 0 && !has_target(*entry)) {
            // Removal shifts the entries and shortens the table under the span of this loop, so
            // the loop must end here. Entries with an angle other than 0 are kept until the head
            // is straight again.
            return glance_table_remove(entry->object);  // the others go on in the next frame
        }
        if (find_head(*entry)) {
            turn_head(*entry);
        }
    }
}
GUEST_SUBSTITUTE(sub_00073E10, update);

}  // namespace

}  // namespace title
