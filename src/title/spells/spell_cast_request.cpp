// A spell starts with its effect in the hero's hand, and ends with that effect fading.
#include "title/spells/spell_cast_request.h"

#include "title/actors/actor_record.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/spells/cutting_spell_star.h"
#include "title/hero/controller.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_block.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/spells/spell_cast.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

// The cached pointer leads to a property of the hero for whom it was looked up, so it must be
// dropped before another hero takes his place.
GUEST_FUNCTION(sub_000C25C0, spell_cast_request_reset);
void spell_cast_request_reset() {
    *first_spell_gate = nullptr;
}

namespace {

// The addresses serve as case labels. Spell 1 uses entry 0 and spell 12 entry 11, so the range
// check in spell_cast_find_effect has to come before the lookup.
constexpr Array<const u32, 12> spell_request_cases{0xC28A8};  // code addresses, by spell from 1 on

/// The level decides whether the hero can cast his first spell yet.
bool first_spell_is_allowed() {
    // The event goes out before the gate is read, even if the gate then refuses the spell.
    post_to_bindings(*spell_cast_event, [](const EventBinding&) { return true; });
    // While the pointer is null, the lookup is repeated with each request for this spell.
    if (!*first_spell_gate) {
        // of the hero; below 0.5 the spell does not start
        constexpr Text first_spell_gate_property{0x207848, "first spell"};
        *first_spell_gate = named_object_get_property(*hero_actor, first_spell_gate_property).as<f32>();
    }
    return *first_spell_gate && **first_spell_gate >= 0.5f;
}

Ptr<EffectObject> find_effect(Ptr<char> name) {
    return effect_object_of(named_object_find(name));
}

}  // namespace

// True means that the spell runs, even if effect is then null. On false, effect is left as it was,
// so the caller clears it beforehand.
bool spell_cast_find_effect(u32 spell, Ptr<EffectObject>& effect) {
    if (spell < Spell::knock_back || spell > Spell::unlock) {
        return false;
    }
    switch (spell_request_cases[spell - 1]) {
        case 0xC2758:
            if (!first_spell_is_allowed()) {
                return false;
            }
            effect = find_effect(spell_effect_1_name);
            return true;
        case 0xC27E2:
            effect = find_effect(Text{0x20781C, "spell effect 2"});
            return true;
        case 0xC27F7:
            effect = find_effect(Text{0x207808, "spell effect 3"});
            // The star is linked if both effects exist; otherwise the spell still runs.
            if (const Ptr<EffectObject> linked = find_effect(Text{0x2077F4, "linked effect"}); effect && linked) {
                cutting_spell_star_set_linked_effect(effect.as<CuttingSpellStar>(), linked);
            }
            return true;
        case 0xC2829:
            effect = find_effect(Text{0x2077E0, "spell effect 4"});
            return true;
        case 0xC283E:
            effect = find_effect(Text{0x2077CC, "spell effect 5"});
            return true;
        case 0xC2853:
            effect = find_effect(Text{0x2077B8, "spell effect 6"});
            return true;
        default:
            return false;
    }
}

void spell_cast_end(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    spell_cast_request(hero, controller, nullptr);
}

static void end_cast(Ptr<ActorRecord> hero, HeroController& controller) {
    // A hero in another state, such as aiming, keeps it.
    if (controller.state == HeroState::start_releasing_spell || controller.state == HeroState::releasing_spell) {
        controller.state = HeroState::start_on_foot;
    }
    if (controller.cast_animation) {
        spell_cast_fade_animation(hero, controller.cast_animation);
    }
    if (controller.cast_effect) {
        // A bursting effect is already ending and gets no second stop; the charge effect comes
        // back all the same.
        const bool ends_already = effect_object_get_state(controller.cast_effect) == EffectState::bursting;
        spell_cast_fade_effects(controller, !ends_already);
    }
    controller.cast_effect = nullptr;
    controller.cast_animation = nullptr;
    controller.cast_phase = CastPhase::idle;
    context_action_withdraw(ContextAction::dodge);
}

void spell_cast_request_unhooked(Ptr<ActorRecord> hero, Ptr<HeroController> controller,
                                 const SpellCastRequest* request) {
    // This has to be read first, because end_cast() sets the phase to idle.
    const bool was_recovering = controller->cast_phase == CastPhase::recovering;
    if (!request || was_recovering) {
        end_cast(hero, *controller);
    }
    // A new request during a cast is ignored until the phase is idle. Recovery gives way:
    // end_cast() has just made it idle, so another spell starts at once, while a request for light
    // does no more than put out the light that still shines.
    if (!request || (request->spell == Spell::light && was_recovering) || controller->cast_phase != CastPhase::idle) {
        return;
    }
    controller->cast_flags = request->flags;
    controller->cast_effect = nullptr;
    // If this refuses, the phase stays idle and spell_cast_update has nothing to run.
    if (spell_cast_find_effect(request->spell, controller->cast_effect)) {
        controller->cast_control = request->control;
        controller->spell = Spell(request->spell);
        controller->cast_phase = CastPhase::starting;
        if (controller->cast_spell) {
            *controller->cast_spell = request->spell;
        }
        // The time is cleared here because the start of the charge resets charge_time but not
        // this.
        controller->held_time = 0;
    }
}

}  // namespace title
