// Bursts of particles: which spray a request gets, and what it throws.
#include "title/effects/particles/particle_burst.h"

#include "support/heap_test.h"
#include "title/effects/particles/particle_controls.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Asks for bursts and reads from the table of sprays which one was taken and what it threw. A
// request only arms a spray; particle_burst_update sets it off once the view camera is in a room.
// SetUp registers the node types before it makes the camera and the sprays, and its
// particle_burst_init counts as one user whom a particle_burst_shutdown must balance.
class ParticleBurstTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        start_resource_cache();
        node_type_start_module();
        mesh_panel_register_type();
        camera_node_register_type();
        particle_emitter_register();
        *view_camera = camera_node_create(GuestText("view"));
        particle_burst_init();
    }

    static int request(const Vec3& place = {}, const Vec4& last_colour = {}) {
        particle_burst_request(place, {0, 0, 0, 1}, last_colour);
        const auto bursts = particle_bursts;
        // max_element gives the first of equal stamps, so while all are equal the answer is 0,
        // whichever spray was armed.
        return static_cast<int>(std::ranges::max_element(bursts, {}, &ParticleBurst::stamp) - bursts.begin());
    }
};

TEST_F(ParticleBurstTest, TheOldestSprayIsTakenAgain) {
    EXPECT_EQ(request(), 0) << "all stamps are the same still";
    EXPECT_TRUE(particle_bursts[4].is_armed);
    // The first request left its stamp level with the others, and among equals the last spray
    // wins, so 4 comes once more before 3.
    for (const int spray : {4, 3, 2, 1, 0, 4, 3}) {
        EXPECT_EQ(request(), spray);
    }
}

TEST_F(ParticleBurstTest, BurstsWhereItWasAskedFor) {
    ParticleBurst& burst = particle_bursts[4];
    request({1, 2, 3}, {1, 1, 1, 1});
    particle_burst_update();
    EXPECT_TRUE(burst.is_armed) << "the view is in no room";

    const Ptr<RoomRecord> room =
        room_create(scene_frame_create(GuestText("hall"), *plain_node_type, sizeof(SceneFrame)));
    scene_frame_attach(room->frame, *view_camera, SceneLink::is_visitor);
    particle_burst_update();
    EXPECT_FALSE(burst.is_armed);
    EXPECT_EQ(scene_frame_world(burst.panel).translation().z, 3);
    EXPECT_EQ(burst.emitter->definition->shape->colours[3].x, 0.75f);
    const Ptr<ParticleTrigger> control{burst.emitter->control};
    EXPECT_EQ(control->trigger, 1);
    // This takes spray 4 again, because the request above left all the stamps equal.
    request({7, 0, 0});
    particle_burst_update();
    EXPECT_EQ(scene_frame_world(burst.panel).translation().x, 7);
}

TEST_F(ParticleBurstTest, TheLastUserTakesThemAlong) {
    // SetUp was the first user and this is the second, so one shutdown must leave the panels
    // standing.
    particle_burst_init();
    particle_burst_shutdown();
    EXPECT_TRUE(particle_bursts[0].panel);
    particle_burst_shutdown();
    EXPECT_FALSE(particle_bursts[0].panel);
    EXPECT_FALSE(particle_def_find(particle_burst_definition_name));
}

}  // namespace
