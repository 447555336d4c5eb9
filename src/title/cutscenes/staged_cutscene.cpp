// Runs the staging of the current cutscene. The small ones are here, the larger ones in staged_scenes.h. The game runs
// its own code for all of them.
#include "title/cutscenes/staged_cutscene.h"

#include "guest/substitute.h"
#include "title/cutscenes/camera_sequence.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/cutscene_timeline.h"
#include "title/cutscenes/staged_events.h"
#include "title/cutscenes/staged_scenes.h"
#include "title/cutscenes/staging_state.h"
#include "title/effects/screen/object_auras.h"
#include "title/effects/screen/screen_wipe.h"
#include "title/objects/duel_scenery.h"
#include "title/objects/fade_list.h"
#include "title/objects/named_object_bounds.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {

namespace {

// ---- In every staged cutscene ----

void light_hall() {
    // The flag also heads the lamp event in staged_duel_begin, so both places share one record of
    // whether the lamps have been started.
    if (*staged_cutscene_user_count && *current_level == Level::beam_duel_cutscene_2 && !*hall_lamps_are_lit) {
        staged_hall_lamps_start();
        *hall_lamps_are_lit = true;
    }
}

// Runs on every update, even for a cutscene without staging. Objects that are not there, or have
// no frame, are skipped.
void darken_unlit_objects() {
    constexpr u32 all_lights = ~0u;
    for (const Ptr<char> name : {Text{0x20A6FC, "unlit 1"}, Text{0x20A6F0, "unlit 2"}, Text{0x20A6E4, "unlit 3"}}) {
        const Ptr<NamedObject> object = named_object_find(name);
        if (object && object->frame) {
            named_object_set_light_mask(object->frame, all_lights);
        }
    }
}

// ---- The small cutscenes ----

void wipe_to_hub() {
    // Each row holds a flag of its own, the tick at which it is due and what to do. Here the wipe
    // starts at tick 100 and fades from tick 200, when the scenery value is also set.
    staged_events_run({
        {Ptr<b8>{0x347010}, Number{0x20A6E0, 100}, [] { screen_wipe_start(0.4f, 0.5f, 1.5f, 0); }},
        {Ptr<b8>{0x347008}, first_wipe_end_tick,
         [] {
             *duel_scenery = 1;
             screen_wipe_fade();
         }},
    });
}

void keep_closing_frames_hidden() {
    // Unlike the events this has no flag: the frames are hidden again on every update once the
    // clock has left 0.
    if (*cutscene_clock > 0) {
        for (const Ptr<char> name : {third_closing_frame_name, fourth_closing_frame_name}) {
            scene_frame_set_visible(staged_scenery_find(name), false);
        }
    }
}

Ptr<NamedObject> find_absent_object() {
    return named_object_find(Text{0x20A3F8, "absent"});
}

void take_object_away() {
    // The object is gone from tick 0 and returns at tick 50. It is looked up by name both times,
    // so no pointer has to survive between updates.
    staged_events_run({
        {aura_is_added, 0,
         [] {
             if (const Ptr<NamedObject> object = named_object_find(aura_object_name)) {
                 object_aura_add(object);
             }
             named_object_switch_off(find_absent_object());
         }},
        {Ptr<b8>{0x3470C0}, Number{0x1FAC10, 50}, [] { named_object_switch_on(find_absent_object()); }},
    });
}

// ---- One pair of frames fades into the other ----

using Scenery = Ptr<char>[2];

// The order within a pair matters: fade joins entry 0 with entry 0 and entry 1 with entry 1.
constexpr Scenery first_scenery = {Text{0x20A2A0, "scene a1"}, Text{0x20A28C, "scene a2"}};
constexpr Scenery second_scenery = {Text{0x20A278, "scene b1"}, Text{0x20A260, "scene b2"}};

constexpr Number scenery_change_tick{0x20A25C, 120};

void show_only(const Scenery& shown, const Scenery& hidden) {
    for (const Ptr<char> name : hidden) {
        scene_frame_set_visible(staged_scenery_find(name), false);
    }
    for (const Ptr<char> name : shown) {
        scene_frame_set_visible(staged_scenery_find(name), true);
    }
}

void fade(const Scenery& from, const Scenery& to) {
    constexpr f32 rate = 1;
    for (u32 i = 0; i < 2; ++i) {
        const Ptr<SceneFrame> before = staged_scenery_find(from[i]), after = staged_scenery_find(to[i]);
        // The incoming frame was hidden by show_only at tick 0, so it has to be made visible
        // before it can fade in.
        scene_frame_set_visible(before, true);
        scene_frame_set_visible(after, true);
        fade_list_fade_out_tree(before, rate);
        fade_list_fade_in_tree(after, rate);
    }
}

void change_to_first_scenery() {
    // Tick 0 sets up the starting pair alone, and tick 120 starts the fade to the other. The
    // reverse change below has separate flags, so neither marks the other's events.
    staged_events_run({
        {Ptr<b8>{0x347075}, 0, [] { show_only(second_scenery, first_scenery); }},
        {Ptr<b8>{0x3470B1}, scenery_change_tick, [] { fade(second_scenery, first_scenery); }},
    });
}

void change_to_second_scenery() {
    staged_events_run({
        {Ptr<b8>{0x347011}, 0, [] { show_only(first_scenery, second_scenery); }},
        {Ptr<b8>{0x34708C}, scenery_change_tick, [] { fade(first_scenery, second_scenery); }},
    });
}

// ---- Which cutscene has which staging ----

constexpr struct {
    // Serves only as a key to compare with staged_cutscene_place. No row has 0, so a cutscene
    // without staging matches nothing.
    u32 place;
    void (*run)();
} cutscenes[] = {
    {0xE2809, wipe_to_hub},
    {0xE2893, keep_closing_frames_hidden},
    {StagedPlace::fire, staged_fire_flicker},
    {StagedPlace::groups, staged_groups_flicker},
    {0xE2EB9, take_object_away},
    {0xE2F4C, staged_target_shoot},
    {0xE3169, staged_room_glow},
    {0xE33C3, staged_duel_begin},
    {0xE37D0, staged_duel_end},
    {0xE3AE8, change_to_first_scenery},
    {0xE3C91, change_to_second_scenery},
    {0xE3E3C, staged_lamps_light},
    {0xE4447, [] {}},
};

// What applies to every staged cutscene comes first, then the row of the current one. The places
// are all different, so at most one row runs.
void update() {
    light_hall();
    darken_unlit_objects();
    const u32 place = staged_cutscene_place();
    for (const auto& cutscene : cutscenes) {
        if (cutscene.place == place) {
            cutscene.run();
        }
    }
}
GUEST_SUBSTITUTE(sub_000E2590, update);

}  // namespace

u32 staged_cutscene_place() {
    // The lookup takes two steps: cutscene 5 reads the byte numbers[4], and if that is 2, the
    // result is cases[2]. The address table ends where the bytes begin: 0xE4490 - 0xE445C is 52
    // bytes, or 13 addresses, as many as there are rows in cutscenes.
    constexpr Ptr<const u8> numbers{0xE4490};  // by cutscene from 1 on
    constexpr Ptr<const u32> cases{0xE445C};
    constexpr s32 last_cutscene = 40;
    const s32 cutscene = *current_cutscene;
    // Outside 1 to 40 neither table is read.
    return cutscene >= 1 && cutscene <= last_cutscene ? cases[numbers[cutscene - 1]] : 0;
}

}  // namespace title
