// The catalog knows nothing but printable ASCII.
#include "ap/check_keys.h"

#include <algorithm>

#include "extras/checked_reads.h"
#include "title/system/game_state.h"

namespace ap {

u32 level_number() {
    return *title::current_level;
}

std::string key_text(Ptr<const char> text) {
    constexpr u32 longest = 95;
    if (!extras::checked(text)) {
        return "";
    }
    // One letter more than allowed is asked for, so that a longer name shows by its size of 96 and
    // is refused, not cut to another key.
    const std::string found = extras::checked_text(text, longest + 1);
    const auto is_printable = [](char letter) { return (letter >= ' ' && letter <= '~') || letter == '\t'; };
    return found.size() <= longest && std::ranges::all_of(found, is_printable) ? found : "";
}

std::string lower_case(std::string text) {
    std::ranges::transform(text, text.begin(), [](char letter) {
        // Only A to Z change, whatever the locale: 'C' is 2 past 'A', so it becomes 'c'.
        return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
    });
    return text;
}

}  // namespace ap
