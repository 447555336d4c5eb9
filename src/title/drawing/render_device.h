// Creates the title's Direct3D device and opens and closes every drawn frame under the render lock, with at most one
// frame ahead of the GPU.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates the Direct3D device and everything that drawing needs; false when that fails.
bool render_device_create(Ptr<EngineConfig> settings);

/// Describes the device that the settings ask for, and notes the sizes of what is drawn to.
void render_device_fill_parameters(Ptr<EngineConfig> settings);

/// Returns the colour format of the back buffer, an nv2a::FormatCode.
u32 render_device_get_format();

/// Begins a frame on the screen or in a texture: clears it, to the colour if there is one, and holds the render lock
/// until the frame's end.
void render_frame_begin(const Vec4* colour, Ptr<TextureRecord> target);

/// Ends the frame. One on the screen is shown, and the one before it has been drawn on return.
void render_frame_end();

/// Waits until the graphics card has drawn everything.
void render_device_finish();

/// Has a function called at each vertical blank; returns its number, or 10 when there is no room for it.
u32 render_add_vblank_callback(Callback<void()> handler);

// Inner steps that the title's code can also reach.

void render_run_vblank_callbacks();
void render_signal_vblank_event();
void render_frame_draw_filler();

/// Does nothing; callers pass it device results that nobody reads.
void render_device_no_operation();

inline constexpr Ptr<u32> frame_target_height{0x35A4FC};  // texels of what the frame is drawn to
inline constexpr Ptr<Ptr<void>> d3d_device{0x35A500};
inline constexpr Ptr<Ptr<u8>> disc_error_pixels{0x35A58C};  // 256 KB, kept free for disc_error_texture
inline constexpr Ptr<u32> frame_target_width{0x35A59C};     // texels of what the frame is drawn to
inline constexpr Ptr<Ptr<hle::SurfaceHeader>> back_buffer{0x35A5A4};
inline constexpr Ptr<hle::PresentationParameters> presentation_parameters{0x35A658};

/// The texture that the frame is drawn to; null for the back buffer.
inline constexpr Ptr<Ptr<hle::SurfaceHeader>> texture_target{0x35A6C4};

/// Held while the graphics library is used, and for all of a frame.
inline constexpr Ptr<TitleLock> render_lock{0x35A91C};

inline constexpr Ptr<b8> device_is_ready{0x35A980};
inline constexpr Ptr<b8> is_in_frame{0x35A981};
inline constexpr Ptr<u32> frame_thread{0x35A984};  // id of the thread that began the frame, 0 between frames

}  // namespace title
