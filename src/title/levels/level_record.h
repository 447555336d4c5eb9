// Remembers the state of every level that the player leaves.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Remembered state of one level.
struct LevelRecord {
    b8 is_stored;       // false until the level is left for the first time
    f32 values[150];    // own float properties of the level's root object, in their order
    u8 used_up[64];     // a bit for each object of class 4, in table order
    u32 part_flags[2];  // a bit for each part of class 93, in order of the definition's children: it is opened
};
static_assert(sizeof(LevelRecord) == 676);

/// Puts the saved values and part flags of a record back into an object.
void level_record_restore(LevelRecord& record, Ptr<NamedObject> object);

/// Writes an object's saved values and part flags into a record.
void level_record_store(LevelRecord& record, Ptr<NamedObject> object);

/// Stores the state of the level that is being left and the completion figure; only levels 6 to 31.
void level_record_store_current();
void level_record_store_current_unhooked();

}  // namespace title
