// Who touches whom, and how walkers stop at others.
#include "title/actors/actor_contact.h"

#include "support/heap_test.h"
#include "title/actors/actor_record.h"
#include "title/actors/hero_request.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_movement.h"
#include "title/navigation/walker_record.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Checks when actors touch, which occupant of a grid blocks a place, how a walker takes back a
// blocked step, and how requests reach the hero. The actors from make() are equal in size, and the
// distances in the tests follow from that. make_grid() enters them in the order of its list, so an
// actor's place there is also its obstacle index, the number that last_contact holds.
class ActorContactTest : public HeapTest {
  protected:
    /// An actor 20 wide and 40 high.
    static Ptr<ActorRecord> make(const Vec3& position) {
        const Ptr<ActorRecord> actor = heap_new<ActorRecord>();
        actor->kind = NamedObject::actor;
        actor->frame = heap_new<SceneFrame>();
        actor->frame->worlds[0] = actor->frame->worlds[1] = identity;
        actor->volume.centre = position;
        actor->volume.half_extents = {10, 20, 10};
        return actor;
    }

    /// A grid on which these actors stand.
    static Ptr<NavGrid> make_grid(std::initializer_list<Ptr<ActorRecord>> actors) {
        const Ptr<NavGrid> grid = heap_new<NavGrid>();
        grid->obstacles = heap_new<GridObstacle>(static_cast<u32>(actors.size()));
        for (const Ptr<ActorRecord> actor : actors) {
            GridObstacle& obstacle = grid->obstacles[grid->obstacle_count++];
            obstacle.object = actor;
            // The grid keeps its own copy of the place, so moving an actor later does not move its
            // obstacle.
            obstacle.position = actor->volume.centre;
        }
        return grid;
    }
};

TEST_F(ActorContactTest, ActorsAreUprightCylindersWithAMargin) {
    const Ptr<ActorRecord> actor = make({0, 0, 0});
    // Sideways the radii 10 + 10 and a margin of 10 give a limit of 30, upwards the half heights
    // give 20 + 20 = 40, and both limits still touch. The last case is about 35.4 away: boxes
    // would touch there, cylinders don't.
    const std::pair<Vec3, bool> cases[] = {
        {{30, 0, 0}, true}, {{30.1f, 0, 0}, false}, {{0, 40, 0}, true}, {{0, 40.1f, 0}, false}, {{25, 0, 25}, false},
    };
    for (const auto& [position, touches] : cases) {
        EXPECT_EQ(actor_contact_test(actor, make(position)), touches) << position.x << " " << position.y;
    }
}

TEST_F(ActorContactTest, FindsTheFirstOccupantInTheWay) {
    const Ptr<ActorRecord> actor = make({0, 0, 0}), hidden = make({50, 0, 0}), other = make({50, 0, 0});
    // Stands exactly where the other one does and comes before it in the grid, so finding the
    // other proves that hidden actors are skipped.
    hidden->frame->set(SceneFrame::hidden, true);
    const Ptr<NavGrid> grid = make_grid({actor, hidden, other});
    Vec3 direction;
    Ptr<ActorRecord> hit = actor;
    // From 30 to 50 the distance is 20, the sum of the radii, which is still free here; from 31 it
    // is 19 and blocked. The old value of hit must be cleared when nobody is found.
    EXPECT_FALSE(actor_contact_find_occupant(actor, grid, {30, 0, 0}, &direction, &hit));
    EXPECT_FALSE(hit);
    // The height of 99 makes no difference: only the distance across the ground counts.
    EXPECT_TRUE(actor_contact_find_occupant(actor, grid, {31, 99, 0}, &direction, &hit));
    EXPECT_EQ(hit, other);
    // Points from the occupant back to the actor.
    EXPECT_EQ(direction.x, -1);
    // The actor's own entry remembers the index of the one it met.
    EXPECT_EQ(grid->obstacles[0].last_contact, 2);
    // An actor that is not in the grid itself meets nobody, and both results may be left out.
    EXPECT_FALSE(actor_contact_find_occupant(make({50, 0, 0}), grid, {50, 0, 0}, nullptr, nullptr));

    other->kind = NamedObject::plain;
    grid->obstacles[2].carved_at.rows[3].w = 1;
    EXPECT_FALSE(actor_contact_find_occupant(actor, grid, {50, 0, 0}, nullptr, nullptr)) << "cells lead round a thing";
}

TEST_F(ActorContactTest, NobodyIsInTheWayBeforeHeTellsWhereHeStands) {
    const Ptr<ActorRecord> actor = make({0, 0, 0});
    const Ptr<NavGrid> grid = make_grid({actor});
    nav_grid_add_obstacle(grid, make({500, 0, 0}), 1);
    // The new entry has no position yet. Read as a place, its zeros would lie right on the actor.
    EXPECT_FALSE(actor_contact_find_occupant(actor, grid, {0, 0, 0}, nullptr, nullptr));
    grid->obstacles[1].position = {500, 0, 0};
    EXPECT_TRUE(actor_contact_find_occupant(actor, grid, {500, 0, 0}, nullptr, nullptr));
}

TEST_F(ActorContactTest, WalkersTakeBackAStepThatIsBlocked) {
    const Ptr<ActorRecord> actor = make({0, 20, 0}), other = make({60, 20, 0}), hero = make({-60, 20, 0});
    *hero_actor = hero;
    const GuestLocal<WalkerRecord> walker;
    walker->window.owner = actor;
    walker->window.grid = make_grid({actor, other});
    // Each step is 10 long. From 35 it leads to 45, which is 15 from the other at 60; from -85 to
    // -75, 15 from the hero at -60. From 65 to 75 it also ends 15 away, but the distance grows
    // from 5, so it is allowed. The hero is not in the grid, so the check for actors misses him.
    const struct {
        f32 from;
        u8 checks;
        Ptr<ActorRecord> blocker;
    } cases[] = {
        {0, WalkerRecord::stops_at_actors, nullptr},   {35, WalkerRecord::stops_at_actors, other},
        {35, WalkerRecord::stops_at_hero, nullptr},    {-85, WalkerRecord::stops_at_hero, hero},
        {-85, WalkerRecord::stops_at_actors, nullptr}, {65, WalkerRecord::stops_at_actors, nullptr},  // leads away
    };
    for (const auto& [from, checks, blocker] : cases) {
        // On a straight line to the right, of which each step is a tenth.
        walker->segment = {.end = {from + 100, 0}, .length = 100, .run_start = {from, 0}};
        // Dividing by the frame's duration makes the step 10 long, however long a frame lasts.
        walker->speed = 10 / *frame_duration;
        walker->speed_factor = 1;
        walker->parameter = 0;
        walker->state = WalkerRecord::moving;
        walker->checks = checks;
        walker->blocker = nullptr;
        Vec3 position{from, 0, 0};
        f32 heading = 0;
        const u32 state = walker_movement_update(walker, position, heading, 0);
        EXPECT_EQ(state, blocker ? WalkerRecord::blocked : WalkerRecord::moving) << from;
        EXPECT_NEAR(position.x, blocker ? from : from + 10, 1e-3);
        // Walking to the right turns the heading away from 0, so a heading still at 0 shows that
        // the turn was taken back too.
        EXPECT_EQ(heading == 0, static_cast<bool>(blocker));
        EXPECT_EQ(walker->blocker, blocker);
        EXPECT_TRUE(blocker != other || walker->window.grid->obstacles[0].last_contact == 1);
    }
}

TEST_F(ActorContactTest, TheHeroHearsOneRequestAtATime) {
    const Ptr<ActorRecord> hero = make({}), other = make({});
    *hero_actor = hero;
    // A request to anyone but the hero is dropped. Of two to him, the first stays while it is
    // pending, with its place and source.
    hero_request_post({1, 0, 0}, other, 5);
    EXPECT_FALSE(hero->message.is_pending || other->message.is_pending);
    hero_request_post({1, 0, 0}, hero, 5);
    hero_request_post({2, 0, 0}, hero, 6);
    EXPECT_EQ(hero->message.place.x, 1);
    EXPECT_EQ(hero->message.source.address, 5);
}

}  // namespace
