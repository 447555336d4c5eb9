// The pipelines that the title has needed on this machine, so that the next start builds them ahead of need.
//
// Those of this machine stand in pipelines_list.bin; base_pipelines.bin may come with the program. Both hold "KDPL",
// the version 1, the size of a record (u32), and then records: the record's hash (u64) and the record, a PipelineKey.
#pragma once

#include <filesystem>
#include <vector>

#include "gpu/keys.h"

namespace gpu::cache {

void OpenPipelineList(const std::filesystem::path& folder);
void ClosePipelineList();

/// Does nothing for those that are known.
void RecordPipeline(const PipelineKey& pipeline);

/// In the order in which they were first needed.
std::vector<PipelineKey> RecordedPipelines();
u64 RecordedPipelineCount();

}  // namespace gpu::cache
