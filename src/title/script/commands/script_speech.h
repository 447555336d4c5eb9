// Lets scripts play speech lines and captions and wait for them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

inline constexpr Ptr<f32> debug_notice_end{0x3565A0};  // game clock; nothing reads it
inline constexpr Ptr<char> debug_notice{0x3565B8};     // nothing reads it
inline constexpr u32 debug_notice_size = 256;

// Notes for developers.
void script_debug_text_show(Ptr<char> text);
void script_debug_number_show(f32 number);

/// Lets somebody speak the line of a key, unless a cutscene begins or the hero is engaged.
void script_speech_play(OrNone<NamedObject> speaker, Ptr<char> key);

/// Writes 1.0 while a speech line runs, else 0.0.
void script_speech_get_running(f32& result);

/// Shows the text of a key as the caption; an empty key takes the caption away.
void script_subtitle_show(Ptr<char> key);

/// Lets the running speech line fade out.
void script_speech_fade_out();

/// Waits while a speech line runs.
bool script_speech_wait();

}  // namespace title
