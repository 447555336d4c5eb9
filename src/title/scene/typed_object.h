// Lets modules register object types with handlers, so that other code can animate and release their objects without
// knowing them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// Handlers of one type of typed objects.
struct ObjectTypeEntry {
    b8 is_used;
    /// Places a frame that follows the object; true when it did.
    Callback<bool(Ptr<TypedObject> object, Ptr<SceneFrame> frame)> place_frame;
    /// Lets the object act on a frame that is drawn; the matrix may be null.
    Callback<bool(Ptr<TypedObject> object, Ptr<SceneFrame> target, const Mat4* world)> evaluate;
    /// Number of a member's last frame; 0xFFFF while it is not known.
    Callback<u16(Ptr<TypedInstance> member)> last_frame;
    /// Called before a member is freed.
    Callback<void(Ptr<TypedInstance> member)> release_member;
    /// Called before an object is freed.
    Callback<void(Ptr<TypedObject> object)> release_object;
};
static_assert(sizeof(ObjectTypeEntry) == 24);

/// Member of a typed object.
struct TypedInstance {
    ListNode link;  // among the members of its object
    Ptr<TypedObject> object;
};
static_assert(sizeof(TypedInstance) == 16);

/// Object whose type's handlers evaluate and release it; owns a list of members.
struct TypedObject {
    u16 type;       // number of its ObjectTypeEntry
    u8 flags;       // of the object's type
    ListNode head;  // of the list of members; its next node is the tail when there are none
    ListNode tail;  // behind the last member
};
static_assert(sizeof(TypedObject) == 28);

inline constexpr u32 object_type_limit = 64;
inline constexpr Ptr<ObjectTypeEntry> object_types{0x370ED0};
inline constexpr Ptr<u32> object_type_count{0x3714D0};  // entries that were ever used

/// Adds a type and returns its number, which is the lowest free one.
u32 typed_object_register_type(const ObjectTypeEntry& descriptor);

/// Frees a type's number for others.
void typed_object_unregister_type(u32 type);

/// Forgets all types when the game starts.
void typed_object_reset_types();

/// Creates an object without members; the size is that of its whole record.
Ptr<TypedObject> typed_object_create(u16 type, u32 size);

/// Creates an object with a first member inside its own record, right behind the part that all objects have.
Ptr<TypedObject> typed_object_create_with_member(u16 type, u32 size);

/// Adds a new member behind the others.
Ptr<TypedInstance> typed_instance_create(Ptr<TypedObject> object, u32 size);

/// Releases a member and frees it.
void typed_instance_destroy(Ptr<TypedInstance> member);

/// Releases an object and frees it. Its members live on, unless they are destroyed with it.
void typed_object_destroy(Ptr<TypedObject> object);
void typed_object_destroy_with_members(Ptr<TypedObject> object);

// These ask the handlers of the object's type.

bool typed_object_evaluate(Ptr<TypedObject> object, Ptr<SceneFrame> target, const Mat4* world);
bool typed_object_place_frame(Ptr<TypedObject> object, Ptr<SceneFrame> frame);
u16 typed_instance_last_frame(Ptr<TypedInstance> member);

}  // namespace title
