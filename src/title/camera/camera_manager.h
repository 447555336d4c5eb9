// Keeps the current camera mode, changes it on request and sets the view's projection every frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/game_state.h"
#include "title/system/released.h"

namespace title {

/// Sets up the camera modes, the projection, the follow camera and the scripted camera table for a level.
void camera_manager_start();

/// Detaches everything that hangs on the view and restores the default projection scales at level end.
void camera_manager_release();

/// Moves the follow camera, once in a step of the game and only from within camera_manager_update.
void camera_manager_take_over();

/// Carries out a requested mode change and runs the current camera mode, or the free camera while it is on.
void camera_manager_update();

/// Finds the room in which the view hangs.
void camera_manager_find_room();

/// Whether the camera is in the room of that name.
bool camera_is_in_room(Ptr<char> name);

/// Gives the view its horizontal and vertical projection scales before the picture is drawn.
void camera_manager_apply_projection();

/// Asks for a camera mode, which takes over at the manager's next update, and returns it.
u32 camera_manager_request_mode(CameraMode mode);

inline constexpr Ptr<f32> camera_field_of_view{0x210FC4};  // degrees
inline constexpr Ptr<f32> projection_scale_x{0x31F5D8};
inline constexpr Ptr<f32> projection_factor_x{0x31F5E0};
inline constexpr Ptr<f32> projection_scale_y{0x31F5E4};
inline constexpr Ptr<f32> projection_factor_y{0x31F5E8};
inline constexpr Ptr<Mat4> stored_view{0x31F5F0};  // of CameraMode::stored_view

inline constexpr Ptr<f32> default_projection_x{0x31FA1C};
inline constexpr Ptr<Ptr<ActorRecord>> camera_target{held<0x31FA28>};  // the hero
inline constexpr Ptr<f32> camera_near_distance{0x31FA70};              // from the anchor, at a distance blend of 0
inline constexpr Ptr<f32> camera_zoom_x{0x31FA74};                     // projection_factor_x of the follow camera
inline constexpr Ptr<f32> default_projection_y{0x31FA78};
inline constexpr Ptr<f32> camera_zoom_y{0x31FA84};  // projection_factor_y of the follow camera

inline constexpr Number half_degree{0x1FAB34, 0.008726646};  // half a degree in radians

}  // namespace title
