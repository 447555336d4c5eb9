// Lets named parts of the hero and his companion show only as a ripple in the picture.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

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

void distorted_part_reset();

/// Has a named part of a character drawn only as a distortion of the picture, or normally again. 20 parts at most; a
/// name has up to 31 characters.
void distorted_part_add(Ptr<NamedObject> owner, Ptr<char> name);
void distorted_part_remove(Ptr<NamedObject> owner, Ptr<char> name);

// Each frame the parts are kept out of the ordinary drawing, get their own flags back, and are queued as distortions.

void distorted_part_update();
void distorted_part_restore();
void distorted_part_queue();

inline constexpr Array<NamedPartEntry, 20> distorted_parts{held<0x34F5A8>};

}  // namespace title
