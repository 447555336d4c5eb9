// How long a target stays the hero's, and the marker that turns over it.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hud/focus_marker.h"

#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/hud/focus_selection.h"
#include "title/hud/focus_target.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

/// The player holds his target with a button, and shortly after he has let it go.
bool is_held() {
    constexpr f32 hold_time = 0.5f;
    if (pad_control(cast_control).value != 0) {
        *focus_hold_time = *game_clock + hold_time;
    }
    return !(*game_clock > *focus_hold_time);
}

bool is_in_sight(Ptr<NamedObject> object) {
    if (!*focus_needs_sight) {
        return true;
    }
    focus_selection_gather();
    return focus_selection_is_in_sight(object);
}

bool is_within_reach(Ptr<NamedObject> object) {
    Mat4 hero, target;
    scene_frame_copy_world_matrix((*hero_actor)->frame, hero);
    scene_frame_copy_world_matrix(object->frame, target);
    return focus_selection_is_in_range(object, hero, target) && *camera_mode != CameraMode::timed_shot &&
           room_find_by_frame(object->frame) == room_find_by_frame((*hero_actor)->frame);
}

/// The point that the marker stands over, as the camera sees it.
Vec3 anchor_of(Ptr<NamedObject> object) {
    Mat4 target, view;
    scene_frame_interpolated_matrix(object->frame, target);
    scene_frame_interpolated_matrix(view_camera->as<SceneFrame>(), view);
    Vec3 point = object->kind == NamedObject::actor ? object->volume.centre : object->centre;
    if (*focus_marker_node >= 0 && object->models.pose) {
        Mat4 node;
        pose_object_get_node_matrix(object->models.pose, static_cast<s32>(*focus_marker_node), node);
        point = node.translation();
    }
    return untransform(transform(point, target), view);
}

/// On the screen, which measures 640 x 480.
Vec2 project(const Vec3& point) {
    constexpr f64 half_width = 320, half_height = 240;
    const CameraNode& camera = **view_camera;
    return {half_width * (1 + point.x * camera.x_scale / point.z),
            half_height * (1 - point.y * camera.y_scale / point.z)};
}

bool is_on_screen(const Vec2& place) {
    const auto fits = [](f32 value) {
        constexpr Number focus_greatest_screen_position{0x20EB2C, 704};
        return value >= focus_marker_low_corner && value <= focus_greatest_screen_position;
    };
    return fits(place.x) && fits(place.y);
}

/// Large things may reach into the picture although their middle lies outside.
bool may_leave_screen(Ptr<NamedObject> object) {
    for (const Ptr<char> name : {focus_node_2_object_2, focus_node_1_object_4, focus_node_1_object_3}) {
        if (text_equals(object->name, name)) {
            return true;
        }
    }
    return false;
}

void turn() {
    constexpr Number degrees_per_frame{0x1FAC6C, 10}, full_circle{0x1FB574, 360};
    f64 angle = *focus_marker_angle + *ticks_per_second * f64{*frame_duration} * degrees_per_frame;
    if (angle > full_circle) {
        angle -= full_circle;
    }
    *focus_marker_angle = static_cast<f32>(angle);
}

/// Far targets have small markers.
void draw_marker(const Vec2& place, f32 depth) {
    constexpr Number full_size{0x1FB530, 32}, full_size_depth{0x1FABA8, 200}, least_share{0x1FB5EC, 0.4};
    constexpr u32 white_colour = 0xFFFFFFFF;
    const f64 half_size = full_size * std::clamp(full_size_depth / depth, f64{least_share}, 1.0);
    const f64 angle = *focus_marker_angle * radians_per_degree;
    const Vec2 along{std::cos(angle) * half_size, std::sin(angle) * half_size}, across{-along.y, along.x};
    const auto corner = [&](const Vec2& point, f32 u, f32 v) {
        return BatchVertex{{point.x, point.y, 1}, white_colour, {u, v}};
    };
    render_set_world(identity);
    render_reset_draw_state();
    material_block_apply(screen_picture_material(*focus_marker_texture));
    const PrimitiveRun run(PrimitiveKind::screen_triangles);
    run.add_quad(corner(place - along - across, 0, 0), corner(place + along - across, 1, 0),
                 corner(place + along + across, 1, 1), corner(place - along + across, 0, 1));
}

/// Draws the marker and returns whether the object stays the target. A new one may be too far for a moment.
bool show(Ptr<NamedObject> object) {
    constexpr Number focus_greatest_depth{0x20EB30, 2000};  // before the camera; a target farther off is dropped
    const Vec3 anchor = anchor_of(object);
    if (anchor.z > focus_greatest_depth) {
        return !(*game_clock > *focus_selection_time);
    }
    const Vec2 place = anchor.z > 0 ? project(anchor) : Vec2{focus_marker_low_corner * 2, 0};
    *focus_marker_screen_y = place.y;
    if (!is_on_screen(place)) {
        return may_leave_screen(object);
    }
    turn();
    event_post(*focus_marker_event, object, 0);
    if (*focus_marker_texture) {
        draw_marker(place, anchor.z);
    }
    return true;
}

void update() {
    const Ptr<NamedObject> object = *focus_object;
    if (!object || *game_state == GameState::paused || *game_state == GameState::collectibles) {
        return;
    }
    if (!is_in_sight(object) || !is_held() || !is_within_reach(object) || !show(object)) {
        *focus_object = nullptr;
    }
}

}  // namespace
GUEST_SUBSTITUTE(sub_001535E0, update);

}  // namespace title
