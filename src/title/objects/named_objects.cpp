// Finds objects in the order in which the level was loaded.
#include "title/objects/named_objects.h"

#include <string>
#include <unordered_set>

#include "title/files/file_stream.h"
#include "title/level_files/level_object_loader.h"
#include "title/rooms/level_slots.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

bool is_at(u32 place, Ptr<char> name) {
    return place < *named_object_count && named_objects[place] && text_equals(named_objects[place]->name, name);
}

/// The places in the table at which names were found, and the names that no object has. The game asks for the same ones
/// in every frame, of up to 4000 objects.
class KnownPlaces {
  public:
    Ptr<NamedObject> find(Ptr<char> name) {
        forget_other_level();
        const std::span<u16> slots(&slots_[hash(name)], probes);
        for (const u16 slot : slots) {
            if (slot != free && is_at(slot - 1u, name)) {
                return named_objects[slot - 1];
            }
        }
        if (absent_.contains(std::string_view(name.get()))) {
            return nullptr;
        }
        for (u32 place = 0; place < *named_object_count; ++place) {
            if (is_at(place, name)) {
                const auto slot = std::ranges::find(slots, free);
                (slot == slots.end() ? slots.front() : *slot) = static_cast<u16>(place + 1);
                return named_objects[place];
            }
        }
        absent_.insert(name.get());
        return nullptr;
    }

  private:
    static constexpr u16 free = 0;  // others hold a place, counted from 1
    static constexpr u32 size = 4096, probes = 4;

    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };

    static u32 hash(Ptr<char> name) {
        u32 hash = 0;
        for (const char* each = name.get(); *each; ++each) {
            hash = hash * 31 + (*each & ~0x20);  // the same for both cases
        }
        return (hash ^ hash >> 12) % size;
    }

    void forget_other_level() {
        if (object_count_ != *named_object_count || load_count_ != *loaded_object_count || level_ != *current_level) {
            level_ = *current_level;
            object_count_ = *named_object_count;
            load_count_ = *loaded_object_count;
            std::ranges::fill(slots_, free);
            absent_.clear();
        }
    }

    u32 object_count_ = 0;
    u32 load_count_ = 0;
    Level level_{};  // another one can have as many objects
    u16 slots_[size + probes]{};
    std::unordered_set<std::string, Hash, std::equal_to<>> absent_;
};

Ptr<NamedObject> find_exactly(Ptr<char> name) {
    static KnownPlaces known_places;
    return known_places.find(name);
}

}  // namespace

GUEST_FUNCTION(sub_00024E10, named_object_find);
Ptr<NamedObject> named_object_find(Ptr<char> name) {
    const Ptr<NamedObject> hero = hero_actor->as<NamedObject>();
    if (text_equals(name, hero_keyword)) {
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

/// The game has the same function a second time.
static Ptr<NamedObject> named_object_find_again(Ptr<char> name) {
    return named_object_find(name);
}
GUEST_FUNCTION(sub_000254D0, named_object_find_again);

}  // namespace title
