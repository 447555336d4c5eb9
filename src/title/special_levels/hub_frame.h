// Keeps the hub's floors, sky and view-facing objects right in each frame.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Shows the floor rooms of the hub that belong to the hero's height.
void hub_frame_update_floor_band();

/// Keeps the hub's sky around the camera while the sub-level that uses it is loaded.
void hub_frame_update_sky_model();

/// Destroys the hub's sky and marks the hub as not set up.
void hub_frame_release();

// In one room, a picture of an object stands in for each one that is far ahead. Only the game's own code knows how far.

/// Hides and collects the objects that the camera faces.
void hub_frame_hide_facing_objects();
inline constexpr Unhooked<void()> hub_frame_hide_facing_objects_unhooked{0x00145960};

/// Draws the stand-in at each collected object and shows the objects again.
inline constexpr Original<void()> hub_frame_draw_facing_objects{0x00145CB0};

/// The cosine between the view and the way to a frame.
f64 hub_frame_facing(Ptr<SceneFrame> frame);

inline constexpr Ptr<s32> hub_floor_band{0x21B8F0};  // floor on which the hero is; -1: not in the room with the floors
inline constexpr Ptr<b8> hub_sky_model_is_shown{0x35674C};

/// Hidden for this frame because the camera faces them.
inline constexpr Array<Ptr<NamedObject>, 100> hub_hidden_objects{held<0x356790>};
inline constexpr Ptr<u32> hub_hidden_object_count{0x35677C};

/// Least cosine between the view and the way to an object whose stand-in is drawn.
inline constexpr Number hub_stand_in_facing{0x20D904, 0.7};
inline constexpr Number hub_stand_in_scale{0x20D900, 1};  // times half the height of the hidden object

}  // namespace title
