// A character who patrols, catches the hero when he is near and works with an object in between.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/records.h"

namespace title {

/// CharacterClassRecord of a character that catches the hero.
struct HeroCatcher {
    enum State : s32 {
        beginning = 0,
        acting = 1,
        hit = 2,
        replaced_by_prop = 3,
        recovering = 4,
    };

    f32 walk_size;  // of its walker's window, in units
    Ptr<NavGrid> grid;
    State state;
    ActionRecord action;
    u8 unknown_700[8];
    Ptr<f32> health;  // property; may be null
    u8 unknown_712[4];
    f32 prop_time;          // game clock at which it comes back, unless the prop is in use
    f32 catch_end;          // game clock from which it may go after the hero again
    Ptr<ActorRecord> prop;  // the hero can carry it meanwhile
};
static_assert(sizeof(HeroCatcher) == 728);

void hero_catcher_create(Ptr<ActorRecord> character);

/// Takes a message to the character; a hit strikes it down.
void hero_catcher_handle_hit(Ptr<ActorRecord> character);

/// Lets the character patrol and catch the hero when he is near. When it was hit, a prop takes its place for a while.
inline constexpr Original<void(Ptr<ActorRecord> character)> hero_catcher_update{0x00073520};

}  // namespace title
