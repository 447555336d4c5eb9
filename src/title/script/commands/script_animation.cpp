// A model has two sets of animations at hand: the current one and a queued one, which may still be loading.
#include "title/script/commands/script_animation.h"

#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"

namespace title {

// Starts animations for scripts and tells them when one is over. The swap commands hand a frame
// range to the object's models at once and report nothing back. The named commands look a set up
// first and return false until it can be played, so the same command has to be asked again with
// the same arguments. script_animation_wait goes by last_played, the model that the object notes
// as the one played last.
static void swap_and_play(Ptr<NamedObject> object, PlayMode mode, const FrameRange& frames, f32 blend) {
    multi_part_def_swap_and_play(object->models, mode, frames.first, frames.last, frames.rate, blend);
}

SCRIPT_COMMAND(sub_00048330, script_animation_swap_play_once);
void script_animation_swap_play_once(Ptr<NamedObject> object, const FrameRange& frames, f32 blend) {
    swap_and_play(object, PlayMode::once, frames, blend);
}

SCRIPT_COMMAND(sub_00048360, script_animation_swap_play_loop);
void script_animation_swap_play_loop(Ptr<NamedObject> object, const FrameRange& frames, f32 blend) {
    swap_and_play(object, PlayMode::loop, frames, blend);
}

/// Waits for the set's parts; there is nothing to wait for without the set.
static bool play_when_ready(Ptr<NamedObject> object, Ptr<char> set, PlayMode mode, f32 rate, f32 blend) {
    const Ptr<MultiPartModel> model = multi_part_def_find_model(object->models, set);
    if (!model) {
        return true;
    }
    // A call that finds the model not ready changes nothing and keeps no note of the request.
    if (!multi_part_model_is_ready(model)) {
        return false;
    }
    multi_part_model_play_whole(model, mode, rate, blend);
    return true;
}

SCRIPT_COMMAND(sub_00048390, script_animation_named_play_once);
bool script_animation_named_play_once(Ptr<NamedObject> object, Ptr<char> set, f32 rate, f32 blend) {
    return play_when_ready(object, set, PlayMode::once, rate, blend);
}

SCRIPT_COMMAND(sub_000483F0, script_animation_named_play_loop);
bool script_animation_named_play_loop(Ptr<NamedObject> object, Ptr<char> set, f32 rate, f32 blend) {
    return play_when_ready(object, set, PlayMode::loop, rate, blend);
}

SCRIPT_COMMAND(sub_00048B80, script_animation_wait);
bool script_animation_wait(Ptr<NamedObject> object) {
    const Ptr<MultiPartModel> model = object->models.last_played;
    // An object without a last played model counts as finished, and the null test has to come
    // first so that no missing model is asked whether it plays.
    return !model || !multi_part_model_is_playing(model);
}

}  // namespace title
