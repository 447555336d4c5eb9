// A character who patrols and catches the hero, and whom the hero wears down with his light.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/actors/character_model.h"
#include "title/records.h"
#include "title/spells/spell_cast.h"
#include "title/system/linked_list.h"

namespace title {

/// CharacterClassRecord of a character that chases and hits the hero and is released in stages.
struct Captor {
    /// Those from 3 to 9 follow when it is worn down, or when somebody else sets one of them.
    enum State : s32 {
        beginning = 0,
        chasing = 1,
        restarting = 2,
        flaring_up = 3,
        worn_down = 4,
        moving_away = 5,
        going_on = 6,
        bursting = 7,
        vanishing = 8,
        leaving = 9,
        gone = 10,
    };

    ListNode node;  // among the captors; its payload is the character
    f32 walk_size;  // size of the walker's window in world units
    Ptr<NavGrid> grid;
    State state;
    ActionRecord action;
    // Properties of the character: what the light has to wear down, and the seconds of light that each step takes.
    // Without both nothing wears it down.
    Ptr<f32> start_count;
    Ptr<f32> count_interval;
    f32 interval_time;  // seconds of light since count last went down
    b8 is_counted;      // by the timed icon that all captors share
    u8 unknown_725[15];
    CharacterModelSlot first_extra_model;
    CharacterModelSlot second_extra_model;
    f32 count;                              // 0: worn down
    Ptr<ResourceRecord> count_pictures[4];  // shown in turn on the expression frame
    Ptr<void> picture_data[4];              // loaded data of pictures
    /// Own texture of the expression frame while a count picture takes its place.
    Ptr<ResourceRecord> kept_texture;
    b8 has_saved_texture;
    u32 picture_index;
    u32 light_count;  // frames in a row in which the hero's light fell on it
    f32 wait_end;     // game clock
};
static_assert(sizeof(Captor) == 812);

void captor_create(Ptr<ActorRecord> character);
void captor_release(Ptr<ActorRecord> character);

/// Shows on the captor's face how far it is worn down.
inline constexpr Original<void(Ptr<ActorRecord> character)> captor_prepare_frame{0x000724F0};

/// Lets the captor patrol and catch the hero, and vanish once it is worn down.
inline constexpr Original<void(Ptr<ActorRecord> character)> captor_update{0x000729E0};

/// Tells whether the light of the hero's spell has fallen on the captor for some frames; then also wears it down.
inline constexpr Original<bool(Ptr<ActorRecord> character, CastPhase cast_phase, Captor& record)>
    captor_counter_handle_event{0x00072830};

/// A frame of light: takes a step off the captor's counter and the timed icon when it is time, and ends it at zero.
void captor_counter_step(Ptr<ActorRecord> character, Ptr<Captor> record);

/// Gives every counted captor its full counter back and brings it back into the world; the timed icon calls it.
void captor_counter_restart_all();

/// At the start of a level there is no captor, and the next one shows the icon anew.
void captor_counter_reset();

inline constexpr Ptr<ListHead> captors{0x3360E8};      // of Captor records
inline constexpr Ptr<f32> captor_start_sum{0x3360F8};  // of the start values of all counted captors

inline constexpr Text captor_interval_property{0x2054EC, "count interval"};  // seconds for each step of the counter
inline constexpr Text captor_start_property{0x205500, "count start"};        // at which the counter starts

}  // namespace title
