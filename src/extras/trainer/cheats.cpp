// One function for each command of the tool.
#include "extras/trainer/cheats.h"

#include <algorithm>
#include <bitset>
#include <cstdio>
#include <iterator>
#include <optional>

#include "extras/trainer/trainer_block.h"
#include "title/hero/hurt/health.h"
#include "title/progress/card_award.h"
#include "title/progress/progress_block.h"
#include "title/progress/spell_button_content.h"
#include "title/system/player_progress.h"

namespace extras {
namespace {

using namespace title;

// Carries out the trainer's commands by changing the player's progress. cheats_run goes through
// the table of cheats in order and calls those that are asked for. Before the first one that can
// be undone, it keeps a copy of the whole progress block, from which undo writes back the fields
// that these cheats touch. given_cards marks the cards that came from give_cards, so that they can
// be taken back without the others.
constexpr u32 card_count = std::size(ProgressBlock{}.card_counts);

std::optional<ProgressBlock> before;  // the first cheat
std::bitset<card_count> given_cards;

void put_spells(const u8 (&spells)[3]) {
    for (u32 button = 0; button < std::size(spells); ++button) {
        spell_button_set(button, spells[button]);
    }
    // Once, after all three buttons are set, so that it finds the new spells on each.
    progress_block_refresh_spell_props();
}

void put_asked_spells() {
    put_spells(trainer_block->spells);
    const auto& buttons = player_progress->spell_buttons;
    std::fprintf(stderr, "[TRAINER] spells on the buttons: %u %u %u\n", buttons[0], buttons[1], buttons[2]);
}

void give_cards() {
    u32 count = 0;
    for (u32 i = 0; i < card_count; ++i) {
        // Cards the player already has are passed over, and so don't count as given.
        if (player_progress->card_counts[i] == 0) {
            // card_award counts from 1 and card_counts from 0: index 0 is card 1.
            card_award(i + 1);
            given_cards[i] = player_progress->card_counts[i] != 0;  // a multiworld keeps its cards to itself
            count += given_cards[i];
        }
    }
    std::fprintf(stderr, "[TRAINER] %u wizard cards given, health max %.0f\n", count, player_progress->maximum_health);
}

void add_all_health_bars() {
    constexpr f32 greatest = 600;
    constexpr u32 most_bars = 8;
    // Ends at a maximum of 600 or after eight calls, so it also ends if the maximum doesn't rise.
    for (u32 i = 0; i < most_bars && player_progress->maximum_health < greatest; ++i) {
        hero_health_raise_maximum();
    }
}

void give_big_bag() {
    // Only ever enlarges: a capacity of 50 becomes 150, and one of 200 stays.
    player_progress->bean_capacity = std::max<s16>(player_progress->bean_capacity, 150);
}

void fill_beans() {
    player_progress->bean_count = player_progress->bean_capacity;
}

/// The inventory shows an entry for the cards as long as there are some.
void update_card_entry() {
    constexpr s16 card_entry = 3;
    // A single card left keeps the entry.
    if (std::ranges::count(player_progress->card_counts, 0) == card_count) {
        std::ranges::replace(player_progress->inventory, card_entry, s16{0});
    }
}

void take_back_cards() {
    for (u32 i = 0; i < card_count; ++i) {
        if (given_cards[i]) {
            player_progress->card_counts[i] = 0;
        }
    }
    update_card_entry();
    // Printed before the reset, which would make the count 0.
    std::fprintf(stderr, "[TRAINER] %zu given cards taken back\n", given_cards.count());
    given_cards.reset();
}

void remove_cards() {
    std::ranges::fill(player_progress->card_counts, s16{0});
    // Forgets the marks too, or take_back_cards would later clear a card the player has found
    // again.
    given_cards.reset();
    update_card_entry();
}

void remove_health_bar() {
    constexpr f32 bar = 100;
    const f32 maximum = player_progress->maximum_health - bar;
    // At least one bar of 100 stays: a maximum of 200 becomes 100, while 150 stays because 50
    // would be left.
    if (maximum >= bar) {
        player_progress->maximum_health = maximum;
        set_health(std::min<f32>(player_progress->health, maximum));
    }
}

void set_beans() {
    // Held between 0 and the capacity: with room for 50, a wish of -5 gives 0 and one of 80 gives
    // 50.
    const s16 wanted = std::max<s16>(trainer_block->beans, 0);
    player_progress->bean_count = std::min<s16>(wanted, player_progress->bean_capacity);
}

void give_small_bag() {
    constexpr s16 capacity = 50;
    player_progress->bean_capacity = capacity;
    // Beans that no longer fit are dropped: 120 become 50, and 30 stay 30.
    player_progress->bean_count = std::min<s16>(player_progress->bean_count, capacity);
}

void undo() {
    if (!before) {
        return;
    }
    ProgressBlock& now = *player_progress;
    std::ranges::copy(before->card_counts, now.card_counts);
    std::ranges::copy(before->inventory, now.inventory);
    now.maximum_health = before->maximum_health;
    set_health(std::min<f32>(before->health, before->maximum_health));
    now.bean_capacity = before->bean_capacity;
    now.bean_count = before->bean_count;
    put_spells(before->spell_buttons);
    // Comes last, since the lines above still read the copy. The next cheat that can be undone
    // then makes a new one.
    cheats_forget();
    std::fputs("[TRAINER] undone: back to before the first trainer change\n", stderr);
}

/// When several are asked for at once, they run in this order.
constexpr struct {
    // A pointer to a member, so that one loop can look at a different field of trainer_block for
    // each entry.
    TrainerCommand TrainerBlock::*command;
    void (*run)();
    // False for undo, which would otherwise make a copy when there is none and then restore the
    // very state it was called in.
    bool can_be_undone = true;
} cheats[] = {
    {&TrainerBlock::put_spells, put_asked_spells},
    {&TrainerBlock::give_cards, give_cards},
    {&TrainerBlock::add_health_bar, hero_health_raise_maximum},
    {&TrainerBlock::add_all_health_bars, add_all_health_bars},
    {&TrainerBlock::give_big_bag, give_big_bag},
    {&TrainerBlock::fill_beans, fill_beans},
    {&TrainerBlock::take_back_cards, take_back_cards, false},
    {&TrainerBlock::remove_cards, remove_cards},
    {&TrainerBlock::remove_health_bar, remove_health_bar},
    {&TrainerBlock::set_beans, set_beans},
    {&TrainerBlock::give_small_bag, give_small_bag},
    {&TrainerBlock::undo, undo, false},
};

}  // namespace

void set_health(f32 health) {
    // The target is set along with the health, so that the two agree.
    player_progress->health = *hero_health_target = health;
}

void cheats_run() {
    for (const auto& cheat : cheats) {
        if (trainer_asks(trainer_block->*cheat.command)) {
            // A copy that exists is kept, so undo goes back past all cheats since then and not
            // just the latest.
            if (cheat.can_be_undone && !before) {
                before = *player_progress;
            }
            cheat.run();
        }
    }
}

s16 given_card_count() {
    return static_cast<s16>(given_cards.count());
}

bool cheats_can_be_undone() {
    return before.has_value();
}

void cheats_forget() {
    before.reset();
    // Goes with the copy: cards given before this can't be taken back any more.
    given_cards.reset();
}

}  // namespace extras
