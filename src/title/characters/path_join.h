// How characters get onto their path, along a route of two turns, and to its end.
#pragma once

#include "guest/guest.h"
#include "title/navigation/turning_circle_route.h"
#include "title/records.h"

namespace title {

/// Begin of the ActionRecord data of a character that joins its path.
struct PathJoinData {
    TurningCircleRoute route;  // from where it stands onto the path
    f32 route_parameter;       // 0 to 1
    f32 route_speed_factor;    // radius of the route against the one asked for
    f32 path_parameter;        // point number and fraction
    f32 speed;                 // units a second
};
static_assert(sizeof(PathJoinData) == 136);

/// Plans the route from where the character stands to a point of its path behind `start_point`. Its turns have the
/// radius given, but are narrow when that point lies behind the character. Returns the radius; 0 without such a path.
f32 path_join_start(Ptr<ActorRecord> character, ActionRecord& action, s8 start_point, f32 radius);

/// Moves the character along the route for a frame. True when it has come onto its path.
bool path_join_step(ActionRecord& action);

/// Moves it along the path for a frame, without its height. The first leaves it where it stands, and gives place and
/// direction.
void path_join_advance(ActionRecord& action, f32 speed, Vec3& place, Vec3& direction);
void path_join_follow(ActionRecord& action, f32 speed);

/// Whether the character stands at the last point of its path.
bool path_join_is_at_end(Ptr<ActorRecord> character, const ActionRecord& action);

/// Whether the hero stands right before the character.
bool path_join_meets_hero(Ptr<ActorRecord> character, const ActionRecord& action);

}  // namespace title
