// The effects hang at their source again once they have ended.
#include "title/spells/lent_effects.h"

#include <algorithm>

#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/spells/sparkle_ball.h"
#include "title/spells/effect_flight.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/named_effects.h"

namespace title {

// Flies effects that are borrowed for one cast at a time. The launch needs both a ready slot and a
// free effect from named_effects, copies the look of the sender and starts the flight. The update
// moves it, ends it on a hit or when it is too far away, and gives the effect back once
// effect_flight_return reports true. A slot therefore holds a lent effect from launch to return,
// and that effect is not free for another cast meanwhile.
static constexpr f32 fade_rate = 0.2f;

static std::span<EffectControllerSlot> all_slots() {
    return flying_effects;
}

GUEST_FUNCTION(sub_0013FF20, lent_effect_reset);
void lent_effect_reset() {
    effect_flight_reset(all_slots());
}

GUEST_FUNCTION(sub_0013FF50, lent_effect_release);
void lent_effect_release() {
    effect_spawn_remove_user();
}

GUEST_FUNCTION(sub_0013FF60, lent_effect_launch);
void lent_effect_launch(Ptr<EffectObject> source, const Mat4* offset, f32 strength, bool use_strength,
                        AnyCallback hit_routine, u32 hit_argument, f32 speed) {
    const auto slots = all_slots();
    // The slot is sought before an effect is borrowed, so that no effect is marked as lent without
    // a slot to give it back later.
    const auto slot = std::ranges::find(slots, u32{FlightState::ready}, &EffectControllerSlot::state);
    if (slot == slots.end()) {
        return;
    }
    // Parameter 0 of the sender becomes the variant of the lent effect, which makes the two look
    // alike. When none is free the slot gets null and its state is left alone, so a later launch
    // can still take it.
    slot->effect = named_effect_borrow(static_cast<u32>(effect_object_get_parameter(source, 0)));
    if (!slot->effect) {
        return;
    }
    constexpr f32 least = 0.2f;
    // Strengths below 0.2 are raised to it: 0.05 gives 0.2, and 0.6 stays 0.6.
    sparkle_ball_set_intensity(slot->effect.as<SparkleBall>(), use_strength && strength >= least ? strength : 0.2f);
    effect_spawn_launch(source, *slot, offset, nullptr, hit_routine, hit_argument, speed, EffectControllerSlot::homing,
                        launch_range);
    effect_flight_begin(*slot, fade_rate);
}

GUEST_FUNCTION(sub_001400A0, lent_effect_update);
void lent_effect_update() {
    for (EffectControllerSlot& slot : all_slots()) {
        if (!slot.effect) {
            continue;
        }
        if (slot.state == FlightState::flying) {
            Vec3 from, to;
            effect_flight_move(slot, from, to);
            if (effect_flight_has_hit(slot, from, to) || effect_flight_is_too_far(slot, to)) {
                effect_flight_end(slot, EffectCommand::stop, 1);
            }
        } else if (slot.state == FlightState::ending && effect_flight_return(slot)) {
            // The effect goes back before the pointer is cleared, since named_effect_return finds
            // its mark by comparing pointers. With null it would miss the mark, and the effect
            // would stay lent.
            named_effect_return(slot.effect);
            slot.effect = nullptr;
        }
    }
}

}  // namespace title
