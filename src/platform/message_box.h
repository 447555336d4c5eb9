// Tells the player something that the log alone would hide.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace platform {

/// Shows a message in a window that stays until the player closes it, even when the program ends meanwhile. Any button
/// of a pad does that, too. Does nothing without a screen. Also for signal handlers.
void show_message(const char* title, const char* text);

/// The same, and does something once the player has closed the message. For programs without further threads.
void show_message_before(const char* title, const char* text, const std::function<void()>& next);

/// Ends lines between words before they are wider than a screen.
std::string broken_into_lines(std::string_view text);

/// Whether the program was only started to show such a message, which is done then. For the begin of main.
bool is_started_for_message(int count, char** arguments);

}  // namespace platform
