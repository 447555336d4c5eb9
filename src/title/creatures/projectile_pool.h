// Keeps the sixteen props that a throwing character can hurl at the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

constexpr u32 projectile_limit = 16;

/// One prop of the pool.
struct ProjectileSlot {
    b8 is_armed;        // it can still hit the hero
    f32 recovery_time;  // seconds since the hit; hidden and ready again after 1
    f32 age;            // seconds of flight, 0 before the launch
    b8 is_flying;
    Ptr<ModelInstance> prop;  // hidden while it is not thrown
};
static_assert(sizeof(ProjectileSlot) == 20);

/// Sixteen props that the throwing character hurls.
struct ProjectilePool {
    enum ThrowState : u32 {
        aiming = 0,
        launching = 1,
        flying = 2,
        resting = 3,
    };

    Ptr<ActorRecord> held_object;  // kept at the thrower's marker object; named as the source of the props' hits
    Ptr<ActorRecord> owner;
    ProjectileSlot slots[projectile_limit];
    u8 unknown_328[12];
    u32 unknown_340;  // 0 once the props are there
    ThrowState throw_state;
    u32 hand_node;  // node of the thrower's second companion
    u8 unknown_352[4];
    Vec3 marker_place;  // in the world
    Ptr<ModelInstance> flying_prop;
    Vec3 velocity;  // of flying_prop
    u8 unknown_384[12];
    b8 skips_blend;  // the held object stands at its new place at once; cleared then
    u8 unknown_397[3];
    u32 value;  // given with the owner
};
static_assert(sizeof(ProjectilePool) == 404);

/// Creates the sixteen hidden props of a thrower.
void projectile_pool_create(Ptr<ProjectilePool> pool);

/// Ages one flying prop and tells whether it touches the hero, who is then sent a hit.
bool projectile_pool_test_hit(ProjectileSlot& slot, Ptr<ActorRecord> source);

/// Tests the flying props each frame and makes spent ones ready again.
void projectile_pool_update(Ptr<ProjectilePool> pool);

/// Gives the pool its owner and a value, and lets it rest.
void projectile_pool_set_owner(Ptr<ActorRecord> owner, Ptr<ProjectilePool> pool, u32 value);

/// Destroys the sixteen props.
void projectile_pool_release(ProjectilePool& pool);

/// Takes all sixteen props out of flight and hides them.
void projectile_pool_reset(Ptr<ProjectileSlot> slots);

/// Puts the first free prop in flight and returns its instance, or 0 when all are flying.
Ptr<ModelInstance> projectile_pool_launch(Ptr<ProjectileSlot> slots);

inline constexpr Text thrower_prop_name{0x207BE8, "prop"};  // also the suffix of the prop as a level object

}  // namespace title
