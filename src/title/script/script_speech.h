// Lets scripts play speech lines and captions and wait for them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command #7: copies the text to the debug notice buffer and sets its end time.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_debug_text_show{
    0x00048160};

/// Command #304: formats the number into the debug notice buffer and sets its end time.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_debug_number_show{
    0x000481A0};

/// Command #8: starts the speech line of the key for the speaker unless a cutscene or a hero state forbids it.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_speech_play{
    0x00048220};

/// Command #12: writes 1.0 while a speech line runs, else 0.0.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_speech_get_running{
    0x00048280};

/// Command #9: shows the text found for the key as the on-screen caption.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_subtitle_show{
    0x000482A0};

/// Command #10: starts the fade-out of the running speech line.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_speech_fade_out{
    0x000482F0};

/// Command #11: waits (returns 0) while a speech line runs.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_speech_wait{
    0x00048300};

}  // namespace title
