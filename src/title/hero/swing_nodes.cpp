// What hangs loosely on the hero swings to the outside of his curves.
#include "title/hero/swing_nodes.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/collision/collision_geometry.h"
#include "title/hero/controller.h"
#include "title/hero/walking/locomotion.h"
#include "title/models/animation/pose_object.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

/// An angle after one frame: it swings with the curve, or comes to rest.
static f32 next_angle(f32 angle, f32 turn, f32 step) {
    constexpr Number least_turn{0x1FAC38, 0.1}, least_turn_back{0x205070, -0.1};
    const f64 swung = turn > least_turn ? angle + step : turn < least_turn_back ? angle - step : angle;
    if (swung != angle) {
        constexpr Number least_swing{0x2058D4, -0.35};    // radians
        constexpr Number greatest_swing{0x2058D0, 0.35};  // radians
        return static_cast<f32>(std::clamp(swung, f64{least_swing}, f64{greatest_swing}));
    }
    return angle + step < 0 ? angle + step : angle - step > 0 ? angle - step : 0;
}

GUEST_FUNCTION(sub_0007D440, hero_swing_nodes_update);
void hero_swing_nodes_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number speed{0x2058D8, 1.2};  // radians a second

    const auto& walk = controller->scratch<HeroLocomotionState>();
    const bool runs = controller->state == HeroState::on_foot && walk.last_gait == HeroLocomotionState::running;
    const auto step = static_cast<f32>(*frame_duration * speed);
    for (int i = 0; i < 4; ++i) {
        f32& angle = controller->swing_angles[i];
        angle = next_angle(angle, runs ? walk.turn : 0, step);
        Mat4 turned = identity;
        collision_geometry_turn_matrix(turned, {0, 0, 1, angle}, nullptr);
        pose_object_set_node_override(hero->models.pose, controller->swing_nodes[i], turned);
    }
}

}  // namespace title
