// What distorts the picture draws only its shape, as alpha. Then a copy of the picture is drawn in waves, which shows
// as far as that alpha reaches.
#include "title/effects/screen/screen_distortion.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "guest/substitute.h"
#include "hle/d3d8/graphics_records.h"
#include "hle/d3d8_calls.h"
#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/sprite_batch.h"
#include "title/drawing/texture_record.h"
#include "title/effects/effect_material.h"
#include "title/effects/screen/screen_grab.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_traversal.h"
#include "title/system/released.h"

namespace title {

namespace {

// Collects sprite batches and scene frames, and then draws a wavering copy of the screen where
// they stand. The draw step grabs the screen, clears its alpha, draws everything queued into alpha
// alone, and blends the grab over the colours by that alpha. It ends by emptying both queues, so
// whatever should waver must be queued anew for each draw. Init has to run first, as it takes the
// screen grab and fills the materials, and update moves two phases through one shared table of
// wave offsets.
constexpr s32 wave_steps = 32;
constexpr f32 screen_width = 640, screen_height = 480;

std::span<GrabQueueEntry> queued_batches() {
    return distorting_batches.first(*distorting_batch_count);
}

constexpr Array<Ptr<SceneFrame>, 32> distorting_frames{held<0x349080>};  // queued for this frame

std::span<Ptr<SceneFrame>> queued_frames() {
    return distorting_frames.first(*distorting_frame_count);
}

void empty_queues() {
    *distorting_frame_count = 0;
    *distorting_batch_count = 0;
}

enum ColourMask : u32 { alpha_alone = 0x1000000, colours_alone = 0x10101, everything = 0x1010101 };

/// Says what of each pixel is written from now on.
void write_only(ColourMask mask) {
    constexpr u32 method = 0x40358;
    hle::d3d_set_simple_render_state(method, mask);
    // The mask is set directly above, so the table of render states is given the same value to
    // stay in step with it.
    hle::d3d_render_states[hle::render_colour_mask] = mask;
}

constexpr Ptr<EffectMaterial> distortion_clear_material{0x349C58};  // clears the alpha of the screen

/// Nothing distorts yet.
void clear_alpha() {
    constexpr Vec4 clear{0, 0, 0, 0};
    const CurrentMaterial material(*distortion_clear_material);
    // Needs alpha_alone to be set: otherwise this box would turn the colours of the whole screen
    // black as well.
    screen_box_fill(0, 0, screen_width, screen_height, clear);
}

constexpr Ptr<EffectMaterial> distortion_material{0x349BF0};  // for the shapes of everything queued

void draw_shapes() {
    const CurrentMaterial material(*distortion_material);
    for (const GrabQueueEntry& entry : queued_batches()) {
        render_set_world(entry.matrix);
        sprite_batch_draw(entry.list, entry.elements, entry.flags, entry.stride);
    }
    for (const Ptr<SceneFrame> frame : queued_frames()) {
        const auto draw = node_types[frame->type].draw.as<NodeDraw>();
        if (draw && !frame->is(SceneFrame::hidden)) {
            Mat4 place;
            scene_frame_interpolated_matrix(frame, place);
            draw(frame, place, false);
            // Draws now, while only alpha is written, what the node's draw function may have left
            // in the draw list.
            draw_list_flush();
        }
    }
}

/// The image leaves the wave flat, and nothing in the game is known to change that.
void fill_wave() {
    constexpr f32 height = 0.006f;  // a part of the picture's size
    // Fills the table only when all 32 entries are 0, so values already there are kept. Entry 8
    // becomes 0.006 x sin(pi / 2) = 0.006 and entry 24 becomes -0.006; on a width of 640 that is a
    // shift of 3.84 pixels.
    if (std::ranges::count(wave_offsets, 0.0f) == wave_steps) {
        for (s32 i = 0; i < wave_offsets.size(); ++i) {
            wave_offsets[i] = height * std::sin(2 * std::numbers::pi_v<f32> * static_cast<f32>(i) / wave_steps);
        }
    }
}

}  // namespace

constexpr Ptr<u32> unused_distortion_word{0x349100};    // only cleared
constexpr Ptr<MaterialBlock> wave_material{0x349108};   // draws the first screen grab
constexpr Ptr<u32> unused_distortion_word_2{0x349C50};  // only cleared

GUEST_FUNCTION(sub_000E8E30, screen_distortion_init);
void screen_distortion_init() {
    constexpr u32 target_alpha = 8, inverse_target_alpha = 9;
    *unused_distortion_word = 0;
    screen_grab_acquire_first();
    effect_material_init(*distortion_clear_material, nullptr, BlendMode::opaque, MaterialFlag::tinted);
    // The source counts in full and the target not at all, so the 0 replaces the old alpha instead
    // of blending with it.
    distortion_clear_material->block.source_blend = MaterialBlock::in_full;
    distortion_clear_material->block.destination_blend = MaterialBlock::not_at_all;
    effect_material_init(*distortion_material, Text{0x20A988, "ripple.tga"}, BlendMode::add_by_alpha);
    // The grab must have been acquired above, or there is no picture yet. The blend factors below
    // mix by the alpha on the screen: where it is 0.25, a quarter comes from the waves and three
    // quarters stay as they were.
    const Ptr<TextureRecord> picture = screen_grab_get_first_texture();
    *wave_material = {.colours = picture ? MaterialBlock::texture_by_colour : MaterialBlock::colour_alone,
                      .alphas = picture ? MaterialBlock::texture_by_colour : MaterialBlock::colour_alone,
                      .textures = {picture},
                      .clamping = {MaterialBlock::clamped},
                      .source_blend = target_alpha,
                      .destination_blend = inverse_target_alpha,
                      .depth_comparison = MaterialBlock::always_visible,
                      .culling = MaterialBlock::cull_nothing};
    *wave_phase = 0;
    *second_wave_phase = wave_steps / 2;
    *unused_distortion_word_2 = 0;
    fill_wave();
    empty_queues();
}

GUEST_FUNCTION(sub_000E8F10, screen_distortion_shutdown);
void screen_distortion_shutdown() {
    *unused_distortion_word_2 = 0;
    empty_queues();
    effect_material_release(*distortion_material);
    effect_material_release(*distortion_clear_material);
    screen_grab_release_first();
}

GUEST_FUNCTION(sub_000E8F40, screen_distortion_queue_batch);
void screen_distortion_queue_batch(const Mat4& matrix, Ptr<BufferRecord> list, Ptr<void> elements, u32 flags,
                                   u32 stride) {
    // A full queue drops the batch without telling the caller. The matrix is copied, but the list
    // and the elements are kept as pointers and must last until the draw.
    if (*distorting_batch_count < u32{distorting_batches.size()}) {
        distorting_batches[(*distorting_batch_count)++] = {matrix, list, elements, flags, stride};
    }
}

GUEST_FUNCTION(sub_000E8FA0, screen_distortion_queue_frame);
void screen_distortion_queue_frame(Ptr<SceneFrame> frame) {
    if (*distorting_frame_count < u32{distorting_frames.size()}) {
        distorting_frames[(*distorting_frame_count)++] = frame;
    }
}

GUEST_FUNCTION(sub_000E8FC0, screen_distortion_update);
void screen_distortion_update() {
    // Each runs from 0 to 31 and then starts again at 0. Both move by one step, so they stay the
    // 16 steps apart that init gave them.
    for (const Ptr<s32> phase : {wave_phase, second_wave_phase}) {
        *phase = *phase + 1 == wave_steps ? 0 : *phase + 1;
    }
}

GUEST_FUNCTION(sub_000E8FF0, screen_distortion_draw);
void screen_distortion_draw() {
    constexpr f32 enlargement = 1.045f;
    if (queued_batches().empty() && queued_frames().empty()) {
        return;
    }
    render_reset_draw_state();
    screen_grab_capture_first();
    write_only(alpha_alone);
    clear_alpha();
    render_set_view(*scene_camera, *scene_camera_world);
    render_set_viewport(-1, 1, -enlargement, enlargement);
    render_set_world(identity);
    draw_shapes();
    // From here the alpha must stay as the shapes left it, because each pixel of the waves is
    // blended by it.
    write_only(colours_alone);
    render_reset_draw_state();
    material_block_apply(*wave_material);
    screen_distortion_draw_waves(0, 0, screen_width, screen_height);
    // Without this, later drawing would leave the alpha unwritten.
    write_only(everything);
    render_use_whole_viewport();
    empty_queues();
}

// ---- For images without the game's own code, which alone knows how its waves run ----

/// Bands lie one below the other. The picture moves to the side at their borders by one wave, and up and down by the
/// other.
static void draw_waves(f32 x1, f32 y1, f32 x2, f32 y2) {
    // Over 480 rows a band is 4 rows high, and the 32 offsets repeat every 128 rows.
    constexpr s32 band_count = 120;
    const PrimitiveRun run(PrimitiveKind::screen_triangles);
    const auto corner = [&](s32 band, bool right) {
        const f32 down = static_cast<f32>(band) / band_count, across = right ? 1.0f : 0.0f;
        // Bands that touch compute the same corner, so no gap opens between them. With phases 0
        // and 16, border 8 takes entry 8 for the sideways shift and entry 24 for the other, which
        // are 0.006 and -0.006 in the small sine.
        return BatchVertex{.position = {right ? x2 : x1, y1 + (y2 - y1) * down, 1},
                           .colour = 0xFFFFFFFF,
                           .texture = {across + wave_offsets[(*wave_phase + band) % wave_steps],
                                       down + wave_offsets[(*second_wave_phase + band) % wave_steps]}};
    };
    for (s32 band = 0; band < band_count; ++band) {
        run.add_quad(corner(band, false), corner(band, true), corner(band + 1, true), corner(band + 1, false));
    }
}
GUEST_SUBSTITUTE(sub_000E8A90, draw_waves);

}  // namespace title
