// A creature near the hero, whose models play as the test says.
#pragma once

#include <algorithm>
#include <span>

#include "support/hero_test.h"
#include "title/actors/action_record.h"
#include "title/actors/character_model_pool.h"
#include "title/actors/hero_bearing.h"
#include "title/maths/scalar_math.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_table.h"
#include "title/scene/scene_frame_placement.h"

// Puts a creature at the origin of the hero's room and gives it test models in place of files.
// SetUp makes the walker table, then the creature, then the model pool, where it registers the
// creature with an action and fills that action's slots. Tests can fill further slots with
// give_models, and build a level without obstacles from make_open_grid.
class CreatureTest : public HeroTest {
  protected:
    void SetUp() override {
        using namespace title;
        HeroTest::SetUp();
        math_set_up();
        *level_walkers = walker_table_create();
        creature = make_at({0, 0, 0});
        scene_frame_attach(room->frame, creature->frame, 0);
        // Made only now, because it is built from the models of a creature that did not exist
        // before; give_models needs it.
        own_models.emplace(creature->models);

        character_model_pool_create();
        const GuestLocal<ActionRecord> action;
        character_model_pool_register(creature, action.ptr());
        give_models(action->models->slots);
    }

    /// Fills the slots for which the creature has found no files.
    void give_models(std::span<title::CharacterModelSlot> slots) const {
        for (title::CharacterModelSlot& slot : slots) {
            // A slot with rate 0 is left empty, and one that has a model keeps it. Rates below 30
            // are raised: 15 becomes 30, while 45 stays.
            if (slot.rate != 0 && !slot.model) {
                slot = {own_models->make(), std::max<u16>(slot.rate, 30)};
            }
        }
    }

    /// A walk grid without obstacles around the origin.
    static Ptr<title::NavGrid> make_open_grid() {
        using namespace title;
        constexpr u32 cells = 40;
        const auto grid = heap_new<NavGrid>();
        grid->columns = grid->rows = cells;
        // Forty cells of 50 make the grid 2000 units long on each side.
        grid->cell_size = 50;
        grid->placement = identity;
        grid->cells = heap_new<u8>(cells * cells);
        std::ranges::fill(items(grid->cells, cells * cells), u8{NavGrid::open});
        return grid;
    }

    static Ptr<title::ActorRecord> make_at(const Vec3& place) {
        const Ptr<title::ActorRecord> object = make_actor("object");
        title::scene_frame_move(object->frame, place);
        return object;
    }

    Ptr<title::ActorRecord> creature;
    std::optional<TestModels> own_models;
};
