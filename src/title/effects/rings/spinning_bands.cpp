// Two large bands that sink, and small black ones that spread. Neighbours turn against each other.
#include "title/effects/rings/spinning_bands.h"

#include <algorithm>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/ribbons/growing_streak.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/system/heap.h"

namespace title {

// Runs a burst of bands around a fixed place: two large ones that sink and twenty-five small ones
// that spread. A start command gives the bands new random measures, updates turn and move them,
// and drawing builds them from segments. The place is taken from the matrix of the first drawn
// frame after a start and kept from then on. Both arrays belong to the effect from its creation
// until spinning_bands_destroy.
static std::span<SpinningBand> large_bands_of(SpinningBands& effect) {
    return items(effect.large_bands, effect.large_band_count);
}

static std::span<SpinningBand> small_bands_of(SpinningBands& effect) {
    return items(effect.small_bands, effect.small_band_count);
}

// The sign follows the parity, so neighbours in an array turn against each other. A random number
// of 0.5 gives 0.3 for an odd band and -0.3 for an even one.
static f32 random_turn_speed(bool is_odd) {
    constexpr Number least{0x1FB5F4, 0.25}, spread{0x1FAC38, 0.1};
    const f64 speed = random_f32() * spread + least;
    return is_odd ? speed : -speed;
}

static constexpr Number radius_spread{0x1FAC6C, 10};

// The two heights are left unset here, since each update derives them from the progress. An even
// band gets a length of -5 and so runs the other way round from its angle.
static void begin_large_band(SpinningBand& band, bool is_odd) {
    constexpr Number least_radius{0x1FB5E4, 18}, half_height{0x204FAC, 2.5}, backwards{0x1FABE8, -5};
    band.radius = random_f32() * radius_spread + least_radius;
    band.half_height = half_height;
    band.turn_speed = random_turn_speed(is_odd);
    band.length = is_odd ? 5 : f64{backwards};
}

static void begin_small_band(SpinningBand& band, bool is_odd) {
    constexpr Number least_radius{0x1FB4D4, 15}, least_height{0x1FB5FC, 0.3}, odd_length{0x1FAC3C, 1.5},
        even_length{0x2043B4, 0.5}, depth{0x1FB690, 60};
    band.radius = random_f32() * radius_spread + least_radius;
    band.half_height = random_f32() + least_height;
    band.turn_speed = random_turn_speed(is_odd);
    band.length = random_f32() * (is_odd ? f64{odd_length} : f64{even_length});
    // Both ends are drawn independently, so a small band may slope up or down. A random number of
    // 0.5 gives -30. Updates leave these heights alone.
    band.start_height = random_f32() * depth - depth;
    band.end_height = random_f32() * depth - depth;
}

static void begin_bands(std::span<SpinningBand> bands, void (*begin)(SpinningBand& band, bool is_odd)) {
    for (std::size_t i = 0; i < bands.size(); ++i) {
        // The bands are spread evenly over a full turn: two begin half a turn apart, twenty-five
        // begin a twenty-fifth apart. The size is made a float because a division of integers
        // would give 0 for each band.
        bands[i].angle = i / f64(bands.size()) * effect_full_turn;
        begin(bands[i], i % 2 != 0);
    }
}

static void spinning_bands_command(Ptr<SpinningBands> effect, EffectCommand command, f32 value) {
    constexpr Number rate{0x1FB608, 0.6};
    // Only start is answered, so a stop command does not cut the burst short. A second start while
    // it runs rolls the bands anew and lets the place be taken again.
    if (command == EffectCommand::start) {
        phase_begin(*effect, EffectState::running, value * rate);
        effect->place_is_pending = true;
        begin_bands(large_bands_of(*effect), begin_large_band);
        begin_bands(small_bands_of(*effect), begin_small_band);
    }
}
GUEST_FUNCTION(sub_0010B4D0, spinning_bands_command);

static void spinning_bands_update(Ptr<SpinningBands> effect) {
    constexpr Number large_start{0x1FABD0, 50}, large_sink{0x1FABB8, 100}, small_turn{0x204FAC, 2.5},
        widening{0x1FC8B0, 40};
    if (effect->state == EffectState::idle) {
        return;
    }
    // The phase moves first so that the heights below use this frame's progress.
    phased_effect_update_run(effect);
    for (SpinningBand& band : large_bands_of(*effect)) {
        // The large bands turn in proportion to the effect's rate, while the small ones below
        // depend on the frame time alone.
        band.angle += band.turn_speed * effect->rate * effect_frame_steps();
        // Over the run the beginning of a large band sinks from 50 to -50, with its end 50 lower.
        // At progress 0.5 they are at 0 and -50.
        band.start_height = large_start - effect->progress * large_sink;
        band.end_height = band.start_height - large_start;
    }
    for (SpinningBand& band : small_bands_of(*effect)) {
        band.angle += band.turn_speed * *effect_frame_time * small_turn;
        band.radius += *effect_frame_time * widening;
    }
}
GUEST_FUNCTION(sub_0010B720, spinning_bands_update);

static Ptr<SpinningBands> spinning_bands_create(Ptr<char> name) {
    const auto effect = effect_create<SpinningBands>(name, spinning_bands_node_type);
    if (effect) {
        effect->update = spinning_bands_update;
        effect->get_state = phased_effect_get_state;
        effect->command = spinning_bands_command;
        effect_material_init(effect->large_material, ribbon_texture_name, BlendMode::add);
        effect_material_init(effect->small_material, nullptr, BlendMode::blend);
        // The counts are stored with the arrays because large_bands_of and small_bands_of build
        // their spans from them.
        effect->large_band_count = effect_records_create(effect->large_bands, 2);
        effect->small_band_count = effect_records_create(effect->small_bands, 25);
    }
    return effect;
}
GUEST_FUNCTION(sub_0010B960, spinning_bands_create);

GUEST_FUNCTION(sub_0010B980, spinning_bands_destroy);
// The removal from the list comes last, since the lines before it still read the effect's fields.
void spinning_bands_destroy(Ptr<SpinningBands> effect) {
    heap_free(effect->large_bands);
    effect_material_release(effect->large_material);
    heap_free(effect->small_bands);
    effect_material_release(effect->small_material);
    effect_list_remove(effect);
}

/// Draws a band in segments, each a share of its length.
static void draw_band(const SpinningBand& band, int segment_count, f64 share, u32 colour, const PrimitiveRun& run) {
    constexpr Number ramp{0x1FAC38, 0.1};
    const auto corner = [&](int segment, bool is_top) -> BatchVertex {
        // The height moves a tenth of the way per segment whatever the share. A large band
        // therefore arrives at end_height, while a small one stops after 0.4 of the way: from 0
        // towards -50 it would reach -20.
        const f64 middle = band.start_height + segment * ramp * (band.end_height - band.start_height);
        return {ring_point(band.radius, band.angle + segment * band.length * share,
                           is_top ? middle + band.half_height : middle - band.half_height),
                colour,
                {segment * share, is_top ? 0.0f : 1.0f}};
    };
    for (int i = 0; i < segment_count; ++i) {
        run.add_quad(corner(i, true), corner(i + 1, true), corner(i + 1, false), corner(i, false));
    }
}

static void draw_bands(EffectMaterial& material, std::span<const SpinningBand> bands, int segment_count, f64 share,
                       u32 colour) {
    const CurrentMaterial current(material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (const SpinningBand& band : bands) {
        draw_band(band, segment_count, share, colour, run);
    }
}

GUEST_FUNCTION(sub_0010B9C0, spinning_bands_draw);
void spinning_bands_draw(Ptr<SpinningBands> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number full_until{0x1FAC2C, 0.8}, large_share{0x1FAC38, 0.1}, small_share{0x1FB5F4, 0.25};
    constexpr f64 fading = 5;
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // The matrix is at hand only when drawing, so the start command leaves a flag and the place is
    // taken here. Later frames ignore the matrix, so the burst does not follow its object.
    if (effect->place_is_pending) {
        effect->place = effect_place(effect, matrix);
        effect->place_is_pending = false;
    }
    // The strength is full up to progress 0.8 and then falls to 0 at the end; at 0.9 it is 0.5.
    const f64 strength = 1 - std::max(effect->progress - full_until, 0.0) * fading;
    render_reset_draw_state();
    render_set_world(effect->place);
    draw_bands(effect->large_material, large_bands_of(*effect), 10, large_share,
               effect_colour(strength, strength, strength, 1));
    // These bands are black and blended, so they fade by alpha. The large ones are added to the
    // picture and fade by darkening instead.
    draw_bands(effect->small_material, small_bands_of(*effect), 4, small_share, effect_colour(0, 0, 0, strength));
}

}  // namespace title
