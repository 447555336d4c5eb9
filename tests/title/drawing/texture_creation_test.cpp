// Textures from pictures and files: what their texels are, and what is refused.
#include "title/drawing/texture_creation.h"

#include "support/drawing_test.h"
#include "title/drawing/disc_error_screen.h"
#include "title/drawing/image_record.h"
#include "title/drawing/texture_record.h"
#include "title/files/data_file_buffer.h"

using namespace title;

namespace {

// Textures are made either from pictures in memory or from prepared data files, and the tests look
// at the format, level count, pointers and single texels of the resulting record. Picture bytes
// are numbered, so a texel's value tells where it came from, while file bytes are all 7 behind the
// record, so zeros show what was filled in. Records hold their palette and texels in the same
// block behind a head of 128 bytes, which is what the address checks rely on. A refused texture
// comes back as null.
class TextureCreationTest : public DrawingTest {
  protected:
    /// A picture with numbered bytes.
    static Ptr<ImageRecord> picture(PixelFormat format, u32 width, u32 height, u32 levels, u32 size) {
        const Ptr<ImageRecord> image = heap_new<ImageRecord>();
        *image = {.format = format, .width = width, .height = height, .level_count = levels};
        image->pixels = heap_new<u8>(size);
        for (u32 i = 0; i < size; ++i) {
            // The cast wraps, so byte 256 is 0 again; the offsets that the tests check stay below
            // that.
            image->pixels[i] = static_cast<u8>(i);
        }
        return image;
    }

    static constexpr PixelFormat with_alpha{.red = {0xFF0000}, .alpha = {0xFF000000}};
};

TEST_F(TextureCreationTest, PicturesKeepTheirTexels) {
    const u32 before = *texture_count;
    // The size is that of three levels with 4 bytes a texel: 64 for 4 by 4, 16 for 2 by 2 and 4
    // for the last one, 84 in all.
    const Ptr<TextureRecord> record = texture_record_create_from_image(picture(with_alpha, 4, 4, 3, 84));
    ASSERT_TRUE(record);
    EXPECT_EQ(*texture_count, before + 1);
    EXPECT_EQ(record->format, 6u);
    EXPECT_EQ(record->level_count, 3u);
    const Ptr<u8> texels{record->colours.data};
    EXPECT_EQ(texels, (record + 1).as<u8>());
    // Texels are stored in interleaved order: index 2 is column 0 of row 1, which in the picture
    // is texel 4, at byte 16.
    EXPECT_EQ(texels[2 * 4], 4 * 4) << "the third texel is the first one of the second row";
    // The third level starts after 64 + 16 bytes.
    EXPECT_EQ(texels[80], 80) << "the smallest level";
    texture_record_release(record);
    EXPECT_EQ(*texture_count, before);
}

TEST_F(TextureCreationTest, FormatFollowsThePicture) {
    // Four levels are asked for in each case. Compressed pictures stop at three, where 16 has
    // become 4, the side of a compression block. A width of 12 is no power of two, so it gets one
    // level, and with a palette it is refused, written here as format 0.
    const struct {
        PixelFormat format;
        u32 side, texture_format, levels;
    } cases[] = {
        {{.flags = 0x5}, 16, 12, 3},  // of both kinds of compressed pictures the first
        {{.flags = 0x4}, 16, 14, 3},
        {{.red = {0xFF0000}}, 16, 7, 4},
        {{.red = {0xF800}}, 16, 5, 4},
        {{.red = {0xF00}, .alpha = {0xF000}}, 16, 4, 4},
        {with_alpha, 12, 18, 1},  // lies in rows
        {{.flags = PixelFormat::has_palette}, 12, 0, 0},
    };
    for (const auto& [format, side, texture_format, levels] : cases) {
        const Ptr<TextureRecord> record = texture_record_create_from_image(picture(format, side, 16, 4, 2000));
        ASSERT_EQ(static_cast<bool>(record), texture_format != 0) << side;
        if (record) {
            EXPECT_EQ(record->format, texture_format);
            EXPECT_EQ(record->level_count, levels) << texture_format;
        }
    }
}

TEST_F(TextureCreationTest, PalettesHaveAtMost256Colours) {
    const Ptr<ImageRecord> image = picture({.flags = PixelFormat::has_palette}, 8, 8, 1, 64);
    // The picture claims 1000 colours of 3 bytes. The record has room for 256 of 4 bytes, so the
    // texels start at 128 + 1024 = 1152.
    image->palette_count = 1000;
    image->palette = heap_new<u8>(3000);
    for (u32 i = 0; i < 6; ++i) {
        image->palette[i] = static_cast<u8>(i + 1);
    }
    const Ptr<TextureRecord> record = texture_record_create_from_image(image);
    ASSERT_TRUE(record);
    EXPECT_EQ(record->colours.data, record.address + 1152);
    // Colour 1 consists of the bytes 4, 5 and 6. The first becomes the lowest byte, and an opaque
    // alpha is put on top.
    EXPECT_EQ(Ptr<u32>{record->palette.data}[1], 0xFF060504u);
    EXPECT_EQ(Ptr<u8>{record->colours.data}[1], 1);
}

/// A data file with one chunk, whose items are the record, a palette for some formats, and the texels. All bytes of
/// these are 7.
Ptr<DataFileBuffer> prepared_file(const TextureRecord& record, u32 texels_size, u32 palette_size = 0) {
    const Ptr<DataFileBuffer> file = heap_new<DataFileBuffer>();
    file->item_sizes = heap_new<u32>(3);
    // A size of 0 adds no item, so a file without a palette has two items and the texels are the
    // second.
    for (const u32 size : {u32{sizeof(record)}, palette_size, texels_size}) {
        if (size) {
            file->item_sizes[file->item_count++] = size;
        }
    }
    file->data = heap_allocate_uncleared(sizeof(record) + palette_size + texels_size, 128).as<u8>();
    // The filling comes first and also covers the record's place; the record is then written over
    // it.
    std::memset(file->data.get(), 7, sizeof(record) + palette_size + texels_size);
    *file->data.as<TextureRecord>() = record;
    return file;
}

TEST_F(TextureCreationTest, PreparedTexturesAreNotBelieved) {
    TextureRecord stored{.width = 8, .height = 8, .level_count = 4, .format = 6};
    // A pointer and a callback from a file mean nothing in memory. The record has to come out with
    // both of them null.
    stored.extra_resource = Ptr<hle::GraphicsResource>{0x12345678};
    stored.on_bind = Callback<void(u32, Ptr<TextureRecord>)>{0x12345678};
    // 8 by 8 texels of 4 bytes with all four levels take 256 + 64 + 16 + 4 = 340 bytes.
    const Ptr<TextureRecord> record = texture_record_create_prepared(prepared_file(stored, 340));
    ASSERT_TRUE(record);
    EXPECT_EQ(record->colours.data, record.address + 128);
    EXPECT_FALSE(record->extra_resource || record->on_bind);
    texture_record_release(record);

    // Four bytes less lose the last level, and the count drops to 3. With 224 bytes even the first
    // level lacks one of its eight rows of 32 bytes, and nothing is created.
    EXPECT_EQ(texture_record_create_prepared(prepared_file(stored, 336))->level_count, 3u);
    EXPECT_FALSE(texture_record_create_prepared(prepared_file(stored, 224))) << "without its last row";
    stored.level_count = 0;
    EXPECT_EQ(texture_record_create_prepared(prepared_file(stored, 340))->level_count, 4u) << "all that there are";
    stored.width = 0x10000;
    EXPECT_FALSE(texture_record_create_prepared(prepared_file(stored, 340)));
    // The assignment also resets the fields that are not named, so the format is the one thing
    // left to refuse.
    stored = {.width = 8, .height = 8, .level_count = 1, .format = 200};
    EXPECT_FALSE(texture_record_create_prepared(prepared_file(stored, 340)));
}

TEST_F(TextureCreationTest, WhatAPreparedTextureLacksIsZero) {
    const TextureRecord stored{.width = 8, .height = 8, .level_count = 1, .format = 11};
    // The texels need 64 bytes and get 63, and the palette's 40 bytes are 10 colours. So small a
    // lack is filled with zeros, whereas a whole missing row was refused above.
    const Ptr<TextureRecord> record = texture_record_create_prepared(prepared_file(stored, 63, 40));
    ASSERT_TRUE(record);
    const Ptr<u32> colours{record->palette.data};
    EXPECT_EQ(colours[9], 0x07070707u);
    EXPECT_EQ(colours[10], 0u);
    const Ptr<u8> texels{record->colours.data};
    EXPECT_EQ(texels[62], 7);
    EXPECT_EQ(texels[63], 0);
    texture_record_release(record);
}

TEST_F(TextureCreationTest, FilterModesHaveTheirMeaning) {
    const Ptr<TextureRecord> record = heap_new<TextureRecord>();
    // The columns are the two modes that go in, then the minify, level and magnify filters
    // expected. Mode 5 adds filtering between levels, and the unknown mode 9 acts like 1.
    const u32 cases[][5] = {{0, 0, 1, 0, 1}, {1, 1, 2, 0, 2}, {5, 1, 2, 2, 2}, {9, 9, 2, 0, 2}};
    for (const auto& [minify_mode, magnify_mode, minify, level, magnify] : cases) {
        texture_record_set_filter(record, minify_mode, magnify_mode);
        EXPECT_EQ(record->minify_filter, minify) << minify_mode;
        EXPECT_EQ(record->level_filter, level) << minify_mode;
        EXPECT_EQ(record->magnify_filter, magnify) << magnify_mode;
    }
}

TEST_F(TextureCreationTest, DiscErrorPictureHasAMessageForEachLanguage) {
    *disc_error_pixels = heap_new<u8>(0x40000);
    const Ptr<TextureRecord> picture = disc_error_create_picture();
    // The picture points straight at the shared pixels; it has no texels of its own.
    EXPECT_EQ(picture->colours.data, disc_error_pixels->address);
    *disc_error_language = 7;
    // A stored language does not count until the flag says that it was set. Before that, some
    // other language below 7 is returned.
    EXPECT_LT(disc_error_get_language(), 7u);
    *disc_error_language_is_set = true;
    EXPECT_EQ(disc_error_get_language(), 7u);
}

}  // namespace
