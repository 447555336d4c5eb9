// Streams: packets that play without a gap, and what the title hears of them.
#include "hle/dsound/stream_packets.h"

#include "kernel/dispatcher.h"
#include "support/sound_test.h"

using namespace hle;

namespace {

// Queues packets on streams, mixes them with listen, and checks both the sound and what the title
// is told. Finished packets write their notes or set their event while mixing, but callbacks wait
// until dsound_callbacks_run, a flush, an end mark on an empty queue or the last release. The
// callback note_packet gathers its calls in reports, which the tests share and SetUp empties.
// Packets that are cut short are reported as flushed instead of done.
struct Report {
    u32 stream_context, packet_context, status;
    bool operator==(const Report&) const = default;
};
// Outside the fixture, because the callback is a plain function that gets nothing but its three
// numbers.
std::vector<Report> reports;

void note_packet(u32 stream_context, u32 packet_context, u32 status) {
    reports.push_back({stream_context, packet_context, status});
}
GUEST_STDCALL(sub_001EB910, note_packet);

class StreamTest : public SoundTest {
  protected:
    // The mixer writes here when a packet is finished, so the notes lie in guest memory and must
    // outlive the packet.
    struct Notes {
        u32 completed_size, status;
    };

    void SetUp() override {
        SoundTest::SetUp();
        reports.clear();
    }

    /// Queues samples with a context; returns the call's result.
    u32 queue(Ptr<void> stream, const std::vector<s16>& samples, u32 context = 0, Ptr<Notes> notes = nullptr) {
        // The description ends with this call, while the samples and notes it points to are still
        // needed until the packet is finished.
        const GuestLocal<StreamPacket> packet;
        packet->data = place(samples);
        packet->size = static_cast<u32>(2 * samples.size());
        if (notes) {
            packet->completed_size = Ptr<u32>::of(notes->completed_size);
            packet->status = Ptr<u32>::of(notes->status);
        }
        // A stream without a callback takes this number as the address of an event.
        packet->context = context;
        return dsound_stream_packet_queue(stream, packet, nullptr);
    }
};

TEST_F(StreamTest, PacketsJoinIntoOneSound) {
    const std::vector<s16> wave = tone(441, 44100, 8820);
    const Ptr<void> stream = create_stream(pcm(1, 44100));
    u32 begin = 0;
    // The sizes add up to the wave's 8820 samples. Empty packets and packets of one sample put the
    // borders where reading the next sample is hardest.
    for (const u32 size : {1u, 2u, 700u, 0u, 0u, 5u, 3000u, 0u, 1u, 5111u}) {
        EXPECT_EQ(queue(stream, {wave.begin() + begin, wave.begin() + begin + size}), sound_done);
        begin += size;
    }
    // The same wave in one piece goes to the right side and the stream to the left, so the two can
    // be compared frame by frame.
    const Ptr<void> buffer = create_buffer(pcm(1, 44100), wave);
    set_mix_bins(buffer, {{1, 0}});
    set_mix_bins(stream, {{0, 0}});
    dsound_buffer_play(buffer, 0, 0, 0);
    // 8820 samples at 44100 hertz last 0.2 seconds, which is 9600 frames of the mix.
    const std::vector<Sound> heard = listen(9600);
    EXPECT_NEAR(amplitude_at({heard[0].begin() + 480, heard[0].begin() + 9120}, 441), 0.5, 0.01);
    for (u32 i = 0; i < heard[0].size(); ++i) {
        ASSERT_NEAR(heard[0][i], heard[1][i], 1e-6) << "frame " << i;
    }
}

TEST_F(StreamTest, ReportsPacketsInTheirOrder) {
    const GuestLocal<std::array<Notes, 3>> notes;
    const Ptr<void> stream = create_stream(pcm(1, 48000), note_packet, 2);
    const Ptr<void> other = create_stream(pcm(1, 48000), note_packet);
    for (u32 i = 0; i < 3; ++i) {
        EXPECT_EQ(queue(stream, std::vector<s16>(200), i, Ptr<Notes>::of((*notes)[i])), sound_done);
    }
    queue(other, std::vector<s16>(100), 77);
    // The 9 would remain if the call wrote nothing.
    u32 accepts = 9;
    dsound_stream_get_status(stream, accepts);
    EXPECT_EQ(accepts, 0u) << "more are queued than it asked for";

    // One block is enough for the first 200 frames but not for 400, so the second packet is still
    // playing.
    listen(block);
    EXPECT_EQ((*notes)[0].status, sound_done);
    EXPECT_EQ((*notes)[0].completed_size, 400u);
    EXPECT_EQ((*notes)[1].status, sound_pending);
    EXPECT_TRUE(reports.empty()) << "callbacks wait for the title's thread";

    // A flush reports its own stream only.
    dsound_stream_flush(stream);
    // The flush first hands over the finished packet that was waiting, then the two it cuts short,
    // in the order of queueing.
    EXPECT_EQ(reports, (std::vector<Report>{{stream_context, 0, sound_done},
                                            {stream_context, 1, sound_flushed},
                                            {stream_context, 2, sound_flushed}}));
    EXPECT_EQ((*notes)[2].status, sound_flushed);
    reports.clear();
    dsound_callbacks_run();
    // The other stream's packet ended in the same block, and its report has waited until now.
    EXPECT_EQ(reports, (std::vector<Report>{{stream_context, 77, sound_done}}));
}

TEST_F(StreamTest, SetsAnEventWhenThereIsNoCallback) {
    const GuestLocal<std::array<kernel::DispatcherHeader, 2>> events;
    const Ptr<void> stream = create_stream(pcm(1, 48000));
    for (kernel::DispatcherHeader& event : *events) {
        queue(stream, std::vector<s16>(200), Ptr<kernel::DispatcherHeader>::of(event).address);
    }
    listen(block);
    EXPECT_GT((*events)[0].signal_state, 0);
    EXPECT_EQ((*events)[1].signal_state, 0);
    dsound_stream_flush(stream);
    // A flushed packet sets its event too, or a title waiting for it would hang.
    EXPECT_GT((*events)[1].signal_state, 0);
}

TEST_F(StreamTest, EndsAfterTheMarkAndWaitsWithoutIt) {
    const Ptr<void> stream = create_stream(pcm(1, 48000), note_packet);
    const Voice& voice = *find_voice(stream.address);
    queue(stream, std::vector<s16>(100));
    // The 100 frames are long over after two blocks; an empty queue alone does not end the voice.
    listen(2 * block);
    EXPECT_TRUE(voice.active) << "the title is only late";
    dsound_stream_end_mark(stream);
    EXPECT_FALSE(voice.active);
    EXPECT_EQ(reports.size(), 1u) << "the mark on an empty queue flushes";

    queue(stream, std::vector<s16>(300));
    // With 300 frames still queued the mark ends nothing yet: the voice lives through the first
    // block and stops in the second.
    dsound_stream_end_mark(stream);
    listen(block);
    EXPECT_TRUE(voice.active);
    listen(block);
    EXPECT_FALSE(voice.active);
}

TEST_F(StreamTest, PausesWithoutAClick) {
    const Ptr<void> stream = create_stream(pcm(1, 48000));
    queue(stream, std::vector<s16>(10000, 16384));
    Sound heard;
    for (const u32 pause : {0u, 1u, 0u}) {
        dsound_stream_pause(stream, pause);
        const Sound part = listen(2 * block)[0];
        heard.insert(heard.end(), part.begin(), part.end());
        EXPECT_NEAR(heard.back(), pause ? 0 : 0.5, 1e-3);
    }
    // The parts are joined, so their borders count too. A fade covers 0.5 in one block, which
    // makes 0.5 / block the largest step.
    EXPECT_LT(largest_jump(heard), 0.5f / block + 1e-4f);
}

TEST_F(StreamTest, FullQueuesRefuseAndForget) {
    constexpr u32 most_callbacks = 1024;
    const Ptr<void> stream = create_stream(pcm(1, 48000), note_packet);
    // Fills the queue of waiting callbacks exactly, provided that max_packets divides 1024.
    for (u32 done = 0; done < most_callbacks; done += max_packets) {
        for (u32 i = 0; i < max_packets; ++i) {
            EXPECT_EQ(queue(stream, {}), sound_done);
        }
        // One packet more than max_packets is refused, and it must not lead to a report.
        EXPECT_EQ(queue(stream, {}), sound_failed);
        listen(block);
    }
    const GuestLocal<Notes> notes;
    queue(stream, {}, 0, notes);
    testing::internal::CaptureStderr();
    listen(block);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "[DSOUND] completion queue full, packet callback dropped\n");
    // Only the callback is lost; the packet's status is still written.
    EXPECT_EQ(notes->status, sound_done);
    dsound_callbacks_run();
    EXPECT_EQ(reports.size(), most_callbacks);
}

TEST_F(StreamTest, TheLastReleaseReportsWhatIsLeft) {
    const Ptr<void> stream = create_stream(pcm(1, 48000), note_packet);
    queue(stream, std::vector<s16>(100), 5);
    // The stream begins with one reference, so this makes two.
    EXPECT_EQ(dsound_stream_reference_add(stream), 2u);
    EXPECT_EQ(dsound_stream_release(stream), 1u);
    EXPECT_TRUE(reports.empty());
    EXPECT_EQ(dsound_stream_release(stream), 0u);
    // The last release runs the callback itself, without dsound_callbacks_run.
    EXPECT_EQ(reports, (std::vector<Report>{{stream_context, 5, sound_flushed}}));
}

}  // namespace
