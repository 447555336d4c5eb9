// Characters on their path and on the way back to it.
#include "title/characters/path_walk_steps.h"

#include <limits>

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/characters/action_steps.h"
#include "title/maths/curve_path.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/point_curve_advance.h"
#include "title/navigation/walker_path_search.h"
#include "title/scene/scene_frame.h"

namespace title {

// Keeps a character on its path and brings it back after it has left. action_follow_path notes
// each frame where on the path it is, action_return_to_path uses these notes to plan the way back,
// and action_resume_path takes up the walk at the noted parameter. All three share one
// PathWalkData, so its notes must stay untouched while the character is away.
s32 action_nearest_path_point(const ActionRecord& action, const Vec3& place) {
    s32 nearest = -1;
    f64 least = std::numeric_limits<f64>::infinity();
    for (u32 i = 0; action.path && i < action.path->point_count; ++i) {
        const f64 apart = distance_squared(action.path->points[i].xyz(), place);
        if (apart < least) {
            least = apart;
            nearest = static_cast<s32>(i);
        }
    }
    return nearest;
}

void action_follow_path(const ActionFrame& frame, PathWalkData& data) {
    const Ptr<CurvePath> path = frame.action->path;
    // Saved before the step, so it holds the parameter at the beginning of this frame, while
    // path_position below holds the place after the step.
    data.last_path_parameter = data.path_parameter;
    if (path && path->point_count > 0) {
        character_step_path(frame.character, frame.action, data.path_parameter);
    }
    data.path_position = frame.action->position;
}

/// Lets the character arrive on its path in the direction in which that leads on.
static void walk_back(const ActionRecord& action, PathWalkData& data) {
    Vec3 place, along{};
    // With a speed of 0 this serves only to get the direction of the path at that parameter; the
    // place is not used.
    point_curve_advance(action.path, data.last_path_parameter, place, &along, 0, 10);
    const Vec2 direction = normalised(Vec2{along.x, along.z});
    action_walk(action, action_speed(action.walk_speed), action.turn_radius, std::numeric_limits<f32>::max(),
                &direction);
}

void action_return_to_path(const ActionFrame& frame, PathWalkData& data, ActionState returning, ActionState rejoining) {
    ActionRecord& action = *frame.action;
    const s32 nearest = action_nearest_path_point(action, action.position);
    // An index below 0 also covers a missing path, so the points can be read further down.
    // Returning here leaves the state as it was.
    if (nearest < 0 || !action.walker || action_speed(action.walk_speed) <= 0) {
        return;
    }
    action_look_around_home(action);
    if (walker_path_to_point(action.walker, data.path_position) == PathResult::found) {
        walk_back(action, data);
        action.state = returning;
    } else if (const Vec3 point = action.path->points[nearest].xyz(); action_start_curve_near(frame, point)) {
        // The character will join at another point than it left, so the notes move there: nearest
        // point 4 gives parameter 4.0.
        data.path_parameter = data.last_path_parameter = static_cast<f32>(nearest);
        data.path_position = point;
        action.state = rejoining;
    } else {
        // The state does not change, so the caller can try again in a later frame.
        scene_frame_set_visible(frame.character->frame, false);
        return;
    }
    // Shows a character again that an earlier failure had hidden. One that is switched off or
    // hidden for another reason stays hidden.
    if (character_is_lost(*frame.character)) {
        scene_frame_set_visible(frame.character->frame, true);
    }
    character_step_stop_animation(frame.character, frame.action);
}

bool character_is_lost(const ActorRecord& character) {
    constexpr u32 off = NamedObject::switched_off | NamedObject::owner_is_off;
    return character.frame->is(SceneFrame::hidden) && !(character.flags & off) && character.shown;
}

void action_resume_path(const ActionFrame& frame, PathWalkData& data) {
    data.path_parameter = data.last_path_parameter;
    MultiPartModelDef& models = frame.character->models;
    // Read before the walk animation starts and put back after it, so that the walk goes on from
    // the frame shown and not from its beginning.
    const f64 shown = multi_part_def_get_frame(models);
    action_play(*frame.action, CharacterModel::walk, PlayMode::loop);
    multi_part_def_set_frame(models, static_cast<f32>(shown));
}

}  // namespace title
