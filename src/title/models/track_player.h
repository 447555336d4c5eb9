// Moves scene frames along loaded movement tracks.
#pragma once

#include "guest/guest.h"
#include "title/models/model_instance.h"
#include "title/records.h"
#include "title/scene/typed_object.h"

namespace title {

/// Moves a scene frame along the transform tracks that play on it.
struct TrackPlayer : TypedObject {
    enum Flag : u8 {
        places_in_world = 0x1,   // not below the parent
        keeps_visibility = 0x2,  // the tracks do not show or hide the frame
    };

    u8 track_flags;
    u8 unknown_29[3];
};
static_assert(sizeof(TrackPlayer) == 32);

inline constexpr Ptr<u32> track_player_type{0x373D04};  // type of the typed objects that play transform tracks

/// Creates an object that animates a scene frame by transform tracks.
inline constexpr Original<Ptr<TypedObject>()> track_player_create{0x001819C0};

/// Adds a play record for the named track resource, loaded now (1), queued (2) or held without loading (3).
inline constexpr Original<Ptr<AnimPlayRecord>(Ptr<TypedObject> player, Ptr<char> name, ModelLoading mode)>
    track_player_add_member{0x001819E0};

/// Type handler: gives back the resource of a play record before it is freed; node attachments use it too.
inline constexpr Original<void(Ptr<AnimPlayRecord> member)> track_player_release_member{0x00181A50};

/// Type handler: returns the index of the last key of the played track, or 0xFFFF while it is not loaded.
inline constexpr Original<u16(Ptr<AnimPlayRecord> member)> track_player_last_key{0x00181A80};

/// Type handler: blends the playing tracks by their fade weights, places the frame by the result and returns true.
inline constexpr Original<bool(Ptr<TypedObject> player, Ptr<SceneFrame> frame)> track_player_update{0x00181AB0};

}  // namespace title
