// A script holds the camera in a box, at one side of the hero.
#include "title/camera/camera_bounds.h"

#include "title/actors/actor_record.h"
#include "title/actors/hero_bearing.h"
#include "title/camera/camera_goals.h"
#include "title/camera/camera_manager.h"
#include "title/camera/camera_side.h"
#include "title/camera/follow_camera.h"
#include "title/level_files/object_type_file.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

// Holds the camera beside the hero and inside a box while a script asks for it. A start stores
// box, side and height in shared variables, raises the active flag and places the camera at once;
// placing ends in the clamp, which pulls x and z back into the box. Placing does nothing while the
// flag is down, and a box pointer that has become null ends the hold.
constexpr Ptr<Ptr<VolumeDef>> active_camera_bounds{held<0x3203B4>};

/// Box of the hero's room, for scripts that give no volume; only centre and half sizes are set.
constexpr Ptr<VolumeDef> camera_bounds{0x31FAA0};

// Without a box the hero actor must exist, since his frame leads to the room. If no room is found,
// nothing changes and an earlier hold goes on.
GUEST_FUNCTION(sub_00016E30, camera_bounds_start);
void camera_bounds_start(Ptr<VolumeDef> bounds, u32 side, f32 height) {
    if (!bounds) {
        const Ptr<RoomRecord> room = room_find_by_frame((*hero_actor)->frame);
        if (!room) {
            return;
        }
        camera_bounds->centre = room->frame->centre.xyz();
        camera_bounds->half_extents = room->frame->half_extents.xyz();
        bounds = camera_bounds;
    }
    *active_camera_bounds = bounds;
    *camera_side = side;
    *camera_side_height = height;
    *camera_side_is_active = true;
    camera_bounds_place();
}

GUEST_FUNCTION(sub_00015A10, camera_bounds_place);
void camera_bounds_place() {
    constexpr Number aside{0x1FABC0, 150};
    if (!*camera_side_is_active) {
        return;
    }
    if (!*active_camera_bounds) {
        return camera_bounds_end();  // the box has gone with its level
    }
    if (follow_camera_hero_state() != HeroState::at_wall) {
        const Vec3& hero = hero_position();
        *camera_position = {static_cast<f32>(hero.x + aside), hero.y + *camera_side_height, hero.z, 1};
        *camera_side_is_second = false;
    }
    camera_bounds_clamp();
}

// Height is never limited. With a centre of 0, a half size of 500 and a share of 0.9, x may run
// from -450 to 450, so 600 becomes 450.
GUEST_FUNCTION(sub_000151F0, camera_bounds_clamp);
bool camera_bounds_clamp() {
    constexpr Number usual_share{0x1FAC40, 0.9};
    constexpr Text narrow_room_name{0x1FAC48, "cellar"};
    constexpr Number narrow_bounds_share{0x1FAC44, 0.6};  // the same in the narrow room
    const f32 share =
        static_cast<f32>(camera_is_in_room(narrow_room_name) ? f64{narrow_bounds_share} : f64{usual_share});
    const VolumeDef& bounds = **active_camera_bounds;
    const auto clamp = [share](f32& place, f32 centre, f32 half_extent) {
        const f32 before = place, low = centre - half_extent * share, high = centre + half_extent * share;
        if (low > place) {
            place = low;
        } else if (high < place) {
            place = high;
        }
        return place != before;
    };
    const bool is_moved_x = clamp(camera_position->x, bounds.centre.x, bounds.half_extents.x);
    // The clamp of z stands first because || would skip it once x had moved.
    return clamp(camera_position->z, bounds.centre.z, bounds.half_extents.z) || is_moved_x;
}

// The box pointer stays set; the lowered flag alone stops placement.
GUEST_FUNCTION(sub_00015190, camera_bounds_end);
void camera_bounds_end() {
    *camera_side_is_active = false;
    *camera_freeze = 0;
}

}  // namespace title
