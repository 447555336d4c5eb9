// A character that throws an object at a hero in sight, until it is defeated.
#include "title/characters/attackers/throwing_character.h"

#include <limits>

#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_bearing.h"
#include "title/characters/attackers/timed_chase_action.h"
#include "title/characters/character_action.h"
#include "title/characters/character_states.h"
#include "title/characters/hit_reaction.h"
#include "title/collision/collision_shape.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/particles/particle_burst.h"
#include "title/hud/focus_target.h"
#include "title/maths/planar_maths.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/arc_motion.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/objects/shown_as.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/property_value.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

// Runs a character that behaves as a timed chaser and, between chases, throws an object at the
// hero. Update waits until the models are loaded, then looks up the step for the current phase;
// the step does one frame of work and chooses the phase for a later frame. A throw goes through
// winding up, turning, throwing and flying, then back to idle. A hit either changes the phase
// through the message handler or is noted during the throw and acted on at the landing. Enter must
// have set up the controller first, because update does nothing without one.
GUEST_FUNCTION(sub_00058D50, throwing_character_enter);
void throwing_character_enter(Ptr<ActorRecord> character) {
    constexpr Text throw_wait_property{0x204420, "wait"};  // spread and least time of the wait between throws
    const auto thrower = character_state_begin<ThrowingCharacter>(character, nullptr);
    if (!thrower) {
        return;
    }
    thrower->range = character->roaming_range;
    thrower->grid = character->roaming_grid;
    // The walker can be null, so its checks are set only after a test. The range and grid must
    // already be stored, since they are passed on from the record.
    thrower->action.walker = character_state_add_walker(character, thrower->range, thrower->grid);
    if (thrower->action.walker) {
        thrower->action.walker->checks = WalkerRecord::stops_at_actors | WalkerRecord::stops_at_hero;
    }
    thrower->least_wait = std::numeric_limits<f32>::max();  // a level that does not say how long it waits has no throws
    if (const auto wait = named_object_get_property(character, throw_wait_property).as<PropertyValue>()) {
        // The first word is the random spread and the second the least wait, the reverse of the
        // order in which the deadline adds them.
        thrower->wait_spread = static_cast<f32>(wait->words[0]);
        thrower->least_wait = static_cast<f32>(wait->words[1]);
    }
}

GUEST_FUNCTION(sub_00058E30, throwing_character_take_message);
void throwing_character_take_message(Ptr<ActorRecord> character) {
    ThrowingCharacter& thrower = *character->controller.as<ThrowingCharacter>();
    if (character->message.kind == ActorMessage::hit) {
        const bool is_strong = hit_is_strong(character->message);
        // This replaces whatever phase was running, so a hit can break off a wind-up or a turn.
        // The first step of either new phase takes care of a thrown object that is still shown.
        thrower.phase = is_strong ? ThrowingCharacter::defeated : ThrowingCharacter::hit;
        character_state_play(thrower.action, is_strong ? CharacterModel::defeat : CharacterModel::hit, 0.1f);
    }
    // Messages of other kinds are dropped here too, so none stays behind for a later frame.
    character->message = {};
}

namespace {

using Thrower = ThrowingCharacter;

/// What it does in a phase, with a model, and the phase that follows.
struct Step {
    u32 place;
    Thrower::Phase phase;
    // The handler receives its own table entry, so one function can serve several phases: rest
    // finishes both a landing and a recovery, with the model and next phase of the entry in use.
    void (*take)(Ptr<ActorRecord> character, Thrower& thrower, const Step& step);
    CharacterModel model{};
    Thrower::Phase next{};
};

void wait_for_next_throw(Thrower& thrower) {
    // With a least wait of 3, a spread of 4 and a random value of 0.5, a throw at clock 100 sets
    // the deadline to 100 + 3 + 2 = 105.
    thrower.wait_end = static_cast<f32>(*game_clock + thrower.least_wait + thrower.wait_spread * random_f32());
}

void idle(Ptr<ActorRecord> character, Thrower& thrower, const Step& step) {
    constexpr Number least_distance{0x1FABA8, 200}, greatest_distance{0x204454, 1000};
    // The chase action runs first, and its state is read afterwards, so the decision to throw
    // rests on what the character does in this frame.
    character_action_update(character, thrower.action);
    const ActionState state = thrower.action.state;
    // A throw may start only from these calm states; running, striking, lunging and turning are
    // left to finish.
    const bool is_at_rest = state == ActionState::chase_waiting || state == ActionState::chase_idling ||
                            state == ActionState::chase_walking;
    // Both objects are required here because wind_up, fly and land use their frames without
    // testing the pointers again.
    if (!thrower.held_object || !thrower.thrown_object || !(*game_clock > thrower.wait_end) || !is_at_rest ||
        actor_is_busy(*hero_actor)) {
        return;
    }
    Vec3 hero{};
    hero_bearing_point(hero);
    const f64 apart = distance(thrower.action.position, hero);
    // Both limits are exclusive: a hero 600 away qualifies, one exactly 200 away does not. The
    // sight test comes last and is skipped when the distance already rules out a throw.
    if (apart > least_distance && apart < greatest_distance && actor_sees_hero(character)) {
        thrower.phase = step.next;
    }
}

void begin(Ptr<ActorRecord> character, Thrower& thrower, const Step& step) {
    thrower.action.kind = ActionKind::timed_chase;
    character_action_begin(character, thrower.action);
    // The flag is set after the action has begun because timed_chase_action_enter clears it.
    thrower.action.data<TimedChaseData>().is_thrower = true;
    thrower.action.hit_class = HitClass::throwing;

    const Ptr<char> name = named_object_text(character, Text{0x204460, "missile"});
    // Without a "missile" text there is no object to throw; idle then never leaves for the
    // wind-up, and the character only roams and chases.
    thrower.thrown_object = name ? named_object_find(name) : nullptr;
    thrower.held_object = named_object_find_part(character, Text{0x204458, "_held"});
    named_object_switch_off(thrower.thrown_object);
    named_object_switch_off(thrower.held_object);
    thrower.turn_end = 0;
    thrower.is_defeated = false;
    wait_for_next_throw(thrower);
    thrower.phase = Thrower::idle;
    // Idle runs in the same frame with the entry of begin, which is why that entry names
    // winding_up as its next phase although begin itself sets idle.
    idle(character, thrower, step);
}

void wind_up(Ptr<ActorRecord> character, Thrower& thrower, const Step& step) {
    constexpr f32 speed = 2500;
    constexpr Number throw_fall{0x204450, 980};  // fall of the thrown object
    thrower.phase = step.next;
    character_state_play(thrower.action, step.model, 0.1f);
    // The turn gets at most one second, after which it is completed in one go.
    thrower.turn_end = *game_clock + 1;
    // The target is fixed now and not updated during the flight, so a hero who moves on can escape
    // the object.
    hero_bearing_point(thrower.throw_target);
    const ArcLaunch launch{.flags = 1,
                           .start = scene_frame_world(thrower.held_object->frame).translation(),
                           .velocity = {0, speed, 0},
                           .end_height = thrower.throw_target.y,
                           .gravity = throw_fall,
                           .target = thrower.throw_target};
    arc_motion_start(thrower.flight, launch);
    // The next wait counts from the wind-up, not from the landing, so part of it passes while the
    // object is in the air.
    wait_for_next_throw(thrower);
    // Stored once, so that turn works towards a fixed heading that matches the fixed target.
    thrower.action.data<TimedChaseData>().throw_heading = static_cast<f32>(hero_bearing_heading(character));
}

// The step is applied once per call and is not scaled by the frame time.
constexpr Ptr<const f64> throw_turn_step{0x204448};        // radians turned towards the hero in a frame
constexpr Ptr<const f64> throw_turn_back_limit{0x204440};  // radians

void turn(Ptr<ActorRecord> character, Thrower& thrower, const Step& step) {
    constexpr f32 rate = 24;
    named_object_switch_on(thrower.held_object);
    named_object_switch_off(thrower.thrown_object);
    f32& heading = thrower.action.heading;
    const f32 wanted = thrower.action.data<TimedChaseData>().throw_heading;
    const f64 angle = planar_angle_difference(heading, wanted);
    if (angle > *throw_turn_step) {
        heading = static_cast<f32>(heading + *throw_turn_step);
    } else if (angle < *throw_turn_back_limit) {
        heading = static_cast<f32>(heading - *throw_turn_step);
    } else {
        // Within the limits the wanted heading is copied exactly, which lets the equality test
        // below succeed; adding steps alone could miss it by a rounding error.
        heading = wanted;
    }
    if (heading == wanted || *game_clock > thrower.turn_end) {
        heading = wanted;
        thrower.phase = step.next;
        // The launch animation starts as the phase changes; throw_object then watches its frames
        // to find the moment of release.
        character_model_play(character_model(thrower.action, step.model), PlayMode::once, 0.1f, rate);
    }
    const Vec3& centre = character->volume.centre;
    Mat4 place;
    // The chase action is not updated in this phase, so the new heading has to be brought into the
    // scene frame here. The ground alignment works on the matrix and must come before the move.
    actor_transform_build(place, {centre.x, 0, centre.z}, thrower.action.position, heading, nullptr);
    actor_ground_align(character, place, thrower.action.position);
    scene_frame_move(character->frame, place);
}

/// Takes a hit during a throw: a strong one lets it fall when the object has landed.
void take_hit(Ptr<ActorRecord> character, Thrower& thrower) {
    if (actor_is_busy(character)) {
        // Once set, the flag stays: a weak hit after a strong one does not save the character.
        thrower.is_defeated = thrower.is_defeated || hit_is_strong(character->message);
        character->message = {};
    }
}

void throw_object(Ptr<ActorRecord> character, Thrower& thrower, const Step& step) {
    constexpr Number release_frame{0x1FABB4, 15};
    take_hit(character, thrower);
    // The object leaves the hand after frame 15. The end of the animation counts as well, so a
    // shorter one cannot hold up the throw.
    if (multi_part_model_get_frame(character->models.last_played) > release_frame || !actor_is_animated(character)) {
        thrower.phase = step.next;
    }
}

/// Goes back to rest with the animation of a model.
void rest(Ptr<ActorRecord> character, Thrower& thrower, const Step& step) {
    // The chase action takes up from this state when idle next updates it, and sets out on a new
    // walk.
    thrower.action.state = ActionState::chase_walk_start;
    character_model_play(character_model(thrower.action, step.model), PlayMode::loop, 0.2f);
    character->message = {};
    thrower.phase = step.next;
}

void land(Ptr<ActorRecord> character, Thrower& thrower, const Step& step, const Vec3& place) {
    constexpr Number depth{0x20443C, 2000};  // out of sight
    // This must come before the test for defeat: it sets the next phase and the walk animation,
    // and both have to be overridden when a strong hit was noted.
    rest(character, thrower, step);
    constexpr Number dark{0x1FAC38, 0.1};
    const Vec4 colour{dark, dark, 0, 0};
    particle_burst_request(place, colour, colour);
    scene_frame_move(thrower.thrown_object->frame, {place.x, static_cast<f32>(place.y + depth), place.z});
    named_object_switch_off(thrower.thrown_object);
    if (thrower.is_defeated) {
        thrower.phase = Thrower::defeated;
        character_state_play(thrower.action, CharacterModel::defeat, 0.1f);
    }
}

void fly(Ptr<ActorRecord> character, Thrower& thrower, const Step& step) {
    constexpr f32 hero_radius = 45, object_radius = 35;
    constexpr Number target_radius{0x1FC8B0, 40}, damage{0x1FAC38, 0.1};
    // The flight advances before the object is shown and moved, so it first appears one step along
    // the arc, in the same call that hides the held one.
    arc_motion_step(thrower.flight, *frame_duration);
    named_object_switch_on(thrower.thrown_object);
    named_object_switch_off(thrower.held_object);
    const Vec3 place = thrower.flight.position;
    scene_frame_move(thrower.thrown_object->frame, place);
    take_hit(character, thrower);

    Vec3 hero{};
    hero_bearing_point(hero);
    // The test uses the hero's present position, not the throw target. With radii of 45 and 35,
    // the spheres meet when the centres are about 80 apart.
    const bool hits = collision_shape_spheres_overlap(hero, hero_radius, place, object_radius);
    // A busy hero takes no damage, yet the object still lands on him, since the landing below
    // depends on the overlap alone.
    if (hits && !actor_is_busy(*hero_actor)) {
        (*hero_actor)->message = {.place = place, .source = character, .is_pending = true, .damage = damage};
    }
    if (hits || distance(thrower.throw_target, place) < target_radius) {
        land(character, thrower, step, place);
    }
}

void take_object_away(Ptr<ActorRecord> character, Thrower& thrower, const Step& step) {
    // The pointer may be null, because a character without an object can be hit as well.
    if (thrower.thrown_object && !(thrower.thrown_object->flags & NamedObject::switched_off)) {
        named_object_switch_off(thrower.thrown_object);
    }
    if (!actor_is_animated(character)) {
        thrower.phase = step.next;
    }
}

constexpr Text defeat_effect_suffix{0x204430, "_gone"};  // effect shown when a throwing character is defeated

void fall(Ptr<ActorRecord> character, Thrower& thrower, const Step& step) {
    constexpr Number darkness{0x1FAC38, 0.1}, lighter{0x1FB608, 0.6};
    // Nothing happens until the defeat animation ends. The phase then changes at once, so the
    // event, burst and effect below are started a single time.
    if (actor_is_animated(character)) {
        return;
    }
    thrower.phase = step.next;
    event_post(*health_gone_event, character, 0);
    named_object_switch_off(thrower.thrown_object);
    const f32 dark = darkness, light = lighter;
    particle_burst_request(thrower.action.position, {dark, dark, 0, 0}, {light, light, light, 0});
    effect_part_command(character, defeat_effect_suffix, EffectCommand::start);
    // The models are hidden while the effect plays; the character itself is switched off later, in
    // vanish, when the effect is idle.
    character->shown = ShownAs::nothing;
    scene_frame_hide_models(character->frame);
    focus_target_drop(character);
}

void vanish(Ptr<ActorRecord> character, Thrower& thrower, const Step& step) {
    if (effect_part_is_idle(character, defeat_effect_suffix)) {
        thrower.phase = step.next;
        named_object_switch_off(character);
    }
}

void recover(Ptr<ActorRecord> character, Thrower& thrower, const Step& step) {
    if (!actor_is_animated(character)) {
        rest(character, thrower, step);
    }
}

// It fills the entry of a phase that needs no work.
void nothing(Ptr<ActorRecord>, Thrower&, const Step&) {}

constexpr Step steps[] = {
    {0x58F2D, Thrower::beginning, begin, {}, Thrower::winding_up},
    {0x58FC6, Thrower::idle, idle, {}, Thrower::winding_up},

    {0x59079, Thrower::winding_up, wind_up, CharacterModel::catch_hero, Thrower::turning},
    {0x5923F, Thrower::turning, turn, CharacterModel::launch, Thrower::throwing},
    {0x5939C, Thrower::throwing, throw_object, {}, Thrower::object_flying},
    {0x59422, Thrower::object_flying, fly, CharacterModel::walk, Thrower::idle},

    {0x596F7, Thrower::hit, take_object_away, {}, Thrower::recovering},
    {0x59858, Thrower::recovering, recover, CharacterModel::walk, Thrower::idle},

    {0x59731, Thrower::defeated, fall, {}, Thrower::vanishing},
    {0x5981F, Thrower::vanishing, vanish, {}, Thrower::vanishing},
    {0x598B4, Thrower::Phase(6), nothing},  // it never gets there
};

}  // namespace

GUEST_FUNCTION(sub_00058EE0, throwing_character_update);
void throwing_character_update(Ptr<ActorRecord> character) {
    constexpr Ptr<const u32> steps_of_phases{0x598BC};
    const Ptr<Thrower> thrower = character->controller.as<Thrower>();
    // The steps play models straight away, so none may run before all of them are loaded.
    if (!thrower || !character_model_all_loaded(character, thrower->action)) {
        return;
    }
    if (const Step* step = find_case(steps, steps_of_phases, static_cast<u32>(thrower->phase))) {
        step->take(character, *thrower, *step);
    }
}

}  // namespace title
