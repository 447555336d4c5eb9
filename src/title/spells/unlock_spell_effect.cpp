// Four effects of the level take turns as the unlock spell.
#include "title/spells/unlock_spell_effect.h"

#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/particles/particle_burst.h"
#include "title/scene/scene_frame.h"
#include "title/spells/effect_flight.h"
#include "title/system/game_state.h"

namespace title {

namespace {

// Flies the unlock effects through four shared slots, each flight ending at a hit or out of range.
// Init must reset the slots before a launch can claim a ready one; the update then hands slots,
// names and the flight step to the common flight code.
constexpr Ptr<char> effect_names[] = {Text{0x20A014, "unlock 1"}, unlock_spell_effect_2_name,
                                      Text{0x209FEC, "unlock 3"}, unlock_spell_effect_4_name};

// The length follows the name table, so slots and names stay equal in number.
auto all_slots() {
    return unlock_spell_slots.first(std::size(effect_names));
}

void fly(EffectControllerSlot& slot) {
    constexpr Number unlock_burst_blue{0x1FB4E4, 0.2};
    Vec3 from, to;
    effect_flight_move(slot, from, to);
    // Tests the stretch that the move above has just filled in, so the move must come first.
    const bool has_struck = effect_flight_strikes(slot, from, to);
    if (has_struck) {
        constexpr Number unlock_burst_green{0x209FD0, 0.6};  // of the burst where the spell hits; red is 1
        const Vec4 colour{1, static_cast<f32>(unlock_burst_green), static_cast<f32>(unlock_burst_blue), 0};
        particle_burst_request(to, colour, colour);
    }
    // Both endings stop the effect alike; only a hit adds the burst.
    if (has_struck || effect_flight_is_too_far(slot, to)) {
        effect_flight_end(slot, EffectCommand::stop, spell_stop_rate(1));
    }
}

}  // namespace

GUEST_FUNCTION(sub_000DDC50, unlock_spell_effect_init);
void unlock_spell_effect_init() {
    effect_flight_reset(all_slots());
}

GUEST_FUNCTION(sub_000DDC90, unlock_spell_effect_launch);
void unlock_spell_effect_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32, u32, AnyCallback hit_routine,
                                u32 hit_argument, f32 speed) {
    // With no slot ready, the launch is dropped, not queued.
    if (EffectControllerSlot* const ready = effect_flight_find_ready(all_slots())) {
        effect_spawn_launch(caster, *ready, offset, nullptr, hit_routine, hit_argument, speed,
                            EffectControllerSlot::homing, launch_range);
        effect_flight_begin(*ready, 1);
    }
}

GUEST_FUNCTION(sub_000DDD80, unlock_spell_effect_update);
void unlock_spell_effect_update() {
    effect_flight_update(all_slots(), effect_names, fly);
}

}  // namespace title
