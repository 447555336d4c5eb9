// Draws the menus over the picture in the game window, in the window's own resolution.
#pragma once

#include "gpu/painter.h"

struct ImDrawData;

namespace gpu {

class MenuPainter {
  public:
    MenuPainter(graphics::Device& device, graphics::Commands& commands) : device_(device), commands_(commands) {}

    /// Draws shapes over what the target has. They are in its pixels.
    void draw(graphics::Texture& target, const ImDrawData& shapes);

  private:
    bool prepare(graphics::Format format);

    graphics::Device& device_;
    graphics::Commands& commands_;
    graphics::Owned<graphics::Pipeline> pipeline_;
    graphics::Format format_ = graphics::Format::none;  // of its targets
    graphics::Owned<graphics::Texture> letters_;
};

}  // namespace gpu
