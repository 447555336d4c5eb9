// What the hero notices around him: things to use, ledges, harm, and room to stand up.
#include "support/hero_course.h"
#include "title/actors/prop_object.h"
#include "title/characters/attackers/cloud_puffer.h"
#include "title/hero/touching/contact_notice.h"
#include "title/hero/touching/interaction_scan.h"
#include "title/hero/touching/interaction_tests.h"
#include "title/hero/touching/pickup.h"
#include "title/hero/touching/reward.h"
#include "title/hero/touching/usable_places.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/levels/level_content.h"
#include "title/objects/named_object_properties.h"
#include "title/obstacles/colliders.h"
#include "title/script/property_value.h"
#include "title/spells/spell_cast.h"

using namespace title;

namespace {

/// A value of an object: a number, or a text of the image.
struct Value {
    Ptr<char> name;
    f32 number = 0;
    // Takes the place of the number if it is set.
    Ptr<char> text;
};

// Gives the tests a small level: a root for prizes with one gift under it, a table of named
// objects to which add appends, and scan, which puts one thing before the hero and lets him look
// at it. The offers end up in the controller, where the tests read and clear them.
class HeroOffersTest : public HeroCourseTest {
  protected:
    void SetUp() override {
        HeroCourseTest::SetUp();
        *hero_target_root = add("gifts", 0, {});
        // Prizes are named without their root, so a prize called "gift" is looked up as this
        // object.
        add("gifts.gift", 0, {});
        put_hero({0, 0, 0});
    }

    /// Adds an object to the level's table.
    Ptr<ActorRecord> add(const char* name, u8 class_number, std::initializer_list<Value> values) {
        const Ptr<ActorRecord> object = make_actor(name);
        object->class_number = ObjectClass(class_number);
        object->definition->property_count = static_cast<u32>(values.size());
        object->definition->properties = heap_new<TypeProperty>(object->definition->property_count);
        Ptr<TypeProperty> property = object->definition->properties;
        for (const Value& value : values) {
            property->name = value.name;
            // A property has one word for either kind: the bits of the number or the address of
            // the text. Nothing here marks which of them it is, so the reader has to know by the
            // name.
            property->value.words[0] = value.text ? value.text.address : std::bit_cast<u32>(value.number);
            ++property;
        }
        // The index must be taken before the count goes up on the next line, so that it points at
        // the object's own entry.
        object->table_index = static_cast<u16>(*named_object_count);
        named_objects[(*named_object_count)++] = object;
        return object;
    }

    /// What the hero can do with a thing that lies ahead, when he faces it or turns his back.
    void scan(Ptr<SceneFrame> frame, Ptr<ActorRecord> owner, f32 distance, bool is_turned, bool faces) {
        Mat4 place = identity;
        // Turning round means negating the x and z axes together. That is a half turn about the
        // upright axis; negating just one of them would mirror the thing.
        place.axis(0).x = place.axis(2).z = is_turned ? -1 : 1;
        place.translation() = {0, half_height, distance};
        scene_frame_place(frame, place);
        place = identity;
        place.axis(0).x = place.axis(2).z = faces ? 1 : -1;
        place.translation() = {0, half_height, 0};
        scene_frame_place(hero->frame, place);
        // Replaces what was gathered around him by this single entry, so that no other thing can
        // raise an offer.
        controller->colliders.entries[0] = {GatherEntry::solid_object, frame, owner};
        controller->colliders.count = 1;
        hero_interaction_scan(hero, controller);
    }
};

constexpr Ptr<char> type_property{0x204FF4};

// For each kind of thing, three scans: in reach with his back to it, 300 units too far, and in
// reach while he faces it. Only the last finds all kinds.
TEST_F(HeroOffersTest, FindsWhatHeCanUse) {
    constexpr u8 pushable = 10, prop = 11, filling = 12, giving = 13;  // classes of the sample's tables
    const Ptr<char> gift = make_text("gift");
    const auto vessel = heap_new<f32>();
    *vessel = 1;
    controller->second_vessel_fill = vessel;

    HeroController& c = *controller;
    const struct {
        u8 class_number;
        std::initializer_list<Value> values;
        f32 distance;
        bool is_turned;
        // Bound to the flag in the controller that this kind of thing should raise, so the loop
        // can read and clear the real offer without knowing its type.
        b8& is_found;
    } cases[] = {
        {pushable, {{pushable_property, 1}}, 110, false, c.push_offer.is_found},
        {prop, {}, 60, false, c.carry_offer.is_found},
        {filling, {{type_property, 0, second_vessel_filler_type}}, 35, false, c.reward_offer.is_found},
        {giving, {{held_object_property, 0, gift}, {side_reach_property, 5}}, 60, true, c.held_object_offer.is_found},
        {ObjectClass::card_place, {{prize_property, 0, gift}}, 80, false, c.card_offer.is_found},
        {ObjectClass::paid_card_place, {}, 80, false, c.card_offer.is_found},
        {ObjectClass::liftable, {}, 50, false, c.has_lift_offer},
    };
    for (const auto& [class_number, values, distance, is_turned, is_found] : cases) {
        const Ptr<ActorRecord> object = add("thing", class_number, values);
        const auto state = heap_new<PropStateRecord>();
        state->state = 40;
        // All the kinds get the same record, enabled and with a grip at the object's own place,
        // though not each of them needs it.
        state->is_enabled = true;
        state->grip = identity;
        object->controller = state;
        // A box of 100 units, around which the object's own frame is.
        const Ptr<ModelInstance> box = build({{{{-50, -50, -50}, {-50, 50, -50}, {50, 50, -50}, {50, -50, -50}}}});
        object->frame = box;
        object->half_extents = {50, 50, 50};
        box->radius = 90;

        scan(box, object, distance, is_turned, false);
        EXPECT_EQ(is_found, class_number == pushable) << u32{class_number};  // what he pushes he need not face
        // Cleared by hand before the next scan, or the pushable thing found just now would still
        // count as found from afar.
        is_found = false;
        // For the pushable thing this means 410 instead of 110 units, though he now faces it.
        scan(box, object, distance + 300, is_turned, true);
        EXPECT_FALSE(is_found) << u32{class_number};
        scan(box, object, distance, is_turned, true);
        EXPECT_TRUE(is_found) << u32{class_number};
        is_found = false;
    }
}

// Places that belong to the room have no actor, so the scan gets no owner and has to know them by
// their frame.
TEST_F(HeroOffersTest, FindsPlacesOfTheLevelsLists) {
    const Ptr<SceneFrame> chest = make_frame("chest");
    chest->half_extents = {60, 40, 20, 0};
    const auto place = heap_new<RoomInstance>();
    place->frame = chest;
    // One place stands in both lists, at different positions. The index that the offer reports
    // must be 1, its position among the search places.
    search_places[1] = sliding_places[0] = place;
    *search_place_count = 2;
    *sliding_place_count = 1;

    scan(chest, nullptr, 55, false, true);
    EXPECT_TRUE(controller->search_offer.is_found);
    EXPECT_EQ(controller->search_offer.index, 1);
    EXPECT_TRUE(controller->slide_offer.is_found);

    controller->search_offer.is_found = controller->slide_offer.is_found = false;
    // Flag 2 takes a place out of both kinds of offer.
    search_place_flags[1] = sliding_place_flags[0] = 2;  // used up
    scan(chest, nullptr, 55, false, true);
    EXPECT_FALSE(controller->search_offer.is_found || controller->slide_offer.is_found);

    constexpr u8 has_lights = 1, lights_are_on = 4;
    // A place with lights can be slid only if its lights are on and a spell has just been cast.
    // The first and third rows lack just one of these, and the last has them all.
    const struct {
        u8 flags;
        CastPhase phase;
        bool is_found;
    } lit_places[] = {{has_lights, CastPhase::recovering, false},
                      {lights_are_on, CastPhase::idle, false},
                      {has_lights | lights_are_on, CastPhase::idle, false},
                      {has_lights | lights_are_on, CastPhase::recovering, true}};
    // The flag of the offer is not cleared between the rows. This works because the only row that
    // expects true stands last.
    for (const auto& [flags, phase, is_found] : lit_places) {
        sliding_place_flags[0] = flags;
        controller->cast_phase = phase;
        scan(chest, nullptr, 55, false, true);
        EXPECT_EQ(controller->slide_offer.is_found, is_found) << u32{flags};
    }
}

TEST_F(HeroOffersTest, WaitsWithoutIdlingBeforeWhatHeCanUse) {
    build({floor(-500, 0, 500, 0)});
    for (const bool is_found : {true, false}) {
        // Replaces the scan, so that the offer is there in each frame or in none, whatever
        // surrounds him.
        stand_in(hero_interaction_scan, [=](Ptr<ActorRecord>, Ptr<HeroController> hero_controller) {
            hero_controller->card_offer.is_found = is_found;
        });
        put_hero({0, 0, 0});
        bool has_idled = false;
        // Long enough for him to begin idling if nothing holds his attention, which the second
        // pass shows.
        for (int frame = 0; frame < 400; ++frame) {
            hero_update(hero);
            // The start state gives way to the next one, so it has to be caught in the frame when
            // it appears and remembered.
            has_idled |= controller->state == HeroState::start_idling;
        }
        EXPECT_NE(has_idled, is_found);
    }
}

// Several offers can hold at once, and one press takes only the first in order: carrying, then
// sliding, then searching. With none of them the button leaves him on foot.
TEST_F(HeroOffersTest, TheActionButtonDoesWhatIsOffered) {
    build({floor(-500, 0, 500, 0)});
    const struct {
        bool can_carry, can_slide, can_search;
        HeroState state;
    } cases[] = {
        {true, true, true, HeroState::start_carrying},
        {false, true, true, HeroState::start_sliding_object},
        {false, false, true, HeroState::start_searching},
        {false, false, false, HeroState::on_foot},
    };
    for (const auto& c : cases) {
        stand_in(hero_interaction_scan, [&](Ptr<ActorRecord>, Ptr<HeroController> hero_controller) {
            hero_controller->carry_offer.is_found = c.can_carry;
            hero_controller->slide_offer.is_found = c.can_slide;
            hero_controller->search_offer.is_found = c.can_search;
        });
        put_hero({0, 0, 0});
        // These frames let him come to rest on the floor, and show that offers alone start nothing
        // without the button.
        for (int frame = 0; frame < 5; ++frame) {
            hero_update(hero);
        }
        EXPECT_EQ(controller->state, HeroState::on_foot);
        pad_control(action_control).press = 1;
        // The press lasts for this one call of the walking routine, so the state read below is the
        // one that the button chose.
        hero_locomotion_update(hero, controller);
        pad_control(action_control).press = 0;
        EXPECT_EQ(controller->state, c.state);
    }
}

TEST_F(HeroOffersTest, TakesPropsUpByTheirGrip) {
    constexpr u8 prop = 11;  // class of the sample's table
    const Ptr<ActorRecord> object = add("prop", prop, {});
    const auto state = heap_new<PropStateRecord>();
    state->state = PropStateRecord::can_be_taken_up;
    state->is_enabled = true;
    // Row by row, the last row being the place: 200 to the left on x, looking along +x.
    state->grip = {{{0, 0, -1, 0}, {0, 1, 0, 0}, {1, 0, 0, 0}, {-200, 0, 0, 1}}};  // to its left, facing it
    object->controller = state;

    Mat4 place = identity;
    place.translation() = {500, half_height, 300};
    scene_frame_place(object->frame, place);
    // The grip is relative to the object, so the hero comes to stand at x 500 - 200 = 300, looking
    // at the object.
    scene_frame_place(hero->frame, state->grip * place);
    VolumeEntryCandidate found{};
    ASSERT_TRUE(hero_interaction_test_action_object(hero, controller, object, found));
    EXPECT_NEAR(distance(found.object_place.translation(), place.translation()), 0, 0.01);

    // The object is now at x 100 while he still looks along +x from 300, so it is 200 units behind
    // his back.
    place.translation().x -= 400;  // behind him
    scene_frame_place(object->frame, place);
    EXPECT_FALSE(hero_interaction_test_action_object(hero, controller, object, found));
}

TEST_F(HeroOffersTest, GivesThePrizeThatIsDue) {
    const Ptr<char> gift = make_text("gift");
    // A sure prize is given as long as its count lasts, here once. Chance decides only after that.
    const Ptr<ActorRecord> source =
        add("place", ObjectClass::paid_card_place, {{sure_prize_count_property, 1}, {sure_prize_property, 0, gift}});
    controller->card_offer.object = source;
    controller->card_offer.placement = identity;
    hero_pickup_card_enter(hero, controller);
    EXPECT_EQ(controller->scratch<HeroCardState>().prize, named_object_find(GuestText("gifts.gift")));
    // The count has gone from 1 to 0. The default of 9 would show up here if the property were no
    // longer found.
    EXPECT_EQ(named_object_number(source, sure_prize_count_property, 9), 0);

    hero_pickup_card_enter(hero, controller);
    EXPECT_FALSE(controller->scratch<HeroCardState>().prize) << "the level has none of those that chance may give";
}

TEST_F(HeroOffersTest, FillsAVessel) {
    const auto vessel = heap_new<f32>();
    controller->first_vessel_fill = vessel;
    // The type of the offered object decides which vessel is filled, here the first.
    controller->reward_offer = {identity, true, add("well", 12, {{type_property, 0, first_vessel_filler_type}}), {}};
    controller->state = HeroState::start_reward;
    hero_reward_enter(hero, controller);
    show(hero_models[HeroModel::reward].model);
    // Before the animation has ended the vessel stays empty; the update after its end fills it to
    // 2 and lets him go.
    hero_reward_update(hero, controller);
    EXPECT_EQ(*vessel, 0);
    end_animation();
    hero_reward_update(hero, controller);
    EXPECT_EQ(*vessel, 2);
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
}

// To be hurt he has to touch a character whose behaviour does harm. The same behaviour on another
// class does nothing, and neither does a peaceful character.
TEST_F(HeroOffersTest, IsHurtByWhatHeTouches) {
    constexpr u8 character = 33, plain = 60;  // classes of the sample's table
    constexpr Behaviour peaceful{5};
    *cloud_puffer_damage = 30;
    const struct {
        u8 class_number;
        Behaviour behaviour;
        // Two separate answers: whether the thing stops him, which the call returns, and whether
        // it harms him, which arrives as a message. A hidden thing does neither.
        bool is_hidden, is_in_the_way, hurts;
    } cases[] = {
        {character, Behaviour::cloud_puffer, false, true, true},
        {character, peaceful, false, true, false},
        {character, Behaviour::changeling, true, false, false},
        {plain, Behaviour::cloud_puffer, false, true, false},
    };
    for (const auto& [class_number, behaviour, is_hidden, is_in_the_way, hurts] : cases) {
        // The contact is written into the hero's own message, so what the row before left there
        // must go first.
        hero->message = {};
        const Ptr<ActorRecord> other = make_actor("other");
        other->class_number = ObjectClass(class_number);
        other->behaviour_state = behaviour;
        other->frame->set(SceneFrame::hidden, is_hidden);
        const GuestLocal<GatherEntry> touched({GatherEntry::solid_object, nullptr, other});
        const GuestLocal<ContactNotice> notice({hero, touched});
        EXPECT_EQ(hero_contact_notice_post(notice), is_in_the_way);
        EXPECT_EQ(hero->message.is_pending, hurts);
        EXPECT_EQ(hero->message.damage, hurts ? 30 : 0);
    }
}

TEST_F(HeroOffersTest, MountsLedgesThatHeRunsAgainst) {
    // The floor ends at z 300 at a wall of height 110, and a second floor goes on from its top.
    build({floor(-500, 0, 300, 0), wall(300, 0, 110), floor(300, 110, 900, 110)});
    // Both modes get the same numbers, so the result does not depend on the one in use.
    for (int mode = 0; mode < 2; ++mode) {
        controller->mount_distances[mode] = 40;
        controller->mount_hand_offsets[mode] = {0, 20, 40};
        controller->mount_offsets[mode] = {0, 110, 80};
    }
    push_stick(0, 0.9f);
    // He reaches the wall and keeps running against it for a while, so distance cannot be the
    // reason that he does not mount.
    for (int frame = 0; frame < 200; ++frame) {
        hero_update(hero);
    }
    EXPECT_EQ(controller->state, HeroState::on_foot) << "the stick is not pushed all the way";
    push_stick(0, 1);
    hero_update(hero);
    EXPECT_EQ(controller->state, HeroState::start_mounting);
    // Places are those of the middle of his body, so on a ledge of height 110 he ends half his
    // height above it.
    EXPECT_NEAR(controller->ledge_target.placement.translation().y, 110 + half_height, 0.01);
    // The target lies more than 30 units past the edge at z 300, so he does not end up on the
    // brink.
    EXPECT_GT(controller->ledge_target.placement.translation().z, 330);
}

TEST_F(HeroOffersTest, StandsUpWhereThereIsRoom) {
    // A ceiling at height 150, wide enough to cover his whole body.
    const Ptr<ModelInstance> ceiling = build({{{{-99, 150, -99}, {99, 150, -99}, {99, 150, 99}, {-99, 150, 99}}}});
    // He starts out low, with a half height of 40, and asks for his upright size.
    hero->volume.half_extents = {30, 40, 30};
    *requested_half_extents = *upright_half_extents;
    *body_size_is_requested = true;
    const auto grow = [&] {
        for (int frame = 0; frame < 20; ++frame) {
            // The colliders are gathered anew in each frame, or the ceiling would still count
            // after it has been hidden.
            collider_gather(place_of(hero->frame), 500, controller->colliders, hero);
            hero_body_size_update(hero, controller);
        }
    };
    grow();
    EXPECT_NEAR(hero->volume.half_extents.y, 60, 3);
    // He has grown as far as the ceiling lets him, and the request stays open. That is why he goes
    // on growing by himself once the ceiling is gone.
    EXPECT_TRUE(*body_size_is_requested);
    ceiling->set(SceneFrame::hidden, true);
    grow();
    // He ends at exactly the requested height and not just near it, which is what closes the
    // request.
    EXPECT_EQ(hero->volume.half_extents.y, half_height);
    EXPECT_FALSE(*body_size_is_requested);
}

}  // namespace
