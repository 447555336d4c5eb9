// The parts of an object follow it in the table of named objects, and their names begin with its name.
#include "title/objects/named_object_parts.h"

#include <string>

#include "title/level_files/level_object_loader.h"
#include "title/objects/named_objects.h"
#include "title/system/text_compare.h"

namespace title {

// Relies on the parts lying together directly behind their owner. An empty suffix means the owner
// itself, and a null owner gives null.
GUEST_FUNCTION(sub_00024F30, named_object_find_part);
Ptr<NamedObject> named_object_find_part(Ptr<NamedObject> owner, Ptr<char> suffix) {
    if (!owner || *suffix == '\0') {
        return owner;
    }
    std::string name = owner->name.get();
    // An unnamed owner gets no separator, so its prefix adds nothing to the suffix.
    if (!name.empty()) {
        name += name_separator.get();
    }
    const GuestText prefix(name);
    const u32 length = static_cast<u32>(name.size());
    for (u32 i = owner->table_index + 1u; i < *named_object_count; ++i) {
        const Ptr<NamedObject> part = named_objects[i];
        // Empty slots may lie between the parts and do not end the search, unlike the first object
        // with a foreign name.
        if (!part) {
            continue;
        }
        if (text_compare_start(part->name, prefix, length) != 0) {
            return nullptr;
        }
        // The rest of the name must match completely. If name and separator have 5 characters
        // together, the comparison starts at index 5.
        if (text_equals(part->name + length, suffix)) {
            return part;
        }
    }
    return nullptr;
}

// The prefix must already end with the separator. A further separator in the rest of the name
// marks a part of a part, which does not count.
GUEST_FUNCTION(sub_00025680, named_object_is_part);
bool named_object_is_part(Ptr<char> prefix, Ptr<NamedObject> object) {
    const u32 length = static_cast<u32>(std::strlen(prefix.get()));
    return object && text_compare_start(object->name, prefix, length) == 0 &&
           !std::strstr((object->name + length).get(), name_separator.get());
}

void named_object_for_each_part(Ptr<NamedObject> owner, void (*action)(Ptr<NamedObject> part)) {
    if (!owner->name) {
        return;
    }
    const std::string name = std::string(owner->name.get()) + name_separator.get();
    const GuestText prefix(name);
    // Parts of parts share the prefix, so they are stepped over without ending the loop. The
    // action runs during the walk, and the object count is read again at each step.
    for (u32 i = owner->table_index + 1u; i < *named_object_count; ++i) {
        const Ptr<NamedObject> part = named_objects[i];
        if (!part) {
            continue;
        }
        if (text_compare_start(part->name, prefix, static_cast<u32>(name.size())) != 0) {
            return;
        }
        if (named_object_is_part(prefix, part)) {
            action(part);
        }
    }
}

}  // namespace title
