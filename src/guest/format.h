// Formats texts of the title with arguments of the title, as the console's printf does.
#pragma once

#include <string>

#include "guest/convention.h"
#include "guest/pointer.h"

/// The formatted text. Knows all of C's conversions and the console's own (%I64d, %ws, %Z); %n writes nothing.
/// Texts outside guest memory print as "(null)", and no format makes a text longer than 64 KB.
std::string format_text(Ptr<const char> format, Arguments arguments);
