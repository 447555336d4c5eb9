// Lets chosen parts of a room glow, pulse and turn.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Part of a room that glows.
struct GlowRecord {
    Ptr<RoomInstance> instance;
    Ptr<LightNode> light;  // owned
    f32 brightness;        // 0 to 1
    Ptr<LevelSlot> level;  // with which it is removed
};
static_assert(sizeof(GlowRecord) == 16);

/// Empties the list and restarts both phases.
void object_glow_reset();

/// Destroys the lights of all glowing parts, or of those of a level that is unloaded.
void object_glow_shutdown();
void object_glow_release_level(Ptr<LevelSlot> level);

/// Gives a room part a light of its own and returns its place in the list; 0xFFFFFFFF when the list is full.
u32 object_glow_add(Ptr<RoomInstance> instance);

/// Moves the two phases on by which all glowing parts pulse and turn.
void object_glow_update();

/// Stores the x and z of the place of a frame in the frame itself.
void object_glow_store_place(Ptr<SceneFrame> frame);

/// Turn a frame about its x or y axis by the second phase, at its stored place.
void object_glow_turn_x(Ptr<SceneFrame> frame);
void object_glow_turn_y(Ptr<SceneFrame> frame);

/// Fades the glow of one part in or out, turns its frames and sets its pulsing light. Which frames turn, only the game
/// knows.
inline constexpr Original<void(u32 index, u32 on)> object_glow_update_object{0x000EE910};

inline constexpr Array<GlowRecord, 50> object_glows{held<0x34E958>};
inline constexpr Ptr<f32> glow_pulse{0x34EC78};  // factor of all glows, 0.8 to 1
inline constexpr Ptr<u32> glow_count{0x34EC7C};
inline constexpr Ptr<f32> second_glow_phase{0x34EC84};  // 0 to 1, to which the objects have turned

}  // namespace title
