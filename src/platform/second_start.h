// Lets a program that is started again reach the one that runs already.
#pragma once

#include <string>

namespace platform {

/// Calls the function, on a thread of its own, whenever somebody calls tell_first_start with this name.
void await_second_start(const std::string& name, void (*function)());
void tell_first_start(const std::string& name);

}  // namespace platform
