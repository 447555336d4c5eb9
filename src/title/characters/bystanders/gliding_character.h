// A character who glides between the two points of its path, and rests at each.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/actors/character_model.h"
#include "title/records.h"

namespace title {

/// Its record.
struct GlidingCharacter {
    enum State : u32 {
        starting = 0,
        setting_off = 1,
        arriving = 2,
        moving = 3,
        resting = 4,
    };

    State state;
    u8 unknown_4[4];
    ActionRecord action;
    u8 unknown_696[12];
    f32 move_progress;  // 0 to 1 between the two points of the action's path
    f32 move_rate;      // progress in a second
    u8 unknown_716[24];
    b8 is_moving;
    CharacterModelSlot models[2];
    u8 unknown_760[16];
};
static_assert(sizeof(GlidingCharacter) == 776);

/// Allocates the character's record, builds its behaviour part and loads its two attached models.
void gliding_character_create(Ptr<ActorRecord> actor);

/// Runs the character's five-state machine for one frame, with its timed move along the path.
inline constexpr Original<void(Ptr<ActorRecord> actor)> gliding_character_update{0x0009D8C0};

/// Releases the two attached models and the record.
void gliding_character_destroy(Ptr<ActorRecord> actor);

/// Starts the character's timed move between the two points of its path at the given speed.
void gliding_character_move_start(Ptr<ActorRecord> character, f32 speed);

}  // namespace title
