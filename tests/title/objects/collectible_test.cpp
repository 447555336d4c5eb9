// What the hero collects: items that bob where they lie, and things that a spell breaks open.
#include <bit>

#include "support/hero_course.h"
#include "title/actors/behaviour_state.h"
#include "title/effects/effect_list.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/named_model.h"
#include "title/objects/ground_shades.h"
#include "title/objects/movers/turning_object.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/pickup_object.h"
#include "title/progress/item_award.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Runs collectible items and breakable objects through their states, on a flat floor with the hero
// at the origin. Both are created from a template whose properties stand in for level data, then
// stepped by their update functions. Items depend on the hero's place, on his bean count and on
// the clock. Breakable ones share sets of loaded models and bring out hidden items when they are
// collected, so the tests for them build on the item helpers.
class CollectibleTest : public HeroCourseTest {
  protected:
    void SetUp() override {
        HeroCourseTest::SetUp();
        build({floor(-500, 0, 500, 0)});
        hero->half_extents = {half_width, half_height, half_width};
        player_progress->bean_count = 0;
        player_progress->bean_capacity = 50;
        put_hero({0, 0, 0});
        *ground_shade_node_type = 1;  // items have none here
    }

    // Property values are raw words, so a float has to be stored by its bits and not converted to
    // an integer.
    static u32 word(f32 number) { return std::bit_cast<u32>(number); }

    /// What the loader makes an object from.
    static Ptr<NamedObject> make_template(ObjectClass class_number,
                                          const std::vector<std::pair<Ptr<char>, std::array<u32, 3>>>& properties) {
        const auto source = heap_new<NamedObject>();
        source->name = make_text("thing");
        source->class_number = class_number;
        source->definition = heap_new<ObjectTypeDef>();
        // One more than needed, so that an empty list still asks for a block.
        source->definition->properties = heap_new<TypeProperty>(static_cast<u32>(properties.size()) + 1);
        for (const auto& [name, words] : properties) {
            // The count serves as the index of the next free property, which relies on it starting
            // at 0.
            TypeProperty& property = source->definition->properties[source->definition->property_count++];
            property.name = name;
            std::ranges::copy(words, property.value.words);
        }
        return source;
    }

    Ptr<TurningObject> make_item(ObjectClass class_number, f32 item, const Vec3& place) {
        const auto object =
            turning_object_create(make_template(class_number, {{item_property, {word(item)}}})).as<TurningObject>();
        scene_frame_attach(room->frame, object->frame, 0);
        scene_frame_move(object->frame, place);
        return object;
    }

    static void run(Ptr<TurningObject> item, int frames) {
        for (int i = 0; i < frames; ++i) {
            turning_object_update(item);
        }
    }
};

TEST_F(CollectibleTest, ItemsAreTakenInReachUnlessTheBagIsFull) {
    // It lies 300 away and is run with room in the bag, so distance alone keeps it from being
    // taken.
    const Ptr<TurningObject> far = make_item(ObjectClass::collectible, 17, {0, 20, 300});
    run(far, 5);
    EXPECT_EQ(far->state, TurningObject::lying);

    const Ptr<TurningObject> item = make_item(ObjectClass::collectible, 18, {0, 20, 40});
    // The bag is full at 50 of 50, so the item stays although the hero is in reach. With 49 the
    // same item is taken.
    player_progress->bean_count = 50;
    run(item, 5);
    EXPECT_EQ(item->state, TurningObject::lying);
    player_progress->bean_count = 49;
    run(item, 5);
    EXPECT_EQ(item->state, TurningObject::switched_off);
    EXPECT_TRUE(item->flags & NamedObject::switched_off);
    EXPECT_TRUE(item_is_owned(static_cast<Item>(18)));
    turning_object_deactivate(item);
    EXPECT_EQ(item->behaviour_state, Behaviour::none);
}

TEST_F(CollectibleTest, BobsOrTurns) {
    const Ptr<TurningObject> item = make_item(ObjectClass::collectible, 0, {0, 20, 300});
    run(item, 1);
    // A quarter of a full wave, where the sine is 1 and the item is at its highest: 20 + 5 + 5 =
    // 30.
    item->time = 1.5707963f;
    turning_object_place(item);
    EXPECT_NEAR(place_of(item->frame).y, 30, 0.01) << "five above its place, which lies five above the ground";
    item->mode = TurningObject::turning;
    *effect_frame_time = 0.25f;
    turning_object_place(item);
    EXPECT_NEAR(place_of(item->frame).y, 25, 0.01);
    // Turning goes at 4 radians a second, so a quarter of a second gives an angle of 1.
    EXPECT_NEAR(scene_frame_world(item->frame).axis(2).z, std::cos(1.0), 0.001);
}

/// The ticks between the pictures must not show.
TEST_F(CollectibleTest, TurnsEvenlyOnAFastScreen) {
    constexpr int ticks = 60, pictures = 240;  // in a second
    const Ptr<TurningObject> item = make_item(ObjectClass::collectible, 0, {0, 20, 300});
    run(item, 1);
    item->mode = TurningObject::turning;
    item->moves = true;
    frame_clock_set_rate(ticks);
    *effect_frame_time = 1.0f / pictures;
    Vec3 before{};
    for (u32 picture = 0; picture < 20; ++picture) {
        // Four pictures share a tick: pictures 0 to 3 have stamp 1, with fractions 0, 0.25, 0.5
        // and 0.75, and picture 4 begins stamp 2.
        frame_clock_set_stamp(picture * ticks / pictures + 1);
        frame_clock_set_fraction(static_cast<f32>(picture * ticks % pictures) / pictures);
        Mat4 seen;
        scene_frame_interpolated_matrix(item->frame, seen);
        // The first pictures have no settled picture before them to compare with.
        if (picture > 4) {
            // At 4 radians a second each picture turns by 4 / 240, about 0.017. For so small an
            // angle the distance between the unit axes is practically the same.
            EXPECT_NEAR(distance(seen.axis(2), before), 4.0 / pictures, 0.001) << picture;
        }
        before = seen.axis(2);
        turning_object_frame_update(item->frame);
    }
}

TEST_F(CollectibleTest, HiddenItemsFlyOutAndLand) {
    const Ptr<TurningObject> item = make_item(ObjectClass::hidden_collectible, 17, {0, 50, 300});
    // Until it is revealed, a hidden item stays switched off however often it is updated.
    run(item, 3);
    EXPECT_EQ(item->state, TurningObject::waiting);
    EXPECT_TRUE(item->flags & NamedObject::switched_off);
    turning_object_reveal(item);
    run(item, 10);
    EXPECT_EQ(item->state, TurningObject::flying);
    EXPECT_FALSE(item->flags & NamedObject::switched_off);
    run(item, 600);
    EXPECT_EQ(item->state, TurningObject::lying);
    // The floor is at height 0, so the centre comes to rest about half the item's height above it.
    EXPECT_NEAR(item->rest_position.y, item->flight_half_extents.y, 2);

    player_progress->bean_count = 50;
    *game_clock = item->hide_time + 1;
    // Once its time is over the item goes back to waiting and leaves the scene, ready to be
    // revealed again.
    run(item, 1);
    EXPECT_EQ(item->state, TurningObject::waiting) << "he has no room for it";
    EXPECT_FALSE(scene_frame_parent(item->frame)) << "it can be thrown out elsewhere";
}

// Replaces the loading of models with empty frames and counts the loads, so the tests can tell
// shared models from new ones.
class PickupTest : public CollectibleTest {
  protected:
    void SetUp() override {
        CollectibleTest::SetUp();
        stand_in(named_model_create, [this](Ptr<char>, Ptr<NamedModelDescriptor> model) {
            model->frame = make_frame("model");
            ++loaded;
        });
    }

    // Models are loaded on creation, not on collecting. The guard is copied into the template
    // here, so a test has to set it before the call.
    Ptr<PickupObject> make_pickup(const char* model = "pot") {
        const auto pickup =
            pickup_object_create(make_template(ObjectClass(9), {{collect_model_property, {make_text(model).address}},
                                                                {collect_guard_property, {word(guard)}}}));
        pickup->frame = make_frame("own");
        scene_frame_attach(room->frame, pickup->frame, 0);
        return pickup;
    }

    int loaded = 0;
    f32 guard = 0;
};

TEST_F(PickupTest, VanishesAfterItsAnimation) {
    const Ptr<PickupObject> pickup = make_pickup();
    const Ptr<SceneFrame> own_frame = pickup->frame;
    const Ptr<TurningObject> item = make_item(ObjectClass::hidden_collectible, 17, {0, 50, 300});
    // One update brings the item into its waiting state before it is brought out.
    run(item, 1);
    named_objects[7] = item;
    *named_object_count = 8;
    // Both the count of 12 and the index 500 go beyond their tables. Collecting has to pass over
    // them and still reach object 7.
    pickup->linked_count = 12;  // more than there is room for
    pickup->linked_objects[3] = 7;
    pickup->linked_objects[4] = 500;
    *focus_object = pickup;

    pickup_object_collect(pickup, 1);
    EXPECT_EQ(item->state, TurningObject::brought_out);
    EXPECT_FALSE(*focus_object);
    EXPECT_TRUE(own_frame->is(SceneFrame::hidden));
    // While it is being collected the object shows a shared model, and its own frame is only
    // hidden, to be given back later.
    EXPECT_EQ(pickup->frame, pickup->model_set->models[0].frame);
    pickup_object_update(pickup);
    EXPECT_EQ(pickup->state, PickupObject::held);
    *game_clock = pickup->hold_end;
    // At exactly the end time it is still held, and only a later clock ends it. One update then
    // returns the own frame, and the next switches the object off.
    pickup_object_update(pickup);
    EXPECT_EQ(pickup->state, PickupObject::held);
    *game_clock += 0.1f;
    pickup_object_update(pickup);
    EXPECT_EQ(pickup->frame, own_frame);
    pickup_object_update(pickup);
    EXPECT_TRUE(pickup->flags & NamedObject::switched_off);
}

TEST_F(PickupTest, GivesOutItsHiddenPartsWithoutAList) {
    const Ptr<PickupObject> pickup = make_pickup();
    const Ptr<TurningObject> item = make_item(ObjectClass::hidden_collectible, 17, {0, 50, 300});
    run(item, 1);
    pickup->name = make_text("pot");
    // With no linked objects, the parts are found by name: "pot.bean" belongs to "pot".
    item->name = make_text("pot.bean");
    pickup->table_index = 0;
    named_objects[0] = pickup;
    named_objects[1] = item;
    *named_object_count = 2;
    pickup_object_collect(pickup, 1);
    EXPECT_EQ(item->state, TurningObject::brought_out);
}

TEST_F(PickupTest, AFourthTakesTheModelOfAnother) {
    Ptr<PickupObject> pickups[4];
    // A set holds three models, so the fourth collect takes model 0 from the first object, which
    // is finished early. The second keeps its own.
    for (Ptr<PickupObject>& pickup : pickups) {
        pickup = make_pickup();
        pickup_object_collect(pickup, 1);
    }
    EXPECT_EQ(loaded, 3) << "they share their models";
    EXPECT_EQ(pickups[0]->state, PickupObject::finished);
    EXPECT_EQ(pickups[3]->current_model, 0);
    EXPECT_EQ(pickups[1]->state, PickupObject::collecting);

    // The name is long on purpose. The second object still has to find the set of the first, so
    // the count rises by 3 and not by 6.
    const std::string long_name(40, 'x');
    for (int i = 0; i < 2; ++i) {
        make_pickup(long_name.c_str());
    }
    EXPECT_EQ(loaded, 6);
    for (const Ptr<PickupObject> pickup : pickups) {
        pickup_object_release(pickup);
    }
    // The set goes with its last user. Only the one with the long name is left, and a new pot has
    // to load its three models again.
    EXPECT_FALSE(pickup_model_sets->first->next);
    make_pickup();
    EXPECT_EQ(loaded, 9);
}

TEST_F(PickupTest, SomeNeedAStrongerSpell) {
    guard = 2;
    const Ptr<PickupObject> pickup = make_pickup();
    pickup_object_collect(pickup, 1);
    EXPECT_EQ(pickup->state, PickupObject::waiting);
    // With a guard of 2 a collect with 1 is ignored and one with 0 works. Without a guard, as in
    // the other tests, 1 is enough.
    pickup_object_collect(pickup, 0);
    EXPECT_EQ(pickup->state, PickupObject::collecting);
}

}  // namespace
