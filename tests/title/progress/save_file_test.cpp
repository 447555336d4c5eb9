// Files of saved games: what is written is read again, and nothing else.
#include "title/progress/save_file.h"
#include "title/progress/save_machine.h"
#include "title/progress/save_manager.h"

#include "hle/d3d8/device.h"
#include "hle/d3d8_calls.h"
#include "hle/system_calls.h"
#include "nv2a/texel_decoding.h"
#include "nv2a/texture_formats.h"
#include "support/disc_test.h"
#include "support/recording_renderer.h"
#include "support/stand_in.h"
#include "title/drawing/texture_record.h"
#include "title/progress/save_record.h"

using namespace title;
namespace fs = std::filesystem;

namespace {

// The size of the data in a test's saved game, without the 24 bytes that the file has in front of
// it.
constexpr u32 length = 3000;

// Writes and reads saved games through one record, which each helper closes again whatever the
// result was. A test can therefore change the file on the host between two calls.
class SaveFileTest : public DiscTest {
  protected:
    void SetUp() override {
        DiscTest::SetUp();
        data = heap_allocate(length).as<u8>();
        for (u32 i = 0; i < length; ++i) {
            // The pattern takes on each byte value once in 256 bytes, so bytes that are shifted or
            // left out show up in the comparison.
            data[i] = static_cast<u8>(i * 7);
        }
    }

    SaveFileResult create(const char* name, Ptr<SaveExtras> extras = nullptr) {
        const SaveFileResult result = save_file_create(-1, GuestText(name), length, record, extras);
        save_file_close(record);
        return result;
    }
    SaveFileResult save(const char* name) {
        SaveFileResult result = save_file_open(-1, GuestText(name), record);
        // A result other than zero is a failure. When the opening fails, its result is kept and
        // nothing is written.
        result = result ? result : save_file_write(record, data, length);
        save_file_close(record);
        return result;
    }
    SaveFileResult read(const char* name) {
        SaveFileResult result = save_file_open(-1, GuestText(name), record);
        result = result ? result : save_file_read(record, buffer, length);
        save_file_close(record);
        return result;
    }

    /// The file on the host, whatever folder it is in.
    fs::path file(const std::string& name) const {
        // Looks through all folders below, and returns an empty path if there is no such file.
        for (const auto& entry : fs::recursive_directory_iterator(folder + "/saves")) {
            if (entry.path().filename() == name) {
                return entry.path();
            }
        }
        return "";
    }

    Ptr<SaveFileRecord> record;
    Ptr<u8> data;
    const Ptr<u8> buffer{0x320000u};
};

TEST_F(SaveFileTest, GamesAreCreatedWrittenReadAndDeleted) {
    // Compared again at the end: creating, saving, reading and deleting must give back all the
    // heap blocks they take.
    const u32 blocks = heap()->block_count;
    GuestText name("Slot: 1");
    EXPECT_EQ(save_file_check(-1, name), save_is_missing);
    // The check replaces the colon by a space in the caller's own text. From here on, name and
    // "Slot  1" mean the same game.
    EXPECT_STREQ(Ptr<char>(name).get(), "Slot  1");
    // Saving does not create a file. Without a created game the opening fails and leaves no record
    // behind.
    EXPECT_EQ(save("Slot  1"), save_failed);
    EXPECT_FALSE(record);

    EXPECT_EQ(create("Slot: 1"), save_succeeded);
    EXPECT_EQ(save_file_check(-1, name), save_succeeded);
    EXPECT_EQ(read("Slot  1"), save_is_damaged) << "nothing has been saved yet";
    EXPECT_EQ(save("Slot  1"), save_succeeded);
    // The data follows a header of 24 bytes.
    EXPECT_EQ(fs::file_size(file("Slot  1")), length + 24);
    EXPECT_EQ(read("Slot  1"), save_succeeded);
    EXPECT_EQ(std::memcmp(buffer.get(), data.get(), length), 0);

    EXPECT_EQ(save_file_delete(-1, name), save_succeeded);
    EXPECT_EQ(save_file_delete(-1, name), save_failed);
    EXPECT_EQ(save_file_check(-1, name), save_is_missing);
    EXPECT_EQ(heap()->block_count, blocks);
}

TEST_F(SaveFileTest, DamagedGamesAreNotLoaded) {
    ASSERT_EQ(create("a"), save_succeeded);
    ASSERT_EQ(save("a"), save_succeeded);
    const fs::path path = file("a");
    // Flips the lowest bit of one byte, so a second call with the same offset repairs the file.
    // The stream is closed at the end of each call, which brings the byte to the disk before the
    // game is read.
    const auto change = [&](int offset) {
        std::fstream stream(path, std::ios::in | std::ios::out | std::ios::binary);
        stream.seekg(offset);
        const char byte = static_cast<char>(stream.get() ^ 1);
        stream.seekp(offset).put(byte);
    };
    // Offsets 0 and 19 are in the header, 24 is the first byte of the data and 3023 the last one
    // of the 3024 in the file.
    for (const int offset : {0, 19, 24, 3023}) {
        change(offset);
        EXPECT_EQ(read("a"), save_is_damaged) << offset;
        // A damaged game leaves only zeros in the buffer, although part of it could have been
        // read.
        EXPECT_EQ(std::ranges::count(items(buffer, length), 0), length) << "nobody sees what is damaged";
        change(offset);
        EXPECT_EQ(read("a"), save_succeeded) << offset;
    }
    // One byte too few and one too many. Saving refuses such a file as well and does not bring it
    // back to its size.
    for (const u32 wrong_size : {length + 23, length + 25}) {
        fs::resize_file(path, wrong_size);
        EXPECT_EQ(read("a"), save_is_damaged);
        EXPECT_EQ(save("a"), save_is_damaged);
    }
    // Without its file the game is damaged and not missing, since the rest of the save is still
    // there. Creating it again is enough to mend it.
    fs::remove(path);
    const GuestText name("a");
    EXPECT_EQ(save_file_check(-1, name), save_is_damaged);
    EXPECT_EQ(create("a"), save_succeeded);
    EXPECT_EQ(save_file_check(-1, name), save_succeeded);
}

TEST(SaveRecordTest, ListsCopeWithAnyContent) {
    const auto game = std::make_unique<SaveRecord>();
    // Both texts are filled to their last character, with no zero at the end, so the reading must
    // stop at the end of each array.
    std::ranges::fill(game->time_text, '5');
    std::ranges::fill(game->date_text, '7');
    EXPECT_EQ(save_record_date(*game), "77777777777777777777777777777777  55555555555555555555555555555555");
    // The share is cut off and not rounded, so 41.9 gives 41%. Values above 1 end at 100%, and
    // negative ones and NAN at 0%.
    for (const auto& [score, text] : {std::pair(0.419f, "41%"), {2.5f, "100%"}, {-0.03f, "0%"}, {NAN, "0%"}}) {
        game->progress.completion_score = score;
        EXPECT_EQ(save_record_share(*game), text);
    }
}

TEST_F(SaveFileTest, TheTimeOfTheLastSaveIsKnown) {
    ASSERT_EQ(create("a"), save_succeeded);
    constexpr std::chrono::seconds written(1046394123);  // on February 28th, 2003, at 1:02:03
    fs::last_write_time(file("a"), fs::file_time_type::clock::from_sys(std::chrono::sys_seconds(written)));
    // In TZ the sign is the reverse of the usual one: -3 lies east of Greenwich, so 1:02:03
    // becomes 4:02:03.
    setenv("TZ", "Island-3", 1);  // three hours ahead
    tzset();
    ASSERT_EQ(save_file_open(-1, GuestText("a"), record), save_succeeded);
    // The zone is taken back before the time is asked for. The hour is still 4, so the local time
    // was worked out when the file was opened.
    unsetenv("TZ");
    tzset();
    DateTime time{};
    EXPECT_EQ(save_file_get_time(record, time), 0u);
    const u16 parts[] = {time.seconds, time.minutes, time.hours, time.day, time.month, time.year};
    EXPECT_TRUE(std::ranges::equal(parts, std::initializer_list<u16>{3, 2, 4, 28, 2, 2003}));
    EXPECT_EQ(save_file_get_time(nullptr, time), 1u);
    // Writing renews the time in the open record, so the year is the present one without opening
    // the file again.
    EXPECT_EQ(save_file_write(record, data, length), save_succeeded);
    save_file_get_time(record, time);
    EXPECT_GT(time.year, 2003);
    save_file_close(record);
}

TEST_F(SaveFileTest, SpaceIsCountedInBlocks) {
    u32 free = 0;
    save_device_get_free_blocks(-1, free);
    SaveSpaceReport report;
    EXPECT_EQ(save_device_check_space(-1, 0, nullptr, report), save_succeeded);
    EXPECT_EQ(report.needed, 0u);
    // A block has 16 KB, and the header of 24 bytes counts too. 16360 + 24 bytes fill exactly one
    // block, and one byte more needs a second.
    EXPECT_EQ(save_device_check_space(-1, (16 << 10) - 24, nullptr, report), save_succeeded);
    EXPECT_EQ(report.needed, 1u);
    EXPECT_EQ(save_device_check_space(-1, (16 << 10) - 23, nullptr, report), save_succeeded);
    EXPECT_EQ(report.needed, 2u);
    std::strcpy(save_drive.get(), "X:");  // has less than a gigabyte
    // In 32 bits, 0xFFFFFFFF + 24 would wrap around to 23 and seem to fit into one block. The size
    // must be seen as too large instead.
    EXPECT_EQ(save_device_check_space(-1, 0xFFFFFFFF, nullptr, report), save_device_is_full);
    EXPECT_EQ(save_file_create(-1, GuestText("a"), 0xFFFFFF00, record, nullptr), save_device_is_full);
}

TEST_F(SaveFileTest, ANewSaveGetsItsPicture) {
    constexpr u32 side = 8, red = 0xFF0000, palette_indices = 11;
    // Making the picture needs a renderer. It is taken away again at the end, since the device is
    // shared with other tests.
    d3d::g_device.backend = std::make_unique<RecordingRenderer>();
    const Ptr<void> memory = hle::sdk_contiguous_allocate(2048, ~0u, 0, 4);
    const Ptr<u32> colours = memory.as<u32>();
    // The memory holds a palette of 256 colours, 1024 bytes, and the texels after it. Each texel
    // is the index 5, so the whole picture has the one colour set below.
    std::fill_n((colours + 256).as<u8>().get(), side * side, u8{5});
    colours[5] = red;  // its alpha does not count
    const Ptr<SaveExtras> extras = heap_new<SaveExtras>();
    const Ptr<TextureRecord> picture = heap_new<TextureRecord>();
    extras->picture = picture;
    const auto texture = Ptr<hle::TextureHeader>::of(picture->colours);
    hle::d3d_texture_set_header(side, side, 1, 0, palette_indices, 0, texture, 0, 0);
    hle::d3d_resource_set_data(texture, colours + 256);
    hle::d3d_palette_set_header(Ptr<hle::GraphicsResource>::of(picture->palette), 0, colours);

    std::string path;
    u32 last_texel = 0;
    // Catches the picture before it goes to a file. DXT1 packs 4 by 4 texels into 8 bytes, so the
    // 8 by 8 picture has four blocks. The last one begins at byte 24, and its texel 15 is the far
    // corner.
    stand_in(hle::sdk_packed_texture_write, [&](Ptr<void> surface, Ptr<char> file, u32) {
        path = file.get();
        const u32 last_block = surface.as<hle::SurfaceHeader>()->data + 3 * 8;
        last_texel = nv2a::texel_block_decode(nv2a::format_dxt1, guest::host(last_block))[15];
        return 0;
    });
    EXPECT_EQ(create("a", extras), save_succeeded);
    // The palette entry has an alpha of 0, yet the saved picture must be opaque.
    EXPECT_EQ(last_texel, 0xFF00'0000 | red);
    EXPECT_TRUE(path.starts_with("U:\\") && path.ends_with("\\saveimage.xbx")) << path;
    d3d::g_device.backend.reset();
    hle::sdk_contiguous_free(memory);
}

TEST_F(SaveFileTest, AnotherDeviceIsNoticed) {
    // Starts as neither 0 nor 1, so both answers below must really have been written.
    u32 differs = 5;
    EXPECT_EQ(save_machine_check_signature(0, differs), 0u);
    EXPECT_EQ(differs, 0u);
    *scanned_device_signature = 1;
    save_machine_check_signature(0, differs);
    EXPECT_EQ(differs, 1u);
    save_machine_report_free_space(0);
    EXPECT_GT(save_space_report->free, 0u);
}

}  // namespace
