// Characters in their behaviour states: the guard, the one that paces, the thrower, and the one on a fixed spot.
#include "title/characters/character_states.h"

#include "support/heap_test.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model_pool.h"
#include "title/actors/hero_bearing.h"
#include "title/characters/attackers/guarding_character.h"
#include "title/characters/attackers/throwing_character.h"
#include "title/characters/bystanders/pacing_character.h"
#include "title/characters/bystanders/performing_character.h"
#include "title/characters/patrols/path_guard_action.h"
#include "title/hero/controller.h"
#include "title/maths/curve_path.h"
#include "title/maths/scalar_math.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/arc_motion.h"
#include "title/scene/scene_frame.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Takes characters through their behaviour states with models, frames and a hero built on the test
// heap. The base fixture creates the character and its model set, and each test enters one state,
// sets the hero's place, a message or the clock, and calls update or the message handler. Models
// run until end_animation stops them, so a test decides when a phase that waits for an animation
// may go on. The file-level pointers must be filled in order: player and character before the
// first make_model, since it uses both.
Ptr<CharacterModelSet> models;
Ptr<ActorRecord> character;
Ptr<TypedObject> player;

/// A model of one part, which plays until it is stopped.
Ptr<MultiPartModel> make_model() {
    // One block holds the model with its single part slot right behind it, which is where parts is
    // set to point.
    const auto model = heap_allocate(sizeof(MultiPartModel) + sizeof(MultiPartSlot)).as<MultiPartModel>();
    model->parts = (model + 1).as<MultiPartSlot>();
    model->parts->part = typed_instance_create(player, sizeof(AnimPlayRecord)).as<AnimPlayRecord>();
    model->part_count = 1;
    // The owner is the record inside the character from which playing() reads the last played
    // model, so the character has to exist before a model is made.
    model->owner = Ptr<MultiPartModelDef>::of(character->models);
    return model;
}

// Follows whatever the character played last, including a model that is not in its set.
Ptr<MultiPartModel> playing() {
    return character->models.last_played;
}
void end_animation() {
    // The call returns the play mode rather than a yes or no, so a looping model can be told apart
    // and left running.
    if (multi_part_model_is_playing(playing()) != PlayMode::loop) {  // those never end
        multi_part_model_stop(playing());
    }
}

class CharacterStateTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        math_set_up();
        player = typed_object_create(static_cast<u16>(typed_object_register_type({})), sizeof(TypedObject));
        character = heap_new<ActorRecord>();
        character_model_pool_create();
        // The pool has to be created first, as this takes the first set out of it.
        models = *character_model_sets;
        models->owner = character;
        for (CharacterModelSlot& slot : models->slots) {
            slot = {make_model(), 30};
        }
        // The path belongs to no one yet: a test hands it over as pacing_path or as state_path,
        // depending on the state it enters.
        path = heap_new<CurvePath>();
        *path = {2, heap_new<Vec4>(2), false};
        path->points[1] = {300, 0, 0, 0};
        hero = *hero_actor = heap_new<ActorRecord>();
        for (const Ptr<ActorRecord> actor : {character, hero}) {
            actor->frame = heap_new<SceneFrame>();
            // Both world matrices start as identity, so character and hero stand at the origin,
            // unturned, before the first update.
            actor->frame->worlds[0] = actor->frame->worlds[1] = identity;
        }
    }

    // Writes the place into both world matrices, so it holds whichever of the two is read, and
    // leaves the hero's rotation as it was.
    void place_hero(const Vec3& place) const {
        hero->frame->worlds[0].translation() = hero->frame->worlds[1].translation() = place;
    }

    static CharacterModel shown_model() {
        u32 model = 0;
        // Works for models of the set alone. An extra model of a performer is in no slot, so the
        // search would run past the end; compare playing() directly for those.
        while (models->slots[model].model != playing()) {
            ++model;
        }
        return CharacterModel(model);
    }

    Ptr<CurvePath> path;
    Ptr<ActorRecord> hero;
};

class PacingCharacterTest : public CharacterStateTest {
  protected:
    void SetUp() override {
        CharacterStateTest::SetUp();
        // The path is assigned before enter, and the controller is read after it, because enter is
        // what provides the controller.
        character->pacing_path = path;
        pacing_character_enter(character);
        pacer = character->controller.as<PacingCharacter>();
    }

    /// Lets it act until it enters another phase. Returns where it stands then.
    f32 act_until(PacingCharacter::Phase phase) {
        // Makes no update if the phase is already reached, and gives up after 10,000 steps of a
        // sixtieth of a second.
        for (int frame = 0; pacer->phase != phase && frame < 10'000; ++frame) {
            const auto before = pacer->phase;
            *game_clock += 1.0f / 60;
            pacing_character_update(character);
            // Each update may stay in its phase or enter the wanted one. After a wrong turn the
            // loop goes on, so the message names the phase it strayed into.
            EXPECT_TRUE(pacer->phase == before || pacer->phase == phase) << "unexpected phase " << pacer->phase;
        }
        EXPECT_EQ(pacer->phase, phase);
        return scene_frame_world(character->frame).translation().x;
    }

    Ptr<PacingCharacter> pacer;
};

TEST_F(PacingCharacterTest, WalksThereAndBackForEver) {
    const struct {
        PacingCharacter::Phase phase;
        f32 place;
        CharacterModel model;
    } steps[] = {
        {PacingCharacter::walking_out, 0, CharacterModel::extra_1},
        {PacingCharacter::stopping_at_end, 300, CharacterModel::catch_hero},
        {PacingCharacter::idling_at_end, 300, CharacterModel::walk},
        {PacingCharacter::waiting_at_end, 300, CharacterModel::walk},
        {PacingCharacter::walking_back, 300, CharacterModel::launch},
        {PacingCharacter::stopping_at_start, 0, CharacterModel::extra_2},
        {PacingCharacter::idling_at_start, 0, CharacterModel::walk},
        {PacingCharacter::waiting_at_start, 0, CharacterModel::walk},
    };
    // Round one comes from the beginning phase, round two from waiting at the start, and both must
    // give the same places and models.
    for (int round = 0; round < 2; ++round) {
        for (const auto& [phase, place, model] : steps) {
            EXPECT_EQ(act_until(phase), place) << phase;
            EXPECT_EQ(shown_model(), model) << phase;
            // Stops a model that plays once, so that a phase waiting for it can finish; the
            // looping ones are left alone.
            end_animation();
        }
    }
}

TEST_F(PacingCharacterTest, BacksAwayWhenItIsHitWhileIdle) {
    act_until(PacingCharacter::walking_out);
    character->message = {.kind = ActorMessage::hit, .is_pending = true};
    // Had the hit interrupted the walk, act_until would report an unexpected phase here.
    act_until(PacingCharacter::stopping_at_end);
    EXPECT_FALSE(character->message.is_pending);
    end_animation();
    act_until(PacingCharacter::idling_at_end);

    character->message = {.kind = ActorMessage::hit, .is_pending = true};
    act_until(PacingCharacter::hit_at_end);
    EXPECT_EQ(shown_model(), CharacterModel::hit);
    end_animation();
    act_until(PacingCharacter::retreating_from_end);
    // After the retreat it idles again in the same phase as before, but short of the end at 300.
    EXPECT_LT(act_until(PacingCharacter::idling_at_end), 300);
}

TEST_F(PacingCharacterTest, StandsStillWithoutModelsOrPath) {
    character->class_number = ObjectClass::liftable;
    // A walk model without parts keeps the character in its first phase. The count is put back
    // below, so that the second check depends on the path alone.
    models->slots[CharacterModel::walk].model->part_count = 0;
    *game_clock = 100;
    pacing_character_update(character);
    EXPECT_EQ(pacer->phase, PacingCharacter::beginning);
    models->slots[CharacterModel::walk].model->part_count = 1;
    // One point gives no stretch to walk along, so the character stays where it is even with its
    // models ready.
    path->point_count = 1;
    pacing_character_update(character);
    EXPECT_EQ(pacer->phase, PacingCharacter::beginning);
}

TEST_F(PacingCharacterTest, GivesItsMemoryBack) {
    // The count includes what enter allocated, and exit has to bring it down by exactly one.
    const u32 blocks = heap()->block_count;
    pacing_character_exit(character);
    EXPECT_EQ(heap()->block_count, blocks - 1);
}

TEST_F(CharacterStateTest, PerformsWhenTheHeroComesCloseInFront) {
    const Ptr<HeroController> controller = heap_new<HeroController>();
    hero->controller = controller;
    character->state_path = path;
    // Taken before enter and before the extra model is made, so at the end exit must have released
    // the performer's own memory and that model too.
    const u32 blocks = heap()->block_count;
    performing_character_enter(character);
    const Ptr<PerformingCharacter> performer = character->controller.as<PerformingCharacter>();
    // Just the first extra model is filled in. The second and third phases therefore pass in one
    // update each, without an animation to end.
    performer->extra_models[0] = {make_model(), 30};
    // Turns the path to run along z, which makes positive z the front: the hero is noticed at 100,
    // but not at 200 or at -100.
    path->points[1] = {0, 0, 300, 0};
    const auto act = [&](Vec3 place) {
        // Puts the action back to strolling before each update, so its own progress cannot disturb
        // the phases under test. Each call also moves the clock on by one second.
        performer->action.state = ActionState::strolling;
        performer->action.plays_idle_animations = false;
        place_hero(place);
        *game_clock += 1;
        performing_character_update(character);
        return performer->phase;
    };
    // He stands too far away, behind it, and at last before it.
    EXPECT_EQ(act({0, 0, 100}), PerformingCharacter::waiting);
    EXPECT_EQ(act({0, 0, 200}), PerformingCharacter::waiting);
    EXPECT_EQ(act({0, 0, -100}), PerformingCharacter::waiting);
    EXPECT_FALSE(*character_reacts);
    EXPECT_EQ(act({0, 0, 100}), PerformingCharacter::reacting);
    EXPECT_TRUE(*character_reacts);
    // The hero now stands on the spot itself, yet the reaction goes on until its animation is
    // ended.
    EXPECT_EQ(act({}), PerformingCharacter::reacting);
    end_animation();
    EXPECT_EQ(act({}), PerformingCharacter::playing_first_model);
    EXPECT_EQ(playing(), performer->extra_models[0].model);
    EXPECT_EQ(act({}), PerformingCharacter::playing_first_model);
    end_animation();
    EXPECT_EQ(act({}), PerformingCharacter::playing_second_model);
    EXPECT_EQ(act({}), PerformingCharacter::playing_third_model);
    EXPECT_EQ(act({}), PerformingCharacter::calming_down);
    end_animation();
    EXPECT_EQ(act({}), PerformingCharacter::waiting);
    EXPECT_EQ(act({0, 0, 100}), PerformingCharacter::waiting) << "it rests for two seconds";
    // One second later the two seconds of rest are over. A caught hero starts the first model
    // directly, without the reacting phase in between.
    controller->state = HeroState::caught;
    EXPECT_EQ(act({}), PerformingCharacter::playing_first_model);
    // The loop calls update directly, because act would set the action back to strolling and hide
    // the result. Ten rounds are the limit for getting back to waiting.
    performer->action.state = ActionState::stroll_idling;
    for (int i = 0; i < 10 && performer->phase != PerformingCharacter::waiting; ++i) {
        end_animation();
        performing_character_update(character);
    }
    EXPECT_EQ(performer->action.state, ActionState::strolling) << "what it waited for is over";

    performing_character_exit(character);
    EXPECT_EQ(heap()->block_count, blocks);
}

TEST_F(CharacterStateTest, AGuardReactsToHitsOnlyWhileItActs) {
    guarding_character_enter(character);
    GuardingCharacter& guard = *character->controller.as<GuardingCharacter>();
    // Each row sets the phase itself, so no row depends on the one before. A waiting guard ignores
    // the hit, an acting one is hit or defeated depending on the kind, and a kind it does not
    // handle leaves the phase alone. The message is used up in all of them.
    const struct {
        GuardingCharacter::Phase phase;
        ActorMessage::Kind kind;
        u8 variant;
        GuardingCharacter::Phase next;
    } hits[] = {
        {GuardingCharacter::waiting, ActorMessage::hit, 0, GuardingCharacter::waiting},
        {GuardingCharacter::acting, ActorMessage::hit, 1, GuardingCharacter::hit},
        {GuardingCharacter::acting_start, ActorMessage::first_double_hit, 0, GuardingCharacter::hit},
        {GuardingCharacter::acting, ActorMessage::second_double_hit, 1, GuardingCharacter::defeated},
        {GuardingCharacter::acting, ActorMessage::Kind(2), 1, GuardingCharacter::acting},
    };
    for (const auto& [phase, kind, variant, next] : hits) {
        guard.phase = phase;
        character->message = {.kind = kind, .variant = variant, .is_pending = true};
        guarding_character_take_message(character);
        EXPECT_EQ(guard.phase, next) << kind;
        EXPECT_FALSE(character->message.is_pending);
    }
    character_state_end_with_walker(character);
}

TEST_F(CharacterStateTest, AStrongSpellDefeatsAThrower) {
    throwing_character_enter(character);
    ThrowingCharacter& thrower = *character->controller.as<ThrowingCharacter>();
    // The phase is not reset between rows. Mark 3 takes a defeated thrower back to hit, which
    // shows that the mark decides and not the phase before it.
    const std::pair<u8, ThrowingCharacter::Phase> marks[] = {{0, ThrowingCharacter::hit},
                                                             {1, ThrowingCharacter::defeated},
                                                             {2, ThrowingCharacter::defeated},
                                                             {3, ThrowingCharacter::hit}};
    for (const auto& [mark, phase] : marks) {
        *cast_mark = mark;
        character->message.kind = ActorMessage::hit;
        throwing_character_take_message(character);
        EXPECT_EQ(thrower.phase, phase) << int{mark};
    }
    *cast_mark = 0;  // he has tapped another button while the spell flew
    // With the mark back at 0, the variant carried by the message is what leads to defeat.
    character->message = {.kind = ActorMessage::hit, .variant = 2};
    throwing_character_take_message(character);
    EXPECT_EQ(thrower.phase, ThrowingCharacter::defeated);
    character_state_end_with_walker(character);
}

TEST_F(CharacterStateTest, AGuardStepsOutGrabsTheHeroAndGlidesHome) {
    // Reads the limit from its fixed address in guest memory instead of repeating its value here.
    constexpr Ptr<const f32> reach_squared{0x204400};
    path->points[0].z = path->points[1].z = 60;  // the path begins before its home
    character->state_path = path;
    guarding_character_enter(character);
    const Ptr<GuardingCharacter> guard = character->controller.as<GuardingCharacter>();
    // Returns the number of updates it took: 0 if the phase was already reached, 500 if it never
    // came.
    const auto act_until = [&](GuardingCharacter::Phase phase) {
        int frames = 0;
        for (; guard->phase != phase && frames < 500; ++frames) {
            *game_clock += 1.0f / 60;
            guarding_character_update(character);
        }
        return frames;
    };
    const auto place = [&] { return scene_frame_world(character->frame).translation().z; };

    // Placed far off before the first update, so the guard settles into waiting and has no one to
    // step out for.
    place_hero({0, 0, 1e5f});
    act_until(GuardingCharacter::waiting);
    EXPECT_EQ(act_until(GuardingCharacter::stepping_out), 500) << "the hero is far away";
    place_hero({0, 0, 10});
    // One update is enough once the hero is 10 away, so the guard checks for him while it waits.
    EXPECT_EQ(act_until(GuardingCharacter::stepping_out), 1);
    EXPECT_EQ(shown_model(), CharacterModel::recover);
    hero->volume.half_extents.x = 1e6f;  // he is big enough to touch it
    act_until(GuardingCharacter::acting);
    EXPECT_EQ(shown_model(), CharacterModel::walk);
    // Compares squares, so the sign of z does not matter.
    EXPECT_GE(place() * place(), *reach_squared);
    EXPECT_TRUE(hero->message.is_pending);
    EXPECT_EQ(hero->message.source, character);
    EXPECT_EQ(character->shown, 0) << "a caught hero does not see it as a threat";

    guard->action.state = ActionState::guard_walking;
    // At 2 the walk still counts as going on; at 2.1, set below, the guard goes on to glide home.
    guard->action.data<PathGuardData>().path_parameter = 2;
    guarding_character_update(character);
    EXPECT_EQ(guard->phase, GuardingCharacter::acting) << "its walk is not over";
    guard->action.data<PathGuardData>().path_parameter = 2.1f;
    act_until(GuardingCharacter::gliding_home);
    act_until(GuardingCharacter::waiting);
    // Exact equality: gliding must end on the home place itself, not merely near it.
    EXPECT_EQ(place(), 0);
}

TEST_F(CharacterStateTest, AThrowerAimsAtWhereTheHeroStands) {
    character->name = heap_new<char>(8);
    throwing_character_enter(character);
    const Ptr<ThrowingCharacter> thrower = character->controller.as<ThrowingCharacter>();
    EXPECT_GT(thrower->least_wait, 1e6f) << "its level does not say how long it waits";
    // Without this the wait of more than a million seconds would keep it idle, as each act passes
    // just two.
    thrower->least_wait = 0;
    const auto act = [&] {
        *game_clock += 2;
        throwing_character_update(character);
        return thrower->phase;
    };
    place_hero({0, 0, 300});
    EXPECT_EQ(act(), ThrowingCharacter::idle);
    // The action is now in the state from which a throw can start, so the missing objects are what
    // hold it back.
    thrower->action.state = ActionState::chase_waiting;
    EXPECT_EQ(act(), ThrowingCharacter::idle) << "it has nothing to throw";
    for (Ptr<NamedObject>* object : {&thrower->held_object, &thrower->thrown_object}) {
        *object = heap_new<NamedObject>();
        (*object)->frame = heap_new<SceneFrame>();
    }
    place_hero({0, 0, 5000});
    EXPECT_EQ(act(), ThrowingCharacter::idle) << "he is too far away";
    place_hero({0, 0, 300});

    EXPECT_EQ(act(), ThrowingCharacter::winding_up);
    EXPECT_EQ(act(), ThrowingCharacter::turning);
    // The aim is the hero's own place, z 300, taken by the time it turns.
    EXPECT_EQ(thrower->flight.steering.z, 300);
    // Fields not named here fall back to their defaults, so the object hangs at height 50 and 200
    // short of the hero, where it neither lands nor touches him.
    thrower->flight = {.start = {0, 50, 100}};  // and there it stays
    EXPECT_EQ(act(), ThrowingCharacter::throwing);
    EXPECT_EQ(act(), ThrowingCharacter::throwing);
    // The throw depends on how far its model has played: two updates leave it throwing, and after
    // this new range the next one lets the object go.
    multi_part_model_play(playing(), PlayMode::once, 1000, 2000, 30, 0);
    EXPECT_EQ(act(), ThrowingCharacter::object_flying);
    EXPECT_EQ(act(), ThrowingCharacter::object_flying);
    EXPECT_EQ(scene_frame_world(thrower->thrown_object->frame).translation().z, 100);
    EXPECT_FALSE(hero->message.is_pending);

    // A strong hit meanwhile: it falls once its object has landed.
    *cast_mark = 1;
    character->message = {.kind = ActorMessage::hit, .is_pending = true};
    // Puts the object on the ground where the hero stands. The next update both delivers the hit
    // to him and lets the thrower's own defeat take effect.
    thrower->flight.start = {0, 0, 300};
    EXPECT_EQ(act(), ThrowingCharacter::defeated);
    EXPECT_TRUE(hero->message.is_pending);
    EXPECT_EQ(shown_model(), CharacterModel::defeat);
    end_animation();
    EXPECT_EQ(act(), ThrowingCharacter::vanishing);
}

}  // namespace
