// Lets the hero throw the companion that comes back to him.
#include "title/hero/carrying/follower_throw.h"

#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hero/carrying/thrown_object.h"
#include "title/models/animation/anim_play_record.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

// The release hangs on a frame of this animation and not on a time, so it stays in step with the
// hand when throwing_rate changes.
GUEST_FUNCTION(sub_00097620, follower_throw_enter);
void follower_throw_enter(Ptr<ActorRecord>, FollowerThrow& follower_throw) {
    hero_play_at(HeroModel::throwing, PlayMode::once, hero_models[HeroModel::throwing].rate * throwing_rate);
    // follower_throw_step releases only while this is false, so a value left from an earlier throw
    // would keep the item in his hand.
    follower_throw.is_released = false;
}

/// The item leaves his hand and flies straight ahead.
static void release(Ptr<ActorRecord> hero, FollowerThrow& follower_throw) {
    constexpr f32 speed = 750;
    const Ptr<NamedObject> follower = *hero_follower;

    // Set before the test for a missing item: without one, nothing is tried again and the
    // animation simply plays out.
    follower_throw.is_released = true;
    if (!follower) {
        return;
    }
    Mat4 place = scene_frame_world(hero->frame);
    *follower_velocity = rotate({0, 0, speed}, place);
    // The right side still needs the hero's own translation in the matrix. Afterwards it holds his
    // rotation with the position of the hand.
    place.translation() = transform(hero_node_place(hero, follower_throw.hand_node), place);

    scene_frame_place(follower->frame, place);
    scene_frame_change_parent(follower->frame, scene_frame_parent(hero->frame));
    scene_frame_skip_blend(follower->frame);
    named_object_switch_on(follower);
    *follower_phase = FollowerPhase::flying;
    *follower_flight_time = 0;
}

GUEST_FUNCTION(sub_00097660, follower_throw_step);
bool follower_throw_step(Ptr<ActorRecord> hero, FollowerThrow& follower_throw) {
    constexpr Number release_frame{0x1FB5B0, 16};
    // A step may jump over frame 16, for example from 15.2 to 16.4, so equality would not do.
    if (!follower_throw.is_released && actor_animation_frame(hero) >= release_frame) {
        release(hero, follower_throw);
    }
    return !actor_is_animated(hero);
}

}  // namespace title
