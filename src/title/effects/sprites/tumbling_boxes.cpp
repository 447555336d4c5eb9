// Ten boxes and their mirror images, which fly apart from where the effect was started.
#include "title/effects/sprites/tumbling_boxes.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/maths/angles.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/scene/scene_draw_list.h"

namespace title {

// Throws ten boxes outward and upward from an anchor and draws each one twice, on opposite sides,
// while they tumble, fall and fade. Creation and each start command fill the boxes with fresh
// random values. The motion is part of drawing and not of the update, so a box moves on only in a
// call that really draws it.
static constexpr Number least_distance_speed{0x1FABD0, 50};
static constexpr Number least_rise_speed{0x1FAC6C, 10};
static constexpr Number fall{0x1FBF9C, 20};  // of the rise speed, in a second
static constexpr Number least_size{0x1FB5F0, 0.75};
static constexpr Number depth_share{0x1FAE78, 15};  // of the size

static void scatter_boxes(TumblingBoxes& effect) {
    for (TumblingBox& box : items(effect.boxes, effect.count)) {
        box.angle = random_f32() * effect_full_turn;
        box.distance = random_f32() * 5;
        // From 50 to 100 in a second; the rise speed below starts between 10 and 14, and the size
        // between 0.75 and 1.5.
        box.distance_speed = (random_f32() + 1) * least_distance_speed;
        box.spin.x = random_f32() * effect_full_turn;
        box.spin.y = random_f32() * effect_full_turn;
        box.spin.z = random_f32() * effect_full_turn;
        box.height = random_f32() * 5;
        box.rise_speed = random_f32() * 4 + least_rise_speed;
        box.size = (random_f32() + 1) * least_size;
    }
}

static void tumbling_boxes_command(Ptr<TumblingBoxes> effect, EffectCommand command, f32 value) {
    // Other commands are ignored, so a burst that has begun is not cut short from here.
    if (command == EffectCommand::start) {
        phase_begin(*effect, EffectState::running, value);
        effect->wants_anchor = true;
        // Drawing has changed the distances, heights and rise speeds, so each start has to set
        // them anew.
        scatter_boxes(*effect);
    }
}
GUEST_FUNCTION(sub_001060C0, tumbling_boxes_command);

static Ptr<TumblingBoxes> tumbling_boxes_create(Ptr<char> name) {
    const auto effect = effect_create<TumblingBoxes>(name, tumbling_boxes_node_type);
    if (effect) {
        effect->update = phased_effect_update_run;
        effect->get_state = phased_effect_get_state;
        effect->command = tumbling_boxes_command;
        effect->wants_anchor = true;
        effect_material_init(effect->material, nullptr, BlendMode::blend);
        effect->count = effect_records_create(effect->boxes, 10);
        scatter_boxes(*effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_00106190, tumbling_boxes_create);

static void move_box(TumblingBox& box) {
    const f64 seconds = *effect_frame_time;
    box.distance += box.distance_speed * seconds;
    for (f32* angle : {&box.spin.x, &box.spin.y, &box.spin.z}) {
        *angle += seconds;
        // Each angle grows by one radian in a second, so one subtraction is enough for a frame
        // shorter than a full turn of about 6.28 seconds.
        if (*angle > effect_full_turn) {
            *angle -= effect_full_turn;
        }
    }
    // The speed loses 20 in a second, but the height grows by the speed once for each frame step.
    // A box that starts at 10 therefore stops rising after half a second and then falls.
    box.rise_speed -= seconds * fall;
    box.height += box.rise_speed * effect_frame_steps();
}

static void draw_box(f32 size, u32 colour) {
    // Half extents: a box of size 1 reaches 1 sideways, 2 up and 15 in depth, so it is a long
    // plank.
    const Vec3 half{size, size * 2, static_cast<f32>(size * depth_share)};
    const auto corner = [&](int x, int y, int z) -> BatchVertex {
        return {{x ? half.x : -half.x, y ? half.y : -half.y, z ? half.z : -half.z}, colour};
    };
    const PrimitiveRun run(PrimitiveKind::triangles);
    // Each pass adds one face across each of the three axes. Both faces of a pair list their
    // corners in the same order, so seen from outside they wind opposite ways.
    for (const int side : {0, 1}) {
        run.add_quad(corner(0, side, 0), corner(0, side, 1), corner(1, side, 1), corner(1, side, 0));
        run.add_quad(corner(side, 0, 0), corner(side, 1, 0), corner(side, 1, 1), corner(side, 0, 1));
        run.add_quad(corner(0, 0, side), corner(0, 1, side), corner(1, 1, side), corner(1, 0, side));
    }
}

static void draw_boxes(TumblingBoxes& effect) {
    // The last argument falls from 2 at the start through 1 at progress 0.5 to 0 at progress 1.
    const u32 colour = effect_colour(24 / 255.0, 18 / 255.0, 4.5 / 255, 2 - 2 * effect.progress);
    render_reset_draw_state();
    const CurrentMaterial material(effect.material);
    for (TumblingBox& box : items(effect.boxes, effect.count)) {
        move_box(box);
        Mat4 world = identity;
        mat4_set_euler_angles(world, box.spin.x, box.spin.y, box.spin.z);
        const Vec3 outward{math_sine(box.angle), 0, math_cosine(box.angle)};
        // Both images share the spin and height. With an angle of 0 and a distance of 20 they lie
        // at 20 and -20 along z from the anchor; only the translation is replaced between them.
        for (const f32 distance : {box.distance, -box.distance}) {
            world.translation() = effect.anchor + outward * distance + Vec3{0, box.height, 0};
            render_set_world(world);
            draw_box(box.size, colour);
        }
    }
}

GUEST_FUNCTION(sub_001061E0, tumbling_boxes_draw);
void tumbling_boxes_draw(Ptr<TumblingBoxes> effect, const Mat4& matrix, bool draw_now) {
    if (!draw_now) {
        draw_list_add(effect, matrix);
    } else if (effect->state != EffectState::idle) {
        // The anchor has to be taken first, because draw_boxes places the boxes from it and not
        // from the matrix.
        anchor_take(*effect, matrix);
        draw_boxes(*effect);
    }
}

}  // namespace title
