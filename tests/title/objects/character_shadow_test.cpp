// Who has a shadow of his own, and when its light is placed.
#include "title/objects/character_shadow.h"

#include "support/heap_test.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/shadows/shadow_record.h"
#include "title/system/text_compare.h"

using namespace title;

namespace {

// Checks which objects keep a shadow light and how often the light is placed. Most tests count
// placements by replacing the placing function, so they see only the decisions of the update. The
// last one calls the real function and looks at the resulting matrix. All objects hang below one
// active room, because the state of the room takes part in the decision.
class CharacterShadowTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        node_type_start_module();
        light_node_register();
        room = room_create(scene_frame_create(GuestText("room"), *plain_node_type, sizeof(SceneFrame)));
        room->is_active = true;
        character_shadows_create();
    }

    Ptr<NamedObject> make_object() const {
        const Ptr<NamedObject> object = heap_new<NamedObject>();
        object->name = empty_text;
        object->frame = scene_frame_create(empty_text, *plain_node_type, sizeof(SceneFrame));
        scene_frame_attach(room->frame, object->frame, 0);
        return object;
    }

    // Runs one update and returns how many shadows it tried to place. The count starts again at 0
    // on each call, and can_be_placed is what the replaced function reports back.
    int update() {
        stand_in(character_shadow_place, [this](Ptr<NamedObject>, Ptr<LightNode>) {
            ++placed;
            return can_be_placed;
        });
        placed = 0;
        character_shadows_update();
        return placed;
    }

    Ptr<RoomRecord> room;
    int placed = 0;
    bool can_be_placed = true;
};

TEST_F(CharacterShadowTest, LivesAsLongAsSomebodyUsesIt) {
    const Ptr<NamedObject> object = make_object();
    // Counted after the object exists, so that only what the shadow itself allocates has to be
    // gone at the end.
    const u32 blocks = heap()->block_count;
    character_shadow_add(nullptr, object, nullptr);
    // The second add raises a use count and makes no second entry, so one update still places one
    // light.
    character_shadow_add(nullptr, object, nullptr);
    EXPECT_EQ(update(), 1);
    // The result is the number of users left: 1, then 0. Removing an object that has no entry
    // gives 0 as well.
    EXPECT_EQ(character_shadow_remove(nullptr, object, nullptr), 1u);
    EXPECT_EQ(update(), 1);
    EXPECT_EQ(character_shadow_remove(nullptr, object, nullptr), 0u);
    EXPECT_EQ(character_shadow_remove(nullptr, object, nullptr), 0u);
    EXPECT_EQ(update(), 0);
    EXPECT_EQ(heap()->block_count, blocks);
}

TEST_F(CharacterShadowTest, IsPlacedOnlyWhereItCanBeSeen) {
    const Ptr<NamedObject> object = make_object();
    character_shadow_add(nullptr, object, nullptr);
    object->flags = NamedObject::frozen;
    EXPECT_EQ(update(), 0);
    // Each condition is undone before the next is tried, so every 0 has a single cause.
    object->flags = 0;
    object->frame->set(SceneFrame::hidden, true);
    EXPECT_EQ(update(), 0);
    object->frame->set(SceneFrame::hidden, false);
    room->is_active = false;
    EXPECT_EQ(update(), 0);
}

TEST_F(CharacterShadowTest, OfAStillObjectIsPlacedOnRequest) {
    character_shadow_add(nullptr, make_object(), nullptr);
    character_shadows[0].flags = CharacterShadowEntry::on_request;
    EXPECT_EQ(update(), 0);
    character_shadows_request(7);
    // A failed attempt leaves the request open, so the next update tries again. The first success
    // uses it up, and the update after that places nothing.
    can_be_placed = false;
    EXPECT_EQ(update(), 1);
    can_be_placed = true;
    EXPECT_EQ(update(), 1);
    EXPECT_EQ(update(), 0);
}

TEST_F(CharacterShadowTest, AHundredObjectsCanHaveOne) {
    // The five adds beyond the limit are ignored and do not push out earlier entries.
    for (u32 i = 0; i < character_shadow_limit + 5; ++i) {
        character_shadow_add(nullptr, make_object(), nullptr);
    }
    EXPECT_EQ(update(), 100);
    character_shadows_release();
    EXPECT_EQ(update(), 0);
    EXPECT_FALSE(*shadow_filter);
}

TEST_F(CharacterShadowTest, FallsAwayFromTheStrongestLight) {
    constexpr Ptr<const f32> ground_probe_depth{0x206780};
    const Ptr<NamedObject> object = make_object();
    scene_frame_move(object->frame, {10, 20, 30});
    character_shadow_add(nullptr, object, nullptr);
    // Calls the real placing function, checks whether it reports a light, and returns where the
    // shadow's light now stands.
    const auto place = [&](bool has_light) {
        EXPECT_EQ(character_shadow_place(object, character_shadows[0].light), has_light);
        return scene_frame_world(character_shadows[0].light);
    };
    // Without any light the shadow falls straight down.
    EXPECT_EQ(place(false).axis(2).y, -1);
    EXPECT_EQ(place(false).translation().y, 20 - *ground_probe_depth);

    // The weaker light is linked first, so a search that stopped at the first one would give a
    // shadow along z and fail.
    for (const f32 strength : {0.5f, 1.0f}) {
        const LightParams params{.kind = LightParams::directional, .strength = strength};
        const Ptr<LightNode> sun = light_node_create(empty_text, params);
        Mat4 low = identity;  // the stronger one shines along x, the other one along z
        if (strength == 1) {
            // The third axis is the direction of the light. Swapping the rows turns it from z to
            // x, and it stays level.
            std::swap(low.rows[0], low.rows[2]);
        }
        scene_frame_place(sun, low);
        scene_frame_link_add(room->frame, sun, SceneLink::to_light);
    }
    const Mat4 lit = place(true);
    EXPECT_GT(lit.axis(2).x, 0.8f);
    // The light itself is level, so the downward part has to come from the placing function, which
    // tilts flat light.
    EXPECT_LT(lit.axis(2).y, -0.4f) << "no shadow reaches far";
    // After the tilt the axes still have to be at right angles and of unit length, or the shadow
    // would be skewed.
    EXPECT_NEAR(dot(lit.axis(0), lit.axis(2)), 0, 1e-6);
    EXPECT_NEAR(length(lit.axis(0)), 1, 1e-6);
}

}  // namespace
