// Keeps the models of a level's up to 100 characters.
#pragma once

#include "guest/guest.h"
#include "title/actors/character_model.h"
#include "title/records.h"

namespace title {

/// 21 model slots of one character and their owner.
struct CharacterModelSet {
    CharacterModelSlot slots[21];  // by CharacterModel
    Ptr<ActorRecord> owner;        // null: the set is free
};
static_assert(sizeof(CharacterModelSet) == 172);

inline constexpr u32 character_model_set_limit = 100;
inline constexpr Ptr<Ptr<CharacterModelSet>> character_model_sets{0x33EB3C};  // null outside a level

/// Gives a starting level 100 empty sets.
void character_model_pool_create();

/// Releases all models at the end of a level.
void character_model_pool_destroy();

/// Points the action at the character's set, which is made and loaded for the first of its actions; null when all sets
/// are taken. Always returns true.
bool character_model_pool_register(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// The two steps of that: whether the character has a set, and the making of one.
bool character_model_pool_find(Ptr<ActorRecord> character, Ptr<ActionRecord> action);
void character_model_pool_add(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Releases the sets of the characters that go with a level or sub-level.
void character_model_pool_release_level(Ptr<LevelSlot> level);

/// Releases the models of one set, which is free then.
void character_model_pool_release_set(u32 index);

}  // namespace title
