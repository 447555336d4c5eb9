// Keeps the models of objects that scripts and cutscenes have chosen for an effect.
#include "title/effects/screen/object_auras.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/effects/screen/passing_auras.h"
#include "title/objects/named_objects.h"
#include "title/system/heap.h"

namespace title {

// Keeps a fixed table of objects with an aura, each entry owning the arrays built from its
// object's model. An entry whose object is null is free, so adding looks for null and removing
// clears the whole entry. Adding also builds the arrays; with a full table it does nothing.
static std::span<ObjectAura> all_entries() {
    return object_auras;
}

static Ptr<ObjectAura> find_entry(Ptr<NamedObject> object) {
    const auto entries = all_entries();
    const auto found = std::ranges::find(entries, object, &ObjectAura::object);
    return found == entries.end() ? nullptr : Ptr<ObjectAura>::of(*found);
}

static void release(ObjectAura& entry) {
    // The second array exists only for a built entry, whereas the first may be there with a count
    // of 0.
    if (entry.element_count) {
        heap_free(entry.second_elements);
    }
    heap_free(entry.elements);
    entry = {};
}

GUEST_FUNCTION(sub_000DEFB0, object_aura_init);
void object_aura_init() {
    std::ranges::fill(all_entries(), ObjectAura{});
}

GUEST_FUNCTION(sub_000DEFE0, object_aura_shutdown);
void object_aura_shutdown() {
    std::ranges::for_each(all_entries(), release);
}

GUEST_FUNCTION(sub_000DF0F0, object_aura_remove);
void object_aura_remove(Ptr<NamedObject> object) {
    // Null must be kept out, because find_entry would return a free entry for it.
    if (const Ptr<ObjectAura> entry = object ? find_entry(object) : nullptr) {
        release(*entry);
    }
}

GUEST_FUNCTION(sub_000DF6F0, object_aura_remove_all);
void object_aura_remove_all() {
    std::ranges::for_each(all_entries(), release);
}

static void build(Ptr<NamedObject> object) {
    const Ptr<ObjectAura> entry = object ? find_entry(object) : nullptr;
    // Arrays already built are kept. A count of 0 may also follow a build that found no models, so
    // the old array is freed before a new one is made.
    if (entry && entry->element_count == 0) {
        heap_free(entry->elements);
        entry->elements = heap_new<AuraModel>(aura_model_count(object->frame, 0));
        entry->element_count = entry->elements ? aura_model_collect(object->frame, entry->elements, 0) : 0;
    }
}
GUEST_SUBSTITUTE(sub_000DF160, build);

static void add(Ptr<NamedObject> object) {
    if (const Ptr<ObjectAura> entry = find_entry(nullptr)) {
        entry->object = object;
        build(object);
    }
}
GUEST_SUBSTITUTE(sub_000DF010, add);

}  // namespace title
