// An object that slides between two places when a weighted lift tells it to.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Record of an object that slides between two places, mostly when a lift arrives.
struct LinkedMoverRecord {
    enum State : s32 {
        idle = 0,
        on_only_trip = 1,
        travelling_back = 2,
        travelling_out = 3,
        at_near_end = 4,
        at_far_end = 5,
        finished = 6,
    };

    enum Mode : s32 {
        with_lift = 0,  // out when its lift is down, and back when it is up
        once = 1,
        with_lift_too = 2,
        never = 3,  // as all other numbers
    };

    State state;
    Ptr<void> former_controller;  // controller of the object when the record was made
    u8 unknown_8[4];
    f32 progress;                 // 0 at the near end, 1 at the far end
    Ptr<NamedObject> far_object;  // stands at the far end
    s32 mode;                     // a Mode
    Vec3 near_end;
    Vec3 far_end;
    f32 travel_frames;  // frames of a trip: the property in seconds times ticks_per_second
    u8 unknown_52[4];
};
static_assert(sizeof(LinkedMoverRecord) == 56);

/// Makes the record of a linked mover from its properties: mode, travel time and its two ends.
void linked_mover_create(Ptr<ActorRecord> mover);

/// Sends a linked mover to its far end or back; in mode 1 starts its only trip.
void linked_mover_nudge(Ptr<ActorRecord> mover, bool to_far_end);

/// Moves a linked mover for one frame along the line between its two ends.
void linked_mover_update(Ptr<ActorRecord> mover);

inline constexpr Text mover_far_object_property{0x207914, "far object"};    // name of the object at the far end
inline constexpr Text mover_travel_time_property{0x207924, "travel time"};  // seconds
inline constexpr Text mover_mode_property{0x207934, "mode"};

}  // namespace title
