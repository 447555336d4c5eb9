// Makes the models of level objects.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes a model for an object, whose parts stay away while the object is frozen.
Ptr<MultiPartModel> multi_part_model_create_for_object(Ptr<NamedObject> object, Ptr<char> name);

}  // namespace title
