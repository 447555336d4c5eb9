// Starts the animations of a character who stands.
#include "title/actors/standing_animation.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"

namespace title {

/// A random one of the character's idle models, or its standing one. The third one counts only behind a second one.
static const CharacterModelSlot& choose(const ActionRecord& action, bool with_variants) {
    const auto has = [&](CharacterModel which) { return static_cast<bool>(character_model(action, which).model); };
    if (with_variants && has(CharacterModel::idle_1)) {
        const u32 count = !has(CharacterModel::idle_2) ? 1 : !has(CharacterModel::idle_3) ? 2 : 3;
        return character_model(action, CharacterModel(CharacterModel::idle_1 + random_u32() % count));
    }
    const CharacterModelSlot& near = action.idle_model;
    return near.model && multi_part_model_is_ready(near.model) ? near : character_model(action, CharacterModel::stand);
}

GUEST_FUNCTION(sub_000AB230, standing_animation_start);
bool standing_animation_start(Ptr<ActorRecord>, Ptr<ActionRecord> action, u8 flags) {
    const CharacterModelSlot& slot = choose(*action, flags & StandingAnimationFlag::with_variants);
    character_model_play(slot, flags & StandingAnimationFlag::in_loop ? PlayMode::loop : PlayMode::once, 0);
    return true;
}

}  // namespace title
