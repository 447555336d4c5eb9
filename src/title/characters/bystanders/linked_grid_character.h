// A class of characters that are tied to a named walk grid.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character that is tied to a walk grid. More may follow.
struct LinkedGridData {
    u8 unknown_0[56];
    Ptr<NavGrid> grid;  // the character's state_grid
};

/// Record of a character that is tied to a walk grid.
struct LinkedGridCharacter {
    u8 unknown_0[4];
    ActionRecord action;       // with LinkedGridData
    Ptr<NavGrid> linked_grid;  // null: none
    Vec3 start_direction;      // forward axis when it was made
    u8 unknown_708[84];
    Ptr<MultiPartModel> extra_model;  // only with a linked grid
};
static_assert(sizeof(LinkedGridCharacter) == 796);

/// Ties the character to the walk grid that a property names, and loads its extra model.
void linked_grid_character_create(Ptr<ActorRecord> character);

/// Gives its models back.
void linked_grid_character_release(Ptr<ActorRecord> character);

inline constexpr Text linked_grid_property{0x204DD0, "linked grid"};  // name of the walk grid
inline constexpr Text linked_grid_model{0x2056F8, "extra"};           // extra model of such a character

}  // namespace title
