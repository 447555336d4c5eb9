// Loads a character's models and tells when all are there.
#pragma once

#include "guest/guest.h"
#include "title/models/animation/anim_play_record.h"
#include "title/records.h"

namespace title {

namespace CharacterModels {
/// The models of a character, one for each thing that it does.
enum CharacterModel : u32 {
    stand = 0,
    notice = 1,
    look = 2,
    strike = 3,
    hit = 4,
    recover = 5,
    defeat = 6,
    launch = 7,
    walk = 8,
    turn_1 = 9,
    turn_2 = 10,
    run = 11,
    lunge = 12,
    lunge_2 = 13,
    idle_1 = 14,
    idle_2 = 15,
    idle_3 = 16,
    stun = 17,
    catch_hero = 18,
    extra_1 = 19,
    extra_2 = 20,
};
}  // namespace CharacterModels
using CharacterModels::CharacterModel;

/// Model of a character and its rate.
struct CharacterModelSlot {
    Ptr<MultiPartModel> model;  // null without a file
    u16 rate;                   // frames a second: a property or 30; 1 without a file
    u8 unknown_6[2];
};
static_assert(sizeof(CharacterModelSlot) == 8);

/// One of the character's models, with its rate; an empty one when the character has no models.
const CharacterModelSlot& character_model(const ActionRecord& action, CharacterModel which);

/// Plays a model from its first to its last frame, at its own rate unless another one is given.
void character_model_play(const CharacterModelSlot& slot, PlayMode mode, f32 blend);
void character_model_play(const CharacterModelSlot& slot, PlayMode mode, f32 blend, f32 rate);

/// How long a model plays, in seconds; 1 when nothing tells.
f32 character_model_duration(const CharacterModelSlot& slot);

/// The folder with the files of a character's models.
GuestText character_model_folder(Ptr<ActorRecord> character);

/// Loads the model with that suffix from the character's model folder into a slot, with its rate. Without such a file
/// the slot stays empty.
void character_model_fill_slot(Ptr<ActorRecord> character, CharacterModelSlot& slot, Ptr<char> suffix);

/// Tells whether all models of the character's set are loaded; its action waits until they are.
bool character_model_all_loaded(Ptr<ActorRecord> character, ActionRecord& action);

/// Loads one of the character's idle animations at random when the hero is near, and releases the one before.
void character_model_attach_variant(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Releases the character's idle model, if it has one.
void character_model_release_body(Ptr<ActorRecord> character, ActionRecord& action);

/// Behind a suffix: property with the model's frames a second.
inline constexpr Text rate_suffix{0x207018, "fps"};

}  // namespace title
