// The game's texts in the player's language, and the change to another one.
#include "title/text/game_text.h"

#include "support/disc_test.h"
#include "support/drawing_test.h"
#include "title/drawing/texture_file.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_state.h"
#include "title/menus/language_change.h"
#include "title/menus/language_choice_page.h"
#include "title/system/player_progress.h"
#include "title/text/text_font.h"
#include "title/text/text_state.h"

using namespace title;

namespace {

Ptr<void> load_picture(Ptr<char>) {
    return heap_new<TextureRecord>();
}
GUEST_FUNCTION(sub_001EE100, load_picture);

void release_picture(Ptr<char>, Ptr<void> picture) {
    heap_free(picture);
}
GUEST_FUNCTION(sub_001EE110, release_picture);

using GameTextTest = DrawingTestOn<DiscTest>;

TEST_F(GameTextTest, ATextWithoutTranslationIsItsKey) {
    const GuestText key("unheard of");
    // The result is the very pointer that was passed, not a copy, so it lasts no longer than the
    // caller's key.
    EXPECT_EQ(game_text_find(key), Ptr<char>(key));
}

TEST_F(GameTextTest, TheConsoleTellsTheLanguage) {
    const struct {
        u32 region, setting, language;
    } cases[] = {{1, 1, 1}, {1, 2, 0}, {2, 1, 3}, {2, 6, 1}, {1, 3, 9}, {2, 0, 9}, {2, 7, 9}, {3, 1, 9}};
    for (const auto& one : cases) {
        // 9 is put in first to show whether a language is written at all: region 1 with setting 2
        // gives 0, while region 1 with setting 3 has no entry and leaves the 9.
        game_text_set_language(9);
        *console_region = one.region;
        *console_language = one.setting;
        game_text_derive_language();
        EXPECT_EQ(game_text_get_language(), one.language) << one.region << " " << one.setting;
    }
}

TEST_F(GameTextTest, APickedLanguageReplacesTheOldOne) {
    start_resource_cache();
    texture_file_register();
    // Pictures of type "tex" are empty records here, but the font's tga goes through the real
    // loader and therefore comes from the samples.
    resource_type_register(GuestText("tex"), load_picture, release_picture);
    std::filesystem::create_directories(folder + "/texts");
    std::filesystem::create_directories(folder + "/fonts");
    write("texts/ui_english.txt", "start Start\r\n");
    write("texts/ui_german.txt", "start Beginnen\r\n");
    write("fonts/plain.tga", read_sample("fonts/plain.tga"));
    write("fonts/plain.fnt", read_sample("fonts/plain.fnt"));

    // A choice is only noted in pending_language; game_text_apply_language carries it out, and -1
    // means that there is nothing to do.
    const auto pick = [](s32 language) {
        *pending_language = language;
        game_text_apply_language();
        return std::string(game_text_find(GuestText("start")).get());
    };
    EXPECT_EQ(pick(0), "Start");
    // Blocks are counted when English is already loaded, so that the return to English at the end
    // can be compared with the same state.
    const u32 blocks = heap()->block_count;
    const Ptr<ResourceRecord> logo = logo_picture->file;
    EXPECT_EQ(logo->fetch_count, 1);
    EXPECT_EQ(pick(-1), "Start");
    EXPECT_EQ(pick(1), "Beginnen");
    EXPECT_EQ(player_options->language, 1u);
    // The request is cleared once it is done; otherwise the next call would load everything again.
    EXPECT_EQ(*pending_language, -1);
    // The change loads a font as well, and the text state must point to the one that the menus
    // hold now.
    EXPECT_EQ(text_get_font(), *frontend_font);
    EXPECT_GT(text_font_get_glyph(0xE4).width, 0) << "a with two dots";
    EXPECT_EQ(pick(0), "Start");
    EXPECT_EQ(heap()->block_count, blocks) << "what the old language had is free again";
}

}  // namespace
