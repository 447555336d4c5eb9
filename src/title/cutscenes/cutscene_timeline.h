// Runs the timed actions and subtitles of each cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// The animation that a frame below another one plays; null without one.
Ptr<TypedObject> cutscene_frame_animation(Ptr<SceneFrame> root, Ptr<char> frame_name);

/// Shows a face, or another part of an object, at a position of its animation.
void cutscene_animation_show(Ptr<NamedObject> object, Ptr<char> frame_name, f32 position);

/// Forgets what was saved, when its frames are about to go.
void cutscene_animation_forget();

/// Saves the animation position of a named frame of an object and sets another.
void cutscene_animation_set(Ptr<char> object_name, Ptr<char> frame_name, f32 position);

/// Gives every saved animation position back to its frame and empties the list.
void cutscene_animation_restore_all();

/// Advances the small cyclic counter that paces a repeating effect of three cutscenes.
void cutscene_cycle_counter_update();

/// Starts each of seven timed subtitles and its voice when its time has come.
void cutscene_subtitles_update(u32 ticks);

/// Runs the current cutscene's fixed timeline for this frame.
void cutscene_timeline_update();

inline constexpr Ptr<b8> flicker_group_is_on{0x33FA29};
inline constexpr Array<b8, 7> subtitle_is_shown{0x33FA2C};
inline constexpr Array<Ptr<SoundVoice>, 7> subtitle_voices{0x33FBF0};  // null: no voice
inline constexpr Ptr<u8> timeline_step{0x33FEA8};                      // of the actions that run once

inline constexpr Text first_meeting_room_name{0x200E24, "r05"};        // room that view, hero and companions move to
inline constexpr Text second_meeting_room_name{0x200E30, "r06"};       // room that the view moves to
inline constexpr Text second_companion_name{0x2045A8, "companion 2"};  // object of the hero's second companion

/// Frame whose animation position chooses the look of a face.
inline constexpr Text expression_frame_name{0x2054A8, "look"};

inline constexpr Text first_arriving_object_name{0x2082E8, "arrival 1"};   // appears at tick 659
inline constexpr Text second_arriving_object_name{0x2082F8, "arrival 2"};  // appears at tick 659
inline constexpr Text fourth_closing_frame_name{0x20833C, "closing 4"};    // drawn from tick 549 on
inline constexpr Text third_closing_frame_name{0x208354, "closing 3"};     // drawn from tick 549 on

inline constexpr Text expressive_object_name{0x208570, "speaker"};  // its face changes at tick 1445

/// Second of two rooms between which the view changes.
inline constexpr Text first_cut_room_name{0x200DD4, "r02"};  // room whose frame links to the second one are cut
inline constexpr Text second_cut_room_name{0x208D04, "r03"};

inline constexpr Text second_expression_frame_name{0x208DF8, "gaze"};  // second frame of that kind

inline constexpr Text changing_object_name{0x208F9C, "before"};  // object that takes turns with changing_frame_name

/// They appear together, and vanish together in another cutscene.
inline constexpr Ptr<char> shards[] = {Text{0x208E4C, "shard1"}, Text{0x208E44, "shard2"}, Text{0x208E3C, "shard3"},
                                       Text{0x208E34, "shard4"}, Text{0x208E2C, "shard5"}, Text{0x208E24, "shard6"},
                                       Text{0x208E1C, "shard7"}, Text{0x208E14, "shard8"}};

/// Switched on after the flicker, like the hero and his first companion.
inline constexpr Ptr<char> returning_objects[] = {
    Text{0x208540, "back1"},  Text{0x208130, "back2"},  Text{0x208F7C, "back3"},  Text{0x208F68, "back4"},
    Text{0x208168, "back5"},  Text{0x208F50, "back6"},  Text{0x208F3C, "back7"},  Text{0x208F28, "back8"},
    Text{0x208F14, "back9"},  Text{0x208F00, "back10"}, Text{0x208EEC, "back11"}, Text{0x208ED4, "back12"},
    Text{0x208EBC, "back13"}, Text{0x208EA8, "back14"}, Text{0x208E94, "back15"}, Text{0x208E7C, "back16"},
    Text{0x208E70, "back17"}, Text{0x208E68, "back18"}};

}  // namespace title
