// Textured rays that fly apart on the screen, around the place where the effect was started.
#include "title/effects/rays/flying_rays.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/particles/particle_burst.h"
#include "title/effects/ribbons/growing_streak.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"

namespace title {

// Draws a star of textured rays that move outwards from a fixed centre. The rays are made at
// random once, in flying_rays_create, and every start uses them again. A start only begins the
// phase and sets two flags; the next draw that goes ahead takes the centre, draws the rays and
// asks for the particle burst, clearing each flag as it is served. The shared phase update moves
// the progress that sets both distance and brightness.
static void flying_rays_command(Ptr<FlyingRays> effect, EffectCommand command, f32 value) {
    constexpr Number rate{0x204FAC, 2.5};
    if (command == EffectCommand::start) {
        phase_begin(*effect, EffectState::running, value * rate);
        effect->burst_is_due = effect->takes_new_centre = true;
    }
}
GUEST_FUNCTION(sub_00123AF0, flying_rays_command);

// A single other ray that stands clear is enough for false. Widths of 0.08 and 0.12 overlap while
// the angles are at most 0.1 apart. The ray itself is passed over by its address, so it has to be
// an element of the span.
static bool overlaps_all_others(std::span<const FlyingRay> rays, const FlyingRay& ray) {
    return std::ranges::all_of(rays, [&](const FlyingRay& other) {
        return &other == &ray || std::abs(other.angle - ray.angle) <= (other.width + ray.width) / 2;
    });
}

static Ptr<FlyingRays> flying_rays_create(Ptr<char> name) {
    constexpr Number least_length{0x1FC8B0, 40}, least_width{0x1FABBC, 0.05}, width_spread{0x1FAC38, 0.1};
    const auto effect = effect_create<FlyingRays>(name, flying_rays_node_type);
    if (effect) {
        effect->update = phased_effect_update_run_past_end;
        effect->get_state = phased_effect_get_state;
        effect->command = flying_rays_command;
        effect_material_init(effect->material, ribbon_texture_name, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        effect->ray_count = effect_records_create(effect->rays, 15);
        const std::span<FlyingRay> rays = items(effect->rays, effect->ray_count);
        for (FlyingRay& ray : rays) {
            // Leaving these out would shift the random sequence for the values below and for
            // whatever draws from it later.
            constexpr int unused_numbers = 5;  // the game draws them all the same
            for (int i = 0; i < unused_numbers; ++i) {
                random_f32();
            }
            // A random number of 0.5 gives a radius or length of 60 and a width of 0.1.
            ray.inner_radius = (1 + random_f32()) * least_length;
            ray.length = (1 + random_f32()) * least_length;
            ray.width = least_width + random_f32() * width_spread;
            ray.angle = random_f32() * effect_full_turn;
        }
        // Needs a pass of its own, because the test reads the angles of all rays. After three
        // tries the last angle stays, whatever it is.
        for (FlyingRay& ray : rays) {
            constexpr int most_tries = 3;
            for (int i = 0; i < most_tries && overlaps_all_others(rays, ray); ++i) {
                ray.angle = random_f32() * effect_full_turn;
            }
        }
    }
    return effect;
}
GUEST_FUNCTION(sub_00123D70, flying_rays_create);

static f64 brightness(f64 progress) {
    constexpr Number brightest{0x1FB5F4, 0.25}, fading{0x1FAB28, 1.3333334};
    return progress < brightest ? math_sine(progress * effect_full_turn)
                                : std::max(1 - (progress - brightest) * fading, 0.0);
}

static void draw_rays(FlyingRays& effect) {
    constexpr Number head_start{0x1FAC38, 0.1};
    const f64 light = brightness(effect.progress);
    const u32 colour = effect_colour(light, light, light, 0);
    const Vec3 centre = CameraSpace::of(effect.world_centre);
    const CameraSpace space;
    const CurrentMaterial material(effect.material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    f32 texture = 0;  // every other ray is a mirror image
    for (const FlyingRay& ray : items(effect.rays, effect.ray_count)) {
        // A ray keeps its length while it moves out. With an inner radius of 60 and a length of 50
        // it reaches from 30 to 80 at a progress of 0.4.
        const f64 inner = (effect.progress + head_start) * ray.inner_radius, outer = inner + ray.length;
        // The exact comparison of radius and inner works because the calls below pass inner
        // itself.
        const auto corner = [&](f64 radius, int side) -> BatchVertex {
            const f64 angle = ray.angle + side * ray.width / 2;
            return {centre + Vec3{radius * math_sine(angle), radius * math_cosine(angle), 0},
                    colour,
                    {side < 0 ? texture : 1 - texture, radius == inner ? 1.0f : 0.0f}};
        };
        run.add_quad(corner(inner, -1), corner(outer, -1), corner(outer, 1), corner(inner, 1));
        texture = 1 - texture;
    }
}

GUEST_FUNCTION(sub_00123DC0, flying_rays_draw);
void flying_rays_draw(Ptr<FlyingRays> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // Later draws keep this centre, so the star stays put even if the node moves on.
    if (effect->takes_new_centre) {
        effect->world_centre = effect_place(effect, matrix).translation();
        effect->takes_new_centre = false;
    }
    render_reset_draw_state();
    draw_rays(*effect);
    // Has to follow the step that takes the centre, or the burst would appear at the place of the
    // previous start.
    if (effect->burst_is_due) {
        particle_burst_request(effect->world_centre, {1, 1, 1, 1}, {1, 1, 0.5, 1});
        effect->burst_is_due = false;
    }
}

}  // namespace title
