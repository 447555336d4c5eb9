// Plays one spoken line at a time: starts it when loaded, fades, pauses and ends it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Asks for the current line to fade out.
inline constexpr Original<void()> speech_fade_out{0x0004F5F0};

/// Ends the current line at once and gives back its sound, animation and face.
inline constexpr Original<void()> speech_close{0x0004F610};

/// Tells whether a line is being spoken, also while it loads or is paused.
inline constexpr Original<bool()> speech_is_active{0x00050C80};

/// Starts the line when its files are loaded, fades it when asked and ends it with its sound.
inline constexpr Original<void()> speech_update{0x00050C90};

/// Resets the module and loads the button icons at frontend and level set-up.
inline constexpr Original<void()> speech_load{0x00050F30};

/// Ends any line and releases the module at frontend and level tear-down.
inline constexpr Original<void()> speech_release{0x00050F90};

/// Pauses the current line or lets it go on.
inline constexpr Original<void(bool paused)> speech_pause{0x00050FC0};

}  // namespace title
