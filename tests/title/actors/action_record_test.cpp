// What characters are made of: the record of what they do, from their properties, and the steps in which they move.
#include "title/actors/action_record.h"

#include <bit>

#include "support/creature_test.h"
#include "title/actors/character_step.h"
#include "title/actors/standing_animation.h"
#include "title/characters/bystanders/scripted_path_walk.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/curve_path.h"
#include "title/maths/random_numbers.h"
#include "title/navigation/waypoint_walk.h"

using namespace title;

namespace {

// Checks how a character's record is filled from the properties of its type, and how standing and
// stepping then use it. SetUp() makes an empty record the creature's controller and gives the type
// an array for properties. A test adds properties first and then calls construct(), which starts
// from a blank record; fields set by hand have to come after that, or they are lost.
class ActionRecordTest : public CreatureTest {
  protected:
    void SetUp() override {
        CreatureTest::SetUp();
        creature->definition->properties = heap_new<TypeProperty>(20);
        action = heap_new<ActionRecord>();
        creature->controller = action;
    }

    // Appends to the array from SetUp(), which has room for 20; nothing here checks that limit.
    void add_property(Ptr<char> name, u32 first, u32 second = 0) {
        ObjectTypeDef& type = *creature->definition;
        type.properties[type.property_count++] = {.name = name, .value = {{first, second}}};
    }
    // The number travels as its bit pattern in the first word, not converted to an integer.
    void add_property(Ptr<char> name, f32 value) { add_property(name, std::bit_cast<u32>(value)); }

    void construct() {
        *action = {};
        action_record_construct(creature, *action);
    }

    Ptr<ActionRecord> action;
};

TEST_F(ActionRecordTest, HasADefaultForEverything) {
    construct();
    // Twice the diagonal of the half extents across the ground: 2 * sqrt(30² + 30²), about 84.85.
    EXPECT_FLOAT_EQ(action->turn_radius, 2 * std::hypot(30.0f, 30.0f));
    EXPECT_FALSE(action->turn_radius_is_due);
    EXPECT_EQ(action->shortest_pause, 10);
    EXPECT_EQ(action->pause_spread, 10);
    EXPECT_TRUE(action->stands_on_ground && action->plays_idle_animations);
    EXPECT_FALSE(action->walk_speed || action->awareness || action->moving_frames || action->lift_object);
    EXPECT_EQ(action->step_frame_flags, 0);
    EXPECT_EQ(action->obstacle_index, -1);

    // Without a volume the creature's own half extents count: 2 * sqrt(3² + 4²) = 10, and the
    // radius is marked as due.
    creature->volume.half_extents = {};
    creature->half_extents = {3, 0, 4};
    construct();
    EXPECT_EQ(action->turn_radius, 10);
    EXPECT_TRUE(action->turn_radius_is_due);
}

TEST_F(ActionRecordTest, ReadsTheProperties) {
    add_property(walk_speed_property, 120.0f);
    add_property(turn_radius_property, 55.0f);
    add_property(pause_property, 7, 12);
    add_property(path_height_property, 1.0f);
    add_property(lift_property, 2.5f);
    add_property(walk_step_2_property, 20, 25);  // counts only behind the first range
    add_property(run_step_property, 3, 6);
    add_property(run_step_2_property, 9, 11);
    construct();
    EXPECT_EQ(*action->walk_speed, 120);
    EXPECT_EQ(action->turn_radius, 55);
    EXPECT_EQ(action->shortest_pause, 7);
    // The property holds the shortest and the longest pause, the record the shortest and the
    // difference: 12 - 7 = 5.
    EXPECT_EQ(action->pause_spread, 5);
    EXPECT_FALSE(action->stands_on_ground);
    EXPECT_EQ(action->lift, 2.5f);
    EXPECT_FALSE(action->lift_object);
    // The two run ranges set the bits 4 and 8. The second walk range sets none, because the first
    // is missing.
    EXPECT_EQ(action->step_frame_flags, 0xC);
    EXPECT_EQ(action->run_step_frames[3], 11);

    creature->definition->property_count = 0;
    // 7 - 12 would be negative; the spread stays at 0 instead.
    add_property(pause_property, 12, 7);  // the wrong way round
    construct();
    EXPECT_EQ(action->pause_spread, 0);
}

TEST_F(ActionRecordTest, ScriptsChangeSingleFields) {
    action_record_set_stop_parameter(creature, 2.5f);
    action_record_set_go(creature);
    action_record_set_held(creature, true);
    action_record_set_running(creature, -3);
    const auto& data = action->data<ScriptedPathWalkData>();
    EXPECT_EQ(data.stop_parameter, 2.5f);
    EXPECT_TRUE(data.may_go && data.is_held && action->is_running);
    // -3 counted as running, but 0.5 does not, as if the number were first cut to a whole one.
    action_record_set_running(creature, 0.5f);
    EXPECT_FALSE(action->is_running);
    creature->controller = nullptr;
    // Without a controller there is no record to change, and the call must simply return.
    action_record_set_go(creature);
}

TEST_F(ActionRecordTest, StandsInSeveralWays) {
    construct();
    random_seed();
    const auto start = [&](u8 flags) {
        standing_animation_start(creature, action, flags);
        return creature->models.last_played;
    };
    // Gives a reference, so that a test can also take a model out of its slot.
    const auto model = [&](CharacterModel which) -> Ptr<MultiPartModel>& { return action->models->slots[which].model; };
    EXPECT_EQ(start(0), model(CharacterModel::stand));
    model(CharacterModel::idle_2) = nullptr;  // the third one does not count then
    // The variant is drawn at random, so one call would prove little. With one idle model left,
    // each of the ten must give that one.
    for (int i = 0; i < 10; ++i) {
        EXPECT_EQ(start(StandingAnimationFlag::with_variants), model(CharacterModel::idle_1));
    }
    action->idle_model = {own_models->make(), 30};
    action->idle_model.model->part_count = 0;
    EXPECT_EQ(start(0), model(CharacterModel::stand)) << "it is not loaded yet";
    action->idle_model.model->part_count = 1;
    // Once it has a part, the record's own idle model goes before the one for standing.
    EXPECT_EQ(start(StandingAnimationFlag::in_loop), action->idle_model.model);
    EXPECT_EQ(creature->models.play_mode, PlayMode::loop);
}

TEST_F(ActionRecordTest, MovesInSomeFramesOnly) {
    const GuestLocal<CurvePath> path;
    *path = {2, heap_new<Vec4>(2), false};
    path->points[1] = {1000, 0, 0, 0};
    add_property(moving_frames_property, 10, 20);
    add_property(walk_speed_property, 100.0f);
    construct();
    action->path = path;
    // The moving frames refer to the model that plays, so the walk must be the current one and be
    // shown.
    creature->models.current = action->models->slots[CharacterModel::walk].model;
    own_models->show(creature->models.current);
    f32 parameter = 0.5f;
    const auto moves = [&](f32 frame) {
        own_models->show_frame(frame);
        const f32 before = parameter;
        character_step_path(creature, action, parameter);
        return parameter != before;
    };
    // Both ends of the range 10 to 20 are outside: 11 and 19 move, 10 and 20 don't.
    EXPECT_FALSE(moves(10));
    EXPECT_TRUE(moves(11));
    EXPECT_TRUE(moves(19));
    EXPECT_FALSE(moves(20));
    // Parameter 0.5 on a line of 1000 lies near x = 500, so the position really comes from the
    // path.
    EXPECT_GT(action->position.x, 400);
}

TEST_F(ActionRecordTest, FollowsTheHeightOfItsWaypoints) {
    const GuestLocal<CurvePath> path;
    *path = {2, heap_new<Vec4>(2), false};
    path->points[1] = {1000, 50, 0, 0};
    const GuestLocal<WaypointCursor> cursor;
    cursor->path = path;
    cursor->point_index = 1;
    cursor->speed = 100;
    add_property(moving_frames_property, 10, 20);  // so that it does not walk on
    construct();
    // A negative lift lets the height follow the waypoints; with 0, further down, y keeps its 7.
    action->lift = -1;
    // Height changes by a quarter of the way walked in a frame. A frame of 0.04 s would give 100 *
    // 0.04 * 0.25 = 1.
    const f32 step = 100 * *frame_duration * 0.25f;
    character_step_waypoints(creature, action, cursor);
    EXPECT_FLOAT_EQ(action->position.y, step);
    // Half a step below the waypoint, a whole step would overshoot; the height must end at exactly
    // 50.
    action->position.y = 50 + step / 2;
    character_step_waypoints(creature, action, cursor);
    EXPECT_EQ(action->position.y, 50);
    action->lift = 0;
    action->position.y = 7;
    character_step_waypoints(creature, action, cursor);
    EXPECT_EQ(action->position.y, 7);
}

}  // namespace
