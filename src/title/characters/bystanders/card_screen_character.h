// Runs the character that greets the hero and opens the collectibles screen to exchange cards.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/records.h"

namespace title {

/// Record of the character who exchanges cards.
struct CardScreenBlock {
    enum IdleState : u32 {
        wait_start = 0,
        waiting = 1,
        fidgeting = 2,
        stopping = 3,
        stopped = 4,
    };

    Ptr<MultiPartModel> fidget_models[2];
    Ptr<MultiPartModel> standing_model;
    u8 unknown_12[156];
    f32 wait_time;    // seconds since the wait began
    f32 wait_length;  // seconds, 2 to 7
    u8 unknown_176[4];
    IdleState idle_state;
    ActionRecord action;  // only its idle_model is released
    u8 unknown_872[8];
    b8 has_second_voice;  // takes lines 0 and 1 of each group, else 2 and 3
    u8 unknown_881[3];
};
static_assert(sizeof(CardScreenBlock) == 884);

/// Loads the models and lines of the character who exchanges cards.
void card_screen_character_create(Ptr<ActorRecord> character);

/// Gives his models back.
void card_screen_character_release(Ptr<ActorRecord> character);

/// Tells whether the hero stands near the character and the two face each other.
bool card_screen_character_meets_hero(Ptr<ActorRecord> character);

/// Lets the character idle and greet the hero, and opens the collectibles screen when the hero has cards to exchange.
void card_screen_character_update(Ptr<ActorRecord> character);

}  // namespace title
