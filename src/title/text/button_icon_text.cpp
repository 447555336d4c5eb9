// Texts that show buttons: each token becomes a gap of spaces, and a picture is drawn over the gap.
#include "title/text/button_icon_text.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <string>

#include "guest/substitute.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/system/engine_config.h"
#include "title/system/text_compare.h"
#include "title/text/text_font.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

namespace {

constexpr u32 icon_count = 12, text_icon_limit = 10;

/// Stands before the gap of the first icon in a text, the next one before the second. No font has glyphs for these.
constexpr char first_mark = 0x10;

constexpr std::string_view token_begin = "[[", token_end = "]]";

f64 space_width() {
    return text_font_get_glyph(' ').width * f64{*text_scale_x};
}

constexpr Array<ButtonIconSize, 12> button_icon_sizes{0x3315E8};

u32 spaces_for(u32 icon) {
    const f64 space = space_width();
    return space > 0 ? static_cast<u32>(std::lround(button_icon_sizes[icon].width / space)) : 0;
}

/// The icon whose name follows in a text, or icon_count.
u32 find_icon(const char* text) {
    const GuestText rest(text);
    const auto follows = [&](Ptr<char> name) {
        return name && *name && text_compare_start(name, rest, static_cast<u32>(std::strlen(name.get()))) == 0;
    };
    u32 icon = 0;
    while (icon < icon_count && !follows(button_icon_tokens[icon])) {
        ++icon;
    }
    return icon;
}

constexpr Ptr<u32> text_icon_count{0x3315E0};         // 0 to 10
constexpr Ptr<u32> text_icon_work_value{0x331674};    // 15 after each text with icons
constexpr Array<u32, 10> text_icon_places{0x331678};  // index in the text at which each icon stands

/// Button icons of the text drawn last, 0 to 11. These records are for the one text that is being drawn.
constexpr Array<u32, 10> text_icon_ids{0x3315B8};

/// Replaces all tokens by gaps and notes their icons.
void make_gaps(std::string& text) {
    *text_icon_count = 0;
    *text_icon_work_value = 15;
    for (std::size_t at = 0; (at = text.find(token_begin, at)) != text.npos && *text_icon_count < text_icon_limit;) {
        const u32 icon = find_icon(&text[at + token_begin.size()]);
        if (icon == icon_count) {
            ++at;
            continue;
        }
        const u32 index = (*text_icon_count)++;
        text_icon_ids[index] = icon;
        text_icon_places[index] = static_cast<u32>(at);
        std::size_t token_size = token_begin.size() + std::strlen(button_icon_tokens[icon].get());
        if (text.compare(at + token_size, token_end.size(), token_end) == 0) {
            token_size += token_end.size();  // where it is no part of the name
        }
        const std::string gap = static_cast<char>(first_mark + index) + std::string(spaces_for(icon), ' ');
        text.replace(at, token_size, gap);
        at += gap.size();
    }
}

void break_lines(std::string& text) {
    for (std::size_t at = 0; (at = text.find("\\n", at)) != text.npos;) {
        text[at++] = '\r';
        text[at++] = '\n';
    }
}

constexpr Array<Vec2, 10> text_icon_positions{0x331720};  // on the screen

/// In the middle of its gap and of the text's line.
void draw_icon(u32 index) {
    const u32 icon = text_icon_ids[index];
    const ButtonIconSize size = button_icon_sizes[icon];
    if (!button_icon_textures[icon]) {
        return;
    }
    const f64 line_height = f64{(*text_font)->line_height} * *text_scale_y;
    const Vec2 gap = text_icon_positions[index];
    const f32 left = static_cast<f32>(gap.x + (spaces_for(icon) * space_width() - size.width) * 0.5);
    const f32 top = static_cast<f32>(gap.y + (line_height - size.height) * 0.5);
    const f32 opacity = static_cast<f32>(*text_colour >> 24) / 255;
    screen_picture_draw(button_icon_textures[icon], left, top, left + size.width, top + size.height,
                        {1, 1, 1, opacity});
}

}  // namespace

GUEST_FUNCTION(sub_00050550, button_icon_text_draw);
void button_icon_text_draw(Ptr<char> format, FormatValues values) {
    std::string text = format_message(format, values);
    make_gaps(text);
    break_lines(text);
    text.resize(std::min<std::size_t>(text.size(), text_line_size - 1));

    constexpr Vec2 nowhere{-1000, -1000};
    std::ranges::fill(text_icon_positions, nowhere);
    const GuestText drawn(text), as_it_stands("%s");
    if (*text_icon_count) {
        *glyph_hook = button_icon_text_glyph;
    }
    text_layout_draw(0, drawn);
    *glyph_hook = nullptr;
    *icon_text_height = static_cast<f32>(text_layout_measure_height(as_it_stands, Ptr<char>(drawn)));

    const TextWindow window;
    for (u32 i = 0; i < *text_icon_count; ++i) {
        draw_icon(i);
    }
}

GUEST_FUNCTION(sub_000501E0, button_icon_text_glyph);
void button_icon_text_glyph(u32 code, const Vec2& top_left, const Vec2& bottom_right, u32 colour, const Vec2& u_range,
                            const Vec2& v_range) {
    if (const u32 index = code - first_mark; index < *text_icon_count) {
        text_icon_positions[index] = top_left;
    } else if (bottom_right.x > top_left.x) {
        text_font_draw_glyph(top_left, bottom_right, colour, u_range, v_range);
    }
}

constexpr Array<Ptr<ResourceRecord>, 12> button_icon_pictures{0x3316F0};

GUEST_FUNCTION(sub_000501B0, button_icons_release);
void button_icons_release() {
    for (u32 icon = 0; icon < icon_count; ++icon) {
        const Ptr<ResourceRecord> picture = button_icon_pictures[icon];
        if (picture && picture->fetch_count) {
            --picture->fetch_count;
        }
        resource_release(picture);
        button_icon_pictures[icon] = nullptr;
        button_icon_textures[icon] = nullptr;
    }
}

/// An icon without a name here is left out on every platform.
constexpr Array<const ButtonIconPicture, 12> button_icon_pictures_base{0x211F58};

/// Each: for another platform.
constexpr Array<const ButtonIconPicture, 12> button_icon_pictures_second{0x211FB8};
constexpr Array<const ButtonIconPicture, 12> button_icon_pictures_third{0x212018};

/// Which table belongs to which platform is written in the game's own code.
static void load_icons() {
    constexpr Ptr<const ButtonIconPicture> tables[] = {button_icon_pictures_base, button_icon_pictures_second,
                                                       button_icon_pictures_third, button_icon_pictures_base};
    const Ptr<const ButtonIconPicture> table = tables[engine_config->platform % std::size(tables)];
    for (u32 icon = 0; icon < icon_count; ++icon) {
        const ButtonIconPicture& row = table[icon];
        const bool is_there = button_icon_pictures_base[icon].name && row.name;
        button_icon_sizes[icon] = is_there ? ButtonIconSize{row.width, row.height} : ButtonIconSize{};
        const GuestText file(is_there ? format_message(button_icon_file_format, row.name) : "");
        button_icon_pictures[icon] = is_there ? resource_acquire(file) : nullptr;
        button_icon_textures[icon] = resource_fetch(button_icon_pictures[icon]).as<TextureRecord>();
    }
}
GUEST_SUBSTITUTE(sub_00050060, load_icons);

}  // namespace title
