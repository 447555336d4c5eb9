// Who looks at what, and how heads turn to it.
#include "title/actors/glance_table.h"

#include <numbers>

#include "support/posing_test.h"
#include "title/actors/actor_record.h"
#include "title/maths/scalar_math.h"
#include "title/rooms/level_slots.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Makes objects whose skeleton is a single head node at height 150, held by an animation of one
// pose, so that any turn of the head comes from the glance table. Tests set targets or modes, and
// look() then runs the table long enough for the head to settle and reads its direction from the
// pose. The skeleton and animation are written in SetUp because each object loads them when it is
// made.
class GlanceTableTest : public PosingTest {
  protected:
    void SetUp() override {
        PosingTest::SetUp();
        math_set_up();
        frame_clock_set_rate(60);
        Mat4 place = identity;
        place.translation() = {0, 150, 0};
        write_skeleton("data/a.skl", {{"head", "", place}});
        write_animation("data/a.anm", {{place}});
    }

    // The index serves as a label in the lists of lookers and decides which level the object
    // belongs to.
    Ptr<ActorRecord> make(const Vec3& place, u16 index = 0) {
        const auto object = heap_new<ActorRecord>();
        object->frame = heap_new<SceneFrame>();
        object->frame->worlds[0] = object->frame->worlds[1] = identity;
        object->frame->worlds[0].translation() = object->frame->worlds[1].translation() = place;
        object->table_index = index;
        object->models.pose = pose_object_create(GuestText("data/a.skl"), ModelLoading::now);
        play(object->models.pose, "data/a.anm", 0);
        return object;
    }

    /// Radians to the side, after a while.
    static f32 look(Ptr<ActorRecord> object) {
        // A turn goes by 0.05 radians in an update at this frame rate. Even from one limit to the
        // other, 1.6 radians, that is about 32 updates, so 100 are plenty.
        for (int i = 0; i < 100; ++i) {
            frame_clock_set_stamp(*frame_stamp + 1);
            glance_table_update();
        }
        Mat4 head;
        pose_object_get_node_matrix(object->models.pose, 0, head);
        // Taken from the forward axis of the head: 0 is straight along z, and positive angles lie
        // towards positive x.
        return std::atan2(head.axis(2).x, head.axis(2).z);
    }
};

TEST_F(GlanceTableTest, KeepsOneEntryForEachObject) {
    glance_table_reset();
    std::vector<Ptr<ActorRecord>> objects;
    for (u16 i = 0; i < 5; ++i) {
        objects.push_back(make({}, i));
    }
    // Counted once the objects exist, so the comparison at the end tells whether the table has
    // given back its own memory.
    const u32 blocks = heap()->block_count;
    const auto lookers = [&] {
        std::string indices;
        for (const Ptr<GlanceEntry> entry : items(*glances, *glance_count)) {
            indices += std::to_string(entry->object->table_index);
        }
        return indices;
    };
    for (int i = 0; i < 4; ++i) {
        // The second call for the same pair changes the node in the entry that is already there.
        // Eight calls therefore leave four entries.
        glance_table_set_target(objects[i], objects[i == 0 ? 2 : 4], -1);
        glance_table_set_target(objects[i], objects[i == 0 ? 2 : 4], 7);
    }
    EXPECT_EQ(lookers(), "0123");
    EXPECT_EQ(glance_table_find(objects[1], 0)->target_node, 7);
    // Setting a mode on an object without an entry adds none, as the next list of lookers shows.
    glance_table_set_mode(objects[4], 1);
    EXPECT_FALSE(glance_table_find(objects[4], 2)) << "only 1 makes an entry";
    glance_table_remove(objects[1]);
    EXPECT_EQ(lookers(), "023");

    // The level with objects 2 and 3 goes: 0 has looked at one of them.
    const GuestLocal<LevelSlot> level;
    // Objects 2 and 3 lose their entries as lookers. Object 0 is outside the range but loses its
    // entry too, because its target was object 2.
    level->first_object = 2;
    level->end_object = 4;
    glance_table_release_level(level);
    EXPECT_EQ(lookers(), "");

    *hero_actor = objects[0];
    objects[0]->frame->set(SceneFrame::hidden, true);
    glance_table_set_target(objects[1], objects[0], -1);
    EXPECT_EQ(lookers(), "") << "nobody looks at a hidden hero";
    // Being hidden matters for a target only: the hidden hero may himself look at someone.
    glance_table_set_target(objects[0], objects[1], -1);
    EXPECT_EQ(lookers(), "0");
    glance_table_release();
    EXPECT_EQ(heap()->block_count, blocks);
}

TEST_F(GlanceTableTest, HeadsTurnAsFarAsTheyCan) {
    const Ptr<ActorRecord> object = make({10, 0, 0});
    const struct {
        Vec3 target;
        f32 angle;
    } cases[] = {
        {{110, 0, 200}, std::atan2(100.0f, 200.0f)},
        {{-40, 300, 100}, std::atan2(-50.0f, 100.0f)},
        {{210, 0, 0}, 0.8f},
        {{9, 0, -100}, -0.8f},
    };
    for (const auto& [place, angle] : cases) {
        const Ptr<ActorRecord> target = make(place);
        glance_table_set_target(object, target, 0);
        EXPECT_NEAR(look(object), angle, 0.001) << place.x;
    }
    // Mode 0 turns the head to the front but keeps the entry and its target, so that mode 1 can go
    // on with the same target.
    glance_table_set_mode(object, 0);
    EXPECT_EQ(look(object), 0);
    EXPECT_EQ(*glance_count, 1);

    glance_table_set_mode(object, 1);
    EXPECT_NEAR(look(object), -0.8f, 0.001);
    glance_table_find(object, 0)->target->flags |= NamedObject::frozen;
    glance_table_update();
    // The angle in the entry has the opposite sign of what look() reports: the head is at -0.8,
    // the entry at 0.8, and one update brings it to 0.75. Only when the head is back at 0 is the
    // entry dropped and the override of the pose cleared.
    EXPECT_NEAR(glance_table_find(object, 0)->angle, 0.75f, 0.001) << "its head turns back, without a jump";
    EXPECT_EQ(look(object), 0);
    EXPECT_EQ(*glance_count, 0) << "its target has gone";
    EXPECT_FALSE(object->models.pose->overrides);
}

}  // namespace
