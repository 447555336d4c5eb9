// What a shot strikes between two points, and what it passes through.
#include "title/spells/swept_hit_probe.h"

#include "support/level_objects.h"
#include "title/actors/level_object_slots.h"
#include "title/hud/focus_target.h"
#include "title/objects/pickup_object.h"
#include "title/objects/timed_object_list.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/room_table.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/spell_cast_request.h"

using namespace title;

namespace {

// Sets a target and a wall at the same spot, halfway along the path from 0 to 100 that probe
// sweeps. Which of them is struck therefore depends on the order in which the probe asks about
// them and on what it leaves out, not on distance.
class SweptHitProbeTest : public HeroTest {
  protected:
    void SetUp() override {
        HeroTest::SetUp();
        target = make_actor("target");
        target->kind = NamedObject::actor;
        *character_collider_count = 1;
        character_colliders[0] = {target, GatherEntry::solid_object, {50, 0, 0}, 10};
        // The room is its own neighbour, so a search through the neighbours comes upon the wall.
        room->neighbours[0].room = room;
        room->neighbour_count = room->instance_count = 1;
        room->instances = heap_new<RoomInstance>();
        room->instances->frame = make_frame("wall");
        room->instances->world_centre = {50, 0, 0};

        // No geometry is worked out: the first entry with a frame or an owner counts as hit,
        // always at {7, 8, 9}. What the probe passes through must therefore be missing from its
        // entries or be empty in them.
        stand_in(collider_segment_query, [](const SegmentQuery& query, SegmentHit& hit) {
            for (const GatherEntry& entry : std::span(query.colliders->entries, query.colliders->count)) {
                if (entry.frame || entry.owner) {
                    hit = {.object = entry.owner, .frame = entry.frame, .point = {7, 8, 9}};
                    return true;
                }
            }
            return false;
        });
    }

    // The probe clears the shooter when it is done, so he has to be named again before each run. A
    // null point means that the caller does not need the place.
    bool probe(Ptr<ActorRecord> shooter, Vec4* point) {
        *strike_aiming_actor = shooter;
        const bool strikes = swept_hit_probe_run(nullptr, {0, 0, 0}, {100, 0, 0}, point, 0);
        EXPECT_FALSE(*strike_aiming_actor);
        return strikes;
    }

    Ptr<ActorRecord> target;
};

TEST_F(SweptHitProbeTest, StrikesWhatItMeetsFirst) {
    const GuestLocal<Vec4> point;
    EXPECT_TRUE(probe(hero, point.ptr().get()));
    EXPECT_EQ(point->z, 9);
    EXPECT_EQ(point->w, 1);
    // The wall took the shot, so the target behind it in the order hears nothing.
    EXPECT_FALSE(target->message.is_pending);

    *probe_ignored_instance = room->instances;
    EXPECT_TRUE(probe(hero, nullptr));
    EXPECT_TRUE(target->message.is_pending);
    EXPECT_EQ(target->message.source, hero);
    EXPECT_EQ(target->message.damage, 1);
    // The shooter's own collider does not stop his shot, and with the wall still ignored nothing
    // else is left to strike.
    EXPECT_FALSE(probe(target, nullptr));

    target->flags |= NamedObject::no_focus_target;
    EXPECT_FALSE(probe(hero, nullptr));
    // The target is still passed through, so this strike can only come from the wall, which counts
    // again.
    swept_hit_probe_clear_ignored();
    EXPECT_TRUE(probe(hero, nullptr));
}

TEST_F(SweptHitProbeTest, CollectsPickupsWithSpellsThatWereCastWellEnough) {
    target->kind = NamedObject::pickup;
    give_properties(target, {{needed_cast_property, 2}});
    PickupObject& pickup = *target.as<PickupObject>();
    *probe_ignored_instance = room->instances;
    // The pickup asks for a mark of 2. A mark of 1 strikes it too but leaves it waiting; 2 is just
    // enough to collect it.
    for (const auto& [mark, state] : {std::pair{1, PickupObject::waiting}, std::pair{2, PickupObject::collecting}}) {
        *cast_mark = static_cast<u8>(mark);
        EXPECT_TRUE(probe(hero, nullptr));
        EXPECT_EQ(pickup.state, state) << mark;
    }
}

TEST_F(SweptHitProbeTest, TellsFireFromOtherSpells) {
    *probe_ignored_instance = room->instances;
    *cast_mark = 2;
    for (const auto& [spell, kind] :
         {std::pair{Spell::knock_back, ActorMessage::hit}, std::pair{Spell::fire, ActorMessage::first_double_hit}}) {
        *current_spell = spell;
        // Clears the message of the round before, so that the checks see only the new one.
        target->message = {};
        EXPECT_TRUE(probe(hero, nullptr));
        EXPECT_EQ(target->message.kind, kind);
        // The variant carries the cast mark, which is the same for both spells.
        EXPECT_EQ(target->message.variant, 2);
    }
}

TEST_F(SweptHitProbeTest, BounceSpellsLetATrapThrowTheHeroForAWhile) {
    target->class_number = ObjectClass::bounce_trap;
    timed_object_add_effect_timer(target, 0);
    const Ptr<EffectTimer> timer = timed_object_find_effect_timer(target);
    *probe_ignored_instance = room->instances;
    *current_spell = Spell::bounce;
    EXPECT_TRUE(probe(hero, nullptr));
    timed_object_step_effect_timer(timer);
    EXPECT_EQ(timer->launch, 1);
    // Lets the time run out at once instead of stepping through it; the next step must then end
    // the throw.
    timer->time_left = 0;
    timed_object_step_effect_timer(timer);
    EXPECT_EQ(timer->launch, 0);
}

}  // namespace
