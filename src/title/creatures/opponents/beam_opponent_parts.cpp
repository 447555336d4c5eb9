// What happens to the opponent and to the six pairs of things that he throws, from outside.
#include "title/creatures/opponents/beam_opponent_parts.h"

#include <algorithm>
#include <string>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/creatures/opponents/beam_opponent.h"
#include "title/cutscenes/staged_cutscene.h"
#include "title/cutscenes/staging_state.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/spells/cutting_spell_star.h"
#include "title/hud/context_action.h"
#include "title/hud/timed_icon.h"
#include "title/input/active_pad.h"
#include "title/input/pad_feedback.h"
#include "title/input/pad_port.h"
#include "title/level_files/level_object_loader.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/objects/fade_list.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/objects/shown_as.h"
#include "title/obstacles/flight_obstacle.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/sound/object_sound.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/log_once.h"

namespace title {

using Hub = BeamOpponent;

namespace {

// Passed on as the rate of an effect command. Resets and a caught beam use 10, breaking missiles
// and hits use 5.
constexpr f32 at_once = 10, quickly = 5;  // rates of effects
constexpr f32 blend = 0.2f;

// Gives null both without an opponent and for an opponent whose controller is null, as after a
// failed allocation in create or after beam_opponent_release. One test of the result therefore
// covers both cases for the callers.
Ptr<Hub> hub_of(Ptr<ActorRecord> opponent) {
    return opponent ? opponent->controller.as<Hub>() : nullptr;
}

// Effects are looked up by name when the opponent is created, so a null one is passed over here
// rather than at each call.
void command(Ptr<EffectObject> effect, EffectCommand command, f32 rate) {
    if (effect) {
        effect_object_command(effect, command, rate);
    }
}

void hide(Ptr<SceneFrame> frame) {
    if (frame) {
        frame->set(SceneFrame::hidden, true);
    }
}

// Runs the frames from..to of the part's own models once. The part is read without a test, so it
// must not be null.
void play(Ptr<NamedObject> part, u32 from, u32 to, f32 rate) {
    multi_part_def_swap_and_play(part->models, PlayMode::once, from, to, rate, 0);
}

/// Puts a frame there without letting it glide.
void put(Ptr<SceneFrame> frame, const Mat4& place, bool through_portals) {
    scene_frame_place(frame, place, through_portals);
    scene_frame_skip_blend(frame);
}

}  // namespace

// Sets the hidden flag on model nodes only, but goes down through nodes of other types too, so
// that models below them are reached. Because it shows or hides all models of the tree alike,
// callers that want the pieces without the whole shape must hide the whole one afterwards.
GUEST_FUNCTION(sub_000BE730, beam_opponent_show_frame_tree);
void beam_opponent_show_frame_tree(Ptr<SceneFrame> frame, bool visible) {
    if (frame->type == *model_node_type) {
        frame->set(SceneFrame::hidden, !visible);
    }
    scene_frame_for_each_child(frame, 0, [&](Ptr<SceneFrame> child) { beam_opponent_show_frame_tree(child, visible); });
}

// Fades out the model nodes of a tree except the two kept ones. A kept frame is spared itself, but
// its children are still visited. Null for a kept frame spares nothing, since no visited frame is
// null.
GUEST_FUNCTION(sub_000BE770, beam_opponent_fade_frame_tree);
void beam_opponent_fade_frame_tree(Ptr<SceneFrame> frame, Ptr<SceneFrame> kept_1, Ptr<SceneFrame> kept_2, f32 rate) {
    if (frame->type == *model_node_type && frame != kept_1 && frame != kept_2) {
        fade_list_fade_out(frame, rate);
    }
    scene_frame_for_each_child(
        frame, 0, [&](Ptr<SceneFrame> child) { beam_opponent_fade_frame_tree(child, kept_1, kept_2, rate); });
}

// The parts

GUEST_FUNCTION(sub_000BEFF0, beam_opponent_break_missile);
// Turns the missile of a slot into its fading pieces and ends a throw in progress. The slot is
// found by the missile pointer, so an object that is no missile of the six slots changes nothing.
// take_hit uses this for a missile that has not yet left the opponent.
void beam_opponent_break_missile(Ptr<NamedObject> part) {
    const Ptr<Hub> hub = hub_of(*beam_opponent);
    // A null part must stop here: the search below would otherwise match a slot whose missile was
    // not found, and the code would go on to read through null.
    if (!hub || !part) {
        return;
    }
    const auto slot = std::ranges::find(hub->slots, part, &DuelProp::missile);
    if (slot == std::end(hub->slots)) {
        return;
    }
    // Only the translation of the present world matrix is carried over to an identity matrix, so
    // the missile stays where it broke but loses any turn it had.
    Mat4 upright = identity;
    upright.translation() = scene_frame_world(part->frame).translation();
    put(part->frame, upright, true);
    slot->missile_state = DuelProp::broken;
    part->flags |= NamedObject::no_focus_target;
    // The order matters: this shows all models of the missile, the whole one included, and the
    // next line hides that one again, which leaves the pieces. The fade further down then spares
    // the whole one for the same reason.
    beam_opponent_show_frame_tree(part->frame, true);
    hide(slot->whole_missile);
    play(part, 1, 80, 32);
    beam_opponent_fade_frame_tree(part->frame, slot->whole_missile, nullptr, 0.5f);
    for (const Ptr<EffectObject> effect : hub->throw_effects) {
        command(effect, EffectCommand::hold, quickly);
    }
    // A broken missile may not stay the focus object; the flag set above marks it as no target for
    // focus.
    if (*focus_object == part) {
        *focus_object = nullptr;
    }
    object_sound_attach(slot->missile_sound);
    // Ends the throw and lets him stand. When take_hit is the caller, it sets the state to reeling
    // afterwards, so standing lasts only for the moment in between.
    if (hub->state == Hub::throwing) {
        hub->state = Hub::standing;
        multi_part_model_play_whole(hub->models[Hub::stand], PlayMode::stopped, 36, blend);
    }
}

/// The base falls to pieces, and takes the missile along unless that is on its way.
static void break_with_base(DuelProp& slot) {
    constexpr f32 rate = 50, fade_rate = 0.5f;
    // Set first and tested by beam_opponent_break_base, so that a second blow to the same base
    // does nothing until beam_opponent_reset_slot clears it.
    slot.base_is_broken = true;
    play(slot.base, 1, 240, rate);
    slot.base->shown = ShownAs::nothing;
    // Shows the whole base together with its pieces, so the whole one has to be hidden after this
    // line and not before it.
    beam_opponent_show_frame_tree(slot.base->frame, true);
    beam_opponent_show_frame_tree(slot.missile->frame, false);
    hide(slot.whole_base);
    hide(slot.whole_missile);
    beam_opponent_fade_frame_tree(slot.base->frame, slot.whole_base, slot.whole_missile, fade_rate);
    object_sound_attach(slot.base_sound);
    // A missile that still sits on its base, at_rest (0) or renewed (6), breaks too and becomes
    // broken_with_base (1). In other states, such as thrown (3), it keeps its state and plays no
    // break animation.
    if (slot.missile_state == DuelProp::at_rest || slot.missile_state == DuelProp::renewed) {
        play(slot.missile, 1, 80, rate);
        slot.missile_state = DuelProp::broken_with_base;
        slot.missile->shown = ShownAs::nothing;
        // Takes back the hiding of the missile's models from above so that its pieces appear; its
        // whole frame is then hidden once more.
        beam_opponent_show_frame_tree(slot.missile->frame, true);
        hide(slot.whole_missile);
        beam_opponent_fade_frame_tree(slot.missile->frame, slot.whole_base, slot.whole_missile, fade_rate);
        object_sound_attach(slot.base_sound);
    }
}

GUEST_FUNCTION(sub_000C00B0, beam_opponent_break_base);
void beam_opponent_break_base(Ptr<NamedObject> part) {
    const Ptr<Hub> hub = hub_of(*beam_opponent);
    // Null would equal the base of a slot whose base was not found, and break_with_base reads the
    // base without a test.
    if (!hub || !part) {
        return;
    }
    for (DuelProp& slot : hub->slots) {
        if (slot.base == part && !slot.base_is_broken) {
            break_with_base(slot);
        }
    }
}

// Makes a slot whole again, whatever became of it: both parts go to frame 0, before the break
// animations, which start at 1. Both must exist, as they are read without a test; the whole frames
// may be null.
GUEST_FUNCTION(sub_000BEF50, beam_opponent_reset_slot);
void beam_opponent_reset_slot(DuelProp& slot) {
    for (const Ptr<NamedObject> part : {slot.base, slot.missile}) {
        play(part, 0, 0, 24);
        scene_frame_set_visible(part->frame, true);
        part->shown = ShownAs::shape;
    }
    for (const Ptr<SceneFrame> whole : {slot.whole_base, slot.whole_missile}) {
        if (whole) {
            whole->set(SceneFrame::hidden, false);
        }
    }
    slot.base_is_broken = false;
    slot.missile_state = DuelProp::at_rest;
    // The missile may have flown off, so it goes back to the world placement that find_slot
    // recorded at creation. The base needs no such step because it is never moved.
    put(slot.missile->frame, slot.missile_placement, true);
}

// Takes away the missiles of all six slots in whatever state they are and starts their wait of 5
// seconds with the clock at 0. The bases stay as they are, broken ones included.
GUEST_FUNCTION(sub_000C0260, beam_opponent_renew_parts);
void beam_opponent_renew_parts() {
    constexpr f32 wait_time = 5;
    if (const Ptr<Hub> hub = hub_of(*beam_opponent)) {
        for (DuelProp& slot : hub->slots) {
            hide(slot.missile->frame);
            slot.missile_state = DuelProp::hidden;
            slot.wait_time = wait_time;
            slot.clock = 0;
        }
    }
}

// The opponent

GUEST_FUNCTION(sub_000BF7D0, beam_opponent_is_active);
bool beam_opponent_is_active() {
    const Ptr<Hub> hub = hub_of(*beam_opponent);
    return hub && hub->is_active;
}

// Without an opponent the answer is -1, the same value that stands for a hero who does not hold
// the beam, so callers need not tell the two apart.
GUEST_FUNCTION(sub_000BDF60, beam_opponent_get_hold_time);
f64 beam_opponent_get_hold_time() {
    const Ptr<Hub> hub = hub_of(*beam_opponent);
    return hub ? hub->hold_time : -1;
}

// Tells whether the hero holds the beam at the given time, and records a new catch. With hold_time
// at -1, a press at time 0.5 succeeds and stores 0.5. A later call with 0.4 still returns true,
// because 0.5 lies beyond it. A call with 0.6 needs the button again: if it is pressed, 0.6 is
// stored, otherwise the catch has failed.
GUEST_REGISTERS(sub_000C02B0, beam_opponent_catch_beam, XMM0);
bool beam_opponent_catch_beam(f32 time) {
    constexpr Number least_pressure{0x204C64, 0.001};
    constexpr ContextAction hold_beam{34};
    const Ptr<ActorRecord> opponent = *beam_opponent;
    const Ptr<Hub> hub = hub_of(opponent);
    if (!hub) {
        return false;
    }
    // The time must lie beyond what is already held, and the button must have been let go before,
    // so a button kept down from earlier does not count as a catch.
    const bool is_in_time = time > hub->hold_time && hub->button_is_released && !hub->catch_has_failed;
    const bool catches = is_in_time && pad_control(let_go_control).value > least_pressure;
    if (catches && !hub->is_active) {
        log_once("[OPPONENTS] the beam cannot be caught: the duel has not begun for the opponent");
    }
    if (!catches || !hub->is_active) {
        const bool still_holds = hub->hold_time > time;
        // Once set, the failure stays: nothing in this function clears it, and is_in_time is false
        // from then on, however hard the button is pressed.
        hub->catch_has_failed = hub->catch_has_failed || !still_holds;
        return still_holds;
    }
    hub->hold_time = time;
    pad_rumble(30, 4);
    command(hub->beam_effect, EffectCommand::stop, at_once);
    context_action_offer(hold_beam);
    object_sound_attach_continuous(hub->hold_sound);
    object_sound_attach(hub->catch_sound);
    // There may be no slot to use. The walk animation below starts in either case, as it also
    // serves while the hero holds the beam.
    if (const Ptr<DuelProp> slot = beam_opponent_choose_slot(opponent, hub)) {
        beam_opponent_walk_to_prop(opponent, hub, slot);
    }
    multi_part_model_play_whole(hub->models[Hub::walk], PlayMode::loop, 12, blend);
    return true;
}

GUEST_FUNCTION(sub_000BFCD0, beam_opponent_release);
void beam_opponent_release(Ptr<ActorRecord> opponent) {
    constexpr int released[] = {1, 0, 2, 3, 4, 9, 12, 13};  // the other models go with the object
    if (const Ptr<Hub> hub = hub_of(opponent)) {
        // Both walkers are taken out of the level's table while the record that points to them
        // still exists; it is freed only after the last read from it.
        walker_table_remove(*level_walkers, hub->walker);
        walker_table_remove(*level_walkers, hub->second_walker);
        for (const int model : released) {
            multi_part_model_release(hub->models[model]);
        }
        heap_free(hub);
        // Cleared after the record is freed, so that hub_of gives null instead of a dangling
        // pointer.
        opponent->controller = nullptr;
    }
    // Another opponent may have become the current one meanwhile; the global is cleared only if it
    // still names this one. This happens even when there was no record to free.
    if (*beam_opponent == opponent) {
        *beam_opponent = nullptr;
    }
}

namespace {

/// Moves an actor to where an object of the level stands.
void move_to(Ptr<ActorRecord> actor, Ptr<char> place_name) {
    // If the level has no object of that name, the actor stays where he is.
    if (const Ptr<NamedObject> place = named_object_find(place_name)) {
        const Mat4 world = scene_frame_world(place->frame);
        put(actor->frame, world, false);
    }
}

/// The duel begins with a throw.
void begin_with_throw(Ptr<ActorRecord> opponent, Hub& hub) {
    constexpr f32 first_frame = 50;
    const Ptr<NamedObject> first = named_object_find(first_thrown_part_name);
    // The search leaves out the last slot so that its result can always be dereferenced. A base
    // found in the second slot gives slots[1]; no match among the first five gives the end of the
    // search, which is slots[5].
    const auto last_slot = std::end(hub.slots) - 1;
    DuelProp& slot = *std::ranges::find(std::begin(hub.slots), last_slot, first, &DuelProp::base);
    // Holds for one reset: the next one goes through begin_anew unless the flag is set again.
    hub.resets_to_throw = false;
    hub.slot = Ptr<DuelProp>::of(slot);
    hub.slot_place = transform(slot.base->centre, scene_frame_world(slot.base->frame));
    beam_opponent_throw(opponent, Ptr<Hub>::of(hub), hub.slot);
    // Must follow the throw, because it acts on the animation that was played last: that one is
    // moved on to frame 50 and so skips its beginning.
    multi_part_model_set_frame(opponent->models.last_played, first_frame);
}

/// All is as it was when the level began.
void begin_anew(Ptr<ActorRecord> opponent, Hub& hub) {
    for (DuelProp& slot : hub.slots) {
        beam_opponent_reset_slot(slot);
    }
    // The frame and the opponent's own position and heading are separate copies of where he
    // stands, so they are reset together.
    put(opponent->frame, hub.start_placement, true);
    hub.position = hub.start_position;
    hub.heading = hub.start_heading;
    for (const Ptr<EffectObject> effect : {hub.beam_effect, hub.throw_effects[0], hub.throw_effects[1]}) {
        command(effect, EffectCommand{}, at_once);
    }
    pose_object_clear_node_overrides(opponent->models.pose);
    for (const Ptr<ObjectSound> sound : {hub.hold_sound, hub.catch_sound}) {
        if (sound) {
            object_sound_detach(sound);
        }
    }
}

}  // namespace

GUEST_FUNCTION(sub_000BFD60, beam_opponent_reset);
void beam_opponent_reset() {
    constexpr s16 icon = 11;
    const Ptr<ActorRecord> opponent = *beam_opponent;
    const Ptr<Hub> hub = hub_of(opponent);
    if (!hub) {
        return;
    }
    multi_part_model_play_whole(hub->models[Hub::stand], PlayMode::loop, 24, 0);
    // Set before the two ways to begin, so that it does not overwrite what a throw started by
    // begin_with_throw sets.
    hub->state = Hub::standing;
    hub->state_time = 1;
    // An icon that is still up is taken down before a new one is shown. The new one gets this same
    // function as its callback, so the duel is reset again when the icon calls back.
    if (timed_icon_is_up()) {
        timed_icon_hide();
    }
    timed_icon_show(icon);
    timed_icon_set_callback(beam_opponent_reset);
    move_to(*hero_actor, Text{0x2076F4, "hero start"});
    // This place counts when the duel begins with a throw; begin_anew puts him at start_placement
    // right afterwards.
    move_to(opponent, Text{0x2076E0, "opponent start"});
    named_object_switch_off(named_object_find(opponent_idle_object_name));
    if (const Ptr<SceneFrame> scenery = scene_frame_find((*root_object)->frame, Text{0x2076C4, "duel scenery"}, 0)) {
        scene_frame_set_visible(scenery, false);
    }
    if (hub->resets_to_throw) {
        begin_with_throw(opponent, *hub);
    } else {
        begin_anew(opponent, *hub);
    }
}

// Only the game's own code knows the names of all that belongs to the duel, and all that a hit does.

namespace {

/// What belongs to the opponent has his name before its own.
template <class Part>
Ptr<Part> find_part(Ptr<ActorRecord> opponent, const std::string& name) {
    return named_object_find_part(opponent, GuestText(name)).as<Part>();
}

Ptr<EffectObject> find_effect(Ptr<ActorRecord> opponent, const std::string& name) {
    return effect_part_find(opponent, GuestText(name));
}

/// The frame that shows a thing while it is whole; the others below the thing are its pieces.
Ptr<SceneFrame> find_whole(Ptr<NamedObject> thing) {
    // Null for a missing thing as well as for one without such a frame, which is why hide and
    // beam_opponent_reset_slot test for it.
    return thing ? scene_frame_find(thing->frame, GuestText("whole"), 0) : nullptr;
}

// Gathers the parts of one slot by a number that starts at 1: slots[2] gets "stand 3", "missile
// 3", "crash 3" and "burst 3".
void find_slot(Ptr<ActorRecord> opponent, DuelProp& slot, const std::string& number) {
    slot.base = find_part<NamedObject>(opponent, "stand " + number);
    slot.missile = find_part<NamedObject>(opponent, "missile " + number);
    slot.whole_base = find_whole(slot.base);
    slot.whole_missile = find_whole(slot.missile);
    slot.base_sound = find_part<ObjectSound>(opponent, "crash " + number);
    slot.missile_sound = find_part<ObjectSound>(opponent, "burst " + number);
    if (slot.missile) {
        // Recorded now, while the missile is still in its first place, since a later reset returns
        // it there.
        slot.missile_placement = scene_frame_world(slot.missile->frame);
    }
}

void find_effects_and_sounds(Ptr<ActorRecord> opponent, Hub& hub) {
    hub.beam_effect = find_effect(opponent, "beam");
    hub.returned_beam_effect = find_effect(opponent, "returned beam");
    hub.throw_effects[0] = find_effect(opponent, "left hand");
    hub.throw_effects[1] = find_effect(opponent, "right hand");
    hub.catch_sound = find_part<ObjectSound>(opponent, "catch");
    hub.hold_sound = find_part<ObjectSound>(opponent, "hold");
    hub.let_go_sound = find_part<ObjectSound>(opponent, "let go");
}

/// Two effects of the level belong to the duellists.
void tie_duel_effects() {
    const auto tie = [](Ptr<char> name, Ptr<NamedObject> owner) {
        if (const Ptr<NamedObject> effect = named_object_find(name)) {
            // The effect object is reached as the frame of the named object, and the owner is
            // handed over as a bare guest address.
            cutting_spell_star_set_target(effect->frame.as<EffectObject>(), owner.address);
        }
    };
    tie(hero_duel_effect_name, *hero_actor);
    tie(opponent_duel_effect_name, named_object_find(duel_opponent_second_name));
}

void create_walkers(Ptr<ActorRecord> opponent, Hub& hub) {
    constexpr s32 window_size = 25;
    const Ptr<NavGrid> grid = nav_grid_find(GuestText("duel"));
    // The grid named for the duel comes first, then the one the opponent already has. With
    // neither, no walkers are added.
    hub.grid = grid ? grid : opponent->state_grid;
    if (!hub.grid) {
        return;
    }
    for (Ptr<WalkerRecord>* walker : {&hub.walker, &hub.second_walker}) {
        *walker = walker_table_add(*level_walkers, window_size, hub.grid, opponent);
        if (*walker) {
            (*walker)->checks = WalkerRecord::stops_at_hero;
        }
    }
}

void create(Ptr<ActorRecord> opponent) {
    const Ptr<Hub> hub = heap_new<Hub>();
    *beam_opponent = opponent;
    // The global and the controller are set even when the allocation failed. hub_of then gives
    // null, and the functions here that ask it do nothing for this opponent.
    opponent->controller = hub;
    if (!hub) {
        return;
    }
    // The number in the name is the index in Model, so "duel12" becomes throw_part; renumbering
    // one without the other would play wrong animations.
    for (u32 i = 0; i < std::size(hub->models); ++i) {
        hub->models[i] = multi_part_model_create_for_object(opponent, GuestText("duel" + std::to_string(i)));
    }
    create_walkers(opponent, *hub);
    for (u32 i = 0; i < std::size(hub->slots); ++i) {
        find_slot(opponent, hub->slots[i], std::to_string(i + 1));
    }
    find_effects_and_sounds(opponent, *hub);
    tie_duel_effects();
    // The models may not be loaded yet, so the rest of the set-up is left to
    // beam_opponent_is_ready.
    hub->needs_set_up = true;
}
GUEST_SUBSTITUTE(sub_000BE7D0, create);

/// A hit throws him away from the hero, as far as there is room.
Vec3 place_after_hit(Ptr<ActorRecord> opponent) {
    constexpr f32 farthest = 200;
    const Vec3 place = scene_frame_world(opponent->frame).translation();
    Vec3 away = actor_position(opponent) - actor_position(*hero_actor);
    // Without the height he is pushed level, even if the hero stands higher or lower.
    away.y = 0;
    const Vec3 from = actor_position(opponent), way = normalised(away) * farthest;
    SegmentHit hit{};
    if (!flight_obstacle_find(opponent, from, from + way, hit, farthest)) {
        return place + way;
    }
    // Stops him short of the obstacle by half his depth. With an obstacle 120 away and a half
    // extent of 30 he moves 90; with one only 20 away the difference is negative and he stays in
    // place.
    const f64 room = std::max(distance(from, hit.point) - opponent->volume.half_extents.z, 0.0);
    return place + normalised(way) * static_cast<f32>(room);
}

void take_hit() {
    const Ptr<ActorRecord> opponent = *beam_opponent;
    const Ptr<Hub> hub = hub_of(opponent);
    // A hit while he already reels is ignored, so it neither starts the animation again nor costs
    // health.
    if (!hub || hub->state == Hub::reeling) {
        return;
    }
    if (hub->state == Hub::firing_beam) {
        command(hub->beam_effect, EffectCommand::stop, quickly);
    } else if (hub->state == Hub::throwing && !hub->missile_has_left && hub->slot) {
        // He is struck with the missile still in his hands, so it breaks there. One that has left
        // flies on untouched.
        beam_opponent_break_missile(hub->slot->missile);
    }
    for (const Ptr<EffectObject> effect : hub->throw_effects) {
        command(effect, EffectCommand::hold, quickly);
    }
    // Comes after the missile is broken, because beam_opponent_break_missile sets the state to
    // standing during a throw.
    hub->state = Hub::reeling;
    hub->reel_step = 0;
    hub->position = place_after_hit(opponent);
    multi_part_model_play_whole(hub->models[Hub::reel], PlayMode::once, 36, blend);
    const auto health = named_object_get_property(opponent, health_property).as<f32>();
    // Health that is already 0 or less is not lowered, so the event is posted only by the hit that
    // uses it up: from 2 to 1 nothing is posted, from 1 to 0 it is. An opponent without the
    // property still reels but loses nothing.
    if (health && *health > 0 && --*health <= 0) {
        event_post(*health_gone_event, opponent, 0);
    }
}
GUEST_SUBSTITUTE(sub_000BF4A0, take_hit);

}  // namespace

}  // namespace title
