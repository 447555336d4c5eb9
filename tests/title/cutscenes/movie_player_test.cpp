// Movies: frames and sound from a decoder that the test makes up.
#include "title/cutscenes/movie_player.h"

#include <set>

#include "app/settings.h"
#include "extras/menu_pages.h"
#include "hle/movie_decoder_calls.h"
#include "support/drawing_test.h"
#include "support/sound_test.h"
#include "title/sound/sound_voice.h"

using namespace title;

namespace {

using namespace hle::MovieStatuses;

// The status of a step that has decoded a further frame. The other statuses come from the
// decoder's own names.
constexpr u32 new_frame = 1;
constexpr s32 failed = -1;

std::string seen;         // the first bytes of the frames that the callback has seen
std::size_t longest = 0;  // after so many it asks to stop

// The callback that the player asks after a picture whether to stop. Without a movie it notes a
// dash and stops at once; otherwise it notes the letter that the made-up decoder has written into
// the texture.
bool look() {
    if (!movie_player_is_showing()) {
        seen += '-';
        return true;
    }
    seen += *Ptr<char>{d3d::g_device.bound.textures[0]->data};
    EXPECT_EQ(extras::menu_find_back_input(), app::PadStart) << "Enter and Escape skip any movie";
    return seen.size() >= longest;
}
GUEST_FUNCTION(sub_001ECB40, look);

// Replaces the decoder by functions that follow a list of statuses. Each decoded frame gets the
// next letter as its first byte, so the string that the callback collects tells which frames were
// shown and in what order.
class MoviePlayerTest : public ListeningTest<DrawingTest> {
  protected:
    void SetUp() override {
        ListeningTest::SetUp();
        // These two are globals, as the callback is a plain function, and would otherwise keep the
        // values of the test before.
        seen.clear();
        longest = 100;
        stand_in(hle::xmv_decoder_open, [this](u32, Ptr<char> path, Ptr<void>& decoder) {
            opened = path.get();
            decoder = Ptr<void>{is_missing ? 0 : 0x1234u};
            // A failed open is counted too. After a missing movie the count must still be 1, since
            // there is nothing to close.
            ++open_count;
            return is_missing ? failed : 0;
        });
        stand_in(hle::xmv_decoder_close, [this](Ptr<void>) { --open_count; });
        stand_in(hle::xmv_decoder_get_information, [this](Ptr<void>, hle::MovieInformation& information) {
            information.width = 64;
            information.height = 32;
            information.track_count = track_count;
        });
        stand_in(hle::xmv_track_get_information,
                 [](Ptr<void>, u32, hle::MovieTrackInformation& information) { information.channel_count = 1; });
        stand_in(hle::xmv_track_prepare, [this](Ptr<void>, u32 track, u32, u32) {
            prepared += static_cast<char>('0' + track);
            return track == damaged_track ? failed : 0;
        });
        stand_in(hle::xmv_track_get_stream, [this](Ptr<void>, u32, Ptr<void>& stream) {
            stream = sound;
            // The player gets a reference of its own with the stream and has to give it back. The
            // sound test checks this by the count that is left.
            hle::dsound_stream_reference_add(sound);
        });
        stand_in(hle::xmv_decoder_set_value, [](Ptr<void>, u32) {});
        stand_in(hle::xmv_decoder_frame_step, [this](Ptr<void>, Ptr<void> surface, u32& status, u32) {
            // When the list runs out the decoder fails, which is how a damaged movie is played.
            if (steps.empty()) {
                return failed;
            }
            status = steps.front();
            steps.erase(steps.begin());
            if (status != nothing_due) {
                const Ptr<hle::SurfaceHeader> frame = surface.as<hle::SurfaceHeader>();
                // The surface to decode into must not have the version of one that has been handed
                // to a draw. Otherwise the new frame could change a picture that is still waiting
                // to be drawn.
                for (const auto& draw : renderer->draws) {
                    EXPECT_NE(draw.state.textures->front().surface.version, frame->version)
                        << "it may not be drawn yet";
                }
                *Ptr<char>{frame->data} = next_frame++;
            }
            return 0;
        });
    }

    void play(std::vector<u32> statuses, s32 mode = 0) {
        steps = std::move(statuses);
        // Letters begin at a for each movie.
        next_frame = 'a';
        movie_player_play(GuestText(movie), 0, mode, look);
        EXPECT_EQ(open_count, is_missing ? 1 : 0);
    }

    std::string movie = "movies/end.thp", opened, prepared;
    int open_count = 0;
    bool is_missing = false;
    // No movie here has 100 tracks, so none is damaged unless a test chooses one.
    u32 track_count = 0, damaged_track = 100;
    std::vector<u32> steps;
    char next_frame = 'a';
    Ptr<void> sound;
};

TEST_F(MoviePlayerTest, ShowsEachFrameOnceAndTheLastOneToo) {
    play({nothing_due, new_frame, nothing_due, nothing_due, new_frame, new_frame, last_frame});
    EXPECT_EQ(opened, "d:\\movies\\end.xmv");
    // Four frames are decoded, a to d. The callback sees three, and the last one is drawn without
    // asking it, which makes four pictures.
    EXPECT_EQ(seen, "abc");
    EXPECT_EQ(renderer->frames.size(), 4u);
    const auto& box = renderer->vertices;
    ASSERT_GE(box.size(), 6u);
    // The corner opposite the first lies at the end of a screen of 640 by 480. Its texture
    // coordinates are counted in texels, 64 by 32, and do not run from 0 to 1.
    EXPECT_EQ(box[2].position.x, 640);
    EXPECT_EQ(box[2].position.y, 480);
    EXPECT_EQ(box[2].texture.x, 64);
    EXPECT_EQ(box[2].texture.y, 32);
    std::set<u32> versions;
    for (const auto& draw : renderer->draws) {
        versions.insert(draw.state.textures->front().surface.version);
    }
    EXPECT_EQ(versions.size(), 4u);  // so the renderer looks at each frame's texels
}

TEST_F(MoviePlayerTest, EndsWhenItIsSkippedDamagedOrMissing) {
    longest = 2;
    play({new_frame, new_frame, new_frame, new_frame, new_frame});
    EXPECT_EQ(seen, "ab");
    // Two of five steps are left, so the third frame was already decoded when the callback stopped
    // at b.
    EXPECT_EQ(steps.size(), 2u);

    longest = 100;
    seen.clear();
    play({new_frame, new_frame, new_frame});  // and then the decoder fails
    // The third frame is decoded too, but the failure comes before it is shown.
    EXPECT_EQ(seen, "ab");
    seen.clear();
    play({new_frame, ended});
    EXPECT_EQ(seen, "a");

    seen.clear();
    is_missing = true;
    play({new_frame, ended});
    EXPECT_EQ(seen, "-") << "menus run without their movie";
    app::settings().intro_skip = true;
    opened.clear();
    seen.clear();
    const GuestText logo("Movies/QZ_logo.thp");
    // With the setting on, the first call for each of these movies returns without opening it or
    // asking the callback.
    movie_player_play(logo, 0, 0, look);
    movie_player_play(GuestText("movies/splashkv.thp"), 0, 0, look);
    EXPECT_EQ(opened, "");
    EXPECT_EQ(seen, "") << "an idle main menu would not come to the movies behind them";
    // A second call for the same movie does ask the callback, once and without a picture, as for a
    // missing movie.
    movie_player_play(logo, 0, 0, look);
    EXPECT_EQ(seen, "-") << "an idle main menu would show no picture any more";
}

TEST_F(MoviePlayerTest, AMovieWithoutAPictureIsLeftOut) {
    static int number = 0;
    // The player remembers such movies by name for as long as the program runs. The number gives
    // each run of this test a name that is still unknown to it.
    movie = "movies/black" + std::to_string(++number) + ".thp";
    play({nothing_due});
    EXPECT_EQ(seen, "-");
    opened.clear();
    // This time there would be pictures, but the movie is not even opened, since its first try
    // showed none.
    play({new_frame, last_frame});
    EXPECT_EQ(seen, "--");
    EXPECT_EQ(opened, "");
}

TEST_F(MoviePlayerTest, ItsSoundHasTheVolumeOfMovies) {
    const auto samples = place(tone(750, 48000, 48000));
    const auto play_with = [&](f32 volume) {
        sound = create_stream(pcm(1, 48000));
        // One second of sound: 48000 samples of two bytes each.
        const GuestLocal<hle::StreamPacket> packet({samples, 2 * 48000, nullptr, nullptr, 0});
        hle::dsound_stream_packet_queue(sound, packet, nullptr);
        sound_movie_set_volume(volume);
        play({new_frame, last_frame});
        // The first block is thrown away, so that the measurement does not take in the beginning
        // of the sound.
        listen(block);
        const f64 loudness = amplitude_at(listen(16 * block)[0], 750);
        EXPECT_EQ(hle::dsound_stream_release(sound), 0u);  // the player has given its reference back
        return loudness;
    };
    track_count = 1;
    const f64 full = play_with(1);
    EXPECT_GT(full, 0.1);
    // At a volume of 0.2 the exponent is 3.5 * 0.8 = 2.8. Ten to that power is about 631, in
    // hundredths of a decibel, so the sound is about 6.3 decibels quieter than at full volume.
    EXPECT_NEAR(20 * std::log10(play_with(0.2f) / full), -std::pow(10, 3.5 * 0.8) / 100, 0.05);
    EXPECT_EQ(prepared, "00");

    track_count = 3;
    prepared.clear();
    sound = create_stream(pcm(1, 48000));
    // With -1 in place of a track's number, all three tracks are prepared in order.
    play({new_frame, last_frame}, -1);
    EXPECT_EQ(prepared, "012");
    damaged_track = 1;
    seen.clear();
    play({new_frame, last_frame}, -1);
    // The digits follow the "012" from before. Track 1 fails, track 2 is not tried any more, and
    // the movie is left out as if it were missing.
    EXPECT_EQ(prepared, "01201");
    EXPECT_EQ(seen, "-");
}

}  // namespace
