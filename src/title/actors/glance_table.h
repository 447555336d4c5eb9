// Makes the hero and other characters turn their heads to what they look at.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Who turns the head to whom.
struct GlanceEntry {
    Ptr<NamedObject> object;  // who turns the head
    u8 unknown_4[8];
    s32 nodes[2];             // of the object's own model, which are turned; -1: not looked up yet
    u8 mode;                  // bit 0: the head turns
    Ptr<NamedObject> target;  // what it looks at
    s32 target_node;          // node of the target's model; -1: the object as a whole
};
static_assert(sizeof(GlanceEntry) == 32);

inline constexpr Ptr<u32> glance_count{0x3360FC};
inline constexpr Ptr<Ptr<Ptr<GlanceEntry>>> glances{0x336100};  // null when there are none

inline constexpr Ptr<char> head_name{0x205540};           // node that turns when an object looks at something
inline constexpr Ptr<char> class_98_head_name{0x205548};  // the same node in models of class 98

/// Makes the table empty at level set-up without freeing anything.
inline constexpr Original<void()> glance_table_reset{0x00073BB0};

/// Frees one entry and closes the gap in the table.
inline constexpr Original<void(s32 index)> glance_table_remove_at{0x00073BC0};

/// Frees every entry and the table at level end.
inline constexpr Original<void()> glance_table_release{0x00073C70};

/// Returns the entry of an object, makes one when told to, else returns 0.
inline constexpr Original<Ptr<GlanceEntry>(Ptr<NamedObject> looker, bool create)> glance_table_find{0x00073CC0};

/// Lets an object's head go back to its animation and removes its entry.
inline constexpr Original<void(Ptr<NamedObject> looker)> glance_table_remove{0x00073D50};

/// Makes an object look at a target, or at one node of its model; a hidden hero is ignored.
inline constexpr Original<void(Ptr<NamedObject> looker, Ptr<NamedObject> target, s32 target_node)>
    glance_table_set_target{0x00073D90};

/// Stores the mode of an object's entry; bit 0 switches the look on.
inline constexpr Original<void(Ptr<NamedObject> looker, u8 mode)> glance_table_set_mode{0x00073DD0};

/// Turns the head of each object in the table to its target once per frame and drops entries whose target has gone.
inline constexpr Original<void()> glance_table_update{0x00073E10};

/// Removes the entries whose object or target belongs to a level that is unloaded.
inline constexpr Original<void(Ptr<LevelSlot> level)> glance_table_release_level{0x00074440};

}  // namespace title
