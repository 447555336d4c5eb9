// Music from files: what is heard while a thread reads ahead, and that nothing is left behind.
#include "title/sound/sound_stream.h"

#include <chrono>
#include <random>
#include <thread>

#include "hle/system_calls.h"
#include "support/title_sound_test.h"
#include "title/drawing/render_device.h"
#include "title/sound/sound_stream_worker.h"
#include "title/system/title_lock.h"
#include "title/system/title_thread.h"

using namespace title;

namespace {

// Plays files through streams whose packets are filled by a worker thread while the test takes the
// mixed output. Opening, reading and closing happen on the worker, so the tests wake it and wait
// for a status before they judge what is heard. Streams in use and streams waiting to be closed
// are in two lists guarded by one lock, and tests that release streams check that those lists run
// empty. The worker is started for each test and ended after the last stream has been closed.
constexpr u32 once = 0, in_a_loop = SoundStream::loops, at_once = SoundStream::starts_by_itself;
// A block has 64 frames, so a packet has 1024 * 64 = 65,536.
constexpr u32 packet_blocks = 1024;  // in 65,536 frames

class SoundStreamTest : public TitleSoundTest {
  protected:
    void SetUp() override {
        TitleSoundTest::SetUp();
        sound_stream_worker_start();
    }
    // Streams left over from a failed test are released as well. The worker closes them, so it may
    // be told to end only once that is done, and it must be gone before the base class tears down.
    void TearDown() override {
        release_all();
        sound_stream_wait_for_releases();
        *stream_worker_ends = true;
        sound_stream_worker_wake();
        hle::sdk_object_wait((*stream_worker)->handle, 0xFFFFFFFF);
        TitleSoundTest::TearDown();
    }

    static void release_all() {
        const TitleLockScope lock(*stream_lock);
        for (const Ptr<ListHead> list : {active_streams, closed_streams}) {
            for (Ptr<ListNode> node = list->first; node;) {
                const Ptr<SoundStream> stream = node->owner.as<SoundStream>();
                // The next node is read before the release, which may take this one out of the
                // list.
                node = node->next;
                sound_stream_release(stream);
            }
        }
    }

    static Ptr<SoundStream> open(const char* name, u32 flags = at_once) {
        return sound_stream_open(GuestText(name), 0, static_cast<u16>(flags));
    }

    /// Lets the worker go on until something is so.
    template <class Condition>
    static void wait_until(Condition condition) {
        // Each round wakes the worker and sleeps a millisecond, so a condition that stays false
        // fails after about five seconds instead of hanging the test.
        for (int i = 0; i < 5000 && !condition(); ++i) {
            sound_stream_worker_wake();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(condition());
    }
    static void wait_for(Ptr<SoundStream> stream, SoundStreamStatus status) {
        wait_until([&] { return sound_stream_get_status(stream) == status; });
    }

    /// Waits until no packet is missing.
    static void fill(Ptr<SoundStream> stream) {
        wait_until([&] {
            // A packet state of 0 is one that waits for data. A file that has been read to its end
            // leaves such packets for good, so that ends the wait too.
            return stream->is_read_out || !std::count(stream->packet_states, std::end(stream->packet_states), 0u);
        });
    }

    /// How loud each of two tones is in every packet of 65,536 frames, as letters: l, h, or - for silence.
    static std::string hear_packets(Ptr<SoundStream> stream, int count) {
        std::string heard;
        for (int i = 0; i < count; ++i) {
            // Listening takes sound faster than real time, so the worker has to catch up before
            // each packet or gaps would be heard as silence.
            fill(stream);
            const Sound sound = listen(packet_blocks * audio::adpcm_frames)[0];
            heard += amplitude_at(sound, low) > audible ? 'l' : amplitude_at(sound, high) > audible ? 'h' : '-';
        }
        return heard;
    }

    static u32 count(Ptr<ListHead> list) {
        u32 result = 0;
        for (Ptr<ListNode> node = list->first; node; node = node->next) {
            ++result;
        }
        return result;
    }
};

TEST_F(SoundStreamTest, PlaysAFileToItsEndAndAgain) {
    std::string file = make_music(low, 4 * packet_blocks);
    write("a.wav", file);
    // Asks for a.adp although just a.wav exists: the name of the original format leads to the
    // converted file.
    const auto stream = open("a.adp", once);
    wait_for(stream, SoundStreamStatus::ready);
    // Without the flag to start by itself, the stream gets ready but stays silent until it is
    // played.
    EXPECT_EQ(hear_packets(stream, 1), "-");
    sound_stream_play(stream);
    // The file is exactly four packets long, so the fifth is silent.
    EXPECT_EQ(hear_packets(stream, 5), "llll-");
    listen(3 * packet_blocks * audio::adpcm_frames);
    wait_for(stream, SoundStreamStatus::ended);

    // Playing an ended stream begins again at the start of the file, and all four packets are
    // heard once more.
    sound_stream_play(stream);
    wait_for(stream, SoundStreamStatus::playing);
    EXPECT_EQ(hear_packets(stream, 5), "llll-");
    sound_stream_release(stream);
    sound_stream_wait_for_releases();
    EXPECT_EQ(count(active_streams) + count(closed_streams), 0u);
}

TEST_F(SoundStreamTest, LoopsWithoutASeam) {
    // One and a half packets, or 98,304 frames, put the seam in the middle of a packet, where data
    // from the end and the begin of the file meet.
    write("long.wav", make_music(low, 3 * packet_blocks / 2));
    // Ten blocks are 640 frames, so one packet has to repeat the file more than a hundred times.
    write("short.wav", make_music(high, 10));
    const auto stream = open("long.wav", in_a_loop | at_once);
    wait_for(stream, SoundStreamStatus::playing);
    // The first block is skipped, because the step from silence into the tone is not a usual jump.
    listen(block);
    const f32 usual_jump = largest_jump(listen(rate / 10)[0]);
    for (int i = 0; i < 5; ++i) {
        fill(stream);
        // A click at the seam would be a larger step between neighbouring samples than the tone
        // makes by itself. Five packets are 327,680 frames, enough to cross the seam about three
        // times.
        EXPECT_LE(largest_jump(listen(packet_blocks * audio::adpcm_frames)[0]), usual_jump * 1.01f);
    }
    sound_stream_release(stream);
    const auto other = open("short.wav", in_a_loop | at_once);
    wait_for(other, SoundStreamStatus::playing);
    EXPECT_EQ(hear_packets(other, 6), "hhhhhh");
}

TEST_F(SoundStreamTest, VolumePauseAndGroupAreHeard) {
    write("a.wav", make_music(low, 10));
    const auto stream = open("a.wav", in_a_loop | at_once);
    const auto group = sound_group_create();
    sound_stream_set_group(stream, group);
    wait_for(stream, SoundStreamStatus::playing);
    const f64 full = hear(low);
    EXPECT_GT(full, audible);
    sound_stream_set_volume(stream, 0.5f);
    // The volume follows a curve in decibels: 3.5 * 0.75 is 2.625, and 10 to that power is about
    // 422 hundredths, so half volume is 4.2 dB quieter, about 0.62 of the full amplitude.
    EXPECT_NEAR(20 * std::log10(hear(low) / full), -std::pow(10, 3.5 * 0.75) / 100, 0.05);
    sound_group_set_volume(group, 0);
    EXPECT_LT(hear(low), silent);
    // Silencing the group leaves the volume of the stream itself as it was, so both can be set
    // apart from each other.
    EXPECT_EQ(sound_stream_get_volume(stream), 0.5);
    sound_group_set_volume(group, 1);
    // Values above 1 are limited: 7 is heard as loud as full volume.
    sound_stream_set_volume(stream, 7);
    EXPECT_NEAR(hear(low), full, full / 100);
    sound_stream_pause(stream, true);
    EXPECT_LT(hear(low), silent);
    sound_stream_pause(stream, false);
    EXPECT_GT(hear(low), audible);

    sound_stream_release(stream);
    // The group loses the stream at once, without waiting for the worker to close it.
    EXPECT_FALSE(group->streams.first);
    EXPECT_LT(hear(low), silent);
}

// The worker may have done anything between a stop and the next play.
TEST_F(SoundStreamTest, GoesOnWhenItIsPlayedRightAfterAStop) {
    write("a.wav", make_music(low, 10));
    // Thirty delays from 0 to 2900 microseconds catch the worker at different points of opening
    // and reading the file.
    for (int microseconds = 0; microseconds < 3000; microseconds += 100) {
        const auto stream = open("a.wav", in_a_loop);
        std::this_thread::sleep_for(std::chrono::microseconds(microseconds));
        sound_stream_stop(stream);
        // The stop may still be pending when this is called; the play must win, whether or not the
        // file was open by then.
        sound_stream_play(stream);
        wait_for(stream, SoundStreamStatus::playing);
        fill(stream);
        EXPECT_GT(hear(low), audible) << microseconds;
        sound_stream_stop(stream);
        EXPECT_LT(hear(low), silent) << microseconds;
        sound_stream_release(stream);
    }
    sound_stream_wait_for_releases();
    EXPECT_EQ(count(active_streams) + count(closed_streams), 0u);
}

TEST_F(SoundStreamTest, FeedsManyStreamsAtOnce) {
    write("a.wav", make_music(low, 10));
    std::vector<Ptr<SoundStream>> streams;
    // Fifteen streams share one worker, which has to serve them in turn so that each gets to play.
    // They are released one by one while others still run.
    for (int i = 0; i < 15; ++i) {
        streams.push_back(open("a.wav", in_a_loop | at_once));
    }
    for (const auto stream : streams) {
        wait_for(stream, SoundStreamStatus::playing);
        sound_stream_release(stream);
    }
    sound_stream_wait_for_releases();
    EXPECT_EQ(count(active_streams), 0u);
}

TEST_F(SoundStreamTest, FilesWithoutSoundEnd) {
    EXPECT_FALSE(open("missing.wav"));
    // A name of 128 letters is refused just like a missing file, with null.
    EXPECT_FALSE(open(std::string(128, 'a').c_str()));
    sound_stream_play(nullptr);
    EXPECT_EQ(sound_stream_get_status(nullptr), SoundStreamStatus::ended);

    const std::string file = make_music(low);
    // Nothing at all, a bare tag, two cuts within or right after the first 44 bytes, and a whole
    // header with no sound behind it.
    const std::string damaged[] = {"", "RIFF", file.substr(0, 30), file.substr(0, 44), make_music(low, 0)};
    for (const std::string& contents : damaged) {
        write("a.wav", contents);
        // Opening may refuse such a file or give a stream; a stream has to end by itself even
        // though it loops.
        if (const auto stream = open("a.wav", in_a_loop | at_once)) {
            wait_for(stream, SoundStreamStatus::ended);
            // With the file gone, playing the ended stream must leave it ended.
            std::filesystem::remove(folder + "/a.wav");
            sound_stream_play(stream);
            EXPECT_EQ(sound_stream_get_status(stream), SoundStreamStatus::ended);
            sound_stream_release(stream);
        }
    }
    // Only the last 20 bytes are missing, so the stream still has to play what comes before them.
    write("a.wav", file.substr(0, file.size() - 20));
    const auto stream = open("a.wav", at_once);
    wait_for(stream, SoundStreamStatus::playing);
    sound_stream_release(stream);
}

}  // namespace
