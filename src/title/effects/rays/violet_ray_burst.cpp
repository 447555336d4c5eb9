// Rays that pulse around a place, and lengthen in a flash of white when they end.
#include "title/effects/rays/violet_ray_burst.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_names.h"
#include "title/effects/effect_particles.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/glows/room_colour.h"
#include "title/effects/screen/screen_wipe.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/heap.h"

namespace title {

// Runs a burst of pulsing rays through the states idle, running and stopping; ray_burst_create and
// ray_burst_draw take the width and the colours as parameters, so that another class can share
// them. The commands begin a phase, the update moves the rays and returns the effect to idle once
// phase_fade reports the end, and the drawing derives length and colour from the state and
// progress they leave behind. A draw without draw_now just queues the effect.
static std::span<PulsingRay> rays_of(RayBurst& effect) {
    return items(effect.rays, effect.ray_count);
}

static void violet_ray_burst_command(Ptr<RayBurst> effect, EffectCommand command, f32 value) {
    constexpr f32 child_rate = 0.3f;
    if (command == EffectCommand::start) {
        phase_begin(*effect, EffectState::running, value);
        effect_light_begin(effect->light);
        // The child may be missing. It starts at its own fixed rate of 0.3, whatever value the
        // burst was given.
        if (effect->child) {
            effect_object_command(effect->child, EffectCommand::start, child_rate);
        }
    } else if (command == EffectCommand::stop && effect->state == EffectState::running) {
        // Reached from the running state alone, so a second stop does not begin the ending anew.
        // The value of the command is ignored, and the ending keeps the rate that the effect
        // already has.
        phase_begin(*effect, EffectState::stopping, effect->rate);
        screen_wipe_fade();
    }
}
GUEST_FUNCTION(sub_00137AF0, violet_ray_burst_command);

static void violet_ray_burst_update(Ptr<RayBurst> effect) {
    effect_light_follow(effect->light, effect);
    // At the end the light leaves the rooms before the state becomes idle. While the burst is
    // stopping, neither branch moves the rays: their pulses stand still and just the common growth
    // lengthens them.
    if (phase_fade(*effect)) {
        effect_light_detach_from_rooms(effect->light);
        effect->state = EffectState::idle;
    } else if (effect->state == EffectState::running) {
        pulsing_rays_move(rays_of(*effect));
    }
}
GUEST_FUNCTION(sub_00137190, violet_ray_burst_update);

Ptr<RayBurst> ray_burst_create(Ptr<char> name, Ptr<u32> node_type, f64 ray_width) {
    // Each group has a least length and a spread; the first has 120 and 60.
    constexpr Number first_least{0x1FAC68, 120}, first_spread{0x1FAC54, 60}, second_least{0x1FB600, 160},
        second_spread{0x1FABF0, 30}, third_least{0x1FB4D4, 15}, third_spread{0x1FAC68, 120};
    const RayLengths lengths[] = {
        {first_least, first_spread}, {second_least, second_spread}, {third_least, third_spread}};
    const auto effect = effect_create<RayBurst>(name, node_type);
    if (effect) {
        // Of the second effect of the cutting spell star and of both ray bursts; not made in level 27.
        constexpr Text child_effect_class{0x20C2EC, "ray child"};
        effect->update = violet_ray_burst_update;
        effect->get_state = phased_effect_get_state;
        effect->command = violet_ray_burst_command;
        effect_material_init(effect->material, nullptr, BlendMode::add);
        effect->ray_count = effect_records_create(effect->rays, 40);
        pulsing_rays_create(rays_of(*effect), lengths);
        for (PulsingRay& ray : rays_of(*effect)) {
            // Has to follow pulsing_rays_create, which sets up the rays whose widths are scaled
            // here.
            ray.half_width *= ray_width;
        }
        effect->light = effect_light_create_for(effect);
        effect->child = effect_create_by_name(child_effect_class, Text{0x20AF24, "child"});
    }
    return effect;
}

static Ptr<RayBurst> violet_ray_burst_create(Ptr<char> name) {
    return ray_burst_create(name, violet_ray_burst_node_type, 1);
}
GUEST_FUNCTION(sub_00137580, violet_ray_burst_create);

// The child, the rays and the light go first, because the pointers to them lie in the effect that
// the last call destroys.
GUEST_FUNCTION(sub_00137E60, violet_ray_burst_destroy);
void violet_ray_burst_destroy(Ptr<RayBurst> effect) {
    if (effect->child) {
        scene_frame_destroy(effect->child);
    }
    heap_free(effect->rays);
    effect_light_destroy_of(effect, effect->light);
    material_effect_destroy(effect);
}

/// An ending burst turns white at once, and then black.
static Vec3 colour_of(const RayBurst& effect, const Vec3& colour) {
    // Half way through the ending, {0.6, 0, 0.6} is first mixed with white to {0.8, 0.5, 0.8} and
    // then halved to {0.4, 0.25, 0.4}.
    constexpr Vec3 white{1, 1, 1};
    return effect.state == EffectState::stopping ? interpolate(white, colour, effect.progress) * (1 - effect.progress)
                                                 : colour;
}

static void draw_rays(RayBurst& effect, const Vec3& centre, const Vec3 (&colours)[ray_group_count]) {
    constexpr f64 growth_at_end = 3;
    constexpr Number length{0x1FB5EC, 0.4};
    // An ending burst grows from its full length to four times that: at progress 0.5 the factor is
    // 1 + 0.5 * 3 = 2.5. Otherwise the strength of the phase is the factor.
    const f64 growth =
        effect.state == EffectState::stopping ? 1 + effect.progress * growth_at_end : phase_strength(effect);
    const CameraSpace space;
    const CurrentMaterial material(effect.material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    std::size_t index = 0;
    for (const PulsingRay& ray : rays_of(effect)) {
        const Vec3 colour = colour_of(effect, colours[ray_group(index++)]);
        // The pulse is 0 at phase 0 and 1 at phase 0.5, so a ray swings between half and full
        // length. With length 120 and growth 1 that is 24 to 48, after the factor 0.4.
        const f64 pulse = (1 - math_cosine(ray.phase * effect_full_turn)) / 2;
        screen_ray_draw(run, centre, ray.angle, ray.half_width, ray.length * (1 + pulse) / 2 * length * growth,
                        effect_colour(colour.x, colour.y, colour.z, 1));
    }
}

void ray_burst_draw(Ptr<RayBurst> effect, const Mat4& matrix, bool draw_now, const Vec3 (&colours)[ray_group_count]) {
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    // Comes before the test for idle, so the child is still drawn when the burst itself has ended.
    effect_draw_child(effect->child, matrix);
    if (effect->state == EffectState::idle) {
        return;
    }
    // Set before the test for being switched off, which thus hides the rays but not their light.
    effect_light_set(effect->light, {1, 0.3f, 1, 0}, phase_strength(*effect) * soft_effect_light_reach);
    if (!effect_object_is_off(effect)) {
        render_reset_draw_state();
        draw_rays(*effect, CameraSpace::of(matrix.translation()), colours);
    }
}

GUEST_FUNCTION(sub_001375A0, violet_ray_burst_draw);
void violet_ray_burst_draw(Ptr<RayBurst> effect, const Mat4& matrix, bool draw_now) {
    const f32 dim = dim_ray, bright = bright_ray;
    ray_burst_draw(effect, matrix, draw_now, {{bright, 0, bright}, {0.5f, 0, 0}, {bright, dim, bright}});
}

}  // namespace title
