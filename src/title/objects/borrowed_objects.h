// Takes up to three characters away from their own behaviour for a staged walk through a door and hands them back.
#pragma once

#include "guest/guest.h"
#include "title/navigation/turning_circle_route.h"
#include "title/objects/named_objects.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Character that is taken away for a staged walk.
struct BorrowedObjectEntry {
    /// What happens in each step, only the game's own code tells.
    enum Mode : u8 {
        preparing = 1,
        waiting = 2,
        walking_to_door = 3,
        passing_door = 4,
        walking_off = 5,
        ended = 6,
        ended_outside = 7,  // of all rooms
        given_back = 8,
    };

    Ptr<ActorRecord> object;  // null for a free entry
    Ptr<MultiPartModel> walk_model;
    Ptr<MultiPartModel> stand_model;
    u8 mode;                   // step of the staged walk, 1 to 8; it counts as finished from ended on
    Vec3 way_points[4];        // in the world; the first and the last are its own, the others common to all entries
    TurningCircleRoute route;  // between two way points
    f32 route_parameter;       // 0 to 1
    f32 start_time;            // run time at which it sets off, by its use
    f32 pace;                  // units a second
    u8 unknown_196[24];
    Behaviour parked_state;            // that the object has meanwhile
    Ptr<MultiPartModel> parked_model;  // played again when the object is given back
    u16 parked_play_mode;
    u16 parked_frame;
    f32 parked_rate;
    u8 unknown_236[4];
    b8 may_continue;
    b8 state_has_changed;
    u8 unknown_242[2];
};
static_assert(sizeof(BorrowedObjectEntry) == 244);

inline constexpr Ptr<u32> borrowing_state{0x331D30};  // 2: the staged walk has ended
inline constexpr Ptr<b8> staged_walk_is_running{0x331D34};
inline constexpr Array<BorrowedObjectEntry, 3> borrowed_objects{held<0x331D38>};

/// Empties the three entries and the state of the borrowed objects.
void borrowed_objects_clear();

/// Takes an object away from its own behaviour and prepares its entry; nothing for 0 or an excluded name.
void borrowed_object_take(u32 index, Ptr<ActorRecord> object);

/// Hands back the objects of the last run and starts the sequence with three new ones.
void borrowed_objects_start(Ptr<ActorRecord> first, Ptr<ActorRecord> second, Ptr<ActorRecord> third);

/// Runs the sequence of one borrowed object for one frame. How it walks, only the game's own code knows.
inline constexpr Original<void(BorrowedObjectEntry& entry)> borrowed_object_update{0x00063310};

/// Runs the three entries for one frame and reports the end of the sequence.
void borrowed_objects_update();

}  // namespace title
