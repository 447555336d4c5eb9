// The texts of the image that patrol_captions reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// Names the places in the program image where the keys of the patrols' lines are stored as text.
// The constants hold nothing but typed addresses, so no key is copied here, and each one is good
// only while the image keeps its text at that address. Keys come in groups by kind of patrol and
// by occasion, and within a numbered group the highest number has the lowest address. The size of
// each numbered group equals the length of the matching array in patrol_captions.h.
inline constexpr Ptr<char> launch_key_first{0x206888};            // caption and spoken line
inline constexpr Ptr<char> launch_key_second{0x2068A0};           // caption and spoken line
// From here to caught_text_key_special_1 the spoken line and its caption have separate keys, so
// the numbered ones come in pairs; changing one of a pair leaves the other as it was.
inline constexpr Ptr<char> launch_voice_key_special{0x2068B8};    // of the spoken line
inline constexpr Ptr<char> search_voice_key_special_3{0x2068CC};  // of the spoken line
inline constexpr Ptr<char> search_text_key_special_3{0x2068E0};   // of the caption
inline constexpr Ptr<char> search_voice_key_special_2{0x2068F0};  // of the spoken line
inline constexpr Ptr<char> search_text_key_special_2{0x206904};   // of the caption
inline constexpr Ptr<char> search_voice_key_special_1{0x206914};  // of the spoken line
inline constexpr Ptr<char> search_text_key_special_1{0x206928};   // of the caption
inline constexpr Ptr<char> chase_voice_key_special_2{0x206938};   // of the spoken line
inline constexpr Ptr<char> chase_text_key_special_2{0x20694C};    // of the caption
inline constexpr Ptr<char> chase_voice_key_special_1{0x206960};   // of the spoken line
inline constexpr Ptr<char> chase_text_key_special_1{0x206974};    // of the caption
inline constexpr Ptr<char> caught_voice_key_special_3{0x206988};  // of the spoken line
inline constexpr Ptr<char> caught_text_key_special_3{0x20699C};   // of the caption
inline constexpr Ptr<char> caught_voice_key_special_2{0x2069B0};  // of the spoken line
inline constexpr Ptr<char> caught_text_key_special_2{0x2069C4};   // of the caption
inline constexpr Ptr<char> caught_voice_key_special_1{0x2069D8};  // of the spoken line
inline constexpr Ptr<char> caught_text_key_special_1{0x2069EC};   // of the caption
// Nine keys, as many as search_voices_first and search_captions_first have entries. Neighbours lie
// 0x18, or 24, bytes apart, so a key that ends before the next one begins fits a char[32] entry
// together with its terminator.
inline constexpr Ptr<char> search_key_first_9{0x206A00};
inline constexpr Ptr<char> search_key_first_8{0x206A18};
inline constexpr Ptr<char> search_key_first_7{0x206A30};
inline constexpr Ptr<char> search_key_first_6{0x206A48};
inline constexpr Ptr<char> search_key_first_5{0x206A60};
inline constexpr Ptr<char> search_key_first_4{0x206A78};
inline constexpr Ptr<char> search_key_first_3{0x206A90};
inline constexpr Ptr<char> search_key_first_2{0x206AA8};
inline constexpr Ptr<char> search_key_first_1{0x206AC0};
inline constexpr Ptr<char> chase_key_first_2{0x206AD8};
inline constexpr Ptr<char> chase_key_first_1{0x206AEC};
// Seven keys for the seven entries of caught_voices_first, while the second voice below has six;
// the two groups cannot share one count.
inline constexpr Ptr<char> caught_key_first_7{0x206B04};
inline constexpr Ptr<char> caught_key_first_6{0x206B1C};
inline constexpr Ptr<char> caught_key_first_5{0x206B30};
inline constexpr Ptr<char> caught_key_first_4{0x206B44};
inline constexpr Ptr<char> caught_key_first_3{0x206B58};
inline constexpr Ptr<char> caught_key_first_2{0x206B6C};
inline constexpr Ptr<char> caught_key_first_1{0x206B80};
// The same nine, two and six keys as the arrays of the second voice have entries: search, chase,
// caught.
inline constexpr Ptr<char> search_key_second_9{0x206B98};
inline constexpr Ptr<char> search_key_second_8{0x206BB0};
inline constexpr Ptr<char> search_key_second_7{0x206BC8};
inline constexpr Ptr<char> search_key_second_6{0x206BE0};
inline constexpr Ptr<char> search_key_second_5{0x206BF8};
inline constexpr Ptr<char> search_key_second_4{0x206C10};
inline constexpr Ptr<char> search_key_second_3{0x206C28};
inline constexpr Ptr<char> search_key_second_2{0x206C40};
inline constexpr Ptr<char> search_key_second_1{0x206C58};
inline constexpr Ptr<char> chase_key_second_2{0x206C70};
inline constexpr Ptr<char> chase_key_second_1{0x206C84};
inline constexpr Ptr<char> caught_key_second_6{0x206C9C};
inline constexpr Ptr<char> caught_key_second_5{0x206CB0};
inline constexpr Ptr<char> caught_key_second_4{0x206CC4};
inline constexpr Ptr<char> caught_key_second_3{0x206CD8};
inline constexpr Ptr<char> caught_key_second_2{0x206CEC};
inline constexpr Ptr<char> caught_key_second_1{0x206D00};
// Reach patrols have six search, three chase and four caught keys. The patrol_notice_pick
// functions draw from the same three counts, so a group that grows or shrinks needs its array and
// its draw changed too.
inline constexpr Ptr<char> reach_search_key_6{0x206D68};
inline constexpr Ptr<char> reach_search_key_5{0x206D7C};
inline constexpr Ptr<char> reach_search_key_4{0x206D90};
inline constexpr Ptr<char> reach_search_key_3{0x206DA4};
inline constexpr Ptr<char> reach_search_key_2{0x206DBC};
inline constexpr Ptr<char> reach_search_key_1{0x206DD4};
inline constexpr Ptr<char> reach_chase_key_3{0x206DEC};
inline constexpr Ptr<char> reach_chase_key_2{0x206E04};
inline constexpr Ptr<char> reach_chase_key_1{0x206E1C};
inline constexpr Ptr<char> reach_caught_key_4{0x206E30};
inline constexpr Ptr<char> reach_caught_key_3{0x206E44};
inline constexpr Ptr<char> reach_caught_key_2{0x206E58};
inline constexpr Ptr<char> reach_caught_key_1{0x206E70};

}  // namespace title
