// Makes, updates and frees the characters who do nothing but one of the common actions.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> watching_node_property{0x206FFC};  // node that turns to the hero

// Each gives a character an action record of one kind, with what that kind needs, and begins the action.

void simple_character_create_type_0(Ptr<ActorRecord> character);
void simple_character_create_type_1(Ptr<ActorRecord> character);
void simple_character_create_type_2(Ptr<ActorRecord> character);
void simple_character_create_type_3(Ptr<ActorRecord> character);
void simple_character_create_type_4(Ptr<ActorRecord> character);
void simple_character_create_type_5(Ptr<ActorRecord> character);
void simple_character_create_type_6(Ptr<ActorRecord> character);
void simple_character_create_type_7(Ptr<ActorRecord> character);
void simple_character_create_type_8(Ptr<ActorRecord> character);
void simple_character_create_type_9(Ptr<ActorRecord> character);
void simple_character_create_type_10(Ptr<ActorRecord> character);
void simple_character_create_type_13(Ptr<ActorRecord> character);
void simple_character_create_type_19(Ptr<ActorRecord> character);

/// Advances the character's action by a frame.
void simple_character_update(Ptr<ActorRecord> character);

/// The same; then the character is put on the ground.
void simple_character_update_on_ground(Ptr<ActorRecord> character);

/// The same, but a strolling character does not take a step that would run into the hero.
void simple_character_update_type_4(Ptr<ActorRecord> character);
void simple_character_update_type_13(Ptr<ActorRecord> character);

/// Frees the character's action record with its idle model.
void simple_character_release(Ptr<ActorRecord> character);
void simple_character_release_twin(Ptr<ActorRecord> character);

/// The same, and the walker.
void simple_character_release_with_walker(Ptr<ActorRecord> character);

/// Frees the action record of a character without an idle model.
void simple_character_free(Ptr<ActorRecord> character);

/// Frees the heap block that an object keeps as its state_path.
void simple_character_free_second_block(Ptr<ActorRecord> object);

}  // namespace title
