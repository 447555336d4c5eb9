// The hero stands and steps with his back to a wall.
#include "title/hero/climbing/back_to_wall.h"

#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/climbing/wall_placement.h"
#include "title/hero/controller.h"
#include "title/hero/part_table.h"
#include "title/models/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

#include <algorithm>

#include "guest/substitute.h"

namespace title {

GUEST_FUNCTION(sub_00081700, hero_back_to_wall_enter);
void hero_back_to_wall_enter(Ptr<ActorRecord>, Ptr<HeroController> controller) {
    constexpr u32 kept_parts = 0x7F8, wall_parts = 4;
    enum Mode : u8 { with_animation = 0, without_animation = 1 };

    hero_part_table_set_mask((*hero_part_mask & kept_parts) | wall_parts);
    const WallPlacement& request = controller->wall_placement;
    auto& wall = controller->scratch<HeroWallState>();
    wall.phase = HeroWallState::stepping_to_wall;
    if (request.mode > without_animation) {
        return;
    }
    wall.normal = request.normal;
    wall.placement = request.placement;
    if (request.mode == with_animation) {
        hero_play(HeroModel::at_wall, PlayMode::once_backward);
    }
}

namespace {

using Hero = Ptr<ActorRecord>;
using Wall = HeroWallState;

/// He comes to his place at the wall, at most so far in a frame.
void step_to_wall(Hero hero, Wall& wall) {
    constexpr f64 way = 5;
    Mat4 place = wall.placement;
    const Vec3 present = scene_frame_world(hero->frame).translation();
    const Vec3 rest = wall.placement.translation() - present;
    const f64 distance = length(rest);
    if (distance > way) {
        place.translation() = present + rest * static_cast<f32>(way / distance);
    } else if (multi_part_model_is_playing(hero->models.last_played) != PlayMode::once_backward) {
        wall.phase = Wall::standing;
        hero_play(HeroModel::at_wall, PlayMode::loop);
    }
    scene_frame_place(hero->frame, place, true);
}

/// The stick takes him to a side, or away from the wall.
void stand(Hero hero, HeroController& controller, Wall& wall) {
    constexpr f32 least_push = 0.5f;
    const Mat4& place = scene_frame_world(hero->frame);
    const Vec3 stick = unrotate(stick_direction(), place);
    wall.peek_side = 0;
    if (stick.z > least_push) {
        controller.state = HeroState::start_on_foot;
    } else if (std::abs(stick.x) > least_push) {
        const bool is_first = stick.x < 0;
        wall.move_direction = place.axis(0) * (is_first ? -1.0f : 1.0f);
        wall.playing_slot = is_first ? HeroModel::wall_step : HeroModel::second_wall_step;
        hero_play(HeroModel(wall.playing_slot), PlayMode::once);
        wall.phase = Wall::stepping;
    }
}

/// One step along the wall, which ends early where there is no more wall.
void step(Hero hero, Ptr<HeroController> controller, Wall& wall) {
    const bool is_first = wall.playing_slot == HeroModel::wall_step;
    const f64 length_of_step = length(controller->wall_step_offsets[is_first ? 0 : 1]);
    const PropModelSlot& model = hero_models[wall.playing_slot];
    const f64 seconds = model.rate ? f64{model.last_frame} / model.rate : 0;

    Mat4 place = scene_frame_world(hero->frame);
    place.translation() +=
        wall.move_direction * static_cast<f32>(seconds == 0 ? 0 : length_of_step * *frame_duration / seconds);
    WallPlacement found{};
    const bool has_wall = hero_wall_placement_probe(hero, controller, found, -1, place);
    if (has_wall) {
        scene_frame_place(hero->frame, found.placement, true);
    }
    if (!has_wall || !hero_is_animated(hero)) {
        wall.phase = Wall::standing;
        hero_play(HeroModel::at_wall, PlayMode::loop);
    }
}

void act_at_wall(Hero hero, Ptr<HeroController> controller) {
    auto& wall = controller->scratch<HeroWallState>();
    switch (wall.phase) {
        case Wall::stepping_to_wall:
            step_to_wall(hero, wall);
            break;
        case Wall::stepping:
            step(hero, controller, wall);
            break;
        default:
            stand(hero, *controller, wall);
            break;
    }
}
GUEST_SUBSTITUTE(sub_00091C70, act_at_wall);

}  // namespace

}  // namespace title
