// The saved game knows what the player has, and the session which marks he has reached.
#include "ap/milestones.h"

#include <algorithm>
#include <utility>

#include "ap/bridge.h"
#include "ap/check_keys.h"
#include "title/progress/progress_block.h"
#include "title/system/player_progress.h"

namespace ap {

using namespace title;

constexpr s32 step = 10;  // beans

static s32 returned_beans = 0;  // since the last look

void return_beans(s16 count) {
    player_progress->bean_count += count;
    returned_beans += count;
}

/// The level may belong to another game, and that to another room of the server. He goes on behind the marks that he
/// has reached there: one behind a gap may be another player's doing.
void Milestones::find_reached() {
    card_count_ = 0;
    s32 reached = 0;
    while (is_checked(check_key("beans", reached + step))) {
        reached += step;
    }
    found_beans_ = reached + found_beans_ % step;
}

void Milestones::count_cards() {
    const u32 cards = progress_block_count_cards();
    while (card_count_ < cards) {
        report_check(check_key("cards", ++card_count_));
    }
    const s32 goal = cards_goal();
    if (goal > 0 && cards >= static_cast<u32>(goal)) {
        report_goal();
    }
}

void Milestones::count_beans(s32 found) {
    const s32 end = found_beans_ + found;
    for (s32 mark = found_beans_ / step * step + step; mark <= end; mark += step) {
        report_check(check_key("beans", mark));
    }
    found_beans_ = end;
}

void Milestones::update(bool level_has_begun) {
    if (level_has_begun || !bean_count_) {
        find_reached();
    }
    count_cards();

    // A loaded game has its own number of beans, which nobody has found just now.
    const s32 beans = player_progress->bean_count;
    const s32 before = level_has_begun ? beans : bean_count_.value_or(beans);
    count_beans(std::max(beans - before - std::exchange(returned_beans, 0), 0));
    bean_count_ = beans;
}

}  // namespace ap
