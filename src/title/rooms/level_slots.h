// What is loaded of a level and its sub-level: objects, scripts, grids and events.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// Loaded content of a level or sub-level: objects, scripts, grids and events.
struct LevelSlot {
    char name[64];     // of the level or sub-level
    u32 first_object;  // index of its first entry in the table of named objects; 0 for the level itself
    u32 end_object;    // index behind its last entry
    u32 binding_count;
    Ptr<Ptr<EventBinding>> bindings;
    u32 pending_count;                 // at most 25
    Ptr<PendingEvent> pending_events;  // emptied once a frame
    Ptr<NameStringPool> names;         // texts of its objects
    u32 grid_count;
    u32 loaded_grid_count;  // copy of grid_count after the last grid file
    Ptr<Ptr<NavGrid>> grids;
    u32 unknown_104;
    b8 unknown_108;    // true from the set-up on
    s32 unknown_112;   // -1 from the set-up on
    ListHead motions;  // of ObjectMotion records
    u8 unknown_120[8];
};
static_assert(sizeof(LevelSlot) == 128);

inline constexpr Ptr<u32> loaded_instance_count{0x356B28};  // models and room objects set up so far
inline constexpr Ptr<u32> loaded_object_count{0x356B94};    // level objects loaded so far

inline constexpr Array<LevelSlot, 2> level_slots{0x356950};
inline constexpr Ptr<Ptr<LevelSlot>> current_level_slot{0x356A58};  // that of the level being set up
inline constexpr Ptr<u32> level_slot_count{0x356A5C};               // at most 2

}  // namespace title
