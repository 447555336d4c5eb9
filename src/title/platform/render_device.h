// Creates the title's Direct3D device and opens and closes every drawn frame under the render lock, with at most one
// frame ahead of the GPU.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

struct TitleLock;

/// Held while the graphics library is used.
inline constexpr Ptr<TitleLock> render_lock{0x35A91C};

/// Signals the frame throttle's event, when there is one; runs once per vertical blank.
inline constexpr Original<void()> render_signal_vblank_event{0x0015A140};

/// Calls every registered vertical-blank callback in slot order.
inline constexpr Original<void()> render_run_vblank_callbacks{0x0015A150};

/// Registers a vertical-blank callback in the first free slot and returns the slot, or 10 when all ten are taken.
inline constexpr Original<u32(AnyCallback handler)> render_add_vblank_callback{0x0015A170};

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
