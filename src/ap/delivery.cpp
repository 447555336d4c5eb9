// Gives by the game's own awards, so that pictures, texts and spells follow.
#include "ap/delivery.h"

#include <algorithm>
#include <cstdio>
#include <string_view>

#include "ap/bridge.h"
#include "extras/level_start.h"
#include "title/effects/screen/screen_fade.h"
#include "title/hero/controller.h"
#include "title/hero/hurt/health.h"
#include "title/hero/hurt/knock_down.h"
#include "title/progress/card_award.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/progress/save_record.h"
#include "title/progress/spell_button_content.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"

namespace ap {
namespace {

using namespace title;

void give_card(s32 number) {
    card_award_unhooked(static_cast<u32>(number));
}

void give_beans(s16 count) {
    ProgressBlock& progress = *player_progress;
    const s32 room = std::max(progress.bean_capacity - progress.bean_count, 0);
    progress.bean_count = static_cast<s16>(progress.bean_count + std::min<s32>(count, room));
}

void give_bag(s32) {
    constexpr s16 capacity = 150;
    player_progress->bean_capacity = std::max(player_progress->bean_capacity, capacity);
}

void heal(s32) {
    player_progress->health = *hero_health_target = player_progress->maximum_health;
}

void give_spell(s32 spell) {
    item_award_unhooked(static_cast<Item>(spell));
    const auto& buttons = player_progress->spell_buttons;
    if (std::ranges::count(buttons, spell)) {
        return;
    }
    const auto free = std::ranges::find(buttons, 0);
    if (free == std::end(buttons)) {
        std::fprintf(stderr, "[AP] spell %d: no free button (kept as owned)\n", spell);
        return;
    }
    spell_button_set(static_cast<u32>(free - buttons), static_cast<u32>(spell));
    progress_block_refresh_spell_props();
}

// ---- Quest items ----

/// These share six places with other items. The saved game remembers which of them wait for a free one.
constexpr Item held_quest_items[] = {Item{20}, Item::first_vessel};

bool has_place_for(Item item) {
    constexpr std::size_t first_place = 6;
    return item_is_owned(item) || std::ranges::count(std::span(player_progress->held_items).subspan(first_place), 0);
}

void give_quest_item(s32 number) {
    const Item item{static_cast<s16>(number)};
    const auto held = std::ranges::find(held_quest_items, item);
    if (held == std::end(held_quest_items) || has_place_for(item)) {
        item_award_unhooked(item);
    } else {
        saved_game->waiting_quest_items |= 1 << (held - held_quest_items);
        std::fprintf(stderr, "[AP] item %d: no free place (given later)\n", number);
    }
}

void give_waiting_quest_items() {
    for (u32 i = 0; i < std::size(held_quest_items); ++i) {
        if (saved_game->waiting_quest_items & 1 << i && has_place_for(held_quest_items[i])) {
            saved_game->waiting_quest_items &= ~(1 << i);
            item_award_unhooked(held_quest_items[i]);
        }
    }
}

constexpr struct {
    std::string_view kind;
    s32 first_number;  // smaller ones name nothing
    void (*give)(s32 number);
} gifts[] = {
    {"card", 1, give_card},
    {"quest", 1, give_quest_item},
    {"spell", 1, give_spell},
    {"beans", 0, [](s32) { give_beans(5); }},
    {"sweet", 0, [](s32) { give_beans(3); }},
    {"health", 0, [](s32) { hero_health_raise_maximum(); }},
    {"bag", 0, give_bag},
    {"frog", 0, heal},
};

/// He is brought back with the health that he had, or with a little: healing would be lost.
bool hero_is_down() {
    const Ptr<HeroController> hero = hero_controller_get();
    return hero_is_brought_back() || (hero && hero->state == HeroState::collapsing);
}

/// Whether the picture is black or about to be, as it is for cutscenes and the next level: a notice would wait behind
/// it for an answer.
bool notice_would_be_hidden() {
    return *screen_fade_direction == FadeDirection::to_black || extras::first_scripts_run();
}

}  // namespace

void deliver_items() {
    constexpr int most_in_a_frame = 4;
    if (hero_is_down() || notice_would_be_hidden()) {
        return;
    }
    give_waiting_quest_items();
    ReceivedItem item;
    for (int i = 0; i < most_in_a_frame && next_item(item); ++i) {
        for (const auto& gift : gifts) {
            if (gift.kind == item.kind && item.number >= gift.first_number) {
                gift.give(item.number);
            }
        }
        note_item_given();  // also what only opens places to travel to
    }
}

}  // namespace ap
