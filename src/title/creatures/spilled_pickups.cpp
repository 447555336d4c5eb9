// The pickups that burst out of struck creatures and of the hero. They lie switched off in the level until then.
#include "title/creatures/spilled_pickups.h"

#include <algorithm>

#include "guest/format.h"
#include "title/actors/actor_record.h"
#include "title/maths/scalar_math.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/movers/turning_object.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"

namespace title {

static Ptr<NamedObject> find_numbered(Ptr<NamedObject> root, Ptr<char> format, u32 number) {
    return named_object_find_part(root, GuestText(format_text(format, Arguments{&number})));
}

/// Takes a pickup out of the world until it is spilled.
static void put_away(Ptr<TurningObject> pickup) {
    named_object_switch_off(pickup);
    // The property holds a float, which is rounded down to an item id: 12.7 becomes 12. Without
    // the property the pickup keeps the item that it has.
    if (const auto item = named_object_get_property(pickup, spilled_item_property).as<f32>()) {
        pickup->item = static_cast<u16>(math_floor_to_int(*item));
    }
    pickup->mode = spilled_pickup_mode;
}

/// Five groups of four pickups that burst out of struck creatures and of the hero.
constexpr Array<Ptr<TurningObject>, spilled_pickup_limit> spilled_pickups{held<0x3320A0>};

GUEST_FUNCTION(sub_00065D60, spilled_pickups_build);
void spilled_pickups_build() {
    constexpr Text worn_part_name{0x205094, "part8"};
    constexpr Ptr<char> formats[] = {Text{0x204F70, "part%d"}, Text{0x204F68, "p_%"}, Text{0x204F5C, "part c%d"},
                                     Text{0x204F50, "part d%d"}};
    // Both tables are emptied first, so that the early return below leaves null entries and not
    // pointers from another level.
    std::ranges::fill(spilled_pickups, nullptr);
    std::ranges::fill(stand_in_objects, StandInObject{});

    Ptr<NamedObject> root = named_object_find(worn_part_name);
    if (!root) {
        root = named_object_find(Text{0x204F78, "lot"});
    }
    if (!root) {
        return;
    }
    for (u32 i = 0; i < spilled_pickup_limit; ++i) {
        // Four entries in a row share a group number and differ in their format. Entry 6 is in
        // group 6 / 4 + 1 = 2 and takes format 6 % 4 = 2, so it looks for "part c2". A name that
        // is not found leaves null.
        const u32 group = i / std::size(formats) + 1;
        spilled_pickups[i] = find_numbered(root, formats[i % std::size(formats)], group).as<TurningObject>();
        if (spilled_pickups[i]) {
            put_away(spilled_pickups[i]);
        }
    }
    for (u32 i = 0; i < stand_in_limit; ++i) {
        stand_in_objects[i].object = find_numbered(root, Text{0x204F34, "stand in%d"}, i + 1);
        if (stand_in_objects[i].object) {
            named_object_resume(stand_in_objects[i].object);
        }
    }
}

GUEST_FUNCTION(sub_00065FF0, spilled_pickups_play_stand_in);
void spilled_pickups_play_stand_in(Ptr<ActorRecord> object, u8 tag) {
    constexpr f32 rate = 36;
    named_object_switch_off(object);
    const auto slot = std::ranges::find_if(stand_in_objects, [&](const StandInObject& entry) {
        return entry.object && !entry.is_playing && entry.tag == tag;
    });
    if (slot == stand_in_objects.end()) {
        return;
    }
    const Ptr<NamedObject> stand_in = slot->object;
    named_object_switch_on(stand_in);
    stand_in->flags |= NamedObject::no_focus_target;
    scene_frame_change_parent(stand_in->frame, scene_frame_parent(object->frame));
    // This is set only for an entry with an object, so spilled_pickups_update needs no null test
    // before it uses the object.
    slot->is_playing = true;
    scene_frame_place(stand_in->frame, scene_frame_world(object->frame));
    scene_frame_skip_blend(stand_in->frame);
    multi_part_def_swap_and_play_whole(stand_in->models, PlayMode::once, rate, 0);
    if (const Ptr<NamedObject> sound = named_object_find_part(stand_in, Text{0x205120, "struck"})) {
        object_sound_attach(sound.as<ObjectSound>());
    }
}

GUEST_FUNCTION(sub_00065EF0, spilled_pickups_update);
void spilled_pickups_update() {
    for (StandInObject& stand_in : stand_in_objects) {
        if (stand_in.is_playing && !multi_part_def_is_playing(stand_in.object->models)) {
            named_object_switch_off(stand_in.object);
            stand_in.is_playing = false;
        }
    }
}

GUEST_FUNCTION(sub_00065F30, spilled_pickups_burst_out);
void spilled_pickups_burst_out(Ptr<SceneFrame> room, const Mat4& place, u32 count, bool throw_out) {
    for (const Ptr<TurningObject> pickup : spilled_pickups) {
        // Testing before each pickup keeps the unsigned count from wrapping below zero.
        if (count == 0) {
            return;
        }
        // A pickup that is switched on is already out and must stay where it is. With entries 0
        // and 1 out and a count of 3, entries 2, 3 and 4 are used. If too few are hidden, fewer
        // come out and the caller is not told.
        if (!pickup || !(pickup->flags & NamedObject::switched_off)) {
            continue;
        }
        scene_frame_change_parent(pickup->frame, room);
        named_object_switch_on(pickup);
        room_file_object(pickup);
        scene_frame_place(pickup->frame, place);
        pickup->state = TurningObject::brought_out;
        pickup->mode = spilled_pickup_mode;
        if (throw_out) {
            pickup->needs_launch = true;
        }
        --count;
    }
}

void spilled_pickups_forget() {
    std::ranges::fill(spilled_pickups, nullptr);
    std::ranges::fill(stand_in_objects, StandInObject{});
}

}  // namespace title
