// What a character does stands in the record that its actor carries. Without one, it takes no orders.
#include "title/script/commands/script_characters.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_class_record.h"
#include "title/actors/character_placement.h"
#include "title/characters/bystanders/gliding_character.h"
#include "title/characters/patrols/contact_patrol.h"
#include "title/characters/patrols/patrol_path.h"
#include "title/creatures/opponents/beam_opponent_parts.h"
#include "title/creatures/opponents/quake_creature.h"
#include "title/creatures/opponents/quake_creature_targets.h"
#include "title/creatures/opponents/staged_encounter.h"
#include "title/creatures/reactive_creature.h"
#include "title/creatures/sounding_object.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/script/commands/script_object_switching.h"
#include "title/script/script_command.h"
#include "title/special_levels/moving_platforms.h"
#include "title/system/game_state.h"

namespace title {

// Turns script orders into calls on the records of characters and creatures, and answers none of
// them back to the script. The path goes from the actor over its controller, read as a
// CharacterClassRecord, to the action that patrols and chases work on. The controller must
// therefore be present and of that kind, because no check is made here. Commands that take a plain
// actor instead of a Commanded one can meet an actor without a controller, and the two that place
// a character test for that themselves.
static Ptr<ActionRecord> action_of(Ptr<ActorRecord> character) {
    return Ptr<ActionRecord>::of(character->controller.as<CharacterClassRecord>()->action);
}

SCRIPT_COMMAND(sub_00049C90, script_patrol_start);
void script_patrol_start(Commanded character) {
    patrol_path_restart_contact_kind(character, action_of(character));
}

SCRIPT_COMMAND(sub_00049CB0, script_patrol_set_facing);
void script_patrol_set_facing(Commanded character, const Vec4& facing) {
    patrol_path_set_facing(action_of(character), facing);
}

SCRIPT_COMMAND(sub_00049D10, script_patrol_check_arrival);
void script_patrol_check_arrival(Commanded character) {
    // Only a patrol whose data holds an effect can be lured. The chase command below has no such
    // condition and passes its character on directly.
    if (action_of(character)->data<ContactPatrolData>().effect) {
        patrol_path_lure_contact_kind(character, action_of(character));
    }
}

SCRIPT_COMMAND(sub_00049D40, script_patrol_alert_at_hero);
void script_patrol_alert_at_hero() {
    // Without a hero the stored point keeps its former value, so patrols never get a position made
    // up from an empty actor.
    if (const Ptr<ActorRecord> hero = *hero_actor) {
        *contact_alert_point = scene_frame_world(hero->frame).translation();
    }
}

SCRIPT_COMMAND(sub_00049E60, script_chase_start);
void script_chase_start(Commanded character) {
    patrol_path_restart_reach_kind(character, action_of(character));
}

SCRIPT_COMMAND(sub_00049E80, script_chase_check_arrival);
void script_chase_check_arrival(Commanded character) {
    patrol_path_lure_reach_kind(character, action_of(character));
}

SCRIPT_COMMAND(sub_00049EF0, script_sounding_object_start);
void script_sounding_object_start(Commanded object) {
    sounding_object_start(object);
}

SCRIPT_COMMAND(sub_00049E40, script_timed_move_start);
void script_timed_move_start(Commanded object, f32 speed) {
    gliding_character_move_start(object, speed);
}

SCRIPT_COMMAND(sub_00049F10, script_character_set_path_stop);
void script_character_set_path_stop(Commanded character, f32 position) {
    action_record_set_stop_parameter(character, position);
}

SCRIPT_COMMAND(sub_00049F30, script_character_place_facing_hero);
void script_character_place_facing_hero(Ptr<ActorRecord> character, f32 point) {
    // This runs for an object without a controller, too; only the placement after it needs one.
    // Keep it outside the test, or such objects would no longer be continued.
    script_borrowed_object_continue(character);
    if (character->controller) {
        character_placement_on_walk_path(character, point);
    }
}

SCRIPT_COMMAND(sub_00049F70, script_character_place_on_path);
void script_character_place_on_path(Ptr<ActorRecord> character, f32 point) {
    script_borrowed_object_continue(character);
    if (character->controller) {
        // The sibling command above uses the walk path; this one uses the stroll path, so the same
        // point number can mean another place.
        character_placement_on_stroll_path(character, point);
    }
}

SCRIPT_COMMAND(sub_00049FB0, script_character_hold);
void script_character_hold(Commanded character, bool is_held) {
    action_record_set_held(character, is_held);
}

SCRIPT_COMMAND(sub_00049FF0, script_platforms_reset);
void script_platforms_reset() {
    moving_platforms_reset();
}

SCRIPT_COMMAND(sub_0004A000, script_character_allow_idling);
void script_character_allow_idling(Commanded character, f32 is_allowed) {
    action_record_set_idling(character, is_allowed);
}

SCRIPT_COMMAND(sub_0004A020, script_character_set_running);
void script_character_set_running(Commanded character, f32 is_running) {
    action_record_set_running(character, is_running);
}

SCRIPT_COMMAND(sub_0004A040, script_creature_react);
void script_creature_react(Commanded creature, f32 value) {
    reactive_creature_switch(creature, value);
}

SCRIPT_COMMAND(sub_0004A060, script_creature_release);
void script_creature_release(Commanded creature) {
    reactive_creature_release(creature);
}

SCRIPT_COMMAND(sub_0004A080, script_character_go);
void script_character_go(Commanded character) {
    action_record_set_go(character);
}

SCRIPT_COMMAND(sub_0004A0A0, script_character_walk_on);
void script_character_walk_on(Commanded character) {
    action_record_set_hero_near(character);
}

SCRIPT_COMMAND(sub_0004A0C0, script_actor_set_state_flag);
void script_actor_set_state_flag(Ptr<ActorRecord> object, bool flag) {
    // The flag shares its storage with the path of the state. Copying sizeof(flag) bytes changes
    // just the start of the field and leaves the rest of it untouched, which a plain assignment to
    // state_path would not do.
    std::memcpy(&object->state_path, &flag, sizeof(flag));
}

SCRIPT_COMMAND(sub_0004A500, script_character_add_candidate);
void script_character_add_candidate(Commanded creature, Ptr<NamedObject> candidate) {
    // The controller is read as a QuakeCreatureRecord without a test of its kind, so scripts must
    // name that creature and no other character.
    quake_creature_add_candidate(creature->controller.as<QuakeCreatureRecord>(), candidate);
}

SCRIPT_COMMAND(sub_0004A640, script_encounter_end);
void script_encounter_end(Commanded opponent) {
    staged_encounter_end(opponent->controller.as<EncounterData>());
}

SCRIPT_COMMAND(sub_0004A660, script_encounter_set_partner);
void script_encounter_set_partner(Commanded opponent, OrNone<NamedObject> partner) {
    // The partner is replaced in the record itself, with no call to the encounter's code; whatever
    // reads the field next sees the new one.
    opponent->controller.as<EncounterData>()->partner = partner.as<ActorRecord>();
}

SCRIPT_COMMAND(sub_00049AF0, script_beam_duel_restart);
void script_beam_duel_restart() {
    beam_opponent_reset();
}

}  // namespace title
