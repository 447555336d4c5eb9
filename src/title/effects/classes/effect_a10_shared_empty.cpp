// The effect is empty. It only shows that there are falling sprites.
#include "title/effects/classes/effect_a10_shared_empty.h"

#include <vector>

#include "title/effects/effect_list.h"
#include "title/objects/level_object_loader.h"
#include "title/objects/named_objects.h"
#include "title/objects/object_type_file.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

// Hands out one reference-counted effect to its callers and separately keeps a heap list of level
// volumes. Acquiring creates the effect while the count is 0 and otherwise returns the same
// pointer; destroying gives one reference back, and the last one unlinks the effect. The list
// comes from the first named object and touches neither the effect nor its count.
GUEST_FUNCTION(sub_000F9A40, effect_a10_acquire)
Ptr<EffectObject> effect_a10_acquire(Ptr<char> name) {
    if (*effect_a10_references == 0) {
        *effect_a10 = effect_object_create(name, *effect_a10_node_type, sizeof(EffectObject));
    }
    *effect_a10_references += bool{*effect_a10};
    // A failed creation adds no reference, so null is returned and the next call tries again.
    return *effect_a10;
}

GUEST_FUNCTION(sub_000F9A80, effect_a10_destroy)
void effect_a10_destroy(Ptr<EffectObject> effect) {
    if (--*effect_a10_references == 0) {
        effect_list_remove(effect);
    }
}

GUEST_FUNCTION(sub_000F9A90, effect_a10_names_build)
void effect_a10_names_build() {
    constexpr u32 prefix_length = 14;
    // Freeing first means that the early return below leaves a null list with count 0.
    effect_a10_names_free();
    const Ptr<NamedObject> level = *named_object_count ? named_objects[0] : nullptr;
    if (!level || !level->definition) {
        return;
    }
    std::vector<Ptr<VolumeDef>> found;
    for (VolumeDef& volume : items(level->definition->volumes, level->definition->volume_count)) {
        if (text_compare_start(volume.name, listed_volume_prefix, prefix_length) == 0) {
            found.push_back(Ptr<VolumeDef>::of(volume));
        }
    }
    const auto count = static_cast<u32>(found.size());
    *effect_a10_names = count ? heap_new<Ptr<VolumeDef>>(count) : nullptr;
    // The count is set only once the array exists, so a null list keeps count 0.
    if (*effect_a10_names) {
        std::ranges::copy(found, effect_a10_names->get());
        *effect_a10_name_count = count;
    }
}

GUEST_FUNCTION(sub_000F9B60, effect_a10_names_free)
void effect_a10_names_free() {
    heap_free(*effect_a10_names);
    *effect_a10_names = nullptr;
    *effect_a10_name_count = 0;
}

}  // namespace title
