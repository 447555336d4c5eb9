// Plays, pauses, unloads and reloads the animations and parts of multi-part models.
#pragma once

#include "guest/guest.h"
#include "title/models/anim_play_record.h"
#include "title/records.h"

namespace title {

/// Starts the animation on every part and records it.
inline constexpr Original<void(Ptr<MultiPartModel> model, PlayMode mode, u32 first_frame, u32 last_frame, f32 rate,
                               f32 blend)>
    multi_part_model_play{0x00142DB0};

/// Stops every part's animation at its present frame.
inline constexpr Original<void(Ptr<MultiPartModel> model)> multi_part_model_stop{0x00142E60};

/// Pauses or resumes the animation of every part.
inline constexpr Original<void(Ptr<MultiPartModel> model, bool pause)> multi_part_model_pause{0x00142EA0};

/// Returns the present animation frame of the model's first part, or 0.0.
inline constexpr Original<f64(Ptr<MultiPartModel> model)> multi_part_model_get_frame{0x00142EE0};

/// Moves the animation of every part to a frame.
inline constexpr Original<void(Ptr<MultiPartModel> model, f32 frame)> multi_part_model_set_frame{0x00142F10};

/// Tells whether the animation of the model's first part still runs; false without a part.
inline constexpr Original<bool(Ptr<MultiPartModel> model)> multi_part_model_is_playing{0x00142F50};

/// Changes the playback rate of every part and keeps the present frame.
inline constexpr Original<void(Ptr<MultiPartModel> model, f32 rate)> multi_part_model_set_rate{0x00142F80};

/// Destroys a model's parts but keeps its slots, and notes where its animation was.
inline constexpr Original<void(Ptr<MultiPartModel> model)> multi_part_model_unload{0x00142FC0};

/// Creates a model's parts again and takes its animation up where it was.
inline constexpr Original<void(Ptr<MultiPartModel> model, bool deferred)> multi_part_model_reload{0x00143080};

/// Tells whether the model has a part and the data of all its parts is loaded.
inline constexpr Original<bool(Ptr<MultiPartModel> model)> multi_part_model_is_ready{0x001431C0};

/// Returns the definition's first model of that name, or 0.
inline constexpr Original<Ptr<MultiPartModel>(Ptr<MultiPartModelDef> def, Ptr<char> name)> multi_part_def_find_model{
    0x00143250};

/// Returns the first model of that name whose flag word is set (loaded by a script), or 0.
inline constexpr Original<Ptr<MultiPartModel>(Ptr<MultiPartModelDef> def, Ptr<char> name)>
    multi_part_def_find_script_model{0x00143290};

/// Shows or hides the parts of kind 2 of a definition's models.
inline constexpr Original<void(Ptr<MultiPartModelDef> def, bool on)> multi_part_def_show_typed_parts{0x001432D0};

/// Exchanges the definition's two models and plays an animation on the new current one.
inline constexpr Original<void(Ptr<MultiPartModelDef> def, PlayMode mode, u32 first_frame, u32 last_frame, f32 rate,
                               f32 blend)>
    multi_part_def_swap_and_play{0x00143320};

/// Stops the animation of the definition's current model.
inline constexpr Original<void(Ptr<MultiPartModelDef> def)> multi_part_def_stop{0x00143340};

/// Pauses or resumes the animation of the definition's current model.
inline constexpr Original<void(Ptr<MultiPartModelDef> def, bool pause)> multi_part_def_pause{0x00143360};

/// Returns the present animation frame of the definition's current model.
inline constexpr Original<f64(Ptr<MultiPartModelDef> def)> multi_part_def_get_frame{0x00143380};

/// Moves the animation of the definition's current model to a frame.
inline constexpr Original<void(Ptr<MultiPartModelDef> def, f32 frame)> multi_part_def_set_frame{0x001433D0};

/// Tells whether the current model's animation still runs; false without a model or part.
inline constexpr Original<bool(Ptr<MultiPartModelDef> def)> multi_part_def_is_playing{0x001433F0};

/// Unloads the parts of all models of a definition and its main model data.
inline constexpr Original<void(Ptr<MultiPartModelDef> def)> multi_part_def_unload{0x00143430};

/// Loads a definition's main model data and the parts of all its models again.
inline constexpr Original<void(Ptr<MultiPartModelDef> def, bool deferred)> multi_part_def_reload{0x00143470};

}  // namespace title
