// The render thread, with a backend that writes down what reaches it.
#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "gpu/backend.h"

namespace {

using gpu::State;

/// What a call was given, as text.
class Recorder : public gpu::Backend {
  public:
    /// Lives longer than the backend.
    struct Notes {
        // Guards calls and closed. The condition below is signalled for changes of either.
        std::mutex lock;
        std::condition_variable changed;
        std::vector<std::string> calls;
        bool closed = false;  // the render thread stands still
        // Atomic instead of guarded, so that deliver_late can answer while the render thread
        // stands still in add().
        std::atomic<bool> has_late_copy = false;

        // While closed, this holds the render thread inside the backend's call. Tests use that to
        // keep a batch unfinished for as long as they need.
        void add(std::string call) {
            std::unique_lock guard(lock);
            changed.wait(guard, [this] { return !closed; });
            calls.push_back(std::move(call));
            changed.notify_all();
        }
        void hold() { set_closed(true); }
        void go_on() { set_closed(false); }
        // Leaves the list empty, so each check sees just the calls since the one before.
        std::vector<std::string> take() {
            const std::scoped_lock guard(lock);
            return std::exchange(calls, {});
        }

      private:
        void set_closed(bool value) {
            const std::scoped_lock guard(lock);
            closed = value;
            // A thread that waits in add() looks at closed again only when it is woken.
            changed.notify_all();
        }
    };

    explicit Recorder(Notes& notes) : notes_(notes) {}
    // Shows when the backend is destroyed in relation to its calls. Like any note it waits while
    // the notes are closed.
    ~Recorder() override { notes_.add("end"); }

    // Accepts one size, so a test can see that the answer comes back from the wrapped backend.
    bool init(u32 width, u32 height) override { return width == 640 && height == 480; }
    void clear(const State& state, const gpu::ClearValues& values, std::span<const gpu::Rect> rects) override {
        note("clear", values.flags, state.targets->colour.data, rects.size(), rects.empty() ? 0 : rects.back().right);
    }
    void draw(const State& state, const gpu::DrawCall& call) override {
        // The last index and the size of the vertices show that lent arrays arrived whole. The
        // state is read here, at the time of the call, which would reveal one that had changed
        // since.
        note("draw", call.count, state.targets->colour.data, (*state.textures)[0].surface.data,
             state.tests->alpha_reference, call.indices ? call.indices[call.count - 1] : 0, call.vertices.size());
    }
    void copy(const gpu::Surface& source, const gpu::Surface& destination, std::span<const gpu::Rect> rects,
              std::span<const gpu::Point> points) override {
        note("copy", source.data, destination.data, rects.size(), points.empty() ? 0 : points.back().y);
    }
    void present(const gpu::Surface& surface) override { note("present", surface.data); }
    void sync(u32 data) override { note("sync", data); }
    // Says yes once for each time a test sets the flag, and writes no note.
    bool deliver_late(u32) override { return notes_.has_late_copy.exchange(false); }
    void record_late(u32 data) override { note("late", data); }
    void forget(u32, u32 size) override { note("forget", size); }
    void flush() override { note("flush"); }
    void set_gamma(const gpu::GammaRamp& ramp) override { note("gamma", ramp.channels[2][255]); }
    void darken_corners(const State& state, const std::array<f32, 10>& parameters) override {
        note("occlusion", state.targets->colour.data, parameters[9]);
    }

  private:
    // Joins the name and the values with spaces. Everything is cast to a whole number first, so a
    // parameter of 12.0 reads "12".
    void note(const char* name, auto... values) {
        std::string text = name;
        ((text += " " + std::to_string(static_cast<s64>(values))), ...);
        notes_.add(std::move(text));
    }
    Notes& notes_;
};

// Wraps a Recorder in the threaded backend and gives the tests a state to draw with. The notes are
// declared before the backend and so outlive it, as its thread writes into them to the end.
class RenderThread : public testing::Test {
  protected:
    RenderThread() {
        gpu::Targets targets;
        targets.colour = {.header = 0x1000, .data = 1};
        targets.depth = {.header = 0x2000, .data = 2};
        state.targets.set(targets);
    }
    // Runs before the backend is destroyed. A test that left the notes closed would otherwise make
    // its end wait for a thread that stands still.
    ~RenderThread() override { notes.go_on(); }

    void draw(u32 count = 3) { backend->draw(state, {.count = count}); }
    void texture(u32 header, u32 data) { (state.textures.change())[0].surface = {.header = header, .data = data}; }

    using Calls = std::vector<std::string>;
    Recorder::Notes notes;
    std::unique_ptr<gpu::Backend> backend = gpu::create_threaded_backend(std::make_unique<Recorder>(notes));
    State state;
};

TEST_F(RenderThread, MakesTheSameCallsWithTheStatesOfTheirTime) {
    EXPECT_TRUE(backend->init(640, 480));
    // The refusal has to come back too, not just a sign that the call was handed over.
    EXPECT_FALSE(backend->init(1, 1));

    {
        // These live in a scope of their own, so the thread can't count on them: each call must
        // have taken a copy of what it was given.
        std::vector<gpu::Rect> rects{{0, 0, 5, 5}, {0, 0, 9, 9}};
        backend->clear(state, {.flags = gpu::clear_colour}, rects);
        std::vector<u16> indices{1, 2, 7};
        texture(0x3000, 30);
        backend->draw(state, {.count = 3, .indices = indices.data()});
        // Same header, other data: the draw before must still report 30, and the next one 31.
        texture(0x3000, 31);  // the title rewrites the header
        state.tests.change().alpha_reference = 4;
        std::vector<std::byte> vertices(100'000);
        backend->draw(state, {.count = 6, .vertices = vertices});
        std::vector<gpu::Point> points{{0, 0}, {1, 8}};
        backend->copy({.data = 5}, {.data = 6}, rects, points);
        gpu::GammaRamp ramp{};
        ramp.channels[2][255] = 77;
        backend->set_gamma(ramp);
        backend->darken_corners(state, {0, 0, 0, 0, 0, 0, 0, 0, 0, 12});
    }  // what the calls were lent is gone
    // The calls before still report colour 1, though the state they were given is replaced here.
    // The draw after it has zeros throughout.
    state = State();
    draw();
    // Waits until the thread has done everything, so the notes are complete.
    backend->flush();
    // The numbers follow the notes of Recorder. "draw 3 1 30 0 7 0" is count 3, colour 1, texture
    // 30, alpha reference 0, last index 7 and no vertices.
    EXPECT_EQ(notes.take(), (Calls{"clear 240 1 2 9", "draw 3 1 30 0 7 0", "draw 6 1 31 4 0 100000", "copy 5 6 2 8",
                                   "gamma 77", "occlusion 1 12", "draw 3 0 0 0 0 0", "flush"}));
}

TEST_F(RenderThread, KeepsTheOrderOverManyBatches) {
    Calls expected;
    for (u32 i = 1; i <= 5000; ++i) {
        if (i % 3 == 0) {
            // States change in every third round, so many batches hold a mixture of state steps
            // and draws.
            texture(0x3000, i);
        }
        if (i % 500 == 0) {
            backend->present({.data = i});
            expected.push_back("present " + std::to_string(i));
        }
        draw(i);
        // i / 3 * 3 is the last multiple of three, the texture set most recently: 3 for i = 5, and
        // 0 before the first change.
        expected.push_back("draw " + std::to_string(i) + " 1 " + std::to_string(i / 3 * 3) + " 0 0 0");
    }
    // fence() names the batch still being filled. Waiting for it hands that over as well.
    backend->wait_for_fence(backend->fence());
    EXPECT_EQ(notes.take(), expected);
}

TEST_F(RenderThread, StartsOnAFrameEarly) {
    // A batch holds 64 steps. The first of them brings the state.
    for (u32 i = 1; i < 63; ++i) {
        draw();
    }
    // The 63rd draw fills the batch: one step for the state and 63 draws. The number moves on when
    // the next step finds no room.
    draw();
    EXPECT_EQ(backend->fence(), 1);
    // A changed state costs a step of its own, so each round takes two and 32 rounds fill the
    // second batch exactly.
    for (u32 i = 1; i <= 32; ++i) {
        texture(0x3000, i);
        draw();
        EXPECT_EQ(backend->fence(), 2);
    }
    draw();
    EXPECT_EQ(backend->fence(), 3);
    backend->wait_for_fence(2);
    // 63 and 32 draws. The last one is in the third batch, which nobody has handed over.
    EXPECT_EQ(notes.take().size(), 63 + 32);
}

TEST_F(RenderThread, FencesAreTheNumbersOfBatches) {
    // Number 0 stands for no batch at all, so waiting for it returns at once.
    backend->wait_for_fence(0);
    EXPECT_FALSE(backend->fence_is_pending(0));
    EXPECT_FALSE(backend->fence_is_pending(backend->fence()));
    draw();
    EXPECT_EQ(backend->fence(), 1);
    // A batch that is still being filled counts as pending. Waiting for it hands it over, full or
    // not.
    EXPECT_TRUE(backend->fence_is_pending(1));
    backend->wait_for_fence(1);
    EXPECT_FALSE(backend->fence_is_pending(1));
    EXPECT_EQ(notes.take().size(), 1);
    draw();
    EXPECT_EQ(backend->fence(), 2);
    backend->wait_for_fence(100);  // of the future: all that there is
    EXPECT_FALSE(backend->fence_is_pending(2));

    backend->present({});
    // A present ends its batch, so the draw that follows must get another number.
    const u32 picture = backend->fence();
    draw();
    const u32 fence = backend->fence();
    EXPECT_NE(fence, picture) << "who waits for a picture would wait for the next one's first draws, too";
    // Nothing waits here, so asking must be enough to get the open batch done, or a title that
    // polls would never get on.
    while (backend->fence_is_pending(fence)) {
        std::this_thread::yield();
    }
}

TEST_F(RenderThread, KnowsWhichResourcesAreInUse) {
    (state.textures.change())[1] = {.surface = {.header = 0x3000}, .palette_header = 0x4000};
    state.vertices.change().buffer = 0x5000;
    // The state names the resource, but no draw has used it yet, so it is free and waiting returns
    // at once.
    EXPECT_FALSE(backend->is_busy(0x3000));
    backend->wait_for_resource(0x3000);

    // Without this the thread could finish the draw before the questions below.
    notes.hold();
    draw();
    // Colour, depth, texture, palette and vertex buffer, in this order: everything a draw reads or
    // writes.
    for (u32 header : {0x1000, 0x2000, 0x3000, 0x4000, 0x5000}) {
        EXPECT_TRUE(backend->is_busy(header)) << std::hex << header;
    }
    EXPECT_FALSE(backend->is_busy(0x6000));
    // Zero means no resource. The state's empty slots have that header, and they must not make it
    // busy.
    EXPECT_FALSE(backend->is_busy(0));

    notes.go_on();
    // Waits by the palette, yet the texture is free afterwards as well, because both were used in
    // the same batch.
    backend->wait_for_resource(0x4000);
    EXPECT_FALSE(backend->is_busy(0x3000));
    // Nothing in the state has changed since, but the new batch has to note its resources again.
    draw();  // the same state in a new batch
    EXPECT_TRUE(backend->is_busy(0x3000));
    EXPECT_TRUE(backend->is_busy(0x5000));
    backend->forget_resource(0x5000);
    EXPECT_FALSE(backend->is_busy(0x5000)) << "another resource has its place";
}

TEST_F(RenderThread, ReadsBackOnlyWhatWasDrawn) {
    // The same memory under two addresses, which differ in the top bit. A sync has to know it by
    // either.
    const u32 data = 0x0300'0000, contiguous = 0x8300'0000;
    state.targets.change().colour.data = data;
    // Touches the depths alone, so the sync of the colours has nothing to fetch and makes no call.
    backend->clear(state, {.flags = gpu::clear_depth}, {});
    backend->sync(data);
    EXPECT_EQ(backend->fence(), 1);  // nobody has waited

    draw();
    // The draw made the colours differ from memory, so this one goes through, with the address as
    // it was given. The next finds nothing new.
    backend->sync(contiguous);
    backend->sync(data);
    const std::string synced = "sync " + std::to_string(contiguous);
    EXPECT_EQ(notes.take(), (Calls{"clear 1 50331648 0 0", "draw 3 50331648 0 0 0 0", synced}));

    // A new draw makes the surface due again, though it was synced before.
    draw();
    backend->sync(contiguous);
    EXPECT_EQ(notes.take().back(), synced);

    draw();
    // The range begins 256 bytes before the surface and ends 768 after its start. A surface that
    // begins inside counts as gone, so the later sync makes no call.
    backend->forget(data - 256, 1024);  // the surface was a part of what the title frees
    EXPECT_EQ(notes.take().back(), "forget 1024");
    backend->sync(data);
    backend->flush();
    EXPECT_EQ(notes.take(), Calls{"flush"});
}

TEST_F(RenderThread, GivesLateCopiesWithoutWaiting) {
    // Without a late copy it falls back to a full sync, and then asks for the copy that the next
    // call can give.
    backend->sync_late(9);  // the first time there is none
    backend->flush();
    EXPECT_EQ(notes.take(), (Calls{"sync 9", "late 9", "flush"}));

    // The thread may stand still from here on. If sync_late waited for it, the test would hang, as
    // go_on comes after.
    notes.hold();
    notes.has_late_copy = true;
    backend->sync_late(9);
    notes.go_on();
    backend->flush();
    EXPECT_EQ(notes.take(), (Calls{"late 9", "flush"}));
}

TEST_F(RenderThread, IsAFrameBehindAtMost) {
    s64 shown = 0;
    for (u32 frame = 1; frame <= 100; ++frame) {
        for (u32 i = 0; i < 100; ++i) {
            draw();
        }
        // More than one batch of draws lies before each picture, so the thread could fall far
        // behind if present did not hold the caller back.
        backend->present({.data = frame});
        // take() empties the list, so the sum counts each present once.
        shown += std::ranges::count_if(notes.take(), [](const auto& call) { return call.starts_with("present"); });
        // When present returns for frame 10, at least 9 pictures have reached the backend.
        EXPECT_GE(shown, frame - 1);
    }
}

TEST_F(RenderThread, DoesAllThatWasHandedOverBeforeItEnds) {
    notes.hold();
    for (u32 i = 0; i < 1000; ++i) {
        draw();
    }
    // Read before the reset. fence() names the batch still being filled, so one less have been
    // handed over.
    const u32 batches = backend->fence() - 1;
    // Runs on a thread of its own, since the reset waits for the render thread and that stands
    // still until go_on.
    std::thread end([&] { backend.reset(); });
    notes.go_on();
    end.join();
    const Calls calls = notes.take();
    EXPECT_EQ(calls.size(), batches * 64);  // the state's step makes no call, the end is one
    EXPECT_EQ(calls.back(), "end");
}

TEST_F(RenderThread, LeavesARendererThatHangs) {
    notes.hold();
    draw();
    // Ends the batch, so the thread has work in which it can get stuck.
    backend->present({});
    // Returns although the notes are still closed: the end gives up waiting for the thread and
    // leaves it the wrapped backend.
    backend.reset();
    notes.go_on();
    // The thread still has all that it needs, and ends by itself.
    std::unique_lock guard(notes.lock);
    // Waits for draw, present and end. The notes belong to the test, which must not finish while
    // the thread may still write into them.
    notes.changed.wait(guard, [this] { return notes.calls.size() == 3; });
    EXPECT_EQ(notes.calls.back(), "end");
}

}  // namespace
