// A ribbon that springs up, with an effect in its middle that all ribbons of the level take turns in having.
#include "title/effects/ribbons/wobbling_ribbon.h"

#include "guest/substitute.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/shared_effect_pool.h"
#include "title/effects/spells/wavering_band.h"
#include "title/maths/matrix.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/scalar_math.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

// Springs a ribbon up around a place, winding it twice round while it climbs, above a disc with a
// low wall. Commands set the phase and the wobble, the update carries them on, and look_of turns
// them into the size and light that both shapes are drawn with. The second effect is borrowed: a
// start takes it, and the end of a stop or the destruction gives it back. wobbling_ribbon_prepare
// has to fill the table of the circle before the first drawing.
static constexpr int circle_steps = 100;

/// Sine and cosine of each step around the ribbon; filled when the class is registered.
constexpr Array<Vec2, 100> ribbon_circle{0x3545B0};

void wobbling_ribbon_prepare() {
    for (int i = 0; i < ribbon_circle.size(); ++i) {
        constexpr Number ribbon_step{0x20C764, 0.12566371};  // radians between two entries of ribbon_circle
        // A hundred steps make 12.566 radians, two full turns, so entry 50 stands at the same
        // place as entry 0.
        const f32 angle = i * ribbon_step;
        ribbon_circle[i] = {math_sine(angle), math_cosine(angle)};
    }
}

// Callers check that there is a child. Clearing the pointer keeps it from being returned twice.
static void give_child_back(WobblingRibbon& effect) {
    shared_effect_pool_return(effect.child);
    effect.child = nullptr;
}

static void unlink_child(Ptr<WobblingRibbon> effect) {
    if (effect->child) {
        // The child has to come off this effect before the pool gets it back, or the next borrower
        // would receive one that still hangs here.
        scene_frame_unlink(effect, effect->child);
        give_child_back(*effect);
    }
}

static void take_child(Ptr<WobblingRibbon> effect) {
    constexpr u32 belongs_to_effect = 8;
    // A second start without a stop returns the old child first, so an effect never holds two.
    unlink_child(effect);
    effect->child = shared_effect_pool_borrow();
    // The pool may have none to lend; the ribbon then runs without a child, and command_child does
    // nothing.
    if (effect->child) {
        // Clears the placement that an earlier borrower may have left.
        scene_frame_place(effect->child, identity);
        effect_object_command(effect->child, EffectCommand::start, effect->rate);
        scene_frame_attach_as_local(effect, effect->child, belongs_to_effect);
    }
}

static void command_child(const WobblingRibbon& effect, EffectCommand command, f32 value) {
    if (effect.child) {
        effect_object_command(effect.child, command, value);
    }
}

static void wobbling_ribbon_command(Ptr<WobblingRibbon> effect, EffectCommand command, f32 value) {
    constexpr Number growth_rate{0x1FAC3C, 1.5};
    // Wobble_phase at the start, where the ribbon has hardly any size.
    constexpr Number wobble_begin{0x20C740, -1.5707964};
    switch (command) {
        case EffectCommand::start:
            phase_begin(*effect, EffectState::running, value * growth_rate);
            effect->wobble_phase = wobble_begin;
            // This follows phase_begin because the child is started with effect->rate, not with
            // value.
            take_child(effect);
            break;
        case EffectCommand::hold:  // springs up again
            phase_begin(*effect, EffectState::holding, value * growth_rate);
            effect->wobble_phase = wobble_begin;
            // The child that is already there starts again; a hold borrows none.
            command_child(*effect, EffectCommand::start, effect->rate);
            break;
        case EffectCommand::stop:
            // Stopping runs at value itself, without the growth rate. The child is told to stop
            // but stays attached until the fade is over.
            phase_begin(*effect, EffectState::stopping, value);
            command_child(*effect, EffectCommand::stop, value);
            break;
        default:
            break;
    }
}
GUEST_FUNCTION(sub_0012D030, wobbling_ribbon_command);

static void wobbling_ribbon_update(Ptr<WobblingRibbon> effect) {
    constexpr f64 wobble_speed = 5, turn_speed = 6;
    if (effect->state == EffectState::idle) {
        return;
    }
    if (effect->state == EffectState::stopping) {
        // Only the end of the fade frees the child and makes the effect idle, so the child can die
        // down together with the ribbon.
        if (phase_fade(*effect)) {
            unlink_child(effect);
            effect->state = EffectState::idle;
        }
    } else {
        // The phase is not capped here. At a rate of 1.5 it gains 7.5 radians a second and needs
        // about 1.9 seconds from -1.57 to two turns, where look_of ends the wobble.
        effect->wobble_phase += effect->rate * *effect_frame_time * wobble_speed;
        if (phase_advance(*effect)) {
            // Progress stays at 1 while the state remains running or holding, so the ribbon stands
            // until another command comes.
            effect->progress = 1;
        }
    }
    // The ribbon turns while it stops as well, but not when idle, nor in the update that makes it
    // idle were it drawn later.
    turn_on(effect->angle, turn_speed);
}
GUEST_FUNCTION(sub_0012D1A0, wobbling_ribbon_update);

static Ptr<WobblingRibbon> wobbling_ribbon_create(Ptr<char> name) {
    const auto effect = effect_create<WobblingRibbon>(name, wobbling_ribbon_node_type);
    if (effect) {
        effect->update = wobbling_ribbon_update;
        effect->get_state = phased_effect_get_state;
        effect->command = wobbling_ribbon_command;
        effect_material_init(effect->ribbon_material, wavering_band_texture_name, BlendMode::add);
        effect_material_init(effect->skirt_material, nullptr, BlendMode::add);
        effect->has_full_size = true;
    }
    return effect;
}
GUEST_FUNCTION(sub_0012D350, wobbling_ribbon_create);

GUEST_FUNCTION(sub_0012D370, wobbling_ribbon_destroy);
void wobbling_ribbon_destroy(Ptr<WobblingRibbon> effect) {
    if (effect->child) {
        give_child_back(*effect);  // it no longer hangs on the effect
    }
    // The two materials are members of this class and not of its base, so they are released one by
    // one here.
    effect_material_release(effect->ribbon_material);
    effect_material_release(effect->skirt_material);
    effect_list_remove(effect);
}

// The game's own drawing is not known in all its formulas.

namespace {

struct Look {
    f64 size;
    f64 light;
};

Look look_of(const WobblingRibbon& effect) {
    constexpr Number two_turns{0x20C738, 12.566371}, full_size{0x2047D8, 14}, fading_begin{0x1FB5F0, 0.75};
    constexpr f64 fading_rate = 4;
    constexpr Number wobble_damping{0x20C760, 0.07957747};  // share of the wobble that is lost with each radian
    if (effect.state == EffectState::stopping) {
        // Size shrinks from the beginning of the stop, light only in its last quarter: a progress
        // of 0.875 gives a size of 1.75 and a light of 0.5.
        const f64 fading = effect.progress > fading_begin ? (effect.progress - fading_begin) * fading_rate : 0;
        return {full_size * (1 - effect.progress), 1 - fading};
    }
    const f64 phase = effect.wobble_phase, wobble_end = two_turns;
    // At a phase of -1.57 the wobble is about -1.125 and the size -1.75; at 1.57 it is 0.875 and
    // the size overshoots to 26.25. At two turns the damping has used up the whole wobble, so the
    // size settles at 14 without a jump.
    const f64 wobble = phase < wobble_end ? math_sine(phase) * (1 - wobble_damping * phase) : 0;
    return {full_size * (1 + wobble), 1};
}

/// The ribbon climbs along its way, and a second one leans out of it.
void draw_ribbon(const Look& look) {
    constexpr Number texture_step{0x1FABC8, 0.01}, inner{0x1FC8B0, 40}, outer{0x205698, 40};
    constexpr f64 lean = 5;
    const f64 middle = (inner + outer) / 2, second_outer = (outer + middle) / 2;
    const PrimitiveRun run(PrimitiveKind::triangles);
    const auto point = [&](int step, f64 radius, f64 height, f32 edge) -> BatchVertex {
        const Vec2& circle = ribbon_circle[step];
        // One share from 0 to 0.99 drives height, brightness and texture: step 50 at a size of 14
        // lies 7 up and has half the light.
        const f64 along = step * texture_step, light = along * look.light;
        // The last step is black, which adds nothing in this blend mode, so the bright upper end
        // fades out over one quad instead of breaking off.
        const u32 colour = step < circle_steps - 1 ? effect_colour(light, light, light, 1) : 0;
        return {{radius * circle.x, height + along * look.size, radius * circle.y}, colour, {along, edge}};
    };
    // Each quad needs the next step too, so the loop stops at 98 and step 99 is the last one read
    // from the table.
    for (int i = 0; i + 1 < circle_steps; ++i) {
        run.add_quad(point(i, outer, 0, 1), point(i + 1, outer, 0, 1), point(i + 1, inner, 0, 0),
                     point(i, inner, 0, 0));
        // The second strip has one edge 2.5 above the climbing way and the other 5 below it.
        run.add_quad(point(i, second_outer, lean / 2, 1), point(i + 1, second_outer, lean / 2, 1),
                     point(i + 1, middle, -lean, 0), point(i, middle, -lean, 0));
    }
}

/// A disc, with a low wall of light around it.
void draw_skirt(const Look& look) {
    constexpr Number radius{0x2047D4, 20}, brightness{0x1FB5F0, 0.75};
    // Together with band_step this decides how far round the disc reaches, so the two have to
    // change together.
    constexpr int segment_count = 20;
    // At full light the centre gets 0.375 and the rim half of that.
    const f64 light = look.light * brightness / 2;
    const u32 colour = effect_colour(light, light, light, 1),
              rim_colour = effect_colour(light / 2, light / 2, light / 2, 1);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (int i = 0; i < segment_count; ++i) {
        const f64 begin = i * band_step, end = (i + 1) * band_step;
        run.add({{0, 0, 0}, colour});
        run.add({ring_point(radius, begin), rim_colour});
        run.add({ring_point(radius, end), rim_colour});
        // The wall is as high as the ribbon's size and wobbles with it. Its upper corners name no
        // colour and take the default of BatchVertex.
        run.add_quad({ring_point(radius, begin), rim_colour}, {ring_point(radius, end), rim_colour},
                     {ring_point(radius, end, look.size)}, {ring_point(radius, begin, look.size)});
    }
}

void draw(Ptr<WobblingRibbon> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number small{0x1FB5EC, 0.4};
    constexpr f32 skirt_depth = 5;
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    const Look look = look_of(*effect);
    render_reset_draw_state();
    Mat4 place = identity;
    // The rotation is built from the effect's own angle, and only the translation of matrix is
    // used, so the ribbon stays upright however its frame is turned.
    mat4_set_euler_angles(place, 0, effect->angle, 0);
    if (!effect->has_full_size) {
        mat4_scale_rotation(place, place, small);
    }
    place.translation() = matrix.translation();
    render_set_world(place);
    {
        const CurrentMaterial material(effect->ribbon_material);
        draw_ribbon(look);
    }
    // Starting from identity again drops the turn and any reduced scale; the skirt stands still, 5
    // below the place.
    place = identity;
    place.translation() = matrix.translation() - Vec3{0, skirt_depth, 0};
    render_set_world(place);
    const CurrentMaterial material(effect->skirt_material);
    draw_skirt(look);
}
GUEST_SUBSTITUTE(sub_0012D3A0, draw);

}  // namespace

}  // namespace title
