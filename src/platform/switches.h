// Switches of the environment and of debug.env, for developers: RECOMP_USB=0 turns one off, any other value on.
#pragma once

#include <cstdlib>

namespace platform {

inline bool is_switched_on(const char* variable) {
    const char* const value = std::getenv(variable);
    return value && *value && *value != '0';
}

}  // namespace platform
