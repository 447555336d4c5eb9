// Finds objects in the order in which the level was loaded.
#include "title/objects/named_objects.h"

#include <string>

#include "title/objects/level_object_loader.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

static Ptr<NamedObject> find_exactly(Ptr<char> name) {
    for (u32 i = 0; i < *named_object_count; ++i) {
        const Ptr<NamedObject> object = named_objects[i];
        if (object && text_compare(object->name, name) == 0) {
            return object;
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_00024E10, named_object_find)
Ptr<NamedObject> named_object_find(Ptr<char> name) {
    const Ptr<NamedObject> hero = hero_actor->as<NamedObject>();
    if (text_compare(name, hero_keyword) == 0) {
        return hero;
    }
    constexpr u32 prefix_length = 7;
    if (text_compare_start(name, hero_prefix, prefix_length) != 0) {
        return find_exactly(name);
    }
    if (!hero) {
        return nullptr;
    }
    // The prefix stands for the hero's own name; its last character stays and joins the two.
    return find_exactly(GuestText(std::string(hero->name.get()) + (name + prefix_length - 1).get()));
}

GUEST_FUNCTION(sub_000254D0, named_object_find_entry)
Ptr<NamedObject> named_object_find_entry(Ptr<char> name) {
    return named_object_find(name);
}

}  // namespace title
