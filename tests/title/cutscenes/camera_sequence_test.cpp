// Camera sequences: their files, and what a camera shows while one runs.
#include "title/cutscenes/camera_sequence.h"

#include "support/disc_test.h"
#include "title/scene/camera_node.h"
#include "title/system/title_timer.h"

using namespace title;

namespace {

// Collects the kinds as decimal digits in the order of the calls: 1 and then 4 make 14.
u32 created_kinds = 0;
// Called for each part while the sequence loads. The part must come without an animation.
void create_part(Ptr<void> part, u32 kind) {
    created_kinds = created_kinds * 10 + kind;
    EXPECT_FALSE(part.as<CameraSequencePart>()->animation);
}
GUEST_FUNCTION(sub_001EF400, create_part);

// Writes a small sequence file, loads it at 30 frames a second and sets the timer by hand, so that
// a test can look at the camera at a chosen frame.
class CameraSequenceTest : public DiscTest {
  protected:
    /// Loads the sequence that is made of these lines.
    Ptr<CameraSequence> load(const std::string& lines) {
        // Adds the frame of the scene around the lines, so each line passed in has to bring its
        // own line end.
        write("data/ride.seq", "Scene\r\n{\r\n" + lines + "}\r\n");
        return camera_sequence_load(GuestText("data/ride.seq"), 30, create_part);
    }

    /// Lets so many frames of the sequence pass, and returns whether it goes on.
    static bool update_at(Ptr<CameraSequence> sequence, u32 frame) {
        // The division drops the fraction, and the extra millisecond makes up for it: frame 50
        // gives 1666 + 1, which is frame 50.01 and not 49.98.
        title_timer_set(sequence->timer, frame * 1000 / 30 + 1);
        const bool runs = camera_sequence_update(sequence);
        EXPECT_NEAR(*cutscene_clock, frame, 0.2f);
        return runs;
    }
};

TEST_F(CameraSequenceTest, TheCameraFollowsItsKeys) {
    camera_sequence_grammar_create();
    // Created twice, so it has to be destroyed twice: the section outlives the first destroy at
    // the end of the test.
    camera_sequence_grammar_create();
    // Counted after the grammar is made, so the difference at the end belongs to the sequence
    // alone.
    const u32 blocks_before = heap()->block_count;
    const auto ride = load(
        "Keys(250)\r\nFirst(3)\r\n"
        "Keys\r\n{\r\nKey(0, 3, 4)\r\nKey(100, 6, 8)\r\nKey(7)\r\n}\r\n");
    ASSERT_TRUE(ride);
    EXPECT_EQ(ride->length, 250);
    ASSERT_EQ(ride->key_count, 3u);

    const GuestLocal<CameraNode> camera;
    *camera_sequence_time = 5;
    camera_sequence_start(ride, camera);
    EXPECT_EQ(*camera_sequence_time, 0);
    EXPECT_EQ(camera->x_scale, 3);
    EXPECT_FLOAT_EQ(camera->y_scale, 4);
    EXPECT_TRUE(update_at(ride, 50));
    // Frame 50 is halfway from key 0 to key 100, and 4.5 is halfway from 3 to 6.
    EXPECT_NEAR(camera->x_scale, 4.5f, 0.01f);
    for (const u32 frame : {100, 240}) {
        EXPECT_TRUE(update_at(ride, frame));
        EXPECT_EQ(camera->x_scale, 6) << "the end is no key to glide to";
    }
    // Past the length of 250 the sequence ends and gives the camera its usual scales back.
    EXPECT_FALSE(update_at(ride, 252));
    EXPECT_EQ(camera->x_scale, default_x_scale);
    EXPECT_NEAR(camera->y_scale, default_y_scale, 0.0001f);
    camera_sequence_destroy(ride);
    EXPECT_EQ(heap()->block_count, blocks_before);

    camera_sequence_grammar_destroy();
    EXPECT_TRUE(*camera_sequence_section);
    camera_sequence_grammar_destroy();
    EXPECT_FALSE(*camera_sequence_section);
}

TEST_F(CameraSequenceTest, PartsAndKeysCanBeMissing) {
    camera_sequence_grammar_create();
    const u32 blocks_before = heap()->block_count;
    const GuestLocal<CameraNode> camera;
    created_kinds = 0;
    const auto with_parts = load("view(a)\r\nface(b)\r\n");
    EXPECT_EQ(created_kinds, 14u);
    EXPECT_FALSE(camera_sequence_loading(with_parts));
    camera_sequence_start(with_parts, camera);
    EXPECT_EQ(with_parts->current_key, 1u);
    EXPECT_EQ(with_parts->key_count, 2u) << "there are always keys before and behind the view";

    // Both closing brackets are left out, so the file ends inside the keys.
    write("data/ride.seq", "Scene\r\n{\r\nKeys(50)\r\nKeys\r\n{\r\nKey(0, 3, 4)\r\n");
    const auto cut_off = camera_sequence_load(GuestText("data/ride.seq"), 30, create_part);
    camera_sequence_start(cut_off, camera);
    ASSERT_EQ(cut_off->key_count, 2u);
    // The added end key lies one frame behind the length of 50.
    EXPECT_EQ(cut_off->keys[1].frame, 51);
    camera_sequence_destroy(cut_off);

    // A missing file still gives a sequence that can be started and must be destroyed. Its first
    // update ends it.
    const auto missing = camera_sequence_load(GuestText("data/none.seq"), 30, nullptr);
    camera_sequence_start(missing, camera);
    EXPECT_FALSE(update_at(missing, 1));
    EXPECT_EQ(camera->x_scale, default_x_scale);
    camera_sequence_destroy(with_parts);
    camera_sequence_destroy(missing);
    EXPECT_EQ(heap()->block_count, blocks_before);
}

}  // namespace
