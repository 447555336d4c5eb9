// Who has lights of his own is not lit by the common ones of the level, whose masks say so.
#include "title/lights/light_table.h"

#include <algorithm>

#include "title/cutscenes/cutscene_selection.h"
#include "title/files/resource_cache.h"
#include "title/lights/light_pool.h"
#include "title/lights/room_light_data.h"
#include "title/models/model_instance.h"
#include "title/objects/duel_scenery.h"
#include "title/objects/named_objects.h"
#include "title/objects/still_objects.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

// Gives objects and frames lights of their own from the light pool, two directional and one
// ambient, and sets a mask on their models against the common lights. An entry is occupied while
// main_light is set; its other fields may be left from an earlier owner. Acquiring an owner again
// raises a use count, and the last release frees the lights and clears the mask. Hold, follow and
// request calls only change flags and the stamp. light_table_init must run first and empties the
// table without freeing lights, which is left to light_table_shutdown.
constexpr Number nowhere{0x20A878, 100000};

static std::span<LightTableEntry> all_entries() {
    return light_table;
}

constexpr Text light_data_extension{0x20AEF4, "lgt"};  // at most three characters

GUEST_FUNCTION(sub_000ECDF0, light_table_init);
void light_table_init() {
    resource_type_register(light_data_extension, room_light_data_load, room_light_data_unload);
    for (LightTableEntry& entry : all_entries()) {
        entry.owner = nullptr;
        entry.main_light = nullptr;
    }
    *duel_scenery = 0;
    *light_table_count = 0;
    *light_selection_mode = 4;
}

static void free_lights(LightTableEntry& entry) {
    // The pool ignores null, so an entry that got only some of its lights can come here too. flags
    // and use_count survive, and light_table_release still reads both afterwards.
    light_pool_free(entry.main_light);
    light_pool_free(entry.counter_light);
    light_pool_free(entry.ambient_light);
    entry.main_light = nullptr;
}

GUEST_FUNCTION(sub_000ECE40, light_table_shutdown);
void light_table_shutdown() {
    for (LightTableEntry& entry : all_entries()) {
        if (entry.main_light) {
            free_lights(entry);
        }
    }
    resource_type_unregister(light_data_extension);
}

GUEST_FUNCTION(sub_000EA7C0, light_table_set_light_mask);
void light_table_set_light_mask(Ptr<SceneFrame> frame, u32 excluded_lights) {
    // Recursion carries the mask from this frame to its child frames, so a model built of several
    // nodes is treated as one. The frame must not be null, as its type is read at once.
    if (frame->type == *model_node_type) {
        model_instance_set_light_mask(frame.as<ModelInstance>(), excluded_lights);
    }
    scene_frame_for_each_child(frame, SceneLink::is_visitor,
                               [&](Ptr<SceneFrame> child) { light_table_set_light_mask(child, excluded_lights); });
}

static LightTableEntry* find_entry(Ptr<void> owner) {
    const auto entries = all_entries();
    // A freed entry keeps its old owner, so without the test of main_light a released owner would
    // be found again.
    const auto found = std::ranges::find_if(
        entries, [=](const LightTableEntry& entry) { return entry.main_light && entry.owner == owner; });
    return owner && found != entries.end() ? &*found : nullptr;
}

static void set_shown(const LightTableEntry& entry, bool shown) {
    for (const Ptr<LightPoolSlot> light : {entry.main_light, entry.counter_light, entry.ambient_light}) {
        light_pool_set_shown(light, shown);
    }
}

static bool is_always_shown(Ptr<char> name) {
    constexpr u32 cutscene = 5;
    return text_equals(name, Text{0x20AD00, "shown 1"}) || text_equals(name, Text{0x20ACF4, "shown 2"}) ||
           text_equals(name, Text{0x20ACE8, "shown 3"}) ||
           (*current_cutscene == cutscene && text_equals(name, Text{0x20ACE0, "shown"}));
}

/// Takes a free entry with its lights; null when the table or the pool is full.
static LightTableEntry* take_entry(Ptr<SceneFrame> frame) {
    const auto entries = all_entries();
    const auto entry = std::ranges::find(entries, nullptr, &LightTableEntry::main_light);
    if (entry == entries.end()) {
        return nullptr;
    }
    entry->main_light = light_pool_take_directional(frame);
    entry->counter_light = light_pool_take_directional(frame);
    entry->ambient_light = light_pool_take_ambient(frame);
    // The counter light answers for both directional ones, since a pool with no slot for the first
    // has none for the second. With one slot left, the main light gets it and gives it back here.
    // With two left, the ambient light is null, which the pool's functions ignore.
    if (!entry->counter_light) {
        free_lights(*entry);
        return nullptr;
    }
    return &*entry;
}

static void make_entry(Ptr<void> owner, Ptr<SceneFrame> frame, bool shown, bool owner_is_frame) {
    LightTableEntry* const entry = take_entry(frame);
    // The mask is still untouched here, so an owner that gets no entry keeps the common lights.
    if (!entry) {
        return;
    }
    entry->owner = owner;
    entry->use_count = 1;
    entry->flags = 0;
    if (shown) {
        set_shown(*entry, true);
    }
    light_table_set_light_mask(frame, 1);
    if (owner_is_frame) {
        entry->flags = LightTableEntry::owner_is_frame;
        // These lights no longer depend on a room, and their nodes are created at once instead of
        // in the pool's next update.
        for (const Ptr<LightPoolSlot> light : {entry->main_light, entry->counter_light, entry->ambient_light}) {
            light_pool_set_active(light, true);
        }
    } else if (is_still_object(owner.as<NamedObject>()->name)) {
        // These are the flags that light_table_hold sets, so light_table_follow can take them off
        // again.
        entry->flags = LightTableEntry::on_request_only | LightTableEntry::is_requested;
    }
    entry->stamp = LightTableEntry::at_once;
    entry->lit_x = entry->lit_z = nowhere;
    ++*light_table_count;
}

GUEST_FUNCTION(sub_000EA810, light_table_acquire);
void light_table_acquire(Ptr<void> owner, u32 shown, u32 owner_is_frame) {
    const auto object = owner_is_frame ? nullptr : owner.as<NamedObject>();
    // For a null owner, object is null too, so the null passes on as the frame and is caught below
    // without being read through.
    const Ptr<SceneFrame> frame = object ? object->frame : owner.as<SceneFrame>();
    if (!owner || !frame) {
        return;
    }
    // This object gets the mask but no entry, so light_table_release doesn't find it, returns 0
    // and leaves the mask set.
    if (object && *current_level == Level::light_lesson && text_equals(object->name, Text{0x20AD0C, "unlisted"})) {
        return light_table_set_light_mask(frame, 1);
    }
    shown = shown || (object && is_always_shown(object->name));
    if (LightTableEntry* const known = find_entry(owner)) {
        // The latest call decides: with shown at 0 it switches off an owner that was shown before,
        // unless the name is one that is always shown.
        set_shown(*known, shown);
        ++known->use_count;
    } else {
        make_entry(owner, frame, shown, owner_is_frame);
    }
}

GUEST_FUNCTION(sub_000EAAD0, light_table_release);
u32 light_table_release(Ptr<void> owner) {
    LightTableEntry* const entry = find_entry(owner);
    if (!entry) {
        return 0;
    }
    // An owner acquired twice gives 1 on the first release and keeps its lights, then 0 on the
    // second. An unknown owner gives 0 as well.
    if (--entry->use_count == 0) {
        free_lights(*entry);
        // Only this flag tells whether the owner pointer is a frame or an object, so it has to
        // stay right for as long as the entry is used.
        const bool owner_is_frame = entry->flags & LightTableEntry::owner_is_frame;
        const Ptr<SceneFrame> frame = owner_is_frame ? owner.as<SceneFrame>() : owner.as<NamedObject>()->frame;
        if (frame) {
            light_table_set_light_mask(frame, 0);
        }
        --*light_table_count;
    }
    return entry->use_count;
}

static void set_request(Ptr<void> owner, u16 flags) {
    constexpr u16 both = LightTableEntry::on_request_only | LightTableEntry::is_requested;
    for (LightTableEntry& entry : all_entries()) {
        if (owner && entry.main_light && entry.owner == owner) {
            // The remaining flags are kept, above all owner_is_frame, by which light_table_release
            // reads the owner.
            entry.flags = static_cast<u16>((entry.flags & ~both) | flags);
            entry.stamp = LightTableEntry::at_once;
        }
    }
}

GUEST_FUNCTION(sub_000EAB80, light_table_hold);
void light_table_hold(Ptr<void> owner) {
    set_request(owner, LightTableEntry::on_request_only | LightTableEntry::is_requested);
}

GUEST_FUNCTION(sub_000EABC0, light_table_follow);
void light_table_follow(Ptr<void> owner) {
    set_request(owner, 0);
}

void light_table_request_all() {
    for (LightTableEntry& entry : all_entries()) {
        if (!entry.main_light) {
            continue;
        }
        // Neither branch touches on_request_only, so an entry stays held or following as it was.
        if (entry.flags & LightTableEntry::on_request_only) {
            entry.flags |= LightTableEntry::is_requested;
        } else {
            entry.flags &= ~LightTableEntry::is_settled;
        }
        entry.stamp = LightTableEntry::at_once;
    }
}

// ---- What is lit from a level's start on ----

/// Lights objects, given by the addresses of their names in the image.
static void light_all(std::initializer_list<u32> names, bool shown) {
    for (const u32 name : names) {
        // Should the search give null, light_table_acquire ignores it and the loop goes on with
        // the next name.
        light_table_acquire(named_object_find(Ptr<char>{name}), shown);
    }
}

GUEST_FUNCTION(sub_000EC4C0, light_table_load_level);
void light_table_load_level() {
    constexpr u32 companion = 0x201B34, opponent = 0x20A334;
    // The hero and the companion are acquired in every level, before the switch adds the objects
    // of the current one.
    light_table_acquire(*hero_actor, false);
    light_all({companion}, false);
    switch (*current_level) {
        case Level::day_0:
            return light_all({0x20AEE0}, true);
        case Level::light_lesson:
            light_all({0x20AED8, 0x20AED0}, true);
            return light_all({0x20AEC4, 0x20AEB8}, false);
        case Level::fire_lesson:
            // Address 0x20AE68 is listed twice, so its object is acquired twice and, once it has
            // an entry, reaches a use count of 2. One release then leaves it lit.
            return light_all({0x20AEB0, 0x20AEA4, 0x20AE9C, 0x20AE90, 0x20AE88, 0x20AE7C, 0x20AE74, 0x20AE68, 0x20AE60,
                              0x20AE68, 0x20AE58, 0x20AE4C, 0x20AE44, 0x20AE38, 0x20AE30, 0x20AE24, 0x20AE1C, 0x20AE0C},
                             true);
        case Level::beam_duel:
            light_all({0x2065B8, 0x2065AC, 0x2065A0, 0x206594, 0x20ADFC, 0x20ADEC, 0x20ADDC, 0x20ADCC}, true);
            return light_all({opponent, 0x20ADC4, 0x20ADB4, 0x20ADA4, 0x20AD90, 0x20AD7C}, false);
        default:
            if (level_is_in_hub()) {
                light_all({0x20A8B4, 0x20AD58}, true);
            }
    }
}

}  // namespace title
