// The texts of the quest items, and the notice that a newly found one opens.
#include "title/hud/quest_item_notice.h"

#include <deque>
#include <string>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/drawing/material_block.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/level_files/level_object_loader.h"
#include "title/menus/pause_menu.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/system/engine_config.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/text/button_icon_text.h"
#include "title/text/game_text.h"
#include "title/text/platform_text.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

namespace {

/// Some texts name buttons, which look different on each platform. The image's tables tell which platform has which.
struct PlatformText {
    // Index into quest_texts.
    u32 item;
    // Goes to platform_text_choose together with the keys, and decides which of them is taken.
    Ptr<const u32> cases;
    Ptr<char> keys[3];
};

// Item 35 has the keys of item 32 but a table of its own.
constexpr PlatformText platform_texts[] = {
    {18, Ptr<const u32>{0x28C38}, {quest_text_18_key_1, quest_text_18_key_2, quest_text_18_key_3}},
    {22,
     Ptr<const u32>{0x28C48},
     {Text{0x1FC450, "quest 22 1"}, Text{0x1FC43C, "quest 22 2"}, Text{0x1FC428, "quest 22 3"}}},
    {23,
     Ptr<const u32>{0x28C58},
     {Text{0x1FC414, "quest 23 1"}, Text{0x1FC400, "quest 23 2"}, Text{0x1FC3EC, "quest 23 3"}}},
    {27,
     Ptr<const u32>{0x28C68},
     {Text{0x1FC3A8, "quest 27 1"}, Text{0x1FC390, "quest 27 2"}, Text{0x1FC378, "quest 27 3"}}},
    {32,
     Ptr<const u32>{0x28C78},
     {Text{0x1FC2C0, "quest 32 1"}, Text{0x1FC2A0, "quest 32 2"}, Text{0x1FC280, "quest 32 3"}}},
    {33,
     Ptr<const u32>{0x28C88},
     {Text{0x1FC260, "quest 33 1"}, Text{0x1FC240, "quest 33 2"}, Text{0x1FC220, "quest 33 3"}}},
    {35,
     Ptr<const u32>{0x28C98},
     {Text{0x1FC2C0, "quest 32 1"}, Text{0x1FC2A0, "quest 32 2"}, Text{0x1FC280, "quest 32 3"}}},
};

// A text whose key is the same on every platform.
struct PlainText {
    u32 item;
    Ptr<char> key;
};

// Some items share a text: 34 has that of 15, 36 that of 30, and 38 that of 3. Item 31 is in
// neither table, because compose_text_31 makes it. An item added here needs a place in
// quest_texts.
constexpr PlainText plain_texts[] = {
    {0, Text{0x1FC684, "quest 0"}},   {1, Text{0x1FC674, "quest 1"}},   {2, Text{0x1FC660, "quest 2"}},
    {3, Text{0x1FC648, "quest 3"}},   {4, Text{0x1FC630, "quest 4"}},   {5, Text{0x1FC61C, "quest_5"}},
    {6, Text{0x1FC608, "quest 6"}},   {7, Text{0x1FC5F0, "quest 7"}},   {8, Text{0x1FC5D4, "quest 8"}},
    {9, Text{0x1FC5C4, "quest 9"}},   {10, Text{0x1FC5AC, "quest 10"}}, {11, Text{0x1FC594, "quest 11"}},
    {12, Text{0x1FC580, "quest 12"}}, {13, Text{0x1FC56C, "quest 13"}}, {14, Text{0x1FC55C, "quest 14"}},
    {15, Text{0x1FC544, "quest 15"}}, {16, Text{0x1FC528, "quest 16"}}, {17, Text{0x1FC518, "quest 17"}},
    {37, Text{0x1FC500, "quest 37"}}, {19, Text{0x1FC4A4, "quest 19"}}, {20, Text{0x1FC490, "quest 20"}},
    {21, Text{0x1FC478, "quest 21"}}, {24, Text{0x1FC464, "quest 24"}}, {25, Text{0x1FC3D8, "quest_25"}},
    {26, Text{0x1FC3C0, "quest_26"}}, {28, Text{0x1FC364, "quest 28"}}, {29, Text{0x1FC350, "quest 29"}},
    {30, Text{0x1FC340, "quest 30"}}, {34, Text{0x1FC544, "quest 15"}}, {36, Text{0x1FC340, "quest 30"}},
    {38, Text{0x1FC648, "quest 3"}},
};

constexpr Ptr<char> quest_picture_name{0x32DE90};                // 48 entries
constexpr Ptr<Ptr<TextureRecord>> quest_picture_data{0x32DE38};  // null until it is loaded
constexpr Ptr<MaterialBlock> quest_material{0x32DE3C};           // how the notice is drawn

void load_picture() {
    constexpr Text usual_name{0x1FC694, "panel3.tex"};
    constexpr Text second_name{0x1FBA38, "menus\\buttons.tga"};
    constexpr Text first_name{0x1FBA58, "menus\\buttons.tga"};
    constexpr Ptr<const u32> cases{0x28C28};
    constexpr Ptr<char> names[] = {first_name, second_name, usual_name};
    constexpr std::size_t name_size = 48;
    // The choice can be null; the usual name then takes its place.
    const Ptr<char> name = platform_text_choose(names, cases);
    // At most 47 characters and the closing zero fit; a longer name is cut.
    std::snprintf(quest_picture_name.get(), name_size, "%s", (name ? name : usual_name).get());
    *quest_picture = resource_acquire(quest_picture_name);
    *quest_picture_data = resource_fetch(*quest_picture).as<TextureRecord>();
    *quest_material = screen_picture_material(*quest_picture_data);
}

constexpr Ptr<char> quest_text_31{0x32DEC8};  // 512 entries; put together from three texts

/// One text is put together from three others.
void compose_text_31() {
    constexpr std::size_t text_size = 512;
    const std::string text = format_message(Text{0x1FC2E0, "%s %s %s"}, {game_text_find(Text{0x1FC2EC, "quest 31 a"}),
                                                                         game_text_find(Text{0x1FC308, "quest 31 b"}),
                                                                         game_text_find(Text{0x1FC324, "quest 31 c"})});
    // The text must be copied, since the string ends with this function while quest_texts keeps a
    // pointer. Anything beyond 511 characters is cut.
    std::snprintf(quest_text_31.get(), text_size, "%s", text.c_str());
    quest_texts[31] = quest_text_31;
}

/// Every character and thing in the level stands still.
void pause_animations() {
    for (const Ptr<NamedObject> object : named_objects.first(*named_object_count)) {
        // Slots of the table can be empty, and an object may not have played any model yet.
        if (object && object->models.last_played) {
            multi_part_model_pause(object->models.last_played);
        }
    }
    const Ptr<ActorRecord> hero = *hero_actor;
    // The hero's model is paused only if it is playing; those of the objects are paused without
    // that test.
    if (hero && hero->models.last_played && multi_part_model_is_playing(hero->models.last_played)) {
        multi_part_model_pause(hero->models.last_played);
    }
}

/// The notice takes the press for itself: the hero does not act on it.
bool take_confirmation() {
    const Ptr<InputControl> controls = (*active_pad)->controls;
    // Without a press the action control stays as it was.
    if (!controls[*confirm_control].press) {
        return false;
    }
    // Both the press and the value are cleared, so later readers of this control in the frame find
    // neither.
    InputControl& action = controls[*action_control];
    action.press = 0;
    action.value = 0;
    return true;
}

}  // namespace

/// Nothing opens while the hero is brought back. A notice that comes then shows later.
static bool notice_is_late = false;

// The item found first is shown first: mark_found adds at the back, and quest_item_notice_finished
// takes from the front.
static std::deque<s16> next_items;  // found while the notice of another one was up or late

constexpr Ptr<u32> quest_notice_frames{0x32DEC0};  // since the notice appeared

static void open_notice() {
    game_state_set(GameState::quest_notice);
    // The new state may not have been accepted, so it is read back. If the game is in another
    // state, the notice counts as late.
    notice_is_late = *game_state != GameState::quest_notice;
    *quest_notice_frames = 0;
}

// Tries again to open a late notice. If the state is refused once more, open_notice leaves the
// flag set for the next call.
void quest_item_notice_open_late() {
    if (notice_is_late) {
        open_notice();
    }
}

GUEST_FUNCTION(sub_000287D0, quest_items_reset);
void quest_items_reset() {
    // Both arrays are cleared together: 0 stands for not found, and each value goes back to -1.
    std::ranges::fill(player_progress->found_quest_items, u8{0});
    std::ranges::fill(player_progress->quest_item_values, -1);
}

GUEST_FUNCTION(sub_00028800, quest_item_texts_load);
void quest_item_texts_load() {
    load_picture();
    for (const PlainText& text : plain_texts) {
        quest_texts[text.item] = game_text_find(text.key);
    }
    for (const PlatformText& text : platform_texts) {
        // If no key is chosen for the platform, the entry keeps what it had.
        if (const Ptr<char> key = platform_text_choose(text.keys, text.cases)) {
            quest_texts[text.item] = game_text_find(key);
        }
    }
    compose_text_31();
}

GUEST_FUNCTION(sub_00028CB0, quest_item_get_text);
Ptr<char> quest_item_get_text(u32 index) {
    // A negative item that was cast to u32 is far out of range and gives null as well.
    return index < u32{quest_texts.size()} ? quest_texts[index] : nullptr;
}

GUEST_FUNCTION(sub_00028CC0, quest_item_texts_release);
void quest_item_texts_release() {
    if (*quest_picture) {
        // The picture may have been acquired without its data; only a successful fetch is taken
        // off the count.
        if (*quest_picture_data) {
            --(*quest_picture)->fetch_count;
        }
        resource_release(*quest_picture);
        *quest_picture = nullptr;
        *quest_picture_data = nullptr;
    }
    *quest_notice_state = QuestNoticeState::idle;
    // Late and waiting notices end here too, so none of them opens after the release.
    notice_is_late = false;
    next_items.clear();
}

GUEST_FUNCTION(sub_00029180, quest_item_mark_found);
void quest_item_mark_found(s32 item) {
    constexpr s32 without_notice[] = {1, 4, 9, 14, 19, 24};
    // Items in the list return before the mark below, so this function never records them as
    // found. The range test must come before the array is read.
    if (item < 0 || item >= quest_texts.size() || std::ranges::count(without_notice, item) ||
        player_progress->found_quest_items[item]) {
        return;
    }
    // The mark is set before the notice is shown or queued, so a second call for the same item
    // returns above and cannot queue it twice.
    player_progress->found_quest_items[item] = 1;
    // The notice that is up or late still needs shown_quest_item, so a further item waits in the
    // queue.
    if (quest_item_notice_is_open() || notice_is_late) {
        next_items.push_back(static_cast<s16>(item));
        return;
    }
    *shown_quest_item = static_cast<s16>(item);
    *quest_notice_state = QuestNoticeState::requested;
    // While the game loads or is paused, the item and the request are noted, but the game state is
    // left alone.
    if (*game_state != GameState::loading && *game_state != GameState::paused) {
        open_notice();
    }
}

GUEST_FUNCTION(sub_00029170, quest_item_notice_is_open);
bool quest_item_notice_is_open() {
    return *game_state == GameState::quest_notice;
}

GUEST_FUNCTION(sub_00029150, quest_item_notice_finished);
bool quest_item_notice_finished() {
    // The state is idle once quest_item_notice_update has gone through closing.
    if (*quest_notice_state != QuestNoticeState::idle) {
        return false;
    }
    *quest_notice_state = QuestNoticeState::requested;
    // The state was already set back to requested, ready for the next notice. A true result
    // therefore comes once: asked again straight away, the function returns false.
    if (next_items.empty()) {
        return true;
    }
    *shown_quest_item = next_items.front();
    // The notice stays open and starts over with the next item, with its frames counted from 0, so
    // one press cannot dismiss two items at once.
    next_items.pop_front();
    *quest_notice_frames = 0;
    return false;
}

// Takes the notice one step further per call, from requested to showing, closing and idle. It
// stays in showing until the player confirms, and quest_item_notice_finished picks up the idle
// state.
GUEST_FUNCTION(sub_00028CF0, quest_item_notice_update);
void quest_item_notice_update() {
    constexpr u32 least_frames = 5;  // for which the notice stays
    constexpr f32 menu_pause = 2;    // seconds
    switch (*quest_notice_state) {
        case QuestNoticeState::requested:
            *quest_notice_state = QuestNoticeState::showing;
            break;
        case QuestNoticeState::showing:
            ++*quest_notice_frames;
            // This is repeated in each frame, so that an animation started in the meantime stops
            // too.
            pause_animations();
            // The count is raised first, so the sixth showing frame is the earliest that can close
            // the notice. Before that take_confirmation is not called, and a press is not taken
            // from the action control.
            if (*quest_notice_frames > least_frames && take_confirmation()) {
                *quest_notice_state = QuestNoticeState::closing;
            }
            break;
        case QuestNoticeState::closing:
            *quest_notice_state = QuestNoticeState::idle;
            *icon_pause_time = menu_pause;
            break;
        case QuestNoticeState::idle:
            break;
    }
}

/// Where there is no picture of buttons, the text shows the button.
void notice_draw_hint(f32 y) {
    pause_menu_draw_hint_panel();
    text_reset_material();
    text_use_whole_screen();
    // With a picture the text begins at the pen, without one it is centred there.
    text_set_wrapped_layout(*quest_picture_data ? TextAlignment::left : TextAlignment::centred, TextAlignment::centred);
    text_set_pen(320, y);
    button_icon_text_draw(text_format, game_text_find(continue_hint_key));
}

/// Title, text and the button that goes on, one below the other.
static void draw_notice() {
    constexpr f32 left = 160, width = 320, title_top = 152, text_top = 190, hint_y = 414;
    render_set_world(identity);
    render_reset_draw_state();
    // The window begins at 160 and the pen stands at half its width, 160 further on. That makes
    // 320, the x which notice_draw_hint uses on the whole screen.
    text_set_window(left, 0, width, 480);
    text_set_wrapped_layout(TextAlignment::centred, TextAlignment::below);
    text_set_colour(1, 1, 1, 1);
    text_reset_material();

    text_set_scale(1);
    text_set_pen(width / 2, title_top);
    button_icon_text_draw(text_format, game_text_find(Text{0x1FC6BC, "quest_notice"}));
    text_set_scale(0.9f);
    // An item without a text still gets its title and hint.
    if (const Ptr<char> text = quest_item_get_text(static_cast<u32>(*shown_quest_item))) {
        text_set_pen(width / 2, text_top);
        button_icon_text_draw(text_format, text);
    }
    // The hint comes last because it gives up the text window set above.
    notice_draw_hint(hint_y);
    // Later text should not inherit the scale of 0.9.
    text_set_scale(1);
}
GUEST_SUBSTITUTE(sub_00028E00, draw_notice);

}  // namespace title
