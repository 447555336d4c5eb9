// Picks the nearest fitting object as the hero's target and cycles through the others.
#pragma once

#include "guest/guest.h"
#include "title/obstacles/colliders.h"
#include "title/records.h"

namespace title {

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

inline constexpr Text never_focused_object_name{0x1FAE58,
                                                "scenery 105"};  // object of class 105 that cannot be in focus

inline constexpr Text focus_node_2_object_2{0x20EA40, "target 2.2"};  // stays in focus outside the screen
inline constexpr Text focus_node_1_object_4{0x20EAB0, "target 1.4"};  // stays in focus outside the screen
inline constexpr Text focus_node_1_object_3{0x20EAD0, "target 1.3"};  // stays in focus outside the screen

}  // namespace title
