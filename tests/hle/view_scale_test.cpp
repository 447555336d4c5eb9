// The title's cameras on wide screens and with other fields of view.
#include <cmath>

#include "app/settings.h"
#include "support/guest_test.h"
#include "title/scene/camera_node.h"

using namespace title;

// Checks how a camera's horizontal scale follows the screen's shape and the field of view setting,
// while square pictures and the mirror camera escape the widening. Both settings and the mirror
// pointer are global, so TearDown restores them for the next test.
class ViewScaleTest : public GuestTest {
  protected:
    void TearDown() override {
        app::SetBootAspect(app::Aspect4To3);
        app::Get() = {};
        *mirror_camera = nullptr;
    }
    static constexpr Ptr<Ptr<CameraNode>> mirror_camera{0x34F998};
};

TEST_F(ViewScaleTest, ShowsMoreAtTheSidesOfWideScreens) {
    const GuestLocal<CameraNode> camera;
    EXPECT_EQ(camera_node_set_scale(camera, 2.4f, 3.2f), camera.ptr());
    EXPECT_EQ(camera->x_scale, 2.4f);
    app::SetBootAspect(app::Aspect16To9);
    camera_node_set_scale(camera, 2.4f, 3.2f);
    // 2.4 times 4:3 over 16:9, which is 0.75, gives 1.8.
    EXPECT_FLOAT_EQ(camera->x_scale, 1.8f);
    EXPECT_EQ(camera->y_scale, 3.2f);
    camera_node_set_scale(camera, 2, 2);  // for a square picture
    EXPECT_EQ(camera->x_scale, 2);

    *mirror_camera = camera.ptr();
    camera_node_set_scale(camera, 2.4f, 3.2f);
    // The mirror camera gets 2.4 raised by two float steps instead of 1.8.
    EXPECT_EQ(camera->x_scale, std::nextafter(std::nextafter(2.4f, 3.0f), 3.0f));
}

TEST_F(ViewScaleTest, FieldOfView) {
    const GuestLocal<CameraNode> camera;
    app::Get().fov = 120;
    camera_node_set_scale(camera, 1, 4.0f / 3);  // 90 degrees wide
    // The setting works as a percentage: 90 degrees times 1.2 is 108, and half of that is 54.
    EXPECT_NEAR(camera->x_scale, 1 / std::tan(54 * M_PI / 180), 1e-5);
    *mirror_camera = camera.ptr();
    camera_node_set_scale(camera, 1, 4.0f / 3);
    EXPECT_EQ(camera->x_scale, 1);
}
