// One picture laid over the frame in the game window. All functions may be called from any thread.
#pragma once

#include <span>

#include "guest/types.h"
#include "platform/graphics/graphics.h"

namespace gpu {

/// The title's frame, in which overlays are placed.
inline constexpr u32 frame_width = 640, frame_height = 480;

enum class Aspect : u32 { four_to_three, stretch, sixteen_to_nine };

/// What a presenter shows besides the frame. Pixels are words 0x00RRGGBB, the top row first.
struct PresentInfo {
    Aspect aspect;
    u32 width, height;  // of the frame
    u32 has_overlay;    // the following is 0 without
    const u32* overlay;
    u32 overlay_width, overlay_height;
    s32 overlay_x, overlay_y;  // in the frame
    u32 overlay_drawn_width, overlay_drawn_height;
    u32 overlay_version;  // another for each picture
};

/// Shows a copy of a picture over the frame; a drawn size of 0 or less covers the whole frame.
void overlay_show(const u32* pixels, u32 width, u32 height, s32 x, s32 y, s32 drawn_width, s32 drawn_height);

/// Takes the picture away with the next frame that the title shows.
void overlay_hide();

/// The title has shown a frame.
void overlay_end_frame();

/// Calls the reader with what is to be shown; the pixels are its own for the length of the call.
void overlay_read(void (*reader)(const PresentInfo* info, void* user), void* user);

/// Lays the overlay over a frame of words 0x00RRGGBB.
void overlay_compose(std::span<u32, frame_width * frame_height> frame, Aspect aspect);

/// The aspect that the player chose at the start.
Aspect frame_aspect();

/// The largest area of this aspect in the middle of a window.
graphics::Rect frame_area(Aspect aspect, u32 window_width, u32 window_height);

}  // namespace gpu
