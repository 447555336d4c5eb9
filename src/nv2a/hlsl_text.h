// Small helpers for writing shaders.
#pragma once

#include <string>
#include <string_view>

#include "guest/types.h"

namespace nv2a {

template <class... Pieces>
std::string join(const Pieces&... pieces) {
    std::string text;
    (text.append(std::string_view(pieces)), ...);
    return text;
}

/// A text that belongs to one texture or stage: each "#" stands for its number.
inline std::string numbered(std::string_view text, u32 number) {
    std::string result;
    for (const char letter : text) {
        if (letter == '#') {
            result += std::to_string(number);
        } else {
            result += letter;
        }
    }
    return result;
}

}  // namespace nv2a
