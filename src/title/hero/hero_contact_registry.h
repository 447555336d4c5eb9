// Lets the hero step out of objects and characters that overlap him before they become solid again.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// 20 entries; that the hero may pass through until he has left them; null for a free slot.
inline constexpr Ptr<Ptr<ActorRecord>> touching_objects{0x33E0E0};

/// Makes registered objects solid again (byte shown = 2) once the hero has stepped out of them, and forgets them.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_contact_registry_update{
    0x00090900};

/// Registers an object that overlaps the hero, or any object when the test is off, and sets its byte shown to 4 until
/// he has left it.
inline constexpr Original<void(Ptr<ActorRecord> object, bool test_distance)> hero_contact_registry_add{0x00090A60};

}  // namespace title
