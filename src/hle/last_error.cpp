// Keeps the last error of each thread.
#include "hle/last_error.h"

#include "hle/system_calls.h"
#include "kernel/library.h"

namespace hle {

// Each thread has its own value, starting at success, so a failure on one cannot replace the error
// another is about to read; report_status stores kernel failures translated.
static constinit thread_local u32 last_error = ERROR_SUCCESS;

GUEST_STDCALL(sub_00154AFD, sdk_get_last_error);
u32 sdk_get_last_error() {
    return last_error;
}

void set_last_error(u32 error) {
    last_error = error;
}

bool report_status(u32 status) {
    if (!kernel::succeeded(status)) {
        set_last_error(kernel::RtlNtStatusToDosError(status));
    }
    return kernel::succeeded(status);
}

}  // namespace hle
