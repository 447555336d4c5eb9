// Loads the pictures, texts and sounds of the collectibles screen at level start.
#pragma once

#include "guest/guest.h"
#include "title/drawing/material_block.h"
#include "title/records.h"

namespace title {

/// Picture file with its texture.
struct FetchedPicture {
    Ptr<ResourceRecord> file;    // null: not loaded
    Ptr<TextureRecord> texture;  // data of file
};
static_assert(sizeof(FetchedPicture) == 8);

/// Picture of the collectibles screen with its file name and the way it is drawn.
struct PagePicture {
    char file_name[48];  // one of several, by platform
    Ptr<ResourceRecord> file;
    Ptr<TextureRecord> texture;  // data of file
    MaterialBlock material;      // how it is drawn; holds the texture too
};
static_assert(sizeof(PagePicture) == 140);

/// Sound file of the collectibles screen with the voice that plays it.
struct ScreenSound {
    Ptr<ResourceRecord> file;  // null: not loaded
    u8 unknown_4[4];
    Ptr<SoundVoice> voice;
};
static_assert(sizeof(ScreenSound) == 12);

/// Tears the presentation down and gives back all pictures, texts and sounds of the screen.
void collectibles_screen_resources_release();

/// Resets the screen at level start and loads its pictures, sounds and texts.
inline constexpr Original<void()> collectibles_screen_resources_load{0x000410F0};

namespace PageTurnPictures {
enum PageTurnPicture : u32 { previous_button, next_button, previous_arrow, next_arrow };
}
using PageTurnPictures::PageTurnPicture;
inline constexpr Array<PagePicture, 4> page_turn_pictures{0x3300FC};

/// By the number that bean_counter_picture_index returns.
inline constexpr Array<Ptr<ResourceRecord>, 12> bean_pictures{0x33032C};

namespace SlotPictures {
enum SlotPicture : u32 { unused, slot_frame, cursor_frame, corner_panel };
}
using SlotPictures::SlotPicture;
inline constexpr Array<PagePicture, 4> slot_pictures{0x330360};

namespace IconPictures {
enum IconPicture : u32 { task, challenge, best_score, completed_mark, inventory_corner, buttons };
}
using IconPictures::IconPicture;
inline constexpr Array<FetchedPicture, 6> icon_pictures{0x3305E8};

inline constexpr Ptr<Ptr<ResourceRecord>> dimmed_flight_picture{0x330618};  // for item 32 while the hero cannot use it

inline constexpr Array<Ptr<char>, 16> inventory_entry_names{0x3306EC};  // of entries 1 to 16

inline constexpr Array<ScreenSound, 7> collectibles_sounds{0x33088C};  // by CollectiblesSound

}  // namespace title
