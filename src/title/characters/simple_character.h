// Makes, updates and frees the characters who do nothing but one of the common actions.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// Each gives a character an action record of one kind, with what that kind needs, and begins the action.

void simple_character_create_idler(Ptr<ActorRecord> character);
void simple_character_create_watcher(Ptr<ActorRecord> character);
void simple_character_create_hero_follower(Ptr<ActorRecord> character);
void simple_character_create_hero_fleer(Ptr<ActorRecord> character);
void simple_character_create_stroller(Ptr<ActorRecord> character);
void simple_character_create_path_guard(Ptr<ActorRecord> character);
void simple_character_create_placed(Ptr<ActorRecord> character);
void simple_character_create_group_fleer(Ptr<ActorRecord> character);
void simple_character_create_wanderer(Ptr<ActorRecord> character);
void simple_character_create_waypoint_follower(Ptr<ActorRecord> character);
void simple_character_create_chaser(Ptr<ActorRecord> character);
void simple_character_create_scripted_walker(Ptr<ActorRecord> character);
void simple_character_create_single_walker(Ptr<ActorRecord> character);

/// Advances the character's action by a frame.
void simple_character_update(Ptr<ActorRecord> character);

/// The same; then the character is put on the ground.
void simple_character_update_on_ground(Ptr<ActorRecord> character);

/// The same, but a strolling character does not take a step that would run into the hero.
void simple_character_update_stroller(Ptr<ActorRecord> character);
void simple_character_update_scripted_walker(Ptr<ActorRecord> character);

/// Frees the character's action record with its idle model.
void simple_character_release(Ptr<ActorRecord> character);
void simple_character_release_twin(Ptr<ActorRecord> character);

/// The same, and the walker.
void simple_character_release_with_walker(Ptr<ActorRecord> character);

/// The same for a character without an idle model.
void simple_character_free(Ptr<ActorRecord> character);

/// Frees what an object keeps in place of a path.
void simple_character_free_second_block(Ptr<ActorRecord> object);

}  // namespace title
