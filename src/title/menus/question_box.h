// Draws a box with a message and up to three answers.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws a dark box with a message and up to three answers on one line, narrowed until they fit.
void question_box_draw(Ptr<char> message, Ptr<char> answer_0, Ptr<char> answer_1, Ptr<char> answer_2, f32 dx, f32 dy);

inline constexpr Ptr<const PanelColour> prompt_highlight_colour{0x211564};  // of the chosen answer
inline constexpr Ptr<const PanelColour> prompt_normal_colour{0x211574};     // of everything else

}  // namespace title
