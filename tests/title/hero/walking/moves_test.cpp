// How the hero falls, is thrown back, rides and comes back after a knock-down.
#include "support/hero_course.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/collision/collision_query.h"
#include "title/effects/rays/pulsing_wedges.h"
#include "title/effects/screen/screen_fade.h"
#include "title/files/file_stream.h"
#include "title/hero/animations.h"
#include "title/hero/climbing/vertical_ride.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/hurt/health.h"
#include "title/hero/hurt/hit_reaction.h"
#include "title/hero/hurt/hit_reaction_start.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hero/states.h"
#include "title/hero/walking/airborne.h"
#include "title/hero/walking/edge_probe.h"
#include "title/hero/walking/ground_probe.h"
#include "title/hero/walking/movement_step.h"
#include "title/models/animation/pose_object.h"
#include "title/models/multi_part_model.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/room_activation.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/typed_object.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"

using namespace title;

namespace {

using HeroKnockDownTest = HeroTest;

// Health counts in units of 100, and a knock-down spends the one he is in. A full unit is spent as
// well: 200 keeps 1, while 250 and 299 both keep 2. The target becomes the kept units and one
// point more, 2 * 100 + 1 = 201, so even 50 leaves him with 1. From 0 it stays 0.
TEST_F(HeroKnockDownTest, TakesTheSpentUnitOfHealth) {
    const struct {
        f32 health;
        u8 kept;
        f32 rest;
    } cases[] = {{250, 2, 201}, {299, 2, 201}, {200, 1, 101}, {50, 0, 1}, {0, 0, 0}};
    // The maximum lies above the largest case, 299, so that it cuts none of them short.
    player_progress->maximum_health = 300;
    for (const auto& [health, kept, rest] : cases) {
        // Health and target are both set anew in each round, because the round before has moved
        // the target.
        player_progress->health = *hero_health_target = health;
        hero_knock_down_start();
        EXPECT_EQ(*kept_health_units, kept) << health;
        EXPECT_NEAR(*hero_health_target, rest, 0.01) << health;
    }
}

// The start lowers the target by a unit, so 300 at the end shows that the return raised it again.
TEST_F(HeroKnockDownTest, LeavesFullHealthFullAfterAnEarlierLoss) {
    player_progress->maximum_health = 300;
    // The next line overwrites both health values, so only something else that this loss leaves
    // behind could spoil the result.
    hero_health_change(-0.5f);  // in the game before
    player_progress->health = *hero_health_target = 300;
    hero_knock_down_start();
    *fade_is_drawn = true;
    hero_knock_down_update();
    // Several frames give the health time to drift if its target was not put back to 300. A single
    // step might be too small to tell.
    for (int frame = 0; frame < 10; ++frame) {
        hero_health_update();
    }
    EXPECT_EQ(player_progress->health, 300);
}

// Each update does at most one step: it waits for the dark picture, then moves him, then waits for
// the room. The states are checked after each call, since moving him too early would show on the
// screen.
TEST_F(HeroKnockDownTest, BringsTheHeroBack) {
    const Ptr<ActorRecord> point = make_actor("point");
    // Both world matrices get the place, so the point is found at z 500 whichever of the two is
    // read.
    point->frame->worlds[0].translation() = point->frame->worlds[1].translation() = {0, 0, 500};
    scene_frame_attach(room->frame, point->frame, 0);
    *level_respawn_point = point;
    player_progress->health = 250;

    hero_knock_down_start();
    screen_fade_start_to_picture(0);  // as a script may do
    // The fade is not drawn yet, so this update must not move him. It only turns the fade back to
    // black, without which the dark picture that he waits for would never come.
    hero_knock_down_update();
    EXPECT_EQ(*knock_down_state, KnockDownState::darkening);
    EXPECT_EQ(*screen_fade_direction, FadeDirection::to_black);
    *fade_is_drawn = true;
    *hero_support = room->frame;
    hero_knock_down_update();
    EXPECT_EQ(*knock_down_state, KnockDownState::moved);
    EXPECT_EQ(place_of(hero->frame).z, 500);
    EXPECT_FALSE(*hero_support) << "a lift on which he fell would take him off again";
    // Two kept units of 100 and a half of 50 make 250, which here happens to be what he had before
    // the fall.
    EXPECT_EQ(player_progress->health, 250);  // two units and the half that everybody gets
    // Without a ready room the state must stay as it is, however often the update runs.
    hero_knock_down_update();
    EXPECT_EQ(*knock_down_state, KnockDownState::moved);  // the room is not ready
    room->is_ready = true;
    hero_knock_down_update();
    EXPECT_EQ(*knock_down_state, KnockDownState::none);

    // A point that is switched off is still used when it is the only one.
    point->flags |= NamedObject::switched_off;
    // He is taken away from z 500 first, otherwise the last check would pass even if nothing had
    // moved him.
    scene_frame_move(hero->frame, {0, 0, 20});
    hero_knock_down_start(false, nullptr);
    *fade_is_drawn = true;
    hero_knock_down_update();
    EXPECT_EQ(place_of(hero->frame).z, 500) << "there is no other place";
}

// Without a point he keeps his place, but the states must still go on to moved, or he would stay
// in the dark for good.
TEST_F(HeroKnockDownTest, StaysWithoutAPlaceToReturnTo) {
    *level_respawn_point = nullptr;
    hero_knock_down_start(false, nullptr);
    *fade_is_drawn = true;
    hero_knock_down_update();
    EXPECT_EQ(place_of(hero->frame).z, 0);
    EXPECT_EQ(*knock_down_state, KnockDownState::moved);
}

using HeroHitTest = HeroTest;

// The throw slows from 200 by 200 a second, so it ends after 1 second, at 200 * 1 - 200 * 1 / 2 =
// 100 along x. The height goes from 0 to the landing height of -50 in the same time.
TEST_F(HeroHitTest, FliesToWhereHeLands) {
    auto& hit = controller->scratch<HeroHitState>();
    controller->state = HeroState::hit;
    hit.start_pose = identity;
    hit.throw_direction = {1, 0, 0};
    hit.throw_speed = 200;
    hit.throw_acceleration = -200;
    hit.landing_height = -50;
    // More frames than the flight needs: he must rest at the landing place and not be drawn back
    // by the negative acceleration.
    for (int i = 0; i < 70; ++i) {
        hero_hit_reaction_update(hero, controller);
    }
    EXPECT_FLOAT_EQ(place_of(hero->frame).x, 100);
    EXPECT_FLOAT_EQ(place_of(hero->frame).y, -50);
    // The way back to his feet takes two animations. The end of the first only starts getting up,
    // still in the hit state, and the end of the second lets him walk.
    end_animation();
    hero_hit_reaction_update(hero, controller);
    EXPECT_TRUE(shows(HeroModel::getting_up));
    EXPECT_EQ(controller->state, HeroState::hit);
    end_animation();
    hero_hit_reaction_update(hero, controller);
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
}

// The same behaviour 36 gives a plain hit from anybody and a shock from something hurled, and a
// beam makes it a shock again. The hurled shock also replaces the damage of 10 bars by 0.35, which
// is 35 points of health.
TEST_F(HeroHitTest, ReactsByWhatHitHim) {
    // Ten bars of 100 are 1000 points, so the health is just enough for the largest change to show
    // in full.
    player_progress->health = player_progress->maximum_health = 1000;
    constexpr ObjectClass anybody{97};
    const struct {
        ObjectClass source;
        u32 behaviour;
        bool is_beam;
        HeroHitState::Kind kind;
        f32 change;  // in bars of 100
    } cases[] = {
        {anybody, 0, false, HeroHitState::thrown_back, -10},
        {anybody, 36, false, HeroHitState::plain, -10},
        {ObjectClass::hurled, 36, false, HeroHitState::shocked, -0.35f},
        {anybody, 36, true, HeroHitState::shocked, -10},
    };
    *pulsing_wedges_node_type = 99;
    *upright_half_extents = {30, 90, 30};
    // Health is not restored between rounds, yet each change is measured from 1000. The third case
    // wants a target of 965 right after one that left it at 0, so the loss must be taken from the
    // health and not from the old target.
    for (const auto& each : cases) {
        const Ptr<ActorRecord> source = make_actor("source");
        source->class_number = each.source;
        source->behaviour_state = Behaviour(each.behaviour);
        hero->message.source = source;
        hero->message.damage = 10;
        // A beam is known by its effect type alone, which has to equal the node type set above.
        hero->message.effect_type = each.is_beam ? 99 : 0;
        hero_hit_reaction_enter(hero, controller);
        EXPECT_EQ(controller->scratch<HeroHitState>().kind, each.kind) << u32{each.source};
        EXPECT_FLOAT_EQ((*hero_health_target - 1000) / 100, each.change) << u32{each.source};
    }
    // The message of the last round, the beam, still stands, so he is shocked again. He starts
    // with a running animation, which the reaction has to stop when the shocked model is missing.
    show(hero_models[HeroModel::walking].model);
    hero_models[HeroModel::shocked].model = nullptr;
    hero_hit_reaction_enter(hero, controller);
    EXPECT_FALSE(actor_is_animated(hero)) << "he waits for no animation that he lacks";
}

// A hit may cost 1 to 5 beans, so 20 become 15 to 19. Fifty rounds make it likely that a loss
// outside this range is noticed.
TEST_F(HeroHitTest, BeansFallOutAsFarAsHeHasThem) {
    const Ptr<ActorRecord> source = make_actor("source");
    source->class_number = ObjectClass::liftable;
    source->behaviour_state = Behaviour::bean_taker;
    hero->message.source = source;
    for (int i = 0; i < 50; ++i) {
        // The count is filled up in each round, otherwise the limits below would fit the first hit
        // only.
        player_progress->bean_count = 20;
        hero_hit_reaction_enter(hero, controller);
        EXPECT_GE(player_progress->bean_count, 15);
        EXPECT_LE(player_progress->bean_count, 19);
    }
    // With nothing to lose the count has to stay at 0 and not pass below it.
    player_progress->bean_count = 0;
    hero_hit_reaction_enter(hero, controller);
    EXPECT_EQ(player_progress->bean_count, 0);
}

// Without health the end of the hit animation leads to a collapse in place of getting up. That
// animation must end as well before the state changes.
TEST_F(HeroHitTest, CollapsesWithoutHealth) {
    auto& hit = controller->scratch<HeroHitState>();
    hit.throw_time = -1;  // no place to land: he is not moved
    player_progress->health = 0;
    end_animation();
    hero_hit_reaction_update(hero, controller);
    EXPECT_TRUE(shows(HeroModel::collapsing_from_hit));
    end_animation();
    hero_hit_reaction_update(hero, controller);
    EXPECT_EQ(controller->state, HeroState::collapsing);
}

TEST_F(HeroHitTest, ShockFollowsItsCurve) {
    // Between two frames the height is blended: 3.2 at 1.5 lies halfway between 2.1 and 4.3, and
    // 1.05 at 58.5 halfway between 2.1 and 0. Frame 59 is the last, and 59.5 checks that nothing
    // is read beyond it.
    const struct { f64 frame, height; } cases[] = {{0, 0}, {1, 2.1}, {1.5, 3.2}, {58.5, 1.05}, {59, 0}, {59.5, 0}};
    for (const auto& [at, height] : cases) {
        show_frame(at);
        EXPECT_NEAR(hero_hit_reaction_sample_height(hero), height, 1e-5) << at;
    }
}

class HeroJumpTest : public HeroCourseTest {
  protected:
    void SetUp() override {
        HeroCourseTest::SetUp();
        *body_depth_unit = 30;
        *safe_fall = 500;
        *landing_damage_factor = 0.1f;
        player_progress->maximum_health = 100;
        // Stands in for the real movement with a flat ground at a height that the tests may change
        // between jumps. Nothing stops him sideways, and he is set exactly on the ground, so
        // heights can be compared without a tolerance.
        stand_in(movement_step_run, [this](Ptr<ActorRecord>, Mat4& place, CharacterMoveRecord& move) {
            place.translation() += move.move;
            if (place.translation().y <= ground) {
                place.translation().y = ground;
                move.result_flags = CharacterMoveRecord::stands_on_ground;
            }
        });
    }

    /// Jumps ahead and returns what the landing leads to.
    u32 jump() {
        HeroAirborneState& body = controller->scratch<HeroAirborneState>();
        const GuestLocal<AirborneRequest> request({AirborneRequest::running_jump, 0, -1, {}});
        hero_airborne_enter(hero, body, *request);
        u32 result = HeroAirborneState::goes_on;
        // Rolling still counts as going on, so the loop has to stop at that phase by itself. The
        // limit of 600 steps turns a jump that never lands into a failed check instead of an
        // endless loop.
        for (int i = 0; i < 600 && result == HeroAirborneState::goes_on && body.phase != HeroAirborneState::rolling;
             ++i) {
            result = hero_airborne_step(hero, body);
        }
        return result;
    }

    f32 ground = 0;
};

TEST_F(HeroJumpTest, LandsAheadRollsOrCollapses) {
    EXPECT_EQ(jump(), HeroAirborneState::has_ended);
    EXPECT_GT(place_of(hero->frame).z, 50);
    EXPECT_EQ(place_of(hero->frame).y, 0);

    // He jumps from where the last jump left him, so the ground lies 400 below him here and 500
    // below him in the next jump, as much as the whole safe fall.
    ground = -400;
    EXPECT_EQ(jump(), HeroAirborneState::goes_on);
    EXPECT_TRUE(shows(HeroModel::landing_roll));
    EXPECT_GT(*hero_health_target, 0);
    // Little health is left, so that the damage of the deeper fall is enough to use it up.
    player_progress->health = 20;
    ground = -900;
    EXPECT_EQ(jump(), HeroAirborneState::collapses) << "what is lost is counted in bars of a hundred";
    EXPECT_LE(*hero_health_target, 0);
}

TEST_F(HeroJumpTest, HangsOnALedgeThatHeReaches) {
    // The ground lies far below the ledge, so that only the hands can end the fall.
    ground = -1000;
    // The name wall already means this new variable inside its own initialiser, so the helper
    // needs its class name in front.
    const Ptr<SceneFrame> wall = build({floor(200, -150, 400, -150), HeroCourseTest::wall(200, -900, -150)});
    collider_gather({}, 1000, controller->colliders, hero);
    controller->climb_up_offset = {0, -270, -60};  // the animation has him the other way round
    controller->state = HeroState::start_airborne;
    controller->airborne_request = {AirborneRequest::running_jump, 0, -1, {}};
    controller->hand_grips[0] = controller->hand_grips[1] = {0, 180, 20};
    for (int i = 0; i < 100 && controller->state != HeroState::start_hanging; ++i) {
        hero_state_run(hero, controller);
    }
    ASSERT_EQ(controller->state, HeroState::start_hanging);
    EXPECT_EQ(controller->ledge_hang.frame, wall);
    // The hands reach 20 ahead and 180 up. With the edge at z 200 and height -150, the body hangs
    // at 200 - 20 = 180 and -150 - 180 = -330.
    EXPECT_NEAR(place_of(hero->frame).z, 180, 0.01);
    EXPECT_NEAR(place_of(hero->frame).y, -330, 0.01);
}

using HeroTravelTest = HeroTest;

TEST_F(HeroTravelTest, GetsOnFromTheTopWhereHeStandsRight) {
    const Ptr<SceneFrame> course = make_frame("pole");
    course->half_extents = {10, 200, 10, 0};
    TravelPose pose{};
    // The pose is filled in even when the answer is no, and the test relies on that to put him in
    // the right place for the second call.
    EXPECT_FALSE(hero_vertical_travel_pose_on_top(hero, controller, course, pose));
    EXPECT_EQ(pose.upper_end, 200);
    EXPECT_EQ(pose.lower_end, -200);
    EXPECT_EQ(pose.kind, 1);
    scene_frame_place(hero->frame, pose.pose);
    EXPECT_TRUE(hero_vertical_travel_pose_on_top(hero, controller, course, pose));
    EXPECT_TRUE(pose.is_allowed);
}

TEST_F(HeroTravelTest, TransfersOnlyBetweenTheEnds) {
    // The ends lie at 1000 and 0. From the middle he may go either way, but not when he is already
    // within 200 of the end he heads for, and not without a direction.
    const struct {
        f32 height;
        s32 direction;
        bool starts;
    } cases[] = {{500, 1, true}, {500, -1, true}, {500, 0, false}, {800, 1, false}, {200, -1, false}};
    auto& travel = controller->scratch<HeroTravelState>();
    travel.upper_pose = travel.lower_pose = identity;
    travel.upper_pose.translation().y = 1000;
    for (const auto& [height, direction, starts] : cases) {
        Mat4 place = identity;
        place.translation().y = height;
        scene_frame_place(hero->frame, place);
        *transfer_step = TransferStep::none;
        hero_vertical_travel_start_transfer(hero, controller, direction);
        EXPECT_EQ(*transfer_step == TransferStep::start, starts) << height << " " << direction;
    }
}

// A transfer that is fading goes on while he rides or is held. In other states, such as walking or
// being knocked down, it must be dropped, or it would move him later.
TEST_F(HeroTravelTest, ForgetsATransferThatHeLeaves) {
    const struct {
        HeroState state;
        bool goes_on;
    } cases[] = {{HeroState::riding, true},
                 {HeroState::held, true},
                 {HeroState::on_foot, false},
                 {HeroState::knocked_down, false}};
    for (const auto& [state, goes_on] : cases) {
        *transfer_step = TransferStep::fading;
        hero_vertical_travel_cancel_transfer(state);
        EXPECT_EQ(*transfer_step, goes_on ? TransferStep::fading : TransferStep::none) << state;
    }
}

using HeroModelsTest = HeroTest;

TEST_F(HeroModelsTest, WaitingEndsWhenAModelHasNoFile) {
    start_resource_cache();
    for (u32 i = 0; i < 150; ++i) {
        // The remainder is taken before the shift, so row i gets the single bit i % 8 and the rows
        // share eight uses.
        Ptr<HeroModelRow>{hero_model_rows.address}[i].uses = 1u << i % 8;
    }
    // Model 5 has use bit 5 and now can never be ready. The wait for all uses must end all the
    // same, and use 1 stays ready because model 5 has no part in it.
    hero_models[5].model->parts->part = nullptr;
    hero_animations_wait(~0u);
    EXPECT_FALSE(hero_animations_ready(~0u, true));
    EXPECT_TRUE(hero_animations_ready(1, true));
    // All eight bits would be 0xFF; without bit 2, which is 4, they are 0xFB.
    EXPECT_EQ(hero_animations_get_mask(), 0xFBu);  // those for flying are loaded only for that
    hero_animations_clear();
    // After clearing nothing is asked for, and the answer is then simply the second argument.
    EXPECT_TRUE(hero_animations_ready(~0u, true));
    EXPECT_FALSE(hero_animations_ready(~0u, false));
    EXPECT_EQ(hero_animations_get_mask(), 0u);
}

using HeroSetupTest = HeroTest;

TEST_F(HeroSetupTest, CreatesTheController) {
    start_resource_cache();
    // He must have no controller yet, so that the one found below is the one created here.
    hero->controller = nullptr;
    const u16 pose_type = static_cast<u16>(typed_object_register_type({}));
    hero->models.pose = typed_object_create(pose_type, sizeof(PoseObject)).as<PoseObject>();
    hero->volume.half_extents = {25, 80, 35};
    hero_controller_create(hero);
    const Ptr<HeroController> created = hero_controller_get();
    ASSERT_TRUE(created);
    EXPECT_EQ(created->state, HeroState::start_on_foot);
    EXPECT_EQ(created->mount_models[1], HeroModel::mounting_high_ledge);
    EXPECT_EQ(created->gap_jump_models[1], HeroModel::second_crossing);
    EXPECT_EQ(upright_half_extents->z, 35);

    // The depth is taken from the hero's volume each time, so 35 becomes 40. The height of 99 and
    // the negative factor are already set and must be kept.
    hero->volume.half_extents.z = 40;  // another hero, of whom the game has noted some numbers before
    upright_half_extents->y = 99;
    *landing_damage_factor = -0.5f;
    hero_controller_create_animations(hero, Ptr<AnimationRange>::of(created->cast_animations[0]));
    EXPECT_EQ(upright_half_extents->z, 40);
    EXPECT_EQ(upright_half_extents->y, 99);
    EXPECT_EQ(*landing_damage_factor, -0.5f);
    EXPECT_EQ(*held_hero, hero);
    hero_controller_destroy(hero);
    EXPECT_FALSE(*held_hero) << "the next level would look at him while it loads";
    EXPECT_FALSE(hero_controller_get());
    *hero_actor = nullptr;
    // Without a hero the question must give nothing and not read through the empty pointer.
    EXPECT_FALSE(hero_controller_get());
}

}  // namespace
