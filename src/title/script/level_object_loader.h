// Builds all objects of a level from its definition files and removes them again at its end.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds one level object with all its parts and returns it, or 0 when its class makes none.
inline constexpr Original<Ptr<NamedObject>(Ptr<NamedObject> parent, Ptr<ResourceRecord> definition, Ptr<char> name,
                                           Ptr<TypeChild> part, s32 freeze_level)>
    level_object_loader_load{0x00027B30};

/// Loads a definition file and all its parts as level objects, then closes the gaps in the table.
inline constexpr Original<void(Ptr<char> name, Ptr<char> file)> level_object_loader_run{0x00028660};

/// Releases a load run's objects, newest first, and gives the table its old count.
inline constexpr Original<void(Ptr<LevelSlot> group)> level_object_loader_unload{0x00028770};

}  // namespace title
