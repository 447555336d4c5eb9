// The last steps of a pixel. A depth word of four bytes has the stencil in its lowest byte.
#include "nv2a/raster/pixel_output.h"

#include "nv2a/combiner_evaluation.h"

namespace nv2a {
namespace {

using Words = LanesOf<u32>;

Flags passes(Compare compare, const LanesOf<s32>& a, const LanesOf<s32>& b);
Words load_pixels(const Surface& surface, const PixelGroup& pixels);
void store_pixels(const Surface& surface, const PixelGroup& pixels, const Words& words);
LanesOf<s32> changed_stencil(StencilAction action, const LanesOf<s32>& stencil, s32 reference);
Words to_bytes(const Lanes& numbers);
ColourLanes blend(const DrawState& state, const ColourLanes& source, const Words& target_words);

}  // namespace

// Sorts pixels into masked, behind and seen without writing to the surface. depth_write uses the
// two sets of flags afterwards, so it has to follow with the same group.
void depth_test(const Surface& depth_surface, const DrawState& state, PixelGroup& pixels) {
    // Cleared before the early return, so that depth_write finds no flags from an earlier use of
    // the group.
    pixels.is_masked = pixels.is_behind = 0;
    if (depth_surface.bytes.empty() || !(state.depth_test || state.stencil_test)) {
        return;
    }
    const Words words = load_pixels(depth_surface, pixels);
    const bool has_stencil = state.stencil_test && depth_surface.pixel_bytes == 4;
    if (has_stencil) {
        const s32 mask = state.stencil_read_mask;
        // Set for lanes that are not drawn as well, which does no harm since store_pixels goes by
        // is_drawn.
        pixels.is_masked =
            ~passes(state.stencil_compare, state.stencil_reference & mask, (words & state.stencil_read_mask).as<s32>());
    }
    if (state.depth_test) {
        // After the shift the depth has at most 24 bits, so comparing it as a signed number gives
        // the right order.
        const Words stored = depth_surface.pixel_bytes == 4 ? words >> 8 : words;
        const Flags is_seen = passes(state.depth_compare, pixels.depth, stored.as<s32>());
        // The stencil test comes first: a masked pixel is not also marked as behind, even if its
        // depth fails.
        pixels.is_behind = pixels.is_drawn & ~(is_seen | pixels.is_masked);
    }
    // With a stencil, failing pixels must stay drawn until depth_write has applied their action.
    // Without one they have nothing left to change and can go at once.
    if (!has_stencil) {
        pixels.is_drawn = pixels.is_drawn & ~pixels.is_behind;
    }
}

// Has to come before depth_write, so that a pixel dropped here leaves depth and stencil as they
// were.
void alpha_test(const DrawState& state, const Lanes& alpha, PixelGroup& pixels) {
    if (state.alpha_compare != Compare::always) {
        pixels.is_drawn =
            pixels.is_drawn & passes(state.alpha_compare, to_bytes(alpha).as<s32>(), state.alpha_reference);
    }
}

// Builds whole words for all lanes and stores them for the drawn ones. A failing pixel may still
// be among these, as its stencil can change.
void depth_write(const Surface& depth_surface, const DrawState& state, PixelGroup& pixels) {
    const Flags fails = pixels.is_masked | pixels.is_behind;
    const bool has_stencil = state.stencil_test && depth_surface.pixel_bytes == 4;
    if (!depth_surface.bytes.empty() && (state.depth_write || has_stencil)) {
        // For two bytes this is already what gets stored. No failing pixel needs its old depth
        // kept there: without a stencil, depth_test has taken those out of is_drawn.
        Words words = pixels.depth.as<u32>();
        if (depth_surface.pixel_bytes == 4) {
            const Words before = load_pixels(depth_surface, pixels);
            // With depth writes off, all lanes keep their depth and only the stencil can change.
            const Flags keeps_depth = state.depth_write ? fails : Flags(-1);
            // New depth 0x123456 over 0xABCDEF80 gives 0x12345680; a lane that keeps its depth
            // stays 0xABCDEF80. The stencil is carried over in both cases.
            words = choose(keeps_depth, before & 0xFFFFFF00, words << 8) | (before & 0xFF);
            if (has_stencil) {
                const LanesOf<s32> stencil = (before & 0xFF).as<s32>();
                const auto after = [&](StencilAction action) {
                    return changed_stencil(action, stencil, state.stencil_reference);
                };
                // All three actions are worked out for each lane, then one is picked by the lane's
                // fate.
                const LanesOf<s32> changed =
                    choose(pixels.is_masked, after(state.stencil_fail),
                           choose(pixels.is_behind, after(state.stencil_depth_fail), after(state.stencil_pass)));
                const u32 mask = state.stencil_write_mask;
                // Stencil bits outside the write mask stay: 0xA5 changed to 0x3C under mask 0xF0
                // becomes 0x35.
                words = (words & ~mask) | (changed.as<u32>() & mask);
            }
        }
        store_pixels(depth_surface, pixels, words);
    }
    // Not before the store above, which would then skip the stencil of failing pixels. From here
    // on is_drawn means that a pixel gets its colour.
    pixels.is_drawn = pixels.is_drawn & ~fails;
}

// Relies on depth_write having cleared the flags of pixels that failed.
void colour_write(const Surface& surface, const DrawState& state, const PixelGroup& pixels,
                  const ColourLanes& colours) {
    // With these settings the equation gives back the source, so neither blending nor, with all
    // channels written, reading the surface is needed.
    const bool is_plain =
        !state.blend || (state.blend_equation == BlendEquation::add && state.blend_source == BlendFactor::one &&
                         state.blend_target == BlendFactor::zero);
    constexpr u8 all_channels = 15;
    Words before = 0;
    if (!is_plain || state.write_mask != all_channels) {
        before = load_pixels(surface, pixels);
        if (surface.pixel_bytes == 2) {  // without alpha it counts as opaque
            // Moves the three channels to the top of their bytes: 0x07E0 becomes 0xFF00FC00. The
            // target is then in the same layout for blending and masking as one of four bytes.
            before = (before & 0xF800) << 8 | (before & 0x07E0) << 5 | (before & 0x001F) << 3 | 0xFF000000;
        }
    }

    const ColourLanes blended = is_plain ? colours : blend(state, colours, before);
    // Channel 3, alpha, goes on top, followed by red, green and blue. The bytes must not exceed
    // 255, or they would run into each other.
    Words words =
        to_bytes(blended[3]) << 24 | to_bytes(blended[0]) << 16 | to_bytes(blended[1]) << 8 | to_bytes(blended[2]);
    if (state.write_mask != all_channels) {
        const auto bits = [&state](u32 channel, u32 all) { return state.write_mask >> channel & 1 ? all : 0; };
        // One bit for each of red, green, blue and alpha: a write mask of 8 gives 0xFF000000,
        // alpha alone. A write mask of 0 puts the old pixels back.
        const u32 mask = bits(0, 0xFF0000) | bits(1, 0xFF00) | bits(2, 0xFF) | bits(3, 0xFF000000);
        words = (words & mask) | (before & ~mask);
    }
    // The conversion to two bytes comes last, since blending and masking work on A8R8G8B8.
    store_pixels(surface, pixels, surface.pixel_bytes == 2 ? colour_to_r5g6b5(words) : words);
}

namespace {

/// The bits of a comparison say whether less, equal and greater pass it.
Flags passes(Compare compare, const LanesOf<s32>& a, const LanesOf<s32>& b) {
    // Turns a comparison's bit into a choice of flags. Less or equal is 3, so it joins the flags
    // of `less` and `equal` and drops those of `greater`.
    const auto if_wanted = [compare](Compare part, const Flags& flags) {
        return static_cast<u32>(compare) & static_cast<u32>(part) ? flags : Flags(0);
    };
    return if_wanted(Compare::less, a < b) | if_wanted(Compare::equal, a == b) | if_wanted(Compare::greater, a > b);
}
// passes() tests these numbers as single bits, and the combined value shows that they can be
// joined.
static_assert(static_cast<u32>(Compare::less) == 1 && static_cast<u32>(Compare::equal) == 2 &&
              static_cast<u32>(Compare::greater) == 4 && static_cast<u32>(Compare::less_equal) == 3);

template <class Word>
Word* pixel_at(const Surface& surface, const PixelGroup& pixels, u32 lane) {
    // The pitch counts bytes, so it is applied before the cast; the column is added after it and
    // counts whole pixels. The product is taken in 64 bits.
    return reinterpret_cast<Word*>(surface.bytes.data() + static_cast<u64>(pixels.y[lane]) * surface.pitch) +
           pixels.x[lane];
}

// Reads all lanes, drawn or not, so each lane of the group needs a place inside the surface.
Words load_pixels(const Surface& surface, const PixelGroup& pixels) {
    if (surface.pixel_bytes == 4) {
        return each_lane([&](u32 lane) { return *pixel_at<u32>(surface, pixels, lane); });
    }
    return each_lane([&](u32 lane) { return u32{*pixel_at<u16>(surface, pixels, lane)}; });
}

// Lanes whose flag is clear are left alone, which is what makes the tests take effect in memory.
void store_pixels(const Surface& surface, const PixelGroup& pixels, const Words& words) {
    // The parameter is there for its type alone, which sets how wide a pixel is.
    const auto store = [&]<class Word>(Word) {
        for (u32 lane = 0; lane < lane_count; ++lane) {
            if (pixels.is_drawn[lane]) {
                *pixel_at<Word>(surface, pixels, lane) = static_cast<Word>(words[lane]);
            }
        }
    };
    // The width is chosen once, outside the loop over the lanes.
    surface.pixel_bytes == 4 ? store(u32{}) : store(u16{});
}

// Lanes are wider than a byte, so 256 and -1 can arise in between and are then clamped or wrapped.
// The result is a byte again, to which depth_write applies the write mask.
LanesOf<s32> changed_stencil(StencilAction action, const LanesOf<s32>& stencil, s32 reference) {
    switch (action) {
        case StencilAction::keep:
            return stencil;
        case StencilAction::zero:
            return 0;
        case StencilAction::replace:
            return reference;
        case StencilAction::increase_clamp:
            // 255 + 1 is 256 and is held at 255; below, 0 - 1 is held at 0.
            return minimum(stencil + 1, 255);
        case StencilAction::decrease_clamp:
            return maximum(stencil - 1, 0);
        case StencilAction::invert:
            // The same as flipping all eight bits: 0x0F becomes 0xF0.
            return 255 - stencil;
        case StencilAction::increase:
            // Wraps, so 256 becomes 0; in the next case -1 becomes 255.
            return (stencil + 1) & 255;
        case StencilAction::decrease:
            return (stencil - 1) & 255;
    }
    return stencil;
}

/// Numbers from 0 to 1 as bytes.
Words to_bytes(const Lanes& numbers) {
    // Adding a half before the fraction is cut off rounds to the nearest byte: 0.5 gives 128, 1
    // gives 255. Nothing is limited here, so numbers outside the range have to be caught earlier.
    return (numbers * 255 + 0.5f).as<s32>().as<u32>();
}

// Gives the multiplier of one channel. blend() calls it twice for each channel, once for the
// source and once for the target.
Lanes factor(BlendFactor kind, const ColourLanes& source, const ColourLanes& target, const Colour& constant,
             u32 channel) {
    switch (kind) {
        case BlendFactor::zero:
            return 0;
        case BlendFactor::one:
            return 1;
        case BlendFactor::source_colour:
            return source[channel];
        case BlendFactor::one_minus_source_colour:
            return 1 - source[channel];
        case BlendFactor::source_alpha:
            return source[3];
        case BlendFactor::one_minus_source_alpha:
            return 1 - source[3];
        case BlendFactor::target_colour:
            return target[channel];
        case BlendFactor::one_minus_target_colour:
            return 1 - target[channel];
        case BlendFactor::target_alpha:
            return target[3];
        case BlendFactor::one_minus_target_alpha:
            return 1 - target[3];
        case BlendFactor::constant_colour:
            return constant[channel];
        case BlendFactor::one_minus_constant_colour:
            return 1 - constant[channel];
        case BlendFactor::constant_alpha:
            return constant[3];
        case BlendFactor::one_minus_constant_alpha:
            return 1 - constant[3];
        case BlendFactor::source_alpha_saturate:
            // The smaller of the source's alpha and what the target's alpha leaves free: 0.25 and
            // 0.5 give 0.25. Alpha is not scaled.
            return channel == 3 ? 1
                                : each_lane([&](u32 lane) { return std::min(source[3][lane], 1 - target[3][lane]); });
    }
    return 1;
}

ColourLanes blend(const DrawState& state, const ColourLanes& source, const Words& target_words) {
    constexpr u32 shifts[] = {16, 8, 0, 24};
    ColourLanes target, result;
    for (u32 i = 0; i < 4; ++i) {
        // Splits the words in the order red, green, blue, alpha and scales the bytes, so that 255
        // becomes 1.
        target[i] = (target_words >> shifts[i] & 255).as<s32>().as<f32>() * (1 / 255.0f);
    }
    const Colour constant = rc_unpack(state.blend_constant);
    for (u32 i = 0; i < 4; ++i) {
        // Worked out for all equations, though minimum and maximum use the unscaled colours.
        const Lanes added = source[i] * factor(state.blend_source, source, target, constant, i);
        const Lanes kept = target[i] * factor(state.blend_target, source, target, constant, i);
        switch (state.blend_equation) {
            case BlendEquation::add:
                result[i] = added + kept;
                break;
            case BlendEquation::subtract:
                result[i] = added - kept;
                break;
            case BlendEquation::reverse_subtract:
                result[i] = kept - added;
                break;
            case BlendEquation::minimum:  // these two take no factors
                result[i] = minimum(source[i], target[i]);
                break;
            case BlendEquation::maximum:
                result[i] = maximum(source[i], target[i]);
                break;
        }
        // Brings sums above 1 and differences below 0 back into the range that to_bytes() expects:
        // 0.25 - 0.5 becomes 0.
        result[i] = limited(result[i], 0, 1);
    }
    return result;
}

}  // namespace

}  // namespace nv2a
