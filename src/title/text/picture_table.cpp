// The pictures of items, by the key that each has in the game's data.
#include "title/text/picture_table.h"

#include "title/files/resource_cache.h"

namespace title {

GUEST_FUNCTION(sub_00031C10, picture_table_find);
Ptr<ResourceRecord> picture_table_find(u32 key) {
    for (Ptr<PictureEntry> entry = item_pictures; entry->key; ++entry) {
        if (entry->key == key) {
            return entry->picture;
        }
    }
    return nullptr;
}

GUEST_REGISTERS(sub_00031BF0, picture_table_take_texture, EAX);
Ptr<void> picture_table_take_texture(Ptr<ResourceRecord> picture) {
    return resource_fetch(picture);
}

}  // namespace title
