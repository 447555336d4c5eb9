// Sparkles leave the screen at one side and come back at the other.
#include "title/menus/sparkle_field.h"

#include "title/drawing/material_block.h"
#include "title/drawing/screen_box.h"
#include "title/maths/random_numbers.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_state.h"

namespace title {

// Keeps a fixed set of translucent squares drifting over the screen. A reset scatters them and
// runs the movement 150 times; after that each update moves them by velocity times frames, and
// each draw reads the same arrays. Sparkles are not created or removed: one that has fully left is
// put back just outside an edge with its size, speed and colour unchanged. The arrays run in
// parallel, so one index means the same sparkle in each.
constexpr u32 sparkle_count = std::size(SparkleField{}.sizes);
constexpr f32 width = 640, height = 480;  // of the screen

void sparkles_reset(SparkleField& field) {
    constexpr Number size_spread{0x1FAB24, 256}, least_size{0x1FB600, 160};
    constexpr Number least_colour{0x1FB5FC, 0.3}, blue_spread{0x1FB5F4, 0.25};
    constexpr Number alpha_spread{0x1FABE4, 0.2};
    for (u32 i = 0; i < sparkle_count; ++i) {
        const f64 size = random_f32() * size_spread + least_size;
        field.sizes[i] = size;
        // Half the size is taken off both coordinates, so the centre lands on the screen rather
        // than the corner: with size 200 and a random number of 0, y starts at -100.
        field.positions[i].y = random_f32() * height - 0.5 * size;
        field.positions[i].x = random_f32() * width - 0.5 * size;
        field.velocities[i].y = 1 - 2 * random_f32();
        field.velocities[i].x = 1 - 2 * random_f32();
        Vec4& colour = field.colours[i];
        colour.w = random_f32() * alpha_spread;
        colour.z = least_colour + random_f32() * blue_spread;
        colour.x = colour.y = least_colour;
    }
}

GUEST_FUNCTION(sub_000212C0, sparkle_field_reset);
void sparkle_field_reset() {
    constexpr Number first_moves{0x1FB5F8, 150};
    sparkles_reset(*page_sparkles);
    u32 moves = 0;
    do {
        sparkles_move(*page_sparkles, 1);
    } while (first_moves > ++moves);
}

void sparkles_move(SparkleField& field, f32 frames) {
    for (u32 i = 0; i < sparkle_count; ++i) {
        const f32 size = field.sizes[i];
        Vec2& position = field.positions[i];
        // A sparkle of size 200 gets an x from -200 to 840.
        const auto enter_anywhere = [&] { position.x = random_f32() * (width + 2 * size) - size; };
        position = position + field.velocities[i] * frames;
        if (position.x < -size) {
            position.x = width;
        } else if (position.x > width) {
            position.x = -size;
        }
        if (position.y < -size) {
            position.y = height;
            enter_anywhere();
        }
        // The branch above sets y to exactly the height, which this strict test lets pass, so a
        // sparkle changes side vertically just once per call.
        if (position.y > height) {
            position.y = -size;
            enter_anywhere();
        }
    }
}

void sparkles_draw_unhooked(const SparkleField& field) {
    constexpr Vec2 first{0, 0}, last{1, 1};
    for (u32 i = 0; i < sparkle_count; ++i) {
        const Vec2 corner = field.positions[i];
        const f32 size = field.sizes[i];
        screen_box_draw(corner.x, corner.y, corner.x + size, corner.y + size, &first, &last, &field.colours[i], 1);
    }
}

GUEST_FUNCTION(sub_0001D500, sparkle_field_update);
void sparkle_field_update() {
    sparkles_move(*page_sparkles, static_cast<f32>(frontend_frame_steps()));
}

GUEST_FUNCTION(sub_0001D420, sparkle_field_draw);
void sparkle_field_draw() {
    material_block_apply(sparkle_picture->material);
    sparkles_draw(*page_sparkles);
}

}  // namespace title
