// Frames of the scene: where they are, now and in the frame before, and how they hang together.
#include "support/heap_test.h"
#include "title/maths/matrix_builders.h"
#include "title/scene/portal_node.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_link.h"

using namespace title;

namespace {

Mat4 at(f32 x, f32 y, f32 z) {
    Mat4 matrix = identity;
    matrix.translation() = {x, y, z};
    return matrix;
}

// Shared by all tests in this file, so SetUp has to set it back to 0.
u32 destroyed_count = 0;
void count_destroyed(Ptr<SceneFrame>) {
    ++destroyed_count;
}
GUEST_FUNCTION(sub_001EC800, count_destroyed);

// The box is 2 wide, 4 high and 2 deep, which gives a centre at height 2, half extents of 1, 2 and
// 1, and a radius of sqrt(1 + 4 + 1).
bool widen_to_unit_cube(Ptr<SceneFrame>, Vec3& minimum, Vec3& maximum) {
    minimum = {-1, 0, -1};
    maximum = {1, 4, 1};
    return true;
}
GUEST_FUNCTION(sub_001EC810, widen_to_unit_cube);

class SceneFrameTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        *frame_stamp = 1;
        destroyed_count = 0;
        node_type_start_module();
        type = node_type_register({.destroy = count_destroyed, .bounds = widen_to_unit_cube});
    }

    // Places the frame before attaching it, so the matrix is always meant in the world: a hand at
    // 12 under an arm at 10 gets a local place of 2.
    Ptr<SceneFrame> make(const char* name, Ptr<SceneFrame> parent = nullptr, const Mat4& world = identity) {
        const Ptr<SceneFrame> frame = scene_frame_create(GuestText(name), type, sizeof(SceneFrame));
        scene_frame_place(frame, world);
        if (parent) {
            scene_frame_attach(parent, frame, 0);
        }
        return frame;
    }

    static f32 x_of(Ptr<SceneFrame> frame) { return scene_frame_world(frame).translation().x; }
    // A frame keeps two world matrices, and current says which is the newer one; the other index
    // is found by flipping its lowest bit. The sync must come first, since moving a parent doesn't
    // bring the child's matrices up to date by itself.
    static f32 previous_x(Ptr<SceneFrame> frame) {
        scene_frame_sync(frame);
        return frame->worlds[frame->current ^ 1].translation().x;
    }

    u32 type = 0;
};

TEST_F(SceneFrameTest, ChildrenFollowTheirParents) {
    const auto root = make("root"), arm = make("arm", root, at(10, 0, 0)), hand = make("hand", arm, at(12, 0, 0));
    EXPECT_EQ(x_of(hand), 12);
    // The root's 100 is added to the arm's 10 and the hand's 2.
    scene_frame_place(root, at(100, 0, 0));
    EXPECT_EQ(x_of(hand), 112);
    Mat4 local;
    scene_frame_get_local_matrix(hand, &local);
    EXPECT_EQ(local.translation().x, 2);
    // The new local place counts from the arm at 110, which gives 115.
    scene_frame_set_local_matrix(hand, at(5, 0, 0));
    EXPECT_EQ(x_of(hand), 115);
    // An unlinked frame stays where it was in the world, and later moves of the root no longer
    // reach it.
    scene_frame_unlink(arm, hand);
    scene_frame_place(root, identity);
    EXPECT_EQ(x_of(hand), 115);
}

TEST_F(SceneFrameTest, NothingHangsOnItself) {
    const auto root = make("root"), arm = make("arm", root), hand = make("hand", arm, at(12, 0, 0));
    // The root is already above the hand, so hanging it there would close a circle. The call is
    // refused and leaves the root without a parent.
    scene_frame_attach(hand, root, 0);
    scene_frame_attach(arm, arm, 0);
    EXPECT_FALSE(root->parent_link());
    EXPECT_EQ(x_of(hand), 12);
}

TEST_F(SceneFrameTest, BothMatricesFollowTheGamesFrames) {
    const auto root = make("root"), child = make("child", root, at(1, 0, 0));
    ++*frame_stamp;
    scene_frame_place(root, at(10, 0, 0));
    scene_frame_place(root, at(20, 0, 0));  // twice in a frame: the previous place stays
    EXPECT_EQ(x_of(child), 21);
    // The child was never placed in this frame. Its previous place still follows from the root's
    // place in the frame before, 0 + 1.
    EXPECT_EQ(previous_x(child), 1);
    ++*frame_stamp;
    scene_frame_place(child, at(50, 0, 0));
    EXPECT_EQ(x_of(child), 50);
    EXPECT_EQ(previous_x(child), 21);
    scene_frame_place(child, at(70, 0, 0));
    // Copies the current place over the previous one, so there is nothing left to blend between:
    // both are 70.
    scene_frame_skip_blend(child);
    EXPECT_EQ(x_of(child), 70);
    EXPECT_EQ(previous_x(child), 70);
}

TEST_F(SceneFrameTest, AFrameIsFoundOnceWhateverLeadsToIt) {
    const auto root = make("root"), a = make("a", root), b = make("Target", a);
    scene_frame_attach(b, root, 0);  // a circle
    EXPECT_EQ(x_of(a), 0);
    scene_frame_update_bounds(a);
    // Names are compared without regard to case.
    EXPECT_EQ(scene_frame_find(root, GuestText("TARGET"), 0), b);
    EXPECT_EQ(scene_frame_find(root, GuestText("none"), 0), nullptr);
    // The search after a failed one must find the frame again, so no search may leave behind marks
    // that hide frames from the next.
    EXPECT_EQ(scene_frame_find(root, GuestText("target"), 0), b);
    scene_frame_set_visible(root, false);
    EXPECT_EQ(scene_frame_find(root, GuestText("target"), SceneLink::hidden), nullptr);
}

TEST_F(SceneFrameTest, FramesAreDestroyedNowOrLater) {
    const auto root = make("root"), a = make("a", root), b = make("b", root);
    const u32 count = heap()->block_count;
    scene_frame_destroy(a);
    testing::internal::CaptureStderr();
    // The second call must not run the type's destroy function again; what it prints is caught to
    // keep the test's output readable.
    scene_frame_destroy(a);
    testing::internal::GetCapturedStderr();
    EXPECT_EQ(destroyed_count, 1u);
    // A delay of 2 means two calls of scene_link_release_deferred. Asking again, or asking for
    // destruction at once, neither shortens the wait nor destroys the frame twice.
    scene_frame_destroy_later(b, 2);
    scene_frame_destroy_later(b, 2);
    scene_frame_destroy(b);
    EXPECT_TRUE(scene_link_release_deferred());
    EXPECT_EQ(destroyed_count, 1u);
    // The result tells whether frames are still waiting, so it turns false with the call that
    // destroys the last one.
    EXPECT_FALSE(scene_link_release_deferred());
    EXPECT_EQ(destroyed_count, 2u);
    EXPECT_EQ(heap()->block_count, count - 4) << "two frames and two links";
    EXPECT_FALSE(root->links[0]);
}

TEST_F(SceneFrameTest, BoundsComeFromTheType) {
    const auto frame = make("frame");
    scene_frame_update_bounds(frame);
    EXPECT_EQ(frame->centre.y, 2);
    EXPECT_EQ(frame->half_extents.y, 2);
    EXPECT_FLOAT_EQ(frame->radius, std::sqrt(6.0f));
    EXPECT_TRUE(frame->is(SceneFrame::has_bounds));
    frame->type = 0;  // the plain type, whose frames are empty
    // The flag says that the bounds are known. It is cleared so that they are worked out again for
    // the new type.
    frame->set(SceneFrame::has_bounds, false);
    scene_frame_update_bounds(frame);
    EXPECT_EQ(frame->radius, 0);
}

TEST_F(SceneFrameTest, HooksAreListedOnce) {
    const auto root = make("root"), child = make("child", root);
    const auto hook = Ptr<TypedObject>{0x300000u};
    scene_frame_set_hook(child, nullptr);
    EXPECT_FALSE(hooked_frames->first);
    scene_frame_set_hook(child, hook);
    // A second hook replaces the first in the frame's one entry, and a null hook takes the entry
    // off the list.
    scene_frame_set_hook(child, Ptr<TypedObject>{0x300040u});
    ASSERT_TRUE(hooked_frames->first);
    EXPECT_FALSE(hooked_frames->first->next);
    scene_frame_set_hook(child, nullptr);
    EXPECT_FALSE(hooked_frames->first);
}

TEST_F(SceneFrameTest, AMoveThroughAPortalChangesTheZone) {
    const auto first = make("first"), second = make("second", nullptr, at(0, 0, 50));
    const auto portal = scene_frame_create(GuestText("portal"), type, sizeof(PortalNode)).as<PortalNode>();
    const GuestLocal<Vec4[4]> corners;
    const Vec4 square[4] = {{-5, -5, 0, 1}, {5, -5, 0, 1}, {5, 5, 0, 1}, {-5, 5, 0, 1}};
    std::copy_n(square, 4, *corners);
    const GuestLocal<PortalOutline> outline;
    *outline = {4, {0, 0, -1}, 0, corners.ptr().as<Vec4>()};
    portal->outline_count = 1;
    // The node only borrows this local outline, so both it and the corners have to live until the
    // last move below.
    portal->outlines = outline;
    scene_frame_link_create(first, portal, 2, 0, 2, SceneLink::hidden, nullptr, nullptr);
    scene_frame_link_create(portal, second, 2, 0, 2, SceneLink::hidden, nullptr, nullptr);

    const auto walker = make("walker", first, at(0, 0, -3));
    // The way from z -3 to 3 meets the portal's plane in its middle, at x 10. The opening ends at
    // 5, so the walker stays in its zone.
    scene_frame_move(walker, at(20, 0, 3));  // past the opening
    EXPECT_EQ(walker->parent_link()->frame, first);
    scene_frame_place(walker, at(0, 0, -3));
    scene_frame_sync(walker);
    // This time the plane is met at x 0.5, within the opening. The new parent stands at z 50, but
    // the walker keeps its place in the world.
    scene_frame_move(walker, at(1, 0, 3));
    EXPECT_EQ(walker->parent_link()->frame, second);
    EXPECT_EQ(x_of(walker), 1);
    EXPECT_EQ(scene_frame_world(walker).translation().z, 3);
}

TEST_F(SceneFrameTest, ReleasedTypesAreReusedAndTheTableHasAnEnd) {
    const u32 second = node_type_register({});
    node_type_release(type);
    // The slot given back is used before the table grows, and only the next type gets a fresh one.
    EXPECT_EQ(node_type_register({}), type);
    EXPECT_EQ(node_type_register({}), second + 1);
    testing::internal::CaptureStderr();
    // More types than the table holds. The surplus must neither replace the plain type in slot 0
    // nor write into the word behind the table.
    for (int i = 0; i < 200; ++i) {
        node_type_register({.destroy = count_destroyed});
    }
    testing::internal::GetCapturedStderr();
    EXPECT_FALSE(node_types[0].destroy);
    EXPECT_EQ(*(node_types + node_type_limit).as<u32>(), 0u);
}

}  // namespace
