// Keeps the level's table of up to 100 walkers.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Entry of the table of walkers.
struct WalkerEntry {
    Ptr<ActorRecord> owner;  // null for a free entry
    Ptr<WalkerRecord> walker;
};
static_assert(sizeof(WalkerEntry) == 8);

/// Head of the level's table of walkers.
struct WalkerTable {
    Ptr<WalkerEntry> entries;  // 100
};
static_assert(sizeof(WalkerTable) == 4);

inline constexpr Ptr<Ptr<WalkerTable>> level_walkers{0x356528};  // of the level

/// Allocates the level's empty table of 100 walkers.
inline constexpr Original<Ptr<WalkerTable>()> walker_table_create{0x000A3BC0};

/// Frees the table, not the walkers that it still holds.
inline constexpr Original<void(Ptr<WalkerTable> table)> walker_table_destroy{0x000A3BF0};

/// Creates a walker for an actor on a grid; returns 0 when the table is full.
inline constexpr Original<Ptr<WalkerRecord>(Ptr<WalkerTable> table, s32 window_size, Ptr<NavGrid> grid,
                                            Ptr<ActorRecord> owner)>
    walker_table_add{0x000A3C70};

/// Frees a walker and its table entry.
inline constexpr Original<void(Ptr<WalkerTable> table, Ptr<WalkerRecord> walker)> walker_table_remove{0x000A3D20};

}  // namespace title
