// The surfaces that the title draws into. They live on the card, larger than the title knows and perhaps with several
// samples; guest memory only sees them when the title asks.
#pragma once

#include <mutex>
#include <unordered_map>

#include "gpu/painter.h"
#include "gpu/textures.h"

namespace gpu {

/// How much finer than the console all surfaces are drawn.
struct Quality {
    f32 scale_x = 1, scale_y = 1;
    u32 samples = 1;
    bool operator==(const Quality&) const = default;
};

struct RenderTarget {
    Surface surface;
    SurfaceLayout layout;
    Quality quality;
    graphics::Owned<graphics::Texture> image;     // what is drawn into
    graphics::Owned<graphics::Texture> readable;  // a copy with one sample, see RenderTargets::readable
    graphics::Owned<graphics::Texture> small;     // a copy of the title's size
    graphics::Owned<graphics::Texture> whole;     // the texture that begins here, see RenderTargets::assembled
    bool readable_is_old = true;
    bool guest_is_old = false;  // guest memory lacks the latest picture
    bool is_replaced = false;   // by what the title itself has written: a texture until it is drawn into again
    bool is_shown = false;      // as a frame, so the title draws all of it again and again
    u32 compared = 0;           // frame in which guest memory was last looked at, or drawn over
    u32 used = 0;               // second

    /// To be called when something is drawn into it.
    void changed() { readable_is_old = guest_is_old = true; }
};

/// What a surface held in guest memory at some time.
struct GuestContent {
    Surface surface;
    u64 hash = 0;
    bool operator==(const GuestContent&) const = default;
};

/// A rectangle of the title in the pixels of a picture.
graphics::Rect scaled(const Rect& rect, f32 scale_x, f32 scale_y);

class RenderTargets {
  public:
    RenderTargets(graphics::Device& device, graphics::Commands& commands, Painter& painter, TextureStore& textures)
        : device_(device), commands_(commands), painter_(painter), textures_(textures) {}

    /// To be called between two frames. Holds for each target from its next use on; its picture stays. When the card
    /// has no room for that, the next frames are drawn less finely.
    void set_quality(const Quality& wanted);
    const Quality& quality() const { return quality_; }

    /// The picture of a surface that is drawn into next; null when the card cannot have it.
    RenderTarget* draw_into(const Surface& surface);

    /// The picture of a surface or texture that has been drawn into; null for all others.
    RenderTarget* find(const Surface& surface);

    /// The picture as shaders and copies can read it. `is_bound` says that it is drawn into at the same time.
    graphics::Texture* readable(RenderTarget& target, bool is_bound = false);

    /// A texture of several levels or faces that have been drawn into one by one; null for all others.
    graphics::Texture* assembled(const Texture& texture);

    /// See Backend::copy.
    void copy(const Surface& source, const Surface& destination, std::span<const Rect> rects,
              std::span<const Point> points);

    /// Brings the picture to guest memory, and waits for the card to do so.
    void sync(u32 data);

    /// The same in two steps, without waiting. The second may be taken on any thread.
    void record_late(u32 data);
    bool deliver_late(u32 data);

    /// See Backend::forget.
    void forget(u32 data, u32 size);

    void next_frame();

  private:
    /// What the card has written for the title: four bytes for each pixel.
    struct ReadPicture {
        graphics::Owned<graphics::Buffer> buffer;
        u32 width = 0, height = 0;
    };
    struct LateCopy {
        Surface surface;
        ReadPicture picture;  // without a buffer: guest memory had it already
        graphics::Fence fence = 0;
    };

    bool create(const Surface& surface, RenderTarget& target);
    bool title_wrote(const Surface& surface, RenderTarget& target);
    void take_over(RenderTarget& target);
    bool read(RenderTarget& target, ReadPicture& result);
    graphics::Texture* guest_sized(RenderTarget& target);
    std::vector<u32> guest_depths(const SurfaceLayout& layout, const ReadPicture& picture) const;
    bool write_to_guest(const Surface& surface, const ReadPicture& picture);

    graphics::Device& device_;
    graphics::Commands& commands_;
    Painter& painter_;
    TextureStore& textures_;
    Quality quality_, wanted_quality_;
    bool lacks_room_ = false;                        // for a target of this quality
    std::unordered_map<u32, RenderTarget> targets_;  // by contiguous_address
    u32 frame_ = 1;
    u32 second_ = present_second();
    ReadPicture synced_;  // the last one that was brought to guest memory

    std::mutex guest_lock_;  // for the following
    std::unordered_map<u32, LateCopy> late_copies_;
    std::unordered_map<u32, GuestContent> guest_contents_;  // as this program last left or saw them
};

}  // namespace gpu
