// What the game window shows as long as no renderer draws into it: a frame of 640 x 480 from guest memory.
#pragma once

#include <span>

#include "gpu/painter.h"
#include "guest/types.h"

struct SDL_Window;

namespace gpu {

/// Sets where the frame lies, and with a pitch other than 0 also that. RECOMP_FB_VA names another place for all times,
/// which is returned then, else 0.
u32 plain_frame_set_place(u32 address, u32 pitch);

/// Shows a copy of the frame at this address, from now on instead of the place that was set. A pitch of 2560 stands for
/// words 0x00RRGGBB, one of 1280 for R5G6B5; others are black.
void plain_frame_present(u32 address, u32 pitch);

/// Writes the frame that the window shows as a BMP file; -1 when there is none or the file cannot be written. Where a
/// renderer draws, this waits for its next frame.
int frame_save(const char* path);

/// Shows the latest frame in the window, if there is any.
void plain_frame_show(SDL_Window* window);

/// Leaves the window to others, who may promise to give the frames that are to be saved.
void plain_frame_leave(bool gives_frames);

/// Whether a frame is to be saved; then frame_take gets the next one, as words 0x00RRGGBB.
bool frame_is_wanted();
void frame_take(std::span<const u8> pixels);

/// Gives this picture in the size of the frame.
void frame_give(graphics::Device& device, graphics::Commands& commands, Painter& painter, graphics::Texture& picture);

}  // namespace gpu
