// Paces and presents frames.
#include "nv2a/chip/gpu_presenter.h"

#include <cstdlib>
#include <filesystem>
#include <string>
#include <thread>
#include <utility>

#include "gpu/game_window.h"
#include "gpu/picture_file.h"
#include "gpu/plain_frame.h"

namespace nv2a {

// Holds frames to 1001/60000 s each, about 16.68 ms, and puts pictures into the window with the
// effects laid over them. A frame up to four frames late does not wait, and those after it catch
// up; beyond that next_frame_ starts anew from now.
void GpuPresenter::keep_pace() {
    using namespace std::chrono;
    constexpr nanoseconds frame{1'000'000'000ll * 1001 / 60'000};
    const auto now = steady_clock::now();
    if (now < next_frame_ + 4 * frame) {
        std::this_thread::sleep_until(next_frame_);
        next_frame_ += frame;
    } else {  // much too late: a new row of frames begins
        next_frame_ = now + frame;
    }
}

void GpuPresenter::show(graphics::Texture& picture) {
    save_shot(picture);
    // Asks once, at the first picture. If the window is taken or missing then, screen_ stays empty
    // and later calls end below.
    if (!std::exchange(has_asked_for_window_, true) && !gpu::game_window_is_taken()) {
        if (SDL_Window* const window = gpu::take_game_window()) {
            screen_ = graphics::screen_create(device_, window);
        }
    }
    if (!screen_) {
        return;
    }
    graphics::Texture* const finished = effects_.lay_over(picture);
    const graphics::ScreenSize window = graphics::screen_size(*screen_);
    graphics::present(
        commands_, *screen_, *finished,
        {.area = gpu::frame_area(gpu::frame_aspect(), window.width, window.height), .wait_for_display = false});
    if (gpu::frame_is_wanted()) {
        gpu::frame_give(device_, commands_, painter_, *finished);
    }
}

/// RECOMP_GPU_SHOT
void GpuPresenter::save_shot(graphics::Texture& picture) {
    static const char* const path = std::getenv("RECOMP_GPU_SHOT");
    std::error_code error;
    // Removing succeeds only if the file was there, so creating it once gives one picture, saved
    // before the effects are laid over.
    if (path && std::filesystem::remove(path, error)) {
        const graphics::TextureOptions& size = graphics::texture_options(picture);
        const std::vector<u8> pixels = graphics::texture_read(commands_, picture);
        gpu::picture_file_write(std::string(path) + ".bmp", {pixels.data(), size.width, size.height, size.width * 4});
    }
}

}  // namespace nv2a
