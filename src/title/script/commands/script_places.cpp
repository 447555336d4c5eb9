// Scripts name things as their owner sees them: parts of it by their own names, others by way of their parents.
#include "title/script/commands/script_places.h"

#include "title/level_files/level_object_loader.h"
#include "title/lights/light_pool.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/script_context.h"
#include "title/system/text_compare.h"

namespace title {

ScriptPlace script_place_find(const ScriptContext& script, Ptr<char> text) {
    constexpr std::string_view parent_word = "parent.";
    const std::string_view separator = name_separator.get();
    std::string name = text.get();
    Ptr<NamedObject> parent = *root_object;
    if (name.starts_with(parent_word)) {
        name.erase(0, parent_word.size());
    } else {
        if (script.owner && *script.owner->name) {
            name = script.owner->name.get() + std::string(separator) + name;
        }
        const std::size_t end = name.rfind(separator);
        if (end != std::string::npos) {
            parent = named_object_find(GuestText(name.substr(0, end)));
            name.erase(0, end + separator.size());
        }
    }

    const GuestText own_name(name);
    if (const Ptr<NamedObject> object = named_object_find(own_name)) {
        return {nullptr, object->frame, true};
    }
    // A level has only one of the two roots. So a parent that does not exist counts as the other one, and scripts reach
    // the parts of rooms by the names of these.
    if (parent == *root_object || parent == named_object_find(level_root_name) ||
        parent == named_object_find(sub_level_root_name)) {
        if (const Ptr<RoomInstance> item = room_table_find_instance(own_name)) {
            return {item, nullptr, false};
        }
    }
    return {nullptr, parent ? scene_frame_find(parent->frame, own_name, own_parts_only) : nullptr, false};
}

void script_frame_hang(Ptr<SceneFrame> frame, Ptr<SceneFrame> parent, u32 link_flags) {
    if (const Ptr<ParentLink> link = frame->parent_link()) {
        scene_frame_unlink(frame, link->frame);
    }
    scene_frame_attach(parent, frame, link_flags);
}

void script_frame_move_to_room(Ptr<SceneFrame> frame, Ptr<RoomRecord> room) {
    const Ptr<ParentLink> link = frame->parent_link();
    const Ptr<RoomRecord> before = link ? room_find_by_frame(link->frame) : nullptr;
    script_frame_hang(frame, room->frame, SceneLink::is_visitor);
    script_share_lights(before, room);
}

void script_share_lights(Ptr<RoomRecord> before, Ptr<RoomRecord> after) {
    if (before != after) {
        light_pool_mark_room(after);
        if (before) {
            light_pool_mark_room(before);
        }
    }
}

}  // namespace title
