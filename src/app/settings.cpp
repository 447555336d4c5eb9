// The live settings, and the small functions through which the rest of the program reads them.
#include "app/settings.h"

#include <algorithm>
#include <cstdlib>
#include <string_view>

namespace app {
namespace {

constexpr struct {
    const char* variable;
    u32 Settings::*setting;
    u32 least, most;
} numbers[] = {
    {"RECOMP_INTERNAL_HEIGHT", &Settings::internal_height, 0, 8640},
    {"RECOMP_RENDER_PERCENT", &Settings::render_percent, 25, 400},
    {"RECOMP_RENDER_MAX_HEIGHT", &Settings::render_max_height, 0, 8640},
    {"RECOMP_ANISO", &Settings::anisotropic_filtering, 0, 16},
    {"RECOMP_MSAA", &Settings::msaa, 0, 8},
    {"RECOMP_SHARPEN", &Settings::sharpen, 0, 100},
};

constexpr struct {
    const char* variable;
    bool Settings::*setting;
} switches[] = {
    {"RECOMP_ASYNC_SHADERS", &Settings::async_shaders},
    {"RECOMP_VSYNC", &Settings::vsync},
    {"RECOMP_SMAA", &Settings::smaa},
    {"RECOMP_BLOOM", &Settings::bloom},
};

/// The defaults, but for what the environment says about the picture.
Settings first_settings() {
    Settings settings;
    for (const auto& [variable, setting, least, most] : numbers) {
        const char* const text = std::getenv(variable);
        char* end = nullptr;
        const unsigned long value = text ? std::strtoul(text, &end, 0) : 0;
        if (end != text) {
            settings.*setting = static_cast<u32>(std::clamp<unsigned long>(value, least, most));
        }
    }
    for (const auto& [variable, setting] : switches) {
        const std::string_view text = std::getenv(variable) ? std::getenv(variable) : "";
        if (text == "1" || text == "true") {
            settings.*setting = true;
        }
        if (text == "0" || text == "false") {
            settings.*setting = false;
        }
    }
    return settings;
}

}  // namespace

Settings& Get() {
    static Settings live = first_settings();
    return live;
}

}  // namespace app

s32 app_Speakers() {
    return app::Get().speakers == 6 ? 6 : 2;
}

s32 app_IntroSkip() {
    return app::Get().intro_skip;
}

s32 app_CutsceneSkip() {
    return app::Get().cutscene_skip;
}

u32 vexa_FovPercent() {
    return std::clamp(app::Get().fov, 80u, 130u);
}

s32 vexa_BeanNames() {
    return app::Get().bean_names;
}
