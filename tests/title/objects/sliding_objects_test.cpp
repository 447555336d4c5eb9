// Lifts, what slides along with them, what falls, and the movers that come to those who wait.
#include "support/level_objects.h"
#include "title/objects/movers/falling_object.h"
#include "title/objects/movers/hero_launcher.h"
#include "title/objects/movers/linked_mover.h"
#include "title/objects/movers/weighted_lift.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/special_levels/hub_rooms.h"
#include "title/special_levels/moving_platforms.h"

#include "title/objects/named_objects.h"

using namespace title;

namespace {

// Puts named actors into the level so that lifts and movers can find each other by name, as they
// do through their properties. The tests call the update functions by hand, frame by frame, and
// read the state from the record that each object keeps behind state_grid.
class SlidingObjectTest : public HeroTest {
  protected:
    static Ptr<ActorRecord> make(const char* name, const Vec3& place) {
        const Ptr<ActorRecord> object = add_to_level(make_actor(name), make_text(name));
        scene_frame_move(object->frame, place);
        return object;
    }
    // The mover starts at (0, 0, 50) and needs half a second to reach the far object. The
    // properties are given before linked_mover_create, so that they are there to be read.
    static Ptr<ActorRecord> make_mover(f32 mode, const char* far_object) {
        const Ptr<ActorRecord> mover = make("mover", {0, 0, 50});
        give_properties(mover, {{mover_mode_property, mode},
                                {mover_travel_time_property, 0.5f},
                                {mover_far_object_property, make_text(far_object)}});
        linked_mover_create(mover);
        return mover;
    }
    // Holds only for an object that has been through linked_mover_create, since state_grid is read
    // as that one type of record.
    static LinkedMoverRecord& record_of(Ptr<ActorRecord> mover) { return *mover->state_grid.as<LinkedMoverRecord>(); }
};

TEST_F(SlidingObjectTest, LiftSinksUnderAHeavyObjectAndSendsItsMover) {
    // Far enough from the lift at the origin that whatever stands here does not count as being on
    // it.
    constexpr f32 aside = 1000;
    make("goal", {100, 0, 50});
    const Ptr<ActorRecord> mover = make_mover(LinkedMoverRecord::with_lift, "goal");
    const Ptr<ActorRecord> crate = make("crate", {aside, 0, 0});
    crate->class_number = ObjectClass::slippery;
    const Ptr<ActorRecord> lift = make("lift", {0, 0, 0});
    // The link is the mover's name, not a pointer, so the mover has to be in the level under that
    // name.
    give_properties(lift, {{lift_mover_property, mover->name}, {lift_mode_property, 0}});
    weighted_lift_create(lift);
    scene_frame_move(hero->frame, {aside, 0, 0});

    const auto run = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            // The lift goes first, so that the mover sees the lift's new state within the same
            // frame.
            weighted_lift_update(lift);
            linked_mover_update(mover);
        }
        return lift->state_grid.as<WeightedLiftRecord>()->state;
    };
    EXPECT_EQ(run(2), WeightedLiftRecord::up);
    scene_frame_move(hero->frame, {10, 0, 0});
    // The hero alone is noticed but does not press the lift down: the state changes and the height
    // stays 0.
    EXPECT_EQ(run(5), WeightedLiftRecord::holds_hero);
    EXPECT_EQ(place_of(lift->frame).y, 0);

    // Now the hero and the crate are both on it. After 5 frames the lift is on its way, and after
    // 20 more it is down at -10 and the mover has set out.
    scene_frame_move(crate->frame, {-10, 0, 0});
    EXPECT_EQ(run(5), WeightedLiftRecord::sinking);
    EXPECT_EQ(run(20), WeightedLiftRecord::down);
    EXPECT_EQ(place_of(lift->frame).y, -10);
    EXPECT_EQ(record_of(mover).state, LinkedMoverRecord::travelling_out);
    EXPECT_GT(place_of(mover->frame).x, 10);
    run(30);
    EXPECT_EQ(place_of(mover->frame).x, 100);

    // The lift must look its load up in the table each time, not trust a pointer from before. With
    // the crate gone it rises under the hero, and the mover goes back to x = 0.
    named_objects[crate->table_index] = nullptr;  // its room goes to sleep
    EXPECT_EQ(run(10), WeightedLiftRecord::holds_hero);
    EXPECT_EQ(place_of(lift->frame).y, 0);
    run(40);
    EXPECT_EQ(place_of(mover->frame).x, 0);
    weighted_lift_release(lift);
    // Nothing is expected of an update after the release except that it returns.
    weighted_lift_update(lift);
}

TEST_F(SlidingObjectTest, MoversWithoutALiftGoOnceOrNever) {
    make("goal", {100, 0, 50});
    // Asks the mover to go, gives it 40 frames, more than its travel time needs, then takes the
    // request back and returns where it stands.
    const auto run = [](Ptr<ActorRecord> mover) {
        linked_mover_nudge(mover, true);
        for (int i = 0; i < 40; ++i) {
            linked_mover_update(mover);
        }
        linked_mover_nudge(mover, false);
        linked_mover_update(mover);
        return place_of(mover->frame).x;
    };
    const Ptr<ActorRecord> traveller = make_mover(LinkedMoverRecord::once, "goal");
    // It stays at the goal although the request has been taken back: this mode makes the journey
    // one way.
    EXPECT_EQ(run(traveller), 100);
    EXPECT_EQ(record_of(traveller).state, LinkedMoverRecord::finished);
    EXPECT_EQ(run(make_mover(LinkedMoverRecord::never, "goal")), 0);
    // The far object does not exist, so there is nowhere to go, and the mover keeps its place at x
    // = 0.
    EXPECT_EQ(run(make_mover(LinkedMoverRecord::with_lift, "nowhere")), 0);
}

TEST_F(SlidingObjectTest, FallsToTheGround) {
    const Ptr<ActorRecord> object = make("stone", {5, 100, 0});
    EXPECT_FALSE(falling_object_start(object));  // it is not made to fall
    falling_object_create(object);
    f32 ground = 99.5f;
    // Replaces the search for ground with a flat floor at the height in the variable, which is
    // captured by reference so that the test can move it. A hit counts only if the segment starts
    // at or above the floor and ends at or below it.
    stand_in(collider_segment_query, [&](const SegmentQuery& query, SegmentHit& hit) {
        hit.point = {query.start.x, ground, query.start.z};
        return query.start.y >= ground && query.end.y <= ground;
    });
    // The stone is at 100, so a drop of half a unit is too small to start a fall, and one of over
    // 10000, tried next, is too deep to find ground.
    EXPECT_FALSE(falling_object_start(object));
    ground = -10000;
    EXPECT_FALSE(falling_object_start(object));
    ground = -20;
    ASSERT_TRUE(falling_object_start(object));
    // A second start during the fall is refused, so the fall is not begun afresh.
    EXPECT_FALSE(falling_object_start(object));

    const auto& record = *object->state_grid.as<FallingObjectRecord>();
    f32 last_step = 0;
    while (record.state == FallingObjectRecord::falling) {
        const f32 before = place_of(object->frame).y;
        falling_object_update(object);
        const f32 step = before - place_of(object->frame).y;
        // A frame without movement ends the test here, which also keeps the loop from running for
        // ever.
        ASSERT_GT(step, 0);
        // The fall gets faster with each frame. Only the last step may be shorter, because it is
        // cut off at the ground.
        EXPECT_TRUE(step > last_step || record.state == FallingObjectRecord::at_rest);
        last_step = step;
    }
    EXPECT_EQ(place_of(object->frame).y, ground);

    // One that tips over lies on its side in the end, its middle as high as before.
    object->centre = {0, 10, 0};
    // An object at rest can fall again. It lies at -20, so the floor is lowered to -100 first to
    // give it a drop of 80.
    ASSERT_TRUE((ground = -100, falling_object_start(object)));
    auto& tipping = *object->state_grid.as<FallingObjectRecord>();
    // The tipping is set by hand after the start, so the test does not depend on what would make
    // an object tip.
    tipping.state = FallingObjectRecord::tipping_over;
    tipping.tip_direction = {1, 0, 0};
    for (int i = 0; i < 100 && tipping.state != FallingObjectRecord::at_rest; ++i) {
        falling_object_update(object);
    }
    EXPECT_EQ(tipping.state, FallingObjectRecord::at_rest);
    EXPECT_EQ(place_of(object->frame).y, ground);
    // The upright axis has y = 1 when the object stands straight. Below 0.7 it leans by more than
    // 45 degrees.
    EXPECT_LT(scene_frame_world(object->frame).axis(1).y, 0.7f);
}

// Builds a room with three movers: 0 and 1 slide between height 0 and 4000, and 2 turns. Each end
// of a slider has a call box at x = 500, where somebody waits for it, and a clear box at x = 0,
// which must be empty before it leaves. The turning one is called from z = 900 and sent back from
// z = -900.
class MovingPlatformTest : public SlidingObjectTest {
  protected:
    void SetUp() override {
        HeroTest::SetUp();
        *platforms_room = room;
        room->instance_count = 3;
        room->instances = heap_new<RoomInstance>(3);
        for (u32 i = 0; i < 3; ++i) {
            room->instances[i].name = make_text("mover" + std::to_string(i));
            room->instances[i].frame = make_frame("mover");
            // The mover finds its part by index in the room, so the two arrays are kept in step.
            moving_platforms[i].instance_index = static_cast<s32>(i);
        }
        for (u32 i = 0; i < 2; ++i) {
            for (const auto& [end, height] : {std::pair{SliderEnd::top, 4000.0f}, {SliderEnd::bottom, 0.0f}}) {
                const SliderBoxes boxes = moving_platform_slider_boxes(i, end);
                boxes.call = make_box({500, height, 0});
                boxes.clear = make_box({0, height, 0});
            }
            moving_platforms[i].top = {0, 4000, 0};
        }
        *turn_call_box = make_box({0, 0, 900});
        *turn_return_box = make_box({0, 0, -900});
        // Comes after the parts, boxes and heights are in place, since it puts the movers back to
        // their start.
        moving_platforms_reset();
        *platforms_are_active = true;
    }

    static Ptr<VolumeDef> make_box(const Vec3& centre) {
        const auto box = heap_new<VolumeDef>();
        box->centre = centre;
        // A box around (500, 4000, 0) thus reaches from 450 to 550 in x and from 3950 to 4050 in
        // height.
        box->half_extents = {50, 50, 50};
        return box;
    }

    /// Runs the movers until the state of one changes, and returns that.
    MovingPlatform::State change(u32 mover) {
        const MovingPlatform::State before = moving_platforms[mover].state;
        // The limit ends the wait for a mover that stays as it is. The old state is then returned,
        // and that is how the tests check that nothing happens.
        for (int i = 0; i < 3000 && moving_platforms[mover].state == before; ++i) {
            *game_clock += *frame_duration;
            moving_platforms_update();
        }
        return moving_platforms[mover].state;
    }
};

TEST_F(MovingPlatformTest, ComesToWhoeverWaitsAndCarriesHim) {
    // In the middle of the shaft the hero is in none of the boxes, so nobody calls the slider.
    scene_frame_move(hero->frame, {0, 500, 0});
    EXPECT_EQ(change(0), MovingPlatform::waiting_at_top);
    EXPECT_EQ(place_of(room->instances[0].frame).y, 4000);

    scene_frame_move(hero->frame, {500, 0, 0});
    EXPECT_EQ(change(0), MovingPlatform::sliding_to_bottom);
    EXPECT_EQ(change(0), MovingPlatform::waiting_at_bottom);
    EXPECT_EQ(place_of(room->instances[0].frame).y, 0);

    // It stays for somebody who is on it, and then goes to who waits above.
    const Ptr<ActorRecord> other = make("other", {0, 0, 0});
    other->class_number = ObjectClasses::ObjectClass{2};
    // The slider searches the objects of rooms for somebody on it, so the other actor goes into
    // the room's list, and the room is made its own neighbour to be searched.
    list_node_insert(room->updated_objects, other->node, other);
    room->neighbour_count = 1;
    room->neighbours[0].room = room;
    scene_frame_move(hero->frame, {500, 4000, 0});
    // The hero calls from above, but the other actor is still in the clear box at the bottom.
    // Moving him to z = 700 sets the slider free.
    EXPECT_EQ(change(0), MovingPlatform::waiting_at_bottom);
    scene_frame_move(other->frame, {0, 0, 700});
    EXPECT_EQ(change(0), MovingPlatform::sliding_to_top);

    // It is the part of mover 1 that goes, yet mover 0 stops in the middle of its slide as well.
    room->instances[1].frame = nullptr;  // nothing moves while a part is missing
    EXPECT_EQ(change(0), MovingPlatform::sliding_to_top);
}

TEST_F(MovingPlatformTest, TurnsAndReturnsWhenTheHeroCalls) {
    EXPECT_EQ(change(2), MovingPlatform::waiting_at_start_angle);
    scene_frame_move(hero->frame, {0, 0, 900});
    EXPECT_EQ(change(2), MovingPlatform::turning_out);
    EXPECT_EQ(change(2), MovingPlatform::waiting_at_far_angle);
    // A quarter turn brings the z axis of the part square to where it pointed.
    EXPECT_NEAR(scene_frame_world(room->instances[2].frame).axis(2).z, 0, 1e-5);
    // The hero is still in the call box, which does not send it back. That takes the other box.
    EXPECT_EQ(change(2), MovingPlatform::waiting_at_far_angle);
    scene_frame_move(hero->frame, {0, 0, -900});
    EXPECT_EQ(change(2), MovingPlatform::turning_back);
    EXPECT_EQ(change(2), MovingPlatform::waiting_at_start_angle);

    // The sound goes into the table of named objects, where the start function can find it.
    const auto sound = heap_new<ObjectSound>();
    sound->name = make_text("turn sound");
    sound->kind = NamedObject::sound;
    named_objects[(*named_object_count)++] = sound;
    moving_platform_turn_sound_start();
    EXPECT_TRUE(playing_object_sounds->first);
    moving_platforms_reset();
    EXPECT_FALSE(playing_object_sounds->first) << "a script has put it back in the middle of its turn";
}

TEST_F(MovingPlatformTest, CharactersWaitWhereTheirMoverIsNot) {
    const Ptr<ActorRecord> walker = make("walker", {0, 0, 0});
    f32 place = 900;
    for (const SliderEnd end : {SliderEnd::top, SliderEnd::bottom}) {
        for (u32 i = 0; i < 2; ++i) {
            // Each box is 100 further on: the tops of movers 0 and 1 at 1000 and 1100, their
            // bottoms at 1200 and 1300.
            moving_platform_slider_boxes(i, end).first_hold = make_box({place += 100, 0, 0});
        }
    }
    *turn_clear_box = make_box({2000, 0, 0});
    const auto waits_at = [&](f32 x) {
        scene_frame_move(walker->frame, {x, 0, 0});
        return moving_platform_holds_character(walker);
    };
    // Mover 0 is left as the reset made it, which counts as the top. So those who stand at the top
    // of 1 or the bottom of 0 have to wait, at 1100 and 1200, and at 1000 and 1300 the mover is
    // there.
    moving_platforms[1].state = MovingPlatform::waiting_at_bottom;
    const struct {
        f32 x;
        bool waits;
    } cases[] = {{0, false}, {1000, false}, {1100, true}, {1200, true}, {1300, false}, {2000, false}};
    for (const auto& [x, waits] : cases) {
        EXPECT_EQ(waits_at(x), waits) << x;
    }
    // The turning mover holds people back only while it turns, and no mover does so when the
    // platforms are not active.
    moving_platforms[2].state = MovingPlatform::turning_out;
    EXPECT_TRUE(waits_at(2000));
    *platforms_are_active = false;
    EXPECT_FALSE(waits_at(2000));
}

TEST_F(SlidingObjectTest, ALauncherThrowsWhoeverStepsOnIt) {
    const Ptr<ActorRecord> launcher = make("launcher", {300, 0, 0});
    TestModels launcher_models(launcher->models);
    launcher_models.show(launcher_models.make());
    hero_launcher_create(launcher);
    const auto update = [&] {
        // The state is put back before each update, so the result tells whether this very update
        // threw the hero.
        controller->state = HeroState::on_foot;
        hero_launcher_update(launcher);
        return controller->state;
    };
    EXPECT_EQ(update(), HeroState::on_foot);
    // Ten units from the launcher counts as standing on it.
    scene_frame_move(hero->frame, {310, 0, 0});
    EXPECT_EQ(update(), HeroState::start_launched);
    EXPECT_EQ(update(), HeroState::on_foot) << "it is still in motion";
    launcher_models.end();
    // One update goes by in which the launcher notices that its motion has ended. Only the next
    // can throw again.
    update();
    EXPECT_EQ(update(), HeroState::start_launched);
    hero_launcher_release(launcher);
    EXPECT_FALSE(launcher->controller);
}

TEST_F(MovingPlatformTest, FindsItsPartsAndBoxesByName) {
    const Ptr<ActorRecord> root = add_to_level(make_actor("root"), level_root_name);
    root->definition->volume_count = 1;
    root->definition->volumes = make_box({1, 2, 3});
    // The name says which box it is: the end, the purpose and the number of the slider, counted
    // from 0.
    root->definition->volumes->name = make_text("bottom call 1");
    room->frame->name = hub_floors_room_name;
    room->instances[1].name = marked_part_2_name;
    moving_platforms_set_up();
    EXPECT_EQ(moving_platform_slider_boxes(1, SliderEnd::bottom).call, root->definition->volumes);
    // The box that the fixture had put here is gone, because the set-up fills the slots anew from
    // the names in the level.
    EXPECT_FALSE(moving_platform_slider_boxes(0, SliderEnd::bottom).call);
    EXPECT_TRUE(room->instances[1].frame_flags & SceneFrame::hidden);
    EXPECT_EQ(moving_platforms[0].top.y, 4000);
    moving_platforms_update();  // whose parts are not in the room

    *platforms_room = nullptr;
    moving_platforms_reset_slots();
    EXPECT_FALSE(moving_platforms_are_ready());
}

}  // namespace
