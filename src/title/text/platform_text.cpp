// Which platform has which text, only the image tells.
#include "title/text/platform_text.h"

#include "title/system/case_table.h"
#include "title/system/engine_config.h"

namespace title {

Ptr<char> platform_text_choose(const Ptr<char> (&texts)[3], Ptr<const u32> cases) {
    constexpr u32 platform_count = 4;
    const Ptr<char>* const text = find_ranked(texts, items(cases, platform_count), engine_config->platform);
    return text ? *text : nullptr;
}

}  // namespace title
