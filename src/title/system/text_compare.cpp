// Characters are compared as signed bytes, after a to z have become A to Z.
#include "title/system/text_compare.h"

namespace title {

static s32 upper_case(char c) {
    return static_cast<s8>(c >= 'a' && c <= 'z' ? c - 'a' + 'A' : c);
}

GUEST_FUNCTION(sub_00177600, text_compare);
s32 text_compare(Ptr<const char> a, Ptr<const char> b) {
    for (;; ++a, ++b) {
        const s32 difference = upper_case(*a) - upper_case(*b);
        if (difference != 0 || *a == '\0') {
            return difference;
        }
    }
}

GUEST_FUNCTION(sub_00177640, text_compare_start);
s32 text_compare_start(Ptr<const char> a, Ptr<const char> b, u32 count) {
    // A count beyond the signed numbers counts as 1.
    for (s32 left = count > 0x7FFFFFFF ? 1 : static_cast<s32>(count); left > 0; --left, ++a, ++b) {
        const s32 difference = upper_case(*a) - upper_case(*b);
        if (difference != 0 || *a == '\0') {
            return difference;
        }
    }
    return 0;
}

}  // namespace title
