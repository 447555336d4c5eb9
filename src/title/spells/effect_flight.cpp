// Flying effects hang beside the hero, so that they are drawn wherever he goes.
#include "title/spells/effect_flight.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/effects/borrowed_effects.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/bolt_slots.h"
#include "title/spells/effect_pairs.h"
#include "title/spells/effect_path.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/launched_spells.h"
#include "title/spells/lent_effects.h"
#include "title/spells/projectile_slots.h"
#include "title/spells/swept_hit_probe.h"
#include "title/spells/unlock_spell_effect.h"
#include "title/system/game_state.h"
#include "title/system/released.h"

namespace title {

/// A flight is over when its effect has gone with its level.
static const Holder flights{[] {
    // Only a null effect frees a slot. One that still has its effect keeps its state, so a flight
    // in the air goes on.
    const auto end = [](EffectControllerSlot& slot) {
        if (!slot.effect) {
            slot.state = FlightState::ready;
        }
    };
    std::ranges::for_each(knock_back_slots, end);
    std::ranges::for_each(fire_slots, end);
    std::ranges::for_each(unlock_spell_slots, end);
    std::ranges::for_each(launched_spells, end);
    std::ranges::for_each(flying_effects, end);
    std::ranges::for_each(launched_projectiles, end);
    // Here the effect sits in the nested flight and the state is another type, so the lambda above
    // does not fit.
    for (BoltSlot& slot : bolt_slots) {
        slot.state = slot.flight.effect ? slot.state : EffectSlotState::ready;
    }
    for (HeroAimedSlot& slot : hero_aimed_slots) {
        slot.state = slot.flying_effect ? slot.state : EffectSlotState::ready;
    }
    // Losing one effect of a pair is enough to free the slot, because flying and ending a pair
    // commands both.
    for (EffectPairSlot& pair : effect_pair_slots) {
        pair.state = pair.first_effect && pair.second_effect ? pair.state : EffectSlotState::ready;
    }
}};

// The slot must have been launched and have its effect. Right after a launch travelled is 0, so
// the path matrix lies at slot.start.
static void begin(Ptr<SceneFrame> parent, EffectControllerSlot& slot, f32 rate, const f32* height) {
    Mat4 place;
    effect_path_get_matrix(slot, place);
    // The height replaces the world height of this first place only. The next effect_flight_move
    // places the effect by its path again.
    if (height) {
        place.translation().y = *height;
    }
    // The old parent is kept here because effect_flight_return hands it back when the effect has
    // stopped.
    slot.home = effect_borrow_for(parent, slot.effect, place);
    effect_object_command(slot.effect, EffectCommand::start, rate);
    slot.state = FlightState::flying;
}

void effect_flight_begin(EffectControllerSlot& slot, f32 rate, const f32* height) {
    begin(hero_surroundings(), slot, rate, height);
}

void effect_flight_begin_in(Ptr<SceneFrame> parent, EffectControllerSlot& slot, f32 rate) {
    begin(parent, slot, rate, nullptr);
}

void effect_flight_move(EffectControllerSlot& slot, Vec3& from, Vec3& to, bool through_portals) {
    // Read before the effect is placed anew. Afterwards both points would be the same, and a hit
    // test over no distance finds nothing.
    from = scene_frame_world(slot.effect).translation();
    effect_path_step(slot);
    Mat4 place;
    effect_path_get_matrix(slot, place);
    scene_frame_place(slot.effect, place, through_portals);
    to = place.translation();
}

bool effect_flight_has_hit(EffectControllerSlot& slot, const Vec3& from, const Vec3& to) {
    SegmentHit hit{};
    // With radius 0 the tested line ends exactly at the new place. The flight goes on after a hit
    // until the caller ends it.
    const bool has_hit = effect_path_hit_test(from, to, 0, slot.aiming_actor, hit);
    if (has_hit && slot.hit_routine) {
        slot.hit_routine.as<StrikeHitRoutine>()(hit.point, hit.object, slot.hit_argument);
    }
    return has_hit;
}

bool effect_flight_strikes(EffectControllerSlot& slot, const Vec3& from, const Vec3& to, Vec3* place) {
    constexpr u32 mode = 1;
    // Must live until the probe has run: it sets the shared hit routine, argument and spell, and
    // its end clears or restores them.
    const TestedEffect tested(slot);
    // Starts as the end of the step, so that is the place reported if the probe leaves the point
    // alone.
    Vec4 point{to.x, to.y, to.z, 1};
    const bool has_struck = swept_hit_probe_run(slot.effect, from, to, &point, mode);
    if (place) {
        *place = point.xyz();
    }
    return has_struck;
}

bool effect_flight_is_too_far(const EffectControllerSlot& slot, const Vec3& place) {
    // The limit is the square of 2000. At speed 1 an effect covers 40 a frame: after 100 frames
    // half its way is 2000, which still passes, and after 101 it is 2020, which is too far.
    constexpr Number range_squared{0x209FD4, 4000000};
    // One that was aimed at where it starts gets nowhere, and would fly for ever.
    const f64 least_way = f64{slot.travelled} / 2;
    return distance_squared(slot.start.xyz(), place) > range_squared || least_way * least_way > range_squared;
}

// The effect stays borrowed while it fades. The ending state makes effect_flight_update try
// effect_flight_return in each later frame.
void effect_flight_end(EffectControllerSlot& slot, EffectCommand command, f32 rate) {
    effect_object_command(slot.effect, command, rate);
    slot.state = FlightState::ending;
}

bool effect_flight_return(EffectControllerSlot& slot) {
    const Ptr<EffectObject> effect = slot.effect;
    if (effect_object_get_state(effect) != EffectState::idle) {
        return false;
    }
    // Given back before the slot is ready, since the next launch overwrites home. The slot keeps
    // its effect and need not look for it again.
    effect_give_back(effect, slot.home);
    slot.state = FlightState::ready;
    return true;
}

f32 spell_stop_rate(f32 usual_rate) {
    constexpr f32 duel_rate = 2.5f;
    return level_is_beam_duel() ? duel_rate : usual_rate;
}

}  // namespace title
