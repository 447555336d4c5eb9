// Effects that a level keeps ready, and the projectiles that fly with them.
#include "title/spells/projectile_slots.h"

#include "support/heap_test.h"
#include "title/actors/actor_record.h"
#include "title/effects/borrowed_effects.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/particles/particle_burst.h"
#include "title/effects/shared_effect_pool.h"
#include "title/effects/spells/fire_spell_ball.h"
#include "title/effects/spells/spell_cloud.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/bolt_slots.h"
#include "title/spells/effect_flight.h"
#include "title/spells/launched_spells.h"
#include "title/spells/lent_effects.h"
#include "title/spells/named_effects.h"
#include "title/spells/swept_hit_probe.h"
#include "title/spells/unlock_spell_effect.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// The state that get_state reports for each effect whose hook points to it. SetUp leaves it alone,
// so a test whose outcome depends on it has to set it first.
u32 effect_state;
u32 get_state(Ptr<EffectObject>) {
    return effect_state;
}
GUEST_FUNCTION(sub_001ED900, get_state);

// The commands in the order they were given, by whichever effect got them. The effect and the time
// passed along are dropped, so a test with two effects can only tell how many commands there were,
// not who received them.
std::vector<EffectCommand> commands;
void note_command(Ptr<EffectObject>, EffectCommand command, f32) {
    commands.push_back(command);
}
GUEST_FUNCTION(sub_001ED910, note_command);

// Builds a world with a hero at its origin, a home for resting effects, and one effect that the
// first projectile slot has already found. Tests of other spells place further effects with
// add_effect and then run that spell's own update, which is what makes its slots find them.
class ProjectileTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        commands.clear();
        node_type_start_module();
        world = create("world", sizeof(SceneFrame));
        home = create("home", sizeof(SceneFrame));
        const Ptr<ActorRecord> hero = heap_new<ActorRecord>();
        hero->frame = create("hero", sizeof(SceneFrame));
        hero->volume.half_extents = {1, 1, 1};
        scene_frame_attach(world, hero->frame, 0);
        *hero_actor = hero;
        // It reads hits_wall at every call, so a test can raise a wall between two updates. The
        // hit itself stays unfilled.
        stand_in(collider_segment_query, [this](const SegmentQuery&, SegmentHit&) { return hits_wall; });
        projectile_slots_init();
        // This update runs before the level has an effect and the next one after it got one: a
        // slot that found nothing must look again.
        projectile_slots_update();
        effect = add_effect(first_projectile_name);
        projectile_slots_update();
        ASSERT_EQ(launched_projectiles[0].effect, effect);
    }

    // A larger size makes room for types that begin with a SceneFrame, such as the effects below.
    static Ptr<SceneFrame> create(const char* name, u32 size) {
        return scene_frame_create(GuestText(name), *plain_node_type, size);
    }

    /// Places an effect in the level as its files do it.
    Ptr<EffectObject> add_effect(Ptr<char> name) {
        // Room for the larger of the two types, because a test may treat the same frame as a
        // SpellCloud.
        const u32 size = std::max(sizeof(FireSpellBall), sizeof(SpellCloud));
        const auto frame = create("effect", size).as<CommandedEffect>();
        frame->get_state = get_state;
        frame->command = note_command;
        scene_frame_attach(home, frame, 0);
        // Slots look for the name without its prefix, while the object in the level carries both,
        // so the prefix is put in front here.
        const std::string full_name = &*placed_effect_prefix + std::string(&*name);
        const Ptr<NamedObject> object = heap_new<NamedObject>();
        // One byte more than the text, for the closing zero. The copy below does not write that
        // zero, so the byte must be zero when heap_new hands it over.
        object->name = heap_new<char>(static_cast<u32>(full_name.size() + 1));
        full_name.copy(object->name.get(), full_name.size());
        object->frame = frame;
        // The object goes to the old end of the list and the count rises with it, so that a search
        // by name reaches it.
        named_objects[(*named_object_count)++] = object;
        return frame;
    }

    /// Lets a flight lead to a place in its next frame.
    static void fly_to(EffectControllerSlot& flight, const Vec3& place) {
        // The place serves as direction and the distance is 1, so their product is the place
        // itself: {200, 0, 0} times 1 is x = 200. Speed 0 adds nothing to it in the update that
        // follows.
        flight.launch_direction = {place.x, place.y, place.z, 1};
        flight.travelled = 1;
        flight.speed = flight.blend_length = 0;
    }

    void launch() { projectile_slots_launch(home, nullptr, 0, 0, nullptr, 0, 1); }

    Ptr<SceneFrame> world, home;
    Ptr<EffectObject> effect;
    bool hits_wall = false;
};

TEST_F(ProjectileTest, FliesUntilItHits) {
    // Each row gives the commands expected after a launch and one update. With nothing in the way
    // the flight goes on, a wall stops it, a place a million units out brings a hold instead of a
    // stop, and a place on the hero stops it and leaves him a message.
    const struct {
        Vec3 place;
        bool hits_wall;
        std::vector<EffectCommand> commands;
        bool hits_hero;
    } cases[] = {
        {{200, 0, 0}, false, {EffectCommand::start}, false},
        {{200, 0, 0}, true, {EffectCommand::start, EffectCommand::stop}, false},
        {{1e6, 0, 0}, false, {EffectCommand::start, EffectCommand::hold}, false},
        {{0, 0, 0}, false, {EffectCommand::start, EffectCommand::stop}, true},
    };
    // The rows share one slot, so each round has to bring it back to ready; otherwise the launch
    // of the next row would find nothing to send.
    for (const auto& flight : cases) {
        commands.clear();
        effect_state = EffectState::running;
        launch();
        // A launch takes the effect out of its home and hangs it into the world.
        EXPECT_EQ(effect->parent_link()->frame, world);
        launch();  // no other is ready
        fly_to(launched_projectiles[0], flight.place);
        hits_wall = flight.hits_wall;
        projectile_slots_update();
        EXPECT_EQ(commands, flight.commands);
        // The row that hits the hero stands last. The loop does not reset his message, so a row
        // after it that expects none would still see this one.
        EXPECT_EQ((*hero_actor)->message.is_pending, flight.hits_hero);
        // The effect still reports that it is running, so one more update must not take it home,
        // whether it was stopped or not.
        projectile_slots_update();
        EXPECT_EQ(effect->parent_link()->frame, world) << "it still ends";
        // The first row has met nothing so far and gets its wall here. After that, each row only
        // waits for its effect to become idle.
        hits_wall = true;
        fly_to(launched_projectiles[0], flight.place + Vec3{9, 0, 0});
        projectile_slots_update();
        // Only an idle effect goes home, and with that its slot is ready again.
        effect_state = EffectState::idle;
        projectile_slots_update();
        EXPECT_EQ(effect->parent_link()->frame, home);
        EXPECT_EQ(launched_projectiles[0].state, FlightState::ready);
    }
}

// A heading without length gives the flight no way to go, and it must end all the same instead of
// holding its slot for good.
TEST_F(ProjectileTest, EndsWhenAimedAtItsStart) {
    launch();
    EffectControllerSlot& flight = launched_projectiles[0];
    flight.start = {500, 0, 0, 1};
    flight.launch_direction = flight.heading = {0, 0, 0, 1};
    flight.speed = 1;
    u32 frames = 0;
    // The limit turns a flight without end into a failed check, with the number of frames in its
    // message, instead of a test that hangs.
    for (; flight.state == FlightState::flying && frames < 10'000; ++frames) {
        projectile_slots_update();
    }
    EXPECT_EQ(flight.state, FlightState::ending) << "after " << frames;
}

// Slots keep plain references to actors. When an actor is freed, each reference to it has to
// become null, while one to a living actor must stay.
TEST_F(ProjectileTest, ForgetsReleasedObjects) {
    const Ptr<ActorRecord> gone = heap_new<ActorRecord>();
    // The same memory as hero_aimed_slots[0], seen as the EffectControllerSlot at its start, which
    // gives access to aiming_actor and target.
    const auto aimed = Ptr<EffectControllerSlot>{hero_aimed_slots.address};
    hero_aimed_slots[0].companion = gone;
    aimed->aiming_actor = knock_back_slots[0].aiming_actor = gone;
    // The hero lives on, so this reference shows that the slot is not simply wiped.
    aimed->target = *hero_actor;
    knock_back_slots[0].target = gone;
    {
        // The guard lasts for this block only: heap_free runs under it, and the checks come after
        // its end.
        const Release release;
        heap_free(gone);
    }
    EXPECT_FALSE(hero_aimed_slots[0].companion);
    EXPECT_FALSE(aimed->aiming_actor);
    EXPECT_EQ(aimed->target, *hero_actor);
    EXPECT_FALSE(knock_back_slots[0].aiming_actor);
    EXPECT_FALSE(knock_back_slots[0].target);
}

// A spell takes its effect from the level's named effects, and while it flies nobody else can
// borrow that one. It goes back once it is idle.
TEST_F(ProjectileTest, SpellsBorrowTheirEffects) {
    named_effects_reset();
    const Ptr<EffectObject> lent = add_effect(found_effect_1_name);
    named_effects_update();
    lent_effect_reset();
    lent_effect_launch(effect, nullptr, 1, true, nullptr, 0, 1);
    // The level has a single named effect and the spell holds it, so there is nothing left to
    // lend.
    EXPECT_FALSE(named_effect_borrow(0));
    EXPECT_EQ(lent->parent_link()->frame, world);
    effect_state = EffectState::running;
    hits_wall = true;
    fly_to(flying_effects[0], {200, 0, 0});
    // The first update strikes the wall; the second finds the flight already ending and must not
    // send another stop.
    lent_effect_update();
    lent_effect_update();
    EXPECT_EQ(commands, (std::vector{EffectCommand::start, EffectCommand::stop}));
    effect_state = EffectState::idle;
    lent_effect_update();
    EXPECT_EQ(lent->parent_link()->frame, home);
    EXPECT_EQ(named_effect_borrow(0), lent);
}

TEST_F(ProjectileTest, SpellsBurstInTheirColour) {
    bool strikes = false;
    stand_in(swept_hit_probe_run, [&](Ptr<SceneFrame>, const Vec3&, const Vec3&, Vec4*, u32) { return strikes; });
    const auto cloud = add_effect(GuestText("launched 1")).as<SpellCloud>();
    cloud->cloud.cloud.sprites = heap_new<Sprite>();
    // The larger colour part, 0x33, is 51, and 51 / 255 is the strength of 0.2 expected below.
    // Measured against that largest part it becomes 51 / 51, the 1 expected in the burst's colour.
    cloud->cloud.cloud.sprites->colour = 0xFF193300;
    launched_spell_reset();
    launched_spell_update();
    launched_spell_launch(effect, nullptr, 1, false, nullptr, 0, 1);
    EXPECT_FLOAT_EQ(cloud->strength, 0.2f) << "the strength does not count";
    launched_spell_update();
    EXPECT_EQ(launched_spells[0].state, FlightState::flying);
    strikes = true;
    // Forgets the start, so that the list holds just what the strike causes.
    commands.clear();
    launched_spell_update();
    EXPECT_EQ(commands, std::vector{EffectCommand::stop});
    EXPECT_FLOAT_EQ(particle_bursts[4].first_colour.y, 1);
}

TEST_F(ProjectileTest, FireBoltsFlyUntilTheyStrike) {
    bool strikes = false;
    // The point is written even without a strike. Its z of 9 turns up again in the burst, which
    // shows that the burst appears where the probe struck and not where the bolt was.
    stand_in(swept_hit_probe_run, [&](Ptr<SceneFrame>, const Vec3&, const Vec3&, Vec4* point, u32) {
        *point = {7, 8, 9, 1};
        return strikes;
    });
    fire_slot_init();
    const Ptr<EffectObject> bolt = add_effect(fire_effect_2_name);
    fire_slot_update();
    *launch_source_is_set = 1;
    fire_slot_launch(home, nullptr, 1, true, nullptr, 0, 1);
    EXPECT_EQ(bolt->parent_link()->frame, world);

    // The level has only the effect with the second name, so the bolt flies from slot 1 and slot 0
    // stays empty.
    EffectControllerSlot& flight = fire_slots[1];
    effect_state = EffectState::running;
    // The limit of the range still belongs to it: at 2000 the bolt flies on, and only the strike
    // in the next update ends it.
    fly_to(flight, {2000, 0, 0});
    fire_slot_update();
    EXPECT_EQ(flight.state, FlightState::flying) << "exactly in range";
    strikes = true;
    fire_slot_update();
    EXPECT_EQ(commands, (std::vector{EffectCommand::start, EffectCommand::stop}));
    EXPECT_EQ(particle_bursts[4].position.z, 9);
    // The routine for a hit is set for the probe alone and must not linger for whoever probes
    // next.
    EXPECT_FALSE(*strike_hit_routine);
    effect_state = EffectState::idle;
    fire_slot_update();
    EXPECT_EQ(bolt->parent_link()->frame, home);
}

// A flight remembers the spell and mark of its launch. For its probe it puts them into the shared
// globals and afterwards restores what the player has chosen since.
TEST_F(ProjectileTest, SpellsStrikeAsWhatTheyWereCastAs) {
    std::vector<std::pair<Spell, int>> struck_by;
    stand_in(swept_hit_probe_run, [&](Ptr<SceneFrame>, const Vec3&, const Vec3&, Vec4*, u32) {
        struck_by.emplace_back(*current_spell, *cast_mark);
        return false;
    });
    fire_slot_init();
    add_effect(fire_effect_2_name);
    fire_slot_update();
    *current_spell = Spell::fire;
    *cast_mark = 2;
    fire_slot_launch(home, nullptr, 1, true, nullptr, 0, 1);
    fire_slot_update();
    *current_spell = Spell::knock_back;  // he has tapped another button
    *cast_mark = 0;
    fire_slot_update();
    // Round brackets make this two equal entries, one for the probe of each update, although the
    // globals changed in between.
    EXPECT_EQ(struck_by, (std::vector<std::pair<Spell, int>>(2, {Spell::fire, 2})));
    EXPECT_EQ(*current_spell, Spell::knock_back);
    EXPECT_EQ(*cast_mark, 0);
}

TEST_F(ProjectileTest, CollectedItemsPlayAnEffectForAMoment) {
    collect_effect_init();
    // The second name is left out, so a gap in the names must not hide the effect behind it.
    const Ptr<EffectObject> first = add_effect(collect_effect_names[0]), second = add_effect(collect_effect_names[2]);
    collect_effect_update();
    // Three items for two effects: the third finds none ready and is dropped without a command.
    for (int i = 0; i < 3; ++i) {
        collect_effect_play({1, 2, 3});
    }
    EXPECT_EQ(commands.size(), 2u) << "there are no more";
    EXPECT_EQ(scene_frame_world(second).translation().z, 3);

    effect_state = EffectState::running;
    // Both effects must get their stop within 0.6 seconds of frames, which makes four commands
    // with the two starts.
    for (f64 time = 0; time < 0.6; time += *frame_duration) {
        collect_effect_update();
    }
    EXPECT_EQ(commands.size(), 4u);
    EXPECT_EQ(first->parent_link()->frame, world) << "it still ends";
    effect_state = EffectState::idle;
    collect_effect_update();
    EXPECT_EQ(first->parent_link()->frame, home);
    // Going home changes the parent, yet the effect keeps its place in the world.
    EXPECT_EQ(scene_frame_world(first).translation().z, 3);
}

TEST_F(ProjectileTest, BurstsTakeTurns) {
    // Equal stamps give all bursts the same age, so the order below does not depend on what ran
    // before.
    std::ranges::fill(particle_bursts, ParticleBurst{.stamp = 1});
    *particle_burst_stamp = 1;
    std::vector<f32> places;
    for (const f32 place : {1, 2, 3, 4, 5, 6}) {
        particle_burst_request({place, 0, 0}, {}, {});
    }
    for (const ParticleBurst& burst : particle_bursts) {
        places.push_back(burst.position.x);
    }
    // Six requests meet five bursts. The sixth takes the burst that has waited longest, so place 1
    // is gone and 2 to 6 remain.
    EXPECT_EQ(places, (std::vector<f32>{6, 5, 4, 3, 2}));
}

TEST_F(ProjectileTest, UnlockSpellsTakeTurns) {
    bool strikes = false;
    stand_in(swept_hit_probe_run, [&](Ptr<SceneFrame>, const Vec3&, const Vec3&, Vec4*, u32) { return strikes; });
    const auto cast = [this] { unlock_spell_effect_launch(home, nullptr, 0, 0, nullptr, 0, 1); };
    unlock_spell_effect_init();
    cast();
    EXPECT_TRUE(commands.empty()) << "the level has no such effects";
    add_effect(unlock_spell_effect_2_name);
    add_effect(unlock_spell_effect_4_name);
    unlock_spell_effect_update();
    // Only the second and fourth names are placed, so two casts start an effect and the third does
    // nothing.
    cast(), cast(), cast();
    EXPECT_EQ(commands, (std::vector{EffectCommand::start, EffectCommand::start}));

    effect_state = EffectState::running;
    fly_to(unlock_spell_slots[1], {2000, 0, 0});
    fly_to(unlock_spell_slots[3], {2000, 0, 0});
    unlock_spell_effect_update();
    EXPECT_EQ(commands.size(), 2u) << "exactly in range";
    strikes = true;
    unlock_spell_effect_update();
    // Both spells strike in the same update and each asks for a burst of its own, which brings the
    // stamp to 2.
    EXPECT_EQ(*particle_burst_stamp, 2u);
    EXPECT_EQ(commands.back(), EffectCommand::stop);
    // Two starts and two stops make four. Both slots are still ending, so this cast must not add a
    // fifth.
    cast();
    EXPECT_EQ(commands.size(), 4u) << "both still end";
    effect_state = EffectState::idle;
    unlock_spell_effect_update();
    cast();
    EXPECT_EQ(commands.back(), EffectCommand::start);
}

TEST_F(ProjectileTest, LevelEffectsAreLentOneByOne) {
    named_effects_reset();
    named_effects_update();
    EXPECT_FALSE(named_effect_borrow(0));
    const Ptr<EffectObject> first = add_effect(found_effect_1_name), second = add_effect(found_effect_6_name);
    named_effects_update();
    // Effects are lent in the order of their names, and a borrower gets null once they have run
    // out.
    EXPECT_EQ(named_effect_borrow(0), first);
    EXPECT_EQ(named_effect_borrow(0), second);
    EXPECT_FALSE(named_effect_borrow(0));
    named_effect_return(first);
    EXPECT_EQ(named_effect_borrow(0), first);

    prepared_effects[4] = first;
    shared_effect_pool_reset();
    EXPECT_EQ(shared_effect_pool_borrow(), first);
    EXPECT_FALSE(shared_effect_pool_borrow());
    // An effect that appears after the reset joins the pool at the next update, while the first
    // one, still lent, is not handed out twice.
    prepared_effects[3] = second;
    shared_effect_pool_update();
    EXPECT_EQ(shared_effect_pool_borrow(), second);
    shared_effect_pool_return(first);
    EXPECT_EQ(shared_effect_pool_borrow(), first);
    // The prepared effect at 4 does not count here: the named effects are a list of their own.
    EXPECT_FALSE(named_effect_get(4));
}

}  // namespace
