// What is known of the objects of a level by their names: who is veiled, what stands still, and the scenery of the
// duel.
#include "title/objects/hero_veil.h"

#include "support/heap_test.h"
#include "title/actors/actor_record.h"
#include "title/effects/screen/distorted_parts.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/duel_scenery.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/objects/still_objects.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

using namespace title;

namespace {

// Supplies what lookups by name start from: a hero actor, a root object with a frame, and helpers
// that fill the table of named objects and hang nodes under that frame. The tests set the current
// level themselves, since the answers depend on it.
class ObjectNamesTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        // Comes before the first scene_frame_create, which is handed *plain_node_type.
        node_type_start_module();
        *hero_actor = heap_new<ActorRecord>();
        *root_object = heap_new<NamedObject>();
        (*root_object)->frame = scene_frame_create(empty_text, *plain_node_type, sizeof(SceneFrame));
    }

    static Ptr<NamedObject> add_object(Ptr<char> name, bool is_off) {
        const auto object = heap_new<NamedObject>();
        object->name = name;
        object->flags = is_off ? NamedObject::switched_off : 0;
        // The count before the increment is the index of the new object, so objects stand in the
        // table in the order they were added.
        return named_objects[(*named_object_count)++] = object;
    }

    Ptr<SceneFrame> add_node(Ptr<char> name) {
        const Ptr<SceneFrame> node = scene_frame_create(name, *plain_node_type, sizeof(SceneFrame));
        scene_frame_attach((*root_object)->frame, node, 0);
        return node;
    }

    static s64 rippling_parts() { return std::ranges::count(distorted_parts, 1, &NamedPartEntry::is_used); }
};

TEST_F(ObjectNamesTest, ShowsOneOfTwoSets) {
    constexpr Ptr<char> first_object{0x20B0AC}, second_object{0x20B0D0}, first_frame{0x20B0B8}, second_frame{0x20B124};
    const Ptr<NamedObject> first = add_object(first_object, false);
    const Ptr<NamedObject> second = add_object(second_object, true);
    const auto is_off = [](Ptr<NamedObject> object) { return (object->flags & NamedObject::switched_off) != 0; };
    const Ptr<SceneFrame> node_0 = add_node(first_frame), node_1 = add_node(second_frame);
    *current_level = Level::day_1;
    // On this level the call changes nothing: the first object was added switched on and the
    // second switched off, and so they stay.
    duel_scenery_show_second();
    EXPECT_EQ(*duel_scenery, 0);
    EXPECT_TRUE(!is_off(first) && is_off(second));

    *current_level = Level::beam_duel;
    // In the duel both kinds of scenery change over together: objects by their switched_off flag,
    // nodes by their hidden flag.
    duel_scenery_show_second();
    EXPECT_EQ(*duel_scenery, 1);
    EXPECT_TRUE(is_off(first) && !is_off(second));
    EXPECT_TRUE(node_0->is(SceneFrame::hidden));
    EXPECT_FALSE(node_1->is(SceneFrame::hidden));

    duel_scenery_show_first();
    EXPECT_EQ(*duel_scenery, 0);
    EXPECT_TRUE(!is_off(first) && is_off(second));
    EXPECT_FALSE(node_0->is(SceneFrame::hidden));
    EXPECT_TRUE(node_1->is(SceneFrame::hidden));
}

TEST_F(ObjectNamesTest, VeilsTheHeroAndHisCompanionOnce) {
    constexpr Ptr<char> companion_name{0x201B34};
    // Taking off a veil that is not on must do no harm, and the second put_on below must add
    // nothing: ten parts ripple, not twenty.
    hero_veil_take_off();
    hero_veil_put_on();
    hero_veil_put_on();
    EXPECT_EQ(rippling_parts(), 10);
    EXPECT_TRUE(*hero_is_veiled);
    hero_veil_take_off();
    // The companion is looked for when the veil goes on, so he is added while it is off. His parts
    // bring the count from 10 to 20, and one take_off clears them all.
    add_object(companion_name, false);
    hero_veil_put_on();
    EXPECT_EQ(rippling_parts(), 20);
    hero_veil_take_off();
    EXPECT_EQ(rippling_parts(), 0);
    EXPECT_FALSE(*hero_is_veiled);
}

TEST_F(ObjectNamesTest, EachLevelHasItsStillObjects) {
    constexpr u32 list_of_level_9 = 0xF2905;
    // The tables are declared const, hence the casts. Entry 3 is made to choose list 1, which then
    // points at the list that level 9 is expected to use.
    const_cast<u8&>(still_object_list_numbers[3]) = 1;
    const_cast<u32&>(still_object_lists[1]) = list_of_level_9;
    constexpr Ptr<char> object_of_level_9{0x20BDDC}, object_of_any_level{0x20B1FC};
    const std::string own = &*object_of_level_9, any = &*object_of_any_level;
    const struct {
        u32 level;
        std::string name;
        bool is_listed;
    } cases[] = {
        {9, own, true}, {9, own + "x", false}, {8, own, false}, {80, own, false}, {80, any, true}, {9, any, true},
    };
    // Names must match whole, so one more letter is enough to fail. The other name counts on both
    // levels tried, 9 and 80.
    for (const auto& [level, name, is_listed] : cases) {
        *current_level = Level(level);
        EXPECT_EQ(is_still_object(GuestText(name)), is_listed) << name << " in level " << level;
    }
}

}  // namespace
