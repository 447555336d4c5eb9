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

inline constexpr Ptr<QuestNoticeState> quest_notice_state{0x32DE30};
inline constexpr Ptr<s16> shown_quest_item{0x32DE32};

/// Buttons of a pad; the pause menu's hint shows it too.
inline constexpr Ptr<Ptr<ResourceRecord>> quest_picture{0x32DE34};

inline constexpr Ptr<Ptr<TextureRecord>> quest_picture_data{0x32DE38};  // null until it is loaded
inline constexpr Ptr<MaterialBlock> quest_material{0x32DE3C};           // how the notice is drawn
inline constexpr Ptr<char> quest_picture_name{0x32DE90};                // 48 entries
inline constexpr Ptr<u32> quest_notice_frames{0x32DEC0};                // since the notice appeared
inline constexpr Ptr<char> quest_text_31{0x32DEC8};                     // 512 entries; put together from three texts
inline constexpr Ptr<Ptr<char>> quest_texts{0x32E0C8};                  // 39 entries

/// Clears the found flags and values of the 39 quest items.
inline constexpr Original<void()> quest_items_reset{0x000287D0};

/// Takes the notice picture and looks up the 39 quest-item texts at level set-up.
inline constexpr Original<void()> quest_item_texts_load{0x00028800};

/// Returns one text of the quest-item table.
inline constexpr Original<Ptr<char>(u32 index)> quest_item_get_text{0x00028CB0};

/// Releases the notice picture at level tear-down.
inline constexpr Original<void()> quest_item_texts_release{0x00028CC0};

/// Steps the quest-item notice each frame until the player dismisses it.
inline constexpr Original<void()> quest_item_notice_update{0x00028CF0};

/// Draws the text of the quest item found last.
inline constexpr Original<void()> quest_item_notice_draw{0x00028E00};

/// Returns true once when the quest-item notice has been closed.
inline constexpr Original<bool()> quest_item_notice_finished{0x00029150};

/// Tells whether the game is in the state that shows the quest-item notice.
inline constexpr Original<bool()> quest_item_notice_is_open{0x00029170};

/// Marks a quest item as found for the first time and opens its notice.
inline constexpr Original<void(s32 item)> quest_item_mark_found{0x00029180};

}  // namespace title
