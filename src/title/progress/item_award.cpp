// Everything that the hero can find, buy or be given comes to him here. What an item does, the image tells.
#include "title/progress/item_award.h"

#include <algorithm>

#include "title/hero/controller.h"
#include "title/hero/hurt/health.h"
#include "title/hero/touching/notice.h"
#include "title/hud/bean_counter.h"
#include "title/hud/caption_line.h"
#include "title/hud/quest_item_notice.h"
#include "title/hud/run_counter.h"
#include "title/maths/random_numbers.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/progress/card_award.h"
#include "title/progress/progress_block.h"
#include "title/progress/spell_button_content.h"
#include "title/sound/speech.h"
#include "title/system/case_table.h"
#include "title/system/extras.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/text/game_text.h"

namespace title {

namespace {

// Gives items to the player and takes them back, all on the shared player_progress block.
// item_award_unhooked deals with cards first, then lets exchange_vessel settle empty and full
// vessels, then finds the item's row in effects and calls its take function; an item without a row
// goes straight to hold. What the player has lies in three places, between which item_is_owned
// chooses: the bean capacity, the inventory entries and the held slots. item_buy_unhooked compares
// and takes the price before it calls item_award.
constexpr s16 bean_bag_capacity = 150;
constexpr s32 nothing = -1;

// ---- What an item does; the result is the slot in which it is held ----

struct Effect {
    u32 place;
    // Receives its own row, so one function can serve many items that differ in health or entry.
    s32 (*take)(const Effect& self, Item item);
    f32 health = 0;
    s16 entry = 0;  // of the inventory
};

s32 do_nothing(const Effect&, Item) {
    return nothing;
}

s32 heal(const Effect& self, Item) {
    hero_health_change(self.health);
    return nothing;
}

s32 add_entry(const Effect& self, Item) {
    progress_block_add_inventory_entry(self.entry);
    return nothing;
}

/// One of the things that are looked at together, under an entry of their own.
s32 add_grid_entry(const Effect& self, Item) {
    constexpr s16 grid_entry = 4;
    // Entry 4 comes with the first of these things that the player gets; for later ones it is
    // already there and is not added again.
    if (!progress_block_has_inventory_entry(grid_entry)) {
        progress_block_add_inventory_entry(grid_entry);
    }
    return add_entry(self, {});
}

s32 take_bean(const Effect&, Item) {
    constexpr s32 first_bean = 0;
    ProgressBlock& progress = *player_progress;
    // The first bean marks quest item 0 as found; later beans refresh the counter instead.
    if (progress.found_quest_items[first_bean]) {
        bean_counter_refresh_with_new_kind();
    } else {
        quest_item_mark_found(first_bean);
    }
    // A bean beyond the capacity is neither counted nor spoken: with 50 of 50 the count stays at
    // 50.
    if (progress.bean_count < progress.bean_capacity) {
        ++progress.bean_count;
        if (bean_kinds_are_spoken()) {
            speech_speak(*hero_actor, bean_counter_kind_name());
        }
    }
    return nothing;
}

s32 take_bean_bag(const Effect&, Item) {
    constexpr Number shown_time{0x2017E8, 4};
    // item_is_owned recognises the bag by this capacity alone, so both must use the same constant.
    player_progress->bean_capacity = bean_bag_capacity;
    bean_counter_refresh();
    *bean_counter_time = static_cast<f32>(shown_time);
    return nothing;
}

s32 take_random_card(const Effect&, Item) {
    constexpr Number scale{0x2017E4, -100};  // below 0
    // The product is 0 or negative, and the unsigned subtraction wraps back to a small card
    // number. With a scale of -100, a random 0.5 gives -50, and 1 - (-50) is card 51; a random 0
    // gives card 1.
    card_award(1 - static_cast<u32>(static_cast<s32>(random_f32() * scale)));
    return nothing;
}

s32 count_challenge(const Effect&, Item) {
    ++player_progress->challenge_count;
    *run_counter_time = 3;
    return nothing;
}

s32 fill_every_button(const Effect&, Item) {
    for (u32 button = 0; button < std::size(player_progress->spell_buttons); ++button) {
        spell_button_set(button, Item::every_button);
    }
    return nothing;
}

s32 hold(const Effect&, Item item) {
    constexpr s32 half = 6;
    constexpr s16 first_of_second_half = 16, greatest_count = 20;
    ProgressBlock& progress = *player_progress;
    // An owned item takes no second slot. If it can be stacked, its count rises to 20 at most and
    // its slot is returned; otherwise nothing changes and the result is 0, whatever slot it is in.
    if (item_is_owned(item)) {
        if (!item_can_be_stacked(item)) {
            return 0;
        }
        const s32 slot = progress_block_find_held_item(static_cast<u16>(item));
        s16& count = progress.held_item_counts[slot];
        if (count < greatest_count) {
            ++count;
        }
        return slot;
    }
    // Items below 16, the spells, search slots 0 to 5 and all others slots 6 to 11, so neither
    // kind can use up the places of the other.
    const s32 first = item < first_of_second_half ? 0 : half;
    for (s32 slot = first; slot < first + half; ++slot) {
        if (progress.held_items[slot] == 0) {
            progress.held_items[slot] = static_cast<u16>(item);
            // Item and count are set together, because item_use_up lowers the count and frees the
            // slot when it reaches 0.
            progress.held_item_counts[slot] = 1;
            return slot;
        }
    }
    return first + half;
}

s32 take_second_quest_item(const Effect& self, Item item) {
    constexpr s32 quest_item = 2;
    if (!player_progress->found_quest_items[quest_item]) {
        quest_item_mark_found(quest_item);
    } else {
        constexpr Text quest_item_2_again_key{0x2017CC, "had that"};  // said when quest item 2 is found once more
        caption_line_show(game_text_find(quest_item_2_again_key));
        speech_speak(*hero_actor, quest_item_2_again_key);
        if (const Ptr<HeroController> controller = hero_controller_get()) {
            hero_notice_arm(controller);
        }
    }
    // The item is held in both cases; only the notice differs between the first time and later
    // ones.
    return hold(self, item);
}

// Has 27 rows, as many as item_award_entries. The third value is the health to add and the fourth
// the inventory entry, so rows for entries pass 0 as health.
constexpr Effect effects[] = {
    {0x41D44, do_nothing},
    {0x41E00, heal, 0.5f},
    {0x41E13, heal, 0.2f},
    {0x41E26, heal, 0.1f},
    {0x41E39, take_bean},
    {0x41E94, take_bean_bag},
    {0x41EBD, add_entry, 0, 16},
    {0x41ECD, add_entry, 0, 1},
    {0x41EDD, add_entry, 0, 6},
    {0x41EED, add_entry, 0, 4},
    {0x41EFD, add_entry, 0, 2},
    {0x41F0D, add_entry, 0, 3},
    {0x41F1D, add_entry, 0, 5},
    {0x41F2D, add_grid_entry, 0, 8},
    {0x41F55, add_grid_entry, 0, 9},
    {0x41F7D, add_grid_entry, 0, 10},
    {0x41FA5, add_grid_entry, 0, 11},
    {0x41FCD, add_grid_entry, 0, 12},
    {0x41FF5, add_grid_entry, 0, 13},
    {0x4201D, add_entry, 0, 14},
    {0x4202D, add_entry, 0, 15},
    {0x4203D, add_entry, 0, 7},
    {0x4204D, take_random_card},
    {0x42073, count_challenge},
    {0x42085, fill_every_button},
    {0x420A9, take_second_quest_item},
    {0x420F1, hold},
};

/// A vessel is held empty or full, never both.
bool exchange_vessel(Item item) {
    constexpr struct {
        Item empty, full;
    } vessels[] = {{Item::first_vessel, Item::full_first_vessel}, {Item::second_vessel, Item::full_second_vessel}};
    for (const auto& vessel : vessels) {
        // An empty vessel is refused while its full one is held: with item 34 held, item 21 is not
        // awarded.
        if (item == vessel.empty && progress_block_find_held_item(vessel.full) >= 0) {
            return false;
        }
        if (item == vessel.full) {
            // The full vessel replaces the empty one. Its slot is freed here, before the award
            // goes on, so hold can use it again. Without an empty vessel the slot is -1, and the
            // test stops before a count is touched.
            if (const s32 slot = progress_block_find_held_item(vessel.empty);
                slot >= 0 && --player_progress->held_item_counts[slot] <= 0) {
                player_progress->held_items[slot] = 0;
            }
        }
    }
    return true;
}

}  // namespace

s32 item_award_unhooked(Item item) {
    constexpr Array<const u32, 27> item_award_entries{0x42190};
    constexpr Array<const u8, 48> item_award_cases{0x421FC};  // entry of item_award_entries, by item from 3 on
    constexpr s16 first_item = 3, unused_item = 36, last_item = 50, first_card = 101, last_card = 201;
    // Cards are numbered from 1: item 101 is card 1 and item 201 is card 101.
    if (item >= first_card && item <= last_card) {
        card_award(static_cast<u32>(item - first_card + 1));
        return nothing;
    }
    if (item == unused_item || !exchange_vessel(item)) {
        return nothing;
    }
    // The case table starts at item 3, so item 3 has index 0 and item 50 has index 47, the last of
    // the 48 cases.
    const Effect* const effect =
        find_case(effects, item_award_entries, item_award_cases.first(last_item - first_item + 1),
                  static_cast<u32>(item - first_item));
    // hold does not read its first argument, so an empty effect is enough here.
    return effect ? effect->take(*effect, item) : hold({}, item);
}

// ---- Owning and using up ----

/// Items 38 to 43 are entries 8 to 13 of the inventory.
static constexpr s16 first_entry_item = 38, last_entry_item = 43, item_of_entry_0 = 30;

static bool is_entry(s16 item) {
    return item >= first_entry_item && item <= last_entry_item;
}

bool item_can_be_stacked(s16 item) {
    return item == Item::throwable || item == Item::follower;
}

GUEST_FUNCTION(sub_0003B9E0, item_is_owned);
bool item_is_owned(Item item) {
    if (item == Item::bean_bag) {
        return player_progress->bean_capacity == bean_bag_capacity;
    }
    if (is_entry(item)) {
        return progress_block_find_inventory_entry(static_cast<u16>(item - item_of_entry_0)) > 0;
    }
    return progress_block_find_held_item(static_cast<u16>(item)) >= 0;
}

static void clear_buttons_with(s16 item) {
    for (u32 button = 0; button < std::size(player_progress->spell_buttons); ++button) {
        if (player_progress->spell_buttons[button] == item) {
            spell_button_clear(button);
        }
    }
}

static bool take_entry_away(s16 entry) {
    // The slot is looked up once and serves both for clearing the entry and for the result.
    const s32 slot = progress_block_find_inventory_entry(static_cast<u16>(entry));
    if (slot >= 0) {
        player_progress->inventory[slot] = 0;
    }
    return slot >= 0;
}

/// The entries of these items stay in the inventory, but look used.
static void mark_used_up(s16 item) {
    // Item 35 belongs to entry 7 and item 48 to entry 14, the same two entries that
    // progress_block_use_inventory_entry leaves in place.
    constexpr s16 first = 35, second = 48, first_entry = 7, second_entry = 14;
    if (item == first && progress_block_has_inventory_entry(first_entry)) {
        player_progress->item_35_is_used_up = true;
        collectible_picture_reload_used_item(first);
    } else if (item == second && progress_block_has_inventory_entry(second_entry)) {
        player_progress->item_48_is_used_up = true;
        collectible_picture_reload_used_item(second);
    }
}

GUEST_FUNCTION(sub_0003BA80, item_use_up);
bool item_use_up(u16 item) {
    constexpr u16 last_item = 50;
    const s16 number = static_cast<s16>(item);
    // 0 must be turned away here: it marks a free slot, so the search below would take an empty
    // place for the item. Testing the unsigned number also keeps out values that would turn
    // negative as s16.
    if (item == 0 || item > last_item) {
        return false;
    }
    if (is_entry(number)) {
        return take_entry_away(static_cast<s16>(number - item_of_entry_0));
    }
    if (number == Item::every_button) {
        for (u32 button = 0; button < std::size(player_progress->spell_buttons); ++button) {
            spell_button_clear(button);
        }
        // The result is false although the buttons were cleared, since no held unit was taken.
        return false;
    }
    // This depends on the inventory entry and not on a held slot, so it comes before the search
    // that may end the function.
    mark_used_up(number);
    const s32 slot = progress_block_find_held_item(item);
    if (slot < 0) {
        return false;
    }
    if (--player_progress->held_item_counts[slot] <= 0) {
        // Without this the item would still be found in the slot and count as owned.
        player_progress->held_items[slot] = 0;
        // The last unit of item 30 or 31 also leaves the spell buttons, so none keeps something
        // that has run out. Other items stay on their buttons.
        if (item_can_be_stacked(number)) {
            clear_buttons_with(number);
        }
    }
    return true;
}

void item_buy_unhooked(Item item, s32 price) {
    if (player_progress->bean_count < price) {
        const Ptr<char> key = random_u32() % 2 ? Text{0x2018B8, "shop refusal 1"} : Text{0x2018CC, "shop refusal 2"};
        speech_speak(*hero_actor, key);
        caption_line_show(game_text_find(key));
        return;
    }
    // The price goes first, which leaves room below the capacity if the award itself adds a bean.
    player_progress->bean_count = static_cast<s16>(player_progress->bean_count - price);
    // Calls item_award and not the unhooked one, so that in a multiworld something else can still
    // take this item's place.
    item_award(item);
}

}  // namespace title
