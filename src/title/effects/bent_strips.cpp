// A strip has three parts: the middle one is flat, and the others lead up from it.
#include "title/effects/bent_strips.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_transform.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/sprites/circling_pieces.h"
#include "title/maths/matrix_builders.h"

namespace title {

void tumble(f32& angle, Vec3& turns, f32 turn_speed) {
    for (f32* turn : {&angle, &turns.x, &turns.y, &turns.z}) {
        turn_on(*turn, turn_speed);
    }
}

void bent_strip_draw(const Vec3& place, const Vec3& turns, const Vec3& size, u32 colour) {
    constexpr Number floor_end{0x204E60, 0.16666667};
    // Where the floor of the strip begins, in its length from -0.5 to 0.5.
    constexpr Number strip_floor_begin{0x20C334, -0.16666667};
    // Texture coordinate where the floor of the strip begins.
    constexpr Number strip_floor_begin_texture{0x20C330, 0.33333334};
    // Texture coordinate where the floor of the strip ends.
    constexpr Number strip_floor_end_texture{0x20C32C, 0.6666667};
    Mat4 world = identity;
    mat4_set_euler_angles(world, turns.x, turns.y, turns.z);
    world.translation() = place;
    render_set_world(world);

    struct Fold {
        f64 z;
        f64 height;
        f64 texture;
    };
    const Fold folds[] = {{-0.5, size.y, 0},
                          {strip_floor_begin, 0, strip_floor_begin_texture},
                          {floor_end, 0, strip_floor_end_texture},
                          {0.5, size.y, 1}};
    const auto corner = [&](const Fold& fold, int side) -> BatchVertex {
        return {{(side - 0.5) * size.x, fold.height, fold.z * size.z}, colour, {side, fold.texture}};
    };
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (int i = 0; i < 3; ++i) {
        run.add_quad(corner(folds[i], 0), corner(folds[i + 1], 0), corner(folds[i + 1], 1), corner(folds[i], 1));
    }
}

}  // namespace title
