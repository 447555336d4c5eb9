// Prepared groups of names: parts that ripple, and two sets of objects of which a level shows one.
#include "title/objects/hero_veil.h"

#include "title/effects/screen/distorted_parts.h"
#include "title/files/file_stream.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/hero_veil_texts.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

namespace {

constexpr Ptr<char> veiled_part_2_name{0x2087E4};
constexpr Ptr<char> veiled_part_9_name{0x205084};
constexpr Ptr<char> companion_name{0x201B34};

constexpr Ptr<char> veiled_parts[] = {
    veiled_part_1_name, veiled_part_2_name, veiled_part_3_name, veiled_part_4_name, veiled_part_5_name,
    veiled_part_6_name, veiled_part_7_name, veiled_part_8_name, veiled_part_9_name, veiled_part_10_name,
};

struct ObjectSet {
    Ptr<char> nodes[2];
    Ptr<char> objects[10];
};

constexpr ObjectSet sets[] = {
    {{set_0_node_1_name, set_0_node_2_name},
     {set_0_object_1_name, set_0_object_2_name, set_0_object_3_name, set_0_object_4_name, set_0_object_5_name,
      set_0_object_6_name, set_0_object_7_name, set_0_object_8_name, set_0_object_9_name, set_0_object_10_name}},
    {{set_1_node_1_name, set_1_node_2_name},
     {set_1_object_1_name, set_1_object_2_name, set_1_object_3_name, set_1_object_4_name, set_1_object_5_name,
      set_1_object_6_name, set_1_object_7_name, set_1_object_8_name, set_1_object_9_name, set_1_object_10_name}},
};

/// Calls a function with each veiled part of the hero and his companion.
template <class Function>
void for_each_veiled_part(Function function) {
    for (const Ptr<NamedObject> owner : {hero_actor->as<NamedObject>(), named_object_find(companion_name)}) {
        for (const Ptr<char> name : veiled_parts) {
            if (owner) {
                function(owner, name);
            }
        }
    }
}

void switch_set(const ObjectSet& set, bool on) {
    for (const Ptr<char> name : set.nodes) {
        const Ptr<SceneFrame> root = *root_object ? (*root_object)->frame : nullptr;
        if (const Ptr<SceneFrame> node = root ? scene_frame_find(root, name, 0) : nullptr) {
            scene_frame_set_visible(node, on);
        }
    }
    for (const Ptr<char> name : set.objects) {
        if (const Ptr<NamedObject> object = named_object_find(name)) {
            on ? named_object_switch_on(object) : named_object_switch_off(object);
        }
    }
}

void show_set(u16 number) {
    switch (u32{*current_level}) {
        case Levels::beam_duel:
        case Levels::beam_duel_2:
        case Levels::beam_duel_cutscene:
        case Levels::beam_duel_cutscene_2:
            *duel_scenery = number;
            switch_set(sets[1], number == 1);
            switch_set(sets[0], number == 0);
            break;
        default:
            break;
    }
}

}  // namespace

GUEST_FUNCTION(sub_000F1FE0, hero_veil_put_on);
void hero_veil_put_on() {
    if (!*hero_is_veiled) {
        for_each_veiled_part(distorted_part_add);
    }
    *hero_is_veiled = 1;
}

GUEST_FUNCTION(sub_000F2140, hero_veil_take_off);
void hero_veil_take_off() {
    if (*hero_is_veiled) {
        for_each_veiled_part(distorted_part_remove);
    }
    *hero_is_veiled = 0;
}

GUEST_FUNCTION(sub_000F22A0, duel_scenery_show_second);
void duel_scenery_show_second() {
    show_set(1);
}

GUEST_FUNCTION(sub_000F24A0, duel_scenery_show_first);
void duel_scenery_show_first() {
    show_set(0);
}

}  // namespace title
