// The kernel's exports behind the title's import slots.
//
// A function's slot holds a synthetic address in the trap page, four bytes for each ordinal. Every call
// through one arrives in the dispatcher, which finds the C++ function by the number of the slot.
#include "kernel/exports.h"

#include <array>
#include <atomic>
#include <cstdio>

#include "kernel/export_names.h"
#include "kernel/status.h"
#include "runtime/image.h"

namespace kernel {

namespace {

// Data without a meaning here: the title reads zeros.
constexpr u32 unknown_data_size = 0x100;
constexpr u32 unknown_data = guest::kernel_data + guest::kernel_data_size - unknown_data_size;

// Constant-initialised, since exports enter while the program's other static objects are being made.
constinit std::array<const Export*, guest::kernel_slot_count> exports{};
constinit std::array<std::atomic<bool>, guest::kernel_slot_count> was_reported{};

std::vector<std::string>& faults() {
    static std::vector<std::string> list;
    return list;
}

bool is_ordinal(u32 ordinal) {
    return ordinal - 1 < guest::kernel_slot_count;
}

void report_missing(u32 ordinal) {
    if (!was_reported[ordinal - 1].exchange(true)) {
        std::fprintf(stderr, "[KERNEL] %s is not implemented\n", export_name(ordinal).c_str());
    }
}

/// Answers for a function without a body, and leaves the title's stack as that function would.
void refuse_call(u32 slot) {
    report_missing(slot + 1);
    const s8 argument_bytes = export_names[slot].argument_bytes;
    g_eax = STATUS_NOT_IMPLEMENTED;
    g_esp += 4 + (argument_bytes > 0 ? argument_bytes : 0);
}

void dispatch(const void*) {
    const u32 slot = g_kernel_dispatch_slot;
    if (const Export* target = exports[slot]; target && target->function) {
        target->function();
    } else {
        refuse_call(slot);
    }
}

/// What the import slot of an export holds.
u32 link_address(u32 ordinal) {
    const Export* known = find_export(ordinal);
    if (known && !known->function) {
        return known->data;
    }
    if (!known) {
        report_missing(ordinal);
    }
    if (export_names[ordinal - 1].argument_bytes == ExportName::is_data) {
        return unknown_data;
    }
    return guest::trap_page + 4 * (ordinal - 1);
}

}  // namespace

Export::Export(u32 export_ordinal, const char* export_name, HostFunction export_function, u32 data_address)
    : ordinal(export_ordinal), name(export_name), function(export_function), data(data_address) {
    if (!is_ordinal(ordinal)) {
        faults().push_back(std::string(name) + " has an ordinal that the kernel does not have");
        return;
    }
    const Export*& place = exports[ordinal - 1];
    if (place) {
        faults().push_back(std::string(name) + " and " + place->name + " have one ordinal");
    }
    place = this;
}

const Export* find_export(u32 ordinal) {
    return is_ordinal(ordinal) ? exports[ordinal - 1] : nullptr;
}

std::string export_name(u32 ordinal) {
    const char* name = is_ordinal(ordinal) ? export_names[ordinal - 1].name : nullptr;
    return name ? name : "ordinal " + std::to_string(ordinal);
}

const std::vector<std::string>& export_faults() {
    return faults();
}

bool link_imports(u32 import_table) {
    kernel_thunk_dispatch = {dispatch};
    kernel_slot_name = [](u32 slot) { return export_names[slot].name; };
    // One more than there are exports, for the 0 at the end.
    for (u32 i = 0; i <= guest::kernel_slot_count; ++i) {
        const u32 address = import_table + 4 * i;
        if (!guest::memory_is_mapped(address, 4)) {
            return false;
        }
        u32& slot = *guest::host<u32>(address);
        if (slot == 0) {
            return true;
        }
        const u32 ordinal = slot & ~runtime::import_flag;
        if (!(slot & runtime::import_flag) || !is_ordinal(ordinal)) {
            return false;
        }
        slot = link_address(ordinal);
    }
    return false;
}

}  // namespace kernel
