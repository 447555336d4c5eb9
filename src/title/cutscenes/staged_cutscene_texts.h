// The texts of the image that staged_cutscene reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> duel_opponent_second_name{0x2075E0};  // when the first name is not there
inline constexpr Ptr<char> hung_effect_parent_name{0x207F58};    // frame of the scenery
inline constexpr Ptr<char> lamp_owner_1_name{0x207FB4};          // object that carries the lamp
inline constexpr Ptr<char> lamp_lit_object_21_name{0x207FC4};    // in list f of what the lamps light
inline constexpr Ptr<char> duel_guest_name{0x2083F4};            // has two charges of its own

/// Each: object that carries the lamp.
inline constexpr Ptr<char> lamp_owner_6_name{0x2095D4};
inline constexpr Ptr<char> lamp_owner_5_name{0x209684};
inline constexpr Ptr<char> lamp_owner_4_name{0x209698};
inline constexpr Ptr<char> lamp_owner_3_name{0x2096AC};
inline constexpr Ptr<char> lamp_owner_7_name{0x2096C0};
inline constexpr Ptr<char> lamp_owner_2_name{0x2096D0};

inline constexpr Ptr<char> lamp_lit_object_22_name{0x209714};  // in list f of what the lamps light
inline constexpr Ptr<char> lamp_lit_object_23_name{0x20A0D0};  // in list f of what the lamps light
inline constexpr Ptr<char> lamp_lit_object_20_name{0x20A0D8};  // in list f of what the lamps light
inline constexpr Ptr<char> lamp_lit_object_19_name{0x20A0F4};  // in list e of what the lamps light
inline constexpr Ptr<char> lamp_lit_object_18_name{0x20A104};  // in list e of what the lamps light
inline constexpr Ptr<char> lamp_lit_object_17_name{0x20A118};  // in list e of what the lamps light

/// Each: in list d of what the lamps light.
inline constexpr Ptr<char> lamp_lit_object_16_name{0x20A120};
inline constexpr Ptr<char> lamp_lit_object_15_name{0x20A134};
inline constexpr Ptr<char> lamp_lit_object_14_name{0x20A148};
inline constexpr Ptr<char> lamp_lit_object_13_name{0x20A15C};
inline constexpr Ptr<char> lamp_lit_object_12_name{0x20A170};

/// Each: in list c of what the lamps light.
inline constexpr Ptr<char> lamp_lit_object_11_name{0x20A18C};
inline constexpr Ptr<char> lamp_lit_object_10_name{0x20A1A0};
inline constexpr Ptr<char> lamp_lit_object_9_name{0x20A1B4};
inline constexpr Ptr<char> lamp_lit_object_8_name{0x20A1C8};
inline constexpr Ptr<char> lamp_lit_object_7_name{0x20A1DC};

inline constexpr Ptr<char> lamp_lit_object_6_name{0x20A1E4};  // in list b of what the lamps light, also in c and f
inline constexpr Ptr<char> lamp_lit_object_5_name{0x20A1F8};  // in list b of what the lamps light
inline constexpr Ptr<char> lamp_lit_object_3_name{0x20A20C};  // in list b of what the lamps light
inline constexpr Ptr<char> lamp_lit_object_2_name{0x20A214};  // in list a of what the lamps light, also in e
inline constexpr Ptr<char> lamp_lit_object_1_name{0x20A21C};  // in list a of what the lamps light
inline constexpr Ptr<char> lamp_light_name_format{0x20A224};
inline constexpr Ptr<char> lamp_effect_name_format{0x20A234};
inline constexpr Ptr<char> lamp_parent_name{0x20A254};       // frame of the owner under which the lamp hangs
inline constexpr Ptr<char> second_scenery_2_name{0x20A260};  // one pair of frames fades into the other
inline constexpr Ptr<char> second_scenery_1_name{0x20A278};  // one pair of frames fades into the other
inline constexpr Ptr<char> first_scenery_2_name{0x20A28C};   // one pair of frames fades into the other
inline constexpr Ptr<char> first_scenery_1_name{0x20A2A0};   // one pair of frames fades into the other
inline constexpr Ptr<char> second_charge_suffix{0x20A2B4};   // behind the name of duel_guest_name
inline constexpr Ptr<char> first_charge_suffix{0x20A2B8};    // behind the name of duel_guest_name
inline constexpr Ptr<char> second_spark_2_name{0x20A2C0};
inline constexpr Ptr<char> second_spark_1_name{0x20A2DC};
inline constexpr Ptr<char> first_spark_2_name{0x20A2F4};
inline constexpr Ptr<char> first_spark_1_name{0x20A30C};
inline constexpr Ptr<char> duel_hidden_object_3_name{0x20A340};  // switched off for the duel
inline constexpr Ptr<char> duel_hidden_object_2_name{0x20A354};  // switched off for the duel
inline constexpr Ptr<char> duel_hidden_object_1_name{0x20A360};  // switched off for the duel
inline constexpr Ptr<char> room_effect_class_name{0x20A39C};     // effect class
inline constexpr Ptr<char> room_effect_name{0x20A3B4};
inline constexpr Ptr<char> launched_effect_suffix{0x20A3BC};  // behind the name of who shoots
inline constexpr Ptr<char> shooter_charge_name{0x20A3D0};
inline constexpr Ptr<char> absent_object_name{0x20A3F8};  // switched off at the begin of its cutscene
inline constexpr Ptr<char> flicker_group_8_frame_3_name{0x20A408};
inline constexpr Ptr<char> flicker_group_8_frame_2_name{0x20A424};
inline constexpr Ptr<char> flicker_group_8_frame_1_name{0x20A440};
inline constexpr Ptr<char> flicker_group_7_frame_3_name{0x20A45C};
inline constexpr Ptr<char> flicker_group_7_frame_2_name{0x20A478};
inline constexpr Ptr<char> flicker_group_7_frame_1_name{0x20A494};
inline constexpr Ptr<char> flicker_group_6_frame_3_name{0x20A4B0};
inline constexpr Ptr<char> flicker_group_6_frame_2_name{0x20A4CC};
inline constexpr Ptr<char> flicker_group_6_frame_1_name{0x20A4E8};
inline constexpr Ptr<char> flicker_group_5_frame_3_name{0x20A504};
inline constexpr Ptr<char> flicker_group_5_frame_2_name{0x20A520};
inline constexpr Ptr<char> flicker_group_5_frame_1_name{0x20A53C};
inline constexpr Ptr<char> flicker_group_4_frame_3_name{0x20A558};
inline constexpr Ptr<char> flicker_group_4_frame_2_name{0x20A574};
inline constexpr Ptr<char> flicker_group_4_frame_1_name{0x20A590};
inline constexpr Ptr<char> flicker_group_3_frame_3_name{0x20A5AC};
inline constexpr Ptr<char> flicker_group_3_frame_2_name{0x20A5C4};
inline constexpr Ptr<char> flicker_group_3_frame_1_name{0x20A5DC};
inline constexpr Ptr<char> flicker_group_2_frame_3_name{0x20A5F4};
inline constexpr Ptr<char> flicker_group_2_frame_2_name{0x20A60C};
inline constexpr Ptr<char> flicker_group_2_frame_1_name{0x20A624};
inline constexpr Ptr<char> flicker_group_1_frame_3_name{0x20A63C};
inline constexpr Ptr<char> flicker_group_1_frame_2_name{0x20A654};
inline constexpr Ptr<char> flicker_group_1_frame_1_name{0x20A66C};
inline constexpr Ptr<char> flickering_light_name{0x20A688};
inline constexpr Ptr<char> flickering_light_second_owner_name{0x20A694};  // when the first name is not there
inline constexpr Ptr<char> flickering_light_owner_name{0x20A6B0};
inline constexpr Ptr<char> hung_effect_second_name{0x20A6BC};  // when the first name is not there
inline constexpr Ptr<char> hung_effect_name{0x20A6D4};
inline constexpr Ptr<char> unlit_object_3_name{0x20A6E4};  // no light shines on its models in staged cutscenes
inline constexpr Ptr<char> unlit_object_2_name{0x20A6F0};  // no light shines on its models in staged cutscenes
inline constexpr Ptr<char> unlit_object_1_name{0x20A6FC};  // no light shines on its models in staged cutscenes

/// Each: effect that level 67 starts with its staging.
inline constexpr Ptr<char> hall_lamp_14_name{0x20A708};
inline constexpr Ptr<char> hall_lamp_13_name{0x20A718};
inline constexpr Ptr<char> hall_lamp_12_name{0x20A728};
inline constexpr Ptr<char> hall_lamp_11_name{0x20A738};
inline constexpr Ptr<char> hall_lamp_10_name{0x20A740};
inline constexpr Ptr<char> hall_lamp_9_name{0x20A748};
inline constexpr Ptr<char> hall_lamp_8_name{0x20A750};
inline constexpr Ptr<char> hall_lamp_7_name{0x20A758};
inline constexpr Ptr<char> hall_lamp_6_name{0x20A760};
inline constexpr Ptr<char> hall_lamp_5_name{0x20A768};
inline constexpr Ptr<char> hall_lamp_4_name{0x20A770};
inline constexpr Ptr<char> hall_lamp_3_name{0x20A778};
inline constexpr Ptr<char> hall_lamp_2_name{0x20A780};
inline constexpr Ptr<char> hall_lamp_1_name{0x20A788};

}  // namespace title
