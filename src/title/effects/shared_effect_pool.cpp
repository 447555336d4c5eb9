// The effects are those that the level keeps ready for spells.
#include "title/effects/shared_effect_pool.h"

#include "title/effects/effect_list.h"
#include "title/spells/named_effects.h"

namespace title {

// Four slots each hold an effect and a flag that tells whether it is lent. Update fills the slots,
// borrow sets a flag and return clears it; the effect stays in its slot all the while.
static constexpr u32 pool_size = 4;

GUEST_FUNCTION(sub_0013E3F0, shared_effect_pool_reset);
void shared_effect_pool_reset() {
    for (u32 i = 0; i < pool_size; ++i) {
        shared_effects[i] = nullptr;
        shared_effects_are_lent[i] = 0;
    }
    shared_effect_pool_update();
}

GUEST_FUNCTION(sub_0013E350, shared_effect_pool_update);
void shared_effect_pool_update() {
    for (u32 i = 0; i < pool_size; ++i) {
        // A filled slot is kept, and one that got null is asked for again in the next call.
        if (!shared_effects[i]) {
            shared_effects[i] = named_effect_get(i);
        }
    }
}

GUEST_FUNCTION(sub_0013E380, shared_effect_pool_borrow);
Ptr<EffectObject> shared_effect_pool_borrow() {
    for (u32 i = 0; i < pool_size; ++i) {
        // The lowest free slot wins: with slot 0 lent and slot 1 filled and free, slot 1 goes out.
        if (shared_effects[i] && !shared_effects_are_lent[i]) {
            shared_effects_are_lent[i] = 1;
            return shared_effects[i];
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_0013E3C0, shared_effect_pool_return);
void shared_effect_pool_return(Ptr<EffectObject> effect) {
    for (u32 i = 0; i < pool_size; ++i) {
        if (shared_effects[i] == effect) {
            shared_effects_are_lent[i] = 0;
            return;
        }
    }
}

}  // namespace title
