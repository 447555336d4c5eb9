// Spoken lines: their files are found in the player's language, and a line without files is over at once.
#include "title/sound/speech.h"

#include "support/disc_test.h"
#include "title/files/resource_cache.h"
#include "title/text/game_text.h"

using namespace title;

namespace {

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
        EXPECT_EQ(*speech_count, count + 1);
        EXPECT_EQ(speech_is_active(), static_cast<bool>(*speech_sound));
        return *speech_sound ? speech_sound_name.get() : "";
    }
};

TEST_F(SpeechTest, ALineIsHeardAfterSomebodyWasSilencedWhoHadFinished) {
    speech_fade_out();
    speak("hello");
    EXPECT_FALSE(*speech_is_fading);
    speech_close();
}

TEST_F(SpeechTest, LinesAreSpokenInThePlayersLanguage) {
    EXPECT_EQ(speak("hello"), "speech\\lan1lanhello.snd");
    game_text_set_language(1);
    EXPECT_EQ(speak("hello"), "speech\\lan2lanhello.snd") << "and replaces the line before";
    EXPECT_EQ(speak("goodbye"), "");
    EXPECT_EQ(speak(std::string(300, 'a')), "") << "its name has no room";
    const GuestText key("hello");
    speech_speak_without_speaker(key, key);
    EXPECT_TRUE(speech_is_active());
    speech_close();
}

}  // namespace
