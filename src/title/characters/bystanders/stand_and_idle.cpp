// A character that does nothing but stand about.
#include "title/characters/bystanders/stand_and_idle.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/standing_animation.h"
#include "title/characters/action_steps.h"
#include "title/characters/hit_reaction.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/scene/typed_object.h"
#include "title/system/game_state.h"

namespace title {

namespace {

/// Begins a pause, somewhere in the standing animation, so that a crowd does not move as one.
void start_standing(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr u16 unknown_length = 0xFFFF;
    action_begin_pause(*action);
    character_model_play(character_model(*action, CharacterModel::stand), PlayMode::loop, 0);
    character_model_release_body(character, *action);
    action->state = ActionState::standing;

    // Asked for after the play call, so that it is the model just started.
    const Ptr<MultiPartModel> model = character->models.last_played;
    const Ptr<PoseAnimation> animation = model ? model->pose_animation : nullptr;
    const u16 last = animation ? anim_play_last_frame(animation) : 0;
    const f64 place = random_f32();
    if (model) {
        // A last frame of 61 and a random 0.5 give frame 30. Without an animation, or with a
        // length not known, the model starts at frame 0.
        multi_part_model_set_frame(model, last && last != unknown_length ? static_cast<f32>((last - 1) * place) : 0);
    }
}

void stand(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr f64 loading_time = 2;  // seconds before the end of the pause
    const Ptr<MultiPartModel> model = character->models.last_played;
    // While another model is on show the character neither prepares nor starts an idle animation.
    if (model && model != character_model(*action, CharacterModel::stand).model) {
        return;
    }
    const bool is_over = action_pause_is_over(*action);
    // The next idle model is attached in the last two seconds of the pause, so that it has time to
    // load, and only if none is there yet.
    if (action->pause_time > action->pause_end - loading_time && !action->idle_model.model) {
        character_model_attach_variant(character, action);
    }
    // If no animation can be started the state stays as it is, and the next frame tries again.
    if (is_over && standing_animation_start(character, action, 0)) {
        action->state = ActionState::stand_idling;
    }
}

/// Whether the character shows something else than its idle animations, as scripted shots want it to.
bool is_staged(const ActionRecord& action, Ptr<MultiPartModel> model) {
    const auto is_model = [&](CharacterModel idle) { return character_model(action, idle).model == model; };
    // Counts only during a timed shot. Such a model keeps the character in stand_idling even when
    // it has stopped playing, so the shot's last pose is not replaced by the standing animation.
    return *camera_mode == CameraMode::timed_shot && model != action.idle_model.model &&
           !is_model(CharacterModel::idle_1) && !is_model(CharacterModel::idle_2) && !is_model(CharacterModel::idle_3);
}

bool still_idles(Ptr<ActorRecord> character, const ActionRecord& action) {
    const Ptr<MultiPartModel> model = character->models.last_played;
    return model && (multi_part_model_is_playing(model) || is_staged(action, model));
}

// The tests follow one another without else, so one frame can lead from the end of an idle
// animation through stand_start to standing and its first step.
void act(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    if (action->state == ActionState::stand_idling && !still_idles(character, *action)) {
        action->state = ActionState::stand_start;
    }
    const Ptr<MultiPartModel> model = character->models.last_played;
    // A model loaded by a script holds the character in stand_start until another one, or none, is
    // the last played.
    if (action->state == ActionState::stand_start && !(model && model->is_script_loaded)) {
        start_standing(character, action);
    }
    // During a timed shot the pause is not looked at, so no idle animation begins in it.
    if (action->state == ActionState::standing && *camera_mode != CameraMode::timed_shot) {
        stand(character, action);
    }
}

}  // namespace

GUEST_FUNCTION(sub_000AB870, stand_and_idle_update);
void stand_and_idle_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    act(character, action);
    // Handled after act, so that the standing step of this frame does not overwrite what the hit
    // brings about.
    if (character->message.is_pending) {
        hit_reaction_handle(character, action);
    }
}

}  // namespace title
