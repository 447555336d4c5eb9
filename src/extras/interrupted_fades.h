// Lets a character go on from where it is when a movement that still shows is called back.
#pragma once

#include "title/models/animation/anim_play_record.h"

namespace extras {

/// Starts a model's animation as the game does, but lets each of its movements keep the share that it has. Beginning at
/// nothing, it would leave the body for a moment to whatever played before all that still fade.
void play_without_leap(Ptr<title::MultiPartModel> model, title::PlayMode mode, u32 first_frame, u32 last_frame,
                       f32 rate, f32 fade);

}  // namespace extras
