// What the player has chosen in the settings, for the game's own code that asks.
#pragma once

namespace hle {

/// Whether the kind of a picked-up bean is said aloud.
bool bean_kinds_are_spoken();

/// Whether the black bars of cutscenes show. Only a wide picture can do without them.
bool cutscene_bars_are_drawn();

}  // namespace hle
