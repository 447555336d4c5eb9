// Sorts out the sizes of the display by their shape.
#include "app/display_modes.h"

#include <algorithm>
#include <cmath>

namespace app {

using platform::WindowSize;

std::vector<WindowSize> window_sizes_of(AspectMode aspect) {
    return window_sizes_of(aspect, platform::display_sizes());
}

// Works on the display it is given, so the result depends on the arguments alone.
std::vector<WindowSize> window_sizes_of(AspectMode aspect, const platform::DisplaySizes& display) {
    constexpr WindowSize common[] = {{640, 480},   {800, 600},   {1024, 768},  {1280, 960},  {1440, 1080},
                                     {1600, 1200}, {1920, 1440}, {2048, 1536}, {2880, 2160}, {1280, 720},
                                     {1600, 900},  {1920, 1080}, {2560, 1440}, {3200, 1800}, {3840, 2160}};
    constexpr WindowSize least = common[0];
    const auto fits = [&](const WindowSize& size) { return fits_aspect(size, aspect); };

    std::vector<WindowSize> sizes;
    // The display's own modes need only the least size, 640x480; the common sizes below must also
    // fit into the desktop.
    std::ranges::copy_if(display.modes, std::back_inserter(sizes), [&](const WindowSize& size) {
        return size.width >= least.width && size.height >= least.height && fits(size);
    });
    std::ranges::copy_if(common, std::back_inserter(sizes), [&](const WindowSize& size) {
        return size.width <= display.desktop.width && size.height <= display.desktop.height && fits(size);
    });
    std::ranges::sort(sizes, [](const WindowSize& a, const WindowSize& b) {
        // Multiplied in 64 bits so that the area can't overflow. Among equal areas the wider comes
        // first, which also puts equal sizes side by side, as unique needs them.
        const s64 first = s64{a.width} * a.height, second = s64{b.width} * b.height;
        return first != second ? first > second : a.width > b.width;
    });
    const auto [first, last] = std::ranges::unique(sizes);
    sizes.erase(first, last);
    return sizes;
}

// The tolerance lets 1366x768 (1.7786) pass as 16:9 (1.7778), while 1280x1024 (1.25) fails as 4:3
// (1.3333). Stretch takes any size, and every aspect but stretch and 16:9 is measured as 4:3.
bool fits_aspect(const WindowSize& size, AspectMode aspect) {
    constexpr f32 tolerance = 0.02f;
    const f32 wanted = aspect == Aspect16To9 ? 16.0f / 9 : 4.0f / 3;
    const f32 shape = static_cast<f32>(size.width) / static_cast<f32>(size.height);
    return aspect == AspectStretch || std::abs(shape - wanted) < tolerance;
}

}  // namespace app
