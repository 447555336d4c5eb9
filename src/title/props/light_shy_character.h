// A character who retreats from the hero's light spell and is worn down by it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the record of a light-shy character, adds its walker and models, counts it and may show the timed icon.
inline constexpr Original<void(Ptr<ActorRecord> character)> light_shy_character_create{0x000C3F00};

/// Releases the models and the walker of a light-shy character and frees its record.
inline constexpr Original<void(Ptr<ActorRecord> character)> light_shy_character_release{0x000C4050};

/// Sets the walk target some steps behind the character; true when that place is walkable.
inline constexpr Original<bool(Ptr<ActorRecord> character, Ptr<LightShyRecord> record)>
    light_shy_character_find_retreat{0x000C40A0};

/// Takes one point per period off the character and the timed icon, and starts its end when none is left.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<LightShyRecord> record)> light_shy_character_wear_down{
    0x000C4130};

/// True when the hero stands near, faces the character and his light spell shines; then also wears it down.
inline constexpr Original<bool(Ptr<ActorRecord> character, s32 cast_phase, Ptr<LightShyRecord> record)>
    light_shy_character_is_lit{0x000C41E0};

/// Runs a light-shy character for one frame: its action, its retreat, its end, and its placement.
inline constexpr Original<void(Ptr<ActorRecord> character)> light_shy_character_update{0x000C4340};

}  // namespace title
