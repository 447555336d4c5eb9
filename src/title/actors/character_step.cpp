// Characters move in the frames of their animation in which a foot pushes them on.
#include "title/actors/character_step.h"

#include <algorithm>

#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_model.h"
#include "title/maths/curve_path.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/curve_follower.h"
#include "title/navigation/point_curve_advance.h"
#include "title/navigation/walker_movement.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/waypoint_walk.h"
#include "title/system/game_state.h"

namespace title {

/// Whether the walk or run animation, while one plays, is in a frame that moves the character.
static bool may_step(Ptr<ActorRecord> character, const ActionRecord& action) {
    const Ptr<MultiPartModel> shown = character->models.last_played;
    // Bits 0 and 1 belong to the walk, bits 2 and 3 to the run, so the shift lets both use the
    // same tests. Flags of 5, binary 0101, gate both animations with one frame window each.
    const u32 walk_flags = action.step_frame_flags, run_flags = walk_flags >> 2;
    const auto is_gated = [&](CharacterModel model, u32 flags) {
        // Without bit 0, or while another model or none is shown, the animation does not restrict
        // movement.
        return shown && shown == character_model(action, model).model && flags & 1;
    };
    const auto allows = [&](const f32(&frames)[4], u32 flags) {
        const f64 frame = multi_part_model_get_frame(shown);
        // Both ends of a window count. The second window needs bit 1: with frames 2, 6, 14 and 18,
        // frame 16 passes if the bit is set, and frame 10 fails either way.
        return (frames[0] <= frame && frame <= frames[1]) || (flags & 2 && frames[2] <= frame && frame <= frames[3]);
    };
    return is_gated(CharacterModel::walk, walk_flags) ? allows(action.walk_step_frames, walk_flags)
           : is_gated(CharacterModel::run, run_flags) ? allows(action.run_step_frames, run_flags)
                                                      : true;
}

/// The same for characters that move between two frames of any animation.
static bool is_moving_frame(Ptr<ActorRecord> character, const ActionRecord& action) {
    const Ptr<u32> frames = action.moving_frames;
    // The frame is only asked for when there are limits to compare it with; an action without them
    // moves in each frame.
    const f64 frame = frames ? multi_part_def_get_frame(character->models) : 0;
    // Here the limits themselves are excluded, unlike in may_step: with 5 and 20 the character
    // stands still at exactly 5 and at exactly 20.
    return !frames || (frames[0] < frame && frame < frames[1]);
}

// While the animation holds the character, the curve follower is not called, so its progress waits
// too. The false returned then looks the same as not having reached the end.
GUEST_FUNCTION(sub_000AAF20, character_step_curve);
bool character_step_curve(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    return may_step(character, *action) && curve_follower_step(action->curve, action->position, action->heading);
}

// A held frame skips the walker update altogether, so the walker cannot run ahead of the feet.
GUEST_FUNCTION(sub_000AB130, character_step_walker);
u32 character_step_walker(Ptr<ActorRecord> character, Ptr<ActionRecord> action, Ptr<WalkerRecord> walker, u8 mode) {
    return may_step(character, *action) ? walker_movement_update(walker, action->position, action->heading, mode) : 0;
}

GUEST_FUNCTION(sub_000AB010, character_step_waypoints);
void character_step_waypoints(Ptr<ActorRecord> character, Ptr<ActionRecord> action, Ptr<WaypointCursor> cursor) {
    constexpr f32 follows_waypoints = -1;
    constexpr Number climb{0x1FB5F4, 0.25};  // share of its speed with which its height changes
    // Only the step along the waypoints waits for a moving frame. The height below goes on
    // changing in held frames.
    if (is_moving_frame(character, *action)) {
        waypoint_walk_step(cursor, action->position, action->heading);
    }
    const CurvePath& path = *cursor->path;
    // The test for an empty path must come before the lookup below, which falls back to point 0.
    if (action->lift != follows_waypoints || path.point_count == 0) {
        return;
    }
    // As an unsigned number, a negative index also lies beyond the count. With 4 points, index 4
    // or -1 therefore selects point 0.
    const u32 next = static_cast<u32>(cursor->point_index);
    const f64 goal = path.points[next < path.point_count ? next : 0].y, height = action->position.y;
    // At speed 4 and a frame duration of 1 the height changes by 1.
    const f64 step = f64{cursor->speed} * *frame_duration * climb;
    // Stopping at the goal keeps the height from swinging around it: from 10 towards 10.4 with a
    // step of 1 the result is 10.4, not 11.
    action->position.y =
        static_cast<f32>(height < goal ? std::min(height + step, goal) : std::max(height - step, goal));
}

GUEST_FUNCTION(sub_000AAC90, character_step_find_escape);
u32 character_step_find_escape(Ptr<ActorRecord>, Ptr<ActionRecord> action, const Vec3& position, const Vec3& threat) {
    constexpr f32 beyond_itself = 1;
    // Without an escape mode, or with one other than 1, the walker flees from the threat alone and
    // the position is not used.
    return action->escape_mode && *action->escape_mode == beyond_itself
               ? walker_path_beyond_point(action->walker, threat, position)
               : walker_path_flee(action->walker, threat);
}

GUEST_FUNCTION(sub_000AAE70, character_step_path);
void character_step_path(Ptr<ActorRecord> character, Ptr<ActionRecord> action, f32& parameter) {
    constexpr s32 steps = 10;
    // A held frame leaves the heading unchanged as well as the position and the parameter.
    if (!action->path || !is_moving_frame(character, *action)) {
        return;
    }
    Vec3 direction{};
    point_curve_advance(action->path, parameter, action->position, &direction,
                        action->walk_speed ? *action->walk_speed : 0, steps);
    // The slope is dropped before normalising, so that the heading depends on the horizontal
    // direction alone.
    direction.y = 0;
    normalise(direction);
    action->heading = heading_of(direction);
}

GUEST_FUNCTION(sub_000AA560, character_step_stop_animation);
void character_step_stop_animation(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    // The flag tells the halt whether the action has moving frames, the same condition under which
    // is_moving_frame limits its steps.
    actor_animation_halt(character, static_cast<bool>(action->moving_frames));
}

}  // namespace title
