// Lets named parts of the hero and his companion show only as a ripple in the picture.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Named part that shows only as a ripple.
struct NamedPartEntry {
    s32 is_used;
    Ptr<NamedObject> owner;
    char name[32];    // of a frame below that of the owner
    u16 frame_flags;  // those of the part before they were changed for the scene pass
    u16 is_changed;   // the flags have to be restored
};
static_assert(sizeof(NamedPartEntry) == 44);

inline constexpr Ptr<NamedPartEntry> distorted_parts{0x34F5A8};  // 20 entries

/// Empties the list of distorted parts.
inline constexpr Original<void()> distorted_part_reset{0x000EF850};

/// Has a named part of a character drawn only as a distortion of the picture; at most twenty parts.
inline constexpr Original<void(Ptr<NamedObject> owner, Ptr<char> name)> distorted_part_add{0x000EF880};

/// Has that part of the character drawn normally again.
inline constexpr Original<void(Ptr<NamedObject> owner, Ptr<char> name)> distorted_part_remove{0x000EF8E0};

/// Keeps the listed parts out of the ordinary drawing of this frame.
inline constexpr Original<void()> distorted_part_update{0x000EF930};

/// First draw pass: gives the listed parts their own flags back.
inline constexpr Original<void()> distorted_part_restore{0x000EF990};

/// Second draw pass: queues the listed parts of shown characters for the distortion pass.
inline constexpr Original<void()> distorted_part_queue{0x000EF9E0};

}  // namespace title
