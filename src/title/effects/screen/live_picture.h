// Shows a live view of another room on an object of some levels.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// Only some levels have the picture. In all others these functions do nothing.

/// Create the camera and the two lights of the live view, and destroy them. How the lights shine, the game alone knows.
inline constexpr Original<void()> live_picture_init{0x000E63B0};
void live_picture_shutdown();

/// Finds the object that shows the live view.
void live_picture_load_level();

/// Takes the live view off its object at level end, unless the watched room was only just switched on.
void live_picture_reset();

/// Registers the two room callbacks.
void live_picture_add_callbacks();
void live_picture_room_on(Ptr<RoomRecord> room, u32 user);
void live_picture_room_off(Ptr<RoomRecord> room, u32 user);

// From where the room is seen, and what the panel is for, the game alone knows.

/// Renders the watched room into the texture on the object.
inline constexpr Original<void()> live_picture_render{0x000E6740};

/// Draws the module's panel on the screen.
inline constexpr Original<void()> live_picture_draw_panel{0x000E6C80};

inline constexpr Ptr<Ptr<CameraNode>> live_picture_camera{0x347804};
inline constexpr Ptr<Ptr<TextureRecord>> live_picture_texture{0x34780C};  // null: the picture shows its own

inline constexpr Text watched_room_name{0x200AE8, "gallery"};              // the room whose picture shows
inline constexpr Text live_picture_object_name{0x20A8B4, "live picture"};  // object that shows it on its second part

}  // namespace title
