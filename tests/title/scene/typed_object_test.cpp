// Types of objects, and the objects that have them.
#include "title/scene/typed_object.h"

#include "support/disc_test.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/animated_value.h"

using namespace title;

namespace {

// Both release callbacks append here, so the vector gives the order of the calls. It is cleared
// just before the destruction whose order is compared.
std::vector<std::string> released;

// A member's own data follows its header directly, so member + 1 is the address of the number that
// the test stored.
void release_member(Ptr<TypedInstance> member) {
    released.push_back("member " + std::to_string((member + 1).as<u32>()[0]));
}
GUEST_FUNCTION(sub_001EF110, release_member);

void release_object(Ptr<TypedObject>) {
    released.push_back("object");
}
GUEST_FUNCTION(sub_001EF120, release_object);

TEST_F(DiscTest, TypesTakeTheLowestFreeNumber) {
    typed_object_reset_types();
    // Marked as used after the reset, and yet the first registration below has to return 0.
    object_types[0].is_used = true;
    for (const u32 type : {0u, 1u, 2u}) {
        EXPECT_EQ(typed_object_register_type({}), type);
    }
    typed_object_unregister_type(1);
    EXPECT_EQ(typed_object_register_type({}), 1u);
    EXPECT_EQ(*object_type_count, 3u);

    // Three types are registered at this point, so the last round asks for one more than the
    // limit, and the count has to stay at the limit.
    for (u32 i = 3; i <= object_type_limit; ++i) {
        typed_object_register_type({.release_object = release_object});
    }
    EXPECT_EQ(*object_type_count, object_type_limit);
}

TEST_F(DiscTest, ObjectsReleaseTheirMembersFirst) {
    const auto type = static_cast<u16>(
        typed_object_register_type({.release_member = release_member, .release_object = release_object}));
    const u32 blocks_before = heap()->block_count;
    // The size covers the object, its first member and that member's number. The first member is
    // then reached through the object's list.
    const Ptr<TypedObject> object =
        typed_object_create_with_member(type, sizeof(TypedObject) + sizeof(TypedInstance) + sizeof(u32));
    (object->head.next->owner.as<TypedInstance>() + 1).as<u32>()[0] = 1;
    for (u32 number : {2, 3, 4}) {
        const Ptr<TypedInstance> member = typed_instance_create(object, sizeof(TypedInstance) + sizeof(u32));
        (member + 1).as<u32>()[0] = number;
    }
    released.clear();
    // This is the second node, so member 2 goes first and alone. Destroying the object then
    // releases 1, 3 and 4 in list order, and the object last.
    typed_instance_destroy(object->head.next->next->owner.as<TypedInstance>());
    typed_object_destroy_with_members(object);
    EXPECT_EQ(released, (std::vector<std::string>{"member 2", "member 1", "member 3", "member 4", "object"}));
    EXPECT_EQ(heap()->block_count, blocks_before);

    // A type without callbacks still has to give an answer: false twice, and 0xFFFF as the last
    // frame.
    const Ptr<TypedObject> silent =
        typed_object_create(static_cast<u16>(typed_object_register_type({})), sizeof(TypedObject));
    EXPECT_FALSE(typed_object_evaluate(silent, nullptr, nullptr));
    EXPECT_FALSE(typed_object_place_frame(silent, nullptr));
    EXPECT_EQ(typed_instance_last_frame(typed_instance_create(silent, sizeof(TypedInstance))), 0xFFFF);
}

TEST_F(DiscTest, AnimatedValuesOwnTheirSettings) {
    animated_value_register();
    const u32 blocks_before = heap()->block_count;
    const GuestLocal<AnimatedValueSettings> settings({.element_count = 3});
    const Ptr<TypedObject> value = animated_value_create(settings);
    ASSERT_TRUE(value);
    anim_play_current_start(value, PlayMode::once, 0, 10, 30);
    // Configuring again while a play record is running must leave no block behind once the value
    // is destroyed.
    animated_value_configure(value, settings);
    typed_object_destroy(value);
    EXPECT_EQ(heap()->block_count, blocks_before);
}

}  // namespace
