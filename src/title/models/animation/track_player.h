// Moves scene frames along loaded movement tracks.
#pragma once

#include "guest/guest.h"
#include "title/models/animation/anim_play_record.h"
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

/// Creates a player, which moves the frame whose transform hook it becomes.
Ptr<TrackPlayer> track_player_create();

/// Adds a play record for a track file.
Ptr<FilePlayRecord> track_player_add_member(Ptr<TypedObject> player, Ptr<char> name, ModelLoading loading);

// Handlers of the players' type; other types that play tracks have them, too.

/// Places the frame by all tracks that play, the current one faded in over the older ones; always true.
bool track_player_update(Ptr<TrackPlayer> player, Ptr<SceneFrame> frame);

/// Returns 0xFFFF while the track is not loaded.
u16 track_player_last_key(Ptr<FilePlayRecord> member);

void track_player_release_member(Ptr<FilePlayRecord> member);

inline constexpr Ptr<u32> track_player_type{0x373D04};  // type of the typed objects that play transform tracks

}  // namespace title
