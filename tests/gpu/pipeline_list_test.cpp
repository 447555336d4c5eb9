// The list of needed pipelines over several runs, and files that something has damaged.
#include "gpu/pipeline_list.h"

#include <gtest/gtest.h>

#include "support/temporary_folder.h"

namespace {

using gpu::PipelineKey;
using gpu::cache::record_pipeline;
using gpu::cache::recorded_pipelines;

// A key that differs from the default in one field, which is enough to make it another pipeline.
PipelineKey pipeline(u32 format) {
    PipelineKey key;
    key.vertex_format = format;
    return key;
}

constexpr u64 head_size = 12, record_size = 208;

class PipelineList : public testing::Test {
  protected:
    // Runs before the members are destroyed, so the list is closed while its folder still exists.
    ~PipelineList() override { gpu::cache::close_pipeline_list(); }

    // Stands for a new run. Several tests call it while the list is still open, so opening has to
    // replace the list in memory.
    std::string start() {
        testing::internal::CaptureStderr();
        gpu::cache::open_pipeline_list(folder.path);
        return testing::internal::GetCapturedStderr();
    }

    TemporaryFolder folder;
};

TEST_F(PipelineList, RemembersEachPipelineOnce) {
    EXPECT_EQ(start(), "[PIPELINES] list: 0 recorded on this PC, 0 more from base_pipelines.bin\n");
    // The length is given because the text holds zeros and would end at the first. The octal 310
    // is 200, stored with its lowest byte first.
    EXPECT_EQ(folder.read("pipelines_list.bin"), std::string("KDPL\1\0\0\0\310\0\0\0", head_size));
    // The second 3 must add nothing, and the order of first use stays: 3, 1, 2.
    for (u32 format : {3, 1, 3, 2}) {
        record_pipeline(pipeline(format));
    }
    EXPECT_EQ(recorded_pipelines(), (std::vector{pipeline(3), pipeline(1), pipeline(2)}));
    gpu::cache::close_pipeline_list();
    // Both files have the same format, so a recorded list can serve as the base file as it is.
    std::filesystem::rename(folder.path / "pipelines_list.bin", folder.path / "base_pipelines.bin");

    start();
    record_pipeline(pipeline(1));  // known from the base file
    // Read while the list is open: a record reaches the file at once, not when the list closes.
    EXPECT_EQ(folder.read("pipelines_list.bin").size(), head_size);
    record_pipeline(pipeline(4));
    EXPECT_EQ(start(), "[PIPELINES] list: 1 recorded on this PC, 3 more from base_pipelines.bin\n");
    // The PC's own records come before those of the base file.
    EXPECT_EQ(recorded_pipelines().front(), pipeline(4));
}

TEST_F(PipelineList, DropsDamagedRecordsOnly) {
    start();
    for (u32 format : {1, 2, 3}) {
        record_pipeline(pipeline(format));
    }
    const std::string whole = folder.read("pipelines_list.bin");

    // Puts other content in place of the file, opens it as a new run would and gives the number of
    // records that survived.
    const auto damage = [&](const std::string& content) {
        folder.write("pipelines_list.bin", content);
        start();
        return gpu::cache::recorded_pipeline_count();
    };
    EXPECT_EQ(damage(whole.substr(0, whole.size() - 1)), 2);
    // The rest of the cut record is gone from the file too, so the next one is appended on a
    // boundary: 12 + 2 * 208 = 428 bytes.
    EXPECT_EQ(folder.read("pipelines_list.bin").size(), head_size + 2 * record_size);
    for (u64 byte = 0; byte < whole.size(); byte += 5) {
        std::string changed = whole;
        changed[byte] ^= 1;
        // A wrong bit in the head costs the whole list. Behind it, one costs just the record it is
        // in: byte 15 lies in the first, and the other two stay.
        EXPECT_EQ(damage(changed), byte < head_size ? 0 : 2) << "byte " << byte;
    }
    // Earlier losses leave no trace; what counts is the file as it is now.
    EXPECT_EQ(damage(whole), 3);
}

TEST_F(PipelineList, BelievesNoUnknownValues) {
    // One value out of range in each key. They are recorded in the ordinary way, so their records
    // are undamaged and the values themselves must give them away.
    PipelineKey bad[4];
    bad[0].colour = static_cast<graphics::Format>(200);
    bad[1].pixel.textures[3] = static_cast<nv2a::TextureKind>(4);
    bad[2].vertex.texcoords[2].set = 4;
    bad[3].samples = 64;
    start();
    for (const PipelineKey& key : bad) {
        record_pipeline(key);
    }
    record_pipeline(pipeline(1));
    // The check shows on reading: of the five keys, the one with known values comes back.
    start();
    EXPECT_EQ(recorded_pipelines(), std::vector{pipeline(1)});
}

}  // namespace
