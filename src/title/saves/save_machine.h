// Carries out one step of saving or loading per frame and turns file errors into messages for the player.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Stores the free space of the save device in the manager's report.
inline constexpr Original<void(s32 device), Registers<ECX>> save_machine_report_free_space{0x0002AEB0};

/// Tells whether the save device is another one than at the last scan; returns 0 or an error code.
inline constexpr Original<u32(s32 device, u32& differs), Registers<EAX, EDI>> save_machine_check_signature{0x0002AEE0};

/// Notes the time, opens the save device until it answers and returns its result code.
inline constexpr Original<u32()> save_machine_begin_operation{0x0002B4A0};

/// Refreshes the free-space report after a success and waits until the operation has been shown long enough.
inline constexpr Original<void(u32 result)> save_machine_end_operation{0x0002B520};

/// Carries out the work of the current save state and returns the new state; the flag lets it take up a save request.
inline constexpr Original<u32(bool take_request)> save_machine_update{0x0002B930};

}  // namespace title
