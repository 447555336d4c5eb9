// Turns one part of a character's model, such as the head, toward the hero.
#include "title/actors/node_turn.h"

#include <algorithm>

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/collision/collision_geometry.h"
#include "title/maths/angles.h"
#include "title/models/animation/pose_object.h"
#include "title/scene/scene_frame.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"

namespace title {

// While on, the node follows the hero. Once off, it returns by 0.2 in each call: from 0.5 to 0.3,
// 0.1 and 0. The call after that clears the overrides and marks the node as released, and later
// calls leave it to the animation.
GUEST_FUNCTION(sub_000AA580, node_turn_update);
void node_turn_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action, bool on) {
    constexpr Number step{0x1FABE4, 0.2};
    constexpr Ptr<const f32> least = negative_node_turn_limit, most{0x20458C};
    f32& angle = action->node_angle;
    if (on) {
        action->node_is_released = false;
    } else if (action->node_is_released) {
        return;
    } else if (angle == 0) {
        action->node_is_released = true;
        pose_object_clear_node_overrides(character->models.pose);
        return;
    }
    const f32 target = on ? node_turn_angle_to_hero(character) : 0;
    // Within one step of the target the angle takes its exact value. This prevents trembling
    // around it and lets the test for 0 above succeed.
    if (target - step > angle) {
        angle = static_cast<f32>(angle + step);
    } else if (target + step < angle) {
        angle = static_cast<f32>(angle - step);
    } else {
        angle = target;
    }
    // A hero far to the side or behind leaves the node at its limit: a target of 3 radians ends at
    // 0.8.
    angle = static_cast<f32>(std::clamp<f64>(angle, *least, *most));
    node_turn_show(character, static_cast<s32>(action->turning_node), angle);
}

f32 node_turn_angle_to_hero(Ptr<ActorRecord> character) {
    Vec3 way = actor_position(*hero_actor) - actor_position(character);
    way.y = 0;
    normalise(way);
    // Rotating the direction into the character's own space makes 0 mean straight ahead.
    way = unrotate(way, scene_frame_world(character->frame));
    const f64 heading = actor_heading_from_direction(way.x, way.z);
    // Headings beyond half a turn become negative, so 350 degrees gives -10 and the node takes the
    // short way.
    return static_cast<f32>(heading > half_turn ? heading - full_turn : heading);
}

void node_turn_show(Ptr<ActorRecord> character, s32 node, f32 angle) {
    Mat4 turn = identity;
    collision_geometry_turn_matrix(turn, {0, 1, 0, angle}, nullptr);
    const ObjectMemory memory;
    pose_object_set_node_override(character->models.pose, node, turn);
}

}  // namespace title
