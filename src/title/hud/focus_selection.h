// Picks the nearest fitting object as the hero's target and cycles through the others.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<GatherBuffer> focus_colliders{0x357C48};  // around the hero, for the sight test

/// Where the hero stood when he last moved far enough for a new search.
inline constexpr Ptr<Vec3> focus_search_point{0x359F84};

/// Squared distance within which an object of the first three types can be in focus.
inline constexpr Ptr<const f32> focus_range_1{0x20E98C};

inline constexpr Ptr<const f32> focus_range_2{0x20E990};               // squared; of the other three types
inline constexpr Ptr<const f32> focus_range_3{0x20E994};               // squared; of all others
inline constexpr Ptr<const f32> focus_height_test_distance{0x20EA2C};  // squared; nearer objects may lie at any height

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
