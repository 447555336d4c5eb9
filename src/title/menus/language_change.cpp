// Gives back what the menus show in the old language, and loads the same in the new one.
#include "title/menus/language_change.h"

#include <cstdio>

#include "guest/format.h"
#include "title/drawing/render_device.h"
#include "title/drawing/screen_box.h"
#include "title/hud/held_picture.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_state.h"
#include "title/menus/language_choice_page.h"
#include "title/system/player_progress.h"
#include "title/text/game_text.h"
#include "title/text/string_table.h"
#include "title/text/text_font.h"

namespace title {

// Swaps the font, string table and logo of the menus for those of the pending language. What
// depends on the old language is released first, then game_text_set_language makes the new one
// current, and only then are the new files loaded. load_logo comes late in that order because it
// picks its name by *game_language.
static void load_logo() {
    constexpr std::size_t name_size = 48;
    const auto file = Ptr<Ptr<ResourceRecord>>::of(logo_picture->file);
    const auto texture = Ptr<Ptr<TextureRecord>>::of(logo_picture->texture);
    held_picture_release(file, texture);
    const std::string name = format_message(logo_format, logo_names[*game_language]);
    std::snprintf(logo_file.get(), name_size, "%s", name.c_str());
    held_picture_load(logo_file, file, texture);
    logo_picture->material = screen_picture_material(logo_picture->texture);
}

GUEST_FUNCTION(sub_0001C890, game_text_apply_language);
void game_text_apply_language() {
    constexpr s32 none = -1;
    constexpr u32 menu_font = 2;
    if (*pending_language == none) {
        return;
    }
    // Waits for drawing that may still use the old font and logo, which are released below.
    render_device_finish();
    text_font_release(*frontend_font);
    if (*frontend_texts) {
        string_table_destroy(*frontend_texts);
    }
    // The player's option takes the value that the call returns, not the pending number itself.
    player_options->language = game_text_set_language(static_cast<u32>(*pending_language));
    *frontend_texts = game_text_load_table(frontend_text_name);
    *frontend_font = game_text_load_font(menu_font, frontend_text_name);
    load_logo();
    *pending_language = none;
}

}  // namespace title
