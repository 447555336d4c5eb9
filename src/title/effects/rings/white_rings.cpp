// Each ring grows where the effect was when it began, and faces as the effect does now.
#include "title/effects/rings/white_rings.h"

#include <algorithm>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/rings/yellow_spark_ring.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"

namespace title {

// Sends out rings from the place of the effect and lets each live for a quarter of a second.
// Commands set the phase, and the update decides when the effect becomes idle, but rings are
// begun, drawn and aged in the draw function, so they stand still while nothing is drawn. A ring
// keeps the centre it began with and takes its rotation from the current matrix. The index of the
// next ring size is shared by all effects of this kind.
static void white_rings_command(Ptr<WhiteRings> effect, EffectCommand command, f32 value) {
    constexpr Number rate{0x1FAC6C, 10};
    if (command == EffectCommand::start || command == EffectCommand::hold || command == EffectCommand::stop) {
        // The cast needs the three commands to have the same numbers as the states they lead to.
        phase_begin(*effect, static_cast<EffectState>(command), value * rate);
    }
    if (command == EffectCommand::start) {
        // Only a start clears the rings. After a hold or a stop, those already out live on to
        // their end.
        for (WhiteRing& ring : effect->rings) {
            ring.is_live = false;
        }
    }
}
GUEST_FUNCTION(sub_00122680, white_rings_command);

static void white_rings_update(Ptr<WhiteRings> effect) {
    if (phase_fade_two_ways(*effect) && phase_is_spent(effect->rings, effect->unseen_time)) {
        effect->state = EffectState::idle;
    }
}
GUEST_FUNCTION(sub_00122720, white_rings_update);

static Ptr<WhiteRings> white_rings_create(Ptr<char> name) {
    constexpr Number rings_in_second{0x1FABF0, 30};
    const auto effect = effect_create<WhiteRings>(name, white_rings_node_type);
    if (effect) {
        effect->update = white_rings_update;
        effect->get_state = phased_effect_get_state;
        effect->command = white_rings_command;
        effect_material_init(effect->material, ring_texture_name, BlendMode::blend);
        effect->emission_rate = rings_in_second;
    }
    return effect;
}
GUEST_FUNCTION(sub_00122870, white_rings_create);

constexpr Ptr<s32> next_ring_size{0x354504};  // index in ring_sizes, 0 to 5

/// Of rings one after another, in units of 10; the class takes a sixth one too, which is the first number of
/// ribbon_colours.
constexpr Array<const f32, 5> ring_sizes{0x21B014};

// Takes the first free slot. If all 100 are taken the ring is dropped, but the shared size index
// moves on all the same.
static void begin_ring(WhiteRings& effect, const Vec3& centre) {
    constexpr Number size{0x1FAC6C, 10};
    constexpr f32 half_width = 2.5;
    constexpr s32 size_count = 6;
    WhiteRing* const ring = std::ranges::find(effect.rings, 0, &WhiteRing::is_live);
    if (ring != std::end(effect.rings)) {
        // The age is not named here and so begins at 0.
        const f32 ring_size = *(ring_sizes + *next_ring_size);  // the sixth lies behind them
        *ring = {.is_live = true, .centre = centre, .size = ring_size * size, .half_width = half_width};
    }
    *next_ring_size = (*next_ring_size + 1) % size_count;
}

static void begin_rings(WhiteRings& effect, const Vec3& centre) {
    // Half a frame at 60 frames a second. At 30 rings a second the wait becomes 1/30 + 1/120,
    // about 0.042 seconds, which lies between two and three frames, so small differences in frame
    // time do not change the count.
    constexpr f64 rounding = 0.5 / 60;  // the console waits for its next picture, and does not make up for that
    // The rate is tested before it divides, so a rate of 0 simply sends out nothing. At most one
    // ring begins in a draw.
    if (effect.state == EffectState::running && effect.emission_rate > 0 &&
        emission_is_due(effect.emission_timer, 1 / effect.emission_rate + rounding)) {
        begin_ring(effect, centre);
    }
}

/// Edge of a ring: how far it lies from the middle, and how far in front of it.
struct RingEdge {
    f64 radius;
    f64 z;
};

static void draw_band(const PrimitiveRun& run, const RingEdge& inner, const RingEdge& outer, u32 colour) {
    constexpr int segment_count = 15;
    const auto corner = [&](int segment, bool is_outer) -> BatchVertex {
        const RingEdge& edge = is_outer ? outer : inner;
        // Runs from 0 to 1 in steps of 1/15, or 24 degrees. The last corner lies at a full turn
        // and closes the band, with the texture at 1 rather than back at 0.
        const f32 along = f32(segment) / segment_count;
        const f32 angle = along * effect_full_turn;
        return {{edge.radius * math_sine(angle), edge.radius * math_cosine(angle), edge.z}, colour, {along, is_outer}};
    };
    for (int i = 0; i < segment_count; ++i) {
        run.add_quad(corner(i, true), corner(i + 1, true), corner(i + 1, false), corner(i, false));
    }
}

/// A flat band, and one that leans through it.
static void draw_ring(const WhiteRing& ring) {
    constexpr Number radius_share{0x1FAC3C, 1.5};
    constexpr f64 widening = 3;
    const f64 rest = 1 - ring.age, width = ring.half_width;
    // The radius shrinks with age, from 6 times the size at age 0 to 1.5 times at age 1. A size of
    // 10 goes from 60 to 15, while alpha falls from one half to 0.
    const f64 radius = (rest * widening + 1) * ring.size * radius_share;
    const u32 colour = effect_colour(1, 1, 1, rest / 2);
    const PrimitiveRun run(PrimitiveKind::triangles);
    draw_band(run, {radius - width, 0}, {radius + width, 0}, colour);
    // With a half width of 2.5 this band leans from 2.5 behind the plane to 1.25 in front of it,
    // so the ring still shows when seen edge on.
    draw_band(run, {radius, -width}, {radius + width / 2, width / 2}, colour);
}

GUEST_FUNCTION(sub_00122890, white_rings_draw);
void white_rings_draw(Ptr<WhiteRings> effect, const Mat4& matrix, bool draw_now) {
    constexpr f64 lives_in_second = 4;
    // Drawing also begins and ages rings, so a mirrored picture must not get past here, or they
    // would age twice in a frame.
    if (!effect_draws_now(effect, matrix, draw_now) || *scene_is_mirrored) {
        return;
    }
    effect->unseen_time = 0;
    begin_rings(*effect, matrix.translation());
    render_reset_draw_state();
    const CurrentMaterial material(effect->material);
    // A copy, of which only the translation is replaced for each ring; rotation and scale stay
    // those of the effect.
    Mat4 place = matrix;
    for (WhiteRing& ring : effect->rings) {
        if (ring.is_live) {
            place.translation() = ring.centre;
            render_set_world(place);
            draw_ring(ring);
            // Ageing follows the drawing, so a new ring is seen once at age 0. A ring past age 1
            // is freed before it could be drawn with a negative alpha.
            ring.age += *effect_frame_time * lives_in_second;
            ring.is_live = ring.age <= 1;
        }
    }
}

}  // namespace title
