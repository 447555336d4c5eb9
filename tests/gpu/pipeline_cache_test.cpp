// The driver's pipelines over several runs, and files that something has damaged.
#include "gpu/pipeline_cache.h"

#include "gpu/hash.h"
#include "platform/graphics/canvas.h"
#include "support/temporary_folder.h"

namespace {

using namespace std::chrono_literals;
using gpu::cache::Clock;

class PipelineCache : public Canvas {
  protected:
    // The caches were opened with the device of Canvas, so they close before its own teardown.
    void TearDown() override {
        gpu::cache::close_caches();
        Canvas::TearDown();
    }

    // Stands for a new run of the program on the same folder. What opening prints is how the tests
    // learn whether a file was accepted.
    std::string start() {
        testing::internal::CaptureStderr();
        gpu::cache::open_caches(device(), folder.path);
        return testing::internal::GetCapturedStderr();
    }

    /// Each one is another.
    void compile_pipeline() {
        // Counts on over all tests of the process, so that no shader text comes twice: the first
        // returns 1 / 255.0, the second 2 / 255.0.
        static int count = 0;
        const std::string result = std::to_string(++count) + " / 255.0";
        pipeline(whole_target + ("float4 pixel(Corner corner) : SV_Target { return " + result + "; }"));
    }

    /// Writes a file as the program would, if the driver had given this.
    void write(std::string data) const {
        // Taken before the append, since the hash covers the data alone and follows it as eight
        // raw bytes.
        const u64 hash = gpu::hash_of(data.data(), data.size(), 0);
        folder.write(file.c_str(), data.append(reinterpret_cast<const char*>(&hash), sizeof(hash)));
    }

    // The file is named after the running executable, so the expected name is derived from that.
    const std::string file = std::filesystem::read_symlink("/proc/self/exe").stem().string() + "_pipelines.bin";
    TemporaryFolder folder;
};

TEST_F(PipelineCache, SavesWhenNoNewPipelinesCome) {
    EXPECT_NE(start().find("[KDLX] pipeline cache: 0.0 MB from " + file + "\n"), std::string::npos);
    const Clock::time_point now = Clock::now();
    // Nothing has been compiled yet, so neither an hour of idling nor an explicit save may leave a
    // file.
    gpu::cache::save_when_idle(now + 1h);
    gpu::save_pipeline_cache();
    compile_pipeline();
    gpu::cache::save_when_idle(now);
    compile_pipeline();
    // This call is the first to see the second pipeline, so the wait begins anew at 5 s: 14 s is 9
    // s later and too early, 15 s is 10 s later and saves.
    gpu::cache::save_when_idle(now + 5s);
    gpu::cache::save_when_idle(now + 14s);
    EXPECT_FALSE(std::filesystem::exists(folder.path / file));

    gpu::cache::save_when_idle(now + 15s);
    // The file need not be there when the call returns. This waits by the real clock, while the
    // times above were made up.
    while (!std::filesystem::exists(folder.path / file) && Clock::now() < now + 30s) {
        std::this_thread::yield();
    }
    EXPECT_EQ(start().find("discarded"), std::string::npos);
}

TEST_F(PipelineCache, SavesAtTheEnd) {
    start();
    compile_pipeline();
    // No idle call came before, so closing alone has to save. TearDown closes once more, which
    // must do no harm.
    gpu::cache::close_caches();
    EXPECT_TRUE(std::filesystem::exists(folder.path / file));
}

TEST_F(PipelineCache, DropsDamagedAndForeignFiles) {
    start();
    compile_pipeline();
    gpu::cache::close_caches();
    const std::string good = folder.read(file.c_str());
    // Keeps the cuts below and the index 8 within the data.
    ASSERT_GT(good.size(), 8 + sizeof(u64));

    // 1 and 7 bytes are less than a hash, 8 are a hash without data, and the longer cuts end in
    // bytes that are not the hash of the rest.
    for (u64 length : {u64{1}, u64{7}, u64{8}, good.size() / 2, good.size() - 1}) {
        folder.write(file.c_str(), good.substr(0, length));
        EXPECT_NE(start().find("discarded (damaged)"), std::string::npos) << length << " bytes";
    }
    // The old hash goes and write() adds a matching one, so the file counts as undamaged and is
    // refused for its vendor alone.
    std::string foreign = good.substr(0, good.size() - sizeof(u64));
    foreign[8] ^= 1;  // the vendor of the card
    write(foreign);
    EXPECT_NE(start().find("another graphics card or driver"), std::string::npos);

    // After a refusal the cache must still work, and leave a file that the next run accepts.
    compile_pipeline();
    gpu::cache::close_caches();
    EXPECT_EQ(start().find("discarded"), std::string::npos);
}

}  // namespace
