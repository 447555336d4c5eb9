// The frames of collectible objects, which move them a little further each time that the scene is drawn.
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/objects/movers/turning_object.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/system/frame_clock.h"

namespace title {

constexpr Ptr<u32> turning_object_frame_users{0x32E8D0};
constexpr Ptr<u32> turning_object_frame_type{0x32E8CC};  // handle of the node type

GUEST_FUNCTION(sub_00031BA0, turning_object_frame_register);
void turning_object_frame_register() {
    if ((*turning_object_frame_users)++ == 0) {
        *turning_object_frame_type = node_type_register({.draw_end = turning_object_frame_update});
    }
}

GUEST_FUNCTION(sub_00031A80, turning_object_frame_create);
Ptr<SceneFrame> turning_object_frame_create(Ptr<char> name) {
    const auto frame =
        scene_frame_create(name, *turning_object_frame_type, sizeof(TurningObjectFrame)).as<TurningObjectFrame>();
    if (frame) {
        frame->is_active = 0;
        frame->last_time = 0;
    }
    return frame;
}

GUEST_FUNCTION(sub_00031AB0, turning_object_frame_update);
void turning_object_frame_update(Ptr<SceneFrame> scene_frame) {
    constexpr f32 phase_speed = 4;  // radians in a second
    const auto frame = scene_frame.as<TurningObjectFrame>();
    const f64 elapsed = f64{*frame_clock_seconds} - frame->last_time;
    frame->last_time = *frame_clock_seconds;
    if (!frame->is_active || frame->is_held || !frame->object) {
        return;
    }
    const auto object = frame->object.as<TurningObject>();
    object->time = static_cast<f32>(elapsed * phase_speed + object->time);
    while (object->time > effect_full_turn) {
        object->time = static_cast<f32>(f64{object->time} - effect_full_turn);
    }
    if (object->moves) {
        turning_object_place(object);
        scene_frame_skip_blend(frame);  // its place is that of a picture, not of a tick: it would turn in jerks
    }
}

}  // namespace title
