// How the hero hangs from ledges, mounts and crosses to them, makes quick moves, and uses his spell buttons.
#include "support/hero_test.h"
#include "title/actors/actor_record.h"
#include "title/files/file_stream.h"
#include "title/hero/animations.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hero/climbing/hang_placement.h"
#include "title/hero/climbing/ledge_hang.h"
#include "title/hero/controller.h"
#include "title/hero/states.h"
#include "title/hero/touching/action_triggers.h"
#include "title/hero/touching/usable_places.h"
#include "title/hero/update.h"
#include "title/hero/walking/animated_moves.h"
#include "title/hero/walking/dodge.h"
#include "title/input/active_pad.h"
#include "title/level_files/object_type_file.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/movers/object_motion.h"
#include "title/progress/progress_block.h"
#include "title/rooms/level_slots.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_timer_polls.h"
#include "title/script/event_types.h"
#include "title/script/script_machine.h"
#include "title/spells/spell_buttons.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/frame_clock.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"

using namespace title;

namespace {

/// Places that the hero reaches on something that moves and turns meanwhile.
class HeroOnMovingGroundTest : public HeroTest {
  protected:
    void SetUp() override {
        HeroTest::SetUp();
        // The ground hangs below the room's own frame, so that placing it moves whatever is
        // attached to it or measured from it.
        ground = make_frame("ground");
        scene_frame_attach(room->frame, ground, 0);
    }

    // A matrix without any turn, at the given place. Whoever is put there keeps the axes of the
    // frame that the matrix is relative to.
    static Mat4 at(const Vec3& place) {
        Mat4 matrix = identity;
        matrix.translation() = place;
        return matrix;
    }
    /// A quarter turn: what lay ahead lies to the side.
    void turn_ground() { scene_frame_place(ground, moved); }
    // Takes a place given relative to the ground to where it lies after turn_ground(). {10, -100,
    // 5} becomes {105, -80, 290}: the 5 along z now counts along x, the 10 along x counts
    // backwards along z, and the translation is added.
    Vec3 with_ground(const Vec3& place) const { return transform(place, moved); }

    void run() { hero_state_run(hero, controller); }

    // Compares the place of his frame, his root, and not that of his feet. A hundredth is allowed
    // for rounding, and a failure prints where he really is.
    void expect_hero_at(const Vec3& place) const {
        EXPECT_LT(distance(place_of(hero->frame), place), 0.01)
            << place_of(hero->frame).x << " " << place_of(hero->frame).y << " " << place_of(hero->frame).z;
    }

    // The rows are the axes, followed by the translation: the local z axis points along the
    // world's x, the local x axis against the world's z, and y stays upright.
    const Mat4 moved{{{0, 0, -1, 0}, {0, 1, 0, 0}, {1, 0, 0, 0}, {100, 20, 300, 1}}};
    Ptr<SceneFrame> ground;
};

// The placement of a ledge is relative to its frame. With the ground at z 50, a hold at z 5 puts
// him at z 55, and he must keep that hold when the ground moves on.
TEST_F(HeroOnMovingGroundTest, HangsFromIt) {
    scene_frame_place(ground, at({0, 0, 50}));
    controller->ledge_hang = {.kind = LedgeHang::grabs, .placement = at({10, -100, 5}), .frame = ground};
    controller->state = HeroState::start_hanging;
    run();
    EXPECT_EQ(controller->state, HeroState::hanging);
    EXPECT_TRUE(shows(HeroModel::grabbing_ledge));
    expect_hero_at({10, -100, 55});

    *current_level_slot = level_slots;
    // A new frame begins. From here to the check of his place no hero state runs, so the motion
    // update alone has to carry him along.
    ++*frame_stamp;
    turn_ground();
    object_motion_update();
    expect_hero_at(with_ground({10, -100, 5}));
    // His z axis points along the world's x now: he has turned with the ground and was not just
    // moved with it.
    EXPECT_FLOAT_EQ(scene_frame_world(hero->frame).axis(2).x, 1);

    // The grab has to play to its end before the phase changes to hanging. The first run has
    // merely started it.
    end_animation();
    run();
    EXPECT_TRUE(shows(HeroModel::hanging));
    EXPECT_EQ(controller->scratch<HeroHangState>().phase, HeroHangState::hanging);
}

// Starts in the middle of the climb by filling in the scratch state, so every place in it has to
// be given: start, shift and target are relative to the ground.
TEST_F(HeroOnMovingGroundTest, ClimbsUpOnIt) {
    auto& hang = controller->scratch<HeroHangState>();
    controller->state = HeroState::hanging;
    hang = {.phase = HeroHangState::climbing,
            .frame_inverse = identity,
            .climb_target = at({0, 150, 40}),
            .climb_start = at({0, 30, 10}),
            .climb_shift = {0, 120, 0},
            .frame = ground};
    show(hero_models[HeroModel::climbing_up].model);
    turn_ground();
    // At an eighth of the animation half of the climb's shift is done: 30 + 120 / 2 = 90. At half
    // of the animation it is complete, at 30 + 120 = 150.
    show_frame(TestModels::last_frame / 8.0f);
    run();
    expect_hero_at(with_ground({0, 90, 10}));
    show_frame(TestModels::last_frame / 2.0f);
    run();
    expect_hero_at(with_ground({0, 150, 10}));

    // While he turns round to stand, his root stays where the animation has left it.
    end_animation();
    run();
    expect_hero_at(with_ground({0, 150, 10}));
    // The turned ground alone would give 1 here. The minus sign shows the half turn that is added
    // when he gets up.
    EXPECT_FLOAT_EQ(scene_frame_world(hero->frame).axis(2).x, -1) << "he stands the other way round";
    EXPECT_TRUE(shows(HeroModel::standing));
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
}

// The fall moves him by the drop's shift: half of -60 at frame 6, all of it at frame 12. The
// landing at -200 is not where his root is put, neither during the fall nor after touching down.
TEST_F(HeroOnMovingGroundTest, DropsFromIt) {
    auto& hang = controller->scratch<HeroHangState>();
    controller->state = HeroState::hanging;
    hang = {.phase = HeroHangState::dropping,
            .landing = at({0, -200, 0}),
            .drop_start = at({0, 0, 0}),
            .drop_shift = {0, -60, 0},
            .frame = ground};
    show(hero_models[HeroModel::dropping].model);
    show_frame(6);
    run();
    expect_hero_at({0, -30, 0});
    show_frame(12);
    // The falling animation is stopped here, so that the next run finds it over and passes on to
    // touching down.
    multi_part_model_stop(hero->models.last_played);
    run();
    expect_hero_at({0, -60, 0});
    EXPECT_EQ(hang.phase, HeroHangState::touching_down);
    turn_ground();  // is not his any more
    end_animation();
    run();
    expect_hero_at({0, -60, 0});
    // He has made a half turn, away from the wall. Had he turned with the ground as well, his z
    // axis would lie along x and this part would be 0.
    EXPECT_FLOAT_EQ(scene_frame_world(hero->frame).axis(2).z, -1);
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
}

// The placement at the wall is relative to the same frame as the hang. The hero is put exactly
// where the turned ground is, so that he starts from its origin.
TEST_F(HeroOnMovingGroundTest, ShiftsBackToTheWallHeFellFrom) {
    auto& hang = controller->scratch<HeroHangState>();
    controller->state = HeroState::hanging;
    controller->wall_placement.placement = at({0, 100, -10});
    hang = {.phase = HeroHangState::hanging, .frame_inverse = identity, .frame = ground, .can_shift_to_wall = true};
    turn_ground();
    scene_frame_place(hero->frame, moved);
    // Pushing up is the request. It leads back to the wall here because the hang says that he can
    // shift there.
    pad_control(move_vertical_control).value = 1;
    run();
    EXPECT_TRUE(shows(HeroModel::shifting_to_wall));
    // The first run starts the animation without moving him. By half of the animation the shift is
    // complete, at {90, 120, 300} in the world.
    expect_hero_at(moved.translation());
    show_frame(TestModels::last_frame / 2.0f);
    run();
    expect_hero_at(with_ground({0, 100, -10}));
    end_animation();
    run();
    // Both flags have to be set at the end, so that the wall he has come back to counts as found
    // and as pressed.
    EXPECT_TRUE(controller->wall_placement.is_found && controller->wall_is_pressed);
}

// Both moves split the way in two: the state shifts his root to the target less what the animation
// carries him, and the rest is added when the animation is over. For the mount, z 80 - 50 = 30 is
// reached first and then 80, each seen from the ground.
TEST_F(HeroOnMovingGroundTest, MountsAndCrossesToIt) {
    const Vec3 carried{0, 0, 50};  // by the animation itself
    controller->mount_models[1] = HeroModel::mounting_high_ledge;
    controller->mount_offsets[1] = carried;
    controller->gap_jump_models[1] = HeroModel::second_crossing;
    controller->gap_jump_offsets[1] = carried;
    // Frame 45, which is shown below, lies beyond both of these frames, so the whole shift of the
    // jump must be done by then.
    controller->gap_jump_frames[2] = 20;
    controller->gap_jump_frames[3] = 40;
    // The mode 1 in both targets picks the entries at index 1 above. The frame's world is noted as
    // identity, which has to agree with where the ground is when a move starts.
    controller->ledge_target = {.mode = 1, .placement = at({0, 120, 80}), .frame = ground, .frame_world = identity};
    controller->edge_target = {.placement = at({0, 20, 250}), .mode = 1, .frame_world = identity, .frame = ground};
    const struct {
        HeroState start;
        HeroModel model;
        Vec3 target;
    } cases[] = {{HeroState::start_mounting, HeroModel::mounting_high_ledge, {0, 120, 80}},
                 {HeroState::start_crossing, HeroModel::second_crossing, {0, 20, 250}}};
    for (const auto& [start, model, target] : cases) {
        // The case before has left the ground turned and the hero at his target. Both go back, or
        // the noted frame world would no longer fit.
        scene_frame_place(ground, identity);
        scene_frame_place(hero->frame, identity);
        controller->state = start;
        run();
        // The state that carries a move out directly follows the one that starts it, so one check
        // serves both cases.
        EXPECT_EQ(controller->state, start + 1);
        EXPECT_TRUE(shows(model));
        expect_hero_at({});
        // The ground turns after the start. A target worked out once in world space would now be
        // wrong by the whole turn.
        turn_ground();
        show_frame(45);
        run();
        expect_hero_at(with_ground(target - carried));
        end_animation();
        run();
        expect_hero_at(with_ground(target));
        EXPECT_EQ(controller->state, HeroState::start_on_foot);
    }
}

using HeroMoveTest = HeroTest;

// He stands at the offered placement early in the push, while the object still rests. The slider
// is started somewhere after frame 10 and by frame 30, and it has to get the index from the offer.
TEST_F(HeroMoveTest, PushesAnObjectAside) {
    const Ptr<SceneFrame> object = make_frame("object");
    controller->slide_offer = {.placement = identity, .frame = object, .index = 3};
    controller->slide_offer.placement.translation() = {0, 0, 40};
    controller->state = HeroState::start_sliding_object;
    hero_state_run(hero, controller);
    show_frame(10);
    hero_state_run(hero, controller);
    EXPECT_FLOAT_EQ(place_of(hero->frame).z, 40);
    EXPECT_EQ(*slider_phase, PlaceMotion::none);
    show_frame(30);
    hero_state_run(hero, controller);
    EXPECT_EQ(*slider_phase, PlaceMotion::start);
    EXPECT_EQ(*slider_index, 3);
    end_animation();
    hero_state_run(hero, controller);
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
}

// The way to the target is 100, of which the animation itself covers 70. The state shifts him by
// the remaining 30, so he is at 15 halfway, and at 100 once the animation's own part is added at
// the end.
TEST_F(HeroMoveTest, MakesAQuickMoveAndAimsAgain) {
    constexpr auto second_dodge = HeroModel(HeroModel::first_dodge + 2);
    const struct {
        s8 entry;
        HeroModel offered, model;
        f32 halfway, end;
    } cases[] = {{2, second_dodge, second_dodge, 15, 100},
                 {-1, {}, HeroModel::failed_dodge, 0, 0},
                 {2, HeroModel(150), HeroModel::failed_dodge, 0, 0}};
    for (const auto& [entry, offered, model, halfway, end] : cases) {
        // Each case measures z from the origin, so he has to be put back there first.
        scene_frame_place(hero->frame, identity);
        controller->dodge_models[2] = offered;
        controller->dodge_offsets[2] = {0, 0, 70};
        controller->dodge = {.entry = entry, .target = identity};
        controller->dodge.target.translation() = {0, 0, 100};
        controller->state = HeroState::start_dodging;
        hero_state_run(hero, controller);
        EXPECT_TRUE(shows(model));
        show_frame(TestModels::last_frame / 2.0f);
        hero_state_run(hero, controller);
        EXPECT_FLOAT_EQ(place_of(hero->frame).z, halfway);
        EXPECT_EQ(controller->state, HeroState::dodging);
        end_animation();
        hero_state_run(hero, controller);
        EXPECT_FLOAT_EQ(place_of(hero->frame).z, end);
        EXPECT_TRUE(shows(HeroModel::aiming));
        EXPECT_EQ(controller->state, HeroState::start_aiming);
    }

    // Without a model there is no animation whose end could be awaited. The very first run has to
    // go on to aiming.
    hero_models[HeroModel::failed_dodge].model = nullptr;
    controller->dodge.entry = -1;
    controller->state = HeroState::start_dodging;
    hero_state_run(hero, controller);
    EXPECT_EQ(controller->state, HeroState::start_aiming) << "a level without the animation must not hold him";
}

// One binding is scanned with changing types, shapes and places. An event is posted when the
// action button is pressed, a target exists and the place is within reach. The limits are strict:
// 99 is within a reach of 100, but 100 is not.
TEST_F(HeroMoveTest, PressesTriggersWithinReach) {
    *action_near_object_event = 7;
    *action_in_volume_event = 8;
    const auto volume = heap_new<VolumeDef>();
    const auto binding = heap_new<EventBinding>();
    *binding = {.is_active = true, .group = level_slots, .watched = volume.address};
    binding->script = heap_new<ScriptProgram>();
    const auto bindings = heap_new<Ptr<EventBinding>>();
    *bindings = binding;
    level_slots[0].binding_count = 1;
    level_slots[0].bindings = bindings;
    level_slots[0].pending_events = heap_new<PendingEvent>(25);
    *level_slot_count = 1;
    const Ptr<ActorRecord> lever = make_actor("lever");

    // The box is turned by a quarter: its long side points to z.
    const Vec3 turned[] = {{0, 0, -1}, {0, 1, 0}, {1, 0, 0}};
    std::ranges::copy(turned, volume->axes);
    // The first extent of 50 runs along z and the last one of 20 along x. So 49 on z is inside the
    // box and 49 on x is outside. For the ball, the limit is 50.
    volume->half_extents = {50, 10, 20};
    const struct {
        u16 type;
        VolumeDef::Shape shape;
        Vec3 place;
        bool has_target, is_posted;
    } cases[] = {
        {7, VolumeDef::ball, {0, 0, 99}, true, true},     {7, VolumeDef::ball, {0, 0, 100}, true, false},
        {8, VolumeDef::ball, {0, 0, 49}, true, true},     {8, VolumeDef::ball, {0, 0, 50}, true, false},
        {8, VolumeDef::box, {0, 0, 49}, true, true},      {8, VolumeDef::box, {49, 0, 0}, true, false},
        {8, VolumeDef::Shape(1), {0, 0, 0}, true, false}, {7, VolumeDef::ball, {0, 0, 0}, false, false},
        {9, VolumeDef::ball, {0, 0, 0}, true, false},
    };
    for (const auto& [type, shape, place, has_target, is_posted] : cases) {
        binding->type = type;
        binding->target = has_target ? lever : nullptr;
        // The reach is kept as the bits of a float in a whole word. The volume cases do not depend
        // on it: there, 50 is already too far.
        binding->first_parameter.words[0] = std::bit_cast<u32>(100.0f);
        volume->shape = shape;
        scene_frame_move(lever->frame, place);
        // Posted events add up, so the count has to go back to 0 before each case.
        level_slots[0].pending_count = 0;
        // Being within reach is not enough. The scan must post nothing until the button is
        // pressed.
        pad_control(action_control).press = 0;
        hero_action_trigger_scan(hero);
        EXPECT_EQ(level_slots[0].pending_count, 0);
        pad_control(action_control).press = 1;
        hero_action_trigger_scan(hero);
        EXPECT_EQ(level_slots[0].pending_count, is_posted) << type << " " << shape << " " << place.z;
    }

    // After a damaged event file, the number can be that of the timer, which watches a time.
    *event_types = heap_new<EventType>(9);
    *event_type_count = 9;
    (*event_types)[8].poll = event_poll_timer;
    // The target, its place and the pressed button would all allow an event now. The type's poll
    // function alone tells that the watched field holds a time, and the bits of -1 must not be
    // followed as an address.
    binding->type = 8;
    binding->watched = std::bit_cast<u32>(-1.0f);
    level_slots[0].pending_count = 0;
    hero_action_trigger_scan(hero);
    EXPECT_EQ(level_slots[0].pending_count, 0);
}

class HeroSpellButtonTest : public HeroTest {
  protected:
    // Each of the three buttons has its own control, and the vessels' fills are cells of their own
    // that the controller points to.
    void SetUp() override {
        HeroTest::SetUp();
        *first_spell_control = PadControl::x;
        *second_spell_control = PadControl::y;
        *third_spell_control = PadControl::b;
        controller->first_vessel_fill = heap_new<f32>();
        controller->second_vessel_fill = heap_new<f32>();
        controller->state = HeroState::on_foot;
    }

    // Puts the action on the second button and presses that one, so the entry at index 1 and the
    // control y belong together in the checks below. He is set on foot before each press, as an
    // earlier one may have changed his state.
    HeroState press(u8 action) {
        player_progress->spell_buttons[1] = action;
        pad_control(second_spell_control).press = 1;
        controller->state = HeroState::on_foot;
        hero_spell_button_dispatch(hero, controller);
        return controller->state;
    }
};

TEST_F(HeroSpellButtonTest, DoesWhatLiesOnTheButton) {
    *first_spell_gate = heap_new<f32>();
    **first_spell_gate = 1;
    EXPECT_EQ(press(Item::throwable), HeroState::start_throwing);
    EXPECT_EQ(controller->thrown.control, PadControl::y);
    EXPECT_EQ(press(Item::follower), HeroState::start_throwing_follower);
    *follower_phase = FollowerPhase::lying;
    // While the follower is lying about he cannot be thrown again, and the press leaves the hero
    // on foot.
    EXPECT_EQ(press(Item::follower), HeroState::on_foot);
    EXPECT_EQ(press(Spell::unlock), HeroState::start_unlocking);
    EXPECT_EQ(controller->unlock_spell_control, PadControl::y);
    // Each row holds the action on the button and the spell that must come of it. An action that
    // stands for no spell starts no cast.
    const u8 spells[][2] = {
        {Spell::cutting, Spell::cutting}, {Item::every_button, Spell::knock_back}, {20, Spell::none}};
    for (const auto& [action, spell] : spells) {
        // A cast that was started stays in its phase, as no state runs here to finish it. Without
        // going back to idle the next row would not start fresh.
        controller->cast_phase = CastPhase::idle;
        controller->spell = Spell::none;
        EXPECT_EQ(press(action), HeroState::on_foot);
        EXPECT_EQ(controller->spell, spell);
        EXPECT_EQ(controller->cast_phase, spell ? CastPhase::starting : CastPhase::idle);
    }
    EXPECT_EQ(controller->cast_control, PadControl::y);
}

// A vessel is full at 2. At 1.5 the press does nothing; at 2 it takes the fill down to 1, clears
// the button and starts the use of the item.
TEST_F(HeroSpellButtonTest, EmptiesAFullVessel) {
    *controller->first_vessel_fill = 1.5f;
    *drain_time = -1;
    EXPECT_EQ(press(Item::full_first_vessel), HeroState::on_foot);
    *controller->first_vessel_fill = 2;
    EXPECT_EQ(press(Item::full_first_vessel), HeroState::start_using_item);
    EXPECT_EQ(*controller->first_vessel_fill, 1);
    EXPECT_EQ(controller->used_item, u32{Item::full_first_vessel});
    EXPECT_EQ(player_progress->spell_buttons[1], 0);
    EXPECT_EQ(*drain_time, 1);

    *drain_time = -1;
    *controller->second_vessel_fill = 2;
    EXPECT_EQ(press(Item::full_second_vessel), HeroState::start_using_item);
    EXPECT_EQ(*controller->second_vessel_fill, 1);
    // Emptying the second vessel leaves the drain time alone, unlike the first one, which sets it
    // to 1.
    EXPECT_EQ(*drain_time, -1);
}

// What counts is the name of the room frame that the hero hangs below. The same press does nothing
// until that frame bears the right name.
TEST_F(HeroSpellButtonTest, FliesOnlyInOneRoom) {
    constexpr Ptr<char> flight_room_name{0x200C60};
    EXPECT_FALSE(hero_spell_button_flight_allowed());
    EXPECT_EQ(press(Item::flight), HeroState::on_foot);
    room->frame->name = flight_room_name;
    EXPECT_TRUE(hero_spell_button_flight_allowed());
    EXPECT_EQ(press(Item::flight), HeroState::start_flying);
    // Cut off from the room's frame he is in no room at all, and the check has to say no instead
    // of looking for a name.
    scene_frame_unlink(hero->frame, room->frame);
    EXPECT_FALSE(hero_spell_button_flight_allowed());
}

}  // namespace
