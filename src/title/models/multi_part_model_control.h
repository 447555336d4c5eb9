// Plays, pauses, unloads and reloads the animations and parts of multi-part models.
#pragma once

#include "guest/guest.h"
#include "title/models/animation/anim_play_record.h"
#include "title/records.h"

namespace title {

constexpr u32 last_animation_frame = 0xFFFF;

/// Starts the animation on every part. It fades in over what the parts showed, except when the same model starts anew
/// with a longer fade than before.
void multi_part_model_play(Ptr<MultiPartModel> model, PlayMode mode, u32 first_frame, u32 last_frame, f32 rate,
                           f32 fade);
void multi_part_model_play_unhooked(Ptr<MultiPartModel> model, PlayMode mode, u32 first_frame, u32 last_frame, f32 rate,
                                    f32 fade);

/// The same from the first frame to the last.
inline void multi_part_model_play_whole(Ptr<MultiPartModel> model, PlayMode mode, f32 rate, f32 fade) {
    multi_part_model_play(model, mode, 0, last_animation_frame, rate, fade);
}

void multi_part_model_stop(Ptr<MultiPartModel> model);
void multi_part_model_pause(Ptr<MultiPartModel> model, bool pause = true);
void multi_part_model_set_frame(Ptr<MultiPartModel> model, f32 frame);
void multi_part_model_set_rate(Ptr<MultiPartModel> model, f32 rate);

/// How the model plays, `stopped` once its animation has ended; and on which frame it stands. Both ask its first part.
PlayMode multi_part_model_is_playing(Ptr<MultiPartModel> model);
f64 multi_part_model_get_frame(Ptr<MultiPartModel> model);

/// Holds the animation where it is while its file is still being read. Whoever waits for its end calls this in each
/// frame: on a slow disk it would be over before anybody sees it.
void multi_part_model_wait_for_file(Ptr<MultiPartModel> model);

/// Tells whether the model has a part, and the files of all its parts are loaded.
bool multi_part_model_is_ready(Ptr<MultiPartModel> model);

/// Whether the loader still works on a model. One whose files are missing never gets ready.
bool model_is_loading(Ptr<MultiPartModel> model);

/// Destroys a model's parts but keeps its slots, and creates them again. The model that played last goes on where it
/// was.
void multi_part_model_unload(Ptr<MultiPartModel> model);
void multi_part_model_reload(Ptr<MultiPartModel> model, bool queued);

/// Find a model by name, among all or among those that scripts have loaded; null when there is none.
Ptr<MultiPartModel> multi_part_def_find_model(MultiPartModelDef& def, Ptr<char> name);
Ptr<MultiPartModel> multi_part_def_find_script_model(MultiPartModelDef& def, Ptr<char> name);

/// Tells whether a definition still has a model, which may have been released meanwhile.
bool multi_part_def_has_model(MultiPartModelDef& def, Ptr<MultiPartModel> model);

/// Keeps the frames that follow transform tracks visible, whatever the tracks say.
void multi_part_def_keep_visible(MultiPartModelDef& def, bool keep);

/// Exchanges the current and the queued model and plays the new current one. Does nothing without a current model.
void multi_part_def_swap_and_play(MultiPartModelDef& def, PlayMode mode, u32 first_frame, u32 last_frame, f32 rate,
                                  f32 fade);

inline void multi_part_def_swap_and_play_whole(MultiPartModelDef& def, PlayMode mode, f32 rate, f32 fade) {
    multi_part_def_swap_and_play(def, mode, 0, last_animation_frame, rate, fade);
}

// These act on the definition's current model, if there is one.

void multi_part_def_stop(MultiPartModelDef& def);
void multi_part_def_pause(MultiPartModelDef& def, bool pause);
void multi_part_def_set_frame(MultiPartModelDef& def, f32 frame);
PlayMode multi_part_def_is_playing(MultiPartModelDef& def);
f64 multi_part_def_get_frame(MultiPartModelDef& def);

/// Unload and reload all models of a definition with their skeleton.
void multi_part_def_unload(MultiPartModelDef& def);
void multi_part_def_reload(MultiPartModelDef& def, bool queued);

}  // namespace title
