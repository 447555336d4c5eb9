// Drives a character that walks back and forth between two points with pauses.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/records.h"

namespace title {

/// ActorStateData of state beta: a character that walks back and forth between two points.
struct PacingCharacter {
    /// Its path has a start and an end, between which it walks to and fro.
    enum Phase : s32 {
        beginning = 0,
        walking_out = 1,
        idling_at_start = 2,
        stopping_at_start = 3,
        waiting_at_start = 4,
        hit_on_way_out = 5,
        retreating_to_start = 6,
        walking_back = 7,
        idling_at_end = 8,
        stopping_at_end = 9,
        waiting_at_end = 10,
        hit_on_way_back = 11,
        retreating_to_end = 12,
        gone = 13,
    };

    Phase phase;
    u8 unknown_4[4];
    ActionRecord action;
    Ptr<f32> health;  // property of the character; may be null
    u8 unknown_700[224];
    f32 parameter;       // 0 to 1 from the first to the second point
    f32 step;            // added to parameter in a frame
    f32 wait_end;        // game time
    f32 retreat_end;     // game time
    f32 speed;           // 1 unless the character has a speed of its own
    f32 first_wait_end;  // game time
    u8 unknown_948[12];
};
static_assert(sizeof(PacingCharacter) == 960);

/// Drives a character back and forth between two points with waits, stops and short retreats.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_beta_update{0x00058600};

}  // namespace title
