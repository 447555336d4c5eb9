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
inline constexpr Array<StandInObject, stand_in_limit> stand_in_objects{held<0x332088>};

constexpr u32 spilled_pickup_limit = 20;
constexpr u32 spilled_pickup_mode = 23;  // TurningObject::mode of these pickups: they bob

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

/// Id of the item that a spilled pickup gives; reactive creatures format the name of their linked object with the same
/// text.
inline constexpr Text spilled_item_property{0x204F40, "spilled item"};

}  // namespace title
