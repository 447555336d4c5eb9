// Lends lights to objects and keeps them only while the object's room is switched on.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Light that is lent to an object.
struct LightPoolSlot {
    enum Flag : u8 {
        is_kind_a = 0x1,  // ambient
        is_kind_b = 0x2,  // directional
        has_changed = 0x4,
        is_in_use = 0x10,
        is_to_be_checked = 0x20,
        is_shown = 0x40,       // kept for the user
        outlives_room = 0x80,  // stays in the world whatever its room does
    };

    u8 flags;
    u8 colour[3];
    Vec3 vector;  // the direction in which a light of kind B shines
    Ptr<SceneFrame> owner;
    Ptr<LightNode> light;  // null while the owner's room is switched off
};
static_assert(sizeof(LightPoolSlot) == 24);

/// Create the light itself, which shines from everywhere or has a direction; null when there is no memory.
Ptr<LightNode> light_pool_create_ambient(Ptr<LightPoolSlot> slot);
Ptr<LightNode> light_pool_create_directional(Ptr<LightPoolSlot> slot);

/// No light is lent at the start of a level, and none is left at its end.
void light_pool_init();
void light_pool_shutdown();

/// Lend a frame such a light; null when all are lent.
Ptr<LightPoolSlot> light_pool_take_ambient(Ptr<SceneFrame> owner);
Ptr<LightPoolSlot> light_pool_take_directional(Ptr<SceneFrame> owner);

/// Gives a light back.
void light_pool_free(Ptr<LightPoolSlot> slot);

// Functions below that get a slot ignore null.

/// Sets the light's colour, times a factor. No part of it gets below 0 or above 1.
void light_pool_set_colour(Ptr<LightPoolSlot> slot, const Vec3& colour, f32 factor);

/// Sets the direction in which the light shines.
void light_pool_set_vector(Ptr<LightPoolSlot> slot, const Vec3& vector);

/// A switch that belongs to whoever has the light.
bool light_pool_is_shown(Ptr<LightPoolSlot> slot);
void light_pool_set_shown(Ptr<LightPoolSlot> slot, bool shown);

/// Keeps the light in the world whatever its room does, or leaves it to the room again.
void light_pool_set_active(Ptr<LightPoolSlot> slot, bool active);

/// Has all lights, or those of one room, looked at again in the next update.
void light_pool_mark_all();
void light_pool_mark_room(Ptr<RoomRecord> room);

// How a light gets its colour and direction from its slot, only the game knows. Other titles have light_pool.cpp's way.

/// Destroys a light whose room is switched off.
inline constexpr Original<void(Ptr<LightPoolSlot> slot)> light_pool_refresh_slot{0x000E1DC0};

/// Creates and destroys the lights that wait for a look, as their rooms are switched on and off.
inline constexpr Original<void()> light_pool_update{0x000E20B0};

inline constexpr Array<LightPoolSlot, 600> light_pool{held<0x3437A0>};
inline constexpr Ptr<u32> lent_light_count{0x346FE0};       // slots in use
inline constexpr Ptr<u32> light_pool_node_count{0x346FE4};  // lights of the pool that stand in the scene

}  // namespace title
