// What the action button would do now.
#include "title/hud/context_action.h"

#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hud/action_hud.h"
#include "title/system/hero_state.h"

namespace title {

// Keeps a single current action that callers offer and withdraw. Both ways lead through
// context_action_offer, which drops repeats and holds the action still while the hero is in a
// door; context_action_change then stores it and resets the values that go with it.
GUEST_FUNCTION(sub_00150100, context_action_get);
u32 context_action_get() {
    return *context_action;
}

constexpr Ptr<u8> context_action_has_changed{0x3578C0};
constexpr Ptr<u32> context_action_word{0x357A84};  // cleared when the action changes

GUEST_FUNCTION(sub_00151200, context_action_offer);
void context_action_offer(ContextAction action) {
    const bool is_in_door = *held_hero && hero_controller_get()->state == HeroState::door;
    if (!is_in_door && action != *context_action) {
        context_action_change(action);
    }
}

void context_action_change(ContextAction action) {
    *context_action = action;
    *context_action_has_changed = 1;
    *context_action_word = 0;
    *context_action_fade = 0;
}

GUEST_FUNCTION(sub_0007D2D0, context_action_withdraw);
void context_action_withdraw(ContextAction action) {
    // With door on offer, withdrawing push changes nothing, so a late caller cannot clear
    // another's action.
    if (action == *context_action) {
        context_action_offer(ContextAction::none);
    }
}

}  // namespace title
