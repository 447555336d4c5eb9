// What actors stand on, see and notice.
#include "support/heap_test.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/hero_awareness.h"
#include "title/hero/controller.h"
#include "title/maths/scalar_math.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Checks what an actor notices of the hero, whether it reaches and sees him, and how it is set on
// the ground. SetUp() places both at the origin, makes the hero known through hero_actor and puts
// him on foot, since his state decides what can be noticed. The tests for sight and ground replace
// the collider queries with their own answers, so they check what is asked and what is made of a
// hit, not the geometry itself.
class ActorSensesTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        math_set_up();
        actor = make({0, 0, 0});
        hero = make({0, 0, 0});
        *hero_actor = hero;
        hero->controller = heap_new<HeroController>();
        hero->controller.as<HeroController>()->state = HeroState::on_foot;
    }

    static Ptr<ActorRecord> make(const Vec3& position) {
        const Ptr<ActorRecord> made = heap_new<ActorRecord>();
        made->frame = heap_new<SceneFrame>();
        made->frame->worlds[0] = made->frame->worlds[1] = identity;
        // Through this link the ground test later puts the actor into a room.
        made->frame->links[1] = heap_new<ParentLink>();
        made->volume.centre = position;
        made->volume.half_extents = {5, 10, 5};
        return made;
    }

    Ptr<ActorRecord> actor, hero;
};

TEST_F(ActorSensesTest, NoticesTheHero) {
    const GuestLocal<AwarenessSettings> settings;
    settings->side_range = 50;
    settings->hearing_range = 20;
    settings->front_range = 100;
    constexpr u32 near = AwarenessFlag::same_level, front = AwarenessFlag::in_front;
    using enum AwarenessFlags::AwarenessFlag;
    // Ranges are 100 to the front, 50 to the side and 20 for hearing. At 90 he is seen, at 150
    // only faced, at 250 merely in front. At 45 to the side he is ahead, but no longer in front.
    // Behind the actor, 15 is near enough to be heard and 45 is not.
    const struct {
        Vec3 hero;
        u32 flags;
    } cases[] = {
        {{0, 0, 90}, near | front | seen | faced},
        {{0, 0, 150}, near | front | faced},  // twice as far
        {{0, 0, 250}, near | front},
        {{45, 0, 1}, near | ahead},
        {{0, 0, -45}, near},
        {{0, 0, -15}, near | heard},
        {{0, 0, 10}, near | front | seen | faced | ahead | heard},
    };
    *hero_is_audible = true;
    for (const auto& [position, flags] : cases) {
        hero->volume.centre = position;
        EXPECT_EQ(hero_awareness_flags(actor, settings, 0), flags) << position.x << " " << position.z;
        EXPECT_EQ(hero_awareness_flags_any_level(actor, settings, 0), flags);
    }

    // The level comes from the frames, not from the centre of the volume, which stays where it
    // was.
    hero->frame->worlds[0].translation().y = hero->frame->worlds[1].translation().y = 10;
    EXPECT_EQ(hero_awareness_flags(actor, settings, 0), 0) << "on another level";
    EXPECT_NE(hero_awareness_flags_any_level(actor, settings, 0), near);
    hero->frame->worlds[0] = hero->frame->worlds[1] = identity;
    hero->controller.as<HeroController>()->state = HeroState::hanging;
    // He is still 10 ahead, where everything was noticed before; while he hangs, only the level is
    // left.
    EXPECT_EQ(hero_awareness_flags(actor, settings, 0), near);
    hero->message.is_held = true;
    EXPECT_EQ(hero_awareness_flags_any_level(actor, settings, 0), near);
}

TEST_F(ActorSensesTest, ReachesAhead) {
    hero->volume.centre = {0, 10, 25};
    // The hero is 25 ahead. An offset of 3 forwards reaches him, the same 3 backwards does not.
    EXPECT_TRUE(hero_awareness_reach_test(actor, {}, {0, 0, 3}, 10, 8));
    EXPECT_FALSE(hero_awareness_reach_test(actor, {}, {0, 0, -3}, 10, 8));
    hero->frame->set(SceneFrame::hidden, true);
    // Nobody reaches a hidden hero, except while the camera looks around.
    EXPECT_FALSE(hero_awareness_reach_test(actor, {}, {0, 0, 3}, 10, 8));
    *camera_mode = CameraMode::look_around;
    EXPECT_TRUE(hero_awareness_reach_test(actor, {}, {0, 0, 3}, 10, 8));
}

TEST_F(ActorSensesTest, SeesWhatNothingHides) {
    // The replaced query reports a hit each time; this chooses on what.
    Ptr<NamedObject> in_the_way;
    stand_in(collider_segment_test, [&](const Vec3&, const Vec3&, GatherBuffer&, SegmentHit& hit, u8) {
        hit.object = in_the_way;
        return true;
    });
    // No character collider is counted yet, so the hit that the query would report plays no part.
    EXPECT_TRUE(actor_sees_hero(actor));
    character_colliders[0] = {heap_new<NamedObject>(), 1, {}, 10, {}, 10};
    *character_collider_count = 1;
    EXPECT_FALSE(actor_sees_hero(actor));
    // A hit on the hero himself doesn't hide him, but it does hide a mere point, as the last line
    // shows.
    in_the_way = hero;
    EXPECT_TRUE(actor_sees_hero(actor));
    EXPECT_FALSE(actor_sees_point(actor, {}, actor));
}

TEST_F(ActorSensesTest, StandsOnTheGround) {
    // A slope at height 30 below a passable thing and a box.
    const Ptr<RoomRecord> room = heap_new<RoomRecord>();
    level_rooms[(*room_count)++] = room;
    // Sharing one frame is what ties the actor to this room.
    room->frame = actor->frame->parent_link()->frame = heap_new<SceneFrame>();
    const Ptr<NamedObject> hidden = heap_new<NamedObject>();
    bool has_ground = true;
    hidden->frame = heap_new<SceneFrame>();
    hidden->frame->worlds[0] = identity;
    hidden->frame->type = *model_node_type = 1;
    // The room is its own only neighbour, so the search for colliders finds this room and no
    // other.
    room->neighbours[0] = {room, 0};
    room->neighbour_count = room->instance_count = 1;
    room->instances = heap_new<RoomInstance>();
    room->instances->frame = actor->frame;
    object_colliders[0] = {hidden, 1, {}, 0, {}, 0};
    character_colliders[0] = {hero, 1, {}, 10, {}, 10};
    *object_collider_count = *character_collider_count = 1;
    stand_in(collider_segment_query, [&](const SegmentQuery& query, SegmentHit& hit) {
        // One instance of the room, one object and one character make three.
        EXPECT_EQ(query.colliders->count, 3);
        EXPECT_TRUE(query.colliders->entries[0].frame);
        EXPECT_FALSE(query.colliders->entries[1].frame || query.colliders->entries[2].kind);
        hit.point = {0, 30, 0};
        // With the first corner at the origin, the edges (0, 1, 1) and (1, 0, 0) span a slope of
        // 45 degrees, whose normal points along (0, 1, -1).
        hit.triangle.corners[1] = {0, 1, 1, 0};
        hit.triangle.corners[2] = {1, 0, 0, 0};
        return has_ground;
    });

    Mat4 matrix = identity;
    Vec3 position{}, up{0, 1, 0};
    // The last two numbers limit one call: it rises by 0.5 of the 30, and leans by 0.1 of the
    // 0.785 radians of the slope.
    actor_ground_align_strict(actor, matrix, position, 0, &up, 0.5f, 0.1f);
    EXPECT_EQ(position.y, 0.5f) << "one step at a time";
    EXPECT_EQ(matrix.translation().y, 0.5f);
    EXPECT_NEAR(up.y, std::cos(0.1f), 1e-3);
    EXPECT_NEAR(up.z, -std::sin(0.1f), 1e-3) << "leans with the slope";
    // Here 0 sets no limit to the height, so it goes straight to 30 plus the offset of 2, and 3
    // radians are enough to lean fully.
    actor_ground_align(actor, matrix, position, 2, &up, 0, 3);
    EXPECT_EQ(position.y, 32);
    EXPECT_NEAR(up.y, -up.z, 1e-3);

    has_ground = false;
    // Without ground the height comes from the matrix, not from the 32 of before, and the actor
    // stands upright again.
    matrix.translation().y = 7;
    actor_ground_align(actor, matrix, position, 2, &up, 0, 3);
    EXPECT_EQ(position.y, 7);
    EXPECT_EQ(up.y, 1);
}

}  // namespace
