// The last steps of a pixel. A depth word of four bytes has the stencil in its lowest byte.
#include "nv2a/pixel_output.h"

#include <algorithm>

#include "nv2a/combiner_evaluation.h"

namespace nv2a {
namespace {

using Words = LanesOf<u32>;

// The row is found in bytes through the pitch, the column in units of Word. With a pitch of 2560,
// x 3 and y 2, a u32 lies at byte 2 * 2560 + 3 * 4 = 5132. The multiplication runs in 64 bits so
// that it can't overflow. Nothing checks the place, so x and y have to lie inside the surface.
template <class Word>
Word* pixel_at(const Surface& surface, s32 x, s32 y) {
    return reinterpret_cast<Word*>(surface.bytes.data() + static_cast<u64>(y) * surface.pitch) + x;
}

/// The bits of a comparison say whether less, equal and greater pass it.
bool passes(Compare compare, u32 a, u32 b) {
    // The next line picks one of these three numbers as a bit of the comparison, so a renumbered
    // enum must not compile.
    static_assert(static_cast<u32>(Compare::less) == 1 && static_cast<u32>(Compare::equal) == 2 &&
                  static_cast<u32>(Compare::greater) == 4);
    // For 5 against 5 the bit is 2: a comparison of 3 (less or equal) passes, one of 4 (greater)
    // does not.
    return (static_cast<u32>(compare) & (a < b ? 1u : a == b ? 2u : 4u)) != 0;
}

u8 changed_stencil(StencilAction action, u8 stencil, u8 reference);
Words load_colours(const Surface& surface, const PixelGroup& pixels, const Words& is_drawn);
ColourLanes blend(const DrawState& state, const ColourLanes& source, const Words& target);

}  // namespace

// Reads the surface and changes nothing. The fate it returns is kept in the pixel group, from
// which depth_write later picks the stencil action. The stencil is tested first, so a pixel that
// fails both tests counts as masked, not as behind.
PixelFate pixel_test(const Surface& depth_surface, const DrawState& state, s32 x, s32 y, u32 depth) {
    // Without a depth surface there is nothing to fail against.
    if (depth_surface.bytes.empty()) {
        return PixelFate::passes;
    }
    u32 stored;
    if (depth_surface.pixel_bytes == 4) {
        const u32 word = *pixel_at<u32>(depth_surface, x, y);
        // Depth is the upper 24 bits, so the new depth has to be a number of 24 bits as well.
        stored = word >> 8;
        const u32 mask = state.stencil_read_mask;
        // The mask applies to both sides. With mask 0x0F, reference 0x13 and stencil 0x23, 3 is
        // compared with 3, which counts as equal.
        if (state.stencil_test && !passes(state.stencil_compare, state.stencil_reference & mask, word & mask)) {
            return PixelFate::masked;
        }
    } else {
        // Two bytes hold depth alone. The stencil test is skipped here even if the state asks for
        // it, and the new depth has to be on a scale of 16 bits.
        stored = *pixel_at<u16>(depth_surface, x, y);
    }
    // The new depth is the left side: `less` lets through what is smaller than the stored depth.
    return state.depth_test && !passes(state.depth_compare, depth, stored) ? PixelFate::behind : PixelFate::passes;
}

// A flag is all ones or zero. This can clear flags but not set them, so pixels ruled out earlier
// stay out.
void alpha_test(const DrawState& state, const Lanes& alpha, Words& is_drawn) {
    if (state.alpha_compare == Compare::always) {
        return;
    }
    for (u32 lane = 0; lane < lane_count; ++lane) {
        // Rounds to the nearest byte, since the reference is compared as a byte: 0.5 becomes 128.
        const u32 byte = static_cast<u32>(alpha[lane] * 255.0f + 0.5f);
        is_drawn[lane] &= passes(state.alpha_compare, byte, state.alpha_reference) ? ~0u : 0u;
    }
}

// Pixels that failed a test still need their flags here, because failing can change the stencil
// too. Their flags are cleared at the very end, for colour_write. A pixel that the alpha test has
// dropped before this call changes neither depth nor stencil.
void depth_write(const Surface& depth_surface, const DrawState& state, const PixelGroup& pixels, Words& is_drawn) {
    const bool has_stencil = state.stencil_test && depth_surface.pixel_bytes == 4;
    // The check for a surface is part of the loop condition and not an early return, because the
    // flags below must be updated in either case.
    for (u32 lane = 0; lane < pixels.count && !depth_surface.bytes.empty(); ++lane) {
        const PixelFate fate = pixels.fates[lane];
        const bool writes_depth = state.depth_write && fate == PixelFate::passes;
        if (!is_drawn[lane] || !(writes_depth || has_stencil)) {
            continue;
        }
        // There is no stencil in two bytes, so a pixel that gets this far is one that writes its
        // depth.
        if (depth_surface.pixel_bytes == 2) {
            *pixel_at<u16>(depth_surface, pixels.x[lane], pixels.y[lane]) = static_cast<u16>(pixels.depth[lane]);
            continue;
        }
        u32& word = *pixel_at<u32>(depth_surface, pixels.x[lane], pixels.y[lane]);
        if (has_stencil) {
            // The three outcomes of the tests each have their own action.
            const StencilAction action = fate == PixelFate::masked   ? state.stencil_fail
                                         : fate == PixelFate::behind ? state.stencil_depth_fail
                                                                     : state.stencil_pass;
            const u32 mask = state.stencil_write_mask;
            const u32 changed = changed_stencil(action, static_cast<u8>(word), state.stencil_reference);
            // Bits outside the write mask keep their old value: stencil 0xA5 with a change to 0x3C
            // under mask 0x0F becomes 0xAC.
            word = (word & ~mask) | (changed & mask);
        }
        if (writes_depth) {
            // Takes the lowest byte from the word as just updated, so the new stencil survives.
            // Depth 0x123456 with stencil 0x80 gives 0x12345680.
            word = pixels.depth[lane] << 8 | (word & 0xFF);
        }
    }
    for (u32 lane = 0; lane < pixels.count; ++lane) {
        is_drawn[lane] &= pixels.fates[lane] == PixelFate::passes ? ~0u : 0u;
    }
}

// Expects the flags that depth_write leaves behind, so that pixels hidden or masked get no colour.
void colour_write(const Surface& surface, const DrawState& state, const PixelGroup& pixels, const ColourLanes& colours,
                  const Words& is_drawn) {
    if (state.write_mask == 0) {
        return;
    }
    // One times the source plus zero times the target is the source itself, so blending can be
    // skipped.
    const bool is_plain =
        !state.blend || (state.blend_equation == BlendEquation::add && state.blend_source == BlendFactor::one &&
                         state.blend_target == BlendFactor::zero);
    constexpr u8 all_channels = 15;
    Words before{};
    // The old pixels matter to blending and to channels that are not written. Otherwise `before`
    // stays zero, and the full mask below removes it.
    if (!is_plain || state.write_mask != all_channels) {
        before = load_colours(surface, pixels, is_drawn);
    }

    const ColourLanes blended = is_plain ? colours : blend(state, colours, before);
    // Rounds to the nearest byte. The number has to lie from 0 to 1: a larger one would spill into
    // the channel above it. blend() limits its results, but plain colours come straight from the
    // caller.
    const auto byte = [](f32 channel) { return static_cast<u32>(static_cast<s32>(channel * 255.0f + 0.5f)); };
    const auto mask_of = [&state](u32 channel, u32 bits) { return state.write_mask >> channel & 1 ? bits : 0; };
    // Bits 0 to 3 of the write mask stand for red, green, blue and alpha. A write mask of 5 gives
    // 0x00FF00FF.
    const u32 mask = mask_of(0, 0xFF0000) | mask_of(1, 0xFF00) | mask_of(2, 0xFF) | mask_of(3, 0xFF000000);
    const Words words = each_lane([&](u32 lane) {
        // Colours are held as red, green, blue, alpha, while the word has alpha on top and blue at
        // the bottom.
        const u32 word = byte(blended[3][lane]) << 24 | byte(blended[0][lane]) << 16 | byte(blended[1][lane]) << 8 |
                         byte(blended[2][lane]);
        return (word & mask) | (before[lane] & ~mask);
    });

    // Words were made for all lanes, but lanes from `count` on hold no pixel and must not be
    // stored.
    for (u32 lane = 0; lane < pixels.count; ++lane) {
        if (!is_drawn[lane]) {
            continue;
        }
        if (surface.pixel_bytes == 4) {
            *pixel_at<u32>(surface, pixels.x[lane], pixels.y[lane]) = words[lane];
        } else {
            *pixel_at<u16>(surface, pixels.x[lane], pixels.y[lane]) = colour_to_r5g6b5(words[lane]);
        }
    }
}

namespace {

// Returns the whole new byte; depth_write applies the write mask afterwards.
u8 changed_stencil(StencilAction action, u8 stencil, u8 reference) {
    switch (action) {
        case StencilAction::keep:
            return stencil;
        case StencilAction::zero:
            return 0;
        case StencilAction::replace:
            return reference;
        case StencilAction::increase_clamp:
            // The sum is an int, so 255 + 1 is 256 and can be held at 255. In a byte it would
            // already have wrapped.
            return static_cast<u8>(std::min(stencil + 1, 255));
        case StencilAction::decrease_clamp:
            return static_cast<u8>(std::max(stencil - 1, 0));
        case StencilAction::invert:
            return static_cast<u8>(~stencil);
        case StencilAction::increase:
            // The cast wraps: 255 becomes 0, and below, 0 becomes 255.
            return static_cast<u8>(stencil + 1);
        case StencilAction::decrease:
            return static_cast<u8>(stencil - 1);
    }
    return stencil;
}

/// As A8R8G8B8; surfaces without alpha count as opaque.
Words load_colours(const Surface& surface, const PixelGroup& pixels, const Words& is_drawn) {
    // Lanes without a drawn pixel stay zero, and their places are not read.
    Words words{};
    for (u32 lane = 0; lane < pixels.count; ++lane) {
        if (!is_drawn[lane]) {
            continue;
        }
        if (surface.pixel_bytes == 4) {
            words[lane] = *pixel_at<u32>(surface, pixels.x[lane], pixels.y[lane]);
        } else {
            const u32 pixel = *pixel_at<u16>(surface, pixels.x[lane], pixels.y[lane]);
            // The freed low bits stay zero: 0xFFFF becomes 0xFFF8FCF8. colour_to_r5g6b5 turns that
            // back into 0xFFFF, so channels kept by the write mask do not drift.
            words[lane] = 0xFF000000 | (pixel & 0xF800) << 8 | (pixel & 0x07E0) << 5 | (pixel & 0x001F) << 3;
        }
    }
    return words;
}

// What one channel of the source or target is multiplied by, for each lane. Colour factors take
// the same channel, alpha factors take channel 3 for all of them.
Lanes factor(BlendFactor kind, const ColourLanes& source, const ColourLanes& target, const Colour& constant,
             u32 channel) {
    const auto rest = [](const Lanes& part) { return each_lane([&](u32 lane) { return 1 - part[lane]; }); };
    switch (kind) {
        case BlendFactor::zero:
            return {};
        case BlendFactor::one:
            return all_lanes(1);
        case BlendFactor::source_colour:
            return source[channel];
        case BlendFactor::one_minus_source_colour:
            return rest(source[channel]);
        case BlendFactor::source_alpha:
            return source[3];
        case BlendFactor::one_minus_source_alpha:
            return rest(source[3]);
        case BlendFactor::target_colour:
            return target[channel];
        case BlendFactor::one_minus_target_colour:
            return rest(target[channel]);
        case BlendFactor::target_alpha:
            return target[3];
        case BlendFactor::one_minus_target_alpha:
            return rest(target[3]);
        case BlendFactor::constant_colour:
            return all_lanes(constant[channel]);
        case BlendFactor::one_minus_constant_colour:
            return all_lanes(1 - constant[channel]);
        case BlendFactor::constant_alpha:
            return all_lanes(constant[3]);
        case BlendFactor::one_minus_constant_alpha:
            return all_lanes(1 - constant[3]);
        case BlendFactor::source_alpha_saturate:
            // Alpha itself gets 1. With source alpha 0.75 and target alpha 0.5, the other channels
            // get 0.5, the room left in the target.
            return channel == 3 ? all_lanes(1)
                                : each_lane([&](u32 lane) { return std::min(source[3][lane], 1 - target[3][lane]); });
    }
    return all_lanes(1);
}

// Splits the target words into channels from 0 to 1, then works through one channel at a time for
// all lanes.
ColourLanes blend(const DrawState& state, const ColourLanes& source, const Words& target_words) {
    // In the order red, green, blue, alpha, to match the channels of the source.
    constexpr u32 shifts[] = {16, 8, 0, 24};
    ColourLanes target, result;
    for (u32 i = 0; i < 4; ++i) {
        target[i] = each_lane([&](u32 lane) {
            return static_cast<f32>(static_cast<s32>(target_words[lane] >> shifts[i] & 255)) * (1 / 255.0f);
        });
    }
    const Colour constant = rc_unpack(state.blend_constant);
    for (u32 i = 0; i < 4; ++i) {
        const Lanes source_factor = factor(state.blend_source, source, target, constant, i);
        const Lanes target_factor = factor(state.blend_target, source, target, constant, i);
        // Takes the function as a parameter so that the equations share the factors and the
        // limiting.
        const auto combine = [&](auto function) {
            return each_lane([&](u32 lane) {
                const f32 added = source[i][lane] * source_factor[lane], kept = target[i][lane] * target_factor[lane];
                // Sums can pass 1 and differences can fall below 0: 0.75 + 0.5 is held at 1.
                // Without this colour_write would pack channels that overlap.
                return limited(function(added, kept), 0, 1);
            });
        };
        switch (state.blend_equation) {
            case BlendEquation::add:
                result[i] = combine([](f32 added, f32 kept) { return added + kept; });
                break;
            case BlendEquation::subtract:
                result[i] = combine([](f32 added, f32 kept) { return added - kept; });
                break;
            case BlendEquation::reverse_subtract:
                result[i] = combine([](f32 added, f32 kept) { return kept - added; });
                break;
            case BlendEquation::minimum:  // these two take no factors
                result[i] = each_lane([&](u32 lane) { return std::min(source[i][lane], target[i][lane]); });
                break;
            case BlendEquation::maximum:
                result[i] = each_lane([&](u32 lane) { return std::max(source[i][lane], target[i][lane]); });
                break;
        }
    }
    return result;
}

}  // namespace

}  // namespace nv2a
