// Keeps the context action that the player is offered.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace ContextActions {
/// What the action button would do now.
enum ContextAction : u32 {
    none = 0,
    prompt_3 = 3,  // offered by an event
    push = 4,
    let_go = 5,
    prompt_6 = 6,  // offered by an event
    search = 10,   // also takes an object or a card
    ride = 12,
    slide = 13,  // scripts can lock it
    carry = 15,
    put_into_socket = 16,
    drop = 20,  // from a ledge
    throw_carried = 21,
    door = 22,
    set_down = 23,
    reward = 24,
    talk = 25,
    move_piece = 27,  // of the board puzzle
    dodge = 31,       // while he aims
    prompt_37 = 37,   // offered by an event
};
}  // namespace ContextActions
using ContextActions::ContextAction;

/// Takes back a context action if it is the one offered to the hero.
void context_action_withdraw(ContextAction action);

/// Returns the context action now offered to the player, 0 for none.
u32 context_action_get();

/// Offers a context action to the player, 0 to withdraw it, unless the hero is held.
void context_action_offer(ContextAction action);

/// Lets the display begin to fade in a context action.
void context_action_change(ContextAction action);

inline constexpr Ptr<b8> context_action_is_locked{0x331160};   // while action 13 is offered
inline constexpr Ptr<ContextAction> context_action{0x357988};  // offered to the player

}  // namespace title
