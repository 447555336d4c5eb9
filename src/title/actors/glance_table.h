// Makes the hero and other characters turn their heads to what they look at.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Who turns the head to whom.
struct GlanceEntry {
    static constexpr s32 not_looked_up = -1;

    Ptr<NamedObject> object;  // who turns the head
    f32 angle;                // radians by which the head is turned
    u8 unknown_8[4];
    s32 nodes[2];             // of the object's own model, which are turned
    u8 mode;                  // bit 0: the head turns
    Ptr<NamedObject> target;  // what it looks at
    s32 target_node;          // node of the target's model; -1: the object as a whole
};
static_assert(sizeof(GlanceEntry) == 32);

/// Makes the table empty at level set-up without freeing anything.
void glance_table_reset();

/// Frees every entry and the table at level end.
void glance_table_release();

/// Removes the entries whose object or target belongs to a level that is unloaded.
void glance_table_release_level(Ptr<LevelSlot> level);

/// Returns the entry of an object. Without one it makes it if `create` is 1, else the result is null.
Ptr<GlanceEntry> glance_table_find(Ptr<NamedObject> object, u8 create);

/// Makes an object look at a target, or at one node of the target's model. A hidden hero is ignored.
void glance_table_set_target(Ptr<NamedObject> object, Ptr<NamedObject> target, s32 target_node);

/// Stores the mode of an object's entry, if it has one.
void glance_table_set_mode(Ptr<NamedObject> object, u8 mode);

/// Lets an object's head go back to its animation and removes its entry.
void glance_table_remove(Ptr<NamedObject> object);

/// Frees one entry and closes the gap in the table.
void glance_table_remove_at(s32 index);

/// Turns the head of each object in the table to its target once per frame and drops entries whose target has gone.
inline constexpr Original<void()> glance_table_update{0x00073E10};

/// Lets all turned nodes of an object's model go back to its animations, without the one laid over the others.
void object_pose_release_overrides(Ptr<NamedObject> object);

inline constexpr Ptr<u32> glance_count{0x3360FC};
inline constexpr Ptr<Ptr<Ptr<GlanceEntry>>> glances{0x336100};  // null when there are none

inline constexpr Text head_name{0x205540, "head"};  // node that turns when an object looks at something

}  // namespace title
