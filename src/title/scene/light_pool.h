// Lends lights to objects and keeps them only while the object's room is switched on.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Light that is lent to an object.
struct LightPoolSlot {
    enum Flag : u8 {
        is_kind_a = 0x1,
        is_kind_b = 0x2,
        has_changed = 0x4,
        is_in_use = 0x10,
        is_to_be_checked = 0x20,
        is_shown = 0x40,
        outlives_room = 0x80,  // stays in the world whatever its room does
    };

    u8 flags;
    u8 colour[3];
    Vec3 vector;  // {0, 0, 1} at first; its use by the light is not known
    Ptr<SceneFrame> owner;
    Ptr<LightNode> light;  // null while the owner's room is switched off
};
static_assert(sizeof(LightPoolSlot) == 24);

inline constexpr Ptr<LightPoolSlot> light_pool{0x3437A0};   // 600 entries
inline constexpr Ptr<u32> lent_light_count{0x346FE0};       // slots in use
inline constexpr Ptr<u32> light_pool_node_count{0x346FE4};  // lights of the pool that stand in the scene

inline constexpr Ptr<char> pool_light_a_name{0x20A0A8};  // of the lights of kind A
inline constexpr Ptr<char> pool_light_b_name{0x20A0AC};  // of the lights of kind B

/// Creates the light of a slot of kind A and counts it.
inline constexpr Original<Ptr<LightNode>(Ptr<LightPoolSlot> slot)> light_pool_create_light_a{0x000E19D0};

/// Creates the light of a slot of kind B and counts it.
inline constexpr Original<Ptr<LightNode>(Ptr<LightPoolSlot> slot)> light_pool_create_light_b{0x000E1A20};

/// Empties the pool of 600 slots.
inline constexpr Original<void()> light_pool_init{0x000E1A70};

/// Destroys the lights of all slots in use.
inline constexpr Original<void()> light_pool_shutdown{0x000E1AA0};

/// Takes a free slot of kind A for a frame; 0 when the pool is full.
inline constexpr Original<Ptr<LightPoolSlot>(Ptr<SceneFrame> owner)> light_pool_take_a{0x000E1AE0};

/// Takes a free slot of kind B for a frame; 0 when the pool is full.
inline constexpr Original<Ptr<LightPoolSlot>(Ptr<SceneFrame> owner)> light_pool_take_b{0x000E1B50};

/// Gives a slot back and destroys its light.
inline constexpr Original<void(Ptr<LightPoolSlot> slot)> light_pool_free{0x000E1BC0};

/// Stores a colour times a factor, held within 0.0 to 1.0, as the slot's colour.
inline constexpr Original<void(Ptr<LightPoolSlot> slot, const Vec3& colour, f32 factor)> light_pool_set_colour{
    0x000E1C00};

/// Stores the slot's vector and marks the slot as changed.
inline constexpr Original<void(Ptr<LightPoolSlot> slot, const Vec3& vector)> light_pool_set_vector{0x000E1CE0};

/// Tells whether the slot's switch is on; false for no slot.
inline constexpr Original<bool(Ptr<LightPoolSlot> slot)> light_pool_is_shown{0x000E1D10};

/// Sets the slot's switch and marks the slot as changed.
inline constexpr Original<void(Ptr<LightPoolSlot> slot, bool shown)> light_pool_set_shown{0x000E1D30};

/// Keeps the slot's light in the world whatever its room does, or gives it back to the room.
inline constexpr Original<void(Ptr<LightPoolSlot> slot, bool active)> light_pool_set_active{0x000E1D60};

/// Destroys the light of a slot whose room is switched off.
inline constexpr Original<void(Ptr<LightPoolSlot> slot)> light_pool_refresh_slot{0x000E1DC0};

/// Has all slots looked at again in the next update.
inline constexpr Original<void()> light_pool_mark_all{0x000E2030};

/// Has the slots of one room looked at again in the next update.
inline constexpr Original<void(Ptr<RoomRecord> room)> light_pool_mark_room{0x000E2060};

/// Creates and destroys the lights of the marked slots as their rooms are switched on and off.
inline constexpr Original<void()> light_pool_update{0x000E20B0};

}  // namespace title
