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
#include "title/rooms/level_slots.h"
#include "title/scene/scene_frame.h"

namespace ap {
namespace {

using namespace title;

/// What the hero collects is put away far from him before it vanishes.
bool is_collected(const NamedObject& object) {
    if (object.kind != NamedObject::collectible) {
        return false;
    }
    const auto state = static_cast<const TurningObject&>(object).state;
    return state == TurningObject::collecting || state == TurningObject::collected;
}

bool is_untouched(Ptr<NamedObject> object) {
    constexpr u8 off = NamedObject::switched_off | NamedObject::owner_is_off;
    return named_object_exists(object) && !(object->flags & off) && !is_collected(*object) &&
           !(named_object_number(object, opened_property, 0) > 0.5f);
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
    if (part_has_gone()) {
        begin_level();  // nobody has taken what went with it, and others may stand in its memory
    }
    for (Watched& watched : watched_) {
        const Ptr<NamedObject> object = watched.object;
        const bool was_there = std::exchange(watched.is_there, is_untouched(object));
        if (watched.is_there && object->frame) {
            watched.distance = distance(object->frame->world().translation(), hero_place);
        } else if (was_there && !watched.is_there && watched.distance < reach) {
            report_check(watched.key);
        }
    }
    if (*named_object_count != object_count_) {
        object_count_ = *named_object_count;
        find_objects();
    }
}

}  // namespace ap
