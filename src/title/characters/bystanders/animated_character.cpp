// Four characters that play queued animation steps.
#include "title/characters/bystanders/animated_character.h"

#include <algorithm>

#include "guest/substitute.h"

namespace title {

// Keeps a queue of up to ten steps for each of four characters in fixed global arrays. A step is
// accepted when the character has a model for it and room in its queue; stopping sets a bit in the
// state and leaves the queue as it is.
static constexpr u32 character_count = animated_characters.size();

// The model entries become 0 as well, so queue_step refuses everything until they are filled
// again.
static void init() {
    std::ranges::fill(animated_characters, AnimatedCharacter{});
    std::ranges::fill(step_0_models, 0u);
    std::ranges::fill(step_1_models, 0u);
}
GUEST_SUBSTITUTE(sub_000E9290, init);

/// Returns the character whose queue has got the step, or null.
static Ptr<AnimatedCharacter> queue_step(u32 index, u32 step, Ptr<const u32> models) {
    if (index >= character_count || !models[index]) {
        return nullptr;
    }
    const Ptr<AnimatedCharacter> character = animated_characters + index;
    auto& steps = character->steps;
    if (character->step_count >= std::size(steps)) {
        return nullptr;
    }
    // Moves the steps one place back, from the end because the ranges overlap. The count is below
    // ten, so the slot overwritten last is unused: 1, 0 becomes 0, 1, 0 when step 0 is added.
    std::ranges::copy_backward(std::begin(steps), std::end(steps) - 1, std::end(steps));
    steps[0] = step;
    if (character->step_count++ == 0) {
        character->position = 0;
    }
    return character;
}

GUEST_FUNCTION(sub_000E92E0, animated_character_queue_step_0);
void animated_character_queue_step_0(u32 index) {
    queue_step(index, 0, step_0_models);
}

GUEST_FUNCTION(sub_000E9350, animated_character_queue_step_1);
void animated_character_queue_step_1(u32 index) {
    constexpr u32 last_position = 5;
    const Ptr<AnimatedCharacter> character = queue_step(index, 1, step_1_models);
    // A character at position 5 starts again from 0 when step 1 is accepted; a refused step leaves
    // the position alone.
    if (character && character->position == last_position) {
        character->position = 0;
    }
}

constexpr Ptr<u8> animated_characters_stop_flag{0x349E38};

GUEST_FUNCTION(sub_000E9520, animated_characters_stop);
void animated_characters_stop(u8 flag) {
    constexpr u32 stops = 2;
    *animated_characters_stop_flag = flag;
    for (u32 i = 0; i < character_count; ++i) {
        // Characters without a model for step 0 are passed over, even if they have one for step 1.
        if (step_0_models[i]) {
            animated_characters[i].state |= stops;
        }
    }
}

}  // namespace title
