// The texts of the image that presentation_scene reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// Each constant is only the address of a text in the image, so nothing here shows or stores its
// characters. The entries run in ascending order of address, and the gap to the next one hints at
// the room a text has: 0x2004B4 less 0x2004A8 leaves 12 bytes, terminator included.
inline constexpr Ptr<char> page_back_animation_name{0x2004A8};
inline constexpr Ptr<char> page_forward_animation_name{0x2004B4};
inline constexpr Ptr<char> presentation_page_name{0x2004C8};
// A format rather than a finished name: the model's name has to be filled in before it can serve
// as a file name.
inline constexpr Ptr<char> presentation_page_file_format{0x2004D4};  // with the name of the model, like all of them
inline constexpr Ptr<char> presentation_skeleton_format{0x2004EC};
inline constexpr Ptr<char> closing_animation_name{0x200500};
inline constexpr Ptr<char> opening_animation_name{0x200508};
inline constexpr Ptr<char> presentation_inside_name{0x200510};
inline constexpr Ptr<char> presentation_inside_file_format{0x20051C};
inline constexpr Ptr<char> presentation_cover_name{0x20053C};
inline constexpr Ptr<char> presentation_cover_file_format{0x200548};
inline constexpr Ptr<char> direction_light_name{0x201020};
inline constexpr Ptr<char> task_book_model_name{0x201030};
inline constexpr Ptr<char> grid_presentation_model_name{0x20103C};
inline constexpr Ptr<char> card_presentation_model_name{0x20104C};
inline constexpr Ptr<char> marked_presentation_model_name{0x20105C};
inline constexpr Ptr<char> item_presentation_model_name{0x20106C};
inline constexpr Ptr<char> spell_presentation_model_name{0x20107C};
inline constexpr Ptr<char> plain_presentation_model_name{0x201090};

// Unlike the six names above, which belong to single presentations, this one goes with the model
// that they share.
inline constexpr Ptr<char> second_presentation_model_name{0x2010A0};  // model whose pages turn
inline constexpr Ptr<char> presentation_camera_name{0x2010AC};

}  // namespace title
