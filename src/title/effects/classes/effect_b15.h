// Lets coloured shells grow round a place, with rising sprites in one of its two forms.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Moves one shell to a new random place beside the effect's origin.
inline constexpr Original<void(Ptr<EffectB15> effect, u32 index)> effect_b15_place_shell{0x00106DB0};

/// Command 1 starts the effect with new random shells, command 4 stops it; both at the given rate.
inline constexpr Original<void(Ptr<EffectB15> effect, u32 command, f32 value)> effect_b15_command{0x00106E60};

/// Builds an idle B15 effect with 25 shells, and with 30 sprites when asked, and returns it.
inline constexpr Original<Ptr<EffectB15>(Ptr<char> name, u32 node_type, u32 size, bool with_sprites)>
    effect_b15_construct{0x00106F00};

/// Creates a B15 effect of growing shells with rising sprites.
inline constexpr Original<Ptr<EffectB15>(Ptr<char> name)> effect_b15_create_with_sprites{0x00106FE0};

/// Creates a B15 effect of growing shells without sprites.
inline constexpr Original<Ptr<EffectB15>(Ptr<char> name)> effect_b15_create_plain{0x00107000};

/// Destroy callback: frees the shells and their material, and the sprites when the effect has them.
inline constexpr Original<void(Ptr<EffectB15> effect)> effect_b15_destroy{0x00107090};

/// Draw callback: queues the effect, or when called back moves and draws shells and sprites.
inline constexpr Original<void(Ptr<EffectB15> effect, const Mat4& matrix, bool draw_now)> effect_b15_draw{0x001070F0};

/// Chooses one of the effect's three colour sets, 0 to 2.
inline constexpr Original<void(Ptr<EffectB15> effect, s32 selector)> effect_b15_set_colour{0x00107800};

/// Registers effect class B15 on first use, builds the shared table of shell points and counts the use.
inline constexpr Original<void()> effect_b15_register{0x00107810};

/// Drops a use of effect class B15 and frees its shell points and node type with the last one.
inline constexpr Original<void()> effect_b15_unregister{0x00107A30};

}  // namespace title
