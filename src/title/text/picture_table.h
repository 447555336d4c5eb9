// Finds pictures by their key in the title's table.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Item picture that is found by a key.
struct PictureEntry {
    u32 key;         // 0 ends the table
    Ptr<char> name;  // of the picture file
    Ptr<ResourceRecord> picture;
    u32 fetch_count;  // of the picture by the collectibles screen
};
static_assert(sizeof(PictureEntry) == 16);

/// Returns a loaded picture's texture and counts a use that the caller takes back, or 0 when it is not loaded.
Ptr<void> picture_table_take_texture(Ptr<ResourceRecord> picture);

/// Returns the picture that the title's table holds for a key, or 0.
Ptr<ResourceRecord> picture_table_find(u32 key);

inline constexpr Array<PictureEntry, 7> item_pictures{0x211D08};  // six and the end

}  // namespace title
