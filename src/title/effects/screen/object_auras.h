// Draws objects that scripts have chosen once more as an effect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Object that a script or cutscene has chosen.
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

void object_aura_init();

void object_aura_shutdown();

// What the second array holds, and what the auras look like, only the game's own code knows.

/// Gives an object its aura; 16 can have one.
inline constexpr Original<void(Ptr<NamedObject> object)> object_aura_add{0x000DF010};

/// Takes it away again.
void object_aura_remove(Ptr<NamedObject> object);

/// Makes the arrays of an object's aura.
inline constexpr Original<void(Ptr<NamedObject> object)> object_aura_build{0x000DF160};

inline constexpr Original<void()> object_aura_draw{0x000DF200};

/// The level calls both in each frame, one after the other.
inline constexpr Original<void()> object_aura_first_pass{0x000DF590};

inline constexpr Original<void()> object_aura_second_pass{0x000DF650};

void object_aura_remove_all();

inline constexpr Array<ObjectAura, 16> object_auras{held<0x3433A8>};

}  // namespace title
