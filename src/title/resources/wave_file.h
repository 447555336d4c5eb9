// Reads sound files into memory, or up to their sample data for streaming.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Fills format flag, channels, sample rate and bits per sample of the record from the contents of a format chunk.
inline constexpr Original<void(Ptr<WaveInfo> info, Ptr<void> format)> wave_file_read_format{0x00184EE0};

/// Loads a whole sound file with its sample data; returns its record, or 0 when there is no such sound.
inline constexpr Original<Ptr<WaveInfo>(Ptr<char> file_name)> wave_file_load{0x00184F40};

/// Reads the header of an open sound file and leaves the stream at the first sample byte; returns the record with the
/// data's offset and size.
inline constexpr Original<Ptr<WaveInfo>(Ptr<FileStream> stream)> wave_file_read_header{0x001850C0};

}  // namespace title
