// A character who glides between the two points of its path, and rests at each.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/characters/bystanders/gliding_character.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/characters/character_action.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Moves a character along a straight line between two points, with one animation for setting off
// and one for arriving. Creation stores the actor's path and loads both models; after that the
// character rests until gliding_character_move_start sets is_moving. The update then goes from
// resting through setting_off, moving and arriving back to resting, where is_moving is false
// again. The record hangs on the actor's controller, and a null controller makes the update and
// the release do nothing.
GUEST_FUNCTION(sub_0009D850, gliding_character_create);
void gliding_character_create(Ptr<ActorRecord> actor) {
    const auto character = heap_allocate(sizeof(GlidingCharacter)).as<GlidingCharacter>();
    actor->controller = character;
    if (!character) {
        return;
    }
    character->action.path = actor->pacing_path;
    action_record_construct(actor, character->action);
    character->state = GlidingCharacter::starting;
    // The first model plays once on setting off, the second once on arriving. The loop between
    // them is the action's own walk model.
    character_model_fill_slot(actor, character->models[0], Text{0x206448, "walk 1"});
    character_model_fill_slot(actor, character->models[1], Text{0x20643C, "walk 2"});
}

GUEST_FUNCTION(sub_0009DB80, gliding_character_destroy);
void gliding_character_destroy(Ptr<ActorRecord> actor) {
    const auto character = actor->controller.as<GlidingCharacter>();
    if (!character) {
        return;
    }
    for (const CharacterModelSlot& slot : character->models) {
        multi_part_model_release(slot.model);
    }
    // Cleared so that later calls find no record.
    actor->controller = nullptr;
    heap_free(character);
}

namespace {

constexpr f32 blend = 0.2f;  // seconds

void move(Ptr<ActorRecord> actor, GlidingCharacter& character) {
    // The limit of 1 keeps the character from passing points[1] and lets the test for the end
    // succeed. At a rate of 0.5 and 60 frames a second, each frame adds about 0.0083, so the way
    // takes 2 seconds.
    character.move_progress = std::min(character.move_progress + character.move_rate * f32{*frame_duration}, 1.0f);
    const Ptr<Vec4> points = character.action.path->points;
    scene_frame_move(actor->frame, interpolate(points[0].xyz(), points[1].xyz(), character.move_progress));
}

/// It rests until a script sends it from one point of its path to the other.
void update(Ptr<ActorRecord> actor) {
    // No state runs until both models are ready. A move requested before that is not lost, since
    // is_moving stays set until the character rests and looks at it.
    const auto character = actor->controller.as<GlidingCharacter>();
    if (!character || !multi_part_model_is_ready(character->models[0].model) ||
        !multi_part_model_is_ready(character->models[1].model)) {
        return;
    }
    // Taken before the switch, so it tells of the animation that was playing when the frame began,
    // not of one that go_on starts.
    const bool has_ended = !actor_is_animated(actor);
    const auto go_on = [&](GlidingCharacter::State next, const CharacterModelSlot& model, PlayMode mode) {
        character->state = next;
        character_model_play(model, mode, blend);
    };
    switch (character->state) {
        case GlidingCharacter::starting:
            character->action.hit_class = HitClass::pacing;
            character_action_begin(actor, character->action);
            return go_on(GlidingCharacter::resting, character_model(character->action, CharacterModel::stand),
                         PlayMode::loop);
        case GlidingCharacter::resting:
            // The request is looked at only here.
            if (character->is_moving) {
                go_on(GlidingCharacter::setting_off, character->models[0], PlayMode::once);
            }
            return;
        case GlidingCharacter::setting_off:
            // The character stays in place until the first animation is over; progress does not
            // grow before the moving state.
            if (has_ended) {
                go_on(GlidingCharacter::moving, character_model(character->action, CharacterModel::walk),
                      PlayMode::loop);
            }
            return;
        case GlidingCharacter::moving:
            move(actor, *character);
            if (character->move_progress >= 1) {
                go_on(GlidingCharacter::arriving, character->models[1], PlayMode::once);
            }
            return;
        case GlidingCharacter::arriving:
            if (has_ended) {
                // Cleared only at the end of the arrival, so a request made during the arrival is
                // dropped with it. A new move needs a call once the character rests.
                character->is_moving = false;
                go_on(GlidingCharacter::resting, character_model(character->action, CharacterModel::stand),
                      PlayMode::loop);
            }
            return;
    }
}
// This is the address that gliding_character_update has in the header.
GUEST_SUBSTITUTE(sub_0009D8C0, update);

}  // namespace

GUEST_FUNCTION(sub_0009DBC0, gliding_character_move_start);
// The actor must already have its record, as only the path is checked. A call during a move begins
// it again at points[0].
void gliding_character_move_start(Ptr<ActorRecord> character, f32 speed) {
    const auto record = character->controller.as<GlidingCharacter>();
    if (!record->action.path) {
        return;
    }
    const Ptr<Vec4> points = record->action.path->points;
    // Dividing the speed by the way turns it into progress per second: a speed of 100 over a way
    // of 200 gives 0.5. A way of 0 is handled apart to avoid dividing by zero.
    const f64 way = distance(points[0].xyz(), points[1].xyz());
    record->is_moving = true;
    record->move_progress = 0;
    // Without a way the move ends in its first frame.
    record->move_rate = way == 0 ? static_cast<f32>(1 / *frame_duration) : static_cast<f32>(speed / way);
}

}  // namespace title
