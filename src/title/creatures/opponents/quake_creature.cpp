// Equips the large creature whose stamping shakes the ground, and takes its record apart again.
#include "title/creatures/opponents/quake_creature.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/character_model_names.h"
#include "title/actors/character_model_pool.h"
#include "title/actors/prop_object.h"
#include "title/characters/character_action.h"
#include "title/creatures/opponents/quake_companion.h"
#include "title/creatures/opponents/quake_creature_targets.h"
#include "title/effects/effect_list.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/hud/timed_icon.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

using Record = QuakeCreatureRecord;

// Each pair gives a slot of record.models and the suffix of the model to put there. The number is
// used as an index without a check, so it has to stay within the 12 slots, 0 to 11.
void load_models(Ptr<ActorRecord> creature, Record& record, std::initializer_list<std::pair<int, Ptr<char>>> suffixes) {
    for (const auto& [model, suffix] : suffixes) {
        character_model_fill_slot(creature, record.models[model], suffix);
    }
}

/// The ring stays where it begins, so it does not hang on the creature.
void find_ring(Ptr<ActorRecord> creature, Record& record) {
    const Ptr<NamedObject> ring = named_object_find_part(creature, Text{0x2073D0, "_ring"});
    // A creature need not have a ring: feet_come_down tests record.ring before it starts one.
    if (ring && ring->frame) {
        record.ring = ring->frame.as<EffectObject>();
        scene_frame_change_parent(ring->frame, scene_frame_parent(creature->frame));
    }
}

void find_stations(Ptr<ActorRecord> creature, Record& record) {
    constexpr Ptr<char> names[] = {Text{0x2073B8, "station1"}, Text{0x2073A8, "station2"}, Text{0x207398, "station3"},
                                   Text{0x207388, "station4"}};
    // Slot 0 is the place where the creature starts, so that place counts as a station too; the
    // named objects fill slots 1 to 4.
    record.stations[0] = creature->state_position;
    for (Vec3* station = record.stations + 1; const Ptr<char> name : names) {
        if (const Ptr<NamedObject> object = named_object_find(name)) {
            *station = scene_frame_world(object->frame).translation();
        }
        // The pointer moves on even when a name is not found, so each name keeps its own slot:
        // without station2, station3 still lands in stations[3].
        ++station;
    }
}

void find_companion(Ptr<ActorRecord> creature, Record& record) {
    const Ptr<NamedObject> object = named_object_find_part(creature, carried_prop_suffix);
    const auto companion = Ptr<QuakeSubRecord>::of(record.companion_state);
    // The object is kept twice, in the creature's record and in the companion's own state. Both
    // this and the carrier node are filled in before quake_companion_take_up is handed that state.
    record.companion = companion->companion = object;
    companion->carrier_node = static_cast<u32>(pose_object_find_node(creature->models.pose, carry_node_name));
    record.companion_flag = 0;
    // The same pair of calls, take up and then reset the throw, runs again in the taking_up state,
    // so the companion begins here as it does before each later throw.
    quake_companion_take_up(creature, companion, record.companion_flag);
    quake_companion_reset_throw(companion->flight);
    quake_companion_publish(companion);
    // The object may be absent from the level; only its animation and its visibility depend on it
    // here.
    if (object) {
        multi_part_def_swap_and_play(object->models, PlayMode::once, 1, 1, 30, 0);
        scene_frame_set_visible(object->frame, false);
    }
}

/// In the second night it guards stations with a companion that it throws.
void arrange_stations(Ptr<ActorRecord> creature, Record& record) {
    constexpr Number unread_value{0x206884, 500};
    constexpr Number away_limit{0x1FBC88, 30};
    constexpr Number quake_first_unread_value{0x2073CC, 1};  // copied into the record; nobody reads it there
    constexpr Number quake_third_unread_value{0x2073C8, 1};  // copied into the record; nobody reads it there
    // This flag makes choose_state call guard_stations, which uses the stations and the companion
    // set up below.
    record.has_companion = true;
    record.away_limit = away_limit;
    record.unknown_856[0] = quake_first_unread_value;
    record.unknown_856[1] = unread_value;
    record.unknown_856[2] = quake_third_unread_value;
    find_stations(creature, record);
    load_models(creature, record, {{Record::take_up, take_up_suffix}, {Record::hand_over, hand_over_model_name}});
    find_companion(creature, record);
    for (const Ptr<char> suffix : {Text{0x20736C, "_emitter1"}, Text{0x207354, "_emitter2"}}) {
        if (const Ptr<NamedObject> emitter = named_object_find_part(creature, suffix)) {
            particle_panel_switch(emitter->frame, false);
        }
    }
}

void find_zone() {
    *quake_zone = nullptr;  // that of another level is gone
    if (!*root_object) {
        return;
    }
    const Ptr<ObjectTypeDef> type = (*root_object)->definition;
    // The search does not stop at a match, so of several volumes with this name the last one
    // stays. The pointer leads into the type's own volume list and is not freed with the
    // creature's record.
    for (VolumeDef& volume : items(type->volumes, type->volume_count)) {
        if (text_equals(volume.name, quake_zone_name)) {
            *quake_zone = Ptr<VolumeDef>::of(volume);
        }
    }
}

void begin_action(Ptr<ActorRecord> creature, Record& record) {
    constexpr s32 window_size = 25;  // cells
    ActionRecord& action = record.action;
    // The record is constructed before anything is written to it, and character_action_begin comes
    // last, so that it finds the walker, kind and state already set.
    action_record_construct(creature, action);
    action.walker = walker_table_add(*level_walkers, window_size, record.grid, creature);
    // There may be no walker. The behaviour code tests for this, and a creature without one stands
    // instead of roaming.
    if (action.walker) {
        action.walker->checks |= WalkerRecord::stops_at_hero;
    }
    record.state = Record::starting_to_roam;
    action.kind = ActionKind::timed_chase;
    action.state = ActionState::chase_start;
    character_action_begin(creature, action);
}

}  // namespace

GUEST_FUNCTION(sub_000BA890, quake_creature_create);
void quake_creature_create(Ptr<ActorRecord> creature) {
    constexpr s16 icon = 7;
    constexpr f32 first_pause = 2;  // seconds
    const Ptr<Record> record = heap_new<Record>();
    // The controller is set even when the allocation fails. It is null then, which makes both the
    // update and quake_creature_release return at once.
    creature->controller = record;
    if (!record) {
        return;
    }
    record->state_argument = creature->state_grid.address;
    record->grid = creature->state_path.as<NavGrid>();
    record->places[0] = creature->state_target;
    record->stand_place = creature->state_stand;
    record->stand_facing = {creature->state_facing.x, 0, creature->state_facing.z};
    record->is_curious = true;
    load_models(creature, *record,
                {{Record::stamp, Text{0x207410, "stamp"}},
                 {Record::reaction, Text{0x207408, "react"}},
                 {6, Text{0x207400, "m6"}},
                 {7, Text{0x2073F8, "m7"}},
                 {5, Text{0x2073F0, "m5"}},
                 {9, Text{0x2073EC, "m9"}},
                 {Record::hit_ground, Text{0x2073E0, "m8"}}});
    quake_creature_draw_wait(record);
    find_ring(creature, *record);
    // Only the other levels load the quake model here. The second night can do without it, since
    // watch_zone, which leads to the quaking states, runs only in the cutting lesson.
    if (*current_level == Level::night_2) {
        arrange_stations(creature, *record);
    } else {
        load_models(creature, *record, {{Record::quake, Text{0x207348, "pause"}}});
    }

    *quake_pause_time = 0;
    *quake_is_on = false;
    *quake_pause = first_pause;
    // Stamping while it lurks needs a mode below calm, so at the start it only watches a hero who
    // is out of reach.
    record->mode = Record::calm;
    record->unknown_756 = quake_start_value_756;
    find_zone();
    // This has to follow arrange_stations, which sets has_companion: the creature of the second
    // night gets no icon.
    if (!record->has_companion && text_equals(creature->name, quake_creature_name)) {
        timed_icon_show(icon);
        timed_icon_set_callback(quake_creature_restart);
    }
    begin_action(creature, *record);
    creature->flags |= NamedObject::no_focus_target;
    // The update does nothing until both of these models are ready, so until then the creature
    // neither moves nor changes its state.
    load_models(creature, *record,
                {{Record::first_needed, Text{0x205610, "m10"}}, {Record::first_needed + 1, Text{0x20732C, "m11"}}});
    // The pace is written through pointers in the action record, so it has to wait until
    // begin_action has constructed and begun that record.
    quake_creature_set_pace(*record);
}

void quake_creature_set_pace(QuakeCreatureRecord& record) {
    constexpr Number walk_speed{0x1FABCC, 400}, run_speed{0x207314, 600};
    constexpr u16 rate = 40;  // frames a second
    ActionRecord& action = record.action;
    // The speeds belong to whatever the action record points at, and either pointer may be null.
    // Then that speed is left out, and set_off refuses to start a walk or run that has none.
    if (action.walk_speed) {
        *action.walk_speed = walk_speed;
    }
    if (action.run_speed) {
        *action.run_speed = run_speed;
    }
    if (action.models) {
        for (const CharacterModel model : {CharacterModel::strike, CharacterModel::walk, CharacterModel::run}) {
            action.models->slots[model].rate = rate;
        }
    }
    // The rate decides when a stamp strikes. At 40 frames a second, the window between frames 20
    // and 25 in feet_come_down opens about half a second into the animation and lasts an eighth of
    // a second.
    record.models[Record::stamp].rate = rate;
}

GUEST_FUNCTION(sub_000B9F20, quake_creature_release);
void quake_creature_release(Ptr<ActorRecord> creature) {
    const auto record = creature->controller.as<Record>();
    if (!record) {
        return;
    }
    character_model_release_body(creature, record->action);
    // The plus turns the enumerator into an int, so that both entries of the list have the same
    // type, as the loop needs.
    for (const int needed : {+Record::first_needed, Record::first_needed + 1}) {
        if (const Ptr<MultiPartModel> model = record->models[needed].model) {
            multi_part_model_release(model);
        }
    }
    // Everything that is reached through the record is dealt with before heap_free below.
    walker_table_remove(*level_walkers, record->action.walker);
    // companion_state lies inside the record, so a pointer to it would dangle once the record is
    // freed. It is cleared only if it is this creature's own.
    if (*carried_companion == Ptr<QuakeSubRecord>::of(record->companion_state)) {
        *carried_companion = nullptr;  // or the next level would move it on
    }
    *quake_is_on = false;
    heap_free(record);
    // With the controller null, a second release or a late update finds no record and returns.
    creature->controller = nullptr;
}

}  // namespace title
