// Makes the walkers of a level and keeps them until their actors go.
#include "title/navigation/walker_table.h"

#include <algorithm>

#include "title/navigation/walker_record.h"
#include "title/system/heap.h"

namespace title {

// Holds a fixed array of owner and walker pairs, in which a null owner marks a free slot. Adding
// takes the first free slot and sets up the walker's window; removing gives back the window, the
// walker and the slot in that order. When a grid goes, the walkers on it are removed through the
// same path.
constexpr int walker_limit = 100;

GUEST_FUNCTION(sub_000A3BC0, walker_table_create);
Ptr<WalkerTable> walker_table_create() {
    const Ptr<WalkerTable> table = heap_new<WalkerTable>();
    if (table) {
        // Slots count as free by their null owner, so the entries must start out zeroed.
        table->entries = heap_new<WalkerEntry>(walker_limit);
    }
    return table;
}

GUEST_FUNCTION(sub_000A3BF0, walker_table_destroy);
void walker_table_destroy(Ptr<WalkerTable> table) {
    if (table) {
        heap_free(table->entries);
        heap_free(table);
    }
}

/// Returns the first entry of a walker, or null; without a walker, the first free entry.
static Ptr<WalkerEntry> find(Ptr<WalkerTable> table, Ptr<WalkerRecord> walker) {
    for (int i = 0; table && table->entries && i < walker_limit; ++i) {
        const Ptr<WalkerEntry> entry = table->entries + i;
        // One loop serves both lookups: adding passes a null walker to get a free slot, removing
        // passes the walker itself.
        if (walker ? entry->walker == walker : !entry->owner) {
            return entry;
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_000A3C70, walker_table_add);
Ptr<WalkerRecord> walker_table_add(Ptr<WalkerTable> table, s32 window_size, Ptr<NavGrid> grid, Ptr<ActorRecord> owner) {
    // The slot is sought before the walker is allocated, so a full table allocates nothing.
    const Ptr<WalkerEntry> entry = find(table, nullptr);
    const Ptr<WalkerRecord> walker = entry ? heap_new<WalkerRecord>() : nullptr;
    if (!walker) {
        return nullptr;
    }
    constexpr s32 largest_window = 25;
    constexpr Number usual_acceleration{0x1FAC38, 0.1};
    // A requested size of 40 becomes 25, and 0 becomes 1.
    nav_window_create(walker->window, std::clamp(window_size, 1, largest_window), 0, owner.as<NamedObject>());
    walker->window.grid = grid;
    walker->path_index = -1;
    walker->state = WalkerRecord::arrived;
    walker->acceleration = usual_acceleration;
    walker->unknown_1588 = 0.5f;
    *entry = {owner, walker};
    return walker;
}

GUEST_FUNCTION(sub_000A3D20, walker_table_remove);
void walker_table_remove(Ptr<WalkerTable> table, Ptr<WalkerRecord> walker) {
    if (const Ptr<WalkerEntry> entry = walker ? find(table, walker) : nullptr) {
        // The window is part of the walker's record, so it has to be released before that record
        // is freed.
        nav_window_release(walker->window);
        heap_free(walker);
        *entry = {};
    }
}

void walker_table_release_on(Ptr<NavGrid> grid) {
    const Ptr<WalkerTable> table = *level_walkers;
    for (const WalkerEntry& entry : items(table ? table->entries : nullptr, walker_limit)) {
        if (entry.walker && entry.walker->window.grid == grid) {
            // Removal clears the entry where it stands and moves no others, so the loop can go on.
            walker_table_remove(table, entry.walker);
        }
    }
}

}  // namespace title
