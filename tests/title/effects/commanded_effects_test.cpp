// Effects that are started and stopped: commanded ones.
#include "guest/own_function.h"
#include "support/effect_test.h"
#include "title/actors/actor_record.h"
#include "title/effects/effect_particles.h"
#include "title/effects/glows/flickering_glow.h"
#include "title/effects/glows/ground_flash.h"
#include "title/effects/glows/room_colour.h"
#include "title/effects/rays/ring_seeking_bolts.h"
#include "title/effects/rays/violet_ray_burst.h"
#include "title/effects/rings/arc_whirl.h"
#include "title/effects/rings/green_rings.h"
#include "title/effects/rings/sprouting_rings.h"
#include "title/effects/spells/wavering_band.h"
#include "title/effects/sprites/rising_smoke.h"
#include "title/effects/sprites/wide_spray.h"

using namespace title;

namespace {

// The effects are created by the name of their class, started and stopped by commands, and
// advanced frame by frame; state, light and the vertices of the last frame are then compared with
// values worked out by hand. A frame lasts 0.02 seconds, so at a rate of 1 a phase takes 50
// frames. Expected places are based on (10, 20, 30), where the effects are drawn. Some effects use
// the number given with a command as their rate and others have a rate of their own, which decides
// how many frames a test has to run.
TEST_F(CommandedEffectTest, EffectsOfAllClassesLeaveNothingBehind) {
    for (const EffectNameEntry& effect_class : commanded_effect_names) {
        SCOPED_TRACE(effect_class.name.get());
        const u32 blocks = heap()->block_count, effects = *effect_count;
        const auto effect = create<EffectObject>(effect_class.name.get());
        ASSERT_TRUE(effect);
        for (const EffectCommand command : {EffectCommand::start, EffectCommand::stop}) {
            effect_object_command(effect, command, 2);
            run(effect, 30);
        }
        scene_frame_destroy(effect);
        EXPECT_EQ(heap()->block_count, blocks);
        EXPECT_EQ(*effect_count, effects);
    }
}

// A global, because own_create is called with nothing but a name, while the type is not known
// until the class has been added.
u32 own_type;
Ptr<PhasedEffect> own_create(Ptr<char> name) {
    return effect_create<PhasedEffect>(name, own_type);
}
GUEST_OWN_FUNCTION(own_create);
// Not reset between the two rounds of the test, so after one draw in each it equals the round's
// number.
int times_drawn;
void own_draw(Ptr<PhasedEffect>, const Mat4&, bool) {
    ++times_drawn;
}
GUEST_OWN_FUNCTION(own_draw);

TEST_F(CommandedEffectTest, LevelsCanGetClassesOfOurOwn) {
    const u32 blocks = heap()->block_count;
    // Unregistering the classes at a level's end also removes our own, so the second round must
    // add it again. The block count shows that neither round leaves anything behind.
    for (int level = 1; level <= 2; ++level) {
        own_type = effect_class_add_own("own class", own_create, own_draw, effect_object_destroy);
        const auto effect = create<EffectObject>("own class");
        ASSERT_TRUE(effect);
        draw(effect);
        EXPECT_EQ(times_drawn, level);
        scene_frame_destroy(effect);

        commanded_effects_unregister();
        EXPECT_FALSE(effect_name_list_find(GuestText("own class")));
        commanded_effects_register();
        EXPECT_EQ(heap()->block_count, blocks);
    }
}

TEST_F(CommandedEffectTest, RingsGrowOutOfTheGroundAndSinkBack) {
    const auto rings = create<UprightRings>("upright bands");
    effect_object_command(rings, EffectCommand::start, 1);
    run(rings, 25);
    ASSERT_EQ(drawn.size(), 2 * 20 * 6u);
    // After 25 frames at rate 1 the rings have half their height of 1000.
    EXPECT_NEAR(drawn[0].position.y, 20 + 500, 1);
    EXPECT_NEAR(distance(drawn[5].position, {10, 20, 30}), 70, 0.01);
    effect_object_command(rings, EffectCommand::stop, 1);
    run(rings, 10);
    // Sinking starts from the full height and not from the 500 reached: 10 frames take 0.2 of 1000
    // away, which leaves 800.
    EXPECT_NEAR(drawn[0].position.y, 20 + 800, 1);
    // Together with the 10 frames before, this is 52, just beyond the 50 that sinking takes.
    run(rings, 42);
    EXPECT_TRUE(drawn.empty());
}

TEST_F(CommandedEffectTest, SpritesFlyApartAndFade) {
    const auto burst = create<SprayEffect>("wide spray");
    effect_object_command(burst, EffectCommand::start, 4);
    // The effect starts at 0.1 instead of 0. Twenty frames add 0.4, so the checks below are made
    // at 0.5; the 4 given with the command does not make it faster.
    EXPECT_NEAR(burst->progress, 0.1, 0.001);
    run(burst, 20);
    const Sprite& sprite = burst->sprites.sprites[0];
    EXPECT_NEAR(length(burst->courses[0].direction), 1, 0.001);
    // The sprites' positions are relative to the effect, so its place is not added: half of 150
    // along the direction.
    EXPECT_NEAR(sprite.position.x, burst->courses[0].direction.x * 0.5 * 150, 0.1);
    EXPECT_EQ(sprite.colour & 0xFFFFFF, 0x969696u);
    EXPECT_NEAR(sprite.colour >> 24, 25, 1);
    EXPECT_EQ(burst->material.block.source_blend, 4u) << "its own alpha";
    // Half of the way is left, 25 frames, and one more lets the effect end without a stop command.
    run(burst, 26);
    EXPECT_EQ(effect_object_get_state(burst), EffectState::idle);
}

TEST_F(CommandedEffectTest, ParticlesRiseUntilTheLastIsGone) {
    const auto smoke = create<RisingSmoke>("rising smoke");
    effect_object_command(smoke, EffectCommand::start, 1);
    run(smoke, 50);
    EXPECT_NEAR(effect_geometry_count_live(smoke->sprites), 3 * 20, 6);
    EXPECT_GT(smoke->sprites.sprites[0].position.y, 20 - 40 + 50) << "0.9 seconds above where it began";
    effect_object_command(smoke, EffectCommand::stop, 1);
    run(smoke, 60);
    // Stopping ends the supply of new sprites, but the effect stays in this state while old ones
    // live. It takes a longer run until it is idle.
    EXPECT_EQ(effect_object_get_state(smoke), EffectState::stopping);
    run(smoke, 120);
    EXPECT_EQ(effect_object_get_state(smoke), EffectState::idle);
}

TEST_F(CommandedEffectTest, WhatRunsOnAfterACommandIsNamedOnce) {
    constexpr auto unknown = static_cast<EffectCommand>(77);
    const auto smoke = create<RisingSmoke>("rising smoke");
    testing::internal::CaptureStderr();
    // Commands that are not understood are reported for a running effect, so this one must stay
    // silent.
    effect_object_command(smoke, unknown, 1);  // it does not run yet
    effect_object_command(smoke, EffectCommand::start, 1);
    effect_object_command(smoke, unknown, 1);
    // The repetition must not add a second line, nor must the two stop commands, the second of
    // which meets an effect that is already stopping.
    effect_object_command(smoke, unknown, 1);
    effect_object_command(smoke, EffectCommand::stop, 1);
    effect_object_command(smoke, EffectCommand::stop, 1);
    static bool is_told = false;  // in this process
    char report[100];
    std::snprintf(report, sizeof(report), "[EFFECT] test effect (handler 0x%08X) runs on after command 77\n",
                  smoke->command.address);
    // The report comes once per process. If the tests are repeated in the same process, the
    // exchange returns true from the second time on, and silence is expected.
    EXPECT_EQ(testing::internal::GetCapturedStderr(), std::exchange(is_told, true) ? "" : report);
}

TEST_F(CommandedEffectTest, ScriptsChangeTheColourOfRoomsGently) {
    constexpr Ptr<const Vec4> presets{0x21B070};
    const auto colour = create<RoomColour>("room colour");
    effect_object_command(colour, EffectCommand::start, 1);
    room_colour_select_preset(colour, 2);
    // There is no preset 9, so the choice of 2 has to stand. The next call passes an effect of
    // another class, which must be left alone.
    room_colour_select_preset(colour, 9);
    room_colour_select_preset(create<FlickeringGlow>("flickering glow").as<RoomColour>(), 1);
    run(colour, 5);
    const LightParams& params = colour->light->params;
    // The change takes 10 frames, so after 5 the colour is midway between presets 0 and 2.
    EXPECT_NEAR(params.colour.x, (presets[0].x + presets[2].x) / 2, 0.01);
    EXPECT_NEAR(params.strength, 30, 0.1);
    run(colour, 50);
    EXPECT_NEAR(params.colour.y, presets[2].y, 0.001);
}

TEST_F(CommandedEffectTest, ArcsWidenWhileTheyFade) {
    const auto arcs = create<ArcWhirl>("arc whirl");
    effect_object_command(arcs, EffectCommand::start, 10);
    // Ten frames at rate 10 are 2 seconds' worth of progress, so the arcs are fully grown.
    run(arcs, 10);
    ASSERT_EQ(drawn.size(), 75 * 10 * 6u);
    // Measured in the ground plane, since the arcs' heights do not matter here. The first vertex
    // is on the outer edge, hence the added half width.
    const f64 radius = distance(Vec2{drawn[0].position.x, drawn[0].position.z}, Vec2{10, 30});
    EXPECT_NEAR(radius, arcs->arcs[0].radius * 2 + arcs->arcs[0].half_width, 0.01);
    effect_object_command(arcs, EffectCommand::stop, 1);
    run(arcs, 25);
    // Half of the fading is over after 25 frames, and the factor of the radius has gone from 2 to
    // 3.
    EXPECT_NEAR(distance(Vec2{drawn[0].position.x, drawn[0].position.z}, Vec2{10, 30}),
                arcs->arcs[0].radius * 3 + arcs->arcs[0].half_width, 0.01);
}

TEST_F(CommandedEffectTest, FlashEndsByItself) {
    const auto flash = create<GroundFlash>("ground flash");
    effect_object_command(flash, EffectCommand::start, 2);
    run(flash, 20);
    // The last 6 vertices are the flash on the ground, so the last vertex is one of its corners.
    ASSERT_EQ(drawn.size(), (80 + 1) * 6u);
    const Vec3& corner = drawn.back().position;
    EXPECT_NEAR(std::fabs(corner.x - 10), 150, 0.01);
    EXPECT_NEAR(std::fabs(corner.z - 30), 100, 0.01);
    // 20 frames * 0.02 * rate 2 = 0.8 of the full strength of 500.
    EXPECT_NEAR(flash->light->params.strength, 0.8 * 500, 0.1);
    run(flash, 10);
    // Thirty frames at rate 2 exceed the full phase, so the flash goes on to stopping without a
    // command.
    EXPECT_EQ(effect_object_get_state(flash), EffectState::stopping);
    run(flash, 500);
    EXPECT_EQ(effect_object_get_state(flash), EffectState::idle);
    EXPECT_FALSE(flash->light_is_attached);
}

TEST_F(CommandedEffectTest, SparksFallFromAGlowOfTwoColours) {
    const auto glow = create<FlickeringGlow>("flickering glow");
    effect_object_command(glow, EffectCommand::start, 1);
    run(glow, 50);
    EXPECT_EQ(drawn.size(), 12u);
    EXPECT_NEAR(effect_geometry_count_live(glow->sprites), 19, 2);
    EXPECT_LT(glow->sprites.sprites[0].position.y, 5);
    EXPECT_EQ(glow->glow.colour.x, 0.9f);
    // The parameter selects the other colour, which is taken up with the next frame.
    effect_object_set_parameter(glow, 0, 1);
    run(glow, 1);
    EXPECT_EQ(glow->glow.colour.x, 0.7f);
}

TEST_F(CommandedEffectTest, RaysGrowAndEndInAWhiteFlash) {
    const auto burst = create<RayBurst>("violet ray burst");
    effect_object_command(burst, EffectCommand::stop, 1);
    EXPECT_EQ(effect_object_get_state(burst), EffectState::idle) << "there is nothing to end";
    effect_object_command(burst, EffectCommand::start, 1);
    run(burst, 25);
    ASSERT_EQ(drawn.size(), 40 * 3u);
    EXPECT_EQ(drawn[0].position.x, 10);
    EXPECT_EQ(drawn[0].colour, 0xFF990099u);
    const PulsingRay& ray = burst->rays[0];
    // The ray pulses, so a third of its mean length is allowed either way: 0.5 * 0.4 * 0.75 =
    // 0.15, give or take 0.051.
    EXPECT_NEAR(distance(drawn[1].position, drawn[0].position), ray.length * 0.5 * 0.4 * 0.75, ray.length * 0.051);
    effect_object_command(burst, EffectCommand::stop, 5);
    // The 5 of the stop command is not used; the ending has its own rate, and 51 frames are enough
    // for it.
    EXPECT_EQ(burst->rate, 1);
    EXPECT_EQ(draw(burst)[0].colour, 0xFFFFFFFFu);
    run(burst, 51);
    EXPECT_EQ(effect_object_get_state(burst), EffectState::idle);
    EXPECT_FALSE(effect_light_is_attached(burst->light));
}

TEST_F(CommandedEffectTest, BoltsBranchWhileARingRuns) {
    const auto bolts = create<RingSeekingBolts>("ring-seeking bolts");
    run(bolts, 5);
    EXPECT_EQ(drawn.size(), 12u) << "only the glow, without a size";
    const auto ring = effect_create<GreenRings>(GuestText("ring"), green_rings_node_type);
    // The ring is put into the running state by hand and is not run itself, so its progress stays
    // at 0.5 while the bolts look for it.
    phase_begin(*ring, EffectState::running, 1);
    ring->progress = 0.5;
    Mat4 place = identity;
    place.translation() = {10, 20, 2030};
    scene_frame_place(ring, place);
    run(bolts, 5);
    EXPECT_GT(drawn.size(), 25 * 5 * 12u);
    EXPECT_EQ(bolts->light->params.strength, 250);
    int aimed = 0;
    for (const RingSeekingBolt& bolt : items(bolts->bolts, 25)) {
        EXPECT_TRUE(bolt.is_live);
        // A size other than 1 marks a bolt that goes for the ring. That is left to chance, about
        // one in four, so the tolerance below is as wide as the expected 6.
        aimed += bolt.size != 1;
    }
    EXPECT_NEAR(aimed, 25 / 4, 6);
    // The bolts look at the ring's state anew, so one frame is enough to be back at the bare glow.
    ring->state = EffectState::idle;
    run(bolts, 1);
    EXPECT_EQ(drawn.size(), 12u);
}

TEST_F(CommandedEffectTest, BandReachesItsTarget) {
    const auto band = create<WaveringBand>("wavering band");
    const GuestLocal<ActorRecord> target;
    target->frame = create<FlickeringGlow>("flickering glow");
    band->target = target;
    effect_object_command(band, EffectCommand::start, 1);
    run(band, 25);
    // Has to hold before the first 82 vertices are taken: a span must not reach beyond its data.
    ASSERT_GE(drawn.size(), 4 * 2 * 41 * 2u);
    const std::span ribbon = std::span(drawn).first(41 * 2);
    // The strip has two vertices for each step, one on either edge, and their mean is the band's
    // centre line. The span looks into the vertices drawn last, so it must not be used after the
    // next run.
    const auto middle = [&](std::size_t i) { return (ribbon[i].position + ribbon[i + 1].position) * 0.5f; };
    EXPECT_LT(distance(middle(0), {10, 20 - 30, 30}), 0.01);
    // The band ends 100 above the target's frame, which the test leaves at the origin. The
    // wavering may carry it up to 30 away on two axes.
    EXPECT_LT(distance(middle(ribbon.size() - 2), {0, 100, 0}), 2 * 30 + 1);
    EXPECT_EQ(ribbon.front().colour, 0xFF8080FFu);
    EXPECT_EQ(ribbon.back().colour, 0xFF000000u);
    EXPECT_EQ(band->room_light->params.strength, 0);
    run(band, 22);
    // After 47 frames the band is nearly complete, and the light has come on; halfway it was still
    // dark.
    EXPECT_EQ(band->room_light->params.strength, 500);
}

}  // namespace
