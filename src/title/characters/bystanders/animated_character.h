// Four characters that play queued animation steps.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Animated character with its queue of steps.
struct AnimatedCharacter {
    u32 steps[10];  // queue of steps 0 and 1, newest first
    u32 step_count;
    u32 position;  // within the running step
    u32 state;     // bit 1: its animation has to stop
};
static_assert(sizeof(AnimatedCharacter) == 52);

/// Empties the queues, and forgets the models. In the game a flag also tells whether the level has such characters.
inline constexpr Original<void()> animated_character_init{0x000E9290};

/// Queue a step for one of the four characters when it has a model for that, and the queue has room.
void animated_character_queue_step_0(u32 index);
void animated_character_queue_step_1(u32 index);

/// Lets all of them stop. What the flag tells the game's own code is not known.
void animated_characters_stop(u8 flag);

/// Last routine of the animated-character module; neither it nor its arguments are explained yet.
inline constexpr Original<void()> animated_character_last_routine{0x000E95B0};

inline constexpr Array<AnimatedCharacter, 4> animated_characters{0x349D48};

/// Not 0 for a character that has a model for step 0.
inline constexpr Array<u32, 4> step_0_models{0x349E18};

/// The same for step 1.
inline constexpr Array<u32, 4> step_1_models{0x349E28};

}  // namespace title
