// The duel with beams: how it begins, and how it ends. The game runs its own code for this.
#include "title/actors/actor_record.h"
#include "title/cutscenes/staged_cutscene.h"
#include "title/cutscenes/staged_events.h"
#include "title/cutscenes/staged_scenes.h"
#include "title/cutscenes/staging_state.h"
#include "title/effects/screen/screen_wipe.h"
#include "title/effects/spells/cutting_spell_star.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/spells/beam_effects.h"
#include "title/spells/effect_spawn.h"
#include "title/system/game_state.h"

namespace title {

namespace {

// Stages the two halves of a beam duel as tables of timed events, one for its beginning and one
// for its end. Both halves tie a pair of effects to the hero and the opponent through tie_effects,
// the first at the usual rate and the second at a hundred times that. Between updates the code
// keeps no pointers to the objects it finds; it looks them up by name when an event runs.
constexpr f32 usual_rate = 1, at_once = 100;

constexpr Text duel_opponent_name{0x20A334, "duel"};

void tie_effects(Ptr<NamedObject> opponent, f32 rate) {
    // The effects are started before they get their targets. An effect that cannot be found is
    // passed over without stopping the other.
    staged_effects_command({hero_duel_effect_name, opponent_duel_effect_name}, EffectCommand::start, rate);
    const auto tie = [](Ptr<char> name, Ptr<NamedObject> owner) {
        if (const Ptr<EffectObject> effect = effect_object_of(named_object_find(name))) {
            cutting_spell_star_set_target(effect, owner.address);
        }
    };
    tie(hero_duel_effect_name, *hero_actor);
    tie(opponent_duel_effect_name, opponent);
}

Ptr<NamedObject> find_beam_opponent() {
    return named_object_find(Text{0x2087F0, "headband"});
}

void fire_beam(Ptr<NamedObject> shooter, Ptr<NamedObject> target) {
    // With either side missing no beam is fired, and the actors set by an earlier beam stay in
    // place.
    if (shooter && target) {
        *aiming_actor = shooter.as<ActorRecord>();
        // Both actors must be set before the layout call, which is handed only the shooter's
        // frame.
        beam_effect_set_caster(target.as<ActorRecord>());
        beam_effect_lay_out(shooter->frame);
    }
}

void clear_place() {
    for (const Ptr<char> name : {Text{0x20A360, "aside 1"}, Text{0x20A354, "aside 2"}, Text{0x20A340, "aside 3"}}) {
        named_object_switch_off(named_object_find(name));
    }
}

void tie_duellists() {
    if (staged_object_find(duel_opponent_name, duel_opponent_second_name)) {
        tie_effects(named_object_find(duel_opponent_second_name), usual_rate);
    }
}

void fire_beam_of_opponent() {
    fire_beam(find_beam_opponent(), *hero_actor);
}

// The mode is set before the beam is laid out, and even if no opponent is found. The opponent's
// beam, 50 ticks earlier, does not touch it.
void fire_beam_of_hero() {
    *beam_layout_mode = 1;
    fire_beam(*hero_actor, find_beam_opponent());
}

}  // namespace

void staged_duel_begin() {
    // One event follows every 50 ticks, from 0 to 250. The lamps use the flag that light_hall in
    // staged_cutscene.cpp also tests and sets.
    staged_events_run({
        {Ptr<b8>{0x347076}, 0, clear_place},
        {duel_effects_are_tied, Number{0x20A33C, 50}, tie_duellists},
        {Ptr<b8>{0x347077}, Number{0x20A330, 100}, fire_beam_of_opponent},
        {Ptr<b8>{0x347012}, Number{0x20A32C, 150}, fire_beam_of_hero},
        {hall_lamps_are_lit, Number{0x20A328, 200}, staged_hall_lamps_start},
        {duel_wipe_has_begun, Number{0x20A324, 250}, [] { screen_wipe_start(0.5f, 1, 1.5f, 0); }},
    });
}

namespace {

void command_first_sparks(EffectCommand command) {
    staged_effects_command({Text{0x20A30C, "sparks 1 left"}, Text{0x20A2F4, "sparks 1 right"}}, command);
}

void command_second_sparks(EffectCommand command) {
    staged_effects_command({Text{0x20A2DC, "sparks 2 left"}, Text{0x20A2C0, "sparks 2 right"}}, command);
}

void tie_duellists_at_once() {
    // Here the second name is tried first and the usual one is the substitute.
    tie_effects(staged_object_find(duel_opponent_second_name, duel_opponent_name), at_once);
    command_first_sparks(EffectCommand::start);
}

void start_charges_of_guest() {
    const Ptr<NamedObject> guest = named_object_find(Text{0x2083F4, "guest"});
    // The suffix is put behind the guest's own name, so the parts sought are "guest 1" and "guest
    // 2".
    for (const Ptr<char> suffix : {Text{0x20A2B8, " 1"}, Text{0x20A2B4, " 2"}}) {
        effect_object_command(effect_part_find(guest, suffix), EffectCommand::start, at_once);
    }
}

void end_effects() {
    // Stops the pair that tie_effects started; the sparks and the guest's charges are not touched.
    staged_effects_command({hero_duel_effect_name, opponent_duel_effect_name}, EffectCommand::stop);
    screen_wipe_fade_from(0.8f, 0);
}

}  // namespace

void staged_duel_end() {
    // The rows are not in order of time. The first sparks run from tick 0 to 1000, the second from
    // 70 to 400, the charges start at 420 and the duel effects stop at 500. So the first sparks
    // outlast the duel effects if the clock gets that far.
    staged_events_run({
        {Ptr<b8>{0x3470A0}, 0, tie_duellists_at_once},
        {Ptr<b8>{0x347072}, Number{0x205018, 1000}, [] { command_first_sparks(EffectCommand::stop); }},
        {Ptr<b8>{0x34707A}, Number{0x1FAC70, 70}, [] { command_second_sparks(EffectCommand::start); }},
        {Ptr<b8>{0x3470D1}, Number{0x1FABCC, 400}, [] { command_second_sparks(EffectCommand::stop); }},
        {Ptr<b8>{0x347039}, Number{0x20A2BC, 420}, start_charges_of_guest},
        {Ptr<b8>{0x34707B}, Number{0x20A2B0, 500}, end_effects},
    });
}

}  // namespace title
