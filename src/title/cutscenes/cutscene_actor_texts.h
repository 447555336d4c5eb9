// The texts of the image that cutscene_actor reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Names with it become head_name, but not the opponent who has it in his own.
inline constexpr Ptr<char> head_word{0x1FAF1C};

inline constexpr Ptr<char> second_sitter_word{0x20817C};  // actors of cutscene 7 with it get sitter_base_name
inline constexpr Ptr<char> first_sitter_word{0x208190};   // actors of cutscene 7 with it get sitter_base_name
inline constexpr Ptr<char> second_walker_word{0x2081BC};  // actors of cutscene 7 with it get walker_base_name
inline constexpr Ptr<char> first_walker_word{0x2081EC};   // actors of cutscene 7 with it get walker_base_name
inline constexpr Ptr<char> sitter_base_name{0x2081FC};    // ten characters; the last character of the old name follows
inline constexpr Ptr<char> walker_base_name{0x208208};    // nine characters; the last character of the old name follows
inline constexpr Ptr<char> lip_word{0x2087D0};
inline constexpr Ptr<char> face_name{0x2087D8};

/// Each: names with it become face_name.
inline constexpr Ptr<char> face_word_9{0x2087FC};
inline constexpr Ptr<char> face_word_8{0x20880C};
inline constexpr Ptr<char> face_word_7{0x20881C};
inline constexpr Ptr<char> face_word_6{0x20882C};
inline constexpr Ptr<char> face_word_5{0x208834};
inline constexpr Ptr<char> face_word_4{0x208840};
inline constexpr Ptr<char> face_word_3{0x208850};
inline constexpr Ptr<char> face_word_2{0x208864};
inline constexpr Ptr<char> face_word_1{0x208874};

inline constexpr Ptr<char> hand_name{0x208880};
inline constexpr Ptr<char> hand_word{0x20888C};              // names with it become hand_name
inline constexpr Ptr<char> second_kept_part_name{0x208898};  // stays as it is
inline constexpr Ptr<char> first_kept_part_name{0x2088A4};   // stays as it is
inline constexpr Ptr<char> kept_part_word{0x2088B0};         // names with it stay as they are

}  // namespace title
