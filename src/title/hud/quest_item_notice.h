// Marks quest items as found and shows a notice for each.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace QuestNoticeStates {
enum QuestNoticeState : u16 {
    requested = 0,
    showing = 1,
    closing = 2,
    idle = 3,
};
}  // namespace QuestNoticeStates
using QuestNoticeStates::QuestNoticeState;

/// Forgets all found quest items.
void quest_items_reset();

/// Requests the notice's picture and looks up the texts of all quest items when a level begins.
void quest_item_texts_load();

Ptr<char> quest_item_get_text(u32 index);

/// Releases the notice's picture when a level ends.
void quest_item_texts_release();

/// Holds all animations while the notice shows, until the player confirms it; called in every frame.
void quest_item_notice_update();

/// Draws what the player can do below a notice, beside the button for it.
void notice_draw_hint(f32 y);

/// Draws the text of the quest item found last.
inline constexpr Original<void()> quest_item_notice_draw{0x00028E00};

/// Returns true once when the quest-item notice has been closed.
bool quest_item_notice_finished();

/// Tells whether the game is in the state that shows the quest-item notice.
bool quest_item_notice_is_open();

/// Marks a quest item as found for the first time and opens its notice.
void quest_item_mark_found(s32 item);

/// Opens the notice that could not open while the hero was brought back.
void quest_item_notice_open_late();

inline constexpr Ptr<QuestNoticeState> quest_notice_state{0x32DE30};
inline constexpr Ptr<s16> shown_quest_item{0x32DE32};

/// Buttons of a pad; the pause menu's hint shows it too.
inline constexpr Ptr<Ptr<ResourceRecord>> quest_picture{0x32DE34};

inline constexpr Array<Ptr<char>, 39> quest_texts{0x32E0C8};

inline constexpr Text continue_hint_key{0x1FB4BC, "continue"};  // text under notices

inline constexpr Text quest_text_18_key_3{0x1FC4B8, "quest 18 3"};  // text key, chosen by language
inline constexpr Text quest_text_18_key_2{0x1FC4D0, "quest 18 2"};  // text key, chosen by language
inline constexpr Text quest_text_18_key_1{0x1FC4E8, "quest 18 1"};  // text key, chosen by language

}  // namespace title
