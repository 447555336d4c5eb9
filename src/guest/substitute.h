// C++ bodies for functions of the game whose inside nobody knows.
//
// The game runs its own code for them. Other images, such as the sample's, have none there and get these:
//
//   GUEST_SUBSTITUTE(sub_0017DDF0, move_particles)
//
// The header of the function goes on to declare it as Original: its address leads to whichever there is.
#pragma once

#include <optional>

#include "guest/function.h"

/// Offers a C++ function, declared before, for the guest address in `entry`'s name.
#define GUEST_SUBSTITUTE(entry, function)                                                         \
    static void entry() {                                                                         \
        guest::enter<&function, Cdecl>();                                                         \
    }                                                                                             \
    static guest::Substitute entry##_substitute{guest::address_in_name(#entry), #function, entry, \
                                                reinterpret_cast<const void*>(&function)};

namespace guest {

class Substitute {
  public:
    Substitute(u32 address, const char* name, HostFunction entry, const void* function);
    Substitute(const Substitute&) = delete;
    Substitute& operator=(const Substitute&) = delete;

    /// Takes the function's place, or leaves it to the image's own code.
    void choose();

  private:
    u32 address_;
    const char* name_;
    HostFunction entry_;
    const void* function_;
    std::optional<Binding> binding_;
};

/// Run when an image has been loaded.
void choose_substitutes();

}  // namespace guest
