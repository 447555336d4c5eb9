// Lights, ambient light and fog as Direct3D gets them.
#include "title/drawing/render_light.h"

#include <bit>

#include "support/drawing_test.h"
#include "title/drawing/render_state.h"

using namespace title;

namespace {

// Switches light records on and off and reads back the lights, ambient colour and fog that
// Direct3D holds. SetUp initialises the render states and then resets the draw state, so each test
// begins without lights. A record that is switched on takes one of eight slots and remembers its
// number. Ambient light and fog take no such place in these tests and act on render states
// instead.
class RenderLightTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        render_state_initialise();
        render_reset_draw_state();
    }
    static u32 state(hle::RenderState state) { return hle::d3d_render_states[state]; }
    static u32 enabled() { return d3d::g_device.fixed.enabled_lights; }
};

// The last row is the position, (1, 2, 3). The third row points down, and spots shine along it.
const Mat4 place{{{1, 0, 0, 0}, {0, 0, 1, 0}, {0, -1, 0, 0}, {1, 2, 3, 1}}};

TEST_F(RenderLightTest, EightLightsShineFromTheirPlaces) {
    std::vector<Ptr<LightRecord>> lights;
    for (int i = 0; i < 9; ++i) {
        lights.push_back(
            render_light_create({.kind = LightParams::point, .colour = {1, 0.5f, 0}, .fall_off = 2, .strength = 4}));
        render_light_switch(lights.back(), &place, true);
    }
    EXPECT_EQ(enabled(), 0xFFu);
    // The ninth light finds all slots taken and is left with -1.
    EXPECT_EQ(lights[8]->slot, -1);
    EXPECT_EQ(state(hle::render_lighting), 1u);
    const hle::GraphicsLight& light = d3d::g_device.fixed.lights[7];
    // The colour is multiplied by the strength: 0.5 * 4 = 2.
    EXPECT_EQ(light.diffuse[1], 2);
    EXPECT_EQ(light.position.z, 3);
    EXPECT_EQ(light.attenuation2, 1);

    render_light_destroy(lights[3]);
    // Destroying a light frees its slot: 0xFF without bit 3 is 0xF7.
    EXPECT_EQ(enabled(), 0xF7u);
    render_light_copy(lights[8], {.kind = LightParams::spot, .begin = 90, .end = 180});
    // A light that was turned away does not move up by itself; it takes the free slot only when
    // switched on again.
    render_light_switch(lights[8], &place, true);
    EXPECT_EQ(lights[8]->slot, 3);
    EXPECT_EQ(d3d::g_device.fixed.lights[3].direction.y, -1);
    // The angles of a record are in degrees: 90 become 1.5708 radians.
    EXPECT_NEAR(d3d::g_device.fixed.lights[3].inner_angle, 1.5708f, 0.001f);
    render_reset_draw_state();
    EXPECT_EQ(enabled(), 0u);
    // The reset also takes the slot from the record, so that it does not go on holding a number
    // that is free again.
    EXPECT_EQ(lights[8]->slot, -1);
}

TEST_F(RenderLightTest, LightsEndWhereTheyAreTooWeakToSee) {
    const struct {
        u32 fall_off;
        f32 range;
    } cases[] = {{1, 1024}, {2, 32}};
    for (const auto& [fall_off, range] : cases) {
        const Ptr<LightRecord> light =
            render_light_create({.kind = LightParams::point, .colour = {1, 1, 1}, .fall_off = fall_off, .strength = 4});
        render_light_switch(light, &place, true);
        EXPECT_EQ(d3d::g_device.fixed.lights[0].range, range);
        render_light_destroy(light);
    }
}

TEST_F(RenderLightTest, AmbientLightsAddUp) {
    const Ptr<LightRecord> light =
        render_light_create({.kind = LightParams::ambient, .colour = {0.5f, 0.25f, 1}, .alpha = 1, .strength = 0.8f});
    // One light gives 0.5 * 0.8 * 255 = 102 = 0x66 in red. Two of them reach 0xFF at most in the
    // packed colour, but the sum itself is not cut, or switching one off would not lead back to
    // 0xCC. Switching off once too often leaves 0, not a debt that swallows the next light.
    const struct {
        bool on;
        u32 sum;
    } steps[] = {{true, 0xCC6633CC}, {true, 0xFFCC66FF}, {false, 0xCC6633CC},
                 {false, 0},         {false, 0},         {true, 0xCC6633CC}};
    for (const auto& [on, sum] : steps) {
        render_light_switch(light, nullptr, on);
        EXPECT_EQ(state(hle::render_ambient), sum);
    }
}

TEST_F(RenderLightTest, FogHasThreeKinds) {
    const Ptr<LightRecord> fog = render_light_create(
        {.kind = LightParams::fog, .colour = {1, 0, 0.5f}, .fall_off = 3, .strength = 0.1f, .begin = 5, .end = 50});
    render_light_switch(fog, nullptr, true);
    EXPECT_EQ(state(hle::render_fog), 1u);
    EXPECT_EQ(state(hle::render_fog_colour), 0xFFFF0080u);
    // Fall-off 3 makes a fog with a beginning and an end, fall-off 1 one with a density, which is
    // the strength.
    EXPECT_EQ(std::bit_cast<f32>(state(hle::render_fog_end)), 50);
    fog->fall_off = 1;
    render_light_switch(fog, nullptr, true);
    EXPECT_EQ(std::bit_cast<f32>(state(hle::render_fog_density)), 0.1f);
    fog->fall_off = 0;
    render_light_switch(fog, nullptr, true);
    // Fall-off 0 means no fog, even when the record is switched on.
    EXPECT_EQ(state(hle::render_fog), 0u);
    render_enable_fog(true);
    EXPECT_EQ(state(hle::render_fog), 0u) << "since the reset";
    *fog_is_blocked = false;
    render_enable_fog(true);
    // Once nothing blocks it, the same call switches the fog on.
    EXPECT_EQ(state(hle::render_fog), 1u);
}

}  // namespace
