// The renderer: draws the title's pictures on the card, finishes each frame and shows it in the game window.
#include "gpu/renderer.h"

#include <algorithm>
#include <bit>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <optional>

#include "app/cutscene_fast_forward.h"
#include "app/settings.h"
#include "app/settings_overlay.h"
#include "gpu/draws.h"
#include "gpu/frame_effects.h"
#include "gpu/game_window.h"
#include "gpu/menu_painter.h"
#include "gpu/pipeline_cache.h"
#include "gpu/plain_frame.h"
#include "kernel/kernel.h"
#include "kernel/timers.h"
#include "platform/input_event.h"
#include "platform/message_box.h"
#include "platform/switches.h"
#include "runtime/watchdog.h"

namespace gpu {
namespace {

/// After so many draws the card gets to work, while the next ones are still being recorded.
constexpr u32 draws_at_once = 750;

class Renderer final : public Backend {
  public:
    explicit Renderer(const graphics::DeviceOptions& options) : options_(options) {}
    ~Renderer() override;
    bool init(u32 width, u32 height) override;
    void clear(const State& state, const ClearValues& values, std::span<const Rect> rects) override;
    void draw(const State& state, const DrawCall& call) override;
    void copy(const Surface& source, const Surface& destination, std::span<const Rect> rects,
              std::span<const Point> points) override;
    void end_scene(const Surface& surface, const Rect& part) override;
    void present(const Surface& surface) override;
    void sync(u32 data) override;
    bool deliver_late(u32 data) override;
    void record_late(u32 data) override;
    void forget(u32 data, u32 size) override;
    void flush() override;
    void set_gamma(const GammaRamp& ramp) override;

  private:
    /// All that draws; made once there is a device.
    struct Studio {
        graphics::Owned<graphics::Device> device;
        graphics::Owned<graphics::Commands> commands = graphics::commands_create(*device);
        graphics::Owned<graphics::Screen> screen;  // null without a game window
        Painter painter{*device, *commands};
        TextureStore textures{*device, *commands};
        RenderTargets targets{*device, *commands, painter, textures};
        Draws draws{*device, *commands, painter, targets, textures};
        FrameEffects effects{*device, *commands, painter};
        MenuPainter menus{*device, *commands};
    };

    using Clock = std::chrono::steady_clock;

    bool open_studio();
    void open_next_studio();
    Quality wanted_quality() const;
    void show(graphics::Texture& picture);

    graphics::DeviceOptions options_;
    u32 width_ = 0, height_ = 0;  // of the title's back buffer
    std::mutex studio_lock_;      // for who takes late copies while there may be a new studio
    std::unique_ptr<Studio> studio_;
    Clock::time_point last_loss_;  // of a device
    u32 losses_ = 0;               // in quick succession
    u32 draws_ = 0;                // in this frame
    graphics::Fence last_picture_ = 0;
    GammaRamp gamma_{};
    bool has_gamma_ = false;
};

Renderer::~Renderer() {
    if (studio_) {
        cache::close_caches();
    }
}

static bool give_to_menus(const SDL_Event& event) {
    platform::InputEvent input;
    return platform::read_input_event(event, input) && app::ui_takes_event(input);
}

/// Whether a program looks at the pictures and not a player: it wants each one whole, and needs neither screen nor
/// speed.
static bool is_watched_by_program() {
    constexpr char whole_pictures[] = "RECOMP_ASYNC_SHADERS";
    return std::getenv(whole_pictures) && !platform::is_switched_on(whole_pictures);
}

static void tell_player(const std::string& message) {
    std::fprintf(stderr, "[KDLX] %s\n", message.c_str());
    platform::show_message("Velkin Run", message.c_str());
}

bool Renderer::init(u32 width, u32 height) {
    options_.window = take_game_window();
    width_ = width;
    height_ = height;
    return open_studio();
}

bool Renderer::open_studio() {
    graphics::Owned<graphics::Device> device = graphics::device_create(options_);
    if (!device) {
        tell_player("The game needs a graphics card with a driver for Vulkan 1.3: " + graphics::last_error().text +
                    ".");
        return false;
    }
    // After the card: without its driver there is no window either.
    if (!options_.window && platform::is_switched_on("RECOMP_FB_WINDOW") && !is_watched_by_program()) {
        tell_player("The game has no screen to show itself on, and ends. RECOMP_FB_WINDOW=0 runs it without one.");
        return false;
    }
    if (graphics::limits(*device).is_processor && !is_watched_by_program()) {
        app::show_notice("This PC's graphics card has no driver for Vulkan: the processor draws the game, slowly.");
    }
    cache::open_caches(*device);
    studio_.reset(new Studio{std::move(device)});
    if (options_.window) {
        studio_->screen = graphics::screen_create(*studio_->device, options_.window, cached_screen_code);
        if (!studio_->screen) {
            tell_player("The game window stays black: " + graphics::last_error().text + ".");
        } else {
            app::init_ui();
            game_window_set_event_hook(give_to_menus);
        }
    }
    studio_->targets.set_quality(wanted_quality());
    return true;
}

void Renderer::clear(const State& state, const ClearValues& values, std::span<const Rect> rects) {
    studio_->draws.clear(state, values, rects);
}

void Renderer::draw(const State& state, const DrawCall& call) {
    studio_->draws.draw(state, call);
    if (++draws_ % draws_at_once == 0) {
        flush();
    }
}

void Renderer::copy(const Surface& source, const Surface& destination, std::span<const Rect> rects,
                    std::span<const Point> points) {
    studio_->targets.copy(source, destination, rects, points);
    studio_->draws.forget_states();
}

void Renderer::end_scene(const Surface& surface, const Rect& part) {
    const app::Settings& settings = app::settings();
    RenderTarget* const target = settings.bloom ? studio_->targets.find(surface) : nullptr;
    if (!target) {
        return;
    }
    if (graphics::Texture* const picture = studio_->targets.readable(*target, true)) {
        const graphics::Rect area = scaled(part, target->quality.scale_x, target->quality.scale_y);
        studio_->effects.bloom(*target->image, area, *picture, settings.bloom_strength);
    }
    target->changed();
    studio_->draws.forget_states();
}

/// Some cards forget everything while the computer sleeps, and some drivers start theirs anew after a fault. Then only
/// a new device helps. What is on the pictures comes from the title again, frame by frame.
void Renderer::open_next_studio() {
    // The clock rests with the computer, and who opens a laptop may close it again at once.
    constexpr std::chrono::seconds shortest_work{30};
    constexpr u32 most_losses = 3;  // of a card that is not broken
    const Clock::time_point now = Clock::now();
    losses_ = now - std::exchange(last_loss_, now) > shortest_work ? 1 : losses_ + 1;
    const std::scoped_lock guard(studio_lock_);
    if (losses_ > most_losses) {
        tell_player("The graphics card or its driver has stopped working, and the game with it.");
        kernel::end_program(1);
    }
    cache::close_caches();
    studio_.reset();
    last_picture_ = 0;
    if (!open_studio()) {
        kernel::end_program(1);
    }
}

void Renderer::present(const Surface& surface) {
    app::poll_settings();
    if (!graphics::fence_wait(*studio_->device, 0)) {
        return open_next_studio();
    }
    draws_ = 0;

    RenderTarget* const drawn = studio_->targets.find(surface);
    if (drawn) {
        drawn->is_shown = true;
    }
    graphics::Texture* const picture =
        drawn ? studio_->targets.readable(*drawn) : studio_->textures.find({.surface = surface});
    if (picture && studio_->screen) {
        show(*picture);
    } else {
        graphics::submit(*studio_->commands);
    }
    overlay_end_frame();
    ++runtime::frames_shown;

    studio_->draws.forget_states();
    studio_->textures.next_frame();
    studio_->targets.next_frame();
    studio_->targets.set_quality(wanted_quality());
    cache::save_when_idle();
}

void Renderer::sync(u32 data) {
    studio_->targets.sync(data);
    studio_->draws.forget_states();
}

bool Renderer::deliver_late(u32 data) {
    const std::scoped_lock guard(studio_lock_);
    return studio_->targets.deliver_late(data);
}

void Renderer::record_late(u32 data) {
    studio_->targets.record_late(data);
    studio_->draws.forget_states();
}

void Renderer::forget(u32 data, u32 size) {
    studio_->targets.forget(data, size);
    studio_->draws.forget_states();
}

void Renderer::flush() {
    graphics::submit(*studio_->commands);
    studio_->draws.forget_states();
}

void Renderer::set_gamma(const GammaRamp& ramp) {
    gamma_ = ramp;
    has_gamma_ = true;
}

/// Surfaces are drawn as high as the window, or as the settings say, and as wide as the picture's aspect needs.
Quality Renderer::wanted_quality() const {
    const app::Settings& settings = app::settings();
    const graphics::Limits& limits = graphics::limits(*studio_->device);
    const graphics::ScreenSize window =
        studio_->screen ? graphics::screen_size(*studio_->screen) : graphics::ScreenSize{};
    if (studio_->screen && window.height == 0) {
        return studio_->targets.quality();  // the window is minimised
    }
    f32 lines = static_cast<f32>(settings.internal_height);
    if (settings.internal_height == 0) {
        lines = static_cast<f32>(window.height) * static_cast<f32>(settings.render_percent) / 100;
        if (settings.render_max_height != 0) {
            lines = std::min(lines, static_cast<f32>(settings.render_max_height));
        }
    }
    constexpr f32 console_aspect = 4.0f / 3;
    const Aspect aspect = frame_aspect();
    f32 wider = 1;
    if (aspect == Aspect::sixteen_to_nine) {
        wider = 16.0f / 9 / console_aspect;
    } else if (aspect == Aspect::stretch && window.height > 0) {
        wider = std::max(1.0f, static_cast<f32>(window.width) / static_cast<f32>(window.height) / console_aspect);
    }

    // The title's largest textures must fit, too.
    const f32 largest = static_cast<f32>(limits.texture_size) / static_cast<f32>(std::max({width_, height_, 1024u}));
    const f32 scale = std::clamp(lines / static_cast<f32>(std::max(height_, 1u)), 1.0f, largest / wider);
    u32 samples = std::bit_floor(std::clamp(settings.msaa, 1u, 8u));
    while (!(samples & limits.sample_counts)) {
        samples /= 2;
    }
    // Whole columns and lines: of the last ones, several samples in each pixel would else leave some black.
    const auto whole = [](f32 factor, u32 side) {
        return std::round(factor * static_cast<f32>(side)) / static_cast<f32>(side);
    };
    return {whole(scale * wider, std::max(width_, 1u)), whole(scale, std::max(height_, 1u)), samples};
}

/// Whether the display shows each picture that it gets, 60 a second. Displays round that, each in its own way.
static bool shows_60_pictures() {
    const platform::RefreshRate rate = game_window_refresh_rate();
    return rate.holds_back && rate.hertz >= 59 && rate.hertz <= 61;
}

void Renderer::show(graphics::Texture& picture) {
    const app::Settings& settings = app::settings();
    graphics::Texture* const finished = studio_->effects.lay_over(*studio_->effects.finish(picture, settings));
    const graphics::ScreenSize window = graphics::screen_size(*studio_->screen);
    std::optional<const ImDrawData*> shapes;
    const auto draw_menus = [&](graphics::Texture& target) {
        const std::scoped_lock guard(app::ui_lock());
        const graphics::TextureOptions& size = graphics::texture_options(target);
        if (!shapes) {
            shapes = app::draw_ui(size.width, size.height);
        }
        if (*shapes) {
            studio_->menus.draw(target, **shapes);
        }
    };
    const auto show_finished = [&] {
        return graphics::present(*studio_->commands, *studio_->screen, *finished,
                                 {.area = frame_area(frame_aspect(), window.width, window.height),
                                  .gamma = has_gamma_ ? gamma_.channels : nullptr,
                                  .wait_for_display = settings.vsync && app::game_speed() <= 1,
                                  .draw_over = draw_menus});
    };

    // No display keeps the console's beat exactly. Of 30 pictures a second, one of 60 hertz would show some for one
    // refresh and others for three. So it gets each twice, unless it still has some left or the processor draws them.
    constexpr std::chrono::milliseconds at_once{2};
    graphics::Fence drawn = show_finished();
    const std::chrono::nanoseconds wait = graphics::display_wait(*studio_->screen);
    const bool has_some_left = wait > at_once;
    const bool can_show_twice = !has_some_left && !graphics::limits(*studio_->device).is_processor;
    if (settings.vsync && settings.fps_limit == 30 && can_show_twice && shows_60_pictures()) {
        drawn = show_finished();
    }
    // After a hiccup the display would have some left for good, and show presses that much later. A picture that waits
    // for it may as well begin later: by a small part at a time, which no movement shows.
    if (settings.vsync && settings.fps_limit == app::fps_of_the_game && has_some_left) {
        kernel::delay_vertical_blanks(std::min<std::chrono::nanoseconds>(wait - at_once, kernel::blank_interval) / 8);
    }

    // A slow card would have more and more pictures before it, and show the player's presses that much later.
    graphics::fence_wait(*studio_->device, std::exchange(last_picture_, drawn));
    if (frame_is_wanted()) {
        frame_give(*studio_->device, *studio_->commands, studio_->painter, *finished);
    }
}

}  // namespace

std::unique_ptr<Backend> create_backend() {
    return create_renderer({});
}

std::unique_ptr<Backend> create_renderer(const graphics::DeviceOptions& options) {
    return std::make_unique<Renderer>(options);
}

}  // namespace gpu
