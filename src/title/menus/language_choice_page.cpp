// A language counts when the page is left, because texts, font and logo are loaded anew.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/menus/language_choice_page.h"

#include <algorithm>
#include <cstring>

#include "guest/substitute.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/input/active_pad.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_rows.h"
#include "title/menus/frontend_state.h"
#include "title/menus/language_change.h"
#include "title/menus/menu_input.h"
#include "title/progress/save_manager.h"
#include "title/system/player_progress.h"
#include "title/text/game_text.h"

namespace title {

// Runs the page on which the player picks a language. Opening it notes the present language and
// prepares the list; input moves *language_row, and confirming only stores the choice in
// *pending_language. The texts stay as they are until language_choice_page_close applies that
// choice. Rows and languages are different numbers: offered_languages turns a row into a language,
// which then indexes names and textures.
constexpr u32 language_count = 17;

void language_choice_page_open() {
    *previous_language = player_options->language;
    language_choice_page_prepare();
}

void language_choice_page_close() {
    for (const Ptr<ResourceRecord> picture : language_pictures) {
        // One fetch of each picture is given back, for the one that prepare makes. The test keeps
        // a count of zero from being lowered further.
        if (picture && picture->fetch_count) {
            --picture->fetch_count;
        }
    }
    game_text_apply_language();
}

static void go_back() {
    frontend_page_play_sound(MenuSound::back);
    player_options->language = *previous_language;
    // Once a page change is under way the back button no longer clears the pending language, so a
    // choice already confirmed still takes effect.
    if (!*frontend_fades_out) {
        frontend_page_change(FrontendPage::main_menu);
        *pending_language = -1;
    }
}

constexpr Array<s32, 17> offered_languages{0x322D58};  // -1 behind the last one

static void take_language() {
    frontend_page_play_sound(MenuSound::confirm);
    if (!*frontend_fades_out) {  // else he has chosen already, or gone back
        *pending_language = offered_languages[*language_row];
        frontend_page_change(*must_choose_language ? FrontendPage::left : FrontendPage::main_menu);
    }
}

constexpr Ptr<f32> highlight_time{0x322DB0};  // set at each move; nothing reads it

GUEST_FUNCTION(sub_0001F3F0, language_choice_page_input);
void language_choice_page_input() {
    constexpr Number highlight_duration{0x1FB5A0, 1.2};
    const MenuInput input = menu_input_read(*frontend_pad);
    // A player who must choose can't go back. Otherwise back is tested first and wins over a
    // confirm or a move in the same frame.
    if (input.back && !*must_choose_language) {
        return go_back();
    }
    // With an empty list going back still works, but confirming must not: the first entry would be
    // -1, which means that no language is pending.
    if (*offered_language_count <= 0) {
        return;
    }
    if (input.confirm) {
        return take_language();
    }
    if (input.up || input.down) {
        *highlight_time = highlight_duration;
        *language_row = frontend_page_move(*language_row, *offered_language_count, input);
    }
}

// ---- For a title whose own code for them is not there ----

namespace {

constexpr Array<Ptr<TextureRecord>, 17> language_textures{0x324BD0};  // data of language_pictures

/// Those of the console's region for which the disc has texts, each once.
void prepare() {
    // Numbers of languages in the order of the rows, one line for each region; -1 fills up the
    // shorter lines.
    constexpr s32 regions[][6] = {{0, 13, 11, 1, -1, -1}, {1, 0, -1, -1, -1, -1}, {3, 4, 0, 13, 11, 1}};
    const auto offered = offered_languages;
    // Clears entries of an earlier call, so that -1 stands behind the last language even if the
    // list is now shorter.
    std::ranges::fill(offered, -1);
    s32 count = 0;
    // Compares names, not numbers, so two languages with the same name get one row, and the first
    // in the region's order wins.
    const auto is_offered = [&](Ptr<char> name) {
        return std::any_of(offered.begin(), offered.begin() + count,
                           [&](s32 other) { return std::strcmp(language_names[other].get(), name.get()) == 0; });
    };
    // Regions above 2 use the last line. If in region 0 only the texts of 11 are missing and the
    // names differ, the list becomes 0, 13, 1 and the count 3.
    for (const s32 language : regions[std::min(*console_region, 2u)]) {
        if (language < 0 || is_offered(language_names[language])) {
            continue;
        }
        const std::string texts =
            std::string("texts\\") + frontend_text_name.get() + "_" + language_names[language].get() + ".txt";
        if (file_path_exists(GuestText(texts))) {
            offered[count++] = language;
        }
    }
    *offered_language_count = count;
    // The cursor starts on the current language, or on the first row if that one is not offered.
    const auto current = std::ranges::find(offered, static_cast<s32>(*game_language));
    *language_row = current == offered.end() ? 0 : static_cast<s32>(current - offered.begin());
    // Fetches the pictures of all 17 languages, offered or not, because language_choice_page_close
    // goes through all 17 as well.
    for (u32 i = 0; i < language_count; ++i) {
        language_textures[i] = resource_fetch(language_pictures[i]).as<TextureRecord>();
    }
}
GUEST_SUBSTITUTE(sub_0001ECF0, prepare);

void draw_page() {
    constexpr f32 x = 110, first_y = 130, spacing = 44;
    frontend_page_draw_title("languages");
    const s32 chosen = *language_row;
    for (s32 row = 0; row < *offered_language_count; ++row) {
        const std::string key = std::string("language_") + language_names[offered_languages[row]].get();
        // Row 2 is drawn at 130 + 2 * 44 = 218.
        frontend_row_draw(frontend_text(key.c_str()), row, chosen, x, first_y + spacing * static_cast<f32>(row), 1.3f);
    }
    // With nothing offered the entry would be -1 and no valid index. A language without a texture
    // just shows no picture.
    if (*offered_language_count > 0) {
        if (const Ptr<TextureRecord> picture = language_textures[offered_languages[chosen]]) {
            screen_picture_draw(picture, 380, 240, 636, 496);
        }
    }
    frontend_row_draw_label();
    // The hint is left out exactly when language_choice_page_input ignores the back button.
    if (!*must_choose_language) {
        frontend_row_draw_value();
    }
}
GUEST_SUBSTITUTE(sub_00020E00, draw_page);

}  // namespace

}  // namespace title
