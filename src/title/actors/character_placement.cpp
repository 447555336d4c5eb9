// Lets level scripts put a character on a chosen point of its path.
#include "title/actors/character_placement.h"

#include <algorithm>

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/actor_transform.h"
#include "title/actors/hero_bearing.h"
#include "title/characters/bystanders/path_stroll.h"
#include "title/characters/bystanders/scripted_path_walk.h"
#include "title/maths/curve_path.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

namespace {

/// The point of that number, or the nearest one that the path has; null without a path.
Ptr<Vec4> find_point(const ActionRecord& action, f32 number) {
    const Ptr<CurvePath> path = action.path;
    if (!path || path->point_count == 0) {
        return nullptr;
    }
    const f64 last = path->point_count - 1.0;
    return path->points + (number > 0 ? static_cast<s32>(std::min<f64>(number, last)) : 0);
}

/// Puts the character on a point at once and lets it join its path behind that.
template <class Data>
void join_path(Ptr<ActorRecord> character, f32 number, ActionState state, bool faces_hero) {
    const auto action = character->controller.as<ActionRecord>();
    const Ptr<Vec4> point = action ? find_point(*action, number) : nullptr;
    if (!point) {
        return;
    }
    action->position = point->xyz();
    if (faces_hero) {
        action->heading = static_cast<f32>(hero_bearing_heading(character));
    }
    const auto& [x, y, z] = character->volume.centre;
    Mat4 place;
    actor_transform_build(place, {x, 0, z}, action->position, action->heading, nullptr);
    actor_ground_align(character, place, action->position, action->lift);
    scene_frame_move(character->frame, place);
    scene_frame_skip_blend(character->frame);

    Data& data = action->data<Data>();
    data.path_parameter = number;
    data.start_point = static_cast<s8>(point - action->path->points);
    action->state = state;
}

}  // namespace

GUEST_FUNCTION(sub_000ABA40, character_placement_on_stroll_path);
void character_placement_on_stroll_path(Ptr<ActorRecord> character, f32 point) {
    join_path<PathStrollData>(character, point, ActionState::stroll_start, false);
}

GUEST_FUNCTION(sub_000ACB50, character_placement_on_walk_path);
void character_placement_on_walk_path(Ptr<ActorRecord> character, f32 point) {
    join_path<ScriptedPathWalkData>(character, point, ActionState::walk_start, true);
}

}  // namespace title
