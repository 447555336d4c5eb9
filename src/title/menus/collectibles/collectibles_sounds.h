// The sounds that the pages of the collectibles screen share.
#pragma once

#include "guest/guest.h"

namespace title {

namespace CollectiblesSounds {
/// Place in collectibles_sounds.
enum CollectiblesSound : u32 {
    page_turn = 0,
    leave = 1,  // also an answer, and a chosen entry
    unused = 2,
    cursor = 3,
    open = 4,
    spell_assigned = 5,
    refusal = 6,
};
}  // namespace CollectiblesSounds
using CollectiblesSounds::CollectiblesSound;

/// Plays a sound from its begin, also when it is still heard.
void collectibles_sound_play(CollectiblesSound sound);

}  // namespace title
