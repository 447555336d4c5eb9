// Lets modules register object types with handlers, so that other code can animate and release their objects without
// knowing them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// Handlers of one type of typed objects.
struct ObjectTypeEntry {
    bool is_used;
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
    u8 flags;       // bit 0: the skeleton file of a PoseObject is idle
    ListNode head;  // of the list of members; its next node is the tail when there are none
    ListNode tail;  // behind the last member
};
static_assert(sizeof(TypedObject) == 28);

inline constexpr Ptr<ObjectTypeEntry> object_types{0x370ED0};  // 64 entries
inline constexpr Ptr<u32> object_type_count{0x3714D0};         // entries that were ever used

/// Copies a record of five handlers into the first free type entry and returns its type id.
inline constexpr Original<u32(const ObjectTypeEntry& descriptor)> typed_object_register_type{0x0017BF80};

/// Marks a type entry as free.
inline constexpr Original<void(u32 type)> typed_object_unregister_type{0x0017BFF0};

/// Creates an object of a type with an empty member list.
inline constexpr Original<Ptr<TypedObject>(u16 type, u32 size)> typed_object_create{0x0017C000};

/// Creates a member record and appends it to the object's members.
inline constexpr Original<Ptr<TypedInstance>(Ptr<TypedObject> object, u32 size)> typed_instance_create{0x0017C030};

/// Runs the type's release handler for one member, unlinks it and frees it.
inline constexpr Original<void(Ptr<TypedInstance> instance)> typed_instance_destroy{0x0017C060};

/// Runs handler B of the object's type for a target frame and a matrix, which may be 0; returns the handler's answer,
/// or false without a handler.
inline constexpr Original<bool(Ptr<TypedObject> object, Ptr<SceneFrame> target, const Mat4* matrix)>
    typed_object_evaluate{0x0017C090};

/// Runs handler A of the object's type, which may place the scene frame itself; returns true when it did.
inline constexpr Original<bool(Ptr<TypedObject> object, Ptr<SceneFrame> frame)> typed_object_place_frame{0x0017C0B0};

/// Asks the type's query handler for the last frame of a member; returns 0xFFFF without a handler.
inline constexpr Original<u16(Ptr<TypedInstance> instance)> typed_instance_last_frame{0x0017C420};

/// Creates an object of a type whose first member is built into its own block.
inline constexpr Original<Ptr<TypedObject>(u16 type, u32 size)> typed_object_create_with_member{0x0017C510};

/// Runs the type's object release handler and frees the object; its members are not touched.
inline constexpr Original<void(Ptr<TypedObject> object)> typed_object_destroy{0x0017C550};

/// Forgets all registered types at game start.
inline constexpr Original<void()> typed_object_reset_types{0x0017C5B0};

/// Destroys every member of an object in order and then the object itself.
inline constexpr Original<void(Ptr<TypedObject> object)> typed_object_destroy_with_members{0x0017C5C0};

}  // namespace title
