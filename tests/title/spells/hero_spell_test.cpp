// How the hero casts a spell, and how its effect finds its way.
#include "title/spells/spell_cast.h"

#include "support/hero_test.h"
#include "title/effects/commanded_effect.h"
#include "title/files/resource_cache.h"
#include "title/hero/hold.h"
#include "title/hero/hurt/caught.h"
#include "title/hero/states.h"
#include "title/hud/focus_target.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/named_object_trees.h"
#include "title/spells/bolt_slots.h"
#include "title/spells/cutting_spell_effect.h"
#include "title/spells/effect_path.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/proximity_meter.h"
#include "title/spells/spell_cast_request.h"
#include "title/spells/spell_release.h"
#include "title/spells/swept_hit_probe.h"
#include "title/spells/unlock_spell.h"
#include "title/system/current_play.h"
#include "title/system/text_compare.h"

using namespace title;

namespace {

// Drives the hero's spells step by step and checks the states they pass through and the flights
// they cause. The effect he casts with is made of callbacks that merely record: commands collects
// what it is told, launches counts its departures, and state_of_effect is what it answers about
// itself. The fixture puts it into the table of named objects under the name the cast looks for. A
// cast begins with a request, goes on with one update per frame while the button is held or let
// go, and ends in a launch or in a stop command. Later tests examine flight paths, the cutting
// spell and the proximity meter without a cast.
std::vector<EffectCommand> commands;
void note_command(Ptr<EffectObject>, EffectCommand command, f32) {
    commands.push_back(command);
}
GUEST_FUNCTION(sub_001EDB00, note_command);

int launches;
void note_launch(Ptr<EffectObject>, const Mat4*, u32, AnyCallback, u32, f32) {
    ++launches;
}
GUEST_FUNCTION(sub_001EDB10, note_launch);

EffectState state_of_effect;
u32 say_state(Ptr<EffectObject>) {
    return state_of_effect;
}
GUEST_FUNCTION(sub_001EDB20, say_state);

class HeroSpellTest : public HeroTest {
  protected:
    // The request and the pad must name the same button, or a held button would look released.
    static constexpr u8 spell_button = 17;

    void SetUp() override {
        HeroTest::SetUp();
        // These are globals, so what an earlier test noted has to be cleared.
        commands.clear();
        launches = 0;
        state_of_effect = EffectState::running;
        const auto effect = heap_new<CommandedEffect>();
        effect->command = note_command;
        effect->launch = note_launch;
        effect->get_state = say_state;
        const auto object = heap_new<NamedObject>();
        object->name = spell_effect_1_name;
        object->frame = effect;
        named_objects[(*named_object_count)++] = object;
        *first_spell_gate = yes();
        controller->charge_gate = yes();
        controller->state = HeroState::on_foot;
    }

    // Makes a gate that is open: a number on the heap, where 1 allows the spell and 0 forbids it.
    static Ptr<f32> yes() {
        const auto value = heap_new<f32>();
        *value = 1;
        return value;
    }

    void request() {
        const SpellCastRequest knock_back{Spell::knock_back, spell_button, 0};
        spell_cast_request(hero, controller, &knock_back);
    }

    void run(int frames, bool holds_button) {
        (*active_pad)->controls[spell_button].value = holds_button;
        for (int i = 0; i < frames; ++i) {
            spell_cast_update(hero, controller);
        }
    }
};

TEST_F(HeroSpellTest, LettingGoAtOnceSendsTheSpellOff) {
    **first_spell_gate = 0;
    request();
    EXPECT_EQ(controller->cast_phase, CastPhase::idle) << "he has not learned it";
    **first_spell_gate = 1;
    request();
    run(1, true);
    // A request during a cast must not begin a second one, so one launch and one pair of commands
    // are expected below.
    request();  // one after the other
    run(2, false);
    EXPECT_EQ(launches, 1);
    EXPECT_EQ(commands, (std::vector{EffectCommand::start, EffectCommand::stop}));
    EXPECT_EQ(controller->cast_phase, CastPhase::idle);
    // A spell let go at once never takes him out of walking. Aiming begins after the button has
    // been held for a while.
    EXPECT_EQ(controller->state, HeroState::on_foot);
}

TEST_F(HeroSpellTest, HoldingTheButtonChargesTheSpell) {
    request();
    run(20, true);
    EXPECT_EQ(controller->cast_phase, CastPhase::charging);
    EXPECT_EQ(controller->state, HeroState::start_aiming);
    EXPECT_GT(controller->charge_time, 0);
    run(1, false);
    EXPECT_EQ(controller->state, HeroState::start_releasing_spell);

    // No state machine runs here, so the test makes the step from the start state to the releasing
    // one itself.
    controller->state = HeroState::releasing_spell;
    spell_release_start(hero, controller);
    EXPECT_EQ(*cast_mark, 3);
    spell_release_update(hero, controller);
    // The spell waits for its moment in the animation and must not leave before it; at frame 20 it
    // does.
    EXPECT_EQ(launches, 0);
    show_frame(20);
    // The second round stays at the same animation frame and must not launch the spell again.
    for (int i = 0; i < 2; ++i) {
        spell_release_update(hero, controller);
        run(1, false);
    }
    EXPECT_EQ(launches, 1);
    end_animation();
    spell_release_update(hero, controller);
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
    EXPECT_EQ(commands.back(), EffectCommand::stop);
    EXPECT_EQ(controller->cast_phase, CastPhase::idle) << "he can cast again";
}

TEST_F(HeroSpellTest, WhoeverNeedsTheHeroEndsHisSpell) {
    request();
    run(20, true);
    controller->state = HeroState::releasing_spell;
    spell_cast_end(hero, controller);
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
    EXPECT_EQ(controller->cast_phase, CastPhase::idle);
    EXPECT_EQ(commands.back(), EffectCommand::stop);
    EXPECT_FALSE(controller->cast_effect);
}

TEST_F(HeroSpellTest, NothingLightsUpAgainThatHasFaded) {
    // An effect that is stopping or idle must get no command, while one that is holding gets
    // exactly one. The comparison with a truth value asks for a size of 1 or 0.
    for (const EffectState state : {EffectState::stopping, EffectState::idle, EffectState::holding}) {
        request();
        run(20, true);
        // Drops the commands of the cast itself, so that the size counts those sent by
        // spell_cast_end.
        commands.clear();
        state_of_effect = state;
        spell_cast_end(hero, controller);
        EXPECT_EQ(commands.size(), state == EffectState::holding) << state;
        EXPECT_EQ(controller->cast_phase, CastPhase::idle);
    }
}

TEST_F(HeroSpellTest, NoSpellFreesTheHeroWhoIsCaught) {
    request();
    run(20, true);
    hero_caught_start();
    // The button is up during these frames, which would otherwise release the spell and overwrite
    // the caught state.
    run(20, false);
    EXPECT_EQ(controller->state, HeroState::caught);
    EXPECT_EQ(commands.back(), EffectCommand::stop);
}

TEST_F(HeroSpellTest, FadesWhenTheHeroIsTakenFromItsRelease) {
    request();
    run(20, true);
    run(1, false);
    // Something else takes over between letting go and the launch. The cast has to notice the
    // foreign state, leave it alone and let the effect fade.
    controller->state = HeroState::start_launched;
    run(1, false);
    EXPECT_EQ(controller->state, HeroState::start_launched);
    EXPECT_EQ(controller->cast_phase, CastPhase::idle);
    EXPECT_EQ(commands.back(), EffectCommand::stop);
}

TEST_F(HeroSpellTest, HeCanCastAgainAfterAScriptHasNearlyHeldHim) {
    *held_hero = hero;
    request();
    run(20, true);
    run(1, false);
    controller->state = HeroState::releasing_spell;
    // The hold starts and ends without a frame in between, so no cast update can tidy up, and the
    // hold itself has to end the spell.
    hero_hold_start();
    hero_hold_end();
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
    EXPECT_EQ(controller->cast_phase, CastPhase::idle);
    EXPECT_EQ(commands.back(), EffectCommand::stop);
}

TEST_F(HeroSpellTest, SpellsFlyAtWhatIsInFocusAhead) {
    const Ptr<ActorRecord> target = make_actor("target");
    // The centre lies 50 above the target's origin, which itself lies at -50, so the aim is level.
    // In the second case {300, 0, 400} over its length of 500 gives {0.6, 0, 0.8}.
    target->centre = {0, 50, 0};
    const auto slot = heap_new<EffectControllerSlot>();
    const struct {
        Vec3 place;
        Vec3 heading;
    } cases[] = {
        {{0, -50, 200}, {0, 0, 1}},
        {{300, -50, 400}, {0.6f, 0, 0.8f}},
        {{0, -50, -200}, {0, 0, 1}},  // behind him: the spell flies ahead
    };
    for (const auto& [place, heading] : cases) {
        // Focus and aiming actor are set anew in each round, because a launch uses them up.
        target->frame->worlds[0].translation() = place;
        *focus_object = target;
        *focus_marker_node = -1;
        *aiming_actor = hero;
        effect_spawn_launch(hero->frame, *slot, nullptr, nullptr, nullptr, 0, 1, EffectControllerSlot::homing, 500);
        EXPECT_NEAR(distance(slot->heading.xyz(), heading), 0, 0.001);
        EXPECT_FALSE(*focus_object);
        EXPECT_FALSE(*aiming_actor);
        // The slot keeps the actor after the global has been emptied.
        EXPECT_EQ(slot->aiming_actor, hero);
    }
}

TEST_F(HeroSpellTest, FlightsGoOnWithoutAReleasedTarget) {
    const Ptr<ActorRecord> target = make_actor("target");
    target->definition_resource = heap_new<ResourceRecord>();
    EffectControllerSlot& flight = knock_back_slots[2];
    flight = {.heading = {0, 0, 1, 1}, .target = target, .target_node = -1};
    // The frame holds several world matrices, so each gets the new place and it does not matter
    // which one a step reads.
    for (Mat4& world : target->frame->worlds) {
        world.translation() = {50, 0, 0};
    }
    effect_path_step(knock_back_slots[2]);
    EXPECT_EQ(flight.heading.x, 1);
    named_object_release(target);
    effect_path_step(knock_back_slots[2]);
    // Without its target the flight keeps the last heading and forgets the released object.
    EXPECT_EQ(flight.heading.x, 1);
    EXPECT_FALSE(flight.target);
}

TEST_F(HeroSpellTest, FlightsBendTowardsTheirTarget) {
    const auto slot = heap_new<EffectControllerSlot>();
    *slot = {.launch_direction = {0, 0, 1, 1}, .heading = {1, 0, 0, 1}, .blend_length = 100, .path_length = 200};
    Mat4 place;
    effect_path_get_matrix(*slot, place);
    EXPECT_EQ(place.axis(2).z, 1);
    slot->travelled = 50;
    effect_path_get_matrix(*slot, place);
    // Halfway through the blend of 100 the direction is half launch and half heading: 50 * {0.5,
    // 0, 0.5} = {25, 0, 25}. Beyond 100 the place lies on the heading alone.
    EXPECT_NEAR(distance(place.translation(), {25, 0, 25}), 0, 0.001);
    EXPECT_NEAR(place.axis(2).x, place.axis(2).z, 0.001);
    slot->travelled = 150;
    effect_path_get_matrix(*slot, place);
    EXPECT_NEAR(distance(place.translation(), {150, 0, 0}), 0, 0.001);

    slot->mode = EffectControllerSlot::lobbed;
    // At 100 of a path of 200 the lobbed flight is above its line, and past the end, at 300, it
    // falls below.
    slot->travelled = 100;
    effect_path_get_matrix(*slot, place);
    EXPECT_GT(place.translation().y, 0);
    slot->travelled = 300;
    effect_path_get_matrix(*slot, place);
    EXPECT_LT(place.translation().y, 0);
}

TEST_F(HeroSpellTest, UnlockingLeavesTheHandInTheAnimation) {
    const Ptr<NamedObject> part = named_objects[*named_object_count - 1];
    // The effect is renamed as a part of the hero. His index then points at its old slot and the
    // part is entered again behind it, so it is found among what follows him.
    part->name = make_text(std::string("hero") + name_separator.get() + unlock_spell_suffix.get());
    hero->table_index = static_cast<u16>(*named_object_count - 1);
    named_objects[(*named_object_count)++] = part;
    controller->state = HeroState::start_unlocking;
    controller->unlock_spell_request = Spell::unlock;
    hero_state_run(hero, controller);
    EXPECT_EQ(commands, std::vector{EffectCommand::start});
    EXPECT_EQ(launches, 0);
    show_frame(50);
    // At frame 50 the spell leaves the hand. The second run at the same frame must not launch it
    // again.
    hero_state_run(hero, controller);
    hero_state_run(hero, controller);
    EXPECT_EQ(launches, 1);
    EXPECT_EQ(commands.back(), EffectCommand::stop);
    EXPECT_EQ(controller->state, HeroState::unlocking);
    end_animation();
    hero_state_run(hero, controller);
    EXPECT_EQ(controller->state, HeroState::start_on_foot);
}

TEST_F(HeroSpellTest, CuttingStrikesAtOnce) {
    Vec3 end{};
    // Replaces the probe: it notes how far was searched and reports a hit 100 ahead.
    stand_in(swept_hit_probe_run, [&](Ptr<SceneFrame>, const Vec3&, const Vec3& to, Vec4* place, u32) {
        end = to;
        *place = {0, 0, 100, 1};
        return true;
    });
    const auto effect = heap_new<CommandedEffect>();
    effect->command = note_command;
    effect->get_state = say_state;
    const Ptr<SceneFrame> home = make_frame("home");
    scene_frame_attach(home, effect, 0);
    *cutting_spell_effect = effect;
    // On the second cast the effect already hangs in the room. That must not be taken for its
    // home, to which it returns below.
    for (int i = 0; i < 2; ++i) {
        cutting_spell_effect_cast(hero->frame, nullptr);
        EXPECT_EQ(end.z, 2000);
        // The effect stands 12 short of the reported hit at 100.
        EXPECT_EQ(place_of(effect).z, 88) << "a little before what it cuts";
        EXPECT_EQ(effect->parent_link()->frame, room->frame);
    }
    // With no state to ask for, the update takes the effect as finished and brings it back.
    effect->get_state = nullptr;
    cutting_spell_effect_update();
    EXPECT_EQ(effect->parent_link()->frame, home) << "however often it was cast";
}

TEST_F(HeroSpellTest, PreyFillsTheMeterAsItComesNearer) {
    const Ptr<ActorRecord> prey = make_actor("prey");
    prey->class_number = ObjectClass(80);
    const auto node = heap_new<ListNode>();
    node->owner = prey;
    room->idle_objects.first = node;
    proximity_meter_init();
    // The cases build on one another. The level grows evenly from 0 at 400 to 1 at 300, so 375
    // gives 25 / 100 = 0.25. A rise is reported in the update that reaches 1 and not while it
    // stays there, and a fall when it drops from 1 back to 0.
    const struct {
        f32 distance, level;
        bool rises, falls;
    } cases[] = {
        {500, 0, false, false}, {375, 0.25f, false, false}, {300, 1, true, false},
        {10, 1, false, false},  {400, 0, false, true},
    };
    for (const auto& [distance, level, rises, falls] : cases) {
        for (Mat4& world : prey->frame->worlds) {
            world.translation().z = distance;
        }
        proximity_meter_update();
        EXPECT_EQ(*proximity_level, level) << distance;
        EXPECT_EQ(*proximity_has_risen, rises) << distance;
        EXPECT_EQ(*proximity_has_fallen, falls) << distance;
    }
    // The room becomes its own neighbour, so the prey is met twice and adds 0.25 each time.
    room->neighbours[0] = {room, 0};
    room->neighbour_count = 1;
    for (Mat4& world : prey->frame->worlds) {
        world.translation().z = 375;
    }
    proximity_meter_update();
    EXPECT_EQ(*proximity_level, 0.5f) << "what is in the hero's own room counts twice";
}

}  // namespace
