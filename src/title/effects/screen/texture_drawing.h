// Lets what is drawn go into a texture for the length of a scope.
#pragma once

#include "guest/guest.h"
#include "hle/d3d8/graphics_records.h"
#include "title/records.h"

namespace title {

/// A surface of Direct3D, held for the length of a scope.
class HeldSurface {
  public:
    explicit HeldSurface(Ptr<hle::SurfaceHeader> surface) : surface_(surface) {}
    ~HeldSurface();
    HeldSurface(const HeldSurface&) = delete;
    HeldSurface& operator=(const HeldSurface&) = delete;

    operator Ptr<hle::SurfaceHeader>() const { return surface_; }
    explicit operator bool() const { return bool{surface_}; }
    hle::SurfaceDescription description() const;

  private:
    Ptr<hle::SurfaceHeader> surface_;
};

/// What is drawn covers the texture all over, and has no depth there.
class TextureDrawing {
  public:
    explicit TextureDrawing(Ptr<hle::TextureHeader> texture);
    ~TextureDrawing();
    TextureDrawing(const TextureDrawing&) = delete;
    TextureDrawing& operator=(const TextureDrawing&) = delete;

    /// Covers the texture with those of the first two stages, whose coordinates go from 0 to `right` and `bottom`.
    void cover(f32 right, f32 bottom) const;

  private:
    HeldSurface colours_before_, depths_before_;
    hle::GraphicsViewport viewport_before_;
};

}  // namespace title
