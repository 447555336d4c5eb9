// Characters who follow the hero through a door, and go on afterwards with what they did.
#include "title/objects/borrowed_objects.h"

#include "support/hero_test.h"
#include "title/hero/walking/door_passage.h"
#include "title/objects/named_objects.h"
#include "title/rooms/door_link.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/current_play.h"

using namespace title;

namespace {

// Sends up to three characters on a staged walk through a door and checks that they get their
// former behaviour back. Starting a walk fills one slot for each argument and marks the characters
// as borrowed. Updates then move them until the shared borrowing state becomes 2, and once that
// state is set back to 0, further updates release them. The door frame and the two followers are
// set up beforehand because the way points are worked out from the door's place.
class BorrowedObjectsTest : public HeroTest {
  protected:
    void SetUp() override {
        HeroTest::SetUp();
        start_resource_cache();
        *passed_door_place = identity;
        *offered_door_frame = make_frame("door");
        (*offered_door_frame)->centre = {5, 0, 0, 0};
        scene_frame_move(*offered_door_frame, {100, 0, 0});
        for (Ptr<ActorRecord>& follower : followers) {
            follower = make_actor("follower");
            follower->behaviour_state = Behaviour::plain_object;
            scene_frame_attach(room->frame, follower->frame, 0);
        }
    }

    Ptr<ActorRecord> followers[2];
};

TEST_F(BorrowedObjectsTest, LeadsThemThroughTheDoorAndGivesThemBack) {
    // An empty argument leaves its own slot empty and does not move the others up, so the second
    // follower is found in slot 2.
    borrowed_objects_start(followers[0], nullptr, followers[1]);
    EXPECT_TRUE(*staged_walk_is_running);
    EXPECT_EQ(followers[0]->behaviour_state, Behaviour::borrowed);
    EXPECT_FALSE(borrowed_objects[1].object);
    // The first point lies 300 before the door, to the side of it.
    EXPECT_EQ(borrowed_objects[0].way_points[0].x, 5);
    // The door's place and centre add up to x = 105. Slot 0 walks 100 to one side of that, at 5,
    // and slot 2 as far to the other, at 205.
    EXPECT_EQ(borrowed_objects[2].way_points[0].x, 205);
    EXPECT_EQ(borrowed_objects[2].way_points[0].z, 300);

    *door_passage_step = 1;
    int frames = 0;
    for (; *borrowing_state != 2; ++frames) {
        borrowed_objects_update();
        // Keeps the test from running on for ever if the walk does not arrive.
        ASSERT_LT(frames, 2000);
    }
    EXPECT_GT(frames, 100);
    // They started out for z = 300 and end at -300, the same distance behind the door.
    EXPECT_EQ(place_of(followers[0]->frame).z, -300);
    *borrowing_state = 0;
    // Several updates make sure that the release does not raise the state to 2 a second time.
    for (int i = 0; i < 3; ++i) {
        borrowed_objects_update();
    }
    EXPECT_EQ(*borrowing_state, 0u);  // told once
    EXPECT_EQ(followers[0]->behaviour_state, Behaviour::plain_object);
    EXPECT_FALSE(borrowed_objects[0].object);
}

TEST_F(BorrowedObjectsTest, ANewWalkGivesTheFormerOnesBack) {
    TestModels follower_models(followers[0]->models);
    const Ptr<MultiPartModel> before = follower_models.make();
    follower_models.show(before);
    borrowed_objects_start(followers[0], nullptr, nullptr);
    // Another model is shown during the walk, so that the check on last_played proves the earlier
    // one was brought back.
    follower_models.show(follower_models.make());
    followers[1]->name = level_root_name;  // what a script says for nobody
    borrowed_objects_start(nullptr, followers[1], nullptr);
    EXPECT_EQ(followers[0]->behaviour_state, Behaviour::plain_object);
    EXPECT_EQ(followers[0]->models.last_played, before);
    EXPECT_EQ(followers[1]->behaviour_state, Behaviour::plain_object);
    // Nobody is walking, so the very first update reports the end.
    borrowed_objects_update();
    EXPECT_EQ(*borrowing_state, 2u);
    borrowed_objects_clear();
    EXPECT_EQ(*borrowing_state, 0u);
}

}  // namespace
