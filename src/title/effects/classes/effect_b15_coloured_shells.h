// Lets coloured shells grow round a place, with rising sprites in one of its two forms.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Effect of class B15. Lets coloured shells grow round a place, with rising sprites in one of its two forms.
struct EffectB15 : PhasedEffect {
    EffectMaterial shell_material;   // without textures
    s32 shell_count;                 // 25
    Ptr<EffectB15Shell> shells;      // owned
    s32 colour_set;                  // 0 to 2
    EffectMaterial sprite_material;  // this and all below only in the form with sprites
    EffectGeometry sprites;          // 30
    Ptr<f32> ages;                   // one for each sprite, 0 to 1; owned; null: the form without sprites
    f32 emission_timer;              // seconds since a sprite appeared
    Vec4 sprite_colour;              // red, green, blue, alpha
    u8 unknown_532[12];
};
static_assert(sizeof(EffectB15) == 544);

/// Growing shell of class B15.
struct EffectB15Shell {
    f32 age;        // 0 to 1, also its height; at the end it begins again at another place
    Vec3 position;  // from the place of the effect
};
static_assert(sizeof(EffectB15Shell) == 16);

/// Level edge of the shape that all shells of class B15 share.
struct EffectB15ShellEdge {
    Vec3 first;   // end of the edge; from the centre of the shell
    Vec3 second;  // other end, at the same height
};
static_assert(sizeof(EffectB15ShellEdge) == 24);

/// Six strips of four edges, from the ground up; null while the class is not registered.
inline constexpr Ptr<Ptr<EffectB15ShellEdge>> shell_edges{0x353740};

inline constexpr Ptr<u32> effect_b15_node_type{0x353744};  // node type
inline constexpr Ptr<u32> effect_b15_users{0x353748};

/// Moves one shell to a new random place beside the effect's origin.
inline constexpr Original<void(Ptr<EffectB15> effect, u32 index)> effect_b15_place_shell{0x00106DB0};

/// Command 1 starts the effect with new random shells, command 4 stops it; both at the given rate.
inline constexpr Original<void(Ptr<EffectB15> effect, EffectCommand command, f32 value)> effect_b15_command{0x00106E60};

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
