// Lights that characters and objects have for themselves: who gets them, when they shine, and by what they are
// coloured.
#include "support/disc_test.h"
#include "title/effects/effect_class_registry.h"
#include "title/effects/effect_list.h"
#include "title/files/resource_cache.h"
#include "title/lights/light_pool.h"
#include "title/lights/light_table.h"
#include "title/lights/light_table_lighting.h"
#include "title/lights/room_light_data.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Checks two layers of lights against one owner in one room. The pool lends slots, each with a
// light node linked to the owner's frame; the table gives an owner its set of pool lights and
// colours them from the sources in the room's light file. Both keep their state in globals, which
// SetUp initialises before any light is taken. What is set on a slot reaches its node in
// light_pool_update, so the tests update before they read a node.
constexpr f32 far_away = 1e6;

class OwnLightsTest : public DiscTest {
  protected:
    void SetUp() override {
        DiscTest::SetUp();
        start_resource_cache();
        node_type_start_module();
        light_node_register();
        effect_list_init();
        scenery_effects_register();
        light_pool_init();
        light_table_init();
        room = room_create(scene_frame_create(GuestText("hall"), *plain_node_type, sizeof(SceneFrame)));
        // The room is its own and only neighbour, so a walk over its neighbours comes to this room
        // and no other.
        room->neighbours[0] = {room, 0};
        room->neighbour_count = 1;
        room->is_active = true;
        owner = heap_new<NamedObject>();
        owner->name = GuestText("somebody");
        owner->frame = scene_frame_create(owner->name, *plain_node_type, sizeof(SceneFrame));
        // The owner hangs below the room's frame, and so the room's is_active decides whether the
        // owner's lights shine.
        scene_frame_attach(room->frame, owner->frame, 0);
    }

    // The pool runs once more after the table, so that colours and directions chosen by the table
    // are in the nodes when a test reads them.
    void update() {
        light_pool_update();
        light_table_update();
        light_pool_update();
    }

    /// The lights that shine on the owner, the newest first.
    std::vector<Ptr<LightNode>> lights() const {
        std::vector<Ptr<LightNode>> result;
        for (Ptr<SceneLink> link = owner->frame->links[SceneLink::to_light]; link; link = link->next) {
            result.push_back(link->frame.as<LightNode>());
        }
        return result;
    }

    Ptr<LightNode> main_light() const { return light_table[0].main_light->light; }

    void move(const Vec3& place) {
        Mat4 matrix = identity;
        matrix.translation() = place;
        scene_frame_place(owner->frame, matrix);
    }

    // Builds a light file: a zero word, the number of sources in bytes 4 to 7, then the records
    // one after another. The test of damaged files changes single bytes by this layout.
    static std::string light_file(std::initializer_list<LightDataRecord> sources) {
        std::string file;
        append(file, 0u);
        append(file, static_cast<u32>(sources.size()));
        for (const LightDataRecord& source : sources) {
            append(file, source);
        }
        return file;
    }

    Ptr<RoomRecord> room;
    Ptr<NamedObject> owner;
};

// A source needs the counts flag to have a say in the colour; the day and night flags make it show
// at both times.
constexpr u16 everywhere = LightDataRecord::counts | LightDataRecord::shows_by_night | LightDataRecord::shows_by_day;

TEST_F(OwnLightsTest, LightsShineWhileTheirRoomIsThere) {
    const Ptr<LightPoolSlot> ambient = light_pool_take_ambient(owner->frame),
                             sun = light_pool_take_directional(owner->frame);
    // The colour is multiplied by the strength 2 and then clamped: 0.25 becomes 0.5, kept as the
    // byte 128, while 3 becomes 6 and ends at 1, and -1 ends at 0.
    light_pool_set_colour(sun, {0.25f, 3, -1}, 2);
    light_pool_set_vector(sun, {0, -1, 0});
    light_pool_update();
    EXPECT_EQ(lights().size(), 2u);
    EXPECT_EQ(ambient->light->params.kind, LightParams::ambient);
    EXPECT_EQ(sun->light->params.kind, LightParams::directional);
    EXPECT_EQ(sun->colour[0], 128);
    EXPECT_EQ(sun->light->params.colour.y, 1);
    EXPECT_EQ(sun->light->params.colour.z, 0);
    // The vector given to the slot becomes the z axis of the light's frame.
    EXPECT_EQ(scene_frame_world(sun->light).axis(2).y, -1);

    // A light set active shines on when its room goes off; the ambient one, which was not set so,
    // is unlinked.
    light_pool_set_active(sun, true);
    room->is_active = false;
    light_pool_update();
    EXPECT_EQ(lights().size(), 2u) << "nobody has said that the room has changed";
    // Rooms are not polled: a change of is_active takes effect only after the room is marked and
    // the pool is updated. Marking passes over the active sun, whose flag stays clear.
    light_pool_mark_room(room);
    EXPECT_FALSE(sun->flags & LightPoolSlot::is_to_be_checked);
    light_pool_update();
    EXPECT_EQ(lights(), std::vector{sun->light});
    light_pool_free(sun);
    light_pool_free(ambient);
    EXPECT_EQ(*light_pool_node_count, 0u);
    EXPECT_EQ(*lent_light_count, 0u);

    // Ambient and directional lights share 600 slots. When these are all lent, taking one more
    // gives null and leaves the count at 600.
    for (int i = 0; i < 600; ++i) {
        EXPECT_TRUE(light_pool_take_ambient(owner->frame));
    }
    EXPECT_FALSE(light_pool_take_directional(owner->frame));
    EXPECT_EQ(*lent_light_count, 600u);
}

TEST_F(OwnLightsTest, AColourIsNoAddress) {
    const Ptr<u8> block = heap_new<u8>(1 << 20);
    const Ptr<LightPoolSlot> lent = light_pool_take_ambient(owner->frame);
    for (u32 i = 0; i < 3; ++i) {
        // The three colour bytes become the upper three bytes of an address in the middle of the
        // block. Whatever the lowest byte is, the word they form points into the 1 MiB block, and
        // freeing that block must still leave the slot in use.
        lent->colour[i] = static_cast<u8>((block.address + (1 << 19)) >> 8 * (i + 1));
    }
    {
        const Release release;
        heap_free(block);
    }
    EXPECT_TRUE(lent->flags & LightPoolSlot::is_in_use);
}

TEST_F(OwnLightsTest, ANewLightIsFoundInItsSlot) {
    const Ptr<LightPoolSlot> slot = light_pool_take_directional(owner->frame);
    const Ptr<LightNode> light = light_pool_create_directional(slot);
    EXPECT_EQ(slot->light, light);
    // Slot 600 is one past the last, and null is no slot at all; neither call may disturb the
    // light of the slot that is lent.
    light_pool_create_ambient(light_pool + 600);
    light_pool_create_ambient(nullptr);
    EXPECT_EQ(slot->light, light);
}

TEST_F(OwnLightsTest, AnOwnerKeepsThemForAllWhoAsked) {
    light_table_acquire(owner, false);
    light_table_acquire(owner, true);
    // Two requests by the same owner share one set of three lights. Each release returns how many
    // requests remain, and the lights go back at 0; a release without any request left also
    // returns 0.
    EXPECT_EQ(*lent_light_count, 3u);
    EXPECT_TRUE(light_pool_is_shown(light_table[0].main_light));
    EXPECT_EQ(light_table_release(owner), 1u);
    EXPECT_EQ(light_table_release(owner), 0u);
    EXPECT_EQ(light_table_release(owner), 0u);
    EXPECT_EQ(*lent_light_count, 0u);

    // No lights are left over when there are too few.
    while (*lent_light_count < 599) {
        light_pool_take_ambient(owner->frame);
    }
    // One slot is free but three are needed, so the slot already taken must be given back and no
    // table entry may stay behind.
    light_table_acquire(owner, false);
    EXPECT_EQ(*lent_light_count, 599u);
    EXPECT_EQ(*light_table_count, 0u);
    light_table_acquire(nullptr, false);
}

TEST_F(OwnLightsTest, FollowTheSourcesAround) {
    *current_level = Level::day_0;
    // Red stands on the left and blue on the right; green, in the middle, lacks the counts flag,
    // so the green part of the result stays 0.
    write("lights6.dat", light_file({{everywhere, {-1000, 100, 0}, {}, {1, 0, 0}, 3},
                                     {everywhere, {1000, 100, 0}, {}, {0, 0, 1}, 3},
                                     {LightDataRecord::shows_by_night, {0, 100, 0}, {}, {0, 1, 0}, 3}}));
    light_table_acquire(owner, false);
    update();
    EXPECT_EQ(main_light()->params.colour.y, 1) << "without any source the light is white";

    room_light_data_acquire(room);
    // Red is now about 141 away and blue about 1900, so red prevails.
    move({-900, 0, 0});
    update();
    EXPECT_GT(main_light()->params.colour.x, 0.5f);
    EXPECT_LT(main_light()->params.colour.z, 0.05f);
    EXPECT_EQ(main_light()->params.colour.y, 0) << "the source in the middle does not count";
    // A straight line from the red source to the owner's origin would give x = 100 / 141 = 0.71;
    // more than 0.9 means that the light lies flatter than that line.
    EXPECT_GT(scene_frame_world(main_light()).axis(2).x, 0.9f);

    light_table_hold(owner);
    // This update comes before the move, so that the held light takes its colour at the old place
    // and keeps red near the blue source.
    update();
    move({900, 0, 0});
    update();
    EXPECT_GT(main_light()->params.colour.x, 0.5f) << "it was asked for once only";
    light_table_follow(owner);
    update();
    EXPECT_GT(main_light()->params.colour.z, 0.5f);

    // With the room's data released there are no sources, and the light falls back to white.
    room_light_data_release(room);
    move({far_away, 0, 0});
    update();
    EXPECT_EQ(main_light()->params.colour.y, 1);
}

TEST_F(OwnLightsTest, FlickerDimAndLeaveOutWeakSources) {
    constexpr u16 far = everywhere | LightDataRecord::is_far;
    constexpr Vec3 down{0, -1, 0};
    *current_level = Level::day_0;
    *light_selection_mode = 2;
    // The blue source, at 0.125, is too weak and adds exactly nothing, while green at 0.5 is kept.
    // The red one alone has its last field set, and it alone wavers once the clock moves.
    write("lights6.dat", light_file({{far, {}, down, {0, 0, 0.125f}, 1},
                                     {far, {}, down, {0, 0.5f, 0}, 1},
                                     {everywhere, {0, 1000, 0}, {}, {0.75f, 0, 0}, 1000, 1}}));
    room_light_data_acquire(room);
    light_table_acquire(owner, false);
    update();
    EXPECT_NEAR(main_light()->params.colour.x, 0.75f, 0.01f);
    EXPECT_NEAR(main_light()->params.colour.y, 0.5f, 0.01f);
    EXPECT_EQ(main_light()->params.colour.z, 0);

    *game_clock = 0.25f;
    update();
    EXPECT_GT(std::abs(main_light()->params.colour.x - 0.75f), 0.05f);
    EXPECT_NEAR(main_light()->params.colour.y, 0.5f, 0.01f);

    // Nothing but the name changes here: the factor for this object is found by its owner's name.
    owner->name = specially_lit_object_1_name;
    update();
    EXPECT_NEAR(main_light()->params.colour.y, 0.5 * special_light_factor_1, 0.01f);
}

TEST_F(OwnLightsTest, DamagedLightFilesHaveNoSources) {
    *current_level = Level::day_0;
    const std::string whole = light_file({{everywhere, {}, {}, {1, 1, 1}, 1}});
    std::string too_many = whole, far_behind = whole;
    // Byte 6 belongs to the count, which becomes 0x7F0001 for a file with one record; byte 3 turns
    // the leading word into 0x7F000000.
    too_many[6] = '\x7F';
    far_behind[3] = '\x7F';
    const s32 blocks = heap()->block_count;
    // The short files end before the header, inside the count and inside the only record.
    for (const std::string& file : {std::string(), whole.substr(0, 5), whole.substr(0, 50), too_many, far_behind}) {
        write("lights6.dat", file);
        EXPECT_EQ(room_light_data_load(GuestText("hall_6.lgt")).address, no_light_data.address);
        // A load that fails gives the shared empty data and must free all it allocated, so the
        // number of heap blocks stays the same.
        EXPECT_EQ(heap()->block_count, blocks);
    }
    write("lights6.dat", whole);
    // The intact file has sources for the hall, which SetUp created, but not for a cellar, for
    // which there is no room.
    EXPECT_EQ(room_light_data_load(GuestText("cellar_6.lgt")).address, no_light_data.address);
    EXPECT_NE(room_light_data_load(GuestText("hall_6.lgt")).address, no_light_data.address);
    room_light_data_unload(GuestText("hall_6.lgt"), nullptr);
    EXPECT_EQ(heap()->block_count, blocks);
}

}  // namespace
