// Textures, surfaces, vertex buffers and palettes in guest memory.
#include "hle/system_calls.h"
#include "nv2a/texel_decoding.h"
#include "nv2a/texture_formats.h"
#include "support/direct3d_test.h"

using namespace hle;

// Creates, binds, locks and releases resources as the title does, and checks the headers and the
// memory behind them. Free memory is compared before and after, which shows when a resource is
// really gone, and the recording renderer shows what a draw sees and which resources were waited
// for. Resources come either from the create calls, which allocate, or as headers in the title's
// own memory, which are merely filled in.
class ResourcesTest : public Direct3DTest {};

TEST_F(ResourcesTest, TextureLevelsLieBehindEachOther) {
    const u32 free_before = kernel::memory_available();
    const Ptr<TextureHeader> texture = d3d_texture_create(64, 16, 1, 0, 0, nv2a::format_r5g6b5, 3);
    ASSERT_TRUE(texture);
    // Zero levels ask for the whole chain, down to one texel: widths of 64, 32, 16, 8, 4, 2 and 1
    // make 7.
    EXPECT_EQ(d3d_texture_get_level_count(texture), 7u);
    SurfaceDescription level;
    d3d_texture_describe_level(texture, 2, level);
    EXPECT_EQ(level.format, u32{nv2a::format_r5g6b5});
    EXPECT_EQ(level.width, 16u);
    EXPECT_EQ(level.height, 4u);

    const Ptr<SurfaceHeader> surface = d3d_texture_get_surface(texture, 2);
    LockedRectangle locked;
    d3d_surface_lock(surface, locked, nullptr, 0);
    // Levels 0 and 1 come first, at two bytes a texel: 2 * (1024 + 256) = 2560 bytes.
    EXPECT_EQ(locked.texels.address, texture->data + 2 * (64 * 16 + 32 * 8));
    EXPECT_EQ(locked.pitch, 32u);
    // Levels count from 0, so 7 is the first that does not exist.
    EXPECT_FALSE(d3d_texture_get_surface(texture, 7));

    // The surface keeps its texture alive.
    EXPECT_EQ(d3d_resource_release(texture), 1u);
    EXPECT_EQ(d3d_resource_release(surface), 0u);
    EXPECT_EQ(kernel::memory_available(), free_before);
}

TEST_F(ResourcesTest, LinearTexturesHaveAnySizeAndAPitch) {
    const Ptr<TextureHeader> movie = d3d_texture_create(600, 400, 1, 1, 0, nv2a::format_yuy2, 3);
    ASSERT_TRUE(movie);
    SurfaceDescription level;
    d3d_texture_describe_level(movie, 0, level);
    EXPECT_EQ(level.width, 600u);
    EXPECT_EQ(level.height, 400u);
    const Ptr<SurfaceHeader> surface = d3d_texture_get_surface(movie, 0);
    LockedRectangle locked;
    const GuestLocal<GraphicsRectangle> part({10, 3, 20, 20});
    d3d_surface_lock(surface, locked, part, 0);
    EXPECT_EQ(locked.pitch, 1216u);  // 600 texels of two bytes, rounded up to 64
    // The lock begins at the corner of the part: 3 rows of 1216 bytes and 10 texels of 2 bytes,
    // 3668 in all. The pitch stays that of the whole surface.
    EXPECT_EQ(locked.texels.address, movie->data + 3 * 1216 + 10 * 2);
    d3d_resource_release(surface);
    d3d_resource_release(movie);

    EXPECT_FALSE(d3d_texture_create(600, 400, 1, 1, 0, nv2a::format_a8r8g8b8, 3)) << "only rows can have any length";
    EXPECT_FALSE(d3d_texture_create(0, 16, 1, 1, 0, nv2a::format_a8r8g8b8, 3));
    // 4096 * 4096 texels of 4 bytes are 64 MiB. A failed allocation must give null.
    EXPECT_FALSE(d3d_texture_create(4096, 4096, 1, 1, 0, nv2a::format_a8r8g8b8, 3)) << "needs all of the memory";
}

TEST_F(ResourcesTest, BoundResourcesOutliveTheirLastRelease) {
    const u32 free_before = kernel::memory_available();
    const Ptr<TextureHeader> texture = d3d_texture_create(64, 64, 1, 1, 0, nv2a::format_a8r8g8b8, 3);
    d3d_set_texture(1, texture);
    // The count reaches zero while the texture is still bound, but the binding keeps memory and
    // header valid for draws.
    EXPECT_EQ(d3d_resource_release(texture), 0u);
    EXPECT_EQ((*draw().textures)[1].surface.data, texture->data);
    EXPECT_LT(kernel::memory_available(), free_before);
    d3d_set_texture(1, nullptr);
    // Unbinding is what frees it, since no reference is left by then.
    EXPECT_EQ(kernel::memory_available(), free_before);
    EXPECT_EQ(renderer->waited.back(), texture.address) << "the card may still read what is freed";
}

TEST_F(ResourcesTest, LocksWaitAsTheirFlagsSay) {
    const Ptr<GraphicsResource> buffer = d3d_vertex_buffer_create(1000);
    const struct {
        u32 flags;
        bool waits, changes;
    } cases[] = {{0, true, true}, {0x10, false, true}, {0x30, false, true}, {0x80, false, false}};
    for (const auto& [flags, waits, changes] : cases) {
        // Cleared for each case, so that an entry can come only from the lock below.
        renderer->waited.clear();
        // The version tells whether the contents may have changed. Only the lock with 0x80 leaves
        // it alone; a lock that is written through without a new version could leave old vertices
        // in use.
        const u32 version = buffer->version;
        EXPECT_EQ(d3d_vertex_buffer_lock(buffer, flags).address, buffer->data);
        EXPECT_EQ(!renderer->waited.empty(), waits) << flags;
        EXPECT_EQ(buffer->version != version, changes) << flags;
    }
    d3d_resource_release(buffer);
}

TEST_F(ResourcesTest, MissingResourcesGiveNothing) {
    EXPECT_EQ(d3d_texture_get_level_count(nullptr), 0u);
    EXPECT_FALSE(d3d_texture_get_surface(nullptr, 0));
    EXPECT_FALSE(d3d_vertex_buffer_lock(nullptr, 0));
    EXPECT_FALSE(d3d_palette_lock(nullptr, 0));
    // Starts with values other than zero, so that the test sees the call clear them instead of
    // leaving them untouched.
    LockedRectangle locked{1, Ptr<u8>{1u}};
    d3d_surface_lock(nullptr, locked, nullptr, 0);
    EXPECT_FALSE(locked.texels);
    SurfaceDescription description{.width = 1};
    d3d_surface_get_description(nullptr, description);
    EXPECT_EQ(description.width, 0u);
    d3d_resource_set_data(nullptr, Ptr<void>{0x8100'0000u});
    // Reads guest address 0, where a write through the null header would have ended up.
    EXPECT_EQ(Ptr<GraphicsResource>()->data, 0u);
}

TEST_F(ResourcesTest, HeadersOfTheTitle) {
    const GuestLocal<TextureHeader> texture;
    const GuestLocal<GraphicsResource> palette;
    const GuestLocal<std::array<u32, 256>> colours;
    const Ptr<void> pixels{0x8100'0000u};
    EXPECT_EQ(d3d_texture_set_header(128, 32, 3, 0, nv2a::format_p8, 0, texture, 0, 0), 0);
    d3d_resource_set_data(texture.ptr(), pixels);
    EXPECT_EQ(texture->data, pixels.address);
    EXPECT_EQ(d3d_texture_get_level_count(texture), 3u);
    d3d_palette_set_header(palette, 0, colours.ptr());
    // The lock may return the address with upper bits set, so only the lower 26 bits, which span
    // 64 MiB, are compared.
    EXPECT_EQ(d3d_palette_lock(palette, 0x80).address & 0x3FF'FFFF, colours.ptr().address);

    d3d_set_texture(0, texture);
    d3d_set_palette(0, palette);
    const gpu::Texture first = (*draw().textures)[0];
    EXPECT_EQ(first.surface.data, pixels.address);
    EXPECT_EQ(first.palette, colours.ptr().address);
    EXPECT_EQ(first.palette_header, palette.ptr().address);

    // The title may write another header into the same place between two draws.
    d3d_texture_set_header(64, 64, 1, 0, nv2a::format_dxt1, 0, texture, 0, 0);
    // The texture is not set again: a draw has to read the bound header anew, or it would still
    // use the old size and format.
    const gpu::Texture second = (*draw().textures)[0];
    EXPECT_EQ(gpu::surface_layout(second.surface).format, u32{nv2a::format_dxt1});
    // The palette is still set, but this format has no use for one, so the draw carries none.
    EXPECT_EQ(second.palette, 0u);
    d3d_resource_release(texture.ptr());  // not ours to free
}

TEST_F(ResourcesTest, SavedPicturesAreCompressed) {
    constexpr u32 side = 8, red = 0xFFFF0000, blue = 0xFF0000FF;
    const Ptr<SurfaceHeader> picture = d3d_surface_create(side, side, nv2a::format_a8r8g8b8);
    const Ptr<SurfaceHeader> saved = d3d_surface_create(side, side, nv2a::format_dxt1);
    std::array<u32, side * side> rows;
    for (u32 i = 0; i < rows.size(); ++i) {
        // Two red columns and six blue ones. The left block of 4 by 4 texels thus holds both
        // colours and the right one only blue.
        rows[i] = i % side < 2 ? red : blue;
    }
    const GuestLocal<std::array<u32, side * side>> place(rows);
    // This format is stored swizzled, so the plain rows have to be rearranged before they become
    // the picture's texels.
    d3d_texels_swizzle(place.ptr(), Ptr<void>{picture->data}, side, side, nv2a::format_a8r8g8b8);
    ASSERT_EQ(sdk_surface_convert(saved, nullptr, nullptr, picture, nullptr, nullptr, ~0u, 0), 0);

    const u8* const block = guest::host(saved->data);
    const auto left = nv2a::texel_block_decode(nv2a::format_dxt1, block);
    // A block of this format takes 8 bytes, so the right neighbour follows directly.
    const auto right = nv2a::texel_block_decode(nv2a::format_dxt1, block + 8);
    // Compares the first row of the block: red, red, blue, blue. Exact equality is possible
    // because full red and full blue survive the 16-bit colours of the block.
    EXPECT_TRUE(std::equal(left.begin(), left.begin() + 4, rows.begin()));
    EXPECT_EQ(right[15], blue);
    d3d_resource_release(picture);
    d3d_resource_release(saved);
}
