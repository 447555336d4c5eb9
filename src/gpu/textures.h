// The card's copies of the textures in guest memory.
#pragma once

#include <unordered_map>
#include <vector>

#include "gpu/state.h"

namespace gpu {

/// Where a texture lies, and what the store needs to know of it.
struct TexelSource {
    u32 data = 0;  // guest address
    SurfaceLayout layout;
    u32 palette = 0;  // guest address; 0: there is none
    u32 version = 0, palette_version = 0;
};

/// How long a picture stays on the card after its last use, in seconds: a player who turns round again must not wait
/// for all that he sees.
inline constexpr u32 kept_seconds = 60;
u32 present_second();

/// How the card holds texels of one of the console's formats; none when it cannot.
graphics::Format card_format(u32 code);

class TextureStore {
  public:
    TextureStore(graphics::Device& device, graphics::Commands& commands) : device_(device), commands_(commands) {}

    /// Null when the card cannot have the texture. One that does not lie in memory stays as it was last. Looks for
    /// changes when the version is another, and once in each frame. Valid until the next frame.
    graphics::Texture* find(const TexelSource& source);
    graphics::Texture* find(const Texture& texture);

    void next_frame(u32 second = present_second());

  private:
    struct Key {
        u32 data, palette;
        u32 format, width, height, depth, levels, pitch, is_cube;
        bool operator==(const Key&) const = default;
    };
    struct Hasher {
        size_t operator()(const Key& key) const { return hash_of(key); }
    };
    struct Entry {
        graphics::Owned<graphics::Texture> texture;
        u64 content = 0;  // hash of texels and palette
        u32 version = 0, palette_version = 0;
        u32 checked = 0;  // frame
        u32 used = 0;     // second
    };

    void upload(const TexelSource& source, std::span<const u8> texels, Entry& entry);

    graphics::Device& device_;
    graphics::Commands& commands_;
    std::unordered_map<Key, Entry, Hasher> entries_;
    std::vector<u8> decoded_;
    u32 frame_ = 1;
    u32 second_ = present_second();
};

}  // namespace gpu
