// Whatever runs a creature asks for its health property when it begins. That is how the creature is found.
#include "extras/trainer/creature_watch.h"

#include <algorithm>
#include <bit>
#include <cstdio>
#include <mutex>
#include <vector>

#include "extras/checked_reads.h"
#include "extras/level_start.h"
#include "extras/multiworld_calls.h"
#include "title/actors/actor_record.h"
#include "title/objects/named_object_properties.h"
#include "title/script/event_bindings.h"
#include "title/system/game_state.h"
#include "title/system/released.h"

namespace extras {
namespace {

using namespace title;

struct WatchedCreature {
    Ptr<ActorRecord> creature;
    Ptr<u32> health;  // among the creature's own properties
    f32 last_health;
    bool is_alive;  // or nobody has been told of its end yet
};

constexpr std::size_t most_creatures = 2048;

std::mutex lock;  // for the creatures
std::vector<WatchedCreature> creatures;

/// Others may soon stand in the memory of those that their level has released.
const Holder released_creatures{[] {
    const std::scoped_lock guard(lock);
    for (WatchedCreature& watched : creatures) {
        forget_released(watched.creature);
    }
}};

/// Some creatures count whole points, others keep a float. Only the bits tell.
f32 read_health(Ptr<u32> health) {
    constexpr u32 greatest_count = 0x7FFFFF;
    const u32 bits = *health;
    return bits >= 1 && bits <= greatest_count ? static_cast<f32>(bits) : std::bit_cast<f32>(bits);
}

/// Whether the property is one of the object's own.
bool is_own(Ptr<ActorRecord> object, Ptr<u32> value) {
    constexpr u32 size = 0x4000;  // far more than any object has
    return value.address - object->property_values.address < size;
}

bool is_there(const WatchedCreature& watched) {
    return checked(watched.creature) && watched.creature->node.owner == watched.creature && checked(watched.health) &&
           is_own(watched.creature, watched.health);
}

void watch(Ptr<ActorRecord> creature, Ptr<u32> health) {
    const f32 value = read_health(health);
    WatchedCreature watched{creature, health, value, value > 0};
    const std::scoped_lock guard(lock);
    const auto known = std::ranges::find(creatures, health, &WatchedCreature::health);
    if (known != creatures.end()) {
        watched.is_alive |= known->is_alive && known->creature == creature;
        *known = watched;
    } else if (creatures.size() < most_creatures) {
        creatures.push_back(watched);
    }
}

}  // namespace

void kill_hit_creatures() {
    const std::scoped_lock guard(lock);
    std::erase_if(creatures, [](const WatchedCreature& watched) { return !is_there(watched); });
    for (WatchedCreature& watched : creatures) {
        const f32 health = read_health(watched.health);
        if (health > 0 && health < watched.last_health) {
            std::fprintf(stderr, "[TRAINER] insta-kill: '%s' %08X health %g -> 0\n",
                         checked_name(watched.creature).c_str(), watched.creature.address, health);
            *watched.health = 0;
        }
        watched.last_health = read_health(watched.health);
    }
}

void report_defeated_creatures() {
    std::vector<Ptr<ActorRecord>> defeated;  // told without the lock: who hears of them may ask for their health
    {
        const std::scoped_lock guard(lock);
        std::erase_if(creatures, [](const WatchedCreature& watched) { return !is_there(watched); });
        for (WatchedCreature& watched : creatures) {
            const bool was_alive = watched.is_alive;
            watched.is_alive = read_health(watched.health) > 0;
            if (was_alive && !watched.is_alive && !first_scripts_run()) {
                defeated.push_back(watched.creature);
            }
        }
    }
    std::ranges::for_each(defeated, multiworld_creature_defeated);
}

u32 watched_creature_count() {
    const std::scoped_lock guard(lock);
    return static_cast<u32>(creatures.size());
}

}  // namespace extras

namespace title {

GUEST_FUNCTION(sub_00025060, named_object_get_property);
Ptr<PropertyValue> named_object_get_property(Ptr<NamedObject> object, Ptr<char> reference) {
    const Ptr<PropertyValue> value = named_object_get_property_unhooked(object, reference);
    const auto creature = object.as<ActorRecord>();
    if (value && creature && reference == health_property && creature != *hero_actor &&
        extras::is_own(creature, value.as<u32>())) {
        extras::watch(creature, value.as<u32>());
    }
    return value;
}

}  // namespace title
