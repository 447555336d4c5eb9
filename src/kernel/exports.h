// The console kernel's exports: C++ functions and data that the title reaches by ordinal through its import slots.
//
//   KERNEL_FUNCTION(294, RtlLeaveCriticalSection)     binds a function that is declared above
//   KERNEL_DATA(156, "KeTickCount", tick_count)       names the guest address of a value
#pragma once

#include <string>
#include <vector>

#include "guest/guest.h"

#define KERNEL_FUNCTION(ordinal, function) KERNEL_BIND(ordinal, function, Stdcall)
#define KERNEL_CDECL(ordinal, function) KERNEL_BIND(ordinal, function, Cdecl)
/// The first two parameters come in ECX and EDX.
#define KERNEL_FASTCALL(ordinal, function) KERNEL_BIND(ordinal, function, kernel::Fastcall)

#define KERNEL_BIND(ordinal, function, convention) \
    static const kernel::Export function##_export{ordinal, #function, GUEST_HOST_FUNCTION(function, convention), 0};

#define KERNEL_DATA(ordinal, name, address) static const kernel::Export export_##ordinal{ordinal, name, {}, address};

namespace kernel {

using Fastcall = RegistersStdcall<ECX, EDX>;

/// One export: a function, or data at an address in guest::kernel_data.
struct Export {
    u32 ordinal;
    const char* name;
    HostFunction function;
    u32 data;

    Export(u32 export_ordinal, const char* export_name, HostFunction export_function, u32 data_address);
};

/// The export of an ordinal, or null when it has no body here.
const Export* find_export(u32 ordinal);

/// The kernel's name for an ordinal; "ordinal N" for one that it never had.
std::string export_name(u32 ordinal);

/// What is wrong with the exports: an ordinal bound twice, or one that the kernel does not have.
const std::vector<std::string>& export_faults();

/// Puts the synthetic or data address of each import into the title's import table, a list of words
/// 0x80000000 + ordinal that ends with 0. False when the list leaves guest memory or has too many entries.
bool link_imports(u32 import_table);

}  // namespace kernel
