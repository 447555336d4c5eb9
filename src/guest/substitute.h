// C++ bodies for functions of the game whose inside nobody knows.
//
// The game runs its own code for them. Other images, such as the sample's, have none there and get these:
//
//   GUEST_SUBSTITUTE(sub_0017DDF0, move_particles)
//
// The header of the function goes on to declare it as Original: its address leads to whichever there is.
#pragma once

#include "guest/function.h"

/// Offers a C++ function, declared before, for the guest address in `entry`'s name.
#define GUEST_SUBSTITUTE(entry, function)                                                \
    [[gnu::section("guest_substitutes"), gnu::used]] static const guest::Binding entry { \
        guest::address_in_name(#entry), #function, GUEST_HOST_FUNCTION(function, Cdecl), \
            reinterpret_cast<const void*>(&function)                                     \
    }

namespace guest {

/// All of them, also those whose place the image's own code takes.
std::span<const Binding> substitutes();

}  // namespace guest
