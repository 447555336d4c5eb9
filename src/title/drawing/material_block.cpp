// Turns materials into the states of Direct3D. What the numbers of a material stand for is written in the image, which
// names each meaning by its place in the game's own code.
#include "title/drawing/material_block.h"

#include <algorithm>

#include "hle/d3d8_calls.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_state.h"
#include "title/drawing/render_transform.h"
#include "title/system/case_table.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

// Turns the numbers of a material into texture bindings, texture stage settings and render states.
// material_block_apply holds the render lock while it sets colours, alphas, blending, tests and
// culling, and ends with the Direct3D material. Presets, blends and depth comparisons go through
// tables in the image to reach the rows and values kept here; a number that finds none leaves its
// states as an earlier material set them. The colour preset also decides which textures are bound,
// so the alpha preset only sets stage states.
constexpr Ptr<const u32> colour_presets{0x15DFD8}, alpha_presets{0x15E03C};
constexpr Ptr<const u8> alpha_preset_indices{0x15E074};
constexpr Ptr<const u32> source_blends{0x15E090}, destination_blends{0x15E0C0}, depth_comparisons{0x15E0F0};
constexpr u32 preset_count = 25;
constexpr u32 stage_count = 4;

// The factors, comparisons and winding orders have the numbers that OpenGL gives them, and go to
// render_state_set unchanged.
constexpr u32 zero = 0, one = 1, source_colour = 0x300, inverse_source_colour = 0x301, source_alpha = 0x302,
              inverse_source_alpha = 0x303, target_alpha = 0x304, inverse_target_alpha = 0x305, target_colour = 0x306,
              inverse_target_colour = 0x307, constant_alpha = 0x8003, inverse_constant_alpha = 0x8004;
constexpr u32 never = 0x200, less = 0x201, equal = 0x202, less_or_equal = 0x203, greater = 0x204,
              greater_or_equal = 0x206, always = 0x207;
constexpr u32 clockwise = 0x900, counter_clockwise = 0x901;

// In the order in which the game's own code has them
constexpr u32 source_factors[] = {
    zero,          one,          source_colour,        inverse_source_colour, source_alpha,   inverse_source_alpha,
    target_colour, target_alpha, inverse_target_alpha, inverse_target_colour, constant_alpha, inverse_constant_alpha};
// The eighth to tenth entries stand in another order than in source_factors, so one array cannot
// serve both.
constexpr u32 destination_factors[] = {zero,           one,
                                       source_colour,  inverse_source_colour,
                                       source_alpha,   inverse_source_alpha,
                                       target_colour,  inverse_target_colour,
                                       target_alpha,   inverse_target_alpha,
                                       constant_alpha, inverse_constant_alpha};
constexpr u32 comparisons[] = {greater, less, greater_or_equal, less_or_equal, equal, never, always};

constexpr u32 first_with_constant_alpha = 10, last_with_constant_alpha = 11;  // of the source blends

// ---- How the texture stages make the picture ----

enum Operation : u8 {
    // set_stages tests for this value and never passes it on. The other operations reach the stage
    // states as the numbers they have here, so these must not be renumbered.
    keep,  // what the stage has
    disable,
    select,  // the first argument
    modulate = 4,
    modulate_x2,
    modulate_x4,
    add,
    blend_by_diffuse = 12,  // by its alpha
    blend_by_texture,       // by its alpha
    blend_by_factor,        // by its alpha
};
// Direct3D's complement bit 0x10 on top of texture, 2, makes inverse_texture 0x12. none is only a
// mark that leaves the argument state alone.
enum Argument : u8 { diffuse, current, texture, specular = 4, inverse_texture = 0x12, none = 0xFF };

// A preset may name fewer than four stages; the others take these defaults and stay untouched.
// Behind a disabled stage this does not show, since Direct3D stops at the first one.
struct Stage {
    Operation operation = keep;
    Argument first = none, second = none;
};

// The order counts: bind_textures works out the number of textures from the distance to first_two.
enum TextureUse : u8 { as_they_are, first_if_alpha, first, first_two, first_three, all };

struct ColourPreset {
    // The key that colour_presets gives for a preset's number. More than one number may lead to
    // the same row.
    u32 place;
    TextureUse textures;
    Stage stages[stage_count];
};
// Read a row from stage 0 on: {modulate, texture, diffuse}, {add, current, texture} multiplies the
// first texture by the diffuse colour and then adds the second texture to that result. The last
// row names no stages and binds nothing, so it leaves the earlier settings in force.
constexpr ColourPreset colour_rows[] = {
    {0x15CCD4, first_two, {{select, texture}, {add, current, texture}, {modulate, current, diffuse}, {disable}}},
    {0x15CEB6, first_if_alpha, {{select, diffuse}, {disable}}},
    {0x15CF5B, first, {{select, texture}, {disable}}},
    {0x15CFEC, first, {{modulate, texture, diffuse}, {disable}}},
    {0x15D072, first, {{add, texture, diffuse}, {disable}}},
    {0x15D15C, first_two, {{select, texture}, {modulate, current, texture}, {disable}}},
    {0x15D2A8, first, {{modulate, texture, diffuse}, {add, current, specular}, {disable}}},
    {0x15D429, first_two, {{modulate, texture, diffuse}, {add, current, texture}, {disable}}},
    {0x15D547, first_two, {{modulate, texture, diffuse}, {modulate, current, texture}, {disable}}},
    {0x15D5BA, first_two, {{modulate, texture, diffuse}, {blend_by_diffuse, current, texture}, {disable}}},
    {0x15D62D, first, {{modulate_x2, texture, diffuse}, {disable}}},
    {0x15D66A, first, {{modulate_x4, texture, diffuse}, {disable}}},
    {0x15D6BA, first_two, {{select, texture}, {add, current, texture}, {disable}}},
    {0x15D71A, first_two, {{select, texture}, {modulate_x2, current, texture}, {disable}}},
    {0x15D74A, first_two, {{add, texture, diffuse}, {modulate_x2, current, texture}, {disable}}},
    {0x15D7CD,
     all,
     {{modulate, texture, diffuse},
      {blend_by_diffuse, current, texture},
      {modulate, texture, current},
      {modulate, current, texture}}},
    {0x15D8BF,
     first_three,
     {{select, texture}, {add, current, texture}, {blend_by_factor, texture, current}, {disable}}},
    {0x15D966,
     first_three,
     {{select, texture},
      {select, current, texture},
      {blend_by_texture, current, texture},
      {modulate, current, diffuse}}},
    {0x15DA39, as_they_are, {}},
};

struct AlphaPreset {
    u32 place;
    Stage stages[stage_count];
};
// select uses its first argument alone, but a second one given in a row is still written to the
// stage.
constexpr AlphaPreset alpha_rows[] = {
    {0x15DA53, {{select, texture, diffuse}, {select, inverse_texture, texture}, {select, current, texture}, {disable}}},
    {0x15DAD7, {{select, diffuse}, {disable}}},
    {0x15DADB, {{select, texture}, {disable}}},
    {0x15DD01, {{select, texture}, {disable}}},
    {0x15DAF3, {{modulate, texture, diffuse}, {disable}}},
    {0x15DB1E, {{add, texture, diffuse}, {disable}}},
    {0x15DC63, {{modulate_x2, texture, diffuse}, {disable}}},
    {0x15DC8E, {{modulate_x4, texture, diffuse}, {disable}}},
    {0x15DB49, {{select, texture}, {modulate, current, texture}, {disable}}},
    {0x15DC02, {{modulate, texture, diffuse}, {modulate, current, texture}, {disable}}},
    {0x15DB97, {{modulate, texture, diffuse}, {add, current, specular}, {disable}}},
    {0x15DBDC, {{modulate, texture, diffuse}, {add, current, texture}, {disable}}},
    {0x15DCB6, {{select, texture}, {add, current, texture}, {disable}}},
    {0x15DD2B, {}},
};

void bind(Ptr<TextureRecord> texture, u32 stage, u32 clamping) {
    render_bind_stage_record(stage, texture, clamping);
    // Without a texture the stage is emptied explicitly, so that an earlier material's texture
    // does not stay on it.
    if (!texture) {
        render_set_stage_texture(nullptr, static_cast<u8>(stage));
    }
}

void bind_textures(const MaterialBlock& block, TextureUse use) {
    if (use == as_they_are) {
        return;
    }
    // first_three gives 4 - 3 + 2 = 3 textures and all gives 4; the two uses before first_two give
    // 1.
    const u32 count = use >= first_two ? use - first_two + 2u : 1u;
    // The colour preset with this use shows only the diffuse colour, so its texture can matter to
    // the alpha values alone. Alpha preset 0 does without it.
    if (use == first_if_alpha && block.alphas == 0) {
        bind(nullptr, 0, 0);
    } else {
        for (u32 stage = 0; stage < count; ++stage) {
            bind(block.textures[stage], stage, block.clamping[stage]);
        }
    }
    // Stage 1 can be at work without a texture of its own, as in the preset that adds the specular
    // colour, so an old texture is taken off it.
    if (count == 1) {
        render_set_stage_texture(nullptr, 1);
    }
}

/// Sets the colour states of the stages, or those of the alpha values.
void set_stages(const Stage (&stages)[stage_count], hle::StageState operation, hle::StageState first_argument,
                hle::StageState second_argument) {
    for (u32 i = 0; i < stage_count; ++i) {
        const Stage& stage = stages[i];
        if (stage.operation != keep) {
            render_set_stage_state(operation, i, stage.operation);
        }
        if (stage.first != none) {
            render_set_stage_state(first_argument, i, stage.first);
        }
        if (stage.second != none) {
            render_set_stage_state(second_argument, i, stage.second);
        }
    }
}

void set_colours(const MaterialBlock& block) {
    // The range test keeps the read inside the table. A number beyond it becomes place 0, which no
    // row has, so neither textures nor stages change.
    const u32 place = block.colours < preset_count ? colour_presets[block.colours] : 0;
    if (const ColourPreset* const preset = std::ranges::find(colour_rows, place, &ColourPreset::place);
        preset != std::end(colour_rows)) {
        bind_textures(block, preset->textures);
        set_stages(preset->stages, hle::stage_colour_operation, hle::stage_colour_argument1,
                   hle::stage_colour_argument2);
    }
}

void set_alphas(const MaterialBlock& block) {
    if (block.alphas >= preset_count) {
        return;
    }
    // Unlike colours, alphas take two steps: the number picks a byte, and that byte is the index
    // that selects the case in alpha_presets.
    if (const AlphaPreset* const preset = find_case(alpha_rows, alpha_presets, alpha_preset_indices[block.alphas])) {
        set_stages(preset->stages, hle::stage_alpha_operation, hle::stage_alpha_argument1, hle::stage_alpha_argument2);
    }
}

template <std::size_t count>
void set_by_table(hle::RenderState state, const u32 (&values)[count], Ptr<const u32> table, u32 number) {
    // No value for the number means that the state keeps what it had.
    if (const u32* const value = find_ranked(values, table, number)) {
        render_state_set(*value, state);
    }
}

// ---- The rest ----

void set_blending(const MaterialBlock& block) {
    set_by_table(hle::render_blend_source, source_factors, source_blends, block.source_blend);
    set_by_table(hle::render_blend_target, destination_factors, destination_blends, block.destination_blend);
    // The numbers 10 and 11 are the source blends that use the constant alpha. It goes into the
    // top byte of the blend colour: 0.5 * 255 is cut to 127, which gives 0x7FFFFFFF. The alpha
    // should lie between 0 and 1 to fit that byte.
    if (block.source_blend >= first_with_constant_alpha && block.source_blend <= last_with_constant_alpha) {
        const u32 alpha = static_cast<u32>(static_cast<s32>(f64{block.constant_alpha} * 255));
        render_state_set(alpha << 24 | 0xFFFFFF, hle::render_blend_colour);
    }
}

void set_tests(const MaterialBlock& block) {
    render_state_set(block.writes_depth != 0, hle::render_depth_write);
    set_by_table(hle::render_depth_function, comparisons, depth_comparisons, block.depth_comparison);
    // Direct3D writes no depth while the depth test is off. A material that is always visible but
    // writes depth therefore keeps the test on and relies on its comparison to pass.
    render_state_set(block.depth_comparison != MaterialBlock::always_visible || block.writes_depth,
                     hle::render_depth_test);
    // The destination blend alone switches blending on; the source blend set before has no effect
    // while this number is 0.
    render_state_set(block.destination_blend != 0, hle::render_blend);
    render_state_set(block.has_alpha_test != 0, hle::render_alpha_test);
    // The function and the reference are set only when the test is on, since they do nothing
    // otherwise. The comparison is strict: alpha 129 passes and 128 is dropped.
    if (block.has_alpha_test) {
        constexpr u32 half = 128;
        render_state_set(greater, hle::render_alpha_function);
        render_state_set(half, hle::render_alpha_reference);
    }
}

void set_culling(const MaterialBlock& block) {
    const bool is_mirrored = *scene_is_mirrored;
    // A mirrored scene reverses the winding of its triangles on the screen, so the two culling
    // modes trade their values to keep removing the same sides. Any other number leaves the
    // culling state alone.
    switch (block.culling) {
        case MaterialBlock::cull_normal:
            render_state_set(is_mirrored ? clockwise : counter_clockwise, hle::render_culling);
            break;
        case MaterialBlock::cull_reversed:
            render_state_set(is_mirrored ? counter_clockwise : clockwise, hle::render_culling);
            break;
        case MaterialBlock::cull_nothing:
            render_state_set(0, hle::render_culling);
            break;
    }
}

}  // namespace

GUEST_FUNCTION(sub_0015CCA0, material_block_apply);
void material_block_apply(const MaterialBlock& block) {
    // Held until the function returns, so that another thread that takes this lock cannot set its
    // states between these.
    const TitleLockScope lock(render_lock);
    set_colours(block);
    set_alphas(block);
    set_blending(block);
    set_tests(block);
    set_culling(block);
    // White diffuse and ambient colours leave the light as it is, so only the shine and its power
    // come from the block.
    hle::d3d_set_material({.diffuse = {1, 1, 1, 1},
                           .ambient = {1, 1, 1, 1},
                           .specular = {block.shine.x, block.shine.y, block.shine.z, 0},
                           .power = block.shine_power});
}

}  // namespace title
