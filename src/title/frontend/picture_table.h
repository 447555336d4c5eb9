// Finds pictures by their key in the title's table.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns a loaded picture's texture and counts a use that the caller takes back, or 0 when it is not loaded.
inline constexpr Original<Ptr<void>(Ptr<ResourceRecord> picture), Registers<EAX>> picture_table_take_texture{
    0x00031BF0};

/// Returns the picture that the title's table holds for a key, or 0.
inline constexpr Original<Ptr<ResourceRecord>(u32 key)> picture_table_find{0x00031C10};

}  // namespace title
