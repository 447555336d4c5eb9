// Freezes the hero while a script, camera shot or level object needs him still, and gives him back as he was.
#pragma once

#include "guest/guest.h"
#include "title/hero/controller.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Holds the hero for a script or camera shot: ends his spell, saves his controller and animation and puts him into
/// HeroState::held. While he casts it only notes the wish.
void hero_hold_start();

/// Gives the held hero his saved controller and animation back.
void hero_hold_end();

inline constexpr Ptr<HeroController> kept_controller{held<0x338B50>};  // of a hero whom a script holds
inline constexpr Ptr<Ptr<MultiPartModel>> kept_model{held<0x33E074>};  // null: nothing to restart
inline constexpr Ptr<b8> hold_is_requested{0x33E0C8};  // the hero is held as soon as his state allows it

}  // namespace title
