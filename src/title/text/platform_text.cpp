// Several platforms can share a text: so what counts is how many other places come before.
#include "title/text/platform_text.h"

#include <set>

#include "title/system/engine_config.h"

namespace title {

Ptr<char> platform_text_choose(const Ptr<char> (&texts)[3], Ptr<const u32> cases) {
    constexpr u32 platform_count = 4;
    const u32 platform = engine_config->platform;
    if (platform >= platform_count) {
        return nullptr;
    }
    std::set<u32> earlier_places;
    for (const u32 place : items(cases, platform_count)) {
        if (place < cases[platform]) {
            earlier_places.insert(place);
        }
    }
    return earlier_places.size() < std::size(texts) ? texts[earlier_places.size()] : nullptr;
}

}  // namespace title
