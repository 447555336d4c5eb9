// Rolls the credits up the screen.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loads the screen's text table and font and lists its numbered lines.
void credits_roll_enter();

/// Releases the font, the text table and the line list.
void credits_roll_exit();

/// Scrolls and draws the lines for one frame and asks for the frontend at the end or on a button.
void credits_roll_update();

inline constexpr Ptr<Ptr<Ptr<char>>> roll_lines{0x33F8D0};  // 10,000 texts; null: an empty line or the end
inline constexpr Ptr<Ptr<StringTable>> roll_texts{0x33F8D4};

inline constexpr Text frontend_archive_name{0x1FBC6C,
                                            "archives\\menus.arc"};  // mounted while the roll and the front end run

}  // namespace title
