// Runs a character of two models that makes timed moves along its path.
#include "title/characters/two_model_character.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/models/multi_part_model.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Creates, destroys and sets moving a character whose action record and two model slots lie inside
// one block held by the actor's controller. A failed allocation leaves the controller null, which
// destruction accepts; starting a move needs a character that was created.
GUEST_FUNCTION(sub_0009D850, two_model_character_create)
void two_model_character_create(Ptr<ActorRecord> actor) {
    const auto character = heap_allocate(sizeof(TwoModelCharacter), 1, true).as<TwoModelCharacter>();
    actor->controller = character;
    if (!character) {
        return;
    }
    character->action.path = actor->pacing_path;
    action_record_construct(actor, Ptr<ActionRecord>::of(character->action));
    character->state = 0;
    character_model_fill_slot(actor, Ptr<CharacterModelSlot>::of(character->models[0]), first_character_model);
    character_model_fill_slot(actor, Ptr<CharacterModelSlot>::of(character->models[1]), second_character_model);
}

GUEST_FUNCTION(sub_0009DB80, two_model_character_destroy)
void two_model_character_destroy(Ptr<ActorRecord> actor) {
    const auto character = actor->controller.as<TwoModelCharacter>();
    if (!character) {
        return;
    }
    for (const CharacterModelSlot& slot : character->models) {
        // A slot may be empty. The slots lie inside the block, so their models are released before
        // it is freed.
        if (slot.model) {
            multi_part_model_release(slot.model);
        }
    }
    actor->controller = nullptr;
    heap_free(character);
}

GUEST_FUNCTION(sub_0009DBC0, two_model_character_move_start)
void two_model_character_move_start(Ptr<ActorRecord> character, f32 speed) {
    const auto record = character->controller.as<TwoModelCharacter>();
    const Ptr<Vec4> points = record->action.path->points;
    // The first two points of the path set the length of the move. A speed of 200 over a way of
    // 400 gives a rate of 0.5. For a way of 0 and frames of 0.04 the rate is 25, and 25 * 0.04
    // makes one whole move.
    const f64 way = distance(points[0].xyz(), points[1].xyz());
    record->is_moving = true;
    record->move_progress = 0;
    // Without a way the move ends in its first frame.
    record->move_rate = way == 0 ? static_cast<f32>(1 / *frame_duration) : static_cast<f32>(speed / way);
}

}  // namespace title
