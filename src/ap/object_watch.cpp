// The level's table of objects tells what there is.
#include "ap/object_watch.h"

#include <algorithm>
#include <utility>

#include "ap/bridge.h"
#include "ap/check_keys.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/movers/turning_object.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/objects/pickup_object.h"
#include "title/rooms/level_slots.h"
#include "title/scene/scene_frame.h"

namespace ap {
namespace {

using namespace title;

/// Whether it shows that the hero has collected or opened it, by hand or by a spell from far away. It may vanish only
/// later, and is put away somewhere else before.
bool is_taken(Ptr<NamedObject> object) {
    switch (object->kind) {
        case NamedObject::collectible: {
            const auto state = object.as<TurningObject>()->state;
            return state == TurningObject::collecting || state == TurningObject::collected;
        }
        case NamedObject::pickup:
            return object.as<PickupObject>()->state != PickupObject::waiting;
        default:
            return named_object_number(object, opened_property, 0) > 0.5f;
    }
}

}  // namespace

void ObjectWatch::begin_level() {
    watched_.clear();
    object_count_ = 0;
}

/// Those with a dot in their name are parts of others.
void ObjectWatch::find_objects() {
    std::erase_if(watched_, [](const Watched& watched) { return !watched.is_there; });
    for (const Ptr<NamedObject> object : named_objects.first(*named_object_count)) {
        const std::string name = object ? key_text(object->name) : "";
        const std::string key = check_key("object", level_number(), name);
        if (!name.empty() && name.find('.') == name.npos && is_known(key) &&
            std::ranges::find(watched_, object, &Watched::object) == watched_.end()) {
            watched_.push_back({object, key});
        }
    }
}

/// Whether a part of the level was released since the last look. Another one may have come in its place already.
bool ObjectWatch::part_has_gone() {
    const u32 parts = std::exchange(part_count_, *level_slot_count);
    const u32 loads = std::exchange(load_count_, *loaded_object_count);
    return *level_slot_count < parts || (*level_slot_count == parts && *loaded_object_count != loads);
}

void ObjectWatch::update(const Vec3& hero_place) {
    constexpr f32 reach = 300;
    constexpr u8 off = NamedObject::switched_off | NamedObject::owner_is_off;
    if (part_has_gone()) {
        begin_level();  // nobody has taken what went with it, and others may stand in its memory
    }
    for (Watched& watched : watched_) {
        const Ptr<NamedObject> object = watched.object;
        const bool exists = named_object_exists(object), has_been_taken = exists && is_taken(object);
        const bool was_there = std::exchange(watched.is_there, exists && !has_been_taken && !(object->flags & off));
        if (watched.is_there && object->frame) {
            watched.distance = distance(object->frame->world().translation(), hero_place);
        } else if (was_there && !watched.is_there && (has_been_taken || watched.distance < reach)) {
            report_check(watched.key);
        }
    }
    if (*named_object_count != object_count_) {
        object_count_ = *named_object_count;
        find_objects();
    }
}

}  // namespace ap
