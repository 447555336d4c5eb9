// Four controllers with slots of their own. The effects that fly belong to the level, or to the callers of the forty
// slots.
#include "title/spells/bolt_slots.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/effects/borrowed_effects.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/particles/particle_burst.h"
#include "title/effects/spells/fire_spell_ball.h"
#include "title/effects/spells/knock_back_spell_cloud.h"
#include "title/effects/sprites/particle_ball.h"
#include "title/maths/matrix_builders.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/spells/bolt_burst.h"
#include "title/spells/effect_flight.h"
#include "title/spells/effect_path.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/named_effects.h"
#include "title/spells/swept_hit_probe.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Flies bolts in four pools of slots: four slots for each of two spells, three for bolts at the
// hero and forty for effects handed in by callers. A slot turns active at launch, ending when its
// bolt strikes or has gone too far, and ready again once the effect is back. A launch that finds
// no ready slot does nothing. The updates move active bolts a step, test the stretch just flown
// and finish what is ending. The two spells share their routines and differ only in a table.
constexpr f32 start_rate = 0.2f, stop_rate = 0.5f;

// ---- Spells 1 and 10 ----

/// What sets the bolts of two spells apart.
struct SpellBolts {
    Ptr<EffectControllerSlot> slots;
    // Their number is also the number of slots, since slots_of sizes its span by this array.
    Ptr<char> names[4];  // of the level's effects
    // Takes the size that launch has chosen. Each spell casts the bolt to its own effect class
    // without a check, so its names must lead to effects of that class.
    void (*set_size)(Ptr<EffectObject> bolt, f32 size);
    Vec4 (*burst_colour)();
};

constexpr SpellBolts knock_back{
    knock_back_slots,
    {Text{0x20A974, "knock 1"}, Text{0x20A968, "knock 2"}, Text{0x20A95C, "knock 3"}, Text{0x20A950, "knock 4"}},
    [](Ptr<EffectObject> bolt, f32 size) { knock_back_spell_cloud_scatter(bolt.as<KnockBackSpellCloud>(), size); },
    [] {
        return Vec4{0, 0.5f, 1, 1};
    }};

constexpr SpellBolts fire{
    fire_slots,
    {Text{0x20AC58, "fire 1"}, fire_effect_2_name, Text{0x20AC30, "fire 3"}, Text{0x20AC1C, "fire 4"}},
    [](Ptr<EffectObject> bolt, f32 size) { fire_spell_ball_set_intensity(bolt.as<FireSpellBall>(), size); },
    [] {
        constexpr Number faint{0x1FABE4, 0.2};
        return Vec4{faint, faint, 1, 1};
    }};

std::span<EffectControllerSlot> slots_of(const SpellBolts& spell) {
    return items(spell.slots, std::size(spell.names));
}

void launch(const SpellBolts& spell, Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, bool use_strength,
            AnyCallback hit_routine, u32 hit_argument, f32 speed) {
    constexpr Number least_strength{0x1FABE4, 0.2};
    constexpr f32 usual_size = 0.2f;
    EffectControllerSlot* slot = effect_flight_find_ready(slots_of(spell));
    if (!slot) {
        return;
    }
    // A strength counts only with use_strength set and from 0.2 upwards: 0.5 gives size 0.5, but
    // 0.1, or 0.5 without the flag, gives 0.2.
    spell.set_size(slot->effect, use_strength && strength >= least_strength ? strength : usual_size);
    effect_spawn_launch(caster, *slot, offset, nullptr, hit_routine, hit_argument, speed, EffectControllerSlot::homing,
                        launch_range);
    effect_flight_begin(*slot, start_rate);
}

// Moves one bolt by a step and tests the line from its old to its new point; place is read only
// after a strike.
void fly(const SpellBolts& spell, EffectControllerSlot& slot) {
    Vec3 from, to, place;
    effect_flight_move(slot, from, to);
    const bool has_struck = effect_flight_strikes(slot, from, to, &place);
    if (has_struck) {
        const Vec4 colour = spell.burst_colour();
        particle_burst_request(place, colour, colour);
    }
    // A strike and the end of the range stop the bolt alike, but only a strike leaves a burst. The
    // rate goes through spell_stop_rate here, while the forty slots use it unchanged.
    if (has_struck || effect_flight_is_too_far(slot, to)) {
        effect_flight_end(slot, EffectCommand::stop, spell_stop_rate(stop_rate));
    }
}

void update(const SpellBolts& spell) {
    // The lambda binds the spell, so that the shared flight routine can call fly with nothing but
    // a slot.
    effect_flight_update(slots_of(spell), spell.names, [&](EffectControllerSlot& slot) { fly(spell, slot); });
}

}  // namespace

GUEST_FUNCTION(sub_000E77B0, knock_back_slot_init);
void knock_back_slot_init() {
    effect_flight_reset(slots_of(knock_back));
}

GUEST_FUNCTION(sub_000E77F0, knock_back_slot_launch);
void knock_back_slot_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, u32 use_strength,
                            AnyCallback hit_routine, u32 hit_argument, f32 speed) {
    launch(knock_back, caster, offset, strength, use_strength, hit_routine, hit_argument, speed);
}

GUEST_FUNCTION(sub_000E7910, knock_back_slot_update);
void knock_back_slot_update() {
    update(knock_back);
}

GUEST_FUNCTION(sub_000E9F40, fire_slot_init);
void fire_slot_init() {
    effect_flight_reset(slots_of(fire));
}

GUEST_FUNCTION(sub_000E9F80, fire_slot_launch);
void fire_slot_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, u32 use_strength,
                      AnyCallback hit_routine, u32 hit_argument, f32 speed) {
    launch(fire, caster, offset, strength, use_strength, hit_routine, hit_argument, speed);
}

GUEST_FUNCTION(sub_000EA0A0, fire_slot_update);
void fire_slot_update() {
    update(fire);
}

// ---- Bolts at the hero ----

namespace {

// Row i names the effects of slot i. hero_aimed_slot_update walks rows and slots in step, so both
// must keep the same number and order.
constexpr struct {
    Ptr<char> first_effect, second_effect;
} aimed_names[] = {{Text{0x20ABE0, "lob a1"}, Text{0x20ABD4, "lob b1"}},
                   {Text{0x20ABF8, "lob a2"}, Text{0x20ABEC, "lob b2"}},
                   {Text{0x20AC10, "lob a3"}, Text{0x20AC04, "lob b3"}}};

std::span<HeroAimedSlot> all_aimed() {
    return hero_aimed_slots;
}

/// The part of the slot that the flight routines know.
EffectControllerSlot& flight_of(HeroAimedSlot& slot) {
    // Only the first 120 bytes of the slot are flight data. An EffectControllerSlot is longer, and
    // its tail falls on home and the two effect pointers, so the state and the effect of these
    // bolts must be taken from the fields of HeroAimedSlot, not through this view.
    return *Ptr<HeroAimedSlot>::of(slot).as<EffectControllerSlot>();
}

constexpr Ptr<u32> aimed_companion_turn{0x349FF4};  // 0 or 1: suffix of the next companion

/// 0: the next bolt at the hero flies with its first effect and a companion.
constexpr Ptr<u32> aimed_uses_second_effect{0x349FF0};

/// Behind the name of who shoots; taken in turns.
constexpr Array<const Ptr<char>, 2> aimed_companion_suffixes{0x21AE9C};

// Fixes the look for one flight, so a later change of the choice does not touch bolts in the air.
// It reads the aiming actor from the flight and therefore has to run after effect_spawn_launch.
void choose_effect(HeroAimedSlot& slot) {
    slot.flying_effect = *aimed_uses_second_effect ? slot.second_effect : slot.first_effect;
    slot.companion = nullptr;
    if (!*aimed_uses_second_effect) {
        // Without a shooter the bolt flies without a companion, but the turn still passes from 0
        // to 1 or back.
        if (const Ptr<ActorRecord> shooter = flight_of(slot).aiming_actor) {
            slot.companion = named_object_find_part(shooter, aimed_companion_suffixes[*aimed_companion_turn]);
        }
        *aimed_companion_turn = *aimed_companion_turn == 0;
    }
}

/// Whether the bolt has struck the hero or run into something that does not let it through.
bool hits(HeroAimedSlot& slot, const Vec3& from, const Vec3& to, Vec3& place) {
    constexpr f32 radius = 10;
    constexpr Behaviour lets_bolts_through{40};
    EffectControllerSlot& flight = flight_of(slot);

    Vec4 point{to.x, to.y, to.z, 1};
    {
        // Lives only for the probe; the block closes before the path test below.
        const TestedEffect tested(flight);
        if (swept_hit_probe_run(slot.flying_effect, from, to, &point, 0)) {
            place = point.xyz();
            return true;
        }
    }
    SegmentHit hit{};
    // Something hit without an object still stops the bolt; an object stops it unless its
    // behaviour state is 40.
    if (!effect_path_hit_test(from, to, radius, flight.aiming_actor, hit) ||
        (hit.object && hit.object->behaviour_state == lets_bolts_through)) {
        return false;
    }
    place = hit.point;
    // Called here for hits of the path test only; a hit of the probe above has already returned.
    if (flight.hit_routine) {
        flight.hit_routine.as<StrikeHitRoutine>()(hit.point, hit.object, flight.hit_argument);
    }
    return true;
}

void burst(const HeroAimedSlot& slot, const Vec3& place) {
    constexpr Vec4 colour{0.5f, 0.5f, 0, 1};
    particle_burst_request(place, colour, colour);
    if (slot.companion) {
        // fly has already moved the effect to the end of the step, so the sound plays there, while
        // the particles appear at the point of the hit.
        scene_frame_place(slot.companion->frame, scene_frame_world(slot.flying_effect));
        object_sound_attach(slot.companion.as<ObjectSound>());
    }
}

constexpr Ptr<f32> aimed_spin_angle{0x349FF8};  // radians; of all bolts at the hero

void fly(HeroAimedSlot& slot) {
    constexpr Number spin{0x1FAC38, 0.1};
    // Read before the step, because placing the effect below overwrites the old position that the
    // hit test starts from.
    const Vec3 from = scene_frame_world(slot.flying_effect).translation();
    EffectControllerSlot& flight = flight_of(slot);
    effect_path_step(flight);
    Mat4 place;
    effect_path_get_matrix(flight, place);
    // The angle is shared and grows by 0.1 for each flying bolt, not once per update: with three
    // in the air it gains 0.3 per update, and neighbours are turned 0.1 apart.
    mat4_rotate_z(place, *aimed_spin_angle);
    *aimed_spin_angle += spin;
    scene_frame_place(slot.flying_effect, place);

    Vec3 hit_place;
    const bool has_hit = hits(slot, from, place.translation(), hit_place);
    if (has_hit) {
        burst(slot, hit_place);
    }
    if (has_hit || effect_flight_is_too_far(flight, place.translation())) {
        // Only marks the slot; the next update gives the effect back, so it stays in place until
        // then.
        slot.state = EffectSlotState::ending;
    }
}

}  // namespace

GUEST_FUNCTION(sub_000E9A60, hero_aimed_slot_init);
void hero_aimed_slot_init() {
    effect_spawn_add_user();
    for (HeroAimedSlot& slot : all_aimed()) {
        // Null makes the next update look the effects up again by name.
        slot.first_effect = slot.second_effect = nullptr;
        slot.companion = nullptr;
        slot.state = EffectSlotState::ready;
    }
    *aimed_uses_second_effect = 0;
}

GUEST_FUNCTION(sub_000E9AC0, hero_aimed_slot_set_effect);
u32 hero_aimed_slot_set_effect(u32 second_effect) {
    // Stored as given: 0 selects the first effect with a companion, anything else the second
    // effect alone.
    return *aimed_uses_second_effect = second_effect;
}

GUEST_FUNCTION(sub_000E9AD0, hero_aimed_slot_launch);
// Strength and flag are ignored; the parameters otherwise match those of the two spell launches.
void hero_aimed_slot_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32, u32, AnyCallback hit_routine,
                            u32 hit_argument, f32 speed) {
    constexpr Number head_start{0x1FC8B0, 40};
    // Both effects must have been found, so nothing can be launched before an update has looked
    // them up.
    const auto slot = std::ranges::find_if(all_aimed(), [](const HeroAimedSlot& candidate) {
        return candidate.first_effect && candidate.second_effect && candidate.state == EffectSlotState::ready;
    });
    if (slot == all_aimed().end()) {
        return;
    }
    EffectControllerSlot& flight = flight_of(*slot);
    effect_spawn_launch(caster, flight, offset, *hero_actor, hit_routine, hit_argument, speed,
                        EffectControllerSlot::lobbed, launch_range);
    // Added to what the launch left there, and before the first matrix is taken from the path.
    flight.travelled += head_start;
    choose_effect(*slot);
    Mat4 place;
    effect_path_get_matrix(flight, place);
    // The former parent is kept, because effect_give_back needs it when the flight is over.
    slot->home = effect_borrow(slot->flying_effect, place);
    slot->state = EffectSlotState::active;
}

GUEST_FUNCTION(sub_000E9C30, hero_aimed_slot_update);
void hero_aimed_slot_update() {
    const auto* names = aimed_names;
    for (HeroAimedSlot& slot : all_aimed()) {
        // Repeated at every update while the first effect is missing. Once that is found, the
        // second is not looked up again.
        if (!slot.first_effect) {
            slot.first_effect = named_effect_find_frame(names->first_effect).as<EffectObject>();
            slot.second_effect = named_effect_find_frame(names->second_effect).as<EffectObject>();
        }
        // Advances for every slot, found or not, to keep the rows in step with the slots.
        ++names;
        if (slot.state == EffectSlotState::active) {
            fly(slot);
        } else if (slot.state == EffectSlotState::ending) {
            effect_give_back(slot.flying_effect, slot.home);
            slot.state = EffectSlotState::ready;
        }
    }
}

// ---- The forty slots ----

namespace {

std::span<BoltSlot> all_bolts() {
    return bolt_slots;
}

/// The flight's own state leads; the slot tells it to the title.
void note_state(BoltSlot& slot) {
    // Has to follow every flight call that may change the state, since launch, update and
    // bolt_slot_is_idle look only at the slot's copy.
    slot.state = EffectSlotState(slot.flight.state);
}

bool has_fallen_through_floor(const RoomRecord& room, const Vec3& place) {
    constexpr Text bolt_floor_room_name{0x20A920, "r9"};  // room in which bolts end below bolt_floor_height
    constexpr Number bolt_floor_height{0x20A91C, -500};   // Y at which a bolt ends in the room bolt_floor_room_name
    return text_equals(room.frame->name, bolt_floor_room_name) && place.y < bolt_floor_height;
}

/// Whether the bolt's way is over. Close to where it started it hits nothing.
bool has_ended(BoltSlot& slot, const Vec3& from, const Vec3& to) {
    // Squared like the distance it is compared with: 2500 stands for 50 units, so a bolt 40 units
    // from its start (1600) is not yet tested. The range below, 25000000, is 5000 squared and
    // agrees with the range in bolt_slot_launch.
    constexpr Number harmless_way_squared{0x204400, 2500};
    // Squared distance from its start at which a bolt of the forty slots ends.
    constexpr Number bolt_range_squared{0x20A918, 25000000};
    const f64 way_squared = distance_squared(slot.flight.start.xyz(), to);
    const Ptr<RoomRecord> room = room_find_by_frame(slot.flight.effect);
    // Ends the bolt without a burst, and before the hit test.
    if (room && has_fallen_through_floor(*room, to)) {
        return true;
    }
    // In a room that is not active, or outside any room, the bolt strikes nothing and flies on
    // until its range ends it.
    if (room && room->is_active && way_squared > harmless_way_squared) {
        Vec3 place;
        if (effect_flight_strikes(slot.flight, from, to, &place)) {
            bolt_burst_start(place);
            return true;
        }
    }
    return way_squared > bolt_range_squared;
}

}  // namespace

GUEST_FUNCTION(sub_000E6D50, bolt_slot_init);
void bolt_slot_init() {
    effect_spawn_add_user();
    for (BoltSlot& slot : all_bolts()) {
        slot.state = EffectSlotState::ready;
        slot.flight.effect = nullptr;
    }
}

GUEST_FUNCTION(sub_000E6D80, bolt_slot_launch);
// The effect must not be null and must be a ParticleBall, as it is cast and used without a check.
// A caster outside any room launches nothing.
void bolt_slot_launch(Ptr<SceneFrame> caster, Ptr<EffectObject> effect, AnyCallback hit_routine, u32 hit_argument,
                      f32 speed) {
    constexpr f32 range = 5000;
    const auto slot = std::ranges::find(all_bolts(), EffectSlotState::ready, &BoltSlot::state);
    const Ptr<RoomRecord> room = room_find_by_frame(caster);
    if (slot == all_bolts().end() || !room) {
        return;
    }
    EffectControllerSlot& flight = slot->flight;
    effect_spawn_launch(caster, flight, nullptr, nullptr, hit_routine, hit_argument, speed,
                        EffectControllerSlot::ahead_of_caster, range);
    // The acceleration comes from the effect itself, so bolts launched at the same speed can fly
    // differently.
    effect_path_set_acceleration(flight, static_cast<f32>(particle_ball_get_launch_value(effect.as<ParticleBall>())));
    flight.aiming_actor = nullptr;  // nobody is safe from these
    flight.effect = effect;
    // The flight begins in the frame of the caster's room. The state is copied right after it, or
    // the slot would still count as ready and be taken again.
    effect_flight_begin_in(room->frame, flight, start_rate);
    note_state(*slot);
}

GUEST_FUNCTION(sub_000E6E90, bolt_slot_update);
void bolt_slot_update() {
    for (BoltSlot& slot : all_bolts()) {
        if (slot.state == EffectSlotState::active) {
            Vec3 from, to;
            effect_flight_move(slot.flight, from, to, true);
            if (has_ended(slot, from, to)) {
                effect_flight_end(slot.flight, EffectCommand::stop, stop_rate);
                // The slot stays taken while it is ending; later updates ask effect_flight_return
                // until it reports that the effect is back.
                note_state(slot);
            }
        } else if (slot.state == EffectSlotState::ending && effect_flight_return(slot.flight)) {
            note_state(slot);
        }
    }
}

GUEST_FUNCTION(sub_000E7090, bolt_slot_is_idle);
bool bolt_slot_is_idle(Ptr<EffectObject> effect) {
    // The first match is the latest flight. Launch takes the lowest ready slot, so a finished
    // flight that still names this effect can only lie further back.
    const auto slot = std::ranges::find(all_bolts(), effect, [](const BoltSlot& bolt) { return bolt.flight.effect; });
    // A null effect, and one that no slot names, count as idle; an ending flight does not.
    return !effect || slot == all_bolts().end() || slot->state == EffectSlotState::ready;
}

}  // namespace title
