// Loads and releases the models of characters and objects that are made of several files.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Adds a part file of the given kind to a model definition and returns its new entry.
inline constexpr Original<Ptr<MultiPartEntry>(Ptr<MultiPartModelDef> def, Ptr<char> path, Ptr<char> node_name, u32 kind,
                                              u32 mode)>
    multi_part_def_add_entry{0x001425B0};

/// Creates the part instance of one slot as its entry's kind asks.
inline constexpr Original<void(Ptr<MultiPartModel> model, Ptr<MultiPartSlot> slot, u32 mode)>
    multi_part_model_create_part{0x001427F0};

/// Makes a named model with a slot for every part file that exists and loads the parts.
inline constexpr Original<Ptr<MultiPartModel>(Ptr<MultiPartModelDef> def, Ptr<char> name, u32 mode)>
    multi_part_model_create{0x001429D0};

/// Makes a named model for an object, with the load mode taken from the object and the game state.
inline constexpr Original<Ptr<MultiPartModel>(Ptr<NamedObject> object, Ptr<char> name)>
    multi_part_model_create_for_object{0x00142C90};

/// Destroys a model's parts, takes it out of its definition and frees it.
inline constexpr Original<void(Ptr<MultiPartModel> model)> multi_part_model_release{0x00142CD0};

/// Makes the definition's current and second model.
inline constexpr Original<void(Ptr<MultiPartModelDef> def, u32 mode)> multi_part_def_create_models{0x00142D20};

/// Releases every model, part type and entry of a definition.
inline constexpr Original<void(Ptr<MultiPartModelDef> def)> multi_part_def_release{0x00142D50};

}  // namespace title
