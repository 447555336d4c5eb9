// The record that a character's class keeps for him.
#include "title/actors/character_class_record.h"

#include "title/actors/actor_record.h"

namespace title {

GUEST_FUNCTION(sub_00074B10, character_class_record_get);
Ptr<CharacterClassRecord> character_class_record_get(Ptr<ActorRecord> character) {
    return character->controller.as<CharacterClassRecord>();
}

}  // namespace title
