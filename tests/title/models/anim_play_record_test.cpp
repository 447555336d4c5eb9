// Where clips stand while time passes.
#include "title/models/animation/anim_play_record.h"

#include "support/heap_test.h"
#include "title/models/animation/packed_track.h"
#include "title/system/frame_clock.h"
#include "title/system/heap.h"

using namespace title;

namespace {

// Each test gets one object with one clip, and a clock that stands at second 1 until the test
// moves it.
class AnimPlayRecordTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        *frame_clock_seconds = 1;
        const u32 type = typed_object_register_type({});
        object = typed_object_create(static_cast<u16>(type), sizeof(TypedObject));
        clip = typed_instance_create(object, sizeof(AnimPlayRecord)).as<AnimPlayRecord>();
    }

    // Sets the clock to the given second, not forward by it: a clip started at second 1 and asked
    // at 4 has played for three seconds.
    f64 frame_at(f32 time) {
        *frame_clock_seconds = time;
        return anim_play_record_get_frame(clip);
    }

    Ptr<TypedObject> object;
    Ptr<AnimPlayRecord> clip;
};

// All clips play the frames 2 to 6, one in a second.
TEST_F(AnimPlayRecordTest, EachModeHasItsEnd) {
    // A loop over the frames 2 to 6 lasts five seconds, because frame 6 takes a second to pass
    // over into 2: after 4.5 seconds it stands at 6.5, and after 100 at 2 again. To and fro has no
    // such second and repeats after eight: 100 leaves 4, which is frame 6.
    const struct {
        PlayMode mode;
        f64 frames[8];  // at the start and after 1, 3.5, 4, 4.5, 5, 6 and 100 seconds
        bool ends;
    } cases[] = {
        {PlayMode::once, {2, 3, 5.5, 6, 6, 6, 6, 6}, true},
        {PlayMode::loop, {2, 3, 5.5, 6, 6.5, 2, 3, 2}, false},
        {PlayMode::to_and_fro, {2, 3, 5.5, 6, 5.5, 5, 4, 6}, false},
        {PlayMode::once_backward, {6, 5, 2.5, 2, 2, 2, 2, 2}, true},
        {PlayMode::loop_backward, {2, 6, 3.5, 3, 2.5, 2, 6, 2}, false},
    };
    for (const auto& [mode, frames, ends] : cases) {
        *frame_clock_seconds = 1;
        // The clock must be back at 1 here, since the case before left it at 101 and the times
        // below count from the start.
        anim_play_record_start(clip, mode, 2, 6, 1, 0);
        EXPECT_EQ(anim_play_record_running(clip), mode);
        const f32 times[] = {0, 1, 3.5f, 4, 4.5f, 5, 6, 100};
        for (u32 i = 0; i < std::size(times); ++i) {
            EXPECT_EQ(frame_at(1 + times[i]), frames[i]) << "mode " << mode << " after " << times[i];
        }
        EXPECT_EQ(anim_play_record_running(clip), ends ? PlayMode::stopped : mode);

        for (const f32 frame : {2.0f, 3.25f, 6.0f}) {
            anim_play_record_set_frame(clip, frame);
            EXPECT_EQ(anim_play_record_get_frame(clip), frame) << "mode " << mode;
        }
    }
}

TEST_F(AnimPlayRecordTest, GivesTheKeysAroundAFrame) {
    // A frame between two keys weighs them by its distance: 3.25 is 0.75 of key 3 and 0.25 of key
    // 4. Behind the end a loop blends into its first frame, 2. With four keys, 5 and 6 both become
    // the last key, 3. A stopped clip is not held to the range 2 to 6.
    const struct {
        PlayMode mode;
        f32 frame;
        u32 key_count;
        KeyBlend keys;
    } cases[] = {
        {PlayMode::once, 3.25f, 10, {{3, 4}, {0.75f, 0.25f}}},
        {PlayMode::once, 6, 10, {{6, 6}, {1, 0}}},
        {PlayMode::loop, 6.25f, 10, {{6, 2}, {0.75f, 0.25f}}},
        {PlayMode::loop_backward, 6.25f, 10, {{6, 2}, {0.75f, 0.25f}}},
        {PlayMode::once, 5.5f, 4, {{3, 3}, {0.5f, 0.5f}}},
        {PlayMode::stopped, 8.5f, 10, {{8, 9}, {0.5f, 0.5f}}},
        {PlayMode::once, 5, 0, {{0, 0}, {1, 0}}},
    };
    for (const auto& [mode, frame, key_count, expected] : cases) {
        anim_play_record_start(clip, mode, 2, 6, 1, 0);
        anim_play_record_set_frame(clip, frame);
        KeyBlend keys;
        anim_play_record_get_keys(clip, key_count, keys);
        EXPECT_EQ(keys.keys[0], expected.keys[0]) << mode << " " << frame;
        EXPECT_EQ(keys.keys[1], expected.keys[1]) << mode << " " << frame;
        EXPECT_EQ(keys.weights[0], expected.weights[0]) << mode << " " << frame;
        EXPECT_EQ(keys.weights[1], expected.weights[1]) << mode << " " << frame;
    }
}

TEST_F(AnimPlayRecordTest, PausesStopsAndChangesItsSpeed) {
    anim_play_record_start(clip, PlayMode::once, 0, 100, 1, 0);
    *frame_clock_seconds = 5;
    anim_play_record_pause(clip, true);
    EXPECT_EQ(frame_at(8), 4);
    // Pausing twice is the same as pausing once: the single release below lets the clip run on,
    // from the frame set during the pause.
    anim_play_record_pause(clip, true);
    anim_play_record_set_frame(clip, 10);
    EXPECT_EQ(frame_at(9), 10);
    anim_play_record_pause(clip, false);
    EXPECT_EQ(frame_at(10), 11);

    anim_play_record_set_rate(clip, 2);
    EXPECT_EQ(frame_at(11), 13);
    anim_play_record_set_rate(clip, 0);
    EXPECT_EQ(frame_at(12), 13);
    // At rate 0 the time passed says nothing about the frame, so a frame set now has to be kept as
    // it is, and the later rate of 4 has to count from it: 20 + 4 = 24.
    anim_play_record_set_frame(clip, 20);
    EXPECT_EQ(frame_at(13), 20);
    anim_play_record_set_rate(clip, 4);
    EXPECT_EQ(frame_at(14), 24);

    anim_play_record_stop(clip);
    EXPECT_EQ(frame_at(20), 24);
    EXPECT_EQ(anim_play_record_running(clip), 0);
}

TEST_F(AnimPlayRecordTest, TheStartedClipIsTheCurrentOne) {
    const auto second = typed_instance_create(object, sizeof(AnimPlayRecord)).as<AnimPlayRecord>();
    anim_play_record_start(second, PlayMode::once, 3, 9, 1, 0);
    EXPECT_EQ(anim_play_current_get_frame(object), 3);
    anim_play_record_start(clip, PlayMode::once, 5, 9, 1, 0);
    EXPECT_EQ(anim_play_current_get_frame(object), 5);
    // Acts on the clip started last, not on the one created last; playing backward, it begins at
    // the end of its range, 9.
    anim_play_current_start(object, PlayMode::once_backward, 5, 9, 1);
    EXPECT_EQ(anim_play_record_get_frame(clip), 9);
    anim_play_current_set_frame(object, 7);
    EXPECT_EQ(anim_play_record_get_frame(clip), 7);
}

// What the object's type answers when asked for its last frame; the test changes it while the clip
// runs.
u16 known_frame;

u16 last_frame(Ptr<TypedInstance>) {
    return known_frame;
}
GUEST_FUNCTION(sub_001EF100, last_frame);

TEST_F(AnimPlayRecordTest, LearnsTheLastFrameWhenTheFileIsThere) {
    object->type = static_cast<u16>(typed_object_register_type({.last_frame = last_frame}));
    // 0xFFFF stands for an end that is not known yet, so the loop runs on without turning.
    known_frame = 0xFFFF;
    anim_play_record_start(clip, PlayMode::loop, 0, 0xFFFF, 1, 0);
    EXPECT_EQ(frame_at(4), 3);
    // The clock stays at 4, so only the new end changes the answer: the loop over 0 and 1 lasts
    // two seconds, and three seconds leave 1.
    known_frame = 1;
    EXPECT_EQ(frame_at(4), 1);
}

}  // namespace
