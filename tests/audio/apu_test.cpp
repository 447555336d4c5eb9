// The sound chip, driven as the title does: by registers, methods and records in its memory.
#include <random>

#include "audio/apu_core.h"
#include "audio/apu_dsp.h"
#include "audio/apu_envelope.h"
#include "audio/apu_voices.h"
#include "audio/host_voices.h"
#include "support/guest_test.h"

namespace {

using namespace audio;

// Heard as exactly 0, not merely as very quiet, whereas an attenuation of 385 halves a sound.
constexpr u32 silence = 0xFFF;  // attenuation

// Each test owns one chip and a block of guest memory with the chip's tables at fixed places:
// voices at 0, pages at 0x8000, segments at 0x9000, notifiers at 0xA000 and samples from 0x10000
// on. A test fills a voice's record, turns the voice on with methods and lets whole frames run.
// Time passes only while frames run, so a change to a record or register between two calls of
// listen() is heard from the next frame on.
class ApuTest : public GuestTest {
  protected:
    void SetUp() override {
        GuestTest::SetUp();
        memory_ = kernel::heap_allocate(memory_size, guest::page_size);
        write(VOICES, memory_);
        write(PAGES, memory_ + 0x8000);
        write(SEGMENTS, memory_ + 0x9000);
        write(NOTIFIERS, memory_ + 0xA000);
        // An empty list has to say so, because a register left at zero would name voice 0 as its
        // top.
        for (u32 list = 0; list < list_count; ++list) {
            write(LISTS + list * list_registers, no_voice);
        }
        write(SECTL, 8);
    }
    void TearDown() override { kernel::heap_free(memory_); }

    u32 read(u32 offset) const { return mcpx_apu_read(*apu_, offset); }
    void write(u32 offset, u32 value) { mcpx_apu_write(*apu_, offset, value); }
    void method(u32 number, u32 argument) { fe_method(*apu_, number, argument); }

    // Refers to the record in guest memory itself, so what a test writes here is what the chip
    // finds in its next frame.
    ApuVoice& voice(u32 number) { return voice_record(*apu_, number); }

    /// A voice without envelopes that is heard on the left only.
    ApuVoice& prepare(u32 number) {
        // Clearing the record also clears its loop, its end and its link to the next voice. With
        // an end of 0 the voice plays a single sample, so longer sounds must set their own end
        // after this call.
        ApuVoice& record = voice(number);
        record = {};
        record.sample_kind = static_cast<u32>(SampleKind::signed_16);
        record.container = static_cast<u32>(Container::two_bytes);
        record.attenuations[0] = {15, 0, 15, silence};
        record.attenuations[1] = record.attenuations[2] = {15, silence, 15, silence};
        return record;
    }

    /// Turns a voice on, at the top of a list.
    void turn_on(u32 number, u32 list = 1) {
        // The list is chosen first, since 0x124 names only the voice.
        method(0x120, list << 16);
        method(0x124, number);
    }

    /// Puts samples where the voice's buffer begins.
    template <class T>
    u32 place(const std::vector<T>& samples, u32 offset = 0x10000) {
        // The offset counts bytes, not samples, and its default lies behind the tables. The result
        // is a guest address, as the page and segment methods want it.
        std::copy(samples.begin(), samples.end(), guest::host<T>(memory_ + offset));
        return memory_ + offset;
    }

    /// What the left loudspeaker plays next.
    std::vector<s32> listen(u32 frames) {
        std::vector<s32> heard;
        for (u32 i = 0; i < frames; ++i) {
            // Taken before the frame runs, because running it moves the counter on. The monitor is
            // a ring of slots, hence the remainder.
            const u32 slot = apu_->frame % monitor_frames;
            mcpx_apu_frame(*apu_);
            for (const StereoSample& sample : apu_->monitor[slot]) {
                heard.push_back(sample.left);
            }
        }
        return heard;
    }

    // Reads the last two bytes of a 16-byte record. For the second list of voice 9 that is 32 + 64
    // * 9 + 16 + 14 = 638 bytes behind the begin of the notifiers.
    u16 notifier(u32 number, u32 list) {
        return *guest::host<u16>(memory_ + 0xA000 + 32 + 64 * number + 16 * list + 14);
    }

    static constexpr u32 memory_size = 0x40000;
    std::unique_ptr<MCPXAPUState> apu_ = std::make_unique<MCPXAPUState>();
    u32 memory_ = 0;
};

/// Samples that tell their places, as the monitor has them.
std::vector<s16> ramp(s16 begin, u32 count) {
    // The first sample is begin + 10, so a ramp from 0 can be told from silence at once. Such a
    // ramp may have up to 3276 samples before it leaves the range of s16.
    std::vector<s16> samples(count);
    std::generate(samples.begin(), samples.end(), [&] { return begin += 10; });
    return samples;
}

// Scaling by the volume may cost one unit, so that much is allowed. If too little was heard, at()
// throws instead of reading past the end.
void expect_heard(const std::vector<s32>& heard, u32 first, const std::vector<s16>& samples) {
    for (u32 i = 0; i < samples.size(); ++i) {
        ASSERT_NEAR(heard.at(first + i), samples[i], 1) << "at " << first + i;
    }
}

TEST_F(ApuTest, KeepsRegistersByTheirOffsets) {
    write(0x1500, 0x12345678);
    write(0x1501, 7);
    EXPECT_EQ(read(0x1500), 0x12345678u);
    EXPECT_EQ(read(0x1501), 7u);
    EXPECT_EQ(read(0x1502), 0u);

    // The top bit is no part of the address, so the word lands at memory_ + 4. The address has to
    // be written before the data that goes there.
    write(MEMORY_ADDRESS, 0x8000'0000 | (memory_ + 4));
    write(MEMORY_DATA, 99);
    EXPECT_EQ(*guest::host<u32>(memory_ + 4), 99u);

    // The clock ignores what is written to it. The unsigned difference stays right even if the
    // count wraps between the two reads.
    const u32 before = read(SAMPLE_CLOCK);
    write(SAMPLE_CLOCK, 5);
    EXPECT_LT(read(SAMPLE_CLOCK) - before, 600'000'000u) << "within a minute";
}

TEST_F(ApuTest, RaisesItsInterruptForEnabledNews) {
    // Set directly, because writing ones to this register clears them: 0x60 below takes those bits
    // out of 0x70 and leaves 0x10. Bit 0 then appears as a summary, as 0x10 is enabled together
    // with bit 0 itself.
    apu_->registers[ISTS] = 0x70;
    write(IEN, 0x11);
    write(ISTS, 0x60);
    EXPECT_EQ(read(ISTS), 0x11u);
    EXPECT_TRUE(apu_->interrupt_line);
    write(IEN, 0x10);
    // Writing zero clears no news but works out the summary again. Without bit 0 enabled, 0x10
    // stays pending and the line falls.
    write(ISTS, 0);
    EXPECT_EQ(read(ISTS), 0x10u);
    EXPECT_FALSE(apu_->interrupt_line);
    write(IEN, 0x11);
    write(FECTL, 0x20);
    write(ISTS, 0x10);
    EXPECT_EQ(read(ISTS), 0x11u) << "the front end still waits";
}

TEST_F(ApuTest, PlaysABufferThroughItsPages) {
    const std::vector<s16> samples = ramp(0, 3000);
    // The second page lies before the first one.
    place(std::vector<s16>(samples.begin(), samples.begin() + 1024), 0x12000 + 2048);
    // The buffer starts 2048 bytes into page 0, so 1024 samples fill that page to its end and the
    // rest continue at the begin of page 1. Of the 1100 samples played, 76 come from the second
    // page.
    place(std::vector<s16>(samples.begin() + 1024, samples.end()), 0x11000);
    method(0x804, 0);
    method(0x808, memory_ + 0x12000);
    method(0x804, 1);
    method(0x808, memory_ + 0x11000 + 0x123);  // only whole pages count
    prepare(3);
    // Selects the voice that the 0x3xx methods change. It must be prepared before them, or
    // clearing the record would undo their work.
    method(0x2F8, 3);
    method(0x3A0, 2048);
    // The end is the last sample played, not the one behind it: 1099 gives 1100 samples.
    method(0x3DC, 1099);
    turn_on(3);

    const std::vector<s32> heard = listen(36);
    expect_heard(heard, 0, {samples.begin(), samples.begin() + 1100});
    EXPECT_TRUE(std::all_of(heard.begin() + 1100, heard.end(), [](s32 sample) { return sample == 0; }));
    EXPECT_FALSE(voice(3).is_active);
    EXPECT_EQ(notifier(3, 0), 0x0101);
    EXPECT_EQ(read(ISTS) & 0x60, 0x60u);
}

TEST_F(ApuTest, LoopsAndPausesBuffers) {
    const std::vector<s16> samples = ramp(0, 100);
    method(0x808, place(samples));
    ApuVoice& record = prepare(0);
    record.loops = 1;
    record.loop_start = 60;
    record.end = 99;
    turn_on(0);
    // Pauses voice 0, whose number is in the low bits. The paused frame must not use up samples,
    // for the sound afterwards begins with the first one.
    method(0x140, 1 << 18);
    EXPECT_EQ(listen(1), std::vector<s32>(frame_samples));
    method(0x140, 0);
    const std::vector<s32> heard = listen(6);
    expect_heard(heard, 0, samples);
    // The loop runs from 60 to 99 with both ends included, so it lasts 40 samples and begins again
    // at 100 and 140.
    expect_heard(heard, 100, {samples.begin() + 60, samples.end()});
    expect_heard(heard, 140, {samples.begin() + 60, samples.end()});
}

TEST_F(ApuTest, PlaysStreamsFromTwoLists) {
    // Two segments, then a third in the other list.
    const std::vector<s16> samples = ramp(0, 150);
    const u32 data = place(samples);
    // Makes the following pairs of address and length describe segments 5, 6 and 7. Lengths count
    // samples while addresses count bytes: the second segment begins 50 samples, or 100 bytes,
    // behind the first.
    method(0x190, 5);
    method(0x600, data);
    method(0x604, 50);
    method(0x608, data + 100);
    method(0x60C, 40);
    method(0x610, data + 180);
    method(0x614, 60);
    ApuVoice& record = prepare(9);
    record.is_stream = record.keeps_stream = 1;
    method(0x2F8, 9);
    // The first list takes two segments from number 5, which is 90 samples, and the second takes
    // one from number 7 with the other 60.
    method(0x320, 5 << 8 | 2);
    method(0x35C, 7 << 8 | 1);
    turn_on(9);

    std::vector<s32> heard = listen(3);
    EXPECT_EQ(notifier(9, 0), 0x0101);
    EXPECT_EQ(notifier(9, 1), 0);
    // By now the first list is used up and the second is playing. Emptying the first keeps its
    // segments from being played again after the second.
    method(0x320, 0);
    const std::vector<s32> rest = listen(3);
    heard.insert(heard.end(), rest.begin(), rest.end());
    expect_heard(heard, 0, samples);
    EXPECT_EQ(heard[150], 0);
    EXPECT_EQ(notifier(9, 1), 0x0101);
    EXPECT_TRUE(voice(9).is_active) << "it waits for more";

    voice(9).keeps_stream = 0;
    listen(1);
    EXPECT_FALSE(voice(9).is_active);
}

TEST_F(ApuTest, ReadsEveryKindOfSample) {
    struct Case {
        SampleKind kind;
        Container container;
        std::vector<u8> data;
        s32 heard;
    };
    // Each value is half of full scale, heard as 16383 in either sign. Unsigned bytes have their
    // zero at 128, so 192 is a half. The 24-bit sample ignores its fourth byte, 0x99, and an ADPCM
    // block's first sample comes straight from its header.
    const Case cases[] = {
        {SampleKind::unsigned_8, Container::one_byte, {192}, 16383},
        {SampleKind::signed_16, Container::two_bytes, {0, 0xC0}, -16383},
        {SampleKind::signed_24, Container::four_bytes, {0, 0, 0x40, 0x99}, 16383},
        {SampleKind::signed_32, Container::four_bytes, {0, 0, 0, 0xC0}, -16383},
        {SampleKind::signed_16, Container::adpcm, {0, 0x40, 0, 0}, 16383},
    };
    for (const Case& test : cases) {
        method(0x808, place(test.data));
        ApuVoice& record = prepare(1);
        record.sample_kind = static_cast<u32>(test.kind);
        record.container = static_cast<u32>(test.container);
        turn_on(1);
        EXPECT_EQ(listen(1)[0], test.heard) << "kind " << static_cast<u32>(test.kind);
    }
}

TEST_F(ApuTest, MixesByAttenuationHeadroomAndBin) {
    method(0x808, place(std::vector<s16>(frame_samples, 0x4000)));
    ApuVoice& record = prepare(100);
    record.end = frame_samples - 1;
    record.loops = 1;
    record.bin_0 = 4;
    record.attenuations[0].even = 385;  // 6 dB
    // Headroom of 1 for bin 4 halves what is mixed there. With the 6 dB of the voice, 16384
    // becomes 8192 and then 4096.
    method(0x200 + 4 * 4, 1);
    turn_on(100);
    EXPECT_NEAR(listen(1)[0], 4096, 10);

    // Another voice plays the bin once more, on the right, and clears it.
    ApuVoice& again = prepare(101);
    again.is_multipass = again.clears_bin = 1;
    again.more_channels = 4;
    again.bin_0 = 1;
    // List 3 runs after list 1 within a frame, so this voice finds in the bin what voice 100 has
    // just put there.
    turn_on(101, 3);
    listen(1);
    const StereoSample sample = apu_->monitor[(apu_->frame - 1) % monitor_frames][0];
    EXPECT_EQ(sample.left, 0);
    EXPECT_NEAR(sample.right, 4096, 10);
}

TEST_F(ApuTest, ChangesVolumesWithoutJumps) {
    constexpr s32 height = 16000;
    method(0x808, place(std::vector<s16>(frame_samples, height)));
    ApuVoice& record = prepare(0);
    record.end = frame_samples - 1;
    record.loops = 1;
    turn_on(0);
    EXPECT_NEAR(listen(1)[0], height, 1) << "the first sample is as loud as the others";
    record.attenuations[0].even = silence;
    s32 before = height;
    // The volume slides to its new value over one frame, so each sample falls by about height /
    // frame_samples. The frame after that is wholly silent.
    for (const s32 sample : listen(1)) {
        EXPECT_NEAR(before - sample, height / frame_samples, 2);
        before = sample;
    }
    EXPECT_EQ(listen(1)[0], 0);
}

TEST_F(ApuTest, FiltersHighSounds) {
    std::vector<s16> samples(frame_samples);
    for (u32 i = 0; i < frame_samples; ++i) {
        // The sign changes with every sample, which is the highest pitch the rate can carry. A
        // low-pass must leave less than a tenth of it.
        samples[i] = i % 2 ? 8000 : -8000;
    }
    method(0x808, place(samples));
    ApuVoice& record = prepare(0);
    record.end = frame_samples - 1;
    record.loops = 1;
    record.filter_mode = 1;
    record.filters[0] = {-4096 * 4, 0x8000};
    turn_on(0);
    for (const s32 sample : listen(8)) {
        EXPECT_LT(std::abs(sample), 800);
    }
}

TEST_F(ApuTest, ReportsIdleVoicesWhileOthersPlayOn) {
    method(0x808, place(std::vector<s16>(frame_samples, 1000)));
    ApuVoice& record = prepare(1);
    record.end = frame_samples - 1;
    record.loops = 1;
    prepare(2);
    turn_on(1);
    turn_on(2);
    write(IDLE_TRAP, 0x8000);
    write(IEN, 0x11);
    // Turns voice 2 off. The chip then reports its number as the argument of the trap.
    method(0x128, 2);
    listen(1);
    EXPECT_TRUE(apu_->interrupt_line);
    EXPECT_EQ(read(FECTL), 0xFE0u);
    EXPECT_EQ(read(LAST_METHOD), 0x8000u);
    EXPECT_EQ(read(LAST_ARGUMENT), 2u);
    EXPECT_NEAR(listen(1)[0], 1000, 1);
    // The trap has set mode 0xE0 as well, within 0xFE0, and voice 1 went on playing. The same mode
    // silences everything once the title writes it.
    for (const u32 mode : {0x20, 0x80, 0xE0}) {
        write(FECTL, mode);
        EXPECT_EQ(listen(1)[0], 0) << "halted by the title";
    }
}

TEST_F(ApuTest, KeepsListsWholeWhenAVoiceStartsAgain) {
    method(0x808, place(std::vector<s16>(frame_samples, 1000)));
    // From the fourth turn on, each voice is started while it is still in the list. It has to be
    // unlinked first, or it would be heard twice or cut off the others; each once makes 3 * 1000.
    for (const u32 number : {5, 6, 7, 6, 5, 7}) {
        ApuVoice& record = voice(number);
        const u32 next = record.next;
        // Preparing clears the link, which would lose the voices behind this one, so it is put
        // back.
        prepare(number).next = next;
        record.end = frame_samples - 1;
        record.loops = 1;
        turn_on(number);
    }
    EXPECT_NEAR(listen(1)[0], 3000, 3);
}

TEST_F(ApuTest, StepsEnvelopes) {
    const EnvelopeTimes times{.attack = 1, .delay = 1, .decay = 2, .hold = 1, .sustain = 100};
    Envelope envelope{envelope_delay, first_envelope_count(times, envelope_delay, 0), 0};
    // Counts the steps until the phase changes; the limit keeps a stuck envelope from running
    // forever. A time of 1 stands for 16 frames, and the step that leaves the phase makes it 17.
    const auto frames_in = [&](u32 phase, u32 release_time = 0) {
        u32 frames = 0;
        for (; envelope.phase == phase && frames < 10000; ++frames) {
            voice_step_envelope(times, release_time, envelope);
        }
        return frames;
    };
    EXPECT_EQ(frames_in(envelope_delay), 17u);
    EXPECT_EQ(frames_in(envelope_attack), 17u);
    EXPECT_EQ(frames_in(envelope_hold), 17u);
    EXPECT_EQ(envelope.level, 255u);
    // ln(255 / 100) is 0.94, and 0.94 / 7.3 of 32 frames is about 4, with one more step to leave
    // the phase.
    EXPECT_NEAR(frames_in(envelope_decay), 5, 1);  // 255 to 100, 32 frames for e^-7.3
    EXPECT_EQ(envelope.level, 100u);
    EXPECT_FLOAT_EQ(voice_step_envelope(times, 0, envelope), 100 / 255.0f);

    envelope = {envelope_release, 16, 200};
    // This step already uses one of the 17, which is why 16 are left below.
    EXPECT_FLOAT_EQ(voice_step_envelope(times, 1, envelope), 200 / 255.0f);
    EXPECT_EQ(frames_in(envelope_release, 1), 16u);
    EXPECT_EQ(envelope.phase, envelope_force_release);

    // Without times, a voice is at once as loud as it is to stay.
    const EnvelopeTimes none{.sustain = 255};
    envelope = {envelope_attack, 0, 0};
    // Phases with a time of zero are passed within a single step, so even the first call returns
    // full volume instead of dividing by zero.
    for (u32 i = 0; i < 5; ++i) {
        EXPECT_EQ(voice_step_envelope(none, 0, envelope), 1);
    }
    EXPECT_EQ(envelope.phase, envelope_sustain);
}

TEST_F(ApuTest, SurvivesWhateverTheTitleWrites) {
    // Addresses near the end of the memory lead round to its begin.
    const auto begin = guest::host(0), last_page = guest::host(guest::ram_size - guest::page_size);
    // Wrapped addresses make the chip write to the begin and the last page of guest memory, which
    // belong to others. Both are kept here and put back at the end.
    const std::vector<u8> kept(begin, begin + 0x10000), kept_at_end(last_page, last_page + guest::page_size);
    std::mt19937 random(1);
    const auto word = [&] { return static_cast<u32>(random()); };
    const u32 interesting[] = {VOICES, PAGES, SEGMENTS, NOTIFIERS, LISTS, LISTS + 12, LISTS + 24, LIST_INSERTION};
    for (u32 round = 0; round < 300; ++round) {
        for (u32* at = guest::host<u32>(memory_); at < guest::host<u32>(memory_ + 0xC000); ++at) {
            *at = word();
        }
        // The records stay in the test's own memory, except in rounds that try its end.
        const bool is_at_end = round % 4 == 0;
        for (const u32 offset : interesting) {
            write(offset, is_at_end ? 0xFFFF'FF00 + word() % 256 : memory_ + word() % 0x1000);
        }
        // The tops of the lists get valid voice numbers, so that the random records are really
        // played.
        for (u32 i = 0; i < 3; ++i) {
            write(LISTS + 12 * i, word() % voice_count);
        }
        for (u32 i = 0; i < 50; ++i) {
            method(0x300 + word() % 0x100, word());
            method(0x120 + word() % 0x80, word() % 0x400);
        }
        listen(4);
    }
    std::ranges::copy(kept, begin);
    std::ranges::copy(kept_at_end, last_page);
}

TEST(ApuDspTest, ReadsDoorbells) {
    using List = std::vector<u32>;
    EXPECT_EQ(parse_doorbells(""), List());
    EXPECT_EQ(parse_doorbells("0x1000,0,0x2000"), (List{0x1000, 0x2000}));
    EXPECT_EQ(parse_doorbells("4096;8192"), List{4096});
    // A leading zero means octal, as 0x means hexadecimal. Zeros are dropped, reading stops at the
    // first sign that is not a comma, and at most eight numbers are kept.
    EXPECT_EQ(parse_doorbells("010,"), List{8});
    EXPECT_EQ(parse_doorbells("1,2,3,4,5,6,7,8,9").size(), 8u);
}

TEST(HostVoicesTest, PlayOnTopOfTheTitle) {
    const s16 data[] = {1000, 2000, 3000, 30000};
    const u32 number = static_cast<u32>(apu_mixer_alloc_voice());
    HostVoice& voice = *apu_mixer_get_voice(number);
    voice.data = data;
    voice.size = 3;
    apu_mixer_play(number, false);
    EXPECT_FALSE(apu_mixer_get_state(number).is_active) << "no whole stereo sample";

    voice.size = sizeof(data);
    voice.channels = 1;
    voice.rate = chip_rate / 2;
    EXPECT_FALSE(apu_mixer_set_position(number, 8));
    // Positions count bytes, so 2 is the second sample, and 8, the end of the data, is refused.
    // Playing does not go back to the begin.
    EXPECT_TRUE(apu_mixer_set_position(number, 2));
    apu_mixer_play(number, false);
    StereoSample samples[8] = {};
    samples[4] = {10000, -10000};
    add_host_voices(samples, 8);
    // At half the chip's rate each sample is heard twice. At index 4 the sum of 10000 and 30000 is
    // cut to 32767, while on the right -10000 + 30000 fits.
    const s16 left[] = {2000, 2000, 3000, 3000, 32767, 30000, 0, 0};
    for (u32 i = 0; i < 8; ++i) {
        EXPECT_EQ(samples[i].left, left[i]);
    }
    EXPECT_EQ(samples[4].right, 20000);
    EXPECT_EQ(apu_mixer_get_state(number).position, 0u);
    apu_mixer_free_voice(number);
    EXPECT_EQ(apu_mixer_get_voice(64), nullptr);
}

}  // namespace
