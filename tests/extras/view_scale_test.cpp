// The title's cameras on wide screens and with other fields of view.
#include <cmath>

#include "app/settings.h"
#include "support/guest_test.h"
#include "title/effects/screen/level_mirror.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/scene/camera_node.h"

using namespace title;

// Checks how camera_node_set_scale adapts a camera's scales and near plane to the boot aspect and
// the fov setting, and which cameras are exempt. Each test sets that shared state, calls the
// function and reads the node it changed. TearDown resets the globals, and clears the two camera
// pointers because they would otherwise still name a test's local camera after it is gone.
class ViewScaleTest : public GuestTest {
  protected:
    void TearDown() override {
        app::set_boot_aspect(app::Aspect4To3);
        app::settings() = {};
        *second_mirror_camera = *presentation_camera = nullptr;
    }
};

TEST_F(ViewScaleTest, ShowsMoreAtTheSidesOfWideScreens) {
    const GuestLocal<CameraNode> camera;
    EXPECT_EQ(camera_node_set_scale(camera, 2.4f, 3.2f), camera.ptr());
    EXPECT_EQ(camera->x_scale, 2.4f);
    app::set_boot_aspect(app::Aspect16To9);
    camera_node_set_scale(camera, 2.4f, 3.2f);
    // 4:3 over 16:9 is 0.75, and 2.4 * 0.75 = 1.8; the smaller x scale takes in more at the sides.
    EXPECT_FLOAT_EQ(camera->x_scale, 1.8f);
    EXPECT_EQ(camera->y_scale, 3.2f);
    camera_node_set_scale(camera, 2, 2);  // for a square picture
    EXPECT_EQ(camera->x_scale, 2);

    *second_mirror_camera = camera.ptr();
    camera_node_set_scale(camera, 2.4f, 3.2f);
    // Compared exactly, since EXPECT_FLOAT_EQ allows four steps between floats and would accept
    // plain 2.4 too.
    EXPECT_EQ(camera->x_scale, std::nextafter(std::nextafter(2.4f, 3.0f), 3.0f));
}

TEST_F(ViewScaleTest, FieldOfView) {
    const GuestLocal<CameraNode> camera;
    app::settings().fov = 120;
    camera_node_set_scale(camera, 1, 4.0f / 3);  // 90 degrees wide
    // The setting is a percentage of the angle: 120 % of 90 degrees is 108, and half of that is
    // 54.
    EXPECT_NEAR(camera->x_scale, 1 / std::tan(54 * M_PI / 180), 1e-5);
    EXPECT_FLOAT_EQ(camera->y_scale / camera->x_scale, 4.0f / 3) << "people keep their shape";
    for (const Ptr<Ptr<CameraNode>> fixed : {second_mirror_camera, presentation_camera}) {
        *fixed = camera.ptr();
        camera_node_set_scale(camera, 1, 4.0f / 3);
        EXPECT_EQ(camera->x_scale, 1);
        *fixed = nullptr;
    }
    app::set_boot_aspect(app::Aspect16To9);
    *presentation_camera = camera.ptr();
    camera_node_set_scale(camera, 1, 4.0f / 3);
    EXPECT_FLOAT_EQ(camera->x_scale, 0.75f) << "the book stays beside its texts";
}

TEST_F(ViewScaleTest, TheNearPlanesCornersStayBeforeWalls) {
    const GuestLocal<CameraNode> camera;
    // 1 / scale is half the view's extent at depth 1, so this is the distance from the eye to a
    // corner of the near plane.
    const auto corner = [&] { return camera->near_plane * std::hypot(1, 1 / camera->x_scale, 1 / camera->y_scale); };
    camera->near_plane = start_near_plane;
    camera_node_set_scale(camera, 1, 4.0f / 3);
    const f32 console = corner();
    EXPECT_EQ(camera->near_plane, start_near_plane);
    app::set_boot_aspect(app::Aspect16To9);
    app::settings().fov = 130;
    camera_node_set_scale(camera, 1, 4.0f / 3);
    EXPECT_FLOAT_EQ(corner(), console);
    app::set_boot_aspect(app::Aspect4To3);
    app::settings().fov = 100;
    camera_node_set_scale(camera, 1, 4.0f / 3);
    EXPECT_EQ(camera->near_plane, start_near_plane) << "as it was before the player looked wider";
}
