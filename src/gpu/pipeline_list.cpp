// Every record is checked before it is used: files of other versions, and damaged ones, must not reach the driver.
#include "gpu/pipeline_list.h"

#include <algorithm>
#include <bit>
#include <cstddef>
#include <cstdio>
#include <mutex>
#include <unordered_set>

#include "gpu/cache_file.h"

namespace gpu::cache {
namespace {

struct FileHead {
    char magic[4] = {'K', 'D', 'P', 'L'};
    u32 version = 1;
    u32 record_size = sizeof(PipelineKey);
    bool operator==(const FileHead&) const = default;
};

struct Record {
    u64 hash;
    PipelineKey pipeline;
};
static_assert(sizeof(Record) == 208);

struct List {
    std::mutex lock;
    std::unordered_set<u64> known;
    std::vector<PipelineKey> pipelines;
    GrowingFile file{"pipeline list"};
};

// Never destroyed: other threads may still build pipelines when the program ends.
List& list = *new List;

u64 add_records(std::span<const u8> content);
bool is_valid(const PipelineKey& pipeline);

}  // namespace

void open_pipeline_list(const std::filesystem::path& folder) {
    const std::scoped_lock guard(list.lock);
    list.known.clear();
    list.pipelines.clear();
    const std::vector<u8> content = list.file.open(folder / "pipelines_list.bin");
    list.file.keep(add_records(content), bytes_of(FileHead{}));

    const u64 own = list.pipelines.size();
    if (const auto base = read_all(folder / "base_pipelines.bin")) {
        add_records(*base);
    }
    std::fprintf(stderr, "[PIPELINES] list: %zu recorded on this PC, %zu more from base_pipelines.bin\n", own,
                 list.pipelines.size() - own);
}

void close_pipeline_list() {
    const std::scoped_lock guard(list.lock);
    list.file.close();
}

void record_pipeline(const PipelineKey& pipeline) {
    const Record record{hash_of(pipeline), pipeline};
    const std::scoped_lock guard(list.lock);
    if (list.file.is_open() && list.known.insert(record.hash).second) {
        list.pipelines.push_back(pipeline);
        list.file.append(bytes_of(record));
    }
}

std::vector<PipelineKey> recorded_pipelines() {
    const std::scoped_lock guard(list.lock);
    return list.pipelines;
}

u64 recorded_pipeline_count() {
    const std::scoped_lock guard(list.lock);
    return list.pipelines.size();
}

namespace {

/// Adds what is new in a file to the list. Returns the end of its last whole record, 0 when it is no such file.
u64 add_records(std::span<const u8> content) {
    if (content.size() < sizeof(FileHead) || read_record<FileHead>(content, 0) != FileHead{}) {
        return 0;
    }
    u64 position = sizeof(FileHead);
    for (; content.size() - position >= sizeof(Record); position += sizeof(Record)) {
        const Record record = read_record<Record>(content, position);
        if (record.hash == hash_of(record.pipeline) && is_valid(record.pipeline) &&
            list.known.insert(record.hash).second) {
            list.pipelines.push_back(record.pipeline);
        }
    }
    return position;
}

struct ByteLimit {
    u64 offset;
    u64 count;
    u32 largest;
};

template <class Enumeration>
constexpr ByteLimit limit(u64 offset, u64 count, Enumeration largest) {
    return {offset, count, static_cast<u32>(largest)};
}

#define FIELD(name) offsetof(PipelineKey, name)
// The combiners' words and the vertex format mean something whatever they hold; all other fields are bytes.
constexpr ByteLimit limits[] = {
    limit(FIELD(pixel.textures), nv2a::texture_stages, nv2a::TextureKind::volume),
    limit(FIELD(pixel.alpha_compare), 1, nv2a::Compare::always),
    limit(FIELD(pixel.fog), 1, nv2a::FogMode::given),
    limit(FIELD(vertex.transformed), 4, true),
    limit(FIELD(vertex.texcoord_count), 1, nv2a::texture_stages),
    limit(FIELD(vertex.lighting), 1, true),
    limit(FIELD(vertex.diffuse), 4, nv2a::MaterialSource::specular),
    limit(FIELD(vertex.fog), 1, nv2a::FogDistance::range),
    limit(FIELD(blend), 1, true),
    limit(FIELD(blend_source), 2, graphics::Factor::source_alpha_saturate),
    limit(FIELD(blend_equation), 1, graphics::Equation::maximum),
    limit(FIELD(write_mask), 1, 15),
    limit(FIELD(colour), 2, graphics::Format::depth32_float),
    limit(FIELD(samples), 1, 8),
    limit(FIELD(shape), 1, graphics::Shape::triangles),
    limit(FIELD(wireframe), 2, true),
};
constexpr ByteLimit texcoord_limits[] = {
    limit(offsetof(nv2a::Texcoord, source), 1, nv2a::TexcoordSource::sphere_map),
    limit(offsetof(nv2a::Texcoord, set), 1, nv2a::texture_stages - 1),
    limit(offsetof(nv2a::Texcoord, transformed), 1, 4),
    limit(offsetof(nv2a::Texcoord, projected), 1, true),
};

/// Whether all fields have values that exist. Looks at bytes, as a bool that is neither true nor false must not be
/// read.
bool is_valid(const PipelineKey& pipeline) {
    const auto keeps = [](const void* record, std::span<const ByteLimit> byte_limits) {
        const u8* const bytes = static_cast<const u8*>(record);
        return std::ranges::all_of(byte_limits, [bytes](const ByteLimit& field) {
            const auto first = bytes + field.offset;
            return std::all_of(first, first + field.count, [&](u8 byte) { return byte <= field.largest; });
        });
    };
    return keeps(&pipeline, limits) && std::has_single_bit(pipeline.samples) &&
           std::ranges::all_of(pipeline.vertex.texcoords,
                               [&](const auto& texcoord) { return keeps(&texcoord, texcoord_limits); });
}

}  // namespace
}  // namespace gpu::cache
