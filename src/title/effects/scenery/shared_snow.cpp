// The effect is empty. It only shows that there are falling sprites.
#include "title/effects/scenery/shared_snow.h"

#include <vector>

#include "title/effects/effect_list.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/objects/named_objects.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

// Hands one effect object to everyone who asks for snow and counts the references, so that the
// first request creates it and the last destruction takes it out of the effect list. Apart from
// that it collects pointers to the level's volumes with a given name prefix in a heap array, which
// is built anew at each listing.
constexpr Ptr<Ptr<EffectObject>> shared_snow{held<0x351714>};  // that all snow shares

GUEST_FUNCTION(sub_000F9A40, shared_snow_acquire);
// When creation fails the count stays at 0, so the caller gets null and the next request tries
// again.
Ptr<EffectObject> shared_snow_acquire(Ptr<char> name) {
    if (*shared_snow_references == 0) {
        *shared_snow = effect_object_create(name, *shared_snow_node_type, sizeof(EffectObject));
    }
    *shared_snow_references += bool{*shared_snow};
    return *shared_snow;
}

GUEST_FUNCTION(sub_000F9A80, shared_snow_destroy);
void shared_snow_destroy(Ptr<EffectObject> effect) {
    if (--*shared_snow_references == 0) {
        effect_list_remove(effect);
    }
}

GUEST_FUNCTION(sub_000F9A90, snow_volumes_list);
void snow_volumes_list() {
    constexpr u32 prefix_length = 14;
    // Comes first so that a repeated call does not leak the old list, and so that the early return
    // below leaves an empty one.
    snow_volumes_free();
    const Ptr<NamedObject> level = *named_object_count ? named_objects[0] : nullptr;
    if (!level || !level->definition) {
        return;
    }
    // Gathered here first, since the heap array gets exactly as many places as there are matches.
    std::vector<Ptr<VolumeDef>> found;
    for (VolumeDef& volume : items(level->definition->volumes, level->definition->volume_count)) {
        if (text_compare_start(volume.name, Text{0x20C068, "special volume"}, prefix_length) == 0) {
            found.push_back(Ptr<VolumeDef>::of(volume));
        }
    }
    const auto count = static_cast<u32>(found.size());
    *snow_volumes = count ? heap_new<Ptr<VolumeDef>>(count) : nullptr;
    // Without memory the count keeps the 0 that snow_volumes_free gave it, in step with the null
    // list.
    if (*snow_volumes) {
        std::ranges::copy(found, snow_volumes->get());
        *snow_volume_count = count;
    }
}

GUEST_FUNCTION(sub_000F9B60, snow_volumes_free);
void snow_volumes_free() {
    heap_free(*snow_volumes);
    *snow_volumes = nullptr;
    *snow_volume_count = 0;
}

}  // namespace title
