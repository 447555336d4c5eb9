// Keeps the sixteen props that a throwing character can hurl at the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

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
