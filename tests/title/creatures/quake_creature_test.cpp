// The large creature that shakes the ground: its places and zone, its ring, its companion and how it lives.
#include "title/creatures/opponents/quake_creature.h"

#include "support/creature_test.h"
#include "title/camera/camera_shake.h"
#include "title/creatures/opponents/quake_companion.h"
#include "title/creatures/opponents/quake_creature_behaviour.h"
#include "title/creatures/opponents/quake_creature_decisions.h"
#include "title/creatures/opponents/quake_creature_targets.h"
#include "title/effects/effect_class.h"
#include "title/effects/rings/quake_ring.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hud/timed_icon.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/navigation/walker_record.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/level_slots.h"

using namespace title;

namespace {

// SetUp prepares the creature but does not create it, because the level, the root object and the
// creature's name decide how it is equipped and some tests change them first. After create() the
// tests work on the record: they set a state or a walker's result, run update() for a frame and
// read the new state. The zone, the quake flag and the carried companion are globals, so they are
// checked apart from the record.
class QuakeCreatureTest : public CreatureTest {
  protected:
    using Record = QuakeCreatureRecord;

    void SetUp() override {
        CreatureTest::SetUp();
        creature->name = quake_creature_name;
        creature->state_target = make_at({0, 0, 0});
        // This creature's path field holds its navigation grid, hence the cast. The grid is empty,
        // so no way can be found on it.
        creature->state_path = heap_new<NavGrid>().as<CurvePath>();
    }

    void create() {
        quake_creature_create(creature);
        record = creature->controller.as<Record>();
        // The record exists only after the creation, so its models are handed out here.
        give_models(record->models);
    }
    Record::State update() {
        quake_creature_update(creature);
        return record->state;
    }

    Ptr<Record> record;
};

TEST_F(QuakeCreatureTest, ShakesTheGroundOnlyInsideItsZone) {
    *quake_is_on = true;
    // Without a zone the answer is no, and the quake flag is left alone.
    EXPECT_FALSE(quake_creature_zone_holds_hero());
    EXPECT_TRUE(*quake_is_on);

    *quake_zone = heap_new<VolumeDef>();
    (*quake_zone)->centre = {10, 0, 0};
    (*quake_zone)->half_extents = {5, 5, 5};
    // With its centre at x 10 and a half extent of 5, the zone reaches from x 5 to x 15, and 14 is
    // inside.
    scene_frame_move(hero->frame, {14, 0, 4});
    EXPECT_TRUE(quake_creature_zone_holds_hero());
    EXPECT_TRUE(*quake_is_on);
    // A place exactly on the border, 10 + 5, counts as outside. Asking from outside also clears
    // the quake flag, so the question has a side effect.
    scene_frame_move(hero->frame, {15, 0, 4});
    EXPECT_FALSE(quake_creature_zone_holds_hero());
    EXPECT_FALSE(*quake_is_on);
}

TEST_F(QuakeCreatureTest, ChoosesTheNearestPlace) {
    create();
    scene_frame_move(hero->frame, {100, 0, 0});
    // Seen from the hero at x 100, the places are 10, 10, 50 and 0 away. The last is the hero
    // himself, who would win if he were added.
    const Ptr<ActorRecord> places[] = {make_at({90, 0, 0}), make_at({110, 0, 0}), make_at({50, 0, 0}), hero};
    // With no places added, the choice falls back on the creature's own target.
    quake_creature_choose_candidate(hero, record);
    EXPECT_EQ(record->chosen_place, creature->state_target);
    for (const Ptr<ActorRecord> place : places) {
        quake_creature_add_candidate(record, place);
    }
    quake_creature_choose_candidate(hero, record);
    EXPECT_EQ(record->chosen_place, places[0]);  // as near as the next one
    // There is room for three, so the fourth is dropped.
    EXPECT_EQ(record->added_place_count, 3);
    EXPECT_EQ(record->mode, Record::calm);

    record->stations[3] = {1, 0, 0};
    record->stations[0] = record->stations[1] = record->stations[2] = record->stations[4] = {2, 0, 0};
    quake_creature_choose_point(record);
    EXPECT_EQ(record->chosen_station, Ptr<Vec3>::of(record->stations[3]));
    for (Vec3& station : record->stations) {
        station = {1e15f, 0, 0};
    }
    // All stations are now too far away to be taken, and the earlier choice stands.
    quake_creature_choose_point(record);
    EXPECT_EQ(record->chosen_station, Ptr<Vec3>::of(record->stations[3]));
}

TEST_F(QuakeCreatureTest, IsEquippedForItsLevel) {
    *root_object = make_actor("root");
    const Ptr<ObjectTypeDef> type = (*root_object)->definition;
    type->volume_count = 3;
    type->volumes = heap_new<VolumeDef>(3);
    // Two volumes share the zone's name, and the later one is used.
    type->volumes[0].name = type->volumes[1].name = quake_zone_name;
    type->volumes[2].name = make_text("other");

    *current_level = Level::cutting_lesson;
    create();
    EXPECT_EQ(*quake_zone, type->volumes + 1);
    EXPECT_TRUE(timed_icon_is_up());
    // Which models the creature has depends on the level: the quake here, the taking up of its
    // companion on the other one.
    EXPECT_TRUE(record->models[Record::quake].model);
    EXPECT_FALSE(record->models[Record::take_up].model);
    EXPECT_FALSE(*carried_companion);
    EXPECT_EQ(record->state, Record::starting_to_roam);
    EXPECT_EQ(record->models[Record::stamp].rate, 40);
    // Kept in a variable, because the record that points to the walker is gone after the release.
    const Ptr<WalkerRecord> walker = record->action.walker;
    ASSERT_TRUE(walker);
    quake_creature_release(creature);
    EXPECT_FALSE(heap_is_block(record));
    EXPECT_FALSE(heap_is_block(walker));

    *current_level = Level::night_2;
    create();
    // The global points into the record itself, so the release below has to clear it before it
    // would dangle.
    EXPECT_EQ(*carried_companion, Ptr<QuakeSubRecord>::of(record->companion_state));
    EXPECT_EQ(record->companion_state.state, QuakeSubRecord::taken_up);
    EXPECT_TRUE(record->models[Record::take_up].model);
    EXPECT_FALSE(record->models[Record::quake].model);

    *root_object = make_actor("root of the next level");
    *quake_is_on = true;
    quake_creature_release(creature);
    EXPECT_FALSE(*carried_companion);
    EXPECT_FALSE(*quake_is_on);
    // The new root has no volumes, so the zone must become null instead of keeping the one from
    // the root before.
    create();
    EXPECT_FALSE(*quake_zone);
}

TEST_F(QuakeCreatureTest, BeginsAnewWithItsIcon) {
    // quake_creature_restart takes no argument and finds the creature by its name, so it has to be
    // in the list of named objects.
    named_objects[0] = creature;
    *named_object_count = 1;
    // Spoils the mode and the dismissal first, so the checks show that the restart itself resets
    // them.
    const auto restart = [&] {
        record->mode = 2;
        record->is_dismissed = true;
        quake_creature_restart();
        EXPECT_EQ(record->mode, Record::calm);
        EXPECT_FALSE(record->is_dismissed);
    };
    create();
    *quake_is_on = true;
    *quake_pause = 7;
    restart();
    EXPECT_FALSE(*quake_is_on);
    EXPECT_EQ(*quake_pause, 2);

    *current_level = Level::night_2;
    // On this level the creature goes by another name, which no object has yet, so the call must
    // do nothing.
    quake_creature_restart();  // that of another level
    creature->name = carrying_quake_creature_name;
    ++*loaded_object_count;
    create();
    record->companion_state.companion = make_at({0, 0, 0});
    // A companion that is gone is back in the creature's hold after the restart, and the time away
    // starts from zero.
    record->companion_state.state = QuakeSubRecord::gone;
    record->away_time = 50;
    restart();
    EXPECT_EQ(record->companion_state.state, QuakeSubRecord::taken_up);
    EXPECT_EQ(record->away_time, 0);
}

TEST_F(QuakeCreatureTest, WaitsForItsModels) {
    create();
    creature->class_number = ObjectClass::liftable;
    CharacterModelSlot& slot = record->action.models->slots[CharacterModel::walk];
    // Swaps in a model that is not loaded and keeps the ready one to put back later.
    const Ptr<MultiPartModel> walk = std::exchange(slot.model, heap_new<MultiPartModel>());
    creature->message.is_pending = true;
    EXPECT_EQ(update(), Record::starting_to_roam);
    // The whole update is held up, so the message waits as well and is not lost.
    EXPECT_TRUE(creature->message.is_pending);
    slot.model = walk;
    EXPECT_NE(update(), Record::starting_to_roam);
    EXPECT_FALSE(creature->message.is_pending);
}

TEST_F(QuakeCreatureTest, GoesOnWhereItsWalkHasEnded) {
    create();
    // However the walk ends, whether by time, arrival or obstacle, the creature goes on to idle.
    for (const auto end : {WalkerRecord::out_of_time, WalkerRecord::arrived, WalkerRecord::blocked}) {
        record->state = Record::roaming;
        record->action.walker->state = end;
        EXPECT_EQ(update(), Record::idling) << end;
    }
}

TEST_F(QuakeCreatureTest, ItsRingHitsTheHeroOnce) {
    create();
    const auto ring = heap_new<QuakeRing>();
    ring->worlds[0] = ring->worlds[1] = identity;
    // The ring is put together by hand, so it needs the function through which its state is asked
    // for.
    ring->get_state = phased_effect_get_state;
    ring->scale = 2;
    record->ring = ring;
    scene_frame_move(hero->frame, {0, 0, 200});
    ring->progress = 0.6f;
    EXPECT_FALSE(quake_creature_ring_reaches_hero(creature));  // it does not run
    ring->state = EffectState::running;
    EXPECT_TRUE(quake_creature_ring_reaches_hero(creature));

    // Clears the hero's message before the update, so the result tells of this frame's hit alone.
    const auto hits = [&](f32 progress) {
        ring->progress = progress;
        hero->message = {};
        update();
        return hero->message.is_pending && hero->message.source == creature;
    };
    record->ring_is_running = true;
    // At 0.5 the ring has not reached the hero, at 0.6 it hits him, and at 0.7 it has done so
    // already. The fall back to 0.1 counts as a new ring, which may hit him again at 0.6.
    EXPECT_FALSE(hits(0.5f));
    EXPECT_TRUE(hits(0.6f));
    EXPECT_FALSE(hits(0.7f));
    EXPECT_FALSE(hits(0.1f));
    EXPECT_TRUE(hits(0.6f));
    ring->state = EffectState::idle;
    update();
    EXPECT_FALSE(record->ring_is_running);
}

TEST_F(QuakeCreatureTest, QuakesUntilTheHeroLeavesTheZone) {
    create();
    *quake_zone = heap_new<VolumeDef>();
    (*quake_zone)->half_extents = {50, 50, 50};
    record->state = Record::quaking;
    own_models->show(record->models[Record::quake].model);
    // Frame 5 is before the stamp and frame 30 after it; the ground begins to shake in between.
    own_models->show_frame(5);
    EXPECT_EQ(update(), Record::quaking);
    EXPECT_FALSE(*quake_is_on);
    own_models->show_frame(30);
    update();
    EXPECT_TRUE(*quake_is_on);
    EXPECT_GT(*shake_end, *game_clock);

    // The animation stays past the stamp for another update. A second quake would move the end of
    // the shaking.
    const f32 end = *shake_end;
    update();
    EXPECT_EQ(*shake_end, end);  // one quake for each stamp

    own_models->end();
    EXPECT_EQ(update(), Record::quake_pausing);
    int frames = 0;
    while (update() == Record::quake_pausing) {
        ASSERT_LT(++frames, 1000);
    }
    // The frames counted, times the length of one, give the pause of about two seconds between
    // quakes.
    EXPECT_NEAR(frames * *frame_duration, 2, 0.1);
    EXPECT_EQ(record->state, Record::quaking);
    // The flag is down again until the next stamp.
    EXPECT_FALSE(*quake_is_on);

    // At x 500 the hero is far outside the half extent of 50, so the end of the animation leads to
    // roaming instead of another pause.
    scene_frame_move(hero->frame, {500, 0, 0});
    own_models->end();
    EXPECT_EQ(update(), Record::starting_to_roam);
}

TEST_F(QuakeCreatureTest, SearchesForWhatTheHeroHasThrown) {
    create();
    *follower_phase = FollowerPhase::effect_running;
    *follower_place = {0, 0, 300};
    // The thrown object is heard first; the search starts once the listening animation has ended,
    // and its place is noted then.
    EXPECT_EQ(update(), Record::listening);
    own_models->end();
    EXPECT_EQ(update(), Record::starting_search);
    EXPECT_EQ(record->thrown_object_place.z, 300);
    EXPECT_EQ(update(), Record::turning);  // there is no way to it on an empty grid

    *follower_phase = FollowerPhase::lying;
    // Turns the creature away from where it should look, so that the turn takes some frames.
    record->action.heading = 1;
    int frames = 0;
    while (update() == Record::turning) {
        ASSERT_LT(++frames, 100);
    }
    // Compared exactly: the turn ends on its goal, not merely near it.
    EXPECT_EQ(record->action.heading, record->action.turn_heading);
}

TEST_F(QuakeCreatureTest, ThrowsItsCompanionAtTheHero) {
    *current_level = Level::night_2;
    create();
    scene_frame_move(hero->frame, {0, 0, 500});
    const Ptr<ActorRecord> thrown = make_at({0, 0, 0});
    scene_frame_attach(room->frame, thrown->frame, 0);
    record->companion_state.companion = thrown;
    // Replaces the collision query: the hero is hit as soon as a step of the flight ends beyond z
    // 450, at the end point of that step.
    stand_in(collider_segment_query, [&](const SegmentQuery& query, SegmentHit& hit) {
        hit.object = hero;
        hit.point = {query.end.x, query.end.y, query.end.z};
        return hit.point.z > 450;
    });

    // A companion that is lying does not move, though the flight is updated.
    record->companion_state.state = QuakeSubRecord::lying;
    quake_companion_update_flight();
    EXPECT_EQ(place_of(thrown->frame).z, 0);

    record->companion_state.state = QuakeSubRecord::flying;
    int frames = 0;
    while (record->companion_state.state == QuakeSubRecord::flying) {
        quake_companion_update_flight();
        ASSERT_LT(++frames, 100);
    }
    EXPECT_TRUE(hero->message.is_pending);
    // The hit comes from the thrown companion, not from the creature that threw it.
    EXPECT_EQ(hero->message.source, thrown);
    EXPECT_GT(companion_hit_place->z, 450);
    EXPECT_EQ(record->companion_state.state, QuakeSubRecord::striking);
}

}  // namespace
