// A level fills the first slot; a sub-level that the hero enters fills the second one meanwhile.
#include "title/levels/level_content.h"

#include "title/actors/actor_record.h"
#include "title/actors/behaviour_state.h"
#include "title/actors/character_model_pool.h"
#include "title/actors/glance_table.h"
#include "title/camera/camera_manager.h"
#include "title/camera/camera_shake.h"
#include "title/camera/camera_stick.h"
#include "title/camera/follow_camera.h"
#include "title/characters/attackers/cloud_puffer.h"
#include "title/characters/attackers/light_shy_character.h"
#include "title/characters/bystanders/card_screen_lines.h"
#include "title/characters/groups/group_member_lifecycle.h"
#include "title/characters/patrols/captor.h"
#include "title/creatures/creature_module.h"
#include "title/creatures/opponents/quake_creature.h"
#include "title/creatures/opponents/spell_opponent.h"
#include "title/creatures/opponents/staged_encounter.h"
#include "title/drawing/render_device.h"
#include "title/effects/screen/object_auras.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hero/animations.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hero/carrying/thrown_object.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hud/caption_line.h"
#include "title/hud/context_action.h"
#include "title/level_files/level_object_loader.h"
#include "title/levels/level_state.h"
#include "title/levels/loading_icon.h"
#include "title/lights/light_pool.h"
#include "title/lights/object_glow.h"
#include "title/lights/room_light_data.h"
#include "title/lights/scene_lights.h"
#include "title/minigames/flight_commands.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/navigation/nav_grid.h"
#include "title/objects/movers/object_motion.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/objects/timed_object_list.h"
#include "title/progress/progress_restore.h"
#include "title/rooms/entity_volumes.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_link.h"
#include "title/script/event_bindings.h"
#include "title/script/property_value.h"
#include "title/script/script_context.h"
#include "title/shadows/shadow_record.h"
#include "title/special_levels/circling_objects.h"
#include "title/special_levels/hub_frame.h"
#include "title/special_levels/hub_rooms.h"
#include "title/special_levels/level_fixups.h"
#include "title/special_levels/sinking_part.h"
#include "title/special_levels/tracked_parts.h"
#include "title/spells/spell_cast.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/name_string_pool.h"
#include "title/system/released.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Loads and releases levels as a stack of two slots: loading fills the next slot, and only the
// slot filled last can be released. A load gives the slot its name pool and range of objects, sets
// up the hero, camera and level specialities if it is the first level, and then starts motion,
// navigation, events and scripts. Releasing undoes this for one slot and, if play goes on, puts
// the hero back into the level below. The slot count, current slot and current name pool are
// shared, and change together in both directions.
constexpr u32 slot_limit = 2;

// Both callers finish the render device before they come here.
void release_deferred() {
    const Release release;
    for (int i = 0; i < 3; ++i) {
        scene_link_release_deferred();
    }
    for (int i = 0; i < 3; ++i) {
        resource_tick_unloads();
    }
}

// A frame that isn't there is passed over, so callers can name parts that only some models have.
void hide_frame_below(Ptr<SceneFrame> root, Ptr<char> name) {
    if (const Ptr<SceneFrame> frame = scene_frame_find(root, name, own_parts_only)) {
        frame->flags |= SceneFrame::hidden;
    }
}

/// Tells the level's scripts whether they run in the long form of the level.
void set_long_form(Ptr<char> entry) {
    constexpr u32 prefix_length = 5;
    constexpr Text long_prefix_property{0x20DAA8, "is stage"};  // 1 when the level's file begins with long_level_prefix
    const Ptr<NamedObject> root = named_object_find(level_root_name);
    if (!root) {
        return;
    }
    if (const Ptr<PropertyValue> value = named_object_get_property(root, long_prefix_property)) {
        // Compares only the first five characters and ignores case; the result goes straight into
        // the property's own value.
        const bool is_long = strncasecmp(entry.get(), long_level_prefix.get(), prefix_length) == 0;
        *value.as<f32>() = is_long ? 1.0f : 0.0f;
    }
}

/// All levels may meet what the one before has left, though only some set it up themselves.
void forget_last_level() {
    light_shy_characters_forget();
    std::ranges::fill(tracked_parts, nullptr);
    *sinking_part = nullptr;
    hero_knock_down_cancel();
    *follower_phase = FollowerPhase::with_hero;
    *thrown_effect_is_running = *thrown_object_has_landed = false;
    captor_counter_reset();
    group_member_reset_counters();
    caption_line_clear();
    *card_watch_state = CardWatch::idle;
    *shake_end = 0;
    *swing_input = 0;  // of the camera, or a stick that was pushed last would turn the view in this level
    *follow_target_switch = 0;
    *casting_is_blocked = *cast_block_request = *cast_unblock_request = 0;
    *quake_is_on = *context_action_is_locked = *cloud_puffer_tints_view = false;
}

// Runs for a level and for a sub-level alike, after the objects are loaded. Scripts start once the
// slot's event bindings are built, and behaviours start only outside cutscene levels.
void start_level(Ptr<LevelSlot> slot) {
    object_motion_list_reset(slot);
    nav_grids_reset(slot);
    event_bindings_build(slot);
    script_context_start_level(slot);
    if (*cutscene_level == 0) {
        behaviour_state_start_level(slot);
    }
}

/// The slot that was filled last, if it has this name: a level stays as long as its sub-level.
Ptr<LevelSlot> find_last_slot(Ptr<char> name) {
    // The count is tested first, as with no slot filled there is no last one to point at.
    const Ptr<LevelSlot> last = *level_slot_count ? level_slots + (*level_slot_count - 1) : nullptr;
    return last && text_equals(last->name, name) ? last : nullptr;
}

// Takes down what refers to the level's objects before the loader unloads the objects themselves.
// The name pool goes last, and the slot's pointer to it is cleared in the same step, so no pointer
// to a destroyed pool stays behind.
void release_content(Ptr<LevelSlot> slot) {
    glance_table_release_level(slot);
    shadow_instance_destroy_all();
    character_model_pool_release_level(slot);
    behaviour_state_release_level(slot);
    script_context_stop_level(slot);
    event_bindings_release(slot);
    nav_grids_release(slot);
    timed_object_list_release_level(slot);
    object_glow_release_level(slot);
    object_motion_list_release(slot);
    scene_light_release_level(slot);
    object_aura_remove_all();
    level_object_loader_unload(slot);
    name_string_pool_destroy(std::exchange(slot->names, nullptr));
}

constexpr Text sub_level_room_4_name{0x200898, "sub d"};

/// Puts the hero back into the hub's entry room when he has left a sub-level.
void return_to_parent_level() {
    // The sub-level's slot is already gone here, so a name may find no room; such names are
    // skipped.
    for (const Ptr<char> name : {sky_room_name, Text{0x200908, "sub g"}, Text{0x20D804, "sub h"},
                                 Text{0x2008F8, "sub i"}, sub_level_room_4_name}) {
        if (const Ptr<RoomRecord> room = room_find_by_name(name)) {
            entity_volume_release_all(room);
        }
    }
    *current_room = room_find_by_name(hub_entry_room_name);
    // Without a hero or an entry room he stays linked where he is.
    if (*hero_actor && *current_room) {
        const Ptr<SceneFrame> hero = (*hero_actor)->frame;
        // The old link has to go before the hero is attached to the entry room.
        if (const Ptr<ParentLink> link = hero->parent_link()) {
            scene_frame_unlink(hero, link->frame);
        }
        scene_frame_attach((*current_room)->frame, hero, SceneLink::is_visitor);
    }
    // The slot count is down to one by now, so this call suspends the sky if it was shown.
    hub_frame_update_sky_model();
    hero_animations_update();
    light_pool_update();
    heap_compact_descriptors(*default_heap);
    if (*current_room) {
        room_activate(*current_room);
        room_table_force_update();
    }
    // Ends the icon that level_content_release started.
    loading_icon_stop();
}

}  // namespace

GUEST_FUNCTION(sub_00147CB0, level_content_load);
// Fills the next free slot. The order matters: the name pool exists before the loader runs, the
// object range is closed right after it, and the set-up of a first level comes before its scripts
// start.
void level_content_load(Ptr<char> name, Ptr<char> entry) {
    if (*level_slot_count == 0 && !*entry) {
        std::swap(name, entry);  // a level's own objects have no name before theirs, and callers differ in the order
    }
    // Nothing has been changed yet at this point, so a refused load leaves both levels as they
    // were.
    if (*level_slot_count == slot_limit) {
        std::fprintf(stderr, "[LEVEL] \"%s\" is not loaded: a level and a sub-level are\n", name.get());
        return;
    }
    // In play, the device is finished and deferred releases are carried out before new content
    // comes in; in the loading state this is left out.
    if (*game_state != GameState::loading) {
        render_device_finish();
        release_deferred();
    }
    const bool goes_on = *game_state == GameState::playing;  // behind the icon, if a thread can draw it
    *loading_icon_thread = nullptr;
    if (goes_on) {
        loading_icon_start();
    }

    // The count rises before the content is there: with one level loaded, the sub-level gets slot
    // 1 and the count is 2, which the sky update further down relies on.
    const Ptr<LevelSlot> slot = level_slots + (*level_slot_count)++;
    *current_level_slot = slot;
    // The slot keeps the pool so that it can be destroyed with the level; the shared pointer names
    // the pool in current use.
    slot->names = *level_names_pool = name_string_pool_create(0x800);
    // Releasing compares with this copy, which is taken after the swap above.
    std::snprintf(slot->name, sizeof(slot->name), "%s", name.get());
    // The slot owns the objects from first_object up to, but not including, end_object. If a level
    // leaves 120 objects, its sub-level begins at 120.
    slot->first_object = *named_object_count;
    level_object_loader_run(name, entry);
    slot->end_object = *named_object_count;

    // Only a level loaded into an empty object table starts at 0. A sub-level skips this part,
    // which would otherwise reset the state of the running level and look up its hero anew.
    if (slot->first_object == 0) {
        progress_level_restore();
        level_content_set_up_level();
        set_long_form(entry);
    }
    start_level(slot);

    // Play resumes at once here, so the sky and the rooms are made ready before the icon stops.
    // Rooms that this sub-level lacks are skipped.
    if (goes_on) {
        hub_frame_update_sky_model();
        for (const Ptr<char> room_name : {sky_room_name, sub_level_room_2_name, Text{0x200880, "sub c"},
                                          sub_level_room_4_name, Text{0x2008B4, "sub"}, Text{0x20087C, "s6"}}) {
            if (const Ptr<RoomRecord> room = room_find_by_name(room_name)) {
                room_activate(room);
            }
        }
        loading_icon_stop();
    }
}

// Covers levels 6 to 74; each entry is an index into the ten places below.
constexpr Array<const u8, 69> level_set_up_cases{0x1479F0};  // by level number, from level 6 on
constexpr Array<const u32, 10> level_set_up_places{0x1479C8};

/// Sets up what only this level has. An image can have routines of its own for that.
static void set_up_specialities() {
    // Ties places in the image to the functions here that do their work. The last entry does
    // nothing on purpose: it makes its place a known one, so that it isn't called as a routine of
    // the image.
    constexpr struct {
        u32 place;
        void (*set_up)();
    } specialities[] = {
        {0x147997, circling_objects_set_up},
        {0x14799C, hub_rooms_set_up},
        {0x1479A1, level_fixup_reset_counter},
        {0x1479A6, tracked_parts_set_up},
        {0x1479AB, sinking_part_set_up},
        {0x1479B0, level_fixup_unlink_rooms},
        {0x1479B5, staged_encounter_clear_steps},
        {0x1479BA, level_fixup_patch_room_links},
        {0x1479BF, level_fixup_remove_hero_equipment},
        {0x1479C4, [] {}},  // there is nothing
    };
    constexpr u32 first_level = 6;
    // The subtraction is unsigned, so one test catches both ends: level 10 gives index 4, while
    // level 3 wraps round to a huge number and is turned away like level 75.
    const u32 level = *current_level - first_level;
    if (level >= u32{level_set_up_cases.size()}) {
        return;
    }
    const u32 number = level_set_up_cases[level];
    // A known place runs the function from the table; another one is called in the image itself,
    // unless it is null.
    if (const auto* const known = find_case(specialities, level_set_up_places, number)) {
        known->set_up();
    } else if (const Callback<void()> own{level_set_up_places[number]}) {
        own();
    }
}

GUEST_FUNCTION(sub_00147900, level_content_set_up_level);
// Clears what the last level left before anything new is set. The hero must be found before he is
// given his behaviour, and the specialities come last, when hero and camera are in place.
void level_content_set_up_level() {
    forget_last_level();
    room_light_data_acquire_single();
    *hero_target_root = named_object_find(Text{0x20DA98, "places"});
    // The second name is only a fallback; if neither object exists, the root stays null.
    if (!*hero_target_root) {
        *hero_target_root = named_object_find(Text{0x20DA78, "other places"});
    }
    level_content_set_hero();
    if (const Ptr<NamedObject> companion = named_object_find(first_companion_name)) {
        hide_frame_below(companion->frame, companion_frame_name);
    }
    // In a cutscene level the hero gets no behaviour from here.
    if (*cutscene_level == 0 && *hero_actor) {
        behaviour_state_set(*hero_actor, Behaviour::hero);
    }
    camera_manager_start();
    set_up_specialities();
}

GUEST_FUNCTION(sub_001477A0, level_content_set_hero);
// Finds the hero and strips him of what this level doesn't use. The shared pointer is set even
// when there is no hero, so it becomes null rather than keep the one from the last level.
void level_content_set_hero() {
    const Ptr<NamedObject> hero = named_object_find(hero_object_name);
    *hero_actor = hero.as<ActorRecord>();
    if (!hero) {
        return;
    }
    // These are frames within the hero's own model and are hidden; the parts below are objects of
    // their own and are switched off.
    for (const Ptr<char> name :
         {Text{0x205084, "part9"}, Text{0x209B44, "part b"}, Text{0x20DA70, "part c"}, carried_lamp_name}) {
        hide_frame_below(hero->frame, name);
    }

    // A hero without the part is left alone.
    const auto take_away = [&](Ptr<char> part_suffix) {
        if (const Ptr<NamedObject> part = named_object_find_part(hero, part_suffix)) {
            named_object_switch_off(part);
        }
    };
    // Each group stays on only in the level it belongs to. In the beam duel, for instance, the
    // four duel parts stay, while the flight part, the first part and the spare are switched off.
    if (*current_level != Level::winglock_flight) {
        take_away(Text{0x205368, "flight"});
    }
    if (*current_level != Level::beam_duel) {
        take_away(Text{0x2074C8, "duel part 1"});
        take_away(Text{0x2074B8, "duel part 2"});
        take_away(Text{0x2074A8, "duel part 3"});
        take_away(Text{0x207498, "duel part 4"});
    }
    if (*current_level != Level::day_0) {
        take_away(Text{0x20DA60, "first part"});
    }
    // Goes in all levels, with no exception.
    take_away(Text{0x20DA54, "spare"});
}

GUEST_FUNCTION(sub_00147E60, level_content_release);
// Accepts only the slot filled last, so a level can't go while its sub-level is still loaded. Any
// other name changes nothing but prints a message.
void level_content_release(Ptr<char> name) {
    const Ptr<LevelSlot> slot = find_last_slot(name);
    if (!slot) {
        std::fprintf(stderr, "[LEVEL] \"%s\" is not released: it is not what was loaded last\n", name.get());
        return;
    }
    // Drawing is finished before the things it may use are released.
    render_device_finish();
    *loading_icon_thread = nullptr;
    // True when a sub-level is left and its parent plays on. It has to be worked out before the
    // count drops, and is false while all slots are being released.
    const bool goes_on = *level_slot_count == slot_limit && !*all_slots_are_released;
    if (goes_on) {
        loading_icon_start();
    }

    {
        const Release release;
        release_content(slot);
        // The count drops only after the content is gone. The current slot is then the first one
        // in either case; if that was the one released, its pool pointer is already null.
        --*level_slot_count;
        *current_level_slot = level_slots;
        *level_names_pool = level_slots[0].names;
        release_deferred();
    }

    if (goes_on) {
        return_to_parent_level();
    } else {
        // The way back to the parent level compacts the heap itself.
        heap_compact_descriptors(*default_heap);
    }
}

GUEST_FUNCTION(sub_001480A0, level_content_release_all);
// Empties both slots, the sub-level first. The flag raised here keeps each release from returning
// the hero to a parent level that is about to go as well, and it is lowered only at the end.
void level_content_release_all() {
    *all_slots_are_released = true;
    flight_course_forget_level();
    flight_commands_forget_level();
    creature_module_end_level();
    *opponent_round = 0;  // who leaves the fight begins it anew
    // Passes each slot its own stored name, so the release matches it and the count falls by one
    // in each round.
    while (*level_slot_count) {
        level_content_release(Ptr<char>::of(level_slots[*level_slot_count - 1].name[0]));
    }
    resource_release(*loading_icon_picture);
    *loading_icon_picture = nullptr;
    *all_slots_are_released = false;
}

}  // namespace title
