// How the crab finds its ways: over the grid, at the hero, and back from where he is.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/creatures/crab_movement.h"

#include <algorithm>
#include <limits>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/creatures/crab.h"
#include "title/hero/animations.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/objects/level_box_list.h"
#include "title/objects/timed_object_list.h"
#include "title/obstacles/colliders.h"
#include "title/obstacles/flight_obstacle.h"
#include "title/system/game_state.h"

namespace title {

namespace {

constexpr f32 turn_radius = 100;
constexpr f32 no_limit = std::numeric_limits<f32>::max();

/// Puts the walker back to where the crab stands.
Ptr<WalkerRecord> settled_walker(const CreatureController& crab) {
    walker_set_grid_position(crab.walker, crab.position);
    walker_set_window_centre(crab.walker, crab.position);
    walker_rebuild_window(crab.walker, 1);
    return crab.walker;
}

}  // namespace

GUEST_FUNCTION(sub_00066530, crab_movement_start_wander);
bool crab_movement_start_wander(CreatureController& controller) {
    constexpr f32 speed = 36.8f;
    const Ptr<WalkerRecord> walker = settled_walker(controller);
    if (walker_path_random_distance(walker, controller.position) != PathResult::found) {
        return false;
    }
    walker_motion_set_heading(walker, speed, *frame_duration, turn_radius, no_limit, nullptr);
    return true;
}

GUEST_FUNCTION(sub_000665A0, crab_movement_start_approach);
bool crab_movement_start_approach(CreatureController& controller) {
    constexpr f32 speed = 210, time_limit = 1;
    const Vec3 goal = actor_position(*hero_actor);
    const Ptr<WalkerRecord> walker = settled_walker(controller);
    if (walker_path_near_point(walker, goal, controller.awareness.front_range) != PathResult::found) {
        return false;
    }
    walker_motion_set_target(walker, speed, *frame_duration, turn_radius, time_limit, goal);
    return true;
}

GUEST_FUNCTION(sub_00066750, crab_movement_find_spot);
bool crab_movement_find_spot(const Vec3& direction, const Vec3& origin, Vec3& out) {
    constexpr int tries = 10;
    constexpr f32 margin = 50;
    constexpr Number step_factor{0x1FAD38, 0.1}, step{0x1FABCC, 400}, first{0x1FABB8, 100};
    for (int i = 0; i < tries; ++i) {
        const f32 way = static_cast<f32>((i + 1.0) * step_factor * step + first);
        const Vec3 spot = origin + direction * way;
        if (level_box_list_contains(spot)) {
            out = Vec3{spot.x, spot.y + first, spot.z} + direction * margin;
            return true;
        }
    }
    return false;
}

// How the crab weighs its ways only the game's own code knows. These let it keep away from what struck or bit.

namespace {

Vec3 away_from_hero(const CreatureController& crab) {
    const Vec3 away = crab.position - actor_position(*hero_actor);
    return normalised(Vec3{away.x, 0, away.z});
}

/// How far away the hero is, and in which direction, on the plane.
f64 measure_hero(Ptr<ActorRecord> crab, Ptr<CreatureController>, Vec3& direction) {
    direction = actor_position(crab) - actor_position(*hero_actor);
    direction.y = 0;
    return normalise(direction);
}
GUEST_SUBSTITUTE(sub_00067060, measure_hero);

/// 0: it only tumbles on. 1: it is thrown to a place that the level has for it, when nothing stands in the way. 2: it
/// does not come back from there, because it falls deep or onto something that a spell can switch.
s32 choose_throw(Ptr<ActorRecord> crab, Ptr<CreatureController> controller, CrabThrowTarget& target) {
    constexpr Number deep{0x1FABA8, 200};
    const Vec3& start = controller->position;
    if (!crab_movement_find_spot(away_from_hero(*controller), start, target.place)) {
        return 0;
    }
    const GuestLocal<GatherBuffer> colliders;
    const GuestLocal<SegmentHit> hit;
    collider_gather((start + target.place) * 0.5f, static_cast<f32>(distance(start, target.place) + deep), *colliders,
                    crab);
    if (line_hits(start, target.place, *colliders, *hit)) {
        return 0;
    }
    const bool lands = line_hits(target.place, target.place - Vec3{0, deep, 0}, *colliders, *hit);
    return lands && !(hit->frame && timed_object_is_switched(hit->frame)) ? 1 : 2;
}
GUEST_SUBSTITUTE(sub_00066840, choose_throw);

/// Straight away from the hero, up to a wall or to where it may not stand, and to the middle of a cell of its grid.
/// What a spell can switch gives way.
void find_jump_end(Ptr<ActorRecord> crab, Ptr<CreatureController> controller, Vec3& end) {
    constexpr f32 way = 200, lift = 20, margin = 30;
    const GuestLocal<SegmentHit> hit;
    const Vec3 away = away_from_hero(*controller), start = controller->position, raised = start + Vec3{0, lift, 0};
    f32 free_way = way;
    if (flight_obstacle_find(crab, raised, raised + away * way, *hit) &&
        !(hit->frame && timed_object_is_switched(hit->frame))) {
        free_way = std::max(static_cast<f32>(distance(raised, hit->point)) - margin, 0.0f);
    }
    for (; free_way > 0 && controller->grid && !nav_grid_is_open(controller->grid, start + away * free_way);
         free_way -= margin) {
    }
    end = start + away * std::max(free_way, 0.0f);
    if (controller->grid && free_way > 0) {
        GridCell cell;
        Vec2 middle;
        nav_grid_point_to_cell(controller->grid, end, cell);
        nav_grid_cell_to_world(controller->grid, cell, middle);
        end = {middle.x, end.y, middle.y};
    }
}
GUEST_SUBSTITUTE(sub_00066C30, find_jump_end);

/// It backs off before it comes again. Without room behind it, it turns away on the spot.
void leave_hero(Ptr<ActorRecord>, Ptr<CreatureController> controller) {
    constexpr f32 way = 100, rate = 24, blend = 0.2f;
    const Vec3& push = settled_walker(*controller)->push_direction;
    const Vec3 away = push.x != 0 || push.z != 0 ? normalised(Vec3{push.x, 0, push.z}) : away_from_hero(*controller);
    const Vec3 end = controller->position + away * way;
    const bool has_room = !controller->grid || nav_grid_is_open(controller->grid, end);
    auto& data = controller->data<CrabSlideState>();
    controller->state = CreatureController::moved_by_others;
    if (has_room) {
        data = {.start = controller->position, .end = end, .length = way};
        controller->step = CrabSlideState::sliding;
    } else {
        data = {.start = {heading_of(away), 0, 0}};
        controller->step = CrabSlideState::turning;
    }
    multi_part_model_play_whole(has_room ? controller->walk_model : controller->idle_model, PlayMode::loop, rate,
                                blend);
}
GUEST_SUBSTITUTE(sub_00067190, leave_hero);

}  // namespace

}  // namespace title
