// What a shot strikes between two points, and what it passes through.
#include "title/spells/swept_hit_probe.h"

#include "support/hero_test.h"
#include "title/actors/level_object_slots.h"
#include "title/collision/colliders.h"
#include "title/rooms/room_table.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/spell_cast_request.h"

using namespace title;

namespace {

class SweptHitProbeTest : public HeroTest {
  protected:
    void SetUp() override {
        HeroTest::SetUp();
        target = make_actor("target");
        target->kind = NamedObject::actor;
        wall = make_frame("wall");
        stand_in(collider_gather, [this](const Vec3& middle, f32, GatherBuffer& buffer, Ptr<NamedObject> shooter) {
            EXPECT_EQ(middle.x, 50);
            buffer.entries[0] = {GatherEntry::room_part, wall};
            buffer.entries[1] = {GatherEntry::solid_object, target->frame, target};
            buffer.count = shooter == target ? 1 : 2;
            return buffer.count;
        });
        stand_in(collider_segment_query, [](const SegmentQuery& query, SegmentHit& hit) {
            for (const GatherEntry& entry : std::span(query.colliders->entries, query.colliders->count)) {
                if (entry.frame) {
                    hit = {.object = entry.owner, .frame = entry.frame, .point = {7, 8, 9}};
                    return true;
                }
            }
            return false;
        });
    }

    bool probe(Ptr<ActorRecord> shooter, Vec4* point) {
        *strike_aiming_actor = shooter;
        const bool strikes = swept_hit_probe_run(nullptr, {0, 0, 0}, {100, 0, 0}, point, 0);
        EXPECT_FALSE(*strike_aiming_actor);
        return strikes;
    }

    Ptr<ActorRecord> target;
    Ptr<SceneFrame> wall;
};

TEST_F(SweptHitProbeTest, StrikesWhatItMeetsFirst) {
    const GuestLocal<Vec4> point;
    EXPECT_TRUE(probe(hero, point.ptr().get()));
    EXPECT_EQ(point->z, 9);
    EXPECT_EQ(point->w, 1);
    EXPECT_FALSE(target->message.is_pending);

    const auto part = heap_new<RoomInstance>();
    part->frame = wall;
    *probe_ignored_instance = part;
    EXPECT_TRUE(probe(hero, nullptr));
    EXPECT_TRUE(target->message.is_pending);
    EXPECT_EQ(target->message.source, hero);
    EXPECT_FALSE(probe(target, nullptr));

    target->flags |= NamedObject::no_focus_target;
    EXPECT_FALSE(probe(hero, nullptr));
    swept_hit_probe_clear_ignored();
    EXPECT_TRUE(probe(hero, nullptr));
}

}  // namespace
