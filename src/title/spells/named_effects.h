// Creates the six effect objects that a level keeps ready for spells and the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// 6 entries; made at level set-up in the order 5, 1, 3, 4, 2, 0 of these places.
inline constexpr Ptr<Ptr<EffectObject>> prepared_effects{0x355AD0};

inline constexpr Ptr<Ptr<EffectObject>> found_effects{0x355AE8};  // 6 entries
inline constexpr Ptr<u32> found_effects_are_lent{0x355B00};       // 6 entries

/// Creates the level's six prepared effect objects by name and keeps them.
inline constexpr Original<void()> named_effects_create{0x0013AD70};

/// Releases the six prepared effect objects.
inline constexpr Original<void()> named_effects_release{0x0013ADF0};

/// Returns the frame of the level object whose name is the title's fixed prefix and this name, or 0.
inline constexpr Original<Ptr<SceneFrame>(Ptr<char> name)> named_effect_find_frame{0x0013AE40};

/// Returns one of the first four prepared effect objects; 0 for any other index.
inline constexpr Original<Ptr<EffectObject>(u32 index)> named_effect_get{0x0013AEE0};

/// Returns the prepared effect object that was created fifth.
inline constexpr Original<Ptr<EffectObject>()> named_effect_get_fifth{0x0013AF20};

/// Returns the prepared effect object that was created sixth.
inline constexpr Original<Ptr<EffectObject>()> named_effect_get_sixth{0x0013AF30};

/// Forgets the looked-up effect objects and marks none of them as lent.
inline constexpr Original<void()> named_effects_reset{0x0013AF40};

/// Looks up the six level objects that serve as lent effects by their fixed names.
inline constexpr Original<void()> named_effects_update{0x0013AF80};

/// Lends the first free looked-up effect, sets its parameter 0 to the variant and returns it; 0 when none is free.
inline constexpr Original<Ptr<EffectObject>(u32 variant)> named_effect_borrow{0x0013B030};

/// Gives a lent effect back, so that it can be lent again.
inline constexpr Original<void(Ptr<EffectObject> effect)> named_effect_return{0x0013B080};

}  // namespace title
