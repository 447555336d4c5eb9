// Drives a character that walks back and forth between two points with pauses.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/records.h"

namespace title {

/// A character that walks back and forth between two points.
struct PacingCharacter {
    /// It walks from the start of its path to the end, waits there, and comes back.
    enum Phase : s32 {
        beginning = 0,
        walking_out = 1,
        idling_at_start = 2,
        stopping_at_start = 3,
        waiting_at_start = 4,
        hit_at_start = 5,
        retreating_from_start = 6,
        walking_back = 7,
        idling_at_end = 8,
        stopping_at_end = 9,
        waiting_at_end = 10,
        hit_at_end = 11,
        retreating_from_end = 12,
        gone = 13,
    };

    Phase phase;
    u8 unknown_4[4];
    ActionRecord action;
    Ptr<f32> health;  // property of the character; may be null
    u8 unknown_700[224];
    f32 parameter;       // 0 to 1 on the way, whose points change places at each turn
    f32 step;            // added to parameter in a frame
    f32 wait_end;        // game time
    f32 retreat_end;     // game time
    f32 speed;           // 1 unless the character has a speed of its own
    f32 first_wait_end;  // game time
    u8 unknown_948[12];
};
static_assert(sizeof(PacingCharacter) == 960);

void pacing_character_enter(Ptr<ActorRecord> character);
void pacing_character_update(Ptr<ActorRecord> character);
void pacing_character_exit(Ptr<ActorRecord> character);

/// Lets a character that idles react to a hit, and takes note of any message.
void pacing_character_take_message(Ptr<ActorRecord> character);

}  // namespace title
