// Shows a live view of another room on an object of some levels.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<CameraNode>> live_picture_camera{0x347804};
inline constexpr Ptr<Ptr<TextureRecord>> live_picture_texture{0x34780C};  // null: the picture shows its own

/// 1: the room was switched on since the last reset.
inline constexpr Ptr<u32> live_picture_room_is_new{0x347818};

inline constexpr Ptr<Ptr<LightNode>> live_picture_light_2{0x34781C};
inline constexpr Ptr<Ptr<NamedObject>> live_picture_object{0x347820};  // null: the level has none
inline constexpr Ptr<Ptr<LightNode>> live_picture_light_1{0x347828};

/// That of the object, kept while it shows the live view.
inline constexpr Ptr<Ptr<ResourceRecord>> live_picture_own_texture{0x34783C};

inline constexpr Ptr<u32> live_picture_shows_panel{0x347850};

inline constexpr Ptr<char> live_picture_light_2_name{0x20A888};
inline constexpr Ptr<char> live_picture_light_1_name{0x20A898};
inline constexpr Ptr<char> live_picture_camera_name{0x20A8AC};
inline constexpr Ptr<char> live_picture_object_name{0x20A8B4};  // object that shows it on its second part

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
