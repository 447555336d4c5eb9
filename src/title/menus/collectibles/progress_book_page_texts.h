// The texts of the image that progress_book_page reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> rank_8_text_key{0x2005E8};
inline constexpr Ptr<char> rank_7_text_key{0x2005F8};
inline constexpr Ptr<char> rank_6_text_key{0x200608};
inline constexpr Ptr<char> rank_5_text_key{0x200618};
inline constexpr Ptr<char> rank_4_text_key{0x200628};
inline constexpr Ptr<char> rank_3_text_key{0x200638};
inline constexpr Ptr<char> rank_2_text_key{0x200648};
inline constexpr Ptr<char> rank_1_text_key{0x20065C};
inline constexpr Ptr<char> rank_8_key{0x200670};
inline constexpr Ptr<char> rank_7_key{0x20067C};
inline constexpr Ptr<char> rank_6_key{0x200688};
inline constexpr Ptr<char> rank_5_key{0x200694};
inline constexpr Ptr<char> rank_4_key{0x2006A0};
inline constexpr Ptr<char> rank_3_key{0x2006AC};
inline constexpr Ptr<char> rank_2_key{0x2006B8};
inline constexpr Ptr<char> rank_1_key{0x2006C4};  // 1 is the best
inline constexpr Ptr<char> progress_book_heading_key{0x20142C};
inline constexpr Ptr<char> best_score_key{0x2017EC};  // stands before the best score
inline constexpr Ptr<char> best_score_record_key{0x2017F8};
inline constexpr Ptr<char> best_score_title_key{0x201818};         // first half of the title
inline constexpr Ptr<char> best_score_second_title_key{0x201824};  // second half of the title
inline constexpr Ptr<char> fire_record_key{0x201830};              // line below the name of the spell
inline constexpr Ptr<char> cutting_record_key{0x201844};           // line below the name of the spell
inline constexpr Ptr<char> bounce_record_key{0x201860};            // line below the name of the spell
inline constexpr Ptr<char> rating_heading_key{0x201884};
inline constexpr Ptr<char> light_record_key{0x201890};  // line below the name of the spell

}  // namespace title
