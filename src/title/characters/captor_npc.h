// A character who patrols and catches the hero, and whom the hero wears down by staying near.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/actors/character_model.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// CharacterClassRecord of a character that chases and hits the hero and is released in stages.
struct CaptorNpc {
    /// From 3 to 9 he is being released.
    enum State : s32 {
        beginning = 0,
        chasing = 1,
        restarting = 2,
        resting = 10,
    };

    ListNode node;  // among the captors; its payload is the character
    f32 walk_size;  // size of the walker's window in world units
    Ptr<NavGrid> grid;
    State state;
    ActionRecord action;
    Ptr<f32> start_count;     // property of the character
    Ptr<f32> count_interval;  // property of the character, seconds
    f32 interval_time;        // seconds since count last went down
    bool is_counted;          // by the timed icon that all captors share
    u8 unknown_725[15];
    CharacterModelSlot first_extra_model;
    CharacterModelSlot second_extra_model;
    f32 count;                              // 0: worn down
    Ptr<ResourceRecord> count_pictures[4];  // shown in turn on the expression frame
    Ptr<void> picture_data[4];              // loaded data of pictures
    u32 kept_texture;                       // own texture of the expression frame while a count picture takes its place
    bool has_saved_texture;
    u32 picture_index;
    u32 near_count;  // frames in a row in which the hero was near
    f32 wait_end;    // game clock
};
static_assert(sizeof(CaptorNpc) == 812);

inline constexpr Ptr<ListHead> captors{0x3360E8};              // of CaptorNpc records
inline constexpr Ptr<bool> captor_counter_is_shown{0x3360F4};  // the timed icon has been started
inline constexpr Ptr<f32> captor_start_sum{0x3360F8};          // of the start values of all counted captors

inline constexpr Ptr<char> captor_picture_format{0x2054B0};     // pictures 1 to 4
inline constexpr Ptr<char> captor_second_suffix{0x2054D8};      // one of the captor's two extra models
inline constexpr Ptr<char> captor_first_suffix{0x2054E4};       // one of the captor's two extra models
inline constexpr Ptr<char> captor_interval_property{0x2054EC};  // seconds for each step of the counter
inline constexpr Ptr<char> captor_start_property{0x205500};     // at which the counter starts

/// Unless it is 1.0 the captor is put on the ground at first.
inline constexpr Ptr<char> captor_ground_property{0x205520};

/// Gives back the models, walker and counter pictures of a captor, restores the texture it had exchanged and frees its
/// record.
inline constexpr Original<void(Ptr<ActorRecord> character)> captor_npc_release{0x00072340};

/// Wears the captor's counter down by one per interval, moves the on-screen icon along and starts its staged release at
/// zero.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<CaptorNpc> record)> captor_counter_step{0x00072430};

/// First step of the captor's frame; not explained yet.
inline constexpr Original<void(Ptr<ActorRecord> character)> captor_npc_prepare_frame{0x000724F0};

/// Gives every counted captor its full counter back and brings it back into the world; the timed icon calls it.
inline constexpr Original<void()> captor_counter_restart_all{0x000725E0};

/// Forgets the sum of the counters at level set-up so that the next captor shows the icon anew.
inline constexpr Original<void()> captor_counter_reset{0x00072640};

/// Builds the class record of the captor (class 1) with its walker, counter and models and may show the timed icon.
inline constexpr Original<void(Ptr<ActorRecord> character)> captor_npc_create{0x00072660};

/// Answers event 5: true, after a counter step, once the hero has been near for more than four calls in a row.
inline constexpr Original<bool(Ptr<ActorRecord> character, u32 event, Ptr<CaptorNpc> record)>
    captor_counter_handle_event{0x00072830};

/// Lets the captor patrol and catch the hero, and runs the staged release once its counter has run out.
inline constexpr Original<void(Ptr<ActorRecord> character)> captor_npc_update{0x000729E0};

}  // namespace title
