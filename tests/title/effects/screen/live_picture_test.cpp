// The picture that shows another room: when its model gets the live view, and when its own texture comes back.
#include "title/effects/screen/live_picture.h"

#include "support/drawing_test.h"
#include "title/files/resource_cache.h"
#include "title/level_files/level_object_loader.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/light_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Hangs a picture object into the table of named objects and follows the texture of its material
// while the live view comes and goes. The material holds the picture's own texture in textures and
// the live one in block.textures, and the tests watch the two change places. begin sets the level
// before init, load and render run, since the level decides whether there is a live view at all.
class LivePictureTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        node_type_start_module();
        camera_node_register_type();
        light_node_register();
        room = room_create(scene_frame_create(watched_room_name, *plain_node_type, sizeof(SceneFrame)));
        room->is_active = true;

        const auto model = heap_new<ModelResource>();
        model->part_count = 2;
        model->parts = heap_new<ModelPart>(2);
        // Part 0 gets no material, so the canvas is the one on part 1.
        canvas = model->parts[1].materials = heap_new<ModelMaterial>();
        canvas->textures[0] = own_texture;
        const auto instance =
            scene_frame_create(GuestText("picture"), *plain_node_type, sizeof(ModelInstance)).as<ModelInstance>();
        instance->file = heap_new<ResourceRecord>();
        // The model is filled in by hand, so it has to count as loaded already.
        instance->file->state = ResourceRecord::loaded;
        instance->file->data = model;
        const auto object = heap_new<NamedObject>();
        object->name = live_picture_object_name;
        object->frame = instance;
        named_objects[(*named_object_count)++] = object;
    }

    void begin(Level level) {
        *current_level = level;
        live_picture_init();
        live_picture_load_level();
        live_picture_render();
    }

    // Good only for comparing: no record lies at this address, so nothing may read through it.
    static constexpr Ptr<ResourceRecord> own_texture{0x1000u};
    Ptr<RoomRecord> room;
    Ptr<ModelMaterial> canvas;
};

TEST_F(LivePictureTest, ShowsTheRoomUntilThatIsGone) {
    begin(Level::day_1);
    EXPECT_FALSE(canvas->textures[0]);
    EXPECT_TRUE(canvas->block.textures[0]);
    EXPECT_EQ(canvas->block.textures[0], *live_picture_texture);

    live_picture_room_on(room, 0);
    // Switching the room on spares the picture one reset. The first call leaves the live view in
    // place, and the second puts the own texture back and drops the live one.
    live_picture_reset();
    EXPECT_FALSE(canvas->textures[0]) << "the room is new";
    live_picture_reset();
    EXPECT_EQ(canvas->textures[0], own_texture);
    EXPECT_FALSE(canvas->block.textures[0]);
    EXPECT_FALSE(*live_picture_texture);

    live_picture_render();
    // After one more render the room goes away, and the own texture must be there at once, without
    // a reset in between.
    live_picture_room_off(room, 0);
    EXPECT_EQ(canvas->textures[0], own_texture);
    live_picture_shutdown();
}

TEST_F(LivePictureTest, OtherLevelsHaveNone) {
    begin(Level::light_lesson);
    EXPECT_EQ(canvas->textures[0], own_texture);
    // The same calls ran as on the first day, but without a camera. Shutdown has to cope with that
    // too.
    EXPECT_FALSE(*live_picture_camera);
    live_picture_shutdown();
}

}  // namespace
