// What the scene draws: lights of a model, and see-through objects in their order.
#include <array>

#include "support/drawing_test.h"
#include "title/drawing/render_device.h"
#include "title/scene/camera_node.h"
#include "title/scene/light_node.h"
#include "title/scene/portal_node.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_traversal.h"
#include "title/shadows/shadow_pass.h"
#include "title/system/engine_config.h"
#include "title/system/frame_clock.h"

using namespace title;

namespace {

Mat4 at(f32 x, f32 y, f32 z) {
    Mat4 matrix = identity;
    matrix.translation() = {x, y, z};
    return matrix;
}

std::string drawn;  // the names of frames in the order in which they were drawn
// Serves as the draw function of the test's node type. A "+" after the name marks a call from the
// draw list and a "|" one made while the scene is mirrored, so the expected strings check order,
// path and mirroring at once.
void note_drawing(Ptr<SceneFrame> frame, const Mat4&, bool from_draw_list) {
    drawn +=
        frame->name.get() + std::string(from_draw_list ? "+" : "") + std::string(*scene_is_mirrored ? "|" : "") + " ";
}
GUEST_FUNCTION(sub_001EF200, note_drawing);

class SceneDrawingTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        drawn.clear();
        *frame_stamp = 5;
        node_type_start_module();
        light_node_register();
        type = node_type_register({.draw = note_drawing});
        *scene_camera_world = identity;
        engine_config->light_limit = 8;
    }

    // The frame is placed before it is attached, so the matrix is a place in the world even for a
    // child, and attaching keeps it there.
    Ptr<SceneFrame> make(const char* name, const Mat4& world = identity, Ptr<SceneFrame> parent = nullptr) {
        const Ptr<SceneFrame> frame = scene_frame_create(GuestText(name), type, sizeof(SceneFrame));
        scene_frame_place(frame, world);
        if (parent) {
            scene_frame_attach(parent, frame, 0);
        }
        return frame;
    }

    u32 type = 0;
};

TEST_F(SceneDrawingTest, TheFarthestIsDrawnFirst) {
    draw_list_allocate(6);
    draw_list_flush();
    // The mirror flag is set only while the two frames at depth 3 are added. It is 0 again before
    // the flush, so their "|" shows that each entry keeps the flag from the time it was added.
    for (const auto& [name, depth] : std::initializer_list<std::pair<const char*, f32>>{
             {"near", 1}, {"middle", 3}, {"far", 500}, {"same", 3}, {"behind", -2}}) {
        *scene_is_mirrored = depth == 3;
        draw_list_add(make(name), at(0, 0, depth));
    }
    *scene_is_mirrored = 0;
    const auto hollow = make("hollow");
    // The plain type has no draw function: this frame takes the sixth and last place in the list,
    // but leaves no name behind.
    hollow->type = *plain_node_type;
    EXPECT_EQ(draw_list_add(hollow, at(0, 0, 2)), 6u);
    // The list is full, so the count stays at 6 and the frame is dropped.
    EXPECT_EQ(draw_list_add(make("too many"), at(0, 0, 4)), 6u);
    draw_list_flush();
    // Equal depths keep the order in which they were added, "middle" before "same". The frame at
    // depth -2 comes out even before the one at 500.
    EXPECT_EQ(drawn, "behind+ far+ middle+| same+| near+ ");
    EXPECT_EQ(*draw_record_count, 0u);
    EXPECT_EQ(*scene_is_mirrored, 0u);
}

TEST_F(SceneDrawingTest, FramesGlideFromTickToTick) {
    const auto frame = make("frame", at(10, 0, 0)), root = make("root");
    scene_frame_attach(root, frame, 0);
    // A new stamp begins a new tick, so the next placing keeps 10 as the previous place instead of
    // overwriting it.
    ++*frame_stamp;
    scene_frame_place(frame, at(20, 0, 0));
    const auto x = [&] {
        Mat4 place;
        scene_frame_interpolated_matrix(frame, place);
        return place.translation().x;
    };
    *frame_fraction = 0.25f;
    // A quarter of the way from 10 to 20 is 12.5. The mirror matrix is applied after the blending
    // and moves that to 112.5.
    EXPECT_EQ(x(), 12.5f);
    *scene_is_mirrored = 1;
    *mirror_matrix = at(100, 0, 0);
    EXPECT_EQ(x(), 112.5f);
    *scene_is_mirrored = 0;
    // Nothing is placed in this tick, so the previous and the current place are both 20 and the
    // fraction no longer matters.
    ++*frame_stamp;
    EXPECT_EQ(x(), 20);
}

/// Half way, one would see it in the air, or flat as paper.
TEST_F(SceneDrawingTest, WhatJumpsOrTurnsRoundIsNotSeenOnItsWay) {
    const auto frame = make("frame");
    *frame_fraction = 0.5f;
    // Each call starts a new tick and moves the frame, then tells whether it is seen exactly at
    // its new place, which at half way means that no blending took place.
    const auto is_seen_at = [&](const Mat4& place) {
        ++*frame_stamp;
        scene_frame_place(frame, place);
        Mat4 seen;
        scene_frame_interpolated_matrix(frame, seen);
        return distance(seen.translation(), place.translation()) == 0 && seen.axis(0).x == place.axis(0).x;
    };
    // A move from 0 to 60 is blended and the frame is seen at 30. The next one, from 60 to 3000,
    // is too long for that and shows the end at once.
    EXPECT_FALSE(is_seen_at(at(60, 0, 0)));
    EXPECT_TRUE(is_seen_at(at(3000, 0, 0)));
    Mat4 turned = at(3000, 0, 0);
    // Half a turn about the y axis negates the x and z axes. Their plain average with the old ones
    // would be zero, which is the flat picture meant above.
    turned.axis(0) = {-1, 0, 0};
    turned.axis(2) = {0, 0, -1};
    EXPECT_TRUE(is_seen_at(turned));
}

TEST_F(SceneDrawingTest, BoxesOutsideAPlaneAreNotSeen) {
    const auto box = make("box");
    box->centre.x = 1;
    box->half_extents = {1, 2, 3, 0};
    const GuestLocal<u32[2]> counts;
    const GuestLocal<Vec4[2]> planes;
    (*counts)[0] = (*counts)[1] = 1;
    (*planes)[0] = {0, 0, 1, -100};  // nothing beyond a depth of 100
    (*planes)[1] = {0, 1, 0, 0};     // nothing above the camera
    const auto is_seen = [&](const Mat4& world) {
        return draw_list_box_visible(box, world, 2, counts.ptr().as<u32>(), planes.ptr().as<Vec4>());
    };
    // The box reaches 3 units along z, so at 102.5 its near side is at 99.5 and still within 100,
    // while at 103.5 it is at 100.5. One plane that has the whole box outside is enough to hide
    // it.
    EXPECT_TRUE(is_seen(at(0, 0, 102.5f)));
    EXPECT_FALSE(is_seen(at(0, 0, 103.5f)));
    // The box reaches 2 units down from 2.5, so its lowest side is at 0.5, above the plane.
    EXPECT_FALSE(is_seen(at(0, 2.5f, 50)));
    *scene_camera_world = at(0, 1, 10);
    // The planes are relative to the camera. Seen from (0, 1, 10) the box is at a height of 1.5
    // and a depth of 102.5, so it reaches down to -0.5 and forward to 99.5.
    EXPECT_TRUE(is_seen(at(0, 2.5f, 112.5f)));
    // With no groups of planes nothing can hide the box, and the null pointers aren't needed.
    EXPECT_TRUE(draw_list_box_visible(box, at(0, 0, 1000), 0, nullptr, nullptr));
}

class TraversalTest : public SceneDrawingTest {
  protected:
    void SetUp() override {
        SceneDrawingTest::SetUp();
        camera_node_register_type();
        portal_node_register();
        draw_list_allocate(8);
        hall = make_sector("hall");
        camera = camera_node_create(GuestText("eye"));
        // With a scale of 1 the view reaches as far to each side as it is deep, so at a depth of
        // 10 it spans -10 to 10. The places in the tests rely on this.
        camera->x_scale = camera->y_scale = 1;
        camera->near_plane = 1;
        camera->far_plane = 1000;
        scene_frame_attach(hall, camera, 0);
    }

    Ptr<SceneFrame> make_sector(const char* name) {
        const auto sector = make(name);
        sector->set(SceneFrame::placement_root, true);
        // The plain type doesn't draw, so sectors never appear in the expected strings.
        sector->type = *plain_node_type;
        return sector;
    }

    /// Hangs a cube of size 2 into a sector.
    Ptr<SceneFrame> put(const char* name, Ptr<SceneFrame> sector, const Vec3& place) {
        const auto cube = make(name, at(place.x, place.y, place.z), sector);
        cube->half_extents = {1, 1, 1, 0};
        cube->set(SceneFrame::culled_by_box, true);
        return cube;
    }

    /// Opens a doorway of size 2 from one sector to another one.
    void open(Ptr<SceneFrame> from, Ptr<SceneFrame> to, const Vec3& place) {
        const GuestLocal<Vec4[4]> corners;
        // The corners go round the opening in order, as a closed outline.
        const f32 x[] = {-1, 1, 1, -1}, y[] = {-1, -1, 1, 1};
        for (int i = 0; i < 4; ++i) {
            (*corners)[i] = {x[i], y[i], 0, 1};
        }
        // The outline and its corners live only until this method returns, which is enough because
        // the portal node makes its own copies.
        const GuestLocal<PortalOutline> outline({4, {0, 0, 1}, 0, corners.ptr().as<Vec4>()});
        const GuestLocal<Ptr<PortalOutline>> outlines(outline.ptr());
        const auto portal = portal_node_create(1, outlines, GuestText("door"));
        scene_frame_place(portal, at(place.x, place.y, place.z));
        // The way from the sector to its portal is open and the way back is hidden, and the same
        // holds for the link to the next sector. A doorway thus leads one way only, and tests call
        // open() twice for a passage in both directions.
        scene_frame_link_create(from, portal, SceneLink::to_neighbour, 0, SceneLink::to_neighbour, SceneLink::hidden,
                                nullptr, nullptr);
        scene_frame_link_create(portal, to, SceneLink::to_neighbour, 0, SceneLink::to_neighbour, SceneLink::hidden,
                                nullptr, nullptr);
    }

    std::string draw() {
        drawn.clear();
        // A new tick and a fraction of 1 make the camera count where it was placed last, not
        // somewhere between two places.
        ++*frame_stamp;
        *frame_fraction = 1;
        scene_traversal_draw(camera);
        return drawn;
    }

    Ptr<SceneFrame> hall;
    Ptr<CameraNode> camera;
};

TEST_F(TraversalTest, OnlyWhatTheCameraSeesIsDrawn) {
    // At a depth of 11 the cube's nearest side is at -12, just outside the view.
    put("left", hall, {-13, 0, 10});
    put("lower", put("near", hall, {0, 0, 10}), {0, -1, 10})->set(SceneFrame::culled_by_box, false);
    put("behind", hall, {0, 0, -10});
    const auto hidden = put("hidden", hall, {0, 0, 20});
    // A frame that isn't listed is not drawn itself, but its children still are.
    hidden->set(SceneFrame::not_listed, true);
    put("child", hidden, {0, 0, 30});
    // Children attached later come first, and a parent comes before its own children. The two
    // culled nodes are "left" and "behind".
    EXPECT_EQ(draw(), "child near lower ");
    EXPECT_EQ(*culled_node_count, 2u);
    *scene_is_mirrored = 1;
    *mirror_matrix = identity;
    EXPECT_EQ(draw(), "child| behind| near| lower| left| ") << "nothing is left out in a mirror";
}

TEST_F(TraversalTest, DoorwaysShowAPartOfTheNextSector) {
    const auto kitchen = make_sector("kitchen"), cellar = make_sector("cellar");
    open(hall, kitchen, {0, 0, 10});
    // This door leads back, so hall and kitchen form a circle that the traversal has to get out
    // of.
    open(kitchen, hall, {0, 0, 10});
    open(kitchen, cellar, {4, 0, 20});
    put("table", kitchen, {0, 0, 20});
    put("corner", kitchen, {5, 0, 20});  // beside the two units that the doorway shows there
    put("wine", cellar, {4, 0, 22});
    put("oven", kitchen, {30, 0, 50});
    // The doorway spans -1 to 1 at a depth of 10 and so shows -2 to 2 at 20. The table lies within
    // that, but the corner starts at 4 and the cellar's door at 3.
    EXPECT_EQ(draw(), "table ");
    // From -1.5 the doorway shows about -0.5 to 3.5 at a depth of 20. That touches the cellar's
    // door, which starts at 3, but not the corner.
    scene_frame_place(camera, at(-1.5f, 0, 0));  // sees the cellar's door through the kitchen's
    EXPECT_EQ(draw(), "table wine ");
    // At half a unit from the doorway its edges lie outside the picture, so only the camera's own
    // view limits what is seen.
    scene_frame_place(camera, at(0, 0.5f, 9.5f));  // in the doorway
    EXPECT_EQ(draw(), "oven corner table wine ");
    scene_frame_place(camera, at(-2.5f, 0, 9.5f));  // beside it, where only a wide picture reaches it
    EXPECT_EQ(draw(), "");
    // Half the scale doubles the width of the picture. At the near distance of 1 it now reaches 2
    // to the side instead of 1, past the doorway's edge at 1.5.
    camera->x_scale = 0.5f;
    EXPECT_EQ(draw(), "oven corner table wine ");
    camera->x_scale = 1;
    // Parallel rays don't spread behind the doorway, so its edge at 1 holds at each depth: the
    // table from -1 to 1 is seen and the corner from 4 on is not.
    camera->view_flags = CameraLens::is_parallel;
    camera->parallel_distance = 3;
    scene_frame_place(camera, at(3, 0, 0));
    EXPECT_EQ(draw(), "table ") << "the doorway ends at 1";
}

TEST_F(TraversalTest, ARoomShowsThroughAllOpeningsThatLeadThere) {
    // Two doors side by side lead into the kitchen, one of them through the larder, which leads back to the hall as
    // well.
    const auto kitchen = make_sector("kitchen"), larder = make_sector("larder");
    open(hall, larder, {4, 0, 10});
    open(larder, kitchen, {6, 0, 15});
    open(larder, hall, {4, 0, 10});
    open(hall, kitchen, {0, 0, 10});
    open(kitchen, larder, {6, 0, 15});
    put("ham", larder, {5, 0, 12});
    // Seen through the direct door, which shows -2 to 2 at this depth.
    put("table", kitchen, {0, 0, 20});
    // Out of reach of the direct door, but the way through the larder shows about 6.7 to 9.3 here.
    put("oven", kitchen, {8, 0, 20});
    put("lamp", hall, {-5, 0, 8});
    // The kitchen is listed once, with what either opening shows of it.
    EXPECT_EQ(draw(), "lamp oven table ham ");
}

class LightTest : public SceneDrawingTest {
  protected:
    // Lights hang on the room, not on the model, and choose() gathers them from there. By default
    // they sit at the origin, where the model is.
    Ptr<LightNode> shine(LightParams::Kind kind, f32 strength, f32 x = 0, u32 fall_off = 0) {
        const auto light = light_node_create(
            GuestText("light"), {.kind = kind, .colour = {1, 1, 1}, .fall_off = fall_off, .strength = strength});
        scene_frame_place(light, at(x, 0, 0));
        scene_frame_link_add(room, light, SceneLink::to_light);
        return light;
    }

    /// The lights chosen for a model of radius 1 at the origin.
    std::vector<Ptr<LightNode>> choose(u32 excluded = 0) {
        const auto model = make("model");
        model->radius = 1;
        // The active lights are a shared stack. It is emptied first, and exactly as many lights
        // are popped as were pushed, so one call leaves nothing for the next.
        light_node_clear_active();
        const u32 count = light_node_push_linked(room);
        EXPECT_EQ(count, *active_light_count);
        const GuestLocal<Ptr<LightNode>[9]> chosen;
        const u32 chosen_count = light_node_choose(model, identity, excluded, chosen.ptr().as<Ptr<LightNode>>());
        light_node_pop(count);
        EXPECT_EQ(*active_light_count, 0u);
        return {*chosen, *chosen + chosen_count};
    }

    Ptr<SceneFrame> room;

    void SetUp() override {
        SceneDrawingTest::SetUp();
        room = make("room");
    }
};

using Lights = std::vector<Ptr<LightNode>>;

TEST_F(LightTest, EachModelGetsTheLightsThatMatterMost) {
    EXPECT_EQ(choose(), Lights{});
    engine_config->light_limit = 2;
    // The model has a radius of 1, so the lamp at 11 is 10 away and its strength of 1 falls to
    // 0.1, less than the sun's 0.5.
    const auto sun = shine(LightParams::directional, 0.5f), lamp = shine(LightParams::point, 1, 11, 1);
    const auto weak = shine(LightParams::point, 1, 41, 2), ambient = shine(LightParams::ambient, 0);
    // The newest light comes first.
    EXPECT_EQ(choose(), (Lights{ambient, lamp, sun})) << "1 / 40 / 40 is too weak to see";
    const auto bright = shine(LightParams::spot, 0.2f);
    EXPECT_EQ(choose(), (Lights{bright, ambient, sun})) << "the sun takes the place of the last lamp";
    light_node_set_exclusion_mask(sun, 4);
    light_node_set_exclusion_mask(bright, 1);
    // A light is left out if its mask shares a bit with the argument: 6 & 4 excludes the sun,
    // while 6 & 1 is 0 and keeps the spot. The lamp gets the place that became free.
    EXPECT_EQ(choose(6), (Lights{bright, ambient, lamp}));
    scene_frame_set_visible(bright, false);
    // Without a fall-off the distance of 40 no longer matters, so this light counts with its full
    // 3 and the lamp with 0.1 has to give way.
    light_node_set_params(weak, {.kind = LightParams::point, .strength = 3});
    EXPECT_EQ(choose(), (Lights{ambient, weak, sun}));
}

TEST_F(LightTest, OnlyNineLightsFit) {
    engine_config->light_limit = 8;
    for (int i = 0; i < 8; ++i) {
        shine(LightParams::point, 1);
    }
    shine(LightParams::ambient, 1);
    // Eight lamps, the ambient light and the fog are already ten lights for the nine places in the
    // array that choose() passes, and the fog has to be among the chosen, once.
    const auto fog = shine(LightParams::fog, 1);
    shine(static_cast<LightParams::Kind>(9), 50);
    const Lights chosen = choose();
    EXPECT_EQ(chosen.size(), 9u);
    EXPECT_EQ(std::ranges::count(chosen, fog), 1);
}

}  // namespace
