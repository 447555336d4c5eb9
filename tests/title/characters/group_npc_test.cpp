// The characters that roam in a group of four: whose turn it is, how they live, fall and come back.
#include "title/characters/group_npc.h"

#include "support/creature_test.h"
#include "title/characters/group_npc_lifecycle.h"
#include "title/characters/group_npc_steps.h"
#include "title/creatures/spell_opponent.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_record.h"

using namespace title;

namespace {

// Places one member with its own walker on an open grid and keeps the hero 5000 units away until a
// test brings him near. join() wires up a member and live() drives the first one frame by frame.
// The tests read and set the shared group globals directly, so what a step does shows up there as
// well as in the record.
class GroupNpcTest : public CreatureTest {
  protected:
    void SetUp() override {
        CreatureTest::SetUp();
        grid = make_open_grid();
        controller->state = HeroState::on_foot;
        scene_frame_move(hero->frame, {5000, 0, 0});
        // Counted after the grid is made and before the member joins, so the release test asks for
        // what join() allocated and not for the grid.
        blocks = heap()->block_count;
        npc = join(creature, 0);
    }

    // The list node, the slot in group_members and the character's controller all have to lead to
    // the same record. The caller picks a place that is still free.
    Ptr<GroupNpc> join(Ptr<ActorRecord> character, int place) {
        const auto record = heap_new<GroupNpc>();
        character->controller = record;
        list_node_insert(group_npcs, Ptr<ListNode>::of(record->node), character);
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

    // Updates the first member alone; others that a test joins do not act here.
    void live(int frames) {
        for (; frames > 0; --frames) {
            group_npc_update(creature);
            // The counter runs on across animations and calls. An animation that begins when it
            // stands at 15 is ended after 5 frames, not after 20.
            if (creature->models.play_mode == PlayMode::once && ++shown_for % 20 == 0) {
                own_models->end();
            }
        }
    }

    Ptr<NavGrid> grid;
    Ptr<GroupNpc> npc;
    u32 blocks;
    int shown_for = 0;
};

TEST_F(GroupNpcTest, OnlyOneMemberTakesItsTurn) {
    const Ptr<GroupNpc> other = join(make_at({100, 0, 0}), 2);
    // The other member does not wait, which means that it has the turn. Once both wait, nobody has
    // it and the first may take it.
    npc->waits_for_turn = true;
    group_npc_take_turn(creature);
    EXPECT_TRUE(npc->waits_for_turn) << "the other one has its turn";
    other->waits_for_turn = true;
    group_npc_take_turn(creature);
    EXPECT_FALSE(npc->waits_for_turn);
}

TEST_F(GroupNpcTest, RoamsAndComesAtTheHero) {
    npc->stand_model = own_models->make();
    npc->walk_model = own_models->make();
    npc->lunge_model = own_models->make();
    npc->strike_model = own_models->make();
    live(400);
    EXPECT_GT(length(npc->position), 50);
    EXPECT_TRUE(nav_grid_is_open(grid, npc->position));

    scene_frame_move(hero->frame, {200, 0, 200});
    *group_damage = 7;
    // Stops at the first pending message, so the source and damage checked below belong to that
    // one hit.
    for (int i = 0; i < 3000 && !hero->message.is_pending; ++i) {
        live(1);
    }
    EXPECT_EQ(hero->message.source, creature);
    EXPECT_GT(hero->message.damage, 0);

    controller->state = HeroState::taking_card;
    // One frame lets it react to the new state before its place is noted; after that it may not
    // move at all.
    live(1);
    const Vec3 place = npc->position;
    live(50);
    EXPECT_EQ(distance(npc->position, place), 0) << "it waits while the hero takes a card";
}

TEST_F(GroupNpcTest, ComesBackForANewEncounter) {
    const Ptr<GroupNpc> idle = join(make_at({100, 0, 0}), 1);
    const auto full = heap_new<f32>();
    *full = 5;
    // Both members share one number for their full health, since the field is a pointer.
    npc->start_health = idle->start_health = full;
    npc->health = idle->health = 0;
    idle->is_active = false;
    *beaten_group_npc_count = 0;
    group_npc_restart_active();
    // Both have no health left, but the count rises from 0 to 1: the inactive member is passed
    // over until everybody is restarted.
    EXPECT_EQ(*beaten_group_npc_count, 1);
    EXPECT_EQ(npc->health, 5);
    EXPECT_EQ(idle->health, 0);
    group_npc_restart_all();
    EXPECT_EQ(idle->health, 5);
    EXPECT_EQ(*opponent_round, 4);
}

TEST_F(GroupNpcTest, GivesItsMemoryBack) {
    group_npc_release(creature);
    EXPECT_EQ(heap()->block_count, blocks);
    EXPECT_FALSE(creature->controller);
    EXPECT_FALSE(group_members[0]);
    EXPECT_FALSE(group_npcs->first);
}

}  // namespace
