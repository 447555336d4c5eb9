// Groups of level objects that are switched by name.
#include "title/objects/hero_veil.h"

#include "support/heap_test.h"
#include "title/actors/actor_record.h"
#include "title/effects/screen/distorted_parts.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/hero_veil_texts.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/objects/still_objects.h"
#include "title/objects/still_objects_texts.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

using namespace title;

namespace {

class NamedObjectSwitchTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        node_type_start_module();
        *hero_actor = heap_new<ActorRecord>();
        *root_object = heap_new<NamedObject>();
        (*root_object)->frame = scene_frame_create(empty_text, *plain_node_type, sizeof(SceneFrame));
    }

    static Ptr<NamedObject> add_object(Ptr<char> name, bool is_off) {
        const auto object = heap_new<NamedObject>();
        object->name = name;
        object->flags = is_off ? NamedObject::switched_off : 0;
        return named_objects[(*named_object_count)++] = object;
    }

    Ptr<SceneFrame> add_node(Ptr<char> name) {
        const Ptr<SceneFrame> node = scene_frame_create(name, *plain_node_type, sizeof(SceneFrame));
        scene_frame_attach((*root_object)->frame, node, 0);
        return node;
    }

    static s64 rippling_parts() { return std::ranges::count(items(distorted_parts, 20), 1, &NamedPartEntry::is_used); }
};

TEST_F(NamedObjectSwitchTest, ShowsOneOfTwoSets) {
    const Ptr<NamedObject> first = add_object(set_0_object_1_name, false);
    const Ptr<NamedObject> second = add_object(set_1_object_10_name, true);
    const auto is_off = [](Ptr<NamedObject> object) { return (object->flags & NamedObject::switched_off) != 0; };
    const Ptr<SceneFrame> node_0 = add_node(set_0_node_1_name), node_1 = add_node(set_1_node_2_name);
    *current_level = Levels::day_1;
    duel_scenery_show_second();
    EXPECT_EQ(*duel_scenery, 0);
    EXPECT_TRUE(!is_off(first) && is_off(second));

    *current_level = Levels::beam_duel;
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

TEST_F(NamedObjectSwitchTest, VeilsTheHeroAndHisCompanionOnce) {
    constexpr Ptr<char> companion_name{0x201B34};
    hero_veil_take_off();
    hero_veil_put_on();
    hero_veil_put_on();
    EXPECT_EQ(rippling_parts(), 10);
    EXPECT_TRUE(*hero_is_veiled);
    hero_veil_take_off();
    add_object(companion_name, false);
    hero_veil_put_on();
    EXPECT_EQ(rippling_parts(), 20);
    hero_veil_take_off();
    EXPECT_EQ(rippling_parts(), 0);
    EXPECT_FALSE(*hero_is_veiled);
}

TEST_F(NamedObjectSwitchTest, EachLevelHasItsStillObjects) {
    constexpr u32 list_of_level_9 = 0xF2905;
    const_cast<u8&>(still_object_list_numbers[3]) = 1;
    const_cast<u32&>(still_object_lists[1]) = list_of_level_9;
    const std::string own = &*level_9_still_object_2_name, any = &*any_level_still_object_1_name;
    const struct {
        u32 level;
        std::string name;
        bool is_listed;
    } cases[] = {
        {9, own, true}, {9, own + "x", false}, {8, own, false}, {80, own, false}, {80, any, true}, {9, any, true},
    };
    for (const auto& [level, name, is_listed] : cases) {
        *current_level = Level(level);
        EXPECT_EQ(is_still_object(GuestText(name)), is_listed) << name << " in level " << level;
    }
}

}  // namespace
