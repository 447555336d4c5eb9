// What is special in glows, rings and bolts.
#include "support/effect_test.h"
#include "title/effects/glows/ground_flash.h"
#include "title/effects/glows/rayed_flare.h"
#include "title/effects/glows/two_colour_glow.h"
#include "title/effects/rays/flying_rays.h"
#include "title/effects/rays/light_beams.h"
#include "title/effects/rays/reaching_bolts.h"
#include "title/effects/ribbons/hoop_ribbons.h"
#include "title/effects/ribbons/light_strands.h"
#include "title/effects/ribbons/wobbling_ribbon.h"
#include "title/effects/rings/banded_ring.h"
#include "title/effects/rings/light_curtains.h"
#include "title/effects/rings/white_rings.h"
#include "title/effects/rings/wide_rising_ring.h"
#include "title/effects/shared_effect_pool.h"
#include "title/effects/spells/light_spell_glow.h"
#include "title/effects/spells/sparkle_ball.h"
#include "title/effects/spells/spell_cloud.h"
#include "title/effects/spells/spell_glow.h"
#include "title/effects/sprites/bobbing_sprites.h"
#include "title/effects/sprites/sinking_petals.h"
#include "title/lights/scene_lights.h"
#include "title/maths/random_numbers.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

const Vec3 place{10, 20, 30};  // where CommandedEffectTest draws its effects

using StandingEffectsTest = CommandedEffectTest;
using SpellGlowTest = CommandedEffectTest;

// Measures from the upright line through the place of drawing; the height of the vertex does not
// matter.
f64 distance_from_axis(const BatchVertex& vertex) {
    return std::hypot(vertex.position.x - place.x, vertex.position.z - place.z);
}

/// Runs an effect until it is idle, and returns for how many frames.
template <class Run>
int frames_until_idle(Ptr<EffectObject> effect, Run run) {
    int frames = 0;
    // The limit lets a test fail on its number of frames when an effect never becomes idle, where
    // it would otherwise run forever.
    for (; effect_object_get_state(effect) != EffectState::idle && frames < 1000; ++frames) {
        run();
    }
    return frames;
}

TEST_F(StandingEffectsTest, CurtainsAreAsWideAsTheLevelSays) {
    const auto curtains = create<LightCurtains>("light curtains");
    light_curtains_set_radius_scale(curtains, 300);
    light_curtains_set_height_scale(curtains, 10);
    effect_object_command(curtains, EffectCommand::start, 2);
    run(curtains, 30);
    ASSERT_EQ(drawn.size(), 50 * 6u);
    // The radius scale is multiplied by a share that the effect defines. The curtains stand
    // between a quarter of the result and the whole of it, and the factors 0.249 and 1.001 leave
    // room for rounding.
    const f64 widest = 300 * curtain_radius_share;
    for (const BatchVertex& vertex : drawn) {
        ASSERT_LE(distance_from_axis(vertex), widest * 1.001);
        ASSERT_GE(distance_from_axis(vertex), widest * 0.249);
    }
}

TEST_F(StandingEffectsTest, PetalsSinkWhereTheyWereReleased) {
    const auto petals = create<PetalSwarm>("sinking petals");
    effect_object_command(petals, EffectCommand::start, 10);
    run(petals, 1);
    // Drawn far away after the first frame: the anchor must stay where the first drawing put it,
    // so the petals do not follow the effect.
    draw(petals, {500, 500, 500});
    EXPECT_EQ(petals->anchor.x, place.x);
    ASSERT_EQ(drawn.size(), 25 * 2 * 18u);
    run(petals, 10);
    EXPECT_LT(petals->pairs[0].height, -10);
    // No stop is sent; the petals end by themselves once they have sunk.
    EXPECT_NEAR(frames_until_idle(petals, [&] { run(petals, 1); }), 23, 1);
}

TEST_F(StandingEffectsTest, StrandsAreSharedAndGoWithTheLastEffect) {
    const auto first = create<LightStrands>("light strands"), second = create<LightStrands>("light strands");
    EXPECT_EQ(first->strands, second->strands);
    // The second effect still uses the shared strands, so they must outlive the first one. The
    // drawing below reads them.
    scene_frame_destroy(first);
    effect_object_command(second, EffectCommand::start, 100);
    run(second, 2);
    ASSERT_EQ(drawn.size(), 25 * 10 * 6u);
    const LightStrand& strand = second->strands[0];
    // The first vertex lies on the outer edge of the first strand, whose ring has grown to twice
    // its radius at this point.
    EXPECT_NEAR(distance_from_axis(drawn[0]), strand.radius * 2 + strand.half_width, 0.01);
    EXPECT_NEAR(drawn[0].position.y, place.y + strand.outer_height, 0.01);

    // From the eleventh strand on, the texture unrolls while the effect holds.
    second->state = EffectState::holding;
    second->progress = 0.25f;
    // A strand takes 10 * 6 vertices, so this is the second vertex of the eleventh. At a progress
    // of 0.25 there are 0.75 of the unrolling left: 1 - 0.1 * 0.75 = 0.925.
    EXPECT_NEAR(draw(second)[10 * 10 * 6 + 1].texture.x, 1 - 0.1 * 0.75, 0.001);
    scene_frame_destroy(second);
    EXPECT_FALSE(*shared_strands);
}

TEST_F(StandingEffectsTest, EffectsLeaveTheSequenceOfRandomNumbersAsTheGameDoes) {
    // Starts the sequence afresh, runs the given function and returns the number that comes next.
    // That number depends on how many were drawn in between.
    const auto next_number_after = [](auto make) {
        random_seed();
        make();
        return random_u32();
    };
    // Compares a function with the same count of plain draws from the same seed. Light strands
    // must take 25 * 9 = 225 numbers; one more or less would shift everything random that the game
    // does afterwards.
    const auto expect_draws = [&](int count, auto make) {
        const u32 next = next_number_after(make);
        EXPECT_EQ(next, next_number_after([&] {
                      for (int i = 0; i < count; ++i) {
                          random_u32();
                      }
                  }));
    };
    expect_draws(25 * 9, [&] { create<LightStrands>("light strands"); });
    expect_draws(75 * 10, [&] { create<HoopRibbons>("hoop ribbons"); });
    expect_draws(25 * 9, [&] { create<PetalSwarm>("sinking petals"); });
    // The same type as the sinking petals under another name, but it draws ten numbers for each of
    // the 25 where the others draw nine.
    expect_draws(25 * 10, [&] { create<PetalSwarm>("widening petals"); });
    expect_draws(15 * 9, [&] { create<FlyingRays>("flying rays"); });
    // Passed as it is, since the ground flash draws its numbers when it is prepared and no effect
    // has to be created.
    expect_draws(80 * 5, ground_flash_prepare);
}

TEST_F(StandingEffectsTest, BoltsJumpAboutUntilTheEffectHasStopped) {
    const auto bolts = create<ReachingBolts>("reaching bolts");
    effect_object_command(bolts, EffectCommand::start, 10);
    run(bolts, 10);
    EXPECT_GT(drawn.size(), 25 * 12u);
    const Vec3 end = bolts->bolts[0].segments[0].end;
    // A bolt reaches between 10 and 40 units from its origin; the tenths are for rounding.
    EXPECT_GE(length(end), 9.9);
    EXPECT_LE(length(end), 40.1);
    // Three frames of a 50th are 0.06 seconds, just more than the 0.05 between two renewals, so at
    // least one falls among them.
    run(bolts, 3);
    EXPECT_GT(distance(bolts->bolts[0].segments[0].end, end), 0.01) << "renewed twenty times in a second";
    effect_object_command(bolts, EffectCommand::hold, 0);
    EXPECT_LE(frames_until_idle(bolts, [&] { run(bolts, 1); }), 8);
}

TEST_F(SpellGlowTest, TheLightGoesOutWithItsLastSpark) {
    const auto light = create<LightSpellGlow>("light spell glow");
    effect_object_command(light, EffectCommand::start, 10);
    run(light, 10);
    EXPECT_EQ(light->state, EffectState::running);
    // Puffs do not come while the effect runs, only after the command to hold.
    EXPECT_EQ(effect_geometry_count_live(light->puff_sprites), 0u);
    effect_object_command(light, EffectCommand::hold, 1);
    run(light, 30);
    EXPECT_GT(effect_geometry_count_live(light->puff_sprites), 5u);
    EXPECT_GT(light->puff_sprites.sprites[0].position.y, place.y + 20) << "puffs rise";
    EXPECT_LT(light->spark_sprites.sprites[0].position.y, place.y + 15) << "sparks fall";
    // At this speed the stopping phase itself is over at once. The 50 frames that remain are the
    // second for which the last spark lives.
    effect_object_command(light, EffectCommand::stop, 100);
    EXPECT_NEAR(frames_until_idle(light, [&] { run(light, 1); }), 50, 4) << "a spark lasts for a second";
}

TEST_F(StandingEffectsTest, RingsStayWhereTheyBegan) {
    const auto rings = create<WhiteRings>("white rings");
    effect_object_command(rings, EffectCommand::start, 1);
    run(rings, 5);
    ASSERT_TRUE(rings->rings[0].is_live);
    // Drawn 1000 units away from where the rings began. A ring that followed the effect would be
    // much farther from the old place than the 900 allowed.
    const auto vertices = draw(rings, {1000, 0, 0});
    ASSERT_GE(vertices.size(), 180u);
    EXPECT_LT(distance(vertices[0].position, place), 900);
    effect_object_command(rings, EffectCommand::stop, 1);
    // A quarter of a second is 12.5 frames, so 14 leave little room for anything but the last
    // ring.
    EXPECT_LE(frames_until_idle(rings, [&] { run(rings, 1); }), 14) << "a ring lasts for a quarter of a second";
}

TEST_F(StandingEffectsTest, NobodyWaitsLongForRingsAndBoltsOutOfSight) {
    const auto expect_end = [&](auto effect) {
        effect_object_command(effect, EffectCommand::start, 10);
        run(effect, 30);
        effect_object_command(effect, EffectCommand::stop, 10);
        // Only updates and never draws, like an effect that is out of sight. It must become idle
        // all the same, after a little more than a second.
        EXPECT_NEAR(frames_until_idle(effect, [&] { update(effect, 0.02f); }), 55, 5);
    };
    expect_end(create<WhiteRings>("white rings"));
    const auto bolts = create<ReachingBolts>("reaching bolts");
    expect_end(bolts);
    // Being idle is not enough for the bolts: each one must also have ended, although none was
    // drawn after the stop.
    EXPECT_TRUE(std::ranges::none_of(items(bolts->bolts, bolts->bolt_count), &BranchingBolt::is_live))
        << "or they would flash up in their old place at the next start";
}

TEST_F(StandingEffectsTest, SpritesRiseAndFadeTowardsTheTop) {
    const auto ring = create<SpriteEffect>("wide rising ring");
    effect_object_command(ring, EffectCommand::start, 100);
    run(ring, 5);
    for (const Sprite& sprite : ring->sprites) {
        const f32 height = sprite.position.y;
        ASSERT_TRUE(height >= 0 && height <= 150);
        // The topmost byte of the colour is full up to a height of 400. The sprites are still
        // below 150 here, so each of them must be at full strength.
        ASSERT_EQ(sprite.colour >> 24 == 255, height <= 400) << height;
    }
}

TEST_F(StandingEffectsTest, SpritesBobWhereTheyHaveArrived) {
    const auto sprites = create<BobbingSprites>("bobbing sprites");
    effect_object_command(sprites, EffectCommand::start, 1);
    run(sprites, 10);
    // A negative phase marks a sprite that is still on its way to its goal; bobbing begins when
    // the phase reaches 0.
    EXPECT_LT(sprites->bob_phases[0], 0);
    run(sprites, 50);
    EXPECT_GE(sprites->bob_phases[0], 0);
    // Without the place of the effect and the sprite's goal, only the bobbing is left. It goes up
    // and down by at most 5 units and never sideways.
    const Vec3 away = sprites->sprites.sprites[0].position - place - sprites->goals[0];
    EXPECT_NEAR(away.x, 0, 0.001);
    EXPECT_LE(std::fabs(away.y), 5.001);
}

TEST_F(SpellGlowTest, SparklesAppearOnABall) {
    const auto ball = create<SparkleBall>("sparkle ball");
    sparkle_ball_set_intensity(ball, 0.25f);
    effect_object_command(ball, EffectCommand::start, 1);
    run(ball, 1);
    EXPECT_EQ(effect_geometry_count_live(ball->sprites), 2u);
    // The sprites begin on the surface of a ball with a radius of 1 around the place of the
    // effect.
    EXPECT_NEAR(distance(ball->sprites.sprites[0].position, place), 1, 0.001);
    sparkle_ball_set_intensity(ball, 3);
    // An intensity above 1 is limited when it is set, so later code can rely on the range.
    EXPECT_EQ(ball->intensity, 1);
}

TEST_F(StandingEffectsTest, OnlyHoopRibbonsLeaveATrail) {
    const auto ribbons = create<HoopRibbons>("hoop ribbons");
    const auto other = create<LightStrands>("light strands");
    // The function has to recognise its own class: an effect of another class and a null pointer
    // are both passed over.
    hoop_ribbons_set_trail(other.as<HoopRibbons>(), 1);
    hoop_ribbons_set_trail(nullptr, 1);
    hoop_ribbons_set_trail(ribbons, 1);
    effect_object_command(ribbons, EffectCommand::start, 1);
    for (int i = 0; i < 40; ++i) {
        update(ribbons, 0.02f);
        draw(ribbons, {10.0f * i, 0, 0});
    }
    // The effect moves 10 units in each frame, so the newest point is where the last one drew it:
    // 10 * 39 = 390.
    EXPECT_EQ(ribbons->trail[ribbons->newest_point].position.x, 390);
    hoop_ribbons_set_trail(ribbons, 0);
    run(ribbons, 40);
    // The 40 frames last 0.8 seconds, longer than a point does. An index of -1 means that the
    // trail is empty.
    EXPECT_EQ(ribbons->newest_point, -1) << "a point lasts for half a second, also when no more follow";
}

TEST_F(StandingEffectsTest, BeamsEndWhenTheLastParticleHasRisen) {
    const auto beams = create<LightBeams>("light beams");
    effect_object_command(beams, EffectCommand::start, 10);
    run(beams, 50);
    EXPECT_TRUE(beams->light_is_attached);
    EXPECT_EQ(beams->light->params.colour.x, 0) << "pure blue, unlike the bands";
    EXPECT_GT(effect_geometry_count_live(beams->sprites), 10u);

    constexpr Ptr<u32> colour_entries{0x128B7C};
    for (u32 i = 0; i < 6; ++i) {
        colour_entries[i] = 0x128000 + i;
    }
    constexpr Ptr<u8> case_of_light_lesson{0x128B94};
    *case_of_light_lesson = 3;
    *current_level = Level::light_lesson;
    // The light's colour follows the current level while the effect runs, so a single frame is
    // enough to turn the red from 0 to 1.
    run(beams, 1);
    EXPECT_EQ(beams->light->params.colour.x, 1) << "the image has a colour for some levels";

    effect_object_command(beams, EffectCommand::stop, 10);
    EXPECT_EQ(beams->state, EffectState::running) << "not a command of this class";
    effect_object_command(beams, EffectCommand::hold, 10);
    // Holding is what ends the beams, but particles that are still rising delay it. The light is
    // detached by the time the effect is idle.
    EXPECT_GT(frames_until_idle(beams, [&] { run(beams, 1); }), 20);
    EXPECT_FALSE(beams->light_is_attached);
}

TEST_F(StandingEffectsTest, AHiddenParentHidesTheRing) {
    const auto parent = create<LightStrands>("light strands");
    const auto ring = create<BandedRing>("banded ring");
    scene_frame_attach(parent, ring, 0);
    effect_object_command(ring, EffectCommand::start, 1);
    run(ring, 5);
    EXPECT_EQ(drawn.size(), 32 * 12u);
    // Only the parent is marked as hidden. The ring's own flag does not change, so its drawing has
    // to look at the frames above it.
    parent->set(SceneFrame::hidden, true);
    run(ring, 1);
    EXPECT_TRUE(drawn.empty());
}

TEST_F(SpellGlowTest, AFlareEndsByItself) {
    const auto flare = create<RayedFlare>("rayed flare");
    effect_object_command(flare, EffectCommand::start, 20);
    run(flare, 10);
    EXPECT_EQ(drawn.size(), 40 * 3 + 2 * 12u);
    // Nothing is commanded after the start: together with the ten frames above, the flare takes
    // about 118 frames to end.
    EXPECT_NEAR(frames_until_idle(flare, [&] { run(flare, 1); }), 108, 3);
}

TEST_F(SpellGlowTest, AGlowBurstsOnlyWhileItRuns) {
    const auto glow = create<SpellGlow>("spell glow");
    // An idle glow ignores the burst and stays idle, so the command cannot start it.
    effect_object_command(glow, EffectCommand::burst, 1);
    EXPECT_EQ(glow->state, EffectState::idle);
    effect_object_command(glow, EffectCommand::start, 1);
    // In 48 frames of a 50th the first second has almost passed, and the red has sunk to 0.2.
    run(glow, 48);
    EXPECT_NEAR(glow->colour.x, 0.2, 0.01) << "it turns green at last";
    effect_object_command(glow, EffectCommand::burst, 50);
    EXPECT_EQ(glow->state, EffectState::bursting);
    // The burst is commanded at a speed of 50, yet the glow still needs about a second to become
    // idle.
    EXPECT_NEAR(frames_until_idle(glow, [&] { run(glow, 1); }), 50, 4);
}

TEST_F(SpellGlowTest, ACloudShowsTheStrengthOfItsSpell) {
    const auto cloud = create<SpellCloud>("spell cloud");
    Vec4 colour;
    spell_cloud_set_strength(cloud, 0.5f);
    spell_cloud_get_colour(cloud, colour);
    // Half the strength gives a red of 0.5 and a green of 0.3; at full strength the red is gone
    // and the green has doubled to 0.6.
    EXPECT_NEAR(colour.x, 0.5, 0.01);
    EXPECT_NEAR(colour.y, 0.3, 0.01);
    spell_cloud_set_strength(cloud, 1);
    spell_cloud_get_colour(cloud, colour);
    EXPECT_NEAR(colour.x, 0, 0.01);
    EXPECT_NEAR(colour.y, 0.6, 0.01);
}

TEST_F(SpellGlowTest, ARibbonReturnsTheEffectThatItBorrows) {
    const auto ribbon = create<WobblingRibbon>("wobbling ribbon");
    const auto child = create<LightStrands>("light strands");
    // Puts the strands into the first place of the shared pool, from which the ribbon borrows its
    // child when it starts.
    shared_effects[0] = child;
    effect_object_command(ribbon, EffectCommand::start, 10);
    EXPECT_EQ(ribbon->child, child);
    EXPECT_EQ(child->parent_link()->frame, ribbon);
    run(ribbon, 5);
    EXPECT_EQ(drawn.size(), 99 * 12 + 20 * 9u);
    effect_object_command(ribbon, EffectCommand::stop, 10);
    run(ribbon, 8);
    EXPECT_EQ(ribbon->state, EffectState::idle);
    // Becoming idle gives the child back, so another effect can borrow it.
    EXPECT_FALSE(shared_effects_are_lent[0]);
    effect_object_command(ribbon, EffectCommand::start, 10);
    // This time the ribbon is destroyed while it still has the child. It must return it and also
    // detach it, or the child would keep a link to a frame that no longer exists.
    scene_frame_destroy(ribbon);
    EXPECT_FALSE(shared_effects_are_lent[0]);
    EXPECT_FALSE(child->parent_link());
}

TEST_F(SpellGlowTest, AGlowTurnsFromGreenToRed) {
    const auto glow = create<TwoColourGlow>("two-colour glow");
    effect_object_command(glow, EffectCommand::start, 1);
    run(glow, 1);
    EXPECT_GT(glow->glow.colour.y, glow->glow.colour.x);
    // The glow stays green until this parameter is set to 0; over the next 55 frames red takes the
    // lead.
    effect_object_set_parameter(glow, 0, 0);
    run(glow, 55);
    EXPECT_GT(glow->glow.colour.x, glow->glow.colour.y);
    *scene_is_mirrored = true;
    run(glow, 10);
    // The mirrored scene has a separate set of sparks, which fills only after the scene has been
    // marked as mirrored.
    EXPECT_GT(effect_geometry_count_live(glow->mirrored_sparks), 0u) << "sparks of their own";
}

}  // namespace
