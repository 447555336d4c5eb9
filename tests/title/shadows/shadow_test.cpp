// Shadows: who gets one, what its picture shows, and where it falls.
#include "title/shadows/shadow_pass.h"

#include "support/drawing_test.h"
#include "title/collision/collision_tree_build.h"
#include "title/drawing/texcoord_layer.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/maths/matrix_builders.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/scene/camera_node.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_models.h"
#include "title/shadows/shadow_caster.h"
#include "title/shadows/shadow_record.h"

using namespace title;

namespace {

struct CasterDrawing {
    Vec3 low, high;  // of the caster's corners on the picture, whose edges are at -1 and 1
    u32 material_count, light_count;
};
std::vector<CasterDrawing> casters_drawn;

// Stands in for the drawing of models. It puts the eight corners of a 2 x 4 x 2 box, the size that
// make_model gives, through the matrices in force at that moment and keeps their bounds on the
// picture. The override and light counts are noted here because the shadow pass sets them for the
// draw, and the overrides are gone afterwards.
void note_caster(Ptr<ModelInstance> instance, const Mat4& world, bool) {
    CasterDrawing drawing{{9, 9, 9}, {-9, -9, -9}, instance->override_count, *active_light_count};
    const Mat4 to_picture = world * *view_transform * *projection_transform;
    for (u32 i = 0; i < 8; ++i) {
        const Vec3 corner{i & 1 ? 1.0f : -1.0f, i & 2 ? 2.0f : -2.0f, i & 4 ? 1.0f : -1.0f};
        const Vec4 &x = to_picture.rows[0], &y = to_picture.rows[1], &z = to_picture.rows[2];
        const Vec4 clip = x * corner.x + y * corner.y + z * corner.z + to_picture.rows[3];
        drawing.low = {std::min(drawing.low.x, clip.x / clip.w), std::min(drawing.low.y, clip.y / clip.w), 0};
        drawing.high = {std::max(drawing.high.x, clip.x / clip.w), std::max(drawing.high.y, clip.y / clip.w), 0};
    }
    casters_drawn.push_back(drawing);
}
GUEST_FUNCTION(sub_001EF300, note_caster);

// Builds a room whose models live in memory and are drawn by note_caster. The tests follow the
// order of the pass: request a shadow for a light and a caster, render the chosen ones into their
// pictures, then draw them onto what lies behind.
class ShadowTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        start_resource_cache();
        casters_drawn.clear();
        node_type_start_module();
        camera_node_register_type();
        light_node_register();
        *model_node_type = node_type_register({.draw = note_caster});
        *scene_camera_world = identity;
        *shadow_limit = 7;
        shadow_record_set_up();
        *shadow_picture = heap_new<ResourceRecord>();
        room = scene_frame_create(GuestText("room"), 0, sizeof(SceneFrame));
    }

    /// Makes a loaded model of size 2 x 4 x 2.
    Ptr<ModelInstance> make_model(const Vec3& place) {
        const Ptr<ModelResource> model = heap_new<ModelResource>();
        model->half_extents = {1, 2, 1};
        // More parts than a shadow has materials for, so a test can see the overrides stop at
        // shadow_material_count.
        model->part_count = 20;
        model->parts = heap_new<ModelPart>(20);
        const auto instance =
            scene_frame_create(GuestText("model"), *model_node_type, sizeof(ModelInstance)).as<ModelInstance>();
        instance->half_extents = {1, 2, 1, 0};
        instance->file = heap_new<ResourceRecord>();
        // Set to loaded by hand, with the data in place, so that no file has to be read.
        instance->file->state = ResourceRecord::loaded;
        instance->file->data = model;
        Mat4 matrix = identity;
        matrix.translation() = place;
        scene_frame_place(instance, matrix);
        scene_frame_attach(room, instance, 0);
        return instance;
    }

    /// Makes a large triangle of ground with its underside.
    Ptr<ModelInstance> make_ground() {
        const auto ground = make_model({0, 0, 0});
        ground->half_extents = {99, 0, 99, 0};
        const GuestLocal<CollisionSourceVertex[3]> corners;
        (*corners)[0].position = {-99, 0, -99};
        (*corners)[1].position = {0, 0, 99};
        (*corners)[2].position = {99, 0, -99};
        // The second triangle has the corners of the first in reverse order, which makes it face
        // down.
        const GuestLocal<CollisionTriangle[2]> triangles;
        (*triangles)[0] = {{0, 1, 2}};
        (*triangles)[1] = {{2, 1, 0}};
        ground->file->data.as<ModelResource>()->collision = collision_tree_build(
            2, triangles.ptr().as<CollisionTriangle>(), 3, corners.ptr().as<CollisionSourceVertex>());
        return ground;
    }

    Ptr<LightNode> make_light(LightParams::Kind kind, const Vec3& place) {
        const auto light = light_node_create(GuestText("light"), {.kind = kind, .strength = 1});
        Mat4 matrix = identity;
        mat4_set_euler_angles(matrix, 1.5707963f, 0, 0);  // looks down
        matrix.translation() = place;
        scene_frame_place(light, matrix);
        return light;
    }

    /// Where a point of the world lies on the picture of the shadow that was drawn last, from 0 to 1.
    static Vec2 place_on_picture(const Vec3& point) {
        const Mat4& matrix = (*shadow_projection)->matrix;
        const Vec3 place = transform(point, matrix);
        // The matrix leaves the divisor in z, so x and y are divided by that and not by a fourth
        // component.
        return {place.x / place.z, place.y / place.z};
    }

    Ptr<SceneFrame> room;
};

TEST_F(ShadowTest, FallsOntoTheGroundBehindItsCaster) {
    const auto caster = make_model({3, 4, 0}), ground = make_ground();
    shadow_caster_mark(caster, true);
    ++*frame_stamp;
    // The two kinds need different projections: the rays of a directional light run parallel,
    // those of a point light spread.
    for (const auto kind : {LightParams::directional, LightParams::point}) {
        const auto light = make_light(kind, {3, 26, 0});
        shadow_pass_request(light, caster);
        shadow_pass_render_chosen();
        ASSERT_EQ(*chosen_shadow_count, 1u);
        ASSERT_EQ(casters_drawn.size(), 1u);
        const CasterDrawing drawing = casters_drawn[0];
        EXPECT_GT(drawing.low.x, -0.99f);
        EXPECT_GT(drawing.low.y, -0.99f);
        // The caster's box nearly fills the picture but leaves a rim of about 0.023 free at the
        // edge.
        EXPECT_NEAR(drawing.high.x, 0.977f, 0.001f);
        EXPECT_NEAR(drawing.high.y, 0.977f, 0.001f);
        EXPECT_EQ(drawing.material_count, shadow_material_count) << "of 20 parts";
        EXPECT_EQ(drawing.light_count, 1u);
        // The overrides are lent for the shadow's drawing; if they stayed, the model itself would
        // be left with them.
        EXPECT_EQ(caster->override_count, 0u);

        renderer->vertices.clear();
        shadow_pass_draw();
        EXPECT_EQ(renderer->vertices.size(), 3u) << "only the ground, and only its upper side";
        EXPECT_EQ(renderer->vertices[0].colour, 0xFF808080u);
        // Under the light at a height of 20 over the caster's top, a point at a height of 0 is 26 away.
        const f32 edge = kind == LightParams::directional ? 1 : 26 / 20.0f;
        EXPECT_NEAR(place_on_picture({3, 0, 0}).x, 0.5f, 0.001f);
        // Places run from 0 to 1 here, so a box edge at 0.977 of the half width lies 0.977 / 2 =
        // 0.489 from the middle, within the tolerance around 0.48. Which side it falls on is left
        // open.
        EXPECT_NEAR(std::fabs(place_on_picture({3 + edge, 0, 0}).x - 0.5f), 0.48f, 0.01f);
        EXPECT_NEAR(std::fabs(place_on_picture({3, 0, edge}).y - 0.5f), 0.48f, 0.01f);
        casters_drawn.clear();
        // Removes the shadow of the first light, so that the counts of 1 hold for the second light
        // too.
        shadow_instance_destroy_all();
    }
    EXPECT_EQ(ground->file->fetch_count, 0);
}

TEST_F(ShadowTest, ShowsAllOfACasterBetweenTwoTicks) {
    const auto caster = make_model({3, 4, 0});
    shadow_caster_mark(caster, true);
    Mat4 place = scene_frame_world(caster);
    // The new tick begins between the two placements, so the caster has an old place at x = 3 and
    // a new one at 5. A quarter of the way it stands at 3.5, and a picture centred on 5 would cut
    // it off.
    ++*frame_stamp;
    *frame_fraction = 0.25f;
    place.translation().x += 2;
    scene_frame_place(caster, place);
    shadow_pass_request(make_light(LightParams::directional, {3, 26, 0}), caster);
    shadow_pass_render_chosen();
    ASSERT_EQ(casters_drawn.size(), 1u);
    EXPECT_GT(casters_drawn[0].low.x, -0.99f);
    EXPECT_LT(casters_drawn[0].high.x, 0.99f);
}

TEST_F(ShadowTest, LiesOnAMovingThingBetweenTwoTicks) {
    const auto caster = make_model({3, 9, 0}), lift = make_ground();
    shadow_caster_mark(caster, true);
    ++*frame_stamp;
    *frame_fraction = 0.25f;
    Mat4 place = identity;
    place.translation().y = 2;
    scene_frame_place(lift, place);
    shadow_pass_request(make_light(LightParams::directional, {3, 26, 0}), caster);
    shadow_pass_render_chosen();
    shadow_pass_draw();
    ASSERT_EQ(renderer->vertices.size(), 3u);
    // The lift goes from 0 to 2 and the frame is a quarter of the way through the tick: 2 * 0.25 =
    // 0.5.
    EXPECT_EQ(renderer->vertices[0].position.y, 0.5f);
}

TEST_F(ShadowTest, IsNoDarkerOnADoorThatBothRoomsHave) {
    const auto caster = make_model({3, 9, 0}), door = make_ground(), same_door = make_ground();
    // Two instances with one file at one place count as the same thing, so the shadow is drawn on
    // them once, with 3 vertices and not 6.
    same_door->file = door->file;
    shadow_caster_mark(caster, true);
    ++*frame_stamp;
    shadow_pass_request(make_light(LightParams::directional, {3, 26, 0}), caster);
    shadow_pass_render_chosen();
    shadow_pass_draw();
    EXPECT_EQ(renderer->vertices.size(), 3u);

    Mat4 turned = identity;
    mat4_set_euler_angles(turned, 0, 3.1415927f, 0);
    // Half a turn gives the second instance another matrix, and sharing a file is then no longer
    // enough to leave it out.
    scene_frame_place(same_door, turned);
    ++*frame_stamp;
    renderer->vertices.clear();
    shadow_pass_draw();
    EXPECT_EQ(renderer->vertices.size(), 6u) << "the other half of something";
}

TEST_F(ShadowTest, TheNearestCastersGetOne) {
    *shadow_limit = 2;
    const auto light = make_light(LightParams::directional, {0, 50, 0});
    const auto far = make_model({0, 0, 300}), near = make_model({0, 0, 20}), middle = make_model({0, 0, 100});
    const auto distant = make_model({0, 0, 200});
    // The shadow ends at 150 and this caster stands at 200, so it gets none. The range of near,
    // from 10 to 30, takes in its distance of 20.
    shadow_params_set(distant, 50, 150, 64);
    shadow_params_set(near, 10, 30, 64);
    for (const auto caster : {far, near, middle, distant}) {
        shadow_pass_request(light, caster);
    }
    shadow_pass_request(make_light(LightParams::ambient, {}), near);
    EXPECT_EQ(*shadow_count, 3u) << "not the distant one, which ends at 150";
    shadow_pass_render_chosen();
    // Three shadows were asked for, and the limit of 2 leaves out far at 300. The chosen ones are
    // ordered by distance, 20 before 100, and middle has no parameters, so its picture gets the
    // width of 256.
    ASSERT_EQ(*chosen_shadow_count, 2u);
    EXPECT_EQ(chosen_shadows[0]->caster, near);
    EXPECT_EQ(chosen_shadows[0]->texture->width, 64u);
    EXPECT_EQ(chosen_shadows[1]->caster, middle);
    EXPECT_EQ(chosen_shadows[1]->texture->width, 256u);

    // With these flags the caster gets a shadow below, although it still stands beyond its end at
    // 150.
    shadow_params_set_flags(distant, 0xFF);
    // After two draws without a new request the earlier shadows have lapsed, so the next count
    // holds just the distant one.
    shadow_pass_draw();
    shadow_pass_draw();
    shadow_pass_request(light, distant);
    shadow_pass_render_chosen();
    ASSERT_EQ(*shadow_count, 1u) << "nobody has asked for the others";
    EXPECT_EQ(live_shadows[0]->caster, distant);
    shadow_record_clean_up();
    EXPECT_EQ(*texture_count, 0u);
}

TEST_F(ShadowTest, ParametersFollowTheirCasters) {
    const auto light = make_light(LightParams::directional, {0, 50, 0});
    const auto first = make_model({}), second = make_model({});
    shadow_params_set(first, 1, 2000, 32);
    const auto params = shadow_params_set(second, 3, 4000, 64);
    // A second call for the same caster answers the record it already has, and the texture size
    // keeps its first value of 64.
    EXPECT_EQ(shadow_params_set(second, 5, 6000, 128), params);
    EXPECT_EQ(params->texture_size, 64);
    shadow_params_set_intensity(second, 0.5f);
    shadow_params_set_flags(second, 0xFF);
    // Of the bits in 0xFF just those of 0x37 are kept.
    EXPECT_EQ(params->flags, 0x37u);
    shadow_pass_request(light, first);
    shadow_pass_request(light, second);
    // Removing the first record moves the second one to the front. The shadow of second must then
    // point to the new place, and that of first to nothing. The variable params still holds the
    // old place, so the checks below go through live_shadows.
    shadow_params_remove(first);
    shadow_params_remove(room);
    EXPECT_EQ(*shadow_params_count, 1u);
    EXPECT_FALSE(live_shadows[0]->params);
    ASSERT_EQ(live_shadows[1]->params, shadow_params);
    EXPECT_EQ(live_shadows[1]->params->intensity, 0.5f);
    for (u32 i = 0; i < 200; ++i) {
        // These addresses serve as keys alone, with no frames behind them. Once the table is full,
        // further casters are turned away and the count stays at the limit.
        shadow_params_set(Ptr<SceneFrame>{0x1000 + i}, 1, 2, 64);
    }
    EXPECT_EQ(*shadow_params_count, shadow_params_limit);
}

}  // namespace
