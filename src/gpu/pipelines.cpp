// Each shader and pipeline is built once, by the first thread that gets to it; who needs it meanwhile waits for that.
#include "gpu/pipelines.h"

#include <cstdio>
#include <vector>

#include "gpu/pipeline_list.h"
#include "gpu/shader_build_pool.h"
#include "gpu/shader_cache.h"

namespace gpu {
namespace {

// Turns the keys of draws into pipelines, which are kept for reuse. find() looks a key up; if it
// is not built yet, it records the key and builds it at once or posts it to the build pool.
// build() gets both shaders from shader(), which writes HLSL from the key through the
// shader_text() overload for its type and takes compiled code from the shader cache where it can.
// Pool threads hold references to entries, so entries must stay in place while the map grows.
std::string shader_text(const FixedKey& key) {
    return nv2a::fixed_function_hlsl(key);
}
std::string shader_text(const PixelKey& key) {
    return nv2a::combiner_hlsl(key);
}
// The pointer only selects the overload by the key's type and is not read.
constexpr graphics::Stage stage_of(const FixedKey*) {
    return graphics::Stage::vertex;
}
constexpr graphics::Stage stage_of(const PixelKey*) {
    return graphics::Stage::pixel;
}

}  // namespace

Pipelines::Pipelines(graphics::Device& device) : device_(device) {
    for (const PipelineKey& key : cache::recorded_pipelines()) {
        // The map is accessed here, on the constructing thread; the task gets only a reference to
        // the entry. The key is copied, since the list of recorded ones is gone after the loop.
        cache::post_low([this, key, &entry = pipelines_[key]] { build(key, entry); });
    }
}

// Null means that the pipeline is not built yet or cannot be built. With wait, only the latter is
// left.
const graphics::Pipeline* Pipelines::find(const PipelineKey& key, bool wait) {
    if (std::exchange(samples_, key.samples) != key.samples) {
        build_again(key.samples);
    }
    PipelineEntry& entry = pipelines_[key];
    if (!entry.done) {
        // Of the calls that find the key unbuilt, only the first records and posts it. Later ones
        // return null until the build is done, unless they build it themselves.
        const bool is_first = !std::exchange(entry.needed, true);
        if (is_first) {
            cache::record_pipeline(key);
        }
        // Entries marked by build_again() are built here too, even without wait. If a pool thread
        // is already at it, build() blocks until that thread has finished.
        if (wait || entry.was_seen) {
            build(key, entry);
        } else if (is_first) {
            cache::post([this, key, &entry] { build(key, entry); });
        }
    }
    return entry.done ? entry.object.get() : nullptr;
}

/// The player has chosen other samples, and all that he sees needs another pipeline. All threads build them, and the
/// next picture waits: it would lack nearly everything.
void Pipelines::build_again(u8 samples) {
    // The keys are collected first because the second loop may insert into the map, which must not
    // happen while it is being walked.
    std::vector<PipelineKey> keys;
    for (const auto& [key, entry] : pipelines_) {
        if (entry.needed && key.samples != samples) {
            keys.push_back(key);
            keys.back().samples = samples;
        }
    }
    for (const PipelineKey& key : keys) {
        PipelineEntry& entry = pipelines_[key];
        // The mark keeps a key from being posted twice, as when the same key was needed with 2 and
        // with 4 samples and both now lead to 8, or when the player switches back and forth.
        if (!std::exchange(entry.was_seen, true)) {
            cache::post_low([this, key, &entry] { build(key, entry); });
        }
    }
}

void Pipelines::build(const PipelineKey& key, PipelineEntry& entry) {
    std::call_once(entry.building, [&] {
        const graphics::Shader* const vertex = shader(vertex_shaders_, key.vertex);
        const graphics::Shader* const pixel = shader(pixel_shaders_, key.pixel);
        // The list of earlier runs may be that of a better card.
        const bool possible = (key.samples & graphics::limits(device_).sample_counts) != 0;
        // sample_counts is a mask in which each count is its own bit: with 1, 2 and 4 possible it
        // is 7, so 4 samples pass and 8 give 0.
        if (vertex && pixel && possible) {
            entry.object = pipeline_build(device_, key, *vertex, *pixel, vertex_elements(key.vertex_format));
        }
        // Set last, so that the object is in place when find() sees it, and set after a failure
        // too, so that find() does not try again.
        entry.done = true;
    });
}

// Leaves the shader keys, the vertex format, the target formats and the samples at their defaults;
// they are not part of the draw state read here.
PipelineKey pipeline_key(const nv2a::DrawState& tests, graphics::Shape shape) {
    PipelineKey key{
        .write_mask = tests.write_mask,
        .shape = shape,
        .wireframe = tests.fill == nv2a::FillMode::lines && shape == graphics::Shape::triangles,
    };
    // Without blending the factors stay at their defaults, so that draws that differ only in
    // unused factors share a pipeline.
    if (tests.blend) {
        key.blend = true;
        key.blend_source = tests.blend_source;
        key.blend_target = tests.blend_target;
        key.blend_equation = tests.blend_equation;
    }
    return key;
}

graphics::Owned<graphics::Pipeline> pipeline_build(graphics::Device& device, const PipelineKey& key,
                                                   const graphics::Shader& vertex, const graphics::Shader& pixel,
                                                   std::span<const graphics::VertexElement> elements) {
    // The key has one set of factors, which serves colour and alpha alike.
    const graphics::Blend blend{
        .on = key.blend,
        .source = key.blend_source,
        .target = key.blend_target,
        .equation = key.blend_equation,
        .source_alpha = key.blend_source,
        .target_alpha = key.blend_target,
        .equation_alpha = key.blend_equation,
        .write_mask = key.write_mask,
    };
    const graphics::PipelineOptions options{
        .vertex = &vertex,
        .pixel = &pixel,
        .elements = elements,
        .shape = key.shape,
        .wireframe = key.wireframe,
        .depth_clip = key.depth_clip,
        .blend = blend,
        .colour = key.colour,
        .depth = key.depth,
        .samples = key.samples,
    };
    graphics::Owned<graphics::Pipeline> pipeline = graphics::pipeline_create(device, options);
    if (!pipeline) {
        std::fprintf(stderr, "[KDLX] warning: a pipeline cannot be built: %s\n", graphics::last_error().text.c_str());
    }
    return pipeline;
}

// The lock covers only the lookup, so different shaders can compile at the same time, while
// threads that want the same one wait at its call_once. The pointer stays valid without the lock
// because an unordered_map does not move its elements when it grows. A failed shader stays null
// and is not tried again.
template <class Key>
const graphics::Shader* Pipelines::shader(std::unordered_map<Key, Entry<graphics::Shader>, Hasher>& shaders,
                                          const Key& key) {
    Entry<graphics::Shader>* entry;
    {
        const std::scoped_lock guard(shaders_lock_);
        entry = &shaders[key];
    }
    std::call_once(entry->building,
                   [&] { entry->object = cached_shader(device_, stage_of(&key), hash_of(key), shader_text(key)); });
    return entry->object.get();
}

std::vector<u32> cached_code(graphics::Stage stage, u64 key, std::string_view text, const char* entry) {
    // The code also depends on how many registers there are, since it holds their places behind one another.
    const u64 source_hash = hash_of(text.data(), text.size(), graphics::constant_slots);
    // The key names the shader and the source hash tells whether stored code still fits: after a
    // change to the generated text it no longer matches, and the shader is compiled anew.
    std::vector<u32> code = cache::find_shader(key, source_hash);
    if (code.empty()) {
        code = graphics::shader_compile(stage, text, entry);
        cache::add_shader(key, source_hash, code);
    }
    return code;
}

// The stage is the seed, so one text used for two stages gets two keys. The entry's name is in
// neither hash; one text and stage must therefore keep to one entry.
std::vector<u32> cached_screen_code(graphics::Stage stage, std::string_view text, const char* entry) {
    return cached_code(stage, hash_of(text.data(), text.size(), static_cast<u64>(stage)), text, entry);
}

graphics::Owned<graphics::Shader> cached_shader(graphics::Device& device, graphics::Stage stage, u64 key,
                                                std::string_view text, const char* entry) {
    graphics::Owned<graphics::Shader> shader =
        graphics::shader_create(device, stage, cached_code(stage, key, text, entry));
    if (!shader) {
        std::fprintf(stderr, "[KDLX] warning: a shader cannot be built: %s\n", graphics::last_error().text.c_str());
    }
    return shader;
}

// Lists the elements that a format may have and then drops those whose offset says absent. The
// table is indexed by the number of floats less one: two floats for a texcoord take floats[1],
// which is float2. A transformed position has four floats, another three.
std::vector<graphics::VertexElement> vertex_elements(u32 code) {
    using graphics::Semantic;
    constexpr graphics::VertexFormat floats[] = {graphics::VertexFormat::float1, graphics::VertexFormat::float2,
                                                 graphics::VertexFormat::float3, graphics::VertexFormat::float4};
    const nv2a::VertexFormat format = nv2a::vertex_format(code);
    std::vector<graphics::VertexElement> elements{
        {Semantic::position, floats[format.transformed ? 3 : 2]},
        {Semantic::normal, graphics::VertexFormat::float3, 0, format.normal},
        {Semantic::colour, graphics::VertexFormat::byte4_bgra, 0, format.diffuse},
        {Semantic::colour + 1, graphics::VertexFormat::byte4_bgra, 0, format.specular},
    };
    for (u32 i = 0; i < format.texcoord_count; ++i) {
        elements.push_back({Semantic::texcoord + i, floats[format.texcoord_floats[i] - 1], 0, format.texcoords[i]});
    }
    std::erase_if(elements, [](const auto& element) { return element.offset == nv2a::VertexFormat::absent; });
    return elements;
}

}  // namespace gpu
