// Lets scripts hang objects and sub-frames on model nodes and show or hide sub-frames.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Moves an object by the matrix of a named node of another object's model.
void script_object_place_at_node(Ptr<NamedObject> object, Ptr<NamedObject> carrier, Ptr<char> node_name);

/// Hangs an object's frame on a named node of another object's model and keeps the attachment record.
void script_object_attach_to_node(Ptr<NamedObject> object, Ptr<NamedObject> carrier, Ptr<char> node_name);

/// Hangs a named sub-frame of an object on a named node of the object's own model.
void script_subframe_attach_to_node(Ptr<NamedObject> object, Ptr<char> subframe, Ptr<char> node_name);

/// Shows or hides a named sub-frame of the object, else the first room item of that name.
void script_subframe_show(Ptr<NamedObject> object, Ptr<char> subframe, bool is_shown);

}  // namespace title
