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

/// Starts the hand-over, which has waited for a script.
void card_handover_start();

/// Ends it at once in a level that lacks its characters or the way of the card, so that no script waits for it.
void card_handover_check();

/// Moves it on by one step.
inline constexpr Original<void()> card_handover_update{0x00065720};

/// Forgets the scene, at the start and the end of a level.
void card_handover_clear();

inline constexpr Ptr<CardHandoverState> handover_state{0x3325DC};
inline constexpr Ptr<Ptr<MultiPartModel>> handover_receiver_model{held<0x3325E8>};
inline constexpr Ptr<Ptr<MultiPartModel>> handover_giver_model{held<0x3325EC>};

inline constexpr Text handover_card_suffix{0x204CD0, "traveller"};  // part of the root object
inline constexpr Text handover_path_name{0x204CDC, "way"};          // path of the root object
inline constexpr Text handover_giver_name{0x204D1C, "second"};

}  // namespace title
