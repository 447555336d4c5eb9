// Draws the inventory page and the strip with the four counters.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> inventory_page_is_open{0x32E168};

/// 4 entries; 256 x 128 texels, drawn into while the page is open.
inline constexpr Ptr<Ptr<TextureRecord>> inventory_surfaces{0x32E180};

/// 10 entries; of inventory_pictures while they are in use, else null.
inline constexpr Ptr<Ptr<TextureRecord>> inventory_textures{0x32E190};

inline constexpr Ptr<Ptr<ResourceRecord>> inventory_pictures{0x32E1B8};  // 10 entries; the digits
inline constexpr Ptr<Ptr<TextureRecord>> counter_strip_texture{0x32E1E0};
inline constexpr Ptr<Ptr<ResourceRecord>> counter_strip_picture{0x32E1E4};
inline constexpr Ptr<u32> inventory_level{0x32E1EC};       // level for which the inventory display was loaded; 0: none
inline constexpr Ptr<u32> inventory_page_phase{0x32E1F4};  // 0: opened, 3: closed

inline constexpr Ptr<char> counter_strip_picture_name{0x1FC6DC};
inline constexpr Ptr<char> inventory_picture_9_name{0x1FC6FC};
inline constexpr Ptr<char> inventory_picture_8_name{0x1FC720};
inline constexpr Ptr<char> inventory_picture_7_name{0x1FC744};
inline constexpr Ptr<char> inventory_picture_6_name{0x1FC768};
inline constexpr Ptr<char> inventory_picture_5_name{0x1FC78C};
inline constexpr Ptr<char> inventory_picture_4_name{0x1FC7B0};
inline constexpr Ptr<char> inventory_picture_3_name{0x1FC7D4};
inline constexpr Ptr<char> inventory_picture_2_name{0x1FC7F8};
inline constexpr Ptr<char> inventory_picture_1_name{0x1FC81C};
inline constexpr Ptr<char> inventory_picture_0_name{0x1FC840};

/// Belongs to the inventory drawing; neither it nor its arguments are explained yet.
inline constexpr Original<void()> inventory_hud_draw_detail{0x00029050};

/// Room callback: opens the inventory page when its room becomes active.
void inventory_hud_open(Ptr<RoomRecord> room, u32 user);

/// Room callback: closes the inventory page when its room goes.
void inventory_hud_close(Ptr<RoomRecord> room, u32 user);

/// Takes the page's ten pictures and the strip picture at level set-up.
void inventory_hud_load();

/// Frees the page's surfaces and pictures at level tear-down.
void inventory_hud_release();

/// Writes changed counters on their surfaces, before the frame of the screen begins.
inline constexpr Original<void()> inventory_hud_draw_strip{0x00029740};

/// Draws the open inventory page, or a counter's change, each frame.
inline constexpr Original<void()> inventory_hud_draw_page{0x000299F0};

}  // namespace title
