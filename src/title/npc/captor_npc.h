// A character who patrols and catches the hero until his counter has run out.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives back the models, walker and counter pictures of a captor, restores the texture it had exchanged and frees its
/// record.
inline constexpr Original<void(Ptr<ActorRecord> character)> captor_npc_release{0x00072340};

/// First step of the captor's frame; not explained yet.
inline constexpr Original<void(Ptr<ActorRecord> character)> captor_npc_prepare_frame{0x000724F0};

/// Builds the class record of the captor (class 1) with its walker, counter and models and may show the timed icon.
inline constexpr Original<void(Ptr<ActorRecord> character)> captor_npc_create{0x00072660};

/// Lets the captor patrol and catch the hero, and runs the staged release once its counter has run out.
inline constexpr Original<void(Ptr<ActorRecord> character)> captor_npc_update{0x000729E0};

}  // namespace title
