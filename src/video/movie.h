// Plays the pictures of a movie in their own pace, and draws them.
#pragma once

#include "d3d8/device.h"
#include "platform/movie_file.h"

namespace video {

class Movie {
  public:
    explicit Movie(d3d8::Device& device) : device_(device) {}

    /// False, and logged, when the file is no movie that can be played.
    bool open(const std::string& path);

    /// Lets so much time pass. False when the movie has ended.
    bool update(f64 seconds);

    /// Draws the latest picture over the whole back buffer.
    void render();

    /// Saves the latest picture as a BMP file.
    bool save_picture(const std::string& path) const;

    /// How many pictures the file has had so far.
    u32 pictures() const { return pictures_; }

  private:
    void upload();

    d3d8::Device& device_;
    platform::MovieFile file_;
    std::shared_ptr<d3d8::Texture> texture_;  // its sides are powers of two
    f64 elapsed_ = 0, next_picture_ = 0;      // seconds
    u32 pictures_ = 0;
};

}  // namespace video
