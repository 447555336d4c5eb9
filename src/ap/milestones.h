// Reports how much the player has found.
#pragma once

#include <optional>

#include "guest/types.h"

namespace ap {

/// Reports each further card that the player owns and every tenth bean that he finds.
class Milestones {
  public:
    void update(bool level_has_begun);

  private:
    void find_reached();
    void count_cards();
    void count_beans(s32 found);

    u32 card_count_ = 0;
    s32 found_beans_ = 0;
    std::optional<s32> bean_count_;  // when he was looked at last; not known before the first time
};

/// Gives the hero beans back that he has paid for nothing: he has not found them.
void return_beans(s16 count);

}  // namespace ap
