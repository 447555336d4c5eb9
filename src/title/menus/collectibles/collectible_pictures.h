// Loads the pictures that the collectibles screen shows and gives them back.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// File name and resource of a picture of the collectibles screen.
struct CollectiblePicture {
    Ptr<char> name;  // of the picture file; null ends the table of maps
    Ptr<ResourceRecord> picture;
};
static_assert(sizeof(CollectiblePicture) == 8);

/// Ask for the six pictures of items and give them back. They stay loaded until all who asked have given them back.
void collectible_picture_demand_items();
void collectible_picture_drop_items();

/// Loads the used-up picture of item 35 or 48 in place of the old one; other items do nothing.
void collectible_picture_reload_used_item(u32 item);

/// Writes the key of a card's first spoken line into the buffer and returns its length.
u32 card_label_format_first(Ptr<char> buffer, s16 card_index);

/// Writes the key of a card's second spoken line into the buffer and returns its length.
u32 card_label_format_second(Ptr<char> buffer, s16 card_index);

/// Gives the six item pictures back and returns to the screen's second page.
void collectible_picture_end_item_detail();

/// Gives the six item pictures back and returns to the main page or to the state before the row presentation.
void collectible_picture_end_row();

/// Loads the picture of a card, by its index, in place of the one shown; unknown cards do nothing.
void collectible_picture_show_card(s16 card_index);

/// Gives the status page's pictures back and returns to the screen's second page.
void collectible_picture_end_status_page();

/// Gives the three pictures of the map page back.
void collectible_picture_drop_map();

/// Gives the shown entry picture back and returns to the screen's second page.
void collectible_picture_end_marked();

/// Asks for the pictures of the tracked entries and for the picture behind their notices.
void collectible_picture_request_tracked();

/// Gives the pictures of the tracked entries and the picture behind their notices back.
void collectible_picture_drop_tracked();

/// Shows the picture of an entry, or the unknown picture while the entry is not marked; entries above 13 do nothing.
void collectible_picture_show_entry(u32 entry);

inline constexpr Array<CollectiblePicture, 6> grid_pictures{0x211910};  // by page

/// Of the marked entries; 13: shown for an entry that is not marked.
inline constexpr Array<CollectiblePicture, 14> entry_pictures{0x211958};

inline constexpr Array<Ptr<ResourceRecord>, 16> inventory_entry_pictures{0x330620};  // of entries 1 to 16

/// Fetched from inventory_entry_pictures.
inline constexpr Array<Ptr<TextureRecord>, 16> inventory_entry_textures{0x330664};

/// By tracked id, while its state is 1.
inline constexpr Array<Ptr<ResourceRecord>, 7> tracked_entry_pictures{0x330748};

/// By tracked id, in its other states.
inline constexpr Array<Ptr<ResourceRecord>, 7> finished_entry_pictures{0x330764};

/// Shown large for a card that is not owned.
inline constexpr Ptr<Ptr<ResourceRecord>> unknown_card_picture{0x330780};

inline constexpr Ptr<Ptr<ResourceRecord>> missing_card_thumbnail{0x330784};
inline constexpr Ptr<Ptr<ResourceRecord>> owned_card_thumbnail{0x330788};
inline constexpr Ptr<Ptr<ResourceRecord>> fourth_album_picture{0x33078C};  // loaded with the album, drawn by no page
inline constexpr Ptr<Ptr<ResourceRecord>> card_picture{0x330790};          // of the selected card; null: none
inline constexpr Ptr<Ptr<ResourceRecord>> entry_picture{0x330794};         // one of entry_pictures; null: none
inline constexpr Ptr<Ptr<ResourceRecord>> grid_picture{0x3307B4};          // one of grid_pictures; null: none

/// Background of the notice page and the map page.
inline constexpr Ptr<Ptr<ResourceRecord>> notice_picture{0x330878};

inline constexpr Ptr<Ptr<ResourceRecord>> map_picture{0x33087C};  // one of map_pictures; null: none
inline constexpr Ptr<Ptr<ResourceRecord>> map_marker_picture{0x330880};

}  // namespace title
