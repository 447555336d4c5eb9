// A launched effect flies at a point that somebody has set, at a given target, at what the hero has in focus, or
// straight ahead.
#include "title/spells/effect_spawn.h"

#include <utility>

#include "title/actors/actor_record.h"
#include "title/cutscenes/staging_state.h"
#include "title/hud/focus_selection.h"
#include "title/hud/focus_target.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

// Counts the users, so that only the first one clears the shared hit state.
constexpr Ptr<u32> effect_spawn_users{0x343690};

GUEST_FUNCTION(sub_000DF720, effect_spawn_add_user);
void effect_spawn_add_user() {
    *aim_point_owner = nullptr;
    // Tested before the count goes up. Later users leave the hit routine and aiming actor alone,
    // while the aim point is dropped for each new one.
    if (*effect_spawn_users == 0) {
        *strike_hit_routine = nullptr;
        *strike_hit_argument = 0;
        *aiming_actor = nullptr;
    }
    ++*effect_spawn_users;
}

GUEST_FUNCTION(sub_000DF750, effect_spawn_remove_user);
// Must match an earlier effect_spawn_add_user. When the count is back at 0, the next user clears
// the shared state again.
void effect_spawn_remove_user() {
    --*effect_spawn_users;
}

GUEST_FUNCTION(sub_000DF760, effect_spawn_set_aiming_entity);
// Holds for one launch only, since effect_spawn_launch takes the value and clears it.
Ptr<ActorRecord> effect_spawn_set_aiming_entity(Ptr<ActorRecord> entity) {
    return *aiming_actor = entity;
}

bool object_node_world(Ptr<NamedObject> character, Ptr<char> node_name, Mat4& out) {
    const Ptr<PoseObject> pose = character->models.pose;
    // An object without a pose counts as one without the node. On false the matrix is left
    // untouched, and aiming_matrix relies on that.
    const s32 node = pose ? pose_object_find_node(pose, node_name) : -1;
    if (node < 0) {
        return false;
    }
    pose_object_get_node_matrix(pose, node, out);
    // The node's matrix is relative to the model, so the world matrix of the frame goes on the
    // right.
    out = out * scene_frame_world(character->frame);
    return true;
}

// Tries the given node, then in staged cutscenes the hand, then the centre. The height counts only
// in the last case: an object at 10, 0, 5 with its centre 9 up and height 1 gives 10, 10, 5. The
// target must not be null.
Vec3 effect_target_point(Ptr<NamedObject> target, s32 node, f32 height) {
    const Mat4& world = scene_frame_world(target->frame);
    Mat4 place;
    if (node >= 0 && target->models.pose) {
        pose_object_get_node_matrix(target->models.pose, node, place);
        return (place * world).translation();
    }
    if (*staged_cutscene_user_count && object_node_world(target, aim_node_name, place)) {
        return place.translation();
    }
    return world.translation() + target->centre + Vec3{0, height, 0};
}

namespace {

/// Where the next effect is aimed from.
Mat4 aiming_matrix(const Mat4* offset) {
    const Ptr<ActorRecord> actor = *aiming_actor ? *aiming_actor : *hero_actor;
    // Stays the identity when there is neither an aiming actor nor a hero.
    Mat4 matrix = identity;
    if (actor) {
        matrix = scene_frame_world(actor->frame);
        // A character without that node keeps the matrix of his frame.
        if (*staged_cutscene_user_count) {
            object_node_world(actor, aim_node_name, matrix);
        }
    }
    // The offset goes on the left, so it is taken in the actor's own axes and turns with him.
    return offset ? *offset * matrix : matrix;
}

/// Aims at what is in focus, if that lies ahead; the focus ends with it.
bool aim_at_focus(EffectControllerSlot& slot, const Mat4& aim, Vec3& point) {
    constexpr Number least_cosine{0x1FB5EC, 0.4};
    if (!*focus_object) {
        focus_selection_next();
    }
    // The focus is used up here, even if the test at the end finds it too far aside.
    const Ptr<NamedObject> focus = std::exchange(*focus_object, nullptr);
    if (!focus) {
        return false;
    }
    slot.target = focus;
    slot.target_node = *focus_marker_node;
    if (slot.target_node != -1) {
        point = effect_target_point(focus, slot.target_node, 0);
    } else {
        // Objects of this type are aimed at by the height of their body, others at the centre of their box.
        constexpr Text low_target_type{0x20A034, "crate"};
        point = scene_frame_world(focus->frame).translation();
        if (!text_equals(focus->definition->file_name, low_target_type)) {
            point += focus->centre;
        } else {
            slot.target_height = focus->volume.centre.y;
            point.y += slot.target_height;
        }
    }
    // Ahead means within about 66 degrees of the aim. If it fails, the target stays in the slot,
    // but the launch sets blend_length to 0 and the flight keeps its first direction.
    return dot(normalised(point - slot.start.xyz()), aim.axis(2)) > least_cosine;
}

bool find_aim_point(EffectControllerSlot& slot, const Mat4& aim, Ptr<ActorRecord> target, Vec3& point) {
    // Other modes fly straight, and leave before the focus is touched.
    if (slot.mode != EffectControllerSlot::homing && slot.mode != EffectControllerSlot::lobbed) {
        return false;
    }
    // A set point goes before the given target, and that before the focus. Reading it does not
    // clear it.
    if (*aim_point_owner) {
        slot.target = *aim_point_owner;
        point = *aim_point;
        return true;
    }
    if (target) {
        slot.target = target;
        point = effect_target_point(target, -1, 0);
        return true;
    }
    return aim_at_focus(slot, aim, point);
}

}  // namespace

GUEST_FUNCTION(sub_000DF770, effect_spawn_launch);
void effect_spawn_launch(Ptr<SceneFrame> caster, EffectControllerSlot& slot, const Mat4* offset,
                         Ptr<ActorRecord> target, AnyCallback hit_routine, u32 hit_argument, f32 speed, s32 mode,
                         f32 range) {
    Mat4 source = *launch_source;
    if (!*launch_source_is_set) {
        scene_frame_interpolated_matrix(caster, source);
    }
    // Reads aiming_actor, so it must run before the end of this routine clears it.
    const Mat4 aim = aiming_matrix(offset);

    slot.mode = EffectControllerSlot::Mode(mode);
    // None tells StrikingSpell that the effect is new; its first hit test then stores the current
    // spell and mark.
    slot.spell = Spell::none;
    slot.hit_routine = hit_routine;
    slot.hit_argument = hit_argument;
    slot.speed = speed;
    // The start and the cleared target fields must be set before find_aim_point, which measures
    // from the one and fills in the others.
    slot.start = source.rows[3];
    slot.target = nullptr;
    slot.target_node = -1;
    slot.target_height = 0;

    const Vec3 start = slot.start.xyz();
    Vec3 end{}, direction{};
    if (find_aim_point(slot, aim, target, end)) {
        direction = normalised(end - start);
        // The bend is complete halfway: with a target 400 away the effect follows its heading from
        // 200 on.
        slot.blend_length = static_cast<f32>(distance(start, end) / 2);
    } else {
        direction = slot.mode == EffectControllerSlot::ahead_of_caster ? source.axis(2) : aim.axis(2);
        // The range matters only without an aim point; otherwise the distance to that point
        // becomes path_length.
        end = start + direction * range;
        slot.blend_length = 0;
    }
    slot.heading = {direction.x, direction.y, direction.z, 1};
    // Only homing flights leave in the direction of the aim and bend. For the others both
    // directions are equal, so blending changes nothing.
    slot.launch_direction = slot.mode == EffectControllerSlot::homing ? aim.rows[2] : slot.heading;
    slot.path_length = static_cast<f32>(distance(start, end));
    slot.travelled = 0;
    slot.counter_acceleration = slot.counter_speed = slot.counter = 0;
    // Moves the actor into the slot for its hit tests, and lets the next launch fall back to the
    // hero. Effect, home and state are left to the controller.
    slot.aiming_actor = std::exchange(*aiming_actor, nullptr);
}

}  // namespace title
