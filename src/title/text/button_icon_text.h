// Draws texts with pictures of the controller's buttons inside them.
#pragma once

#include "guest/format.h"
#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// File and size of a button picture.
struct ButtonIconPicture {
    Ptr<char> name;  // null: this icon has no picture
    u16 width;
    u16 height;
};
static_assert(sizeof(ButtonIconPicture) == 8);

/// Size of a button picture inside a text.
struct ButtonIconSize {
    u16 width;
    u16 height;
};
static_assert(sizeof(ButtonIconSize) == 4);

/// 10 entries; button icons of the text drawn last, 0 to 11. These records are for the one text that is being drawn.
inline constexpr Ptr<u32> text_icon_ids{0x3315B8};

inline constexpr Ptr<u32> text_icon_count{0x3315E0};                      // 0 to 10
inline constexpr Ptr<ButtonIconSize> button_icon_sizes{0x3315E8};         // 12 entries
inline constexpr Ptr<f32> icon_text_height{0x331618};                     // of the text drawn last
inline constexpr Ptr<Ptr<TextureRecord>> button_icon_textures{0x331638};  // 12 entries
inline constexpr Ptr<u32> text_icon_work_value{0x331674};                 // 15 after each text with icons

/// 10 entries; index in the text at which each icon stands.
inline constexpr Ptr<u32> text_icon_places{0x331678};

inline constexpr Ptr<Ptr<ResourceRecord>> button_icon_pictures{0x3316F0};  // 12 entries
inline constexpr Ptr<Vec2> text_icon_positions{0x331720};                  // 10 entries; on the screen

/// 12 entries; stand behind [[ in a text.
inline constexpr Ptr<const Ptr<char>> button_icon_tokens{0x211F28};

/// 12 entries; an icon without a name here is left out on every platform.
inline constexpr Ptr<const ButtonIconPicture> button_icon_pictures_base{0x211F58};

/// Each: 12 entries; for another platform.
inline constexpr Ptr<const ButtonIconPicture> button_icon_pictures_second{0x211FB8};
inline constexpr Ptr<const ButtonIconPicture> button_icon_pictures_third{0x212018};

inline constexpr Ptr<char> button_icon_file_format{0x2037D4};  // one text; also of the action pictures

/// Loads the twelve button pictures of the controller in use.
inline constexpr Original<void()> button_icons_load{0x00050060};

/// Releases the twelve button pictures.
void button_icons_release();

/// Takes the glyphs of a text with icons: draws them, and notes where the gap for an icon begins.
void button_icon_text_glyph(u32 code, const Vec2& top_left, const Vec2& bottom_right, u32 colour, const Vec2& u_range,
                            const Vec2& v_range);

/// Formats a text like printf and draws it with pictures in place of its button tokens, "[[" and a name. A backslash
/// and an n break the line.
void button_icon_text_draw(Ptr<char> format, FormatValues values = {});

}  // namespace title
