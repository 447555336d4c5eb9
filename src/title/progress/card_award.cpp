// Every twentieth different card gives the hero more health.
#include "title/progress/card_award.h"

#include "title/hero/hurt/health.h"
#include "title/maths/random_numbers.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/progress/progress_block.h"
#include "title/system/player_progress.h"

namespace title {

// Adds one copy of a card to the player's counts, and the first copy of a card can raise maximum
// health. Awards of five go one at a time through card_award, so each card is tested for the bonus
// separately.
void card_award_unhooked(u32 card) {
    constexpr Number random_range{0x1FABB8, 100};
    constexpr u32 card_count = std::size(ProgressBlock{}.card_counts), cards_for_health = 20;
    constexpr s16 greatest_count = 9, album_entry = 3, trading = 1;
    if (card == 0) {
        card = static_cast<u32>(random_f32() * random_range + 1);
    }
    if (card > card_count) {
        return;
    }
    s16& count = player_progress->card_counts[card - 1];
    if (count < greatest_count) {
        ++count;
    }
    if (!progress_block_has_inventory_entry(album_entry)) {
        progress_block_add_inventory_entry(album_entry);
    }
    // A count of 1 means this copy is the first, so repeats never earn health. The tally already
    // includes it: the twentieth different card gives 20 % 20 == 0.
    if (count == 1 && progress_block_count_cards() % cards_for_health == 0 && *album_mode != trading) {
        hero_health_raise_maximum();
    }
}

GUEST_FUNCTION(sub_00046170, card_award_five);
void card_award_five(u32 card_1, u32 card_2, u32 card_3, u32 card_4, u32 card_5) {
    for (const u32 card : {card_1, card_2, card_3, card_4, card_5}) {
        card_award(card);
    }
}

}  // namespace title
