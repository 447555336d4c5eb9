// Flat objects, such as distant trees and the moon, look the same from everywhere.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/objects/billboards.h"

#include <utility>

#include "guest/substitute.h"
#include "title/maths/angles.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/scalar_math.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

constexpr Array<Ptr<SceneFrame>, 100> billboards{held<0x342B38>};

constexpr Array<BillboardMode, 100> billboard_modes{0x342CC8};

/// What has gone leaves the table, since the game's own code turns all in it.
static const Holder billboard_holder{[] {
    const s32 count = std::exchange(*billboard_count, 0);
    for (s32 i = 0; i < count; ++i) {
        if (billboards[i]) {
            billboards[*billboard_count] = billboards[i];
            billboard_modes[*billboard_count] = billboard_modes[i];
            ++*billboard_count;
        }
    }
}};

GUEST_FUNCTION(sub_000DC3F0, billboard_clear_all);
void billboard_clear_all() {
    *billboard_count = 0;
}

GUEST_FUNCTION(sub_000DC400, billboard_add);
void billboard_add(Ptr<NamedObject> object) {
    constexpr Text two_axis_billboard_name{0x209D00, "moon"};  // object whose part turns to the camera up and down too
    constexpr Text billboard_part_name{0x209CF8, "disc"};      // part of that object
    const bool tilts = text_equals(object->name, two_axis_billboard_name);
    const Ptr<SceneFrame> frame = tilts ? scene_frame_find(object->frame, billboard_part_name, 0) : object->frame;
    if (frame && *billboard_count < billboards.size()) {
        billboards[*billboard_count] = frame;
        billboard_modes[*billboard_count] = tilts ? BillboardMode::new_tilting : BillboardMode::new_upright;
        ++*billboard_count;
    }
}

constexpr Ptr<const f32> billboard_pitch_offset{0x21AD28};  // radians

/// Lets the back of the frame face a point. What is in the frame's file is seen from behind.
static void turn_to(Ptr<SceneFrame> frame, const Vec3& point, bool tilts) {
    Mat4 place = scene_frame_world(frame);
    const Vec3 way = point - place.translation();
    const f64 heading = math_arctangent_2(way.x, way.z) + half_turn;
    mat4_set_euler_angles(place, 0, static_cast<f32>(heading), 0);
    if (tilts) {
        const f32 along = static_cast<f32>(length(Vec2{way.x, way.z}));
        Mat4 tilt = identity;
        mat4_set_euler_angles(tilt, static_cast<f32>(math_arctangent_2(way.y, along) + *billboard_pitch_offset), 0, 0);
        place = tilt * place;
    }
    scene_frame_place(frame, place);
}

static void update_all() {
    const Vec3 camera = scene_frame_world((*view_camera).as<SceneFrame>()).translation();
    for (s32 i = 0; i < *billboard_count; ++i) {
        BillboardMode& mode = billboard_modes[i];
        if (mode == BillboardMode::new_upright) {
            mode = BillboardMode::upright;
        } else if (mode == BillboardMode::new_tilting) {
            mode = BillboardMode::tilting;
        }
        if (!billboards[i]->is(SceneFrame::hidden)) {
            turn_to(billboards[i], camera, mode == BillboardMode::tilting);
        }
    }
}
GUEST_SUBSTITUTE(sub_000DC470, update_all);

}  // namespace title
