// The spots that objects throw on the ground below them.
#include "title/objects/ground_shades.h"

#include "support/drawing_test.h"
#include "title/collision/collision_tree_build.h"
#include "title/drawing/texture_creation.h"
#include "title/files/resource_cache.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_traversal.h"

using namespace title;

namespace {

// Draws the spot below an object and checks where it falls, when it is worked out again and how
// full its lists may get. The scene is one room with a flat ground and an item above it that
// carries the spot as a child. Drawing queues the spot and then draws the queue, and the vertices
// end up in the renderer. The worked-out pieces are kept between draws, so a change of the ground
// alone shows only after the room has been announced again.
class GroundShadeTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        start_resource_cache();
        node_type_start_module();
        camera_node_register_type();
        *scene_camera = camera_node_create(GuestText("view"));
        *model_node_type = node_type_register({});
        ground_shade_init();
        *ground_shade_texture = make_file(texture_record_create_blank(8, 8, 32));
        room = room_create(scene_frame_create(GuestText("yard"), *plain_node_type, sizeof(SceneFrame)));
        room->is_active = room->is_ready = true;

        ground = make_model({0, 0, 0}, 1000);
        const auto corners = heap_new<CollisionSourceVertex>(4);
        // Two triangles make a square of 2000 by 2000 at height 0, as wide as the ground model.
        const Vec3 places[] = {{-1000, 0, -1000}, {-1000, 0, 1000}, {1000, 0, 1000}, {1000, 0, -1000}};
        for (int i = 0; i < 4; ++i) {
            corners[i].position = places[i];
        }
        const auto triangles = heap_new<CollisionTriangle>(2);
        triangles[0] = {{0, 1, 2}, 0};
        triangles[1] = {{0, 2, 3}, 0};
        // Only the ground gets collision data, so the spot has nothing else to fall on. The item's
        // own model stays without.
        ground->file->data.as<ModelResource>()->collision = collision_tree_build(2, triangles, 4, corners);

        item = make_model({100, 30, 100}, 20);
        spot = ground_shade_create(GuestText("spot"));
        scene_frame_attach_as_local(item, spot, 0);
    }

    template <class Data>
    static Ptr<ResourceRecord> make_file(Ptr<Data> data) {
        const auto file = heap_new<ResourceRecord>();
        file->state = ResourceRecord::loaded;
        // The file counts as loaded and in use, since no loader is there to set this.
        file->reference_count = 1;
        file->data = data;
        return file;
    }

    // Each model has a file and a material of its own, so a test can change the ground's without
    // touching the item's.
    Ptr<ModelInstance> make_model(const Vec3& place, f32 size) const {
        const auto instance =
            scene_frame_create(GuestText("model"), *model_node_type, sizeof(ModelInstance)).as<ModelInstance>();
        const auto model = heap_new<ModelResource>();
        model->part_count = 1;
        model->parts = heap_new<ModelPart>();
        model->parts->material_count = 1;
        model->parts->materials = heap_new<ModelMaterial>();
        instance->file = make_file(model);
        instance->half_extents = {size, size, size, 0};
        scene_frame_attach(room->frame, instance, 0);
        move(instance, place);
        return instance;
    }

    static void move(Ptr<SceneFrame> frame, const Vec3& place) {
        Mat4 matrix = identity;
        matrix.translation() = place;
        scene_frame_place(frame, matrix);
    }

    /// The vertices of the spots.
    const std::vector<BatchVertex>& draw() {
        renderer->vertices.clear();
        ground_shade_queue(spot, identity, false);
        ground_shade_draw_all();
        return renderer->vertices;
    }

    Ptr<RoomRecord> room;
    Ptr<ModelInstance> ground, item;
    Ptr<GroundShade> spot;
};

TEST_F(GroundShadeTest, TheSpotLiesBelowItsObject) {
    // Six vertices are two triangles.
    ASSERT_EQ(draw().size(), 6u);
    const auto texture_at = [&](f32 x) {  // across the texture, by the two corners along the edge
        const BatchVertex &a = renderer->vertices[0], &b = renderer->vertices[2];
        // Follows the edge between the two corners to the given x and blends their texture
        // coordinates. Below the middle of the item this has to be 0.5, the middle of the texture.
        return a.texture.x + (x - a.position.x) / (b.position.x - a.position.x) * (b.texture.x - a.texture.x);
    };
    EXPECT_NEAR(texture_at(100), 0.5f, 1e-4);
    move(item, {-300, 30, -300});
    draw();
    EXPECT_NEAR(texture_at(-300), 0.5f, 1e-4);

    // Nothing is left of it where there is no ground.
    move(item, {5000, 30, 0});
    EXPECT_TRUE(draw().empty());
    EXPECT_FALSE(spot->elements[0]);
}

TEST_F(GroundShadeTest, IsBuiltAnewWhenItsRoomComesBack) {
    draw();
    // Taking the collision away makes any new calculation come out empty, so six vertices
    // afterwards can only be the kept ones.
    ground->file->data.as<ModelResource>()->collision = nullptr;
    EXPECT_EQ(draw().size(), 6u) << "it did not move";
    // Announcing the room forces the calculation on the next draw, which also removes the room
    // from the list.
    ground_shade_add_room(room);
    EXPECT_TRUE(draw().empty());
    EXPECT_FALSE(ground_shade_rooms[0]) << "once is enough";

    // The search goes down from the given frame: the room leads to the spot, while the ground has
    // none below it.
    EXPECT_EQ(ground_shade_find(room->frame), spot);
    EXPECT_FALSE(ground_shade_find(ground));
    // A blended material takes the ground out of the models that can receive a spot.
    ground->file->data.as<ModelResource>()->parts->materials->block.destination_blend = 1;
    const GuestLocal<Ptr<ModelInstance>[4]> found;
    EXPECT_EQ(ground_shade_gather_models(room->frame, found.ptr().as<Ptr<ModelInstance>>(), 0, {100, 900, 100}, 0), 1u);
    EXPECT_EQ((*found)[0], item) << "the ground is see-through";
}

TEST_F(GroundShadeTest, QueueAndRoomsHaveTheirLimits) {
    // The same spot and room are added again and again. Repeats are not merged, so both lists fill
    // up: 300 spots and 100 rooms, and the rest is dropped.
    for (int i = 0; i < 400; ++i) {
        ground_shade_queue(spot, identity, false);
        ground_shade_add_room(room);
    }
    EXPECT_EQ(*ground_shade_queue_count, 300);
    EXPECT_EQ(*ground_shade_room_count, 100u);
    draw();
    // The draw has dealt with the waiting rooms, so a new one fits again although the list was
    // full.
    ground_shade_add_room(room);
    EXPECT_EQ(ground_shade_rooms[0], room) << "it takes the place of one that is done";
    ground_shade_create(GuestText("other"));
    EXPECT_EQ(*ground_shade_queue_count, 0);
}

}  // namespace
