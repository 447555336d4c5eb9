// What the hero touches while he moves. The game runs its own code for it, which knows what hurts; this is for other
// titles.
#include "title/hero/touching/contact_notice.h"

#include "guest/substitute.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/characters/attackers/cloud_puffer.h"
#include "title/characters/character_states.h"
#include "title/characters/patrols/changeling.h"
#include "title/creatures/crab.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/sprites/particle_ball.h"
#include "title/effects/sprites/particle_vent.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/walking/locomotion.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/value_reading.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

/// Harm that a touched object does.
struct Hit {
    // notify() compares this number with the first parameter of each binding of the hit event, so
    // the values are part of the level data's contract. Crabs, guards, changelings and cloud
    // puffers share by_creature.
    enum Number : s32 { none = -1, by_ball = 0, by_disc = 1, by_creature = 2 };

    // The number alone decides whether there was a hit: notice_contact() skips notify() for none,
    // while a hit with damage 0 is still reported.
    Number number = none;
    f64 damage = 0;
};

constexpr Ptr<f32> particle_ball_damage{0x337FA8};  // damage that particle balls do to the hero

/// Balls of particles hurt him only from their front.
Hit hit_by_effect(Ptr<ActorRecord> touched) {
    constexpr u32 running = 1;
    const auto effect = touched->frame.as<EffectObject>();
    const bool is_disc = touched->frame->type == *particle_vent_node_type;
    // The type is tested first, so the effect's state is read only when the frame really is a vent
    // or a ball. Any state but running is harmless.
    if ((!is_disc && touched->frame->type != *particle_ball_node_type) || effect_object_get_state(effect) != running) {
        return {};
    }
    if (is_disc) {
        return {Hit::by_disc, *particle_vent_damage};
    }
    // The vector leads from the ball to the hero, so a positive product with the ball's forward
    // axis means he is in front. With the axis at (0, 0, 1), a hero 2 ahead gives 2 and is hit;
    // one 2 behind gives -2 and is not. Exactly beside it, at 0, he is unharmed too.
    const Vec3 way = actor_position(*hero_actor) - actor_position(touched);
    return dot(way, scene_frame_world(touched->frame).axis(2)) > 0 ? Hit{Hit::by_ball, *particle_ball_damage} : Hit{};
}

Hit hit_by_crab(Ptr<ActorRecord> touched) {
    const auto state = touched->controller.as<CreatureController>()->state;
    // This relies on the order of the states in CreatureController: whatever lies from thrown_back
    // to turning_to_hero, both included, does not bite.
    const bool is_harmless = state >= CreatureController::thrown_back && state <= CreatureController::turning_to_hero;
    return is_harmless ? Hit{} : Hit{Hit::by_creature, *crab_bite_damage};
}

Hit hit_by_nobody(Ptr<ActorRecord>) {
    // Differs from no_hit(): the number is by_creature, so the hero still gets a message and the
    // bindings still fire, only with no damage.
    return {Hit::by_creature, 0};
}

Hit hit_by_character(Ptr<ActorRecord> touched) {
    switch (touched->behaviour_state) {
        case Behaviour::changeling: {
            const auto handler = touched->controller.as<Changeling>();
            // A changeling hurts him only while it is acting; in its other states the touch counts
            // as no hit.
            return handler->state == Changeling::acting ? Hit{Hit::by_creature, *changeling_damage} : Hit{};
        }
        case Behaviour::cloud_puffer:
            return {Hit::by_creature, *cloud_puffer_damage};
        case Behaviour::path_guard:
        case Behaviour::standing_guard:
            return {Hit::by_creature, *guard_hit_damage};
        default:
            return {};
    }
}

Hit no_hit(Ptr<ActorRecord>) {
    return {};
}

using HitBy = Hit (*)(Ptr<ActorRecord>);
// The lookup in group_of() picks by place in this array, which stands beside the five entries of
// contact_notice_entries. Another order would give classes the wrong kind of harm.
constexpr HitBy hits_of_groups[] = {hit_by_effect, hit_by_crab, hit_by_nobody, hit_by_character, no_hit};

/// Jump table: the groups of object classes, by class, and for each group the place of its code.
constexpr Ptr<const u8> contact_groups_of_classes{0x84037};  // from class 25 on
// The five entries of four bytes end at 0x84050, where the bytes for the classes begin. The
// pointer above is set back by 25, so that class 25 reads 0x84037 + 25 = 0x84050 and the class
// number needs no subtraction.
constexpr Ptr<const u32> contact_notice_entries{0x8403C};    // 5

HitBy group_of(const NamedObject& touched) {
    constexpr u32 first_class = 25, last_class = 111;
    const u32 number = touched.class_number;
    // Classes outside 25 to 111 must not reach the byte table, which has no entry for them. They
    // get a null group and end up as no_hit, as does a class whose branch is not found.
    const HitBy* const group =
        number < first_class || number > last_class
            ? nullptr
            : find_ranked(hits_of_groups, contact_notice_entries, contact_groups_of_classes[number]);
    return group ? *group : no_hit;
}

void notify(Ptr<ActorRecord> source, const Hit& hit) {
    const Ptr<ActorRecord> hero = *hero_actor;
    // Cleared first so that nothing of an earlier message stays in the fields not set below. The
    // message is written whether or not a binding matches.
    hero->message = {};
    hero->message.is_pending = true;
    hero->message.source = source;
    hero->message.damage = static_cast<f32>(hit.damage);
    post_to_bindings(*hit_event, [&](const EventBinding& binding) {
        // The parameter is a number with a fraction that is cut off, so 2.0 selects by_creature.
        return binding.target == hero && static_cast<s32>(value_number(binding.first_parameter)) == hit.number;
    });
}

bool notice_contact(Ptr<ContactNotice> notice) {
    const auto controller = notice->mover->controller.as<HeroController>();
    // The scratch area belongs to the current state, so the frame may be stored only on foot; in
    // another state it would overwrite that state's data. It is stored before the early return, so
    // ownerless and harmless things are remembered too.
    if (controller->state == HeroState::on_foot) {
        controller->scratch<HeroLocomotionState>().touched_frame = notice->touched->frame;
    }
    const auto touched = notice->touched->owner.as<ActorRecord>();
    // Things without an owner, and anything touched while the hero is busy, still block him but do
    // no harm.
    if (!touched || actor_is_busy(*hero_actor)) {
        return true;
    }
    const HitBy hit_by = group_of(*touched);
    // A hidden changeling is neither an obstacle nor a danger, so this must return before the hit
    // is worked out. The group is compared first, so behaviour_state is read only from characters.
    if (hit_by == hit_by_character && touched->behaviour_state == Behaviour::changeling &&
        touched->frame->is(SceneFrame::hidden)) {
        return false;
    }
    if (const Hit hit = hit_by(touched); hit.number != Hit::none) {
        notify(touched, hit);
    }
    return true;
}
GUEST_SUBSTITUTE(sub_00083CE0, notice_contact);

}  // namespace

}  // namespace title
