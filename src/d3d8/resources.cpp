// Locks and unlocks resources. Texels are decoded on their way to the card, as the chip's formats are not the card's.
#include "d3d8/resources.h"

#include "d3d8/device.h"
#include "nv2a/texel_decoding.h"
#include "nv2a/texture_formats.h"
#include "nv2a/texture_layout.h"

namespace d3d8 {

using nv2a::texture_level_side;

// Gives the device's textures, surfaces and buffers their lock and unlock. A texture or buffer
// lock points straight into a copy in main memory, and unlocking sends that copy to the card. A
// surface lock reads rows back from the card into a buffer of its own, except for paletted levels,
// which go through the texture's memory and upload. Each object keeps one lock flag, so a second
// lock fails until the first is undone. Failed graphics calls are turned into results from the
// last graphics error, which has to be read before another call replaces it.
Result last_result() {
    return graphics::last_error().failure == graphics::Failure::out_of_memory ? Result::out_of_memory : Result::failed;
}

// ---- Textures ----

Texture::Texture(Device& device, const TextureOptions& options, std::shared_ptr<graphics::Texture> image)
    : device_(device), options_(options), image_(std::move(image)) {
    // Each cube face holds a whole chain of levels. The size is settled here once, so pointers
    // given out by a lock stay valid while the texture lives.
    const u32 faces = options.kind == graphics::TextureKind::cube ? 6 : 1;
    texels_.resize(faces * nv2a::texture_levels_size(options.format, options.width, options.height, options.levels,
                                                     options.depth));
}

// One flag covers all levels and faces. A failed lock leaves `locked` as it was.
Result Texture::lock(const graphics::Level& level, Locked& locked) {
    if (!has(level)) {
        return Result::invalid_argument;
    }
    if (is_locked_) {
        return Result::failed;
    }
    is_locked_ = true;
    locked = memory(level);
    return Result::ok;
}

// The lock does not note its level, so the caller has to name the same one here: this is the level
// that gets uploaded.
Result Texture::unlock(const graphics::Level& level) {
    if (!has(level) || !is_locked_) {
        return Result::failed;
    }
    is_locked_ = false;
    upload(level);
    return Result::ok;
}

// Palette colours are applied during upload, so a changed palette shows only once the levels have
// been sent again.
void Texture::refresh() {
    const u32 faces = options_.kind == graphics::TextureKind::cube ? 6 : 1;
    for (u32 face = 0; face < faces; ++face) {
        for (u32 level = 0; level < options_.levels; ++level) {
            upload({level, face});
        }
    }
}

bool Texture::has(const graphics::Level& level) const {
    return level.level < options_.levels && level.face < (options_.kind == graphics::TextureKind::cube ? 6u : 1u);
}

Locked Texture::memory(const graphics::Level& level) {
    const auto& [kind, width, height, depth, levels, format, is_target] = options_;
    // Whole faces come first, then the larger levels of this face: level 1 of face 2 starts after
    // two full chains and one level 0.
    const u64 offset = level.face * nv2a::texture_levels_size(format, width, height, levels, depth) +
                       nv2a::texture_levels_size(format, width, height, level.level, depth);
    const u64 pitch = nv2a::texture_row_size(format, texture_level_side(width, level.level));
    const u64 rows = nv2a::texture_row_count(format, texture_level_side(height, level.level));
    return {texels_.data() + offset, static_cast<u32>(pitch), static_cast<u32>(pitch * rows)};
}

void Texture::upload(const graphics::Level& level) {
    const nv2a::TextureLevel from{
        .format = options_.format,
        .width = texture_level_side(options_.width, level.level),
        .height = texture_level_side(options_.height, level.level),
        .depth = texture_level_side(options_.depth, level.level),
        .palette = device_.palette(palette_).data(),
    };
    const Locked texels = memory(level);
    const nv2a::TextureFormat& format = nv2a::texture_format(options_.format);
    // Only texels that are already in row order and need no conversion can go as they are, with
    // their own pitch. All others pass through a temporary copy.
    if (format.layout != nv2a::TextureLayout::swizzled && format.conversion == nv2a::TexelConversion::unchanged) {
        graphics::texture_update(device_.commands(), *image_, level, {}, texels.data, texels.pitch, texels.slice_pitch);
        return;
    }
    const u64 pitch = nv2a::texels_decoded_pitch(options_.format, from.width);
    std::vector<u8> decoded(pitch * from.height * from.depth);
    // When decoding fails, nothing is sent and the image keeps its old content.
    if (nv2a::texels_decode(from, {texels.data, u64{texels.slice_pitch} * from.depth}, decoded.data(), pitch)) {
        graphics::texture_update(device_.commands(), *image_, level, {}, decoded.data());
    }
}

// ---- Surfaces ----

u32 Surface::width() const {
    return texture_level_side(graphics::texture_options(*image_).width, level_.level);
}

u32 Surface::height() const {
    return texture_level_side(graphics::texture_options(*image_).height, level_.level);
}

// An image of its own has no texture behind it, so even with this format it takes the ordinary
// path through the card.
bool Surface::has_palette() const {
    return texture_ && format_ == nv2a::format_p8;
}

Result Surface::lock(Locked& locked, const graphics::Rect* part, bool read_only) {
    if (is_locked_) {
        return Result::failed;
    }
    graphics::Box box{.width = width(), .height = height(), .depth = 1};
    if (part) {
        // The sums are made in 64 bits, as in 32 bits x 1 and width 4294967295 would wrap to 0 and
        // pass the test.
        const s64 right = s64{part->x} + part->width, bottom = s64{part->y} + part->height;
        if (part->x < 0 || part->y < 0 || !part->width || !part->height || right > width() || bottom > height()) {
            return Result::invalid_argument;
        }
        box.x = static_cast<u32>(part->x);
        box.y = static_cast<u32>(part->y);
        box.width = part->width;
        box.height = part->height;
    }
    // Comparing sizes is enough: a part of full size that lies within the bounds can only start at
    // 0, 0.
    const bool is_whole = box.width == width() && box.height == height();
    if (has_palette()) {
        if (!is_whole) {
            return Result::not_implemented;
        }
        // The image was filled with decoded colours, so the palette indices are found only in the
        // texture's memory.
        locked = texture_->memory(level_);
    } else {
        rows_ = device_.read(*image_, level_, box);
        if (rows_.empty()) {
            return last_result();
        }
        const u32 size = static_cast<u32>(rows_.size());
        // The pitch follows from what was read, for example 4096 bytes in 16 rows give 256.
        locked = {rows_.data(), size / nv2a::texture_row_count(format_, box.height), size};
    }
    // Kept so that unlocking writes back exactly the part that was read.
    box_ = box;
    is_locked_ = true;
    is_read_only_ = read_only;
    return Result::ok;
}

Result Surface::unlock() {
    if (!is_locked_) {
        return Result::failed;
    }
    is_locked_ = false;
    // Nothing is sent after a read-only lock, so changes made to the rows are dropped.
    if (is_read_only_) {
        return Result::ok;
    }
    if (has_palette()) {
        texture_->upload(level_);
        return Result::ok;
    }
    const bool is_written = graphics::texture_update(device_.commands(), *image_, level_, box_, rows_.data());
    return is_written ? Result::ok : last_result();
}

// ---- Buffers ----

Result Buffer::lock(u32 offset, u8*& data) {
    // An offset equal to the size is accepted and gives a pointer to the end, with no bytes to
    // use.
    if (offset > data_.size()) {
        return Result::invalid_argument;
    }
    if (is_locked_) {
        return Result::failed;
    }
    is_locked_ = true;
    data = data_.data() + offset;
    return Result::ok;
}

Result Buffer::unlock() {
    if (!is_locked_) {
        return Result::failed;
    }
    is_locked_ = false;
    // The lock's offset is not kept, so the whole buffer is sent from 0. The lock is already
    // released if this fails.
    return graphics::buffer_update(device_.commands(), *buffer_, 0, std::as_bytes(std::span(data_))) ? Result::ok
                                                                                                     : last_result();
}

}  // namespace d3d8
