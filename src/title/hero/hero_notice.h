// Shows the spoken line and text for what the hero picks up, and clears them when they are over.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Remembers the notice just shown and restarts its timer.
inline constexpr Original<void(Ptr<HeroController> controller)> hero_notice_arm{0x00091660};

/// Clears the on-screen text once the remembered notice is over and the minimum time has passed.
inline constexpr Original<void(Ptr<HeroController> controller)> hero_notice_update{0x00091690};

/// Shows the spoken line and text that belong to the object's name and arms the notice; nothing for other names.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<NamedObject> object)> hero_notice_show_pickup{0x00091720};

}  // namespace title
