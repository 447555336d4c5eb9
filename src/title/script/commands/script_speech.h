// Lets scripts play speech lines and captions and wait for them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

inline constexpr Ptr<f32> debug_notice_end{0x3565A0};  // game clock; nothing reads it
inline constexpr Ptr<char> debug_notice{0x3565B8};     // 256 entries; nothing reads it

inline constexpr Ptr<char> debug_number_format{0x201AE8};

/// Copies the text to the debug notice buffer and sets its end time.
inline constexpr Original<void(Ptr<char> text), ScriptCommand> script_debug_text_show{0x00048160};

/// Formats the number into the debug notice buffer and sets its end time.
inline constexpr Original<void(f32 number), ScriptCommand> script_debug_number_show{0x000481A0};

/// Starts the speech line of the key for the speaker unless a cutscene or a hero state forbids it.
inline constexpr Original<void(OrNone<NamedObject> speaker, Ptr<char> key), ScriptCommand> script_speech_play{
    0x00048220};

/// Writes 1.0 while a speech line runs, else 0.0.
inline constexpr Original<void(f32& result), ScriptCommand> script_speech_get_running{0x00048280};

/// Shows the text found for the key as the on-screen caption.
inline constexpr Original<void(Ptr<char> key), ScriptCommand> script_subtitle_show{0x000482A0};

/// Starts the fade-out of the running speech line.
inline constexpr Original<void(), ScriptCommand> script_speech_fade_out{0x000482F0};

/// Waits while a speech line runs.
inline constexpr Original<bool(), ScriptCommand> script_speech_wait{0x00048300};

}  // namespace title
