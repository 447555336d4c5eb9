// Each pixel owns the edges at its left and at its top. "Behind" such an edge lies the pixel itself, "before" it its
// neighbour.
#include "gpu/smaa.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace gpu {
namespace {

constexpr u32 longest = 16;           // pixels that an edge is followed to each side
constexpr u32 lengths = longest + 1;  // from 0
constexpr u32 crossings = 4;

// Red: an edge at the left of the pixel, green: one at its top.
constexpr std::string_view edges_effect = R"(
static const float threshold = 0.1;

float contrast(int2 a, int2 b) {
    float3 difference = abs(source0.Load(int3(a, 0)).rgb - source0.Load(int3(b, 0)).rgb);
    return max(difference.r, max(difference.g, difference.b));
}

float4 pixel(Corner corner) : SV_Target {
    int2 place = int2(corner.position.xy);
    int2 left = int2(max(place.x - 1, 0), place.y), top = int2(place.x, max(place.y - 1, 0));
    float2 own = float2(contrast(place, left), contrast(place, top));
    float2 edges = step(threshold, own);
    if (edges.x + edges.y == 0)
        return 0;
    // Beside a much stronger edge a weak one does not show.
    int2 size;
    source0.GetDimensions(size.x, size.y);
    int2 right = int2(min(place.x + 1, size.x - 1), place.y), bottom = int2(place.x, min(place.y + 1, size.y - 1));
    float strongest = max(max(own.x, own.y), max(contrast(place, right), contrast(place, bottom)));
    strongest = max(strongest, max(contrast(left, int2(max(left.x - 1, 0), left.y)),
                                   contrast(top, int2(top.x, max(top.y - 1, 0)))));
    return float4(edges * step(strongest * 0.5, own), 0, 0);
}
)";

// Red and green: what the line at the top edge takes of this pixel and of the one above; blue and alpha: the same for
// the left edge and the pixel to the left.
constexpr std::string_view weights_effect = R"(
static const int longest = 16, lengths = 17;

/// x: an edge along the way, y: one across it.
float2 edges_at(int2 place, bool upright) {
    float2 edges = source0.Load(int3(place, 0)).rg;
    return upright ? edges.rg : edges.gr;
}

int crossing_at(int2 place, int2 before, bool upright) {
    return int(edges_at(place, upright).y) + 2 * int(edges_at(place - before, upright).y);
}

float2 areas(int2 place, bool upright) {
    int2 along = upright ? int2(0, 1) : int2(1, 0), before = upright ? int2(1, 0) : int2(0, 1);
    int left = 0, left_crossing = 0, right = 0, right_crossing = 0;
    for (; left < longest; ++left) {
        left_crossing = crossing_at(place - along * left, before, upright);
        if (left_crossing != 0 || edges_at(place - along * (left + 1), upright).x == 0)
            break;
    }
    for (; right < longest; ++right) {
        right_crossing = crossing_at(place + along * (right + 1), before, upright);
        if (right_crossing != 0 || edges_at(place + along * (right + 1), upright).x == 0)
            break;
    }
    int2 entry = int2(left_crossing * lengths + left, right_crossing * lengths + right);
    return source1.Load(int3(entry, 0)).rg;
}

float4 pixel(Corner corner) : SV_Target {
    int2 place = int2(corner.position.xy);
    float2 edges = source0.Load(int3(place, 0)).rg;
    float4 weights = 0;
    if (edges.g > 0)
        weights.rg = areas(place, false);
    if (edges.r > 0)
        weights.ba = areas(place, true);
    return weights;
}
)";

constexpr std::string_view mixing_effect = R"(
float4 pixel(Corner corner) : SV_Target {
    int2 place = int2(corner.position.xy);
    float4 own = source1.Load(int3(place, 0));
    float top = own.r, bottom = source1.Load(int3(place + int2(0, 1), 0)).g;
    float left = own.b, right = source1.Load(int3(place + int2(1, 0), 0)).a;
    float4 colour = source0.Load(int3(place, 0));
    if (max(top, bottom) >= max(left, right))
        return colour * (1 - top - bottom) + source0.Load(int3(place - int2(0, 1), 0)) * top +
               source0.Load(int3(place + int2(0, 1), 0)) * bottom;
    return colour * (1 - left - right) + source0.Load(int3(place - int2(1, 0), 0)) * left +
           source0.Load(int3(place + int2(1, 0), 0)) * right;
}
)";

std::vector<u8> area_table();

}  // namespace

void Smaa::smooth(graphics::Texture& target, graphics::Texture& source) {
    if (!prepare(graphics::texture_options(source))) {
        return;
    }
    painter_.paint({.effect = edges_effect, .target = edges_.get(), .sources = {&source}});
    painter_.paint({.effect = weights_effect, .target = weights_.get(), .sources = {edges_.get(), areas_.get()}});
    painter_.paint({.effect = mixing_effect, .target = &target, .sources = {&source, weights_.get()}});
}

bool Smaa::prepare(const graphics::TextureOptions& size) {
    if (!areas_) {
        constexpr u32 side = crossings * lengths;
        areas_ = graphics::texture_create(device_, {.format = graphics::Format::rg8, .width = side, .height = side});
        if (areas_) {
            graphics::texture_update(commands_, *areas_, {}, {}, area_table().data());
        }
    }
    const bool fits = edges_ && graphics::texture_options(*edges_).width == size.width &&
                      graphics::texture_options(*edges_).height == size.height;
    if (!fits) {
        const auto create = [&](graphics::Format format) {
            return graphics::texture_create(
                device_, {.format = format, .width = size.width, .height = size.height, .target = true});
        };
        edges_ = create(graphics::Format::rg8);
        weights_ = create(graphics::Format::rgba8);
    }
    return areas_ && edges_ && weights_;
}

// The line leaves the edge in the middle of its length, or for an edge with both ends on different sides runs straight
// from one end to the other. At a crossed end it lies half a pixel off the edge.
LineArea line_area(u32 left, u32 right, u32 left_crossing, u32 right_crossing) {
    const auto height = [](u32 crossing) {  // above 0: the line runs through the pixels behind the edge
        return crossing == crossed_behind ? 0.5f : crossing == crossed_before ? -0.5f : 0.0f;
    };
    const f32 start = height(left_crossing), end = height(right_crossing);
    const f32 length = static_cast<f32>(left + right + 1), middle = length / 2;
    const auto line = [&](f32 x) {
        if (start * end < 0) {
            return start + (end - start) * x / length;
        }
        return x < middle ? start * (1 - x / middle) : end * (x / middle - 1);
    };

    LineArea area{0, 0};
    constexpr u32 slices = 32;
    for (u32 i = 0; i < slices; ++i) {
        const f32 y = line(static_cast<f32>(left) + (static_cast<f32>(i) + 0.5f) / slices);
        area.behind += std::max(y, 0.0f) / slices;
        area.before += std::max(-y, 0.0f) / slices;
    }
    return area;
}

namespace {

/// All areas as texels: x counts the left side, y the right, each by crossing and then by length.
std::vector<u8> area_table() {
    std::vector<u8> table;
    for (u32 right = 0; right < crossings * lengths; ++right) {
        for (u32 left = 0; left < crossings * lengths; ++left) {
            const LineArea area = line_area(left % lengths, right % lengths, left / lengths, right / lengths);
            table.push_back(static_cast<u8>(std::lround(area.behind * 255)));
            table.push_back(static_cast<u8>(std::lround(area.before * 255)));
        }
    }
    return table;
}

}  // namespace
}  // namespace gpu
