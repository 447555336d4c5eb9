// Keeps the sixteen props that a throwing character can hurl at the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// One prop of the pool.
struct ProjectileSlot {
    bool is_armed;      // it can still hit the hero
    f32 recovery_time;  // seconds since the hit; ready again after 1
    f32 age;            // seconds of flight, 0 before the launch
    bool is_flying;
    Ptr<ModelInstance> prop;  // hidden while it is not thrown
};
static_assert(sizeof(ProjectileSlot) == 20);

/// Sixteen props that the throwing character hurls. More may follow.
struct ProjectilePool {
    Ptr<ActorRecord> held_object;  // kept at the thrower's marker object; named as the source of the props' hits
    Ptr<ActorRecord> owner;
    ProjectileSlot slots[16];
    u8 unknown_328[16];
    u32 throw_state;  // 0 to 3
    u32 hand_node;    // node of the thrower's second companion
    u8 unknown_352[4];
    Vec3 marker_place;  // in the world
    u8 unknown_368[28];
    bool skips_blend;  // the held object stands at its new place at once; cleared then
    u8 unknown_397[3];
};
static_assert(offsetof(ProjectilePool, skips_blend) == 396);

inline constexpr Ptr<char> thrower_prop_name{0x207BE8};  // also the suffix of the prop as a level object
inline constexpr Ptr<char> thrower_prop_file{0x207BF0};
inline constexpr Ptr<char> thrower_prop_folder{0x207C08};

/// Creates the sixteen hidden props of a thrower.
inline constexpr Original<void(Ptr<ProjectilePool> pool)> projectile_pool_create{0x000C8C10};

/// Ages one flying prop and tells whether it touches the hero, who is then sent a hit.
inline constexpr Original<bool(Ptr<ProjectileSlot> slot, Ptr<ActorRecord> source)> projectile_pool_test_hit{0x000C8CD0};

/// Tests the flying props each frame and makes spent ones ready again.
inline constexpr Original<void(Ptr<ProjectilePool> pool)> projectile_pool_update{0x000C8DF0};

/// Stores the owner and a value in the pool and sets its throw state to 3.
inline constexpr Original<void(Ptr<ActorRecord> owner, Ptr<ProjectilePool> pool, u32 value)> projectile_pool_set_owner{
    0x000C8E70};

/// Destroys the sixteen props.
inline constexpr Original<void(Ptr<ProjectilePool> pool)> projectile_pool_release{0x000C8F50};

/// Takes all sixteen props out of flight and hides them.
inline constexpr Original<void(Ptr<ProjectileSlot> slots)> projectile_pool_reset{0x000C8F80};

/// Puts the first free prop in flight and returns its instance, or 0 when all are flying.
inline constexpr Original<Ptr<ModelInstance>(Ptr<ProjectileSlot> slots)> projectile_pool_launch{0x000C8FC0};

}  // namespace title
