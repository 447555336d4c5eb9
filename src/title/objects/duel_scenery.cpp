// Each set is a list of names, given by their addresses in the image.
#include "title/objects/duel_scenery.h"

#include "title/level_files/level_object_loader.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

namespace {

// Switches the duel scenery between two sets of named things, so that one set is visible while the
// other is off. Both public functions go through show_set, which does nothing in levels without
// this scenery, and otherwise notes the number and passes both sets to switch_set. Frames are
// looked up below the level's root and shown or hidden, while objects go through the named object
// switch.
struct ObjectSet {
    u32 frames[2];  // addresses of their names
    u32 objects[10];
};

constexpr ObjectSet sets[] = {
    {{0x20B0B8, 0x20ACC0},
     {0x20B0AC, 0x20B0A0, 0x20B094, 0x20B088, 0x20B07C, 0x20B070, 0x20AD90, 0x20AD7C, 0x20B060, 0x20B04C}},
    {{0x20B140, 0x20B124},
     {0x20B11C, 0x20B114, 0x20B10C, 0x20B104, 0x20B0FC, 0x20B0F4, 0x20ADB4, 0x20ADA4, 0x20B0E4, 0x20B0D0}},
};

void switch_set(const ObjectSet& set, bool on) {
    for (const u32 name : set.frames) {
        const Ptr<SceneFrame> root = level_root_frame();
        // Without a root frame the search is skipped, and a name that is not found leaves the rest
        // of the set to be switched.
        if (const Ptr<SceneFrame> node = root ? scene_frame_find(root, Ptr<char>{name}, 0) : nullptr) {
            scene_frame_set_visible(node, on);
        }
    }
    for (const u32 name : set.objects) {
        named_object_switch(named_object_find(Ptr<char>{name}), on);
    }
}

void show_set(u16 number) {
    if (level_has_duel_scenery()) {
        *duel_scenery = number;
        // The two conditions exclude each other: number 1 turns sets[1] on and sets[0] off.
        switch_set(sets[1], number == 1);
        switch_set(sets[0], number == 0);
    }
}

}  // namespace

GUEST_FUNCTION(sub_000F22A0, duel_scenery_show_second);
void duel_scenery_show_second() {
    show_set(1);
}

GUEST_FUNCTION(sub_000F24A0, duel_scenery_show_first);
void duel_scenery_show_first() {
    show_set(0);
}

}  // namespace title
