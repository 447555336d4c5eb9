// The pipelines that draws need, built in the background and kept in the caches.
#pragma once

#include <atomic>
#include <mutex>
#include <unordered_map>
#include <vector>

#include "gpu/keys.h"
#include "nv2a/method_codes.h"

namespace gpu {

class Pipelines {
  public:
    /// Begins to build what earlier runs have needed.
    explicit Pipelines(graphics::Device& device);

    /// Null when it cannot be built, and while it is being built unless `wait` is set or only the samples are new.
    const graphics::Pipeline* find(const PipelineKey& key, bool wait);

  private:
    struct Hasher {
        template <class Key>
        size_t operator()(const Key& key) const {
            return hash_of(key);
        }
    };
    template <class Object>
    struct Entry {
        bool needed = false;    // by a draw, not just by earlier runs
        bool was_seen = false;  // what it draws, with other samples
        std::once_flag building;
        std::atomic<bool> done = false;
        graphics::Owned<Object> object;
    };
    using PipelineEntry = Entry<graphics::Pipeline>;

    void build_again(u8 samples);
    void build(const PipelineKey& key, PipelineEntry& entry);
    template <class Key>
    const graphics::Shader* shader(std::unordered_map<Key, Entry<graphics::Shader>, Hasher>& shaders, const Key& key);

    graphics::Device& device_;
    std::unordered_map<PipelineKey, PipelineEntry, Hasher> pipelines_;  // only the drawing thread adds to it
    u8 samples_ = 0;                                                    // of the pipeline that was found last

    std::mutex shaders_lock_;
    std::unordered_map<FixedKey, Entry<graphics::Shader>, Hasher> vertex_shaders_;
    std::unordered_map<PixelKey, Entry<graphics::Shader>, Hasher> pixel_shaders_;
};

/// What pipelines for such draws have in common.
PipelineKey pipeline_key(const nv2a::DrawState& tests, graphics::Shape shape);

/// Builds a pipeline for a key with these shaders, whichever made them; null, and logged, when that fails.
graphics::Owned<graphics::Pipeline> pipeline_build(graphics::Device& device, const PipelineKey& key,
                                                   const graphics::Shader& vertex, const graphics::Shader& pixel,
                                                   std::span<const graphics::VertexElement> elements);

/// The parts of such vertices (see nv2a::vertex_format), as fixed-function shaders take them.
std::vector<graphics::VertexElement> vertex_elements(u32 format);

/// The SPIR-V of this text, from the cache if it was compiled before; empty when it has errors.
std::vector<u32> cached_code(graphics::Stage stage, u64 key, std::string_view text, const char* entry);

/// For texts that have no other name, such as those of screens.
std::vector<u32> cached_screen_code(graphics::Stage stage, std::string_view text, const char* entry);

/// The same as a shader; null when it has errors, which are logged.
graphics::Owned<graphics::Shader> cached_shader(graphics::Device& device, graphics::Stage stage, u64 key,
                                                std::string_view text, const char* entry = "main");

}  // namespace gpu
