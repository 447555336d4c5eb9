// Draws objects that scripts have chosen once more as an effect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Object that a script or cutscene has entered, with its elements.
struct ObjectAura {
    Ptr<NamedObject> object;  // null: free
    u8 unknown_4[4];
    Ptr<AuraModel> elements;  // owned
    u32 element_count;        // 0: the arrays are not built
    u8 unknown_16[4];
    Ptr<void> second_elements;  // owned; one for each element
    u8 unknown_24[16];
};
static_assert(sizeof(ObjectAura) == 40);

inline constexpr Ptr<ObjectAura> object_auras{0x3433A8};  // 16 entries

/// Empties the script table.
void object_aura_init();

/// Frees the arrays of the script table.
void object_aura_shutdown();

// What the second array holds, and what the elements look like, only the game's own code knows.

/// Enters an object in the script table if one of 16 places is free.
inline constexpr Original<void(Ptr<NamedObject> object)> object_aura_add{0x000DF010};

/// Takes an object out of the script table and frees its arrays.
void object_aura_remove(Ptr<NamedObject> object);

/// Builds the element arrays of an object in the script table.
inline constexpr Original<void(Ptr<NamedObject> object)> object_aura_build{0x000DF160};

/// Draws the elements of the script table.
inline constexpr Original<void()> object_aura_draw{0x000DF200};

/// First pass of the level frame over the script table.
inline constexpr Original<void()> object_aura_first_pass{0x000DF590};

/// Second pass of the level frame over the script table.
inline constexpr Original<void()> object_aura_second_pass{0x000DF650};

/// Takes all objects out of the script table.
void object_aura_remove_all();

}  // namespace title
