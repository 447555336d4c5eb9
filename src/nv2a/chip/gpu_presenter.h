// Shows in the game window what the graphics card has drawn for the chip.
#pragma once

#include <chrono>

#include "gpu/frame_effects.h"

namespace nv2a {

class GpuPresenter {
  public:
    GpuPresenter(graphics::Device& device, graphics::Commands& commands, gpu::Painter& painter)
        : device_(device), commands_(commands), painter_(painter), effects_(device, commands, painter) {}

    /// Waits until the console would show the next of its 59.94 frames a second.
    void keep_pace();

    /// Shows a picture, unless another renderer has the window.
    void show(graphics::Texture& picture);

  private:
    void save_shot(graphics::Texture& picture);

    graphics::Device& device_;
    graphics::Commands& commands_;
    gpu::Painter& painter_;
    gpu::FrameEffects effects_;
    graphics::Owned<graphics::Screen> screen_;
    bool has_asked_for_window_ = false;
    std::chrono::steady_clock::time_point next_frame_;
};

}  // namespace nv2a
