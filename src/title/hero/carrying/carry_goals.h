// Finds where the hero can put the object that he carries.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the first empty socket in front of the hero and prepares its placement matrices, or 0.
inline constexpr Original<Ptr<NamedObject>(Ptr<ActorRecord> hero, Ptr<HeroController> controller)>
    hero_carry_goals_find_socket{0x0008D420};

/// Finds the first point in reach where the object can be set down, prepares the hero's end matrix and offers the
/// action.
bool hero_carry_goals_find_set_down(Ptr<ActorRecord> hero, Ptr<HeroController> controller, Ptr<ActorRecord> object,
                                    Vec3& goal);

}  // namespace title
