// Creates the title's Direct3D device and opens and closes every drawn frame under the render lock, with at most one
// frame ahead of the GPU.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> last_frame_fence{0x21C684};  // of the frame before; 0xFFFFFFFF before the first one
inline constexpr Ptr<Ptr<hle::SurfaceHeader>> screen_depth_surface{0x35A4B0};
inline constexpr Ptr<Ptr<void>> d3d_object{0x35A4F8};
inline constexpr Ptr<u32> frame_target_height{0x35A4FC};  // texels of what the frame is drawn to
inline constexpr Ptr<Ptr<void>> d3d_device{0x35A500};
inline constexpr Ptr<Ptr<u8>> disc_error_pixels{0x35A58C};  // 256 KB, kept free for disc_error_texture
inline constexpr Ptr<u32> back_buffer_height{0x35A594};
inline constexpr Ptr<u32> display_height{0x35A598};
inline constexpr Ptr<u32> frame_target_width{0x35A59C};  // texels of what the frame is drawn to
inline constexpr Ptr<u32> back_buffer_width{0x35A5A0};
inline constexpr Ptr<Ptr<hle::SurfaceHeader>> back_buffer{0x35A5A4};
inline constexpr Ptr<hle::PresentationParameters> presentation_parameters{0x35A658};

/// The texture that the frame is drawn to; null for the back buffer.
inline constexpr Ptr<Ptr<hle::SurfaceHeader>> texture_target{0x35A6C4};

inline constexpr Ptr<Callback<void()>> vblank_callbacks{0x35A8C8};  // 10 entries
inline constexpr Ptr<u32> display_width{0x35A910};
inline constexpr Ptr<Ptr<hle::SurfaceHeader>> texture_target_depth{0x35A918};  // may be null

/// Held while the graphics library is used, and for all of a frame.
inline constexpr Ptr<TitleLock> render_lock{0x35A91C};

inline constexpr Ptr<bool> device_is_ready{0x35A980};
inline constexpr Ptr<bool> is_in_frame{0x35A981};
inline constexpr Ptr<u32> frame_thread{0x35A984};  // id of the thread that began the frame, 0 between frames
inline constexpr Ptr<u32> vblank_event{0x35A98C};  // handle

/// Signals the frame throttle's event, when there is one; runs once per vertical blank.
inline constexpr Original<void()> render_signal_vblank_event{0x0015A140};

/// Calls every registered vertical-blank callback in slot order.
inline constexpr Original<void()> render_run_vblank_callbacks{0x0015A150};

/// Registers a vertical-blank callback in the first free slot and returns the slot, or 10 when all ten are taken.
inline constexpr Original<u32(Callback<void()> handler)> render_add_vblank_callback{0x0015A170};

/// Returns the colour format of the back buffer.
inline constexpr Original<u32()> render_device_get_format{0x0015A190};

/// Fills the presentation parameters and the size words from the start-up settings.
inline constexpr Original<void(Ptr<EngineConfig> settings)> render_device_fill_parameters{0x0015A1A0};

/// Takes the render lock for the frame, selects the back buffer or the target texture and clears it; a null colour
/// leaves the colour uncleared.
inline constexpr Original<void(const Vec4* colour, Ptr<TextureRecord> target)> render_frame_begin{0x0015A320};

/// Draws 180 vertices at the origin, which show nothing, before every present.
inline constexpr Original<void()> render_frame_draw_filler{0x0015A5E0};

/// Ends the frame: presents it or closes the off-screen target, leaves the render lock and waits for the previous
/// frame's fence.
inline constexpr Original<void()> render_frame_end{0x0015A630};

/// Does nothing; callers pass it device results that nobody reads.
inline constexpr Original<void()> render_device_no_operation{0x0015A730};

/// Waits until the GPU has executed everything issued so far.
inline constexpr Original<void()> render_device_finish{0x0015A740};

/// Creates the Direct3D device and the renderer's start state; returns false when there is no Direct3D object.
inline constexpr Original<bool(Ptr<EngineConfig> settings)> render_device_create{0x0015C2E0};

}  // namespace title
