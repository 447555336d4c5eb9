// Music as a player hears it: tracks that fade into one another, return, and follow the rooms.
#include "title/sound/music_track.h"

#include "hle/system_calls.h"
#include "support/title_sound_test.h"
#include "title/drawing/render_device.h"
#include "title/rooms/room_music.h"
#include "title/rooms/room_table.h"
#include "title/sound/music_cue.h"
#include "title/sound/sound_emitter.h"
#include "title/sound/sound_stream.h"
#include "title/sound/sound_stream_worker.h"
#include "title/system/title_lock.h"
#include "title/system/title_thread.h"
#include "title/system/title_timer.h"

using namespace title;

namespace {

// Plays tracks of three different pitches through the real stream worker and tells from the mixed
// output which are heard and how loudly. Time comes from a frozen timer that the tests move by
// hand, so fades and turns are checked at exact tenths of a second. A frame sets the clock,
// updates the music cue, lets the worker catch up and then listens, and the result is a short text
// such as "lH". Track numbers, the current room and the timer are shared globals that SetUp fills.
class MusicTest : public TitleSoundTest {
  protected:
    void SetUp() override {
        TitleSoundTest::SetUp();
        std::filesystem::create_directories(folder + "/music");
        write("music/low.wav", make_music(low, 10));
        write("music/high.wav", make_music(high, 10));
        write("music/fanfare.wav", make_music(highest, 10));
        // The worker has to run before tracks are used, since it opens and reads the files of
        // streamed ones.
        sound_stream_worker_start();
        *music_sounds = sound_group_create();
        music_track_list_create();
        (*music_timer)->is_frozen = true;  // the tests tell the time
        // The timer starts at the same value as now, so later additions to now are the time that
        // has passed for the music.
        title_timer_set(*music_timer, now);
        lows = music_track_add(GuestText("low.wav"), MusicTrack::streamed);
        highs = music_track_add(GuestText("high.wav"), MusicTrack::streamed);
        fanfare = music_track_add(GuestText("fanfare.wav"), MusicTrack::streamed);
        room = heap_new<RoomRecord>();
        room->music_cue = music_cue_create(0, 0, 0);
        *current_room = room;
    }
    // Destroying the tracks leaves streams for the worker to close, so those releases are awaited
    // before the worker is told to end. It is then woken to notice the flag, and its handle is
    // waited on so that it is gone before the base class tears down what it uses.
    void TearDown() override {
        music_track_list_destroy();
        sound_stream_wait_for_releases();
        *stream_worker_ends = true;
        sound_stream_worker_wake();
        hle::sdk_object_wait((*stream_worker)->handle, 0xFFFFFFFF);
        TitleSoundTest::TearDown();
    }

    /// Lets the worker carry out all that was asked for.
    static void wait_for_worker() {
        // The lock is held during the walk because the worker uses the same list. A stream that is
        // neither playing nor ready still has work pending.
        const auto is_busy = [] {
            const TitleLockScope lock(*stream_lock);
            for (Ptr<ListNode> node = active_streams->first; node; node = node->next) {
                const auto state = node->owner.as<SoundStream>()->state;
                if (state != SoundStream::playing && state != SoundStream::ready) {
                    return true;
                }
            }
            return false;
        };
        // Gives up after 5000 rounds of one millisecond without failing; the check of what is
        // heard then tells.
        for (int i = 0; i < 5000 && is_busy(); ++i) {
            sound_stream_worker_wake();
            hle::sdk_thread_sleep(1);
        }
    }

    /// Runs a frame after some tenths of a second, and returns what is heard: l, h and f for the tracks, in upper case
    /// at full volume, or nothing.
    std::string hear_after(u32 tenths) {
        // The new time is set before the update because the fades are worked out from it. With 0
        // tenths a frame runs at the same moment, which shows a change that has just been asked
        // for.
        title_timer_set(*music_timer, now += tenths);
        music_cue_update();
        wait_for_worker();
        std::string heard;
        // The letters come in the order l, h, f whatever began first. An amplitude of 0.3 gives a
        // capital, 0.1 a small letter and 0.01 nothing.
        for (const auto& [hertz, letter] : {std::pair{low, 'l'}, {high, 'h'}, {highest, 'f'}}) {
            const f64 loudness = hear(hertz);
            heard += loudness > full    ? std::string(1, static_cast<char>(letter - 'a' + 'A'))
                     : loudness > faint ? std::string(1, letter)
                                        : "";
        }
        return heard;
    }

    static constexpr f64 full = 0.2, faint = 0.02;  // amplitudes; compression adds some noise
    s32 lows = 0, highs = 0, fanfare = 0;
    u32 now = 100;
    Ptr<RoomRecord> room;
};

TEST_F(MusicTest, TracksFadeIntoEachOther) {
    // Names are compared without regard to case, and adding a known file gives back its old number
    // instead of a second track.
    EXPECT_EQ(music_track_find(GuestText("LOW.wav")), lows);
    EXPECT_EQ(music_track_add(GuestText("low.wav"), MusicTrack::streamed), lows);
    EXPECT_EQ(music_track_find(GuestText("unknown")), no_music);
    // With the cues off, the calls below decide what is played, though hear_after still runs the
    // update.
    music_cue_disable();
    EXPECT_EQ(hear_after(0), "");
    music_track_switch(lows, 20);
    EXPECT_EQ(hear_after(0), "L");
    music_track_switch(highs, 20);
    // Halfway through the 20 tenths the old track has dropped below 0.2, while the new one is at
    // full volume already.
    EXPECT_EQ(hear_after(10), "lH");
    // The low track is still fading out when it is asked for again, so it returns to full volume
    // at once and the high one begins its own 20 tenths: faint after 10, gone after 20.
    music_track_switch(lows, 20);  // it comes back
    EXPECT_EQ(hear_after(0), "LH");
    EXPECT_EQ(hear_after(10), "Lh");
    EXPECT_EQ(hear_after(10), "L");
    music_track_switch(no_music, 20);
    EXPECT_EQ(hear_after(0), "L");
    music_track_pause_all(true);
    EXPECT_EQ(hear_after(0), "");
    // No time has passed since the fade to silence began, so the low track comes back from the
    // pause as loud as before.
    music_track_pause_all(false);
    EXPECT_EQ(hear_after(0), "L");
    music_track_stop_all(20);
    EXPECT_EQ(hear_after(10), "l");
    EXPECT_EQ(hear_after(10), "");
}

TEST_F(MusicTest, ATrackIsPlayedOnceAndTheOldOneReturns) {
    // A thousand blocks of 64 frames are 64,000 frames, against 640 in the file from SetUp. The
    // fanfare must outlast the two checks of the fade before it ends by itself.
    write("music/fanfare.wav", make_music(highest, 1000));
    music_cue_disable();
    music_track_switch(lows, 0);
    music_track_play_once(fanfare, 10);
    EXPECT_EQ(hear_after(5), "lF");
    EXPECT_EQ(hear_after(5), "F");
    // Plays on until the fanfare is no longer the current track. The output must be consumed for
    // the stream to reach its end, the worker must see that end, and the cue update then starts
    // what follows.
    const auto hear_behind_fanfare = [&] {
        for (int i = 0; i < 5000 && *current_music == fanfare; ++i) {
            listen(rate);
            sound_stream_worker_wake();
            hle::sdk_thread_sleep(1);
            music_cue_update();
        }
        return hear_after(0);
    };
    EXPECT_EQ(hear_behind_fanfare(), "L");
    music_track_stop_all(20);
    EXPECT_EQ(hear_after(10), "l");
    // The low track is 10 tenths into a fade of 20, so it is still faintly heard and counts as the
    // one to return to.
    music_track_play_once(highs, 10);
    EXPECT_EQ(*following_music, lows);  // it was still heard
    music_track_play_once(fanfare, 10);
    EXPECT_EQ(hear_after(10), "F");
    EXPECT_EQ(hear_behind_fanfare(), "L") << "not what was played once as well";
    music_track_play_once(highs, 0);
    music_track_stop_all(20);
    // The high track was itself played once and then stopped, so the fanfare has nothing to return
    // to and silence follows it.
    music_track_play_once(fanfare, 10);
    hear_after(20);
    EXPECT_EQ(hear_behind_fanfare(), "") << "all music had been stopped";
    music_track_switch(lows, 0);

    // A sound plays while one track changes to another.
    std::filesystem::create_directories(folder + "/musicfxs");
    write("musicfxs/gong.wav", make_tone(highest, rate));
    start_sound_emitters();
    const s32 gong = music_track_add(GuestText("gong.wav"), MusicTrack::sampled);
    // The gong has the pitch of the fanfare, so F stands for the gong here. The high track is held
    // back until the low one has faded: after 5 tenths it is still absent, after 10 it is at full
    // volume.
    music_track_switch_through(highs, gong, 10);
    EXPECT_EQ(hear_after(5), "lF");
    EXPECT_EQ(hear_after(5), "HF");
}

TEST_F(MusicTest, RoomsHaveTheirOwnMusic) {
    const GuestText low_name("low.wav"), high_name("high.wav"), none("");
    // The first turn lasts 10 seconds, or 100 tenths: at 99 the low track is alone, at 101 the
    // high one has joined it.
    music_cue_set_room(room, low_name, high_name, MusicCue::takes_turns, 10, 10);
    music_cue_set_room_fades(room, 1, 2);
    EXPECT_EQ(hear_after(0), "L");
    EXPECT_EQ(hear_after(99), "L");
    EXPECT_EQ(hear_after(2), "LH");  // the first track begins to fade
    EXPECT_EQ(hear_after(10), "H");
    EXPECT_EQ(hear_after(1201), "LH");
    EXPECT_EQ(hear_after(20), "L");

    // A global cue goes before that of the room, whose track fades out behind the fanfare.
    music_cue_set_global(GuestText("fanfare.wav"), none, 0, 0, 0);
    EXPECT_EQ(hear_after(0), "LF");
    EXPECT_EQ(hear_after(10), "F");
    music_cue_suspend(10);
    EXPECT_EQ(hear_after(5), "f");
    // Resuming 5 tenths into a fade of 10 has to cancel it; the second check, 20 tenths on, would
    // be silent if the old fade had gone on.
    music_cue_resume();  // before it is silent
    EXPECT_EQ(hear_after(0), "F");
    EXPECT_EQ(hear_after(20), "F");
    music_cue_suspend(10);
    EXPECT_EQ(hear_after(10), "");
    music_cue_resume();
    EXPECT_EQ(hear_after(0), "F");
    music_cue_set_global(none, none, 0, 0, 0);
    // This frame makes the cue notice that its names are gone; the next call gives the change 50
    // tenths to finish.
    hear_after(0);
    EXPECT_EQ(hear_after(50), "L");

    music_cue_set_room(room, none, none, 0, 0, 0);
    hear_after(0);
    EXPECT_EQ(hear_after(40), "");
}

TEST_F(MusicTest, NoMusicBeginsWhileItIsPaused) {
    music_cue_set_room(room, GuestText("low.wav"), GuestText("high.wav"), MusicCue::takes_turns, 10, 10);
    hear_after(0);
    EXPECT_EQ(hear_after(99), "L");
    (*music_timer)->is_frozen = false;
    music_track_pause_all(true);
    // The timer runs by itself here and stands 1 tenth before the end of the turn. These 350
    // milliseconds are about 3 tenths, enough to pass it if the pause did not hold the music back.
    hle::sdk_thread_sleep(350);  // the other track would have its turn now
    music_cue_update();
    wait_for_worker();
    EXPECT_LT(hear(high), faint);
    music_track_pause_all(false);
    // The clock is set from now, which did not count the sleep: 99 and 2 make 101 tenths, just
    // past the turn.
    EXPECT_EQ(hear_after(2), "LH");

    music_track_switch(fanfare, 0);
    // The pause has to reach a stream that has no sound yet, or it would begin to play once the
    // worker has opened its file.
    music_track_pause_all(true);  // while its file is being opened
    EXPECT_EQ(hear_after(0), "");
    music_track_pause_all(false);
    EXPECT_EQ(hear_after(0), "F");
}

TEST_F(MusicTest, MissingFilesAndManyTracksDoNoHarm) {
    music_cue_disable();
    for (int i = 0; i < 5; ++i) {
        music_track_switch(music_track_add(GuestText("missing" + std::to_string(i)), MusicTrack::streamed), 0);
        EXPECT_EQ(hear_after(1), "");
    }
    // Acquires four tracks at once, then drops each number in the list, including those whose
    // files are missing. The low track must still start afterwards.
    for (const s32 track : {lows, highs, fanfare, music_track_add(GuestText("low.adp"), MusicTrack::streamed)}) {
        music_track_acquire(track, SoundStream::starts_by_itself);
    }
    for (u32 i = 0; i < *music_track_count; ++i) {
        music_track_drop(static_cast<s32>(i));
    }
    music_track_switch(lows, 0);
    EXPECT_EQ(hear_after(1), "L");
}

}  // namespace
