// Parts of a cutscene's scenery that swing.
#include "title/cutscenes/swinging_points.h"

#include <bit>
#include <set>

#include "support/heap_test.h"
#include "title/level_files/level_object_loader.h"
#include "title/maths/random_numbers.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame_placement.h"

using namespace title;

namespace {

// Builds a root with three named points, lets a set of four swing for 5000 updates and checks that
// they turn about their pivots by a moderate angle. Creating the set finds the frames by name
// below root_object, so the scene has to stand before it. The points are held in the global
// swinging_points until the set is destroyed.
TEST_F(HeapTest, PointsSwingAboutTheirPivots) {
    random_seed();
    node_type_start_module();
    const auto create = [](std::string_view name) {
        return scene_frame_create(GuestText(name), *plain_node_type, sizeof(SceneFrame));
    };
    *root_object = heap_new<NamedObject>();
    const Ptr<SceneFrame> root = (*root_object)->frame = create("root");
    // The first six characters are shared by the names; the number of the point follows them.
    const std::string prefix(&*swinging_point_name, 6);
    const Vec3 pivot{0, 10, 0};
    for (const char* number : {"0", "1", "2"}) {
        const Ptr<SceneFrame> point = create(prefix + number);
        // The frame carries the height of its pivot as the bits of a float.
        point->extra[1] = std::bit_cast<u32>(pivot.y);
        scene_frame_attach(root, point, 0);
    }
    const_cast<SwingingPointSet&>(swinging_point_sets[0]) = {4, 0.5f, 30, 0.3f, 10, 3};
    swinging_point_set_create(0, false);
    const Ptr<SwingingPoint> points = *swinging_points;
    // While one set exists, creating another leaves the points as they are.
    swinging_point_set_create(1, false);
    EXPECT_EQ(*swinging_points, points);

    f32 widest = 0;
    for (int frame = 0; frame < 5000; ++frame) {
        swinging_point_set_update();
        for (const SwingingPoint& point : items(points, 4)) {
            if (point.frame) {
                const Mat4& place = scene_frame_world(point.frame);
                // A turn about the pivot maps the pivot onto itself, so any drift would show here.
                EXPECT_LT(distance(transform(pivot, place), pivot), 0.001);
                widest = std::max(widest, std::fabs(place.rows[1].z));
            }
        }
    }
    EXPECT_GT(widest, 0.2f);
    EXPECT_LT(widest, 0.5f);
    std::set<u32> frames;
    for (const SwingingPoint& point : items(points, 4)) {
        frames.insert(point.frame.address);
    }
    // Three frames and one null address make four different values, so no frame was given to two
    // points.
    EXPECT_EQ(frames.size(), 4u) << "three points, and one without a frame";
    swinging_point_set_destroy();
    EXPECT_FALSE(*swinging_points);
}

}  // namespace
