// Holds the textures and drawing states of an effect.
#pragma once

#include "guest/guest.h"
#include "title/drawing/material_block.h"
#include "title/records.h"

namespace title {

namespace BlendModes {
/// How an effect mixes with what lies behind it.
enum BlendMode : u32 {
    add = 0,
    blend = 1,  // by its alpha
    replace = 2,
    add_by_alpha = 3,
    by_background = 4,  // each of the two counts by the colour behind
};
}  // namespace BlendModes
using BlendModes::BlendMode;

/// Textures and drawing state of an effect.
struct EffectMaterial {
    u8 unknown_0[4];
    Ptr<ResourceRecord> first_texture;   // null: none
    Ptr<ResourceRecord> second_texture;  // null: none
    MaterialBlock block;                 // gets its textures at each apply
};
static_assert(sizeof(EffectMaterial) == 96);

inline constexpr Ptr<char> glow_texture_name{0x20AF34};  // of the standard glow

/// Prepares a material with the standard glow texture.
inline constexpr Original<void(Ptr<EffectMaterial> material)> effect_material_init_glow{0x0013C7C0};

/// Second entry of effect_material_release.
inline constexpr Original<void(Ptr<EffectMaterial> material)> effect_material_release_entry{0x0013C7E0};

/// Writes the drawing states that belong to a blend mode, the given textures and the flags.
inline constexpr Original<void(Ptr<MaterialBlock> block, BlendMode blend_mode, Ptr<char> texture_1, Ptr<char> texture_2,
                               u8 flags),
                          Registers<EAX, ECX, ESI>>
    effect_material_set_block{0x0013D790};

/// Clears a material, acquires up to two textures by name and sets its drawing states.
inline constexpr Original<void(Ptr<char> texture_1, Ptr<char> texture_2, BlendMode blend_mode, u8 flags,
                               Ptr<EffectMaterial> material)>
    effect_material_init{0x0013D890};

/// Gives the textures of a material back.
inline constexpr Original<void(Ptr<EffectMaterial> material)> effect_material_release{0x0013D900};

/// Binds the textures that are loaded and makes the drawing states current.
inline constexpr Original<void(Ptr<EffectMaterial> material)> effect_material_apply{0x0013D930};

/// Drops the texture uses that the last apply took.
inline constexpr Original<void(Ptr<EffectMaterial> material)> effect_material_unbind{0x0013D970};

}  // namespace title
