// Draws objects that scripts have chosen once more as an effect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Object that a script or cutscene has entered, with its elements.
struct ZoneScriptEntry {
    Ptr<NamedObject> object;  // null: free
    u8 unknown_4[4];
    Ptr<ZoneElement> elements;  // owned
    u32 element_count;          // 0: the arrays are not built
    u8 unknown_16[4];
    Ptr<void> second_elements;  // owned; one for each element
    u8 unknown_24[16];
};
static_assert(sizeof(ZoneScriptEntry) == 40);

inline constexpr Ptr<ZoneScriptEntry> zone_script_entries{0x3433A8};  // 16 entries

/// Empties the script table.
void zone_script_init();

/// Frees the arrays of the script table.
void zone_script_shutdown();

// What the second array holds, and what the elements look like, only the game's own code knows.

/// Enters an object in the script table if one of 16 places is free.
inline constexpr Original<void(Ptr<NamedObject> object)> zone_script_add{0x000DF010};

/// Takes an object out of the script table and frees its arrays.
void zone_script_remove(Ptr<NamedObject> object);

/// Builds the element arrays of an object in the script table.
inline constexpr Original<void(Ptr<NamedObject> object)> zone_script_build{0x000DF160};

/// Draws the elements of the script table.
inline constexpr Original<void()> zone_script_draw{0x000DF200};

/// First pass of the level frame over the script table.
inline constexpr Original<void()> zone_script_frame_pass_a{0x000DF590};

/// Second pass of the level frame over the script table.
inline constexpr Original<void()> zone_script_frame_pass_b{0x000DF650};

/// Takes all objects out of the script table.
void zone_script_remove_all();

}  // namespace title
