// Spells and thrown things strike what lies between two points, and what they strike reacts.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/spells/swept_hit_probe.h"

#include <utility>

#include "guest/substitute.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/behaviour_state.h"
#include "title/actors/level_object_slots.h"
#include "title/characters/character_states.h"
#include "title/creatures/opponents/beam_opponent.h"
#include "title/creatures/opponents/beam_opponent_parts.h"
#include "title/creatures/reactive_creature.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/rings/coloured_shells.h"
#include "title/effects/sprites/particle_ball.h"
#include "title/effects/sprites/particle_vent.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hero/walking/locomotion.h"
#include "title/hud/focus_selection.h"
#include "title/hud/focus_target.h"
#include "title/input/pad_feedback.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/objects/pickup_object.h"
#include "title/objects/timed_object_list.h"
#include "title/obstacles/colliders.h"
#include "title/progress/progress_block.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/spells/beam_effects.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/spell_cast.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

// Traces the line between two points for a spell or thrown thing and passes what it meets to a
// reaction. The probe takes its shooter from a shared pointer, gathers and queries the colliders
// near the line, chooses the reaction by the struck object and the current spell, and tells an
// optional hit routine last. The shooter must be set before each probe, because the probe clears
// it, while the ignored instance stays in force here until it is cleared.
GUEST_FUNCTION(sub_00019BB0, swept_hit_probe_clear_ignored);
void swept_hit_probe_clear_ignored() {
    *probe_ignored_instance = nullptr;
}

namespace {

/// Room parts, objects and effects that a shot flies through.
bool is_passable(const GatherEntry& entry) {
    // The frame is tested for null first, or an entry without a frame would match an ignored
    // instance that has none either.
    if (entry.frame && *probe_ignored_instance && entry.frame == (*probe_ignored_instance)->frame) {
        return true;
    }
    // An entry without an owner still stops the shot, unless it belongs to the ignored instance
    // above.
    const Ptr<NamedObject> object = entry.owner;
    if (!object) {
        return false;
    }
    const u32 type = object->frame ? object->frame->type : 0;
    const bool is_effect = type == *particle_ball_node_type || type == *particle_vent_node_type;
    // Fog lets shots through only at its two kinds of particle nodes; a fog object whose frame has
    // another type still stops them.
    return (object->flags & NamedObject::no_focus_target) ||
           (object->class_number == ObjectClass::spell_fog && is_effect);
}

bool find_struck(Ptr<ActorRecord> shooter, const Vec3& start, const Vec3& end, SegmentHit& hit) {
    constexpr Number radius_factor{0x1FAF28, 0.6};
    const GuestLocal<GatherBuffer> colliders;
    // The sphere around the midpoint must reach past both ends: for a line of length 10 the radius
    // is 6, where 5 would only just touch them.
    const f32 radius = static_cast<f32>(distance(start, end) * radius_factor);
    collider_gather((start + end) * 0.5f, radius, *colliders, shooter);
    for (GatherEntry& entry : std::span(colliders->entries, colliders->count)) {
        if (is_passable(entry)) {
            // Entries are emptied in place, so the count and the positions of the others stay as
            // gathered.
            entry = {};
        }
    }
    SegmentQuery query{};
    query.start = {start.x, start.y, start.z, 1};
    query.end = {end.x, end.y, end.z, 1};
    query.colliders = colliders;
    // A hit on the shooter counts as no hit at all. The null test matters: without a shooter, a
    // hit that has no object would otherwise equal the null shooter and be lost.
    return collider_segment_query(query, hit) && (!shooter || hit.object != shooter);
}

/// A hit takes one from the health of characters; the hero's health is measured otherwise.
f32 damage_to(Ptr<ActorRecord> actor, Ptr<ActorRecord> shooter) {
    constexpr Number usual_damage{0x1FAC38, 0.1};
    return actor != *hero_actor ? 1 : named_object_number(shooter, damage_property, usual_damage);
}

/// Some characters tell fire from other spells, and how well it was cast.
void send_hit(Ptr<ActorRecord> actor, Ptr<ActorRecord> shooter, const Vec3& place) {
    // A busy actor loses the hit: his message is not overwritten and the pad stays still, though
    // the probe still reports a strike.
    if (!actor_is_busy(actor)) {
        actor->message = {.place = place,
                          .source = shooter,
                          .kind = *current_spell == Spell::fire ? ActorMessage::first_double_hit : ActorMessage::hit,
                          .variant = *cast_mark,
                          .is_pending = true,
                          .damage = damage_to(actor, shooter)};
        constexpr Number seconds{0x1FABC8, 0.01};
        pad_rumble(1, seconds);
    }
}

/// In the duel he can catch the beam that strikes him.
void hit_hero(Ptr<ActorRecord> shooter, const Vec3& place) {
    if (*current_spell == Spell::beam && !actor_is_busy(*hero_actor)) {
        // The beam is marked before he tries to catch it, so it is not tested again whether or not
        // he succeeds. A catch returns early and no hit message is sent.
        beam_effect_mark_answered();
        if (beam_opponent_catch_beam(0)) {
            return;
        }
    }
    send_hit(*hero_actor, shooter, place);
}

// Reactive creatures are known by the update routine of their current behaviour state, not by
// class, so the answer can change with the state.
bool is_reactive(const NamedObject& object) {
    return behaviour_states[object.behaviour_state].update == reactive_creature_update;
}

void hit_actor(Ptr<ActorRecord> actor, Ptr<ActorRecord> shooter, const Vec3& place) {
    if (actor == *hero_actor) {
        hit_hero(shooter, place);
    } else if (actor == *beam_opponent) {
        beam_opponent_take_hit();
    } else if (!is_reactive(*actor)) {
        // Ordinary characters get a message; reactive creatures never do, and while casting is
        // blocked they do not respond at all.
        send_hit(actor, shooter, place);
    } else if (!*casting_is_blocked) {
        reactive_creature_react(actor, 0);
    }
}

/// Some pickups want a spell that was cast well.
void hit_pickup(Ptr<PickupObject> pickup) {
    // A mark equal to the needed one is enough: a pickup that needs 2 is collected at mark 2 but
    // not at 1.
    if (named_object_number(pickup, needed_cast_property, 0) <= *cast_mark) {
        pickup_object_collect(pickup, 1);
    }
}

/// What throws the hero up for a while, and the effect at the place where it does.
void start_trap(Ptr<NamedObject> trap) {
    constexpr f32 duration = 10;  // seconds
    const Ptr<EffectTimer> timer = timed_object_find_effect_timer(trap);
    if (!timer) {
        return;
    }
    timer->launch = 1;
    // A further hit sets the time anew rather than adding to it: with 4 seconds left, the trap
    // runs 10 more, not 14.
    timer->time_left = duration;
    if (timer->effect) {
        effect_object_command(timer->effect, EffectCommand::start, 1);
    }
    const Ptr<NamedObject> place = named_object_find_part(trap, launch_place_suffix);
    // The node type is checked because the cast below is only right for coloured shells.
    if (place && place->frame && place->frame->type == *coloured_shells_node_type) {
        coloured_shells_set_colour(place->frame.as<ColouredShells>(), 1);
    }
}

/// Somebody else answers for a prop with one of three names.
void hit_answering_prop(Ptr<NamedObject> prop, Ptr<ActorRecord> shooter, const Vec3& place) {
    constexpr Text answering_actor_name{0x1FAE08, "s215"};  // a guess: it lies among the names of the props
    const auto is_name = [&](Ptr<char> name) { return text_equals(prop->name, name); };
    if (is_name(Text{0x1FAE3C, "answering prop 1"}) || is_name(Text{0x1FAE1C, "answering prop 2"}) ||
        is_name(Text{0x1FADDC, "answering prop 3"})) {
        // The message goes to the actor, not the prop, but keeps the place where the prop was
        // struck. If he is not found, nothing reacts.
        if (const auto actor = named_object_find(answering_actor_name).as<ActorRecord>()) {
            send_hit(actor, shooter, place);
        }
    }
}

void react(Ptr<NamedObject> struck, Ptr<ActorRecord> shooter, const Vec3& place) {
    const Spell spell = *current_spell;
    // Class goes before kind: each case returns, so an object of these four classes never reaches
    // the tests below, even when the spell does not suit it.
    switch (struck->class_number) {
        case ObjectClass::answering_prop:
            return hit_answering_prop(struck, shooter, place);
        case ObjectClass::bounce_trap:
            if (spell == Spell::bounce) {
                start_trap(struck);
            }
            return;
        case ObjectClass::hurled:
            if (spell == Spell::knock_back) {
                beam_opponent_break_missile(struck);
            }
            return;
        case ObjectClass::lure:
            if (spell != Spell::knock_back && !text_equals(struck->name, never_focused_object_name)) {
                follower_slot_effect_start();
            }
            return;
        default:
            break;
    }
    if (struck->kind == NamedObject::actor) {
        hit_actor(struck.as<ActorRecord>(), shooter, place);
    } else if (struck->kind == NamedObject::pickup) {
        hit_pickup(struck.as<PickupObject>());
    } else {
        // Receives every remaining object, not just bases.
        beam_opponent_break_base(struck);
    }
}

bool run(Ptr<SceneFrame>, const Vec3& start, const Vec3& end, Vec4* hit_point, u32) {
    // Taken and cleared even when nothing is struck, so a shooter counts for one probe only.
    const Ptr<ActorRecord> shooter = std::exchange(*strike_aiming_actor, nullptr);
    SegmentHit hit{};
    if (!find_struck(shooter, start, end, hit)) {
        return false;
    }
    const bool aims_by_focus = *current_level == Level::staged_encounter && *current_spell == Spell::cutting;
    const Ptr<NamedObject> focus = *focus_object;
    if (aims_by_focus && focus && focus->class_number != ObjectClass::answering_prop) {
        // The focused object replaces the struck one, but only after the line has met something,
        // and the hit point stays where that was.
        hit.object = focus;
    }
    // Without an object nothing reacts, yet the hit routine below still runs, with a null object,
    // and the probe returns true.
    if (hit.object) {
        react(hit.object, shooter, hit.point);
    }
    if (*strike_hit_routine) {
        strike_hit_routine->as<StrikeHitRoutine>()(hit.point, hit.object, *strike_hit_argument);
    }
    if (hit_point) {
        *hit_point = {hit.point.x, hit.point.y, hit.point.z, 1};
    }
    return true;
}
GUEST_SUBSTITUTE(sub_00019040, run);

}  // namespace

}  // namespace title
