// The live settings, and the small functions through which the rest of the program reads them.
#include "app/settings.h"

#include <cstdlib>

namespace app {
namespace {

Settings first_settings() {
    Settings settings;
    if (const char* const value = std::getenv("RECOMP_ASYNC_SHADERS"); value && *value)
        settings.async_shaders = *value != '0';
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
