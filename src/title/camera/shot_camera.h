// Plays the timed camera shots that level scripts queue while the hero stands still.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Timed camera shot of a level script.
struct CameraShot {
    Ptr<TypePath> path;             // way of the camera
    Ptr<NamedObject> path_owner;    // whose frame carries the path
    f32 start_time;                 // game clock
    f32 duration;                   // seconds; 0: the camera stays at the first point
    Ptr<NamedObject> first_target;  // looked at first
    Ptr<NamedObject> target;        // looked at once the turn is over
    f32 turn_start;                 // game clock
    f32 turn_time;                  // seconds; 0: only first_target is looked at
    f32 zoom_from;
    f32 zoom_to;
    f32 zoom_start;  // game clock
    f32 zoom_time;   // seconds; 0: zoom_from stays
    u32 is_cut;      // 1: the view jumps to the shot; cleared then
};
static_assert(sizeof(CameraShot) == 52);

/// Hangs the view in the room of the shot's target, starts the shot's clock and closes the cutscene bars.
void shot_camera_start_shot();

/// Turns the playing shot to another object over some seconds.
void shot_camera_set_target(Ptr<NamedObject> target, f32 seconds);

/// Zooms the playing shot between two values and gives the later shots the end value.
void shot_camera_set_zoom(f32 from, f32 to, f32 seconds);

/// Frees the hero, opens the cutscene bars and gives the view back to the follow camera.
void shot_camera_exit();

/// Empties the queue of shots.
void shot_camera_clear();

/// Returns 1 while timed shots are still to play, else 0.
u32 shot_camera_is_running();

/// Moves the view along the shot's path, aims and zooms it, and goes on to the next shot.
void shot_camera_update();

/// Queues a timed camera shot and asks for the shot camera; the first shot holds the hero.
void shot_camera_queue_shot(Ptr<TypePath> path, Ptr<NamedObject> path_object, Ptr<NamedObject> target, f32 duration,
                            u32 cut);

inline constexpr Ptr<u32> camera_shot_count{0x3203E0};
inline constexpr Array<CameraShot, 20> camera_shots{held<0x320430>};  // the first one plays

}  // namespace title
