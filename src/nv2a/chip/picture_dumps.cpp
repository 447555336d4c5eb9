// Turns surfaces and textures into pictures.
#include "nv2a/chip/picture_dumps.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <vector>

#include "gpu/picture_file.h"
#include "nv2a/chip/gpu_renderer.h"

namespace nv2a {

namespace {

// Set anew at each flip by dump_after_flip. While it is true, draws and reports save no picture,
// so the numbered files hold just the shown ones.
bool flips_are_dumped = false;

/// RGB words of 32 bits.
u32 widened(u32 pixel) {
    // The 5, 6 and 5 bits move to the top of their bytes and the bits below stay 0, so white,
    // 0xFFFF, becomes 0xF8FCF8.
    return (pixel & 0xF800) << 8 | (pixel & 0x07E0) << 5 | (pixel & 0x1F) << 3;
}

void dump_surface(const GraphicsChip& chip) {
    const char* const name = std::getenv("RECOMP_FB_DUMP");
    const ShownSurface& shown = chip.shown;
    if (name && shown.address && chip.draws_on_card) {
        // Drawing has to reach the title's memory, by this call or by raster_finish, before the
        // pixels are read from there below.
        nv2a_gpu_read_back(shown.address);
    } else if (name) {
        raster_finish();
    }
    const u32 width = shown.clip.width, height = shown.clip.height;
    // Offset of the clip's top left corner. With a pitch of 2560 and 4 bytes a pixel, a clip at
    // (16, 2) begins at 2 * 2560 + 16 * 4 = 5184.
    const u64 begin =
        u64{shown.pitch} * static_cast<u32>(shown.clip.y) + u64{shown.pixel_bytes} * static_cast<u32>(shown.clip.x);
    const u64 last_row = u64{width} * shown.pixel_bytes;  // may end where the memory ends
    // Each row but the last counts with its full pitch. The max keeps a height of 0 from wrapping
    // around; the check below then turns such a surface away.
    const auto bytes = chip_memory(shown.address + begin, u64{shown.pitch} * (std::max(height, 1u) - 1) + last_row);
    if (!name || !shown.address || !width || !height || bytes.empty() ||
        (shown.pixel_bytes != 2 && shown.pixel_bytes != 4)) {
        return;
    }
    std::vector<u32> pixels(u64{width} * height);
    for (u32 y = 0; y < height; ++y) {
        const u8* const row = &bytes[u64{y} * shown.pitch];
        for (u32 x = 0; x < width; ++x) {
            pixels[u64{y} * width + x] = shown.pixel_bytes == 4 ? reinterpret_cast<const u32*>(row)[x]
                                                                : widened(reinterpret_cast<const u16*>(row)[x]);
        }
    }
    std::string prefix = name;
    if (prefix.ends_with(".bmp")) {
        prefix.resize(prefix.size() - 4);
    }
    static u32 count = 0;
    char number[16];
    // All callers share the count. It rises before the file is written, so a failed write uses up
    // a number too, and only the first picture of all can be logged.
    std::snprintf(number, sizeof(number), "%05u.bmp", count++);
    const std::string path = prefix + number;
    if (gpu::picture_file_write(path, {pixels.data(), width, height, width * 4}) && count == 1) {
        std::fprintf(stderr, "  [GPU] framebuffer dump: %s (%ux%u from 0x%08X %ubpp)\n", path.c_str(), width, height,
                     shown.address, shown.pixel_bytes);
    }
}

/// Laid over grey, so that see-through parts show.
u32 over_grey(u32 colour) {
    const u32 alpha = colour >> 24;
    // Alpha 255 keeps the channel, alpha 0 gives 128, and 255 at alpha 128 gives (255 * 128 + 127
    // * 128) / 255 = 191.
    const auto channel = [&](u32 bit) { return ((colour >> bit & 0xFF) * alpha + (255 - alpha) * 128) / 255 << bit; };
    return channel(0) | channel(8) | channel(16);
}

void dump_texture(const BoundTexture& texture, u32 number) {
    const char* const prefix = std::getenv("RECOMP_TEX_DUMP");
    const TextureLevel& image = texture.image;
    constexpr u32 most_texels = 4096;
    if (!prefix || image.width > most_texels || image.height > most_texels) {
        return;
    }
    // Texels that cannot be decoded keep this grey, the same that over_grey gives for alpha 0.
    std::vector<u32> pixels(u64{image.width} * image.height, 0x808080);
    for (u32 y = 0; y < image.height; ++y) {
        for (u32 x = 0; x < image.width; ++x) {
            if (u32 colour; texel_decode(image, texture.texels, x, y, colour)) {
                pixels[u64{y} * image.width + x] = over_grey(colour);
            }
        }
    }
    char name[48];
    std::snprintf(name, sizeof(name), "%02u_%08X_fmt%02X.bmp", number, texture.address, image.format);
    const std::string path = prefix + std::string(name);
    if (gpu::picture_file_write(path, {pixels.data(), image.width, image.height, image.width * 4})) {
        std::fprintf(stderr, "  [TEXDUMP] %s (%ux%u fmt 0x%02X)\n", path.c_str(), image.width, image.height,
                     image.format);
    }
}

// In the order of first use. An entry's index is also the number in the name of its first file.
std::vector<TextureUse> textures;

// Address and format alone identify a texture. New contents or another size at the same place
// count as further uses, and the entry keeps the size it had first.
void note_texture_use(const BoundTexture& texture) {
    constexpr std::size_t most_textures = 64;
    // Repeats are numbered from 1000, which keeps them apart from the first dumps, 0 to 63.
    constexpr u32 most_repeats = 40, first_repeat = 1000;
    static u32 uses = 0, repeats = 0;
    const auto known = std::ranges::find_if(textures, [&](const TextureUse& use) {
        return use.address == texture.address && use.format == texture.image.format;
    });
    if (known != textures.end()) {
        ++known->uses;
        static const char* const text = std::getenv("RECOMP_TEX_DUMP_EVERY");
        static const u32 interval = text ? static_cast<u32>(std::strtoul(text, nullptr, 10)) : 0;
        // The uses of all known textures are counted together: with an interval of 100, whichever
        // texture comes at the 100th repeated use is saved. An interval of 0, from a missing or
        // unreadable number, must be ruled out before the division.
        if (interval && ++uses % interval == 0 && repeats < most_repeats) {
            dump_texture(texture, first_repeat + repeats++);
        }
    } else if (textures.size() < most_textures) {
        const TextureLevel& image = texture.image;
        dump_texture(texture, static_cast<u32>(textures.size()));
        textures.push_back({texture.address, image.format, image.width, image.height, 1});
    }
}

}  // namespace

void dump_after_draw(const GraphicsChip& chip, const DrawSettings& settings) {
    if (!settings.textures[0].texels.empty()) {
        note_texture_use(settings.textures[0]);
    }
    // Goes down with each attempt, even if RECOMP_FB_DUMP is not set, but rests while flips are
    // dumped.
    static u32 draws_left = 8;
    if (draws_left > 0 && !flips_are_dumped) {
        --draws_left;
        dump_surface(chip);
    }
}

void dump_after_flip(const GraphicsChip& chip) {
    static const char* const wish = std::getenv("RECOMP_FB_DUMP_FLIPS");
    std::error_code error;
    // The variable is read once, but the file is looked for at each flip, so creating or deleting
    // it switches the dumps while the title runs. With the error code, a failed lookup does not
    // throw.
    flips_are_dumped = wish && (std::string(wish) == "1" || std::filesystem::exists(wish, error));
    if (flips_are_dumped) {
        dump_surface(chip);
    }
}

void dump_at_report(const GraphicsChip& chip) {
    if (!flips_are_dumped) {
        dump_surface(chip);
    }
}

// The span points into the list, so it must not be kept: the next new texture may move the
// entries.
std::span<const TextureUse> texture_uses() {
    return textures;
}

}  // namespace nv2a
