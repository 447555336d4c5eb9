// Builds a level object's frame, model and parts from a model file.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds a model object from a file: its frame, multi-part model and one instance per part.
inline constexpr Original<void(Ptr<char> file_name, Ptr<NamedModelDescriptor> descriptor)> named_model_create{
    0x0014A660};

}  // namespace title
