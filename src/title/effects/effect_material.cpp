// The textures and drawing states of effects.
#include "title/effects/effect_material.h"

#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/system/case_table.h"

namespace title {

/// The numbers that a material block has for how much the thing and what lies behind it count.
struct BlendFactors {
    u32 place;
    u32 source;
    u32 destination;
};
static constexpr BlendFactors blend_factors[] = {
    {0x13D7AB, 1, 1},  // added
    {0x13D7B3, 4, 5},  // blended by its alpha
    {0x13D7C3, 1, 0},  // opaque
    {0x13D7CF, 4, 1},  // added by its alpha
    {0x13D7DB, 8, 9},  // blended by the alpha behind it
};
static constexpr Ptr<const u32> factors_of_blend_modes{0x13D87C};

/// How textures and the colours of the vertices make the picture: by the number of textures, plain and tinted.
static constexpr u32 plain_colours[] = {0, 1, 4};
static constexpr u32 tinted_colours[] = {0, 2, 7};

static constexpr u32 no_depth_test = 6;  // everything passes

void effect_material_init(EffectMaterial& material, Ptr<char> texture, BlendMode blend_mode, u8 flags,
                          Ptr<char> second_texture) {
    material = {};
    MaterialBlock& block = material.block;
    if (texture) {
        material.first_texture = resource_acquire(texture);
        block.clamping[0] = flags & MaterialFlag::repeats ? MaterialBlock::repeated : MaterialBlock::clamped;
    }
    if (second_texture) {
        material.second_texture = resource_acquire(second_texture);
        block.clamping[1] = flags & MaterialFlag::second_repeats ? MaterialBlock::repeated : MaterialBlock::clamped;
    }
    if (const BlendFactors* factors = find_case(blend_factors, factors_of_blend_modes, blend_mode)) {
        block.source_blend = factors->source;
        block.destination_blend = factors->destination;
    }
    const int texture_count = !texture ? 0 : !second_texture ? 1 : 2;
    block.colours = (flags & MaterialFlag::tinted ? tinted_colours : plain_colours)[texture_count];
    block.alphas = block.colours;
    block.has_alpha_test = (flags & MaterialFlag::has_alpha_test) != 0;
    block.writes_depth = (flags & MaterialFlag::writes_depth) != 0;
    block.depth_comparison = flags & MaterialFlag::has_depth_test ? 0 : no_depth_test;
    block.culling = flags & MaterialFlag::one_sided ? MaterialBlock::cull_normal : MaterialBlock::cull_nothing;
}

static void effect_material_init_entry(Ptr<char> texture, Ptr<char> second_texture, BlendMode blend_mode, u8 flags,
                                       EffectMaterial& material) {
    effect_material_init(material, texture, blend_mode, flags, second_texture);
}
GUEST_FUNCTION(sub_0013D890, effect_material_init_entry);

GUEST_FUNCTION(sub_0013C7C0, effect_material_init_glow);
void effect_material_init_glow(EffectMaterial& material) {
    effect_material_init(material, glow_texture_name, BlendMode::add);
}

GUEST_FUNCTION(sub_0013D900, effect_material_release);
void effect_material_release(EffectMaterial& material) {
    for (const Ptr<ResourceRecord> texture : {material.first_texture, material.second_texture}) {
        if (texture) {
            resource_release(texture);
        }
    }
}

static void effect_material_release_entry(EffectMaterial& material) {
    effect_material_release(material);
}
GUEST_FUNCTION(sub_0013C7E0, effect_material_release_entry);

/// Fetches a texture for as long as it is drawn with; null while it loads, and when its file cannot be read.
static void bind(Ptr<ResourceRecord> texture, Ptr<TextureRecord>& bound) {
    if (texture) {
        bound = resource_fetch(texture).as<TextureRecord>();
        if (!bound && texture->state == ResourceRecord::loaded) {
            --texture->fetch_count;  // an unreadable file counts as fetched, and unbind passes it by
        }
    }
}

static void unbind(Ptr<ResourceRecord> texture, Ptr<TextureRecord> bound) {
    if (texture && bound) {
        --texture->fetch_count;
    }
}

GUEST_FUNCTION(sub_0013D930, effect_material_apply);
void effect_material_apply(EffectMaterial& material) {
    bind(material.first_texture, material.block.textures[0]);
    bind(material.second_texture, material.block.textures[1]);
    material_block_apply(material.block);
}

GUEST_FUNCTION(sub_0013D970, effect_material_unbind);
void effect_material_unbind(EffectMaterial& material) {
    unbind(material.first_texture, material.block.textures[0]);
    unbind(material.second_texture, material.block.textures[1]);
}

}  // namespace title
