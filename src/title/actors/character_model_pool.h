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

inline constexpr Ptr<Ptr<CharacterModelSet>> character_model_sets{0x33EB3C};  // 100 sets; null outside a level

/// Allocates the level's 100 empty model sets.
inline constexpr Original<void()> character_model_pool_create{0x000B0700};

/// Releases all models of one set and marks it free.
inline constexpr Original<void(u32 index)> character_model_pool_release_set{0x000B0760};

/// Releases all model sets and frees the pool at the end of a level.
inline constexpr Original<void()> character_model_pool_destroy{0x000B0A50};

/// Points the action record at the model set that the character already has; false when it has none.
inline constexpr Original<bool(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> character_model_pool_find{
    0x000B0A80};

/// Takes a free model set for the character and loads its 21 models.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> character_model_pool_add{
    0x000B0AC0};

/// Releases the model sets of the characters that belong to the level content being unloaded.
inline constexpr Original<void(Ptr<LevelSlot> level)> character_model_pool_release_level{0x000B0CF0};

/// Finds or makes the model set of a character; always returns true.
inline constexpr Original<bool(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> character_model_pool_register{
    0x000B0D40};

}  // namespace title
