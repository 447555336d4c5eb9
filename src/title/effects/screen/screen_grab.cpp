// The game draws right into the picture that is shown, so an effect that needs it must copy it first.
#include "title/effects/screen/screen_grab.h"

#include "hle/d3d8/state_values.h"
#include "hle/d3d8_calls.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_state.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/texture_creation.h"
#include "title/drawing/texture_record.h"
#include "title/effects/screen/texture_drawing.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Copies the picture from the back buffer and gives effects a small texture of it. A capture has
// two steps: a copy of the same size into a linear texture, and a draw of that copy into a texture
// of 256 x 256. There are two such grabs, each with its own count of users: the first acquire
// creates the grab and the last release frees it. Acquire before asking for the texture or
// capturing; without a grab, the one returns null and the other does nothing.
constexpr u32 texture_side = 256;

/// Where the picture begins on the back buffer. It leaves some rows free above and below, and moves with the player's
/// offset.
hle::GraphicsPoint picture_begin(s16 x, s16 y, const hle::SurfaceDescription& screen) {
    // With no offset on a screen of 640 x 480 this gives x = 0 and y = (1 - 0.95) x 0.5 x 480 =
    // 12. An x of 10 moves the beginning by 10 x 0.005 x 0.5 x 640 = 16 pixels.
    constexpr Number step{0x20A984, 0.005};
    constexpr Number visible_height{0x1FB4F0, 0.95};  // part of the screen's height that has the picture
    return {static_cast<s32>(x * step * 0.5 * screen.width),
            static_cast<s32>((y * step - visible_height + 1) * 0.5 * screen.height)};
}

// Turns the two 32-bit formats into their linear forms, and takes any other for 16-bit colour.
// screen_grab_create relies on this when it picks the bits of the small texture.
u32 linear_format(u32 format) {
    return format == nv2a::format_a8r8g8b8   ? nv2a::format_lin_a8r8g8b8
           : format == nv2a::format_x8r8g8b8 ? nv2a::format_lin_x8r8g8b8
                                             : nv2a::format_lin_r5g6b5;
}

/// Copies the picture as it is.
void copy_picture(const HeldSurface& picture) {
    constexpr u32 own_colours = 11, replace = 3;
    const HeldSurface screen(hle::d3d_get_back_buffer(0));
    s16 x, y;
    render_get_picture_offset(x, y);
    const hle::GraphicsPoint begin = picture_begin(x, y, screen.description());
    const hle::SurfaceDescription size = picture.description();
    GuestLocal<hle::CopyState> state;
    *state = {own_colours, replace, {}};
    hle::d3d_set_copy_rects_state(state.ptr(), nullptr);
    // The rectangle has the size of the copy, since nothing is scaled in this step: with no offset
    // it runs from (0, 12) to (640, 468) on a screen of 640 x 480.
    GuestLocal<hle::GraphicsRectangle> rectangle;
    *rectangle = {begin.x, begin.y, begin.x + static_cast<s32>(size.width), begin.y + static_cast<s32>(size.height)};
    GuestLocal<hle::GraphicsPoint> target;
    *target = {};
    hle::d3d_copy_rects(screen, rectangle.ptr(), 1, picture, target.ptr());
}

void use_texture_alone(Ptr<hle::TextureHeader> texture) {
    constexpr u32 cull_nothing = 0;
    render_state_cache_bind_texture(texture, 0, 0);
    render_set_stage_state(hle::stage_transform_flags, 0, 0);
    render_set_stage_state(hle::stage_coordinates, 0, 0);
    render_set_stage_state(hle::stage_address_u, 0, hle::address_clamps);
    render_set_stage_state(hle::stage_address_v, 0, hle::address_clamps);
    render_set_stage_state(hle::stage_colour_operation, 0, hle::operation_takes_first);
    render_set_stage_state(hle::stage_colour_argument1, 0, hle::argument_texture);
    render_set_stage_state(hle::stage_alpha_operation, 0, hle::operation_takes_first);
    render_set_stage_state(hle::stage_alpha_argument1, 0, hle::argument_texture);
    // Ends the chain after the first stage, so that a second stage set up by an earlier draw adds
    // nothing.
    render_set_stage_state(hle::stage_colour_operation, 1, hle::operation_ends_stages);
    render_set_stage_state(hle::stage_alpha_operation, 1, hle::operation_ends_stages);
    // The picture replaces what the texture held, whatever its own alpha is.
    render_state_cache_set(hle::blend_in_full, hle::render_blend_source);
    render_state_cache_set(hle::blend_nothing, hle::render_blend_target);
    render_state_cache_set(hle::depth_passes_always, hle::render_depth_function);
    render_state_cache_set(false, hle::render_alpha_test);
    render_state_cache_set(cull_nothing, hle::render_culling);
}

/// Draws the picture into the small texture.
void shrink_picture(Ptr<ScreenGrab> grab, const hle::SurfaceDescription& size) {
    const TextureDrawing target(Ptr<hle::TextureHeader>::of(grab->texture->colours));
    use_texture_alone(grab->picture);
    // For a copy of 640 x 456 the far corner is (639, 455). Both sides shrink to 256, so the small
    // texture does not keep the picture's proportions.
    target.cover(static_cast<f32>(size.width) - 1, static_cast<f32>(size.height) - 1);  // this one counts in texels
}

void acquire(Ptr<Ptr<ScreenGrab>> grab, Ptr<s32> users) {
    // The count rises even when the creation failed, so each acquire needs its release; no new
    // attempt is made until the count is back at 0.
    if (*users == 0) {
        *grab = screen_grab_create();
    }
    ++*users;
}

void release(Ptr<Ptr<ScreenGrab>> grab, Ptr<s32> users) {
    // A count of 0 is left as it is. From 2 it drops to 1 and nothing is freed; from 1 it drops to
    // 0 and the grab goes, if there is one.
    if (*users <= 0 || --*users > 0 || !*grab) {
        return;
    }
    if ((*grab)->picture) {
        hle::d3d_resource_release((*grab)->picture);
    }
    if ((*grab)->texture) {
        texture_record_release((*grab)->texture);
    }
    heap_free(*grab);
    *grab = nullptr;
}

}  // namespace

GUEST_FUNCTION(sub_000E8270, screen_grab_create);
Ptr<ScreenGrab> screen_grab_create() {
    const HeldSurface screen(hle::d3d_get_back_buffer(0));
    const auto grab = screen ? heap_new<ScreenGrab>() : nullptr;
    if (!grab) {
        return nullptr;
    }
    constexpr u32 flat = 3;
    const hle::SurfaceDescription size = screen.description();
    // Leaves out the free rows above and below: 480 - 2 x 12 = 456. The offset is given as 0,
    // because it moves the picture but does not change its size.
    const u32 height = size.height - 2 * static_cast<u32>(picture_begin(0, 0, size).y);
    const u32 format = linear_format(render_device_get_format());
    grab->picture = hle::d3d_texture_create(size.width, height, 1, 1, 0, format, flat);
    const u32 bits = format == nv2a::format_lin_r5g6b5 ? 16 : 32;
    grab->texture = texture_record_create_blank(texture_side, texture_side, bits);
    return grab;
}

constexpr Ptr<Ptr<ScreenGrab>> first_screen_grab{0x34906C};  // behind which queued shapes waver

GUEST_FUNCTION(sub_000E8460, screen_grab_acquire_first);
void screen_grab_acquire_first() {
    acquire(first_screen_grab, first_screen_grab_users);
}

GUEST_FUNCTION(sub_000E8490, screen_grab_release_first);
void screen_grab_release_first() {
    release(first_screen_grab, first_screen_grab_users);
}

constexpr Ptr<Ptr<ScreenGrab>> second_screen_grab{0x349070};  // also the picture of the screen tint

GUEST_FUNCTION(sub_000E8400, screen_grab_acquire_second);
void screen_grab_acquire_second() {
    acquire(second_screen_grab, second_screen_grab_users);
}

GUEST_FUNCTION(sub_000E8420, screen_grab_release_second);
void screen_grab_release_second() {
    release(second_screen_grab, second_screen_grab_users);
}

GUEST_FUNCTION(sub_000E83E0, screen_grab_get_first_texture);
Ptr<TextureRecord> screen_grab_get_first_texture() {
    // The texture still belongs to the grab, so it must not be used after the last release.
    return *first_screen_grab ? (*first_screen_grab)->texture : nullptr;
}

GUEST_FUNCTION(sub_000E83F0, screen_grab_get_second_texture);
Ptr<TextureRecord> screen_grab_get_second_texture() {
    return *second_screen_grab ? (*second_screen_grab)->texture : nullptr;
}

GUEST_FUNCTION(sub_000E84D0, screen_grab_capture);
void screen_grab_capture(Ptr<ScreenGrab> grab) {
    // Skips a grab that was not created or lacks one of its textures, so the callers below need no
    // test of their own.
    if (grab && grab->picture && grab->texture) {
        const HeldSurface picture(hle::d3d_texture_get_surface(grab->picture, 0));
        copy_picture(picture);
        shrink_picture(grab, picture.description());
    }
}

GUEST_FUNCTION(sub_000E8A70, screen_grab_capture_first);
void screen_grab_capture_first() {
    screen_grab_capture(*first_screen_grab);
}

GUEST_FUNCTION(sub_000E8A80, screen_grab_capture_second);
void screen_grab_capture_second() {
    screen_grab_capture(*second_screen_grab);
}

}  // namespace title
