// Flat objects that turn to the camera.
#include "title/objects/billboards.h"

#include "support/heap_test.h"
#include "title/maths/scalar_math.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Places objects at x = 100, moves the camera around them and checks which way they face after
// each update. The objects differ only in name, and the name decides the kind of turning: a tree
// turns about the upright axis alone, while a moon turns its child frame fully. An update reads
// the camera's place, so the camera has to be moved first.
class BillboardsTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        math_set_up();
        node_type_start_module();
        *view_camera = create("camera").as<CameraNode>();
    }

    static Ptr<SceneFrame> create(const char* name) {
        return scene_frame_create(GuestText(name), *plain_node_type, sizeof(SceneFrame));
    }

    static Ptr<NamedObject> add(const char* name) {
        const auto object = heap_new<NamedObject>();
        object->frame = create(name);
        // The name has to be set before the object is added, because tree and moon are told apart
        // by nothing else here.
        object->name = object->frame->name;
        scene_frame_attach(object->frame, create("disc"), 0);
        scene_frame_move(object->frame, {100, 0, 0});
        billboard_add(object);
        return object;
    }

    static void look_from(const Vec3& place) {
        scene_frame_move((*view_camera).as<SceneFrame>(), place);
        billboard_update_all();
    }
};

TEST_F(BillboardsTest, TurnsItsBackToTheCamera) {
    // For the tree the object's own frame is watched, for the moon the child below it, since that
    // is the frame that turns.
    const Ptr<SceneFrame> tree = add("tree")->frame, moon = add("moon")->frame->links[SceneLink::to_child]->frame;
    for (const Vec3 camera : {Vec3{100, 0, 50}, Vec3{50, 80, 0}, Vec3{-7, -30, -200}, Vec3{160, 9, 2}}) {
        look_from(camera);
        // From {50, 80, 0} this gives (50, -80, 0). The moon's third axis follows it downwards,
        // while the tree drops the height and points along (1, 0, 0).
        const Vec3 away = Vec3{100, 0, 0} - camera;
        EXPECT_NEAR(dot(scene_frame_world(moon).axis(2), normalised(away)), 1, 1e-5);
        EXPECT_NEAR(dot(scene_frame_world(tree).axis(2), normalised(Vec3{away.x, 0, away.z})), 1, 1e-5);
        EXPECT_EQ(scene_frame_world(tree).axis(1).y, 1) << "upright";
        EXPECT_EQ(scene_frame_world(tree).translation().x, 100);
    }
    tree->set(SceneFrame::hidden, true);
    const Vec3 before = scene_frame_world(tree).axis(2);
    // From the last camera the tree's axis points almost along -x. Turned to this one it would
    // have x near 0.11, so an unchanged value shows that hidden objects are skipped.
    look_from({0, 0, 900});
    EXPECT_EQ(scene_frame_world(tree).axis(2).x, before.x);
}

TEST_F(BillboardsTest, ThereIsRoomForAHundred) {
    // The 101st object is dropped without disturbing the count, and clearing makes room again.
    for (int i = 0; i < 101; ++i) {
        add("tree");
    }
    EXPECT_EQ(*billboard_count, 100);
    billboard_clear_all();
    add("moon");
    EXPECT_EQ(*billboard_count, 1);
}

}  // namespace
