// Draws objects once more as an effect that can pass from one object to another.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Model that is drawn once more as an effect.
struct AuraModel {
    Ptr<SceneFrame> frame;  // a model instance
    u8 unknown_4[4];
};
static_assert(sizeof(AuraModel) == 8);

/// What an object has about it, and can pass to another one.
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

/// Switches all effects of five classes in a frame tree off or on.
void aura_effects_set_off(Ptr<SceneFrame> frame, bool off);

/// Stores the models of a frame tree in an array from an index on and returns the next index.
u32 aura_model_collect(Ptr<SceneFrame> frame, Ptr<AuraModel> elements, u32 index);

/// Adds the number of models in a tree of frames to a count.
u32 aura_model_count(Ptr<SceneFrame> frame, u32 count);

// Where the camera is kept, who gives an object its aura, and what it looks like, only the game's own code
// knows.

/// Empties the table and creates its camera.
inline constexpr Original<void()> passing_aura_init{0x000DE2C0};

/// Destroys that camera.
inline constexpr Original<void()> passing_aura_shutdown{0x000DE300};

/// Passes the aura of an object to another one, or back for null.
void passing_aura_attach(Ptr<NamedObject> owner, Ptr<NamedObject> object);

/// Makes the shapes of all auras anew each frame.
inline constexpr Original<void()> passing_aura_rebuild{0x000DE570};

/// Lets all auras be drawn again in this frame.
void passing_aura_reset_draw();

inline constexpr Original<void()> passing_aura_draw{0x000DEAA0};

/// The level calls both in each frame, one after the other.
inline constexpr Original<void()> passing_aura_first_pass{0x000DEBD0};

inline constexpr Original<void()> passing_aura_second_pass{0x000DEC90};

inline constexpr Array<PassingAura, 8> passing_auras{held<0x3431A0>};

}  // namespace title
