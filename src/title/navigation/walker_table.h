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

/// Allocates the level's empty table of 100 walkers.
Ptr<WalkerTable> walker_table_create();

/// Frees the table, not the walkers that it still holds.
void walker_table_destroy(Ptr<WalkerTable> table);

/// Creates a walker for an actor on a grid; returns 0 when the table is full.
Ptr<WalkerRecord> walker_table_add(Ptr<WalkerTable> table, s32 window_size, Ptr<NavGrid> grid, Ptr<ActorRecord> owner);

/// Frees a walker and its table entry.
void walker_table_remove(Ptr<WalkerTable> table, Ptr<WalkerRecord> walker);

/// Frees the walkers on a grid that goes. Whoever walked there stands still.
void walker_table_release_on(Ptr<NavGrid> grid);

inline constexpr Ptr<Ptr<WalkerTable>> level_walkers{0x356528};  // of the level

}  // namespace title
