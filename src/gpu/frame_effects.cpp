// Brightness, contrast and the help for colour-blind players are all linear, so one matrix does them together.
#include "gpu/frame_effects.h"

#include <cmath>
#include <cstring>

namespace gpu {
namespace {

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

constexpr std::string_view colour_effect = R"(
cbuffer Correction : register(b0) { row_major float4x4 correction; };
float4 pixel(Corner corner) : SV_Target {
    float4 colour = source0.Sample(sharp, corner.place);
    return float4(saturate(mul(float4(colour.rgb, 1), correction).rgb), colour.a);
}
)";

constexpr graphics::Blend added{.on = true,
                                .source = graphics::Factor::one,
                                .target = graphics::Factor::one,
                                .source_alpha = graphics::Factor::zero,
                                .target_alpha = graphics::Factor::one};

/// Constants of one number.
std::array<f32, 4> number(f32 value) {
    return {value, 0, 0, 0};
}

template <class T>
std::span<const std::byte> bytes_of(const T& constants) {
    return std::as_bytes(std::span(&constants, 1));
}

}  // namespace

void FrameEffects::bloom(graphics::Texture& target, graphics::Texture& picture, u32 strength) {
    const graphics::TextureOptions& size = graphics::texture_options(picture);
    for (u32 i = 0; i < glows_.size(); ++i) {
        const u32 width = std::max(1u, size.width >> (i + 1)), height = std::max(1u, size.height >> (i + 1));
        const bool fits = glows_[i] && graphics::texture_options(*glows_[i]).width == width &&
                          graphics::texture_options(*glows_[i]).height == height;
        if (!fits)
            glows_[i] = graphics::texture_create(device_, {.width = width, .height = height, .target = true});
        if (!glows_[i])
            return;
    }
    const std::array<f32, 4> whole = number(1), part = number(static_cast<f32>(strength) / 200);
    painter_.paint({.effect = bright_effect, .target = glows_[0].get(), .sources = {&picture}});
    for (u32 i = 1; i < glows_.size(); ++i)
        painter_.paint({.effect = spread_effect,
                        .target = glows_[i].get(),
                        .sources = {glows_[i - 1].get()},
                        .constants = bytes_of(whole)});
    for (u32 i = glows_.size() - 1; i > 0; --i)
        painter_.paint({.effect = spread_effect,
                        .target = glows_[i - 1].get(),
                        .sources = {glows_[i].get()},
                        .constants = bytes_of(whole),
                        .blend = added});
    painter_.paint({.effect = spread_effect,
                    .target = &target,
                    .sources = {glows_[0].get()},
                    .constants = bytes_of(part),
                    .blend = added});
}

graphics::Texture* FrameEffects::finish(graphics::Texture& picture, const app::Settings& settings) {
    graphics::Texture* latest = &picture;
    const auto apply = [&](std::string_view effect, std::span<const std::byte> constants) {
        graphics::Texture* const result = next(picture);
        if (result && painter_.paint({.effect = effect, .target = result, .sources = {latest}, .constants = constants}))
            latest = result;
    };
    if (settings.smaa) {
        if (graphics::Texture* const result = next(picture)) {
            smaa_.smooth(*result, *latest);
            latest = result;
        }
    }
    if (settings.sharpen > 0)
        apply(sharpen_effect, bytes_of(number(static_cast<f32>(settings.sharpen) / 100)));
    const ColourMatrix correction = colour_correction(settings);
    constexpr ColourMatrix unchanged{{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}}};
    if (std::memcmp(&correction, &unchanged, sizeof(correction)) != 0)
        apply(colour_effect, bytes_of(correction));
    return latest;
}

graphics::Texture* FrameEffects::lay_over(graphics::Texture& finished) {
    const auto read = [](const XboxPresentInfo* info, void* effects) {
        static_cast<FrameEffects*>(effects)->take_overlay(*info);
    };
    xbox_FramebufferWindowOverlayRead(read, this);
    const auto& [left, top, width, height] = overlay_place_;
    if (!overlay_ || width <= 0 || height <= 0)
        return &finished;

    graphics::Texture* picture = &finished;
    if (picture != pictures_[latest_].get()) {  // the title's own, which it may go on with
        picture = next(finished);
        if (!picture || !graphics::texture_copy(commands_, *picture, {}, {}, finished, {}, {}))
            return &finished;
    }
    const graphics::TextureOptions& size = graphics::texture_options(*picture);
    const graphics::TextureOptions& overlay = graphics::texture_options(*overlay_);
    const f32 scale_x = static_cast<f32>(size.width) / frame_width;
    const f32 scale_y = static_cast<f32>(size.height) / frame_height;
    const graphics::Rect area{
        static_cast<s32>(std::lround(left * scale_x)), static_cast<s32>(std::lround(top * scale_y)),
        static_cast<u32>(std::lround(width * scale_x)), static_cast<u32>(std::lround(height * scale_y))};
    painter_.copy(*picture, area, *overlay_, {0, 0, overlay.width, overlay.height});
    return picture;
}

void FrameEffects::take_overlay(const XboxPresentInfo& info) {
    overlay_place_ = {};
    if (!info.has_overlay)
        return;
    if (std::exchange(overlay_version_, info.overlay_version) != info.overlay_version) {
        overlay_ = graphics::texture_create(device_, {.width = info.overlay_width, .height = info.overlay_height});
        if (overlay_)
            graphics::texture_update(commands_, *overlay_, {}, {}, info.overlay);
    }
    f32 left = static_cast<f32>(info.overlay_x), width = static_cast<f32>(info.overlay_drawn_width);
    if (info.aspect == Aspect::sixteen_to_nine) {
        // The picture is stretched later: the overlay keeps its shape around the middle.
        constexpr f32 middle = frame_width / 2;
        left = (left - middle) * 3 / 4 + middle;
        width = width * 3 / 4;
    }
    overlay_place_ = {left, static_cast<f32>(info.overlay_y), width, static_cast<f32>(info.overlay_drawn_height)};
}

/// The next picture to draw into.
graphics::Texture* FrameEffects::next(const graphics::Texture& like) {
    const graphics::TextureOptions& size = graphics::texture_options(like);
    latest_ = 1 - latest_;
    graphics::Owned<graphics::Texture>& picture = pictures_[latest_];
    const bool fits = picture && graphics::texture_options(*picture).width == size.width &&
                      graphics::texture_options(*picture).height == size.height;
    if (!fits)
        picture = graphics::texture_create(device_, {.width = size.width, .height = size.height, .target = true});
    return picture.get();
}

// ---- Colours ----

namespace {

using Matrix3 = std::array<std::array<f32, 3>, 3>;

/// Applies b first.
Matrix3 multiply(const Matrix3& a, const Matrix3& b) {
    Matrix3 product{};
    for (u32 i = 0; i < 3; ++i)
        for (u32 j = 0; j < 3; ++j)
            for (u32 k = 0; k < 3; ++k)
                product[i][j] += a[i][k] * b[k][j];
    return product;
}

/// Moves the differences that the player's eyes miss to colours that they see. Works on columns.
Matrix3 colour_blind_correction(app::ColorBlindMode mode, f32 strength) {
    // From the screen's colours to what the three kinds of cones of the eye receive, and back.
    constexpr Matrix3 to_cones{
        {{17.8824f, 43.5161f, 4.11935f}, {3.45565f, 27.1554f, 3.86714f}, {0.0299566f, 0.184309f, 1.46709f}}};
    constexpr Matrix3 from_cones{{{0.0809444479f, -0.130504409f, 0.116721066f},
                                  {-0.0102485335f, 0.0540193266f, -0.113614708f},
                                  {-0.000365296938f, -0.00412161469f, 0.693511405f}}};
    // What the eye has in place of the missing kind, and where the lost difference goes.
    Matrix3 cones{{{1, 0, 0}, {0, 1, 0}, {0, 0, 1}}};
    Matrix3 shift{{{0, 0, 0}, {0.7f, 1, 0}, {0.7f, 0, 1}}};
    switch (mode) {
        case app::ColorBlindProtanopia:
            cones[0] = {0, 2.02344f, -2.52581f};
            break;
        case app::ColorBlindDeuteranopia:
            cones[1] = {0.494207f, 0, 1.24827f};
            break;
        case app::ColorBlindTritanopia:
            cones[2] = {-0.395913f, 0.801109f, 0};
            shift = {{{1, 0, 0.7f}, {0, 1, 0.7f}, {0, 0, 0}}};
            break;
        default:
            return cones;
    }
    const Matrix3 seen = multiply(from_cones, multiply(cones, to_cones));
    Matrix3 lost{};
    for (u32 i = 0; i < 3; ++i)
        for (u32 j = 0; j < 3; ++j)
            lost[i][j] = static_cast<f32>(i == j) - seen[i][j];
    Matrix3 result = multiply(shift, lost);
    for (u32 i = 0; i < 3; ++i)
        for (u32 j = 0; j < 3; ++j)
            result[i][j] = static_cast<f32>(i == j) + strength * result[i][j];
    return result;
}

}  // namespace

ColourMatrix colour_correction(const app::Settings& settings) {
    constexpr f32 neutral = 50;  // of brightness and contrast
    const f32 contrast = std::exp2((static_cast<f32>(settings.contrast) - neutral) / neutral);
    const f32 brightness = (static_cast<f32>(settings.brightness) - neutral) / 100;
    const Matrix3 colours =
        colour_blind_correction(settings.colorblind, static_cast<f32>(settings.colorblind_strength) / 100);
    ColourMatrix result{};
    for (u32 i = 0; i < 3; ++i) {
        for (u32 j = 0; j < 3; ++j)
            result.rows[j][i] = colours[i][j] * contrast;
        result.rows[3][i] = 0.5f - 0.5f * contrast + brightness;
    }
    result.rows[3][3] = 1;
    return result;
}

}  // namespace gpu
