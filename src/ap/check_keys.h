// Names checks as the catalog does.
#pragma once

#include <string>
#include <type_traits>

#include "guest/guest.h"

namespace ap {

/// The key of a check: its kind and its fields, joined by colons, as in search:11:chest02.
template <class... Fields>
std::string check_key(std::string key, const Fields&... fields) {
    const auto add = [&](const auto& field) {
        key += ':';
        if constexpr (std::is_arithmetic_v<std::decay_t<decltype(field)>>) {
            key += std::to_string(field);
        } else {
            key += field;
        }
    };
    (add(fields), ...);
    return key;
}

/// The number of the level that is played.
u32 level_number();

/// A name of the game as keys can have it; empty when it is too long, or not all plain letters.
std::string key_text(Ptr<const char> text);

std::string lower_case(std::string text);

}  // namespace ap
