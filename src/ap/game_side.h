// What the multiworld client does in each frame of the game.
#pragma once

#include <chrono>
#include <optional>

#include "guest/types.h"
#include "title/records.h"

namespace ap {

/// Decides once in a game, when its first level begins, whether it goes on behind the tutorial.
class TutorialChoice {
  public:
    void update();

  private:
    bool is_made_ = false;
    std::optional<std::chrono::nanoseconds> begin_;  // of the tutorial
};

/// Beans that the player has only got back since the last frame.
inline s32 returned_beans = 0;

/// Reports each further card that the player owns and every tenth bean that he finds.
class Milestones {
  public:
    void update(bool level_has_begun);

  private:
    void find_reached();

    u32 card_count_ = 0;
    s32 found_beans_ = 0;
    std::optional<s32> bean_count_;  // when he was looked at last; not known when a level begins
};

/// Reports the spell that the hero is casting.
void report_cast(const title::HeroController& hero);

/// Lets the client listen to the game, and lists its places in the menus.
void listen_to_game();

}  // namespace ap
