// Fires one of four prepared spell effects from its caster towards a target.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Level set-up: takes a use of the effect-spawn service and marks the four slots as empty and ready.
void launched_spell_reset();

/// Launches the first prepared effect that is ready from its caster; does nothing when none is.
void launched_spell_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, bool use_strength,
                           AnyCallback hit_routine, u32 hit_argument, f32 speed);

}  // namespace title
