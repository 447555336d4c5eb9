// Builds all objects of a level from its definition files and removes them again at its end.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// The frame on which all that lies in no room hangs; null without a level.
Ptr<SceneFrame> level_root_frame();

/// Released objects are no longer in the list, though their memory can still be read.
bool named_object_exists(Ptr<NamedObject> object);

/// Builds one level object with all its parts and returns it, or null when its class makes none.
Ptr<NamedObject> level_object_loader_load(Ptr<NamedObject> parent, Ptr<ResourceRecord> definition, Ptr<char> name,
                                          Ptr<TypeChild> part, s32 freeze_level);

/// Loads a definition file and all its parts as level objects, then closes the gaps in the table.
void level_object_loader_run(Ptr<char> name, Ptr<char> file);

/// Releases the objects of a run, newest first, and gives the table its old count.
void level_object_loader_unload(Ptr<LevelSlot> slot);

/// First object of the level; holds the list of all others that lie in no room.
inline constexpr Ptr<Ptr<NamedObject>> root_object{held<0x329E98>};

/// Owners before their parts; null where one was released.
inline constexpr Array<Ptr<NamedObject>, 4000> named_objects{held<0x329F20>};

inline constexpr Ptr<b8> loads_frozen{0x32DE20};  // the object being made starts frozen
inline constexpr Ptr<u32> named_object_count{0x32DE24};

inline constexpr Text class_property{0x1FBE3C, "class"};     // its number chooses the creator
inline constexpr Text position_property{0x1FBE84, "place"};  // three floats
inline constexpr Text freeze_property{0x1FC1EC, "freeze"};   // 3 or absent: the object freezes with its room
inline constexpr Text shown_property{0x1FC208, "shown"};
inline constexpr Text definition_folder{0x1FC218, "types\\"};

}  // namespace title
