// Saves and loads in steps, one a frame, and asks the player what it cannot decide.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// 2 entries; 0 when it could not be read; nobody reads it.
inline constexpr Ptr<u32> checked_device_signature{0x32E248};

inline constexpr Ptr<u32> checked_device_signature_size{0x32E418};  // bytes
inline constexpr Ptr<u32> scanned_device_signature_size{0x32E41C};  // bytes

/// Of the save device when the game in play was read or written; nobody reads it.
inline constexpr Ptr<u32> used_device_signature{0x32E420};

inline constexpr Ptr<u32> used_device_signature_size{0x32E428};  // bytes
inline constexpr Ptr<s32> save_device_handle{0x32E438};          // of the operation under way
inline constexpr Ptr<u32> device_check_result{0x32E444};         // of this frame, always 0; 2 would end the frame
inline constexpr Ptr<u32> device_check_unread_word{0x32E448};    // 3; nobody reads it
inline constexpr Ptr<u32> new_game_was_saved{0x32E468};
inline constexpr Ptr<u32> save_operation_start{0x32E46C};  // reading of title_clock

inline constexpr Ptr<const Ptr<char>> save_picture_names{0x2116D4};  // 3 entries; picture of a new save, by slot

/// Stores the free space of the save device in the manager's report.
void save_machine_report_free_space(s32 device);

/// Tells whether the save device is another one than at the last scan; returns 0 or an error code.
u32 save_machine_check_signature(s32 device, u32& differs);

/// Changes the save state according to the player's answer to the current question.
inline constexpr Original<void(u32 answer)> save_prompt_answer{0x0002AF50};

/// Notes the time, opens the save device until it answers and returns its result code.
u32 save_machine_begin_operation();

/// Refreshes the free-space report after a success and waits until the operation has been shown long enough.
void save_machine_end_operation(u32 result);

/// Carries out the work of the current save state and returns the new state; the flag lets it take up a save request.
inline constexpr Original<u32(bool take_request)> save_machine_update{0x0002B930};

}  // namespace title
