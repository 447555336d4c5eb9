// Creates the six effect objects that a level keeps ready for spells and the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

// Effects that are made for each level

void named_effects_create();
void named_effects_release();

/// Returns one of four of them; null for any other index.
Ptr<EffectObject> named_effect_get(u32 index);
Ptr<EffectObject> named_effect_get_fifth();
Ptr<EffectObject> named_effect_get_sixth();

// Effects that the level's files place, and that are lent

/// Returns the frame of an effect that the level holds for spells; null when it has none of that name.
Ptr<SceneFrame> named_effect_find_frame(Ptr<char> name);

void named_effects_reset();

/// Finds those that are still missing; run in every frame.
void named_effects_update();

/// Lends an effect with parameter 0 set to the variant; null when none is free.
Ptr<EffectObject> named_effect_borrow(u32 variant);
void named_effect_return(Ptr<EffectObject> effect);

/// How many could be lent now.
u32 named_effect_count_free();

/// Made at level set-up in the order 5, 1, 3, 4, 2, 0 of these places.
inline constexpr Array<Ptr<EffectObject>, 6> prepared_effects{held<0x355AD0>};

/// Eight characters before the names of effects that lie in the level.
inline constexpr Text placed_effect_prefix{0x20C8AC, "effects."};

inline constexpr Text found_effect_6_name{0x20C8B8, "lent effect 6"};
inline constexpr Text found_effect_1_name{0x20C91C, "lent effect 1"};  // behind placed_effect_prefix

}  // namespace title
