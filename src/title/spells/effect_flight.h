// What all controllers of launched effects share: an effect leaves its home in the scene, flies, and comes back.
#pragma once

#include "title/effects/commanded_effect.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/named_effects.h"
#include "title/spells/spell_cast_request.h"
#include "title/spells/swept_hit_probe.h"

namespace title {

inline constexpr f32 launch_range = 500;  // how far effects fly without a target

/// Makes a controller's slots ready at the begin of a level.
template <class Slots>
void effect_flight_reset(Slots&& slots) {
    effect_spawn_add_user();
    for (auto& slot : slots) {
        slot.effect = nullptr;
        slot.state = FlightState::ready;
    }
}

/// The first of a controller's slots that has its effect and may launch it; null without one.
template <class Slots>
auto* effect_flight_find_ready(Slots&& slots) {
    for (auto& slot : slots) {
        if (slot.effect && slot.state == FlightState::ready) {
            return &slot;
        }
    }
    return decltype(&*slots.begin()){};
}

/// Takes the slot's effect from its home and starts it where it was launched. The value is the rate of the start. It
/// hangs beside the hero, or below a parent.
void effect_flight_begin(EffectControllerSlot& slot, f32 rate, const f32* height = nullptr);
void effect_flight_begin_in(Ptr<SceneFrame> parent, EffectControllerSlot& slot, f32 rate);

/// Moves the effect on by a frame; writes where it was and where it is now.
void effect_flight_move(EffectControllerSlot& slot, Vec3& from, Vec3& to, bool through_portals = false);

/// Lets a spell strike as what it was cast as, for the length of a scope: the hero may have cast another one since.
class StrikingSpell {
  public:
    explicit StrikingSpell(EffectControllerSlot& slot) : last_spell_(*current_spell), last_mark_(*cast_mark) {
        if (slot.spell == Spell::none) {  // it has just been launched
            slot.spell = last_spell_;
            slot.cast_mark = last_mark_;
        }
        *current_spell = slot.spell;
        *cast_mark = slot.cast_mark;
    }
    ~StrikingSpell() {
        *current_spell = last_spell_;
        *cast_mark = last_mark_;
    }
    StrikingSpell(const StrikingSpell&) = delete;
    StrikingSpell& operator=(const StrikingSpell&) = delete;

  private:
    Spell last_spell_;
    u8 last_mark_;
};

/// Names the effect whose hit is tested, for the length of a scope.
class TestedEffect {
  public:
    explicit TestedEffect(EffectControllerSlot& slot) : spell_(slot) {
        *strike_hit_routine = slot.hit_routine;
        *strike_hit_argument = slot.hit_argument;
        *strike_aiming_actor = slot.aiming_actor;
    }
    ~TestedEffect() {
        *strike_hit_routine = nullptr;
        *strike_hit_argument = 0;
    }
    TestedEffect(const TestedEffect&) = delete;
    TestedEffect& operator=(const TestedEffect&) = delete;

  private:
    StrikingSpell spell_;
};

/// Whether the effect has met a wall on its way, which the slot's hit routine is told.
bool effect_flight_has_hit(EffectControllerSlot& slot, const Vec3& from, const Vec3& to);

/// Whether a spell has struck anything on its way, which then reacts to it, and where if asked.
bool effect_flight_strikes(EffectControllerSlot& slot, const Vec3& from, const Vec3& to, Vec3* place = nullptr);

/// Whether the effect is too far from its start.
bool effect_flight_is_too_far(const EffectControllerSlot& slot, const Vec3& place);

void effect_flight_end(EffectControllerSlot& slot, EffectCommand command, f32 rate);

/// Brings an effect that has ended home, and makes the slot ready; false while it still ends.
bool effect_flight_return(EffectControllerSlot& slot);

/// Runs slots whose effects belong to the level, where each has a name. `fly` is called for those in the air.
template <class Slots, class Fly>
void effect_flight_update(Slots&& slots, const Ptr<char>* names, const Fly& fly) {
    for (auto& slot : slots) {
        if (!slot.effect) {
            slot.effect = named_effect_find_frame(*names).as<EffectObject>();
        }
        ++names;
        if (slot.effect && slot.state == FlightState::flying) {
            fly(slot);
        } else if (slot.effect && slot.state == FlightState::ending) {
            effect_flight_return(slot);
        }
    }
}

/// How fast a spell fades when it has ended: the beam duels have no time for it.
f32 spell_stop_rate(f32 usual_rate);

}  // namespace title
