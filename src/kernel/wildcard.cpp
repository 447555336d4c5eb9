// Matches file names with patterns.
#include "kernel/wildcard.h"

#include <string>

#include "kernel/folder_names.h"

namespace kernel {

bool matches_wildcard(std::string_view name, std::string_view pattern) {
    if (pattern == "*.*") {  // also matches names without a dot
        return true;
    }
    const std::string text = fold_case(name);
    const std::string wanted = fold_case(pattern);
    std::size_t at = 0;
    std::size_t in_pattern = 0;
    // Where to go on when the characters behind the last star do not fit: it takes one more.
    std::size_t star = std::string::npos;
    std::size_t star_end = 0;
    while (at < text.size()) {
        if (in_pattern < wanted.size() && wanted[in_pattern] == '*') {
            star = in_pattern++;
            star_end = at;
        } else if (in_pattern < wanted.size() && (wanted[in_pattern] == '?' || wanted[in_pattern] == text[at])) {
            ++in_pattern;
            ++at;
        } else if (star != std::string::npos) {
            in_pattern = star + 1;
            at = ++star_end;
        } else {
            return false;
        }
    }
    return wanted.find_first_not_of('*', in_pattern) == std::string::npos;
}

}  // namespace kernel
