// The player's language, and the texts and fonts that belong to it.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/text/game_text.h"

#include <string>

#include "guest/substitute.h"
#include "title/files/file_path.h"
#include "title/text/string_table.h"
#include "title/text/text_font.h"
#include "title/text/text_state.h"

namespace title {

GUEST_FUNCTION(sub_0002A9F0, game_text_find);
Ptr<char> game_text_find(Ptr<char> key) {
    const Ptr<char> text = string_table_find_text(key);
    return text ? text : key;
}

GUEST_FUNCTION(sub_0002A790, game_text_set_language);
u32 game_text_set_language(u32 language) {
    return *game_language = language;
}

GUEST_FUNCTION(sub_0002A7C0, game_text_get_language);
u32 game_text_get_language() {
    return *game_language;
}

GUEST_FUNCTION(sub_0002A7A0, game_text_get_region);
u32 game_text_get_region() {
    return *console_region;
}

GUEST_FUNCTION(sub_0002A7B0, game_text_get_console_language);
u32 game_text_get_console_language() {
    return *console_language;
}

GUEST_FUNCTION(sub_0002A7D0, game_text_get_buttons_swapped);
bool game_text_get_buttons_swapped() {
    return *buttons_are_swapped;
}

namespace {

/// A number outside the table leaves the language as it is.
void derive_language() {
    constexpr u32 of_region_1[] = {1, 0}, of_region_2[] = {3, 4, 0, 13, 11, 1}, of_region_0[] = {0, 13, 11, 1, 0};
    const std::span<const u32> regions[] = {of_region_0, of_region_1, of_region_2};
    if (*console_region < std::size(regions)) {
        const std::span<const u32> languages = regions[*console_region];
        if (const u32 index = *console_language - 1; index < languages.size()) {
            *game_language = languages[index];
        }
    }
}

/// The name that a file has in the current language: "texts\\", "ui" -> "texts\\ui_german".
std::string name_in_language(const char* folder, Ptr<char> name) {
    constexpr u32 language_count = 17;
    const u32 language = *game_language < language_count ? *game_language : 0;
    return std::string(folder) + name.get() + "_" + language_names[language].get();
}

Ptr<StringTable> load_table(Ptr<char> name) {
    return string_table_load(GuestText(name_in_language("texts\\", name) + ".txt"));
}

/// A language without a font of its own has the plain one, with the letters of all languages.
Ptr<FontRecord> load_font(u32, Ptr<char> name) {
    const std::string own = name_in_language("fonts\\", name);
    const bool has_own = file_path_exists(GuestText(own + ".fnt"));
    const Ptr<FontRecord> font = text_font_load(GuestText(has_own ? own : "fonts\\plain"));
    text_set_font(font);
    return font;
}

}  // namespace

GUEST_SUBSTITUTE(sub_0002A7E0, derive_language);
GUEST_SUBSTITUTE(sub_0002A970, load_table);
GUEST_SUBSTITUTE(sub_0002A8A0, load_font);

}  // namespace title
