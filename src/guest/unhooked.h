// The game's own body of a function that the program changes, where only the game's image has one:
//
//   void pause_menu_update();  // the changed one, bound with GUEST_FUNCTION
//   inline constexpr Unhooked<void()> pause_menu_update_unhooked{0x000307F0};
//
// An image without code there runs its GUEST_SUBSTITUTE.
#pragma once

#include "guest/function.h"

namespace guest {

/// Enters the original code at an address, or its substitute, although a C++ function is bound there.
void enter_unhooked(u32 address);

/// The address whose binding this thread passes over at the moment; 0: none.
extern constinit thread_local u32 unhooked_address;

/// Runs original code at an address where a C++ function is bound until it returns.
void run_unhooked(u32 address);

}  // namespace guest

template <class Signature, class Convention = Cdecl>
class Unhooked;

template <class Result, class... Parameters, class Convention>
class Unhooked<Result(Parameters...), Convention> {
  public:
    u32 address;

    constexpr explicit Unhooked(u32 guest_address) : address(guest_address) {}

    Result operator()(Parameters... arguments) const {
        return guest::call<Convention, Result, Parameters...>(guest::enter_unhooked, address, arguments...);
    }
};
