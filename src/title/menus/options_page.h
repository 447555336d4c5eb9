// Options page: four switches and three sound levels with a test sound.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<PlayerOptions> previous_options{0x324B78};  // as they were when the options page was opened

inline constexpr Ptr<const f32> sound_level_step_down{0x1FB5A4};

/// 2 entries; labels of rows 1 and 2; two keys of 16 bytes.
inline constexpr Ptr<const char[16]> control_option_keys{0x211140};

/// 2 entries; values of rows 1 and 2; two keys of 16 bytes.
inline constexpr Ptr<const char[16]> control_value_keys{0x211160};

/// 2 entries; labels of rows 3 and 4; two keys of 16 bytes.
inline constexpr Ptr<const char[16]> switch_option_keys{0x211180};

/// 2 entries; values of rows 3 and 4; two keys of 16 bytes.
inline constexpr Ptr<const char[16]> switch_value_keys{0x2111A0};

/// Switches options, changes sound levels with a test sound, and leaves the options page.
void options_page_input();

/// Makes everything sound as loud as the options say.
void options_page_apply_levels();

/// Draws the eight option rows with their values and level bars.
inline constexpr Original<void()> options_page_draw{0x0001FEB0};

}  // namespace title
