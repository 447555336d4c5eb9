// The props that a throwing character hurls: hidden, in flight, or spent for a second after a hit.
#include "title/creatures/projectile_pool.h"

#include "title/actors/actor_record.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/hero_request.h"
#include "title/files/file_path.h"
#include "title/models/model_instance.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

// Cycles a fixed set of slots through free, flying and spent, so that throws reuse props created
// once. Creation reads the owner's frame, so the owner must be set first. A launch claims a free
// slot and hands out its prop; the per-frame update then ages the slot and tests the prop's place
// against the hero's. A miss frees the slot when its lifetime ends, whereas a hit disarms it and
// frees it after a short recovery.
GUEST_FUNCTION(sub_000C8C10, projectile_pool_create);
void projectile_pool_create(Ptr<ProjectilePool> pool) {
    const FileFolder folder(Text{0x207C08, "props\\"});
    const Ptr<SceneFrame> room = scene_frame_parent(pool->owner->frame);
    for (ProjectileSlot& slot : pool->slots) {
        // Fields left out of the initializer become zero, so the slot starts out not flying, with
        // age 0.
        slot = {.is_armed = true,
                .prop = model_instance_create(thrower_prop_name, Text{0x207BF0, "thrown prop"}, ModelLoading::queued)};
        if (slot.prop) {
            scene_frame_change_parent(slot.prop, room);
            scene_frame_set_visible(slot.prop, false);
            scene_frame_place(slot.prop, identity);
        }
    }
    pool->unknown_340 = 0;
}

GUEST_FUNCTION(sub_000C8E70, projectile_pool_set_owner);
void projectile_pool_set_owner(Ptr<ActorRecord> owner, Ptr<ProjectilePool> pool, u32 value) {
    pool->throw_state = ProjectilePool::resting;
    pool->owner = owner;
    pool->value = value;
}

// The slots keep their pointers after this, so the pool must be created again before further use.
GUEST_FUNCTION(sub_000C8F50, projectile_pool_release);
void projectile_pool_release(ProjectilePool& pool) {
    for (const ProjectileSlot& slot : pool.slots) {
        if (slot.prop) {
            scene_frame_destroy(slot.prop);
        }
    }
}

GUEST_FUNCTION(sub_000C8FC0, projectile_pool_launch);
Ptr<ModelInstance> projectile_pool_launch(Ptr<ProjectileSlot> slots) {
    for (ProjectileSlot& slot : items(slots, projectile_limit)) {
        if (!slot.is_flying) {
            slot.is_flying = true;
            // Starts above zero because the hit test skips slots of age 0, which would then never
            // expire.
            slot.age = *frame_duration;
            return slot.prop;
        }
    }
    return nullptr;
}

static void hide(const ProjectileSlot& slot) {
    if (slot.prop) {
        scene_frame_set_visible(slot.prop, false);
    }
}

GUEST_FUNCTION(sub_000C8F80, projectile_pool_reset);
void projectile_pool_reset(Ptr<ProjectileSlot> slots) {
    for (ProjectileSlot& slot : items(slots, projectile_limit)) {
        slot.is_flying = false;
        slot.recovery_time = 0;
        slot.age = 0;
        hide(slot);
    }
}

GUEST_FUNCTION(sub_000C8CD0, projectile_pool_test_hit);
bool projectile_pool_test_hit(ProjectileSlot& slot, Ptr<ActorRecord> source) {
    constexpr f32 lifetime = 4;  // seconds
    constexpr Number radius{0x1FABB8, 100}, damage{0x1FAC38, 0.1};
    if (!(slot.age > 0) || !slot.prop) {
        return false;
    }
    slot.age += *frame_duration;
    // Age exactly 4 still counts as flight. The slot stays armed here, so it can be launched again
    // at once.
    if (!(slot.age <= lifetime)) {
        hide(slot);
        slot.is_flying = false;
        slot.age = 0;
        return false;
    }
    const Vec3 place = scene_frame_world(slot.prop).translation();
    // Strict comparison: a distance of exactly 100 is a miss.
    if (!(radius > distance(place, hero_position()))) {
        return false;
    }
    hero_request_hit(place, source, damage);
    return true;
}

GUEST_FUNCTION(sub_000C8DF0, projectile_pool_update);
void projectile_pool_update(Ptr<ProjectilePool> pool) {
    constexpr f32 recovery = 1;  // seconds
    for (ProjectileSlot& slot : pool->slots) {
        if (!slot.is_flying) {
            slot.recovery_time = 0;
        } else if (slot.is_armed) {
            // A hit returns true and disarms the slot; recovery starts counting on the next
            // update.
            slot.is_armed = !projectile_pool_test_hit(slot, pool->held_object);
        } else if ((slot.recovery_time += *frame_duration) > recovery) {
            // Leaving out is_flying and recovery_time clears them, while the prop must be carried
            // over or its pointer would be lost.
            slot = {.is_armed = true, .age = slot.age, .prop = slot.prop};
            hide(slot);
        }
    }
}

}  // namespace title
