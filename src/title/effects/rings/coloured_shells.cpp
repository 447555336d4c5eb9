// Shells that rise like bubbles out of a liquid: from flat to round, again and again at other places.
#include "title/effects/rings/coloured_shells.h"

#include <algorithm>
#include <iterator>

#include "title/drawing/gamma_ramp.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/scenery/particle_fountain.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/system/heap.h"

namespace title {

// Draws half balls that swell from flat to round at random places near the effect, and in one form
// also puffs that rise through the world. Both create functions share the plain one; the second
// adds sprites and their ages, and the draw takes a non-null ages pointer as the sign of that
// form. Shells and sprites are moved inside the draw, by the frame time, so they stand still in
// frames where the draw returns early. The chosen colour set indexes a table for shells and
// another for sprites.
static constexpr int strip_count = 6, edge_count = 4;  // of a shell
// The fourth number is the alpha of a shell that has finished fading in.
static constexpr Vec4 shell_colours[] = {{0.6f, 0.2f, 0, 0.5f}, {0, 0.5f, 0, 0.5f}, {0.35f, 0, 0.5f, 0.5f}};

static std::span<ColouredShell> shells_of(ColouredShells& effect) {
    return items(effect.shells, effect.shell_count);
}

// Picks a random direction on the ground and a distance of 0 to 60 along it. The distance is
// spread evenly, not the area, so shells crowd towards the middle.
static void place_shell(ColouredShell& shell) {
    constexpr Number farthest{0x205B4C, 60};
    const f64 x = random_f32() - 0.5, z = random_f32() - 0.5;
    shell.position = normalised(Vec3{x, 0, z}) * static_cast<f32>(random_f32() * farthest);
}

static void coloured_shells_command(Ptr<ColouredShells> effect, EffectCommand command, f32 value) {
    phased_effect_command_start_stop(effect, command, value);
    if (command == EffectCommand::start) {
        for (ColouredShell& shell : shells_of(*effect)) {
            // Random ages keep the shells from rising in step after a start.
            shell.age = random_f32();
            place_shell(shell);
        }
    }
}
GUEST_FUNCTION(sub_00106E60, coloured_shells_command);

static Ptr<ColouredShells> coloured_shells_create_plain(Ptr<char> name) {
    const auto effect = effect_create<ColouredShells>(name, coloured_shells_node_type);
    if (effect) {
        effect->update = phased_effect_update_fade_and_rewind;
        effect->get_state = phased_effect_get_state;
        effect->command = coloured_shells_command;
        effect_material_init(effect->shell_material, nullptr, BlendMode::blend);
        effect->shell_count = effect_records_create(effect->shells, 25);
    }
    return effect;
}
GUEST_FUNCTION(sub_00107000, coloured_shells_create_plain);

// Builds on the plain form, so a failure there comes back as null and nothing is added to it.
static Ptr<ColouredShells> coloured_shells_create_with_sprites(Ptr<char> name) {
    const auto effect = coloured_shells_create_plain(name);
    if (effect) {
        effect_material_init(effect->sprite_material, puff_texture_name, BlendMode::blend);
        particles_create(effect->sprites, effect->ages, 30, SpriteFlag::turned | SpriteFlag::in_world);
    }
    return effect;
}
GUEST_FUNCTION(sub_00106FE0, coloured_shells_create_with_sprites);

GUEST_FUNCTION(sub_00107090, coloured_shells_destroy);
// Serves both forms. The effect leaves the list last, since the lines before it still read its
// fields.
void coloured_shells_destroy(Ptr<ColouredShells> effect) {
    heap_free(effect->ages);
    effect_geometry_destroy(effect->sprites);
    effect_material_release(effect->sprite_material);
    heap_free(effect->shells);
    effect_material_release(effect->shell_material);
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_00107800, coloured_shells_set_colour);
// Keeps the index within both colour tables, which are read without a further check: -1 and 3 both
// become 0.
void coloured_shells_set_colour(Ptr<ColouredShells> effect, s32 colour_set) {
    const bool is_known = colour_set >= 0 && colour_set < static_cast<s32>(std::size(shell_colours));
    effect->colour_set = is_known ? colour_set : 0;
}

// Works in world coordinates: the place matters when a sprite appears, and later moves of the
// effect do not drag along the ones already rising.
static void move_sprites(ColouredShells& effect, const Vec3& place) {
    constexpr Number period{0x1FABBC, 0.05}, half_edge{0x1FC8B0, 40}, edge{0x1FAC54, 60}, sink{0x1FBF9C, 20},
        size{0x1FB4D4, 15}, rise{0x1FB690, 60}, growth{0x1FBF9C, 20}, ageing{0x201028, 0.5}, violet{0x1FAF30, 0.7},
        opacity{0x1FB5FC, 0.3};
    const f32 alpha = opacity;
    const Vec4 colours[] = {{1, 0, 0, alpha}, {0, 1, 0, alpha}, {static_cast<f32>(violet), 0, 1, alpha}};
    const Vec4& colour = colours[effect.colour_set];
    const f64 seconds = *effect_frame_time;
    // The timer is asked before the state, so it runs on while the effect is not running; swapping
    // the two would stop it then.
    const bool emits = emission_is_due(effect.emission_timer, period) && effect.state == EffectState::running;
    particles_step(
        effect.sprites, effect.ages, emits,
        [&](Sprite& sprite, f32& age) {
            const auto side = [&](f32 middle) { return random_f32() * edge + middle - half_edge; };
            sprite.position = {side(place.x), place.y - sink, side(place.z)};
            sprite.set_size(size);
            sprite.set_colour(colour);
            age = 0;
        },
        [&](Sprite& sprite, f32& age) {
            sprite.position.y += seconds * rise;
            sprite.half_width += seconds * growth;
            sprite.half_height += seconds * growth;
            // Set again in each step, which fades the sprite with age and also lets a new colour
            // set reach sprites already in the air.
            sprite.set_colour(colour, 1 - age);
            // Age grows by 0.5 a second, so it takes two seconds from 0 to 1, in which the sprite
            // climbs 120 units.
            particle_age(sprite, age, seconds * ageing);
        });
}

/// A point of the half ball that a grown shell is.
static Vec3 shell_point(int strip, int edge) {
    constexpr Number strip_width{0x204E60, 0.16666667}, edge_step{0x1FB56C, 0.33333334}, radius{0x1FAC6C, 10};
    // Edges 0 to 3 lie at 0, 30, 60 and 90 degrees: edge 0 is on the ground at radius 10, edge 1
    // at radius 8.66 and height 5, edge 3 at the top.
    const f64 elevation = edge * edge_step * quarter_turn;
    return ring_point(radius * math_cosine(elevation), strip * strip_width * effect_full_turn,
                      radius * math_sine(elevation));
}

static void draw_shells(ColouredShells& effect) {
    constexpr Number fade_in_end{0x1FABE4, 0.2};
    constexpr f64 lives_in_second = 0.5, fade_in = 5;
    // The grown shape is worked out once and shared by the shells of this draw. The extra column
    // closes the ball, as strip 6 lies a full turn from strip 0.
    Vec3 points[strip_count + 1][edge_count];
    for (int strip = 0; strip <= strip_count; ++strip) {
        for (int edge = 0; edge < edge_count; ++edge) {
            points[strip][edge] = shell_point(strip, edge);
        }
    }
    const CurrentMaterial material(effect.shell_material);
    for (ColouredShell& shell : shells_of(effect)) {
        shell.age += *effect_frame_time * lives_in_second;
        // The jump to another place does not show, because at age 0 the shell is flat and its
        // alpha is 0.
        if (shell.age > 1) {
            shell.age = 0;
            place_shell(shell);
        }
        Vec4 colour = shell_colours[effect.colour_set];
        // Alpha climbs over the first fifth of a life: age 0.1 gives half, and at 0.2 the product
        // reaches 1, so there is no step.
        colour.w *= shell.age < fade_in_end ? shell.age * fade_in : 1;
        const auto vertex = [&](const Vec3& point) -> BatchVertex {
            // Height alone is scaled by age, so the foot keeps its full radius from the beginning.
            return {shell.position + Vec3{point.x, point.y * shell.age, point.z}, effect_colour(colour)};
        };
        for (int strip = 0; strip < strip_count; ++strip) {
            // A run for each strip; in a shared one the triangle strip would join the top of one
            // to the foot of the next.
            const PrimitiveRun run(PrimitiveKind::triangle_strip);
            for (int edge = 0; edge < edge_count; ++edge) {
                run.add(vertex(points[strip][edge]));
                run.add(vertex(points[strip + 1][edge]));
            }
        }
    }
}

GUEST_FUNCTION(sub_001070F0, coloured_shells_draw);
void coloured_shells_draw(Ptr<ColouredShells> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    render_reset_draw_state();
    if (effect->ages) {
        move_sprites(*effect, matrix.translation());
    }
    render_set_world(matrix);
    draw_shells(*effect);
    if (effect->ages) {
        // The sprites already hold world positions, so the effect's matrix must not be applied to
        // them again.
        render_set_world(identity);
        sprites_draw(effect->sprite_material, effect->sprites);
    }
}

}  // namespace title
