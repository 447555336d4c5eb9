// Draws a box with a message and up to three answers.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws a dark box with a message and up to three answers on one line, narrowed until they fit.
inline constexpr Original<void(Ptr<char> message, Ptr<char> answer_0, Ptr<char> answer_1, Ptr<char> answer_2, f32 dx,
                               f32 dy)>
    question_box_draw{0x0001D610};

}  // namespace title
