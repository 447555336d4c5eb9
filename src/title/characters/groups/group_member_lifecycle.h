// Releases the group characters and puts them back to their start for a new encounter.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Array<Ptr<ActorRecord>, 4> group_members{held<0x33612C>};  // null for an empty place

/// Makes a character a member of the group when its behaviour state begins.
inline constexpr Original<void(Ptr<ActorRecord> character)> group_npc_create{0x000779C0};

/// Frees what a member has, and the group's places.
void group_member_release(Ptr<ActorRecord> character);

/// Fills part of a group member's class record from named components; not all explained yet.
inline constexpr Original<void(Ptr<ActorRecord> character)> group_member_set_up_record{0x00077750};

/// Puts every active group member back to its start and counts those that had been beaten.
void group_member_restart_active();

/// Puts every group member back to its start for a new encounter and restarts their opponent.
void group_member_restart_all();

/// Clears the counters that the group members share.
void group_member_reset_counters();

inline constexpr Ptr<ListHead> group_member_list{0x33610C};
inline constexpr Ptr<u32> beaten_group_member_count{0x336118};
inline constexpr Ptr<f32> group_health_sum{0x336128};  // of the start values of its members

}  // namespace title
