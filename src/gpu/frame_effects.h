// What happens to a frame between the title's last draw and the window, as the player's settings want it.
#pragma once

#include <vector>

#include "app/settings.h"
#include "gpu/smaa.h"
#include "gpu/window_overlay.h"

namespace gpu {

class FrameEffects {
  public:
    FrameEffects(graphics::Device& device, graphics::Commands& commands, Painter& painter)
        : device_(device), commands_(commands), painter_(painter), smaa_(device, commands, painter) {}

    /// Lays a glow around the bright parts of the picture over an area of the target, which may be the image it was
    /// taken from.
    void bloom(graphics::Texture& target, const graphics::Rect& area, graphics::Texture& picture, u32 strength);

    /// Smooths, sharpens and corrects the colours. Returns the picture itself if nothing is to be done.
    graphics::Texture* finish(graphics::Texture& picture, const app::Settings& settings);

    /// Lays the game window's overlay over the finished picture. Returns the picture itself without one.
    graphics::Texture* lay_over(graphics::Texture& finished);

  private:
    graphics::Texture* next(const graphics::Texture& like);
    void take_overlay(const PresentInfo& info);

    graphics::Device& device_;
    graphics::Commands& commands_;
    Painter& painter_;
    Smaa smaa_;
    std::array<graphics::Owned<graphics::Texture>, 2> pictures_;  // that take turns
    u32 latest_ = 0;
    std::vector<graphics::Owned<graphics::Texture>> glows_;  // each half as wide and high as the one before

    graphics::Owned<graphics::Texture> overlay_;
    u32 overlay_version_ = 0;
    std::array<f32, 4> overlay_place_{};  // left, top, width and height in the frame; empty when there is none
};

/// A colour as a row (red, green, blue, 1) times this gives the corrected colour.
struct ColourMatrix {
    f32 rows[4][4];
};
ColourMatrix colour_correction(const app::Settings& settings);

}  // namespace gpu
