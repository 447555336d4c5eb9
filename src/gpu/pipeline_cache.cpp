// The driver keeps what it compiles in the device's pipeline cache; this only carries that from run to run.
#include "gpu/pipeline_cache.h"

#include <atomic>
#include <cstdio>
#include <mutex>

#include "gpu/hash.h"
#include "gpu/pipeline_list.h"
#include "gpu/shader_build_pool.h"
#include "gpu/shader_cache.h"
#include "kernel/kernel.h"

namespace gpu::cache {
namespace {

// Loads the driver's pipeline data at the start and writes it back once the driver has compiled
// more. open_caches() fills the shared Library and has to come before save_when_idle(), which uses
// the device unchecked. save_when_idle() watches the driver's count and posts
// save_pipeline_cache() to the build pool; the same function also runs in close_caches() and at
// the program's end. After close_caches() the device is null, and saving does nothing.
constexpr auto idle_time = std::chrono::seconds(10);
constexpr u64 largest_library = 1 << 30;  // bytes

struct Library {
    std::mutex lock;  // of the first three, and of saving
    graphics::Device* device = nullptr;
    std::filesystem::path path;
    u64 saved_hash = 0;  // of the data in the file

    // Pipelines that the driver has compiled.
    std::atomic<u32> saved_count = 0;
    u32 latest_count = 0;                        // in the last frame
    std::atomic<Clock::time_point> last_change;  // of that, or the last failure to save
    // Set from the posting of a save until it has run, so that frames in between do not post
    // another.
    std::atomic<bool> save_pending = false;
};

// Never destroyed: other threads may still build pipelines when the program ends.
Library& library = *new Library;

void open_library(graphics::Device& device, const std::filesystem::path& folder);

}  // namespace

void open_caches(graphics::Device& device, const std::filesystem::path& folder) {
    open_shaders(folder);
    open_library(device, folder);
    open_pipeline_list(folder);
    static std::once_flag once;
    std::call_once(once, [] { kernel::at_end(save_pipeline_cache); });
}

// Building stops first, so that the save includes what the builders made. The save takes the lock
// itself and must therefore come before the guard. Clearing save_pending lets saves be posted
// after a reopening, even if a posted one never ran.
void close_caches() {
    stop_building();
    save_pipeline_cache();
    close_pipeline_list();
    close_shaders();
    const std::scoped_lock guard(library.lock);
    library.device = nullptr;
    library.save_pending = false;
}

void save_when_idle(Clock::time_point now) {
    const u32 count = graphics::pipelines_compiled(*library.device);
    if (std::exchange(library.latest_count, count) != count) {
        library.last_change = now;
    }
    // The exchange stands last, so the flag is set only if there is something to save and the
    // count has rested. If the last new pipeline came at second 12, that is from second 22 on.
    if (count == library.saved_count || now - library.last_change.load() < idle_time ||
        library.save_pending.exchange(true)) {
        return;
    }
    post([] {
        save_pipeline_cache();
        library.save_pending = false;
    });
}

namespace {

void open_library(graphics::Device& device, const std::filesystem::path& folder) {
    const std::scoped_lock guard(library.lock);
    std::error_code error;
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", error).stem();
    library.device = &device;
    library.path = folder / (program.native() + "_pipelines.bin");
    library.saved_hash = 0;
    // What the device has compiled so far counts as saved; only growth beyond it leads to a write.
    library.saved_count = library.latest_count = graphics::pipelines_compiled(device);

    const std::string name = library.path.filename();
    std::vector<u8> data = read_all(library.path).value_or(std::vector<u8>{});
    if (!data.empty()) {
        u64 hash = 0;
        // The hash is the last 8 bytes: a file of 1000 has 992 of data. For a file shorter than 8
        // bytes the minimum keeps the size at 0 instead of wrapping around.
        const u64 size = data.size() - std::min(data.size(), sizeof(hash));
        std::memcpy(&hash, data.data() + size, data.size() - size);
        data.resize(size);
        const char* fault = "damaged";
        if (hash == hash_of(data.data(), size, 0)) {
            fault = graphics::pipeline_data_add(device, data) ? nullptr : graphics::last_error().text.c_str();
        }
        if (fault) {
            std::fprintf(stderr, "[KDLX] pipeline cache: %s discarded (%s)\n", name.c_str(), fault);
            data.clear();
        } else {
            library.saved_hash = hash;
        }
    }
    std::fprintf(stderr, "[KDLX] pipeline cache: %.1f MB from %s\n", data.size() / 1048576.0, name.c_str());
}

}  // namespace
}  // namespace gpu::cache

namespace gpu {

void save_pipeline_cache() {
    using namespace cache;
    const std::scoped_lock guard(library.lock);
    if (!library.device) {
        return;
    }
    // The count is taken before the data. A pipeline finished in between makes the counts differ
    // again, and a later save picks it up.
    const u32 count = graphics::pipelines_compiled(*library.device), saved = library.saved_count.exchange(count);
    if (count == saved) {
        return;
    }
    std::vector<u8> data = graphics::pipeline_data(*library.device);
    const u64 size = data.size(), hash = hash_of(data.data(), size, 0);
    // The saved count is not put back here, so the next try waits for another compiled pipeline.
    if (size == 0 || size > largest_library) {
        static bool told = false;
        if (!std::exchange(told, true)) {
            std::fprintf(stderr, "[KDLX] pipeline cache: not saved, %zu bytes\n", size);
        }
        return;
    }
    if (hash == library.saved_hash) {
        return;  // the driver keeps nothing, or does not tell what it had
    }

    data.resize(size + sizeof(hash));
    std::memcpy(data.data() + size, &hash, sizeof(hash));
    if (replace_file(library.path, data)) {
        library.saved_hash = hash;
        std::fprintf(stderr, "[KDLX] pipeline cache: %u new, %.1f MB saved\n", count - saved, size / 1048576.0);
    } else {
        // Putting the old count back makes the save due again, and the new time delays it by the
        // idle time.
        library.saved_count = saved;
        library.last_change = Clock::now();
    }
}

}  // namespace gpu
