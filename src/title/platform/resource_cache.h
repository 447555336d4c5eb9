// Shares every loaded asset file by name among its users and frees it after the last one.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the registered resource type of that name, or 0.
inline constexpr Original<Ptr<ResourceType>(Ptr<char> name)> resource_type_find{0x00167EC0};

/// Registers the load and release handlers for a file extension of up to three characters.
inline constexpr Original<Ptr<ResourceType>(Ptr<char> name, AnyCallback load, AnyCallback release)>
    resource_type_register{0x00167F00};

/// Returns the resource type for a file's extension, or 0.
inline constexpr Original<Ptr<ResourceType>(Ptr<char> path)> resource_type_of_file{0x00167F50};

/// Finds a type's record by name; the caller holds the resource lock.
inline constexpr Original<Ptr<ResourceRecord>(Ptr<ResourceType> type, Ptr<char> name)> resource_record_find{0x00167FC0};

/// Returns the shared record of a file with one more reference that does not need the data loaded.
inline constexpr Original<Ptr<ResourceRecord>(Ptr<char> name)> resource_acquire_idle{0x001680E0};

/// Gives a reference back; the last one releases the data and frees the record.
inline constexpr Original<void(Ptr<ResourceRecord> record)> resource_release{0x00168250};

/// Gives back a reference that does not need the data.
inline constexpr Original<void(Ptr<ResourceRecord> record)> resource_release_idle{0x001683A0};

/// Returns the loaded data and counts a fetch, or 0 when it is not loaded; can wait for a queued load.
inline constexpr Original<Ptr<void>(Ptr<ResourceRecord> record, bool wait)> resource_fetch{0x001686A0};

/// Releases every record of a resource type and the type itself.
inline constexpr Original<void(Ptr<char> name)> resource_type_unregister{0x00168810};

/// Creates the cache's lock, events and loader thread on the first call.
inline constexpr Original<void()> resource_cache_start{0x00168C90};

}  // namespace title
