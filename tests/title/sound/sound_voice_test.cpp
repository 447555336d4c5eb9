// What is heard of the title's voices: alone, in groups, and from places in the world.
#include "title/sound/sound_voice.h"

#include <atomic>

#include "hle/system_calls.h"
#include "support/title_sound_test.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/title_thread.h"

using namespace title;

namespace {

// Plays generated tones through the title's voices and judges them by how strongly a frequency is
// heard afterwards. make_sample turns a tone into a sample, play and play_at put it into a flat or
// a placed voice, and the tests then change volume, group, place or state and listen again. Levels
// are mostly compared with an earlier measurement named full, so a test has to take that one
// before it changes anything. Placed voices are heard under manager mode 1, where distance becomes
// a loss in decibels, and under mode 8, where a filled pool of buffers limits how many can sound.
class SoundVoiceTest : public TitleSoundTest {
  protected:
    static Ptr<SoundSample> make_sample(f64 hertz, u32 frames = rate) {
        std::vector<s16> samples = tone(static_cast<f32>(hertz), rate, frames);
        const Ptr<s16> data = heap_new<s16>(frames);
        std::copy(samples.begin(), samples.end(), data.get());
        const GuestLocal<SoundSampleSource> source;
        source->channel_count = 1;
        source->sample_rate = rate;
        source->bits_per_sample = 16;
        // One channel of 16 bits takes two bytes a frame, so the default of rate frames gives 2 *
        // rate bytes and lasts one second. Tests that let a voice run out count on that second.
        source->size = frames * 2;
        source->data = data.as<u8>();
        const Ptr<SoundSample> sample = sound_sample_create(source);
        // The temporary samples go back to the heap before the sample is first played, so a sample
        // must not depend on the memory it was created from.
        heap_free(data);
        return sample;
    }

    static Ptr<SoundVoice> play(f64 hertz, bool loop = true) {
        const Ptr<SoundVoice> voice = sound_voice_create_2d(make_sample(hertz), 1);
        sound_voice_play(voice, loop);
        return voice;
    }

    /// A sound at a place in the world, heard from 1 to 11 units away.
    static Ptr<SoundVoice> play_at(const Vec3& place, bool loop = true) {
        const Ptr<SoundVoice> voice = sound_voice_create_3d(make_sample(low), 1);
        // Range and place are set before playing, so the voice starts with the loudness of its
        // place. A test that changes the range later stops and restarts the voice.
        sound_voice_set_distances(voice, 1, 11);
        sound_voice_set_position(voice, place);
        sound_voice_play(voice, loop);
        return voice;
    }

    // Turns a ratio of amplitudes into decibels: a part of 0.5 gives about -6.02.
    static f64 decibels(f64 part) { return 20 * std::log10(part); }
};

TEST_F(SoundVoiceTest, VolumesOfVoiceAndGroupAreHeard) {
    const auto voice = play(low), other = play(high);
    const f64 full = hear(low);
    EXPECT_GT(full, audible);

    sound_voice_set_volume(voice, 0.5f);
    EXPECT_NEAR(decibels(hear(low) / full), -0.56, 0.02);  // 10 ^ (3.5 * 0.5) hundredths
    const auto group = sound_group_create();
    sound_voice_set_group(voice, group);
    sound_group_set_volume(group, 0.2f);
    // The two volumes multiply: 0.5 * 0.2 = 0.1, and 10 ^ (3.5 * 0.9) is about 1412 hundredths of
    // a decibel.
    EXPECT_NEAR(decibels(hear(low) / full), -14.12, 0.02);
    sound_group_set_volume(group, 0);
    EXPECT_LT(hear(low), silent);
    // The other voice is in no group, so silencing the group must leave it as it was.
    EXPECT_GT(hear(high), full / 2);
    sound_voice_set_group(voice, nullptr);
    sound_voice_set_volume(voice, 1);
    EXPECT_NEAR(hear(low), full, full / 100);
    sound_voice_destroy(voice);
    sound_voice_destroy(other);
    EXPECT_LT(hear(high), silent);

    // The curve gives 10 ^ 0 = 1 hundredth even at full volume, hence -1 and not 0. A volume below
    // zero ends at the floor of -10000.
    EXPECT_EQ(sound_movie_set_volume(1), -1);
    EXPECT_EQ(sound_movie_set_volume(-5), -10000);
}

TEST_F(SoundVoiceTest, VoicesPauseGoOnAndEnd) {
    const auto voice = play(low, false);
    EXPECT_GT(hear(low), audible);
    sound_voice_pause(voice, true);
    EXPECT_EQ(sound_voice_get_state(voice), SoundVoice::paused);
    EXPECT_LT(hear(low), silent);
    // The pause lasts twice as long as the tone, so a voice that secretly ran on would have
    // nothing left to play afterwards.
    listen(2 * rate);
    sound_voice_pause(voice, false);
    EXPECT_GT(hear(low), audible);
    listen(rate);
    // By now the one second of tone is used up. The state is read after an update, which must also
    // have given the buffer back.
    sound_voice_update_all();
    EXPECT_EQ(sound_voice_get_state(voice), SoundVoice::idle);
    EXPECT_EQ(*sound_buffer_count, 0);

    // Samples read at twice their rate sound an octave higher, so the low tone now turns up at
    // high.
    sound_voice_set_frequency(voice, 2 * rate);
    sound_voice_play(voice, true);
    EXPECT_GT(hear(high), audible);
    // At double speed the sample lasts half a second, so it is still heard after a whole one
    // because it loops.
    listen(rate);
    EXPECT_GT(hear(high), audible);
    sound_voice_pause(voice, true);
    // Playing a paused voice must also lift the pause.
    sound_voice_play(voice, true);
    EXPECT_EQ(sound_voice_get_state(voice), SoundVoice::playing);
    EXPECT_GT(hear(high), audible);
    sound_voice_stop(voice);
    EXPECT_LT(hear(high), silent);
}

std::atomic<bool> update_ends;
void keep_updating(u32) {
    while (!update_ends) {
        sound_voice_update_all();
    }
}
GUEST_FUNCTION(sub_001EC840, keep_updating);

TEST_F(SoundVoiceTest, VoicesComeAndGoWhileAnotherThreadUpdatesThem) {
    const auto sample = make_sample(low);
    // Reset before the thread starts, as a value left at true would end its loop at once.
    update_ends = false;
    const auto thread = title_thread_create(keep_updating, 0, 64 << 10);
    for (int i = 0; i < 2000; ++i) {
        Ptr<SoundVoice> voices[8];
        for (Ptr<SoundVoice>& voice : voices) {
            voice = sound_voice_create_2d(sample, 1);
            sound_voice_play(voice, true);
        }
        for (const Ptr<SoundVoice> voice : voices) {
            sound_voice_destroy(voice);
            // If this block is the one just freed, the fill replaces the old voice with 0x7F
            // bytes. An update that still follows the destroyed voice then meets wild pointers and
            // not leftovers that happen to work.
            const auto next = heap_new<SoundVoice>();  // whoever has the memory next
            std::memset(next.get(), 0x7F, sizeof(SoundVoice));
            heap_free(next);
        }
    }
    update_ends = true;
    // The thread leaves its loop after seeing the flag, and it is waited for before its record is
    // removed.
    hle::sdk_object_wait(thread->handle, ~0u);
    title_thread_remove(thread);
}

TEST_F(SoundVoiceTest, AVoiceWithoutASampleIsSilent) {
    const auto voice = sound_voice_create_2d(nullptr, 1);
    sound_voice_play(voice, true);
    sound_voice_update_all();
    EXPECT_EQ(*sound_buffer_count, 0);
    EXPECT_EQ(sound_voice_get_state(voice), SoundVoice::idle);
    sound_voice_destroy(voice);
}

TEST_F(SoundVoiceTest, DistanceAndDirectionAreWorkedOutByTheTitle) {
    sound_manager_set_mode(1);
    Mat4 listener = identity;
    sound_listener_set_matrix(listener);
    const auto voice = play_at({0, 0, 1});
    const f64 full = hear(low);
    EXPECT_GT(full, audible);
    const auto loss_at = [&](const Vec3& place) {
        sound_voice_set_position(voice, place);
        return decibels(hear(low) / full);
    };
    // The title's volume curve, as a loss: level 0.5 gives -10 ^ 1.75 / 100, about -0.56 decibels.
    // The reference itself lies at -0.01, which the tolerance of 0.05 covers.
    const auto loss_of_level = [](f64 level) { return -std::pow(10, 3.5 * (1 - level)) / 100; };
    // The range runs from 1 to 11, so at 6 the level is 1 - 5 / 10 = 0.5.
    EXPECT_NEAR(loss_at({0, 0, 6}), loss_of_level(0.5), 0.05);
    EXPECT_NEAR(loss_at({0, 0, -1}), loss_of_level(0.5), 0.05);  // behind the listener
    EXPECT_NEAR(loss_at({0, 0, 0}), 0, 0.05);                    // all around
    EXPECT_LT(loss_at({0, 0, 12}), -60);
    EXPECT_EQ(*sound_buffer_count, 0);  // others may have it
    EXPECT_NEAR(loss_at({0, 0, 1}), 0, 0.05);

    sound_voice_set_doppler(voice, 1);
    sound_voice_set_velocity(voice, {0, 0, -170});  // away from the listener: velocities point to where it was
    // This speed is expected to halve the pitch, so the tone leaves low and appears at low / 2.
    EXPECT_LT(hear(low), full / 10);
    EXPECT_GT(hear(low / 2), full / 2);
    sound_voice_set_velocity(voice, {});
    EXPECT_GT(hear(low), full / 2);
}

TEST_F(SoundVoiceTest, NobodyHearsLaterWhatWasOutOfEarshot) {
    sound_manager_set_mode(1);
    sound_listener_set_matrix(identity);
    constexpr Vec3 near{0, 0, 2}, far{0, 0, 20};
    for (const f32 seconds : {0.9f, 1.1f}) {  // it lasts for one
        const auto voice = play_at(far, false);
        EXPECT_LT(hear(low), silent);
        EXPECT_EQ(sound_voice_get_state(voice), SoundVoice::playing);
        *game_clock += seconds;
        // The clock moves on while the voice is still out of range, and that time counts as
        // played: after 0.9 seconds a tenth of the tone remains, after 1.1 nothing does.
        sound_voice_update_all();
        sound_voice_set_position(voice, near);
        EXPECT_EQ(hear(low) > audible, seconds < 1);
        sound_voice_destroy(voice);
    }
}

TEST_F(SoundVoiceTest, TheConsolePlacesUpTo64Sounds) {
    sound_manager_set_mode(8);
    sound_buffer_pool_fill(true);
    sound_listener_set_matrix(identity);
    std::vector<Ptr<SoundVoice>> voices{play_at({-2, 0, 0})};
    EXPECT_GT(hear(low, 0), 5 * hear(low, 1));
    sound_voice_set_position(voices[0], {2, 0, 0});
    EXPECT_GT(hear(low, 1), 5 * hear(low, 0));

    // With the voice from before this makes 65 for 64 buffers, so the last one goes without.
    for (int i = 0; i < 64; ++i) {
        voices.push_back(play_at({0, 0, 2}));
    }
    EXPECT_EQ(*sound_buffers_in_use, 64);
    EXPECT_FALSE(voices.back()->has_buffer);
    sound_voice_set_position(voices[0], {200, 0, 0});
    // The distant voice has to give up its buffer before the waiting one can take it, and two
    // updates are allowed for that exchange.
    sound_voice_update_all();
    sound_voice_update_all();
    EXPECT_FALSE(voices[0]->has_buffer);
    EXPECT_TRUE(voices.back()->has_buffer);
    for (const auto voice : voices) {
        sound_voice_destroy(voice);
    }
    EXPECT_EQ(*sound_buffers_in_use, 0);
    EXPECT_LT(hear(low), silent);
}

TEST_F(SoundVoiceTest, TheConsoleLetsASoundFadeUntilItEnds) {
    sound_manager_set_mode(8);
    sound_buffer_pool_fill(true);
    hle::dsound_set_distance_factor(nullptr, 0.01f, 0);  // the world is measured in centimetres
    sound_listener_set_matrix(identity);
    const auto voice = play_at({0, 0, 900});
    sound_voice_set_distances(voice, 1000, 5000);  // of all steps and doors
    // The voice already plays with the range from play_at, so it is restarted with the new one.
    sound_voice_stop(voice);
    sound_voice_play(voice, true);
    const f64 full = hear(low);
    const auto share_at = [&](f32 distance) {
        sound_voice_set_position(voice, {0, 0, distance});
        return hear(low) / full;
    };
    EXPECT_GT(full, audible);
    // Here amplitude falls evenly with distance: 1 - (3000 - 1000) / 4000 = 0.5. At 4990 a share
    // of 0.0025 is left and the buffer is kept.
    EXPECT_NEAR(share_at(3000), 0.5, 0.01);
    EXPECT_LT(share_at(4990), 0.01) << "who stands there must not hear it come and go";
    EXPECT_TRUE(voice->has_buffer);
    EXPECT_LT(share_at(5010), silent);
    sound_voice_destroy(voice);
}

TEST_F(SoundVoiceTest, LoopsAreMeasuredInBytes) {
    struct Case {
        SoundSampleSource source;
        u32 begin, end;
    };
    const auto source = [](u8 flags, u32 begin, u32 end, u32 size) {
        SoundSampleSource result{flags, 1, 8000, {}, 16, begin, end, {}, size, {}};
        result.data = heap_new<u8>(size);
        return result;
    };
    // Without a loop end the whole sample loops, with 101 bytes rounded up to 102 for 16-bit
    // frames. Points given in frames are doubled, 100 to 200 and 300 to 600, while flag 2 leaves
    // them as they are.
    const Case cases[] = {
        {source(0, 0, 0, 101), 0, 102},
        {source(0, 100, 300, 800), 200, 600},
        {source(2, 36, 72, 108), 36, 72},
    };
    for (const Case& test : cases) {
        const GuestLocal<SoundSampleSource> copy(test.source);
        const auto sample = sound_sample_create(copy);
        EXPECT_EQ(sample->loop_begin, test.begin);
        EXPECT_EQ(sample->loop_end, test.end);
        sound_sample_destroy(sample);
    }
    const GuestLocal<SoundSampleSource> too_large(source(0, 0, 0, 10));
    // So large a size leaves no room for rounding up or for an allocation, and creation must
    // answer with null.
    too_large->size = 0xFFFFFFF0;
    EXPECT_FALSE(sound_sample_create(too_large));
}

}  // namespace
