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

inline constexpr Ptr<f32> icon_text_height{0x331618};  // of the text drawn last
inline constexpr Array<Ptr<TextureRecord>, 12> button_icon_textures{0x331638};

/// Stand behind [[ in a text.
inline constexpr Array<const Ptr<char>, 12> button_icon_tokens{0x211F28};

inline constexpr Text button_icon_file_format{0x2037D4, "ui\\%s.tga"};  // one text; also of the action pictures

}  // namespace title
