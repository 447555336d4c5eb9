// The names of keys and mouse buttons, as the settings file and the menus write them.
#pragma once

#include "guest/types.h"

namespace app {

/// The name of a key code. The text lasts until the thread's next call.
const char* name_of_key(u32 code);

/// The code of a key's name, in any case; 0 for no name, -1 for an unknown one.
s32 key_of_name(const char* name);

}  // namespace app
