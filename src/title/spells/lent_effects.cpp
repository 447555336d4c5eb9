// The first controller keeps its effects, the second one borrows them while they fly.
#include "title/spells/lent_effects.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

#include "guest/substitute.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/particles/particle_burst.h"
#include "title/effects/spells/sparkle_ball.h"
#include "title/effects/spells/spell_cloud.h"
#include "title/maths/scalar_math.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/effect_flight.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/named_effects.h"
#include "title/system/game_state.h"

namespace title {

static constexpr f32 fade_rate = 0.2f;

static std::span<EffectControllerSlot> all_slots() {
    constexpr u32 slot_count = 3;
    return items(flying_effects, slot_count);
}

/// Ends a spell with sparks in its colour.
static void burst(LaunchedSpell& spell, const Vec3& place) {
    constexpr f32 brightness = 5;
    Vec4 colour;
    spell_cloud_get_colour(spell.effect.as<SpellCloud>(), colour);
    colour = {colour.x * brightness, colour.y * brightness, colour.z * brightness, colour.w};
    particle_burst_request(place, colour, colour);
}

// The game's image alone knows what the effects of launched spells are called, and how far these wobble.

static Ptr<EffectObject> find_launched_effect(u32 number) {
    return named_effect_find_frame(GuestText("launched " + std::to_string(number))).as<EffectObject>();
}

/// A spell flies around its way, in circles of eight places.
static Vec3 wobble(const LaunchedSpell& spell) {
    constexpr f64 width = 4, places_a_second = 30, angle = 2 * std::numbers::pi / 8;
    const f32 phase = static_cast<f32>(std::floor(spell.flight_time * places_a_second) * angle);
    return {static_cast<f32>(math_cosine(phase) * width), static_cast<f32>(math_sine(phase) * width), 0};
}

static void fly(LaunchedSpell& spell) {
    spell.flight_time += *effect_frame_time;
    Vec3 from, to, place;
    effect_flight_move(spell, from, to);
    const bool has_struck = effect_flight_strikes(spell, from, to, &place);
    if (has_struck) {
        burst(spell, place);
    }
    if (has_struck || effect_flight_is_too_far(spell, to)) {
        effect_flight_end(spell, EffectCommand::stop, spell_stop_rate(0.5f));
    } else {
        Mat4 world = scene_frame_world(spell.effect);
        world.translation() += rotate(wobble(spell), world);
        scene_frame_place(spell.effect, world, false);
    }
}

static void update_launched_spells() {
    u32 number = 0;
    for (LaunchedSpell& spell : items(launched_spells, 4)) {
        ++number;
        if (!spell.effect) {
            spell.effect = find_launched_effect(number);
        } else if (spell.state == FlightStates::flying) {
            fly(spell);
        } else if (spell.state == FlightStates::ending) {
            effect_flight_return(spell);
        }
    }
}
GUEST_SUBSTITUTE(sub_0013DF30, update_launched_spells);

GUEST_FUNCTION(sub_0013FF20, lent_effect_reset);
void lent_effect_reset() {
    effect_spawn_add_user();
    for (EffectControllerSlot& slot : all_slots()) {
        slot.effect = nullptr;
        slot.state = FlightStates::ready;
    }
}

GUEST_FUNCTION(sub_0013FF50, lent_effect_release);
void lent_effect_release() {
    effect_spawn_remove_user();
}

GUEST_FUNCTION(sub_0013FF60, lent_effect_launch);
void lent_effect_launch(Ptr<EffectObject> source, const Mat4* offset, f32 strength, bool use_strength,
                        AnyCallback hit_routine, u32 hit_argument, f32 speed) {
    const auto slots = all_slots();
    const auto slot = std::ranges::find(slots, u32{FlightStates::ready}, &EffectControllerSlot::state);
    if (slot == slots.end()) {
        return;
    }
    slot->effect = named_effect_borrow(static_cast<u32>(effect_object_get_parameter(source, 0)));
    if (!slot->effect) {
        return;
    }
    constexpr f32 least = 0.2f;
    sparkle_ball_set_intensity(slot->effect.as<SparkleBall>(), use_strength && strength >= least ? strength : 0.2f);
    effect_spawn_launch(source, Ptr<EffectControllerSlot>::of(*slot), offset, nullptr, hit_routine, hit_argument, speed,
                        EffectControllerSlot::homing, launch_range);
    effect_flight_begin(*slot, fade_rate);
}

GUEST_FUNCTION(sub_001400A0, lent_effect_update);
void lent_effect_update() {
    for (EffectControllerSlot& slot : all_slots()) {
        if (!slot.effect) {
            continue;
        }
        if (slot.state == FlightStates::flying) {
            Vec3 from, to;
            effect_flight_move(slot, from, to);
            if (effect_flight_has_hit(slot, from, to) || effect_flight_is_too_far(slot, to)) {
                effect_flight_end(slot, EffectCommand::stop, 1);
            }
        } else if (slot.state == FlightStates::ending && effect_flight_return(slot)) {
            named_effect_return(slot.effect);
            slot.effect = nullptr;
        }
    }
}

}  // namespace title
