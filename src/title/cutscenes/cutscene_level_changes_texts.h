// The texts of the image that cutscene_level_changes reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Cutscene that is prepared together with the one in the hub.
inline constexpr Ptr<char> chained_opening_cutscene_name{0x208758};

/// Room that is switched on after a cutscene; the camera stays closer in it.
inline constexpr Ptr<char> narrow_bounds_room_name{0x1FAC48};

inline constexpr Ptr<char> closing_room_b_name{0x200954};  // room of which a part is shown after cutscene 10

/// Its door to second_meeting_room_name is shut after a cutscene.
inline constexpr Ptr<char> third_meeting_room_name{0x200E44};

inline constexpr Ptr<char> closing_prop_c_name{0x20830C};  // object that is switched off after a cutscene
inline constexpr Ptr<char> closing_prop_a_name{0x2083C8};  // object that is switched off after a cutscene

/// Object that is switched on after a cutscene in the hub.
inline constexpr Ptr<char> garden_gate_name{0x208434};

/// Thirteen numbered objects that are switched on after a cutscene in the hub.
inline constexpr Ptr<char> garden_props_name{0x208440};

/// Object that gets a part back after a cutscene in the hub.
inline constexpr Ptr<char> garden_lamp_name{0x2084D8};

inline constexpr Ptr<char> turned_door_part_name{0x209260};      // part of two rooms that is turned after a cutscene
inline constexpr Ptr<char> meeting_barrier_part_name{0x20928C};  // part of two rooms that is shown after a cutscene
inline constexpr Ptr<char> closing_light_c_name{0x2092D0};       // object that is switched off after a cutscene
inline constexpr Ptr<char> closing_light_b_name{0x2092DC};       // object that is switched off after a cutscene
inline constexpr Ptr<char> closing_light_a_name{0x2092E8};       // object that is switched off after a cutscene
inline constexpr Ptr<char> closing_flame_b_name{0x2092F4};       // object that is switched on after a cutscene
inline constexpr Ptr<char> closing_flame_a_name{0x209304};       // object that is switched on after a cutscene

/// Each: frame below the world that is shown after a cutscene.
inline constexpr Ptr<char> closing_part_f_name{0x209318};
inline constexpr Ptr<char> closing_part_e_name{0x209330};
inline constexpr Ptr<char> closing_part_d_name{0x209344};
inline constexpr Ptr<char> closing_part_c_name{0x209358};
inline constexpr Ptr<char> closing_part_b_name{0x20936C};
inline constexpr Ptr<char> closing_part_a_name{0x209380};

/// Each: frame below the world that is shown after cutscene 10.
inline constexpr Ptr<char> cutscene_10_part_b_name{0x2093A0};
inline constexpr Ptr<char> cutscene_10_part_a_name{0x2093B4};

inline constexpr Ptr<char> cutscene_10_room_part_name{0x2093C4};  // part of two rooms that is shown after cutscene 10

/// Frame below the world that is shown after a cutscene.
inline constexpr Ptr<char> closing_single_part_name{0x209410};

inline constexpr Ptr<char> closing_prop_b_name{0x20942C};  // object that is switched off after a cutscene

inline constexpr Ptr<char> carrier_name{0x208AE0};  // object with a load, and with a lamp in cutscene 23

/// Frame of the carrier that is shown after a cutscene.
inline constexpr Ptr<char> carrier_load_name{0x20943C};

inline constexpr Ptr<char> garden_lamp_part_name{0x20971C};  // part that the object garden_lamp_name gets back

/// 21 numbered frames of the hub that are shown after a cutscene.
inline constexpr Ptr<char> hub_leaves_name{0x2098CC};

/// Forty numbered frames of the hub that are shown after a cutscene.
inline constexpr Ptr<char> hub_stones_name{0x2098EC};

inline constexpr Ptr<char> hub_part_c_name{0x209908};    // frame of the hub that is shown after a cutscene
inline constexpr Ptr<char> duel_missile_name{0x209924};  // frame of the hub that is shown after a cutscene

}  // namespace title
