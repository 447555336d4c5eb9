// Dust, snow, flames, motes and fountains: effects that fill a place instead of being started and stopped.
#include <limits>

#include "support/effect_test.h"
#include "title/effects/effect_light.h"
#include "title/effects/facing_matrix.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/scenery/effect_launcher.h"
#include "title/effects/scenery/falling_snow.h"
#include "title/effects/scenery/flame_lights.h"
#include "title/effects/scenery/ground_flames.h"
#include "title/effects/scenery/particle_fountain.h"
#include "title/effects/scenery/placed_lights.h"
#include "title/effects/scenery/rising_dust.h"
#include "title/effects/scenery/shared_snow.h"
#include "title/effects/scenery/small_flames.h"
#include "title/effects/scenery/thrown_squares.h"
#include "title/effects/scenery/torch_flames.h"
#include "title/effects/scenery/winged_motes.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/lights/room_light_data.h"
#include "title/maths/random_numbers.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_traversal.h"
#include "title/spells/bolt_slots.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Makes the scenery effects one at a time, draws or updates them by hand and judges them by their
// fields and the vertices that reach the renderer. SetUp fixes the frame time, the facing matrix
// and the random numbers, so that sizes and places can be predicted. It counts the heap blocks
// last, after everything is registered, and many tests end by destroying their effect and
// comparing with that count. Several effects share a light, a helper effect or a kind of
// particles, which must last until the final user has gone.
class SceneryEffectTest : public EffectTest {
  protected:
    void SetUp() override {
        EffectTest::SetUp();
        sprite_batch_acquire();
        particle_emitter_register();
        random_seed();
        light_node_register();
        effect_light_register();
        scenery_effects_register();
        *effect_frame_time = 1 / 60.0f;
        *facing_matrix = identity;
        blocks = heap()->block_count;
    }

    /// Everything that the effect had must be gone with it.
    void destroy(Ptr<EffectObject> effect) {
        // Fits only the last effect standing, since the count of effects must come down to 0 here.
        scene_frame_destroy(effect);
        EXPECT_EQ(heap()->block_count, blocks);
        EXPECT_EQ(*effect_count, 0u);
    }

    static Mat4 at(const Vec3& place) {
        Mat4 matrix = identity;
        matrix.translation() = place;
        return matrix;
    }

    template <class Effect>
    static f32 farthest(Ptr<Effect> effect, const Vec3& centre) {
        // Measures along x only, the axis on which the tests move their effects.
        f32 result = 0;
        for (const Sprite& sprite : items(effect->sprites, effect->sprite_count)) {
            result = std::max(result, std::fabs(sprite.position.x - centre.x));
        }
        return result;
    }

    // The cast changes only the type of the pointer; the object remains a PlacedLights, for calls
    // that must notice the wrong class.
    static Ptr<TorchFlames> points_of_another_class() {
        return placed_lights_create(GuestText("points")).as<TorchFlames>();
    }

    s32 blocks = 0;
};

TEST_F(SceneryEffectTest, DustAndSnowStayAroundWhereTheyAreDrawn) {
    const Ptr<RisingDust> dust = rising_dust_create(GuestText("dust"));
    ASSERT_TRUE(dust);
    // Coordinates that no amount of wrapping would bring back: drawing has to put such a sprite
    // near the centre again.
    dust->sprites[7].position = {std::numeric_limits<f32>::infinity(), std::numeric_limits<f32>::quiet_NaN(), 1e30f};
    for (int i = 0; i < 6; ++i) {
        rising_dust_draw(dust, at({5000, 0, 0}), false);
    }
    // Six draws but four places in the queue; the others are dropped.
    EXPECT_EQ(*queued_dust_count, 4u);
    rising_dust_draw_queued();
    EXPECT_EQ(*queued_dust_count, 0u);
    EXPECT_LE(farthest(dust, {5000, 0, 0}), 800);
    EXPECT_EQ(dust->sprites[7].position.z, 0);
    // Queued once more, so that destroying the dust has something to take out of the queue.
    rising_dust_draw(dust, identity, false);
    destroy(dust);
    EXPECT_EQ(*queued_dust_count, 0u) << "it is not there any more";

    const Ptr<FallingSnow> snow = falling_snow_create(GuestText("snow")), more = falling_snow_create(GuestText("more"));
    EXPECT_EQ(snow->shared_effect, more->shared_effect);
    EXPECT_STREQ(snow->shared_effect->name.get(), "snow shared");
    const f32 height = snow->sprites[0].position.y;
    falling_snow_draw(snow, at({5000, 0, 0}), true);
    EXPECT_LT(snow->sprites[0].position.y, height);
    EXPECT_LE(farthest(snow, {5000, 0, 0}), 4000);
    // The alpha of a flake follows its index: 130 is 0x82.
    EXPECT_EQ(snow->sprites[130].colour, 0x82FFFFFFu);
    scene_frame_destroy(snow);
    // The two are the remaining snow and the shared effect, which counts as an effect itself.
    EXPECT_EQ(*effect_count, 2u) << "the other one still needs what they shared";
    destroy(more);
}

TEST_F(SceneryEffectTest, FlamesStandOnTheirPoints) {
    const Ptr<SmallFlames> flames = small_flames_create(GuestText("flames"));
    // Without points there is one flame, two triangles, at the place of the effect.
    EXPECT_EQ(draw(flames, {1, 2, 3}).size(), 6u);
    EXPECT_EQ(renderer->vertices[0].position.y, 2);
    for (f32 x = 0; x < 12; ++x) {
        small_flames_add_point(flames, {100 * x, 0, 0});
    }
    EXPECT_EQ(flames->point_capacity, 20);
    EXPECT_EQ(draw(flames).size(), 72u);
    const f32 height = renderer->vertices[2].position.y;
    // Vertex 70 belongs to the last of the twelve flames, which has vertices 66 to 71 and stands
    // at 1100.
    EXPECT_NEAR(renderer->vertices[70].position.x, 1100, 6);
    *frame_clock_seconds = 1 / 240.0f;
    EXPECT_EQ(draw(flames)[2].position.y, height) << "so fast nobody would see it";
    *frame_clock_seconds = 4 / 240.0f;
    EXPECT_NE(draw(flames)[2].position.y, height);

    *is_level_by_day = 1;
    *current_level = Level::day_4;
    // By day this level shows no flames, while the fire lesson keeps them.
    EXPECT_TRUE(draw(flames).empty());
    *current_level = Level::fire_lesson;
    EXPECT_FALSE(draw(flames).empty());
    destroy(flames);
}

TEST_F(SceneryEffectTest, FiresGrowShrinkAndRunThroughTheirPictures) {
    const Ptr<TorchFlames> fire = orange_flames_create(GuestText("fire")),
                           other = blue_flames_create(GuestText("other"));
    // Vertex 2 is a top corner, so its y is the height of the flame; a fire that draws nothing
    // counts as 0.
    const auto height = [&] {
        const auto vertices = draw(fire);
        return vertices.empty() ? 0 : vertices[2].position.y;
    };
    EXPECT_EQ(draw(fire).size(), 12u) << "the picture that goes and the one that comes";
    // Skips the growing, so that the full height can be measured.
    fire->fade_progress = 1;
    const f32 whole = height();
    // While the fire has no elements, index 0 means the fire itself. Hiding only starts the
    // shrinking, which takes a second, as does growing again.
    torch_flames_set_hidden(fire, 0, true);
    update(fire, 0.5f);
    EXPECT_FLOAT_EQ(height(), whole / 2);
    update(fire, 0.5f);
    EXPECT_EQ(height(), 0);
    torch_flames_set_hidden(fire, 0, false);
    update(fire, 0.25f);
    EXPECT_FLOAT_EQ(height(), whole / 4);

    // Each of several sprites has its own flags.
    EXPECT_EQ(torch_flames_add_element(fire, {1, 0, 0}), 0u);
    EXPECT_EQ(torch_flames_add_element(fire, {2, 0, 0}), 1u);
    torch_flames_set_upside_down(fire, 0, true);
    torch_flames_set_size(fire, 1, 2);
    // Elements 2 and 7 do not exist, and these calls must leave the other two as they are.
    torch_flames_set_size(fire, 2, 9);
    torch_flames_set_hidden(fire, 7, true);
    const auto vertices = draw(fire);
    // Two elements with two pictures of 6 vertices each. The fire had only grown back to a
    // quarter, yet the elements stand at full height.
    ASSERT_EQ(vertices.size(), 24u);
    EXPECT_FLOAT_EQ(vertices[2].position.y, -whole);
    EXPECT_FLOAT_EQ(vertices[14].position.y, 2 * whole);
    // Drawing moves the phase on, and it has to come round again instead of leaving 0 to 1.
    for (int i = 0; i < 100; ++i) {
        draw(fire);
        ASSERT_TRUE(fire->phase >= 0 && fire->phase <= 1);
    }
    torch_flames_set_hidden(points_of_another_class(), 0, true);
    scene_frame_destroy(other);
    // Orange and blue flames hold the same light, which goes with the last fire of either colour.
    EXPECT_TRUE(*flame_light);
    scene_frame_destroy(fire);
    EXPECT_FALSE(*flame_light);
}

TEST_F(SceneryEffectTest, FiresLightWhoStandsNear) {
    const Ptr<RoomRecord> room =
        room_create(scene_frame_create(GuestText("hall"), *plain_node_type, sizeof(SceneFrame)));
    room->is_active = true;
    const auto somebody = heap_new<NamedObject>();
    somebody->frame = scene_frame_create(GuestText("somebody"), *plain_node_type, sizeof(SceneFrame));
    scene_frame_attach(room->frame, somebody->frame, 0);
    const Ptr<TorchFlames> fire = blue_flames_create(GuestText("fire"));
    scene_frame_attach(room->frame, fire, 0);

    // Neither null nor somebody who is already listed takes up a place.
    flame_light_add(nullptr);
    flame_light_add(somebody);
    flame_light_add(somebody);
    EXPECT_FALSE(flame_lit_objects[1]);
    const Ptr<EffectLight> light = flame_lights[0];
    // Somebody stands at the origin, so x is also the distance to the fire.
    const auto shines_at = [&](f32 x) {
        scene_frame_place(fire, at({x, 0, 0}));
        flame_lights_update();
        return effect_light_is_attached(light);
    };
    EXPECT_TRUE(shines_at(300));
    EXPECT_EQ(light->params.colour.z, 1) << "these flames are blue";
    // The light is put where the fire is, not where the lit object stands.
    EXPECT_EQ(scene_frame_world(light).translation().x, 300);
    EXPECT_FALSE(shines_at(400));
    // An unlit fire lights nobody, however near it is.
    torch_flames_set_unlit(fire, 0, true);
    EXPECT_FALSE(shines_at(10));
    flame_light_remove(somebody);
    flame_light_remove(somebody);
    EXPECT_FALSE(flame_lit_objects[0]);
}

TEST_F(SceneryEffectTest, GroundSpritesStayWhereTheyWereFirstDrawn) {
    const GuestLocal<EffectNameEntry> sprites;
    constexpr Ptr<char> sprite_class_name{0x1FC1B4};
    sprites->name = sprite_class_name;
    // Ground flames look up the class of their child in this list; with the list empty they get no
    // child and draw nothing.
    sprites->create = Callback<Ptr<EffectObject>(Ptr<char>)>{orange_flames_create.address};
    *first_effect_name = nullptr;
    const Ptr<GroundFlames> alone = ground_flames_create(GuestText("without a child"));
    EXPECT_TRUE(draw(alone).empty());
    destroy(alone);

    *first_effect_name = sprites;
    const Ptr<GroundFlames> ground = ground_flames_create(GuestText("ground"));
    ASSERT_EQ(ground->child->element_count, 19);
    const f32 x = ground->child->elements[3].position.x;
    ground_flames_draw(ground, at({100, 0, 0}), false);
    ground_flames_draw(ground, at({500, 0, 0}), false);
    // The first draw moved the elements by 100 and fixed them there; the second, at 500, has no
    // effect.
    EXPECT_EQ(ground->child->elements[3].position.x, x + 100);
    EXPECT_EQ(draw(ground).size(), 19u * 12);
    scene_frame_destroy(ground);
    EXPECT_EQ(*effect_count, 0u);
}

TEST_F(SceneryEffectTest, MotesFlutterInTheirBox) {
    const Ptr<WingedMotes> motes = winged_motes_create(GuestText("motes"));
    const Vec3 first = motes->motes[0].position;
    // Ten motes with 12 vertices each.
    EXPECT_EQ(draw(motes).size(), 120u);
    EXPECT_EQ(distance(first, motes->motes[0].position), 0) << "nobody has asked them to move";
    for (f32 x = 0; x < 1000; ++x) {
        // One request is good for one draw, so it has to be repeated each time.
        winged_motes_request_update(motes);
        draw(motes, {x, 0, 0});
        for (const WingedMote& mote : items(motes->motes, 10)) {
            // Positions are relative to the box: the effect is drawn as far out as 999, but the
            // motes remain within 50 of its middle.
            ASSERT_LE(std::fabs(mote.position.x), 50);
            ASSERT_LE(std::fabs(mote.position.y), 50);
        }
    }
    winged_motes_set_opacity(motes, 0);
    // At opacity 0 the motes are still drawn, only with an alpha of 0.
    EXPECT_EQ(draw(motes)[0].colour, 0x00FFFFFFu);
    destroy(motes);
}

TEST_F(SceneryEffectTest, SquaresAreThrownFromMarkedPlaces) {
    const Ptr<NamedObject> root = *root_object = heap_new<NamedObject>();
    root->frame = scene_frame_create(GuestText("root"), *plain_node_type, sizeof(SceneFrame));
    for (const char* name : {"point_1", "point_70", "point_33"}) {  // there is no point 33
        const Ptr<SceneFrame> point = scene_frame_create(GuestText(name), *plain_node_type, sizeof(SceneFrame));
        scene_frame_place(point, at({1000, 0, 0}));
        scene_frame_attach(root->frame, point, 0);
    }
    *scene_camera = camera_node_create(GuestText("view"));
    thrown_squares_set_up(false);
    // Setting up a second time must not double the squares, which the count of vertices below
    // would show.
    thrown_squares_set_up(true);
    *effect_frame_time = 64 / 60.0f;
    // One long frame of more than a second, so that every square has finished waiting before the
    // count begins.
    thrown_squares_draw();
    *effect_frame_time = 1 / 60.0f;
    f32 highest = 0;
    for (int frame = 0; frame < 500; ++frame) {
        // Drawing adds to what the renderer has, so the last frame must be cleared for the count:
        // 6 vertices for each of two points.
        renderer->vertices.clear();
        thrown_squares_draw();
        ASSERT_EQ(renderer->vertices.size(), 12u) << "each has waited for at most a second";
        for (const BatchVertex& vertex : renderer->vertices) {
            highest = std::max(highest, vertex.position.y);
        }
    }
    EXPECT_GT(highest, 200);
    EXPECT_LT(highest, 1500);
    thrown_squares_release();
    // A second release and a draw with nothing set up must both do no harm.
    thrown_squares_release();
    thrown_squares_draw();
}

TEST_F(SceneryEffectTest, LaunchersFireWhatIsFree) {
    const auto add = [](const std::string& name) {
        const Ptr<NamedObject> object = heap_new<NamedObject>();
        // A name has to fit in 32 characters with its closing zero.
        object->name = heap_new<char>(32);
        std::strcpy(object->name.get(), name.c_str());
        object->table_index = static_cast<u16>(*named_object_count);
        // The index is stored before the count goes up, so that it equals the object's place in
        // the table.
        return named_objects[(*named_object_count)++] = object;
    };
    bolt_slot_init();
    const Ptr<RoomRecord> room =
        room_create(scene_frame_create(GuestText("hall"), *plain_node_type, sizeof(SceneFrame)));
    const Ptr<EffectLauncher> launcher = effect_launcher_create(GuestText("launcher"));
    scene_frame_attach(room->frame, launcher, 0);
    launcher->object = add("launcher");
    constexpr Ptr<const char> separator{0x1FBE80};
    // A launcher finds its targets by name: its own name, the separator and a suffix. They follow
    // it in the table, so target 2 is named object 3.
    for (const Ptr<char> suffix : launcher_target_suffixes) {
        add(std::string("launcher") + separator.get() + suffix.get())->frame =
            effect_object_create(suffix, *plain_node_type, 512);
    }
    *effect_frame_time = 0.5f;
    launcher->rate = 1;
    launcher->timer = 0;
    const auto fired = [&] {
        effect_launcher_update(launcher);
        return std::ranges::count(bolt_slots, EffectSlotState::active, &BoltSlot::state);
    };
    launcher->set(SceneFrame::hidden, true);
    // A hidden launcher fires nothing, but it already looks up its targets.
    EXPECT_EQ(fired(), 0);
    EXPECT_EQ(launcher->targets[2], named_objects[3]->frame);
    launcher->set(SceneFrame::hidden, false);
    // At rate 1 and half a second an update, two updates make just one second and fire nothing;
    // the third goes past it.
    EXPECT_EQ(fired(), 0);
    EXPECT_EQ(fired(), 0);
    EXPECT_EQ(fired(), 1);
    // The bolt flies with the frame of a target that exists already; no new effect is made for it.
    EXPECT_EQ(bolt_slots[0].flight.effect, launcher->targets[2]);
}

TEST_F(SceneryEffectTest, FountainsShareTheirKindOfParticles) {
    const Ptr<ParticleFountain> first = particle_fountain_create(GuestText("first")),
                                second = particle_fountain_create(GuestText("second"));
    ASSERT_TRUE(second->emitter);
    EXPECT_EQ(first->emitter->definition, second->emitter->definition);
    // The emitter works on the particles that the fountain brought along.
    EXPECT_EQ(second->emitter->particles, second->particles);
    scene_frame_destroy(first);
    destroy(second);
    particle_fountain_register();
    // One registration has stood since SetUp and another was just added, so the kind is only gone
    // after the second unregister.
    particle_fountain_unregister();
    EXPECT_TRUE(particle_def_find(fountain_name));
    particle_fountain_unregister();
    EXPECT_FALSE(particle_def_find(fountain_name));
}

TEST_F(SceneryEffectTest, MarkedPointsKeepWhatTheyHave) {
    const Ptr<PlacedLights> points = placed_lights_create(GuestText("points"));
    placed_lights_set_property_flag(points, 3, true);
    // Properties are counted from 1, so the third sets bit 2, which is 4.
    EXPECT_EQ(points->light_flags, 4);
    for (u32 i = 0; i < 11; ++i) {
        EXPECT_EQ(placed_lights_add_point(points, {static_cast<f32>(i), 0, 0}, {0, 0, 1}), i);
    }
    EXPECT_EQ(points->point_capacity, 20);
    // Still there after the array had to grow for the eleventh point.
    EXPECT_EQ(points->points[9].position.x, 9);
    // There are points 0 to 10, so this one is past the end and is ignored.
    placed_lights_show_in_group_b(points, 11, true);
    placed_lights_set_loader_flag(points, 10, true);
    placed_lights_set_loader_flag(points, 9, true);
    placed_lights_set_loader_flag(points, 9, false);
    EXPECT_EQ(points->points[10].flags, 8);
    EXPECT_EQ(points->points[9].flags, 0);
    // The effect takes over the array it is given and frees the old one; destroy would find a
    // block left over otherwise.
    placed_lights_set_points(points, 2, heap_new<LightDataRecord>(2));
    destroy(points);
}

TEST_F(SceneryEffectTest, ListsTheLevelsSpecialVolumes) {
    const Ptr<NamedObject> level = named_objects[(*named_object_count)++] = heap_new<NamedObject>();
    snow_volumes_list();
    // The level object has no definition yet, which must count as having no volumes.
    EXPECT_EQ(*snow_volume_count, 0u);
    level->definition = heap_new<ObjectTypeDef>();
    const Ptr<VolumeDef> volumes = level->definition->volumes = heap_new<VolumeDef>(3);
    level->definition->volume_count = 3;
    // The name must begin with "special volume", in capitals or not; "special" alone is too short.
    const GuestText special("Special Volume 1"), other("special"), same("special volume");
    volumes[0].name = special;
    volumes[1].name = other;
    volumes[2].name = same;
    snow_volumes_list();
    // Listing again replaces the list, so the count is 2 and not 4.
    snow_volumes_list();
    EXPECT_EQ(*snow_volume_count, 2u);
    EXPECT_EQ((*snow_volumes)[1], volumes + 2);
    snow_volumes_free();
    // Freeing a list that is already gone must be harmless.
    snow_volumes_free();
}

}  // namespace
