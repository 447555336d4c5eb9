// What the player has to do at present. In some levels he can set out from here.
#include "title/menus/collectibles/current_task_page.h"

#include <algorithm>

#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/level_files/level_object_loader.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/collectibles_screen_opening.h"
#include "title/menus/collectibles/collectibles_screen_resources.h"
#include "title/menus/collectibles/flat_page.h"
#include "title/menus/collectibles/inventory_page.h"
#include "title/menus/collectibles/presentation_pages.h"
#include "title/menus/collectibles/spell_button_panel.h"
#include "title/progress/task_list.h"
#include "title/rooms/level_slots.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

namespace {

// Draws the page of the current tasks and answers the pad on it. The rows come from active_tasks
// and task_states of player_progress, and the spell buttons, the hint and the challenge count are
// drawn after them. can_set_out ties drawing and input together: it decides both whether the hint
// shows and whether confirm has an effect, so the two cannot disagree. The update either moves
// collectibles_state to a neighbouring page or posts the task event and closes the screen.
void draw_icon(f64 y, Ptr<TextureRecord> icon) {
    constexpr Number height{0x1FB5AC, 64};
    constexpr Number task_icon_rise{0x2012EC, 20};  // of the icon above the text
    const f64 top = y - task_icon_rise;
    if (icon) {
        screen_picture_draw(icon, 140, static_cast<f32>(top), 204, static_cast<f32>(top + height));
    }
}

void draw_text(f64 y, Ptr<char> text) {
    constexpr Number scale{0x1FB4F0, 0.95};
    // Has to come before the layout call, because set chooses a centred layout of its own that the
    // next line replaces.
    FlatText{.scale = scale, .shadow = 2}.set();
    text_set_wrapped_layout(TextAlignment::left, TextAlignment::centred);
    text_set_window(200, 0, 250, 480);
    page_notice_draw(text, 0, static_cast<f32>(y));
    // Takes back the window set above, which would otherwise confine the texts drawn later.
    text_use_whole_screen();
}

void draw_tasks() {
    constexpr Number first_row{0x201308, 130}, row_height{0x1FAC10, 50};
    constexpr s32 shown_count = 4;
    const ProgressBlock& progress = *player_progress;
    f64 y = first_row;
    // Six tasks give 6 - 4 = 2, so the first two are passed over; three tasks give -1, which
    // becomes 0. The count is made signed before the subtraction, as an unsigned one would wrap
    // round.
    const auto first = std::max<s32>(static_cast<s32>(task_list_count()) - shown_count, 0);
    for (const u8 task : std::span(progress.active_tasks).subspan(static_cast<std::size_t>(first))) {
        // The span runs to the end of the array, not to the task count, so this check leaves out
        // places whose number is no index into task_states. They take up no row, since y stays as
        // it is.
        if (task >= std::size(progress.task_states)) {
            continue;
        }
        // In the first row y is 130, so the icon reaches from 110 to 174 and the text is placed at
        // 130. The next rows follow at 180, 230 and 280.
        draw_icon(y, icon_pictures[IconPicture::task].texture);
        draw_text(y, task_texts[task]);
        // The mark uses the same box as the task icon and is drawn later, so it lies on top.
        if (progress.task_states[task] == TaskState::completed) {
            draw_icon(y, icon_pictures[IconPicture::completed_mark].texture);
        }
        y += row_height;
    }
}

/// Whether a script of the level waits for the player to set out from this page.
bool can_set_out() {
    // In these levels the answer is no, whatever the bindings say.
    constexpr u32 lessons[] = {Level::light_lesson, Level::bounce_lesson, Level::cutting_lesson, Level::fire_lesson};
    const auto waits = [](Ptr<EventBinding> binding) {
        return binding->type == *task_panel_event && binding->is_active;
    };
    return std::ranges::count(lessons, u32{*current_level}) == 0 &&
           std::ranges::any_of(level_slots.first(*level_slot_count), [&](const LevelSlot& level) {
               // One active binding for the task event in any slot is enough; only the first
               // level_slot_count slots are searched.
               return std::ranges::any_of(items(level.bindings, level.binding_count), waits);
           });
}

void draw_hint() {
    constexpr Number inset{0x2012E8, 7};
    constexpr u32 days[] = {Level::day_0, Level::day_1, Level::day_2, Level::day_3,
                            Level::day_4, Level::day_5, Level::day_6};
    constexpr Text task_event_hint_key{0x2012D4, "set_out"};        // in levels 6, 8, 11, 15, 19, 23 and 31
    constexpr Text task_event_other_hint_key{0x2012DC, "set_out"};  // in all other levels that have the hint
    const bool is_day = std::ranges::count(days, u32{*current_level}) != 0;
    page_hint_draw(is_day ? task_event_hint_key : task_event_other_hint_key, inset, 2);
}

void draw_challenge_count() {
    // The corner goes first, as the picture and the number are drawn over it. It spans 32 to 160
    // across, so its middle is 96, which is also the middle of the picture and the pen position of
    // the centred number.
    page_corner_draw();
    if (const Ptr<TextureRecord> picture = icon_pictures[IconPicture::challenge].texture) {
        screen_picture_draw(picture, 64, 70, 128, 134);
    }
    FlatText{.colour = gold, .shadow = 2}.set();
    text_set_pen(96, 156);
    // The "x" follows the number: a count of 12 shows as "12x".
    text_layout_draw_formatted(Text{0x2012C8, "%d%s"}, {s32{player_progress->challenge_count}, Text{0x2012D0, "x"}});
}

}  // namespace

GUEST_FUNCTION(sub_00040380, current_task_page_draw);
void current_task_page_draw() {
    page_heading_draw(Text{0x2012F0, "tasks"});
    draw_tasks();
    spell_button_panel_draw();
    if (can_set_out()) {
        draw_hint();
    }
    draw_challenge_count();
}

// Only one input counts in a frame: next page goes before previous page, and both before confirm.
// The bindings are searched only when confirm is pressed.
GUEST_FUNCTION(sub_00045830, current_task_page_update);
void current_task_page_update() {
    const PageInput input = page_input_read();
    if (input.next_page) {
        // Asks for the pictures of the next page before the state changes to it.
        collectible_picture_request_tracked();
        *collectibles_state = CollectiblesState::tracked_entries;
    } else if (input.previous_page) {
        *collectibles_state = CollectiblesState::inventory;
        *inventory_cursor = 0;
    } else if (input.confirm && can_set_out()) {
        // The event is posted before the closing begins, with the root object as its object and
        // that object's address as the last argument.
        event_post(*task_panel_event, *root_object, root_object->address);
        collectibles_screen_close();
    }
}

}  // namespace title
