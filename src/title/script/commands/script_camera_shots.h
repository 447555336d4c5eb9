// Lets scripts play a queue of timed camera shots and wait for its end.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Adds a timed shot along a path, in which the camera looks at an object, and lets it play.
void script_camera_shot_add(Owned<TypePath> path, OrNone<NamedObject> target, f32 seconds);

/// Ends the scripted camera at once when it is both the current and the next mode.
void script_camera_shots_end();

/// Hides the bean counter for 0 or less, else waits for the scripted camera and shows it.
bool script_bean_counter_show(f32 value);

/// Waits while the scripted camera runs.
bool script_camera_shots_wait();

/// Lets the playing shot ease to another look-at object.
void script_camera_shot_set_target(Ptr<NamedObject> target, f32 seconds);

/// Sets the zoom range and ease time of the playing shot and the zoom of the queued ones.
void script_camera_shot_set_zoom(f32 begin, f32 end, f32 seconds);

}  // namespace title
