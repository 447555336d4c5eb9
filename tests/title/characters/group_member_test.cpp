// The characters that roam in a group of four: whose turn it is, how they live, fall and come back.
#include "title/characters/groups/group_member.h"

#include <set>

#include "support/creature_test.h"
#include "title/actors/glance_table.h"
#include "title/characters/groups/group_member_lifecycle.h"
#include "title/characters/groups/group_member_steps.h"
#include "title/creatures/opponents/spell_opponent.h"
#include "title/effects/commanded_effect.h"
#include "title/lights/scene_lights.h"
#include "title/maths/matrix.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_record.h"
#include "title/spells/effect_flight.h"
#include "title/spells/projectile_slots.h"

using namespace title;

namespace {

// Lets members of a group roam an open grid near a hero and checks turns, attacks, the effect of
// light, defeat and return. The fixture joins one member by hand with join, which fills its
// record, list node, place and walker. Tests then give it the models they need, set up the hero
// and call live, which updates that first member frame by frame and ends its one-shot animations.
// Members share the group list, the table of four places and the counters, so a test that needs
// the first place empty must release the fixture's member first.
class GroupMemberTest : public CreatureTest {
  protected:
    void SetUp() override {
        CreatureTest::SetUp();
        grid = make_open_grid();
        controller->state = HeroState::on_foot;
        // Far enough away for the member to roam undisturbed until a test brings the hero closer.
        scene_frame_move(hero->frame, {5000, 0, 0});
        // Counted after the grid is made and before join, so the difference is what the member
        // itself takes up.
        blocks = heap()->block_count;
        self = join(creature, 0);
    }

    // Fills the record directly and leaves its models unset, so each test chooses which ones the
    // member has. The place must be from 0 to 3 and still free, as an earlier entry is
    // overwritten.
    Ptr<GroupMember> join(Ptr<ActorRecord> character, int place) {
        const auto record = heap_new<GroupMember>();
        character->controller = record;
        list_node_insert(*group_member_list, record->node, character);
        group_members[place] = character;
        record->grid = grid;
        record->obstacle_index = -1;
        record->walker = walker_table_add(*level_walkers, 25, grid, character);
        record->walk_rate = 30;
        record->stride = 4;
        record->contact_pause = -1;
        record->is_active = true;
        record->health = 3;
        return record;
    }

    void live(int frames) {
        for (; frames > 0; --frames) {
            group_member_update(creature);
            // The count runs on across models and calls, and each twentieth such frame ends the
            // animation. One that starts at count 15 therefore ends after five frames, not twenty.
            if (creature->models.play_mode == PlayMode::once && ++shown_for % 20 == 0) {
                own_models->end();
            }
        }
    }

    Ptr<NavGrid> grid;
    Ptr<GroupMember> self;
    u32 blocks;
    int shown_for = 0;
};

TEST_F(GroupMemberTest, BeginsHealthyOnItsGrid) {
    // Frees the first place, so that the four created below fill places 0 to 3 in order.
    group_member_release(creature);
    creature->roaming_grid = grid;
    creature->roaming_range = 1000;
    for (int i = 0; i < 4; ++i) {
        const Ptr<ActorRecord> member = i == 0 ? creature : make_at({100.0f * static_cast<f32>(i), 0, 0});
        group_npc_create(member);
        EXPECT_EQ(group_members[i], member);
    }
    const Ptr<ActorRecord> fifth = make_at({});
    group_npc_create(fifth);
    // A refused character gets no controller, which is how a caller can tell.
    EXPECT_FALSE(fifth->controller) << "a group has four";
    live(400);
    const auto record = creature->controller.as<GroupMember>();
    EXPECT_GT(length(record->position), 50);
    EXPECT_TRUE(nav_grid_is_open(grid, record->position));
}

TEST_F(GroupMemberTest, OnlyOneMemberTakesItsTurn) {
    const Ptr<GroupMember> other = join(make_at({100, 0, 0}), 2);
    // A member that is not waiting holds the turn. The other one starts that way, so this one is
    // refused until the other waits as well.
    self->waits_for_turn = true;
    group_member_take_turn(creature);
    EXPECT_TRUE(self->waits_for_turn) << "the other one has its turn";
    other->waits_for_turn = true;
    group_member_take_turn(creature);
    EXPECT_FALSE(self->waits_for_turn);
}

TEST_F(GroupMemberTest, RoamsAndComesAtTheHero) {
    self->stand_model = own_models->make();
    self->walk_model = own_models->make();
    self->lunge_model = own_models->make();
    self->strike_model = own_models->make();
    live(400);
    EXPECT_GT(length(self->position), 50);
    EXPECT_TRUE(nav_grid_is_open(grid, self->position));

    scene_frame_move(hero->frame, {200, 0, 200});
    *group_damage = 7;
    // Stops at the first message to the hero, and after 3,000 updates at the latest.
    for (int i = 0; i < 3000 && !hero->message.is_pending; ++i) {
        live(1);
    }
    EXPECT_EQ(hero->message.source, creature);
    EXPECT_GT(hero->message.damage, 0);

    controller->state = HeroState::taking_card;
    // One update lets it notice the hero's new state, and from then on it may not move at all.
    live(1);
    const Vec3 place = self->position;
    live(50);
    EXPECT_EQ(distance(self->position, place), 0) << "it waits while the hero takes a card";
}

TEST_F(GroupMemberTest, CastsAtAHeroWhoIsFarAway) {
    self->stand_model = own_models->make();
    self->cast_model = own_models->make();
    self->time_since_stop = 5;
    scene_frame_move(hero->frame, {500, 0, 0});
    LaunchedProjectile& projectile = launched_projectiles[0];
    projectile.effect = heap_new<CommandedEffect>();
    projectile.state = FlightState::ready;
    live(3);
    // An assertion, because the frame shown next has a meaning just for the casting animation.
    ASSERT_EQ(self->state, GroupMember::casting);
    // Moves the animation on to the frame at which the next update launches the projectile.
    own_models->show_frame(12);
    live(1);
    EXPECT_EQ(projectile.state, FlightState::flying);
    EXPECT_EQ(projectile.aiming_actor, creature);
    // The third axis is the facing direction. Above 0.9 along x means within about 26 degrees of
    // the hero, who stands at x 500.
    EXPECT_GT(scene_frame_world(creature->frame).axis(2).x, 0.9) << "it faces him";
    EXPECT_EQ(*glance_count, 1);
    live(40);
    // The glance made during the cast goes away by itself within 40 updates.
    EXPECT_EQ(*glance_count, 0);
}

/// Five minutes beside a hero who comes and goes, and lights his light now and then.
TEST_F(GroupMemberTest, KnowsWhatToDoWhateverTheHeroDoes) {
    // All six are filled in, so no state is left out for want of a model.
    for (Ptr<MultiPartModel>* model : {&self->stand_model, &self->walk_model, &self->cast_model, &self->lunge_model,
                                       &self->strike_model, &self->dazzled_model}) {
        *model = own_models->make();
    }
    // High enough to outlast the light through the whole run, since a beaten member would stop
    // changing states.
    self->health = 1000;
    *light_spell_strength = 2;
    std::set<GroupMember::State> states;
    for (int i = 0; i < 5 * 60 * 60; ++i) {
        if (i % 600 == 0) {
            Mat4 place = identity;
            // The hero moves once in 600 updates, through distances of 60 to 660. At update 1,800
            // the step is 3, which puts him 360 away, facing the member.
            place.translation() = self->position + Vec3{0, 0, 60.0f + 100 * static_cast<f32>(i / 600 % 7)};
            place_face(place, {0, 0, -1});
            scene_frame_place(hero->frame, place);
        }
        // The light is on for 900 updates and off for the next 1,800, so there is time for being
        // dazzled as well as for the other states.
        controller->cast_phase = i / 900 % 3 == 0 ? CastPhase::recovering : CastPhase::idle;
        hero->message = {};
        live(1);
        states.insert(self->state);
        // No state may last 30 seconds, so a member that gets stuck ends the test here.
        ASSERT_LT(self->state_time, 30) << int{self->state};
    }
    // Comparing whole sets fails for a state that was never reached and also for one that does not
    // belong here.
    EXPECT_EQ(states, (std::set<GroupMember::State>{GroupMember::standing, GroupMember::walking, GroupMember::stopping,
                                                    GroupMember::has_turn, GroupMember::casting, GroupMember::lunging,
                                                    GroupMember::striking, GroupMember::dazzled}));
    EXPECT_TRUE(nav_grid_is_open(grid, self->position));
}

TEST_F(GroupMemberTest, TheLightWearsItDown) {
    self->stand_model = own_models->make();
    self->dazzled_model = own_models->make();
    scene_frame_move(hero->frame, {0, 0, 200});
    Mat4 place = scene_frame_world(hero->frame);
    // Turns the hero towards the member at the origin, 200 away, so that his light falls on it.
    place_face(place, {0, 0, -1});
    scene_frame_place(hero->frame, place);
    controller->cast_phase = CastPhase::recovering;
    *light_spell_strength = 1;
    live(100);
    EXPECT_LT(self->health, 3);
    EXPECT_EQ(self->state, GroupMember::dazzled);
    // With the light out a single update ends the dazzled state, while the health already lost
    // stays lost.
    controller->cast_phase = CastPhase::idle;
    live(1);
    EXPECT_NE(self->state, GroupMember::dazzled) << "it runs";
    controller->cast_phase = CastPhase::recovering;
    live(2000);
    EXPECT_EQ(self->health, 0);
    EXPECT_TRUE(creature->frame->is(SceneFrame::hidden));
    // At zero health the character is both hidden and switched off, so it is out of play as well
    // as out of sight.
    EXPECT_TRUE(creature->flags & NamedObject::switched_off);
}

TEST_F(GroupMemberTest, ComesBackForANewEncounter) {
    const Ptr<GroupMember> idle = join(make_at({100, 0, 0}), 1);
    const auto full = heap_new<f32>();
    *full = 5;
    // Both read their starting health through the same pointer, so either restart has to bring
    // back 5.
    self->start_health = idle->start_health = full;
    self->health = idle->health = 0;
    idle->is_active = false;
    *beaten_group_member_count = 0;
    group_member_restart_active();
    // Both members are at zero health, but the inactive one is neither counted nor restored until
    // all are restarted.
    EXPECT_EQ(*beaten_group_member_count, 1);
    EXPECT_EQ(self->health, 5);
    EXPECT_EQ(idle->health, 0);
    group_member_restart_all();
    EXPECT_EQ(idle->health, 5);
    EXPECT_EQ(*opponent_round, 4);
}

TEST_F(GroupMemberTest, GivesItsMemoryBack) {
    group_member_release(creature);
    // Release has to undo the whole of join: the memory, the controller, the place in the group
    // and the list node.
    EXPECT_EQ(heap()->block_count, blocks);
    EXPECT_FALSE(creature->controller);
    EXPECT_FALSE(group_members[0]);
    EXPECT_FALSE(group_member_list->first);
}

}  // namespace
