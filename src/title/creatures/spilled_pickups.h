// Lets pickups burst out of a struck object, with a stand-in that plays its end.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Object that plays its animation in the place of a struck one.
struct StandInObject {
    Ptr<NamedObject> object;
    b8 is_playing;
    u8 tag;  // a launch takes a free one with its own tag; always 0
    u8 unknown_6[2];
};
static_assert(sizeof(StandInObject) == 8);

constexpr u32 stand_in_limit = 3;
inline constexpr Ptr<StandInObject> stand_in_objects{held<0x332088, stand_in_limit>};

constexpr u32 spilled_pickup_limit = 20;
constexpr u32 spilled_pickup_mode = 23;  // TurningObject::mode of these pickups: they bob

/// Five groups of four pickups that burst out of struck creatures and of the hero.
inline constexpr Ptr<Ptr<TurningObject>> spilled_pickups{held<0x3320A0, spilled_pickup_limit>};

inline constexpr Ptr<char> stand_in_format{0x204F34};  // takes 1 to 3

/// Id of the item that a spilled pickup gives; reactive creatures format the name of their linked object with the same
/// text.
inline constexpr Ptr<char> spilled_item_property{0x204F40};

inline constexpr Ptr<char> spilled_pickup_4_format{0x204F50};  // takes 1 to 5, as the next three
inline constexpr Ptr<char> spilled_pickup_3_format{0x204F5C};
inline constexpr Ptr<char> spilled_pickup_2_format{0x204F68};  // its end is linked_name_property
inline constexpr Ptr<char> spilled_pickup_1_format{0x204F70};

/// Object that owns the pickups when the level has no veiled_part_8_name.
inline constexpr Ptr<char> second_spill_root_name{0x204F78};

inline constexpr Ptr<char> stand_in_sound_suffix{0x205120};

/// Finds the level's twenty spillable pickups and three stand-in objects and hides the pickups.
void spilled_pickups_build();

/// Hides each stand-in object again when its animation has ended.
void spilled_pickups_update();

/// Lets up to that many hidden pickups burst out at a place.
void spilled_pickups_burst_out(Ptr<SceneFrame> room, const Mat4& place, u32 count, bool throw_out);

/// Hides a struck object and plays a free stand-in object in its place.
void spilled_pickups_play_stand_in(Ptr<ActorRecord> object, u8 tag);

/// Forgets the level's pickups and stand-in objects, which are about to be freed.
void spilled_pickups_forget();

}  // namespace title
