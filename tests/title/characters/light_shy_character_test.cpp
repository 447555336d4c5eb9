// The character that the hero's light drives back and wears down.
#include "title/characters/attackers/light_shy_character.h"

#include <bit>

#include "support/creature_test.h"
#include "support/level_objects.h"
#include "title/actors/behaviour_state.h"
#include "title/characters/patrols/captor.h"
#include "title/hud/timed_icon.h"
#include "title/lights/scene_lights.h"
#include "title/navigation/nav_grid.h"

using namespace title;

namespace {

using LightShyCharacterTest = CreatureTest;

// A start value of 2 and an interval of 0.5 give 2 × 0.5 = 1 second of light before the character
// is worn down. The loop below measures this time in frames.
TEST_F(LightShyCharacterTest, LightWearsDownWhoShunsIt) {
    const auto grid = heap_new<NavGrid>();
    grid->cell_size = 10;
    creature->state_path = grid.as<CurvePath>();
    // The behaviour keeps other things in these two fields than their types say: a grid in the
    // path field and a float in the grid field. The bit cast keeps the pattern of 50.0f, where a
    // conversion would store the integer 50.
    creature->state_grid = Ptr<NavGrid>{std::bit_cast<u32>(50.0f)};
    give_properties(creature, {{captor_start_property, 2}, {captor_interval_property, 0.5f}});
    light_shy_character_create(creature);
    const auto record = creature->controller.as<LightShyRecord>();
    // The model slots belong to the record, so they can be filled only after the create call.
    give_models(record->action.models->slots);
    EXPECT_EQ(*light_shy_count, 1);

    *light_spell_strength = 1;
    scene_frame_move(hero->frame, {0, 0, -100});  // looks at the character
    // This is more than a question: a call that finds the character lit also wears it down, and
    // the loop below has no other means of reaching worn_down.
    const auto is_lit = [&](CastPhase phase) { return light_shy_character_is_lit(creature, phase, *record); };
    EXPECT_FALSE(is_lit(CastPhase::aiming));
    EXPECT_TRUE(is_lit(CastPhase::recovering));
    // The move keeps the direction in which the hero looks, so from the other side he has his back
    // to the character.
    scene_frame_move(hero->frame, {0, 0, 100});
    EXPECT_FALSE(is_lit(CastPhase::recovering));
    // He looks the right way again, but at strength 1 the light does not reach 250 units.
    scene_frame_move(hero->frame, {0, 0, -250});
    EXPECT_FALSE(is_lit(CastPhase::recovering));
    scene_frame_move(hero->frame, {0, 0, -100});
    int frames = 0;
    while (record->state != LightShyRecord::worn_down) {
        // About 60 frames are needed; the limit keeps a character that never wears down from
        // hanging the test.
        ASSERT_LT(++frames, 100);
        is_lit(CastPhase::recovering);
    }
    EXPECT_NEAR(frames * *frame_duration, 1, 0.1);

    // The last animation has to be over before the updates can take it out of the count and switch
    // it off.
    own_models->end();
    for (int i = 0; i < 3; ++i) {
        light_shy_character_update(creature);
    }
    EXPECT_EQ(*light_shy_count, 0);
    EXPECT_TRUE(creature->flags & NamedObject::switched_off);
    // Being switched off does not free the record. The release does, and afterwards the kept
    // pointer serves as a bare address to ask about.
    light_shy_character_release(creature);
    EXPECT_FALSE(heap_is_block(record));
}

TEST_F(LightShyCharacterTest, BacksAwayFromTheLight) {
    // With a start value of 9 it would take 9 × 0.5 = 4.5 seconds of light to wear it down, so the
    // few updates here cannot end in worn_down.
    give_properties(creature, {{captor_start_property, 9}, {captor_interval_property, 0.5f}});
    light_shy_character_create(creature);
    const auto record = creature->controller.as<LightShyRecord>();
    give_models(record->action.models->slots);
    // The search fails but still leaves the point that it tried in the record, 136 units further
    // down the z axis.
    EXPECT_FALSE(light_shy_character_find_retreat(creature, *record));
    EXPECT_EQ(record->retreat.z, record->action.position.z - 136);

    *light_spell_strength = 1;
    scene_frame_move(hero->frame, {0, 0, -100});
    // The update takes the phase of the spell from the hero's controller, and the light works in
    // the recovering phase, not while he aims.
    controller->cast_phase = CastPhase::recovering;
    light_shy_character_update(creature);
    EXPECT_EQ(record->state, LightShyRecord::walk_back_start);
    light_shy_character_update(creature);  // there is no room behind it
    EXPECT_EQ(record->state, LightShyRecord::acting);
    // Without room to step back it does not stay stuck in the retreat: control goes back to the
    // ordinary actions, beginning with flight.
    EXPECT_EQ(record->action.state, ActionState::roam_flee_start);
}

TEST_F(LightShyCharacterTest, BringsNobodyBackWhoHadTheIconBefore) {
    // The 1 is no address of an object; being other than null is what counts.
    creature->state_target.address = 1;  // it shows the icon
    // Stands for an earlier user of the icon. The new character has to clear this callback, or the
    // icon would still restart the captors.
    timed_icon_set_callback(captor_counter_restart_all);
    light_shy_character_create(creature);
    EXPECT_TRUE(timed_icon->visible);
    EXPECT_FALSE(timed_icon->restart);
}

TEST_F(LightShyCharacterTest, CountsOnceHoweverOftenItBegins) {
    constexpr Behaviour shunning_light{60};
    // The entry has no update function, as no frame is run. Create and release are what change the
    // count.
    behaviour_states.as<BehaviourState>()[shunning_light] = {
        light_shy_character_create, {}, light_shy_character_release};
    behaviour_state_set(creature, shunning_light);
    // Setting the same behaviour again must not leave the count at 2.
    behaviour_state_set(creature, shunning_light);
    EXPECT_EQ(*light_shy_count, 1);
}

TEST_F(LightShyCharacterTest, TurnsToTheSideOfTheHero) {
    give_properties(creature, {{captor_start_property, 9}, {captor_interval_property, 0.5f}});
    light_shy_character_create(creature);
    const auto record = creature->controller.as<LightShyRecord>();
    give_models(record->action.models->slots);
    record->first_turn_model = {own_models->make(), 30};
    record->second_turn_model = {own_models->make(), 30};
    for (const f32 side : {1.0f, -1.0f}) {
        // Set by hand in both rounds, since the first round ends in acting and would not choose a
        // side again.
        record->state = LightShyRecord::choosing_side;
        scene_frame_move(hero->frame, {side * 100, 0, 0});
        light_shy_character_update(creature);
        EXPECT_EQ(record->state, side > 0 ? LightShyRecord::turning : LightShyRecord::turning_other_way);
        // Frame 20 lies within the turn of 30 frames, so the heading has to have changed while the
        // animation still runs.
        own_models->show_frame(20);
        const f32 before = record->action.heading;
        light_shy_character_update(creature);
        // The heading falls for a hero at positive x and rises for one at negative x. Multiplied
        // by the side, both changes are negative: -0.2 × 1 and 0.2 × -1.
        EXPECT_LT((record->action.heading - before) * side, 0);
        own_models->end();
        light_shy_character_update(creature);
        EXPECT_EQ(record->state, LightShyRecord::acting);
    }
}

}  // namespace
