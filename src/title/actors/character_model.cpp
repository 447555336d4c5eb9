// Plays the models of characters.
#include "title/actors/character_model.h"

#include "title/actors/action_record.h"
#include "title/actors/character_model_pool.h"
#include "title/models/multi_part_model_control.h"

namespace title {

const CharacterModelSlot& character_model(const ActionRecord& action, CharacterModel which) {
    static constexpr CharacterModelSlot none{};
    return action.models ? action.models->slots[which] : none;
}

void character_model_play(const CharacterModelSlot& slot, PlayMode mode, f32 blend) {
    character_model_play(slot, mode, blend, slot.rate);
}

void character_model_play(const CharacterModelSlot& slot, PlayMode mode, f32 blend, f32 rate) {
    constexpr u32 last_frame = 0xFFFF;
    if (slot.model) {
        multi_part_model_play(slot.model, mode, 0, last_frame, rate, blend);
    }
}

}  // namespace title
