// Dust, snow, flames, motes and fountains: effects that fill a place instead of being started and stopped.
#include <limits>

#include "support/effect_test.h"
#include "title/effects/classes/effect_a02_particle_fountain.h"
#include "title/effects/classes/effect_a03_flickering_points.h"
#include "title/effects/classes/effect_a05_winged_motes.h"
#include "title/effects/classes/effect_a07_marked_points.h"
#include "title/effects/classes/effect_a08_drifting_sprites.h"
#include "title/effects/classes/effect_a09_falling_sprites.h"
#include "title/effects/classes/effect_a10_shared_empty.h"
#include "title/effects/facing_matrix.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/lights/room_light_data.h"
#include "title/maths/random_numbers.h"
#include "title/objects/level_object_loader.h"
#include "title/objects/named_objects.h"
#include "title/objects/object_type_file.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// The effects are created, moved by drawing them at chosen places, and checked through their own
// arrays or the vertices that arrive. The set-up registers the particle emitter and the effect
// family first and counts the heap blocks last, so the blocks of the registrations belong to the
// starting level. A test that ends with destroy therefore proves that its effects, and whatever
// they shared or took over, were given back.
class FamilyATest : public EffectTest {
  protected:
    void SetUp() override {
        EffectTest::SetUp();
        sprite_batch_acquire();
        particle_emitter_register();
        random_seed();
        effect_family_a_init();
        *effect_frame_time = 1 / 60.0f;
        *facing_matrix = identity;
        blocks = heap()->block_count;
    }

    /// Everything that the effect had must be gone with it.
    void destroy(Ptr<EffectObject> effect) {
        scene_frame_destroy(effect);
        EXPECT_EQ(heap()->block_count, blocks);
        EXPECT_EQ(*effect_count, 0u);
    }

    static Mat4 at(const Vec3& place) {
        Mat4 matrix = identity;
        matrix.translation() = place;
        return matrix;
    }

    // Measures along x alone. An infinite coordinate raises the result, but a NaN leaves it as it
    // is, because comparisons with NaN are false.
    template <class Effect>
    static f32 farthest(Ptr<Effect> effect, const Vec3& centre) {
        f32 result = 0;
        for (const Sprite& sprite : items(effect->sprites, effect->sprite_count)) {
            result = std::max(result, std::fabs(sprite.position.x - centre.x));
        }
        return result;
    }

    s32 blocks = 0;
};

TEST_F(FamilyATest, DustAndSnowStayAroundWhereTheyAreDrawn) {
    const Ptr<EffectA08> dust = effect_a08_create(GuestText("dust"));
    ASSERT_TRUE(dust);
    // Sprite 7 gets coordinates that no step-by-step wrapping could bring back. It has to be put
    // near the new place outright.
    dust->sprites[7].position = {std::numeric_limits<f32>::infinity(), std::numeric_limits<f32>::quiet_NaN(), 1e30f};
    for (int i = 0; i < 6; ++i) {
        effect_a08_draw(dust, at({5000, 0, 0}), false);
    }
    // Six draws leave four entries, as the queue takes no more.
    EXPECT_EQ(*queued_effect_a08_count, 4u);
    effect_a08_draw_queued();
    EXPECT_EQ(*queued_effect_a08_count, 0u);
    EXPECT_LE(farthest(dust, {5000, 0, 0}), 800);
    EXPECT_EQ(dust->sprites[7].position.z, 0);
    // Leaves an entry in the queue on purpose; destroying the effect must take it out, or a later
    // drawing would use freed memory.
    effect_a08_draw(dust, identity, false);
    destroy(dust);
    EXPECT_EQ(*queued_effect_a08_count, 0u) << "it is not there any more";

    const Ptr<EffectA09> snow = effect_a09_create(GuestText("snow")), more = effect_a09_create(GuestText("more"));
    // The second effect finds the shared one, which bears the name of the effect that was created
    // first.
    EXPECT_EQ(snow->shared_effect, more->shared_effect);
    EXPECT_STREQ(snow->shared_effect->name.get(), "snow shared");
    const f32 height = snow->sprites[0].position.y;
    effect_a09_draw(snow, at({5000, 0, 0}), true);
    EXPECT_LT(snow->sprites[0].position.y, height);
    EXPECT_LE(farthest(snow, {5000, 0, 0}), 4000);
    // The alpha is the sprite's index: 130 is 0x82.
    EXPECT_EQ(snow->sprites[130].colour, 0x82FFFFFFu);
    scene_frame_destroy(snow);
    // The two that remain are the other snow and the shared effect. Destroying the last user takes
    // both away, as destroy then expects a count of 0.
    EXPECT_EQ(*effect_count, 2u) << "the other one still needs what they shared";
    destroy(more);
}

TEST_F(FamilyATest, FlamesStandOnTheirPoints) {
    const Ptr<EffectA03> flames = effect_a03_create(GuestText("flames"));
    // A new effect already has one flame at its own place, which is 6 vertices. The first added
    // point takes its place: 12 points give 72 vertices, not 78.
    EXPECT_EQ(draw(flames, {1, 2, 3}).size(), 6u);
    EXPECT_EQ(renderer->vertices[0].position.y, 2);
    for (f32 x = 0; x < 12; ++x) {
        effect_a03_add_point(flames, {100 * x, 0, 0});
    }
    EXPECT_EQ(flames->point_capacity, 20);
    EXPECT_EQ(draw(flames).size(), 72u);
    const f32 height = renderer->vertices[2].position.y;
    // Vertex 70 is the fifth of the twelfth flame, 11 * 6 + 4, whose point is at x = 1100.
    EXPECT_NEAR(renderer->vertices[70].position.x, 1100, 6);
    // The same vertex at another height in the next frame: the flames flicker.
    EXPECT_NE(draw(flames)[2].position.y, height);

    *is_level_of_group_b = 1;
    *current_level = Levels::day_4;
    // On this level the effect draws nothing although its points are still there; after the change
    // of level they show again.
    EXPECT_TRUE(draw(flames).empty());
    *current_level = Levels::fire_lesson;
    EXPECT_FALSE(draw(flames).empty());
    destroy(flames);
}

TEST_F(FamilyATest, MotesFlutterInTheirBox) {
    const Ptr<EffectA05> motes = effect_a05_create(GuestText("motes"));
    const Vec3 first = motes->motes[0].position;
    EXPECT_EQ(draw(motes).size(), 120u);
    EXPECT_EQ(distance(first, motes->motes[0].position), 0) << "nobody has asked them to move";
    for (f32 x = 0; x < 1000; ++x) {
        // One request pays for one movement, so it is repeated before every draw. The effect
        // itself travels to x = 999, but the motes' positions are relative to it and stay within
        // 50.
        effect_a05_request_update(motes);
        draw(motes, {x, 0, 0});
        for (const EffectA05Mote& mote : items(motes->motes, 10)) {
            ASSERT_LE(std::fabs(mote.position.x), 50);
            ASSERT_LE(std::fabs(mote.position.y), 50);
        }
    }
    effect_a05_set_opacity(motes, 0);
    // At no opacity the vertices are still drawn, with an alpha of 0.
    EXPECT_EQ(draw(motes)[0].colour, 0x00FFFFFFu);
    destroy(motes);
}

TEST_F(FamilyATest, FountainsShareTheirKindOfParticles) {
    const Ptr<EffectA02> first = effect_a02_create(GuestText("first")), second = effect_a02_create(GuestText("second"));
    ASSERT_TRUE(second->emitter);
    // The definition is shared, but the emitter works on the particles of its own effect.
    EXPECT_EQ(first->emitter->definition, second->emitter->definition);
    EXPECT_EQ(second->emitter->particles, second->particles);
    scene_frame_destroy(first);
    destroy(second);
    // One registration is held before this line and this is the second, so the definition outlives
    // the first unregistering and goes with the next.
    effect_a02_register();
    effect_a02_unregister();
    EXPECT_TRUE(particle_def_find(fountain_name));
    effect_a02_unregister();
    EXPECT_FALSE(particle_def_find(fountain_name));
}

TEST_F(FamilyATest, MarkedPointsKeepWhatTheyHave) {
    const Ptr<EffectA07> points = effect_a07_create(GuestText("points"));
    // There are no points yet, so the index 3 names none of them; the flag is kept in the effect
    // itself.
    effect_a07_set_flag_04(points, 3, true);
    EXPECT_EQ(points->light_flags, 4);
    for (u32 i = 0; i < 11; ++i) {
        EXPECT_EQ(effect_a07_add_point(points, {static_cast<f32>(i), 0, 0}, {0, 0, 1}), i);
    }
    EXPECT_EQ(points->point_capacity, 20);
    // The eleventh point made the array grow, and the earlier ones have to be carried over.
    EXPECT_EQ(points->points[9].position.x, 9);
    // With 11 points the last index is 10, so this call must change nothing.
    effect_a07_set_flag_01(points, 11, true);
    effect_a07_set_flag_08(points, 10, true);
    effect_a07_set_flag_08(points, 9, true);
    effect_a07_set_flag_08(points, 9, false);
    EXPECT_EQ(points->points[10].flags, 8);
    EXPECT_EQ(points->points[9].flags, 0);
    // The effect takes over the new array and frees it: destroy finds no block left.
    effect_a07_set_points(points, 2, heap_new<LightDataRecord>(2));
    destroy(points);
}

TEST_F(FamilyATest, ListsTheLevelsSpecialVolumes) {
    // The object has no definition at first, and building the list must cope with that and find
    // nothing.
    const Ptr<NamedObject> level = named_objects[(*named_object_count)++] = heap_new<NamedObject>();
    effect_a10_names_build();
    EXPECT_EQ(*effect_a10_name_count, 0u);
    level->definition = heap_new<ObjectTypeDef>();
    const Ptr<VolumeDef> volumes = level->definition->volumes = heap_new<VolumeDef>(3);
    level->definition->volume_count = 3;
    // A name counts if it begins with "special volume" in upper or lower case, so the first and
    // third match. The texts are named variables because the volumes keep pointing to them.
    const GuestText special("Special Volume 1"), other("special"), same("special volume");
    volumes[0].name = special;
    volumes[1].name = other;
    volumes[2].name = same;
    effect_a10_names_build();
    // Building again starts afresh, so there are still two names, not four; freeing twice is
    // allowed as well.
    effect_a10_names_build();
    EXPECT_EQ(*effect_a10_name_count, 2u);
    EXPECT_EQ((*effect_a10_names)[1], volumes + 2);
    effect_a10_names_free();
    effect_a10_names_free();
}

}  // namespace
