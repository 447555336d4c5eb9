// Makes the actors of a cutscene and brings their names into a common form.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Replaces the last part of a name by the name of its class where one is known and returns that part.
Ptr<char> cutscene_actor_classify_name(Ptr<char> name);

/// Cuts the scene suffix off a name and maps two groups of names in cutscene 7.
Ptr<char> cutscene_actor_trim_name(Ptr<char> name);

/// Copies what stands between the last two bars of a description such as |singer|mouth.
void cutscene_actor_extract_field(Ptr<char> source, Ptr<char> destination);

/// Third name routine of the episode set-up; prepares a name in the caller's buffer.
inline constexpr Original<void(Ptr<char> name)> cutscene_actor_prepare_name{0x000CD390};

/// Callback of the camera sequence loader that makes each staged actor and links it into the episode.
inline constexpr Original<void(Ptr<void> part, u32 kind)> cutscene_actor_create{0x000D1AB0};

inline constexpr Text first_walker_word{0x2081EC, "guest_a"};  // actors of cutscene 7 with it get walker_base_name
inline constexpr Text walker_base_name{0x208208,
                                       "visitor_0"};  // nine characters; the last character of the old name follows
inline constexpr Text face_name{0x2087D8, "face"};

/// Each: names with it become face_name.
inline constexpr Text face_word_3{0x208850, "cheek"};
inline constexpr Text face_word_1{0x208874, "brow"};

inline constexpr Text hand_name{0x208880, "hands"};
inline constexpr Text hand_word{0x20888C, "hand"};      // names with it become hand_name
inline constexpr Text kept_part_word{0x2088B0, "eye"};  // names with it stay as they are

}  // namespace title
