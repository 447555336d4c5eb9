// Reads sound files into memory or up to their sample data for streaming, and keeps the small list of texture stages of
// a model part.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates an empty list of four texture-stage slots for a model part and stores the given word in it.
inline constexpr Original<Ptr<StageList>(u32 part_flags)> stage_list_create{0x00185240};

/// Stores a stage state in one of the four slots and raises the count of stages in use to cover it.
inline constexpr Original<void(Ptr<StageList> list, u32 stage, Ptr<void> state)> stage_list_set_stage{0x00185260};

}  // namespace title
