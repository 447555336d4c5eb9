// The glow in which a spell gathers its strength.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/effects/spells/spell_glow.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/effect_sprite.h"
#include "title/effects/rays/ring_seeking_bolts.h"
#include "title/effects/spells/wavering_band.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/spells/launched_spells.h"
#include "title/system/heap.h"

namespace title {

// Gathers a spell's strength in a glow with a wavering star, sparks and a light, and fires the
// spell from it. Commands choose the state, the update advances its progress and the star's waves,
// and drawing moves the sparks and derives colour, light and star size from state and progress. A
// launch uses the same progress as the strength of the spell. After a burst or a stop the effect
// goes idle only when its last spark is gone.
static void spell_glow_command(Ptr<SpellGlow> effect, EffectCommand command, f32 value) {
    constexpr Number green{0x1FB608, 0.6}, alpha{0x1FB5F0, 0.75}, burst_rate{0x1FABE4, 0.2};
    if (command == EffectCommand::start) {
        // The value sets the pace of the phase in which the strength grows.
        phase_begin(*effect, EffectState::running, value);
        // The colour has to be set back here, because an earlier run may have left it green.
        effect->colour = {1, green, 0, alpha};
        effect_light_attach_to_rooms(effect->light);
        effect_light_apply(effect->light);
    } else if (command == EffectCommand::burst && effect->state == EffectState::running) {
        // A burst is taken only while running, and with a fifth of the given value: 5 becomes 1.
        phase_begin(*effect, EffectState::bursting, value * burst_rate);
    } else if (command == EffectCommand::stop) {
        phase_begin(*effect, EffectState::stopping, value);
    }
}
GUEST_FUNCTION(sub_0012AC30, spell_glow_command);

static void spell_glow_launch(Ptr<SpellGlow> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                              u32 hit_argument, f32 speed) {
    // A bursting glow fires at full strength, a running one at the progress reached so far. In
    // other states nothing is launched.
    const bool bursts = effect->state == EffectState::bursting;
    if (bursts || effect->state == EffectState::running) {
        launched_spell_launch(effect, offset, bursts ? 1 : effect->progress, use_strength, hit_routine, hit_argument,
                              speed);
    }
}
GUEST_FUNCTION(sub_0012AD30, spell_glow_launch);

// Advances the phases of the star's three waves, which are counted in full turns.
static void move_waves(SpellGlow& effect) {
    constexpr Number slow{0x1FAC38, 0.1}, fast{0x1FABE4, 0.2};
    const f64 speeds[] = {slow, fast, -slow};
    for (std::size_t i = 0; i < std::size(speeds); ++i) {
        f32& phase = effect.star_phases[i];
        cycle_advance(phase, speeds[i] * *effect_frame_time);
        // Needed for the wave that runs backwards. A whole turn does not change the sine, so
        // -1.002 can become -0.002 without a visible jump.
        if (phase < -1) {
            phase += 1;
        }
    }
}

static void spell_glow_update(Ptr<SpellGlow> effect) {
    // Stands before the idle check, so the light follows the effect in every state.
    effect_light_follow(effect->light, effect);
    if (effect->state == EffectState::idle) {
        return;
    }
    // Holding is tested first, so that its phase is not advanced and its progress stays as it is.
    if (effect->state != EffectState::holding && phase_advance(*effect)) {
        effect->progress = 1;
        // A running glow stays running at progress 1 until a command comes. The other phases wait
        // here for the last spark, and meanwhile the star's waves move on below.
        if (effect->state != EffectState::running && effect_geometry_count_live(effect->sprites) == 0) {
            effect_light_detach_from_rooms(effect->light);
            effect->state = EffectState::idle;
            return;
        }
    }
    move_waves(*effect);
}
GUEST_FUNCTION(sub_0012ADB0, spell_glow_update);

static Ptr<SpellGlow> spell_glow_create(Ptr<char> name) {
    const auto effect = effect_create<SpellGlow>(name, spell_glow_node_type);
    if (effect) {
        effect->update = spell_glow_update;
        effect->get_state = phased_effect_get_state;
        effect->command = spell_glow_command;
        effect->reset = phased_effect_reset;
        effect->launch = spell_glow_launch;
        effect_material_init_glow(effect->glow);
        effect_material_init(effect->star_material, Text{0x20C714, "star.tga"}, BlendMode::blend);
        effect_material_init(effect->spark_material, glow_texture_name, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        particles_create(effect->sprites, effect->sparks, 50, SpriteFlag::turned | SpriteFlag::in_world);
        effect->light = effect_light_create_for(effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_0012B1C0, spell_glow_create);

GUEST_FUNCTION(sub_0012B1E0, spell_glow_destroy);
void spell_glow_destroy(Ptr<SpellGlow> effect) {
    // The light goes first and the list removal last, while the effect's fields can still be read.
    effect_light_destroy_of(effect, effect->light);
    heap_free(effect->sparks);
    effect_geometry_destroy(effect->sprites);
    effect_material_release(effect->spark_material);
    effect_material_release(effect->star_material);
    effect_material_release(effect->glow);
    effect_list_remove(effect);
}

// The game's own drawing is not known in all its formulas.

namespace {

void move_sparks(SpellGlow& effect, const Vec3& place) {
    constexpr Number period{0x1FABBC, 0.05}, fall{0x1FB690, 60};
    constexpr Vec4 white{1, 1, 1, 1};
    // Holding is not among these states, so a held glow goes on shedding sparks.
    const bool ends = effect.state == EffectState::bursting || effect.state == EffectState::stopping;
    // The timer is asked first so that the call is made even when no spark may appear.
    const bool emits = emission_is_due(effect.emission_timer, period) && !ends;
    particles_step(
        effect.sprites, effect.sparks, emits,
        [&](Sprite& sprite, FallingSpark& spark) { falling_spark_begin(sprite, spark, place, white); },
        [&](Sprite& sprite, FallingSpark& spark) { falling_spark_move(sprite, spark, white, fall); });
}

/// Towards its full strength the glow turns from orange to green.
void shine(SpellGlow& effect) {
    constexpr Number change_begin{0x1FAC2C, 0.8}, least_green{0x1FB608, 0.6}, green_spread{0x1FB5EC, 0.4};
    constexpr f64 change_rate = 5;
    // Only a running glow changes colour, so a burst or a stop keeps the colour reached. Progress
    // 0.9 gives a share of 0.5, hence red 0.5 and green 0.8; at 1 red is 0 and green 1.
    if (effect.state == EffectState::running && effect.progress > change_begin) {
        const f64 share = (effect.progress - change_begin) * change_rate;
        effect.colour.x = 1 - share;
        effect.colour.y = share * green_spread + least_green;
    }
    const Vec4& colour = effect.colour;
    // The light takes the new colour with alpha 0, and its reach shrinks with the phase.
    effect_light_set(effect.light, {colour.x, colour.y, colour.z, 0}, phase_strength(effect) * effect_light_reach);
}

// Gives the star's size and remembers it while running or bursting. The other states scale the
// remembered size, so a glow stopped at 0.6 fades from 0.6 and not from full size.
f32 star_strength(SpellGlow& effect) {
    constexpr Number bursting_size{0x1FB5F4, 0.25};
    switch (effect.state) {
        case EffectState::running:
            return effect.star_size = effect.progress;
        case EffectState::bursting:
            return effect.star_size = bursting_size;
        default:
            return phase_strength(effect) * effect.star_size;
    }
}

/// Of the waves along the star's rim: radians along the whole of it.
constexpr Number star_wave_frequency_1{0x20C738, 12.566371};
// Six full turns, where the first wave has two and the third four. Whole turns are needed for the
// rim to close: both ends of it then have the same reach.
constexpr Number star_wave_frequency_2{0x20C730, 37.699112};
constexpr Number star_wave_frequency_3{0x20C734, 25.132742};

void draw_star(SpellGlow& effect, const Vec3& centre) {
    constexpr int point_count = 50;
    // The step is one divided by the point count; both must change together, or the star gets a
    // gap or overlaps itself.
    constexpr Number size{0x205908, 0.85}, step{0x1FB4F4, 0.02};
    constexpr f64 wave_height = 0.1;
    const Ptr<const f32> frequencies[] = {star_wave_frequency_1, star_wave_frequency_2, star_wave_frequency_3};
    const u32 colour = effect_colour(effect.colour);
    const f64 radius = star_strength(effect) * size;
    // Finds a point on the rim. Three waves of height 0.1 keep its reach between 0.7 and 1.3 times
    // the radius, and z is that of the centre, so the star lies flat in camera space.
    const auto rim = [&](int point) {
        const f64 along = point * step, angle = along * effect_full_turn;
        f64 reach = 1;
        for (std::size_t i = 0; i < std::size(frequencies); ++i) {
            reach += wave_height * math_sine(along * *frequencies[i] + effect.star_phases[i] * effect_full_turn);
        }
        return centre + Vec3{radius * reach * math_sine(angle), radius * reach * math_cosine(angle), 0};
    };
    // These three objects stay alive until the function ends and are then destroyed in reverse
    // order, the run first and the camera space last.
    const CameraSpace space;
    const CurrentMaterial material(effect.star_material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    // One triangle from the centre for each step. The last one ends at point 50, which falls on
    // point 0.
    for (int i = 0; i < point_count; ++i) {
        run.add({rim(i), colour, {0, 1}});
        run.add({rim(i + 1), colour, {1, 1}});
        run.add({centre, colour, {0.5, 0}});
    }
}

void draw(Ptr<SpellGlow> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number glow_size{0x1FB4D4, 15};
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // Sparks, colour and light are brought up to date before the check below, so they go on while
    // the object is off.
    move_sparks(*effect, matrix.translation());
    shine(*effect);
    if (effect_object_is_off(effect)) {
        return;
    }
    const Vec3 centre = CameraSpace::of(matrix.translation());
    render_reset_draw_state();
    draw_star(*effect, centre);
    // The star is given in camera space but the sparks in the world, so the transform is set after
    // the star is drawn.
    render_set_world(identity);
    sprites_draw(effect->spark_material, effect->sprites);
    // Creation leaves size and colour to this place, as the colour changes with the progress.
    effect->glow.size = glow_size;
    effect->glow.colour = effect->colour;
    effect_sprite_draw(effect->glow, centre, phase_strength(*effect));
}
GUEST_SUBSTITUTE(sub_0012B250, draw);

}  // namespace

}  // namespace title
