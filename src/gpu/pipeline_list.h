// The pipelines that the title has needed on this machine, so that the next start builds them ahead of need.
//
// Those of this machine stand in pipelines_list.bin; base_pipelines.bin may come with the program. Both hold "KDPL",
// the version 1, the size of a record (u32), and then records: the record's hash (u64) and the record, a PipelineKey.
#pragma once

#include <filesystem>
#include <vector>

#include "gpu/keys.h"

namespace gpu::cache {

void open_pipeline_list(const std::filesystem::path& folder);
void close_pipeline_list();

/// Does nothing for those that are known.
void record_pipeline(const PipelineKey& pipeline);

/// In the order in which they were first needed.
std::vector<PipelineKey> recorded_pipelines();
u64 recorded_pipeline_count();

}  // namespace gpu::cache
