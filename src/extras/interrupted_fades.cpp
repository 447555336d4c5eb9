// Movements lie in layers, the newest on top, and each fades in over the older ones. The game starts one that is called
// back at nothing, on top, though it still shows below others.
#include "extras/interrupted_fades.h"

#include <algorithm>
#include <vector>

#include "title/models/animation/pose_object.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/system/frame_clock.h"

namespace extras {

using namespace title;

namespace {

/// A movement before it starts anew.
struct Layer {
    Ptr<AnimPlayRecord> clip;
    f64 share;  // of what is seen
    Ptr<ListNode> below;
};

/// How far a clip has come in fading in over the older ones, 0 to 1.
f64 faded_in(const AnimPlayRecord& clip) {
    const f64 passed = f64{*frame_clock_seconds} - clip.start_time;
    return passed < clip.fade_time ? std::max(passed, 0.0) / clip.fade_time : 1;
}

void set_faded_in(AnimPlayRecord& clip, f64 part) {
    clip.start_time = static_cast<f32>(*frame_clock_seconds - std::clamp(part, 0.0, 1.0) * clip.fade_time);
}

/// Calls a function with each clip between two places of a list, except `arm`: it moves the arm of who casts, over all
/// layers, and hides none of them.
template <class Function>
void for_each_layer(Ptr<ListNode> first, Ptr<ListNode> end, Ptr<PoseAnimation> arm, Function function) {
    for (Ptr<ListNode> node = first; node != end; node = node->next) {
        if (node->owner != arm) {
            function(*node->owner.as<AnimPlayRecord>());
        }
    }
}

Layer find_layer(Ptr<AnimPlayRecord> clip, Ptr<PoseAnimation> arm) {
    f64 rest = 1;  // what the clips above it leave
    for_each_layer(clip->object->head.next, Ptr<ListNode>::of(clip->link), arm,
                   [&](const AnimPlayRecord& above) { rest *= 1 - faded_in(above); });
    return {clip, rest * faded_in(*clip), clip->link.next};
}

/// Gives the clip, which is on top now, and those that were above it the shares that they had.
void keep_shares(const Layer& layer, Ptr<PoseAnimation> arm) {
    AnimPlayRecord& clip = *layer.clip;
    if (layer.share == 0 || !(clip.fade_time > 0)) {
        return;
    }
    set_faded_in(clip, layer.share);
    f64 left_before = 1, left = 1 - layer.share;
    for_each_layer(clip.link.next, layer.below, arm, [&](AnimPlayRecord& other) {
        const f64 taken = left_before * faded_in(other);
        set_faded_in(other, left > 0 ? taken / left : 1);
        left_before -= taken;
        left -= taken;
    });
}

}  // namespace

void play_without_leap(Ptr<MultiPartModel> model, PlayMode mode, u32 first_frame, u32 last_frame, f32 rate, f32 fade) {
    if (!model->owner) {
        return;  // there is no such model
    }
    const Ptr<PoseObject> pose = model->owner->pose;
    const Ptr<PoseAnimation> arm = pose ? pose->top_animation : nullptr;
    std::vector<Layer> layers;
    for (const MultiPartSlot& slot : items(model->parts, model->part_count)) {
        if (slot.part) {
            layers.push_back(find_layer(slot.part, arm));
        }
    }
    multi_part_model_play_unhooked(model, mode, first_frame, last_frame, rate, fade);
    if (!model_is_loading(model)) {  // or it waits for its file, from the time at which it began
        for (const Layer& layer : layers) {
            keep_shares(layer, arm);
        }
    }
}

}  // namespace extras
