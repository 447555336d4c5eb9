// Compares texts without regard to the case of a to z, as all names of the game are.
#pragma once

#include "guest/guest.h"

namespace title {

/// Returns 0 for equal texts, else the difference of the first characters that differ.
s32 text_compare(Ptr<const char> a, Ptr<const char> b);

/// Whether the texts are equal. The first one may be a name that lies inside a record.
inline bool text_equals(Ptr<const char> a, Ptr<const char> b) {
    return text_compare(a, b) == 0;
}
template <size_t size>
bool text_equals(const char (&name)[size], Ptr<const char> b) {
    return text_equals(Ptr<const char>::of(*name), b);
}

/// Compares at most `count` characters.
s32 text_compare_start(Ptr<const char> a, Ptr<const char> b, u32 count);

inline constexpr Text empty_text{0x1FA8DD, ""};       // stands for no name, no folder
inline constexpr Text name_separator{0x1FBE80, "."};  // between an object and its part, and before a file's ending

}  // namespace title
