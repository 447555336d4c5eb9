// The title's handles, its pointers to objects, and the names of objects.
#include "kernel/objects.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <mutex>
#include <unordered_map>

#include "kernel/exports.h"
#include "kernel/folder_names.h"
#include "kernel/kernel_data.h"
#include "kernel/threads.h"

namespace kernel {

namespace {

// A handle is this flag with a table index in its low bits: index 5 becomes 0x48000005. XOR with
// the flag turns it back into 5, while a value with other high bits gives a number of 16384 or
// more and is rejected.
constexpr u32 handle_flag = 0x4800'0000;
constexpr u32 handle_count = 16384;  // index 0 is never used

// One strong reference stands for all pointers to an object that the title still holds; count says
// how many it has yet to give back.
struct PointerCount {
    ObjectRef object;
    u32 count = 0;
};

// An object must never end while the lock is held: its destructor takes it, and may wait for the host.
struct Tables {
    std::mutex mutex;
    std::array<ObjectRef, handle_count> handles;
    // An index into handles, not a whole handle.
    u32 last_handle = 0;
    // Weak, so that being listed here keeps no object alive; a lookup has to lock the entry and
    // may get null.
    std::unordered_map<u32, std::weak_ptr<Object>> by_body;
    std::unordered_map<u32, PointerCount> pointers;  // what the title holds by pointers
    // Keys are in folded case. The entry of an ended object stays and locks to null until
    // publish_object fills it again.
    std::unordered_map<std::string, std::weak_ptr<Object>> by_name;
};

// Never destroyed, since threads may use it until the program ends.
Tables& tables() {
    static Tables& instance = *new Tables;
    return instance;
}

/// The place of a handle in the table; the place of index 0, which is always empty, for what is no handle.
ObjectRef& handle_place(u32 handle) {
    const u32 index = handle ^ handle_flag;
    return tables().handles[index < handle_count ? index : 0];
}

ObjectRef find_named(std::string_view name) {
    const std::scoped_lock lock(tables().mutex);
    const auto found = tables().by_name.find(fold_case(name));
    return found == tables().by_name.end() ? nullptr : found->second.lock();
}

/// The type behind the guest address of an object type's record, as titles pass it to say what they expect.
bool has_type(const Object& object, u32 type_record) {
    // A record of 0 accepts every type. Custom objects pass for any record, since their ObjectType
    // doesn't tell the title's own types apart.
    return type_record == 0 || object.type == ObjectType::custom || type_record == object_type_record(object.type);
}

// Takes over the caller's reference and files it under the body, which is also the pointer the
// title gets. An object without a body can't be handed out this way, so it fails like one of a
// wrong type.
u32 give_pointer(ObjectRef object, u32 type_record, u32& out) {
    out = 0;
    if (!has_type(*object, type_record) || !object->body) {
        return STATUS_OBJECT_TYPE_MISMATCH;
    }
    out = object->body;
    const std::scoped_lock lock(tables().mutex);
    PointerCount& pointer = tables().pointers[object->body];
    pointer.object = std::move(object);
    ++pointer.count;
    return STATUS_SUCCESS;
}

}  // namespace

// Another object may have been entered for the same body in the meantime. Its entry hasn't expired
// and must stay, so only an expired one is erased.
Object::~Object() {
    const std::scoped_lock lock(tables().mutex);
    const auto found = tables().by_body.find(body);
    if (found != tables().by_body.end() && found->second.expired()) {
        tables().by_body.erase(found);
    }
}

u32 open_handle(ObjectRef object, u32& handle) {
    Tables& all = tables();
    const std::scoped_lock lock(all.mutex);
    // The search goes on behind the newest handle, so that a closed one stays invalid for long.
    for (u32 tries = 1; tries < handle_count; ++tries) {
        // Runs through 1 to 16383 and never gives 0: 5 leads to 6, and 16383 % 16383 + 1 leads
        // back to 1. The loop thus tries each index once.
        all.last_handle = all.last_handle % (handle_count - 1) + 1;
        if (ObjectRef& place = all.handles[all.last_handle]; !place) {
            // This must come before the move below, which leaves object empty. Objects without a
            // body stay out, as they would all share the key 0.
            if (object->body) {
                all.by_body[object->body] = object;
            }
            place = std::move(object);
            handle = handle_flag | all.last_handle;
            return STATUS_SUCCESS;
        }
    }
    std::fprintf(stderr, "[KERNEL] all %u handles are in use\n", handle_count - 1);
    handle = 0;
    // The object was not moved here, so its reference goes with the parameter, after the lock is
    // released. If it was the last one, the destructor can take the lock.
    return STATUS_INSUFFICIENT_RESOURCES;
}

ObjectRef find_object(u32 handle) {
    constexpr u32 calling_thread = 0xFFFF'FFFE;
    // This value stands for the calling thread and has no place in the table. It is handled before
    // locking because find_object_at takes the same mutex, which can't be locked twice by one
    // thread.
    if (handle == calling_thread) {
        return find_object_at(current_thread().body);
    }
    const std::scoped_lock lock(tables().mutex);
    // The copy is made under the lock, so the object outlives an NtClose on another thread while
    // the caller works with it.
    return handle_place(handle);
}

// On a type mismatch object still holds what was found, so callers must check the status before
// they cast it.
u32 find_object(u32 handle, ObjectType type, ObjectRef& object) {
    object = find_object(handle);
    if (!object) {
        return STATUS_INVALID_HANDLE;
    }
    return object->type == type ? STATUS_SUCCESS : STATUS_OBJECT_TYPE_MISMATCH;
}

ObjectRef find_object_at(u32 body) {
    const std::scoped_lock lock(tables().mutex);
    const auto found = tables().by_body.find(body);
    return found == tables().by_body.end() ? nullptr : found->second.lock();
}

// Makes an object without a handle findable by its body. The object must not be null, and its
// owner still has to keep it alive.
void remember_object(const ObjectRef& object) {
    const std::scoped_lock lock(tables().mutex);
    tables().by_body[object->body] = object;
}

u32 publish_object(ObjectRef object, Ptr<ObjectAttributes> attributes, u32& handle) {
    const std::string_view name = attributes ? attributes->name_view() : std::string_view{};
    if (name.empty()) {
        return open_handle(std::move(object), handle);
    }
    // Declared outside the locked block, so that this reference is never dropped under the lock.
    ObjectRef existing;
    {
        const std::scoped_lock lock(tables().mutex);
        // Lookup and claim happen under one lock, so of two threads that publish the same name
        // only one gets it. An expired entry counts as free.
        std::weak_ptr<Object>& place = tables().by_name[fold_case(name)];
        existing = place.lock();
        if (!existing) {
            place = object;
        }
    }
    if (!existing) {
        return open_handle(std::move(object), handle);
    }
    handle = 0;
    if (!(attributes->flags & ObjectAttributes::open_existing)) {
        return STATUS_OBJECT_NAME_COLLISION;
    }
    if (existing->type != object->type) {
        return STATUS_OBJECT_TYPE_MISMATCH;
    }
    const u32 result = open_handle(std::move(existing), handle);
    // The caller gets a valid handle here too; the status tells it that the handle leads to the
    // older object and that its new one was dropped.
    return succeeded(result) ? u32{STATUS_OBJECT_NAME_EXISTS} : result;
}

u32 NtClose(u32 handle) {
    ObjectRef object;
    {
        const std::scoped_lock lock(tables().mutex);
        // The reference is swapped out under the lock and released after it, since the destructor
        // locks too. For an invalid handle, null is swapped with the empty place 0.
        object.swap(handle_place(handle));
    }
    return object ? STATUS_SUCCESS : STATUS_INVALID_HANDLE;
}
KERNEL_FUNCTION(187, NtClose)

u32 NtDuplicateObject(u32 source, u32& target, u32 options) {
    constexpr u32 close_source = 1;
    target = 0;
    ObjectRef object = find_object(source);
    if (!object) {
        return STATUS_INVALID_HANDLE;
    }
    // The reference in object keeps the source alive through the close. Closing first also frees a
    // place, so this works even with a full table.
    if (options & close_source) {
        NtClose(source);
    }
    return open_handle(std::move(object), target);
}
KERNEL_FUNCTION(197, NtDuplicateObject)

// Pointers to objects. The title gives them back through ObfDereferenceObject.

static u32 ObReferenceObjectByHandle(u32 handle, u32 type_record, u32& object) {
    object = 0;
    ObjectRef found = find_object(handle);
    return found ? give_pointer(std::move(found), type_record, object) : u32{STATUS_INVALID_HANDLE};
}
KERNEL_FUNCTION(246, ObReferenceObjectByHandle)

static u32 ObReferenceObjectByName(Ptr<AnsiString> name, u32, u32 type_record, u32, u32& object) {
    object = 0;
    ObjectRef found = name ? find_named(name->view()) : nullptr;
    return found ? give_pointer(std::move(found), type_record, object) : u32{STATUS_OBJECT_NAME_NOT_FOUND};
}
KERNEL_FUNCTION(247, ObReferenceObjectByName)

static u32 ObReferenceObjectByPointer(u32 object, u32 type_record) {
    ObjectRef found = find_object_at(object);
    // The last argument is this function's own copy of the address, so the title sees only the
    // status; what remains is the raised count.
    return found ? give_pointer(std::move(found), type_record, object) : u32{STATUS_INVALID_PARAMETER};
}
KERNEL_FUNCTION(248, ObReferenceObjectByPointer)

static void ObfReferenceObject(u32 object) {
    ObReferenceObjectByPointer(object, 0);
}
KERNEL_FASTCALL(251, ObfReferenceObject)

static void ObfDereferenceObject(u32 object) {
    // Declared before the lock and therefore destroyed after it, so an object that ends here can
    // lock the tables in its destructor. Addresses without an entry are ignored.
    ObjectRef last;
    const std::scoped_lock lock(tables().mutex);
    const auto found = tables().pointers.find(object);
    if (found != tables().pointers.end() && --found->second.count == 0) {
        last = std::move(found->second.object);
        tables().pointers.erase(found);
    }
}
KERNEL_FASTCALL(250, ObfDereferenceObject)

static u32 ObOpenObjectByPointer(u32 object, u32 type_record, u32& handle) {
    handle = 0;
    ObjectRef found = find_object_at(object);
    if (!found) {
        return STATUS_INVALID_PARAMETER;
    }
    // The new handle holds its own reference; the count of the title's pointers stays as it was.
    return has_type(*found, type_record) ? open_handle(std::move(found), handle) : u32{STATUS_OBJECT_TYPE_MISMATCH};
}
KERNEL_FUNCTION(244, ObOpenObjectByPointer)

static u32 ObOpenObjectByName(Ptr<ObjectAttributes> attributes, u32 type_record, u32, u32& handle) {
    handle = 0;
    ObjectRef found = attributes ? find_named(attributes->name_view()) : nullptr;
    if (!found) {
        return STATUS_OBJECT_NAME_NOT_FOUND;
    }
    return has_type(*found, type_record) ? open_handle(std::move(found), handle) : u32{STATUS_OBJECT_TYPE_MISMATCH};
}
KERNEL_FUNCTION(243, ObOpenObjectByName)

// The records by which the title names a type.
KERNEL_DATA(16, "ExEventObjectType", object_type_record(ObjectType::event))
KERNEL_DATA(22, "ExMutantObjectType", object_type_record(ObjectType::mutant))
KERNEL_DATA(30, "ExSemaphoreObjectType", object_type_record(ObjectType::semaphore))
KERNEL_DATA(31, "ExTimerObjectType", object_type_record(ObjectType::timer))
KERNEL_DATA(64, "IoCompletionObjectType", object_type_record(ObjectType::io_completion))
KERNEL_DATA(70, "IoDeviceObjectType", object_type_record(ObjectType::device))
KERNEL_DATA(71, "IoFileObjectType", object_type_record(ObjectType::file))
KERNEL_DATA(240, "ObDirectoryObjectType", object_type_record(ObjectType::directory))
KERNEL_DATA(249, "ObSymbolicLinkObjectType", object_type_record(ObjectType::symbolic_link))
KERNEL_DATA(259, "PsThreadObjectType", object_type_record(ObjectType::thread))

}  // namespace kernel
