// Actions begin where a character stands, and go on once its models are there. Simple characters have nothing else.
#include "title/characters/character_action.h"

#include "support/hero_test.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/characters/simple_character.h"
#include "title/files/file_stream.h"
#include "title/maths/scalar_math.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

using namespace title;

namespace {

// The tests take one character's action through its begin and update routines and watch what
// becomes of the ActionRecord. The fixture hangs the character in the room's frame and makes the
// record its controller, with a kind whose enter and update routines are replaced by lambdas that
// count calls or move the record. The last test lets the character's own routines make and release
// the record instead.
class CharacterActionTest : public HeroTest {
  protected:
    void SetUp() override {
        HeroTest::SetUp();
        math_set_up();
        character = make_actor("character");
        scene_frame_attach(room->frame, character->frame, 0);
        action = heap_new<ActionRecord>();
        action->kind = ActionKind::unexplained;  // whose routines are not written
        character->controller = action;
    }

    Ptr<ActorRecord> character;
    Ptr<ActionRecord> action;
};

TEST_F(CharacterActionTest, BeginsWhereTheCharacterStands) {
    // The centre lies 90 above the frame's origin, yet the position expected below is {10, 20,
    // 30}: the volume has no part in it.
    character->volume.centre = {0, 90, 0};
    // The last row is the translation, and the third is where the local z axis points, here along
    // world x. Hence the heading expected is that of direction (1, 0).
    Mat4 place{{{0, 0, -1, 0}, {0, 1, 0, 0}, {1, 0, 0, 0}, {10, 20, 30, 1}}};
    scene_frame_place(character->frame, place);
    int begun = 0;
    stand_in(unexplained_action_enter, [&](Ptr<ActorRecord>, Ptr<ActionRecord>) { ++begun; });
    character->message.is_pending = true;
    character_action_begin(character, *action);
    EXPECT_EQ(begun, 1);
    EXPECT_LT(distance(action->position, {10, 20, 30}), 0.001);
    EXPECT_NEAR(action->heading, actor_heading_from_direction(1, 0), 0.001);
    EXPECT_EQ(action->up.y, 1);
    EXPECT_FALSE(character->message.is_pending);

    // Minus one marks a state that begin leaves alone: the loop writes it first, and neither
    // `nothing` nor the number 20 may change it.
    const std::pair<u32, s32> first_states[] = {
        {ActionKind::stand_and_idle, ActionState::stand_start},
        {ActionKind::waypoint_follow, ActionState::waypoint_start},
        {ActionKind::nothing, -1},
        {20, -1},
    };
    for (const auto& [kind, state] : first_states) {
        action->kind = ActionKind(kind);
        action->state = ActionState(-1);
        character_action_begin(character, *action);
        EXPECT_EQ(action->state, state) << kind;
    }
    EXPECT_EQ(begun, 1);
}

TEST_F(CharacterActionTest, WaitsForItsModels) {
    int updates = 0;
    stand_in(unexplained_action_update, [&](Ptr<ActorRecord>, Ptr<ActionRecord>) { ++updates; });
    action->turn_radius_is_due = true;
    character->message.is_pending = true;
    // With this class the update must stop before it touches the record: the due turn radius and
    // the pending message have to survive until the first update that runs.
    character->class_number = ObjectClass::liftable;
    simple_character_update(character);
    EXPECT_EQ(updates, 0);
    EXPECT_TRUE(action->turn_radius_is_due && character->message.is_pending);
    character->class_number = {};
    simple_character_update(character);
    EXPECT_EQ(updates, 1);
    EXPECT_EQ(action->turn_radius, 20);
    EXPECT_FALSE(action->turn_radius_is_due || character->message.is_pending);
}

TEST_F(CharacterActionTest, AStrollerDoesNotWalkIntoTheHero) {
    ActionState next{};
    // `next` is caught by reference, so each case picks the state this step ends in. A refused
    // step loses its position and state, but not the model's rate.
    stand_in(unexplained_action_update, [&](Ptr<ActorRecord>, Ptr<ActionRecord> own) {
        ++own->position.x;
        own->idle_model.rate = 30;
        own->state = next;
    });
    // With the hero at distance 0, a step that ends in strolling is refused. He is no obstacle
    // when 1000 away, when the step ends in idling, or in a timed shot. Switched off he does not
    // count either, except in look_around, and there only for a character that was strolling
    // already, not for one that is joining.
    const struct {
        ActionState from, to;
        f32 hero_distance;
        CameraMode camera;
        bool hero_is_off, moves;
    } cases[] = {
        {ActionState::strolling, ActionState::strolling, 0, CameraMode::follow, false, false},
        {ActionState::stroll_joining, ActionState::strolling, 0, CameraMode::follow, false, false},
        {ActionState::strolling, ActionState::strolling, 1000, CameraMode::follow, false, true},
        {ActionState::strolling, ActionState::stroll_idling, 0, CameraMode::follow, false, true},
        {ActionState::strolling, ActionState::strolling, 0, CameraMode::timed_shot, false, true},
        {ActionState::strolling, ActionState::strolling, 0, CameraMode::follow, true, true},
        {ActionState::strolling, ActionState::strolling, 0, CameraMode::look_around, true, false},
        {ActionState::stroll_joining, ActionState::strolling, 0, CameraMode::look_around, true, true},
    };
    for (int index = 0; const auto& [from, to, hero_distance, camera, hero_is_off, moves] : cases) {
        scene_frame_move(hero->frame, {0, 0, hero_distance});
        hero->flags = hero_is_off ? NamedObject::switched_off : 0;
        *camera_mode = camera;
        action->state = from;
        action->position = {};
        action->idle_model = {};
        next = to;
        simple_character_update_stroller(character);
        EXPECT_EQ(action->position.x, moves) << index++;
        EXPECT_EQ(action->state, moves ? to : from);
        EXPECT_EQ(action->idle_model.rate, 30) << "a model that was loaded meanwhile is kept";
    }
}

TEST_F(CharacterActionTest, SeesAsFarAsItsScriptSays) {
    *level_walkers = walker_table_create();
    const auto grid = heap_new<NavGrid>();
    grid->cell_size = 10;
    character->walk_grid = grid;
    // Counted after the walker table and the grid are made, so each round has to free exactly what
    // it created, walker included.
    const u32 blocks = heap()->block_count;
    // With cells of 10, a range of 29 holds two whole cells and gives a window of 4, while 9 holds
    // none and gives 0. The huge range must stop at 200.
    const std::pair<f32, s32> ranges[] = {{29, 4}, {9, 0}, {1e30f, 200}};
    for (const auto& [range, cells] : ranges) {
        // The field is a u32 that carries the bits of a float; a plain conversion would store the
        // integer 29 instead.
        character->walk_value = std::bit_cast<u32>(range);
        simple_character_create_hero_follower(character);
        const auto made = character->controller.as<ActionRecord>();
        EXPECT_EQ(made->kind, ActionKind::hero_follow);
        EXPECT_EQ(made->window_size, cells);
        EXPECT_TRUE(made->walker);
        simple_character_release_with_walker(character);
        EXPECT_FALSE(character->controller);
        EXPECT_EQ(heap()->block_count, blocks);
    }
    // A character without a grid gets no walker, and its update has to cope with that.
    character->walk_grid = nullptr;
    simple_character_create_hero_follower(character);
    EXPECT_FALSE(character->controller.as<ActionRecord>()->walker);
    simple_character_update(character);
}

}  // namespace
