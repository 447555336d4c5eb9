// The last thing that the title shows when its disc cannot be read.
#include "title/drawing/disc_error_screen.h"

#include "hle/d3d8/state_values.h"
#include "hle/d3d8_calls.h"
#include "hle/system_calls.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_state.h"
#include "title/drawing/texture_record.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

// Takes over the renderer for good and shows one message frame after frame. The run routine ends a
// frame that its own thread has open, takes the render lock, and gets the language and the texture
// once before it loops. In each round the installed overlay may draw instead; when there is none
// or it returns false, draw_message sets the states and draws the language's strip of the picture
// as two triangles.
constexpr u32 language_count = 9;
constexpr u32 picture_side = 512;

/// The picture alone, over all that there is.
void set_states(Ptr<TextureRecord> picture) {
    constexpr u8 yuv_textures = 160;
    render_set_stage_texture(Ptr<hle::TextureHeader>::of(picture->colours), 0);
    for (u8 stage = 1; stage < 4; ++stage) {
        render_set_stage_texture(nullptr, stage);
    }
    render_set_stage_state(hle::stage_address_u, 0, hle::address_clamps);
    // Stage 0 hands on the texture's colour and alpha unchanged and stage 1 ends the chain, so
    // neither vertex colours nor later stages alter the picture.
    render_set_stage_state(hle::stage_colour_argument1, 0, hle::argument_texture);
    render_set_stage_state(hle::stage_colour_operation, 0, hle::operation_takes_first);
    render_set_stage_state(hle::stage_alpha_argument1, 0, hle::argument_texture);
    render_set_stage_state(hle::stage_alpha_operation, 0, hle::operation_takes_first);
    render_set_stage_state(hle::stage_colour_operation, 1, hle::operation_ends_stages);
    render_set_stage_state(hle::stage_alpha_operation, 1, hle::operation_ends_stages);
    // render_state_set takes the value first and the state second, while render_set_stage_state
    // begins with the state.
    render_state_set(0, yuv_textures);
    render_state_set(hle::blend_in_full, hle::render_blend_source);
    render_state_set(hle::blend_nothing, hle::render_blend_target);
    render_state_set(0, hle::render_depth_write);
    render_state_set(hle::depth_passes_always, hle::render_depth_function);
    render_state_set(0, hle::render_blend);
    render_state_set(0, hle::render_alpha_test);
    render_state_set(0, hle::render_culling);
}

/// By language: nine first rows in the message picture, then nine heights.
constexpr Array<const f32, 18> disc_error_strips{0x21C63C};

void draw_message(Ptr<TextureRecord> picture, u32 language) {
    constexpr Number texel_size{0x20F1D8, 0.001953125};
    constexpr Number disc_error_top{0x20F1D4, 207};  // row of the screen at which the message begins
    const f64 texel = texel_size;
    // Language 2 reads its first row from entry 2 and its height from entry 11. Rows become
    // texture coordinates through the texel size: row 128 gives 0.25.
    const f32 first_row = disc_error_strips[language], height = disc_error_strips[language_count + language];
    const Vec2 top_left{0, first_row * texel}, bottom_right{1, (f64{first_row} + height) * texel};
    set_states(picture);
    // The picture's full width is stretched over 640, while the height stays as it is: a strip of
    // 60 rows runs from 207 to 267.
    disc_error_draw_rectangle(0, disc_error_top, 640, height + disc_error_top, top_left, bottom_right);
}

}  // namespace

/// True: the disc error screen draws nothing itself; may be null.
constexpr Ptr<Callback<bool()>> screen_overlay{0x35A99C};

GUEST_FUNCTION(sub_0015C530, disc_error_screen_run);
void disc_error_screen_run() {
    // A frame that this thread has begun must end before the loop begins its own; one that belongs
    // to another thread is left alone.
    if (*is_in_frame && *frame_thread == hle::sdk_thread_get_id()) {
        render_frame_end();
    }
    title_lock_enter(render_lock);  // for good
    const u32 language = disc_error_get_language();
    const Ptr<TextureRecord> picture = disc_error_create_picture();
    constexpr Vec4 black{};
    for (;;) {
        render_frame_begin(&black, nullptr);
        render_reset_draw_state();
        if (!hle::d3d_wait_is_over()) {
            hle::d3d_vblank_wait();
        }
        if (!*screen_overlay || !(*screen_overlay)()) {
            draw_message(picture, language);
        }
        render_frame_end();
    }
}

GUEST_FUNCTION(sub_0001C040, screen_overlay_install);
void screen_overlay_install() {
    *screen_overlay = screen_overlay_draw;
}

GUEST_FUNCTION(sub_0015B7E0, disc_error_get_language);
u32 disc_error_get_language() {
    // A language that is set goes out as it is, so it must already count from 0 and stay below
    // language_count, because it indexes the strips.
    if (*disc_error_language_is_set) {
        return *disc_error_language;
    }
    const u32 language = hle::sdk_get_language();  // from 1 on
    // The strips count from 0: 1 gives 0 and 9 gives 8, while 0 or 10 falls back to the first
    // strip.
    return language >= 1 && language <= language_count ? language - 1 : 0;
}

constexpr Ptr<TextureRecord> disc_error_texture{0x35A508};
constexpr Array<const u8, 262144> disc_error_picture{0x21CDE8};  // 512 x 512 texels, strips in nine languages

GUEST_FUNCTION(sub_0015BA70, disc_error_create_picture);
Ptr<TextureRecord> disc_error_create_picture() {
    *disc_error_texture = {};
    // The picture is stored row by row with one byte for a texel, and is rearranged into
    // disc_error_pixels, the memory that the texture header then refers to. There is a single
    // record and a single buffer, so another call fills the same ones again.
    hle::d3d_texels_swizzle(disc_error_picture, *disc_error_pixels, picture_side, picture_side, nv2a::format_al8);
    texture_record_set_header(picture_side, picture_side, 1, nv2a::format_al8, disc_error_texture, *disc_error_pixels);
    return disc_error_texture;
}

GUEST_FUNCTION(sub_0015B860, disc_error_draw_rectangle);
void disc_error_draw_rectangle(f32 x0, f32 y0, f32 x1, f32 y1, const Vec2& uv0, const Vec2& uv1) {
    // Under set_states neither the white nor the depth of 0.5 shows, as the texture alone gives
    // the colour and every depth passes.
    const auto corner = [](f32 x, f32 y, f32 u, f32 v) { return BatchVertex{{x, y, 0.5f}, 0xFFFFFFFF, {u, v}}; };
    const BatchVertex top_left = corner(x0, y0, uv0.x, uv0.y), bottom_right = corner(x1, y1, uv1.x, uv1.y);
    // The two triangles share the diagonal from top left to bottom right, so these two corners are
    // added twice.
    const PrimitiveRun run(PrimitiveKind::screen_triangles);
    run.add(top_left);
    run.add(corner(x1, y0, uv1.x, uv0.y));
    run.add(bottom_right);
    run.add(bottom_right);
    run.add(corner(x0, y1, uv0.x, uv1.y));
    run.add(top_left);
}

}  // namespace title
