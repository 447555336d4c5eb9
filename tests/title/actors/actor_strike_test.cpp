// Characters strike the hero with parts of their bodies.
#include "title/actors/actor_strike.h"

#include "support/creature_test.h"
#include "title/level_files/object_type_file.h"

using namespace title;

namespace {

using ActorStrikeTest = CreatureTest;

// Places the hero around a creature with a single ball-shaped volume, and checks that a strike by
// the volume's name reaches him only where the two touch, and then leaves him a message.
TEST_F(ActorStrikeTest, HitsWhoTouchesTheVolume) {
    constexpr Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1};
    const Ptr<char> fist = make_text("fist");
    creature->definition->volume_count = 1;
    creature->definition->volumes = heap_new<VolumeDef>();
    *creature->definition->volumes = {fist, VolumeDef::ball, {0, 0, 50}, {10, 0, 0}, {x, y, z}};
    hero->volume.half_extents = {20, 90, 20};
    const auto is_hit_at = [&](const Vec3& place) {
        // A message still pending from the last strike would falsify the next check.
        hero->message = {};
        scene_frame_move(hero->frame, place);
        const bool is_hit = actor_strike_hero(creature, scene_frame_world(creature->frame), fist);
        EXPECT_EQ(hero->message.is_pending, is_hit);
        return is_hit;
    };
    // The ball's centre at 50, its radius of 10 and the hero's 20 reach up to 80.
    EXPECT_TRUE(is_hit_at({0, 0, 79}));
    EXPECT_EQ(hero->message.source, creature);
    EXPECT_GT(hero->message.damage, 0);
    EXPECT_FALSE(is_hit_at({0, 0, 81}));
    EXPECT_FALSE(is_hit_at({0, 0, -5})) << "behind the creature";
    // Moves the ball along to 70, so the reach is now 100.
    scene_frame_move(creature->frame, {0, 0, 20});
    EXPECT_TRUE(is_hit_at({0, 0, 81}));
    EXPECT_FALSE(actor_strike_hero(creature, scene_frame_world(creature->frame), make_text("tail")));
}

}  // namespace
