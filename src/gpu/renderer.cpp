// The renderer: draws the title's pictures on the card, finishes each frame and shows it in the game window.
#include "gpu/renderer.h"

#include <cstdio>

#include "gpu/draws.h"
#include "gpu/pipeline_cache.h"

namespace gpu {
namespace {

class Renderer final : public Backend {
  public:
    explicit Renderer(const graphics::DeviceOptions& options) : options_(options) {}
    ~Renderer() override;
    bool Init(u32 width, u32 height) override;
    void Clear(const State& state, const ClearValues& values, std::span<const Rect> rects) override;
    void Draw(const State& state, const DrawCall& call) override;
    void Copy(const Surface& source, const Surface& destination, std::span<const Rect> rects,
              std::span<const Point> points) override;
    void Present(const Surface& surface) override;
    void Sync(u32 data) override;
    bool DeliverLate(u32 data) override;
    void RecordLate(u32 data) override;
    void Flush() override;
    void SetGamma(const GammaRamp& ramp) override;

  private:
    /// All that draws; made once there is a device.
    struct Studio {
        graphics::Owned<graphics::Device> device;
        graphics::Owned<graphics::Commands> commands = graphics::commands_create(*device);
        Painter painter{*device, *commands};
        TextureStore textures{*device, *commands};
        RenderTargets targets{*device, *commands, painter, textures};
        Draws draws{*device, *commands, painter, targets, textures};
    };
    graphics::DeviceOptions options_;
    std::unique_ptr<Studio> studio_;
    GammaRamp gamma_;
};

Renderer::~Renderer() {
    if (studio_)
        cache::Close();
}

bool Renderer::Init(u32 /*width*/, u32 /*height*/) {
    graphics::Owned<graphics::Device> device = graphics::device_create(options_);
    if (!device)
        return false;
    cache::Open(*device);
    studio_.reset(new Studio{std::move(device)});
    return true;
}

void Renderer::Clear(const State& state, const ClearValues& values, std::span<const Rect> rects) {
    studio_->draws.clear(state, values, rects);
}

void Renderer::Draw(const State& state, const DrawCall& call) {
    studio_->draws.draw(state, call);
}

void Renderer::Copy(const Surface&, const Surface&, std::span<const Rect>, std::span<const Point>) {}

void Renderer::Present(const Surface&) {
    studio_->textures.next_frame();
    studio_->targets.next_frame();
    Flush();
}

void Renderer::Sync(u32 data) {
    studio_->targets.sync(data);
    studio_->draws.forget_states();
}

bool Renderer::DeliverLate(u32 data) {
    return studio_->targets.deliver_late(data);
}

void Renderer::RecordLate(u32 data) {
    studio_->targets.record_late(data);
    studio_->draws.forget_states();
}

void Renderer::Flush() {
    graphics::submit(*studio_->commands);
    studio_->draws.forget_states();
}

void Renderer::SetGamma(const GammaRamp& ramp) {
    gamma_ = ramp;
}

}  // namespace

std::unique_ptr<Backend> CreateBackend() {
    return CreateRenderer({});
}

std::unique_ptr<Backend> CreateRenderer(const graphics::DeviceOptions& options) {
    return std::make_unique<Renderer>(options);
}

}  // namespace gpu
