// The glow from which sprites stream.
#include "title/effects/glows/streaming_glow.h"

#include "support/effect_test.h"

using namespace title;

namespace {

// Updates and draws in turn, because sprites begin at the place where the effect is drawn. The
// vertices of the last drawing are kept, so a test can see whether the glow itself still shows.
class StreamingGlowTest : public EffectTest {
  protected:
    /// Runs some frames of a 50th of a second.
    void run(Ptr<StreamingGlow> effect, int frames) {
        for (int i = 0; i < frames; ++i) {
            update(effect, 0.02f);
            glow = draw(effect, {10, 20, 30});
        }
    }

    std::vector<BatchVertex> glow;
};

TEST_F(StreamingGlowTest, SpritesStreamUntilItIsStoppedAndTheLastIsGone) {
    const auto effect = create<StreamingGlow>("streaming glow");
    effect_object_command(effect, EffectCommand::start, 1);
    run(effect, 25);
    const u32 sprite_count = effect_geometry_count_live(effect->sprites);
    EXPECT_EQ(glow.size(), 12);
    // The first sprite appears in the first frame and then flies for the other 24, at 20 units in
    // a second: 20 * 24 * 0.02 = 9.6 units from where it began.
    EXPECT_NEAR(distance(effect->sprites.sprites[0].position, {10, 20, 30}), 20 * 24 * 0.02, 0.1);

    effect_object_command(effect, EffectCommand::stop, 1);
    run(effect, 60);
    // In the 1.2 seconds since the stop no sprite was added and none has ended yet, so the effect
    // has to wait in its stopping state. After four more seconds it may become idle.
    EXPECT_EQ(effect_geometry_count_live(effect->sprites), sprite_count);
    EXPECT_EQ(effect_object_get_state(effect), EffectState::stopping);
    run(effect, 200);
    EXPECT_EQ(effect_object_get_state(effect), EffectState::idle);
    EXPECT_TRUE(glow.empty());
}

TEST_F(StreamingGlowTest, AsManySpritesStreamOnFastScreens) {
    for (const int pictures_in_second : {60, 144, 240}) {
        const auto effect = create<StreamingGlow>("streaming glow");
        effect_object_command(effect, EffectCommand::start, 1);
        for (int i = 0; i < pictures_in_second; ++i) {
            update(effect, 1.0f / pictures_in_second);
            draw(effect);
        }
        // One second gives about 120 sprites at each rate, so their number must follow the time
        // that has passed and not the number of frames.
        EXPECT_NEAR(effect_geometry_count_live(effect->sprites), 120, 4) << pictures_in_second;
    }
}

TEST_F(StreamingGlowTest, ALongFrameLetsSpritesAppearOnce) {
    const auto effect = create<StreamingGlow>("streaming glow");
    effect_object_command(effect, EffectCommand::start, 1);
    update(effect, 0.1f);
    draw(effect);
    // At 120 in a second, a tenth of a second would be worth 12 sprites, but one frame makes them
    // appear only once, as a pair.
    EXPECT_EQ(effect_geometry_count_live(effect->sprites), 2);
}

TEST_F(StreamingGlowTest, AStartClearsTheSpritesOfTheLastRun) {
    const auto effect = create<StreamingGlow>("streaming glow");
    effect_object_command(effect, EffectCommand::start, 1);
    run(effect, 5);
    // Started again without a stop. The count is read before the next update, so the command
    // itself must clear the sprites.
    effect_object_command(effect, EffectCommand::start, 1);
    EXPECT_EQ(effect_geometry_count_live(effect->sprites), 0);
}

}  // namespace
