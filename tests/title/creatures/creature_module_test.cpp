// Sounds that fade or follow an animation, pickups that burst out of things, and what reacts to spells.
#include "title/creatures/creature_module.h"
#include "support/creature_test.h"
#include "support/level_objects.h"
#include "title/actors/actor_record.h"
#include "title/actors/prop_object.h"
#include "title/characters/patrols/patrol.h"
#include "title/creatures/card_handover.h"
#include "title/creatures/creature_sounds.h"
#include "title/creatures/reactive_creature.h"
#include "title/creatures/spilled_pickups.h"
#include "title/creatures/strolling_creature.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/curve_path.h"
#include "title/objects/movers/turning_object.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

using namespace title;

namespace {

// The tests build a small level by hand: objects are added by name to the list of named objects,
// creature_module_start_level then picks up those it knows, and creature_module_update advances
// them by one frame. Objects must therefore be added before the level is started. Strolling and
// reactive creatures are driven by their own functions on the creature of the base fixture.
class CreatureModuleTest : public CreatureTest {
  protected:
    template <class Object = ActorRecord>
    Ptr<Object> add(const std::string& name) {
        const auto object = heap_new<Object>();
        object->name = make_text(name);
        object->frame = make_frame(name.c_str());
        object->definition = heap_new<ObjectTypeDef>();
        // The index must equal the slot the object gets below, so both use the count before it is
        // raised: with three objects present, the new one has index 3 and the count becomes 4.
        object->table_index = static_cast<u16>(*named_object_count);
        scene_frame_attach(room->frame, object->frame, 0);
        named_objects[(*named_object_count)++] = object;
        return object;
    }

    /// An object that sounds through its part "horn".
    std::pair<Ptr<ActorRecord>, Ptr<ObjectSound>> add_horn(const std::string& name) {
        const auto owner = add(name);
        // The full name joins owner and part, as in "tower0.horn", while the owner's definition
        // lists the part as plain "horn". Both are set up, so that the sound can be reached from
        // its owner.
        const auto horn = add<ObjectSound>(name + ".horn");
        horn->kind = NamedObject::sound;
        horn->frame = nullptr;  // it has no emitter yet
        horn->sound.gain = 0.8f;
        owner->definition->child_count = 1;
        owner->definition->children = heap_new<TypeChild>();
        owner->definition->children->name = make_text("horn");
        return {owner, horn};
    }
};

TEST_F(CreatureModuleTest, FadesTheSoundsOfFiveObjects) {
    std::vector<Ptr<ObjectSound>> horns;
    // Six objects ask for a fade, one more than can fade at a time.
    for (int i = 0; i < 6; ++i) {
        const auto [owner, horn] = add_horn("tower" + std::to_string(i));
        creature_sounds_fade_start(owner, 1);
        horns.push_back(horn);
    }
    for (int frames = 0; frames < 30; ++frames) {
        creature_module_update();
    }
    // Half of a one-second fade has passed after 30 frames, so 0.8 has fallen to 0.4.
    EXPECT_NEAR(horns[0]->sound.gain, 0.4, 0.001);
    EXPECT_NEAR(horns[4]->sound.gain, 0.4, 0.001);
    // The sixth found no free place and keeps its full gain.
    EXPECT_EQ(horns[5]->sound.gain, 0.8f);
    // A second request must not begin the fade anew. With the 30 frames before, the 31 below make
    // 61, just past the end of the first fade; a restarted one would still hold its place.
    creature_sounds_fade_start(sound_fades[0].object, 1);  // it fades already
    for (int frames = 0; frames < 31; ++frames) {
        creature_module_update();
    }
    EXPECT_FALSE(sound_fades[0].object);
    EXPECT_EQ(horns[0]->sound.gain, 0.8f) << "it can sound again";

    // The place that has come free is used again, and the end of the level empties it in the
    // middle of the fade.
    creature_sounds_fade_start(add_horn("late").first, 1);
    EXPECT_TRUE(sound_fades[0].object);
    creature_module_end_level();
    EXPECT_FALSE(sound_fades[0].object) << "its sounds are freed with the level";
}

TEST_F(CreatureModuleTest, PickupsBurstOutOfAStruckThing) {
    add("part8");
    std::vector<Ptr<TurningObject>> pickups;
    for (int group = 1; group <= 3; ++group) {
        pickups.push_back(add<TurningObject>("part8.part" + std::to_string(group)));
    }
    const auto stand_in_object = add("part8.stand in1");
    // The start of the level finds the pickups by their names and hides them until something
    // bursts.
    creature_module_start_level();
    EXPECT_TRUE(pickups[0]->flags & NamedObject::switched_off);

    Mat4 place = identity;
    place.translation() = {10, 20, 30};
    // Two of the three come out, at the translation of the given matrix, hence the z of 30 below.
    spilled_pickups_burst_out(room->frame, place, 2, true);
    EXPECT_EQ(pickups[0]->state, TurningObject::brought_out);
    EXPECT_EQ(place_of(pickups[1]->frame).z, 30);
    EXPECT_TRUE(pickups[1]->needs_launch);
    EXPECT_TRUE(pickups[2]->flags & NamedObject::switched_off) << "two were asked for";
    // More are asked for than exist; the third comes out and the surplus has no effect.
    spilled_pickups_burst_out(room->frame, place, 5, false);
    EXPECT_FALSE(pickups[2]->flags & NamedObject::switched_off);

    spilled_pickups_play_stand_in(creature, 1);
    EXPECT_TRUE(creature->flags & NamedObject::switched_off);
    EXPECT_FALSE(stand_in_objects[0].is_playing) << "none has this tag";
    scene_frame_move(creature->frame, {7, 0, 0});
    spilled_pickups_play_stand_in(creature, 0);
    EXPECT_TRUE(stand_in_objects[0].is_playing);
    EXPECT_EQ(place_of(stand_in_object->frame).x, 7);
    creature_module_update();
    EXPECT_TRUE(stand_in_object->flags & NamedObject::switched_off) << "it has no animation left";
}

TEST_F(CreatureModuleTest, ACardIsHandedOver) {
    constexpr Ptr<char> card_holder_name{0x204D28};
    *current_level = Level::day_0;
    // None of the actors of the handover exist yet, so the first update ends it at once instead of
    // waiting for them.
    creature_module_start_level();
    creature_module_update();
    EXPECT_EQ(*handover_state, CardHandoverState::over) << "without its actors the script goes on";

    const auto root = add("level");
    *root_object = root;
    // The card's name is the root's name, a dot and the suffix, and the hand below is named after
    // its holder in the same way.
    const auto card = add("level." + std::string(handover_card_suffix.get()));
    const auto first = add(card_holder_name.get());
    const auto hand = add(first->name.get() + std::string(".") + carry_node_name.get());
    const auto second = add(handover_giver_name.get());
    root->definition->path_count = 1;
    root->definition->paths = heap_new<TypePath>();
    root->definition->paths->name = handover_path_name;
    // Seven points from x 0 to x 60, 10 apart, so the path ends at the x of the receiver's hand.
    root->definition->paths->path = {.point_count = 7, .points = heap_new<Vec4>(7)};
    for (int i = 0; i < 7; ++i) {
        root->definition->paths->path.points[i].x = static_cast<f32>(i) * 10;
    }
    scene_frame_move(hand->frame, {60, 5, 0});
    // The level is started again now that the actors exist, which takes the handover from over
    // back to waiting.
    creature_module_start_level();
    creature_module_update();
    EXPECT_EQ(*handover_state, CardHandoverState::waiting);

    // Each actor gets models of its own, because the script follows the giver's animation first
    // and the receiver's later.
    const TestModels first_models(first->models), second_models(second->models);
    *handover_receiver_model = first_models.make();
    *handover_giver_model = second_models.make();
    card_handover_start();
    creature_module_update();
    EXPECT_EQ(*handover_state, CardHandoverState::letting_go);
    // The giver's animation is far enough on at frame 41 for the card to leave; the loop then lets
    // it travel until it is carried.
    second_models.show_frame(41);
    for (int frames = 0; *handover_state != CardHandoverState::carried; ++frames) {
        creature_module_update();
        ASSERT_LT(frames, 1000);
    }
    // One more update places the card at the hand, whose x is 60.
    creature_module_update();
    EXPECT_NEAR(place_of(card->frame).x, 60, 0.1);
    *Ptr<f32>{0x1FB5D4} = 50;  // the frame of the effect: the test's animation is short
    // Frame 51 is just past the effect frame of 50 set above.
    first_models.show_frame(51);
    creature_module_update();
    EXPECT_EQ(*handover_state, CardHandoverState::ending);
    first_models.end();
    creature_module_update();
    EXPECT_EQ(*handover_state, CardHandoverState::over);
    EXPECT_TRUE(card->flags & NamedObject::switched_off);
}

TEST_F(CreatureModuleTest, TheStrollerGivesWayToAHit) {
    // The path has to be there before the creature is set up. It runs along z, so the throw along
    // x further down cannot be mistaken for strolling.
    creature->state_path = heap_new<CurvePath>();
    *creature->state_path = {.point_count = 2, .points = heap_new<Vec4>(2)};
    creature->state_path->points[1].z = 100;
    strolling_creature_create(creature);
    const auto data = creature->controller.as<StrollingCreature>();
    give_models(data->action.models->slots);
    scene_frame_move(hero->frame, {500, 0, 0});
    for (int frames = 0; data->state != StrollingCreature::strolling; ++frames) {
        strolling_creature_update(creature);
        ASSERT_LT(frames, 10);
    }
    // strolling_creature_take_hit reads the message and clears it, so it must be filled first.
    creature->message.is_pending = true;
    creature->message.kind = ActorMessage::hit;
    strolling_creature_take_hit(creature);
    EXPECT_EQ(data->state, StrollingCreature::hit);
    EXPECT_FALSE(creature->message.is_pending);
    for (int frames = 0; frames < 100; ++frames) {
        strolling_creature_update(creature);
    }
    EXPECT_EQ(data->state, StrollingCreature::resting);
    // The hero stands at x 500, so being thrown away from him leads towards negative x.
    EXPECT_LT(place_of(creature->frame).x, -50);
}

TEST_F(CreatureModuleTest, EachKindBeginsInItsOwnState) {
    constexpr Ptr<char> kind_property{0x204F90};
    using Data = ReactiveCreatureData;
    // The kind is read from a property, which is a float. Kinds 0 and 18 have no starting state of
    // their own here and begin as plain.
    const std::pair<f32, Data::State> cases[] = {{3, Data::closed}, {4, Data::full},  {8, Data::held},
                                                 {10, Data::small}, {0, Data::plain}, {18, Data::plain}};
    for (const auto& [number, state] : cases) {
        give_properties(creature, {{kind_property, number}});
        reactive_creature_create(creature);
        EXPECT_EQ(creature->controller.as<Data>()->state, state) << number;
    }
}

TEST_F(CreatureModuleTest, ReactsBySpellAndState) {
    constexpr Ptr<const f64> low_limit{0x204F28};
    using Data = ReactiveCreatureData;
    // The data is made directly instead of by reactive_creature_create, so that the test can set
    // kind and state freely.
    const auto data = heap_new<Data>();
    creature->controller = data;
    // Each row gives a kind, the spell cast and the state before and after. Where before and after
    // are equal, the creature must ignore the spell: kind 3 does not open for light, and kinds 8
    // and 9 do not answer to being knocked back.
    const struct {
        s32 kind;
        Spell spell;
        Data::State before, after;
    } cases[] = {
        {3, Spell::knock_back, Data::closed, Data::opening},
        {3, Spell::knock_back, Data::open, Data::closing},
        {3, Spell::light, Data::closed, Data::closed},
        {10, Spell::knock_back, Data::small, Data::struck_growing},
        {10, Spell::knock_back, Data::large, Data::struck_shrinking},
        {4, Spell::knock_back, Data::full, Data::emptied},
        {5, Spell::knock_back, Data::whole, Data::burst},
        {7, Spell::knock_back, Data::fixed, Data::loose},
        {8, Spell::knock_back, Data::held, Data::held},
        {9, Spell::knock_back, Data::whole, Data::whole},
    };
    for (const auto& [kind, spell, before, after] : cases) {
        *current_spell = spell;
        data->kind = kind;
        data->state = before;
        reactive_creature_react(creature, 3);
        EXPECT_EQ(data->state, after) << before;
        // The flag is stored even when the state does not change.
        EXPECT_EQ(data->reaction_flag, 3);
    }

    data->kind = 3;
    data->state = Data::closed;
    // The spell is still knock_back from the last row, so the closed creature begins to open, and
    // one update completes it.
    reactive_creature_react(creature, 0);
    reactive_creature_update(creature);
    EXPECT_EQ(data->state, Data::open);

    data->state = Data::held;
    creature->flags = NamedObject::no_focus_target;
    reactive_creature_release(creature);
    EXPECT_EQ(data->state, Data::released);
    EXPECT_EQ(creature->flags, 0);
    // A second release must leave the released state as it is.
    reactive_creature_release(creature);
    EXPECT_EQ(data->state, Data::released);

    data->kind = 3;
    // The limit is a double and is narrowed here. The steps of 0.1 keep the values clearly on
    // either side of it.
    const f32 limit = static_cast<f32>(*low_limit);
    // The switch sets kind 3 straight to open or closed, whereas kind 10 passes through growing or
    // shrinking.
    reactive_creature_switch(creature, limit + 0.1f);
    EXPECT_EQ(data->state, Data::open);
    reactive_creature_switch(creature, limit - 0.1f);
    EXPECT_EQ(data->state, Data::closed);
    data->kind = 10;
    reactive_creature_switch(creature, limit + 0.1f);
    EXPECT_EQ(data->state, Data::growing);
    reactive_creature_switch(creature, limit - 0.1f);
    EXPECT_EQ(data->state, Data::shrinking);
    data->state = Data::small;
    reactive_creature_switch(creature, 0);
    EXPECT_EQ(data->state, Data::small) << "it is small already";
}

}  // namespace
