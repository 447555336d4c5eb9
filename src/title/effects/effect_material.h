// Holds the textures and drawing states of an effect.
#pragma once

#include "guest/guest.h"
#include "title/drawing/material_block.h"
#include "title/records.h"

namespace title {

namespace BlendModes {
/// How an effect mixes with what lies behind it. The image has a table of them; these are the modes by their uses.
enum BlendMode : u32 {
    add = 0,
    opaque = 1,
    blend = 2,  // by its alpha
    add_by_alpha = 3,
    by_background = 4,  // each of the two counts by the alpha behind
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

namespace MaterialFlags {
/// Bits: how a material is drawn.
enum MaterialFlag : u8 {
    tinted = 0x1,  // by the colours of its vertices
    has_alpha_test = 0x2,
    has_depth_test = 0x4,  // what stands before it hides it
    writes_depth = 0x8,
    one_sided = 0x10,
    repeats = 0x20,  // the first texture goes on beyond its edges
    second_repeats = 0x40,

    usual = tinted | has_depth_test,
};
}  // namespace MaterialFlags
using MaterialFlags::MaterialFlag;

/// Acquires up to two textures by name, null for none, and sets how they are drawn; flags are bits of MaterialFlag.
void effect_material_init(EffectMaterial& material, Ptr<char> texture, BlendMode blend_mode,
                          u8 flags = MaterialFlag::usual, Ptr<char> second_texture = nullptr);

/// Prepares a material with the standard glow texture.
void effect_material_init_glow(EffectMaterial& material);

/// Gives the textures of a material back.
void effect_material_release(EffectMaterial& material);

/// Makes the material current with those of its textures that are loaded. Each call needs one of unbind: see
/// CurrentMaterial.
void effect_material_apply(EffectMaterial& material);
void effect_material_unbind(EffectMaterial& material);

/// Draws with a material for the length of a scope.
class CurrentMaterial {
  public:
    explicit CurrentMaterial(EffectMaterial& material) : material_(material) { effect_material_apply(material); }
    ~CurrentMaterial() { effect_material_unbind(material_); }
    CurrentMaterial(const CurrentMaterial&) = delete;
    CurrentMaterial& operator=(const CurrentMaterial&) = delete;

  private:
    EffectMaterial& material_;
};

inline constexpr Text glow_texture_name{0x20AF34, "glow.tga"};  // of the standard glow

}  // namespace title
