// Four characters that play queued animation steps.
#include "title/characters/animated_character.h"

namespace title {

GUEST_FUNCTION(sub_000E9520, animated_characters_stop)
void animated_characters_stop(u8 flag) {
    constexpr u32 stops = 2;
    *animated_characters_stop_flag = flag;
    for (int i = 0; i < 4; ++i) {
        if (step_0_models[i]) {
            animated_characters[i].state |= stops;
        }
    }
}

}  // namespace title
