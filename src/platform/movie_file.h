// Decodes the pictures of a movie file, one after the other. Its sound is left out.
#pragma once

#include <memory>
#include <string>

#include "guest/types.h"

namespace platform {

struct MovieFormat {
    u32 width = 0, height = 0;  // pixels
    f64 duration = 0;           // seconds
    f64 frame_duration = 0;
};

class MovieFile {
  public:
    MovieFile();
    ~MovieFile();
    MovieFile(const MovieFile&) = delete;

    /// Returns what went wrong, or nothing. Pictures may have `largest_side` pixels both ways.
    std::string open(const std::string& path, u32 largest_side);

    const MovieFormat& format() const { return format_; }

    /// Decodes the next picture. False at the end, and when the rest of the file is of no use.
    bool advance();

    /// Rows of words 0xAARRGGBB, the highest first; valid until the next call.
    struct Picture {
        const u8* pixels;
        u32 pitch;  // bytes from row to row
    };
    Picture picture() const;

  private:
    struct Decoder;
    std::unique_ptr<Decoder> decoder_;
    MovieFormat format_;
};

}  // namespace platform
