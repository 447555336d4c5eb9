// Sound files, whole and damaged.
#include "title/sound/wave_file.h"

#include <random>

#include "support/title_sound_test.h"
#include "title/files/file_stream.h"
#include "title/sound/sound_emitter.h"
#include "title/system/heap.h"

using namespace title;

namespace {

// Writes wave files into the test's folder, loads them back and checks what is found in whole ones
// and what is refused or shortened in damaged ones.
class WaveFileTest : public TitleSoundTest {
  protected:
    Ptr<WaveInfo> load(const std::string& contents) {
        write("a.wav", contents);
        return wave_file_load(GuestText("a.wav"));
    }
};

TEST_F(WaveFileTest, FindsFormatAndSamplesAmongOtherChunks) {
    hle::WaveFormat format = pcm(2, 22050, 8);
    std::string file = make_wave(format, "");
    // Cuts off the eight bytes of the empty data chunk's header, so that other chunks can come
    // before the real one.
    file.resize(file.size() - 8);
    append_chunk(file, "LIST", "a note");
    append_chunk(file, "data", "samples");
    append_chunk(file, "more", "behind them");
    const auto info = load(file);
    ASSERT_TRUE(info);
    EXPECT_EQ(info->format, 1u);
    EXPECT_EQ(info->channel_count, 2u);
    EXPECT_EQ(info->sample_rate, 22050u);
    EXPECT_EQ(info->bits_per_sample, 8u);
    EXPECT_EQ(std::string(info->data.as<char>().get(), info->data_size), "samples");
    wave_file_free(info);

    const auto stream = file_stream_open(GuestText("a.wav"));
    const auto header = wave_file_read_header(stream);
    // The file header takes 12 bytes, the format chunk 8 + 16, the note 8 + 6 and the header of
    // the data chunk 8, so the samples begin at 58.
    EXPECT_EQ(header->data_offset, 12 + 24 + 14 + 8u);
    EXPECT_EQ(header->data_size, 7u);
    // Reading the header must leave the stream at the first sample.
    EXPECT_EQ(file_stream_tell(stream), header->data_offset);
    heap_free(header);
    file_stream_close(stream);

    format.tag = hle::format_adpcm;
    const auto other = load(make_wave(format, "samples"));
    // Samples in another encoding still load, but their format is reported as 0.
    EXPECT_EQ(other->format, 0u);
    wave_file_free(other);
    EXPECT_FALSE(wave_file_load(GuestText("missing.wav")));
}

TEST_F(WaveFileTest, DamagedFilesAreRefusedOrCut) {
    const std::string whole = make_tone(low, 100);
    EXPECT_FALSE(load(whole.substr(0, 44)));
    // Of the 144 bytes 44 are headers, so data_size must shrink to the 100 that are there. With
    // the headers alone the file is refused.
    const auto cut = load(whole.substr(0, 144));
    EXPECT_EQ(cut->data_size, 100u);
    wave_file_free(cut);

    // The fixed seed gives the same 500 files in every run.
    std::mt19937 random(1);
    const u32 used = heap_bytes_in_use(false);
    for (int i = 0; i < 500; ++i) {
        std::string file = whole.substr(0, random() % (whole.size() + 1));
        // Up to five bytes change, all within the first 44, where the sizes and formats stand.
        for (u32 changes = random() % 6; changes && !file.empty(); --changes) {
            file[random() % std::min<std::size_t>(file.size(), 44)] = static_cast<char>(random());
        }
        write("a.wav", file);
        if (const auto sample = sound_emitter_load_file(GuestText("a.wav"))) {
            EXPECT_LE(sample->size, file.size());
            sound_sample_destroy(sample);
        }
    }
    // Refused files must give back whatever was allocated on the way.
    EXPECT_EQ(heap_bytes_in_use(false), used);
}

}  // namespace
