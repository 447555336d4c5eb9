// Objects of the scene that carry sounds: when and where they are heard, and what is left of them afterwards.
#include "title/sound/sound_emitter.h"

#include "support/title_sound_test.h"
#include "title/files/resource_cache.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/sound_voice.h"
#include "title/system/frame_clock.h"

using namespace title;

namespace {

// Attaches short tones to scene objects and checks how loud they are, which list they are in and
// what remains when they end. An emitter waits in the idle list, moves to the playing one when it
// starts, and goes back in an update after its voice has ended. Distance is judged from a listener
// frame that stays at the origin while the objects move. The last test writes converted sound
// files by hand to see which file is preferred and how damaged ones are handled.
class SoundEmitterTest : public TitleSoundTest {
  protected:
    void SetUp() override {
        TitleSoundTest::SetUp();
        start_sound_emitters();
        listener = scene_frame_create(GuestText("ear"), *plain_node_type, sizeof(SceneFrame));
    }

    static Ptr<SoundEmitterObject> create(const char* file, u32 flags = 0) {
        const auto emitter = sound_emitter_create(GuestText("emitter"));
        // The flags are set before the file is attached, so they are in place for whatever
        // attaching reads from them.
        emitter->sound_flags = flags;
        const GuestText name(file);
        // Full volume, with a range from 1 to 11: the sound is loudest at 1 and gone beyond 11.
        sound_emitter_attach(emitter, 0, {name, 1, 1, 11});
        return emitter;
    }

    /// Runs a frame with the object at a distance in front of the listener.
    f64 hear_at(Ptr<SceneFrame> object, f32 distance) {
        scene_frame_move(object, {0, 0, distance});
        // The move has to count in this very frame, not be blended in from the last place.
        scene_frame_skip_blend(object);
        sound_emitter_update_all(listener);
        return hear(low);
    }

    static bool is_in(Ptr<ListHead> list, Ptr<SoundEmitterObject> emitter) {
        for (Ptr<ListNode> node = list->first; node; node = node->next) {
            if (node->owner == emitter) {
                return true;
            }
        }
        return false;
    }

    Ptr<SceneFrame> listener;
};

TEST_F(SoundEmitterTest, AVoiceGetsLouderAsABoatComesNear) {
    write("horn.wav", make_tone(low));
    const auto boat = scene_frame_create(GuestText("boat"), *plain_node_type, sizeof(SceneFrame));
    const auto horn = create("horn.wav");
    // The horn hangs on the boat and is not moved itself, so its loudness shows that it follows
    // its parent.
    scene_frame_attach(boat, horn, 0);
    sound_emitter_start(horn, true);
    EXPECT_LT(hear_at(boat, 20), silent);
    // The first distance must already beat the limit for silence; after that each has to be louder
    // than the one before.
    f64 before = silent;
    for (const f32 distance : {9.0f, 6.0f, 3.0f, 1.0f}) {
        const f64 now = hear_at(boat, distance);
        EXPECT_GT(now, before) << distance;
        before = now;
    }
    EXPECT_GT(before, audible);

    const auto file = horn->slots[0].file;
    EXPECT_EQ(file->fetch_count, 0);
    // The horn is still playing in a loop, so destroying it has to end its voice and take it out
    // of the list.
    scene_frame_destroy(horn);
    EXPECT_LT(hear(low), silent);
    EXPECT_FALSE(idle_sound_emitters->first || playing_sound_emitters->first);
}

TEST_F(SoundEmitterTest, ASoundThatHasEndedCanStartAgain) {
    write("note.wav", make_tone(low));
    const auto note = create("note.wav", SoundEmitterObject::heard_everywhere);
    sound_emitter_set_volume(note, 0.5f);
    for (int i = 0; i < 2; ++i) {
        sound_emitter_start(note, false);
        EXPECT_TRUE(is_in(playing_sound_emitters, note));
        // At 1000 the sound would be far out of range, but this flag makes distance irrelevant.
        EXPECT_GT(hear_at(note, 1000), audible);
        EXPECT_EQ(sound_emitter_get_status(note), SoundVoice::playing);
        sound_emitter_pause(note, true);
        EXPECT_EQ(sound_emitter_get_status(note), SoundVoice::paused);
        sound_emitter_pause(note, false);
        // Listening lets the tone run out, the voice update notices the end, and then the emitter
        // update drops the voice and moves the object to the idle list. In another order the
        // emitter would still see a playing voice.
        listen(rate);
        sound_voice_update_all();
        sound_emitter_update_all(listener);
        EXPECT_TRUE(is_in(idle_sound_emitters, note));
        EXPECT_FALSE(note->slots[0].voice);
    }
    sound_emitter_release_slot(note, 0);
    EXPECT_EQ(note->frequency, SoundEmitterObject::own_frequency);
    sound_emitter_start(note, false);  // nothing
    EXPECT_TRUE(is_in(idle_sound_emitters, note));
}

TEST_F(SoundEmitterTest, AConvertedSoundGoesBeforeTheOriginal) {
    write("a.wav", make_tone(high));
    // One chunk of two items: what the sound is, and its samples.
    const std::string samples = to_bytes(tone(low, rate, rate / 10));
    // Writes 12 bytes of header, four numbers of 4 bytes, the description and the samples. The
    // size parameter is what the description claims, while the numbers give the true one, so the
    // two can be made to disagree.
    const auto convert = [&](u32 size) {
        std::string file(12, ' ');
        const SoundSampleSource source{0, 1, rate, {}, 16, 0, 0, {}, size, nullptr};
        for (const u32 number : {2u, static_cast<u32>(sizeof(source) + samples.size()), u32{sizeof(source)},
                                 static_cast<u32>(samples.size())}) {
            append(file, number);
        }
        append(file, source);
        return file + samples;
    };
    // The original holds the high tone and the converted file the low one, so the pitch tells
    // which was used.
    write("a.wavc", convert(static_cast<u32>(samples.size())));
    const auto emitter = create("a.wav", SoundEmitterObject::heard_everywhere);
    EXPECT_EQ(emitter->frequency, static_cast<s32>(rate));
    sound_emitter_start(emitter, true);
    EXPECT_GT(hear(low), audible);
    sound_emitter_stop(emitter);

    // Claims one byte more than the file has; playback has to stop at the real end of the samples.
    write("b.wavc", convert(static_cast<u32>(samples.size() + 1)));
    const auto short_one = create("b.wav", SoundEmitterObject::heard_everywhere);
    sound_emitter_start(short_one, true);
    EXPECT_GT(hear(low), audible) << "as much as there is";
    sound_emitter_stop(short_one);

    // The first 28 bytes are header and numbers, so a cut at 40 leaves 12 bytes of the description
    // and no samples.
    write("c.wavc", convert(10).substr(0, 40));
    const auto damaged = create("c.wav");
    sound_emitter_start(damaged, true);
    EXPECT_FALSE(damaged->slots[0].voice);
    EXPECT_EQ(damaged->slots[0].file->fetch_count, 0);
    // Names that can't be loaded, one of them 255 letters long, have to give null.
    EXPECT_FALSE(sound_emitter_load_file(GuestText(std::string(255, 'x'))));
    EXPECT_FALSE(sound_emitter_load_file(GuestText("x")));
}

}  // namespace
