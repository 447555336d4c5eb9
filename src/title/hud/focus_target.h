// Holds the object that the hero is aimed at and the script settings of the aiming.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Object that may come into the hero's focus.
struct FocusCandidate {
    Ptr<NamedObject> object;  // null in an empty row
    f32 score;                // squared distance from the hero
};
static_assert(sizeof(FocusCandidate) == 8);

/// Takes an object out of the hero's focus if it is there; returns the focus object as it was before.
Ptr<NamedObject> focus_target_drop(Ptr<NamedObject> object);

/// Requires a clear line from the hero when the value is not 0.
void focus_target_set_sight_test(f32 value);

/// Has the candidate list rebuilt at the short interval when the value is not 0.
void focus_target_set_quick_rebuild(f32 value);

/// Switches the height test off for 0 and on for any other value.
void focus_target_set_height_test(f32 value);

/// Sets how strongly a height difference counts in the height test.
void focus_target_set_height_factor(f32 value);

/// Loads the marker picture and sets the selection's defaults at level set-up.
void focus_target_load();

/// Releases the marker picture at level tear-down.
void focus_target_release();

/// Node of its model over which the marker stands; -1: its centre.
inline constexpr Ptr<s32> focus_marker_node{0x21B7C0};

/// Game_clock after which the candidates are searched anew.
inline constexpr Ptr<f32> focus_rebuild_time{0x357AF0};

/// Game_clock until which a new target is kept although it is too far.
inline constexpr Ptr<f32> focus_selection_time{0x357AF4};

/// An object must be farther off than its height difference times this.
inline constexpr Ptr<f32> focus_height_factor{0x357C38};

inline constexpr Ptr<s32> focus_cursor{0x357C3C};  // candidate that is in focus
inline constexpr Ptr<b8> focus_ignores_height{0x359F80};
inline constexpr Ptr<b8> focus_rebuilds_quickly{0x359F94};
inline constexpr Ptr<b8> focus_needs_sight{0x359F95};

/// Game_clock after which the focus ends, unless the player holds it.
inline constexpr Ptr<f32> focus_hold_time{0x359F98};

inline constexpr Ptr<Ptr<TextureRecord>> focus_marker_texture{0x359F9C};
inline constexpr Ptr<s32> focus_candidate_count{0x359FA4};  // 0 to 40

inline constexpr Text needed_cast_property{0x1FADAC, "cast"};  // least cast_mark with which a spell collects a pickup
inline constexpr Text focus_marker_picture_name{0x20E978, "focus.tga"};

}  // namespace title
