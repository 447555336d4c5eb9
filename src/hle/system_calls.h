// The console SDK's system calls that the title makes: files, threads, events, waits, memory, time, save folders.
#pragma once

#include "guest/guest.h"

namespace hle {

/// Ends the title and starts another program. Image 0 is the console's dashboard, which there is not here: that is
/// logged, and the title goes on.
u32 sdk_image_launch(Ptr<char> image, Ptr<void> launch_data);

/// Creates a kernel event and returns its handle; all zeros give an unnamed auto-reset event that is not signalled.
u32 sdk_event_create(Ptr<void> attributes = nullptr, u32 manual_reset = false, u32 signalled = false,
                     Ptr<char> name = nullptr);

/// Signals a kernel event.
u32 sdk_event_set(u32 event);

/// Resets a kernel event.
u32 sdk_event_reset(u32 event);

/// Waits for an event or thread, without limit for -1; returns 258 when the time ran out.
u32 sdk_object_wait(u32 handle, u32 milliseconds);

/// Sleeps the calling thread.
void sdk_thread_sleep(u32 milliseconds);

/// Returns the console's language setting, 1 to 9.
u32 sdk_get_language();

/// Returns the error code of the calling thread's last failed SDK call.
u32 sdk_get_last_error();

/// Closes a thread, event or file handle.
u32 sdk_handle_close(u32 handle);

/// Sets a thread's priority.
u32 sdk_thread_set_priority(u32 thread, s32 priority);

/// Starts a guest thread, writes its id if the caller wants it, and returns its handle.
u32 sdk_thread_create(Ptr<void> attributes, u32 stack_size, AnyCallback start, Ptr<void> argument, u32 flags,
                      u32* thread_id);

/// Returns the identity of the calling thread.
u32 sdk_thread_get_id();

/// Reads bytes from an open file and returns non-zero on success.
u32 sdk_file_read(u32 handle, Ptr<void> buffer, u32 count, Ptr<u32> read_out, Ptr<void> overlapped);

/// Writes bytes to an open file and returns non-zero on success. (Which function of the title does this is not known.)
u32 sdk_file_write(u32 handle, Ptr<const void> buffer, u32 count, Ptr<u32> written_out, Ptr<void> overlapped);

/// Brings all that was written to a file to the disk; returns non-zero on success.
u32 sdk_file_flush(u32 handle);

/// Moves the file pointer and returns its new position, or -1 on failure.
u32 sdk_file_seek(u32 handle, s32 distance, Ptr<s32> distance_high, u32 origin);

/// Returns the size of an open file in bytes, or -1 on failure.
u32 sdk_file_get_size(u32 handle, Ptr<u32> size_high);

/// Opens or creates a file and returns its handle, or -1 on failure.
u32 sdk_file_open(Ptr<char> path, u32 access, u32 share, Ptr<void> security, u32 disposition, u32 flags,
                  u32 template_handle);

/// Bytes that can still be saved on the drive of a path; the answer of the two queries below.
u64 sdk_volume_get_free_bytes(Ptr<char> path);

/// One of the two volume queries behind the free space of the save drive; further arguments are not given.
inline constexpr Original<u32(Ptr<char> path), Stdcall> sdk_volume_query_second{0x001562D6};

/// One of the two volume queries behind the free space of the save drive; further arguments are not given.
inline constexpr Original<u32(Ptr<char> path), Stdcall> sdk_volume_query_first{0x0015671A};

/// Begins a save-game signature and returns its handle, or -1 on failure.
u32 sdk_signature_begin(u32 flags);

/// Adds data to a signature; returns 0 on success.
u32 sdk_signature_add(u32 signature, Ptr<void> data, u32 length);

/// Writes the 20-byte signature and closes it; returns 0 on success.
u32 sdk_signature_end(u32 signature, Ptr<void> out);

/// Reads a file's last write time, 100 ns units since the year 1601; returns 0 on failure. The title's own function
/// has further arguments that are not known, so original code keeps it.
u32 sdk_file_get_write_time(u32 file, s64& write_time);

/// Reads a file's last write time; further arguments are not known.
inline constexpr Original<u32(u32 file, Ptr<void> write_time), Stdcall> sdk_file_get_time{0x00158961};

/// Allocates contiguous console memory.
Ptr<void> sdk_contiguous_allocate(u32 size, u32 highest_address, u32 alignment, u32 protection);

/// Frees contiguous console memory.
void sdk_contiguous_free(Ptr<void> block);

/// Stores the 4x4 product a x b in out, which may be a or b.
void sdk_matrix_multiply(Mat4& out, const Mat4& a, const Mat4& b);

/// Returns the console's video standard; 3 is PAL.
u32 sdk_get_video_standard();

/// Returns the console's video flags; bit 0x40 allows 60 Hz on a PAL console.
u32 sdk_get_video_flags();

/// Fills the 32-byte memory-status record.
void sdk_get_memory_status(Ptr<void> status);

/// Writes the performance counter's ticks per second, 733,333,333.
u32 sdk_counter_get_frequency(u64& frequency);

/// Opens or creates a save's folder and writes its path; returns 0 on success.
u32 sdk_save_folder_open(Ptr<char> root, Ptr<void> name, u32 disposition, u32 flags, Ptr<char> path, u32 path_size);

/// Deletes a save's folder; returns 0 on success.
u32 sdk_save_folder_delete(Ptr<char> root, Ptr<void> name);

/// Converts narrow text to wide characters.
s32 sdk_text_widen(u32 code_page, u32 flags, Ptr<char> text, s32 length, Ptr<void> wide, s32 capacity);

struct CalendarTime {
    u16 year, month, weekday, day, hour, minute, second, millisecond;
};

/// Converts a file time to calendar fields; returns 0 on failure.
u32 sdk_file_time_split(const s64& file_time, CalendarTime& calendar);

/// Writes a surface as a texture into a packed resource file.
inline constexpr Original<s32(Ptr<void> surface, Ptr<char> path, u32 as_texture), Stdcall> sdk_packed_texture_write{
    0x0018ECC4};

}  // namespace hle
