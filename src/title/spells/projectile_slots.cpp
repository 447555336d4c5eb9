// Projectiles that the level's effects shoot, and that seize the hero when they reach him.
#include "title/spells/projectile_slots.h"

#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/collision/oriented_box_overlap.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/scene/scene_frame.h"
#include "title/spells/effect_flight.h"
#include "title/spells/effect_spawn.h"
#include "title/system/game_state.h"

namespace title {

namespace {

// Shoots projectiles from a caster and lets them seize the hero. A launch fills a ready slot and
// starts it at twice the given speed; the update hands the slots, their effect names and the
// flight step to effect_flight_update. The step tests the hero first, then other hits, then the
// distance. Reaching a hero who is not busy leaves a pending message in his record that names the
// aiming actor.
constexpr Ptr<char> effect_names[] = {first_projectile_name, Text{0x20BF60, "projectile 2"},
                                      Text{0x20BF74, "projectile 3"}};

// Half sizes, so the box around a projectile measures 120 by 120 by 100, the last along its own z
// axis.
constexpr Number half_width{0x1FAC54, 60}, half_length{0x1FABD0, 50};

// The length comes from the list of names, which keeps slots and names equal in number.
auto all_projectiles() {
    return launched_projectiles.first(std::size(effect_names));
}

bool touches_hero(const Mat4& place) {
    const Ptr<ActorRecord> hero = *hero_actor;
    if (!hero || !hero->frame) {
        return false;
    }
    const Vec3 half_extents{static_cast<f32>(half_width), static_cast<f32>(half_width), static_cast<f32>(half_length)};
    // The projectile's place is brought into the space of the hero's body, where his own box needs
    // no turning. Without a hero or his frame the answer is false, and the flight goes on to its
    // other tests.
    return oriented_box_overlap_test(hero->volume.half_extents, place * rigid_inverse(actor_body_place(*hero)),
                                     half_extents);
}

void fly(LaunchedProjectile& projectile) {
    Vec3 from, to;
    effect_flight_move(projectile, from, to);
    if (touches_hero(scene_frame_world(projectile.effect))) {
        // A busy hero gets no message and the projectile flies on. As it still touches him, the
        // tests for other hits and for distance are passed over in this frame. The hero cannot be
        // null here, because touches_hero has checked him.
        if (!actor_is_busy(*hero_actor)) {
            (*hero_actor)->message = {.source = projectile.aiming_actor, .is_pending = true};
            effect_flight_end(projectile, EffectCommand::stop, 1);
        }
    } else if (effect_flight_has_hit(projectile, from, to)) {
        effect_flight_end(projectile, EffectCommand::stop, 1);
    } else if (effect_flight_is_too_far(projectile, to)) {
        // A projectile that met nothing is ended with hold, where one that struck gets stop.
        effect_flight_end(projectile, EffectCommand::hold, 1);
    }
}

}  // namespace

GUEST_FUNCTION(sub_000F5530, projectile_slots_init);
void projectile_slots_init() {
    effect_flight_reset(all_projectiles());
}

GUEST_FUNCTION(sub_000F5560, projectile_slots_launch);
void projectile_slots_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32, u32, AnyCallback hit_routine,
                             u32 hit_argument, f32 speed) {
    LaunchedProjectile* const ready = effect_flight_find_ready(all_projectiles());
    if (!ready) {
        return;
    }
    *launch_source = scene_frame_world(caster);
    *launch_source_is_set = 1;
    // The caster's place stands in launch_source, and its mark is raised just for the length of
    // this call. The speed is doubled, so 300 flies at 600.
    effect_spawn_launch(caster, *ready, offset, nullptr, hit_routine, hit_argument, 2 * speed,
                        EffectControllerSlot::ahead_of_caster, launch_range);
    *launch_source_is_set = 0;
    ready->launch_height = launch_source->translation().y;
    // The height is handed over by address, so it lies in the slot, which outlasts this call, and
    // is filled in beforehand.
    effect_flight_begin(*ready, 1, &ready->launch_height);
}

GUEST_FUNCTION(sub_000F5780, projectile_slots_update);
void projectile_slots_update() {
    effect_flight_update(all_projectiles(), effect_names, fly);
}

}  // namespace title
