// Brightness, contrast and the help for colour-blind players are all linear, so one matrix does them together.
#include "gpu/frame_effects.h"

#include <cmath>
#include <cstring>

namespace gpu {
namespace {

// Post-processes pictures with full-screen shader passes. bloom adds a blurred glow to a target
// through a chain of ever smaller textures. finish runs the enabled effects one after another,
// passing the result between the two textures in pictures_, and returns the last result, or the
// untouched input if nothing ran. lay_over takes that result and draws the overlay on it, so the
// overlay gets none of finish's effects. next hands out the texture to draw into, and latest_
// remembers which one it was.
constexpr std::string_view bright_effect = R"(
float4 pixel(Corner corner) : SV_Target {
    float3 colour = source0.Sample(smooth, corner.place).rgb;
    float brightest = max(colour.r, max(colour.g, colour.b));
    return float4(colour * saturate((brightest - 0.6) / 0.4), 1);
}
)";

// Four samples between the texels average sixteen of them.
constexpr std::string_view spread_effect = R"(
cbuffer Glow : register(b0) { float strength; };
float4 pixel(Corner corner) : SV_Target {
    float2 size;
    source0.GetDimensions(size.x, size.y);
    float3 sum = 0;
    for (int i = 0; i < 4; ++i)
        sum += source0.Sample(smooth, corner.place + float2(i % 2 * 2 - 1, i / 2 * 2 - 1) / size).rgb;
    return float4(sum / 4 * strength, 0);
}
)";

// Sharpens less where the picture is already full of contrast, so that nothing gets a halo.
constexpr std::string_view sharpen_effect = R"(
cbuffer Sharpness : register(b0) { float sharpness; };
float4 pixel(Corner corner) : SV_Target {
    float2 size;
    source0.GetDimensions(size.x, size.y);
    float4 colour = source0.Sample(sharp, corner.place);
    float3 top = source0.Sample(sharp, corner.place - float2(0, 1) / size).rgb;
    float3 bottom = source0.Sample(sharp, corner.place + float2(0, 1) / size).rgb;
    float3 left = source0.Sample(sharp, corner.place - float2(1, 0) / size).rgb;
    float3 right = source0.Sample(sharp, corner.place + float2(1, 0) / size).rgb;
    float3 darkest = min(colour.rgb, min(min(top, bottom), min(left, right)));
    float3 brightest = max(colour.rgb, max(max(top, bottom), max(left, right)));
    float3 room = sqrt(saturate(min(darkest, 1 - brightest) / max(brightest, 0.001)));
    float3 weight = -0.2 * sharpness * room;
    return float4(saturate((colour.rgb + (top + bottom + left + right) * weight) / (1 + 4 * weight)), colour.a);
}
)";

// The colour is a row vector with 1 as its fourth number, so the matrix's last row is added as an
// offset. Alpha passes through unchanged.
constexpr std::string_view colour_effect = R"(
cbuffer Correction : register(b0) { row_major float4x4 correction; };
float4 pixel(Corner corner) : SV_Target {
    float4 colour = source0.Sample(sharp, corner.place);
    return float4(saturate(mul(float4(colour.rgb, 1), correction).rgb), colour.a);
}
)";

// Adds colour at full weight and keeps the target's own alpha.
constexpr graphics::Blend added{.on = true,
                                .source = graphics::Factor::one,
                                .target = graphics::Factor::one,
                                .source_alpha = graphics::Factor::zero,
                                .target_alpha = graphics::Factor::one};

/// Constants of one number.
std::array<f32, 4> number(f32 value) {
    // The zeros fill up the 16 bytes of one shader constant register.
    return {value, 0, 0, 0};
}

// The span points at the caller's object and does not copy it. A temporary such as number(...) is
// enough only within the same full expression.
template <class T>
std::span<const std::byte> bytes_of(const T& constants) {
    return std::as_bytes(std::span(&constants, 1));
}

}  // namespace

// Goes down the chain by halves, then back up to glows_[first], adding each smaller level to the
// next larger one, and finally adds the sum to the target inside area.
void FrameEffects::bloom(graphics::Texture& target, const graphics::Rect& area, graphics::Texture& picture,
                         u32 strength) {
    const graphics::TextureOptions& size = graphics::texture_options(picture);
    // As wide on the screen at any resolution: of finer pictures, the first ones only lead to the size of the others.
    constexpr u32 spreading = 4;
    constexpr f32 console_lines = 480;
    const f32 finer = std::log2(std::max(1.0f, static_cast<f32>(size.height) / console_lines));
    // Chooses the level that ends up about 240 lines high. 480 lines give 0, and glows_[0] has 240
    // lines; 1920 lines give 2, and glows_[2], an eighth of the height, also has 240.
    const u32 first = static_cast<u32>(std::lround(finer));
    // There are at least four levels, so glows_[0] exists even for pictures below 480 lines.
    glows_.resize(first + spreading);
    for (u32 i = 0; i < glows_.size(); ++i) {
        const u32 width = std::max(1u, size.width >> (i + 1)), height = std::max(1u, size.height >> (i + 1));
        const bool fits = glows_[i] && graphics::texture_options(*glows_[i]).width == width &&
                          graphics::texture_options(*glows_[i]).height == height;
        if (!fits) {
            glows_[i] = graphics::texture_create(device_, {.width = width, .height = height, .target = true});
        }
        // Nothing has been painted yet, so a failure leaves the target as it was.
        if (!glows_[i]) {
            return;
        }
    }
    // Four levels are summed on the way up, so a strength of 100 weights their sum with 100 / 400
    // = 0.25.
    const std::array<f32, 4> whole = number(1), part = number(static_cast<f32>(strength) / 400);
    // Keeps only bright places: a brightest channel of 0.6 or less turns black, 0.8 keeps half and
    // 1 keeps everything.
    painter_.paint({.effect = bright_effect, .target = glows_[0].get(), .sources = {&picture}});
    for (u32 i = 1; i < glows_.size(); ++i) {
        painter_.paint({.effect = spread_effect,
                        .target = glows_[i].get(),
                        .sources = {glows_[i - 1].get()},
                        .constants = bytes_of(whole)});
    }
    // Runs from the smallest level upwards, because each level must have received the smaller ones
    // before it is added to the next.
    for (std::size_t i = glows_.size() - 1; i > first; --i) {
        painter_.paint({.effect = spread_effect,
                        .target = glows_[i - 1].get(),
                        .sources = {glows_[i].get()},
                        .constants = bytes_of(whole),
                        .blend = added});
    }
    painter_.paint({.effect = spread_effect,
                    .target = &target,
                    .scissor = area,
                    .sources = {glows_[first].get()},
                    .constants = bytes_of(part),
                    .blend = added});
}

// The returned picture belongs either to the caller or to pictures_, so it may be overwritten by
// later calls.
graphics::Texture* FrameEffects::finish(graphics::Texture& picture, const app::Settings& settings) {
    graphics::Texture* latest = &picture;
    const auto apply = [&](std::string_view effect, std::span<const std::byte> constants) {
        graphics::Texture* const result = next(picture);
        // latest moves on only after a successful paint, so an effect that fails is left out.
        if (result &&
            painter_.paint({.effect = effect, .target = result, .sources = {latest}, .constants = constants})) {
            latest = result;
        }
    };
    // Smoothing comes before sharpening, so it sees the edges before their contrast is raised.
    if (settings.smaa) {
        if (graphics::Texture* const result = next(picture)) {
            smaa_.smooth(*result, *latest);
            latest = result;
        }
    }
    if (settings.sharpen > 0) {
        // A setting of 100 gives sharpness 1. The shader's weight then goes down to -0.2 and its
        // divisor to 1 - 0.8 = 0.2; at 125 the divisor could reach zero.
        apply(sharpen_effect, bytes_of(number(static_cast<f32>(settings.sharpen) / 100)));
    }
    const ColourMatrix correction = colour_correction(settings);
    constexpr ColourMatrix unchanged{{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}}};
    // Neutral settings produce exactly these bits, so comparing bytes is enough to save the pass.
    if (std::memcmp(&correction, &unchanged, sizeof(correction)) != 0) {
        apply(colour_effect, bytes_of(correction));
    }
    return latest;
}

graphics::Texture* FrameEffects::lay_over(graphics::Texture& finished) {
    const auto read = [](const PresentInfo* info, void* effects) {
        static_cast<FrameEffects*>(effects)->take_overlay(*info);
    };
    // The callback has to run before overlay_read returns, since overlay_place_ is read right
    // after it.
    overlay_read(read, this);
    const auto& [left, top, width, height] = overlay_place_;
    if (!overlay_ || width <= 0 || height <= 0) {
        return &finished;
    }

    graphics::Texture* picture = &finished;
    // A result of finish is already in pictures_ and can be drawn on directly; anything else is
    // copied first.
    if (picture != pictures_[latest_].get()) {  // the title's own, which it may go on with
        picture = next(finished);
        if (!picture || !graphics::texture_copy(commands_, *picture, {}, {}, finished, {}, {})) {
            return &finished;
        }
    }
    const graphics::TextureOptions& size = graphics::texture_options(*picture);
    const graphics::TextureOptions& overlay = graphics::texture_options(*overlay_);
    // The overlay's place is in units of the frame, so it is scaled to the picture's real
    // resolution.
    const f32 scale_x = static_cast<f32>(size.width) / frame_width;
    const f32 scale_y = static_cast<f32>(size.height) / frame_height;
    const graphics::Rect area{
        static_cast<s32>(std::lround(left * scale_x)), static_cast<s32>(std::lround(top * scale_y)),
        static_cast<u32>(std::lround(width * scale_x)), static_cast<u32>(std::lround(height * scale_y))};
    painter_.copy(*picture, area, *overlay_, {0, 0, overlay.width, overlay.height});
    return picture;
}

void FrameEffects::take_overlay(const PresentInfo& info) {
    // An empty place makes lay_over skip the drawing, while the texture stays for later frames
    // with the same version.
    overlay_place_ = {};
    if (!info.has_overlay) {
        return;
    }
    if (std::exchange(overlay_version_, info.overlay_version) != info.overlay_version) {
        overlay_ = graphics::texture_create(device_, {.width = info.overlay_width, .height = info.overlay_height});
        if (overlay_) {
            graphics::texture_update(commands_, *overlay_, {}, {}, info.overlay);
        }
    }
    f32 left = static_cast<f32>(info.overlay_x), width = static_cast<f32>(info.overlay_drawn_width);
    if (info.aspect == Aspect::sixteen_to_nine) {
        // The picture is stretched later: the overlay keeps its shape around the middle.
        constexpr f32 middle = frame_width / 2;
        // An edge 100 left of the middle moves to 75, and stretching by 4/3 brings it back to 100.
        left = (left - middle) * 3 / 4 + middle;
        width = width * 3 / 4;
    }
    overlay_place_ = {left, static_cast<f32>(info.overlay_y), width, static_cast<f32>(info.overlay_drawn_height)};
}

/// The next picture to draw into.
graphics::Texture* FrameEffects::next(const graphics::Texture& like) {
    const graphics::TextureOptions& size = graphics::texture_options(like);
    // Turns over first, so that pictures_[latest_] is the one handed out last, which lay_over
    // relies on.
    latest_ = 1 - latest_;
    graphics::Owned<graphics::Texture>& picture = pictures_[latest_];
    const bool fits = picture && graphics::texture_options(*picture).width == size.width &&
                      graphics::texture_options(*picture).height == size.height;
    if (!fits) {
        picture = graphics::texture_create(device_, {.width = size.width, .height = size.height, .target = true});
    }
    return picture.get();
}

// ---- Colours ----

namespace {

using Matrix3 = std::array<std::array<f32, 3>, 3>;  // works on columns

constexpr Matrix3 no_change{{{1, 0, 0}, {0, 1, 0}, {0, 0, 1}}};

// What people see who lack one of the three kinds of cones in their eyes.
constexpr Matrix3 seen_colours[] = {
    no_change,
    {{{0.152286f, 1.052583f, -0.204868f}, {0.114503f, 0.786281f, 0.099216f}, {-0.003882f, -0.048116f, 1.051998f}}},
    {{{0.367322f, 0.860646f, -0.227968f}, {0.280085f, 0.672501f, 0.047413f}, {-0.01182f, 0.04294f, 0.968881f}}},
    {{{1.255528f, -0.076749f, -0.178779f}, {-0.078411f, 0.930809f, 0.147602f}, {0.004733f, 0.691367f, 0.3039f}}},
};

/// Moves the differences that the player's eyes miss to colours that they see.
Matrix3 colour_blind_correction(app::ColorBlindMode mode, f32 strength) {
    // Rows are the channels that receive, columns the missed differences: 0.7 of the red one goes
    // to green and to blue, and red receives nothing.
    constexpr Matrix3 from_red{{{0, 0, 0}, {0.7f, 1, 0}, {0.7f, 0, 1}}};
    constexpr Matrix3 from_blue{{{1, 0, 0.7f}, {0, 1, 0.7f}, {0, 0, 0}}};
    // A mode beyond the table takes the last matrix instead of reading past the end.
    const Matrix3& seen = seen_colours[std::min<size_t>(mode, std::size(seen_colours) - 1)];
    const Matrix3& shift = mode == app::ColorBlindTritanopia ? from_blue : from_red;
    Matrix3 result = no_change;
    for (u32 i = 0; i < 3; ++i) {
        for (u32 j = 0; j < 3; ++j) {
            for (u32 k = 0; k < 3; ++k) {
                // Adds strength * shift * (identity - seen). For the second table entry with
                // from_red at strength 1, green gains 0.7 * 0.847714 - 0.114503 = 0.479 of red.
                // Rows of seen sum to about 1, so greys hardly change.
                result[i][j] += strength * shift[i][k] * (no_change[k][j] - seen[k][j]);
            }
        }
    }
    return result;
}

}  // namespace

ColourMatrix colour_correction(const app::Settings& settings) {
    constexpr f32 neutral = 50;  // of brightness and contrast
    // Settings of 0, 50 and 100 give factors of 0.5, 1 and 2.
    const f32 contrast = std::exp2((static_cast<f32>(settings.contrast) - neutral) / neutral);
    const f32 brightness = (static_cast<f32>(settings.brightness) - neutral) / 100;
    const Matrix3 colours =
        colour_blind_correction(settings.colorblind, static_cast<f32>(settings.colorblind_strength) / 100);
    ColourMatrix result{};
    for (u32 i = 0; i < 3; ++i) {
        for (u32 j = 0; j < 3; ++j) {
            // Swaps rows and columns, because Matrix3 works on columns while the shader multiplies
            // a row from the left.
            result.rows[j][i] = colours[i][j] * contrast;
        }
        // Keeps middle grey in place: with contrast 2 the offset is -0.5, so 0.5 stays 0.5 and
        // 0.75 becomes 1. Brightness then shifts everything by up to half the range for settings
        // from 0 to 100.
        result.rows[3][i] = 0.5f - 0.5f * contrast + brightness;
    }
    // The shader ignores this column, but finish's comparison with the unchanged matrix needs the
    // 1.
    result.rows[3][3] = 1;
    return result;
}

}  // namespace gpu
