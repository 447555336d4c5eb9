// Finds objects in the order in which the level was loaded.
#include "title/objects/named_objects.h"

#include <string>

#include "title/objects/level_object_loader.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

/// The places in the table at which names were found, by a number made of the name. Scripts ask for the same objects in
/// every frame, of up to 4000.
class KnownPlaces {
  public:
    u16& operator[](Ptr<char> name) {
        if (object_count_ != *named_object_count) {
            object_count_ = *named_object_count;
            std::ranges::fill(places_, u16{0});
        }
        u32 hash = 0;
        for (; *name; ++name) {
            hash = hash * 31 + (*name & ~0x20);  // the same for both cases
        }
        return places_[hash % std::size(places_)];
    }

  private:
    u32 object_count_ = 0;
    u16 places_[1021]{};
};

Ptr<NamedObject> find_exactly(Ptr<char> name) {
    const auto is_at = [&](u32 place) {
        return named_objects[place] && text_compare(named_objects[place]->name, name) == 0;
    };
    static KnownPlaces known_places;
    u16& known = known_places[name];
    if (known < *named_object_count && is_at(known)) {
        return named_objects[known];
    }
    for (u32 place = 0; place < *named_object_count; ++place) {
        if (is_at(place)) {
            known = static_cast<u16>(place);
            return named_objects[place];
        }
    }
    return nullptr;
}

}  // namespace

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
