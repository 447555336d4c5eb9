// A notice leads back to the list of tracked entries.
#include "title/menus/collectibles/notice_page.h"

#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/collectibles_sounds.h"
#include "title/menus/collectibles/flat_page.h"
#include "title/menus/collectibles/presentation_pages.h"
#include "title/menus/collectibles/spell_button_panel.h"
#include "title/menus/collectibles/tracked_entry_page.h"
#include "title/menus/level_save_screen.h"
#include "title/system/case_table.h"
#include "title/system/engine_config.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/text/game_text.h"
#include "title/text/text_state.h"

namespace title {

/// The picture of all buttons has the one that leads back in one of its quarters.
static void draw_button() {
    // The platform picks a place here and the place picks a quarter in cases. The quarter is given
    // as a share of the picture, so 0.5f is halfway along it.
    constexpr Array<const u32, 4> notice_button_entries{0x3E984};  // by platform
    constexpr struct {
        u32 place;
        Vec2 quarter;
    } cases[] = {{0x3E830, {0, 0}}, {0x3E87A, {0, 0}}, {0x3E8C0, {0, 0.5f}}};
    const auto* const found = find_case(cases, notice_button_entries, engine_config->platform);
    // A platform without a case gets no button, while the caption beside it is still drawn.
    if (found) {
        page_button_draw(found->quarter, 276, 324, 388, 436);
    }
}

GUEST_FUNCTION(sub_000368B0, notice_page_update);
void notice_page_update() {
    // This control is the one way out of the page; the other pages' changes with next and previous
    // do not apply here.
    if (pad_control(fourth_action_control).press) {
        collectibles_sound_play(CollectiblesSound::leave);
        *collectibles_state = CollectiblesState::tracked_entries;
    }
}

GUEST_FUNCTION(sub_0003E600, notice_page_draw);
void notice_page_draw() {
    constexpr Ptr<char> keys[] = {Text{0x1FD000, "notice 1"}, Text{0x1FCFE0, "notice 2"}, Text{0x1FCFC0, "notice 3"},
                                  Text{0x1FCFA4, "notice 4"}, Text{0x1FCF88, "notice 5"}, Text{0x1FCF70, "notice 6"}};
    constexpr Number smaller{0x201130, 0.9}, smallest{0x201134, 0.85};
    constexpr u32 long_language = 6;  // its texts need more room
    constexpr Vec4 black{0, 0, 0, 1};
    // The picture stays in use until the function ends. Without it nothing is drawn, not even the
    // button panel.
    const ResourceUse<TextureRecord> picture(*notice_picture);
    if (!picture) {
        return;
    }
    screen_picture_draw(picture, 192, 112, 448, 368);
    const f64 scale = *game_language == long_language ? f64{smallest} : f64{smaller};
    // Tracked ids count from 1 and keys from 0: id 3 takes keys[2], id 0 gives -1 and no text, and
    // ids above 6 have none either.
    const s32 entry = player_progress->tracked_ids[*tracked_entry_cursor] - 1;
    if (entry >= 0 && entry < std::ssize(keys)) {
        FlatText{.colour = black, .scale = scale}.set();
        // Comes after set(), because wraps also decides how a text stands to the pen.
        text_set_wrapped_layout(TextAlignment::centred, TextAlignment::centred);
        // The window runs from 201 to 439, 9 inside the picture on both sides. The pen's 119 is
        // half its width, and 201 + 119 = 320 is the picture's middle.
        text_set_window(201, 0, 238, 480);
        page_notice_draw(game_text_find(keys[entry]), 119, 240);
        // The caption stands below the picture and has to be free of the notice's window.
        text_use_whole_screen();
    }
    draw_button();
    FlatText{.colour = gold, .scale = scale}.set();
    text_set_wrapped_layout(TextAlignment::left, TextAlignment::centred);
    page_text_draw(game_text_find(select_caption_key), 332, 412);
    spell_button_panel_draw();
}

}  // namespace title
