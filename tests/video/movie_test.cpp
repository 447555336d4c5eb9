// Plays films without a window, and looks at what is drawn when.
#include "video/movie.h"

#include <gtest/gtest.h>

#include <cstring>

#include "gpu/picture_file.h"
#include "support/film.h"
#include "support/temporary_folder.h"

namespace {

class MovieTest : public testing::Test {
  protected:
    void SetUp() override { ASSERT_TRUE(device); }

    // Copies the back buffer as one block, which relies on its rows following each other without
    // padding, so that pixel (x, y) is at y * 80 + x.
    std::vector<u32> picture() {
        movie.render();
        d3d8::Locked locked;
        device->back_buffer()->lock(locked, nullptr, true);
        std::vector<u32> pixels(device->width() * device->height());
        std::memcpy(pixels.data(), locked.data, pixels.size() * 4);
        device->back_buffer()->unlock();
        return pixels;
    }

    // The order matters: the movie is built on the device, and destruction runs backwards, so the
    // movie goes before both device and folder.
    const TemporaryFolder folder;
    const std::unique_ptr<d3d8::Device> device = d3d8::Device::create({.width = 80, .height = 60});
    video::Movie movie{*device};
};

TEST_F(MovieTest, KeepsThePaceOfTheFilm) {
    make_film(folder.path / "film.wmv", "160 120 25 1");
    ASSERT_TRUE(movie.open(folder.path / "film.wmv"));
    const struct {
        f64 seconds;
        u32 pictures;  // that the film has had by then
    } steps[] = {{0.1, 3}, {0.01, 3}, {0.01, 4}, {0, 4}, {0.2, 9}, {5, 15}, {0.25, 21}};
    // At 25 pictures a second the first is due at 0 and the fourth at 0.12, so 0.11 seconds still
    // give three. The step of 5 seconds counts as about 0.25: from 0.32 the film gets to 0.57,
    // which is picture 15, not to its end.
    for (const auto& [seconds, pictures] : steps) {
        EXPECT_TRUE(movie.update(seconds));
        EXPECT_EQ(movie.pictures(), pictures) << "after " << seconds;
    }
    EXPECT_FALSE(movie.update(0.25)) << "the film has ended";
    EXPECT_EQ(movie.pictures(), 25u);
}

TEST_F(MovieTest, CoversTheWholePicture) {
    make_film(folder.path / "film.wmv", "160 120 25 1");
    ASSERT_TRUE(movie.open(folder.path / "film.wmv"));
    EXPECT_EQ(picture()[0], 0u) << "nothing is drawn before the first picture";
    ASSERT_TRUE(movie.update(0));
    const std::vector<u32> pixels = picture();
    // Film compression loses detail, so only the top two bits of red, green and blue must agree:
    // 0x80 and 0xBF pass as equal.
    const auto shows = [&](u32 x, u32 y, u32 colour) { return ((pixels[y * 80 + x] ^ colour) & 0xC0C0C0) == 0; };
    EXPECT_TRUE(shows(0, 0, film_sun));
    EXPECT_TRUE(shows(79, 0, film_sky));
    EXPECT_TRUE(shows(0, 59, film_sea));
    EXPECT_TRUE(shows(79, 59, film_sea));
}

TEST_F(MovieTest, RefusesWhatIsNoFile) {
    EXPECT_FALSE(movie.open(folder.path / "missing.wmv"));
    EXPECT_FALSE(movie.open(folder.path));
    EXPECT_FALSE(movie.update(0));
    EXPECT_FALSE(movie.save_picture(folder.path / "picture.bmp"));
}

TEST(PictureFile, HasRowsOfWholeWords) {
    const TemporaryFolder folder;
    // Rows are 16 bytes apart, so the fourth word of each is padding that must stay out of the
    // file.
    const u32 pixels[] = {0xFF010203, 0x040506, 0x070809, 0, 0x0A0B0C, 0x0D0E0F, 0x101112, 0};
    ASSERT_TRUE(gpu::picture_file_write(folder.path / "picture.bmp", {pixels, 3, 2, 16}));
    const std::string file = folder.read("picture.bmp");
    ASSERT_EQ(file.size(), 54u + 2 * 12);
    // The bottom row comes first, blue before green and red: 0x0A0B0C becomes 0C 0B 0A. Nine bytes
    // a row are filled up to 12.
    EXPECT_EQ(file.substr(54),
              std::string("\x0C\x0B\x0A\x0F\x0E\x0D\x12\x11\x10\0\0\0\3\2\1\6\5\4\x09\x08\x07\0\0\0", 24));
    EXPECT_FALSE(gpu::picture_file_write(folder.path / "missing/picture.bmp", {pixels, 3, 2, 16}));
}

}  // namespace
