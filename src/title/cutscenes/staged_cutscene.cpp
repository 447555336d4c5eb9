// Each staged cutscene has its own events, which come once when their moment has passed.
//
// The game's own code knows where exactly the lamps of one cutscene hang.
#include "title/cutscenes/staged_cutscene.h"

#include <algorithm>
#include <array>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/cutscenes/camera_sequence.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/cutscene_timeline.h"
#include "title/cutscenes/staging_state.h"
#include "title/drawing/render_light.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_names.h"
#include "title/effects/glows/growing_glow.h"
#include "title/effects/screen/object_auras.h"
#include "title/effects/screen/screen_wipe.h"
#include "title/effects/spells/cutting_spell_star.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/duel_scenery.h"
#include "title/objects/fade_list.h"
#include "title/objects/named_object_bounds.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/beam_effects.h"
#include "title/spells/effect_spawn.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

namespace {

constexpr Text glowing_target_name{0x208B2C, "level 19 object"};
constexpr Text group_name{0x201B08, "group"};
constexpr Text duel_opponent_name{0x20A334, "duel"};
constexpr Text shooter_name{0x208AA4, "l28_2"};

using Name = Ptr<char>;

constexpr f32 usual_rate = 1, at_once = 100;

/// Whether an event has its turn: it comes once, after its tick.
bool comes(Ptr<b8> mark, f64 tick) {
    const bool is_due = !*mark && *cutscene_clock > tick;
    *mark = *mark || is_due;
    return is_due;
}

Ptr<SceneFrame> frame_of(Ptr<NamedObject> object) {
    return object ? object->frame : nullptr;
}

Ptr<NamedObject> find_either(Name name, Name other) {
    const Ptr<NamedObject> object = named_object_find(name);
    return object ? object : named_object_find(other);
}

Ptr<SceneFrame> scenery(Name name) {
    return *root_object ? scene_frame_find((*root_object)->frame, name, 0) : nullptr;
}

void command(Ptr<SceneFrame> effect, EffectCommand command, f32 rate = usual_rate) {
    if (effect) {
        effect_object_command(effect.as<EffectObject>(), command, rate);
    }
}

void command_all(std::initializer_list<Name> names, EffectCommand what, f32 rate = usual_rate) {
    for (const Name name : names) {
        command(frame_of(named_object_find(name)), what, rate);
    }
}

void switch_objects(std::initializer_list<Name> names, void (*change)(Ptr<NamedObject>)) {
    for (const Name name : names) {
        if (const Ptr<NamedObject> object = named_object_find(name)) {
            change(object);
        }
    }
}

void show(std::initializer_list<Name> names, bool visible) {
    for (const Name name : names) {
        if (const Ptr<SceneFrame> frame = scenery(name)) {
            scene_frame_set_visible(frame, visible);
        }
    }
}

void hang(Ptr<SceneFrame> parent, Ptr<SceneFrame> frame, const Mat4& place = identity) {
    if (parent && frame) {
        scene_frame_place(frame, place);
        scene_frame_attach_as_local(parent, frame, SceneLink::is_visitor);
    }
}

// ---- In every staged cutscene ----

void start_hall_lamps() {
    command_all({Text{0x20A788, "hall1"}, Text{0x20A780, "hall2"}, Text{0x20A778, "hall3"}, Text{0x20A770, "hall4"},
                 Text{0x20A768, "hall5"}, Text{0x20A760, "hall6"}, Text{0x20A758, "hall7"}, Text{0x20A750, "hall8"},
                 Text{0x20A748, "hall9"}, Text{0x20A740, "hall10"}, Text{0x20A738, "hall11"}, Text{0x20A728, "hall12"},
                 Text{0x20A718, "hall13"}, Text{0x20A708, "hall14"}},
                EffectCommands::start);
}

constexpr Ptr<b8> hall_lamps_are_lit{0x347006};

void light_hall() {
    if (*staged_cutscene_user_count && *current_level == Levels::beam_duel_cutscene_2 && !*hall_lamps_are_lit) {
        start_hall_lamps();
        *hall_lamps_are_lit = true;
    }
}

void darken_unlit_objects() {
    constexpr u32 all_lights = ~0u;
    for (const Name name : {Text{0x20A6FC, "unlit 1"}, Text{0x20A6F0, "unlit 2"}, Text{0x20A6E4, "unlit 3"}}) {
        if (const Ptr<SceneFrame> frame = frame_of(named_object_find(name))) {
            named_object_set_light_mask(frame, all_lights);
        }
    }
}

// ---- The cutscenes ----

constexpr Ptr<b8> first_wipe_has_begun{0x347010};
constexpr Ptr<b8> first_wipe_has_ended{0x347008};

void wipe_to_hub() {
    constexpr Number first_wipe_begin_tick{0x20A6E0, 100};
    if (comes(first_wipe_has_begun, first_wipe_begin_tick)) {
        screen_wipe_start(0.4f, 0.5f, 1.5f, 0);
    }
    if (comes(first_wipe_has_ended, first_wipe_end_tick)) {
        *duel_scenery = 1;
        screen_wipe_fade();
    }
}

void keep_closing_frames_hidden() {
    if (*cutscene_clock > 0) {
        show({third_closing_frame_name, fourth_closing_frame_name}, false);
    }
}

void create_flickering_light() {
    const Ptr<SceneFrame> owner =
        frame_of(find_either(Text{0x20A6B0, "fire place"}, Text{0x20A694, "fire place elsewhere"}));
    if (!owner) {
        return;
    }
    const Ptr<EffectLight> light =
        effect_light_create(Text{0x20A688, "flicker"}, {.kind = LightParams::point, .fall_off = 2});
    if (light) {
        scene_frame_attach_as_local(owner, light, SceneLink::is_visitor);
        effect_light_attach_to_rooms(light);
        *staged_flicker_light = light;
    }
}

constexpr Ptr<b8> hung_effect_is_placed{0x347074};
constexpr Ptr<b8> hung_effect_is_started{0x34708D};

void flicker_by_the_fire() {
    constexpr Number hung_effect_begin_tick{0x1FABD0, 50};
    const Ptr<SceneFrame> effect = frame_of(find_either(Text{0x20A6D4, "hung"}, Text{0x20A6BC, "hung elsewhere"}));
    const Ptr<SceneFrame> parent = scenery(Text{0x207F58, "hook"});
    if (comes(hung_effect_is_placed, 0) && effect && parent) {
        if (const Ptr<SceneFrame> former = scene_frame_parent(effect)) {
            scene_frame_unlink(former, effect);
        }
        scene_frame_attach(parent, effect, 0);
    }
    if (comes(hung_effect_is_started, hung_effect_begin_tick)) {
        command(effect, EffectCommands::start);
    }
    if (*cutscene_clock > 0 && !*staged_flicker_light) {
        create_flickering_light();
    }
    if (const auto light = staged_flicker_light->as<EffectLight>()) {
        // Greatest random addition to flickering_light_least_reach.
        constexpr Number flickering_light_reach_spread{0x205048, 100};
        constexpr Number flickering_light_least_reach{0x20A684, 300};
        const f64 reach = flicker(light) * flickering_light_reach_spread + flickering_light_least_reach;
        effect_light_set(light, {1, 0.65f, 0.3f, 0}, static_cast<f32>(reach));
        effect_light_switch(light, true);
    }
}

constexpr u32 group_size = 3;

using Frames = Ptr<Ptr<SceneFrame>>;

/// One frame of each group is shown at a time.
constexpr struct {
    Frames frames;
    Name names[group_size];
} flicker_groups[] = {
    {Frames{held<0x3470C4, group_size>},
     {Text{0x20A66C, "flicker 1 a"}, Text{0x20A654, "flicker 1 b"}, Text{0x20A63C, "flicker 1 c"}}},
    {Frames{held<0x3470B4, group_size>},
     {flicker_group_2_frame_1_name, flicker_group_2_frame_2_name, flicker_group_2_frame_3_name}},
    {Frames{held<0x347090, group_size>},
     {Text{0x20A5DC, "flicker 3 a"}, Text{0x20A5C4, "flicker 3 b"}, Text{0x20A5AC, "flicker 3 c"}}},
    {Frames{held<0x34703C, group_size>},
     {Text{0x20A590, "flicker 4 a"}, Text{0x20A574, "flicker 4 b"}, Text{0x20A558, "flicker 4 c"}}},
    {Frames{held<0x3470A4, group_size>},
     {Text{0x20A53C, "flicker 5 a"}, Text{0x20A520, "flicker 5 b"}, Text{0x20A504, "flicker 5 c"}}},
    {Frames{held<0x347080, group_size>},
     {Text{0x20A4E8, "flicker 6 a"}, Text{0x20A4CC, "flicker 6 b"}, Text{0x20A4B0, "flicker 6 c"}}},
    {Frames{held<0x346FF8, group_size>},
     {Text{0x20A494, "flicker 7 a"}, Text{0x20A478, "flicker 7 b"}, Text{0x20A45C, "flicker 7 c"}}},
    {Frames{held<0x347064, group_size>},
     {Text{0x20A440, "flicker 8 a"}, Text{0x20A424, "flicker 8 b"}, Text{0x20A408, "flicker 8 c"}}},
};

constexpr Ptr<b8> flicker_groups_are_found{0x347078};

/// Each group shows one of its frames, and now and then another.
void flicker_in_groups() {
    constexpr u32 link_mask = 24;
    if (comes(flicker_groups_are_found, 0) && *root_object) {
        for (const auto& group : flicker_groups) {
            for (u32 i = 0; i < group_size; ++i) {
                group.frames[i] = scene_frame_find((*root_object)->frame, group.names[i], link_mask);
            }
        }
    }
    if (!*flicker_groups_are_found) {
        return;
    }
    for (const auto& group : flicker_groups) {
        if (flicker(group.frames, 0) < 0.5) {
            continue;
        }
        const u32 shown = static_cast<u32>(flicker(group.frames, 1) * group_size);
        for (u32 i = 0; i < group_size; ++i) {
            if (group.frames[i]) {
                scene_frame_set_visible(group.frames[i], i == shown);
            }
        }
    }
}

constexpr Ptr<b8> absent_object_is_back{0x3470C0};

void take_object_away() {
    constexpr Number absent_object_return_tick{0x1FAC10, 50};
    constexpr Text absent_object_name{0x20A3F8, "absent"};  // switched off at the begin of its cutscene
    if (comes(aura_is_added, 0)) {
        if (const Ptr<NamedObject> object = named_object_find(aura_object_name)) {
            object_aura_add(object);
        }
        switch_objects({absent_object_name}, named_object_switch_off);
    }
    if (comes(absent_object_is_back, absent_object_return_tick)) {
        switch_objects({absent_object_name}, named_object_switch_on);
    }
}

/// Somebody shoots at an object of the level.
void shoot(Ptr<ActorRecord> shooter, Ptr<NamedObject> target) {
    const Ptr<SceneFrame> charge =
        shooter ? frame_of(named_object_find_part(shooter, Text{0x20A3BC, " bolt"})) : nullptr;
    if (!charge || !target || !target->frame) {
        return;
    }
    command(charge, EffectCommands::stop);
    *aiming_actor = shooter;
    *aim_point_owner = target;
    *aim_point = scene_frame_world(target->frame).translation() + target->centre;
    effect_object_launch_plain(charge.as<EffectObject>(), nullptr);
    *aim_point_owner = nullptr;
}

constexpr Ptr<b8> charge_is_started{0x347038};
constexpr Ptr<b8> charge_is_launched{0x347019};
constexpr Ptr<b8> target_glow_has_stopped{0x347004};

void shoot_at_glowing_target() {
    constexpr Number charge_launch_tick{0x1FB564, 260};
    constexpr Number charge_begin_tick{0x206D5C, 150};
    constexpr Text glow_class_name{0x20A3EC, "glow"};
    constexpr Number target_glow_end_tick{0x20A3B8, 320};
    if (*cutscene_clock > 0 && !*target_glow) {
        *target_glow = effect_create_by_name(glow_class_name, glow_class_name);
        command(*target_glow, EffectCommands::start);
        hang(frame_of(named_object_find(glowing_target_name)), *target_glow);
    }
    if (comes(charge_is_started, charge_begin_tick)) {
        command_all({Text{0x20A3D0, "shooter charge"}}, EffectCommands::start, 0.4f);
    }
    if (comes(charge_is_launched, charge_launch_tick)) {
        shoot(named_object_find(shooter_name).as<ActorRecord>(), named_object_find(glowing_target_name));
    }
    if (comes(target_glow_has_stopped, target_glow_end_tick)) {
        command(*target_glow, EffectCommands::stop);
    }
}

void create_room_effect() {
    const Ptr<RoomRecord> room = room_find_by_frame(*view_camera);
    *room_effect = room ? effect_create_by_name(Text{0x20A39C, "room glow"}, Text{0x20A3B4, "rg"}) : nullptr;
    if (*room_effect) {
        scene_frame_place(*room_effect, identity);
        scene_frame_attach(room->frame, *room_effect, SceneLink::is_visitor);
        command(*room_effect, EffectCommands::start);
    }
}

constexpr Ptr<b8> room_effect_is_centred{0x3470D0};
constexpr Ptr<b8> room_effect_has_stopped{0x347070};
constexpr Ptr<const f64> room_effect_second_begin_tick{0x20A380};
constexpr Ptr<b8> room_effect_has_stopped_again{0x347073};
constexpr Ptr<b8> room_effect_is_started_finally{0x34707C};
constexpr Ptr<const f64> room_effect_last_begin_tick{0x20A378};
constexpr Ptr<b8> room_effect_has_stopped_finally{0x347071};

void run_room_effect() {
    constexpr Number room_effect_second_end_tick{0x1FB528, 572};
    constexpr Number room_effect_end_tick{0x207314, 600};
    constexpr Number room_effect_centre_tick{0x1FABCC, 400};
    constexpr Number room_effect_begin_tick{0x1FB500, 310};
    constexpr Ptr<b8> room_effect_is_started_again{0x3470D2};
    constexpr Number room_effect_last_end_tick{0x207A20, 650};
    if (*cutscene_clock > room_effect_begin_tick && !*room_effect) {
        create_room_effect();
    }
    if (comes(room_effect_is_centred, room_effect_centre_tick) && *room_effect) {
        scene_frame_place(*room_effect, identity);
    }
    const struct {
        Ptr<b8> mark;
        f64 tick;
        EffectCommand what;
    } events[] = {
        {room_effect_has_stopped, room_effect_end_tick, EffectCommands::stop},
        {room_effect_is_started_again, *room_effect_second_begin_tick, EffectCommands::start},
        {room_effect_has_stopped_again, room_effect_second_end_tick, EffectCommands::stop},
        {room_effect_is_started_finally, *room_effect_last_begin_tick, EffectCommands::start},
        {room_effect_has_stopped_finally, room_effect_last_end_tick, EffectCommands::stop},
    };
    for (const auto& [mark, tick, what] : events) {
        if (comes(mark, tick)) {
            command(*room_effect, what);
        }
    }
}

// ---- The duel ----

void tie_duel_effects(Ptr<NamedObject> opponent, f32 rate) {
    command_all({hero_duel_effect_name, opponent_duel_effect_name}, EffectCommands::start, rate);
    const auto tie = [](Name name, Ptr<NamedObject> owner) {
        if (const Ptr<SceneFrame> effect = frame_of(named_object_find(name))) {
            cutting_spell_star_set_target(effect.as<EffectObject>(), owner.address);
        }
    };
    tie(hero_duel_effect_name, *hero_actor);
    tie(opponent_duel_effect_name, opponent);
}

void fire_beam(Ptr<NamedObject> shooter, Ptr<NamedObject> target) {
    if (shooter && target) {
        *aiming_actor = shooter.as<ActorRecord>();
        beam_effect_set_caster(target.as<ActorRecord>());
        beam_effect_lay_out(shooter->frame);
    }
}

constexpr Ptr<b8> duel_objects_are_off{0x347076};
constexpr Ptr<b8> opponent_beam_is_fired{0x347077};
constexpr Ptr<b8> hero_beam_is_fired{0x347012};

void begin_duel() {
    constexpr Text beam_opponent_name{0x2087F0, "headband"};
    constexpr Number duel_effects_begin_tick{0x20A33C, 50}, opponent_beam_tick{0x20A330, 100};
    constexpr Number hero_beam_tick{0x20A32C, 150}, hall_lamps_tick{0x20A328, 200}, duel_wipe_tick{0x20A324, 250};
    const Ptr<NamedObject> opponent = named_object_find(beam_opponent_name);
    if (comes(duel_objects_are_off, 0)) {
        switch_objects({Text{0x20A360, "aside 1"}, Text{0x20A354, "aside 2"}, Text{0x20A340, "aside 3"}},
                       named_object_switch_off);
    }
    if (comes(duel_effects_are_tied, duel_effects_begin_tick) &&
        find_either(duel_opponent_name, duel_opponent_second_name)) {
        tie_duel_effects(named_object_find(duel_opponent_second_name), usual_rate);
    }
    if (comes(opponent_beam_is_fired, opponent_beam_tick)) {
        fire_beam(opponent, *hero_actor);
    }
    if (comes(hero_beam_is_fired, hero_beam_tick)) {
        *beam_layout_mode = 1;
        fire_beam(*hero_actor, opponent);
    }
    if (comes(hall_lamps_are_lit, hall_lamps_tick)) {
        start_hall_lamps();
    }
    if (comes(duel_wipe_has_begun, duel_wipe_tick)) {
        screen_wipe_start(0.5f, 1, 1.5f, 0);
    }
}

constexpr Ptr<b8> duel_effects_are_started{0x3470A0};
constexpr Ptr<b8> first_sparks_have_stopped{0x347072};
constexpr Ptr<b8> second_sparks_are_started{0x34707A};
constexpr Ptr<b8> second_sparks_have_stopped{0x3470D1};
constexpr Ptr<b8> duel_charges_are_started{0x347039};
constexpr Ptr<b8> duel_effects_have_stopped{0x34707B};

void end_duel() {
    constexpr Number second_sparks_begin_tick{0x1FAC70, 70};
    constexpr Number first_sparks_end_tick{0x205018, 1000};
    constexpr Number second_sparks_end_tick{0x1FABCC, 400};
    constexpr Text duel_guest_name{0x2083F4, "guest"};  // has two charges of its own
    constexpr Text first_spark_1_name{0x20A30C, "sparks 1 left"}, first_spark_2_name{0x20A2F4, "sparks 1 right"};
    constexpr Text second_spark_1_name{0x20A2DC, "sparks 2 left"}, second_spark_2_name{0x20A2C0, "sparks 2 right"};
    constexpr Number duel_charges_tick{0x20A2BC, 420}, duel_effects_end_tick{0x20A2B0, 500};
    if (comes(duel_effects_are_started, 0)) {
        tie_duel_effects(find_either(duel_opponent_second_name, duel_opponent_name), at_once);
        command_all({first_spark_1_name, first_spark_2_name}, EffectCommands::start);
    }
    if (comes(first_sparks_have_stopped, first_sparks_end_tick)) {
        command_all({first_spark_1_name, first_spark_2_name}, EffectCommands::stop);
    }
    if (comes(second_sparks_are_started, second_sparks_begin_tick)) {
        command_all({second_spark_1_name, second_spark_2_name}, EffectCommands::start);
    }
    if (comes(second_sparks_have_stopped, second_sparks_end_tick)) {
        command_all({second_spark_1_name, second_spark_2_name}, EffectCommands::stop);
    }
    const Ptr<NamedObject> guest = named_object_find(duel_guest_name);
    if (comes(duel_charges_are_started, duel_charges_tick) && guest) {
        command(frame_of(named_object_find_part(guest, Text{0x20A2B8, " 1"})), EffectCommands::start, at_once);
        command(frame_of(named_object_find_part(guest, Text{0x20A2B4, " 2"})), EffectCommands::start, at_once);
    }
    if (comes(duel_effects_have_stopped, duel_effects_end_tick)) {
        command_all({hero_duel_effect_name, opponent_duel_effect_name}, EffectCommands::stop);
        screen_wipe_fade_from(0.8f, 0);
    }
}

// ---- Scenery that changes ----

/// One pair of frames fades into the other.
void change_scenery(Ptr<b8> is_prepared, Ptr<b8> has_changed, const Name (&before)[2], const Name (&after)[2]) {
    constexpr Number scenery_change_tick{0x20A25C, 120};
    if (comes(is_prepared, 0)) {
        show({after[0], after[1]}, false);
        show({before[0], before[1]}, true);
    }
    if (comes(has_changed, scenery_change_tick)) {
        for (u32 i = 0; i < 2; ++i) {
            show({before[i], after[i]}, true);
            fade_list_fade_out_tree(scenery(before[i]), usual_rate);
            fade_list_fade_in_tree(scenery(after[i]), usual_rate);
        }
    }
}

constexpr Name first_scenery[] = {Text{0x20A2A0, "scene a1"}, Text{0x20A28C, "scene a2"}};
constexpr Name second_scenery[] = {Text{0x20A278, "scene b1"}, Text{0x20A260, "scene b2"}};

constexpr Ptr<b8> scenery_change_is_prepared{0x347075};
constexpr Ptr<b8> scenery_has_changed{0x3470B1};

void change_to_first_scenery() {
    change_scenery(scenery_change_is_prepared, scenery_has_changed, second_scenery, first_scenery);
}

constexpr Ptr<b8> scenery_return_is_prepared{0x347011};
constexpr Ptr<b8> scenery_has_returned{0x34708C};

void change_to_second_scenery() {
    change_scenery(scenery_return_is_prepared, scenery_has_returned, first_scenery, second_scenery);
}

// ---- The lamps ----

constexpr u32 lamp_count = 7;

constexpr Name lamp_owners[lamp_count] = {Text{0x207FB4, "lamp owner 1"}, Text{0x2096D0, "lamp owner 2"},
                                          Text{0x2096AC, "lamp owner 3"}, Text{0x209698, "lamp owner 4"},
                                          Text{0x209684, "lamp owner 5"}, Text{0x2095D4, "lamp owner 6"},
                                          Text{0x2096C0, "lamp owner 7"}};

/// What each lamp lights.
constexpr std::array<Name, 6> lit_objects[lamp_count] = {
    {Text{0x20A21C, "l1"}, Text{0x20A214, "l2"}},
    {Text{0x20A20C, "l3"}, Text{0x20A208, "l28"}, group_name, Text{0x20A1F8, "l5"}, Text{0x20A1E4, "l6"}},
    {Text{0x20A1DC, "l7"}, Text{0x20A1C8, "l8"}, Text{0x20A1B4, "l9"}, Text{0x20A1A0, "l10"}, Text{0x20A18C, "l11"},
     Text{0x20A1E4, "l6"}},
    {Text{0x20A170, "l12"}, Text{0x20A15C, "l13"}, Text{0x20A148, "l14"}, Text{0x20A134, "l15"}, Text{0x20A120, "l16"}},
    {Text{0x20A118, "l17"}, Text{0x20A104, "l18"}, shooter_name, Text{0x20A0F4, "l19"}, Text{0x20A214, "l2"}},
    {},
    {Text{0x20A0D8, "l20"}, Text{0x207FC4, "l21"}, Text{0x209714, "l22"}, Text{0x20A0D0, "l23"}, Text{0x20A1E4, "l6"}},
};

/// Where a lamp hangs from its owner. Which of these numbers the lamps behind the first one have, only the game knows.
Vec3 lamp_place(u32 lamp) {
    constexpr Number first_lamp_x{0x20A250, 200}, other_lamp_x{0x204FAC, 2.5}, other_lamp_y{0x200F9C, 15},
        other_lamp_z{0x20A244, 8};
    constexpr Number first_lamp_y{0x20A24C, 5}, first_lamp_z{0x20A248, 2};
    return lamp == 0 ? Vec3{first_lamp_x, first_lamp_y, first_lamp_z} : Vec3{other_lamp_x, other_lamp_y, other_lamp_z};
}

void light_lamp(u32 lamp, Ptr<SceneFrame> parent) {
    constexpr u32 without_light = 5;
    constexpr f32 reach = 30000;
    Mat4 place = identity;
    place.translation() = lamp_place(lamp);
    const u32 number[] = {lamp};
    const GuestText effect_name(format_text(Text{0x20A234, "lamp %d"}, Arguments{number}));
    if (const Ptr<EffectObject> effect = effect_create_by_name(Text{0x1FBF58, "cloud"}, effect_name)) {
        staged_effects[lamp] = effect;
        command(effect, EffectCommands::start);
        growing_glow_set_size(effect.as<GrowingGlow>(), static_cast<f32>(lamp));
        hang(parent, effect, place);
    }
    if (lamp == without_light) {
        return;
    }
    const GuestText light_name(format_text(Text{0x20A224, "lamp light %d"}, Arguments{number}));
    const Ptr<EffectLight> light = effect_light_create(light_name, {.kind = LightParams::point, .fall_off = 2});
    if (!light) {
        return;
    }
    staged_lights[lamp] = light.as<LightNode>();
    effect_light_set(light, {0.2f, 0.2f, 0.1f, 0}, reach);
    effect_light_switch(light, true);
    hang(parent, light, place);
    for (const Name name : lit_objects[lamp]) {
        if (const Ptr<NamedObject> object = name ? named_object_find(name) : nullptr) {
            effect_light_attach_to_object(light, object);
        }
    }
}

void light_lamps() {
    if (!comes(lamps_are_lit, 0)) {
        return;
    }
    for (u32 lamp = 0; lamp < lamp_count; ++lamp) {
        if (const Ptr<SceneFrame> owner = frame_of(named_object_find(lamp_owners[lamp]))) {
            light_lamp(lamp, scene_frame_find(owner, Text{0x20A254, "lamp"}, 0));
        }
    }
}

constexpr struct {
    u32 place;
    void (*run)();
} cutscenes[] = {
    {0xE2809, wipe_to_hub},
    {0xE2893, keep_closing_frames_hidden},
    {0xE293A, flicker_by_the_fire},
    {0xE2B45, flicker_in_groups},
    {0xE2EB9, take_object_away},
    {0xE2F4C, shoot_at_glowing_target},
    {0xE3169, run_room_effect},
    {0xE33C3, begin_duel},
    {0xE37D0, end_duel},
    {0xE3AE8, change_to_first_scenery},
    {0xE3C91, change_to_second_scenery},
    {0xE3E3C, light_lamps},
    {0xE4447, [] {}},
};

void update() {
    constexpr Ptr<const u8> numbers{0xE4490};  // by cutscene from 1 on
    constexpr Ptr<const u32> cases{0xE445C};
    constexpr s32 cutscene_count = 40;
    light_hall();
    darken_unlit_objects();
    if (*current_cutscene >= 1 && *current_cutscene <= cutscene_count) {
        if (const auto* cutscene = find_case(cutscenes, cases, numbers[*current_cutscene - 1])) {
            cutscene->run();
        }
    }
}
GUEST_SUBSTITUTE(sub_000E2590, update);

}  // namespace

}  // namespace title
