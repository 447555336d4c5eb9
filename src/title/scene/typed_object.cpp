// Objects and their members, whose types know how to move and release them.
#include "title/scene/typed_object.h"

#include <algorithm>
#include <cstdio>

#include "title/system/heap.h"

namespace title {

namespace {

// Dispatches work on objects through a table of handlers indexed by the object's type number.
// Registering fills a table entry, and evaluating, placing and releasing look it up through the
// object, or through a member's link back to its object. A number outside the table yields an
// empty entry, so a missing handler and an unknown type take the same path. Members hang in a list
// between two nodes inside the object, which must therefore still exist when a member is
// destroyed.
const ObjectTypeEntry& type_of(Ptr<const TypedObject> object) {
    static constexpr ObjectTypeEntry none{};
    return object->type < object_type_limit ? object_types[object->type] : none;
}

void append(Ptr<TypedObject> object, Ptr<TypedInstance> member) {
    member->object = object;
    list_node_insert(*object->tail.previous, member->link, member);
}

// Pointer arithmetic steps over one whole TypedObject, so this address lies 28 bytes into the
// record.
Ptr<TypedInstance> built_in_member(Ptr<TypedObject> object) {
    return (object + 1).as<TypedInstance>();
}

}  // namespace

GUEST_FUNCTION(sub_0017BF80, typed_object_register_type);
u32 typed_object_register_type(const ObjectTypeEntry& descriptor) {
    u32 type = 0;
    // Slots at or past the count are free whatever their mark says. With a count of 3 and slot 1
    // released, the result is 1; with all three in use it is 3.
    while (type < *object_type_count && object_types[type].is_used) {
        ++type;
    }
    if (type == object_type_limit) {
        std::fprintf(stderr, "[SCENE] there are %u types of objects already\n", type);
        return type;  // its objects have no handlers
    }
    *object_type_count = std::max<u32>(*object_type_count, type + 1);
    object_types[type] = descriptor;
    object_types[type].is_used = true;
    return type;
}

GUEST_FUNCTION(sub_0017BFF0, typed_object_unregister_type);
void typed_object_unregister_type(u32 type) {
    if (type < object_type_limit) {
        // The handlers stay in the entry, so remaining objects of this type still reach them until
        // the number is given out again.
        object_types[type].is_used = false;
    }
}

GUEST_FUNCTION(sub_0017C5B0, typed_object_reset_types);
// Marks in the table are left set; the zero count alone makes registration ignore them.
void typed_object_reset_types() {
    *object_type_count = 0;
}

GUEST_FUNCTION(sub_0017C000, typed_object_create);
Ptr<TypedObject> typed_object_create(u16 type, u32 size) {
    const auto object = heap_allocate(size).as<TypedObject>();
    if (object) {
        object->type = type;
        // Head and tail point at each other while the list is empty, which appending and the
        // destroy loop both rely on.
        object->head.next = Ptr<ListNode>::of(object->tail);
        object->tail.previous = Ptr<ListNode>::of(object->head).as<ListHead>();
    }
    return object;
}

GUEST_FUNCTION(sub_0017C510, typed_object_create_with_member);
// The size must cover both the object and its member, at least 28 + 16 = 44 bytes.
Ptr<TypedObject> typed_object_create_with_member(u16 type, u32 size) {
    const Ptr<TypedObject> object = typed_object_create(type, size);
    if (object) {
        append(object, built_in_member(object));
    }
    return object;
}

GUEST_FUNCTION(sub_0017C030, typed_instance_create);
Ptr<TypedInstance> typed_instance_create(Ptr<TypedObject> object, u32 size) {
    const auto member = object ? heap_allocate(size).as<TypedInstance>() : nullptr;
    if (member) {
        append(object, member);
    }
    return member;
}

GUEST_FUNCTION(sub_0017C060, typed_instance_destroy);
void typed_instance_destroy(Ptr<TypedInstance> member) {
    // The handler runs while the member is still linked and can reach its object.
    if (const auto handler = type_of(member->object).release_member) {
        handler(member);
    }
    list_node_unlink(member->link);
    // A built-in member is part of the object's own heap block and goes when that is freed.
    if (member != built_in_member(member->object)) {
        heap_free(member);
    }
}

GUEST_FUNCTION(sub_0017C550, typed_object_destroy);
void typed_object_destroy(Ptr<TypedObject> object) {
    if (const auto handler = type_of(object).release_object) {
        handler(object);
    }
    heap_free(object);
}

GUEST_FUNCTION(sub_0017C5C0, typed_object_destroy_with_members);
void typed_object_destroy_with_members(Ptr<TypedObject> object) {
    // Each pass unlinks the first member, so the loop ends once the head meets the tail.
    while (object->head.next != Ptr<ListNode>::of(object->tail)) {
        typed_instance_destroy(object->head.next->owner.as<TypedInstance>());
    }
    typed_object_destroy(object);
}

GUEST_FUNCTION(sub_0017C090, typed_object_evaluate);
bool typed_object_evaluate(Ptr<TypedObject> object, Ptr<SceneFrame> target, const Mat4* world) {
    const auto handler = type_of(object).evaluate;
    return handler && handler(object, target, world);
}

GUEST_FUNCTION(sub_0017C0B0, typed_object_place_frame);
bool typed_object_place_frame(Ptr<TypedObject> object, Ptr<SceneFrame> frame) {
    const auto handler = type_of(object).place_frame;
    return handler && handler(object, frame);
}

GUEST_FUNCTION(sub_0017C420, typed_instance_last_frame);
u16 typed_instance_last_frame(Ptr<TypedInstance> member) {
    const auto handler = type_of(member->object).last_frame;
    return handler ? handler(member) : 0xFFFF;
}

}  // namespace title
