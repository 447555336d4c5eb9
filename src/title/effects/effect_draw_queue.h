// Holds some effects back until the scene is drawn and then draws them together.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Empties the queue of held-back effects without drawing them.
void effect_draw_queue_reset();

/// Holds an effect back for the end of the frame with a copy of its world matrix; a full queue of 50 drops it.
void effect_draw_queue_add(Ptr<EffectObject> effect, const Mat4& matrix);

/// Sets the view from the current camera, draws every held-back effect through its node type and empties the queue.
void effect_draw_queue_draw();

/// Drops an effect that is destroyed before it was drawn.
void effect_draw_queue_remove(Ptr<EffectObject> effect);

inline constexpr Ptr<u32> queued_effect_count{0x351530};    // 0 to 50
inline constexpr Ptr<u32> effect_queue_is_drawn{0x35153C};  // 1 while its effects are drawn

}  // namespace title
