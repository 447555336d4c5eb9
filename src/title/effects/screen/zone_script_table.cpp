// Keeps the models of objects that scripts and cutscenes have chosen for an effect.
#include "title/effects/screen/zone_script_table.h"

#include "title/effects/screen/zone_owner_table.h"
#include "title/objects/named_objects.h"
#include "title/system/heap.h"

#include <algorithm>

#include "guest/substitute.h"

namespace title {

// Sixteen places hold the chosen objects, and a null object marks a free place. Adding takes the
// first free place and builds its element array with the counting and collecting walks of the
// owner table. Removing frees the arrays and clears the place for the next object.
static std::span<ZoneScriptEntry> all_entries() {
    return items(zone_script_entries, 16);
}

// With null this finds a free place, as add needs. Callers that look for an object must rule out
// null first.
static Ptr<ZoneScriptEntry> find_entry(Ptr<NamedObject> object) {
    const auto entries = all_entries();
    const auto found = std::ranges::find(entries, object, &ZoneScriptEntry::object);
    return found == entries.end() ? nullptr : Ptr<ZoneScriptEntry>::of(*found);
}

static void release(ZoneScriptEntry& entry) {
    heap_free(entry.second_elements);
    heap_free(entry.elements);
    entry = {};
}

GUEST_FUNCTION(sub_000DEFB0, zone_script_init)
void zone_script_init() {
    // Frees nothing, so the table must not own arrays at this point.
    std::ranges::fill(all_entries(), ZoneScriptEntry{});
}

GUEST_FUNCTION(sub_000DEFE0, zone_script_shutdown)
void zone_script_shutdown() {
    std::ranges::for_each(all_entries(), release);
}

GUEST_FUNCTION(sub_000DF0F0, zone_script_remove)
void zone_script_remove(Ptr<NamedObject> object) {
    if (const Ptr<ZoneScriptEntry> entry = object ? find_entry(object) : nullptr) {
        release(*entry);
    }
}

GUEST_FUNCTION(sub_000DF6F0, zone_script_remove_all)
void zone_script_remove_all() {
    std::ranges::for_each(all_entries(), release);
}

static void build(Ptr<NamedObject> object) {
    const Ptr<ZoneScriptEntry> entry = object ? find_entry(object) : nullptr;
    // A built entry is left alone. An object without models keeps the count 0 and is built again
    // by a later call, so the old array is freed first.
    if (entry && entry->element_count == 0) {
        heap_free(entry->elements);
        entry->elements = heap_new<ZoneElement>(zone_element_count(object->frame, 0));
        entry->element_count = entry->elements ? zone_element_collect(object->frame, entry->elements, 0) : 0;
    }
}
GUEST_SUBSTITUTE(sub_000DF160, build)

static void add(Ptr<NamedObject> object) {
    // When all places are taken, nothing happens.
    if (const Ptr<ZoneScriptEntry> entry = find_entry(nullptr)) {
        entry->object = object;
        build(object);
    }
}
GUEST_SUBSTITUTE(sub_000DF010, add)

}  // namespace title
