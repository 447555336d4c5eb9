// Compiled shaders over several runs, and files that something has damaged.
#include "gpu/shader_cache.h"

#include <gtest/gtest.h>

#include "gpu/cache_file.h"
#include "support/temporary_folder.h"

namespace {

using gpu::cache::add_shader;
using gpu::cache::find_shader;
using Code = std::vector<u32>;

class ShaderCache : public testing::Test {
  protected:
    // Runs before `folder` is destroyed, so the cache lets go of its file before the folder goes.
    ~ShaderCache() override { gpu::cache::close_shaders(); }

    /// Returns what it logs.
    std::string start() {
        // A second call without closing stands for the next run of the program: what was added
        // since the last call can be found only after it.
        testing::internal::CaptureStderr();
        gpu::cache::open_shaders(folder.path);
        return testing::internal::GetCapturedStderr();
    }

    TemporaryFolder folder;
};

// The length is given because the text contains zeros, and without it the string would end at the
// first of them.
const std::string empty_file("KDSH\1\0\0\0", 8);

TEST_F(ShaderCache, ServesTheNextRun) {
    EXPECT_EQ(start(), "[KDLX] shader cache: 0 shaders, 0.0 MB\n");
    EXPECT_EQ(folder.read("shaders.bin"), empty_file);
    const Code code{1, 2, 3}, newer{4};
    add_shader(10, 100, code);
    add_shader(11, 110, code);
    add_shader(10, 101, newer);
    // What is added during a run is written for the next one and not served in this one.
    EXPECT_EQ(find_shader(10, 101), Code{});

    // Three were added, but key 10 came twice and the later one replaces the earlier.
    EXPECT_EQ(start(), "[KDLX] shader cache: 2 shaders, 0.0 MB\n");
    EXPECT_EQ(find_shader(10, 101), newer);
    // The second number must match too, and 100 belonged to the code that was replaced.
    EXPECT_EQ(find_shader(10, 100), Code{});
    EXPECT_EQ(find_shader(11, 110), code);
    EXPECT_EQ(find_shader(12, 110), Code{});
    // 8 bytes open the file, and each shader has 24 bytes before its code. The replaced code still
    // takes its place, so codes of 3, 3 and 1 words give 108 bytes.
    EXPECT_EQ(folder.read("shaders.bin").size(), 8 + 3 * 24 + 12 + 12 + 4);
}

TEST_F(ShaderCache, TakesFromTheBaseFileWhatIsMissing) {
    start();
    add_shader(1, 1, Code{1});
    add_shader(2, 2, Code{2});
    gpu::cache::close_shaders();
    // The cache was closed first, so the next start finds no shaders.bin and begins a new one
    // beside the base file.
    std::filesystem::rename(folder.path / "shaders.bin", folder.path / "base_shaders.bin");
    start();
    add_shader(1, 1, Code{3});

    // The base file holds keys 1 and 2, but 1 is already in shaders.bin, which goes first.
    EXPECT_NE(start().find("[KDLX] shader cache: 1 more from base_shaders.bin\n"), std::string::npos);
    bool from_base = true;
    EXPECT_EQ(find_shader(1, 1, &from_base), Code{3});
    EXPECT_FALSE(from_base);
    EXPECT_EQ(find_shader(2, 2, &from_base), Code{2});
    EXPECT_TRUE(from_base);
    EXPECT_EQ(find_shader(1, 9, &from_base), Code{});
    EXPECT_TRUE(from_base);
}

TEST_F(ShaderCache, KeepsWhatLiesBeforeADamage) {
    start();
    const Code codes[] = {{1, 2, 3}, {4, 5}, {6, 7, 8, 9}};
    for (u32 i = 0; i < 3; ++i) {
        add_shader(i, i, codes[i]);
    }
    const std::string whole = folder.read("shaders.bin");
    // Where each shader ends in the file: at bytes 44, 76 and 116.
    const u64 ends[] = {8 + 24 + 12, 8 + 2 * 24 + 20, whole.size()};

    // `from`: the first damaged byte.
    const auto expect_repaired = [&](const std::string& damaged, u64 from) {
        folder.write("shaders.bin", damaged);
        start();
        for (u32 i = 0; i < 3; ++i) {
            const Code found = find_shader(i, i);
            // A shader that ends at or before the damage must survive; a later one may be lost but
            // must not come back with wrong code. With byte 45 damaged, shader 0 has to be found,
            // while 1 and 2 may be missing.
            EXPECT_TRUE(found == codes[i] || (found.empty() && ends[i] > from)) << "shader " << i << ", byte " << from;
        }
        // Adding to the repaired file and starting again shows that the repair left a sound end to
        // append to: a second repair would be logged with "bytes kept".
        add_shader(7, 7, codes[0]);
        EXPECT_EQ(start().find("bytes kept"), std::string::npos) << "byte " << from;
        EXPECT_EQ(find_shader(7, 7), codes[0]) << "byte " << from;
    };
    for (u64 byte = 0; byte < whole.size(); byte += 3) {
        expect_repaired(whole.substr(0, byte), byte);
        std::string changed = whole;
        // Flipping one bit makes sure that the byte differs, whatever it was.
        changed[byte] ^= 0x40;
        expect_repaired(changed, byte);
    }
}

TEST_F(ShaderCache, RebuildsForeignFiles) {
    // One differs from a good file only in its fifth byte, one has nothing of it, and one ends
    // within the first four letters.
    for (const std::string& foreign : {std::string("KDSH\2\0\0\0", 8), std::string(5000, 'x'), std::string("KDS")}) {
        folder.write("shaders.bin", foreign);
        const std::string log = start();
        EXPECT_NE(log.find("0 of " + std::to_string(foreign.size()) + " bytes kept"), std::string::npos) << log;
        EXPECT_EQ(folder.read("shaders.bin"), empty_file);
    }
}

TEST_F(ShaderCache, RebuildsFilesThatGrewTooLarge) {
    folder.write("shaders.bin", empty_file);
    // The file grows by a hole of zeros to 3 * 2^30 = 3221225472 bytes, which takes hardly any
    // room where the file system supports holes.
    std::filesystem::resize_file(folder.path / "shaders.bin", u64{3} << 30);
    EXPECT_NE(start().find("0 of 3221225472 bytes kept"), std::string::npos);
    EXPECT_EQ(folder.read("shaders.bin"), empty_file);
}

TEST_F(ShaderCache, WorksWithoutItsFile) {
    const std::filesystem::path file = folder.path / "shaders.bin";
    const auto expect_warning = [&](const std::string& warning) {
        const std::string log = start();
        EXPECT_TRUE(log.starts_with("[KDLX] warning: shader cache: " + file.native() + warning)) << log;
        // Adding without a usable file must do no harm, and the next start must not find the
        // shader.
        add_shader(1, 1, Code{1});
        start();
        EXPECT_EQ(find_shader(1, 1), Code{});
    };
    std::filesystem::create_directory(file);
    // 21 is EISDIR: a directory cannot be opened for writing.
    expect_warning(" cannot be opened (21)\n");
    std::filesystem::remove(file);
    std::filesystem::create_symlink("/dev/full", file);  // a disk without room
    // Opening /dev/full succeeds, but each write fails with ENOSPC, which is 28.
    expect_warning(" cannot be written (28)\n");
}

TEST_F(ShaderCache, LeavesItsFileToTheProgramThatWasFirst) {
    start();
    add_shader(1, 1, Code{1});
    gpu::cache::close_shaders();
    gpu::cache::GrowingFile first("first");
    first.open(folder.path / "shaders.bin");

    EXPECT_NE(start().find("cannot be opened"), std::string::npos);
    add_shader(2, 2, Code{2});
    // Without the right to write, the cache still serves what the file already holds; only the new
    // shader 2 is not kept.
    EXPECT_EQ(find_shader(1, 1), Code{1});
    start();
    EXPECT_EQ(find_shader(2, 2), Code{});
}

}  // namespace
