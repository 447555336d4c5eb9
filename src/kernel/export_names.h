// All exports that the console's kernel has, with and without a body here.
#pragma once

#include "guest/memory.h"

namespace kernel {

struct ExportName {
    static constexpr s8 is_data = -1;

    const char* name;   // null: the kernel never had this ordinal
    s8 argument_bytes;  // on the stack, removed by the function; or is_data
};

extern const ExportName export_names[guest::kernel_slot_count];

}  // namespace kernel
