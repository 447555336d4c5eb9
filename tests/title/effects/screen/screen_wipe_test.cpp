// What covers the whole screen between scenes, and the surfaces that shimmer.
#include "title/effects/screen/screen_wipe.h"

#include "support/drawing_test.h"
#include "title/actors/actor_record.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/texture_record.h"
#include "title/effects/effect_list.h"
#include "title/effects/screen/hero_reflection.h"
#include "title/effects/screen/part_surface.h"
#include "title/effects/screen/surface_effect.h"
#include "title/files/resource_loader.h"
#include "title/models/model_instance.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_traversal.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Tests the wipe that covers the screen, the table of surfaces, and the hero's reflection. The
// picture loaders stand behind the "tga" type and hand out empty records, so no files are read.
// The wipe is judged by the alpha and corners it draws, the surfaces by the idle count of their
// shared picture, and the reflection by the heights that note_height collects.
Ptr<void> load_picture(Ptr<char>) {
    return heap_new<TextureRecord>();
}
GUEST_FUNCTION(sub_001ED940, load_picture);

void release_picture(Ptr<char>, Ptr<void> picture) {
    heap_free(picture);
}
GUEST_FUNCTION(sub_001ED950, release_picture);

std::vector<f32> drawn_heights;
void note_height(Ptr<SceneFrame>, const Mat4& world, bool) {
    // The reflection may draw only with the mirror flag set, so a plain pass over the hero fails
    // here.
    EXPECT_TRUE(*scene_is_mirrored);
    drawn_heights.push_back(world.translation().y);
}
GUEST_FUNCTION(sub_001ED960, note_height);

class ScreenWipeTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        start_resource_cache();
        resource_type_register(GuestText("tga"), load_picture, release_picture);
    }

    /// The alpha of the last thing drawn in a frame of this length; -1: nothing.
    int draw(f32 seconds) {
        renderer->vertices.clear();
        *effect_frame_time = seconds;
        screen_wipe_draw();
        // The colour's top byte is its alpha, from 0 to 255, so -1 cannot be confused with a
        // transparent cover.
        return renderer->vertices.empty() ? -1 : static_cast<int>(renderer->vertices.back().colour >> 24);
    }
};

TEST_F(ScreenWipeTest, CoversUntilItIsTakenAway) {
    // Started before it is created, the wipe draws nothing, and creating it afterwards does not
    // make up for that start.
    screen_wipe_start(0.5f, 0.5f, 0, 0);
    EXPECT_EQ(draw(0.5f), -1);
    screen_wipe_create();
    EXPECT_EQ(draw(0.5f), -1);
    screen_wipe_start(0.5f, 0.25f, 0, 1);
    // Half of the one second has passed, so the alpha is half of 255, rounded up. The first corner
    // is halfway from the point (0.5 * 640, 0.25 * 480) = (320, 120) to the corner of the screen,
    // at (160, 60).
    EXPECT_EQ(draw(0.5f), 128);
    EXPECT_EQ(renderer->vertices.front().position.x, 160);
    EXPECT_EQ(renderer->vertices.front().position.y, 60);
    EXPECT_EQ(draw(0.6f), 255);
    // A finished wipe keeps covering, however long it is left.
    EXPECT_EQ(draw(5), 255);
    screen_wipe_fade_from(0, 50);
    EXPECT_EQ(draw(0.25f), 64);
    // After 0.55 seconds in all the cover is gone, and waiting longer does not bring it back.
    EXPECT_EQ(draw(0.3f), -1);
    EXPECT_EQ(draw(5), -1);
    const s32 blocks = heap()->block_count;
    screen_wipe_release();
    EXPECT_LT(heap()->block_count, blocks);
}

TEST_F(ScreenWipeTest, SurfacesNeedTheirPictureOnlyInTheirRoom) {
    node_type_start_module();
    *model_node_type = node_type_register({});
    const GuestText room_name("room"), part_name("Water");
    const Ptr<RoomRecord> room = room_create(scene_frame_create(room_name, *plain_node_type, sizeof(SceneFrame)));
    room->instance_count = 2;
    room->instances = heap_new<RoomInstance>(2);
    // Both instances share one name but have a frame each, and the first of them is the one
    // expected to be bound.
    for (RoomInstance& instance : items(room->instances, 2)) {
        instance.name = part_name;
        instance.frame = scene_frame_create(part_name, *model_node_type, sizeof(ModelInstance));
    }
    part_surface_init();
    // Takes the first entry for a room that does not exist, so the entries for the real room start
    // at 1.
    part_surface_register(GuestText("none"), part_name);
    for (int i = 0; i < 12; ++i) {
        part_surface_register(room_name, GuestText(i == 0   ? "water"
                                                   : i == 1 ? "WATER"
                                                            : "a name of more than 31 letters"));
    }
    // Thirteen registrations were made; those beyond the tenth are dropped.
    EXPECT_EQ(*part_surface_count, 10);
    const Ptr<ResourceRecord> picture = *part_surface_picture;
    const u16 idle = picture->idle_count;
    part_surface_bind(room, 0);
    EXPECT_EQ(part_surfaces[1].part, room->instances->frame);
    EXPECT_TRUE(room->instances->frame->is(SceneFrame::not_listed));
    // Two entries name this room, "water" and "WATER", but the picture's idle count falls by just
    // one.
    EXPECT_EQ(picture->idle_count, idle - 1);
    part_surface_unbind(room, 0);
    EXPECT_FALSE(part_surfaces[0].part);
    EXPECT_EQ(picture->idle_count, idle);
    // Bound again, so that the shutdown meets a surface still in use.
    part_surface_bind(room, 0);
    // Read now, because the record may be gone once the shutdown has dropped the picture.
    const u16 references = picture->reference_count;
    part_surface_shutdown();
    EXPECT_EQ(references, 2);
    EXPECT_FALSE(*part_surface_picture);
}

TEST_F(ScreenWipeTest, TwoRoomsReflectTheHero) {
    node_type_start_module();
    const u32 type = node_type_register({.draw = note_height});
    const auto create = [&](Ptr<char> name, f32 height, Ptr<SceneFrame> parent) {
        const Ptr<SceneFrame> frame = scene_frame_create(name, type, sizeof(SceneFrame));
        // The place is set before the frame is attached. The hat's 7 is a height in the world, not
        // above the hero, as the expected heights show.
        scene_frame_move(frame, {0, height, 0});
        if (parent) {
            scene_frame_attach(parent, frame, 0);
        }
        scene_frame_skip_blend(frame);
        return frame;
    };
    *hero_actor = heap_new<ActorRecord>();
    // Mirrored at height 5, the hero stays at 2 * 5 - 5 = 5 and the hat goes to 2 * 5 - 7 = 3. The
    // second name serves only as that of a room without a mirror, where nothing may be drawn.
    for (const auto& [name, heights] : {std::pair(Ptr<char>{second_mirror_room_name}, std::vector<f32>{5, 3}),
                                        std::pair(Ptr<char>{screen_wipe_texture}, std::vector<f32>{})}) {
        const Ptr<SceneFrame> room = create(name, 0, nullptr);
        room_create(room);
        // The same actor gets a new frame in each round, which moves the hero into the room just
        // made.
        const Ptr<SceneFrame> hero = (*hero_actor)->frame = create(GuestText("hero"), 5, room);
        create(GuestText("hat"), 7, hero);
        drawn_heights.clear();
        hero_reflection_draw();
        EXPECT_EQ(drawn_heights, heights);
    }
}

}  // namespace
