// Pictures of every kind that the game loads, damaged ones, and the smaller copies that textures get.
#include "support/disc_test.h"
#include "title/drawing/bmp_decoder.h"
#include "title/drawing/image_record.h"
#include "title/drawing/texture_file.h"
#include "title/drawing/texture_preparation.h"
#include "title/drawing/texture_record.h"
#include "title/drawing/tga_decoder.h"

using namespace title;

namespace {

// Builds TGA and BMP files in memory, writes them to the test's disc and checks what the decoders,
// the preparation and the texture loaders make of them. The Tga header defaults to a 2 by 2
// true-colour picture of 24 bits, so a case names only what differs. Pixels are compared as byte
// strings, and a refused file counts as "none". Around each test the fixture compares the number
// of heap blocks, so a path that forgets to release an image fails even if its pixels are right.
struct Tga {
    u8 type = 2;
    u16 width = 2, height = 2;
    u8 bits = 24;
    // Bit 0x20 says that the top row comes first, and bit 0x10 that rows run from right to left.
    u8 descriptor = 0x20;
    u16 colour_count = 0;
    u8 colour_bits = 0;
};

class PictureFileTest : public DiscTest {
  protected:
    // The blocks are counted before the base fixture is taken down, while the heap still exists as
    // the test left it.
    void TearDown() override {
        EXPECT_EQ(heap()->block_count, blocks_) << "something is still allocated";
        DiscTest::TearDown();
    }
    void SetUp() override {
        DiscTest::SetUp();
        // Taken after the base SetUp, so that its own blocks are not counted as leaks.
        blocks_ = heap()->block_count;
    }

    // Writes the 18 bytes of the header, one byte of ID, then the data. The ID is there so that a
    // decoder that did not skip it would read all the pixels one byte off.
    static std::string tga(const Tga& header, const std::string& data) {
        std::string file;
        append(file, u8{1});  // characters of the ID
        append(file, static_cast<u8>(header.colour_count != 0));
        append(file, header.type);
        append(file, u16{0});
        append(file, header.colour_count);
        append(file, header.colour_bits);
        // The origin of the picture, two numbers of 16 bits each.
        append(file, u32{0});
        append(file, header.width);
        append(file, header.height);
        append(file, header.bits);
        append(file, header.descriptor);
        return file + "I" + data;
    }

    // The pixels begin at byte 58, though the two headers take only 14 + 40 = 54. The gap of four
    // bytes shows whether a decoder follows the offset in the file.
    static std::string bmp(s32 width, s32 height, u16 bits, u32 compression, const std::string& pixels) {
        std::string file = "BM";
        for (const u32 word : {0u, 0u, 58u, 40u, static_cast<u32>(width), static_cast<u32>(height)}) {
            append(file, word);
        }
        append(file, u16{1});
        append(file, bits);
        append(file, compression);
        // The last 20 bytes of the information header, and the gap before the pixels.
        return file + std::string(20 + 4, '\0') + pixels;
    }

    static std::string pixels(Ptr<ImageRecord> image) {
        return {reinterpret_cast<const char*>(image->pixels.get()), image_record_data_size(image)};
    }

    /// The pixels that a decoder finds in a file; "none" when it refuses it.
    std::string decode(Ptr<ImageRecord> (*decoder)(Ptr<char>), const std::string& file) {
        write("picture", file);
        const Ptr<ImageRecord> image = decoder(GuestText("picture"));
        // The pixels are copied before the image is destroyed. A refused file passes null on to
        // image_record_destroy.
        const std::string result = image ? pixels(image) : "none";
        image_record_destroy(image);
        return result;
    }

  private:
    s32 blocks_ = 0;
};

using namespace std::string_literals;

TEST_F(PictureFileTest, DecodesTrueColourTga) {
    // Pixels of 24 bits get a fourth byte of 0. Without descriptor bit 0x20 the rows change
    // places. In packed files 0x82 repeats a pixel 0x02 + 1 = 3 times, and 0x01 is followed by two
    // plain pixels. The run 0x87 would give eight pixels, but is cut to the two that are left. A
    // palette in a true-colour file is skipped. For the largest sides, 65535 * 65535 pixels still
    // fit in 32 bits, but their bytes do not.
    const struct {
        Tga header;
        std::string data, pixels;
    } cases[] = {
        {{}, "abcdefghijkl", "abc\0def\0ghi\0jkl\0"s},
        {{.bits = 32, .descriptor = 0}, "aaaabbbbccccdddd", "ccccddddaaaabbbb"},
        {{.bits = 32, .descriptor = 0x30}, "aaaabbbbccccdddd", "bbbbaaaaddddcccc"},
        {{.type = 10, .bits = 32},
         "\x82"
         "aaaa\0bbbb"s,
         "aaaaaaaaaaaabbbb"},
        {{.type = 10},
         "\x01"
         "abcdef\x87"
         "ghi",
         "abc\0def\0ghi\0ghi\0"s},
        {{.bits = 32, .colour_count = 2, .colour_bits = 24}, "pppqqqaaaabbbbccccdddd", "aaaabbbbccccdddd"},
        {{.bits = 32}, "aaaabbbbccccddd", "none"},
        {{.type = 10, .bits = 32},
         "\x82"
         "aaaa"s,
         "none"},
        {{.type = 10, .bits = 32},
         "\x83"
         "aaa"s,
         "none"},
        {{.bits = 16}, "aabbccdd", "none"},
        {{.width = 0}, "", "none"},
        {{.width = 65535, .height = 65535}, "abc", "none"},
    };
    for (const auto& one : cases) {
        EXPECT_EQ(decode(tga_decode, tga(one.header, one.data)), one.pixels) << one.data;
    }
    // The file ends within the header.
    EXPECT_EQ(decode(tga_decode, "short"), "none");
    EXPECT_FALSE(tga_decode(GuestText("missing")));
}

TEST_F(PictureFileTest, DecodesPalettes) {
    const Tga header{.type = 1, .bits = 8, .colour_count = 2, .colour_bits = 24};
    write("picture", tga(header, "abcdef\0\1\1\2"s));
    Ptr<ImageRecord> image = tga_decode(GuestText("picture"));
    ASSERT_TRUE(image);
    // Decoding keeps the indices and the palette apart; the colours are looked up only in
    // image_record_prepare.
    EXPECT_EQ(image->format.flags, PixelFormat::has_palette);
    EXPECT_EQ(image->format.alpha.mask, 0u);
    EXPECT_EQ(std::string(image->pixels.as<char>().get(), 4), "\0\1\1\2"s);
    EXPECT_EQ(std::string(image->palette.as<char>().get(), 6), "abcdef");
    image_record_prepare(image);
    // Index 2 lies beyond the two colours and becomes four zero bytes. Only the first 16 bytes are
    // compared, as the smaller copy follows them.
    EXPECT_EQ(pixels(image).substr(0, 16), "abc\0def\0def\0\0\0\0\0"s);
    EXPECT_EQ(image->format.flags, PixelFormat::has_smaller_copies);
    image_record_destroy(image);

    // Type 3 holds shades of grey: each byte becomes red, green and blue, with a full alpha.
    write("picture", tga({.type = 3, .bits = 8}, "\x01\x02\x03\x04"));
    image = tga_decode(GuestText("picture"));
    ASSERT_TRUE(image);
    image_record_prepare(image);
    EXPECT_EQ(pixels(image).substr(0, 8), "\1\1\1\xFF\2\2\2\xFF");
    image_record_destroy(image);

    // Three indices for four pixels.
    EXPECT_EQ(decode(tga_decode, tga(header, "abcdef\0\1\1"s)), "none");
}

TEST_F(PictureFileTest, DecodesBmp) {
    // Rows are stored from the bottom up and filled to a multiple of four bytes, so a row of one
    // 24-bit pixel has a byte to spare, which the last row may lack. Other depths than 24 and 32
    // bits, compression and negative heights are refused here. A width of 0x40000000 makes rows of
    // 2^32 bytes, which would wrap to 0 in 32 bits.
    const struct {
        s32 width, height;
        u16 bits;
        u32 compression;
        std::string data, pixels;
    } cases[] = {
        {2, 2, 32, 0, "aaaabbbbccccdddd", "ccccddddaaaabbbb"},
        {1, 2, 24, 0, "abc.def", "def\0abc\0"s},
        {4, 1, 24, 0, "abcdefghijkl", "abc\0def\0ghi\0jkl\0"s},
        {2, 2, 32, 0, "aaaabbbbccccddd", "none"},
        {2, 2, 8, 0, "abcd", "none"},
        {2, 2, 32, 1, "aaaabbbbccccdddd", "none"},
        {2, -2, 32, 0, "aaaabbbbccccdddd", "none"},
        {0x7FFF'FFFF, 0x7FFF'FFFF, 32, 0, "aaaa", "none"},
        {0x4000'0000, 0x4000'0001, 32, 0, "aaaa", "none"},
    };
    for (const auto& one : cases) {
        EXPECT_EQ(decode(bmp_decode, bmp(one.width, one.height, one.bits, one.compression, one.data)), one.pixels)
            << one.data;
    }
    EXPECT_EQ(decode(bmp_decode, "BM"), "none");
}

TEST_F(PictureFileTest, SmallerCopiesAreFiltered) {
    // Sides are halved until the shorter one is 1: 256 by 64 gives 16384 + 4096 + 1024 + 256 + 64
    // + 16 + 4 = 21844 pixels in 7 levels. A side that is no power of two, such as 300, gets no
    // smaller copies, and neither does 2048 by 2.
    const struct {
        u32 width, height, level_count, pixel_count;
    } sizes[] = {{256, 64, 7, 21844}, {4, 16, 3, 84}, {300, 256, 1, 76800}, {2048, 2, 1, 4096}, {1, 1, 1, 1}};
    for (const auto& size : sizes) {
        const Ptr<ImageRecord> image = image_record_create(size.width, size.height, pixel_format_of_bytes(false));
        std::memset(image->pixels.get(), 0xFF, image_record_data_size(image));
        image_record_prepare(image);
        EXPECT_EQ(image->level_count, size.level_count);
        EXPECT_EQ(image_record_pixel_count(image), size.pixel_count);
        const std::span<u32> all = items(image->pixels.as<u32>(), size.pixel_count);
        // The format has no alpha, so the fourth byte, filled with 0xFF above, has to come out as
        // 0 in every level.
        EXPECT_EQ(std::ranges::count(all, 0x00FF'FFFFu), size.pixel_count);
        image_record_destroy(image);
    }

    const Ptr<ImageRecord> image = image_record_create(4, 4, pixel_format_of_bytes(true));
    // The alphas are the squares of the pixel numbers. The largest, 15 * 15 = 225, still fits in a
    // byte.
    for (u32 i = 0; i < 16; ++i) {
        image->pixels.as<u32>()[i] = 0x01000000 * i * i;
    }
    image_record_prepare(image);
    const auto alpha = [&](int i) { return image->pixels.as<u32>()[i] >> 24; };
    // At (2, 2): 25 + 2 * 36 + 49 + 2 * (81 + 2 * 100 + 121) + 169 + 2 * 196 + 225 = 1736
    EXPECT_EQ(alpha(16 + 3), (1736u + 2) >> 4);
    // At (0, 0), with the first row and column twice: 3 * (0 * 3 + 1) + (16 * 3 + 25) = 76
    EXPECT_EQ(alpha(16), (76u + 2) >> 4);
    image_record_destroy(image);
}

TEST_F(PictureFileTest, ConvertsBetweenFormats) {
    PixelFormat format;
    const Ptr<ImageRecord> image = image_record_create(2, 1, pixel_format_of_bytes(true));
    image->pixels.as<u32>()[0] = 0xFF8844CC;
    pixel_format_make(format, 0x8000, 0x7C00, 0x3E0, 0x1F, 0);
    image_record_convert(image, format);
    // Each colour keeps its upper five bits: 0x88 >> 3 = 0x11, 0x44 >> 3 = 8 and 0xCC >> 3 = 0x19.
    // Alpha keeps one.
    EXPECT_EQ(image->pixels.as<u16>()[0], 0x8000 | 0x11 << 10 | 0x8 << 5 | 0x19);
    image_record_convert(image, pixel_format_of_bytes(true));
    // The lost bits come back as zeros, so 0x44 returns as 0x40, 0xCC as 0xC8 and a full alpha as
    // 0x80.
    EXPECT_EQ(image->pixels.as<u32>()[0], 0x808840C8);
    image_record_destroy(image);
}

TEST_F(PictureFileTest, ChangesColoursOfOnePicture) {
    const Tga header{.width = 3, .height = 1};
    const std::string colours = "\x20\x40\xC0\xC0\x30\x60\x60\x60\x60";
    *tga_saturation_shift = -2;
    // All colour is taken out and the lightness stays, halfway between the largest and smallest
    // part: (0x20 + 0xC0) / 2 = 0x70, which is 'p'.
    EXPECT_EQ(decode(tga_decode, tga(header, colours)), "ppp\0xxx\0```\0"s);
    // The setting holds for one picture only; decoding puts it back.
    EXPECT_EQ(*tga_saturation_shift, 0);

    *tga_gamma = 2;
    // The curve maps a byte to a part of full brightness, so 0x60 becomes 0xFF, while the other
    // bytes used here become 0.
    tga_gamma_curve[0x60] = 1;
    EXPECT_EQ(decode(tga_decode, tga(header, colours)), "\0\0\0\0\0\0\xFF\0\xFF\xFF\xFF\0"s);
    EXPECT_EQ(*tga_gamma, 1);

    // The step takes about 3600 samples from all the colours. Hue, lightness and saturation are
    // rounded to bytes, so the way back may be off by a few units.
    for (u32 colour = 0; colour < 0x1000000; colour += 0x1234) {
        const u8 red = colour >> 16, green = colour >> 8 & 0xFF, blue = colour & 0xFF;
        u8 hue, lightness, saturation, back[3];
        tga_colour_to_hls(red, green, blue, hue, lightness, saturation);
        // Saturation comes before lightness here, the other way round than in tga_colour_to_hls.
        tga_hls_to_colour(hue, saturation, lightness, back[0], back[1], back[2]);
        ASSERT_NEAR(back[0], red, 6) << std::hex << colour;
        ASSERT_NEAR(back[1], green, 6) << std::hex << colour;
        ASSERT_NEAR(back[2], blue, 6) << std::hex << colour;
    }
}

TEST_F(PictureFileTest, TexturesComeFromPreparedFilesFirst) {
    /// The sides and the number of levels of the texture in a file; none when it is refused.
    const auto load = [](Ptr<TextureRecord> (*loader)(Ptr<char>), const std::string& name) {
        const Ptr<TextureRecord> texture = loader(GuestText(name));
        const std::vector<u32> size =
            texture ? std::vector{texture->width, texture->height, texture->level_count} : std::vector<u32>();
        // Also called with null, when the loader refused the file.
        texture_file_release(nullptr, texture);
        return size;
    };
    using Size = std::vector<u32>;
    write("sign.tga", tga({}, "abcdefghijkl"));
    write("sign.bmp", bmp(2, 2, 32, 0, "aaaabbbbccccdddd"));
    // Two levels: 2 by 2 and 1 by 1.
    EXPECT_EQ(load(texture_file_load_tga, "sign.tga"), (Size{2, 2, 2}));
    EXPECT_EQ(load(texture_file_load_bmp, "sign.bmp"), (Size{2, 2, 2}));
    // The loader goes by its own format and refuses the contents of a TGA.
    EXPECT_EQ(load(texture_file_load_bmp, "sign.tga"), Size());

    // This size differs from the 2 by 2 of sign.tga, so the result tells which file was used. Its
    // pixels take 4 * 2 * 4 = 32 bytes.
    const TextureRecord record{.width = 4, .height = 2, .level_count = 1, .format = 6};
    std::string stored;
    append(stored, record);
    for (const bool is_divided : {false, true}) {
        const auto write_prepared = [&](const std::string& data) {
            constexpr std::size_t header_size = 12;
            // The record and the pixels lie either in one data file or in two, one after the
            // other, the second without its header of 12 bytes.
            write("sign.tgac",
                  is_divided ? data_file({stored}) + data_file({data}).substr(header_size) : data_file({stored, data}));
        };
        write_prepared(std::string(32, 'a'));
        EXPECT_EQ(load(texture_file_load_tga, "sign.tga"), (Size{4, 2, 1}));
        // These 16 bytes are half of what the record promises, so the loader turns to sign.tga.
        write_prepared("a row is missing");
        EXPECT_EQ(load(texture_file_load_tga, "sign.tga"), (Size{2, 2, 2})) << "which is there, too";
    }
    EXPECT_EQ(load(texture_file_load_tga, "ab"), Size());
    // A name much longer than usual is refused like a missing file.
    EXPECT_EQ(load(texture_file_load_tga, std::string(300, 'a')), Size());
}

/// Every file with a few changed or missing bytes decodes or is refused, and nothing else happens.
TEST_F(PictureFileTest, DamagedFilesDoNoHarm) {
    // A packed TGA, one with a palette and a BMP, so that damage reaches the packets, the indices
    // and the padded rows.
    const std::string files[] = {
        tga({.type = 10, .width = 8, .height = 8, .bits = 32}, std::string(60, '\x87')),
        tga({.type = 1, .bits = 8, .colour_count = 2, .colour_bits = 24}, "abcdef\0\1\1\2"s),
        bmp(4, 4, 24, 0, std::string(48, 'b')),
    };
    // The seed is fixed, so a failure comes back with the same files on every run.
    u32 seed = 1;
    // The lower 16 bits are dropped, as they repeat after short periods in such a generator.
    const auto random = [&](std::size_t limit) { return (seed = seed * 1664525 + 1013904223) / 65536 % limit; };
    for (int i = 0; i < 1000; ++i) {
        std::string file = files[i % 3];
        for (int changes = 0; changes < 3; ++changes) {
            // Only the first 60 bytes are changed, which puts most of the damage into the headers.
            file[random(std::min<std::size_t>(file.size(), 60))] = static_cast<char>(random(256));
        }
        write("picture", file.substr(0, file.size() - random(20)));
        const Ptr<ImageRecord> image = (i % 3 < 2 ? tga_decode : bmp_decode)(GuestText("picture"));
        if (image) {
            // Preparing goes through indices and sizes that the damage may have changed, so it is
            // tried as well.
            image_record_prepare(image);
            image_record_destroy(image);
        }
    }
}

}  // namespace
