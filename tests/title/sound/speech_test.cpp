// Spoken lines: their files are found in the player's language, and a line without files is over at once. A voice
// sounds from where the player listens.
#include "title/sound/speech.h"

#include "support/title_sound_test.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/sound_emitter.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/text/game_text.h"

using namespace title;

namespace {

// Speaks lines by their keys and checks which file is chosen, when speech counts as active and how
// loud it is. SpeechTest registers this loader, whose single byte is enough to make a found file
// differ from a missing one without any sound. VoiceTest registers the loader of the sound
// emitters instead, adds a camera and listens to a real tone. There a line is first requested,
// then the resource queue is waited for, and then frames are run, which start the voice and carry
// it along.
Ptr<void> load_voice(Ptr<char>) {
    return heap_new<u8>();
}
GUEST_FUNCTION(sub_001EE140, load_voice);

void release_voice(Ptr<char>, Ptr<void> voice) {
    heap_free(voice);
}
GUEST_FUNCTION(sub_001EE150, release_voice);

class SpeechTest : public DiscTest {
  protected:
    void SetUp() override {
        DiscTest::SetUp();
        start_resource_cache();
        resource_type_register(GuestText("snd"), load_voice, release_voice);
        std::filesystem::create_directories(folder + "/speech");
        write("speech/lan1lanhello.snd", "voice");
        write("speech/lan2lanhello.snd", "voice");
    }

    /// The file that sounds for a key, or an empty text.
    static std::string speak(const std::string& key) {
        const u32 count = *speech_count;
        speech_speak(nullptr, GuestText(key));
        // A line without a file counts as spoken too. It just leaves no sound behind and is not
        // active afterwards.
        EXPECT_EQ(*speech_count, count + 1);
        EXPECT_EQ(speech_is_active(), static_cast<bool>(*speech_sound));
        return *speech_sound ? speech_sound_name.get() : "";
    }
};

TEST_F(SpeechTest, ALineIsHeardAfterSomebodyWasSilencedWhoHadFinished) {
    // Nothing is being spoken here, and fading out must not leave a mark that would fade the next
    // line.
    speech_fade_out();
    speak("hello");
    EXPECT_FALSE(*speech_is_fading);
    speech_close();
}

TEST_F(SpeechTest, LinesAreSpokenInThePlayersLanguage) {
    EXPECT_EQ(speak("hello"), "speech\\lan1lanhello.snd");
    // Language 1 leads to the prefix lan2, where lan1 was used before.
    game_text_set_language(1);
    EXPECT_EQ(speak("hello"), "speech\\lan2lanhello.snd") << "and replaces the line before";
    EXPECT_EQ(speak("goodbye"), "");
    EXPECT_EQ(speak(std::string(300, 'a')), "") << "its name has no room";
    const GuestText key("hello");
    speech_speak_without_speaker(key, key);
    EXPECT_TRUE(speech_is_active());
    speech_close();
}

class VoiceTest : public TitleSoundTest {
  protected:
    void SetUp() override {
        TitleSoundTest::SetUp();
        start_sound_emitters();
        resource_type_register(GuestText("snd"), sound_emitter_load_file, sound_emitter_release_file);
        camera_node_register_type();
        *view_camera = camera_node_create(GuestText("view"));
        std::filesystem::create_directories(folder + "/speech");
        write("speech/lan1lanhello.snd", make_tone(low, 2 * rate));
    }

    /// Runs a frame in which the player is at another place, and returns how loud the voice is.
    f64 hear_speech() {
        // Each frame moves the camera by 500, so a voice left where it started would soon be far
        // behind.
        place.x += 500;
        scene_frame_move(*view_camera, place);
        ++*frame_stamp;
        // The emitters are updated before the speech, so what speech_update changes may be heard a
        // frame later. Callers therefore let one frame pass before they measure.
        sound_emitter_update_all(*view_camera);
        speech_update();
        return hear(low);
    }

    Vec3 place{12345, 300, 0};
};

TEST_F(VoiceTest, IsHeardWhereverThePlayerIsUntilItsEnd) {
    speech_speak(nullptr, GuestText("hello"));
    resource_queue_wait();
    hear_speech();  // starts it
    const f64 loud = hear_speech();
    EXPECT_GT(loud, audible);
    speech_pause(true);
    hear_speech();
    EXPECT_LT(hear_speech(), silent);
    speech_pause(false);
    EXPECT_NEAR(hear_speech(), loud, 0.01);
    // The tone lasts two seconds. The limit of 30 frames lets a voice that never ends fail the
    // test and not hang it.
    for (int frame = 0; frame < 30 && speech_is_active(); ++frame) {
        hear_speech();
    }
    EXPECT_FALSE(speech_is_active());
}

}  // namespace
