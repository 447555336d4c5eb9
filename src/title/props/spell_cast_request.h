// The one way by which the rest of the game starts or ends a spell of the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Forgets the looked-up gate property, so that the next request looks it up again.
inline constexpr Original<void()> spell_cast_request_reset{0x000C25C0};

/// Starts the spell that the request names; ends the running one when there is no request or that spell is recovering.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller, const SpellCastRequest* request)>
    spell_cast_request{0x000C25D0};

}  // namespace title
