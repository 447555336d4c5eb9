// How far from the hero the camera stays.
#include "title/camera/camera_distance.h"

#include <algorithm>

#include "title/camera/camera_manager.h"
#include "title/camera/camera_push_out.h"
#include "title/camera/camera_stick.h"
#include "title/camera/follow_camera.h"
#include "title/camera/follow_camera_placement.h"
#include "title/rooms/room_table.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"

namespace title {

// Works out how far behind and above the hero the camera stays. Selecting fills the three profiles
// and points current_camera_profile at one of them, which must happen before the offset or the
// lowering to the anchor reads it. The shared distance blend moves the offset between near and far
// values; lowering stamps blend_fall_time, and raising waits for that stamp to age.
GUEST_FUNCTION(sub_00013E30, camera_distance_select_profile);
void camera_distance_select_profile() {
    constexpr Number side_distance{0x1FABC0, 150}, side_height{0x1FABD0, 50};
    const f32 near_default = Number{0x1FAB38, 300};
    const f32 far_distance = Number{0x1FABD4, 900}, short_distance = Number{0x1FABD8, 300};
    const f32 far_height = Number{0x1FABA8, 200}, low_height = Number{0x1FABB8, 100};
    enum { usual, narrow, high };  // what a room can ask for
    camera_profiles[usual] = {.near_distance = *camera_near_distance,
                              .near_height = *camera_near_height,
                              .middle_distance = short_distance,
                              .middle_height = low_height,
                              .far_distance = far_distance,
                              .far_height = far_height};
    // Near and far distance are both 300 here, so the blend changes only the height, from 0
    // towards 100. Heights left out of an initialiser become 0.
    camera_profiles[narrow] = {.near_distance = near_default,
                               .middle_distance = side_distance,
                               .middle_height = side_height,
                               .far_distance = short_distance,
                               .far_height = low_height};
    camera_profiles[high] = {.near_distance = near_default,
                             .middle_distance = short_distance,
                             .far_distance = far_distance,
                             .far_height = near_default};

    u32 profile = 0;
    // The larger number wins: 0 for the camera's room and 1 for the hero's gives narrow. A null
    // room is skipped, and numbers above 2 count as high.
    for (const Ptr<RoomRecord> room : {*camera_room, *current_room}) {
        if (room) {
            profile = std::max(profile, room->camera_profile);
        }
    }
    *current_camera_profile = camera_profiles + std::min(profile, 2u);
}

CameraOffset camera_distance_offset() {
    const CameraProfile& profile = **current_camera_profile;
    // At a blend of 1 the far values need a zoom of 2. With near 300, far 900, blend 1 and zoom 1
    // the share is 0.5 and the distance 600.
    const f64 share = f64{*distance_blend} * *zoom_value * 0.5;
    const auto between = [&](f32 near, f32 far) { return static_cast<f32>(near + (f64{far} - near) * share); };
    return {between(profile.near_distance, profile.far_distance), between(profile.near_height, profile.far_height)};
}

// Reverses camera_distance_offset: near 300, far 900, zoom 1 and a distance of 450 give 150 / 600
// / 0.5, a blend of 0.5. The blend is never raised here, and a camera nearer than near_distance
// brings it to 0.
GUEST_FUNCTION(sub_00013380, camera_distance_blend_lower_to_anchor);
void camera_distance_blend_lower_to_anchor() {
    constexpr Number least_zoom{0x1FABC8, 0.01};
    const CameraProfile& profile = **current_camera_profile;
    const f64 range = f64{profile.far_distance} - profile.near_distance;
    // Both values are divisors below, and the range is 0 in the narrow profile.
    if (*zoom_value >= least_zoom && range != 0) {
        const f64 away = distance(camera_anchor->xyz(), camera_position->xyz()) - profile.near_distance;
        *distance_blend = std::min(*distance_blend, static_cast<f32>(away / range / (0.5 * *zoom_value)));
    }
    *distance_blend = std::clamp(*distance_blend, 0.0f, 1.0f);
    *blend_fall_time = *game_clock;
    *camera_was_pushed = true;
}

// The wait before the next rise starts again even when the blend is already 0.
GUEST_FUNCTION(sub_00013FD0, camera_distance_blend_lower);
void camera_distance_blend_lower() {
    constexpr Number distance_blend_step{0x1FABDC, 0.02};  // by which the blend falls in a frame
    *distance_blend = std::max(static_cast<f32>(*distance_blend - distance_blend_step), 0.0f);
    *blend_fall_time = *game_clock;
}

GUEST_FUNCTION(sub_00014050, camera_distance_blend_raise);
void camera_distance_blend_raise() {
    constexpr Number step{0x1FABC8, 0.01};
    constexpr f32 delay = 3;                                         // seconds
    // Without this case, a stamp of 500 and a clock restarted at 0 would keep the blend from
    // rising until the clock had passed 503.
    const bool fell_in_last_level = *blend_fall_time > *game_clock;  // where the clock was further on
    if ((*game_clock > *blend_fall_time + delay || fell_in_last_level) && *distance_blend < 1) {
        *distance_blend = std::min(static_cast<f32>(*distance_blend + step), 1.0f);
    }
}

}  // namespace title
