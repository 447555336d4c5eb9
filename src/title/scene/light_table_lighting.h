// Colours the lights of characters and objects by the light sources near them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> light_table_stamp{0x34BB38};  // number of the present update

inline constexpr Ptr<const f32> special_light_factor_2{0x20AD1C};  // as special_light_factor_1

/// Of the objects that are specially lit; which light it belongs to is not known.
inline constexpr Ptr<const f32> special_light_factor_1{0x20AD20};

/// An object with a greater one has still to be measured.
inline constexpr Ptr<const f32> greatest_half_height{0x20AEF0};

inline constexpr Ptr<char> specially_lit_object_2_name{0x20A0E0};  // lit with other factors
inline constexpr Ptr<char> specially_lit_object_1_name{0x20AD24};  // lit with other factors

/// Collects up to 100 light sources of the room of a frame and the rooms next to it and returns their number.
inline constexpr Original<u32(Ptr<SceneFrame> frame, LightSourceList& sources)> light_table_gather_sources{0x000EAC00};

/// Makes two directions with colours and an ambient colour from the strongest sources in the simple case; false when
/// nothing came of it.
inline constexpr Original<bool(const LightSourceList& sources, const Mat4& anchor, OwnerLighting& lighting)>
    light_table_mix_simple{0x000EB0B0};

/// Makes the same in the way that the mode word 1 to 4 chooses.
inline constexpr Original<bool(const LightSourceList& sources, const Mat4& anchor, OwnerLighting& lighting)>
    light_table_mix_by_mode{0x000EB230};

/// Tells whether the owner is the hero while the board puzzle of level 28 runs.
inline constexpr Original<bool(bool owner_is_frame, Ptr<void> owner)> light_table_is_board_hero{0x000EB8A0};

/// Colours the three lights of an owner by the sources around it, or by a standard set without any; true when that
/// worked.
inline constexpr Original<bool(Ptr<void> owner, Ptr<LightPoolSlot> main_light, Ptr<LightPoolSlot> counter_light,
                               Ptr<LightPoolSlot> ambient_light, bool owner_is_frame, const Mat4& anchor)>
    light_table_light_owner{0x000EB8E0};

/// Gives the place at which an owner is lit; its registers are not known, and only light_table_update calls it.
inline constexpr Original<void(bool owner_is_frame, Ptr<void> owner, Mat4& anchor)> light_table_get_anchor{0x000EC960};

/// Renews in each frame the lights of owners that moved or were asked for, and those of the one that has waited
/// longest.
inline constexpr Original<void()> light_table_update{0x000ECA20};

}  // namespace title
