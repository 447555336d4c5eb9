// How the crab finds its ways: over the grid, at the hero, and back from where he is.
#include "title/creatures/crab_movement.h"

#include <limits>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/collision/colliders.h"
#include "title/collision/flight_obstacle.h"
#include "title/creatures/crab.h"
#include "title/hero/animations.h"
#include "title/models/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/objects/level_box_list.h"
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
bool crab_movement_start_wander(Ptr<CreatureController> controller) {
    constexpr f32 speed = 36.8f;
    const Ptr<WalkerRecord> walker = settled_walker(*controller);
    if (walker_path_random_distance(walker, controller->position) != PathResults::found) {
        return false;
    }
    walker_motion_set_heading(walker, speed, *frame_duration, turn_radius, no_limit, nullptr);
    return true;
}

GUEST_FUNCTION(sub_000665A0, crab_movement_start_approach);
bool crab_movement_start_approach(Ptr<CreatureController> controller) {
    constexpr f32 speed = 210, time_limit = 1;
    const Vec3 goal = actor_position(*hero_actor);
    const Ptr<WalkerRecord> walker = settled_walker(*controller);
    if (walker_path_near_point(walker, goal, controller->awareness.front_range) != PathResults::found) {
        return false;
    }
    walker_motion_set_target(walker, speed, *frame_duration, turn_radius, time_limit, goal);
    return true;
}

GUEST_FUNCTION(sub_00066750, crab_movement_find_spot);
bool crab_movement_find_spot(const Vec3& direction, const Vec3& origin, Vec3& out) {
    constexpr int tries = 10;
    constexpr f32 margin = 50;
    constexpr Ptr<const f32> step_factor{0x1FAD38}, step{0x1FABCC}, first{0x1FABB8};
    for (int i = 0; i < tries; ++i) {
        const f32 way = static_cast<f32>((i + 1.0) * *step_factor * *step + *first);
        const Vec3 spot = origin + direction * way;
        if (level_box_list_contains(spot)) {
            out = Vec3{spot.x, spot.y + *first, spot.z} + direction * margin;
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

f64 measure_hero(Ptr<ActorRecord> crab, Ptr<CreatureController>, Vec3& offset) {
    offset = actor_position(crab) - actor_position(*hero_actor);
    offset.y = 0;
    return length(offset);
}
GUEST_SUBSTITUTE(sub_00067060, measure_hero);

/// It is thrown where the level has a box for it and nothing stands in the way.
s32 choose_throw(Ptr<ActorRecord> crab, Ptr<CreatureController> controller, CrabThrowTarget& target) {
    const GuestLocal<SegmentHit> hit;
    const Vec3 away = away_from_hero(*controller);
    return crab_movement_find_spot(away, controller->position, target.place) &&
           !flight_obstacle_find(crab, controller->position, target.place, *hit);
}
GUEST_SUBSTITUTE(sub_00066840, choose_throw);

/// Straight away from the hero, up to a wall or to where it may not stand.
void find_jump_end(Ptr<ActorRecord> crab, Ptr<CreatureController> controller, Vec3& end) {
    constexpr f32 way = 200, lift = 20, margin = 30;
    const GuestLocal<SegmentHit> hit;
    const Vec3 away = away_from_hero(*controller), start = controller->position, raised = start + Vec3{0, lift, 0};
    f32 free_way = way;
    if (flight_obstacle_find(crab, raised, raised + away * way, *hit)) {
        free_way = std::max(static_cast<f32>(distance(raised, hit->point)) - margin, 0.0f);
    }
    for (; free_way > 0 && controller->grid && !nav_grid_is_open(controller->grid, start + away * free_way);
         free_way -= margin) {
    }
    end = start + away * std::max(free_way, 0.0f);
}
GUEST_SUBSTITUTE(sub_00066C30, find_jump_end);

/// It backs off before it comes again.
void leave_hero(Ptr<ActorRecord>, Ptr<CreatureController> controller) {
    constexpr f32 way = 100, rate = 24, blend = 0.2f;
    auto& slide = controller->data<CrabSlideState>();
    const Vec3 away = away_from_hero(*controller);
    slide = {.start = controller->position, .end = controller->position + away * way, .length = way};
    controller->state = CreatureController::moved_by_others;
    controller->step = CrabSlideState::sliding;
    multi_part_model_play(controller->walk_model, PlayMode::loop, 0, 0xFFFF, rate, blend);
}
GUEST_SUBSTITUTE(sub_00067190, leave_hero);

}  // namespace

}  // namespace title
