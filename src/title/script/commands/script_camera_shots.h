// Lets scripts play a queue of timed camera shots and wait for its end.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Commands #21, #22: adds a timed camera shot along a path, looking at an object, and requests the scripted camera.
inline constexpr Original<void(Owned<TypePath> path, OrNone<NamedObject> target, f32 seconds), ScriptCommand>
    script_camera_shot_add{0x000486C0};

/// Ends the scripted camera at once when it is both the current and the next mode.
inline constexpr Original<void(), ScriptCommand> script_camera_shots_end{0x000486F0};

/// Hides the bean counter for 0 or less, else waits for the scripted camera and shows it.
inline constexpr Original<bool(f32 value), ScriptCommand> script_bean_counter_show{0x00048720};

/// Waits while the scripted camera runs.
inline constexpr Original<bool(), ScriptCommand> script_camera_shots_wait{0x00048760};

/// Lets the playing shot ease to another look-at object.
inline constexpr Original<void(Ptr<NamedObject> target, f32 seconds), ScriptCommand> script_camera_shot_set_target{
    0x00048B30};

/// Sets the zoom range and ease time of the playing shot and the zoom of the queued ones.
inline constexpr Original<void(f32 begin, f32 end, f32 seconds), ScriptCommand> script_camera_shot_set_zoom{0x00048B50};

}  // namespace title
