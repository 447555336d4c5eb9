// Interpolates what pixels bring along, reads their texels and runs the combiners.
#include "nv2a/pixel_colours.h"

#include <algorithm>
#include <cstddef>

#include "nv2a/combiner_evaluation.h"
#include "nv2a/texture_formats.h"
#include "nv2a/texture_stages.h"

namespace nv2a {
namespace {

/// Where numbers of a vertex lie among its slopes.
constexpr u32 one_by_w = 0;
// Byte offsets become indices of floats, because the slopes are arrays with one entry for each
// float of a ShadedVertex. This holds only while the fields up to these consist of f32 alone.
constexpr u32 diffuse = offsetof(ShadedVertex, diffuse) / sizeof(f32);
constexpr u32 specular = offsetof(ShadedVertex, specular) / sizeof(f32);
constexpr u32 fog_factors = offsetof(ShadedVertex, fog) / sizeof(f32);
constexpr u32 texcoords = offsetof(ShadedVertex, texcoords) / sizeof(f32);

/// Sixteen pixels of a triangle.
struct Pixels {
    // These are references, so a Pixels must not outlive what it was made from. They must also
    // stay declared before `w`, whose initialiser already reads them through `at`.
    const VertexSlopes& slopes;
    const Lanes &columns, &rows;
    // 1/w changes evenly across the screen while w does not, so the former is interpolated and
    // then inverted: 0.25 gives a w of 4.
    Lanes w = each_lane([this, q = at(one_by_w)](u32 lane) { return 1 / q[lane]; });

    /// A number divided by w.
    Lanes at(u32 number) const {
        const f32 start = slopes.start[number];
        const f32 per_column = slopes.per_column[number], per_row = slopes.per_row[number];
        // With a start of 1, 0.5 per column and 0.25 per row, the pixel at column 2 and row 4 gets
        // 1 + 1 + 1 = 3.
        return each_lane([&, this](u32 lane) { return start + columns[lane] * per_column + rows[lane] * per_row; });
    }

    Lanes whole(u32 number) const {
        // Undoes the division by w that made the number linear on the screen: 0.5 at a w of 4 is
        // 2. `part` is computed once in the capture, not again for each lane.
        return each_lane([this, part = at(number)](u32 lane) { return part[lane] * w[lane]; });
    }

    Lanes whole_limited(u32 number) const {
        return each_lane([part = whole(number)](u32 lane) { return limited(part[lane], 0, 1); });
    }

    ColourLanes colour(u32 number) const {
        // Takes four neighbouring numbers as red, green, blue and alpha, so `number` must be the
        // first of such a group.
        return {whole_limited(number), whole_limited(number + 1), whole_limited(number + 2), whole_limited(number + 3)};
    }
};

CombinerSettings settings_without_combiners(const DrawSettings& draw);
ColourLanes stage_texels(const ColourSettings& settings, u32 stage, const Pixels& pixels, LanesOf<u32>& is_drawn);

}  // namespace

// Does the work that is the same for all pixels of a draw and must run before pixel_colours, which
// only reads the result. The combiners come first, since their program decides what else is
// needed.
void colour_settings_prepare(const DrawSettings& draw, ColourSettings& settings) {
    settings.combiners = draw.has_combiners ? draw.combiners : settings_without_combiners(draw);
    const CombinerProgram& program = settings.combiners.program;
    settings.reads_fog = combiner_reads(program, register_fog);
    // The sum register counts too, because it needs the specular colour even if the program does
    // not name that colour itself.
    settings.reads_specular = combiner_reads(program, register_specular) || combiner_reads(program, register_sum);
    // Only the three colours are fixed for a draw; the fourth number is the fog factor, which
    // pixel_colours fills in for each pixel.
    for (u32 i = 0; i < 3; ++i) {
        settings.fog[i] = all_lanes(draw.fog.colour[i]);
    }
    for (u32 i = 0; i < texture_stages; ++i) {
        // A stage without a mode is not made ready, and stage_texels returns for it before
        // touching its texture.
        if (texture_mode(program, i) != TextureMode::none) {
            texture_make_ready(draw.textures[i], settings.textures[i]);
        }
    }
}

// `is_drawn` goes in and comes out: clipping stages can clear lanes in it but do not set any.
// Colours are computed for all sixteen lanes, drawn or not.
ColourLanes pixel_colours(const ColourSettings& settings, const VertexSlopes& slopes, const Lanes& columns,
                          const Lanes& rows, LanesOf<u32>& is_drawn) {
    const Pixels pixels{slopes, columns, rows};
    CombinerRegisters registers;
    registers[register_diffuse] = pixels.colour(diffuse);
    // When the flag is false the program does not ask for this colour, so the register can stay
    // unfilled and the interpolation is saved. The same goes for fog.
    if (settings.reads_specular) {
        registers[register_specular] = pixels.colour(specular);
    }
    if (settings.reads_fog) {
        registers[register_fog] = settings.fog;
        // Must follow the line above, which overwrites all four numbers of the register.
        registers[register_fog][3] = pixels.whole_limited(fog_factors);
    }
    for (u32 i = 0; i < texture_stages; ++i) {
        registers[register_texture0 + i] = stage_texels(settings, i, pixels, is_drawn);
    }
    return rc_eval(settings.combiners, registers);
}

namespace {

/// The diffuse colour, times the first texture where there is one.
CombinerSettings settings_without_combiners(const DrawSettings& draw) {
    TextureStages stages;
    // Without texels the stages keep their defaults, so no empty texture is sampled.
    if (!draw.textures[0].texels.empty()) {
        stages.stages[0] = {TextureOperation::modulate, argument_texture, argument_diffuse,
                            TextureOperation::modulate, argument_texture, argument_diffuse};
    }
    // Going through texture stages gives an ordinary combiner program, so pixel_colours needs no
    // separate path for such draws.
    return combiner_settings_from_texture_stages(stages);
}

/// How many texels of the largest level lie side by side in a pixel, squared, where a texture is read at the numbers
/// `first` and `first` + 1 divided by `divisor`.
Lanes footprint(const ReadyTexture& ready, const Pixels& pixels, const TexturePlaces& places, u32 first,
                const Lanes& divisors, u32 divisor) {
    const TextureLevel& image = ready.texture.image;
    // Coordinates that already count texels need no scaling; the others span the image from 0 to 1
    // and are multiplied by its size.
    const f32 width = ready.counts_texels ? 1 : static_cast<f32>(image.width);
    const f32 height = ready.counts_texels ? 1 : static_cast<f32>(image.height);
    const auto length_along = [&](const std::array<f32, vertex_numbers>& slope) {
        return each_lane([&](u32 lane) {
            // This is the slope of a quotient, as both the coordinate and its divisor change from
            // pixel to pixel. With slopes of 0.02 for both, s at 0.5 and a divisor of 0.5, it is
            // (0.02 - 0.01) / 0.5 = 0.02, or 1.28 texels at a width of 64.
            const f32 s = (slope[first] - places.s[lane] * slope[divisor]) / divisors[lane] * width;
            const f32 t = (slope[first + 1] - places.t[lane] * slope[divisor]) / divisors[lane] * height;
            return s * s + t * t;
        });
    };
    const Lanes by_column = length_along(pixels.slopes.per_column), by_row = length_along(pixels.slopes.per_row);
    // The direction with the larger step decides. Comparing squares gives the same answer without
    // a root.
    return each_lane([&](u32 lane) { return std::max(by_column[lane], by_row[lane]); });
}

ColourLanes sample_flat(const ReadyTexture& ready, const Pixels& pixels, u32 first, bool is_projected) {
    const VertexSlopes& slopes = pixels.slopes;
    const u32 last = first + 3;
    // A last coordinate that is zero over the whole triangle would mean dividing by zero, so it is
    // treated as absent.
    const bool has_divisor =
        is_projected && (slopes.start[last] != 0 || slopes.per_column[last] != 0 || slopes.per_row[last] != 0);
    // All numbers here are still divided by w, which cancels out. With s/w at 1, a last coordinate
    // of 2 gives 0.5, while dividing by a 1/w of 0.25 gives plain s, 4.
    const u32 divisor = has_divisor ? last : one_by_w;
    const Lanes divisors = pixels.at(divisor);
    const auto divided = [&](u32 number) {
        return each_lane([&, part = pixels.at(number)](u32 lane) { return part[lane] / divisors[lane]; });
    };
    TexturePlaces places{.s = divided(first), .t = divided(first + 1)};
    // The footprint is computed from the finished `s` and `t`, so it has to come after them, and
    // only for textures that use it.
    if (texture_needs_footprint(ready)) {
        places.footprint = footprint(ready, pixels, places, first, divisors, divisor);
    }
    return texture_sample(ready, places);
}

/// Leaves out pixels with a coordinate that is negative, or with its bit set one that is not.
void clip(const Pixels& pixels, u32 first, u32 bits, LanesOf<u32>& is_drawn) {
    for (u32 i = 0; i < 4; ++i) {
        const bool wants_negative = bits >> i & 1;
        // Only the sign matters, so the division by w is left in; a positive w does not change it.
        const Lanes coordinates = pixels.at(first + i);
        // Zero counts as not negative. Lanes that were already cleared stay cleared, so the tests
        // of all coordinates and stages add up.
        is_drawn = each_lane([&](u32 lane) { return (coordinates[lane] < 0) == wants_negative ? is_drawn[lane] : 0; });
    }
}

ColourLanes stage_texels(const ColourSettings& settings, u32 stage, const Pixels& pixels, LanesOf<u32>& is_drawn) {
    const CombinerProgram& program = settings.combiners.program;
    const ReadyTexture& ready = settings.textures[stage];
    // Each stage has four numbers, so stage 2 starts 8 after the first.
    const u32 first = texcoords + 4 * stage;
    switch (texture_mode(program, stage)) {
        case TextureMode::none:
            // Black with full alpha. The empty braces set the lanes to zero, which a plain
            // declaration would not do.
            return {Lanes{}, Lanes{}, Lanes{}, all_lanes(1)};
        case TextureMode::projected:
        case TextureMode::projected_3d:
        case TextureMode::offset:  // streams have no known word for the offsets
            return sample_flat(ready, pixels, first, true);
        case TextureMode::cube:
            // A cube is looked up by direction alone, so its three coordinates can stay divided by
            // w. A texture that is no cube is read flat with the first two, ignoring the last.
            return ready.texture.is_cube ? texture_sample(ready, cube_places(pixels.at(first), pixels.at(first + 1),
                                                                             pixels.at(first + 2)))
                                         : sample_flat(ready, pixels, first, false);
        case TextureMode::coordinates:
            return pixels.colour(first);
        case TextureMode::clip:
            // Each stage has four bits in the word, one for each coordinate; stage 2 uses bits 8
            // to 11. `clip` looks only at the lowest four after the shift.
            clip(pixels, first, program.clip_plane_mode >> 4 * stage, is_drawn);
            return {};
    }
    return {};
}

}  // namespace

}  // namespace nv2a
