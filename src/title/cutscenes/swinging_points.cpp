// Points swing at random times: once there and back, then a few short swings until they rest.
#include "title/cutscenes/swinging_points.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdio>
#include <cstring>

#include "guest/substitute.h"
#include "title/level_files/level_object_loader.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Swings the frames of randomly picked points around their pivots. Creating a set allocates its
// points and lets each pick a frame by a number in the frame's name. Each update then takes a
// point through its phases: a half wave out, two or four short swings, a half wave back, and rest
// until chance starts it again. The set, the points and the two numbering flags are shared state,
// so a set must be created before there is anything to update and destroyed before another can
// replace it.
constexpr Ptr<Ptr<SwingingPointSet>> swinging_point_set{0x3559A0};  // the one in use

std::span<SwingingPoint> all_points() {
    const Ptr<SwingingPoint> points = *swinging_points;
    // The set is read only when there are points, so before creation and after destruction the
    // span is empty.
    return items(points, points ? static_cast<std::size_t>((*swinging_point_set)->count) : 0);
}

constexpr Ptr<b8> swinging_points_are_variant_a{0x35599C};  // how the points' names are numbered
constexpr Ptr<b8> swinging_points_are_variant_b{0x35599D};

/// The number in the name of the k-th point.
u32 name_number(u32 k) {
    // The numbers jump behind 32. In variant a, 32 gives 43 and 33 gives 53; in variant b, 32
    // stays 32 and 33 gives 44. With neither flag k is used as it is.
    constexpr u32 last_of_first_group = 32;
    if (*swinging_points_are_variant_a) {
        return k > last_of_first_group ? k + 20 : k + 11;
    }
    return *swinging_points_are_variant_b && k > last_of_first_group ? k + 11 : k;
}

f32 step_for(s32 frames) {
    constexpr Number swing_half_wave{0x20C844, 3.1415927};  // radians that a swing passes through
    // The angle to add per frame so that this many frames cover half a wave: 30 frames give about
    // 0.105 radians. The count is a divisor and must not be 0.
    return static_cast<f32>(swing_half_wave / frames);
}

void start_swing(SwingingPoint& point, const SwingingPointSet& set) {
    // A swing starts only when all random bits under the mask are 0: a mask of 7 lets about one
    // update in eight through, a mask of 0 every one.
    if (random_u32() & static_cast<u32>(set.start_mask)) {
        return;
    }
    const auto pointer = Ptr<SwingingPoint>::of(point);
    point.phase = SwingingPoint::swinging;
    point.swing_angle = 0;
    point.swing_direction = 0;
    if (random_u32() & 1) {  // a swing without any movement
        point.swing_step = 0;
        // With 0 frames, the next call of swing turns straight to fading out, so such a point
        // makes only the short swings.
        point.swing_length = point.swing_frames = 0;
        return;
    }
    // The second list is asked first and means backward, the first list means forward, and chance
    // decides only for points in neither.
    const bool is_backward =
        swinging_point_is_in_second_list(pointer) || (!swinging_point_is_in_first_list(pointer) && random_u32() & 1);
    point.swing_step = step_for(set.swing_length) * (is_backward ? -1.0f : 1.0f);
    point.swing_length = point.swing_frames = set.swing_length;
}

void start_fading_out(SwingingPoint& point, const SwingingPointSet& set) {
    point.phase = SwingingPoint::fading_out;
    // Gives 0 to 19 updates of waiting. update_points passes over the point meanwhile, and its
    // frame stays where it was last placed.
    point.delay = random_u32() % 256 % 20;
    point.fade_angle = 0;
    point.fade_step = step_for(set.fade_length);
    point.fade_frames = set.fade_length;
    point.fade_direction = 0;
    // The number is even, so that fade_angle, which runs up to half a wave and back by turns, ends
    // at 0 again.
    point.fade_swings = random_u32() & 1 ? 4 : 2;
}

void swing(SwingingPoint& point, const SwingingPointSet& set) {
    point.swing_angle += point.swing_step;
    // The count is tested before it is lowered, so a length of 30 takes 31 calls. The way back
    // takes as many with the opposite step, which brings the angle back to 0 but for rounding.
    if (point.swing_frames-- > 0) {
        return;
    }
    // Read before the direction is flipped below: 0 on the way out, 1 on the way back. The end of
    // the way out leads to the short swings, the end of the way back to rest.
    const bool has_come_back = point.swing_direction;
    point.swing_step = -point.swing_step;
    point.swing_direction ^= 1;
    point.swing_frames = point.swing_length;
    if (has_come_back) {
        point.phase = SwingingPoint::at_rest;
    } else {
        start_fading_out(point, set);
    }
}

void fade_out(SwingingPoint& point, const SwingingPointSet& set) {
    point.fade_angle += point.fade_step;
    if (--point.fade_frames > 0) {
        return;
    }
    point.fade_direction ^= 1;
    point.fade_frames = set.fade_length;
    // A positive step is negated, a negative one is computed anew from the set, so the steps
    // alternate between the two signs.
    point.fade_step = point.fade_step >= 0 ? -point.fade_step : step_for(set.fade_length);
    if (--point.fade_swings == 0) {
        // The short swings lie between the two halves of the long one: swing has already reversed
        // its step, and now makes the way back.
        point.phase = SwingingPoint::swinging;
        point.swing_frames = point.swing_length;
    }
}

void update_points() {
    for (SwingingPoint& point : all_points()) {
        const SwingingPointSet& set = **swinging_point_set;
        // A point that found no free frame tries again in each update, and starts to move in the
        // update after it has one.
        if (!point.frame) {
            swinging_point_pick_frame(point);
            continue;
        }
        if (point.delay) {
            --point.delay;
            continue;
        }
        switch (point.phase) {
            case SwingingPoint::at_rest:
                start_swing(point, set);
                break;
            case SwingingPoint::swinging:
                swing(point, set);
                break;
            case SwingingPoint::fading_out:
                fade_out(point, set);
                break;
        }
        // The two waves add up. With an amplitude of 0.2 and a rate of 0.5, the long swing peaks
        // at 0.2 and the short ones at 0.1, since the long wave is near 0 while they run.
        const f32 angle = set.amplitude * (std::sin(point.swing_angle) + set.rate * std::sin(point.fade_angle));
        swinging_point_place(point, angle, 0, 0);
    }
}

}  // namespace

Ptr<SceneFrame> swinging_point_find(u32 number, bool has_short_name) {
    char name[16] = {};
    std::strncpy(name, &*swinging_point_name, 8);
    // At most 8 characters are copied into 16 zeroed ones, so the name is always terminated. The
    // minimum of 2 keeps the index below from going under 0.
    const std::size_t length = std::max<std::size_t>(std::strlen(name), 2);
    // Writes the number over the last two characters; the size of 3 is two digits and the
    // terminator, and the remainder keeps it to two digits. With "door00" and 7 the result is
    // "door07", or "door7" with a short name.
    std::snprintf(&name[length - 2], 3, has_short_name ? "%u" : "%02u", number % 100);
    const Ptr<NamedObject> root = *root_object;
    return root ? scene_frame_find(root->frame, GuestText(name), own_parts_only) : nullptr;
}

// How far the game's own points swing is known to the game alone.
GUEST_SUBSTITUTE(sub_00138740, update_points);

GUEST_FUNCTION(sub_00138690, swinging_point_set_create);
void swinging_point_set_create(u32 set_index, bool variant) {
    // Existing points stay as they are, and the request for another set is ignored until
    // swinging_point_set_destroy has run.
    if (*swinging_points) {
        return;
    }
    *swinging_point_set = (swinging_point_sets + set_index).as<SwingingPointSet>();
    *swinging_points = heap_new<SwingingPoint>(static_cast<u32>((*swinging_point_set)->count));
    *swinging_points_are_variant_a = set_index == 1 && variant;
    *swinging_points_are_variant_b = set_index == 1 && !variant;
    // all_points needs both the set and the points, which are stored by now.
    for (SwingingPoint& point : all_points()) {
        swinging_point_pick_frame(point);
    }
}

GUEST_FUNCTION(sub_00138590, swinging_point_set_destroy);
void swinging_point_set_destroy() {
    // The set pointer keeps its value; all_points goes by the points alone and finds none from
    // here on.
    heap_free(*swinging_points);
    *swinging_points = nullptr;
}

GUEST_FUNCTION(sub_00138450, swinging_point_pick_frame);
void swinging_point_pick_frame(SwingingPoint& point) {
    constexpr int attempt_limit = 100;
    const auto points = all_points();
    // Given up before the search, so the point's own former frame counts as free and may be picked
    // again.
    point.frame = nullptr;
    // The limit ends the search when names have no frame or all frames are taken. The point is
    // then left without one.
    for (int attempt = 0; attempt < attempt_limit && !point.frame; ++attempt) {
        const u32 number = name_number(random_u32() % 256 % static_cast<u32>(points.size()));
        const bool has_short_name = !*swinging_points_are_variant_a && !*swinging_points_are_variant_b;
        const Ptr<SceneFrame> frame = swinging_point_find(number, has_short_name);
        // Two points must not share a frame, as each would overwrite the other's placement.
        if (frame && std::ranges::find(points, frame, &SwingingPoint::frame) == points.end()) {
            point.frame = frame;
            point.number = static_cast<u8>(number);
            point.phase = SwingingPoint::at_rest;
            point.delay = 0;
        }
    }
}

GUEST_FUNCTION(sub_001385B0, swinging_point_place);
void swinging_point_place(SwingingPoint& point, f32 angle_x, f32 angle_y, f32 angle_z) {
    // The frame's first three extra words hold the pivot as the bits of floats, so they are
    // reinterpreted, not converted.
    const u32* const extra = point.frame->extra;
    const Vec3 pivot{std::bit_cast<f32>(extra[0]), std::bit_cast<f32>(extra[1]), std::bit_cast<f32>(extra[2])};
    Mat4 place = identity;
    mat4_set_euler_angles(place, angle_x, angle_y, angle_z);
    // This translation keeps the pivot in place while the rest turns. If a half turn takes the
    // pivot (0, 10, 0) to (0, -10, 0), the translation is (0, 20, 0), which brings it back to (0,
    // 10, 0).
    place.translation() = pivot - rotate(pivot, place);
    // Replaces the whole local matrix, so the angles count from the unturned pose and do not add
    // up over the frames.
    scene_frame_set_local_matrix(point.frame, place);
}

static bool is_listed(Ptr<SwingingPoint> point, Ptr<const u8> list, u32 count) {
    // Compares the number in the frame's name, not the point's index in the set, so the result can
    // change when the point picks another frame.
    return std::ranges::count(items(list, count), point->number) != 0;
}

constexpr Array<const u8, 4> first_swinging_list{0x21B0F0};  // name numbers of points that always swing one way

GUEST_FUNCTION(sub_00138630, swinging_point_is_in_first_list);
bool swinging_point_is_in_first_list(Ptr<SwingingPoint> point) {
    // The second list begins right behind these four bytes, so a larger count would read its
    // entries too.
    return is_listed(point, first_swinging_list, 4);
}

/// Name numbers of points that always swing the other way.
constexpr Array<const u8, 7> second_swinging_list{0x21B0F4};

GUEST_FUNCTION(sub_00138660, swinging_point_is_in_second_list);
bool swinging_point_is_in_second_list(Ptr<SwingingPoint> point) {
    return is_listed(point, second_swinging_list, 7);
}

}  // namespace title
