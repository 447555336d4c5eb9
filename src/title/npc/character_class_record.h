// Finds the record that a character's class keeps for him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the class record of a character.
inline constexpr Original<Ptr<CharacterClassRecord>(Ptr<ActorRecord> character)> character_class_record_get{0x00074B10};

}  // namespace title
