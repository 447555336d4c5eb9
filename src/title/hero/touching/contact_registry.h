// Lets the hero step out of objects and characters that overlap him before they become solid again.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

constexpr u32 touching_object_limit = 20;

/// Makes registered objects solid again once the hero has stepped out of them, and forgets them.
void hero_contact_registry_update(Ptr<ActorRecord>, Ptr<HeroController>);

/// Registers an object that overlaps the hero, or any object when the test is off. He may pass through it until he has
/// left it.
void hero_contact_registry_add(Ptr<ActorRecord> object, bool test_distance = true);

/// Those that the hero may pass through until he has left them; null for a free slot.
inline constexpr Array<Ptr<ActorRecord>, touching_object_limit> touching_objects{held<0x33E0E0>};

}  // namespace title
