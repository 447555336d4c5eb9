// Makes, updates and frees the characters who do nothing but one of the common actions.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> watching_node_property{0x206FFC};  // node that turns to the hero

/// Gives a character an action record of type 0 and begins that action.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_create_type_0{0x000AFBA0};

/// Gives a character an action record of type 1 with one more named property and begins that action.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_create_type_1{0x000AFBE0};

/// Releases the character's body model and frees its class block.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_release{0x000AFC30};

/// Gives a character an action record of type 4 with its path and begins that action.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_create_type_4{0x000AFC60};

/// Updates the action but undoes the step of a strolling character that would run into the hero.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_update_type_4{0x000AFCA0};

/// Gives a character an action record of type 19, without the common constructor, and begins that action.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_create_type_19{0x000AFD40};

/// Frees the character's class block and releases no model.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_free{0x000AFD90};

/// Gives a character an action record of type 13 with its path and begins that action.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_create_type_13{0x000AFDB0};

/// Does the same as the update of type 4.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_update_type_13{0x000AFDF0};

/// Gives a character an action record of type 2 and a walker and begins that action.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_create_type_2{0x000AFE90};

/// Gives a character an action record of type 3 and a walker and begins that action.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_create_type_3{0x000AFF00};

/// Runs one update of the character's current action.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_update{0x000AFF70};

/// Gives a character an action record of type 5, its path and a walker and begins that action.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_create_type_5{0x000AFF90};

/// Gives a character an action record of type 6, its path, its awareness volume and a walker and begins that action.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_create_type_6{0x000B0010};

/// Releases the character's body model and its walker and frees its class block.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_release_with_walker{0x000B0090};

/// Gives a character an action record of type 7 and a walker sized by its awareness volume and begins that action.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_create_type_7{0x000B00C0};

/// Gives a character an action record of type 8 and a walker sized by its awareness volume and begins that action.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_create_type_8{0x000B0130};

/// Gives a character an action record of type 9 with its path and begins that action.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_create_type_9{0x000B01A0};

/// Runs one update of the current action and then puts the character on the ground.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_update_on_ground{0x000B01E0};

/// Does the same as simple_character_release for another character class.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_release_twin{0x000B0210};

/// Gives a character an action record of type 10 and a walker, begins that action and fits its position to the walk
/// grid.
inline constexpr Original<void(Ptr<ActorRecord> character)> simple_character_create_type_10{0x000B5CC0};

/// Frees the heap block that an object keeps state_path.
inline constexpr Original<void(Ptr<ActorRecord> object)> simple_character_free_second_block{0x000B9F00};

}  // namespace title
