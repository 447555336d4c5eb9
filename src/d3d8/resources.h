// Textures, surfaces and buffers of the Direct3D 8 device.
//
// Textures and buffers keep what they hold in memory as well, textures in the console's own order. A lock gives access
// to that, and unlocking hands it to the card. None may outlive its device.
#pragma once

#include <memory>
#include <vector>

#include "platform/graphics/graphics.h"

namespace d3d8 {

class Device;

enum class Result : u32 {
    ok = 0,
    not_implemented = 0x8000'4001,
    failed = 0x8000'4005,
    out_of_memory = 0x8007'000E,
    invalid_argument = 0x8007'0057,
};
/// What the graphics device's last error means here.
Result last_result();

struct Locked {
    u8* data = nullptr;
    u32 pitch = 0, slice_pitch = 0;  // bytes from row to row, and from slice to slice of a volume
};

struct TextureOptions {
    graphics::TextureKind kind = graphics::TextureKind::flat;
    u32 width = 0, height = 0;  // the same for a cube
    u32 depth = 1;              // of a volume
    u32 levels = 1;             // 0: down to 1 x 1
    u32 format = 0;             // nv2a::FormatCode, or another code that nv2a::texture_format knows
    bool is_target = false;     // can be drawn into
};

class Texture {
  public:
    Texture(Device& device, const TextureOptions& options, std::shared_ptr<graphics::Texture> image);

    const TextureOptions& options() const { return options_; }
    graphics::Texture& image() const { return *image_; }
    bool has(const graphics::Level& level) const;

    /// Only one level can be locked at a time.
    Result lock(const graphics::Level& level, Locked& locked);
    Result unlock(const graphics::Level& level);

    /// Which of the device's palettes gives the colours when texels go to the card.
    void set_palette(u32 number) { palette_ = number; }
    /// Hands all levels to the card again.
    void refresh();

  private:
    friend class Surface;

    Locked memory(const graphics::Level& level);
    void upload(const graphics::Level& level);

    Device& device_;
    TextureOptions options_;
    std::shared_ptr<graphics::Texture> image_;
    std::vector<u8> texels_;  // level after level, face after face
    u32 palette_ = 0;
    bool is_locked_ = false;
};

/// A picture that can be drawn into or looked at: one of its own, or a level of a texture.
class Surface {
  public:
    Surface(Device& device, std::shared_ptr<graphics::Texture> image, u32 format)
        : device_(device), image_(std::move(image)), format_(format) {}
    Surface(Device& device, std::shared_ptr<Texture> texture, const graphics::Level& level)
        : device_(device),
          image_(texture->image_),
          format_(texture->options().format),
          level_(level),
          texture_(std::move(texture)) {}

    u32 width() const;
    u32 height() const;
    u32 format() const { return format_; }
    graphics::Target target() const { return {image_.get(), level_}; }

    /// Gives rows as the card holds them, of a part or of all. Waits for the card.
    Result lock(Locked& locked, const graphics::Rect* part = nullptr, bool read_only = false);
    Result unlock();

  private:
    bool has_palette() const;

    Device& device_;
    std::shared_ptr<graphics::Texture> image_;
    u32 format_;
    graphics::Level level_;
    std::shared_ptr<Texture> texture_;  // that it belongs to

    std::vector<u8> rows_;  // while it is locked
    graphics::Box box_;
    bool is_locked_ = false, is_read_only_ = false;
};

inline constexpr u32 index_format_two_bytes = 101, index_format_four_bytes = 102;

class Buffer {
  public:
    /// `format` is that of the vertices (see nv2a::vertex_format), or of the indices.
    Buffer(Device& device, graphics::Owned<graphics::Buffer> buffer, u32 format)
        : device_(device), buffer_(std::move(buffer)), format_(format), data_(graphics::buffer_size(*buffer_)) {}

    u32 format() const { return format_; }
    const std::vector<u8>& data() const { return data_; }
    graphics::Buffer& buffer() const { return *buffer_; }

    Result lock(u32 offset, u8*& data);
    Result unlock();

  private:
    Device& device_;
    graphics::Owned<graphics::Buffer> buffer_;
    u32 format_;
    std::vector<u8> data_;
    bool is_locked_ = false;
};

}  // namespace d3d8
