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

/// Reports the spell that the hero is casting.
void report_cast(const title::HeroController& hero);

/// Lets the client listen to the game, and lists its places in the menus.
void listen_to_game();

}  // namespace ap
