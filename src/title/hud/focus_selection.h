// Picks the nearest fitting object as the hero's target and cycles through the others.
#pragma once

#include "guest/guest.h"
#include "title/obstacles/colliders.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<GatherBuffer> focus_colliders{held<0x357C48>};  // around the hero, for the sight test

/// Where the hero stood when he last moved far enough for a new search.
inline constexpr Ptr<Vec3> focus_search_point{0x359F84};

/// Squared distance within which an object of the first three types can be in focus.
inline constexpr Ptr<const f32> focus_range_1{0x20E98C};

inline constexpr Ptr<const f32> focus_range_2{0x20E990};               // squared; of the other three types
inline constexpr Ptr<const f32> focus_range_3{0x20E994};               // squared; of all others
inline constexpr Ptr<const f32> focus_height_test_distance{0x20EA2C};  // squared; nearer objects may lie at any height

/// Sorts the candidates, nearest first.
void focus_selection_sort();

/// Collects the colliders around the hero for the sight test.
void focus_selection_gather();

/// Tells whether nothing stands between the hero and the object.
bool focus_selection_is_in_sight(Ptr<NamedObject> object);

/// Tells whether two places are nearer than the range of the object's class.
bool focus_selection_is_in_range(Ptr<NamedObject> object, const Mat4& from, const Mat4& to);

/// Tells whether an object may come into focus and gives its squared distance as score.
bool focus_selection_test(Ptr<NamedObject> object, f32& score, u8 mode);

/// Brings the nearest target into focus, or the next one on repeated calls.
void focus_selection_next();

}  // namespace title
