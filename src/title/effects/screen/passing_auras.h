// Draws objects once more as an effect that can pass from one object to another.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Model that is drawn once more as an effect.
struct AuraModel {
    Ptr<SceneFrame> frame;  // a model instance
    u8 unknown_4[4];
};
static_assert(sizeof(AuraModel) == 8);

/// Object whose frame can move over to another object with its elements.
struct PassingAura {
    Ptr<NamedObject> owner;    // null: free
    Ptr<NamedObject> carrier;  // object to which the frame has moved; null: it hangs on the owner
    u8 unknown_8[4];
    u32 element_count;
    u8 unknown_16[8];
    Ptr<AuraModel> elements;  // of the carrier; owned
    u8 unknown_28[20];
    Ptr<SceneFrame> frame;  // hangs on the carrier or the owner
    u8 unknown_52[8];
    u32 draw_state;  // cleared before each draw pass
};
static_assert(sizeof(PassingAura) == 64);

inline constexpr Ptr<PassingAura> passing_auras{0x3431A0};  // 8 entries; the first word is the owner

/// Switches all effects of five classes in a frame tree off or on.
void aura_effects_set_off(Ptr<SceneFrame> frame, bool off);

/// Stores the model instances of a frame tree in an array from an index on and returns the next index.
u32 aura_model_collect(Ptr<SceneFrame> frame, Ptr<AuraModel> elements, u32 index);

/// Returns a count raised by the number of model instances in a frame tree.
u32 aura_model_count(Ptr<SceneFrame> frame, u32 count);

// Where the camera is kept, who enters owners in the table, and what their elements look like, only the game's own code
// knows.

/// Empties the owner table and creates its camera.
inline constexpr Original<void()> passing_aura_init{0x000DE2C0};

/// Destroys the camera of the owner table.
inline constexpr Original<void()> passing_aura_shutdown{0x000DE300};

/// Moves an owner's frame over to another object with its elements, or back to the owner for 0.
void passing_aura_attach(Ptr<NamedObject> owner, Ptr<NamedObject> object);

/// Makes the element geometry of all owners anew each frame.
inline constexpr Original<void()> passing_aura_rebuild{0x000DE570};

/// Clears the per-frame word of all owner records before the draw pass.
void passing_aura_reset_draw();

/// Draws the elements of all owners.
inline constexpr Original<void()> passing_aura_draw{0x000DEAA0};

/// First pass of the level frame over the owner records.
inline constexpr Original<void()> passing_aura_first_pass{0x000DEBD0};

/// Second pass of the level frame over the owner records.
inline constexpr Original<void()> passing_aura_second_pass{0x000DEC90};

}  // namespace title
