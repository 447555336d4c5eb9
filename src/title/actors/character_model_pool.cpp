// The models that a level's characters play, loaded once for all actions of a character.
#include "title/actors/character_model_pool.h"

#include <algorithm>
#include <cstdio>
#include <span>
#include <utility>

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/character_model_names.h"
#include "title/models/multi_part_model.h"
#include "title/rooms/level_slots.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Keeps a fixed table of model sets, one set for each registered character, so that several
// actions of a character share models loaded once. The table must be created before characters
// register; registering looks for the character's set and otherwise fills a free one, and the
// action then points into the table. A null owner marks a free set, so clearing a set on release
// also makes it available again.
constexpr u32 set_count = character_model_set_limit;

/// No sets outside a level.
std::span<CharacterModelSet> sets() {
    return items(*character_model_sets, set_count);
}

/// The first set of a character; with null, the first free one.
Ptr<CharacterModelSet> find_set(Ptr<ActorRecord> owner) {
    // Free sets have a null owner, so the same search serves both uses. A lookup for a character
    // therefore needs a non-null one, or it would match a free set.
    const auto all = sets();
    const auto found = std::ranges::find(all, owner, &CharacterModelSet::owner);
    return found != all.end() ? Ptr<CharacterModelSet>::of(*found) : nullptr;
}

void release(CharacterModelSet& set) {
    for (const CharacterModelSlot& slot : set.slots) {
        multi_part_model_release(slot.model);
    }
    // Clears the owner along with the slots. The models must be released before this, since their
    // pointers are lost here.
    set = {};
}

}  // namespace

GUEST_FUNCTION(sub_000B0D40, character_model_pool_register);
bool character_model_pool_register(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    // A successful find has already set action->models, so a character's second action loads
    // nothing.
    if (!character_model_pool_find(character, action)) {
        character_model_pool_add(character, action);
    }
    return true;
}

GUEST_FUNCTION(sub_000B0A80, character_model_pool_find);
bool character_model_pool_find(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    const Ptr<CharacterModelSet> set = find_set(character);
    // Without a set action->models stays as it was; character_model_pool_add then sets it.
    if (set) {
        action->models = set;
    }
    return static_cast<bool>(set);
}

GUEST_FUNCTION(sub_000B0AC0, character_model_pool_add);
void character_model_pool_add(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Text look_suffix{0x20709C, "look"};  // on the way to where a patrol noticed the hero
    // Each entry names its slot, so the order here sets only the order of loading and may differ
    // from the enum, as run before turn_1 does. A suffix is put behind the base name: "guard" and
    // "walk" give "guardwalk".
    constexpr std::pair<CharacterModel, Ptr<char>> suffixes[] = {
        {CharacterModel::stand, stand_suffix},
        {CharacterModel::notice, Text{0x2070A8, "notice"}},
        {CharacterModel::look, look_suffix},
        {CharacterModel::strike, strike_suffix},
        {CharacterModel::hit, hit_suffix},
        {CharacterModel::recover, recover_suffix},
        {CharacterModel::defeat, Text{0x205604, "defeat"}},
        {CharacterModel::launch, launch_suffix},
        {CharacterModel::walk, walk_suffix},
        {CharacterModel::run, run_suffix},
        {CharacterModel::turn_1, Text{0x207080, "turn 1"}},
        {CharacterModel::turn_2, Text{0x20706C, "turn 2"}},
        {CharacterModel::lunge, lunge_suffix},
        {CharacterModel::lunge_2, lunge_2_suffix},
        {CharacterModel::idle_1, Text{0x207054, "idle 1"}},
        {CharacterModel::idle_2, Text{0x20704C, "idle 2"}},
        {CharacterModel::idle_3, Text{0x207044, "idle 3"}},
        {CharacterModel::stun, stun_suffix},
        {CharacterModel::catch_hero, Text{0x20703C, "catch"}},
        {CharacterModel::extra_1, extra_1_suffix},
        {CharacterModel::extra_2, extra_2_suffix},
    };
    const Ptr<CharacterModelSet> set = find_set(nullptr);
    // Stored before the test, so a full table leaves null in the action, which
    // character_model_all_loaded checks.
    action->models = set;
    if (!set) {
        std::fprintf(stderr, "[MODEL] %s stands still: %u characters have models already\n", character->name.get(),
                     set_count);
        return;
    }
    // The owner marks the set as taken even if no file is found, so later actions of this
    // character find it and do not search the disc again.
    set->owner = character;
    for (const auto& [model, suffix] : suffixes) {
        character_model_fill_slot(character, set->slots[model], suffix);
    }
}

GUEST_FUNCTION(sub_000B0CF0, character_model_pool_release_level);
void character_model_pool_release_level(Ptr<LevelSlot> level) {
    for (CharacterModelSet& set : sets()) {
        // The end is exclusive: with first_object 40 and end_object 60 the owners 40 to 59 lose
        // their sets. The index is read from the owner's record, so this must run while those
        // records still exist.
        if (set.owner && set.owner->table_index >= level->first_object && set.owner->table_index < level->end_object) {
            release(set);
        }
    }
}

GUEST_FUNCTION(sub_000B0760, character_model_pool_release_set);
void character_model_pool_release_set(u32 index) {
    // An index past the table is ignored.
    if (index < sets().size()) {
        release(sets()[index]);
    }
}

GUEST_FUNCTION(sub_000B0700, character_model_pool_create);
// Overwrites the table pointer, so an earlier table must be destroyed first.
void character_model_pool_create() {
    *character_model_sets = heap_new<CharacterModelSet>(set_count);
}

GUEST_FUNCTION(sub_000B0A50, character_model_pool_destroy);
void character_model_pool_destroy() {
    // The sets lie inside the table, so their models have to be released before it is freed.
    for (CharacterModelSet& set : sets()) {
        release(set);
    }
    heap_free(*character_model_sets);
    *character_model_sets = nullptr;
}

}  // namespace title
