// The classes of characters: the one that reacts to spells, the one that walks in, the captor, and those whom a hit
// turns into a prop.
#include "support/creature_test.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/prop_object.h"
#include "title/characters/bystanders/arriving_character.h"
#include "title/characters/bystanders/spell_wary_character.h"
#include "title/characters/character_states.h"
#include "title/characters/patrols/captor.h"
#include "title/characters/patrols/changeling.h"
#include "title/characters/patrols/hero_catcher.h"
#include "title/characters/patrols/patrol.h"
#include "title/files/resource_cache.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hero/carrying/thrown_object.h"
#include "title/hud/timed_icon.h"
#include "title/level_files/object_type_file.h"
#include "title/lights/scene_lights.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/spells/spell_cast.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"

using namespace title;

namespace {

class CharacterClassesTest : public CreatureTest {
  protected:
    void SetUp() override {
        CreatureTest::SetUp();
        // The centre is raised by half the height, so the volume begins at the creature's origin
        // and reaches up from there.
        creature->volume.centre.y = creature->volume.half_extents.y;  // it stands on its feet
    }

    void give_model(CharacterModelSlot& slot) const { slot = {own_models->make(), 30}; }

    // Replaces the type's properties by a new list of numbers, stored as the bits of a float. The
    // index goes on from property_count, which must therefore be 0 before the call: the new list
    // has room for these numbers and no more.
    static void give_numbers(Ptr<ActorRecord> actor, const std::vector<std::pair<Ptr<char>, f32>>& numbers) {
        ObjectTypeDef& type = *actor->definition;
        type.properties = heap_new<TypeProperty>(static_cast<u32>(numbers.size()));
        for (const auto& [name, number] : numbers) {
            type.properties[type.property_count++] = {
                .name = name, .flags = TypeProperty::shared_by_type, .value = {{std::bit_cast<u32>(number)}}};
        }
    }
};

TEST_F(CharacterClassesTest, ReactsToWhatLandsNearIt) {
    spell_wary_character_create(creature);
    const auto self = creature->controller.as<SpellWaryCharacter>();
    give_model(self->reaction_model);
    const auto act = [&] {
        spell_wary_character_update(creature);
        return self->state;
    };
    *follower_phase = FollowerPhase::effect_running;
    EXPECT_EQ(act(), SpellWaryCharacter::waiting_for_effect);
    EXPECT_EQ(self->action.kind, ActionKind::contact_patrol) << "it has a patrol to go back to";
    *follower_phase = FollowerPhase::with_hero;
    EXPECT_EQ(act(), SpellWaryCharacter::acting);

    *thrown_object_has_landed = *thrown_effect_is_running = true;
    *thrown_landing_place = {300, 0, 0};
    EXPECT_EQ(act(), SpellWaryCharacter::acting) << "just out of range";
    *thrown_landing_place = {299, 900, 0};
    // Height does not count: (299, 900, 0) is about 948 units from the origin in space, yet along
    // the ground it is just within 300.
    EXPECT_EQ(act(), SpellWaryCharacter::waiting_for_effect);
    EXPECT_EQ(creature->models.last_played, self->reaction_model.model);
    *follower_phase = FollowerPhase::effect_running;
    EXPECT_EQ(act(), SpellWaryCharacter::waiting_for_effect);
    *thrown_object_has_landed = *thrown_effect_is_running = false;
    // This wait began with a thrown object, and after it the creature goes back to its patrol even
    // if it was investigating. The loop below shows the other case: after an effect of the
    // follower, investigating leads to being alerted, and walking to the return.
    self->action.state = ActionState::contact_investigating;
    *follower_phase = FollowerPhase::with_hero;
    EXPECT_EQ(act(), SpellWaryCharacter::acting);
    EXPECT_EQ(self->action.state, ActionState::contact_return_start);

    const std::pair<ActionState, ActionState> follow_ups[] = {
        {ActionState::contact_investigating, ActionState::contact_alerted},
        {ActionState::contact_walking, ActionState::contact_return_start}};
    for (const auto& [before, after] : follow_ups) {
        *follower_phase = FollowerPhase::effect_running;
        *follower_effect_is_running = true;
        EXPECT_EQ(act(), SpellWaryCharacter::waiting_for_effect);
        *follower_phase = FollowerPhase::with_hero;
        // The phase alone does not end the wait: while the effect still runs, the creature goes on
        // waiting.
        EXPECT_EQ(act(), SpellWaryCharacter::waiting_for_effect);
        *follower_effect_is_running = false;
        self->action.state = before;
        EXPECT_EQ(act(), SpellWaryCharacter::acting);
        EXPECT_EQ(self->action.state, after);
    }
    spell_wary_character_release(creature);
    EXPECT_FALSE(creature->controller);
}

TEST_F(CharacterClassesTest, WalksToItsPlaceAndIdlesThere) {
    arriving_character_create(creature);
    const auto self = creature->controller.as<ArrivingCharacter>();
    EXPECT_EQ(self->state, ArrivingCharacter::standing) << "it has no path";
    give_model(self->walk_variant);
    give_model(self->extra_model);
    const auto act = [&] {
        arriving_character_update(creature);
        return self->state;
    };
    self->state = ArrivingCharacter::beginning;
    self->target = {0, 0, 1000};
    EXPECT_EQ(act(), ArrivingCharacter::walking_in);
    // The counter runs down before the variant is played: with 1, the first update still shows
    // another model and the second shows the variant. next_variant then moves on from 0 to 1.
    self->frames_to_variant = 1;
    self->next_variant = 0;
    act();
    EXPECT_NE(creature->models.last_played, self->walk_variant.model);
    act();
    EXPECT_EQ(creature->models.last_played, self->walk_variant.model);
    EXPECT_EQ(self->next_variant, 1);
    self->action.state = ActionState::stroll_idling;
    self->frames_to_variant = 0;
    act();
    EXPECT_EQ(self->next_variant, 1) << "he does not walk while he stands";

    // 40 units are near enough to leave the walk and glide. Five frames cover half of them, about
    // 4 units a frame, so the other half should need about as many, and ten is a roomy limit.
    self->target = {0, 0, 40};
    EXPECT_EQ(act(), ArrivingCharacter::gliding_to_target);
    for (int i = 0; i < 5; ++i) {
        act();
    }
    EXPECT_NEAR(place_of(creature->frame).z, 20, 0.1);
    for (int i = 0; act() == ArrivingCharacter::gliding_to_target; ++i) {
        ASSERT_LT(i, 10);
    }
    EXPECT_NEAR(place_of(creature->frame).z, 40, 5);
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(act(), ArrivingCharacter::waiting_to_idle);
        EXPECT_GE(self->next_idle_time, *game_clock + 3);
        *game_clock = self->next_idle_time;
        // At exactly the set time it still waits, so the time has to be passed and not just
        // reached; a tenth of a second later it idles.
        EXPECT_EQ(act(), ArrivingCharacter::waiting_to_idle);
        *game_clock += 0.1f;
        EXPECT_EQ(act(), ArrivingCharacter::idling);
        EXPECT_EQ(act(), ArrivingCharacter::idling);
        own_models->end();
        EXPECT_EQ(act(), ArrivingCharacter::standing);
    }
    arriving_character_release(creature);
    EXPECT_FALSE(creature->controller);
}

class CaptorTest : public CharacterClassesTest {
  protected:
    static constexpr f32 interval = 0.5f;

    // The numbers must be in the type before captor_create() runs, as it takes the endurance from
    // there and starts the count with it.
    static Ptr<Captor> make_captor(Ptr<ActorRecord> actor, f32 endurance) {
        give_numbers(actor, {{captor_start_property, endurance}, {captor_interval_property, interval}});
        actor->walk_value = 1;
        captor_create(actor);
        return actor->controller.as<Captor>();
    }

    /// Updates it as long as the counter needs for one step.
    void shine(const Captor& captor) const {
        // captor is a reference, so its count is read anew in each pass, while before keeps the
        // old one. The event goes to the creature's own captor, so captor has to be that one, or
        // the count looked at would not change. Light that does not reach it fails the assertion
        // and ends the loop.
        for (const f32 before = captor.count; captor.count == before;) {
            ASSERT_TRUE(
                captor_counter_handle_event(creature, CastPhase::recovering, *creature->controller.as<Captor>()));
        }
    }
};

TEST_F(CaptorTest, CaptorsOfOneModelLeaveItsOwnFace) {
    const auto own_texture = heap_new<ResourceRecord>();
    const auto model = heap_new<ModelResource>();
    model->part_count = 1;
    model->parts = heap_new<ModelPart>();
    const auto material = model->parts->materials = heap_new<ModelMaterial>();
    material->textures[0] = own_texture;
    // Both faces below point to this one loaded model, so they share one material, and a picture
    // put into it shows on both.
    const auto file = heap_new<ResourceRecord>();
    file->state = ResourceRecord::loaded;
    file->data = model;

    const auto picture = heap_new<ResourceRecord>();
    const Ptr<ActorRecord> actors[] = {creature, make_at({})};
    for (const Ptr<ActorRecord> actor : actors) {
        const auto face = scene_frame_create(GuestText("look"), *plain_node_type, sizeof(ModelInstance));
        face.as<ModelInstance>()->file = file;
        scene_frame_attach(actor->frame, face, 0);
        const auto captor = make_captor(actor, 1);
        captor->count_pictures[0] = picture;
        // The first captor keeps own_texture, but the second finds the picture already in the
        // material and keeps that. So the first release puts the own face back, and the second
        // must not put its kept picture over it.
        captor->kept_texture = std::exchange(material->textures[0], picture);  // as it shows its counter
        captor->has_saved_texture = true;
    }
    for (const Ptr<ActorRecord> actor : actors) {
        captor_release(actor);
        EXPECT_EQ(material->textures[0], own_texture);
    }
}

TEST_F(CaptorTest, TheHerosLightWearsItDown) {
    const Ptr<ActorRecord> other = make_at({});
    own_models.emplace(other->models);
    make_captor(other, 6);
    captor_release(other);
    captor_create(other);  // a script lets it begin anew
    const auto second = other->controller.as<Captor>();
    own_models.emplace(creature->models);
    const auto captor = make_captor(creature, 2);
    // The captor that was released and made again counts once: 6 + 2 = 8, and not 14.
    EXPECT_EQ(*captor_start_sum, 8);
    EXPECT_TRUE(timed_icon_is_up());

    *light_spell_strength = 1;
    // Offers five frames at one place and answers for the last. The first four are refused even
    // where the light does reach, so it has to shine for a while before it takes effect.
    const auto is_worn = [&](const Vec3& place, CastPhase phase) {
        scene_frame_move(creature->frame, place);
        for (int i = 0; i < 4; ++i) {
            EXPECT_FALSE(captor_counter_handle_event(creature, phase, *captor));
        }
        return captor_counter_handle_event(creature, phase, *captor);
    };
    EXPECT_FALSE(is_worn({0, 0, 250}, CastPhase::recovering)) << "too far away";
    EXPECT_FALSE(is_worn({0, 0, -100}, CastPhase::recovering)) << "behind him";
    EXPECT_FALSE(is_worn({0, 0, 100}, CastPhase::aiming));
    EXPECT_TRUE(is_worn({0, 0, 100}, CastPhase::recovering));

    // The true answer above was not yet a step: the count is still 2, and goes to 1 now.
    shine(*captor);
    EXPECT_EQ(captor->count, 1);
    // The icon shows what is left of both captors together: 1 + 6 out of 8.
    EXPECT_NEAR(timed_icon_target_level(), 7.0 / 8, 1e-6);
    EXPECT_EQ(captor->state, Captor::beginning);
    shine(*captor);
    EXPECT_EQ(captor->state, Captor::worn_down);

    second->count = 3;
    // Restarting gives both their full counts again, 2 and 6, whatever was left, and takes back
    // the worn down state as well.
    timed_icon_restart();
    EXPECT_EQ(captor->count, 2);
    EXPECT_EQ(captor->state, Captor::beginning);
    EXPECT_EQ(second->count, 6);

    // Those who are gone are not restarted.
    captor_release(creature);
    captor_release(other);
    EXPECT_FALSE(creature->controller);
    EXPECT_FALSE(captors->first);
}

TEST_F(CaptorTest, HitsTheHeroAndVanishesWhenItIsWornDown) {
    const auto captor = make_captor(creature, 1);
    give_model(captor->first_extra_model);
    give_model(captor->second_extra_model);
    const auto act = [&] {
        captor_update(creature);
        return captor->state;
    };
    scene_frame_move(hero->frame, {0, 0, 500});
    EXPECT_EQ(act(), Captor::chasing);
    // 40 units are near enough for a hit, after which it pauses. Four seconds later it still does,
    // and after six it chases again, so the pause lies in between.
    scene_frame_move(hero->frame, {0, 0, 40});
    EXPECT_EQ(act(), Captor::restarting);
    EXPECT_TRUE(hero->message.is_pending);
    EXPECT_EQ(hero->message.source, creature);
    *game_clock += 4;
    EXPECT_EQ(act(), Captor::restarting);
    *game_clock += 2;
    EXPECT_EQ(act(), Captor::chasing);
    EXPECT_EQ(act(), Captor::chasing) << "he has not got over the last hit";

    captor->count = 0;
    captor_counter_step(creature, captor);
    EXPECT_EQ(act(), Captor::worn_down);
    // After the end of the animation one update changes the state and the next one hides the
    // creature, so it can still be seen in between.
    own_models->end();
    EXPECT_EQ(act(), Captor::vanishing);
    EXPECT_FALSE(named_object_is_hidden(creature));
    EXPECT_EQ(act(), Captor::vanishing);
    EXPECT_TRUE(named_object_is_hidden(creature));
}

TEST_F(CaptorTest, CanFlareUpAndLeaveElsewhere) {
    creature->roaming_grid = make_open_grid();
    creature->roaming_range = 1000;
    const auto captor = make_captor(creature, 5);
    give_model(captor->first_extra_model);
    give_model(captor->second_extra_model);
    // Sets the state by hand and makes one update, so a case below checks a single step and not
    // the way into it.
    const auto act_in = [&](Captor::State state) {
        captor->state = state;
        captor_update(creature);
        return captor->state;
    };
    scene_frame_move(hero->frame, {0, 0, 5000});
    EXPECT_EQ(act_in(Captor::beginning), Captor::chasing);
    EXPECT_EQ(act_in(Captor::flaring_up), Captor::worn_down);
    EXPECT_EQ(creature->models.last_played, captor->first_extra_model.model);
    EXPECT_EQ(act_in(Captor::going_on), Captor::going_on);
    own_models->end();
    act_in(Captor::going_on);
    EXPECT_EQ(creature->models.play_mode, PlayMode::loop);

    // The move needs the grid and range given above to find another place; it ends more than 50
    // units from the origin, and the update after that switches the creature off.
    own_models->end();
    EXPECT_EQ(act_in(Captor::moving_away), Captor::leaving);
    EXPECT_GT(length(place_of(creature->frame)), 50);
    EXPECT_EQ(act_in(Captor::leaving), Captor::gone);
    EXPECT_TRUE(creature->flags & NamedObject::switched_off);
}

/// One that was hit comes back after a while, or where the hero has thrown it.
TEST_F(CharacterClassesTest, AHitTurnsThemIntoAPropForAWhile) {
    const Ptr<ActorRecord> prop = make_at({0, 0, 0});
    scene_frame_attach(room->frame, prop->frame, 0);
    const auto prop_state = heap_new<PropStateRecord>();
    prop->controller = prop_state;
    prop_objects[0] = prop;
    hero_catcher_create(creature);
    const auto self = creature->controller.as<HeroCatcher>();
    scene_frame_move(hero->frame, {0, 0, 1000});
    const auto act = [&] {
        hero_catcher_update(creature);
        return self->state;
    };
    // One whole change: the handler takes the message, the next update shows the hit, and when
    // that animation ends the creature is hidden and the prop appears in the same update.
    const auto hit = [&] {
        EXPECT_EQ(act(), HeroCatcher::acting);
        creature->message = {.kind = ActorMessage::hit, .is_pending = true};
        hero_catcher_handle_hit(creature);
        EXPECT_FALSE(creature->message.is_pending);
        EXPECT_EQ(act(), HeroCatcher::hit);
        own_models->end();
        EXPECT_EQ(act(), HeroCatcher::replaced_by_prop);
        EXPECT_TRUE(creature->frame->is(SceneFrame::hidden));
        EXPECT_FALSE(prop->frame->is(SceneFrame::hidden));
    };
    // The way back, once it is due: creature and prop change places again in the first update, and
    // the catcher acts when its animation has ended.
    const auto recover = [&] {
        EXPECT_EQ(act(), HeroCatcher::recovering);
        EXPECT_FALSE(creature->frame->is(SceneFrame::hidden));
        EXPECT_TRUE(prop->frame->is(SceneFrame::hidden));
        own_models->end();
        EXPECT_EQ(act(), HeroCatcher::acting);
    };

    hit();
    // Left where it is, the prop still stands there after 4 seconds, and after 6 the time is up.
    // Just the hero's carrying it delays the return, which follows in the first update after he is
    // on foot again.
    prop_state->state = PropStateRecord::can_be_taken_up;
    *game_clock += 4;
    EXPECT_EQ(act(), HeroCatcher::replaced_by_prop);
    *game_clock += 2;
    controller->state = HeroState::carrying;
    EXPECT_EQ(act(), HeroCatcher::replaced_by_prop) << "the hero carries it";
    controller->state = HeroState::on_foot;
    recover();

    hit();
    // This time it is thrown. Once it lies at x = 300 the creature shows itself with the next
    // update and recovers a second later, without the long wait, and it goes on from the prop's
    // place.
    scene_frame_move(prop->frame, {300, 0, 0});
    prop_state->state = PropStateRecord::lying;
    EXPECT_EQ(act(), HeroCatcher::replaced_by_prop);
    EXPECT_FALSE(creature->frame->is(SceneFrame::hidden)) << "it lies there for a moment";
    *game_clock += 1;
    recover();
    EXPECT_EQ(place_of(creature->frame).x, 300);
}

/// Five minutes beside a hero who comes, hits it and goes.
TEST_F(CharacterClassesTest, ACatcherGoesAfterTheHeroAgainAndAgain) {
    creature->roaming_grid = make_open_grid();
    creature->roaming_range = 1000;
    hero->volume.centre.y = hero->volume.half_extents.y;
    hero_catcher_create(creature);
    const auto self = creature->controller.as<HeroCatcher>();
    self->action.walk_speed = self->action.run_speed = heap_new<f32>();
    *self->action.walk_speed = 100;
    int catches = 0;
    for (int i = 0; i < 5 * 60 * 60; ++i) {
        *game_clock += *frame_duration;
        // Ten seconds apart at sixty frames a second, the hero is put ahead of it: 50 units at
        // frames 0, 1200, 2400 and 900 units at 600, 1800 and so on. That makes 15 near visits in
        // 18000 frames, and more than 5 catches are asked for.
        if (i % 600 == 0) {
            const f32 apart = i % 1200 == 0 ? 50 : 900;
            scene_frame_move(hero->frame, self->action.position + scene_frame_world(creature->frame).axis(2) * apart);
        }
        if (i % 3000 == 2999) {
            creature->message = {.kind = ActorMessage::hit, .is_pending = true};
            hero_catcher_handle_hit(creature);
        }
        // The test plays no animation to its end, so a one-shot is cut off at a frame divisible by
        // 40; without this a state that waits for the end would last for good.
        if (i % 40 == 0 && creature->models.play_mode == PlayMode::once) {
            own_models->end();
        }
        hero_catcher_update(creature);
        // Adds 1 for a frame with a hit. The message is cleared afterwards, or the same hit would
        // be counted again in the following frames.
        catches += hero->message.is_pending;
        hero->message = {};
    }
    EXPECT_GT(catches, 5);
}

TEST_F(CharacterClassesTest, AHitHandlerGetsUpAgainWhenThereIsNoProp) {
    give_numbers(creature, {{health_property, 3}, {damage_property, 0.25f}});
    changeling_create(creature);
    EXPECT_EQ(*changeling_damage, 0.25f);
    const auto self = creature->controller.as<Changeling>();
    const auto act = [&] {
        changeling_update(creature);
        return self->state;
    };
    EXPECT_EQ(act(), Changeling::acting);
    // A pending message of another kind must cost no health although it carries damage: the count
    // is 3 until the real hit, which leaves 2.
    creature->message = {.kind = ActorMessage::Kind(2), .is_pending = true, .damage = 1};
    EXPECT_EQ(act(), Changeling::acting) << "no hit";
    creature->message = {.kind = ActorMessage::hit, .is_pending = true, .damage = 1};
    EXPECT_EQ(act(), Changeling::hit);
    EXPECT_EQ(*self->health, 2);
    EXPECT_EQ(act(), Changeling::hit);
    own_models->end();
    EXPECT_EQ(act(), Changeling::replaced_by_prop);
    // With nothing to be replaced by, it spends one update in that state and gets up with the
    // next, without the seconds of waiting that a prop brings.
    EXPECT_EQ(act(), Changeling::recovering) << "there was no prop";
    own_models->end();
    act();
    EXPECT_EQ(act(), Changeling::acting);
}

}  // namespace
