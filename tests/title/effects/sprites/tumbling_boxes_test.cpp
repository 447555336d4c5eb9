// The burst of tumbling boxes.
#include "title/effects/sprites/tumbling_boxes.h"

#include "support/effect_test.h"
#include "title/maths/random_numbers.h"

using namespace title;

namespace {

// Starts a burst of boxes, steps it by chosen times and checks where the boxes fly, how they fade
// and how fast they rise. The tests pass the time step themselves, so progress at a given moment
// can be worked out exactly. The first draw after a start fixes the place of the burst, and later
// draws must not move it.
constexpr size_t vertices_of_a_box = 36;

class TumblingBoxesTest : public EffectTest {
  protected:
    void SetUp() override {
        EffectTest::SetUp();
        effect = create<TumblingBoxes>("tumbling boxes");
        ASSERT_TRUE(effect);
    }

    void start(f32 rate) { effect_object_command(effect, EffectCommand::start, rate); }

    // A box has 6 faces of 2 triangles, 36 vertices. Corners repeat, but evenly about the middle
    // of each face, so the plain mean is the centre of the box.
    static Vec3 centre(const std::vector<BatchVertex>& vertices, size_t box) {
        Vec3 sum{};
        for (size_t i = 0; i < vertices_of_a_box; ++i) {
            sum += vertices[box * vertices_of_a_box + i].position;
        }
        return sum * (1.0f / vertices_of_a_box);
    }

    Ptr<TumblingBoxes> effect;
};

TEST_F(TumblingBoxesTest, BoxesFlyInPairsFromWhereTheyWereStarted) {
    EXPECT_TRUE(draw(effect).empty());
    start(0.1f);
    update(effect, 0.1f);
    draw(effect, {100, 200, 300});
    // Drawn at the origin, the boxes must still surround the first place.
    const auto vertices = draw(effect, {0, 0, 0});
    ASSERT_EQ(vertices.size(), 20 * vertices_of_a_box);
    for (size_t box = 0; box < 20; box += 2) {
        const Vec3 one = centre(vertices, box), other = centre(vertices, box + 1);
        // The two boxes of a pair fly to opposite sides, so their middle stays at the start.
        EXPECT_NEAR((one.x + other.x) / 2, 100, 0.01);
        EXPECT_NEAR((one.z + other.z) / 2, 300, 0.01);
        EXPECT_NEAR(one.y, other.y, 0.01);
        EXPECT_GT(one.y, 200);
    }
}

TEST_F(TumblingBoxesTest, BoxesFadeInTheSecondHalfAndTheRunEnds) {
    start(1);
    const struct {
        f32 seconds;
        // Progress is 0.5, 0.75 and 0.875. Opacity is twice what is left: 2 * 0.25 * 255 is about
        // 0x80 and 2 * 0.125 * 255 about 0x40.
        u32 alpha;
    } frames[] = {{0.5f, 0xFF}, {0.25f, 0x80}, {0.125f, 0x40}};
    for (const auto& [seconds, alpha] : frames) {
        update(effect, seconds);
        EXPECT_EQ(draw(effect).front().colour, alpha << 24 | 0x181205u) << seconds;
    }
    // A stop does not cut the burst short, even at rate 100. It ends when 0.2 more seconds bring
    // progress to 1.075.
    effect_object_command(effect, EffectCommand::stop, 100);
    EXPECT_EQ(effect_object_get_state(effect), EffectState::running);
    update(effect, 0.2f);
    EXPECT_EQ(effect_object_get_state(effect), EffectState::idle);
    EXPECT_TRUE(draw(effect).empty());
}

TEST_F(TumblingBoxesTest, BoxesRiseAsFastAtAnyFrameRate) {
    const auto height_after = [&](int frames) {
        // The same random numbers give both runs the same box, so the frame rate is the one
        // difference.
        random_seed();
        start(0.1f);
        for (int i = 0; i < frames; ++i) {
            update(effect, 0.2f / frames);
            draw(effect);
        }
        return effect->boxes[0].height;
    };
    EXPECT_NEAR(height_after(12) / height_after(48), 1, 0.02);
}

}  // namespace
