// The creature that throws props from afar and sends rings from near by, and the pool of its props.
#include "title/creatures/thrower.h"

#include <map>

#include "support/creature_test.h"
#include "title/creatures/projectile_pool.h"
#include "title/creatures/thrower_actions.h"
#include "title/effects/effect_class.h"
#include "title/effects/rings/quake_ring.h"
#include "title/level_files/level_object_loader.h"
#include "title/models/model_instance.h"
#include "title/progress/progress_block.h"

using namespace title;

namespace {

// Creates a thrower with its pool of props and gives it models whose animations the tests can end.
// Updates choose between a throw at a distant hero and a ring for a near one, while the pool tests
// call the projectile functions directly and leave the creature out.
class ThrowerTest : public CreatureTest {
  protected:
    void SetUp() override {
        CreatureTest::SetUp();
        start_resource_cache();
        *frame_stamp = 1;
        creature->behaviour_state = Behaviour::thrower;
        thrower_create(creature);
        thrower = creature->controller.as<PropThrower>();
        give_models(thrower->models);
        // How near a prop has to be to hit. The pool test places the hero at 99 and at 101, just
        // inside and just outside.
        thrower->range = 100;
    }

    PropThrower::State update() {
        thrower_update(creature);
        return thrower->state;
    }
    /// Updates until it has left a state.
    PropThrower::State leave(PropThrower::State state) {
        for (int frames = 0; thrower->state == state && frames < 1000; ++frames) {
            update();
        }
        return thrower->state;
    }

    u32 flying() const {
        return static_cast<u32>(std::ranges::count(thrower->pool.slots, true,
                                                   [](const ProjectileSlot& slot) { return bool{slot.is_flying}; }));
    }

    Ptr<PropThrower> thrower;
};

TEST_F(ThrowerTest, APropHitsOnceAndComesBack) {
    ProjectilePool& pool = thrower->pool;
    const auto slots = Ptr<ProjectileSlot>::of(pool.slots[0]);
    // Launches hand out the props in the order of their slots. When projectile_limit of them are
    // in the air the next launch gives null, and a reset makes them free again.
    for (u32 i = 0; i < projectile_limit; ++i) {
        EXPECT_EQ(projectile_pool_launch(slots), slots[i].prop);
    }
    EXPECT_FALSE(projectile_pool_launch(slots));
    projectile_pool_reset(slots);
    EXPECT_EQ(flying(), 0u);
    EXPECT_FALSE(projectile_pool_test_hit(*slots, nullptr));  // not launched

    const Ptr<ModelInstance> prop = projectile_pool_launch(slots);
    scene_frame_set_visible(prop, true);
    scene_frame_move(hero->frame, {99, 0, 0});
    const auto pool_update = [&] { projectile_pool_update(Ptr<ProjectilePool>::of(pool)); };
    pool_update();
    EXPECT_TRUE(hero->message.is_pending);
    // A hit disarms the prop but does not end its flight: it goes on for about a second, and the
    // loop below shows that it does not hit a second time.
    EXPECT_EQ(pool.slots[0].is_armed, false);
    hero->message = {};
    int frames = 0;
    for (; pool.slots[0].is_flying; ++frames) {
        pool_update();
        ASSERT_LT(frames, 100);
    }
    EXPECT_NEAR(frames * *frame_duration, 1, 0.1);
    EXPECT_FALSE(hero->message.is_pending);
    EXPECT_TRUE(prop->is(SceneFrame::hidden));

    // A hero whom somebody holds is not hit, but the prop is spent. One that meets nobody vanishes after 4 seconds.
    hero->message.is_held = true;
    projectile_pool_launch(slots);
    pool_update();
    // Held, the hero gets no message, yet the prop is disarmed as if it had hit.
    EXPECT_FALSE(pool.slots[0].is_armed);
    EXPECT_FALSE(hero->message.is_pending);
    projectile_pool_reset(slots);
    // Armed by hand, so the 4 seconds measured below belong to a prop that could still have hit.
    pool.slots[0].is_armed = true;
    // One unit outside the range of 100, so the prop meets nobody.
    scene_frame_move(hero->frame, {101, 0, 0});
    projectile_pool_launch(slots);
    for (frames = 0; pool.slots[0].is_flying; ++frames) {
        pool_update();
        ASSERT_LT(frames, 1000);
    }
    EXPECT_NEAR(frames * *frame_duration, 4, 0.1);
}

TEST_F(ThrowerTest, ThrowsAtAHeroFarOff) {
    scene_frame_move(hero->frame, {0, 0, 800});
    EXPECT_EQ(update(), PropThrower::standing);
    EXPECT_EQ(leave(PropThrower::standing), PropThrower::starting_throw);
    EXPECT_EQ(update(), PropThrower::throwing);
    EXPECT_EQ(flying(), 0u);
    // The prop leaves the hand at a frame of the animation and not when the state begins: none
    // flies before, and one does after this update.
    own_models->show_frame(59);
    update();
    EXPECT_EQ(flying(), 1u);
    for (int frames = 0; !hero->message.is_pending; ++frames) {
        update();
        ASSERT_LT(frames, 200);
    }
    // The hit is reported at a place within the range of 100 around the hero.
    EXPECT_LT(distance(hero->message.place, place_of(hero->frame)), 100);
}

TEST_F(ThrowerTest, SendsARingWhenTheHeroIsNear) {
    const auto ring = heap_new<QuakeRing>();
    ring->worlds[0] = ring->worlds[1] = identity;
    ring->get_state = phased_effect_get_state;
    // The ring goes into the second place, so the search for an idle one must get past the first.
    thrower->rings[1] = ring;
    scene_frame_move(hero->frame, {0, 0, 50});
    EXPECT_EQ(update(), PropThrower::standing);
    // At 50 the same wait ends in a ring, where at 800 it ends in a throw.
    EXPECT_EQ(leave(PropThrower::standing), PropThrower::starting_ring);
    EXPECT_EQ(update(), PropThrower::sending_ring);
    ring->scale = 2;
    EXPECT_EQ(thrower_find_idle_ring(thrower), ring);
    own_models->end();
    EXPECT_EQ(update(), PropThrower::standing);

    ring->state = EffectState::running;
    // A running ring may not be sent again, and there is no second one, so the search gives null.
    EXPECT_FALSE(thrower_find_idle_ring(thrower));
    ring->progress = 0.5f;
    EXPECT_FALSE(thrower_ring_touches_hero()) << "the level has no thrower of that name";
    // The test for a touch finds its thrower by name in the list of named objects. The name and
    // the entry are both needed.
    creature->name = thrower_2_name;
    named_objects[0] = creature;
    *named_object_count = 1;
    EXPECT_TRUE(thrower_ring_touches_hero());
    update();
    EXPECT_TRUE(hero->message.is_pending);
    hero->message = {};
    // The ring is still running and still touches him, but one ring hits the hero once.
    update();
    EXPECT_FALSE(hero->message.is_pending);
}

TEST_F(ThrowerTest, FightsForMinutesWithAHeroWhoComesAndGoes) {
    const auto ring = heap_new<QuakeRing>();
    ring->worlds[0] = ring->worlds[1] = identity;
    ring->get_state = phased_effect_get_state;
    thrower->rings[0] = ring;
    constexpr int frames_of_visit = 600, frames_of_animation = 50;
    std::map<PropThrower::State, int> begun;
    for (int frame = 0; frame < 3 * 60 * 60; ++frame) {
        // Stretches of 600 frames take turns, far first: frames 0 to 599 are far and 600 to 1199
        // near. The 10800 frames hold nine of each.
        const bool is_near = frame / frames_of_visit % 2;
        scene_frame_move(hero->frame, {0, 0, is_near ? 50.0f : 800.0f});
        const PropThrower::State before = thrower->state;
        if (update() != before) {
            ++begun[thrower->state];
        }
        // Animations and the ring do not end by themselves here, so both are brought to rest every
        // 50 frames. Without this the thrower would wait in its first attack.
        if (frame % frames_of_animation == 0) {
            own_models->end();
            ring->state = EffectState{};
        }
        ASSERT_LE(flying(), 4u);
    }
    EXPECT_GT(begun[PropThrower::throwing], 15);
    EXPECT_GT(begun[PropThrower::sending_ring], 15);
}

TEST_F(ThrowerTest, TheCuttingSpellWearsItDown) {
    update();
    thrower->count = 2;
    // Set beyond the wait, so the first reaction is not held back by it.
    thrower->reaction_time = thrower->reaction_wait + 1;
    // Hands a message straight to the reaction, without an update in between. The message is used
    // up even when the spell is the wrong one.
    const auto cut = [&](u8 variant) {
        creature->message = {.variant = variant, .is_pending = true};
        thrower_react_to_cutting_spell(creature, thrower, controller);
        EXPECT_FALSE(creature->message.is_pending);
        return thrower->state;
    };
    controller->spell = Spell::knock_back;
    EXPECT_EQ(cut(0), PropThrower::standing);
    controller->spell = Spell::cutting;
    // The variant chooses the reaction: 1 leads to cut and 0 to stunned.
    EXPECT_EQ(cut(1), PropThrower::cut);
    EXPECT_EQ(cut(0), PropThrower::stunned);
    own_models->end();
    EXPECT_EQ(update(), PropThrower::standing);
    // The first stun ended in standing. After this one the same end of the animation leads to
    // defeat, because the count of 2 is used up.
    cut(0);
    own_models->end();
    EXPECT_EQ(update(), PropThrower::starting_defeat);
    EXPECT_EQ(update(), PropThrower::defeated);
}

TEST_F(ThrowerTest, TurnsToTheHeroAndGoesBackToItsStart) {
    // From the first place to the second it has to turn by about 169 degrees, nearly half a
    // circle, within 20 updates.
    for (const Vec3 place : {Vec3{500, 0, 0}, Vec3{-500, 0, 100}, Vec3{10, 0, -500}}) {
        scene_frame_move(hero->frame, place);
        for (int i = 0; i < 20; ++i) {
            update();
        }
        const Vec3 forward = scene_frame_world(creature->frame).axis(2);
        // A dot product of 0.8 allows about 37 degrees between its forward axis and the hero.
        EXPECT_GT(dot(forward, normalised(place)), 0.8) << place.x;
    }
    EXPECT_NE(*thrower_turn_count, 0);

    creature->name = thrower_1_name;
    thrower->start_count = 3.5f;
    named_objects[0] = creature;
    *named_object_count = 1;
    thrower_reset();
    EXPECT_EQ(thrower->state, PropThrower::back_at_start);
    EXPECT_EQ(*thrower_turn_count, 0);
    // The count is whole, so the start value of 3.5 comes back as 3.
    EXPECT_EQ(thrower->count, 3);
    // Forward is along z again, as it was before it turned to the hero.
    EXPECT_EQ(scene_frame_world(creature->frame).axis(2).z, 1);
}

TEST_F(ThrowerTest, IsBurntOnce) {
    update();
    controller->spell = Spell::fire;
    thrower->count = 3;
    // The first fire burns it; the second leaves it standing. leave returns at once in that second
    // round, since the state is not burnt.
    for (const PropThrower::State state : {PropThrower::burnt, PropThrower::standing}) {
        creature->message = {.variant = 1, .is_pending = true};
        thrower_react_to_fire_spell(creature, thrower, controller);
        EXPECT_EQ(thrower->state, state);
        // Nobody ends the animation here, so burnt has to run out within the 1000 frames that
        // leave allows.
        EXPECT_EQ(leave(PropThrower::burnt), PropThrower::standing) << "although the animation has no end";
    }
    EXPECT_TRUE(creature->flags & NamedObject::no_focus_target);
}

TEST_F(ThrowerTest, GivesItsMemoryBack) {
    // Read before the thrower is destroyed, since the block that holds this pointer is given back
    // too.
    const auto helper = thrower->first_helper_models;
    thrower_destroy(creature);
    EXPECT_FALSE(heap_is_block(thrower));
    EXPECT_FALSE(heap_is_block(helper));
    EXPECT_FALSE(creature->controller);
}

}  // namespace
