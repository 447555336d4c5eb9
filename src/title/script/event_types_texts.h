// The texts of the image that event_types reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// Fixed guest addresses of texts that lie in the image: the words for the kinds of a parameter,
// the names of event types and a few keywords. A constant holds just the address, so nothing is
// copied here and the characters are reached when a reader follows the pointer. Addresses rise
// down the list while the type numbers in the names fall from 99 to 3. The texts take up different
// amounts of room, so an address cannot be worked out from a type number.
inline constexpr Ptr<char> fourth_kind_word{0x203D64};  // kind 3 of a parameter: three floats
// The ordinal in the name counts from one and the kind from zero, so the third word belongs to
// kind 2 and the fourth to kind 3.
inline constexpr Ptr<char> third_kind_word{0x203D6C};   // kind 2 of a parameter: four words
// The four kind words lie 8 bytes apart, for example 0x203D74 - 0x203D6C = 8, which leaves room
// for seven characters and a closing zero before the next word begins.
inline constexpr Ptr<char> text_kind_word{0x203D74};    // kind 1 of a parameter
inline constexpr Ptr<char> number_kind_word{0x203D7C};  // kind 0 of a parameter
inline constexpr Ptr<char> event_type_99_name{0x203DA4};
// The 37 is the number of a context action, as in event_poll_prompt_37, and not an event type;
// event_type_37_name is a separate text at 0x204140.
inline constexpr Ptr<char> prompt_37_event_name{0x203DB8};
inline constexpr Ptr<char> camera_placed_event_name{0x203DC8};
inline constexpr Ptr<char> focus_marker_event_name{0x203DD4};
inline constexpr Ptr<char> support_change_event_name{0x203DE0};
inline constexpr Ptr<char> hazard_box_event_name{0x203DE8};
inline constexpr Ptr<char> room_change_event_name{0x203DF4};
inline constexpr Ptr<char> event_type_92_name{0x203E00};
inline constexpr Ptr<char> knock_down_over_event_name{0x203E14};
inline constexpr Ptr<char> patrol_return_event_name{0x203E20};
inline constexpr Ptr<char> patrol_chase_event_name{0x203E30};
inline constexpr Ptr<char> patrol_search_event_name{0x203E3C};
inline constexpr Ptr<char> event_type_87_name{0x203E48};
inline constexpr Ptr<char> spell_release_event_name{0x203E60};
inline constexpr Ptr<char> event_type_85_name{0x203E6C};
inline constexpr Ptr<char> board_lost_event_name{0x203E78};
inline constexpr Ptr<char> board_won_event_name{0x203E88};
inline constexpr Ptr<char> patrol_alert_event_name{0x203E98};
inline constexpr Ptr<char> item_filled_event_name{0x203EA8};
inline constexpr Ptr<char> spell_cast_event_name{0x203EB4};
inline constexpr Ptr<char> event_type_79_name{0x203EC4};
inline constexpr Ptr<char> encounter_hit_event_name{0x203ECC};
inline constexpr Ptr<char> ride_back_event_name{0x203ED4};
inline constexpr Ptr<char> ride_forward_event_name{0x203EE4};
inline constexpr Ptr<char> event_type_75_name{0x203EF4};
// The numbering jumps from 75 to 73 here, so a type number cannot be found by counting constants
// across this line.
inline constexpr Ptr<char> event_type_73_name{0x203EFC};
inline constexpr Ptr<char> event_type_72_name{0x203F10};
inline constexpr Ptr<char> event_type_71_name{0x203F20};
// Five names stand between types 71 and 61 although nine numbers, 70 to 62, lie between them, so
// position alone does not give the type of these five.
inline constexpr Ptr<char> worn_down_event_name{0x203F50};
inline constexpr Ptr<char> door_passage_event_name{0x203F64};
inline constexpr Ptr<char> creature_spell_5_second_event_name{0x203F74};
inline constexpr Ptr<char> creature_spell_5_event_name{0x203F88};
inline constexpr Ptr<char> object_received_event_name{0x203F98};
inline constexpr Ptr<char> event_type_61_name{0x203FA8};
inline constexpr Ptr<char> hero_respawn_event_name{0x203FB0};
// Here too the number is that of a context action; event_type_6_name at 0x2042C8 is another text.
inline constexpr Ptr<char> prompt_6_event_name{0x203FB8};
inline constexpr Ptr<char> event_type_58_name{0x203FC4};
inline constexpr Ptr<char> hoop_missed_event_name{0x203FD4};
inline constexpr Ptr<char> hoop_hit_event_name{0x203FE0};
inline constexpr Ptr<char> event_type_55_name{0x203FE8};
inline constexpr Ptr<char> event_type_54_name{0x203FFC};
inline constexpr Ptr<char> event_type_53_name{0x204010};
inline constexpr Ptr<char> flight_bonus_event_name{0x204024};
inline constexpr Ptr<char> event_type_51_name{0x204038};
inline constexpr Ptr<char> event_type_50_name{0x20404C};
inline constexpr Ptr<char> event_type_49_name{0x204060};
inline constexpr Ptr<char> event_type_48_name{0x20406C};
inline constexpr Ptr<char> event_type_47_name{0x20407C};
inline constexpr Ptr<char> event_type_46_name{0x204090};
inline constexpr Ptr<char> event_type_45_name{0x2040A4};
inline constexpr Ptr<char> event_type_44_name{0x2040B8};
inline constexpr Ptr<char> event_type_43_name{0x2040CC};
inline constexpr Ptr<char> event_type_42_name{0x2040DC};
inline constexpr Ptr<char> event_type_41_name{0x2040F0};
inline constexpr Ptr<char> event_type_40_name{0x204104};
inline constexpr Ptr<char> event_type_39_name{0x204118};
inline constexpr Ptr<char> event_type_38_name{0x20412C};
inline constexpr Ptr<char> event_type_37_name{0x204140};
inline constexpr Ptr<char> event_type_36_name{0x20414C};
inline constexpr Ptr<char> guide_reached_event_name{0x204158};
inline constexpr Ptr<char> flight_target_lost_event_name{0x204168};
inline constexpr Ptr<char> event_type_33_name{0x204174};
inline constexpr Ptr<char> event_type_32_name{0x204188};
inline constexpr Ptr<char> event_type_31_name{0x204190};
inline constexpr Ptr<char> flight_end_event_name{0x20419C};
inline constexpr Ptr<char> flight_start_event_name{0x2041A8};
inline constexpr Ptr<char> event_type_28_name{0x2041B0};
inline constexpr Ptr<char> vibration_zone_event_name{0x2041C0};
inline constexpr Ptr<char> ledge_volume_event_name{0x2041CC};
// Context action 3, not event type 3, whose name is at 0x2042E0.
inline constexpr Ptr<char> prompt_3_event_name{0x2041DC};
inline constexpr Ptr<char> volume_outside_event_name{0x2041E8};
inline constexpr Ptr<char> event_type_23_name{0x2041F4};
inline constexpr Ptr<char> creature_spell_1_event_name{0x204200};
inline constexpr Ptr<char> lift_raised_event_name{0x20420C};
inline constexpr Ptr<char> lift_lowered_event_name{0x20421C};
inline constexpr Ptr<char> silent_event_name{0x20422C};
inline constexpr Ptr<char> action_in_volume_event_name{0x204238};
inline constexpr Ptr<char> action_near_object_event_name{0x20424C};
inline constexpr Ptr<char> event_type_16_name{0x20425C};
inline constexpr Ptr<char> volume_inside_event_name{0x20426C};
inline constexpr Ptr<char> event_type_14_name{0x204274};
inline constexpr Ptr<char> event_type_13_name{0x204280};
inline constexpr Ptr<char> item_taken_event_name{0x20428C};
inline constexpr Ptr<char> target_match_event_name{0x204294};
inline constexpr Ptr<char> item_collected_event_name{0x2042A0};
inline constexpr Ptr<char> animation_frame_event_name{0x2042A8};
inline constexpr Ptr<char> timer_event_name{0x2042B4};
inline constexpr Ptr<char> event_type_7_name{0x2042BC};
inline constexpr Ptr<char> event_type_6_name{0x2042C8};
inline constexpr Ptr<char> health_gone_event_name{0x2042D4};
// The next text starts only 4 bytes on, 0x2042E0 - 0x2042DC, so this one has room for three
// characters and the closing zero; anything longer would run into event_type_3_name.
inline constexpr Ptr<char> hit_event_name{0x2042DC};
inline constexpr Ptr<char> event_type_3_name{0x2042E0};
inline constexpr Ptr<char> hero_far_event_name{0x2042EC};
inline constexpr Ptr<char> hero_near_event_name{0x2042FC};
inline constexpr Ptr<char> event_type_file{0x204308};
// Object definitions use the same text, so pointing this at another word for the sake of event
// types would change what they match too.
inline constexpr Ptr<char> parameter_keyword{0x204318};  // also in object definitions
inline constexpr Ptr<char> event_section_name{0x204328};
inline constexpr Ptr<char> event_list_section_name{0x204330};

}  // namespace title
