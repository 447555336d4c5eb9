// A character who acts, hits the hero when he is near and at last vanishes.
#include "title/characters/vanishing_character.h"

#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/models/anim_play_record.h"
#include "title/spells/spell_cast_request.h"

namespace title {

GUEST_FUNCTION(sub_00063FE0, vanishing_character_take_hit)
void vanishing_character_take_hit(Ptr<ActorRecord> character) {
    constexpr f32 blend = 0.1f;
    const auto record = character->controller.as<VanishingCharacter>();
    if (record && character->message.kind == ActorMessage::hit && (*cast_mark == 1 || *cast_mark == 2)) {
        record->state = VanishingCharacter::is_hit;
        character_model_play(character_model(record->action, CharacterModel::defeat), PlayMode::once, blend);
    }
    character->message = {};
}

}  // namespace title
