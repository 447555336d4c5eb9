// Reads the light sources of a room from the level's light file.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Light source of a room.
struct LightDataRecord {
    /// A source without counts does not count at all.
    enum Flag : u16 {
        shows_by_day = 0x1,    // counts also where is_level_by_day is set
        shows_by_night = 0x2,  // counts also where is_level_by_night is set
        counts = 0x10,
        is_far = 0x20,  // assumed: shines everywhere in its direction, as the sun does
        not_in_hub_1 = 0x40,
        not_in_hub_0 = 0x80,
    };

    /// Bit 2: set by a property of the level object; bit 3: set for every source of the level loader.
    u16 flags;
    Vec3 position;  // in the world
    Vec3 direction;
    Vec3 colour;   // 1 each at first
    f32 strength;  // 1 at first
    f32 flicker;   // 0 at first; assumed: how much its light comes and goes, up to 1
};
static_assert(sizeof(LightDataRecord) == 48);

/// Load handler of the light files: hangs the light sources of the room that the name begins with on it and returns
/// their array, or a marker when there are none.
Ptr<void> room_light_data_load(Ptr<char> name);

/// Release handler: destroys the light sources that hang on the room, and with them the data.
void room_light_data_unload(Ptr<char> name, Ptr<void> data);

/// Requests the light sources of a room and keeps the resource in its record.
void room_light_data_acquire(Ptr<RoomRecord> room);

/// Gives the light sources of a room back; does nothing when it has none.
void room_light_data_release(Ptr<RoomRecord> room);

/// Requests the light sources of the only room of a level; does nothing in levels with more rooms.
void room_light_data_acquire_single();

/// Gives the light sources of all rooms back.
void room_light_data_release_all();

/// Its address stands for the data of a room without light sources.
inline constexpr Ptr<const u8> no_light_data{0x21AECC};

}  // namespace title
