// What is special in effects that throw, turn or leave trails.
#include "support/effect_test.h"
#include "title/actors/actor_record.h"
#include "title/effects/effect_draw_queue.h"
#include "title/effects/effect_particles.h"
#include "title/effects/glows/growing_glow.h"
#include "title/effects/glows/shrinking_glow.h"
#include "title/effects/particles/particle_burst.h"
#include "title/effects/particles/particle_panel.h"
#include "title/effects/ribbons/darkening_ribbons.h"
#include "title/effects/ribbons/fading_trail.h"
#include "title/effects/rings/green_rings.h"
#include "title/effects/rings/quake_ring.h"
#include "title/effects/rings/swelling_shells.h"
#include "title/effects/spells/fire_spell_charge.h"
#include "title/effects/sprites/circling_pieces.h"
#include "title/effects/sprites/circling_swarm.h"
#include "title/effects/sprites/coloured_particles.h"
#include "title/effects/sprites/falling_back_sprites.h"
#include "title/effects/sprites/falling_column.h"
#include "title/effects/sprites/particle_ball.h"
#include "title/effects/sprites/particle_clouds.h"
#include "title/effects/sprites/particle_vent.h"
#include "title/hero/controller.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/linked_list.h"

using namespace title;

namespace {

// Checks effects that throw particles, circle, swell or leave trails, by sending commands and
// comparing vertices, sprites and states with values worked out from rate and time. Frames last
// 0.02 seconds where the shared run is used, so 50 frames at rate 1 are a whole progress. Effects
// drawn at the end of the frame show no vertices until the flag of the draw queue is set, which
// some tests do by hand. Several effects start, wait or end without a command, and those changes
// are checked through their state.
const Vec3 place{10, 20, 30};  // where CommandedEffectTest draws its effects

using ThrownEffectsTest = CommandedEffectTest;
using TurningEffectsTest = CommandedEffectTest;

TEST_F(TurningEffectsTest, ATrailFollowsItsEffectAndFades) {
    const auto trail = create<FadingTrail>("fading trail");
    effect_object_command(trail, EffectCommand::start, 0.5f);
    for (int i = 0; i < 45; ++i) {
        update(trail, 1 / 60.0f);
        drawn = draw(trail, {10.0f * i, 0, 0});
    }
    // 45 pictures leave 45 points and 44 gaps, with two crossed strips of 6 vertices in each gap.
    ASSERT_EQ(drawn.size(), 44 * 12u);
    EXPECT_NEAR(distance(drawn[0].position, {0, 0, 3}), 0, 0.001);
    // The first strip lies flat, 3 units to either side in z. The second, from vertex 6 on, stands
    // upright with 3 units in y.
    EXPECT_NEAR(distance(drawn[2].position, {10, 0, -3}), 0, 0.001);
    EXPECT_NEAR(distance(drawn[6].position, {0, 3, 0}), 0, 0.001);
    // Compared as whole numbers, the colours are ranked by their top byte first.
    EXPECT_GT(drawn.front().colour, drawn.back().colour);
    // The run draws at a fixed place, but by then the old points have faded.
    run(trail, 20);
    EXPECT_TRUE(drawn.empty());
}

TEST_F(TurningEffectsTest, ATrailIsAsLongOnEveryScreen) {
    for (const int pictures_in_second : {30, 60, 240}) {
        const auto trail = create<FadingTrail>("fading trail");
        effect_object_command(trail, EffectCommand::start, 0.5f);
        for (int i = 0; i <= pictures_in_second / 2; ++i) {
            update(trail, 1.0f / pictures_in_second);
            draw(trail, {600.0f * i / pictures_in_second, 0, 0});
        }
        // Half a second gives 31 points at each rate. At 30 pictures a second only 16 are drawn,
        // so places between them are filled in; at 240 there are 121, so most add no point.
        EXPECT_EQ(trail->point_count, 31) << pictures_in_second;
        EXPECT_NEAR(trail->points[15].x, 150, 10);
        // The last picture is at 600 * 0.5 = 300, and the end of the trail must match it exactly
        // or it would lag behind its effect.
        EXPECT_EQ(trail->points[30].x, 300) << "it leads to its effect";
    }
}

TEST_F(ThrownEffectsTest, ADiscWarmsUpIsLitAndGoesOutByItself) {
    const auto disc = create<ParticleVent>("particle vent");
    const GuestLocal<f32> top;
    // The vent writes the height of its volume through this pointer, so the variable has to
    // outlive the runs.
    disc->volume_half_height = top;
    particle_vent_set_cycling(disc, true);
    particle_vent_set_out_time(disc, 0.3f);
    particle_vent_set_lit_time(disc, 0.5f);
    // 0.4 seconds, still in the warming phase that comes before the 0.5 seconds of light.
    run(disc, 20);
    EXPECT_EQ(disc->state, EffectState::holding);
    const Sprite& sprite = disc->sprites.sprites[0];
    // Equal red and blue while it warms up; the limit below keeps both under 13 of 255.
    EXPECT_EQ(sprite.colour & 0xFF, sprite.colour >> 16 & 0xFF);
    EXPECT_LT(sprite.colour & 0xFF, 13u) << "dim while it warms up";
    EXPECT_EQ(*top, 0);
    run(disc, 60);
    EXPECT_EQ(disc->state, EffectState::running);
    EXPECT_GT(*top, 20) << "half the height of a particle that has nearly lived a second";
    // In all 98 frames, 1.96 seconds, have passed, and the vent has gone out without a stop
    // command.
    run(disc, 18);
    EXPECT_EQ(disc->state, EffectState::stopping);
    const GuestText no_name("");
    // Owner and sound are entered among the named objects and the sound is put in the list of
    // playing ones. Without this the list would be empty anyway, and the check after the stop
    // would prove nothing.
    const auto sound = heap_new<ObjectSound>();
    sound->name = disc_sound_suffix;
    disc->owner = heap_new<NamedObject>();
    disc->owner->name = no_name;
    named_objects[(*named_object_count)++] = disc->owner;
    named_objects[(*named_object_count)++] = sound;
    list_node_insert(*playing_object_sounds, sound->sound_node, sound);
    effect_object_command(disc, EffectCommand::stop, 10);
    EXPECT_FALSE(playing_object_sounds->first);
    // 1.2 seconds are four times the out time of 0.3. A vent that was still cycling would have
    // begun again.
    run(disc, 60);
    EXPECT_EQ(disc->state, EffectState::idle) << "a command ends the cycle";
}

TEST_F(TurningEffectsTest, PiecesCircleAndSink) {
    const auto pieces = create<CirclingPieces>("circling pieces");
    effect_object_command(pieces, EffectCommand::start, 1);
    run(pieces, 1);
    EXPECT_EQ(drawn.size(), 6 * 18u);
    // The pieces set off one particle burst, and no second one.
    EXPECT_EQ(std::ranges::count(particle_bursts, 1, &ParticleBurst::is_armed), 1);
    run(pieces, 24);
    // After 25 frames progress is 0.5, so a piece has sunk half of its whole way of 100 times its
    // own speed.
    EXPECT_NEAR(pieces->pieces[0].height, -100 * 0.5 * pieces->pieces[0].fall_speed, 0.1);

    const auto swarm = create<CirclingSwarm>("circling swarm");
    effect_object_command(swarm, EffectCommand::start, 4);
    run(swarm, 20);
    EXPECT_EQ(drawn.size(), 2 * 100 * 18u);
    // 20 frames at rate 4 would make 1.6, so progress is held at 1.
    EXPECT_EQ(swarm->progress, 1);
    effect_object_command(swarm, EffectCommand::hold, 4);
    run(swarm, 20);
    // For the swarm, hold is the command that makes it disappear.
    EXPECT_TRUE(drawn.empty());
}

TEST_F(ThrownEffectsTest, ParticlesComeToRestSpreadAndFade) {
    const auto burst = create<ColouredParticles>("other coloured particles");
    effect_object_command(burst, EffectCommand::hold, 1);
    run(burst, 170);
    // A reference, so the checks further down see the sprite as it is after each later run.
    const Sprite& sprite = burst->sprites.sprites[0];
    // The age is set by hand to make the distance exact: at age 1 the particle should lie at its
    // full offset. The offset is copied before the frame that uses it.
    burst->particles[0].age = 1;
    const Vec3 offset = burst->particles[0].offset;
    run(burst, 1);
    EXPECT_NEAR(distance(sprite.position, place + offset * 2), 0, 0.01) << "twice as far as with the first command";
    EXPECT_EQ(sprite.colour & 0xFF, 0xFFu);
    // No stop is sent; after 179 frames, nearly 3.6 seconds, the particles begin to fade by
    // themselves.
    run(burst, 8);
    EXPECT_EQ(burst->state, EffectState::stopping);
    run(burst, 190);
    EXPECT_LT(sprite.colour >> 24, 10u);
    run(burst, 20);
    EXPECT_EQ(burst->state, EffectState::idle);
}

TEST_F(ThrownEffectsTest, ABallIsAsLargeAsItIsTold) {
    const auto ball = create<ParticleBall>("particle ball");
    const GuestLocal<f32> width;
    ball->volume_half_width = width;
    // Set before the start, so that the first particles already have the new size and distance.
    particle_ball_set_scale(ball, 3);
    effect_object_command(ball, EffectCommand::start, 1);
    run(ball, 2);
    EXPECT_EQ(*width, 60);
    EXPECT_NEAR(distance(ball->sprites.sprites[0].position, place), 15, 0.01);
    EXPECT_EQ(ball->sprites.sprites[0].half_width, 240);

    // Lets more particles appear first. A start that cleared them would leave fewer than were
    // counted here.
    run(ball, 8);
    const u32 count = effect_geometry_count_live(ball->sprites);
    effect_object_command(ball, EffectCommand::start, 1);
    run(ball, 1);
    EXPECT_GE(effect_geometry_count_live(ball->sprites), count) << "a second start keeps the particles on their way";
}

TEST_F(ThrownEffectsTest, EitherCommandThatEndsOthersEndsThem) {
    const Ptr<CommandedEffect> effects[] = {create<ParticleBall>("particle ball"),
                                            create<ColouredParticles>("other coloured particles")};
    for (const auto effect : effects) {
        // The same effect is used for both commands, so the first pass has to leave it fit for
        // another start.
        for (const EffectCommand end : {EffectCommand::burst, EffectCommand::stop}) {
            effect_object_command(effect, EffectCommand::start, 1);
            run(effect, 10);
            EXPECT_EQ(effect_object_get_state(effect), EffectState::running);
            effect_object_command(effect, end, 4);
            // 10 frames at rate 4 are a progress of 0.8, shortly before the fade is over.
            run(effect, 10);
            EXPECT_EQ(effect_object_get_state(effect), EffectState::stopping);
            run(effect, 70);
            EXPECT_EQ(effect_object_get_state(effect), EffectState::idle);
        }
    }
}

TEST_F(TurningEffectsTest, ShellsSwellAsSoonAsTheyAreCreated) {
    const auto shells = create<SwellingShells>("swelling shells");
    // No command has been sent, so these shells run from their creation.
    run(shells, 25);
    ASSERT_EQ(drawn.size(), 7 * 10 * 6u);
    const f64 radius = shells->shells[0].top_radius * shells->shells[0].radius_scale;
    EXPECT_NEAR(shells->shells[0].radius_scale, 1, 0.01);
    // The first vertex is on the upper rim: 70 above the place and one scaled radius away in z.
    EXPECT_NEAR(distance(drawn[0].position, place + Vec3{0, 70, radius}), 0, 0.5);
    // 51 frames make 1.02, and the shells are gone.
    run(shells, 26);
    EXPECT_TRUE(drawn.empty());
}

TEST_F(TurningEffectsTest, ARingStrikesAsFarAsItIsDrawn) {
    const auto ring = create<QuakeRing>("quake ring");
    quake_ring_set_scale(ring, 2);
    effect_object_command(ring, EffectCommand::start, 1);
    run(ring, 25);
    EXPECT_TRUE(drawn.empty()) << "it waits for the end of the frame";
    *effect_queue_is_drawn = true;
    run(ring, 1);
    ASSERT_EQ(drawn.size(), 20 * 6u);
    // The third vertex is on the outer edge. With scale 2 and 26 frames the radius is 2 * 0.52 *
    // 200 = 208.
    EXPECT_NEAR(distance(drawn[2].position, place), quake_ring_get_scale(ring) * ring->progress * 200, 0.1);
}

TEST_F(ThrownEffectsTest, CloudsEmitWhenTheyAreTold) {
    const struct {
        const char* name;
        bool hangs;
        // Whether the emitter is on before the first command; start and stop must then work the
        // same for the three kinds.
        u32 starts;
    } clouds[] = {{"clouds 1", true, false}, {"clouds 5", true, true}, {"clouds 9", false, false}};
    for (const auto& [name, hangs, starts] : clouds) {
        const auto cloud = create<ParticleClouds>(name);
        const Ptr<ParticleEmitter> emitter = particle_panel_emitter(cloud->panel);
        ASSERT_TRUE(emitter);
        // A panel that hangs has a parent in the scene; the third kind keeps its panel apart.
        EXPECT_EQ(static_cast<bool>(cloud->panel->parent_link()), hangs);
        EXPECT_EQ(emitter->is_emitting, starts);
        effect_object_command(cloud, EffectCommand::start, 1);
        EXPECT_TRUE(emitter->is_emitting);
        effect_object_command(cloud, EffectCommand::stop, 1);
        EXPECT_FALSE(emitter->is_emitting);
        scene_frame_destroy(cloud);
    }
}

TEST_F(ThrownEffectsTest, TheHeroStirsUpDustAlongAWallOnEveryScreen) {
    *hero_actor = heap_new<ActorRecord>();
    const auto controller = heap_new<HeroController>();
    (*hero_actor)->controller = controller;
    // The dust depends on what the hero is doing as well as on speed, so a hero with a controller
    // in this state has to exist.
    controller->state = HeroState::at_wall;
    const auto dust = create<ParticleClouds>("clouds 5");
    const Ptr<ParticleEmitter> emitter = particle_panel_emitter(dust->panel);
    Mat4 way = identity;
    const auto rate_at = [&](f64 speed, int pictures_in_second) {
        *effect_frame_time = 1.0f / pictures_in_second;
        // Moves on by the distance of one picture and keeps adding up. The emitter has to work out
        // the speed from the last place and the frame time.
        way.translation().x += speed / pictures_in_second;
        scene_frame_place(dust->panel, way);
        // Keeps blending between frames from falsifying the distance moved.
        scene_frame_skip_blend(dust->panel);
        emitter->definition->update(emitter, dust->panel, nullptr);
        return emitter->params.emission_rate;
    };
    for (const int pictures_in_second : {30, 60, 240}) {
        // The step is 20 units at 30 pictures a second and 2.5 at 240, yet both count as a speed
        // of 600. The slower 400 gives no dust.
        EXPECT_EQ(rate_at(600, pictures_in_second), 25) << pictures_in_second;
        EXPECT_EQ(rate_at(400, pictures_in_second), 0) << pictures_in_second;
    }
    controller->state = HeroState::start_at_wall;
    // The same speed gives nothing in another state, even a related one.
    EXPECT_EQ(rate_at(600, 60), 0);
}

TEST_F(TurningEffectsTest, RibbonsRiseToTheirPlacesWhereTheyWereStarted) {
    const auto ribbons = create<WindingRibbons>("green ribbons");
    effect_object_command(ribbons, EffectCommand::start, 2);
    run(ribbons, 24);
    // Drawn far away, the ribbons must still circle the point (10, 30) where the run began them.
    drawn = draw(ribbons, {1000, 0, 0});
    ASSERT_EQ(drawn.size(), 75 * 10 * 6u);
    const TurningArc& arc = ribbons->arcs[0];
    EXPECT_NEAR(distance(Vec2{drawn[0].position.x, drawn[0].position.z}, Vec2{10, 30}), arc.radius, 0.01);
    // Vertices 0 and 5 are on the two edges, so their mean is the middle of the ribbon. At a
    // progress of 0.96 the last 4 percent of a rise of 80 are missing, 3.2 units.
    EXPECT_NEAR((drawn[0].position.y + drawn[5].position.y) / 2, 20 + arc.height - 0.04 * 80, 0.1);
    EXPECT_EQ(arc.colour.y, 1) << "green";
    // The two frames bring progress to 1.04, and the ribbons go over to stopping by themselves.
    run(ribbons, 2);
    EXPECT_EQ(effect_object_get_state(ribbons), EffectState::stopping);
    run(ribbons, 30);
    EXPECT_TRUE(drawn.empty());
}

TEST_F(TurningEffectsTest, AGlowGrowsAndIsDrawnAtTheEndOfTheFrame) {
    const auto glow = create<GrowingGlow>("growing glow");
    growing_glow_set_size(glow, 3);
    effect_object_command(glow, EffectCommand::start, 1);
    run(glow, 1);
    // A queued glow is counted here but has drawn nothing yet.
    EXPECT_EQ(*queued_effect_count, 1u);
    *effect_queue_is_drawn = true;
    run(glow, 60);
    EXPECT_EQ(drawn.size(), 12u);
    effect_object_command(glow, EffectCommand::stop, 1);
    // One frame is enough: this glow is not drawn while it stops, so there is no fade to wait for.
    run(glow, 1);
    EXPECT_TRUE(drawn.empty());
}

TEST_F(TurningEffectsTest, RingsFadeMoreSlowlyThanTheyCome) {
    const auto rings = create<GreenRings>("green rings");
    effect_object_command(rings, EffectCommand::start, 2);
    run(rings, 26);
    EXPECT_EQ(effect_object_get_state(rings), EffectState::stopping);
    // The fade runs at 0.3 of the rate given with the start: 2 * 0.3 = 0.6.
    EXPECT_NEAR(rings->rate, 0.6, 0.001);
    EXPECT_NEAR(drawn[0].position.y, 21, 0.001);
}

TEST_F(ThrownEffectsTest, SpritesFallBackAndFade) {
    const auto sprites = create<FallingBackSprites>("falling back sprites");
    // With rate 0 progress stands still, so it is the flight of the particles that ends this
    // effect.
    effect_object_command(sprites, EffectCommand::start, 0);
    run(sprites, 1);
    const Sprite& sprite = sprites->sprites.sprites[0];
    EXPECT_EQ(sprite.position.y, 20);
    // The upward speed falls by 130 a second, so it is used up after velocity / 130 seconds.
    const f64 rise_time = sprites->particles[0].velocity.y / 130;
    // One and a half times the rise: all the way up and half the time down. Distance grows with
    // the square of time, so a quarter of the fall is done and three quarters of the opacity are
    // left.
    run(sprites, static_cast<int>(rise_time * 1.5 / 0.02));
    EXPECT_TRUE(sprites->particles[0].is_falling);
    EXPECT_NEAR(sprite.colour >> 24, 0.75 * 255, 20) << "half the time down is a quarter of the way";
    run(sprites, 100);
    EXPECT_EQ(effect_object_get_state(sprites), EffectState::idle) << "none is left";
}

TEST_F(ThrownEffectsTest, AChargedFireBursts) {
    const auto fire = create<FireSpellCharge>("fire spell charge");
    // Chosen before the start, so that the frames counted below contain the rays.
    fire_spell_charge_set_rays(fire, true);
    effect_object_command(fire, EffectCommand::start, 1);
    run(fire, 45);
    EXPECT_EQ(drawn.size(), 10 * 19 * 6u);
    EXPECT_GT(effect_geometry_count_live(fire->particles), 20u);
    EXPECT_GT(fire->particle_colour.x, fire->particle_colour.y) << "it reddens";
    effect_object_command(fire, EffectCommand::burst, 1);
    // Sent straight after the burst, when a stop that took effect would cut off the burst sprites.
    effect_object_command(fire, EffectCommand::stop, 1);
    run(fire, 10);
    EXPECT_EQ(effect_object_get_state(fire), EffectState::bursting) << "nothing stops a burst";
    EXPECT_EQ(effect_geometry_count_live(fire->burst_sprites), 75u);
    run(fire, 300);
    EXPECT_EQ(effect_object_get_state(fire), EffectState::idle);
    // The light must be detached by the end, or an idle effect would go on lighting the scene.
    EXPECT_FALSE(effect_light_is_attached(fire->light));
}

TEST_F(ThrownEffectsTest, ABurstEndsAtAnyRate) {
    const auto fire = create<FireSpellCharge>("fire spell charge");
    // The burst comes without a start. Progress jumps to about 2e28 in one frame, still finite,
    // and the end has to be noticed however far it is overshot.
    effect_object_command(fire, EffectCommand::burst, 1e30f);
    run(fire, 3);
    EXPECT_EQ(effect_object_get_state(fire), EffectState::idle);
}

TEST_F(ThrownEffectsTest, AColumnFallsForEver) {
    const auto column = create<FallingColumn>("falling column");
    effect_object_command(column, EffectCommand::start, 1);
    // 10 seconds at rate 1, ten times a whole progress, so sprites must have come round again to
    // stay within the 40 units.
    run(column, 500);
    for (const Sprite& sprite : column->sprites) {
        // The heights are relative to the effect, which is drawn at y = 20.
        EXPECT_LE(sprite.position.y, 0);
        EXPECT_GE(sprite.position.y, -40);
    }
}

TEST_F(ThrownEffectsTest, AGlowChangesItsColours) {
    const auto glow = create<ShrinkingGlow>("shrinking glow");
    effect_object_command(glow, EffectCommand::start, 1);
    run(glow, 5);
    EXPECT_EQ(glow->particles[0].size, 3);
    EXPECT_GT(glow->particle_colour.x, 0.5);
    // Chosen after the first run; the start that follows creates the particles with the other size
    // and colours.
    shrinking_glow_set_second_colours(glow);
    effect_object_command(glow, EffectCommand::start, 1);
    run(glow, 5);
    EXPECT_EQ(glow->particles[0].size, 5);
    EXPECT_LT(glow->particle_colour.x, 0.5);
}

}  // namespace
