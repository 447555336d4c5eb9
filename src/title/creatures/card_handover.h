// The scene of the tutorial in which one character hands a card over to another.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

namespace CardHandoverStates {
/// How far it is.
enum CardHandoverState : u8 {
    set_up = 0,
    waiting = 1,  // for the script
    beginning = 2,
    letting_go = 3,
    travelling = 4,  // through the air
    carried = 5,
    ending = 6,
    over = 10,
};
}  // namespace CardHandoverStates
using CardHandoverStates::CardHandoverState;

inline constexpr Ptr<CardHandoverState> handover_state{0x3325DC};
inline constexpr Ptr<Ptr<ActorRecord>> handover_receiver{held<0x3325E0>};
inline constexpr Ptr<Ptr<ActorRecord>> handover_giver{held<0x3325E4>};
inline constexpr Ptr<Ptr<MultiPartModel>> handover_receiver_model{held<0x3325E8>};
inline constexpr Ptr<Ptr<MultiPartModel>> handover_giver_model{held<0x3325EC>};
inline constexpr Ptr<Ptr<CurvePath>> handover_path{held<0x3325F0>};
inline constexpr Ptr<Ptr<NamedObject>> handover_card{held<0x3325F4>};  // moves along handover_path

/// Part of the first object that carries the traveller at the end.
inline constexpr Ptr<Ptr<NamedObject>> handover_hand{held<0x3325F8>};

inline constexpr Ptr<f32> handover_parameter{0x3325FC};            // along the path of the moved object
inline constexpr Ptr<f32> handover_speed{0x332600};                // along the path
inline constexpr Ptr<b8> handover_receiver_holds_still{0x332604};  // the first object stays at frame 40

inline constexpr Ptr<const f32> handover_path_end{0x204CA0};  // place on the path at which the traveller stops

/// 11 entries; numbers of the matrix by which the end of the path is turned; 0x1FAF30 is one more.
inline constexpr Ptr<const f32> handover_rotation{0x204CA4};

inline constexpr Ptr<char> handover_card_suffix{0x204CD0};  // part of the root object
inline constexpr Ptr<char> handover_path_name{0x204CDC};    // path of the root object
inline constexpr Ptr<char> handover_model_folder{0x204CF8};
inline constexpr Ptr<char> handover_receiver_model_name{0x204D0C};
inline constexpr Ptr<char> handover_giver_name{0x204D1C};

/// Starts the hand-over, which has waited for a script.
void card_handover_start();

/// Ends it at once in a level that lacks its characters or the way of the card, so that no script waits for it.
void card_handover_check();

/// Moves it on by one step.
inline constexpr Original<void()> card_handover_update{0x00065720};

/// Forgets the scene, at the start and the end of a level.
void card_handover_clear();

}  // namespace title
