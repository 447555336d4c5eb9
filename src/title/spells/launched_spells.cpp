// Each spell waits at its home in the level until somebody casts it.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/spells/launched_spells.h"

#include <cmath>
#include <numbers>
#include <string>

#include "guest/substitute.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/particles/particle_burst.h"
#include "title/effects/spells/spell_cloud.h"
#include "title/maths/scalar_math.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/effect_flight.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/named_effects.h"
#include "title/system/game_state.h"

namespace title {

// Flies the spells that one launch routine sends out and puts their effects back for the next
// cast. The update looks up an effect for a slot that has none, and the launch then takes a slot
// that is ready, sets how its cloud looks and sets it going. From then on the update moves it,
// until a strike or too long a way hands it to effect_flight_end; a slot that is ending goes to
// effect_flight_return. Launch and update share nothing but the slots in launched_spells, so an
// effect must have been found before a cast can use it.
static std::span<LaunchedSpell> all_spells() {
    return launched_spells;
}

GUEST_FUNCTION(sub_0013DDC0, launched_spell_reset);
void launched_spell_reset() {
    effect_flight_reset(all_spells());
}

// The strength counts only when use_strength is set and it is at least 0.2. So 0.7 stays 0.7,
// while 0.1, or 0.7 without use_strength, gives 0.2.
GUEST_FUNCTION(sub_0013DE00, launched_spell_launch);
void launched_spell_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, bool use_strength,
                           AnyCallback hit_routine, u32 hit_argument, f32 speed) {
    constexpr Number least_strength{0x1FABE4, 0.2};
    constexpr f32 usual_strength = 0.2f, start_rate = 0.2f;
    LaunchedSpell* spell = effect_flight_find_ready(all_spells());
    if (!spell) {
        return;
    }
    const auto cloud = spell->effect.as<SpellCloud>();
    const f32 shown = use_strength && strength >= least_strength ? strength : usual_strength;
    // The cloud outlives the cast and serves again, so size and strength are set at each launch;
    // otherwise it would keep those of the cast before.
    spell_cloud_set_size(cloud, shown);
    spell_cloud_set_strength(cloud, shown);
    effect_spawn_launch(caster, *spell, offset, nullptr, hit_routine, hit_argument, speed, EffectControllerSlot::homing,
                        launch_range);
    effect_flight_begin(*spell, start_rate);
    // The slot still holds the time of its last flight, and the wobble would start from there.
    spell->flight_time = 0;
}

/// Ends a spell with sparks in its colour.
static void burst(LaunchedSpell& spell, const Vec3& place) {
    constexpr f32 brightness = 5;
    Vec4 colour;
    spell_cloud_get_colour(spell.effect.as<SpellCloud>(), colour);
    // Red, green and blue are multiplied and w stays: (0.2, 0.1, 0, 1) becomes (1, 0.5, 0, 1).
    colour = {colour.x * brightness, colour.y * brightness, colour.z * brightness, colour.w};
    particle_burst_request(place, colour, colour);
}

// The game's image alone knows what the effects of launched spells are called, and how far these wobble.

static Ptr<EffectObject> find_launched_effect(u32 number) {
    // The lookup adds placed_effect_prefix itself, so this passes the rest of the name, "launched
    // 1" for the first slot.
    return named_effect_find_frame(GuestText("launched " + std::to_string(number))).as<EffectObject>();
}

/// A spell flies around its way, in circles of eight places.
static Vec3 wobble(const LaunchedSpell& spell) {
    constexpr f64 width = 4, places_a_second = 30, angle = 2 * std::numbers::pi / 8;
    // The floor makes the place jump 30 times a second instead of gliding, and eight jumps close a
    // circle in about 0.27 seconds. At 0.11 seconds, 3.3 becomes step 3, an angle of 135 degrees
    // and an offset of about (-2.8, 2.8, 0).
    const f32 phase = static_cast<f32>(std::floor(spell.flight_time * places_a_second) * angle);
    return {static_cast<f32>(math_cosine(phase) * width), static_cast<f32>(math_sine(phase) * width), 0};
}

static void fly(LaunchedSpell& spell) {
    spell.flight_time += *frame_duration;
    Vec3 from, to, place;
    effect_flight_move(spell, from, to);
    // The strike is tested on the way from the last move, before this frame's wobble is added. The
    // place is used for the sparks only when something was struck.
    const bool has_struck = effect_flight_strikes(spell, from, to, &place);
    if (has_struck) {
        burst(spell, place);
    }
    if (has_struck || effect_flight_is_too_far(spell, to)) {
        effect_flight_end(spell, EffectCommand::stop, spell_stop_rate(0.5f));
    } else {
        Mat4 world = scene_frame_world(spell.effect);
        // The offset is turned by the effect's own axes, so the circle lies in the effect's x and
        // y plane whichever way it faces.
        world.translation() += rotate(wobble(spell), world);
        scene_frame_place(spell.effect, world);
    }
}

static void update_launched_spells() {
    u32 number = 0;
    for (LaunchedSpell& spell : all_spells()) {
        // The number grows for slots that already have an effect too, because it ties a slot to
        // its name. A slot whose effect is found here is not flown before the next update, and one
        // whose effect is missing is tried again then.
        ++number;
        if (!spell.effect) {
            spell.effect = find_launched_effect(number);
        } else if (spell.state == FlightState::flying) {
            fly(spell);
        } else if (spell.state == FlightState::ending) {
            effect_flight_return(spell);
        }
    }
}
GUEST_SUBSTITUTE(sub_0013DF30, update_launched_spells);

}  // namespace title
