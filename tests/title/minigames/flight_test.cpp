// The hero's flight: its begin and end, the hoops that he flies through, its courses and what scripts tune.
#include "app/pad_mapping.h"
#include "hle/extras.h"
#include "support/hero_course.h"
#include "support/hero_test.h"
#include "title/actors/actor_record.h"
#include "title/characters/patrols/patrol.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/screen/screen_fade.h"
#include "title/hero/animations.h"
#include "title/hero/hurt/health.h"
#include "title/hero/states.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/levels/level_content.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/minigames/flight_commands.h"
#include "title/minigames/flight_course.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_defaults.h"
#include "title/minigames/flight_driver.h"
#include "title/minigames/flight_movement.h"
#include "title/minigames/flight_rider.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/flight_steering.h"
#include "title/minigames/guide_chase.h"
#include "title/minigames/hoop_course.h"
#include "title/models/animation/pose_object.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/sound/music_cue.h"
#include "title/sound/music_track.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"

using namespace title;

namespace {

// Gives the flight what a level would provide: a table of named objects with the hero in it, a
// level object whose definition can take paths and links, and the default tuning. The courses find
// their guides, hoops and paths by name, so each test adds what its course looks for before
// setting it up.
class FlightTest : public HeroTest {
  protected:
    void SetUp() override {
        HeroTest::SetUp();
        math_set_up();
        *course_entries = heap_new<CourseEntry>(hoop_limit + 1);
        hero->name = hero_object_name;
        // The hero is entered by hand like everything else, since the courses look objects up in
        // this table.
        enter(hero);
        level = add("");
        flight_defaults_apply();
    }

    static void enter(Ptr<ActorRecord> object) {
        // The index kept in the object must equal its slot in the table, so it is read before the
        // count goes up.
        object->table_index = static_cast<u16>(*named_object_count);
        named_objects[(*named_object_count)++] = object;
    }
    /// An object whose frame is an effect without a class.
    Ptr<ActorRecord> add_effect(const std::string& name) {
        const auto object = make_actor(name.c_str());
        // Replaces the plain frame from make_actor, because hoops are effects. Both world matrices
        // have to be filled in by hand, and the new frame must be the one that is attached to the
        // room.
        object->frame = heap_new<CommandedEffect>();
        object->frame->worlds[0] = object->frame->worlds[1] = identity;
        scene_frame_attach(room->frame, object->frame, 0);
        enter(object);
        return object;
    }
    /// The flight has released the hero's models, whose files the test does not have.
    void load_models() {
        // Fills every slot and not just those a test shows, as the flight picks its rows by
        // itself. It has to come after flight_start, which would release the models again.
        for (HeroModelSlot& slot : hero_models) {
            slot.model = models->make();
        }
    }
    Ptr<ActorRecord> add(const std::string& name) {
        const auto object = make_actor(name.c_str());
        scene_frame_attach(room->frame, object->frame, 0);
        enter(object);
        return object;
    }

    /// A straight path of the level along z, with a point every 1000 units.
    void add_path(Ptr<char> name) const {
        constexpr u32 points = 100;
        ObjectTypeDef& type = *level->definition;
        if (!type.paths) {
            // The room for eight paths is made with the first one and does not grow, so a test can
            // add eight at most.
            type.paths = heap_new<TypePath>(8);
        }
        TypePath& path = type.paths[type.path_count++];
        path.name = name;
        path.path.point_count = points;
        path.path.points = heap_new<Vec4>(points);
        for (u32 i = 0; i < points; ++i) {
            // Since the points are 1000 apart, a place on the path reads directly as a parameter:
            // z = 6000 is point 6.
            path.path.points[i] = {0, 0, static_cast<f32>(i) * 1000, 0};
        }
    }

    /// Flies the hero to a place and lets the hoops know.
    void fly_to(const Vec3& place) const {
        // Places him directly instead of flying, so that a test decides exactly on which side of a
        // hoop he is at each update.
        scene_frame_move(hero->frame, place);
        hoop_course_update(hero, controller);
    }

    FlightRecord& flight() const { return controller->flight; }

    Ptr<ActorRecord> level;
};

TEST_F(FlightTest, HoopsFollowEachOtherAlongThePath) {
    std::vector<Ptr<ActorRecord>> hoops;
    for (int i = 1; i <= 3; ++i) {
        // The names count from 1, as do the entries of the course. That is why the set-up makes
        // one entry more than the limit.
        hoops.push_back(add_effect(hoop_name_prefix.get() + std::to_string(i)));
    }
    add_path(second_hoop_path_name);
    hoop_course_start(GuestText("another"));
    EXPECT_EQ(*hoop_count, 3);
    EXPECT_EQ(*course_is_idle, 0);
    const auto z = [&](int index) { return (*course_entries)[index].placement.translation().z; };
    EXPECT_GT(z(2), z(1));
    // The hoops are spread evenly along the path. The tolerance of 10 leaves room for rounding on
    // the curve.
    EXPECT_NEAR(z(3) - z(2), z(2) - z(1), 10);

    fly_to({0, 0, z(1) - 50});
    EXPECT_EQ(*hoop_score, 0);
    // Kept now, because a hoop that has been passed is moved to the end of the row and its old
    // place is lost.
    const f32 first = z(1), last = z(3);
    fly_to({0, 0, first + 1});
    EXPECT_EQ(*hoop_score, 1);
    EXPECT_EQ(*hoop_streak, 1);
    EXPECT_EQ(*current_hoop, 2);
    // Three hoops serve a course of any length: hoop 1 now lies beyond hoop 3, by the same gap as
    // between 2 and 3.
    EXPECT_NEAR(z(1) - last, last - z(2), 10) << "it is the last one now";
    EXPECT_EQ(flight().streak_speed, *base_flight_speed + *streak_speed_gain);

    // Passes the plane of hoop 2 but 2000 units to the side. The score stays, the streak is lost,
    // and the course goes on to the next hoop.
    fly_to({2000, 0, z(2) + 1});
    EXPECT_EQ(*hoop_score, 1) << "he has missed it";
    EXPECT_EQ(*hoop_streak, 0);
    *boost_is_enabled = 1;
    for (int i = 0; i < 6; ++i) {
        fly_to({0, 0, z(*current_hoop) + 1});
    }
    // Six hits in a row follow the miss. The score counts all of them, 1 + 6 = 7, while the streak
    // stands at 5 and has brought the boost.
    EXPECT_EQ(*hoop_streak, 5);
    EXPECT_EQ(flight().boost, FlightRecord::streak_boost);
    EXPECT_EQ(*hoop_score, 7);

    flight_course_stop();
    EXPECT_EQ(*course_is_idle, 1);
    EXPECT_TRUE(hoops[0]->flags & NamedObject::switched_off);
}

TEST_F(FlightTest, ACourseWithoutItsPathDoesNotStart) {
    add_effect("hoop1");
    hoop_course_start(GuestText("another"));
    // Hoops alone are not enough: without a path to set them on, the course stays idle instead of
    // starting half made.
    EXPECT_EQ(*course_is_idle, 1);
}

TEST_F(FlightTest, BeginsInTheAirOrOnTheGround) {
    constexpr Ptr<const f32> take_off_height{0x1FAC10};
    // The four modes pair two choices. Modes 0 and 2 begin with the take-off and modes 1 and 3 in
    // full flight, and mode 3 alone leaves him at the height where he was.
    const struct {
        s32 mode;
        FlightRecord::State state;
        u32 flags;
        int row;
        f32 height;
    } cases[] = {
        {0, FlightRecord::taking_off, FlightRecord::start_flags, 50, *take_off_height},
        {1, FlightRecord::flying, FlightRecord::start_flags | FlightRecord::flies_freely, 55, *take_off_height},
        {2, FlightRecord::taking_off, FlightRecord::took_off_fast, 50, *take_off_height},
        {3, FlightRecord::flying, FlightRecord::is_fast, 56, 0},
    };
    for (const auto& [mode, state, flags, row, height] : cases) {
        controller->state = HeroState::on_foot;
        // Every case starts on foot at the origin, so the height checked below is exactly what
        // flight_start has added.
        scene_frame_move(hero->frame, {});
        flight_start(hero, mode);
        EXPECT_EQ(controller->state, HeroState::flying);
        EXPECT_EQ(flight().state, state) << mode;
        EXPECT_EQ(flight().flags, flags) << mode;
        EXPECT_EQ(flight().animation, hero_models + row) << mode;
        EXPECT_EQ(place_of(hero->frame).y, height) << mode;
    }
    // With 0 he lands first. With 1, as below, the flight is cut short and waits at once for the
    // models of the walking hero.
    flight_end(hero, 0);
    EXPECT_EQ(flight().state, FlightRecord::landing);
    const GuestText flyer_name("part9");
    const Ptr<SceneFrame> flyer = make_actor("flyer")->frame;
    flyer->name = flyer_name;
    // The part must hang below the hero's frame, where the flight finds it by its name, hides it
    // at the end and shows it at the next start.
    scene_frame_attach(hero->frame, flyer, 0);
    flight_end(hero, 1);
    EXPECT_EQ(flight().state, FlightRecord::waiting_for_models);
    EXPECT_TRUE(flyer->is(SceneFrame::hidden));
    flight_start(hero, 0);
    EXPECT_FALSE(flyer->is(SceneFrame::hidden)) << "he flies again before he could walk";
}

TEST_F(FlightTest, TheStickIsForStepsOnlyWhereTheHeroWalks) {
    const auto walks = [] {
        // The flag is worked out from the state of the game only when it is noted, so that has to
        // happen before each reading.
        hle::note_game_state();
        return app::hero_walks.load();
    };
    EXPECT_TRUE(walks());
    flight_start(hero, 1);
    EXPECT_FALSE(walks());
    // Being on the ground is not enough. While he pushes something, or while the camera looks
    // around, the stick does not steer his steps either.
    controller->state = HeroState::pushing;
    EXPECT_FALSE(walks());
    controller->state = HeroState::on_foot;
    *camera_mode = CameraMode::look_around;
    EXPECT_FALSE(walks());
    *camera_mode = CameraMode::follow;
    EXPECT_TRUE(walks());
}

TEST_F(FlightTest, TheHeroLandsAndWalksOn) {
    flight_start(hero, 1);
    flight_end(hero, 0);
    *flight_ground_height = 12;
    flight_driver_update();
    // The models come after the first update, so that the update can choose the animation without
    // them. Row 51 is then shown by hand as the one being played.
    load_models();
    show(hero_models[51].model);
    EXPECT_EQ(flight().state, FlightRecord::touching_down);
    flight_driver_update();
    // A further update changes nothing while the animation still runs: only its end leads from
    // touching down to finishing.
    EXPECT_EQ(flight().state, FlightRecord::touching_down);
    end_animation();
    flight_driver_update();
    EXPECT_EQ(flight().state, FlightRecord::finishing);
    EXPECT_EQ(place_of(hero->frame).y, 12);
    flight_driver_update();
    // The driver does not put him on foot itself. It sets start_on_foot and leaves the rest to the
    // state that follows.
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
}

TEST_F(FlightTest, LandsWithoutModelsThatHaveNoFile) {
    flight_start(hero, 1);
    load_models();
    for (u32 i = 0; i < 150; ++i) {
        // With every bit of uses set, no test for a single use can leave a row out, so all models
        // count when the flight checks whether they are loaded.
        Ptr<HeroModelRow>{hero_model_rows.address}[i].uses = ~0u;
    }
    const auto animation = heap_new<PoseAnimation>();
    const auto file = heap_new<ResourceRecord>();
    animation->file = file;
    // Just this one model gets a file. The others have none and must not hold him back, or he
    // would wait forever for something that cannot arrive.
    hero_models[3].model->parts->part = animation;
    hero_models[3].model->parts->entry->kind = MultiPartEntry::skeleton;
    // Both states wait for the same thing: while the file is loading he keeps flying, and in the
    // first update after it has loaded he starts on foot.
    for (const auto state : {FlightRecord::finishing, FlightRecord::waiting_for_models}) {
        controller->state = HeroState::flying;
        flight().state = state;
        file->state = ResourceRecord::loading;
        flight_driver_update();
        EXPECT_EQ(controller->state, HeroState::flying);
        file->state = ResourceRecord::loaded;
        flight_driver_update();
        EXPECT_EQ(controller->state, HeroState::start_on_foot);
    }
}

TEST_F(FlightTest, ACourseWithoutItsPathLetsTheHeroFlyFreely) {
    const Ptr<ActorRecord> guide = add(guided_course_guide_name.get());
    scene_frame_move(guide->frame, {0, 0, 70});
    // The guide is there but its path is not. The set-up has to bear that, and the first update
    // drops the hero's path as well.
    guided_course_set_up();
    flight_start(hero, 1);
    *follows_hero_path = 1;
    flight_driver_update();
    EXPECT_EQ(*follows_hero_path, 0);
    // The guide keeps its place, as there is nothing along which it could be moved.
    EXPECT_EQ(place_of(guide->frame).z, 70);
}

TEST_F(FlightTest, ABounceEndsWithItsAnimation) {
    flight_start(hero, 1);
    load_models();
    show(hero_models[59].model);
    flight().state = FlightRecord::drifting_off;
    flight().velocity = {0, 0, 10};
    flight().yaw_rate = 1;
    flight().boost = FlightRecord::kept_boost;
    *hoop_streak = 2;
    flight_bounce_update(hero, controller);
    // One update makes four steps with the velocity of 10, which gives 40. The velocity loses a
    // tenth, from 10 to 9, once in the whole update and not in each step.
    EXPECT_NEAR(place_of(hero->frame).z, 40, 0.01) << "four steps in a frame";
    EXPECT_NEAR(flight().velocity.z, 9, 0.001);
    EXPECT_NEAR(std::abs(flight().bank), 0.2f, 0.001) << "it changes only little by little";
    EXPECT_EQ(flight().state, FlightRecord::drifting_off);
    end_animation();
    flight_bounce_update(hero, controller);
    EXPECT_EQ(flight().state, FlightRecord::flying);
    EXPECT_EQ(flight().boost, FlightRecord::no_boost);
    EXPECT_EQ(flight().velocity.z, 0);
    // The bounce costs him the boost and his drift but not the streak: with two hoops the speed is
    // the base plus twice the gain.
    EXPECT_EQ(flight().streak_speed, *base_flight_speed + 2 * *streak_speed_gain);
}

TEST_F(FlightTest, WhatHeMeetsThrowsHimOff) {
    // Points into the same record that the loop below overwrites, so every case is seen through
    // it.
    const auto self = Ptr<FlightRecord>::of(flight());
    using enum SurfaceFlags::SurfaceFlag;
    // The ground throws him off only if he is both fast and steep: speed 5 with pitch 1 does it,
    // speed 1 or pitch 0.3 does not. A wall does so even at speed 0, and with undo the move is
    // also reported as taken back.
    const struct {
        u32 met;
        f32 speed, pitch;
        bool is_undone;
        u32 contacts;
    } cases[] = {
        {0, 5, 1, false, 0},
        {near_ground, 5, 1, false, FlightRecord::is_near_ground},
        {SurfaceFlag::ground, 5, 1, false, FlightRecord::dives_into_ground},
        {SurfaceFlag::ground, 1, 1, false, 0},
        {SurfaceFlag::ground, 5, 0.3f, false, 0},
        {wall, 0, 0, false, FlightRecord::touches_surface},
        {wall | undo, 0, 0, true, FlightRecord::touches_surface | FlightRecord::move_was_undone},
    };
    for (const auto& [met, speed, pitch, is_undone, contacts] : cases) {
        // Assigning the whole record also clears the fields that are not named, so nothing of one
        // case reaches the next.
        flight() = {.state = FlightRecord::flying, .speed = speed, .pitch = pitch, .contacts = 0};
        EXPECT_EQ(flight_contact_apply(*self, met), is_undone) << met;
        EXPECT_EQ(flight().contacts, contacts) << met;
        // Being near the ground is a mere notice. Any other contact bit means that he is thrown
        // off and starts to drift.
        const bool bounces = contacts & ~u32{FlightRecord::is_near_ground};
        EXPECT_EQ(flight().state, bounces ? FlightRecord::drift_start : FlightRecord::flying) << met;
    }
}

TEST_F(FlightTest, HisPathHoldsHim) {
    Mat4 place = identity;
    place.translation() = {100, 0, 500};
    Vec3 axis{0, 0, 1};
    flight_movement_hold_to_path(Ptr<FlightRecord>::of(flight()), place, axis, {}, 60);
    // He is 100 from the axis with 60 allowed, so 40 too far. A quarter of that, 10, is taken back
    // at once, which leaves 90.
    EXPECT_NEAR(place.translation().x, 90, 0.01) << "a quarter of the way back";
    // The pull works across the axis alone and does not slow him down along it.
    EXPECT_EQ(place.translation().z, 500);
    // Given anew, so that the second call does not depend on what the first has done with it.
    axis = {0, 0, 1};
    flight_movement_hold_to_path(Ptr<FlightRecord>::of(flight()), place, axis, {}, 95);
    // With 95 allowed, a distance of 90 is inside and nothing is moved.
    EXPECT_NEAR(place.translation().x, 90, 0.01);
}

TEST_F(FlightTest, ScriptsTuneIt) {
    for (int i = 0; i < 130; ++i) {
        flight_skip_list_append(i);
    }
    // The list holds 128 numbers. The last two of the 130 are dropped without harm, and the final
    // slot still has 127.
    EXPECT_EQ(*skipped_point_count, 128);
    EXPECT_EQ(skipped_points[127], 127);
    flight_set_difficulty(-5);
    // Values outside the range are brought to its nearer end: -5 becomes 0 and 7 becomes 2.
    EXPECT_EQ(*flight_difficulty, 0);
    flight_set_difficulty(7);
    EXPECT_EQ(*flight_difficulty, 2);
    const f32 near_distance = *swarm_near_distance;
    flight_set_swarm_speeds(1, 2, 3, 4);
    EXPECT_EQ(*swarm_near_distance, near_distance);
    EXPECT_EQ(*swarm_far_distance, 4);
    flight_set_guide_ranges(2, 7, 300, 300);
    // Both ends are given as 300, which would make a width of zero, so the far one is moved up by
    // 1.
    EXPECT_EQ(*chase_far_lead, 301) << "the chase divides by the width";
    EXPECT_EQ(*chase_low_speed, 7);
    flight_set_pitch_limits(0, 1, 2, 3);
    // The script gives the lower limit as a positive number, and it is kept as a negative one: 3
    // becomes -3.
    EXPECT_EQ(*lowest_pitch, -3);

    level->definition->link_count = 1;
    // The level needs both a link with the name of the event and a binding to go with it, since
    // the end of the countdown shows itself by making that binding active.
    level->definition->links = heap_new<TypeLink>();
    level->definition->links->name = event_type_53_name;
    level->event_bindings = heap_new<EventBinding>();
    flight_course_restart(1);
    EXPECT_EQ(flight().state, FlightRecord::flying);
    // The countdown takes 400 steps. After 399 the event is still silent, and the next step sets
    // it off.
    for (int i = 0; i < 399; ++i) {
        flight_restart_countdown_step(hero);
    }
    EXPECT_EQ(level->event_bindings->is_active, 0);
    flight_restart_countdown_step(hero);
    EXPECT_EQ(level->event_bindings->is_active, 1);
}

TEST_F(FlightTest, TheChaseGivesBackWhatItTook) {
    add("guide 3");
    add("swarm 1");
    add("swarm 45");
    for (int i = 1; i <= 5; ++i) {
        add_effect(swarm_hoop_prefix.get() + std::to_string(i));
    }
    add_path(hero_track_name);
    add_path(make_text("way"));
    const GuestText guide("guide 3"), way("way");
    // Counted after the objects, paths and names have been made, so that any difference at the end
    // comes from the course itself.
    const u32 blocks = heap()->block_count;
    swarm_course_set_up(guide, way);
    // A script may set the course up twice. The second time must give back or reuse what the first
    // took, or the count of blocks at the end would not match.
    swarm_course_set_up(guide, way);
    EXPECT_EQ(*course_type, CourseType::swarm);
    // The members are kept from 0, so "swarm 45" is at 44 and "swarm 2", which was not added,
    // leaves a null at 1.
    EXPECT_TRUE((*swarm_objects)[44]);
    EXPECT_FALSE((*swarm_objects)[1]);
    const auto sound = heap_new<ObjectSound>();
    *guide_sound = sound;
    // The sound is put on the list by hand, as if it were playing. The list refers to it without
    // owning it, so the test frees it itself.
    list_node_insert(*playing_object_sounds, sound->sound_node, sound);

    flight_course_tear_down();
    EXPECT_EQ(*course_type, CourseType::none);
    EXPECT_FALSE(*swarm_objects);
    EXPECT_FALSE(playing_object_sounds->first) << "the guide is heard no more";
    *guide_sound = sound;
    list_node_insert(*playing_object_sounds, sound->sound_node, sound);
    flight_defaults_restore();
    EXPECT_FALSE(playing_object_sounds->first) << "nor when a script ends the chase by the defaults";
    // This block was made after the count and has to go before the comparison.
    heap_free(sound);
    EXPECT_EQ(heap()->block_count, blocks);
    // Tearing down once more, when no course is left, must do no harm.
    flight_course_tear_down();
}

TEST_F(FlightTest, IsHeardNoMoreWhenAScriptHasEndedIt) {
    music_track_list_create();
    for (const char* const name : {"flight 2", "chase"}) {
        music_track_add(GuestText(name), MusicTrack::streamed);
    }
    // flight_end alone does not finish the change: the state is set by hand and run once, in place
    // of the driver that would wait for the models.
    const auto end = [&] {
        flight_end(hero, 1);
        controller->state = HeroState::start_on_foot;  // once his models are there
        hero_state_run(hero, controller);
    };
    const auto begin = [&] {
        controller->state = HeroState::start_flying;
        hero_state_run(hero, controller);
    };
    begin();
    EXPECT_TRUE(*has_global_cue);
    const auto wind = heap_new<ObjectSound>();
    flight_sounds[1] = wind;
    *flight_sound_is_on = 1;
    // As with the guide's sound, the wind is made to play by hand: it needs its place in
    // flight_sounds, its flag and its node on the list.
    list_node_insert(*playing_object_sounds, wind->sound_node, wind);
    end();
    EXPECT_FALSE(*has_global_cue);
    EXPECT_FALSE(playing_object_sounds->first);
    // If the flag stayed set, the next flight would take the wind for playing and not start it.
    EXPECT_EQ(*flight_sound_is_on, 0) << "the next flight begins it anew";

    begin();
    // The cue now belongs to somebody else, so the end of the flight must compare it with its own
    // and leave it alone.
    music_cue_set_global(GuestText("chase"));
    end();
    EXPECT_TRUE(*has_global_cue) << "other music goes on";
}

TEST_F(FlightTest, IsForgottenWithTheLevelsContent) {
    *hero_trail = *guide_trail = hero;
    // Read before any script has changed it, as the value that must come back.
    const f32 usual_yaw_push = *yaw_push;
    flight_set_yaw_limits(1, 1);
    // The second change must not take the values of the first for the usual ones, or the release
    // would bring back 1 instead of the default.
    flight_set_yaw_limits(2, 1);
    *flight_music_plays = *restart_countdown = 1;
    // The trails point to objects of the level, which go away with its content, so they must be
    // null afterwards.
    level_content_release_all();
    EXPECT_EQ(*flight_music_plays, 0);
    EXPECT_EQ(*restart_countdown, 0);
    EXPECT_EQ(*yaw_push, usual_yaw_push);
    EXPECT_FALSE(*hero_trail);
    EXPECT_FALSE(*guide_trail);
}

TEST_F(FlightTest, TheGuideKeepsAheadAndDropsHoops) {
    add("guide 3");
    add("swarm 1");
    for (int i = 1; i <= 5; ++i) {
        add_effect(swarm_hoop_prefix.get() + std::to_string(i));
    }
    add_path(hero_track_name);
    add_path(make_text("way"));
    swarm_course_set_up(GuestText("guide 3"), GuestText("way"));
    flight_start(hero, 1);
    hero_health_reset();
    for (int frames = 0; frames < 300; ++frames) {
        // He is put 20 units further in each frame, whatever the driver made of his place before.
        // After 300 frames he is at 299 * 20 = 5980.
        scene_frame_move(hero->frame, {0, 0, static_cast<f32>(frames * 20)});
        flight_driver_update();
    }
    // 5980 units on a path with a point every 1000 give a parameter of 5.98.
    EXPECT_NEAR(*hero_track_parameter, 6, 0.5);
    EXPECT_NEAR(*dropped_hoop_count, 6, 1);
    EXPECT_GT(place_of((*flight_guide)->frame).z, place_of(hero->frame).z);
    EXPECT_GT(*hoop_score, 0);
    EXPECT_LT(*guide_lead_goal, 0.4f) << "hoops bring him nearer";
}

TEST_F(FlightTest, TheSwarmWearsHimDownUntilHeBeginsAgain) {
    constexpr int most_frames = 5 * 1800;
    add("guide 3");
    for (int i = 1; i <= 45; ++i) {
        // All 45 start 300 units behind him, side by side from x = 20 to x = 900, so they have to
        // catch up before they can hurt him.
        scene_frame_move(add("swarm " + std::to_string(i))->frame, {static_cast<f32>(i * 20), 0, -300});
    }
    for (int i = 1; i <= 5; ++i) {
        add_effect(swarm_hoop_prefix.get() + std::to_string(i));
    }
    add_path(hero_track_name);
    add_path(make_text("way"));
    swarm_course_set_up(GuestText("guide 3"), GuestText("way"));
    // Overrides the tuning so that the swarm can reach him. It has to follow the set-up of the
    // course and come before the flight begins.
    flight_set_swarm_speeds(5, 6, 0, 600);
    flight_set_guide_ranges(30, 40, 0, 5000);
    flight_start(hero, 1);
    hero_health_reset();
    const f64 health = hero_health_get();
    bool was_hurt = false, has_restarted = false;
    for (int frames = 0; frames < most_frames && !has_restarted; ++frames) {
        flight_driver_update();
        hero_health_update();
        was_hurt |= hero_health_get() < health / 2;
        *fade_is_drawn = true;
        // Health above half says something only after it has been below. The rise then shows that
        // the course has begun again with new health.
        has_restarted = was_hurt && hero_health_get() > health / 2;
    }
    EXPECT_TRUE(has_restarted);
}

TEST_F(FlightTest, EachGuideFliesAlongItsPath) {
    // The set-ups differ in their parameters, so each is wrapped in a lambda without captures,
    // which turns into the same plain function pointer.
    const struct {
        Ptr<char> guide, path;
        void (*set_up)();
    } cases[] = {
        {guided_course_guide_name, guided_course_path_name, [] { guided_course_set_up(); }},
        {gate_guide_name, gate_path_1_name, [] { gate_course_set_up(); }},
        {chase_course_guide_name, chase_course_path_name, [] { chase_course_set_up(0); }},
    };
    // These are there for all three rounds, as some courses look for a second flyer, a rival or a
    // second path in addition to their guide.
    add(second_flyer_name.get());
    add("gate a1");
    add_path(gate_path_2_name);
    for (const auto& [name, path, set_up] : cases) {
        const Ptr<ActorRecord> guide = add(name.get());
        add_path(path);
        set_up();
        flight_start(hero, 1);
        for (int frames = 0; frames < 120; ++frames) {
            // The hero hardly moves, from 0 to 119 in all, so the guide gets along its path by its
            // own flight.
            scene_frame_move(hero->frame, {0, 0, static_cast<f32>(frames)});
            flight_driver_update();
        }
        EXPECT_GT(place_of(guide->frame).z, 20) << name.get();
        // Each round has to end its course, or the next set-up would meet the guide and the
        // settings of the last one.
        flight_course_tear_down();
        EXPECT_TRUE(guide->flags & NamedObject::switched_off) << name.get();
    }
}

TEST_F(FlightTest, ALostRaceBeginsAgain) {
    add(gate_guide_name.get());
    const Ptr<ActorRecord> rival = add("gate a1");
    add_path(gate_path_1_name);
    add_path(gate_path_2_name);
    gate_course_set_up();
    flight_start(hero, 1);
    scene_frame_move(hero->frame, {0, 0, 500});
    flight_driver_update();
    // Two updates let the race begin and the rival leave its start, while the hero stays where he
    // was put.
    flight_driver_update();
    EXPECT_GT(place_of(rival->frame).z, 0);
    EXPECT_GT(place_of(hero->frame).z, 400);
    // Set by hand to make the next update treat the race as lost. The hero then goes back from
    // beyond 400 to below 100, flies on at once, and the value itself starts again below 1.
    gate_values_1[0] = 99;
    flight_driver_update();
    EXPECT_LT(place_of(hero->frame).z, 100);
    EXPECT_EQ(flight().state, FlightRecord::flying);
    EXPECT_LT(gate_values_1[0], 1);
}

TEST_F(FlightTest, FliesWhereThePlayerSteers) {
    flight_start(hero, 1);
    const Ptr<InputControl> controls = (*active_pad)->controls;
    controls[*action_control].value = 1;
    const auto fly = [&] {
        for (int frames = 0; frames < 60; ++frames) {
            flight_driver_update();
        }
        return place_of(hero->frame);
    };
    // The two are worked out in order: the start is copied before fly() moves him.
    const Vec3 start = place_of(hero->frame), ahead = fly();
    EXPECT_GT(ahead.z, start.z + 100);
    // Compared exactly: with the stick in the middle, nothing may push him aside.
    EXPECT_EQ(ahead.x, start.x);
    controls[*move_horizontal_control].value = 1;
    fly();
    EXPECT_GT(flight().yaw, 0.5);
    // The stick is held at its full value for 60 frames, and still the rate of turning may not
    // pass its limit.
    EXPECT_LE(flight().yaw_rate, *yaw_rate_limit);
}

TEST_F(FlightTest, HoversUntilThePlayerSteers) {
    flight_start(hero, 1);
    flight().state = FlightRecord::hover_start;
    // The start state lasts for one update and then turns into hovering.
    flight_driver_update();
    EXPECT_EQ(flight().state, FlightRecord::hovering);
    load_models();
    flight().playing_random_model = hero_models[55].model;
    flight_driver_update();
    const f32 height = place_of(hero->frame).y;
    flight_driver_update();
    // Hovering is not standing still: his height changes from frame to frame although the state
    // remains.
    EXPECT_NE(place_of(hero->frame).y, height);
    EXPECT_EQ(flight().state, FlightRecord::hovering);
    (*active_pad)->controls[*move_vertical_control].value = 1;
    flight_driver_update();
    EXPECT_EQ(flight().state, FlightRecord::flying);
}

/// In a hall of 2000 units each way.
class FreeFlightTest : public HeroCourseTest {
  protected:
    void SetUp() override {
        HeroCourseTest::SetUp();
        math_set_up();
        hero->name = hero_object_name;
        *course_is_idle = 1;
        // Floor, ceiling and walls are built apart from each other. The corners written out here
        // run so that, by the right-hand rule, each face looks into the hall.
        build({floor(-1000, 0, 1000, 0)});
        build({{{{-1000, 2000, 1000}, {-1000, 2000, -1000}, {1000, 2000, -1000}, {1000, 2000, 1000}}}});
        build({wall(1000, 0, 2000),
               {{{1000, 0, -1000}, {1000, 2000, -1000}, {-1000, 2000, -1000}, {-1000, 0, -1000}}},
               {{{1000, 0, 1000}, {1000, 2000, 1000}, {1000, 2000, -1000}, {1000, 0, -1000}}},
               {{{-1000, 0, -1000}, {-1000, 2000, -1000}, {-1000, 2000, 1000}, {-1000, 0, 1000}}}});
        put_hero({0, 500, 0});
        flight_defaults_apply();
        // Mode 1 puts him in flight without a take-off. The speeds are set after it, since they
        // would otherwise be overwritten, and so are the models.
        flight_start(hero, 1);
        *base_flight_speed = flight().streak_speed = 20;
        for (HeroModelSlot& slot : hero_models) {
            slot.model = models->make();
        }
        press(1);
    }

    // Holds the action button at a value until the next call, so one press lasts over any number
    // of frames.
    static void press(f32 value) { (*active_pad)->controls[*action_control].value = value; }
    void fly(int frames) const {
        for (; frames > 0; --frames) {
            flight_driver_update();
        }
    }
    FlightRecord& flight() const { return controller->flight; }
    // The flight keeps a pointer to the slot it plays, so the row is known from its place in
    // hero_models.
    bool shows_row(s32 row) const { return flight().animation == hero_models + row; }
};

TEST_F(FreeFlightTest, SlidesAlongWallsAndBouncesOffOnesAhead) {
    // 0.9 is a turn of about 52 degrees from +z towards +x, so he meets the side wall at a slant
    // and slides on along it.
    flight().yaw = 0.9f;
    fly(90);
    EXPECT_EQ(flight().state, FlightRecord::flying);
    // He is stopped by his own half width and not by his centre.
    EXPECT_NEAR(place_of(hero->frame).x, 1000 - half_width, 5);
    const f32 along = place_of(hero->frame).z;
    fly(5);
    EXPECT_GT(place_of(hero->frame).z, along + 50);

    put_hero({0, 500, 800});
    controller->state = HeroState::flying;
    // Now he heads straight for the wall at z = 1000, with 200 units to go, and a slide is no
    // longer possible.
    flight().yaw = 0;
    for (int frames = 0; flight().state != FlightRecord::drifting_off; ++frames) {
        // Ends the test if the bounce does not come, where the loop would otherwise run on for
        // ever.
        ASSERT_LT(frames, 60);
        fly(1);
    }
    const f32 wall = place_of(hero->frame).z;
    fly(3);
    EXPECT_LT(place_of(hero->frame).z, wall - 10);
}

TEST_F(FreeFlightTest, LandsOnTheGround) {
    put_hero({0, 30, 0});
    press(0);
    fly(1);
    EXPECT_TRUE(flight().contacts & FlightRecord::is_near_ground);
    // Landing takes one update down to the ground, the end of the animation, and one more update
    // that sets his feet on the floor.
    flight_end(hero, 0);
    fly(1);
    end_animation();
    fly(1);
    EXPECT_NEAR(feet().y, 0, 0.1);
}

TEST_F(FreeFlightTest, ShowsWhatHeDoes) {
    fly(2);
    // The row follows what he is told: 54 with the button held, 67 with the stick to the left as
    // well, and 55 when both are let go.
    EXPECT_TRUE(shows_row(54));
    push_stick(-1, 0);
    fly(1);
    EXPECT_TRUE(shows_row(67));
    push_stick(0, 0);
    press(0);
    fly(1);
    EXPECT_TRUE(shows_row(55));

    // A boost without the button leads to gliding on. It is used up when that animation ends, and
    // he flies as usual again.
    flight().boost = FlightRecord::streak_boost;
    fly(1);
    EXPECT_EQ(flight().state, FlightRecord::gliding_on);
    end_animation();
    fly(1);
    EXPECT_EQ(flight().state, FlightRecord::flying);
    EXPECT_EQ(flight().boost, FlightRecord::no_boost);
}

TEST_F(FreeFlightTest, StaysInTheHallForMinutes) {
    constexpr int minutes = 5, frames_in_minute = 1800;
    // He gets a new random order every 50 frames, 180 in all, with the button held in about four
    // out of five.
    for (int frames = 0; frames < minutes * frames_in_minute; ++frames) {
        if (frames % 50 == 0) {
            push_stick(random_f32() * 2 - 1, random_f32() * 2 - 1);
            press(random_f32() > 0.2f ? 1.0f : 0.0f);
        }
        if (frames % 20 == 0) {
            // No animation ends by itself here. Without this, a bounce or a glide would last for
            // the rest of the test.
            end_animation();
        }
        fly(1);
        const Vec3& place = place_of(hero->frame);
        // One unit of tolerance on each side of the hall allows for rounding. Anything beyond
        // means that he has passed through a wall, the floor or the ceiling, and the frame is
        // named in the failure.
        ASSERT_LT(std::abs(place.x), 1001) << frames;
        ASSERT_LT(std::abs(place.z), 1001) << frames;
        ASSERT_GT(place.y, -1) << frames;
        ASSERT_LT(place.y, 2001) << frames;
    }
}

}  // namespace
