// What effects share: the classes that they are made of, where upright ones face, and how things drift.
#include "support/heap_test.h"
#include "support/picture_time.h"
#include "title/effects/effect_names.h"
#include "title/effects/facing_matrix.h"
#include "title/effects/wind.h"
#include "title/maths/scalar_math.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Tells which of the two functions below ran last. It is set to 0 before each request, so 0
// afterwards means that no class was found.
int created;

// Returns no effect, because the test only asks which class was chosen.
Ptr<EffectObject> note_class_1(Ptr<char>) {
    created = 1;
    return nullptr;
}
GUEST_FUNCTION(sub_001EF240, note_class_1);

Ptr<EffectObject> note_class_2(Ptr<char>) {
    created = 2;
    return nullptr;
}
GUEST_FUNCTION(sub_001EF250, note_class_2);

using EffectModulesTest = HeapTest;

TEST_F(EffectModulesTest, SomeClassesAreMadeAsAnother) {
    // The first name has no entry of its own and is made through the entry of the replacement. The
    // second has one, but on level 52 the replacement is made instead.
    const GuestText always_replaced("spark one"), mostly_replaced("spark"), replacement("spark two");
    const auto entries = heap_new<EffectNameEntry>(2);
    entries[0] = {.name = replacement, .create = note_class_1};
    entries[1] = {.name = mostly_replaced, .create = note_class_2};
    effect_name_list_reset();
    effect_name_list_add(entries);
    effect_name_list_add(entries + 1);
    const auto create = [](Ptr<char> class_name, u32 level) {
        *current_level = Level(level);
        created = 0;
        effect_create_by_class_name(class_name, class_name);
        return created;
    };
    EXPECT_EQ(create(always_replaced, 53), 1);
    EXPECT_EQ(create(mostly_replaced, 52), 1);
    EXPECT_EQ(create(mostly_replaced, 53), 2);
    EXPECT_EQ(create(GuestText("unknown"), 53), 0);
}

TEST_F(EffectModulesTest, UprightEffectsLookBackAtTheCamera) {
    math_set_up();
    scene_camera_world->axis(2) = normalised(Vec3{1, -2, 0.5f});
    facing_matrix_update();
    // The camera's direction is reversed and its height dropped: (1, -2, 0.5) becomes (-1, 0,
    // -0.5), brought to length 1. The upward axis stays exactly vertical, however steeply the
    // camera looks down.
    EXPECT_NEAR(distance(facing_matrix->axis(2), normalised(Vec3{-1, 0, -0.5f})), 0, 1e-3);
    EXPECT_EQ(facing_matrix->axis(1).y, 1);
}

TEST_F(EffectModulesTest, TheDriftStaysWithinItsBounds) {
    wind_init();
    EXPECT_NEAR(length(*wind_direction), 1, 1e-6);
    const Vec3 first = *wind_direction;
    // At 60 frames in a second this is almost three minutes of drift, which gives the strength
    // time to reach its bounds. The velocity must match the strength in each frame.
    for (int i = 0; i < 10000; ++i) {
        pass_picture(1 / 60.0);
        wind_update();
        ASSERT_GE(*wind_strength, 0.2f);
        ASSERT_LE(*wind_strength, 0.8f);
        ASSERT_NEAR(length(*wind_velocity), *wind_strength, 1e-5);
    }
    EXPECT_GT(distance(first, *wind_direction), 0.01);
}

}  // namespace
