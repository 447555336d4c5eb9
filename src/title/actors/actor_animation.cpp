// Switches a character to another animation without a jump, and halts animations.
#include "title/actors/actor_animation.h"

#include "title/actors/actor_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"

namespace title {

/// The number of a model's last frame; 0 without an animation.
static f64 last_frame(Ptr<MultiPartModel> model) {
    // A null model and a model without an animation both give 0, which the switch below takes as a
    // length it must not divide by.
    return model && model->pose_animation ? anim_play_last_frame(model->pose_animation) : 0;
}

bool actor_is_animated(Ptr<NamedObject> actor) {
    multi_part_model_wait_for_file(actor->models.last_played);
    return multi_part_model_is_playing(actor->models.last_played);
}

f64 actor_animation_frame(Ptr<NamedObject> actor) {
    multi_part_model_wait_for_file(actor->models.last_played);
    return multi_part_model_get_frame(actor->models.last_played);
}

// Carries over the fraction of the animation that has run, not the frame number: at frame 15 of 30
// the fraction is 0.5, so an animation whose last frame is 60 goes on from frame 30. A null
// animation leaves the present one running.
GUEST_FUNCTION(sub_000A00D0, actor_animation_switch);
void actor_animation_switch(Ptr<ActorRecord> object, Ptr<MultiPartModel> animation, f32 rate, bool loops) {
    if (!animation) {
        return;
    }
    // A reference, so the last call below reads the field as it is after the new animation began;
    // length and progress must be taken before that.
    const Ptr<MultiPartModel>& playing = object->models.last_played;
    const f64 length = last_frame(playing);
    const f64 progress = length != 0 ? multi_part_model_get_frame(playing) / length : 0;
    multi_part_model_play_whole(animation, loops ? PlayMode::loop : PlayMode::once, rate, 0);
    multi_part_model_set_frame(playing, static_cast<f32>(progress * last_frame(animation)));
}

GUEST_FUNCTION(sub_000A01B0, actor_animation_halt);
void actor_animation_halt(Ptr<ActorRecord> character, u8) {
    multi_part_model_stop(character->models.last_played);
}

}  // namespace title
