// Plays the pictures of a movie in their own pace, and draws them.
#pragma once

#include "platform/graphics/graphics.h"
#include "platform/movie_file.h"

namespace video {

class MoviePlayer {
  public:
    explicit MoviePlayer(graphics::Device& device) : device_(device) {}

    /// False, and logged, when the file is no movie that can be played.
    bool open(const std::string& path);

    /// Lets so much time pass. False when the movie has ended.
    bool update(f64 seconds);

    /// Shows the latest picture in the whole window.
    void render(graphics::Commands& commands, graphics::Screen& screen);

    /// Saves the latest picture as a BMP file.
    bool save_picture(const std::string& path) const;

    /// How many pictures the file has had so far.
    u32 pictures() const { return pictures_; }

  private:
    graphics::Device& device_;
    platform::MovieFile file_;
    graphics::Owned<graphics::Texture> texture_;
    f64 elapsed_ = 0, next_picture_ = 0;  // seconds
    u32 pictures_ = 0;
};

}  // namespace video
