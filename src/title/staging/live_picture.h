// Shows a live view of another room on an object of some levels.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Room callback: notes that the watched room has been switched on.
inline constexpr Original<void(Ptr<RoomRecord> room, u32 user)> live_picture_room_on{0x000E62E0};

/// Room callback: takes the live view off its object when the watched room is switched off.
inline constexpr Original<void(Ptr<RoomRecord> room, u32 user)> live_picture_room_off{0x000E6310};

/// Creates the camera and the two lights of the live view in the levels that have it.
inline constexpr Original<void()> live_picture_init{0x000E63B0};

/// Destroys the camera and the lights and releases the saved texture.
inline constexpr Original<void()> live_picture_shutdown{0x000E6500};

/// Takes the live view off its object at level end unless the watched room was only just switched on.
inline constexpr Original<void()> live_picture_reset{0x000E6590};

/// Finds the object that shows the live view.
inline constexpr Original<void()> live_picture_load_level{0x000E6680};

/// Registers the two room callbacks.
inline constexpr Original<void()> live_picture_add_callbacks{0x000E66E0};

/// Renders the watched room into the texture on the object.
inline constexpr Original<void()> live_picture_render{0x000E6740};

/// Draws the module's panel on the screen.
inline constexpr Original<void()> live_picture_draw_panel{0x000E6C80};

}  // namespace title
