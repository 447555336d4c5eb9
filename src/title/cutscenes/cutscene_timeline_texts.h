// The texts of the image that cutscene_timeline reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> first_meeting_room_name{0x200E24};   // room that view, hero and companions move to
inline constexpr Ptr<char> second_meeting_room_name{0x200E30};  // room that the view moves to
inline constexpr Ptr<char> gathering_room_name{0x200E6C};       // room that view, hero and companions move to
inline constexpr Ptr<char> second_companion_name{0x2045A8};     // object of the hero's second companion

/// Frame whose animation position chooses the look of a face.
inline constexpr Ptr<char> expression_frame_name{0x2054A8};

inline constexpr Ptr<char> brief_object_name{0x207E88};     // there from tick 257 to 303
inline constexpr Ptr<char> changing_frame_name{0x207F18};   // frame that takes turns with changing_object_name
inline constexpr Ptr<char> replaced_object_name{0x207FEC};  // vanishes at that moment

/// Vanishes at tick 165 together with the eight shards.
inline constexpr Ptr<char> vanishing_object_9_name{0x2080CC};

/// Each: switched on after the flicker, like the hero and his first companion.
inline constexpr Ptr<char> returning_object_2_name{0x208130};
inline constexpr Ptr<char> returning_object_5_name{0x208168};

inline constexpr Ptr<char> first_changing_face_name{0x2081DC};     // object of cutscene 39 whose expression changes
inline constexpr Ptr<char> first_arriving_object_name{0x2082E8};   // appears at tick 659
inline constexpr Ptr<char> second_arriving_object_name{0x2082F8};  // appears at tick 659
inline constexpr Ptr<char> second_closing_frame_name{0x208330};    // drawn from tick 509 on
inline constexpr Ptr<char> fourth_closing_frame_name{0x20833C};    // drawn from tick 549 on
inline constexpr Ptr<char> first_closing_frame_name{0x208348};     // drawn from tick 509 on
inline constexpr Ptr<char> third_closing_frame_name{0x208354};     // drawn from tick 549 on
inline constexpr Ptr<char> second_middle_frame_name{0x208360};     // drawn from tick 350 to 509
inline constexpr Ptr<char> first_middle_frame_name{0x20836C};      // drawn from tick 350 to 509
inline constexpr Ptr<char> first_opening_frame_name{0x20838C};     // hidden when the middle frames are shown

/// Vanishes at tick 165 together with the eight shards.
inline constexpr Ptr<char> vanishing_object_10_name{0x2083A8};

/// Switched on after the flicker, like the hero and his first companion.
inline constexpr Ptr<char> returning_object_1_name{0x208540};

inline constexpr Ptr<char> expressive_object_name{0x208570};     // its face changes at tick 1445
inline constexpr Ptr<char> following_object_name{0x208C70};      // object placed beside the leading one
inline constexpr Ptr<char> second_changing_face_name{0x208CF4};  // object of cutscene 39 whose expression changes

/// Second of two rooms between which the view changes.
inline constexpr Ptr<char> second_cut_room_name{0x208D04};

inline constexpr Ptr<char> late_object_3_name{0x208D14};     // appears at tick 1082
inline constexpr Ptr<char> late_object_2_name{0x208D28};     // appears at tick 1082
inline constexpr Ptr<char> late_object_1_name{0x208D3C};     // appears at tick 1082
inline constexpr Ptr<char> second_calm_face_name{0x208D50};  // object whose expression is 0 from tick 899 to 963
inline constexpr Ptr<char> first_calm_face_name{0x208D60};   // object whose expression is 0 from tick 899 to 963

/// Each: vanishes at tick 165 together with the eight shards.
inline constexpr Ptr<char> vanishing_object_8_name{0x208D74};
inline constexpr Ptr<char> vanishing_object_7_name{0x208D80};
inline constexpr Ptr<char> vanishing_object_6_name{0x208D8C};
inline constexpr Ptr<char> vanishing_object_5_name{0x208D98};
inline constexpr Ptr<char> vanishing_object_4_name{0x208DA4};
inline constexpr Ptr<char> vanishing_object_3_name{0x208DB0};
inline constexpr Ptr<char> vanishing_object_2_name{0x208DBC};
inline constexpr Ptr<char> vanishing_object_1_name{0x208DD0};

inline constexpr Ptr<char> overlook_room_name{0x208DF0};            // room that the view moves to
inline constexpr Ptr<char> second_expression_frame_name{0x208DF8};  // second frame of that kind
inline constexpr Ptr<char> broken_object_name{0x208E04};            // vanishes when the eight shards appear

/// Each: one of eight objects that appear together and vanish together in another cutscene.
inline constexpr Ptr<char> shard_8_name{0x208E14};
inline constexpr Ptr<char> shard_7_name{0x208E1C};
inline constexpr Ptr<char> shard_6_name{0x208E24};
inline constexpr Ptr<char> shard_5_name{0x208E2C};
inline constexpr Ptr<char> shard_4_name{0x208E34};
inline constexpr Ptr<char> shard_3_name{0x208E3C};
inline constexpr Ptr<char> shard_2_name{0x208E44};
inline constexpr Ptr<char> shard_1_name{0x208E4C};

inline constexpr Ptr<char> second_opening_frame_name{0x208E54};  // hidden when the middle frames are shown

/// Each: switched on after the flicker, like the hero and his first companion.
inline constexpr Ptr<char> returning_object_18_name{0x208E68};
inline constexpr Ptr<char> returning_object_17_name{0x208E70};
inline constexpr Ptr<char> returning_object_16_name{0x208E7C};
inline constexpr Ptr<char> returning_object_15_name{0x208E94};
inline constexpr Ptr<char> returning_object_14_name{0x208EA8};
inline constexpr Ptr<char> returning_object_13_name{0x208EBC};
inline constexpr Ptr<char> returning_object_12_name{0x208ED4};
inline constexpr Ptr<char> returning_object_11_name{0x208EEC};
inline constexpr Ptr<char> returning_object_10_name{0x208F00};
inline constexpr Ptr<char> returning_object_9_name{0x208F14};
inline constexpr Ptr<char> returning_object_8_name{0x208F28};
inline constexpr Ptr<char> returning_object_7_name{0x208F3C};
inline constexpr Ptr<char> returning_object_6_name{0x208F50};
inline constexpr Ptr<char> returning_object_4_name{0x208F68};
inline constexpr Ptr<char> returning_object_3_name{0x208F7C};

inline constexpr Ptr<char> flicker_frame_format{0x208F90};  // 77 frames, numbers 0 to 76
inline constexpr Ptr<char> changing_object_name{0x208F9C};  // object that takes turns with changing_frame_name
inline constexpr Ptr<char> leading_object_name{0x208FA8};   // object that another one follows
inline constexpr Ptr<char> early_frame_name{0x208FB8};      // hidden from frame_change_tick on
inline constexpr Ptr<char> late_frame_name{0x208FCC};       // shown from frame_change_tick on

}  // namespace title
