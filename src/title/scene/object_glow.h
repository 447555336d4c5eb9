// Lets chosen parts of a room glow, pulse and turn.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Part of a room that glows.
struct GlowRecord {
    Ptr<RoomInstance> instance;
    Ptr<LightNode> light;  // owned
    f32 brightness;        // 0 to 1
    Ptr<LevelSlot> level;  // with which it is removed
};
static_assert(sizeof(GlowRecord) == 16);

inline constexpr Ptr<GlowRecord> object_glows{0x34E958};  // 50 entries
inline constexpr Ptr<f32> glow_pulse{0x34EC78};           // factor of all glows, 0.8 to 1
inline constexpr Ptr<u32> glow_count{0x34EC7C};
inline constexpr Ptr<f32> first_glow_phase{0x34EC80};   // 0 to 1, of glow_pulse
inline constexpr Ptr<f32> second_glow_phase{0x34EC84};  // 0 to 1, to which the objects have turned

/// Empties the list of glowing objects and restarts both phases; the title never calls it.
inline constexpr Original<void()> object_glow_reset{0x000EE5B0};

/// Destroys the lights of all glowing objects.
inline constexpr Original<void()> object_glow_shutdown{0x000EE5D0};

/// Removes the glowing objects of a level that is unloaded.
inline constexpr Original<void(Ptr<LevelSlot> level)> object_glow_release_level{0x000EE600};

/// Gives a room part a light of its own and returns its place in the list.
inline constexpr Original<u32(Ptr<RoomInstance> instance)> object_glow_add{0x000EE6A0};

/// Moves the two phases on by which all glowing objects pulse and turn.
inline constexpr Original<void()> object_glow_update{0x000EE760};

/// Stores the x and z of the place of a frame in the frame itself.
inline constexpr Original<void(Ptr<SceneFrame> frame)> object_glow_store_place{0x000EE7F0};

/// Turns a frame about its x axis by the second phase and keeps its stored place.
inline constexpr Original<void(Ptr<SceneFrame> frame)> object_glow_turn_x{0x000EE830};

/// Turns a frame about its y axis in the same way.
inline constexpr Original<void(Ptr<SceneFrame> frame)> object_glow_turn_y{0x000EE8A0};

/// Fades the glow of one object in or out, turns its frames and sets its pulsing light.
inline constexpr Original<void(u32 index, u32 on)> object_glow_update_object{0x000EE910};

}  // namespace title
