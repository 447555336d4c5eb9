// The burst of light, and the cloud that it sends off as a spell.
#include "title/effects/spells/knock_back_spell_charge.h"
#include "title/characters/patrols/patrol.h"
#include "title/drawing/primitive_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/spells/knock_back_spell_cloud.h"
#include "title/effects/trailing_cloud.h"
#include "title/system/game_state.h"

#include "support/effect_test.h"

using namespace title;

namespace {

// Follows a light burst from charging to its flash and last sparks, and a spell cloud from its
// start to the end of its trail. Frames are updated and then drawn, because the effects emit at
// the place where they are drawn. Both effects leave their last state late: they wait for
// particles still alive, and the cloud gives up waiting when nobody has seen it for a while.
class LightBurstTest : public EffectTest {
  protected:
    /// Runs some frames of a 50th of a second.
    void run(Ptr<EffectObject> effect, int frames) {
        for (int i = 0; i < frames; ++i) {
            update(effect, 0.02f);
            drawn = draw(effect, {10, 20, 30});
        }
    }

    // Holds the vertices of the last frame alone; each frame replaces them.
    std::vector<BatchVertex> drawn;
};

TEST_F(LightBurstTest, GrowsWithRaysAndSparklesUntilItsFlashIsOver) {
    constexpr std::size_t vertices_of_glow = 12, vertices_of_rays = 15 * 6;
    const auto effect = create<KnockBackSpellCharge>("knock-back spell charge");
    run(effect, 1);
    EXPECT_TRUE(drawn.empty());
    effect_object_command(effect, EffectCommand::start, 1);
    // 25 frames of 0.02 seconds at rate 1 are a progress of 0.5.
    run(effect, 25);
    EXPECT_NEAR(effect->progress, 0.5, 0.001);
    EXPECT_EQ(drawn.size(), vertices_of_glow + vertices_of_rays);
    EXPECT_NEAR(effect_geometry_count_live(effect->sparkle_sprites), 10, 1);

    effect_object_command(effect, EffectCommand::burst, 2);
    run(effect, 1);
    EXPECT_EQ(effect_geometry_count_live(effect->flash_sprites), 20u);
    EXPECT_EQ(effect_geometry_count_live(effect->spark_sprites), 200u);
    // The rays vanish with the first frame of the burst and the glow remains.
    EXPECT_EQ(drawn.size(), vertices_of_glow);
    // With the frame before, 51 frames at rate 2 are a progress of 2.04, so the flash is over and
    // the sparks alone hold the state.
    run(effect, 50);
    EXPECT_EQ(effect_object_get_state(effect), EffectState::bursting) << "sparks still fly";
    run(effect, 30);
    EXPECT_EQ(effect_object_get_state(effect), EffectState::idle);
}

TEST_F(LightBurstTest, CloudLeavesATrailWhereItFlies) {
    const auto effect = create<KnockBackSpellCloud>("knock-back spell cloud");
    knock_back_spell_cloud_scatter(effect, 0.2f);
    const TrailingCloud& cloud = effect->cloud;
    const f32 size = cloud.cloud_sizes[0];
    EXPECT_GT(size, 0);
    effect_object_command(effect, EffectCommand::start, 1);
    run(effect, 5);
    EXPECT_NEAR(effect_geometry_count_live(effect->cloud.trail), 20, 2) << "two in a hundredth of a second";
    EXPECT_EQ(cloud.trail.sprites[0].position.z, 30);
    EXPECT_EQ(cloud.cloud.sprites[0].half_width, size);

    effect_object_command(effect, EffectCommand::stop, 2);
    run(effect, 12);
    // 12 frames at rate 2 are a progress of 0.48, which should leave about 0.52 of the size.
    EXPECT_LT(cloud.cloud.sprites[0].half_width, size * 0.6f);
    run(effect, 30);
    EXPECT_EQ(effect_object_get_state(effect), EffectState::idle);
}

TEST_F(LightBurstTest, NobodyWaitsLongForATrailOutOfSight) {
    const auto effect = create<KnockBackSpellCloud>("knock-back spell cloud");
    effect_object_command(effect, EffectCommand::start, 1);
    run(effect, 5);
    effect_object_command(effect, EffectCommand::stop, 2);
    const auto turn_away = [&](f32 seconds) {
        // Moves the clock by hand and updates without drawing, as when the camera looks away.
        for (const f32 end = *game_clock + seconds; *game_clock < end; *game_clock += 0.02f) {
            update(effect, 0.02f);
        }
        return effect_object_get_state(effect);
    };
    EXPECT_EQ(turn_away(1.4f), EffectState::stopping);
    // One drawn frame starts the wait afresh. The 1.4 and 0.9 seconds unseen make 2.3 together and
    // the cloud is still stopping; it is idle once 1.1 seconds have passed since that frame.
    run(effect, 1);
    EXPECT_EQ(turn_away(0.9f), EffectState::stopping);
    EXPECT_EQ(turn_away(0.2f), EffectState::idle);
}

}  // namespace
