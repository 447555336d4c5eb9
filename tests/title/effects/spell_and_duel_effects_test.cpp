// What is special in the effects of spells and duels, and in bursts.
#include <cmath>

#include "support/effect_test.h"
#include "title/effects/effect_draw_queue.h"
#include "title/effects/effect_light.h"
#include "title/effects/glows/board_light.h"
#include "title/effects/rays/beam_flash.h"
#include "title/effects/rays/jagged_bolt.h"
#include "title/effects/rays/pulsing_wedges.h"
#include "title/effects/ribbons/growing_streak.h"
#include "title/effects/ribbons/ribbon_trail.h"
#include "title/effects/rings/coloured_shells.h"
#include "title/effects/rings/spinning_bands.h"
#include "title/effects/spells/cutting_spell_star.h"
#include "title/effects/spells/fire_spell_ball.h"
#include "title/effects/spells/unlock_spell_glow.h"
#include "title/effects/sprites/climbing_column.h"
#include "title/effects/sprites/swelling_sprites.h"
#include "title/maths/random_numbers.h"

using namespace title;

namespace {

// Drives spell, duel and burst effects through their commands for a number of frames and checks
// the vertices, sprites, lights and states that result. A typical test creates an effect by name,
// sends it a command with a rate, runs it and looks at the last frame drawn. Progress grows by
// rate times frame time, so frame counts below stand for points in an effect's life. The random
// numbers restart before each test, which keeps results independent of test order.
class SpellEffectTest : public CommandedEffectTest {
  protected:
    void SetUp() override {
        CommandedEffectTest::SetUp();
        random_seed();
    }
};

TEST_F(SpellEffectTest, EveryCommandAndRateGivesPlacesToDraw) {
    for (const EffectNameEntry& effect_class : commanded_effect_names) {
        SCOPED_TRACE(effect_class.name.get());
        const auto effect = create<EffectObject>(effect_class.name.get());
        // The state carries over from one command and rate to the next, so the commands meet
        // effects that are running, ending or idle. The 1 at the end tries the first command again
        // after the others.
        for (const u32 command : {1, 2, 3, 4, 5, 1}) {
            // Negative, zero, very fast and ordinary rates; the first two never bring progress to
            // its end by themselves.
            for (const f32 rate : {-3.0f, 0.0f, 100.0f, 1.0f}) {
                effect_object_command(effect, static_cast<EffectCommand>(command), rate);
                run(effect, 10);
                // A length is infinite or not a number as soon as one component is, so one check
                // covers a whole vector. An empty frame passes as well.
                EXPECT_TRUE(std::ranges::all_of(drawn, [](const BatchVertex& vertex) {
                    return std::isfinite(length(vertex.position)) && std::isfinite(length(vertex.texture));
                }));
            }
        }
        scene_frame_destroy(effect);
    }
}

TEST_F(SpellEffectTest, MaterialsBlendAsTheImageSays) {
    EffectMaterial material;
    effect_material_init(material, nullptr, BlendMode::blend);
    EXPECT_EQ(material.block.source_blend, 4u);
    EXPECT_EQ(material.block.destination_blend, 5u);
    // Points the table entry for this mode at another address. The same call then gives 1 where it
    // gave 5, so the factors are looked up in memory at each initialisation and are not fixed in
    // the function.
    Ptr<u32>{0x13D87C}[BlendMode::blend] = 0x13D7CF;
    effect_material_init(material, nullptr, BlendMode::blend);
    EXPECT_EQ(material.block.destination_blend, 1u);
}

TEST_F(SpellEffectTest, BeamsHaveAWidthInEveryDirection) {
    const auto beam = create<BeamFlash>("beam flash");
    // A width taken at right angles to one fixed axis would collapse for a beam along that axis,
    // hence beams along x, along y and along the diagonal.
    for (const Vec3& end : {Vec3{100, 0, 0}, Vec3{0, 100, 0}, Vec3{50, 50, 50}}) {
        beam->end = end;
        effect_object_command(beam, EffectCommand::start, 2);
        run(beam, 1);
        ASSERT_EQ(drawn.size(), 12u);
        // The 12 vertices are two bands of 6. The first two vertices of a band lie across the
        // beam, so their distance is its width.
        for (const std::size_t band : {0, 6}) {
            EXPECT_NEAR(distance(drawn[band].position, drawn[band + 1].position), 20, 0.01);
        }
    }
    // With the frame before, 26 frames of 0.02 seconds at rate 2 make a progress of 1.04, just
    // past the end.
    run(beam, 25);
    EXPECT_EQ(effect_object_get_state(beam), EffectState::idle);
}

TEST_F(SpellEffectTest, BoltsLeadToTheirTarget) {
    const auto bolt = create<JaggedBolt>("jagged bolt");
    jagged_bolt_set_start(bolt, {0, 10, 0});
    jagged_bolt_set_bend(bolt, {50, 10, 20});
    jagged_bolt_set_target(bolt, {100, 10, 0});
    // The path is built from the start, bend and target, so they have to be set first.
    jagged_bolt_build_path(bolt);
    EXPECT_EQ(bolt->points[99].x, 100);
    EXPECT_LT(bolt->runs[0].weight, 0) << "it has hit nothing yet";
    f64 longest_step = 0;
    f32 farthest_bend = 0;
    for (int i = 1; i < 100; ++i) {
        longest_step = std::max<f64>(longest_step, distance(bolt->points[i - 1], bolt->points[i]));
        farthest_bend = std::max(farthest_bend, bolt->points[i].z);
    }
    // A straight line of 100 units over 99 steps would need about 1 per step. The limit of 3
    // leaves room for jags and the bend but not for a gap in the path.
    EXPECT_LT(longest_step, 3);
    // Start and target both have z 0, so depth along the path comes from the bend and the jags.
    EXPECT_GT(farthest_bend, 3);
    EXPECT_GT(bolt->run_count, 1);
    for (s32 i = 1; i < bolt->run_count; ++i) {
        // Neighbouring runs share a point. If one began a point later, the bolt would be drawn
        // with a hole there.
        EXPECT_EQ(bolt->runs[i].first_point, bolt->runs[i - 1].last_point);
    }
    effect_object_command(bolt, EffectCommand::start, 1);
    // 75 frames are 1.5 seconds, after which the bolt is already ending without a stop command.
    run(bolt, 75);
    EXPECT_EQ(effect_object_get_state(bolt), EffectState::stopping);
    run(bolt, 30);
    EXPECT_EQ(effect_object_get_state(bolt), EffectState::idle);
}

TEST_F(SpellEffectTest, ABurstPutsTheLightOutAndWaitsForTheSparks) {
    const auto glow = create<UnlockSpellGlow>("unlock spell glow");
    effect_object_command(glow, EffectCommand::start, 10);
    run(glow, 60);
    // Rate 10 reaches full progress in 5 frames; the other 55 let the number of sparks settle.
    EXPECT_NEAR(glow->light->params.strength, 500, 0.1);
    EXPECT_NEAR(effect_geometry_count_live(glow->sparks), 20, 3);
    // The scene is not mirrored here, so the second set of sparks stays empty.
    EXPECT_EQ(effect_geometry_count_live(glow->mirrored_sparks), 0u);
    effect_object_command(glow, EffectCommand::burst, 10);
    run(glow, 10);
    // 10 frames at rate 10 are a progress of 2, so the light is out. The state still says
    // bursting, because sparks outlive the light, and idle comes later.
    EXPECT_EQ(glow->light->params.strength, 0);
    EXPECT_EQ(effect_object_get_state(glow), EffectState::bursting);
    run(glow, 50);
    EXPECT_EQ(effect_object_get_state(glow), EffectState::idle);
}

TEST_F(SpellEffectTest, WedgesStopOnlyOnce) {
    const auto wedges = create<PulsingWedges>("pulsing wedges");
    // Stopping an idle effect must leave it idle; going to the stopping state would make it fade
    // out from nothing.
    effect_object_command(wedges, EffectCommand::stop, 1);
    EXPECT_EQ(effect_object_get_state(wedges), EffectState::idle);
    effect_object_command(wedges, EffectCommand::start, 0.1f);
    // 250 frames are 5 seconds, at rate 0.1 a progress of 0.5, so the light is measured half way.
    run(wedges, 250);
    EXPECT_EQ(drawn.size(), 40 * 3u);
    EXPECT_NEAR(wedges->light->params.strength, 250, 5);
    effect_object_command(wedges, EffectCommand::hold, 1);
    // The hold is given rate 1 but runs at 1.5. At that rate 40 frames add up to 1.2, more than a
    // whole run.
    EXPECT_NEAR(wedges->rate, 1.5, 0.001);
    run(wedges, 40);
    EXPECT_EQ(effect_object_get_state(wedges), EffectState::idle);
}

TEST_F(SpellEffectTest, SpritesSwellAfterADelay) {
    const auto sprites = create<SwellingSprites>("swelling sprites");
    effect_object_command(sprites, EffectCommand::stop, 1);
    run(sprites, 5);
    EXPECT_EQ(effect_geometry_count_live(sprites->sprites), 0u) << "there were none to stop";
    effect_object_command(sprites, EffectCommand::start, 1);
    run(sprites, 50);
    EXPECT_GE(effect_geometry_count_live(sprites->sprites), 9u);
    // No stop is sent. After 105 frames, 2.1 seconds at rate 1, the sprites have gone by
    // themselves.
    run(sprites, 55);
    EXPECT_EQ(effect_geometry_count_live(sprites->sprites), 0u);
}

TEST_F(SpellEffectTest, FireIsAsLargeAsItsSpellIsStrong) {
    const auto fire = create<FireSpellBall>("fire spell ball");
    fire_spell_ball_set_intensity(fire, 0.7f);
    // An intensity of 0.7 already counts as full strength.
    EXPECT_EQ(fire->intensity, 1);
    fire_spell_ball_set_intensity(fire, 0.25f);
    effect_object_command(fire, EffectCommand::start, 10);
    run(fire, 30);
    const f32 far = 2.5f;
    for (const Sprite& sprite : fire->sprites) {
        // Free sprites are skipped, since their position and size belong to no visible particle.
        if (!sprite.is_free()) {
            EXPECT_NEAR(distance(sprite.position, {10, 20, 30}), far, 0.01);
            EXPECT_LE(sprite.half_width, 25);
        }
    }
    effect_object_command(fire, EffectCommand::stop, 10);
    run(fire, 40);
    // At rate 10 a whole progress takes 5 frames, yet after 40 the fire is still stopping, so the
    // rate alone does not decide when it is idle.
    EXPECT_EQ(effect_object_get_state(fire), EffectState::stopping);
    run(fire, 30);
    EXPECT_EQ(effect_object_get_state(fire), EffectState::idle);
}

TEST_F(SpellEffectTest, TrailsAreAsLongHoweverFastPicturesFollow) {
    for (const int pictures_in_second : {30, 60, 240}) {
        const auto trail = create<RibbonTrail>("ribbon trail");
        effect_object_command(trail, EffectCommand::start, 1);
        Mat4 matrix = identity;
        for (int i = 0; i < 2 * pictures_in_second; ++i) {
            update(trail, 1.0f / pictures_in_second);
            // 300 units a second at each picture rate, so the steps are 10, 5 and 1.25 units long
            // and the trail travels 600 units.
            matrix.translation().x += 300.0f / pictures_in_second;
            ribbon_trail_draw(trail, matrix, false);
        }
        EXPECT_EQ(trail->points[trail->newest_point].position.x, matrix.translation().x) << pictures_in_second;
        f32 end = 0;
        // Walks from the newest point to the oldest through the links; a negative index ends the
        // chain.
        for (s32 i = trail->newest_point; i >= 0; i = trail->points[i].older) {
            end = trail->points[i].position.x;
        }
        // 150 units at this speed are half a second of flight. The tolerance of 11 covers one step
        // of 10 units at 30 pictures a second.
        EXPECT_NEAR(matrix.translation().x - end, 150, 11) << pictures_in_second;
    }
}

TEST_F(SpellEffectTest, TrailsFollowAndBeginAgainAfterAJump) {
    const auto trail = create<RibbonTrail>("ribbon trail");
    // Updates before it draws, because the draw is what tells the trail where its effect now is.
    const auto move = [&](f32 x) {
        update(trail, 0.02f);
        Mat4 matrix = identity;
        matrix.translation().x = x;
        ribbon_trail_draw(trail, matrix, false);
    };
    const auto length = [&] { return std::ranges::count(trail->points, 1, &TrailPoint::is_used); };
    effect_object_command(trail, EffectCommand::start, 1);
    // Steps of 10 units end at x = 350. Half a second is 25 of these frames but about 11 points
    // are in use, so a point is not kept for each picture.
    for (int i = 0; i < 36; ++i) {
        move(i * 10.0f);
    }
    EXPECT_NEAR(length(), 11, 1);
    *scene_is_mirrored = 1;
    // Drawn in the mirror, this place must not count as a jump, or the trail would shrink to one
    // point.
    move(-5000);
    *scene_is_mirrored = 0;
    EXPECT_NEAR(length(), 11, 1) << "where a mirror shows the effect, it never was";

    renderer->vertices.clear();
    *effect_queue_is_drawn = true;
    // This call passes the identity matrix, yet the ribbon still begins at 350. In the queued pass
    // the stored points are drawn and the matrix does not move the trail.
    ribbon_trail_draw(trail, identity, true);
    *effect_queue_is_drawn = false;
    // Two triangles join each pair of neighbouring points, so 11 points give 10 * 6 = 60 vertices.
    EXPECT_EQ(renderer->vertices.size(), 3 * 2 * (length() - 1));
    EXPECT_NEAR(renderer->vertices[0].position.x, 350, 0.1);

    // From 350 to 1000 is 650 units in one frame against the usual 10. The old points are dropped,
    // as a ribbon across the gap would show a flight that did not happen.
    move(1000);
    EXPECT_EQ(length(), 1);
}

TEST_F(SpellEffectTest, ShellsKeepToTheirColours) {
    const auto shells = create<ColouredShells>("coloured shells with sprites");
    coloured_shells_set_colour(shells, 7);
    effect_object_command(shells, EffectCommand::start, 1);
    run(shells, 30);
    ASSERT_EQ(drawn.size(), 25 * 6 * 8u);
    // The mask leaves out the top byte, which is free to change as the shells fade.
    EXPECT_EQ(drawn[0].colour & 0xFFFFFF, 0x993300u);
    EXPECT_NEAR(effect_geometry_count_live(shells->sprites), 12, 2);
    coloured_shells_set_colour(shells, 1);
    // A colour set while the shells are running shows in the next frame, without a new start.
    run(shells, 1);
    EXPECT_NEAR(drawn[0].colour >> 8 & 0xFF, 128, 1);
}

TEST_F(SpellEffectTest, SunkenWallsAreNotDrawn) {
    const auto wall = create<BoardLight>("board light");
    const auto is_queued = [&] {
        *queued_effect_count = 0;
        board_light_draw(wall, identity, true);
        return *queued_effect_count == 1;
    };
    EXPECT_FALSE(is_queued());
    effect_object_command(wall, EffectCommand::start, 5);
    // 0.1 seconds at rate 5 raise the wall half way.
    update(wall, 0.1f);
    EXPECT_TRUE(is_queued());
    effect_object_command(wall, EffectCommand::stop, 5);
    EXPECT_NEAR(wall->progress, 0.5, 0.001) << "it sinks from where it is";
    // 0.11 * 5 = 0.55 is more than the 0.5 it had risen, so the wall is down and must not be
    // queued.
    update(wall, 0.11f);
    EXPECT_FALSE(is_queued());
}

TEST_F(SpellEffectTest, ColumnsHaveThreeColours) {
    const struct {
        const char* name;
        int strongest;  // bits below this colour
    } columns[] = {{"red climbing column", 16}, {"green climbing column", 8}, {"blue climbing column", 0}};
    for (const auto& [name, strongest] : columns) {
        const auto column = create<ClimbingColumn>(name);
        effect_object_command(column, EffectCommand::start, 10);
        run(column, 60);
        for (const Sprite& sprite : column->sprites) {
            EXPECT_TRUE(sprite.position.y >= 0 && sprite.position.y <= 50);
            const auto colour = [&](int bits) { return sprite.colour >> bits & 0xFF; };
            // The column's own colour has to equal the largest of the three channels, and the
            // weakest may have at most 30 percent of it. Comparing within a sprite keeps the check
            // valid while sprites fade.
            EXPECT_EQ(colour(strongest), std::max({colour(0), colour(8), colour(16)}));
            EXPECT_LE(std::min({colour(0), colour(8), colour(16)}), 0.3 * colour(strongest));
        }
    }
}

TEST_F(SpellEffectTest, StarsStartWhatTheyAreLinkedTo) {
    const auto star = create<CuttingSpellStar>("cutting spell star"),
               linked = create<CuttingSpellStar>("cutting spell star");
    cutting_spell_star_set_linked_effect(star, linked);
    effect_object_command(star, EffectCommand::start, 5);
    run(star, 10);
    EXPECT_EQ(effect_object_get_state(linked), EffectState::idle);
    effect_object_command(star, EffectCommand::burst, 5);
    EXPECT_EQ(effect_object_get_state(linked), EffectState::running);
    scene_frame_destroy(linked);
    // The linked star no longer exists at this second burst, so the link must not lead to the
    // destroyed frame.
    effect_object_command(star, EffectCommand::burst, 5);
    // 15 frames at rate 5 are a progress of 1.5, enough for the burst to end.
    run(star, 15);
    EXPECT_EQ(effect_object_get_state(star), EffectState::idle);
}

TEST_F(SpellEffectTest, ChargedStarsHaveDarkRays) {
    const auto star = create<CuttingSpellStar>("cutting spell star");
    effect_object_command(star, EffectCommand::hold, 1);
    effect_object_command(star, EffectCommand::start, 1);
    constexpr std::size_t glow = 12;
    // Which rays pulse changes from frame to frame, so they are counted after the run whose
    // vertices are compared.
    const auto pulsing = [&] {
        return std::ranges::count(items(star->rays, star->ray_count), 1, &StarRay::is_pulsing);
    };
    run(star, 45);
    // A pulsing ray is one triangle and the rest is the glow. Without a target the other rays are
    // not drawn.
    EXPECT_EQ(drawn.size(), pulsing() * 3 + glow);
    cutting_spell_star_set_target(star, 1);
    run(star, 1);
    // With the target at 1 another 30 triangles are drawn beside the pulsing rays.
    EXPECT_EQ(drawn.size(), (30 + pulsing()) * 3 + glow);
}

TEST_F(SpellEffectTest, StreaksGrowAlongTheirPath) {
    const auto streak = create<GrowingStreak>("growing streak");
    // A negative rate takes progress below zero, where no part of the path may be drawn.
    effect_object_command(streak, EffectCommand::start, -5);
    run(streak, 1);
    EXPECT_TRUE(drawn.empty());
    effect_object_command(streak, EffectCommand::start, 1);
    run(streak, 7);
    EXPECT_EQ(drawn.size(), 15 * 12u) << "16 of 30 points";
    EXPECT_EQ(drawn[0].texture.x, 0);
    // The texture is stretched over the part drawn so far: 0 at its beginning and 1 at its tip,
    // even though only 16 points are in use.
    EXPECT_EQ(drawn[drawn.size() - 2].texture.x, 1);
    // Fully grown, the 30 points have 29 gaps of 12 vertices, and more frames add nothing.
    run(streak, 40);
    EXPECT_EQ(drawn.size(), 29 * 12u);
}

TEST_F(SpellEffectTest, BandsStayWhereTheyBegan) {
    const auto bands = create<SpinningBands>("spinning bands");
    effect_object_command(bands, EffectCommand::start, 1);
    run(bands, 1);
    ASSERT_EQ(drawn.size(), (2 * 10 + 25 * 4) * 6u);
    const f32 angle = bands->large_bands[0].angle;
    // Drawing elsewhere must not drag the bands along; they keep the place they took at the start.
    drawn = draw(bands, {1000, 0, 0});
    EXPECT_LT(drawn[0].position.x, 100);
    // Four steps of 0.005 seconds equal the single step of 0.02 below, so both must turn the band
    // by the same angle.
    for (int i = 0; i < 4; ++i) {
        update(bands, 0.005f);
    }
    const f32 turned = bands->large_bands[0].angle - angle;
    update(bands, 0.02f);
    EXPECT_NEAR(bands->large_bands[0].angle - angle, 2 * turned, 0.0001) << "at any frame rate";

    scene_frame_attach(create<GrowingStreak>("growing streak"), bands, 0);
    Mat4 place = identity;
    place.translation().x = 5000;
    scene_frame_place(bands, place);
    // A new start takes a new place. The run draws at x = 10, but the bands have to take the 5000
    // of their own scene frame.
    effect_object_command(bands, EffectCommand::start, 1);
    run(bands, 1);
    EXPECT_NEAR(bands->place.translation().x, 5000, 0.01) << "also when it is drawn on its way there";
}

}  // namespace
