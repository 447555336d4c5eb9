// Stands wherever the title needs an empty entry or handler.
#pragma once

#include "guest/guest.h"

namespace title {

void empty_handler();

}  // namespace title
