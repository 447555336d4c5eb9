// Kernel objects: what the title reaches by handles, by pointers and by names.
//
// An object lives as long as a handle, a pointer that the title has been given, or C++ code holds it.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "guest/guest.h"
#include "kernel/status.h"

namespace kernel {

enum class ObjectType : u8 {
    event,
    mutant,
    semaphore,
    timer,
    thread,
    file,
    directory,
    symbolic_link,
    io_completion,
    device,
    custom,  // of a type that the title has made itself
};

/// A counted text as the title's records hold it, without a 0 at the end.
struct AnsiString {
    u16 length;    // in bytes
    u16 capacity;  // in bytes
    Ptr<char> text;

    std::string_view view() const { return {text.get(), text ? length : 0u}; }
};
static_assert(sizeof(AnsiString) == 8);

/// Says which object a call opens or creates.
struct ObjectAttributes {
    u32 root_directory;  // handle of the folder in which the name begins, 0 or one of the special values
    Ptr<AnsiString> name;
    u32 flags;

    static constexpr u32 open_existing = 0x80;  // an object of this name is opened instead of created

    std::string_view name_view() const { return name ? name->view() : std::string_view{}; }
};
static_assert(sizeof(ObjectAttributes) == 12);

/// What all objects have. Files and their like derive from it and clean up in their destructors.
struct Object {
    const ObjectType type;
    const u32 body;  // the object's record in guest memory, to which the title's pointers lead; 0: it has none

    Object(ObjectType object_type, u32 guest_body) : type(object_type), body(guest_body) {}
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
};
using ObjectRef = std::shared_ptr<Object>;

/// Makes a handle. Returns a failure, and writes 0, when the table is full.
u32 open_handle(ObjectRef object, u32& handle);

/// The object behind a handle, also behind the one for the calling thread itself; null when there is none.
ObjectRef find_object(u32 handle);

/// The same for an object of one type. Returns a failure when there is none, or one of another type.
u32 find_object(u32 handle, ObjectType type, ObjectRef& object);

/// The object whose record lies at a guest address, if it ever had a handle or was remembered; else null.
ObjectRef find_object_at(u32 body);
void remember_object(const ObjectRef& object);

/// Gives a new object its name, if the attributes have one, and makes a handle for it. An existing object of
/// that name is opened instead when the attributes allow it.
u32 publish_object(ObjectRef object, Ptr<ObjectAttributes> attributes, u32& handle);

u32 NtClose(u32 handle);
u32 NtDuplicateObject(u32 source, u32& target, u32 options);

}  // namespace kernel
