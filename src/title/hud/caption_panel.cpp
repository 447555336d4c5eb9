// Scripts open the caption panel, and play goes on when the player has closed it.
#include "title/hud/caption_panel.h"

#include "guest/substitute.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/held_picture.h"
#include "title/hud/quest_item_notice.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/levels/level_record.h"
#include "title/menus/pause_menu.h"
#include "title/system/game_state.h"
#include "title/text/button_icon_text.h"
#include "title/text/game_text.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

constexpr s16 page_count = 7;

GUEST_FUNCTION(sub_0002FB90, caption_panel_create);
void caption_panel_create() {
    const FileFolder folder(hud_picture_folder);
    *caption_page_picture = resource_acquire_idle(notice_picture_name);
}

GUEST_FUNCTION(sub_0002FBC0, caption_panel_release);
void caption_panel_release() {
    if (*caption_page_state == CaptionPageState::showing || *caption_page_state == CaptionPageState::closing) {
        resource_drop_demand(*caption_page_picture);  // the level ends before the player has closed the panel
        *caption_page_state = CaptionPageState::requested;
    }
    resource_release_idle(*caption_page_picture);
    *caption_page_picture = nullptr;
}

constexpr Ptr<s16> caption_page{0x32E616};         // 0 to 6
constexpr Ptr<s32> caption_page_frames{0x32E620};  // since the panel opened

GUEST_FUNCTION(sub_000300B0, caption_panel_open);
void caption_panel_open(s16 page) {
    if (page < 0 || page >= page_count) {
        return;
    }
    *caption_page = page;
    *caption_page_state = CaptionPageState::requested;
    if (*game_state != GameState::loading) {
        game_state_set(GameState::caption_pages);
        *caption_page_frames = 0;
        resource_demand(*caption_page_picture);
    }
}

/// Text and picture appear together. Nobody can have read them before.
static bool is_visible() {
    const Ptr<ResourceRecord> picture = *caption_page_picture;
    return !picture || picture->state != ResourceRecord::loading;
}

GUEST_FUNCTION(sub_0002FBE0, caption_panel_update);
void caption_panel_update() {
    constexpr s32 least_frames = 5;  // for which the panel stays
    switch (*caption_page_state) {
        case CaptionPageState::requested:
            level_record_store_current();
            *caption_page_state = CaptionPageState::showing;
            break;
        case CaptionPageState::showing:
            if (is_visible() && ++*caption_page_frames > least_frames && pad_control(confirm_control).press) {
                *caption_page_state = CaptionPageState::closing;
            }
            break;
        case CaptionPageState::closing:
            resource_drop_demand_later(*caption_page_picture);
            *caption_page_state = CaptionPageState::closed;
            break;
        case CaptionPageState::closed:
            break;
    }
}

GUEST_FUNCTION(sub_00030090, caption_panel_take_finished);
bool caption_panel_take_finished() {
    if (*caption_page_state != CaptionPageState::closed) {
        return false;
    }
    *caption_page_state = CaptionPageState::requested;
    return true;
}

constexpr Array<const Ptr<char>, 7> caption_page_keys{0x211704};  // text of each page

/// The text stands on the picture, and what the player can do below it.
static void draw() {
    const ResourceUse<TextureRecord> picture(*caption_page_picture);
    if (!picture || *caption_page < 0 || *caption_page >= page_count) {
        return;
    }
    render_set_world(identity);
    render_reset_draw_state();
    screen_picture_draw(picture, 192, 112, 448, 368);

    text_reset_material();
    text_set_wrapped_layout(TextAlignment::centred, TextAlignment::centred);
    text_set_scale(0.9f);
    text_set_colour(0, 0, 0, 1);
    text_set_window(201, 0, 238, 480);
    text_set_pen(119, 240);
    button_icon_text_draw(text_format, game_text_find(caption_page_keys[*caption_page]));

    text_use_whole_screen();
    text_set_scale(1);
    text_set_colour(1, 1, 1, 1);
    text_set_pen(320, 80);
    button_icon_text_draw(text_format, game_text_find(Text{0x1FD044, "notice"}));
    notice_draw_hint(412);
}
GUEST_SUBSTITUTE(sub_0002FC50, draw);

}  // namespace title
