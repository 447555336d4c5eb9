// The level's table of objects tells what there is.
#include "ap/object_watch.h"

#include <algorithm>
#include <limits>
#include <string>
#include <utility>
#include <vector>

#include "ap/bridge.h"
#include "ap/check_keys.h"
#include "extras/level_start.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/movers/turning_object.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/objects/pickup_object.h"
#include "title/scene/scene_frame.h"
#include "title/system/released.h"

namespace ap {
namespace {

using namespace title;

enum class Presence {
    hidden,  // until something brings it out
    there,
    gone,  // somebody has put it away
    used,  // opened, or struck by a spell
};

struct Watched {
    Ptr<NamedObject> object;
    std::string key;
    Presence presence = Presence::hidden;
    f32 distance = std::numeric_limits<f32>::infinity();  // from the hero, when it was there last
};

std::vector<Watched> watched_objects;
u32 known_count = 0;  // of the objects in the table: those behind them are new

/// Nobody has taken what goes with its part of the level, and others may soon lie in its memory.
const Holder released_objects{[] {
    std::erase_if(watched_objects, [](const Watched& watched) { return !named_object_exists(watched.object); });
    known_count = std::min(known_count, *named_object_count);
}};

/// Empty for the parts of others, which have a dot in their name.
std::string key_of(const NamedObject& object) {
    const std::string name = key_text(object.name);
    return name.empty() || name.find('.') != name.npos ? "" : check_key("object", level_number(), name);
}

void find_new_objects() {
    for (; known_count < *named_object_count; ++known_count) {
        const Ptr<NamedObject> object = named_objects[known_count];
        const std::string key = object ? key_of(*object) : "";
        if (is_known(key)) {
            watched_objects.push_back({object, key});
        }
    }
}

/// What turns or bobs tells by itself when the hero collects it. Before, it may lie hidden in another object, and it
/// goes back there when his bag is full.
bool lies_hidden(const TurningObject& object) {
    return object.state != TurningObject::lying && object.state != TurningObject::brought_out &&
           object.state != TurningObject::flying;
}

bool is_used(Ptr<NamedObject> object) {
    return object->kind == NamedObject::pickup ? object.as<PickupObject>()->state != PickupObject::waiting
                                               : named_object_number(object, opened_property, 0) > 0.5f;
}

Presence presence_of(Ptr<NamedObject> object) {
    constexpr u8 off = NamedObject::switched_off | NamedObject::owner_is_off;
    if (object->kind == NamedObject::collectible && lies_hidden(*object.as<TurningObject>())) {
        return Presence::hidden;
    }
    return is_used(object) ? Presence::used : object->flags & off ? Presence::gone : Presence::there;
}

}  // namespace

void watch_objects(const Vec3& hero_place) {
    constexpr f32 reach = 300;
    find_new_objects();
    const bool has_settled = !extras::first_scripts_run();
    for (Watched& watched : watched_objects) {
        const Presence before = std::exchange(watched.presence, presence_of(watched.object));
        const bool is_near = watched.distance < reach;
        if (watched.presence == Presence::there && watched.object->frame) {
            watched.distance = distance(watched.object->frame->world().translation(), hero_place);
        } else if (has_settled && before == Presence::there &&
                   (watched.presence == Presence::used || (watched.presence == Presence::gone && is_near))) {
            report_check(watched.key);
        }
    }
}

void report_collected(const NamedObject& object) {
    if (const std::string key = key_of(object); !key.empty()) {
        report_check(key);
    }
}

}  // namespace ap
