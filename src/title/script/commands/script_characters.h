// Lets scripts steer the actions, paths and switches of characters and creatures.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Begins the beam duel anew.
void script_beam_duel_restart();

/// Puts a patrol that catches by touch back on its path.
void script_patrol_start(Commanded character);

/// Sets the direction in which a patrol with a single path point stands.
void script_patrol_set_facing(Commanded character, const Vec4& facing);

/// Lures a patrol that catches by touch to its point to look at, when it is near.
void script_patrol_check_arrival(Commanded character);

/// Stores the hero's position as the point that alerted patrols walk to.
void script_patrol_alert_at_hero();

/// Starts a timed move of an object between its path's two points at the given speed.
void script_timed_move_start(Commanded object, f32 speed);

/// Puts a patrol that catches by reach back on its path.
void script_chase_start(Commanded character);

/// Lures a patrol that catches by reach to its point to look at, when it is near.
void script_chase_check_arrival(Commanded character);

/// Starts an object that carries an attached sound.
void script_sounding_object_start(Commanded object);

/// Sets the path position at which a walking character stops.
void script_character_set_path_stop(Commanded character, f32 position);

/// Places a character at a path point and turns it to the hero.
void script_character_place_facing_hero(Ptr<ActorRecord> character, f32 point);

/// Places a character at a path point with its present heading.
void script_character_place_on_path(Ptr<ActorRecord> character, f32 point);

/// Keeps a character from walking on (non-zero) or lets it go.
void script_character_hold(Commanded character, bool is_held);

/// Puts the movers of the one level that has them back to their start.
void script_platforms_reset();

/// Lets a character play its idle animations at pauses, or forbids it.
void script_character_allow_idling(Commanded character, f32 is_allowed);

/// Makes a character run (non-zero) or walk.
void script_character_set_running(Commanded character, f32 is_running);

/// Gives a creature the reaction chosen by the value.
void script_creature_react(Commanded creature, f32 value);

/// Lets a creature that is held leave with its own animation.
void script_creature_release(Commanded creature);

/// Gives a waiting character its go signal.
void script_character_go(Commanded character);

/// Lets a stopped character walk on as if the hero stood beside it.
void script_character_walk_on(Commanded character);

/// Sets the flag that some behaviour states have in place of a path.
void script_actor_set_state_flag(Ptr<ActorRecord> object, bool flag);

/// Adds a place to those that the large creature chooses from; there is room for three.
void script_character_add_candidate(Commanded creature, Ptr<NamedObject> candidate);

/// Lets the opponent of the large encounter take a hit.
void script_encounter_end(Commanded opponent);

/// Sets the partner of the opponent of the large encounter.
void script_encounter_set_partner(Commanded opponent, OrNone<NamedObject> partner);

}  // namespace title
