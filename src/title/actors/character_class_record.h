// Finds the record that a character's class keeps for him.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/records.h"

namespace title {

/// Record of a non-player character: class head, ActionRecord and class fields; its size differs by class.
struct CharacterClassRecord {
    u8 unknown_0[12];
    ActionRecord action;  // of classes 2, 4, 5 and 6
    u8 unknown_700[88];
};
static_assert(sizeof(CharacterClassRecord) == 788);

/// The record that the character's class has made; null without one.
Ptr<CharacterClassRecord> character_class_record_get(Ptr<ActorRecord> character);

}  // namespace title
