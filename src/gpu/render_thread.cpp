// Lets the title go on while its drawing runs on a thread of its own.
//
// Each operation is written into the current batch, together with the parts of the state that changed since the last
// one. Full batches go to the render thread, which makes the same calls on the inner backend in the same order. The
// number of a batch serves as the fence of all that it holds.
//
// The title waits only where it asks to, and when it presents a frame before the last one has been drawn.
#include <pthread.h>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <deque>
#include <mutex>
#include <thread>
#include <tuple>
#include <unordered_map>
#include <unordered_set>

#include "gpu/backend.h"
#include "gpu/command_list.h"

namespace gpu {
namespace {

constexpr u32 batch_size = 64;  // steps, so that the render thread starts early on a frame
constexpr auto longest_farewell = std::chrono::milliseconds(500);

/// What the commands work on: the inner backend, and the state as it sees it. Only the render thread touches them, but
/// for the backend's init and deliver_late.
struct Inner {
    std::unique_ptr<Backend> backend;
    State state;
};

struct Batch {
    u64 number = 0;
    u32 steps = 0;  // operations, and changes of the state between them
    CommandList<Inner> commands;
};

/// What both threads use. Both own it, since a render thread that hangs in a driver may outlive the title's side.
struct Shared {
    Inner inner;

    std::mutex lock;  // of all that follows
    std::condition_variable work, done;
    std::deque<std::unique_ptr<Batch>> queue;
    std::vector<std::unique_ptr<Batch>> pool;  // empty batches
    std::atomic<u64> completed = 0;            // the newest finished batch; also read without the lock
    u64 awaited = 0;                           // batch that the title waits for
    bool stop = false, stopped = false;
};

constexpr std::tuple state_parts{
    &State::targets,
    &State::tests,
    &State::textures,
    &State::vertices,
    &State::pixel,
    &State::vertex,
    &State::pixel_constants,
    &State::object_constants,
    &State::vertex_constants,
    &State::light_constants,
};
constexpr u32 state_part_count = std::tuple_size_v<decltype(state_parts)>;
static_assert(std::apply([](auto... part) { return (sizeof(State().*part) + ...); }, state_parts) == sizeof(State));

void run(std::shared_ptr<Shared> shared);

class Threaded : public Backend {
  public:
    explicit Threaded(std::unique_ptr<Backend> inner);
    ~Threaded() override;

    bool init(u32 width, u32 height) override { return shared_->inner.backend->init(width, height); }

    void draw(const State& state, const DrawCall& call) override;
    void clear(const State& state, const ClearValues& values, std::span<const Rect> rects) override;
    void copy(const Surface& source, const Surface& destination, std::span<const Rect> rects,
              std::span<const Point> points) override;
    void darken_corners(const State& state, const std::array<f32, 10>& parameters) override;
    void set_gamma(const GammaRamp& ramp) override;
    void end_scene(const Surface& surface, const Rect& part) override;
    void present(const Surface& surface) override;
    bool is_presenting() override { return last_present_ > shared_->completed; }

    void sync(u32 data) override;
    void sync_late(u32 data) override;
    void forget(u32 data, u32 size) override;
    void flush() override;

    u32 fence() override;
    bool fence_is_pending(u32 fence) override;
    void wait_for_fence(u32 fence) override { wait_through(batch_of(fence), "fence"); }
    bool is_busy(u32 header) override { return last_use(header) > shared_->completed; }
    void wait_for_resource(u32 header) override { wait_through(last_use(header), "resource"); }
    void forget_resource(u32 header) override { last_uses_.erase(header); }

  private:
    template <class Function>
    void record(Function operation);
    void send(const State& state);
    void mark_uses(const State& state);
    void mark_targets(const Targets& targets, bool has_colour);
    void mark_use(u32 header);
    void mark_rendered(const Surface& surface);
    u64 last_use(u32 header) const;
    u64 batch_of(u32 fence) const;

    void hand_over();
    void wait_through(u64 batch, const char* reason);

    std::shared_ptr<Shared> shared_;
    std::thread thread_;
    std::unique_ptr<Batch> batch_;  // the one being written
    u64 last_present_ = 0;          // batch
    u64 asked_for_ = 0;             // batch whose fence was pending when the title last asked

    std::array<u64, state_part_count> sent_{};  // stamps of the state that the render thread will have
    std::unordered_map<u32, u64> last_uses_;    // by header, the newest batch that uses the resource
    std::unordered_set<u32> rendered_;          // surface keys of what was drawn into since it was read back

    // The uses of the state that is marked already.
    struct {
        u64 batch = 0, targets = 0, textures = 0, vertices = 0;
    } marked_;
};

}  // namespace

std::unique_ptr<Backend> create_threaded_backend(std::unique_ptr<Backend> inner) {
    return std::make_unique<Threaded>(std::move(inner));
}

namespace {

// ---- What the title calls ----

void Threaded::draw(const State& state, const DrawCall& call) {
    send(state);
    DrawCall copy = call;
    if (call.indices) {
        copy.indices = batch_->commands.copy(std::span(call.indices, call.count)).data();
    }
    copy.vertices = batch_->commands.copy(call.vertices);
    record([copy](Inner& inner) { inner.backend->draw(inner.state, copy); });
    mark_uses(state);
    if (batch_->steps >= batch_size) {
        hand_over();
    }
}

void Threaded::clear(const State& state, const ClearValues& values, std::span<const Rect> rects) {
    send(state);
    record([values, copy = batch_->commands.copy(rects)](Inner& inner) {
        inner.backend->clear(inner.state, values, copy);
    });
    mark_targets(*state.targets, values.flags & clear_colour);
}

void Threaded::copy(const Surface& source, const Surface& destination, std::span<const Rect> rects,
                    std::span<const Point> points) {
    record([source, destination, rects = batch_->commands.copy(rects), points = batch_->commands.copy(points)](
               Inner& inner) { inner.backend->copy(source, destination, rects, points); });
    mark_use(source.header);
    mark_use(destination.header);
    mark_rendered(destination);
}

void Threaded::darken_corners(const State& state, const std::array<f32, 10>& parameters) {
    send(state);
    record([parameters](Inner& inner) { inner.backend->darken_corners(inner.state, parameters); });
    mark_targets(*state.targets, true);
}

void Threaded::set_gamma(const GammaRamp& ramp) {
    record([ramp](Inner& inner) { inner.backend->set_gamma(ramp); });
}

void Threaded::end_scene(const Surface& surface, const Rect& part) {
    record([surface, part](Inner& inner) { inner.backend->end_scene(surface, part); });
    mark_rendered(surface);
}

void Threaded::present(const Surface& surface) {
    hand_over();  // who waits for a texture need not wait for the display, too
    record([surface](Inner& inner) { inner.backend->present(surface); });
    mark_use(surface.header);
    const u64 present = batch_->number;
    hand_over();
    wait_through(std::exchange(last_present_, present), nullptr);
}

void Threaded::sync(u32 data) {
    if (rendered_.erase(contiguous_address(data)) == 0) {
        return;
    }
    record([data](Inner& inner) { inner.backend->sync(data); });
    wait_through(batch_->number, "read-back");
}

void Threaded::sync_late(u32 data) {
    if (!shared_->inner.backend->deliver_late(data)) {
        static std::atomic<u32> told = 0;
        if (told++ < 16) {
            std::fprintf(stderr,
                         "[KDLX] render thread: no finished copy of %08X for a NOOVERWRITE lock, reading it back now\n",
                         data);
        }
        rendered_.insert(contiguous_address(data));
        sync(data);
    }
    record([data](Inner& inner) { inner.backend->record_late(data); });
}

void Threaded::forget(u32 data, u32 size) {
    const auto lies_there = [&](u32 key) { return key - contiguous_address(data) < size; };
    if (std::erase_if(rendered_, lies_there) == 0) {
        return;
    }
    record([data, size](Inner& inner) { inner.backend->forget(data, size); });
    wait_through(batch_->number, "forgotten picture");
}

void Threaded::flush() {
    record([](Inner& inner) { inner.backend->flush(); });
    wait_through(batch_->number, "flush");
}

// ---- State and resources ----

template <class Function>
void Threaded::record(Function operation) {
    batch_->commands.add(operation);
    ++batch_->steps;
}

/// Lets the render thread have the same state before the next operation.
void Threaded::send(const State& state) {
    u32 index = 0;
    bool is_changed = false;
    const auto send_part = [&](auto part) {
        const auto& value = state.*part;
        if (std::exchange(sent_[index++], value.stamp()) == value.stamp()) {
            return;
        }
        is_changed = true;
        batch_->commands.add([part, value](Inner& inner) { inner.state.*part = value; });
    };
    std::apply([&](auto... part) { (send_part(part), ...); }, state_parts);
    batch_->steps += is_changed;
}

void Threaded::mark_uses(const State& state) {
    const bool same_batch = marked_.batch == batch_->number;
    marked_.batch = batch_->number;
    const auto is_new = [same_batch](u64& marked, u64 stamp) {
        return std::exchange(marked, stamp) != stamp || !same_batch;
    };
    if (is_new(marked_.targets, state.targets.stamp())) {
        mark_targets(*state.targets, true);
    }
    if (is_new(marked_.textures, state.textures.stamp())) {
        for (const Texture& texture : *state.textures) {
            mark_use(texture.surface.header);
            mark_use(texture.palette_header);
        }
    }
    if (is_new(marked_.vertices, state.vertices.stamp())) {
        mark_use(state.vertices->buffer);
    }
}

void Threaded::mark_targets(const Targets& targets, bool has_colour) {
    mark_use(targets.colour.header);
    mark_use(targets.depth.header);
    if (has_colour) {
        mark_rendered(targets.colour);
    }
    mark_rendered(targets.depth);
}

void Threaded::mark_use(u32 header) {
    if (header) {
        last_uses_[header] = batch_->number;
    }
}

void Threaded::mark_rendered(const Surface& surface) {
    if (surface.header) {
        rendered_.insert(contiguous_address(surface.data));
    }
}

u64 Threaded::last_use(u32 header) const {
    const auto found = last_uses_.find(header);
    return found == last_uses_.end() ? 0 : found->second;
}

/// Behind a picture, that is the picture's own batch. With the next one the title would wait for its next picture, too:
/// where the display holds it back, a whole blank by turns, and all movement would tremble.
u32 Threaded::fence() {
    const bool is_empty = batch_->steps == 0;
    return static_cast<u32>(batch_->number - is_empty);
}

bool Threaded::fence_is_pending(u32 fence) {
    const u64 batch = batch_of(fence);
    if (batch <= shared_->completed) {
        return false;
    }
    // A title that asks until the fence has passed must not wait for ever.
    if (std::exchange(asked_for_, batch) == batch && batch == batch_->number) {
        hand_over();
    }
    return true;
}

/// Fences are the lower halves of batch numbers.
u64 Threaded::batch_of(u32 fence) const {
    const s32 age = static_cast<s32>(static_cast<u32>(batch_->number) - fence);
    return fence ? batch_->number - age : 0;
}

// ---- Between the threads ----

Threaded::Threaded(std::unique_ptr<Backend> inner) : shared_(std::make_shared<Shared>()) {
    shared_->inner.backend = std::move(inner);
    batch_ = std::make_unique<Batch>();
    batch_->number = 1;
    thread_ = std::thread(run, shared_);
    pthread_setname_np(thread_.native_handle(), "render");
}

Threaded::~Threaded() {
    std::unique_lock guard(shared_->lock);
    shared_->stop = true;
    shared_->work.notify_one();
    const bool stopped = shared_->done.wait_for(guard, longest_farewell, [this] { return shared_->stopped; });
    guard.unlock();
    if (stopped) {
        thread_.join();
    } else {
        thread_.detach();
    }
}

void Threaded::hand_over() {
    const u64 next = batch_->number + 1;
    {
        const std::scoped_lock guard(shared_->lock);
        shared_->queue.push_back(std::move(batch_));
        if (!shared_->pool.empty()) {
            batch_ = std::move(shared_->pool.back());
            shared_->pool.pop_back();
        }
    }
    shared_->work.notify_one();
    if (!batch_) {
        batch_ = std::make_unique<Batch>();
    }
    batch_->number = next;
    batch_->steps = 0;
}

/// Waits until all work up to this batch is finished, and hands over the current one if it belongs to it. Waits that
/// have a reason are logged.
void Threaded::wait_through(u64 batch, const char* reason) {
    if (batch <= shared_->completed) {
        return;
    }
    if (batch >= batch_->number) {
        batch = batch_->number;
        hand_over();
    }
    using Clock = std::chrono::steady_clock;
    const Clock::time_point start = Clock::now();
    {
        std::unique_lock guard(shared_->lock);
        shared_->awaited = batch;
        shared_->done.wait(guard, [&] { return shared_->completed >= batch; });
    }
    static std::atomic<u32> told = 0;
    if (reason && told++ < 32) {
        std::fprintf(stderr, "[KDLX] render thread: the title waited %.2f ms for a %s\n",
                     std::chrono::duration<f64, std::milli>(Clock::now() - start).count(), reason);
    }
}

/// The render thread. Does all queued work before it stops.
void run(std::shared_ptr<Shared> shared) {
    std::unique_lock guard(shared->lock);
    while (true) {
        shared->work.wait(guard, [&] { return shared->stop || !shared->queue.empty(); });
        if (shared->queue.empty()) {
            break;
        }
        std::unique_ptr<Batch> batch = std::move(shared->queue.front());
        shared->queue.pop_front();
        guard.unlock();
        batch->commands.run(shared->inner);
        batch->commands.clear();
        guard.lock();
        shared->completed = batch->number;
        if (batch->number == shared->awaited) {
            shared->done.notify_all();
        }
        shared->pool.push_back(std::move(batch));
    }
    shared->stopped = true;
    shared->done.notify_all();
}

}  // namespace
}  // namespace gpu
