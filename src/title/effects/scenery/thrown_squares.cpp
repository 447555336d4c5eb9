// The squares fly up from the points of the level that also swing things.
#include "title/effects/scenery/thrown_squares.h"

#include <algorithm>
#include <cmath>

#include "title/cutscenes/swinging_points.h"
#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/texture_record.h"
#include "title/effects/effect_class.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/focus_marker.h"
#include "title/maths/angles.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_traversal.h"
#include "title/system/heap.h"

namespace title {

// Ties up to 60 squares to swinging points of the level and lets each fly up, fall and start
// again. Setting up picks the frames and gives each tied square a speed and a random delay;
// thrown_squares_draw then counts down the delays, and draws and moves the squares whose delay is
// over. The array pointer also tells whether the module is set up: while it is null there is
// nothing to draw or release, and while it is not, another set-up is ignored, its variant
// included.
static constexpr u32 square_count = 60;

constexpr Ptr<Ptr<ThrownSquare>> thrown_squares{0x352678};  // 60; null while the module is not set up

static std::span<ThrownSquare> all_squares() {
    return items(*thrown_squares, square_count);
}

constexpr Number square_side_spread{0x20C13C, 12};  // range of the sideways speeds, half of it to each side

// Reads the frame's place anew for each throw, so later throws follow a frame that has moved. A
// random number of 0.5 gives 0 sideways and 0.5 * 30 + 20 = 35 upwards.
static void throw_square(ThrownSquare& square) {
    constexpr Number speed_spread{0x1FBC88, 30};
    constexpr Number square_throw_speed{0x20C144, 20};  // least speed upwards
    const auto sideways = [] { return static_cast<f32>(random_f32() * square_side_spread - 6); };
    square.velocity.x = sideways();
    square.velocity.y = static_cast<f32>(random_f32() * speed_spread + square_throw_speed);
    square.velocity.z = sideways();
    Mat4 place;
    scene_frame_interpolated_matrix(square.frame, place);
    square.position = square.frame->centre.xyz() + place.translation();
}

constexpr Ptr<b8> throw_frames_are_variant{0x35266C};  // chooses the numbers of the frames

/// Of the last frame to which a square was tied; goes on in the next level.
constexpr Ptr<s32> throw_frame_number{0x21AF6C};

/// The number of the next point in the names of the level.
static u32 next_number() {
    constexpr s32 last_of_first_group = 32;
    // Written back so that the next call goes one further; the 60 calls of a set-up thus go once
    // round the whole range, wherever they begin.
    const s32 number = *throw_frame_number = (*throw_frame_number + 1) % static_cast<s32>(square_count);
    // Spreads 0 to 59 over two runs with a gap: 0 to 32 and 44 to 70, or for the variant 11 to 43
    // and 53 to 79. So 33 becomes 33 + 11 = 44, or 33 + 9 + 11 = 53.
    const s32 gap = number <= last_of_first_group ? 0 : *throw_frames_are_variant ? 9 : 11;
    return static_cast<u32>(number + gap + (*throw_frames_are_variant ? 11 : 0));
}

static void tie_to_frame(ThrownSquare& square) {
    const Ptr<SceneFrame> frame = swinging_point_find(next_number(), true);
    // A point that is missing or already has a square gives this one no frame; thrown_squares_draw
    // passes over squares without one.
    if (!frame || std::ranges::count(all_squares(), frame, &ThrownSquare::frame)) {
        return;
    }
    square.frame = frame;
    throw_square(square);
    square.delay = static_cast<s32>(random_u32() % 64);
    // Must follow throw_square, which sets the speed. Later throws do not change it, so the limit
    // in move stays that of the first throw.
    square.launch_speed = square.velocity.y;
}

constexpr Ptr<Ptr<ResourceRecord>> thrown_squares_texture{0x352670};

GUEST_FUNCTION(sub_000FC780, thrown_squares_set_up);
void thrown_squares_set_up(bool variant) {
    if (*thrown_squares) {
        return;
    }
    *throw_frames_are_variant = variant;
    {
        const FileFolder folder(Text{0x1FA8E0, "hud\\"});
        *thrown_squares_texture = resource_acquire(Text{0x20C15C, "square.tga"});
    }
    *thrown_squares = heap_new<ThrownSquare>(square_count);
    // Needs the variant stored above, since next_number reads it for each square.
    std::ranges::for_each(all_squares(), tie_to_frame);
}

GUEST_FUNCTION(sub_000FC9E0, thrown_squares_release);
void thrown_squares_release() {
    if (*thrown_squares) {
        resource_release(*thrown_squares_texture);
        heap_free(*thrown_squares);
        *thrown_squares = nullptr;
    }
}

static void draw_square(const ThrownSquare& square, const PrimitiveRun& run) {
    constexpr u32 colour = 0x81000100;
    constexpr Number high_corner{0x1FB5AC, 64};
    Mat4 turn = identity;
    mat4_rotate_z(turn, static_cast<f32>(square.turn * radians_per_degree));
    const f32 low = focus_marker_low_corner, high = high_corner;
    const auto corner = [&](f32 x, f32 y, Vec2 texture) {
        // The corner is turned about the square's own origin and only then shifted into the world,
        // which is why the world matrix is the identity while the squares are drawn.
        return BatchVertex{square.position + rotate({x, y, 0}, turn), colour, texture};
    };
    run.add_quad(corner(low, low, {0, 0}), corner(high, low, {1, 0}), corner(high, high, {1, 1}),
                 corner(low, high, {0, 1}));
}

static void move(ThrownSquare& square) {
    constexpr Number square_fall{0x20C14C, 1};  // speed that is lost with each frame drawn
    const f32 steps = static_cast<f32>(effect_frame_steps());
    // The sideways speed is also the spin: at 3 the square turns by 3 degrees a step, at -3 the
    // other way.
    square.turn += square.velocity.x * steps;
    square.position += square.velocity * steps;
    square.velocity.y -= square_fall * steps;
    // After a first throw at 30 the square starts again once it falls faster than 60, which takes
    // 91 steps at a loss of 1 each.
    if (square.velocity.y < -2 * square.launch_speed) {
        throw_square(square);
    }
}

GUEST_FUNCTION(sub_000FCA20, thrown_squares_draw);
void thrown_squares_draw() {
    if (all_squares().empty()) {
        return;
    }
    const ResourceUse<TextureRecord> texture(*thrown_squares_texture);
    render_set_view(*scene_camera, *scene_camera_world);
    render_use_whole_viewport();
    render_set_world(identity);
    material_block_apply({.colours = MaterialBlock::texture_alone,
                          .alphas = MaterialBlock::texture_alone,
                          .textures = {texture},
                          .clamping = {MaterialBlock::clamped},
                          .source_blend = MaterialBlock::by_alpha,
                          .destination_blend = MaterialBlock::by_rest_of_alpha,
                          .culling = MaterialBlock::cull_nothing});
    const s32 waited = static_cast<s32>(effect_whole_frame_steps());
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (ThrownSquare& square : all_squares()) {
        if (square.frame && square.delay > 0) {
            // A waiting square is neither drawn nor moved. With a delay of 5 and 2 steps a call it
            // goes to 3, 1 and 0, and is drawn from the fourth call on.
            square.delay = std::max(square.delay - waited, 0);
        } else if (square.frame) {
            draw_square(square, run);
            move(square);
        }
    }
}

}  // namespace title
