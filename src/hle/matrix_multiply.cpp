// The SDK's matrix product, for original code; C++ code multiplies with the operator.
#include "hle/system_calls.h"

namespace hle {

GUEST_BIND(sub_00158DAC, sdk_matrix_multiply, Returning<Stdcall, 0>);
void sdk_matrix_multiply(Mat4& out, const Mat4& a, const Mat4& b) {
    out = a * b;
}

}  // namespace hle
