// Shows, hides and moves the scenery of a cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

// Jump tables: code addresses, and for each cutscene the entry that it takes.

/// Clears or sets the mark of named frames of the episode's actors and switches eight effect objects the other way.
void cutscene_scenery_switch_actor_marks(bool on);

/// Shows or hides all frames below a root that have this name with a number behind it, from 0 on.
void cutscene_scenery_show_numbered_frames(Ptr<SceneFrame> root, Ptr<char> base_name, u32 last_number, bool show);

/// Shows or hides the named frame below a root frame.
void cutscene_scenery_show_frame(Ptr<SceneFrame> root, Ptr<char> name, bool show);

/// Releases the model instance of a name and those of its numbered variants.
void cutscene_scenery_release_numbered_parts(Ptr<char> name, u32 last_number);

/// Hangs an object's frame under the named room (the marker) and re-applies the episode actors' hooks.
void cutscene_scenery_move_object_to_room(Ptr<char> object_name, Ptr<char> room_name);

/// Hangs the view under the room that it came from, if it was moved.
void cutscene_scenery_return_view();

/// Hangs the view's frame under the named room (the marker) and remembers the room it came from.
void cutscene_scenery_move_view_to_room(Ptr<char> room_name);

/// Switches all objects on or off that have this name with a number behind it, from 0 on.
void cutscene_scenery_switch_numbered_objects(Ptr<char> base_name, u32 last_number, bool on);

/// Shows or hides the frame of one named part of a room.
void cutscene_scenery_show_part(Ptr<char> room_name, Ptr<char> part_name, bool show);

/// Turns one named part of a room about its pivot by three angles in degrees.
void cutscene_scenery_turn_part(Ptr<char> room_name, Ptr<char> part_name, f32 angle_x, f32 angle_y, f32 angle_z);

/// Scales the bounds of a named object or frame by a fixed factor.
void cutscene_scenery_scale_bounds(Ptr<char> name);

/// Puts all orange flames of the level out, or lets them burn again.
void cutscene_scenery_switch_class_effects(bool off);

/// Gives the render-texture module the size and count that the current cutscene needs.
void cutscene_scenery_apply_render_texture();

/// Restores the render-texture setting saved before the cutscene, for the cutscenes that changed it.
void cutscene_scenery_restore_render_texture();

/// Root of the room that the view came from; null: not moved.
inline constexpr Ptr<Ptr<SceneFrame>> view_home_frame{held<0x33FA60>};

inline constexpr Ptr<Ptr<RoomRecord>> cutscene_anchor{held<0x33FF04>};  // room that the view was moved to

/// Effects that are shown instead of the worn frames.
inline constexpr Ptr<char> worn_effects[] = {
    Text{0x1FAD70, "worn 1"}, Text{0x1FAD5C, "worn 2"}, Text{0x1FAD48, "worn 3"}, Text{0x1FAD30, "worn 4"},
    Text{0x1FAD1C, "worn 5"}, Text{0x1FAD08, "worn 6"}, Text{0x1FACF4, "worn 7"}, Text{0x1FACE0, "worn 8"}};

inline constexpr Text worn_frame_1_name{0x1FADA0, "worn1"};    // frame of an actor that is drawn only in cutscenes
inline constexpr Text numbered_name_format{0x1FC89C, "%s%d"};  // base name and number

}  // namespace title
