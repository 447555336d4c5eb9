// Lets scripts hang objects and sub-frames on model nodes and show or hide sub-frames.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Moves an object by the matrix of a named node of another object's model.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<NamedObject> carrier, Ptr<char> node), ScriptCommand>
    script_object_place_at_node{0x00048450};

/// Hangs an object's frame on a named node of another object's model and keeps the attachment record.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<NamedObject> carrier, Ptr<char> node), ScriptCommand>
    script_object_attach_to_node{0x000484D0};

/// Hangs a named sub-frame of an object on a named node of the object's own model.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<char> subframe, Ptr<char> node), ScriptCommand>
    script_subframe_attach_to_node{0x000485B0};

/// Shows or hides a named sub-frame of the object, else the first room item of that name.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<char> subframe, bool is_shown), ScriptCommand>
    script_subframe_show{0x00048A30};

}  // namespace title
