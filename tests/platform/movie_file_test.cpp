// Decodes films of known pictures, whole and damaged.
#include "platform/movie_file.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstring>
#include <random>

#include "support/film.h"
#include "support/temporary_folder.h"

namespace {

using platform::MovieFile;

// Makes short films, opens them with MovieFile and checks the decoded pixels, the refusals and how
// damaged files end. open gives an empty text if all went well, else the fault; after that, each
// advance moves on to the next picture until it returns false. pixel reads from the current
// picture, and is_near allows for what compression does to colours.
constexpr u32 largest_side = 4096;

u32 pixel(const MovieFile& movie, u32 x, u32 y) {
    u32 word;
    // The pitch is the length of a row in bytes, and a pixel has four of them.
    std::memcpy(&word, movie.picture().pixels + y * movie.picture().pitch + x * 4, 4);
    return word;
}

bool is_near(u32 a, u32 b) {
    constexpr s32 tolerance = 12;  // what compression may change
    const auto differs = [&](u32 shift) {
        return std::abs(static_cast<s32>(a >> shift & 255) - static_cast<s32>(b >> shift & 255)) > tolerance;
    };
    // Leaves out the top byte, which the test of the pictures compares exactly.
    return !differs(0) && !differs(8) && !differs(16);
}

TEST(MovieFileTest, DecodesEveryPicture) {
    const TemporaryFolder folder;
    // A letter beyond ASCII, a colon and a %s: a name taken for an address or a format would not
    // find the file.
    const std::string path = folder.path / "Fílm: %s.wmv";
    make_film(path, "162 94 20 2");  // of no size that processors like
    MovieFile movie;
    ASSERT_EQ(movie.open(path, largest_side), "");
    EXPECT_EQ(movie.format().width, 162u);
    EXPECT_EQ(movie.format().height, 94u);
    EXPECT_EQ(movie.format().frame_duration, 0.05);
    EXPECT_NEAR(movie.format().duration, 2, 0.1);

    u32 pictures = 0;
    for (; movie.advance(); ++pictures) {
        // The sun crosses eight fields in 40 pictures: 0 to 4 have it in field 0, 5 to 9 in field
        // 1, and 39 in field 7.
        const u32 sun = pictures * 8 / 40;
        for (u32 place = 0; place < 8; ++place) {
            // A field is about 20 pixels wide, so 10 more than its left edge is near its middle.
            const u32 colour = pixel(movie, place * 162 / 8 + 10, 20);
            EXPECT_EQ(colour >> 24, 255u);
            EXPECT_PRED2(is_near, colour, place == sun ? film_sun : film_sky) << std::hex << colour;
        }
        EXPECT_PRED2(is_near, pixel(movie, 161, 93), film_sea) << std::hex << pixel(movie, 161, 93);
    }
    EXPECT_EQ(pictures, 40u);
    // The end stays the end when asked again.
    EXPECT_FALSE(movie.advance());
}

TEST(MovieFileTest, RefusesWhatIsNoMovie) {
    const TemporaryFolder folder;
    const auto fault = [&](const char* name, u32 side) { return MovieFile().open(folder.path / name, side); };
    EXPECT_NE(fault("missing.wmv", largest_side), "");
    folder.write("text.wmv", "Some text that is longer than the name of any format, and then goes on for a while");
    EXPECT_NE(fault("text.wmv", largest_side), "");
    make_film(folder.path / "large.wmv", "128 64 10 1");
    EXPECT_EQ(fault("large.wmv", 128), "");
    EXPECT_EQ(fault("large.wmv", 127), "pictures of 128 x 64");
}

TEST(MovieFileTest, PlaysDamagedFilesToAnEnd) {
    const TemporaryFolder folder;
    make_film(folder.path / "whole.wmv", "64 48 10 2");
    const std::string whole = folder.read("whole.wmv");
    ASSERT_NE(whole, "");
    // The fixed seed makes the same damage in each run, so a failure can be repeated.
    std::mt19937 random(3);
    const auto begin = std::chrono::steady_clock::now();
    for (u32 round = 0; round < 200; ++round) {
        std::string damaged = whole;
        if (round % 4 == 0) {
            damaged.resize(random() % whole.size());
        }
        // Some only have wrong pictures, others also wrong headers.
        const size_t first = round % 2 ? 0 : std::min<size_t>(1000, damaged.size());
        // Changes 1 to 30 bytes. In an even round, a file cut to 700 bytes has first = 700 and
        // gets no changes; without that check the remainder would be taken by zero.
        for (u32 i = 0; i < 1 + round % 30 && first < damaged.size(); ++i) {
            damaged[first + random() % (damaged.size() - first)] = static_cast<char>(random());
        }
        folder.write("damaged.wmv", damaged);
        MovieFile movie;
        if (movie.open(folder.path / "damaged.wmv", largest_side).empty()) {
            u32 pictures = 0;
            while (movie.advance()) {
                // The whole film has 20 pictures, so 1000 are a sign that advance finds no end.
                EXPECT_LE(++pictures, 1000u);
            }
        }
    }
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(60));
}

}  // namespace
