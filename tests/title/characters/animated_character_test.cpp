// Characters that play the steps in their queues.
#include "title/characters/bystanders/animated_character.h"

#include "support/title_test.h"

using namespace title;

namespace {

using AnimatedCharacterTest = TitleTest;

// A step enters the queue only if its model is set: with just the model for step 0, asking for
// step 1 changes nothing.
TEST_F(AnimatedCharacterTest, QueuesTheStepsForWhichItHasAModel) {
    AnimatedCharacter& character = animated_characters[1];
    step_0_models[1] = 1;
    character.position = 3;
    animated_character_queue_step_1(1);
    EXPECT_EQ(character.step_count, 0u);
    animated_character_queue_step_0(1);
    EXPECT_EQ(character.step_count, 1u);
    EXPECT_EQ(character.position, 0u);

    step_1_models[1] = 1;
    character.position = 4;
    animated_character_queue_step_1(1);
    // Whether the position returns to 0 depends on it and on the step: step 0 resets 3 but not 5,
    // step 1 resets 5 but not 4.
    EXPECT_EQ(character.position, 4u);
    character.position = 5;
    animated_character_queue_step_0(1);
    EXPECT_EQ(character.position, 5u);
    animated_character_queue_step_1(1);
    EXPECT_EQ(character.position, 0u);
    // Step 0 is stored as 1 and step 1 as 0.
    EXPECT_EQ(std::vector(character.steps, character.steps + 5), (std::vector<u32>{1, 0, 1, 0, 0}));

    for (int i = 0; i < 10; ++i) {
        animated_character_queue_step_1(1);
    }
    // Four steps were queued before these ten, but only ten are kept.
    EXPECT_EQ(character.step_count, 10u);
    EXPECT_EQ(character.steps[9], 0u);
    EXPECT_EQ(animated_characters[2].steps[0], 0u);
    animated_character_queue_step_0(4);  // there is none
}

}  // namespace
