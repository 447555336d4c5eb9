// Interpolates what pixels bring along, reads their texels and runs the combiners.
#include "nv2a/raster/pixel_colours.h"

#include <algorithm>
#include <cstddef>

#include "nv2a/texture_formats.h"
#include "nv2a/texture_stages.h"

namespace nv2a {
namespace {

/// Where numbers of a vertex lie among its slopes.
constexpr u32 one_by_w = 0;
// Offsets are counted in f32, so that one index finds the same number in `start`, `per_column` and
// `per_row`.
constexpr u32 diffuse = offsetof(ShadedVertex, diffuse) / sizeof(f32);
constexpr u32 specular = offsetof(ShadedVertex, specular) / sizeof(f32);
constexpr u32 fog_factors = offsetof(ShadedVertex, fog) / sizeof(f32);
// Each stage owns four numbers from here on; those of stage 2 begin at texcoords + 8.
constexpr u32 texcoords = offsetof(ShadedVertex, texcoords) / sizeof(f32);

/// Sixteen pixels of a triangle.
struct Pixels {
    // References, so the slopes, columns and rows must outlive this object.
    const VertexSlopes& slopes;
    const Lanes &columns, &rows;
    // Its initialiser calls at(), which reads the members above. Members are initialised in the
    // order they are declared, so this one has to stay last.
    Lanes w = 1 / at(one_by_w);

    /// A number divided by w.
    Lanes at(u32 number) const {
        // What was divided by w is linear on the screen, the number itself is not. Start 2 with
        // slopes 0.5 and -0.25 gives 3.5 at column 4, row 2.
        return slopes.start[number] + columns * slopes.per_column[number] + rows * slopes.per_row[number];
    }

    /// Four numbers from 0 to 1.
    ColourLanes colour(u32 first) const {
        // Multiplying by w undoes the division: 0.2 where 1/w is 0.5 gives 0.4. Pixels just
        // outside the range are pulled back to 0 or 1.
        const auto whole = [this](u32 number) { return limited(at(number) * w, 0, 1); };
        return {whole(first), whole(first + 1), whole(first + 2), whole(first + 3)};
    }
};

ColourLanes stage_texels(const ColourSettings& settings, u32 stage, const Pixels& pixels, const ColourLanes& before,
                         Flags& is_drawn);

}  // namespace

// Has to run for a draw before pixel_colours uses the settings. The same settings are meant to be
// passed again for later draws, as the combiner steps are kept while the combiners stay equal.
void colour_settings_prepare(const DrawSettings& draw, ColourSettings& settings) {
    // Draws without combiners get a plain program, which depends on whether the first texture has
    // any texels.
    const CombinerSettings combiners =
        draw.has_combiners ? draw.combiners : combiner_settings_plain(!draw.textures[0].texels.empty());
    // This also holds for fresh settings, whose steps start out as those of empty combiners.
    if (settings.combiners != combiners) {
        settings.combiners = combiners;
        settings.steps = combiner_steps(combiners);
    }
    // Three channels only: the fourth is the fog factor, which differs between pixels and is
    // filled in by pixel_colours.
    for (u32 i = 0; i < 3; ++i) {
        settings.fog[i] = draw.fog.colour[i];
    }
    // The numbers before the texture coordinates always count as needed. The last active stage
    // sets the end: if only stage 2 is active, the count is texcoords + 12, which takes in stages
    // 0 and 1 too.
    settings.read_numbers = texcoords;
    for (u32 i = 0; i < texture_stages; ++i) {
        if (texture_mode(settings.combiners.program, i) != TextureMode::none) {
            settings.read_numbers = texcoords + 4 * (i + 1);
            texture_make_ready(draw.textures[i], settings.textures[i]);
        }
    }
}

// Fills the slots that the combiners read, then runs the combiners on them. Stages run in
// ascending order, because an offset stage needs the texel of the one before it.
ColourLanes pixel_colours(const ColourSettings& settings, const VertexSlopes& slopes, const Lanes& columns,
                          const Lanes& rows, Flags& is_drawn) {
    const Pixels pixels{slopes, columns, rows};
    // Four bits for each colour, one for each channel; the colour in slot 2 has bits 8 to 11.
    const auto is_read = [all = settings.steps.read_slots](u32 colour) { return (all >> 4 * colour & 15) != 0; };
    CombinerSlots slots;
    if (is_read(pixel_diffuse)) {
        slots.pixels[pixel_diffuse] = pixels.colour(diffuse);
    }
    if (is_read(pixel_specular)) {
        slots.pixels[pixel_specular] = pixels.colour(specular);
    }
    if (is_read(pixel_fog)) {
        slots.pixels[pixel_fog] = settings.fog;
        // Comes after the copy of the fog colour, which would overwrite it.
        slots.pixels[pixel_fog][3] = limited(pixels.at(fog_factors) * pixels.w, 0, 1);
    }
    const CombinerProgram& program = settings.combiners.program;
    for (u32 i = 0; i < texture_stages; ++i) {
        // The texel of this stage is then needed to move the places of the next, even if no
        // combiner reads it.
        const bool moves_next = i + 1 < texture_stages && texture_mode(program, i + 1) == TextureMode::offset;
        // A clip stage has to run for what it does to the flags, whether or not its colour is
        // read.
        if (is_read(pixel_texture0 + i) || moves_next || texture_mode(program, i) == TextureMode::clip) {
            // Stage 0 has no stage before it and is handed its own slot, which stage_texels does
            // not use as a mover.
            slots.pixels[pixel_texture0 + i] =
                stage_texels(settings, i, pixels, slots.pixels[pixel_texture0 + (i ? i - 1 : 0)], is_drawn);
        }
    }
    return rc_eval(settings.steps, slots);
}

namespace {

/// How many texels of the largest level lie side by side in a pixel, squared, where a texture is read at the numbers
/// `first` and `first` + 1 divided by `divisor`.
Lanes footprint(const ReadyTexture& ready, const Pixels& pixels, const TexturePlaces& places, u32 first,
                const Lanes& divisors, u32 divisor) {
    const TextureLevel& image = ready.texture.image;
    // Coordinates that already count texels need no scaling.
    const f32 width = ready.counts_texels ? 1 : static_cast<f32>(image.width);
    const f32 height = ready.counts_texels ? 1 : static_cast<f32>(image.height);
    const auto length_along = [&](const std::array<f32, vertex_numbers>& slope) {
        // The quotient rule: the slope of a / b is (slope of a - a / b * slope of b) / b. `places`
        // must therefore still hold the plain quotients. If s changes by 1/128 for each pixel on a
        // width of 256, that is 2 texels, squared 4.
        const Lanes s = (slope[first] - places.s * slope[divisor]) / divisors * width;
        const Lanes t = (slope[first + 1] - places.t * slope[divisor]) / divisors * height;
        return s * s + t * t;
    };
    // The direction with the longer step counts. The result stays squared, which saves a root.
    return maximum(length_along(pixels.slopes.per_column), length_along(pixels.slopes.per_row));
}

/// Moves places by the texel of the stage before, which holds two signed bytes in blue and green.
void move_places(const ReadyTexture& ready, const ColourLanes& texel, TexturePlaces& places) {
    const auto number = [](const Lanes& channel) {
        // Brings the channel back to the scale of a byte, where numbers above 127.5 stand for
        // negative ones: 127 becomes 1, 255 becomes -1/127.
        const Lanes byte = channel * 255;
        return (byte - choose(byte > 127.5f, Lanes(256), 0)) * (1 / 127.0f);
    };
    const Lanes blue = number(texel[2]), green = number(texel[1]);
    const Vec4& matrix = ready.texture.offset_matrix;
    // Blue goes through x and y of the matrix, green through z and w.
    places.s = places.s + blue * matrix.x + green * matrix.z;
    places.t = places.t + blue * matrix.y + green * matrix.w;
}

/// `mover` is the texel that moves the places, if any.
ColourLanes sample_flat(const ReadyTexture& ready, const Pixels& pixels, u32 first, bool is_projected,
                        const ColourLanes* mover = nullptr) {
    const VertexSlopes& slopes = pixels.slopes;
    const u32 last = first + 3;
    // A fourth coordinate that is zero at the start and has no slopes is zero everywhere. Dividing
    // by it would give no usable place, so 1/w is the divisor instead.
    const bool has_divisor =
        is_projected && (slopes.start[last] != 0 || slopes.per_column[last] != 0 || slopes.per_row[last] != 0);
    const u32 divisor = has_divisor ? last : one_by_w;
    const Lanes divisors = pixels.at(divisor);
    // Both parts of the quotient were divided by w, so w cancels out.
    TexturePlaces places{.s = pixels.at(first) / divisors, .t = pixels.at(first + 1) / divisors};
    if (texture_needs_footprint(ready)) {
        // Must come before the move below, as footprint() relies on places that are still the
        // quotients.
        places.footprint = footprint(ready, pixels, places, first, divisors, divisor);
    }
    if (mover) {
        move_places(ready, *mover, places);
    }
    return texture_sample(ready, places);
}

// The three coordinates share the factor 1/w, which does not turn the direction. The slopes go
// along undivided too.
ColourLanes sample_cube(const ReadyTexture& ready, const Pixels& pixels, u32 first) {
    // Only the direction matters, so that nothing has to be divided.
    CubeDirections directions;
    for (u32 i = 0; i < 3; ++i) {
        directions.at[i] = pixels.at(first + i);
        directions.per_column[i] = pixels.slopes.per_column[first + i];
        directions.per_row[i] = pixels.slopes.per_row[first + i];
    }
    return texture_sample(ready, cube_places(directions, ready.texture.image.width));
}

/// Leaves out pixels with a coordinate that is negative, or with its bit set one that is not.
void clip(const Pixels& pixels, u32 first, u32 bits, Flags& is_drawn) {
    // All four coordinates must pass; one that fails is enough to clear the flag.
    for (u32 i = 0; i < 4; ++i) {
        const Lanes coordinates = pixels.at(first + i);
        // Zero counts as not negative. With bits 0b0010 the second coordinate must be below 0 and
        // the others at least 0. Higher bits, which belong to later stages, are not looked at.
        is_drawn = is_drawn & (bits >> i & 1 ? coordinates < 0 : coordinates >= 0);
    }
}

/// `before` is the texel of the stage before.
ColourLanes stage_texels(const ColourSettings& settings, u32 stage, const Pixels& pixels, const ColourLanes& before,
                         Flags& is_drawn) {
    const CombinerProgram& program = settings.combiners.program;
    const ReadyTexture& ready = settings.textures[stage];
    const u32 first = texcoords + 4 * stage;
    switch (texture_mode(program, stage)) {
        case TextureMode::none:
            // Opaque black.
            return {0, 0, 0, 1};
        case TextureMode::projected:
        case TextureMode::projected_3d:
            return sample_flat(ready, pixels, first, true);
        case TextureMode::offset:
            // Without a stage before it, this reads like a projected texture.
            return sample_flat(ready, pixels, first, true, stage > 0 ? &before : nullptr);
        case TextureMode::cube:
            // A flat texture in cube mode is read at the first two coordinates, and the fourth is
            // not used as a divisor.
            return ready.texture.is_cube ? sample_cube(ready, pixels, first) : sample_flat(ready, pixels, first, false);
        case TextureMode::coordinates:
            // The coordinates themselves serve as the colour, limited to 0 to 1.
            return pixels.colour(first);
        case TextureMode::clip:
            // Each stage has four bits of the mode, so stage 2 starts at bit 8.
            clip(pixels, first, program.clip_plane_mode >> 4 * stage, is_drawn);
            return {};
    }
    return {};
}

}  // namespace

}  // namespace nv2a
