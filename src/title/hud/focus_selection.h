// Picks the nearest fitting object as the hero's target and cycles through the others.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sorts the candidates, nearest first.
inline constexpr Original<void()> focus_selection_sort{0x001529A0};

/// Collects the colliders around the hero for the sight test.
inline constexpr Original<void()> focus_selection_gather{0x00152B50};

/// Tells whether nothing stands between the hero and the object.
inline constexpr Original<bool(Ptr<NamedObject> object), Registers<ESI>> focus_selection_is_in_sight{0x00152BD0};

/// Tells whether two places are nearer than the range of the object's class.
inline constexpr Original<bool(Ptr<NamedObject> object, const Mat4& from, const Mat4& to)> focus_selection_is_in_range{
    0x00152CD0};

/// Tells whether an object may come into focus and gives its squared distance as score.
inline constexpr Original<bool(Ptr<NamedObject> object, f32& score, u8 mode)> focus_selection_test{0x00152E00};

/// Brings the nearest target into focus, or the next one on repeated calls.
inline constexpr Original<void()> focus_selection_next{0x00153200};

}  // namespace title
