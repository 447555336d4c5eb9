// Characters that stand: how they pass the time, watch for the hero, take hits and are put in their places.
#include "support/creature_test.h"
#include "title/actors/character_placement.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/node_turn.h"
#include "title/characters/attackers/guarding_character.h"
#include "title/characters/bystanders/path_stroll.h"
#include "title/characters/bystanders/scripted_path_walk.h"
#include "title/characters/bystanders/watch_and_react.h"
#include "title/characters/hit_reaction.h"
#include "title/characters/simple_character.h"
#include "title/maths/curve_path.h"
#include "title/models/animation/pose_object.h"
#include "title/script/event_bindings.h"
#include "title/sound/object_sound.h"

using namespace title;

namespace {

// Standing characters are run frame by frame through simple_character_update, and the state after
// each frame is compared with the one expected. `create` has to come first, since it fetches the
// ActionRecord that the other helpers read. States that wait for an animation stay put until
// own_models->end() is called, and the next update then moves on. Hits are put into the creature's
// message and handled by an update, or by hit_reaction_handle directly.
class PerformingCharacterTest : public CreatureTest {
  protected:
    void SetUp() override {
        CreatureTest::SetUp();
        *object_heap = *default_heap;
        creature->models.pose = heap_new<PoseObject>();
    }

    void create(void (*create_type)(Ptr<ActorRecord>)) {
        create_type(creature);
        action = creature->controller.as<ActionRecord>();
    }

    ActionState update() {
        simple_character_update(creature);
        return action->state;
    }
    /// Updates until it has left a state.
    ActionState leave(ActionState state) {
        // The limit ends the loop for a state that is never left. The state asked about is then
        // returned unchanged, which is how a test shows that something holds the character.
        for (int frames = 0; action->state == state && frames < 10'000; ++frames) {
            update();
        }
        return action->state;
    }

    // The reference leads into the property itself, so a test can read the damage through it. Each
    // call makes a new property, and a reference from an earlier call no longer follows the
    // health.
    f32& give_health(f32 health) {
        ObjectTypeDef& type = *creature->definition;
        type.property_count = 1;
        type.properties = heap_new<TypeProperty>();
        type.properties->name = health_property;
        f32& value = *Ptr<PropertyValue>::of(type.properties->value).as<f32>();
        return value = health;
    }

    ActionState hit(f32 damage = 1) {
        // The whole message is replaced, so a hold left by an earlier hit is gone as well.
        creature->message = {.source = hero, .is_pending = true, .damage = damage};
        return update();
    }

    bool shows(CharacterModel model) const {
        return creature->models.last_played == action->models->slots[model].model;
    }

    Ptr<ActionRecord> action;
};

TEST_F(PerformingCharacterTest, StandsAboutAndIdles) {
    create(simple_character_create_idler);
    action->shortest_pause = 3;
    // Without a spread the pause is not random, and its length can be checked against 3.
    action->pause_spread = 0;
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(update(), ActionState::standing);
        EXPECT_TRUE(shows(CharacterModel::stand));
        *camera_mode = CameraMode::timed_shot;
        EXPECT_EQ(leave(ActionState::standing), ActionState::standing) << "a staged shot holds it";
        *camera_mode = CameraMode::follow;
        EXPECT_EQ(leave(ActionState::standing), ActionState::stand_idling);
        EXPECT_NEAR(action->pause_time, 3, 0.1);
        EXPECT_EQ(update(), ActionState::stand_idling);
        own_models->end();
    }
    give_health(5);
    EXPECT_EQ(update(), ActionState::standing);
    EXPECT_EQ(hit(), ActionState::stand_idling);
    own_models->end();
    EXPECT_EQ(update(), ActionState::standing) << "it does not stay as the hit has left it";
    EXPECT_TRUE(shows(CharacterModel::stand));
    // One point of damage takes this health to 0, and a last hit leaves the state alone. The hit
    // before it left 4 of 5 and led to stand_idling.
    give_health(1);
    EXPECT_EQ(hit(), ActionState::standing) << "it would wait for the end of what it shows for ever";

    action->state = ActionState::stand_idling;
    own_models->end();
    // Without this flag the same update would go on to standing, as it does after both rounds
    // above.
    creature->models.last_played->is_script_loaded = true;
    EXPECT_EQ(update(), ActionState::stand_start) << "a script shows something else";
}

TEST_F(PerformingCharacterTest, StrikesWhenTheHeroIsInItsCone) {
    create(simple_character_create_watcher);
    controller->state = HeroState::on_foot;
    action->shortest_pause = 3;
    action->awareness = heap_new<AwarenessSettings>();
    action->awareness->side_range = 60;
    action->awareness->front_range = 100;
    scene_frame_move(hero->frame, {0, 0, 101});
    EXPECT_EQ(update(), ActionState::watching) << "he is too far away";
    // He is about 89 away, within the front range of 100 but outside the side range of 60, and too
    // far round to count as in front.
    scene_frame_move(hero->frame, {80, 0, 40});
    EXPECT_EQ(update(), ActionState::watching) << "he is beside it";

    // At about 54 he is inside the side range, which is enough to be noticed but not to be struck
    // at.
    scene_frame_move(hero->frame, {50, 0, 20});
    EXPECT_EQ(update(), ActionState::watch_notice_start);
    EXPECT_EQ(update(), ActionState::watch_noticing);
    EXPECT_TRUE(shows(CharacterModel::notice));
    own_models->end();
    EXPECT_EQ(update(), ActionState::watch_start);
    EXPECT_EQ(update(), ActionState::watching);
    EXPECT_EQ(update(), ActionState::watching) << "it notices him once";
    scene_frame_move(hero->frame, {0, 0, -500});
    EXPECT_EQ(leave(ActionState::watching), ActionState::watch_idling);

    // About 72 away, he is beyond the side range, but now far enough to the front for the longer
    // range to count.
    scene_frame_move(hero->frame, {40, 0, 60});
    EXPECT_EQ(update(), ActionState::watch_strike_start);
    CharacterModelSlot& strike = action->models->slots[CharacterModel::strike];
    // The strike gets its animation and rate only after watch_strike_start, because the turn step
    // has to be worked out by the update that enters watch_striking. An earlier calculation would
    // have had no animation to take its time from.
    strike.model->pose_animation = strike.model->parts->part.as<PoseAnimation>();
    strike.rate = 30;
    EXPECT_EQ(update(), ActionState::watch_striking);
    const WatchAndReactData& data = action->data<WatchAndReactData>();
    EXPECT_GT(data.node_turn_step, 0) << "its strike was loaded only now";
    EXPECT_NEAR(data.node_turn_step, data.watch_angle * *frame_duration, 1e-5) << "half of it takes a second";
    EXPECT_EQ(update(), ActionState::watch_striking);
    EXPECT_TRUE(shows(CharacterModel::strike));
    own_models->end();
    EXPECT_EQ(update(), ActionState::watch_start);
}

TEST_F(PerformingCharacterTest, AWatcherFallsAfterItsLastHit) {
    create(simple_character_create_watcher);
    const f32& health = give_health(2);
    EXPECT_EQ(hit(), ActionState::watch_hit);
    EXPECT_TRUE(shows(CharacterModel::hit) && creature->message.is_held);
    own_models->end();
    EXPECT_EQ(update(), ActionState::watch_start);
    EXPECT_FALSE(creature->message.is_held);

    // One point is left of the two, so 1.6 would take the health to -0.6; it has to stop at 0.
    EXPECT_EQ(hit(1.6f), ActionState::watch_defeat_start);
    EXPECT_EQ(health, 0);
    EXPECT_EQ(update(), ActionState::watch_defeated);
    own_models->end();
    EXPECT_EQ(update(), ActionState::watch_vanishing);
    EXPECT_EQ(update(), ActionState::watch_vanishing);
    // Vanishing lasts as long as the message is held. The test lets go of it here, and only then
    // may the character be over and its frame hidden.
    creature->message.is_held = false;
    EXPECT_EQ(update(), ActionState::watch_over);
    EXPECT_TRUE(creature->frame->is(SceneFrame::hidden));
}

TEST_F(PerformingCharacterTest, HitsLeadToAStateOfTheirAction) {
    create(simple_character_create_idler);
    Ptr<ActorRecord> told;
    f32& health = give_health(0);
    // Each row gives the health before a hit of 1 and the state it leads to. A guard without a hit
    // animation goes straight back to chasing, as there is no end to wait for. Minus one as a
    // state means that the reaction wrote none.
    const struct {
        ActionKind kind;
        f32 health;
        bool has_animation;
        ActionState next;
    } hits[] = {
        {ActionKind::path_guard, 2, true, ActionState::guard_hit},
        {ActionKind::path_guard, 2, false, ActionState::guard_chasing},
        {ActionKind::path_guard, 1.4f, true, ActionState::guard_defeated},
        {ActionKind::hero_flee, 1, true, ActionState::flee_defeated},
        {ActionKind::hero_flee, -1, true, ActionState::flee_hit},  // it cannot be hurt
        {ActionKind::stand_and_idle, 1, true, ActionState(-1)},    // the state stays
        {ActionKind::nothing, 2, true, ActionState(89 - 2)},
        {ActionKind(20), 2, true, ActionState(-1)},
    };
    const Ptr<MultiPartModel> animation = action->models->slots[CharacterModel::hit].model;
    for (const auto& [kind, before, has_animation, next] : hits) {
        action->kind = kind;
        action->state = ActionState(-1);
        action->models->slots[CharacterModel::hit].model = has_animation ? animation : nullptr;
        health = before;
        creature->message = {.source = hero, .is_pending = true, .damage = 1};
        hit_reaction_handle(creature, action);
        EXPECT_EQ(action->state, next) << kind;
        // Less than half a point left counts as nothing: 1.4 becomes 0 and not 0.4, while 2
        // becomes 1. A negative health is kept as it is.
        EXPECT_EQ(health, before < 0 ? -1 : before < 1.5f ? 0 : before - 1) << kind;
        EXPECT_TRUE(creature->message.is_held);
        EXPECT_FALSE(creature->message.is_pending || creature->message.source);
    }

    // Patrols take no harm, and guards deal with hits by themselves.
    health = 2;
    creature->message = {.source = hero, .is_pending = true, .damage = 1};
    action->kind = ActionKind::reach_patrol;
    hit_reaction_handle(creature, action);
    EXPECT_FALSE(creature->message.source);
    const auto guard = heap_new<GuardingCharacter>();
    creature->controller = guard;
    guard->phase = GuardingCharacter::acting;
    // The guard holds its action by value, so this is a copy. The reaction must be given the one
    // inside the guard, not `action`, which is no longer what the controller points to.
    guard->action = *action;
    guard->action.kind = ActionKind::path_guard;
    guard->action.hit_class = HitClass::guarding;
    creature->message = {.kind = ActorMessage::hit, .is_pending = true, .damage = 1};
    hit_reaction_handle(creature, Ptr<ActionRecord>::of(guard->action));
    EXPECT_EQ(guard->phase, GuardingCharacter::hit);
    // Covers both the patrol and the guard, since the health was last set before the patrol was
    // hit.
    EXPECT_EQ(health, 2);
}

TEST_F(PerformingCharacterTest, TurnsItsHeadToTheHeroAndBack) {
    constexpr Ptr<const f32> farthest_turn{0x20458C};
    create(simple_character_create_idler);
    const auto turn = [&](bool on, int frames) {
        for (int i = 0; i < frames; ++i) {
            node_turn_update(creature, action, on);
        }
        return action->node_angle;
    };
    scene_frame_move(hero->frame, {30, 0, 50});
    const f32 angle = node_turn_angle_to_hero(creature);
    EXPECT_NEAR(std::fabs(angle), std::atan(0.6), 0.01);
    // The head turns by 0.2 a frame. The angle is about 0.54, so the third step is a shorter one,
    // and ten frames must end exactly on it without overshooting.
    EXPECT_NEAR(turn(true, 1), std::copysign(0.2f, angle), 0.001);
    EXPECT_EQ(turn(true, 10), angle);
    scene_frame_move(hero->frame, {30, 0, -50});
    // With the hero behind, the turn stops at its limit, on the side it had already turned to.
    EXPECT_NEAR(turn(true, 20), std::copysign(*farthest_turn, angle), 0.001);
    EXPECT_FALSE(action->node_is_released);
    // The node is let go only once the head is back at exactly 0.
    EXPECT_EQ(turn(false, 20), 0);
    EXPECT_TRUE(action->node_is_released);
}

TEST_F(PerformingCharacterTest, ScriptsPutItOnItsPath) {
    create(simple_character_create_idler);
    character_placement_on_stroll_path(creature, 1);
    EXPECT_EQ(place_of(creature->frame).x, 0) << "it has no path";
    const auto path = action->path = heap_new<CurvePath>();
    *path = {3, heap_new<Vec4>(3), false};
    path->points[1] = {100, 0, 0, 0};
    path->points[2] = {200, 0, 50, 0};
    // The number loses its fraction and is kept within the three points: 1.9 gives point 1, -0.5
    // the first, and 99 the last, whose x is 200.
    const std::tuple<f32, s8, f32> places[] = {{1.9f, 1, 100}, {-0.5f, 0, 0}, {99, 2, 200}};
    for (const auto& [number, point, x] : places) {
        character_placement_on_stroll_path(creature, number);
        EXPECT_EQ(place_of(creature->frame).x, x);
        EXPECT_EQ(action->data<PathStrollData>().start_point, point);
        EXPECT_EQ(action->state, ActionState::stroll_start);
        character_placement_on_walk_path(creature, number);
        EXPECT_EQ(place_of(creature->frame).x, x);
        EXPECT_EQ(action->data<ScriptedPathWalkData>().start_point, point);
        EXPECT_EQ(action->state, ActionState::walk_start);
    }
}

}  // namespace
