// Where the values lie that the kernel shares with the title, in guest::kernel_data.
#pragma once

#include "guest/memory.h"
#include "kernel/objects.h"

namespace kernel {

inline constexpr u32 tick_count_data = guest::kernel_data;             // milliseconds since the start
inline constexpr u32 time_increment_data = guest::kernel_data + 4;     // length of a clock tick in 100 ns
inline constexpr u32 interrupt_time_data = guest::kernel_data + 0x10;  // 100 ns since the start
inline constexpr u32 system_time_data = guest::kernel_data + 0x20;     // 100 ns since the year 1601
inline constexpr u32 bug_check_data = guest::kernel_data + 0x30;
inline constexpr u32 debugger_data = guest::kernel_data + 0x50;

inline constexpr u32 finished_file_data = guest::kernel_data + 0x60;  // an event for who waits for a file

inline constexpr u32 object_type_data = guest::kernel_data + 0x100;
inline constexpr u32 object_type_size = 28;

/// The record of an object type, whose address says which type a call expects.
constexpr u32 object_type_record(ObjectType type) {
    return object_type_data + object_type_size * static_cast<u32>(type);
}

// What describes the console and the running title.
inline constexpr u32 system_data = guest::kernel_data + 0x400;

}  // namespace kernel
