// A creature near the hero, whose models play as the test says.
#pragma once

#include "support/hero_test.h"
#include "title/actors/action_record.h"
#include "title/actors/character_model_pool.h"
#include "title/actors/hero_bearing.h"
#include "title/maths/scalar_math.h"
#include "title/navigation/walker_table.h"
#include "title/scene/scene_frame_placement.h"

class CreatureTest : public HeroTest {
  protected:
    void SetUp() override {
        using namespace title;
        HeroTest::SetUp();
        math_set_up();
        *level_walkers = walker_table_create();
        creature = make_at({0, 0, 0});
        scene_frame_attach(room->frame, creature->frame, 0);
        own_models.emplace(creature->models);

        stand_in(action_record_construct, [this](Ptr<ActorRecord>, Ptr<ActionRecord> action) {
            action->models = heap_new<CharacterModelSet>();
            action->obstacle_index = -1;
            for (CharacterModelSlot& slot : action->models->slots) {
                slot = {own_models->make(), 30};
            }
        });
        stand_in(character_model_fill_slot, [this](Ptr<ActorRecord>, Ptr<CharacterModelSlot> slot, Ptr<char>) {
            *slot = {own_models->make(), 30};
        });
        stand_in(character_model_all_loaded, [this](Ptr<ActorRecord>, Ptr<ActionRecord>) { return is_loaded; });
        stand_in(hero_bearing_point, [this](Vec3& out) { out = place_of(hero->frame); });
    }

    static Ptr<title::ActorRecord> make_at(const Vec3& place) {
        const Ptr<title::ActorRecord> object = make_actor("object");
        title::scene_frame_move(object->frame, place);
        return object;
    }

    Ptr<title::ActorRecord> creature;
    std::optional<TestModels> own_models;
    bool is_loaded = true;
};
