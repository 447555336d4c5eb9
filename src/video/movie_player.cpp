// The file's frame rate alone sets the pace: who comes late gets the picture that is due by then.
#include "video/movie_player.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "gpu/picture_file.h"

namespace video {

// Decodes a movie by the clock and shows its latest picture on a screen through the graphics
// layer. open() makes the texture and must succeed before the other calls. update() only moves the
// file on, and render() copies the file's current picture to the texture and presents it.
bool MoviePlayer::open(const std::string& path) {
    std::error_code error;
    if (!std::filesystem::is_regular_file(path, error)) {
        std::fprintf(stderr, "  [VIDEO] File not found: %s\n", path.c_str());
        return false;
    }
    if (const std::string fault = file_.open(path, graphics::limits(device_).texture_size); !fault.empty()) {
        std::fprintf(stderr, "  [VIDEO] Failed to open: %s (%s)\n", path.c_str(), fault.c_str());
        return false;
    }
    const platform::MovieFormat& format = file_.format();
    // The texture has exactly the picture's size, so presenting it whole shows no border.
    texture_ = graphics::texture_create(device_, {.width = format.width, .height = format.height});
    if (!texture_) {
        std::fprintf(stderr, "  [VIDEO] Failed to create texture %ux%u (%s)\n", format.width, format.height,
                     graphics::last_error().text.c_str());
        return false;
    }
    std::fprintf(stderr, "  [VIDEO] Opened: %s (%ux%u, %.1fs, %.1f fps)\n", path.c_str(), format.width, format.height,
                 format.duration, 1 / format.frame_duration);
    return true;
}

bool MoviePlayer::update(f64 seconds) {
    // A computer that decodes too slowly shows a slower movie. It would fall behind more and more otherwise.
    constexpr f64 longest_step = 0.25;
    elapsed_ += std::min(seconds, longest_step);
    // Takes as many pictures as are due. At 0.04 s each, a first step of 0.1 s takes three, and
    // the first two are never shown.
    for (; elapsed_ >= next_picture_; next_picture_ += file_.format().frame_duration) {
        if (!file_.advance()) {
            return false;
        }
        ++pictures_;
    }
    return true;
}

void MoviePlayer::render(graphics::Commands& commands, graphics::Screen& screen) {
    const platform::MovieFile::Picture picture = file_.picture();
    // The copy happens at each call, also when update() has taken no new picture, so update()
    // needs no command list.
    graphics::texture_update(commands, *texture_, {}, {}, picture.pixels, picture.pitch);
    graphics::present(commands, screen, *texture_);
}

bool MoviePlayer::save_picture(const std::string& path) const {
    const platform::MovieFormat& format = file_.format();
    const platform::MovieFile::Picture picture = file_.picture();
    // The count is tested first, so no file is written before there is a picture.
    if (pictures_ == 0 ||
        !gpu::picture_file_write(path, {picture.pixels, format.width, format.height, picture.pitch})) {
        return false;
    }
    std::fprintf(stderr, "  [VIDEO] wrote %s (%ux%u)\n", path.c_str(), format.width, format.height);
    return true;
}

}  // namespace video
