// Builds a level object's frame, model and parts from a model file.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// File, name and options from which a level object's model is made. More may follow.
struct NamedModelDescriptor {
    Ptr<SceneFrame> frame;  // made when null
    u32 part_count;
    Ptr<Ptr<TypedObject>> parts;    // allocated here
    Ptr<MultiPartModelDef> models;  // null for the level's own model
    b8 drops_collision;             // frees the collision trees of the models
    b8 starts_frozen;
    u8 unknown_18[2];
};
static_assert(offsetof(NamedModelDescriptor, starts_frozen) == 17);

/// Builds a model from a level object file: its frame, multi-part model and one instance per part. Much of what it does
/// for single kinds of objects, only the game's own code knows.
inline constexpr Original<void(Ptr<char> file_name, Ptr<NamedModelDescriptor> descriptor)> named_model_create{
    0x0014A660};

}  // namespace title
