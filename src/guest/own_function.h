// Lets the title's memory point to functions that the game does not have.
#pragma once

#include "guest/guest.h"

/// Stands where a function of the game has its GUEST_FUNCTION.
#define GUEST_OWN_FUNCTION(function)                       \
    [[maybe_unused]] static const u32 function##_address = \
        guest::add_function(#function, GUEST_HOST_FUNCTION(function, Cdecl), reinterpret_cast<const void*>(&function))
