// Shows, hides and moves the scenery of a cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Root of the room that the view came from; null: not moved.
inline constexpr Ptr<Ptr<SceneFrame>> view_home_frame{0x33FA60};

inline constexpr Ptr<Ptr<RoomRecord>> cutscene_anchor{0x33FF04};  // room that the view was moved to

/// Clears or sets the mark of named frames of the episode's actors and switches eight effect objects the other way.
inline constexpr Original<void(bool on)> cutscene_scenery_switch_actor_marks{0x000CD740};

/// Shows or hides the frames named base plus 0 to the last number below a root frame.
inline constexpr Original<void(Ptr<SceneFrame> root, Ptr<char> base_name, u32 last_number, bool show)>
    cutscene_scenery_show_numbered_frames{0x000CDB40};

/// Shows or hides the named frame below a root frame.
inline constexpr Original<void(Ptr<SceneFrame> root, Ptr<char> name, bool show)> cutscene_scenery_show_frame{
    0x000CDBD0};

/// Releases the model instance of a name and those of its numbered variants.
inline constexpr Original<void(Ptr<char> name, u32 last_number)> cutscene_scenery_release_numbered_parts{0x000CDC00};

/// Hangs an object's frame under the named room (the marker) and re-applies the episode actors' hooks.
inline constexpr Original<void(Ptr<char> object_name, Ptr<char> room_name)> cutscene_scenery_move_object_to_room{
    0x000CDC90};

/// Hangs the view's frame under the named room (the marker) and remembers the room it came from.
inline constexpr Original<void(Ptr<char> room_name)> cutscene_scenery_move_view_to_room{0x000CDD30};

/// Switches the objects named base plus 0 to the last number on (non-zero) or off.
inline constexpr Original<void(Ptr<char> base_name, u32 last_number, bool on)> cutscene_scenery_switch_numbered_objects{
    0x000CDDF0};

/// Shows or hides the frame of one named part of a room.
inline constexpr Original<void(Ptr<char> room_name, Ptr<char> part_name, bool show)> cutscene_scenery_show_part{
    0x000CDE80};

/// Turns one named part of a room about its pivot by three angles in degrees.
inline constexpr Original<void(Ptr<char> room_name, Ptr<char> part_name, f32 angle_x, f32 angle_y, f32 angle_z)>
    cutscene_scenery_turn_part{0x000CDEF0};

/// Scales the bounds of a named object or frame by a fixed factor.
inline constexpr Original<void(Ptr<char> name)> cutscene_scenery_scale_bounds{0x000CE110};

/// Sets or clears the shown bit of every effect object of one class, or of each of its elements.
inline constexpr Original<void(bool on)> cutscene_scenery_switch_class_effects{0x000CE1D0};

/// Gives the render-texture module the size and count that the current cutscene needs.
inline constexpr Original<void()> cutscene_scenery_apply_render_texture{0x000CE2B0};

/// Restores the render-texture setting saved before the cutscene, for the cutscenes that changed it.
inline constexpr Original<void()> cutscene_scenery_restore_render_texture{0x000CE330};

}  // namespace title
