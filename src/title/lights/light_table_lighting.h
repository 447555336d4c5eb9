// Colours the lights of characters and objects by the light sources near them.
#pragma once

#include <optional>

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Renews in each frame the lights of owners that moved or were asked for, and those of the one that has waited
/// longest.
void light_table_update();

/// Tells whether the owner is the hero while the board puzzle runs.
bool light_table_is_board_hero(bool owner_is_frame, Ptr<void> owner);

/// Colours the three lights of an owner by the sources around it, or by a standard set without any; true when that
/// worked. How the sources are mixed, only the game knows.
inline constexpr Original<bool(Ptr<void> owner, Ptr<LightPoolSlot> main_light, Ptr<LightPoolSlot> counter_light,
                               Ptr<LightPoolSlot> ambient_light, bool owner_is_frame, const Mat4& anchor)>
    light_table_light_owner{0x000EB8E0};

/// The direction in which the source that lights a frame most shines on it; nothing in the dark.
std::optional<Vec3> light_table_strongest_direction(Ptr<SceneFrame> frame);

// Steps of light_table_light_owner, whose arguments are not settled.

/// Collects up to 100 light sources of the owner's room and the rooms next to it.
inline constexpr Original<void()> light_table_gather_sources{0x000EAC00};

/// Make two directions with colours and an ambient colour from the strongest sources, in the simple case and in the way
/// that light_selection_mode chooses.
inline constexpr Original<void()> light_table_mix_simple{0x000EB0B0};
inline constexpr Original<void()> light_table_mix_by_mode{0x000EB230};

/// Of the objects that are specially lit; which light it belongs to is not known.
inline constexpr Number special_light_factor_1{0x20AD20, 0.45};

inline constexpr Text specially_lit_object_1_name{0x20AD24, "special 1"};  // lit with other factors

}  // namespace title
