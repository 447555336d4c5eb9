// Rolls the credits up the screen.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> roll_first_line{0x218880};        // number of the first line that is drawn, from 1
inline constexpr Ptr<Ptr<Ptr<char>>> roll_lines{0x33F8D0};  // 10,000 texts; null: an empty line or the end
inline constexpr Ptr<Ptr<StringTable>> roll_texts{0x33F8D4};
inline constexpr Ptr<Ptr<FontRecord>> roll_font{0x33F8D8};
inline constexpr Ptr<b8> roll_has_ended{0x33F8DC};    // the last line has left the screen
inline constexpr Ptr<f32> roll_start_time{0x33F8E0};  // seconds; 0: not started

inline constexpr Ptr<const f32> roll_bottom_band{0x207DC0};  // upper edge of the lower band

/// How far a line moves from the lower edge before it is left out.
inline constexpr Ptr<const f32> roll_line_limit{0x207DC4};

inline constexpr Ptr<char> frontend_archive_name{0x1FBC6C};  // mounted while the roll and the front end run
inline constexpr Ptr<char> roll_key_format_3{0x207D70};      // lines from 100 on
inline constexpr Ptr<char> roll_key_format_2{0x207D84};      // lines 10 to 99
inline constexpr Ptr<char> roll_key_format_1{0x207D9C};      // lines 1 to 9

/// Loads the screen's text table and font and lists its numbered lines.
void credits_roll_enter();

/// Releases the font, the text table and the line list.
void credits_roll_exit();

/// Scrolls and draws the lines for one frame and asks for state 2 at the end or on a button.
void credits_roll_update();

}  // namespace title
