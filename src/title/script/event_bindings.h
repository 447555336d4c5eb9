// Ties events on an object to the scripts they start and takes the events that game code posts.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Turns the event items of the level's objects into event bindings.
inline constexpr Original<void(Ptr<LevelSlot> group)> event_bindings_build{0x00054130};

/// Frees the group's binding list and event queue.
inline constexpr Original<void(Ptr<LevelSlot> group)> event_bindings_release{0x00054530};

/// Posts an event to one binding unless it is inactive or its target hidden.
inline constexpr Original<void(Ptr<EventBinding> binding, u32 value)> event_binding_post{0x00054570};

/// Posts an event of a type to every active binding that watches the object.
inline constexpr Original<void(u32 type, Ptr<NamedObject> object, u32 value)> event_post{0x000545D0};

}  // namespace title
