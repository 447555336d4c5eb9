// The texts of the image that collectible_texts reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> tracked_entry_6_key{0x1FE2D0};
inline constexpr Ptr<char> tracked_entry_5_key{0x1FE2E4};
inline constexpr Ptr<char> tracked_entry_4_key{0x1FE2FC};
inline constexpr Ptr<char> tracked_entry_3_key{0x1FE314};
inline constexpr Ptr<char> tracked_entry_2_key{0x1FE32C};
inline constexpr Ptr<char> tracked_entry_0_key{0x1FE344};  // never looked up
inline constexpr Ptr<char> tracked_entry_1_key{0x1FE34C};
inline constexpr Ptr<char> grid_description_6_key{0x1FE368};
inline constexpr Ptr<char> grid_description_4_key{0x1FE37C};
inline constexpr Ptr<char> grid_description_5_key{0x1FE394};
inline constexpr Ptr<char> grid_description_3_key{0x1FE3AC};
inline constexpr Ptr<char> grid_description_2_key{0x1FE3C4};
inline constexpr Ptr<char> grid_description_1_key{0x1FE3D8};

/// Keys of marked entries 13 to 1, back to back, each padded to four bytes; that of entry 0 follows at 0x1FE4FC.
inline constexpr Ptr<char> entry_name_keys{0x1FE3F0};

inline constexpr Ptr<char> first_entry_name_key{0x1FE4FC};  // key of entry 0

/// Keys of marked entries 13 to 1, back to back, each padded to four bytes; that of entry 0 follows at 0x1FE5E8.
inline constexpr Ptr<char> entry_description_keys{0x1FE510};

inline constexpr Ptr<char> first_entry_description_key{0x1FE5E8};  // key of entry 0

/// Keys of card indices 100 to 1, back to back, each padded to four bytes; that of index 0 follows at 0x1FEEE4.
inline constexpr Ptr<char> card_second_line_keys{0x1FE5F4};

inline constexpr Ptr<char> first_card_second_line_key{0x1FEEE4};  // key of index 0

/// Keys of card indices 100 to 1, back to back, each padded to four bytes; that of index 0 follows at 0x1FFAA4.
inline constexpr Ptr<char> card_description_keys{0x1FEEF0};

inline constexpr Ptr<char> first_card_description_key{0x1FFAA4};  // key of index 0

/// Keys of card indices 100 to 1, back to back, each padded to four bytes; that of index 0 follows at 0x2001BC.
inline constexpr Ptr<char> card_name_keys{0x1FFAB8};

inline constexpr Ptr<char> first_card_name_key{0x2001BC};  // key of index 0
inline constexpr Ptr<char> spell_12_description_key{0x2001C4};
inline constexpr Ptr<char> spell_10_description_key{0x2001E4};
inline constexpr Ptr<char> spell_8_description_key{0x200204};
inline constexpr Ptr<char> spell_5_description_key{0x200224};
inline constexpr Ptr<char> spell_2_description_key{0x200244};
inline constexpr Ptr<char> spell_1_description_key{0x200260};
inline constexpr Ptr<char> item_12_description_key{0x200280};
inline constexpr Ptr<char> item_10_description_key{0x2002A4};
inline constexpr Ptr<char> item_8_description_key{0x2002C8};
inline constexpr Ptr<char> item_5_description_key{0x2002EC};
inline constexpr Ptr<char> item_2_description_key{0x200310};
inline constexpr Ptr<char> item_1_description_key{0x200330};
inline constexpr Ptr<char> item_43_name_key{0x200354};
inline constexpr Ptr<char> item_42_name_key{0x200360};
inline constexpr Ptr<char> item_41_name_key{0x200368};
inline constexpr Ptr<char> item_40_name_key{0x200374};
inline constexpr Ptr<char> item_39_name_key{0x200380};
inline constexpr Ptr<char> item_38_name_key{0x200388};
inline constexpr Ptr<char> item_34_name_key{0x200398};
inline constexpr Ptr<char> item_32_name_key{0x2003B4};
inline constexpr Ptr<char> item_31_name_key{0x2003C0};
inline constexpr Ptr<char> item_30_name_key{0x2003CC};
inline constexpr Ptr<char> item_33_name_key{0x2003DC};
inline constexpr Ptr<char> item_21_name_key{0x2003F4};  // also of item 26
inline constexpr Ptr<char> item_20_name_key{0x2003FC};
inline constexpr Ptr<char> item_19_name_key{0x200408};
inline constexpr Ptr<char> item_18_name_key{0x200418};
inline constexpr Ptr<char> item_16_name_key{0x200428};
inline constexpr Ptr<char> item_12_name_key{0x200438};
inline constexpr Ptr<char> item_10_name_key{0x200448};
inline constexpr Ptr<char> item_9_name_key{0x200458};
inline constexpr Ptr<char> item_8_name_key{0x20046C};
inline constexpr Ptr<char> item_5_name_key{0x20047C};
inline constexpr Ptr<char> item_2_name_key{0x20048C};
inline constexpr Ptr<char> item_1_name_key{0x200498};

}  // namespace title
