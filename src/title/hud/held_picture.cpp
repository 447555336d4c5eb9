// Loads and releases the pictures that displays hold during a level.
#include "title/hud/held_picture.h"

#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"

namespace title {

// Acquires a file and fetches its data together, and gives both back together, leaving null
// pointers behind so that a second release does nothing.
void held_picture_load(Ptr<char> name, Ptr<Ptr<ResourceRecord>> file, Ptr<Ptr<TextureRecord>> texture) {
    *file = resource_acquire(name);
    *texture = resource_fetch(*file).as<TextureRecord>();
}

void held_picture_release(Ptr<Ptr<ResourceRecord>> file, Ptr<Ptr<TextureRecord>> texture) {
    held_file_release(file);
    *texture = nullptr;
}

void held_file_release(Ptr<Ptr<ResourceRecord>> file) {
    if (*file) {
        // A count of 0 stays 0, so a file without a counted fetch can be given back too.
        if ((*file)->fetch_count) {
            --(*file)->fetch_count;
        }
        resource_release(*file);
    }
    *file = nullptr;
}

}  // namespace title
